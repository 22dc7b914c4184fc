// The documents of each sales project, and what it brought.
#include "printing/report.h"
#include "salesreport.h"
#include "services/dmfact.h"

struct Tfrngsegproy : SalesReport {
    DataSet CGrupos{"CGrupos"}, CLineas{"CLineas"};
    Range &days = addDates(), &projects = addRange("PRVT_NUMERO", "Proyectos:"), &groups = addRange("GRVT_ID", "Grupos:"),
          &lines = addRange("LNVT_ID", "Lineas:");
    Option purchases = option("DETALLE", "Incluir doc. de compra"), profit = option("UTIL", "Utilidad por proyecto");
    Field &level = choice("NIVELPROY", "Subtotal por:", {{0, "Ninguno"}, {1, "Grupo"}, {2, "Linea"}, {3, "Grupo-Linea"}});

    Tfrngsegproy() : SalesReport("Seguimiento proyectos", "articulos.rav", "Segproyectos")
    {
        CGrupos.from(fdmfact.TGrupvtas).onlyRead();
        CLineas.select("select * from LINEAS_VENTAS where GRVT_ID = :GRVT_ID order by LNVT_ID").detailOf(CGrupos, {"GRVT_ID"}).onlyRead();
        CGrupos.open();
        groups.among(CGrupos["GRVT_ID"], CGrupos["GRVT_NOM"]);
        lines.among(CLineas["LNVT_ID"], CLineas["LNVT_NOM"]).within(groups);
        projects.searches([](const QString &) {
            const bool chosen = exec("Tfbuscnegocios") == Ok;
            const QString number = std::exchange(fdmfact.negocio_elegido, {});
            return chosen ? number : QString();
        });
        build();
    }
    void choose() override
    {
        paper.report = profit ? "Utilproyecto" : purchases ? "Segproycmp" : "Segproyectos";
        from("SEGUIMIENTO_PROYECTOS") << days << groups << lines << projects << purchases << profit;
        const QStringList by[] = {{}, {"GRVT_ID"}, {"LNVT_ID"}, {"GRVT_ID", "LNVT_ID"}};
        orderBy(by[level.integer()] + QStringList{"PRVT_NUMERO", "DOC_FECHA", "DOC_NUMERO", "DOC_TIPO desc"});
    }
    void arrange(Report &r) override
    {
        const QStringList others[] = {{"Fami", "Linea"}, {"Linea"}, {"Fami"}, {}};
        r.dropGroups(others[level.integer()]);
    }
    QString heading() const override { return span(projects) + " Fechas:" + span(days); }
};
FORM(Tfrngsegproy)
