// Returns and the documents whose goods come back: what they take from them, and what one leaves behind for the next.
#include "support/clerk.h"
#include <QPushButton>
#include <QTest>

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
    void returnHalf(Form &f)                              // of an invoice with an additional value, which stays with the other half
    {
        const Row sold = fdm.Quorvan.row("select first 1 FACT_ID, PREF_PRE || FACT_NUMERO, TERC_NIT from FACTURAS F where PREF_PRE = 'FB' and FACT_ANULADO = 'N' "
                                         "and not exists(select * from DEVOLUCIONES_VENTAS where DEVT_FACTID = FACT_ID) order by FACT_ID desc");
        execute("update FACTURAS set FACT_ADICIONAL = 50000 where FACT_ID = ?", {sold[0]});
        execute("execute procedure ACTUALICE_TOTAL_DOCVENTA(31, ?)", {sold[0]});
        ::enter(f, "TERC_NIT", sold[2].text());
        expect("Desea traer todos los items de la factura?", Answer::Yes);
        ::enter(f, "DEVT_FACTURA", sold[1].text());
        lines(f).first();
        lines(f)["DVDE_CANT"] = Amount(lines(f)["DVDE_CANT"].amount() / 2);
        lines(f).post();
        EXPECT_EQ(field(f, "DEVT_ADICIONAL").amount(), 0);
        save();
        ASSERT_TRUE(lines(f).isEmpty()) << "the next one stands ready";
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

TEST_F(Returned, TwoTillsTogetherGiveBackOnceWhatWasChargedBesidesTheGoods)
{
    for (const char *name : {"ADICIONAL", "EXTRA"}) {
        const bool typed = *name == 'E';                  // with the first of the two parts
        field(start(Factura), qPrintable(QString("FACT_") + name)) = 10000;
        line("000002", "10");
        const Row sale = store(Factura);
        Form *tills[2];
        for (Form *&till : tills) {
            take(*(till = &start(Devolucion)), sale, Answer::Yes);
            put(*till, "DVDE_CANT", "5");
        }
        if (typed) ::enter(*tills[1], "DEVT_EXTRA", "10000");
        save();
        tills[0]->parentWidget()->setFocus();
        tills[0]->activate();
        save(); save();                                   // the first one may ask to look at the total
        EXPECT_EQ(value("select SALDO from SALDO_DOC_CARTERA(31, ?, current_date, 0)", {sale["ID"]}).amount(), 0) << name;
        EXPECT_EQ(value(QString("select list(DEVT_%1) from DEVOLUCIONES_VENTAS where DEVT_FACTID = ?").arg(name), {sale["ID"]}).text(),
            typed ? "10000.00,0.00" : "0.00,10000.00");
        closeForms();
    }
}

TEST_F(Returned, WhoWasTooLateGivesItBackOnceTheOtherReturnIsAnnulled)
{
    field(start(Factura), "FACT_EXTRA") = 10000;
    line("000002", "10");
    const Row sale = store(Factura);
    Form *tills[2];
    for (Form *&till : tills) take(*(till = &start(Devolucion)), sale, Answer::Yes);
    save();
    tills[0]->parentWidget()->setFocus();
    tills[0]->activate();
    expect("Mientras tanto se devolvió otra parte de la factura. Revise el total.");
    save();
    EXPECT_EQ(field(*tills[0], "DEVT_EXTRA").amount(), 0);
    execute("update DEVOLUCIONES_VENTAS set DEVT_ANULADO = 'S' where DEVT_FACTID = ?", {sale["ID"]});
    save(); save();                                       // the first one may ask to look at the total
    EXPECT_EQ(last(Devolucion)["TOTAL"], sale["TOTAL"]);
}

// The total that the cashier has seen is what the customer gets.
TEST_F(Returned, NoMoreIsGivenBackBesidesTheGoodsThanWasCharged)
{
    const Row sale = sell("10", "5000");
    for (const char *besides : {"DEVT_ADICIONAL", "DEVT_EXTRA"}) {
        const Value before = last(Devolucion)["ID"];
        Form &f = start(Devolucion);
        take(f, sale, Answer::Yes);
        ::enter(f, besides, "300");
        save(); save();
        EXPECT_EQ(last(Devolucion)["ID"], before) << besides;
        EXPECT_EQ(focus(), besides);
        leave();
    }
}

TEST_F(Returned, TheCashierReadsWhatAReturnComesToThatWouldCreditMoreThanWasCharged)
{
    Form &v = start(Factura);
    line("000002", "5");
    ::enter(v, "FACT_DTOPOR", "3");
    const Row sale = store(Factura);
    Form &f = start(Devolucion);
    take(f, sale, Answer::Yes);
    ::enter(f, "DEVT_DTOPOR", "0");
    expect("Según lo que cobró la factura, la devolución queda en " + sale["TOTAL"].amount().text(2, true) + ". Para aceptarlo, grabe de nuevo.");
    save();
    EXPECT_EQ(store(Devolucion)["TOTAL"].amount(), sale["TOTAL"].amount());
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

TEST_F(Returned, AReturnWithoutAnInvoiceHasNothingOfTheLastOne)
{
    set("FACTURACION", "DEVOLUCIONES", "PERMITIR DEVOLVER ITEMS NO FACTURADOS", "SI");
    Form &f = open("Tfdevolucion");
    returnHalf(f);
    ::enter(f, "TERC_NIT", "900123456");
    go(f, "CDetalle");
    line("000002", "1");
    EXPECT_EQ(field(f, "DEVT_ADICIONAL").amount(), 0);
    save();
    const Row back = last(Devolucion);
    EXPECT_EQ(back["TERC_NIT"], "900123456");
    EXPECT_EQ(back["ADICIONAL"].amount(), 0) << "credited to somebody else";
}

TEST_F(Returned, AReturnOfADeliveryNoteHasNothingOfTheLastInvoice)
{
    set("FACTURACION", "DEVOLUCIONES", "HACER DEVOLUCIONES SOBRE REMISIONES", "SI");
    make(Remision, "000002", "2");
    const QString note = last(Remision)["DOCUMENTO"].text();
    Form &f = open("Tfdevolucion");
    returnHalf(f);
    ::enter(f, "TERC_NIT", "900234567");
    expect("Desea traer todos los items de la remisión?", Answer::Yes);
    ::enter(f, "DEVT_REMISION", note);
    EXPECT_FALSE(lines(f).isEmpty());
    EXPECT_EQ(field(f, "DEVT_ADICIONAL").amount(), 0);
}

TEST_F(Returned, DamagedGoodsStayInTheirWarehouseWhenAnotherInvoiceIsTaken)
{
    const Row wrong = sell("10", "8000"), right = sell("10", "5000");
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
TEST_F(Returned, WhatIsLeftOfASaleIsFoundWithoutReadingAllReturns)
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

TEST_F(Returned, WhatWasTypedOverALineIsUndone)
{
    start(Factura);
    line("000002", "10"); line("000021", "4");
    const Row sale = store(Factura);
    Form &f = start(Devolucion);
    take(f, sale, Answer::Yes);
    lines(f).last(); lines(f).remove();
    lines(f).first(); put(f, "DVDE_CODBAR", "000021");
    EXPECT_EQ(lines(f)["DVDE_ITEMORI"], 2);
    for (QPushButton *b : f.findChildren<QPushButton *>()) if (b->toolTip() == "Deshacer") QTest::mouseClick(b, Qt::LeftButton);
    put(f, "DVDE_CANT", "3");
    const Row back = store(Devolucion);
    EXPECT_EQ(value("select list(ARTI_COD || ' ' || ITEMORI || ' ' || cast(CANT as integer)) from SALES_LINES where TIDO_COD = 33 and ID = ?", {back["ID"]}), "000002 1 3");
}

// On a truck, too.
TEST_F(Returned, ACurrencyWorthLessThanAPesoHasCents)
{
    set("FACTURACION", "DOCUMENTOS", "REDONDEO AL MULTIPLO DE DIEZ EN TOTALES", "2");
    const Row sale = sell("10", "5030");
    execute("update FACTURAS set FACT_MONEDA = 1, FACT_TRM = 0.5 where FACT_ID = ?", {sale["ID"]});
    EXPECT_EQ(value("select TOTAL from RETURNED_FOOT(?, '1=3')", {sale["ID"]}), value("select sum(TOTAL) from RETURNED_LINES(?, '1=3')", {sale["ID"]}));
}

// What no note has delivered has no lot yet, whatever else of the invoice has left and come back.
TEST_F(Returned, GoodsThatWaitForTheirDeliveryNoteAreNotAskedForALot)
{
    set("FACTURACION", "FACTURAS", "AFECTAR INVENTARIO CON LA FACTURA", "NO");
    const Row sale = make(Factura, "000029", "5");
    Form &note = start(Remision);
    ::enter(note, "REVT_FACTURA", sale["DOCUMENTO"].text());
    put(note, "RVDE_CANT", "2");
    store(Remision);
    const auto bringBack = [&](const char *units) {
        Form &f = start(Devolucion);
        take(f, sale, Answer::No);
        line("000029", units);
        press("Up");
        put(f, "BODE_COD", "02");                         // damaged
        asked.clear();
        save();
        const QString said = asked.join("");
        leave();
        return said;
    };
    const QString more = "Se presento el siguiente error: Del artículo 000029 se devuelve más de lo que ha salido. "
                         "Haga primero la remisión de lo que falta por entregar de la factura.";
    EXPECT_EQ(bringBack("3"), more);
    EXPECT_EQ(bringBack("2"), "");
    EXPECT_EQ(bringBack("1"), more);
    Form &rest = start(Devolucion);
    asked.clear();
    take(rest, sale, Answer::Yes);
    EXPECT_TRUE(lines(rest).isEmpty());
    EXPECT_EQ(asked.join(""), "Haga primero la remisión de lo que falta por entregar de la factura.");
    leave();

    ::enter(start(Remision), "REVT_FACTURA", sale["DOCUMENTO"].text());
    store(Remision);
    take(start(Devolucion), sale, Answer::Yes);
    store(Devolucion);
    asked.clear();
    take(start(Devolucion), sale, Answer::Yes);
    EXPECT_EQ(asked.join(""), "") << "nothing is left to deliver";
}
