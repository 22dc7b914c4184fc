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
