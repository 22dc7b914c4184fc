// The receipt taken with a sale: how it is paid, what is refused, and what is stored.
#include "sales/receipt.h"
#include "support/company.h"
#include "support/keyboard.h"

struct Receipts : Company {
    Receipts()
    {
        showDesk();
        const Row sale = fdm.Quorvan.row(
            "select first 1 * from FACTURAS where PREF_PRE = 'FC' and FACT_ANULADO = 'N' order by FACT_ID desc");
        id = int(sale["FACT_ID"].integer());
        execute("update FACTURAS set FACT_TOTAL = 2000 where FACT_ID = ?", {id});
        invoice = {.prefix = "FC",
            .number = sale["FACT_NUMERO"].text(),
            .nit = sale["TERC_NIT"].text(),
            .name = "Ana",
            .branch = "01",
            .date = today,
            .seller = sale["VEND_COD"],
            .pointOfSale = sale["PTVT_ID"],
            .total = 1190,
            .net = 1190,
            .vat = 190,
            .cash = true,
            .receiptPrefix = "JC"};
    }
    // The user asks for the dialog, and works in it step by step.
    bool take(SaleReceipt &r, std::vector<std::function<void()>> steps)
    {
        r.ask();
        bool taken = false;
        inDialogs(std::move(steps), [&] { taken = r.prepare(invoice); });
        return taken;
    }
    // in the line where the cursor is, and on to the next
    static void pay(const char *form, const char *amount)
    {
        GridView &g = grid(*QApplication::activeModalWidget(), "CRecipago");
        g.go(g.data()["FORMA"]);
        type(form); press("Return");
        g.go(g.data()["RCPA_MONTO"]);
        type(amount); press("Down");
    }
    void giveAllBack()
    {
        execute("update RECIBOS_CAJA set RECA_ANULADO = 'S' where RECA_ID in ("
                "select RECA_ID from RECIBOS_CAJA_DETALLE where RCDE_TIPODOC = 31 and RCDE_IDDOC = ?)", {id});
    }
    QString stored(SaleReceipt &r)                        // in place of what has paid the invoice so far
    {
        giveAllBack();
        Transaction save(fdm.Quorvan);
        const int key = r.store(id, invoice.number);
        save.commit();
        return value(
            "select list(FOPA_ID || ':' || RCPA_MONTO || coalesce('/' || RCPA_NUMERO, ''), ' ') from RECIBOS_CAJA_PAGO where RECA_ID = ?",
            {key})
            .text();
    }
    const QDate today = QDate::currentDate();
    int id = 0;
    PaidDocument invoice;
};

TEST_F(Receipts, ACashSaleIsPaidInCashUnlessSomebodySaysOtherwise)
{
    SaleReceipt r;
    EXPECT_TRUE(r.prepare(invoice));
    EXPECT_EQ(r.received(), 1190);
    invoice.net = invoice.total = 2000;                   // one more article
    EXPECT_TRUE(r.prepare(invoice));
    EXPECT_EQ(stored(r), "1:2000.00");

    r.restart();
    EXPECT_TRUE(take(r, {[] { pay("Tarjeta d", "1500"); }, [] { press("F2"); }}));
    EXPECT_TRUE(r.prepare(invoice)) << "the save asks no more";
    EXPECT_EQ(stored(r), "3:1500.00 1:500.00") << "the next line proposes what is left";
}

TEST_F(Receipts, CashMayBeMoreThanIsOwedAndTheRestIsGivenBack)
{
    for (bool cash : {true, false}) {
        invoice.cash = cash;
        SaleReceipt r;
        EXPECT_TRUE(take(r, {[] { pay("Tarjeta d", "1000"); pay("Efectivo", "500"); press("F2"); }}));
        EXPECT_EQ(r.received(), 1500);
        EXPECT_EQ(stored(r), "3:1000.00 1:190.00");
    }
}

TEST_F(Receipts, WhoPaysAPartOwesTheRest)
{
    invoice.cash = false;
    SaleReceipt r;
    const auto shown = [&](Amount all) { EXPECT_EQ(r.RECA_MONTO.amount(), all); };
    EXPECT_TRUE(take(r, {[&] {
        shown(1190);
        grid(*QApplication::activeModalWidget(), "CRecipago").go(r.RCPA_MONTO);
        type("500"); press("Return");                     // the next line proposes the rest
        shown(500);
        press("F2");
    }}));
    EXPECT_EQ(stored(r), "1:500.00");

    r.restart();
    EXPECT_TRUE(take(r, {[&] { pay("Tarjeta d", "500"); pay("Efectivo", "200"); shown(700); press("F2"); }}));
    EXPECT_EQ(stored(r), "3:500.00 1:200.00");
}

TEST_F(Receipts, MoneyGoesIntoABoxThatTheCashierHas)
{
    invoice.pointOfSale = 1;                              // another one's
    enter("CAJERO");
    SaleReceipt r;
    EXPECT_TRUE(r.prepare(invoice));
    EXPECT_EQ(r.CAJA_ID.integer(), 2);
}

// The customer, the day or the till may be put right after the money was counted.
TEST_F(Receipts, FollowTheInvoiceAndKeepWhatWasTyped)
{
    SaleReceipt r;
    EXPECT_TRUE(take(r, {[] { pay("Tarjeta d", "1190"); press("F2"); }}));
    invoice.nit = "900234567";
    invoice.name = "Luis";
    invoice.date = today.addDays(-1);
    invoice.pointOfSale = 1;
    invoice.receiptPrefix = "JB";
    EXPECT_TRUE(r.prepare(invoice));
    EXPECT_EQ(stored(r), "3:1190.00");
    EXPECT_EQ(value("select TERC_NIT || ' ' || RECA_NOMTERC || ' ' || (current_date - RECA_FECHA) || ' ' || CAJA_ID || ' ' || PREF_PRE "
                    "from RECIBOS_CAJA where RECA_ID = ?", {r.RECA_ID}), "900234567 Luis 1 1 JB");

    r.restart();
    EXPECT_TRUE(take(r, {[] { pay("Tarjeta d", "190"); press("F2"); }}));
    invoice.net = invoice.total = 1500;                   // one more article: the dialog comes again, with what was typed
    inDialogs({[] { press("F2"); }}, [&] { EXPECT_TRUE(r.prepare(invoice)); });
    EXPECT_EQ(stored(r), "3:190.00 1:1000.00 1:310.00");
}

TEST_F(Receipts, HaveTheVatOfTheirInvoiceUnlessSomebodyTypedAnother)
{
    const PaidDocument first = invoice;
    for (const char *typed : {"", "100"}) {
        SaleReceipt r;
        invoice = first;
        EXPECT_TRUE(take(r, {[&] {
            grid(*QApplication::activeModalWidget(), "CRecipago").go(r.RCPA_IVAMONTO);
            if (*typed) { type(typed); press("Return"); }
            press("F2");
        }}));
        invoice.net = invoice.total = 1500;               // one more article
        invoice.vat = 240;
        inDialogs({[] { press("F2"); }}, [&] { EXPECT_TRUE(r.prepare(invoice)); });
        stored(r);
        EXPECT_EQ(value("select sum(RCPA_IVAMONTO) from RECIBOS_CAJA_PAGO where RECA_ID = ?", {r.RECA_ID}), *typed ? 100 : 240);
    }
}

TEST_F(Receipts, WhatIsMissingIsSaidAndTheDialogStays)
{
    const auto in = [](const char *field) { go(*QApplication::activeModalWidget(), field); };
    const struct { const char *message; bool cash; std::function<void()> mistake;
    } cases[] = {
        {"La suma de las formas de pago debe ser igual al monto total de la factura de contado.", true,
            [] { pay("Tarjeta d", "1300"); }},
        {"La suma de las formas de pago debe ser igual al monto recibido.", false,
            [] { pay("Cheque", "99999999"); }},
        {"La suma de las formas de pago debe ser igual al monto recibido.", false,
            [&] {
                in("RECA_MONTO");
                type("1000");
            }},
        {"Debe indicar la caja para el recibo.", true,
            [&] {
                in("CAJA_ID");
                press("Delete");
            }},
        {"Debe indicar la forma de pago del recibo.", true,
            [] { grid(*QApplication::activeModalWidget(), "CRecipago").data().remove(); }},
        {"Debe indicar la fecha del recibo.", true,
            [&] {
                in("RECA_FECHA");
                press("Delete");
            }},
        {"La fecha del abono es anterior al documento.", true,
            [&] {
                in("RECA_FECHA");
                type(today.addDays(-1).toString("yyyy/MM/dd"));
            }},
        {"No se ha definido interfaz para el recibo. No se puede grabar el recibo.", true,
            [this] { execute("delete from INTERFAZ_CAJA"); }},
    };
    for (auto &c : cases) {
        SCOPED_TRACE(c.message);
        invoice.cash = c.cash;
        SaleReceipt r;
        EXPECT_FALSE(take(r, {[&] { c.mistake(); expect(c.message); press("F2"); }, [] { press("Esc"); }}));
        EXPECT_FALSE(r.waits());
    }
}

TEST_F(Receipts, PaymentsAreCountedWhereTheyHaveNoNumberOfTheirOwn)
{
    set("CAJA", "RECIBOS", "USAR NUMERACION CONSECUTIVA PARA LAS FORMAS DE PAGO", "SI");
    SaleReceipt r;
    take(r, {[] {
        pay("Tarjeta c", "100"); pay("Tarjeta c", "200"); pay("Cheque", "300");
        expect("El monto de la forma de pago no puede ser negativo.");
        pay("Efectivo", "-5");
        type("590"); press("F2");
    }});
    EXPECT_EQ(stored(r), "4:100.00/000001 4:200.00/000002 2:300.00/000001 1:590.00");

    set("CAJA", "RECIBOS", "USAR NUMERACION CONSECUTIVA PARA LAS FORMAS DE PAGO", "NO");
    SaleReceipt next;
    expect("El documento de pago ya esta en caja.");
    EXPECT_FALSE(take(next, {[] {
        for (const char *cell : {"Cheque", "01", "9999", "000001"}) {
            type(cell);
            press("Return");
        }
        press("Esc");
    }}));
}

TEST_F(Receipts, AVoucherPaysOnce)
{
    set("FACTURACION", "ARTICULOS", "PERMITIR GENERAR BONOS DE PAGO AL FACTURAR ARTICULOS SELECCIONADOS", "SI");
    for (auto [item, amount] : {std::pair(1, 300), std::pair(2, 300), std::pair(3, 500)})
        execute(
            "insert into BONOS_PAGO (BOPA_FACTURA, BONO_TIPOREF, BOPA_PREF, BOPA_NUMERO, BOPA_FECHA, BOPA_ITEM, BOPA_MONTO) values (?, 31, '0000', '', current_date, ?, ?)",
            {id, item, amount});
    SaleReceipt r;
    EXPECT_TRUE(take(r, {[] {
        pay("Bono", "300");
        pay("Bono", "300");
        expect("No se encontró un bono disponible por valor de 300.00");
        pay("Bono", "300");
        press("F8");
    }, [] { press("Down", 2); press("Return"); }, [] { press("F2"); }}));
    EXPECT_EQ(value("select count(*) from BONOS_PAGO where BOPA_IDRDC = 0 or BOPA_IDRDC is null").integer(), 3);
    EXPECT_EQ(stored(r), "6:300.00/1 6:300.00/2 6:500.00/3");
    EXPECT_EQ(value("select count(*) from BONOS_PAGO where BOPA_IDRDC = 0 or BOPA_IDRDC is null").integer(), 0);

    // One that is chosen takes the place of cash; two of the same line pay together.
    r.restart();
    giveAllBack();
    execute("update BONOS_PAGO set BOPA_ITEM = 1 where BOPA_ITEM = 2");
    EXPECT_TRUE(take(r, {[] { press("F8"); }, [] { press("Return"); }, [] { press("F8"); },
        [] { press("Down"); press("Return"); }, [] { press("F2"); }}));
    EXPECT_EQ(stored(r), "1:590.00 6:300.00/1 6:300.00/1-1");
}

// Its receipt pays the advance, and takes the order's number while that is free.
TEST_F(Receipts, AnOrderIsPaidInAdvance)
{
    const PaidDocument sale = std::exchange(invoice, {.type = 45,
        .order = "PB000900",
        .prefix = "0000",
        .number = "000001",
        .nit = invoice.nit,
        .name = "Ana",
        .branch = "01",
        .date = today,
        .seller = invoice.seller,
        .pointOfSale = invoice.pointOfSale,
        .total = 1190,
        .net = 1165,
        .vat = 190,
        .rtfte = 25});
    execute("update PREFIJOS set PREF_AUTO = 'N' where TIDO_COD = 61");
    for (const auto &[advance, number] : {std::pair(7001, "000900"), {7002, "000901"}}) {
        execute("insert into ANTICIPOS_CLIENTE (ANCL_ID, PREF_PRE, TIDO_COD, TERC_NIT, ANCL_FECHA, ANCL_BASE, ANCL_RTFTEMONTO) "
                "values (?, '0000', 45, ?, current_date, 1000, 25)", {advance, sale.nit});
        SaleReceipt r;
        EXPECT_TRUE(take(r, {[] { pay("Tarjeta d", "600"); }, [] { press("F2"); }}));
        EXPECT_TRUE(r.prepare(invoice)) << "the save asks no more";
        Transaction save(fdm.Quorvan);
        const int key = r.store(advance, "000077", "PB000900");
        save.commit();
        EXPECT_EQ(value("select RECA_NUMERO || ' ' || RECA_CONC || ' ' || RECA_MONTO || ' ' || RECA_RTFTEMONTO from RECIBOS_CAJA "
                        "where RECA_ID = ?", {key}), QString(number) + " Anticipo pedido PB000900 600.00 12.88");
        EXPECT_EQ(value("select RCDE_TIPODOC || ' ' || RCDE_IDDOC || ' ' || RCDE_PREFIJO || RCDE_NUMERO || ' ' || RCDE_ABONO "
                        "from RECIBOS_CAJA_DETALLE where RECA_ID = ?", {key}), QString("45 %1 0000000077 600.00").arg(advance));
        EXPECT_EQ(value("select SALDO from SALDO_DOC_CARTERA(45, ?, current_date, 0)", {advance}).amount(), -600);
    }
}
