// Returns and delivery notes: what one document leaves behind for the next, and what can be typed in them.
#include "support/clerk.h"
#include <unistd.h>

struct Returned : Clerk {
    Row sell(const char *quantity, const char *price)
    {
        Form &f = start(Factura);
        line("000002", quantity);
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

TEST_F(Returned, WhatAnInvoiceChargedBesidesItsGoodsIsNotCreditedToTheNextCustomer)
{
    set("FACTURACION", "DEVOLUCIONES", "PERMITIR DEVOLVER ITEMS NO FACTURADOS", "SI");
    field(start(Factura), "FACT_ADICIONAL") = 10000;
    line("000002", "10");
    const Row sale = store(Factura);
    Form &f = start(Devolucion);
    take(f, sale, Answer::Yes);
    put(f, "DVDE_CANT", "4");
    save();
    ::enter(f, "TERC_NIT", "900123456");
    go(f, "CDetalle");
    line("000002", "3");
    EXPECT_EQ(field(f, "DEVT_ADICIONAL").amount(), 0);
}

TEST_F(Returned, LinesThatStayAreCreditedAtThePriceOfTheInvoiceTakenLast)
{
    const Row wrong = sell("10", "8000"), right = sell("10", "5000");
    Form &f = start(Devolucion);
    take(f, wrong, Answer::Yes);
    put(f, "DVDE_CANT", "4");
    expect("Desea reemplazar los items actuales por los items de la factura?", Answer::No);
    take(f, right, Answer::No);
    EXPECT_EQ(store(Devolucion)["TOTAL"].amount(), Amount(right["TOTAL"].amount() * 4 / 10));
}

TEST_F(Returned, APartOfADiscountIsRoundedAsTotalsAre)         // or the paper's subtotal isn't that of its lines
{
    field(start(Factura), "FACT_DTOPOR") = 3;
    line("000002", "7");
    const Row sale = store(Factura);
    const Amount part = sale["DTOMONTO"].amount() * 2 / 7;
    ASSERT_NE(part, part.rounded(0));
    Form &f = start(Devolucion);
    take(f, sale, Answer::Yes);
    put(f, "DVDE_CANT", "2");
    EXPECT_EQ(store(Devolucion)["DTOMONTO"].amount(), part.rounded(0));
}

TEST_F(Returned, GoodsComeBackInTheCurrencyOfTheirInvoice)
{
    const Row sale = sell("10", "5000");
    set("GENERAL", "GENERAL", "PREGUNTAR TASA DE CAMBIO EN DOCUMENTOS DE CARTERA", "SI");
    Form &f = start(Devolucion);
    take(f, sale, Answer::No);
    if (Field &currency = field(f, "DEVT_MONEDA"); currency.enabled) currency = 1;
    go(f, "CDetalle");
    line("000002", "4");
    save(); save();                                       // the first one may ask to look at the total
    EXPECT_EQ(last(Devolucion)["TOTAL"].amount(), Amount(sale["TOTAL"].amount() * 4 / 10));
}

TEST_F(Returned, AReferenceIsTypedAlsoWithoutCostCentres)
{
    for (auto [document, name] : {std::pair(Remision, "REVT_REFERENCIA"), {Pedido, "PEDI_REFERENCIA"}, {Cotizacion, "COTI_REFERENCIA"}}) {
        EXPECT_TRUE(field(start(document), name).visible) << name;
        leave();
    }
}

TEST_F(Returned, OtherGoodsThatCameAlongAreNotTakenOffTheLastOnes)
{
    set("FACTURACION", "DEVOLUCIONES", "PERMITIR DEVOLVER ITEMS NO FACTURADOS", "SI");
    const Row sale = sell("10", "5000");
    Form &f = start(Devolucion);
    take(f, sale, Answer::No);
    line("000002", "4"); line("000123", "2");             // which another invoice had sold
    save();
    ::enter(f, "TERC_NIT", "900234567");
    take(f, sale, Answer::Yes);
    EXPECT_EQ(store(Devolucion)["TOTAL"].amount(), Amount(sale["TOTAL"].amount() * 6 / 10));
}

TEST_F(Returned, TwoTillsTogetherGiveBackWhatWasChargedBesidesTheGoods)
{
    field(start(Factura), "FACT_ADICIONAL") = 10000;
    line("000002", "10");
    const Row sale = store(Factura);
    Form *tills[2];
    for (Form *&till : tills) {
        take(*(till = &start(Devolucion)), sale, Answer::Yes);
        put(*till, "DVDE_CANT", "5");
    }
    save();
    tills[0]->parentWidget()->setFocus();
    tills[0]->activate();
    save(); save();                                       // the first one may ask to look at the total
    EXPECT_EQ(value("select SALDO from SALDO_DOC_CARTERA(31, ?, current_date, 0)", {sale["ID"]}).amount(), 0);
}

TEST_F(Returned, WhoIsTypedAgainKeepsTheTermsOfHisInvoice)
{
    field(start(Factura), "FACT_RTFTEPOR") = 4;
    line("000002", "10");
    const Row sale = store(Factura);
    Form &f = start(Devolucion);
    take(f, sale, Answer::Yes);
    go(f, "TERC_NIT");
    press("Ctrl+A"); press("Delete"); press("Return");
    ::enter(f, "TERC_NIT", "900234567");
    EXPECT_EQ(field(f, "DEVT_RTFTEPORC").amount(), 4);
}

TEST_F(Returned, F5LeadsToTheReferenceOfANotesLine)
{
    Form &f = start(Remision);
    type("000002"); press("Return"); type("2"); press("Return");
    press("F5");
    type("OC 123"); press("Return");
    EXPECT_EQ(lines(f)["RVDE_REFERENCIA"].text(), "OC 123");
}

TEST_F(Returned, WhoHasNoLotYetGoesBackToHisFirstLine)
{
    set("INVENTARIO", "EXISTENCIAS", "SUGERIR EL LOTE MAS NUEVO O MAS VIEJO SIN IMPORTAR LA CANTIDAD A SALIR", "SI");
    start(Remision);
    type("000029"); press("Return"); type("2"); press("Return");
    press("F2");                                          // it asks for the lot, and leads to it
    alarm(20);                                            // the program stood still for ever
    press("F5");
    alarm(0);
    EXPECT_EQ(focus(), "CDetalle");
}
