// What a clerk loses or is misled by at the till.
#include "support/clerk.h"

struct Till : Clerk {};

TEST_F(Till, WhoLeavesTheProgramIsAskedAboutTheDocumentThatHeSees)
{
    start(Factura);
    line("000001", "1");
    start(Pedido, "900456789");
    line("000002", "1");
    unexpected = [this](const QString &) { asked << Desk::the->current()->windowTitle(); };   // and stays
    Desk::the->closeAll();
    EXPECT_EQ(asked, QStringList("PD Ferretería y Eléctricos El Tornillo"));
}

TEST_F(Till, ASaleToSomebodyNewIsInTheBooks)
{
    open("Tfnvoclicontado");
    fill({"79456123"});
    go(*Form::find("Tfnvoclicontado"), "TERC_APELLIDO1");
    type("Ruiz");
    press("F2");
    fdmter.nit_elegido.clear();
    Form &f = start(Factura, "79456123");
    ::enter(f, "VEND_COD", "2");
    go(f, "CDetalle");
    line("000113", "1");
    inDialogs({[] { press("F2"); }}, [] { press("F4"); });
    store(Factura);
    EXPECT_EQ(value("select count(*) from CONTABILIZACION where CNTB_PROCESADO = 'N'").integer(), 0) << "its invoice, its receipt";
}

TEST_F(Till, WhoPaysAnOrderInAdvanceNeedsNoCredit)
{
    execute("update CLIENTES set CLIE_CUPO = 0 where TERC_NIT = '900234567'");
    start(Pedido);
    line("000113", "1");
    inDialogs({[] { press("F2"); }}, [] { press("F4"); });
    const Value before = last(Pedido)["ID"];
    EXPECT_NE(store(Pedido)["ID"], before);
}

TEST_F(Till, EachInvoiceSaysThatItsPriceWasRaised)
{
    set("FACTURACION", "ARTICULOS", "PERMITIR PRECIOS DE VENTA MENORES QUE EL COSTO", "NO");
    execute("update ARTICULO set ARTI_PRECIO = 9000 where ARTI_COD = '000002'");          // more than its list asks
    execute("update CLIENTES set CLIE_DSCTO = null");
    Form &f = start(Factura);
    for (int invoice = 1; invoice <= 2; ++invoice) {
        line("000002", "1");
        EXPECT_EQ(asked.count("Precio menor que el mínimo."), invoice);
        save();
        ::enter(f, "TERC_NIT", "900234567");
        go(f, "CDetalle");
    }
}

TEST_F(Till, WhoBuysWithoutANameIsNotAskedAboutAStrangersInvoice)
{
    set("FACTURACION", "FACTURAS", "AVISAR SI EL CLIENTE TIENE FACTURA DEL MISMO DIA", "SI");
    enter("CAJERO");
    for (int i = 0; i < 2; ++i) make(Factura, "000021", "5", "222222222222");
    EXPECT_EQ(asked, QStringList());
}
