// What each seller sold, also by his customers or their zones.
#include "printing/report.h"
#include "salesreport.h"

struct Tfrngartixvend : SalesReport {
    Range &days = addDates(), &sellers = addSellers(), &districts = addDistricts(), &zones = addZones(districts);
    Option detail = option("DETALLE", "Mostrar detalle"), zeros = option("CEROS", "Incluir articulos en cero"),
           byCustomer = option("CLIENTE", "Agrupar por cliente"), byZone = option("ZONA", "Agrupar por zona");

    Tfrngartixvend() : SalesReport("Artículos vendidos por vendedor", "vendedores.rav", "Artxvend")
    {
        addAgency();
        addChannel();
        addDocuments();
        addArticles();
        onChange({&detail.field, &byCustomer.field, &byZone.field}, [this] {
            const bool zone = byZone.field == "S";
            detail.field.enabled = !zone && byCustomer.field != "S";
            byCustomer.field.enabled = !zone && detail.field != "S";
            for (Range *r : {&districts, &zones}) r->enable(zone);
        });
        build();
    }
    void choose() override
    {
        const bool lines = detail.field == "S";           // also of some districts: then it was checked before the zones
        paper.report = lines ? "Artixvenddet" : byCustomer || byZone ? "Artixvendcli" : "Artixvendcons";
        from(byZone ? "REP_ARTICULOS_VENDEDORZ" : "REP_ARTICULOS_VENDEDOR")
            << documents() << (lines ? "S" : byZone ? "Z" : byCustomer ? "C" : "N") << sellers << CANAL << days << articles->articles
            << classes() << order() << kind() << zeros << AGENCIA;
        if (byZone) *this << districts << zones;
        const QStringList within = lines ? QStringList{} : byZone ? QStringList("CODZONA") : byCustomer ? QStringList{"NIT", "SUCURSAL"} : QStringList();
        onlySubgroups().orderBy(QStringList("CODVEND") + within + levels() + (lines ? QStringList{"FECHA", "PREFIJO", "NUMERO"} : QStringList()));
    }
    void arrange(Report &r) override
    {
        SalesReport::arrange(r);
        r.dropGroups({byZone ? "Cliente" : "Dist"});
    }
    QString heading() const override { return documentWords() + articleWords(); }
};
FORM(Tfrngartixvend)
