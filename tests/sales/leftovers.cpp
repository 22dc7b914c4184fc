// What stays of the order that was taken first, or of the customer, prefix or day that was typed first, while an editor is open.
#include "support/clerk.h"
#include "toolkit/gridtable.h"
#include <QHeaderView>
#include <QTest>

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

TEST_F(Leftover, AnotherNitKeepsNoAddressOfTheLastOne)
{
    execute("update CLIENTES set CLIE_DIRE = 'Bodega 7' where TERC_NIT = '900234567'");
    Form &f = open("Tfnvoprospecto");
    fill({"900234567"});
    EXPECT_EQ(field(f, "CRCL_DIRE"), "Bodega 7");
    ::enter(f, "CRCL_NIT", "79456124");
    EXPECT_EQ(field(f, "CRCL_DIRE").text(), "");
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

TEST_F(Leftover, NobodyPaysWithTheAdvanceOfTheCustomerWhoWasTypedFirst)
{
    set("FACTURACION", "FACTURAS", "CRUZAR ANTICIPOS DE CLIENTES EN LA LIQUIDACION DE LA FACTURA", "SI");
    Form &f = start(Factura);
    ::enter(f, "FACT_ANTICIPO", "5000");
    ::enter(f, "TERC_NIT", "900123456");
    EXPECT_EQ(field(f, "FACT_ANTICIPO").amount(), 0);
}

TEST_F(Leftover, WhatAnotherPrefixAskedForIsNotStoredUnseen)
{
    execute("update AUTORIZACIONES set AUTO_CANTIDAD = iif(PREF_PRE = 'FB', 'S', 'N'), AUTO_FECHAS = iif(PREF_PRE = 'FB', 'S', 'N')");
    Form &f = start(Factura);
    ::enter(f, "FACT_CANT", "4");
    ::enter(f, "FACT_FECINI", Value(QDate::currentDate()).text());
    ::enter(f, "PREF_PRE", "FC");
    EXPECT_EQ(field(f, "FACT_CANT").text(), "");
    EXPECT_EQ(field(f, "FACT_FECINI").text(), "");
}

TEST_F(Leftover, NoAmountTakesOffMoreThanTheNextCustomerMayHave)
{
    set("FACTURACION", "DOCUMENTOS", "VALIDAR DESCUENTO MAXIMO POR CLIENTE", "PIE");
    set("FACTURACION", "FACTURAS", "PERMITIR CAMBIAR EL CLIENTE CUANDO HAY ITEMS DIGITADOS", "SI");
    execute("update CLIENTES set CLIE_DTOMAX = iif(TERC_NIT = '900123456', 2, 20)");
    Form &f = start(Factura);
    line("000002", "100");
    ::enter(f, "FACT_DTOMONTO", Amount(field(f, "FACT_TOTAL").amount() / 10).rounded(0).text());
    ASSERT_NE(field(f, "FACT_DTOMONTO").amount(), 0);
    ::enter(f, "TERC_NIT", "900123456");
    EXPECT_LT(field(f, "FACT_DTOMONTO").amount() * 40, field(f, "FACT_TOTAL").amount());
}

TEST_F(Leftover, AColumnThatWasSelectedChangesOnlyItsOwnInvoice)
{
    Form &f = start(Factura);
    line("000002", "1"); line("000008", "1");
    GridView &g = grid(f, "CDetalle");
    const QHeaderView *h = g.table()->horizontalHeader();
    for (size_t i = 0; i < g.columns().size(); ++i)
        if (g.columns()[i].field == &lines(f)["FADE_DTOPORC"])
            QTest::mouseClick(h->viewport(), Qt::LeftButton, {}, {h->sectionViewportPosition(int(i)) + 8, h->height() - 5});
    ASSERT_EQ(g.selectedColumns().size(), 1);
    save();
    ::enter(f, "TERC_NIT", "900234567");
    go(f, "CDetalle");
    EXPECT_TRUE(g.selectedColumns().isEmpty());
}

TEST_F(Leftover, AProjectIsNotThatOfTheCustomerWhoWasTypedFirst)
{
    set("FACTURACION", "DOCUMENTOS", "AGRUPAR DOCUMENTOS DE VENTAS POR PROYECTO/NEGOCIO", "SI");
    Form &f = open("Tffactventa");
    ::enter(f, "FACT_NEGOCIO", value("select min(PRVT_NUMERO) from PROYECTOS_VENTAS where PRVT_NIT = '900345678'").text());
    ASSERT_EQ(field(f, "TERC_NIT").text(), "900345678");
    ::enter(f, "TERC_NIT", "900234567");
    EXPECT_EQ(field(f, "FACT_NEGOCIO").text(), "");
    EXPECT_EQ(field(f, "TERC_NIT").text(), "900234567");
}

TEST_F(Leftover, DollarsAreChargedAtTheRateOfTheInvoicesDay)
{
    set("GENERAL", "GENERAL", "PREGUNTAR TASA DE CAMBIO EN DOCUMENTOS DE CARTERA", "SI");
    const QDate before = QDate::currentDate().addDays(-1);
    execute("delete from TASA_CAMBIO_MONEDA where TACA_FECHA >= ?", {before});
    execute("insert into TASA_CAMBIO_MONEDA (TIMO_COD, TACA_FECHA, TACA_VALOR) values (1, ?, 3900)", {before});
    execute("insert into TASA_CAMBIO_MONEDA (TIMO_COD, TACA_FECHA, TACA_VALOR) values (1, current_date, 4000)");
    Form &f = open("Tffactventa");
    field(f, "FACT_MONEDA").choose(1);
    EXPECT_EQ(field(f, "FACT_TRM").amount(), 4000);
    ::enter(f, "FACT_FECHA", Value(before).text());
    EXPECT_EQ(field(f, "FACT_TRM").amount(), 3900);
}

TEST_F(Leftover, ADiscountThatWasOrderedIsKeptThoughTheArticleHasALowerMostByNow)
{
    set("FACTURACION", "ARTICULOS", "PERMITIR PRECIOS DE VENTA MENORES QUE EL COSTO", "SI");
    execute("update ARTICULO set ARTI_DTOMAX = 20 where ARTI_COD = '000002'");
    Form &f = start(Pedido);
    line("000002", "10");
    lines(f).first();
    put(f, "PEDE_DTOPORC", "15");
    const Row ordered = store(Pedido);
    execute("update PEDIDOS set PEDI_APROBADO = 'S'");
    execute("update ARTICULO set ARTI_DTOMAX = 10 where ARTI_COD = '000002'");
    ::enter(start(Factura), "FACT_PEDIDO", ordered["DOCUMENTO"].text());
    EXPECT_EQ(store(Factura)["TOTAL"], ordered["TOTAL"]);
}

TEST_F(Leftover, FreightFollowsTheGoodsAfterARefusedSave)
{
    execute("update PREFIJOS set PREF_FLETE = 'S' where PREF_PRE = 'FB'");
    execute("update CIUDADES set CIUD_FLETE = 10, CIUD_FLEMIN = 0");
    execute("update CLIENTES set CLIE_CUPO = 1 where TERC_NIT = '900234567'");
    Form &f = start(Factura);
    line("000002", "100");
    press("F2");                                          // he may not owe so much
    lines(f).first();
    put(f, "FADE_CANT", "50");
    execute("update CLIENTES set CLIE_CUPO = 900000000");
    store(Factura);
    const Row freight = fdm.Quorvan.row("select FADE_PRUNIT, (select FADE_TOTAL from FACTURAS_DETALLE G where G.FACT_ID = D.FACT_ID and FADE_ITEM = 1) "
        "from FACTURAS_DETALLE D where ARTI_COD = '.flete' and FACT_ID = (select max(FACT_ID) from FACTURAS)");
    EXPECT_LT(freight[0].amount() * 9, freight[1].amount());
}

TEST_F(Leftover, TheNextCustomerIsNotBookedUnderTheProjectOfOneWhoWasRefused)
{
    set("FACTURACION", "DOCUMENTOS", "AGRUPAR DOCUMENTOS DE VENTAS POR PROYECTO/NEGOCIO", "SI");
    set("FACTURACION", "FACTURAS", "ACCION A TOMAR SI EL CLIENTE TIENE CARTERA VENCIDA", "PROHIBIR");
    const Value debtor = value("select first 1 TERC_NIT from CLIENTES join VENCIDO_CLIENTE(TERC_NIT, current_date, 0, 'S') on true "
                               "where CLIE_ESTADO = 'A' and SALDO > 0");
    execute("update PROYECTOS_VENTAS set PRVT_NIT = ? where PRVT_NUMERO = '000001'", {debtor});
    for (const char *state : {"A", "I"}) {                // he owes, or may buy nothing more
        execute("update CLIENTES set CLIE_ESTADO = ? where TERC_NIT = ?", {state, debtor});
        ::enter(open("Tffactventa"), "FACT_NEGOCIO", "000001");
        Form &f = *Desk::the->current();
        ::enter(f, "TERC_NIT", "900234567");
        go(f, "CDetalle");
        line("000002", "1");
        const Row sold = store(Factura);
        EXPECT_EQ(value("select coalesce(FACT_NEGOCIO, '') || coalesce(FACT_PROY, '') from FACTURAS where FACT_ID = ?", {sold["ID"]}).text(), "") << state;
    }
}

TEST_F(Leftover, TheFirstCustomerIsNotBookedUnderTheProjectOfOneWhoMayNotBuy)
{
    set("FACTURACION", "DOCUMENTOS", "AGRUPAR DOCUMENTOS DE VENTAS POR PROYECTO/NEGOCIO", "SI");
    execute("update CLIENTES set CLIE_ESTADO = 'I' where TERC_NIT = '900345678'");
    Form &f = start(Factura);
    ::enter(f, "FACT_NEGOCIO", value("select min(PRVT_NUMERO) from PROYECTOS_VENTAS where PRVT_NIT = '900345678'").text());
    ::enter(f, "TERC_NIT", "900234567");
    EXPECT_EQ(field(f, "FACT_NEGOCIO").text(), "");
}

TEST_F(Leftover, GoodsAreNotSentToWhoGaveUpHisOrderBeforeAnotherCameForThem)
{
    set("FACTURACION", "FACTURAS", "PERMITIR CAMBIAR EL CLIENTE CUANDO HAY ITEMS DIGITADOS", "SI");
    const Row ordered = order(", PEDI_DESPACHO = 'Calle 1'");
    for (const char *state : {"A", "I"}) {                // he may buy, or not
        execute("update CLIENTES set CLIE_ESTADO = ? where TERC_NIT = '900234567'", {state});
        Form &f = open("Tffactventa");
        ::enter(f, "TERC_NIT", "900234567");
        take(f, ordered);
        expectExchange();
        go(f, "FACT_PEDIDO"); press("Ctrl+A"); press("Delete"); press("Return");
        ::enter(f, "TERC_NIT", "900123456");
        EXPECT_EQ(field(f, "FACT_DESPACHO").text(), "") << state;
        EXPECT_EQ(lines(f).count(), 1);
        leave();
    }
}

TEST_F(Leftover, TheNextCustomerDoesntPayInTheCurrencyOfTheOrderThatWasTakenFirst)
{
    set("GENERAL", "GENERAL", "PREGUNTAR TASA DE CAMBIO EN DOCUMENTOS DE CARTERA", "SI");
    set("GENERAL", "GENERAL", "MONEDA PREDETERMINADA EN OPERACIONES CON EL EXTERIOR", "0");
    set("FACTURACION", "DOCUMENTOS", "TRAER DOCUMENTOS RELACIONADOS EN LA MONEDA DE ORIGEN O EN LA MONEDA LOCAL", "ORIGEN");
    set("FACTURACION", "FACTURAS", "PERMITIR CAMBIAR EL CLIENTE CUANDO HAY ITEMS DIGITADOS", "SI");
    const Row dollars = order(", PEDI_MONEDA = 1, PEDI_TRM = 4000");
    for (const bool givenUp : {false, true}) {            // the order, whose lines stay then
        Form &f = start(Factura);
        take(f, dollars);
        ASSERT_EQ(field(f, "FACT_MONEDA").integer(), 1);
        if (givenUp) {
            expectExchange();
            go(f, "FACT_PEDIDO"); press("Ctrl+A"); press("Delete"); press("Return");
        } else expect("Hay un documento relacionado previamente digitado se perderá la relacion con este documento, adicionalmente se recomienda borrar "
                      "los items. Desea borrar los items previamente digitados?", Answer::Yes);
        ::enter(f, "TERC_NIT", "900123456");
        EXPECT_EQ(field(f, "FACT_MONEDA").integer(), givenUp);
        lines(f).removeAll();
        EXPECT_EQ(field(f, "FACT_MONEDA").integer(), 0);
        leave();
    }
}

TEST_F(Leftover, TheNextCustomersFurtherLinesHaveNoMoreDiscountThanHeMayHave)
{
    set("FACTURACION", "DOCUMENTOS", "VALIDAR DESCUENTO MAXIMO POR CLIENTE", "PIE");
    set("FACTURACION", "FACTURAS", "PERMITIR CAMBIAR EL CLIENTE CUANDO HAY ITEMS DIGITADOS", "SI");
    execute("update CLIENTES set CLIE_DTOMAX = iif(TERC_NIT = '900123456', 2, 20)");
    Form &f = start(Factura);
    line("000002", "100");
    ::enter(f, "FACT_DTOPOR", "10");
    ::enter(f, "FACT_DTOMONTO", "50");
    ::enter(f, "TERC_NIT", "900123456");
    go(f, "CDetalle");
    line("000008", "100");
    EXPECT_LT(field(f, "FACT_DTOMONTO").amount() * 40, field(f, "FACT_TOTAL").amount());
}

TEST_F(Leftover, TheNextCustomersBeerHasNoMoreDiscountThanHeMayHave)
{
    set("FACTURACION", "DOCUMENTOS", "VALIDAR DESCUENTO MAXIMO POR CLIENTE", "PIE");
    set("FACTURACION", "FACTURAS", "PERMITIR CAMBIAR EL CLIENTE CUANDO HAY ITEMS DIGITADOS", "SI");
    execute("update CLIENTES set CLIE_DTOMAX = iif(TERC_NIT = '900123456', 5, 20)");
    Form &f = start(Factura);
    line("000126", "100");                                // its consumption tax isn't discounted
    ::enter(f, "FACT_DTOPOR", "5.5");
    const Amount before = field(f, "FACT_DTOMONTO").amount();
    ::enter(f, "TERC_NIT", "900123456");
    EXPECT_EQ(field(f, "FACT_DTOMONTO").amount(), (before * 5 / Amount("5.5")).rounded(0));
}

TEST_F(Leftover, ACustomersOwnNumberIsCorrectedAndTakenOutWithoutLosingTheOrder)
{
    set("FACTURACION", "REMISIONES", "VALIDAR NUMERO DE LA FACTURA", "NO");
    const Row ordered = order("");
    Form &f = start(Remision);
    ::enter(f, "REVT_PEDIDO", ordered["DOCUMENTO"].text());
    for (const char *number : {"X-1", "X-2"}) ::enter(f, "REVT_FACTURA", number);
    EXPECT_EQ(field(f, "REVT_FACTURA").text(), "X-2");
    field(f, "REVT_FACTURA").type("");
    store(Remision);
    EXPECT_EQ(value("select PEDE_REMISIONAD from PEDIDOS_DETALLE where PEDI_ID = ?", {ordered["ID"]}).amount(), 3);
}
