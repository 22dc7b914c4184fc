// Trucks and deliverers take each thing once, and to the right door.
#include "support/clerk.h"
#include <QAbstractButton>
#include <QTimer>

struct Routes : Clerk {
    const QString customer = "900234567";
    void sheet(const Row &sold, const char *confirmed = "S", const char *route = "5")
    {
        execute(QString("insert into RUTERO (RUTE_ID, PREF_PRE, RUTE_NUMERO, RUTE_FECHA, RUTE_RUTA, RUTE_VEHICULO, RUTE_CONDUCTOR, RUTE_CONFIMADO) "
                        "values (501, 'TB', '000501', current_date, %1, 'TGA103', '71654209', '%2')").arg(route, confirmed));
        execute("insert into RUTERO_DETALLE (RUTE_ID, RUTD_ITEM, RUTD_FACTID, RUTD_PREF, RUTD_NUMERO, RUTD_NIT, RUTD_VEND, RUTD_VALOR) "
                "select 501, 1, FACT_ID, PREF_PRE, FACT_NUMERO, TERC_NIT, VEND_COD, FACT_TOTAL from FACTURAS where FACT_ID = ?", {sold["ID"]});
    }
    void leaves(int type, const Row &document)            // with a deliverer
    {
        execute("insert into ENTREGA_DOCUMENTOS (TIDO_COD, ENDO_IDDOC, ENDO_ENCARGADO, ENDO_FECHAA, ENDO_HORAA, ENDO_FECHAE, ENDO_HORAE) "
                "values (?, ?, 1, current_date, time '9:00', current_date, time '10:00')", {type, document["ID"]});
    }
    int waits(const Row &document)                        // in the delivery tray
    {
        return int(value("select count(*) from VENTAS_POR_ENTREGAR(current_date) where PREF || NUMERO = ?", {document["DOCUMENTO"]}).integer());
    }
};

TEST_F(Routes, WhatLeftWithANoteWeeksAgoIsNotOfferedToATruck)
{
    const Row delivered = make(Remision, "000002", "12");
    execute("update REMISIONES_VENTA set REVT_FECHA = current_date - 20 where REVT_ID = ?", {delivered["ID"]});
    ::enter(start(Factura), "FACT_REMISION", delivered["DOCUMENTO"].text());
    const Row sold = store(Factura);
    EXPECT_EQ(value("select count(*) from FACTURAS_RUTERO(current_date, current_date, 0, 0) where ID = ?", {sold["ID"]}).integer(), 0);
}

TEST_F(Routes, AnOrderLeavesWithADelivererOrItsInvoiceOnATruck)
{
    set("FACTURACION", "RUTERO", "BANDEJA DE ENTREGAS CON PEDIDOS O FACTURAS", "PEDIDOS");
    const Row ordered = make(Pedido, "000002", "3");
    execute("update PEDIDOS set PEDI_APROBADO = 'S', PEDI_ENTREGA = current_date where PEDI_ID = ?", {ordered["ID"]});
    ::enter(start(Factura), "FACT_PEDIDO", ordered["DOCUMENTO"].text());
    const Row sold = store(Factura);
    EXPECT_EQ(waits(ordered), 1);
    sheet(sold, "N");
    EXPECT_EQ(waits(ordered), 0);
    execute("delete from RUTERO_DETALLE where RUTE_ID = 501");
    leaves(34, ordered);
    EXPECT_FALSE(value("select UNLOADABLE(?) from RDB$DATABASE", {sold["ID"]}).isNull());
}

TEST_F(Routes, ASheetIsSettledAfterTheCompanyWentOverToDistricts)
{
    set("FACTURACION", "RUTERO", "VALIDAR HORA DE LEGALIZACION DE LA ZONA", "NO");
    sheet(make(Factura, "000002", "3"));
    set("FACTURACION", "RUTERO", "TRAER AUTOMATICAMENTE FACTURAS DEL DISTRITO ASIGNADO", "SI");
    fdmfact.rutero_elegido = "501";
    open("Tflegruteros");
    press("Alt+C");
    save();
    EXPECT_EQ(value("select RUTE_CERRADO from RUTERO where RUTE_ID = 501").text(), "S");
}

TEST_F(Routes, TheDriverReadsWhereTheGoodsGo)
{
    execute("update CLIENTE_SUCURSALES set CLSU_DIR = null where TERC_NIT = ?", {customer});
    execute("update CLIENTES set CLIE_DIRE = 'Bodega Calle 80' where TERC_NIT = ?", {customer});
    sheet(make(Factura, "000002", "3"));
    EXPECT_EQ(value("select DIRCLIEN from IMPR_RUTERO(501)").text(), "Bodega Calle 80");
    EXPECT_EQ(value("select DIR from EXPORTAR_RUTERO(current_date, 'TB')").text(), "Bodega Calle 80");
}

TEST_F(Routes, TheFileOfDeliveriesNamesTheBuyer)
{
    Form &f = start(Factura, "222222222222");
    ::enter(f, "FACT_NOMTERC", "Ana Pérez");
    go(f, "CDetalle");
    line("000002", "3");
    sheet(store(Factura));
    EXPECT_EQ(value("select NOMBRE from EXPORTAR_RUTERO(current_date, 'TB')").text(), "Ana Pérez");
}

TEST_F(Routes, WhatNobodyTookBeforeAHolidayWaitsAfterIt)
{
    const Row sold = make(Factura, "000002", "12");
    execute("update FACTURAS set FACT_FECHA = current_date - 2 where FACT_FECHA >= current_date - 2");       // yesterday nobody sold
    execute("update FACTURAS set FACT_ENTREGA = current_date - 2 where FACT_ID = ?", {sold["ID"]});
    EXPECT_EQ(waits(sold), 1);
}

TEST_F(Routes, ADeliveryIsTakenBackOfTheDocumentThatWasNamed)
{
    const Row named = make(Factura, "000002", "3"), next = make(Factura, "000002", "5");
    leaves(31, named);
    leaves(31, next);
    Form &f = open("Tfentregadoc");
    DataSet &rows = grid(f, "CFacturas").data();
    ASSERT_TRUE(rows.locate(rows["IDDOC"], named["ID"]));
    for (QTimer *t : f.findChildren<QTimer *>(Qt::FindDirectChildrenOnly)) if (t->interval() == 30000) t->setInterval(20);
    const auto listens = std::exchange(unexpected, nullptr);              // the question stays for a while
    QTimer::singleShot(100, [&] { execute("update FACTURAS set FACT_ANULADO = 'S' where FACT_ID = ?", {named["ID"]}); });
    QTimer::singleShot(800, [] {
        for (auto *b : QApplication::activeModalWidget()->findChildren<QAbstractButton *>()) if (b->text() == "&Sí") return b->click();
    });
    press("F3");
    unexpected = listens;
    EXPECT_EQ(value("select count(*) from ENTREGA_DOCUMENTOS where TIDO_COD = 31 and ENDO_IDDOC = ?", {next["ID"]}).integer(), 1);
}

// ---- small ones

TEST_F(Routes, AnOrderThatWasDeliveredFirstNamesItsInvoice)
{
    const Row ordered = make(Pedido, "000002", "3");
    execute("update PEDIDOS set PEDI_APROBADO = 'S' where PEDI_ID = ?", {ordered["ID"]});
    ::enter(start(Remision), "REVT_PEDIDO", ordered["DOCUMENTO"].text());
    const Row delivered = store(Remision);
    ::enter(start(Factura), "FACT_REMISION", delivered["DOCUMENTO"].text());
    const Row sold = store(Factura);
    EXPECT_EQ(value("select FACTURA from HISTORICO_PEDIDOS('', current_date) where PEDIDO = ?", {ordered["DOCUMENTO"]}), sold["DOCUMENTO"]);
}

TEST_F(Routes, WhoIsInactiveOrdersNothing)
{
    execute("update TERCEROS set TERC_ESTADO = 'N' where TERC_NIT = ?", {customer});
    EXPECT_EQ(value("select min(CONGELA) from CLIENTES_PCC where NIT = ?", {customer}).text(), "S");
}
