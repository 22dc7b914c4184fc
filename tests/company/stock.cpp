// What a stored document does to stock.
#include "sales.h"

struct Stock : Sales {};

TEST_F(Stock, MovesWithTheLinesOfAStoredInvoice)
{
    store(31, 0, {{"A", 5}, {"B", 2, 12}, {"S", 1}, {"L", 3, 1, "L1"}});
    EXPECT_EQ(text("select count(*) from MOVIMIENTO_ARTICULO where MVAR_TIPODOC = 31 and MVAR_IDREF = 0"), "0");
    db.execute("update FACTURAS set FACT_ID = 9002 where FACT_ID = 0");     // an interrupted invoice is stored at last
    EXPECT_EQ(stock("A"), 995);
    EXPECT_EQ(stock("B"), 976);
    EXPECT_EQ(stock("S"), 0);
    EXPECT_EQ(text("select sum(MVAR_CANT) from MOVIMIENTO_ARTICULO where ARTI_COD = 'L' and MVAR_LOTE = 'L1'"), "57");

    db.execute("update FACTURAS_DETALLE set FADE_CANT = 1 where FACT_ID = 9002 and ARTI_COD = 'B'");
    db.execute("delete from FACTURAS_DETALLE where FACT_ID = 9002 and ARTI_COD = 'A'");
    EXPECT_EQ(stock("A"), 1000);
    EXPECT_EQ(stock("B"), 988);
    annul(31, 9002);
    EXPECT_EQ(stock("B"), 1000);
    db.execute("delete from FACTURAS where FACT_ID = 9002");
    EXPECT_EQ(stock("B"), 1000);

    store(31, 0, {{"A", 5}});
    db.execute("update FACTURAS set FACT_ID = 9003, FACT_ANULADO = 'S' where FACT_ID = 0");        // …or given up
    EXPECT_EQ(stock("A"), 1000);
}

TEST_F(Stock, OfALotNeverFallsBelowZeroWhenWhatBroughtItIsAnnulled)
{
    store(31, 9002, {{"A", 1}, {"L", -2, 1, "L1"}});      // taken in exchange
    store(31, 9003, {{"L", 62, 1, "L1"}});
    EXPECT_EQ(refusal([&] { annul(31, 9002); }), "No se puede anular la factura: el artículo L ya se volvió a vender.");
    annul(31, 9003);
    annul(31, 9002);
    EXPECT_EQ(text("select SALDO from SALDO_LOTE('L', '01', 'L1')"), "60");
}

TEST_F(Stock, KnowsALotFromItsEntryOn)
{
    db.execute("update ENTRADAS_DETALLE set LOTE_VENCE = '2031-05-06' where ENTR_ID = 9001 and ENDE_LOTE = 'L2'");
    EXPECT_EQ(text("select LOTE_VENCE from LOTES where ARTI_COD = 'L' and LOTE_NRO = 'L2'"), "2031/05/06");
    EXPECT_EQ(text("select first 1 LOTE from LISTA_LOTES('L', '01', 30)"), "L2");
    store(31, 9002, {{"L", 20, 1, "L2"}});
    EXPECT_EQ(text("select first 1 LOTE from LISTA_LOTES('L', '01', 30)"), "L1");
}

TEST_F(Stock, GivesTheComponentsOfAKitAndTakesThemBack)
{
    db.execute("update ENTRADAS_DETALLE set LOTE_VENCE = '2031-05-06' where ENTR_ID = 9001 and ENDE_LOTE = 'L2'");
    store(31, 9002, {{"K", 3}});
    EXPECT_EQ(stock("A"), 994);
    EXPECT_EQ(stock("B"), 964);
    // of the lot that expires first
    EXPECT_EQ(text("select SALDO from SALDO_LOTE('L', '01', 'L2')"), "37");
    store(33, 9002, {{"K", 1}}, "DEVT_FACTID = 9002");
    EXPECT_EQ(stock("A"), 996);
    EXPECT_EQ(stock("B"), 976);
    annul(33, 9002);
    store(33, 9003, {{"K", 3}}, "DEVT_FACTID = 9002");
    EXPECT_EQ(stock("A"), 1000);
}

// Sixty are in the first lot, and forty in the other one.
TEST_F(Stock, PartsOfAKitLeaveFromTheLotsThatHoldThemAndGoBackThere)
{
    const auto lots = [this] {
        return text(
            "select list(cast(SALDO as integer)) from (select SALDO from LISTA_LOTES('L', '01', 0) order by LOTE)");
    };
    for (bool delivered : {false, true}) {
        Transaction tried(db);
        if (delivered) store(32, 9002, {{"K", 70}});
        store(31, 9002, {{"K", 70}}, delivered ? QString("FACT_CONSOLIDA = %1").arg(take(31, 32, 9002)) : "");
        EXPECT_EQ(lots(), "30");
        store(33, 9002, {{"K", 15}}, "DEVT_FACTID = 9002");
        store(33, 9003, {{"K", 50}}, "DEVT_FACTID = 9002");
        EXPECT_EQ(lots(), "60,35");
        db.execute("insert into LOTES (ARTI_COD, LOTE_NRO, LOTE_VENCE) values ('L', 'L1', current_date - 1)");
        store(31, 9003, {{"K", 30}});
        EXPECT_EQ(lots(), "60,5") << "the first has expired";
    }
}

TEST_F(Stock, MovesOnceForGoodsThatAreDeliveredAndInvoiced)
{
    store(32, 9002, {{"A", 10}});
    store(31, 9002, {{"A", 10}}, QString("FACT_CONSOLIDA = %1").arg(take(31, 32, 9002)));
    EXPECT_EQ(stock("A"), 990);
    store(31, 9003, {{"A", 10}});
    store(32, 9003, {{"A", 10}}, QString("REVT_CONSOLIDA = %1").arg(take(32, 31, 9003)));
    EXPECT_EQ(stock("A"), 980);

    db.execute("update CONFIGURACION set CONF_VALOR = 'NO' where CONF_PROPIEDAD = 'AFECTAR INVENTARIO CON LA FACTURA'");
    store(31, 9004, {{"A", 10}});
    EXPECT_EQ(stock("A"), 980);
    store(32, 9004, {{"A", 10}}, QString("REVT_CONSOLIDA = %1").arg(take(32, 31, 9004)));
    EXPECT_EQ(stock("A"), 970);
}

// An order of a kit holds the two A in it, until they are gone.
TEST_F(Stock, IsReservedForAnOrderUntilItLeaves)
{
    const auto reserved = [this] { return text("select cast(RESERVED_GOODS('A', '01', current_date, null) as integer) from RDB$DATABASE"); };
    for (const char *withInvoice : {"SI", "NO"}) {
        SCOPED_TRACE(withInvoice);
        Transaction tried(db);
        db.execute("update CONFIGURACION set CONF_VALOR = ? where CONF_PROPIEDAD = 'AFECTAR INVENTARIO CON LA FACTURA'", {withInvoice});
        store(34, 9002, {{"A", 10}, {"K", 2}}, "PEDI_VALIDEZ = 5");
        store(31, 9002, {{"A", 6}, {"K", 2}}, QString("FACT_CONSOLIDA = %1").arg(take(31, 34, 9002)));
        EXPECT_EQ(reserved(), *withInvoice == 'S' ? "4" : "14");
        if (*withInvoice == 'S') continue;
        store(32, 9002, {{"A", 2}, {"K", 2}}, QString("REVT_CONSOLIDA = %1").arg(take(32, 31, 9002)));
        EXPECT_EQ(reserved(), "8");
        annul(32, 9002);
        EXPECT_EQ(reserved(), "14");
        store(33, 9002, {{"A", 6}}, "DEVT_FACTID = 9002");
        EXPECT_EQ(reserved(), "8") << "he doesn't want them any more";
        db.execute("update PEDIDOS set PEDI_FECHA = current_date - 6 where PEDI_ID = 9002");
        EXPECT_EQ(reserved(), "0");
    }
}

TEST_F(Stock, KeepsAnArticleThatHasMoved)
{
    db.execute("delete from ARTICULOS_PRODUCTO");
    EXPECT_EQ(refusal([&] { db.execute("delete from ARTICULO where ARTI_COD = 'S'"); }), "");
    db.execute("delete from ENTRADAS_DETALLE where ARTI_COD = 'A'");
    store(32, 9002, {{"A", 1}});
    EXPECT_EQ(refusal([&] { db.execute("delete from ARTICULO where ARTI_COD = 'A'"); }),
        "Está en uso: movimientos de inventario, remisiones.");
}

TEST_F(Stock, LeavesAtItsAverageCost)
{
    db.execute("update ENTRADAS_DETALLE set ENDE_COSTO = 100 where ENTR_ID = 9001");
    store(31, 9002, {{"A", 500}});
    store(11, 9002, {{"A", 250, 2}}, "ENTR_CONC = 'Compra'");
    db.execute("update ENTRADAS_DETALLE set ENDE_COSTO = 400 where ENTR_ID = 9002");                // a pair costs 400
    store(31, 9003, {{"A", 1}});
    EXPECT_EQ(
        text(
            "select list(cast(MVAR_COSTO as numeric(15,2))) from MOVIMIENTO_ARTICULO where ARTI_COD = 'A' and MVAR_TIPODOC = 31"),
        "100.00,150.00");
    EXPECT_EQ(text("select cast(AVERAGE_COST('K', current_date) as integer) || ' ' || cast(UCOSTO as integer) from ULTIMO_COSTO('K', current_date, '')"),
        "1600 1700") << "as much as its parts";
}

// Four of ten are delivered before they become dearer.
TEST_F(Stock, CostsAnInvoiceWhatItDidWhenItsNotesTookIt)
{
    db.execute("update CONFIGURACION set CONF_VALOR = 'NO' where CONF_PROPIEDAD = 'AFECTAR INVENTARIO CON LA FACTURA'");
    db.execute("update ENTRADAS_DETALLE set ENDE_COSTO = 100 where ENTR_ID = 9001");
    const auto cost = [this] { return text("select cast(LINE_COST(31, 9002, 1, 'A', 10, current_date, 'N') as integer) from RDB$DATABASE"); };
    store(31, 9002, {{"A", 10}});
    store(32, 9002, {{"A", 4}}, QString("REVT_CONSOLIDA = %1").arg(take(32, 31, 9002)));
    store(11, 9002, {{"A", 996}}, "ENTR_CONC = 'Compra'");
    db.execute("update ENTRADAS_DETALLE set ENDE_COSTO = 300 where ENTR_ID = 9002");
    EXPECT_EQ(cost(), "1600");
    store(32, 9003, {{"A", 6}}, QString("REVT_CONSOLIDA = %1").arg(take(32, 31, 9002)));
    store(11, 9003, {{"A", 1000}}, "ENTR_CONC = 'Compra'");
    db.execute("update ENTRADAS_DETALLE set ENDE_COSTO = 900 where ENTR_ID = 9003");
    EXPECT_EQ(cost(), "1600");
}
