// Orders, delivery notes and their invoices name the same goods: those leave once, with a deliverer or on a truck.
#include "support/clerk.h"

struct SameGoods : Clerk {
    void load(const Row &sold)                            // on a truck
    {
        execute("insert into RUTERO (RUTE_ID, PREF_PRE, RUTE_NUMERO) values (501, 'TB', '000501')");
        execute("insert into RUTERO_DETALLE (RUTE_ID, RUTD_ITEM, RUTD_FACTID) values (501, 1, ?)", {sold["ID"]});
    }
    void leaves(int type, const Row &document)            // with a deliverer
    {
        execute("insert into ENTREGA_DOCUMENTOS (TIDO_COD, ENDO_IDDOC, ENDO_ENCARGADO, ENDO_FECHAA, ENDO_HORAA, ENDO_FECHAE, ENDO_HORAE) "
                "values (?, ?, 1, current_date, time '9:00', current_date, time '10:00')", {type, document["ID"]});
    }
    Row order(const char *quantity)
    {
        const Row ordered = make(Pedido, "000002", quantity);
        execute("update PEDIDOS set PEDI_APROBADO = 'S', PEDI_ENTREGA = current_date where PEDI_ID = ?", {ordered["ID"]});
        return ordered;
    }
    Row take(SalesDocument d, const char *field, const Row &from)
    {
        ::enter(start(d), field, from["DOCUMENTO"].text());
        return store(d);
    }
    QString why(const Row &sold) { return value("select UNLOADABLE(?) from RDB$DATABASE", {sold["ID"]}).text(); }
    int waits(const Row &document)                        // in the delivery tray
    {
        return int(value("select count(*) from VENTAS_POR_ENTREGAR(current_date) where PREF || NUMERO = ?", {document["DOCUMENTO"]}).integer());
    }
};

TEST_F(SameGoods, WhatLeftWithANoteWeeksAgoIsNotOfferedToATruck)
{
    const Row delivered = make(Remision, "000002", "12");
    execute("update REMISIONES_VENTA set REVT_FECHA = current_date - 20 where REVT_ID = ?", {delivered["ID"]});
    const Row sold = take(Factura, "FACT_REMISION", delivered);
    EXPECT_EQ(value("select count(*) from FACTURAS_RUTERO(current_date, current_date, 0, 0) where ID = ?", {sold["ID"]}).integer(), 0);
}

TEST_F(SameGoods, AnOrderLeavesWithADelivererOrItsInvoiceOnATruck)
{
    set("FACTURACION", "RUTERO", "BANDEJA DE ENTREGAS CON PEDIDOS O FACTURAS", "PEDIDOS");
    for (const bool noted : {false, true}) {              // it was delivered first, and that was invoiced
        const Row ordered = order("3");
        const Row sold = noted ? take(Factura, "FACT_REMISION", take(Remision, "REVT_PEDIDO", ordered)) : take(Factura, "FACT_PEDIDO", ordered);
        EXPECT_EQ(value("select min(FACTURA) from HISTORICO_PEDIDOS('', current_date) where PEDIDO = ?", {ordered["DOCUMENTO"]}), sold["DOCUMENTO"]);
        EXPECT_EQ(waits(ordered), 1);
        load(sold);
        EXPECT_EQ(waits(ordered), 0);
        EXPECT_THROW(leaves(34, ordered), DatabaseError);
        execute("delete from RUTERO where RUTE_ID = 501");
        leaves(34, ordered);
        EXPECT_EQ(why(sold), "lo lleva José Vicente Bernal con el pedido " + ordered["DOCUMENTO"].text());
    }
}

TEST_F(SameGoods, TheRestOfAnOrderThatHasLeftGoesOnATruck)
{
    const Row ordered = order("10");
    Form &f = start(Factura);
    ::enter(f, "FACT_PEDIDO", ordered["DOCUMENTO"].text());
    put(f, "FADE_CANT", "6");
    const Row first = store(Factura);
    EXPECT_EQ(value("select FADE_CANT from FACTURAS_DETALLE where FACT_ID = ?", {first["ID"]}).amount(), 6);
    leaves(34, ordered);
    const Row rest = take(Factura, "FACT_PEDIDO", ordered);
    for (const auto &[sold, hour] : {std::pair(first, QTime(8, 0)), {rest, QTime(11, 0)}})
        execute("update AUDITORIA set AUDI_HORA = ? where TIDO_COD = 31 and AUDI_IDDOC = ?", {hour, sold["ID"]});
    EXPECT_NE(why(first), "");
    EXPECT_EQ(why(rest), "");
}

TEST_F(SameGoods, AnOrderThatCameBackNeedsNobodyToBringIt)
{
    set("FACTURACION", "RUTERO", "BANDEJA DE ENTREGAS CON PEDIDOS O FACTURAS", "PEDIDOS");
    const Row ordered = order("3"), sold = take(Factura, "FACT_PEDIDO", ordered);
    Form &f = start(Devolucion);
    expect("Desea traer todos los items de la factura?", Answer::Yes);
    ::enter(f, "DEVT_FACTURA", sold["DOCUMENTO"].text());
    store(Devolucion);
    EXPECT_EQ(waits(ordered), 0);
}

TEST_F(SameGoods, ATruckTakesTheRestOfWhatNotesBringInParts)
{
    const Row sold = make(Factura, "000002", "10");
    Form &part = start(Remision);
    ::enter(part, "REVT_FACTURA", sold["DOCUMENTO"].text());
    put(part, "RVDE_CANT", "4");
    const Row noted = store(Remision);
    load(sold);
    EXPECT_EQ(value("select CANT from RUTERO_CONSOLIDADO_ARTICULO(501)").amount(), 6);
    EXPECT_EQ(waits(noted), 1);
}

TEST_F(SameGoods, ANoteOfSaturdayGoesOnMondaysTruckWithItsInvoice)
{
    const Row delivered = make(Remision, "000002", "12");
    execute("update REMISIONES_VENTA set REVT_FECHA = current_date - 2 where REVT_ID = ?", {delivered["ID"]});
    execute("update FACTURAS set FACT_FECHA = current_date - 2 where FACT_FECHA >= current_date - 2");       // yesterday nobody sold
    const Row sold = take(Factura, "FACT_REMISION", delivered);
    EXPECT_EQ(value("select count(*) from FACTURAS_RUTERO(current_date, current_date, 0, 0) where ID = ?", {sold["ID"]}), 1);
}

TEST_F(SameGoods, ATrucksPaperNamesWhoReallySold)
{
    const Row sold = make(Factura, "000002", "3");
    load(sold);
    execute("update RUTERO_DETALLE set RUTD_VEND = (select VEND_COD from FACTURAS where FACT_ID = RUTD_FACTID)");
    execute("update FACTURAS set VEND_COD = 5 where FACT_ID = ?", {sold["ID"]});
    EXPECT_EQ(value("select RUTD_VEND from RUTERO_DETALLE where RUTE_ID = 501").integer(), 5);
}

TEST_F(SameGoods, TheFileOfDeliveriesHasTheNeighbourhoodOfItsAddress)
{
    execute("update CLIENTE_SUCURSALES set CLSU_DIR = null");
    execute("update CLIENTES set CLIE_DIRE = 'Calle 80 No. 69-70', CLIE_BARRIOE = 'Las Ferias'");
    load(make(Factura, "000002", "3"));
    execute("update RUTERO set RUTE_FECHA = current_date, RUTE_RUTA = 5, RUTE_VEHICULO = 'TGA103', RUTE_CONDUCTOR = '71654209' where RUTE_ID = 501");
    EXPECT_EQ(value("select BARRIO from EXPORTAR_RUTERO(current_date, 'TB')").text(), "Las Ferias");
}
