// What each seller brought.
#include "salesreport.h"

struct Tfrngutilxvend : SalesReport {
    Range &days = addDates(), &sellers = addSellers();
    Option detail = option("DETALLE", "Mostrar detalle"), zeros = option("CEROS", "Incluir articulos en cero");
    const bool onCost = profitOnCost();

    Tfrngutilxvend() : SalesReport("Utilidad por vendedor", "vendedores.rav", "Utilxvnd")
    {
        addAgency();
        addDocuments();
        addArticles();
        build();
    }
    FIELDS(CRepArticulos, BASE, COSTO)
    Field &measure = computed("NVOCOSTO", "", [this] { return onCost ? COSTO.value() : BASE.value(); });

    void choose() override
    {
        paper.report = detail ? "Utilxvenddet" : "Utilxvendcons";
        from("REP_UTILIDAD_VENDEDOR") << documents() << detail << sellers << days << articles->articles << classes() << kind() << order()
                                      << zeros << AGENCIA;
        onlySubgroups().orderBy(QStringList("CODVEND") + levels(detail));
    }
    QString heading() const override { return documentWords() + articleWords(); }
};
FORM(Tfrngutilxvend)
