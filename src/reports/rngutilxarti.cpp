// What each article brought, also as a pie.
#include "printing/chart.h"
#include "printing/report.h"
#include "salesreport.h"
#include "shell/dm.h"
#include "toolkit/button.h"

struct Tfgraficorep : Form {
    Tfgraficorep(const QString &heading, DataSet &rows) : Form("Utilidad por artículo", {900, 600})
    {
        content(Column(Chart("Utilidad por artículo:" + heading, rows, rows["DESCRIPCION"], {{"Utilidad", rows["PART"]}}).pie(),
            Line(Gap(), Button("Esc: Salir", [this] { close(); }))));
    }
};

struct Tfrngutilxarti : SalesReport {
    Range &days = addDates();
    Option detail = option("DETALLE", "Detalle de comprobantes"), zeros = option("CEROS", "Incluir articulos en cero"),
           groups = option("GRUPO", "Sólo resumen por grupo"), last = option("ULTIMO", "Calcular a último costo"),
           largest = option("PARETO", "Solo participaciones mayores al 1%");
    Field &factor = field("FACTOR", "Factor de costo:", Kind::Amount, 1, 4);
    const bool onCost = profitOnCost();

    Tfrngutilxarti() : SalesReport("Utilidad por artículo", "articulos.rav", "Utilxarti")
    {
        addAgency();
        addDocuments();
        addArticles({{"C", "Código "}, {"D", "Descripción"}, {"P", "Participación"}});
        factor.visible = false;
        detail.field.onChange([this] { if (detail) groups.field = "N"; });
        besides(Button("F5:Gráfico", [this] {
            detail.field = "N";                           // a slice for each article
            if (!found()) return;
            Tfgraficorep(TITULO.isEmpty() ? heading() : TITULO.text(), CRepArticulos).exec();
            close();
        }));
        build();
        onKey("F7", [this] { factor.visible = true; });
    }
    bool byGroup() const { return groups && !detail; }
    FIELDS(CRepArticulos, BASE, COSTO)
    Field &cost = computed("COSTOT", "", [this] { return Value((Amount(COSTO) * Amount(factor)).rounded(2)); }),
          &profit = computed("GANANCIA", "", [this] { return Amount(BASE) - cost; }),
          &measure = computed("NVOCOSTO", "TIPODOC", [this] { return onCost ? cost.value() : BASE.value(); }),
          &share = computed("PORCGANANCIA", "", [this] { return measure.amount() == 0 ? Value() : Value((profit.amount() * 100 / measure.amount()).rounded(2)); });

    void choose() override
    {
        paper.report = detail ? "Utilxarticulod" : "Utilxarticuloc";
        from("REP_UTILIDAD_VENTAS") << documents() << (detail ? "S" : byGroup() ? "G" : "N") << days << articles->articles << classes()
                                    << order() << kind() << last << zeros << AGENCIA << *articles->subgroups;
        if (largest) only("PART >= 1");
        QStringList order = levels(detail);
        if (ORDEN == "P") order.replaceInStrings("DESCRIPCION", "PART desc");
        if (byGroup()) order.replaceInStrings("ARTICULO", "CODFAMI, CODGRUPO");
        orderBy(order);
    }
    void arrange(Report &r) override
    {
        SalesReport::arrange(r);
        if (byGroup()) r.dropGroups({"Grupo", "SubGrupo", "Fabr", "Marca"});          // each row is a group
    }
    std::vector<GridColumn> columns() override            // with the cost that the factor makes of it
    {
        std::vector<GridColumn> all = SalesReport::columns();
        for (GridColumn &c : all)
            if (c.title == "COSTO") c.field = &cost;
            else if (c.title == "UTILIDAD") c.field = &profit;
            else if (c.title == "PORC") c.field = &share;
        return all;
    }
    QString heading() const override { return documentWords() + articleWords(); }
};
FORM(Tfrngutilxarti)
