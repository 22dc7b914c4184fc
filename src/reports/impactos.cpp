// How many customers each seller reached with an article.
#include "printing/report.h"
#include "salesreport.h"

struct Tfimpactos : SalesReport {
    Range &days = addDates(), &sellers = addSellers(), &districts = addDistricts(), &zones = addZones(districts);
    Option detail = option("DETALLE", "Mostrar detalle");

    Tfimpactos() : SalesReport("Impactos por vendedor", "impactos.fr3", "Impactos")
    {
        addAgency();
        addChannel();
        addArticles();
        build("F2: Imprimir", Everybody);
    }
    void choose() override
    {
        paper.report = detail ? "impactosdet" : "impactos";
        paper.file = "facturacion/Reportes/" + paper.report + ".fr3";
        from("REP_IMPACTOS_VENDEDOR") << (detail ? "S" : "N") << sellers << days << articles->articles << classes() << order() << kind() << "S"
                                      << AGENCIA << CANAL << districts << zones;
        onlySubgroups().orderBy(levels() + QStringList{"ARTICULO", "CODCANAL", "CODZONA", "CODSUBZ", "CODVEND"});
    }
    void arrange(Report &r) override
    {
        SalesReport::arrange(r);
        const Bounds b = articles->articles.bounds();
        if (b.from.isNull() || b.from != b.to) r.dropCharts();
    }
    QString heading() const override { return articleWords(); }
};
FORM(Tfimpactos)
