// What stays of the order that was taken first, or of the customer who was typed first, while an editor is open.
#include "support/clerk.h"

struct Leftover : Clerk {
    Row order(const char *what)                           // approved, and with this of its own
    {
        const Row r = make(Pedido, "000002", "3");
        execute(QString("update PEDIDOS set PEDI_APROBADO = 'S' %1 where PEDI_ID = ?").arg(what), {r["ID"]});
        return r;
    }
    static void take(Form &f, const Row &order) { ::enter(f, "FACT_PEDIDO", order["DOCUMENTO"].text()); }
    static void expectExchange()
    {
        expect("Va a perder la relación con el documento previamente traído lo cual afectará el control de faltantes. Para conservar la relación "
               "seleccione NO, para reemplazarla por el pedido actual seleccion ACEPTAR", Answer::Ok);
    }
};

TEST_F(Leftover, GoodsAreNotSentWhereTheOrderThatWasTakenFirstWanted)
{
    const Row wrong = order(", PEDI_DESPACHO = 'Calle 1', PEDI_OBS = 'Entregar de noche'"), right = order("");
    Form &f = start(Factura);
    take(f, wrong);
    expectExchange();
    expect("Perderá los items actuales y se reemplazarán por los items del pedido?", Answer::Yes);
    take(f, right);
    EXPECT_EQ(field(f, "FACT_DESPACHO").text(), "");
    EXPECT_EQ(field(f, "FACT_OBS").text(), "");
}

TEST_F(Leftover, TheNextCustomersGoodsAreNotSentToTheOneWhoWasTypedFirst)
{
    const Row wrong = order(", PEDI_DESPACHO = 'Calle 1'");
    Form &f = start(Factura);
    take(f, wrong);
    lines(f).removeAll();
    ::enter(f, "TERC_NIT", "900123456");
    EXPECT_EQ(field(f, "FACT_DESPACHO").text(), "");
}

TEST_F(Leftover, AnOrdersDollarsAreNotChargedAtTheRateOfTheEurosThatWereTakenFirst)
{
    const Row wrong = order(", PEDI_MONEDA = 2, PEDI_TRM = 4400"), right = order(", PEDI_MONEDA = 1, PEDI_TRM = 3900");
    set("GENERAL", "GENERAL", "PREGUNTAR TASA DE CAMBIO EN DOCUMENTOS DE CARTERA", "SI");
    set("FACTURACION", "DOCUMENTOS", "TRAER DOCUMENTOS RELACIONADOS EN LA MONEDA DE ORIGEN O EN LA MONEDA LOCAL", "ORIGEN");
    execute("delete from TASA_CAMBIO_MONEDA where TACA_FECHA = current_date");               // nobody has typed today's yet
    Form &f = start(Factura);
    take(f, wrong);
    expectExchange();
    expect("Perderá los items actuales y se reemplazarán por los items del pedido?", Answer::Yes);
    take(f, right);
    EXPECT_EQ(field(f, "FACT_TRM").amount(), 3900);
}

TEST_F(Leftover, ANewProspectHasNothingOfWhoseNitWasTypedFirst)
{
    Form &f = open("Tfnvoprospecto");
    ::enter(f, "CRCL_NIT", "900234567");
    ::enter(f, "CRCL_NIT", "900234568");                  // the right one
    EXPECT_EQ(field(f, "CRCL_NOM").text(), "");
    EXPECT_EQ(field(f, "CRCL_EMAIL").text(), "");
}

TEST_F(Leftover, WhoSoldAnOrderHasNoPartInWhatIsSoldWithoutIt)
{
    const Row wrong = order(", VEND_COD = 1, PEDI_DIASCR = 8, TERC_NIT = '900123456'");
    Form &f = start(Factura, "900123456");
    const QString seller = field(f, "VEND_COD").text(), due = field(f, "FACT_VENCE").text();
    ASSERT_NE(seller, "1");
    take(f, wrong);
    lines(f).removeAll();                                 // he wants other goods
    expectExchange();
    go(f, "FACT_PEDIDO"); press("Ctrl+A"); press("Delete"); press("Return");
    EXPECT_EQ(field(f, "VEND_COD").text(), seller);
    EXPECT_EQ(field(f, "FACT_VENCE").text(), due);
}

TEST_F(Leftover, WhoseThingsTheFirstCustomerBoughtIsNotOnTheNextOnesInvoice)
{
    execute("update CLIENTES set CLIE_DETALLE = 'S' where TERC_NIT = '900234567'");
    Form &f = open("Tffactventa");
    ::enter(f, "TERC_NIT", "900234567");
    type("1020304050"); press("Return"); type("Ana Ruiz"); press("Return");
    ASSERT_EQ(field(f, "FACT_DETCLINOM").text(), "Ana Ruiz");
    ::enter(f, "TERC_NIT", "900123456");
    EXPECT_EQ(field(f, "FACT_DETCLINOM").text(), "");
}

TEST_F(Leftover, AtTheFootNobodyGetsTheDiscountThatOnlyTheFirstCustomerMayHave)
{
    set("FACTURACION", "DOCUMENTOS", "VALIDAR DESCUENTO MAXIMO POR CLIENTE", "PIE");
    execute("update CLIENTES set CLIE_DTOMAX = 2 where TERC_NIT = '900123456'");
    Form &f = start(Factura);
    field(f, "FACT_DTOPOR") = 10;
    ::enter(f, "TERC_NIT", "900123456");
    EXPECT_EQ(field(f, "FACT_DTOPOR").amount(), 2);
}

TEST_F(Leftover, NoLineOfAQuotationKeepsMoreDiscountThanItsNewCustomerMayHave)
{
    set("FACTURACION", "DOCUMENTOS", "VALIDAR DESCUENTO MAXIMO POR CLIENTE", "ITEM");
    execute("update CLIENTES set CLIE_DTOMAX = 2 where TERC_NIT = '900123456'");
    execute("update ARTICULO set ARTI_DTOMAX = 20 where ARTI_COD = '000002'");
    Form &f = start(Cotizacion);
    line("000002", "3");
    press("Up");
    put(f, "CTDE_DTOPORC", "10");
    lines(f).leave();
    ASSERT_GT(lines(f)["CTDE_DTOPORC"].amount(), 2);
    ::enter(f, "TERC_NIT", "900123456");
    EXPECT_EQ(lines(f)["CTDE_DTOPORC"].amount(), 2);
}
