// The questions that every test ends with (company/invariants.sql) find no fault where only settings and articles have changed.
#include "support/clerk.h"

struct Sound : Clerk {};

TEST_F(Sound, InvoicesLeftGoodsToDeliveryNotesForAWhile)
{
    for (const char *moves : {"SI", "NO", "SI"}) {
        set("FACTURACION", "FACTURAS", "AFECTAR INVENTARIO CON LA FACTURA", moves);
        make(Factura, "000002", "3");
        expectSound();
    }
}

TEST_F(Sound, AKitWasSoldAndIsOneNoLonger)
{
    const Value kit = value("select first 1 KIT from KIT_PARTS");
    make(Factura, kit.text(), "2");
    execute("update ARTICULO set ARTI_ENSAMBLE = 'N' where ARTI_COD = ?", {kit});
    expectSound();
}

TEST_F(Sound, GoodsCameBackThatNobodyHadCounted)
{
    execute("update ARTICULO set ARTI_EXIST = 'N' where ARTI_COD = '000002'");
    start(Factura);
    line("000002", "3");
    line("000021", "5");
    const Row sold = store(Factura);
    execute("update ARTICULO set ARTI_EXIST = 'B' where ARTI_COD = '000002'");
    Form &f = start(Devolucion);
    expect("Desea traer todos los items de la factura?", Answer::Yes);
    ::enter(f, "DEVT_FACTURA", sold["DOCUMENTO"].text());
    store(Devolucion);
    expectSound();
}

TEST_F(Sound, GoodsCameBackThatNobodyHadInvoiced)
{
    set("FACTURACION", "DEVOLUCIONES", "PERMITIR DEVOLVER ITEMS NO FACTURADOS", "SI");
    make(Devolucion, "000021", "500");
    expectSound();
    const Row sold = make(Factura, "000002", "3");
    Form &f = start(Devolucion);
    expect("Desea traer todos los items de la factura?", Answer::Yes);
    ::enter(f, "DEVT_FACTURA", sold["DOCUMENTO"].text());
    go(f, "CDetalle");
    lines(f).last();
    press("Down");
    line("000021", "500");
    store(Devolucion);
    EXPECT_EQ(value("select count(*) from DEVOLUCIONES_VENTAS_DETALLE where DEVT_ID = (select max(DEVT_ID) from DEVOLUCIONES_VENTAS)"), 2);
    expectSound();
}

TEST_F(Sound, AServiceThatANoteHadDeliveredIsCountedByNow)
{
    set("FACTURACION", "DOCUMENTOS", "PERMITIR CANTIDADES MAYORES AL DOCUMENTO ORIGINAL", "SI");
    const Row delivered = make(Remision, "000383", "1");
    Form &f = start(Factura);
    ::enter(f, "FACT_REMISION", delivered["DOCUMENTO"].text());
    lines(f).append();
    line("000008", "20");
    store(Factura);
    execute("update ARTICULO set ARTI_EXIST = 'B' where ARTI_COD = '000383'");
    expectSound();
}

// Each question that lets something pass still finds the like of it.
struct Unsound : Sound {
    void finds(const char *question, const char *fault)
    {
        const QStringList all = unsound(fdm.Quorvan);
        EXPECT_TRUE(std::ranges::any_of(all, [&](const QString &q) { return q.startsWith(question); })) << question << ": " << fault;
    }
    void broken(const char *question, const char *fault)  // and mended again
    {
        Transaction t(fdm.Quorvan);
        execute(fault);
        finds(question, fault);
    }
    Row sell()                                            // at the till
    {
        Form &f = start(Factura);
        ::enter(f, "PREF_PRE", "FC");
        go(f, "CDetalle");
        line("000002", "3");
        return store(Factura);
    }
};

TEST_F(Unsound, CashSalesWaitForTheClose)
{
    const auto online = [this](const char *yes) {
        set("FACTURACION", "FACTURAS", "CONTABILIZAR EN LINEA LAS FACTURAS DE VENTA Y DEVOLUCIONES DE CONTADO", yes);
    };
    for (const char *yes : {"NO", "SI"}) {
        online(yes);
        for (const char *letter : {"C", "J"}) {           // the receipt is posted by itself, or not before the sale
            for (const char *book : {"", "_NIIF"}) execute(QString("update INTERFAZ_VENTAS%1 set INVE_CARTERA = ?").arg(book), {letter});
            const Row sold = sell();
            expectSound();
            execute("update FACTURAS set FACT_ANULADO = 'S' where FACT_ID = ?", {sold["ID"]});          // the customer leaves his money
            expectSound();
            sell();
        }
    }
    const char *const last = " where ENCO_TIPOREF = 31 and ENCO_IDREF = (select max(FACT_ID) from FACTURAS)";
    broken("B8", qPrintable(QString("delete from COMPROBANTE_ENCABEZADO") + last));
    execute("delete from CONTABILIZACION where CNTB_TIPOREF = 31 and CNTB_IDREF = (select max(FACT_ID) from FACTURAS)");
    broken("B8", qPrintable(QString("delete from COMPROBANTE_ENCABEZADO") + last));
    broken("B7", "update RECIBOS_CAJA_PAGO set RCPA_MONTO = RCPA_MONTO + 1 where RECA_ID = (select max(RECA_ID) from RECIBOS_CAJA)");
    broken("B6", "update MOVIMIENTO_CLIENTES set MVCL_VALOR = MVCL_VALOR + 1 where MVCL_ID = (select max(MVCL_ID) from MOVIMIENTO_CLIENTES)");
}

TEST_F(Unsound, GoodsLeftWithTheirNoteAndWithItsInvoice)
{
    ::enter(start(Factura), "FACT_REMISION", make(Remision, "000002", "3")["DOCUMENTO"].text());
    store(Factura);
    expectSound();
    broken("S1", "insert into MOVIMIENTO_ARTICULO (MVAR_FECHA, MVAR_TIPODOC, MVAR_IDREF, MVAR_ITEM, ARTI_COD, BODE_COD, MVAR_CANT, MVAR_ANULADO) "
                 "select FACT_FECHA, 31, F.FACT_ID, FADE_ITEM, ARTI_COD, D.BODE_COD, -FADE_CANT, 'N' from FACTURAS F join FACTURAS_DETALLE D on D.FACT_ID = F.FACT_ID "
                 "where F.FACT_ID = (select max(FACT_ID) from FACTURAS)");
}

TEST_F(Unsound, AnInvoiceTookThePricesOfItsList)
{
    execute("update PREFIJOS set PREF_IVAINC = 'N'");
    for (const char *anew : {"SI", "NO"}) {
        set("FACTURACION", "FACTURAS", "ACTUALIZAR PRECIOS AL TRAER DOCUMENTOS", anew);
        const Row ordered = make(Pedido, "000008", "20");
        execute("update PEDIDOS set PEDI_APROBADO = 'S'");
        ::enter(start(Factura), "FACT_PEDIDO", ordered["DOCUMENTO"].text());
        store(Factura);
        if (*anew == 'S') execute("update PEDIDOS set PEDI_IVAINC = 'S' where PEDI_ID = ?", {ordered["ID"]});      // at the same price
        expectSound();
    }
    broken("P6", "update PEDIDOS set PEDI_IVAINC = 'S'");
}
