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
    const char *reports[] = {"REP_CLIENTES_NUEVOS(0, '0', '0', 0, <m>)", "REP_CLIENTES_ULTVENTA(null, null, 0, 0, null, null, null, null, null, null, 'Z', 'C', <m>, 'V')",
        "REP_COMPROBANTES_FAC(1, 'N', <m>, null, null, null, null, 'N', 'N', 0)", "ANALISIS_VENTAS_VENDEDOR(0, null, null, current_date)",
        "REP_ARTICULOS_CLIENTE(5, 'N', null, null, 0, null, null, null, null, <m>, null, null, null, null, null, null, 'G', 'C', 'S', 0)",
        "COMISIONES_ARTICULO('N', null, null, <m>, null, null, null, null, null, null, 'G', 'S', 0)",
        "SEGUIMIENTO_PROYECTOS(<m>, null, null, null, null, null, null, 'S', 'N')",
        "REP_EXISTENCIAS_PRECIOS(null, null, null, null, null, null, 'G', 'C', 1, current_date, null, null, 'N', 'S', 'S', 0)"};
    const auto asked = [](const char *report) { return "select count(*) from " + QString(report).replace("<m>", "current_date - 30, current_date"); };
    const Value other = value("select first 1 TERC_NIT from CLIENTES C where not exists(select * from FACTURAS F where F.TERC_NIT = C.TERC_NIT and FACT_FECHA > current_date - 60)");
    QList<qint64> before;
    for (const char *r : reports) before << cost(asked(r));
    execute("execute block as declare T varchar(31); begin for select RDB$TRIGGER_NAME from RDB$TRIGGERS where RDB$RELATION_NAME in "
            "('FACTURAS', 'FACTURAS_DETALLE', 'MOVIMIENTO_ARTICULO') and RDB$SYSTEM_FLAG = 0 into T do execute statement 'alter trigger ' || T || ' inactive'; end");
    execute("insert into FACTURAS (FACT_ID, PREF_PRE, FACT_NUMERO, FACT_FECHA, PTVT_ID, BODE_COD, VEND_COD, TERC_NIT, FACT_IVAINC, FACT_ANULADO) "
            "with recursive N as (select 1 I from RDB$DATABASE union all select I + 1 from N where I < 1000) "
            "select 100000 + A.I * 1000 + B.I, 'FB', A.I * 1000 + B.I, current_date - 400 - B.I, 1, '01', 1, cast(? as varchar(20)), 'N', 'N' "
            "from N A join N B on A.I <= 40", {other});
    execute("insert into FACTURAS_DETALLE (FACT_ID, FADE_ITEM, BODE_COD, ARTI_COD, FADE_CANT, FADE_FACTOR, FADE_TOTAL) "
            "select FACT_ID, 1, '01', '000002', 1, 1, 1000 from FACTURAS where FACT_ID > 100000");
    execute("insert into MOVIMIENTO_ARTICULO (MVAR_CONS, MVAR_TIPODOC, MVAR_IDREF, MVAR_ITEM, ARTI_COD, BODE_COD, MVAR_FECHA, MVAR_CANT, MVAR_COSTO, MVAR_ANULADO) "
            "select FACT_ID, 31, FACT_ID, 1, '000002', '01', FACT_FECHA, -1, 500, 'N' from FACTURAS where FACT_ID > 100000");
    execute("execute procedure MEASURE_INDEXES");
    owner.close();                                        // plans are made anew
    for (size_t i = 0; i < std::size(reports); ++i) EXPECT_LT(cost(asked(reports[i])), 3 * before[i]) << reports[i];      // indexes are deeper now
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

TEST_F(Years, ANewCompanyAsksForAnArticlesOwnMovementsOnly)
{
    execute("delete from MOVIMIENTO_ARTICULO");
    execute("execute procedure MEASURE_INDEXES");         // not again before the next night
    const QString one = "select count(*) from COSTED_MOVEMENTS('000003', current_date, current_date)";
    owner.close();
    const qint64 alone = cost(one);
    execute("alter trigger MOVIMIENTO_ARTICULO_SUMAS inactive");
    execute("insert into MOVIMIENTO_ARTICULO (MVAR_CONS, MVAR_TIPODOC, MVAR_IDREF, MVAR_ITEM, ARTI_COD, BODE_COD, MVAR_FECHA, MVAR_CANT, MVAR_COSTO, MVAR_ANULADO) "
            "with recursive N as (select 1 I from RDB$DATABASE union all select I + 1 from N where I < 1000) "
            "select 100000 + I, 11, 900, I, '000002', '01', current_date, 1, 500, 'N' from N");
    owner.close();
    EXPECT_LT(cost(one), alone + 100);
}

TEST_F(Years, APriceListReadsNoOldPrices)
{
    const QString list = "select count(*) from REP_LISTA_PRECIOS('000002', '000002', null, null, null, null, 'G', 'C', 0, null, null, current_date, 'N', 'N', 'N', 'N', '0')";
    owner.close();                                        // plans are made anew
    const qint64 before = cost(list);
    execute("insert into CAMBIA_PRECIOS (ARTI_COD, LIPR_COD, CAPR_FECHA, CAPR_PRECIO) with recursive N as (select 1 I from RDB$DATABASE union all "
            "select I + 1 from N where I < 1000) select '000002', LIPR_COD, current_date - I, 100 from LISTA_PRECIOS cross join N");
    owner.close();
    EXPECT_LT(cost(list), 2 * before);
}
