// How the sellers' month goes, beside their budget, the best month and that of a year ago.
#include "printing/report.h"
#include "salesreport.h"
#include "shell/dm.h"

struct Tfanalventas : SalesReport {
    Range &sellers = addSellers();
    Field &day = field("FECHA", "Fecha:", Kind::Date, QDate::currentDate());

    Tfanalventas() : SalesReport("Análisis de ventas", "vendedores.rav", "Analisisventas", 460)
    {
        paper.report = "Analventas";
        addAgency(true);
        build();
        AGENCIA = 0;
    }
    void choose() override
    {
        paper.list = "Analisisventas" + day.date().toString("yyyyMMdd");
        from("ANALISIS_VENTAS_VENDEDOR") << AGENCIA << sellers << day;
        orderBy({"CODAGENCIA", "CODVEND"});
    }
    void arrange(Report &r) override
    {
        const Row best = fdm.Quorvan.row("select first 1 HIVE_ANO, HIVE_MES, sum(HIVE_VENTA) VENTA from HISTORICO_VENTAS "
                                         "group by HIVE_ANO, HIVE_MES having sum(HIVE_VENTA) > 0 order by 3 desc, 1, 2");
        const Value before = fdm.Quorvan.value("select sum(HIVE_VENTA) from HISTORICO_VENTAS where HIVE_ANO = ? and HIVE_MES = ?",
            {day.date().year() - 1, day.date().month()});
        r.give("VtaMax", (best ? best["VENTA"].amount() : Amount()).text(0, true));
        r.give("MesMax", best ? best["HIVE_MES"].text() + "/" + best["HIVE_ANO"].text() : QString());
        r.give("Vtaanop", before.amount().text(0, true));
    }
    QString heading() const override
    {
        const Value agency = fdm.Quorvan.value("select SUCU_NOMBRE from SUCURSALES where SUCU_ID = ?", {AGENCIA});
        return "Fecha: " + day.text() + " Agencia:" + (AGENCIA == Value(0) ? "Todas" : agency.text());
    }
};
FORM(Tfanalventas)
