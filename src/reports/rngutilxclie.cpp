// What each customer brought.
#include "salesreport.h"

struct Tfrngutilxclie : SalesReport {
    Range &days = addDates(), &customers = addCustomers(), &districts = addDistricts(), &zones = addZones(districts);
    Option detail = option("DETALLE", "Mostrar detalle"), zeros = option("CEROS", "Incluir articulos en cero");
    const bool onCost = profitOnCost();

    Tfrngutilxclie() : SalesReport("Utilidad por cliente", "clientes.rav", "Utilxclie")
    {
        addAgency();
        addChannel();
        addDocuments();
        addArticles();
        build();
    }
    FIELDS(CRepArticulos, BASE, COSTO)
    Field &measure = computed("NVOCOSTO", "", [this] { return onCost ? COSTO.value() : BASE.value(); });

    void choose() override
    {
        paper.report = detail ? "Utilxcliedet" : "Utilxcliecons";
        from("REP_UTILIDAD_CLIENTE") << documents() << detail << customers << days << CANAL << districts << zones << articles->articles
                                     << classes() << kind() << order() << zeros << AGENCIA;
        onlySubgroups().orderBy(QStringList{"NIT", "SUCURSAL"} + levels(detail));
    }
    QString heading() const override { return documentWords() + articleWords(); }
};
FORM(Tfrngutilxclie)
