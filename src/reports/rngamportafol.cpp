// What each customer bought for the first time.
#include "salesreport.h"

struct Tfrngamportafol : SalesReport {
    Range &days = addDates(), &customers = addCustomers(), &districts = addDistricts(), &zones = addZones(districts);

    Tfrngamportafol() : SalesReport("Ampliación de portafolio", "clientes.rav", "Artxclie")
    {
        paper.report = "Amportafold";
        addAgency();
        addChannel();
        addArticles();
        build();
    }
    void choose() override
    {
        from("REP_AMPLIACION_PORTAFOLIO") << customers << CANAL << districts << zones << days << articles->articles
                                          << *articles->families << *articles->groups << kind() << order() << AGENCIA;
        only("CODMARC", *articles->makers).only("CODSUBM", *articles->brands).onlySubgroups();
        orderBy(QStringList{"NIT", "SUCURSAL"} + levels());
    }
    QString heading() const override { return "Ampliación de portafolio " + articleWords(); }
};
FORM(Tfrngamportafol)
