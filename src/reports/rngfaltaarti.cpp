// What customers still wait for, by article.
#include "salesreport.h"

struct Tfrngfaltaarti : SalesReport {
    Range &days = addDates();
    Option detail = option("DETALLE", "Detalle de comprobantes"), zeros = option("CEROS", "Incluir articulos en cero");

    Tfrngfaltaarti() : SalesReport("Faltantes por artículo", "articulos.rav", "Faltaarti")
    {
        addAgency();
        addChannel();
        addOwed();
        addArticles({{"C", "Código "}, {"D", "Descripción"}, {"P", "Participación"}});
        build();
    }
    FIELDS(CRepArticulos, BASE, FALTANTE)
    Field &missing = computed("TOTFALTANTE", "FALTANTE", [this] { return Value((Amount(BASE) * Amount(FALTANTE)).rounded(2)); });

    void choose() override
    {
        paper.report = detail ? "Faltaarticulod" : "Faltaarticuloc";
        from("FALTANTES_VENTAS_ARTICULO") << articles->articles << days << classes() << kind() << detail << ORIGEN << USOS << order()
                                          << zeros << CORTE << CANAL << AGENCIA;
        onlySubgroups().orderBy(levels(detail));
    }
    QString heading() const override { return owedWords() + articleWords(); }
};
FORM(Tfrngfaltaarti)
