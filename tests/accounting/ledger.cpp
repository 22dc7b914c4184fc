// What pays a sale, or comes back of it, finds it in the books, whatever interfaces, accounts and settings say by then.
#include "orders/chain.h"
#include "services/posting.h"
#include <QScopedValueRollback>

struct InTheBooks : Chain {
    const char *const charges = "INVE_CARTERA = 'C', INVE_VENTAS = 'A', INVE_IVA = 'A'";
    void SetUp() override
    {
        Chain::SetUp();
        emptyBooks();
        execute("delete from INTERFAZ_VENTAS_CTAS");
    }
    void interfaces(int type, const QString &set)
    {
        for (const char *book : {"INTERFAZ_VENTAS", "INTERFAZ_VENTAS_NIIF"})
            execute(QString("update %1 set %2 where INVE_ID in (select INVE_ID from INTERFAZ_VENTAS where TIDO_COD = %3)").arg(book, set).arg(type));
    }
    // "13050501 900.00": what such accounts still have, or their cost centres
    QString open(const char *accounts, const char *book = "", const char *by = "CUEN_COD")
    {
        return value(QString("select list(A || ' ' || S, ', ') from (select %1 A, sum(CODE_DEBITO - CODE_CREDITO) S from COMPROBANTE_DETALLE%2 "
                             "where CUEN_COD similar to '%3' group by 1 having sum(CODE_DEBITO - CODE_CREDITO) <> 0)").arg(by, book, accounts)).text();
    }
    Row giveBack(const Row &sold)
    {
        expect(sold["TIDO_COD"] == 32 ? "Desea traer todos los items de la remisión?" : "Desea traer todos los items de la factura?", Answer::Yes);
        return all(sold, Devolucion);
    }
    void pay(const Row &sold)
    {
        QScopedValueRollback cashier(fdm.administrador, true);
        ::open("Tfbuscfactura");
        press("Alt+N"); press("Shift+F12");
        type(sold["NUMERO"].text()); press("Return");
        inDialogs({[] { press("F2"); }}, [] { press("F5"); });
        closeForms();
    }
};

TEST_F(InTheBooks, PaymentsAndReturnsLeaveNothingWhereTheirSaleStands)
{
    const auto account = [&] { execute("update TERCEROS set TERC_CTACLIENTE = '13050502' where TERC_NIT = '900234567'"); };
    const auto vat = [&] { execute("update CONTABIL_ARTICULO set COAR_CTAIVAV = '24080501', COAR_CTAIVADV = '24081501' where ARTI_COD = '000008'"); };
    const auto centre = [&] { execute("update COMPROBANTE_DETALLE set CENT_COD = iif(CENT_COD = '0001', '0002', '0001') where CENT_COD > ''"); };
    const auto nothing = [] {};
    const struct { const char *what, *letter; std::function<void()> since; bool paid; const char *accounts, *by = "CUEN_COD"; } cases[] = {
        {"the customer has another account since", "C", account, true, "1305%"},
        {"the interface names one", "K", nothing, true, "1305%"},
        {"the interface names one", "K", nothing, false, "1305%"},
        {"the article has another rate of VAT since", "C", vat, false, "2408(05|15)01"},
        {"an accountant gave the sale another centre", "C", centre, false, "(41|61)%", "PROY_COD || CENT_COD || SUBC_COD"},
    };
    for (const auto &c : cases) {
        emptyBooks();
        interfaces(31, QString("INVE_CARTERA = '%1', INVE_CTACARTERA = iif(INVE_ID = 0, '', '13050501')").arg(c.letter));
        execute("update INTERFAZ_VENTAS_NIIF set INVE_CTACARTERA = '130505'");
        const Row sold = make(Factura, "000008", "20");
        c.since();
        if (c.paid) pay(sold);
        else giveBack(sold);
        EXPECT_EQ(open(c.accounts, "", c.by), "") << c.what;
    }
}

TEST_F(InTheBooks, ADeliveryNoteIsChargedOnceOrNotAtAll)
{
    execute("insert into INTERFAZ_VENTAS_CTAS (INVE_ID, INVC_ITEM, INVC_CUENTA, INVC_BASE, INVC_VALOR, INVC_PORC, INVC_DB) "
            "select INVE_ID, I, A, 'SUBTOTAL', 0, 0.4, D from INTERFAZ_VENTAS cross join (select 1 I, '13551901' A, 'N' D from RDB$DATABASE "
            "union all select 2, '23690101', 'S' from RDB$DATABASE) where TIDO_COD = 33");              // returns take back what invoices bore
    giveBack([&] {
        const Row note = make(Remision, "000008", "20");
        interfaces(32, charges);                          // too late for it
        return note;
    }());
    EXPECT_EQ(open("(13|24|41)%"), "") << "it came back, and had charged nothing";
    giveBack(make(Remision, "000008", "20"));
    EXPECT_EQ(open("13%"), "") << "it came back, and had withheld nothing";
    for (const bool before : {false, true}) {             // its voucher didn't say yet what each line is for
        emptyBooks();
        const Row note = make(Remision, "000008", "20");
        if (before) for (const char *book : {"", "_NIIF"}) execute(QString("update COMPROBANTE_DETALLE%1 set CODE_DEUDA = null, ARTI_COD = null").arg(book));
        const Row sold = all(note, Factura);
        for (const char *book : {"", "_NIIF"}) {
            EXPECT_EQ(Amount(qPrintable(open("1305%", book).section(QChar(32), 1))), sold["TOTAL"].amount()) << book;
            EXPECT_EQ(Amount(qPrintable(open("2408%", book).section(QChar(32), 1))), -sold["IVAMONTO"].amount()) << book;
        }
    }
    expectSound();
}

// One article comes back, the other one is invoiced in three parts: each rate of VAT has what the invoices say.
TEST_F(InTheBooks, ADeliveryNoteInPartsLeavesNothingOfWhatItCharged)
{
    interfaces(32, charges);
    start(Remision);
    for (const char *article : {"000008", "000294"}) line(article, "20");          // 5 % and the general rate
    const Row note = store(Remision);
    expect("Desea traer todos los items de la remisión?", Answer::Yes);
    DataSet &back = lines(take(note, Devolucion));
    back.moveTo(0);
    back.remove();
    store(Devolucion);
    Amount vat, owed;
    for (const char *part : {"7", "7", ""}) {
        Form &f = take(note, Factura);
        if (*part) put(f, "FADE_CANT", part);
        const Row sold = store(Factura);
        vat += sold["IVAMONTO"].amount();
        owed += sold["TOTAL"].amount();
    }
    const auto left = [&](const char *accounts, const char *book) {
        return value(QString("select sum(CODE_DEBITO - CODE_CREDITO) from COMPROBANTE_DETALLE%1 where CUEN_COD similar to '%2'").arg(book, accounts)).text().toDouble();
    };
    EXPECT_NEAR(left("2408(05|15)02", ""), -vat.text().toDouble(), 1);
    EXPECT_NEAR(left("2408(05|15)01", ""), 0, 1);
    for (const char *book : {"", "_NIIF"}) EXPECT_NEAR(left("1305%", book), owed.text().toDouble(), 1) << book;
    expectSound();
}

TEST_F(InTheBooks, AVoucherPaysFromWhereItWasCredited)
{
    const char *const anybody = "222222222222";
    const auto buy = [&](const std::function<void()> &with) {
        enter("CAJERO");
        start(Factura, anybody);
        line("000002", "20");
        inDialogs({with}, [] { press("F4"); });
        const Row sold = store(Factura);
        enter("SUPERVISOR");
        return sold;
    };
    const auto inCash = [] { press("F2"); };
    const auto byVoucher = [] { type("Bono"); press("Return"); press("F2"); };
    set("FACTURACION", "DEVOLUCIONES", "SUGERIR HACER BONO DE PAGO PARA DEVOLUCIONES CANCELADAS", "SIEMPRE");
    {
        InDialog voucher("Tfimprbonopago", [](Form &) { press("Esc"); });
        giveBack(buy(inCash));
    }
    EXPECT_NE(open("2805%"), "");
    buy(byVoucher);
    EXPECT_EQ(open("2805%"), "") << "a return had credited it";
    const Row first = buy(inCash);
    execute("execute procedure ISSUE_VOUCHER(31, ?, 1, ?)", {first["ID"], first["TOTAL"]});
    buy(byVoucher);
    EXPECT_EQ(open("2805%") + open("530535%"), "53053501 " + first["TOTAL"].text() + ".00") << "nobody had paid for it";
    expectSound();
    giveBack(first);
    EXPECT_EQ(open("2805%") + open("530535%"), "") << "its goods came back, and it is kept from their credit";
    expectSound();
}

TEST_F(InTheBooks, ADiscountAtTheDoorIsTakenBackFromWhereItStands)
{
    interfaces(31, "INVE_CTADTO = null");                 // it lowers the sales in general
    const Row sold = make(Factura, "000294", "20");
    const Value receipt = owner.execute("execute procedure MAKE_RECEIPT('x', 'JB', 1, current_date, ?, 1000, 0, 500, 0, 0, 0)", {sold["ID"]})[0][0];
    execute("insert into RECIBOS_CAJA_PAGO (RECA_ID, RCPA_ITEM, FOPA_ID, RCPA_MONTO) values (?, 1, 1, 1000)", {receipt});
    execute("execute procedure POST_RECEIPT(?)", {receipt});
    EXPECT_EQ(open("41350101"), "41350101 500.00");
    giveBack(sold);
    EXPECT_EQ(open("41350101"), "");
    expectSound();
}

TEST_F(InTheBooks, WhatArticlesWithholdHasTheirRateAndBase)
{
    set("FACTURACION", "DOCUMENTOS", "CALCULAR RETENCIONES POR ARTICULO", "SI");
    execute("update CLIENTES set CLIE_RTEFTE = 2.5");
    execute("update CONTABIL_ARTICULO set COAR_RTFTE = decode(ARTI_COD, '000003', 2.5, '000008', 1, 0), COAR_RTBASE = 0");
    start(Factura);
    for (const char *article : {"000003", "000002", "000008"}) line(article, "100");
    const Row sold = store(Factura);
    EXPECT_EQ(value("select list(cast(CODE_PORC as numeric(9,1)) || ' ' || CODE_BASE, ', ') from (select * from COMPROBANTE_DETALLE where CUEN_COD starting with '135515' order by CODE_PORC)"),
        value("select list(iif(ARTI_COD = '000003', '2.5 ', '1.0 ') || (FADE_TOTAL - FADE_IVAMONTO), ', ') from (select * from FACTURAS_DETALLE "
              "where FACT_ID = ? and ARTI_COD <> '000002' order by ARTI_COD desc)", {sold["ID"]}));
}

TEST_F(InTheBooks, AKitSoldByItsRatesIsSoldOnItsOwnAccounts)
{
    QStringList sold;
    for (const char *split : {"NO", "SI"}) {
        set("FACTURACION", "DOCUMENTOS", "FACTURAR ENSAMBLES DISCRIMINANDO TARIFAS DE IVA DE LOS COMPONENTES", split);
        emptyBooks();
        make(Factura, "000387", "3");
        sold << open("41%");
    }
    EXPECT_EQ(sold[1], sold[0]);
}

TEST_F(InTheBooks, TaxReportAndBooksHaveTheSameVatAtEachRate)
{
    set("FACTURACION", "DOCUMENTOS", "CALCULAR IVA SOBRE EL SUBTOTAL DEL DOCUMENTO O COMO SUMA DEL IMPUESTO POR ITEM", "SUBTOTAL");
    const auto compare = [&](const Row &document, const char *rate1, const char *rate2) {
        const Row report = fdm.Quorvan.row("select IVA1, IVA2, IVAMONTO from IMPUESTOS_VENTAS(current_date, current_date, '', 0, 9999, 'N', 0) where TIPO = ? and NUMERO = ?",
            {document["TIDO_COD"], document["NUMERO"]});
        EXPECT_EQ(report[0].amount() + report[1].amount(), report[2].amount());
        EXPECT_NEAR(report[0].text().toDouble(), -open(rate1).section(' ', 1).toDouble(), 1);
        EXPECT_NEAR(report[1].text().toDouble(), -open(rate2).section(' ', 1).toDouble(), 1);
    };
    start(Factura);
    for (const char *article : {"000002", "000294", "000008"}) line(article, "20");         // without VAT, the general rate and 5 %
    const Row sold = store(Factura);
    compare(sold, "24080502", "24080501");
    expect("Desea traer todos los items de la factura?", Answer::Yes);
    DataSet &back = lines(take(sold, Devolucion));
    while (back.count() > 1) { back.moveTo(1); back.remove(); }
    compare(store(Devolucion), "24081502", "24081501");   // of what bears none by itself
}

TEST_F(InTheBooks, WhatADecreeRelievesLowersTheVatOfItsOwnRate)
{
    set("FACTURACION", "FACTURAS", "DESCONTAR IVA DE PRODUCTOS DECRETO 2799", "SI");
    execute("update PUNTO_VENTA set PTVT_DEC2799 = 'S'");
    interfaces(31, "INVE_CTADTOIVA = null");
    start(Factura);
    for (const char *article : {"000008", "000294"}) line(article, "20");          // of which it relieves the second
    const Row sold = store(Factura);
    EXPECT_NEAR(open("24080502").section(' ', 1).toDouble(),
        -value("select FADE_IVAMONTO from FACTURAS_DETALLE where FACT_ID = ? and ARTI_COD = '000008'", {sold["ID"]}).text().toDouble(), 1);
}
