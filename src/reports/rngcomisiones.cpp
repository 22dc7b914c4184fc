// What sellers earn, by their documents or by the articles in them.
#include "printing/report.h"
#include "salesreport.h"

struct Tfrngcomisiones : SalesReport {
    Range &days = addDates(), &sellers = addSellers();
    Option detail = option("DETALLE", "Detalle de comprobantes"), zeros = option("CEROS", "Incluir clientes en cero");
    Field &way = choice("FORMA", "Forma de cálculo", {{0, "Por Documento"}, {1, "Por Artículo"}});

    Tfrngcomisiones() : SalesReport("Liquidación de comisiones", "vendedores.rav", "Comisiones")
    {
        addAgency();
        addArticles();
        way.onChange([this] {
            const bool articles = byArticle();
            NIVEL.enabled = ORDEN.enabled = zeros.field.enabled = articles;
            this->articles->enable(articles);
        });
        build();
    }
    bool byArticle() const { return way == Value(1); }
    void choose() override
    {
        if (byArticle()) {
            paper.report = detail ? "Comiartdet" : "Comiartcons";
            from("COMISIONES_ARTICULO") << detail << sellers << days << articles->articles << classes() << kind() << zeros << AGENCIA;
            onlySubgroups().orderBy(QStringList("CODVEND") + levels(detail));
        } else {
            paper.report = detail ? "Comiventas" : "Comiventascons";
            from("COMISIONES_DOCUMENTO") << sellers << days << AGENCIA << detail;
        }
    }
    QString heading() const override { return " Vendedores:" + span(sellers) + " Fechas:" + span(days); }
};
FORM(Tfrngcomisiones)
