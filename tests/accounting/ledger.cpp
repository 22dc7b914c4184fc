// What pays a sale, or comes back of it, finds it in the books, whatever interfaces, accounts and settings say by then.
#include "ledger.h"

TEST_F(InTheBooks, PaymentsAndReturnsLeaveNothingWhereTheirSaleStands)
{
    const auto account = [&] { execute("update TERCEROS set TERC_CTACLIENTE = '13050502' where TERC_NIT = '900234567'"); };
    const auto vat = [&] { execute("update CONTABIL_ARTICULO set COAR_CTAIVAV = '24080501', COAR_CTAIVADV = '24081501' where ARTI_COD = '000008'"); };
    const auto withheld = [&] {
        addAccount("13551899", "13551801");
        execute("update TERCEROS set TERC_CTARTICA = '13551899' where TERC_NIT = '900234567'");
    };
    const auto consumption = [&] {
        addAccount("24641099", "24641001");
        execute("update CONTABIL_ARTICULO set COAR_CTACONS = '24641099'");
    };
    const auto centre = [&] { execute("update COMPROBANTE_DETALLE set CENT_COD = iif(CENT_COD = '0001', '0002', '0001') where CENT_COD > ''"); };
    const auto nothing = [] {};
    const struct { const char *what, *letter; std::function<void()> since; bool paid; const char *accounts, *by = "CUEN_COD"; } cases[] = {
        {"the customer has another account since", "C", account, true, "1305%"},
        {"the interface names one", "K", nothing, true, "1305%"},
        {"the interface names one", "K", nothing, false, "1305%"},
        {"the article has another rate of VAT since", "C", vat, false, "2408(05|15)01"},
        {"what the customer withholds has another account since", "C", withheld, false, "135518%"},
        {"the article's consumption tax has another account since", "C", consumption, false, "2464%"},
        {"an accountant gave the sale another centre", "C", centre, false, "(41|61)%", "PROY_COD || CENT_COD || SUBC_COD"},
    };
    execute("update ARTICULO set ARTI_CONSUMO = 100 where ARTI_COD = '000008'");
    for (const auto &c : cases) {
        emptyBooks();
        interfaces(31, QString("INVE_CARTERA = '%1', INVE_CTACARTERA = iif(INVE_ID = 0, '', '13050501')").arg(c.letter));
        execute("update INTERFAZ_VENTAS_NIIF set INVE_CTACARTERA = '130505'");
        const Row sold = make(Factura, "000008", "90");
        for (const char *charged : {"135518%", "2464%"}) EXPECT_NE(open(charged), "") << charged;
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

// The articles get accounts of their own, or their group others.
TEST_F(InTheBooks, WhatWasSoldStaysWhereItStands)
{
    const char *const changes[] = {
        "insert into CONTABIL_ARTICULO (ARTI_COD, COAR_CTAINV, COAR_CTAVNT, COAR_CTAIVAV, COAR_CTACOS, COAR_CTADEV, COAR_CTAIVADV) "
        "values ('000008', '14350106', '41350106', '24080501', '61350106', '41750106', '24081501')",
        "update GRUPO_INVENTARIO set GRIN_CTAINV = '14350106', GRIN_CTACOS = '61350106', GRIN_CTADEV = '41750106'"};
    for (const char *change : changes) {
        emptyBooks();
        withoutAccounts("000008");
        const Row sold = make(Factura, "000008", "20");   // at 5 %
        execute(change);
        execute("update ENTRADAS_DETALLE set ENDE_COSTO = ENDE_COSTO * 2 where ARTI_COD = '000008'");
        ::open("Tfchequeocostos");
        press("F5");
        closeForms();
        EXPECT_EQ(open("61350106"), "") << "a corrected cost goes where the sale has it";
        giveBack(sold);
        EXPECT_EQ(open("(61350106|41750106|2408(05|15)01)"), "");
    }
}

TEST_F(InTheBooks, EachSaleKeepsItsAccountsHoweverOftenTheyChange)
{
    const char *const changes[] = {
        "update GRUPO_INVENTARIO set GRIN_CTACOS = '61350102' where FAIN_COD = '01' and GRIN_COD = '001'",
        "update ARTICULO set GRIN_COD = '002', SGIN_COD = null where ARTI_COD = '000008'",
        "update GRUPO_INVENTARIO set GRIN_CTACOS = '61350103' where FAIN_COD = '01' and GRIN_COD = '001'",     // where it was
        "update GRUPO_INVENTARIO set GRIN_CTACOS = '61350104' where FAIN_COD = '01' and GRIN_COD = '002'",
        "insert into CONTABIL_ARTICULO (ARTI_COD, COAR_CTACOS) values ('000008', '61350105')",
        "update GRUPO_INVENTARIO set GRIN_CTACOS = '61350106' where FAIN_COD = '01' and GRIN_COD = '002'",
        "delete from CONTABIL_ARTICULO where ARTI_COD = '000008'"};
    withoutAccounts("000008");
    QList<Row> sales;
    for (const char *change : changes) {
        sales << make(Factura, "000008", "20");
        execute(change);
    }
    for (const Row &sold : sales) giveBack(sold);
    EXPECT_EQ(open("61%"), "");
    EXPECT_EQ(value("select count(distinct CUEN_COD) from COMPROBANTE_DETALLE where CUEN_COD starting with '61'").integer(), 4);
}

TEST_F(InTheBooks, ASaleKeepsItsAccountsThoughOthersWereBeingEntered)
{
    withoutAccounts("000008");
    Connection accountant(fdm.Quorvan.login());
    Transaction change(accountant);
    accountant.execute("update GRUPO_INVENTARIO set GRIN_CTACOS = '61350102'");
    const Row sold = make(Factura, "000008", "20");
    change.commit();
    giveBack(sold);
    EXPECT_EQ(open("61%"), "");
}

TEST_F(InTheBooks, ASaleKeepsTheAccountsOfAGroupThatIsNoMore)
{
    withoutAccounts("000008");
    execute("insert into GRUPO_INVENTARIO (FAIN_COD, GRIN_COD, GRIN_NOM, GRIN_CTACOS) values ('01', 'Z', 'Z', '61350102')");
    execute("update ARTICULO set GRIN_COD = 'Z', SGIN_COD = null where ARTI_COD = '000008'");
    const Row sold = make(Factura, "000008", "20");
    execute("update ARTICULO set GRIN_COD = '001' where ARTI_COD = '000008'");
    execute("delete from GRUPO_INVENTARIO where GRIN_COD = 'Z'");
    giveBack(sold);
    EXPECT_EQ(open("61%"), "");
}

TEST_F(InTheBooks, CostComesOffTheAccountThatItHadWhenTheGoodsLeft)
{
    const Row note = make(Remision, "000002", "20");
    execute("update CONTABIL_ARTICULO set COAR_CTACOS = '61350106'");
    giveBack(all(note, Factura));
    EXPECT_EQ(open("61%"), "") << "with a delivery note";

    withoutAccounts("000008");                            // nor have its group and family
    for (const char *table : {"GRUPO_INVENTARIO set GRIN", "FAMILIA_INVENTARIO set FAIN"}) execute(QString("update %1_CTACOS = null").arg(table));
    const Row sold = make(Factura, "000008", "20");
    set("INVENTARIO", "CONTABILIDAD", "CUENTA GENERAL DE COSTO EN VENTAS", "61350106");
    giveBack(sold);
    EXPECT_EQ(open("61%"), "") << "on the general one";
}

// Letters by which customers have sales accounts, and articles those of what is withheld.
TEST_F(InTheBooks, WhateverTheLetterItComesBackFromThere)
{
    const struct { const char *letter, *table, *column, *like; } cases[] = {
        {"INVE_VENTAS = 'C'", "TERCEROS", "TERC_CTAVENTA", "41350101"}, {"INVE_RTICA = 'A'", "CONTABIL_ARTICULO", "COAR_CTARTICAV", "13551801"}};
    for (const auto &c : cases) {
        emptyBooks();
        for (int type : {31, 33}) interfaces(type, c.letter);
        const QString now = QString(c.like).left(6) + "98", later = QString(c.like).left(6) + "99";
        for (const QString &account : {now, later}) addAccount(qPrintable(account), c.like);
        const QString change = QString("update %1 set %2 = ?").arg(c.table, c.column);
        execute(change, {now});
        const Row sold = make(Factura, "000002", "90");
        EXPECT_NE(open(qPrintable(now)), "") << c.letter;
        execute(change, {later});
        giveBack(sold);
        EXPECT_EQ(open(qPrintable(now.left(6) + "9%")), "") << c.letter;
    }
}

TEST_F(InTheBooks, ACorrectedCostIsThatOfTheReturnToo)
{
    const Row sold = make(Factura, "000008", "20");
    execute("update CONTABIL_ARTICULO set COAR_CTACOS = '61350106'");
    giveBack(sold);
    execute("update ENTRADAS_DETALLE set ENDE_COSTO = ENDE_COSTO * 2 where ARTI_COD = '000008'");
    ::open("Tfchequeocostos");
    press("F5");
    closeForms();
    EXPECT_EQ(open("61%"), "");
}

// The accountant enters the accounts, and posts the sale again with F11.
TEST_F(InTheBooks, WhatIsPostedAgainComesBackFromWhereItStandsNow)
{
    withoutAccounts("000008");
    const Row sold = make(Factura, "000008", "20");
    execute("insert into CONTABIL_ARTICULO (ARTI_COD, COAR_CTAINV, COAR_CTAVNT, COAR_CTAIVAV, COAR_CTACOS, COAR_CTADEV, COAR_CTAIVADV) "
            "values ('000008', '14350106', '41350106', '24080501', '61350106', '41350106', '24080501')");
    contabilizar(31, int(sold["ID"].integer()), 1, QDate::currentDate());
    EXPECT_EQ(open("24080501"), "24080501 -" + sold["IVAMONTO"].text() + ".00");
    giveBack(sold);
    EXPECT_EQ(open("(24080501|41350106)"), "");
}

// What the company withholds from itself, 13551901 against 23690101.
TEST_F(InTheBooks, AdditionalAccountsComeBackAsTheyWereCharged)
{
    const auto withhold = [this](const char *percent, int least, const char *asset = "13551901", const char *debt = "23690101") {
        for (int id : {1, 4})                             // invoices, and returns of them
            for (const char *account : {asset, debt})
                execute("insert into INTERFAZ_VENTAS_CTAS (INVE_ID, INVC_ITEM, INVC_CUENTA, INVC_BASE, INVC_VALOR, INVC_PORC, INVC_DB) "
                        "values (?, (select count(*) + 1 from INTERFAZ_VENTAS_CTAS where INVE_ID = ?), ?, 'SUBTOTAL', ?, ?, ?)",
                    {id, id, account, least, percent, (account == asset) == (id == 1) ? "S" : "N"});
    };
    const auto begin = [this] { emptyBooks(); execute("delete from INTERFAZ_VENTAS_CTAS"); };
    const Row before = make(Factura, "000002", "20");
    withhold("0.4", 0);
    giveBack(before);
    EXPECT_EQ(open("23690101"), "") << "that tax began after the sale";

    emptyBooks();
    const Row sold = make(Factura, "000002", "20");
    execute("update INTERFAZ_VENTAS_CTAS set INVC_PORC = 0.8");
    addAccount("13551999", "13551901");
    addAccount("23690199", "23690101");
    withhold("1", 0, "13551999", "23690199");
    giveBack(sold);
    EXPECT_EQ(open("(135519|2369)%"), "") << "at the rate of the sale, and no tax that began later";

    begin();
    withhold("0.4", 0);
    const Row renamed = make(Factura, "000002", "20");
    execute("update INTERFAZ_VENTAS_CTAS set INVC_CUENTA = left(INVC_CUENTA, 6) || '99'");
    giveBack(renamed);
    EXPECT_EQ(open("(135519|2369)%", "", "left(CUEN_COD, 6)"), "") << "the accountant has replaced the accounts";

    begin();
    withhold("0.4", 80000);
    const Row large = make(Factura, "000002", "20");
    giveBack(large, "10");
    giveBack(large);
    EXPECT_GT(value("select sum(CODE_DEBITO - CODE_CREDITO) from COMPROBANTE_DETALLE where CUEN_COD = '23690101'").amount(), -1) << "all of it, in two parts";
}

TEST_F(InTheBooks, ASaleStandsInTheCentreOfWhoReallySoldIt)
{
    execute("update INTERFAZ_VENTAS set INVE_CENTRO = 'V'");             // the seller's
    execute("update CLIENTES set VEND_COD = 2");
    for (const bool closed : {false, true}) {
        emptyBooks();
        set("CONTABILIDAD", "GENERAL", "FECHA DE BLOQUEO", "");
        const Row sold = make(Factura, "000002", "3");
        giveBack(sold, "1");
        const QDate date = QDate::currentDate().addDays(closed ? -40 : 0);
        execute("update FACTURAS set FACT_FECHA = ? where FACT_ID = ?", {date, sold["ID"]});
        execute("update COMPROBANTE_ENCABEZADO set ENCO_FECHA = ? where ENCO_TIPOREF = 31", {date.toString("yyyyMMdd")});
        set("CONTABILIDAD", "GENERAL", "FECHA DE BLOQUEO", QDate::currentDate().addDays(-10).toString("yyyyMMdd"));
        Form &f = ::open("Tfcambiavence");
        ::enter(f, "PREFIJO", "FB");
        ::enter(f, "NUMERO", sold["NUMERO"].text());
        field(f, "VEND_COD") = 1;
        press("F2");
        EXPECT_EQ(value("select list(distinct trim(CENT_COD)) from COMPROBANTE_DETALLE where CENT_COD > ''"), closed ? "0001" : "0002")
            << "its returns stay with a sale whose month is closed";
        closeForms();
    }
}

// A customer who was entered at the till owes his cash sale again.
TEST_F(InTheBooks, WhatANewCustomerPaidIsOwedAgainWithoutItsReceipt)
{
    interfaces(31, "INVE_CARTERA = 'J'");
    execute("update CLIENTES set ZONA_ID = null where TERC_NIT = '900234567'");
    execute("update TERCEROS set TERC_CTACLIENTE = null, TERC_CTACLIENIIF = null where TERC_NIT = '900234567'");
    start(Factura);
    line("000002", "20");
    inDialogs({[] { press("F2"); }}, [] { press("F4"); });
    const Row sold = store(Factura);
    EXPECT_EQ(open("1305%"), "");
    execute("update RECIBOS_CAJA set RECA_ANULADO = 'S' where RECA_ID = (select max(RECA_ID) from RECIBOS_CAJA)");
    EXPECT_EQ(open("11%"), "");
    EXPECT_NE(open("1305%"), "");
    expectSound();
}
