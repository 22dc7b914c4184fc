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

TEST_F(Years, FamiliesAreAddedUpOnceWhateverWasBought)
{
    const QString families = "select count(*) from VENTAS_FAMILIA_MES(current_date - 60, current_date, 0, 0)";
    execute("delete from FACTURAS_COMPRA");
    const qint64 without = cost(families);
    execute("insert into FACTURAS_COMPRA (FACO_ID, PREF_PRE, FACO_NUMERO, FACO_FECHA, BODE_COD) values (900, '0000', '900', current_date, '01')");
    execute("insert into DETALLE_MERCANCIA (TIDO_COD, DEME_IDDOC, DEME_ITEM, ARTI_COD, DEME_CANT, DEME_TOTAL) "
            "select 21, 900, row_number() over (), min(ARTI_COD), 1, 1000 from ARTICULO group by FAIN_COD");
    EXPECT_LT(cost(families), 2 * without);
}

TEST_F(Years, ALineOfALongStockEntryCostsNoMoreThanOneOfAShortOne)
{
    const auto enterStock = [this](int key, int lines) {
        execute("insert into ENTRADAS (ENTR_ID, PREF_PRE, ENTR_NUMERO, TIDO_COD, BODE_COD, ENTR_FECHA) values (?, '0000', ?, 11, '01', current_date)", {key, key});
        const qint64 before = fetches();
        execute(QString("insert into ENTRADAS_DETALLE (ENTR_ID, ENDE_ITEM, ARTI_COD, BODE_COD, ENDE_CANT, ENDE_FACTOR, ENDE_COSTO) "
            "with recursive N as (select 1 I from RDB$DATABASE union all select I + 1 from N where I < %2) select %1, I, '000002', '01', 1, 1, 1000 from N").arg(key).arg(lines));
        return (fetches() - before) / lines;
    };
    enterStock(900, 10);
    const qint64 shortOne = enterStock(901, 50);
    EXPECT_LT(enterStock(902, 1000), 2 * shortOne);
}
