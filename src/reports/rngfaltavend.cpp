// What the customers of each seller still wait for.
#include "salesreport.h"

struct Tfrngfaltavend : SalesReport {
    Range &days = addDates(), &sellers = addSellers();
    Option detail = option("DETALLE", "Detalle de comprobantes"), zeros = option("CEROS", "Incluir articulos en cero");

    Tfrngfaltavend() : SalesReport("Faltantes por vendedor", "vendedores.rav", "Faltavend")
    {
        addAgency();
        addOwed();
        addArticles();
        build();
    }
    FIELDS(CRepArticulos, BASE, FALTANTE)
    Field &missing = computed("TOTFALTA", "", [this] { return Value((Amount(FALTANTE) * Amount(BASE)).rounded(2)); });

    void choose() override
    {
        paper.report = detail ? "Faltavenddet" : "Faltavendcons";
        from("REP_FALTANTES_VENDEDOR") << sellers << days << detail << ORIGEN << USOS << articles->articles << classes() << kind()
                                       << order() << zeros << CORTE << AGENCIA;
        onlySubgroups().orderBy(QStringList("CODVEND") + levels(detail));
    }
    QString heading() const override { return owedWords() + articleWords(); }
};
FORM(Tfrngfaltavend)
