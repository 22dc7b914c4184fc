// Returns, after many others.
#include "support/clerk.h"

struct Everyday : Clerk {
    Row sell(const char *price)
    {
        Form &f = start(Factura);
        line("000002", "10");
        press("Up");
        put(f, "FADE_PRUNIT", price);
        return store(Factura);
    }
    static void take(Form &f, const Row &sale, Answer brings)
    {
        expect("Desea traer todos los items de la factura?", brings);
        ::enter(f, "DEVT_FACTURA", sale["DOCUMENTO"].text());
    }
};

TEST_F(Everyday, DamagedGoodsStayInTheirWarehouseWhenAnotherInvoiceIsTaken)
{
    const Row wrong = sell("8000"), right = sell("5000");
    Form &f = start(Devolucion);
    take(f, wrong, Answer::Yes);
    put(f, "BODE_COD", "02");
    lines(f).edit();
    lines(f)["DVDE_OBS"] = "Caja rota";
    lines(f).post();
    expect("Desea reemplazar los items actuales por los items de la factura?", Answer::No);
    take(f, right, Answer::No);
    EXPECT_EQ(lines(f)["BODE_COD"].text() + lines(f)["DVDE_OBS"].text(), "02Caja rota");
}

// Firebird knows its indexes as they were when the company began.
TEST_F(Everyday, WhatIsLeftOfASaleIsFoundWithoutReadingAllReturns)
{
    execute("insert into DEVOLUCIONES_VENTAS (TIDO_COD, DEVT_ID, PREF_PRE, DEVT_NUMERO, DEVT_FECHA, TERC_NIT, VEND_COD, PTVT_ID, DEVT_ANULADO, DEVT_IVAINC) "
            "select first 2500 33, 9000 + row_number() over (), 'DB', 9000 + row_number() over (), current_date, '900234567', 1, 1, 'N', 'N' "
            "from ARTICULO cross join VENDEDORES");
    for (const int item : {1, 2})
        execute("insert into DEVOLUCIONES_VENTAS_DETALLE (DEVT_ID, DVDE_ITEM, ARTI_COD, DVDE_CANT, DVDE_FACTOR, BODE_COD) "
                "select DEVT_ID, ?, '000002', 0, 1, '01' from DEVOLUCIONES_VENTAS where DEVT_ID > 9000", {item});
    Connection later{Login{root + "/datos/001/quorvan.fdb"}};
    later.select("select * from LEFT_OF_SALE((select max(FACT_ID) from FACTURAS), 0)");
    EXPECT_EQ(later.value("select sum(MON$RECORD_SEQ_READS) from MON$TABLE_STATS T join MON$RECORD_STATS R on R.MON$STAT_ID = T.MON$RECORD_STAT_ID "
                          "join MON$ATTACHMENTS A on A.MON$STAT_ID = T.MON$STAT_ID and MON$ATTACHMENT_ID = current_connection "
                          "where trim(MON$TABLE_NAME) = 'DEVOLUCIONES_VENTAS_DETALLE'").integer(), 0);
}

// One of its invoices is on a truck, the other isn't.
TEST_F(Everyday, AnOrderWaitsUntilAllOfItHasLeft)
{
    set("FACTURACION", "RUTERO", "BANDEJA DE ENTREGAS CON PEDIDOS O FACTURAS", "PEDIDOS");
    const Row ordered = make(Pedido, "000002", "6");
    execute("update PEDIDOS set PEDI_APROBADO = 'S', PEDI_ENTREGA = current_date where PEDI_ID = ?", {ordered["ID"]});
    Row sold;
    for (const bool first : {true, false}) {
        Form &f = start(Factura);
        ::enter(f, "FACT_PEDIDO", ordered["DOCUMENTO"].text());
        if (first) put(f, "FADE_CANT", "4");
        const Row sale = store(Factura);
        if (first) sold = sale;
    }
    EXPECT_EQ(value("select sum(PEDE_CANT - PEDE_FACTURAD) from PEDIDOS_DETALLE where PEDI_ID = ?", {ordered["ID"]}).amount(), 0);
    execute("insert into RUTERO (RUTE_ID, PREF_PRE, RUTE_NUMERO) values (501, 'TB', '000501')");
    execute("insert into RUTERO_DETALLE (RUTE_ID, RUTD_ITEM, RUTD_FACTID) values (501, 1, ?)", {sold["ID"]});
    EXPECT_EQ(value("select count(*) from VENTAS_POR_ENTREGAR(current_date) where PREF || NUMERO = ?", {ordered["DOCUMENTO"]}).integer(), 1);
}
