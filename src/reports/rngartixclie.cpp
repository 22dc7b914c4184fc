// What each customer bought.
#include "salesreport.h"

struct Tfrngartixclie : SalesReport {
    Range &days = addDates(), &customers = addCustomers(), &districts = addDistricts(), &zones = addZones(districts);
    Option detail = option("DETALLE", "Mostrar detalle"), zeros = option("CEROS", "Incluir articulos en cero");

    Tfrngartixclie() : SalesReport("Artículos vendidos por cliente", "clientes.rav", "Artxclie")
    {
        addAgency();
        addChannel();
        addDocuments();
        addArticles();
        first = {"NIT", "DV", "NOMBRE", "TELEFONO", "DIR", "CIUDAD", "CODZONA", "NOMZONA", "CODCANA", "NOMCANA", "CODDIST", "NOMDIST", "CODVEN", "NOMVEN",
            "NOMTIPO", "ARTICULO", "DESCRIPCION", "DESCORTA", "CODFAMI", "NOMFAMI", "NOMGRUPO", "CODGRUPO", "CODSUBG", "NOMSUBG", "CODMARC", "NOMMARC",
            "CODSUBM", "NOMSUBM", "CANTIDAD", "BASE", "UNIDAD"};
        build();
    }
    void choose() override
    {
        paper.report = detail ? "Artixcliedet" : "Artixcliecons";
        from("REP_ARTICULOS_CLIENTE") << documents() << detail << customers << CANAL << districts << zones << days << articles->articles
                                      << classes() << kind() << order() << zeros << AGENCIA;
        onlySubgroups().orderBy(QStringList{"NIT", "SUCURSAL"} + levels(detail));
    }
    QString heading() const override { return documentWords() + articleWords(); }
};
FORM(Tfrngartixclie)
