// A company with years of sales.
#include "support/clerk.h"

struct Years : Clerk {
    qint64 fetches()                                      // pages read so far, also from the cache
    {
        const Transaction now(owner);
        return owner.value("select MON$PAGE_FETCHES from MON$IO_STATS S join MON$ATTACHMENTS A on A.MON$STAT_ID = S.MON$STAT_ID "
                           "where MON$ATTACHMENT_ID = current_connection").integer();
    }
    qint64 cost(const QString &sql)
    {
        execute(sql);
        const qint64 before = fetches();
        execute(sql);
        return fetches() - before;
    }
};

// Forty thousand old invoices of somebody else change nothing in what is asked of a month.
TEST_F(Years, AMonthIsReadAsQuicklyAfterYearsOfSales)
{
    const QStringList reports{"select count(*) from REP_CLIENTES_NUEVOS(0, '0', '0', 0, current_date - 30, current_date)",
        "select count(*) from REP_COMPROBANTES_FAC(1, 'N', current_date - 30, current_date, null, null, null, null, 'N', 'N', 0)"};
    const Value other = value("select first 1 TERC_NIT from CLIENTES C where not exists(select * from FACTURAS F where F.TERC_NIT = C.TERC_NIT and FACT_FECHA > current_date - 60)");
    QList<qint64> before;
    for (const QString &r : reports) before << cost(r);
    execute("execute block as declare T varchar(31); begin for select RDB$TRIGGER_NAME from RDB$TRIGGERS where RDB$RELATION_NAME = 'FACTURAS' "
            "and RDB$SYSTEM_FLAG = 0 into T do execute statement 'alter trigger ' || T || ' inactive'; end");
    execute("insert into FACTURAS (FACT_ID, PREF_PRE, FACT_NUMERO, FACT_FECHA, PTVT_ID, BODE_COD, VEND_COD, TERC_NIT, FACT_IVAINC, FACT_ANULADO) "
            "with recursive N as (select 1 I from RDB$DATABASE union all select I + 1 from N where I < 1000) "
            "select 100000 + A.I * 1000 + B.I, 'FB', A.I * 1000 + B.I, current_date - 200 - B.I, 1, '01', 1, cast(? as varchar(20)), 'N', 'N' "
            "from N A join N B on A.I <= 40", {other});
    execute("execute procedure MEASURE_INDEXES");
    owner.close();                                        // plans are made anew
    for (int i = 0; i < reports.size(); ++i) EXPECT_LT(cost(reports[i]), 2 * before[i]) << reports[i].toStdString();
}
