// Returns at the keyboard, and what stock, the customer's account and the books say afterwards.
#include "sales/copies.h"
#include "services/dmfact.h"
#include "shell/login.h"
#include "support/company.h"
#include "support/keyboard.h"
#include "support/server.h"
#include "toolkit/button.h"
#include "toolkit/fields.h"
#include <QDir>
#include <QHeaderView>
#include <QScrollArea>
#include <QTableView>
#include <QTest>
#include <csignal>

struct Returns : Company {
    void SetUp() override { showDesk(); }
    void TearDown() override
    {
        closeForms();
        expectSound();
    }
    // an invoice of which something is left: its key, number, customer and total
    Row invoice(const QString &prefix, bool paid)
    {
        return fdm.Quorvan.row(
            "select first 1 FACT_ID, PREF_PRE || FACT_NUMERO, TERC_NIT, FACT_TOTAL from FACTURAS F where PREF_PRE = ? and FACT_ANULADO = 'N' "
            "and iif((select SALDO from SALDO_DOC_CARTERA(31, FACT_ID, current_date, 0)) > 0, 'N', 'S') = ? "
            "and not exists(select * from DEVOLUCIONES_VENTAS where DEVT_FACTID = FACT_ID) order by FACT_ID desc",
            {prefix, paid ? "S" : "N"});
    }
    // an invoice with ten pieces at 100 from one lot, and four at 80 from another
    Row atTwoPrices(const char *article)
    {
        execute("insert into FACTURAS (FACT_ID, PREF_PRE, FACT_NUMERO, FACT_FECHA, TERC_NIT, FACT_NOMCLIENTE, PTVT_ID, VEND_COD, BODE_COD, FACT_IVAINC, "
                "FACT_SUCURSAL, FACT_IVAMONTO, FACT_TOTAL) values (9001, 'FB', '', current_date, '900234567', 'Cliente', 1, 1, '01', 'N', '01', 0, 1320)");
        for (int i : {1, 2})
            execute("insert into FACTURAS_DETALLE (FACT_ID, FADE_ITEM, BODE_COD, ARTI_COD, FADE_CODBAR, FADE_LOTE, FADE_CANT, FADE_UNIDAD, FADE_FACTOR, "
                    "FADE_PRUNIT, FADE_IVAPORC, FADE_IVAMONTO, FADE_TOTAL) values (9001, ?, '01', ?, ?, ?, ?, 'UNIDAD', 1, ?, 0, 0, ?)",
                {i, article, article, i == 1 ? "L1" : "L2", i == 1 ? 10 : 4, i == 1 ? 100 : 80, i == 1 ? 1000 : 320});
        return fdm.Quorvan.row("select FACT_ID, PREF_PRE || FACT_NUMERO, TERC_NIT from FACTURAS where FACT_ID = 9001");
    }
    Amount owed(const Value &nit) { return value("select SALDO from SALDO_CLIENTE(?, current_date + 1, null)", {nit}).amount(); }
    Amount owed(int type, const Value &id)
    {
        return value("select SALDO from SALDO_DOC_CARTERA(?, ?, current_date, 0)", {type, id}).amount();
    }
    Row last() { return fdm.Quorvan.row("select first 1 * from DEVOLUCIONES_VENTAS order by DEVT_ID desc"); }
    static Form &start(const Row &invoice, Answer brings = Answer::Yes)
    {
        Form &f = open("Tfdevolucion");
        type(invoice[2].text()); press("Return");
        expect("Desea traer todos los items de la factura?", brings);
        ::enter(f, "DEVT_FACTURA", invoice[1].text());
        return f;
    }
    static void save() { saveUnprinted("Tfimprdevolucion"); }
    void returnInParts(const Row &sold)
    {
        for (const bool part : {true, false}) {
            DataSet &lines = grid(start(sold), "CDetalle").data();
            if (part) {
                lines["DVDE_CANT"] = 3;
                lines.post();
            }
            save();
            closeForms();
        }
        EXPECT_EQ(owed(31, sold[0]), 0);
    }
    static void savePaid()                                // and print that
    {
        InDialog money("Tfimpregreso", [](Form &) { press("F2"); });
        save();
    }
};

TEST_F(Returns, AWholeInvoiceComesBackOffTheDebt)
{
    const Row sold = invoice("FB", false);
    const Amount before = owed(sold[2]), open = owed(31, sold[0]);
    ASSERT_GT(open, 0);
    Form &f = start(sold);
    EXPECT_EQ(grid(f, "CDetalle").data().count(),
        value("select count(*) from FACTURAS_DETALLE where FACT_ID = ?", {sold[0]}).integer());
    save();
    const Row back = last();
    EXPECT_EQ(back["DEVT_FACTID"].integer(), sold[0].integer());
    EXPECT_EQ(back["DEVT_TOTAL"].amount(), sold[3].amount());
    EXPECT_EQ(owed(31, sold[0]), 0);
    EXPECT_EQ(owed(33, back["DEVT_ID"]), 0);
    EXPECT_EQ(owed(sold[2]), before - open);
    EXPECT_EQ(value("select sum(MVAR_CANT) from MOVIMIENTO_ARTICULO where (MVAR_TIPODOC = 33 and MVAR_IDREF = ?) "
                    "or (MVAR_TIPODOC = 31 and MVAR_IDREF = ?)", {back["DEVT_ID"], sold[0]}).amount(), 0);
    EXPECT_TRUE(grid(f, "CDetalle").data().isEmpty()) << "the next one stands ready";
}

TEST_F(Returns, AreTheSellersWhoWasCorrectedMeanwhile)
{
    set("FACTURACION", "DEVOLUCIONES", "TRAER VENDEDOR DE LA FACTURA EN LUGAR DEL VENDEDOR ASIGNADO AL CLIENTE", "SI");
    const Row sold = invoice("FB", false);
    start(sold);
    execute("update FACTURAS set VEND_COD = iif(VEND_COD = 1, 2, 1) where FACT_ID = ?", {sold[0]});
    save();
    EXPECT_EQ(last()["VEND_COD"], value("select VEND_COD from FACTURAS where FACT_ID = ?", {sold[0]}));
}

TEST_F(Returns, OnASharedPrefixAreForTheAgencyThatSold)
{
    execute("update PREFIJOS set SUCU_ID = 0");
    const Row sold = invoice("FB", false);
    const Value seller = value("select SUCU_ID from PUNTO_VENTA join FACTURAS using (PTVT_ID) where FACT_ID = ?", {sold[0]});
    const auto offered = [&] {
        return value("select count(*) from DOCVENTAS_X_CLIENTE(?, 31, 33, current_date, '', ?) where ID = ?", {sold[2], fdm.sucursal, sold[0]});
    };
    fdm.sucursal = int(seller.integer()) + 1;
    EXPECT_EQ(offered(), 0);
    Form &f = open("Tfdevolucion");
    type(sold[2].text()); press("Return");
    expect("La factura corresponde a otra agencia.");
    expect("Debe indicar el número completo de la factura de venta.");
    ::enter(f, "DEVT_FACTURA", sold[1].text());
    closeForms();
    fdm.sucursal = int(seller.integer());
    EXPECT_EQ(offered(), 1);
    EXPECT_FALSE(grid(start(sold), "CDetalle").data().isEmpty());
    expect("Perderá los items previamente digitados, Continuar?", Answer::Yes);
    closeForms();
    fdm.sucursal = 0;
}

TEST_F(Returns, AnAnnulledOneIsSeenButNotPosted)
{
    const Value id = value("select max(DEVT_ID) from DEVOLUCIONES_VENTAS where DEVT_ANULADO = 'N'");
    for (const bool annulled : {false, true}) {
        if (annulled) execute("update DEVOLUCIONES_VENTAS set DEVT_ANULADO = 'S' where DEVT_ID = ?", {id});
        fdmfact.devolucion_consultar = id.text();
        const auto buttons = open("Tfconsdevolucion").findChildren<KeyButton *>();
        const auto books = std::find_if(buttons.begin(), buttons.end(), [](KeyButton *b) { return b->key == Qt::Key_F11; });
        ASSERT_NE(books, buttons.end());
        EXPECT_EQ((*books)->isEnabled(), !annulled);
        closeForms();
    }
}

TEST_F(Returns, ACashPurchaseIsPaidBackOnceInMoneyOrByAVoucherThatPaysTheNextOneOnce)
{
    const Row sold = invoice("FC", true);
    const Amount before = owed(sold[2]);
    Form &f = start(sold, Answer::No);
    const Row goods = fdm.Quorvan.row("select first 1 FADE_CODBAR, FADE_CANT from FACTURAS_DETALLE where FACT_ID = ?", {sold[0]});
    go(f, "CDetalle");
    type(goods[0].text()); press("Return");
    EXPECT_EQ(Amount::parse(cell(f, "CDetalle", 0, "DVDE_CANT")), goods[1].amount());
    expect("La cantidad devuelta es mayor que la facturada.");
    type("9999"); press("Return");
    type("1"); press("Down");
    go(f, "DEVT_EGRESO"); press("Space");
    savePaid();
    EXPECT_EQ(printed().filter("Comprobante de egreso No. ").size(), 1);
    const Row first = last();
    const Amount money = value("select EGRE_MONTO from EGRESOS where EGRE_ID = ?", {first["DEVT_IDEGRE"]}).amount();
    EXPECT_EQ(money, first["DEVT_TOTAL"].amount());
    EXPECT_EQ(owed(sold[2]), before);

    expect("Desea traer todos los items de la factura?", Answer::Yes);
    ::enter(f, "TERC_NIT", sold[2].text());
    ::enter(f, "DEVT_FACTURA", sold[1].text());
    go(f, "DEVT_BONOPAGO"); press("Space");
    {
        InDialog print("Tfimprdevolucion", [](Form &) { press("Esc"); });
        InDialog voucher("Tfimprbonopago", [](Form &) { press("Esc"); });
        press("F2");
    }
    const Amount rest = value("select BOPA_MONTO from BONOS_PAGO where BONO_TIPOREF = 33 and BOPA_FACTURA = ?", {last()["DEVT_ID"]}).amount();
    EXPECT_EQ(money + rest, sold[3].amount());
    EXPECT_EQ(owed(sold[2]), before);

    expect("Desea traer todos los items de la factura?", Answer::Yes);
    ::enter(f, "TERC_NIT", sold[2].text());
    ::enter(f, "DEVT_FACTURA", sold[1].text());
    EXPECT_TRUE(grid(f, "CDetalle").data().isEmpty()) << "it has all come back";
    closeForms();

    enter("CAJERO");
    open("Tffactventa");
    const auto buy = [&](std::vector<std::function<void()>> payment) {
        type("222222222222"); press("Return", 2);
        type("000002"); press("Return"); type(qPrintable(Amount(rest / 4950 + 1).text(0))); press("Down");
        inDialogs(std::move(payment), [] { press("F4"); });
    };
    const auto paid = [&] { return value("select coalesce(sum(RCPA_MONTO), 0) from RECIBOS_CAJA_PAGO where FOPA_ID = 6").amount(); };
    const Amount others = paid();
    buy({[] { press("F8"); }, [] { press("Return"); }, [] { press("F2"); }});
    {
        InDialog print("Tfimprfactura", [](Form &) { press("Esc"); });
        press("F2");
    }
    EXPECT_EQ(paid(), others + rest);
    buy({[&] {
        GridView &g = grid(*QApplication::activeModalWidget(), "CRecipago");
        g.go(g.data()["FORMA"]);
        type("Bono"); press("Return");
        g.go(g.data()["RCPA_MONTO"]);
        expect("No se encontró un bono disponible por valor de " + QLocale("en").toString(rest.text(2).toDouble(), 'f', 2));
        type(qPrintable(rest.text(2))); press("Down");
        press("Esc");
    }});
    expect("Perderá los items previamente digitados, Continuar?", Answer::Yes);
    closeForms();
}

TEST_F(Returns, GoodsInLotsGoFromTheOrderToTheNoteToTheInvoiceAndBackOffTheDebt)
{
    execute("update PEDIDOS_DETALLE set ARTI_COD = '000029', PEDE_CODBAR = '000029', PEDE_CANT = 10, PEDE_FACTOR = 1, "
            "PEDE_UNIDAD = 'UNIDAD', PEDE_PRUNIT = 2000, PEDE_DTOPORC = 0 where PEDI_ID = 1 and PEDE_ITEM = 1");
    execute("delete from PEDIDOS_DETALLE where PEDI_ID = 1 and PEDE_ITEM > 1");
    const auto stock = [&] { return value("select sum(MVAR_CANT) from MOVIMIENTO_ARTICULO where ARTI_COD = '000029' and MVAR_ANULADO = 'N'").amount(); };
    const Amount had = stock(), before = owed("900123456");
    const auto store = [](const char *paper) {
        InDialog print(paper, [](Form &) { press("Esc"); });
        press("F2");
    };
    Form &note = open("Tfremision");
    type("900123456"); press("Return");
    ::enter(note, "REVT_PEDIDO", "PB000001");
    go(note, "CDetalle");
    press("Up"); press("Right", 2); type("4"); press("Return");
    store("Tfimprremision");
    closeForms();
    expect("Recibe mercancía hasta las 11 a.m.");
    Form &invoice = open("Tffactventa");
    type("900123456"); press("Return");
    ::enter(invoice, "FACT_REMISION", "RB" + value("select max(REVT_NUMERO) from REMISIONES_VENTA where PREF_PRE = 'RB'").text());
    store("Tfimprfactura");
    closeForms();
    const Row sold = fdm.Quorvan.row("select first 1 FACT_ID, PREF_PRE || FACT_NUMERO, TERC_NIT from FACTURAS order by FACT_ID desc");
    const Amount charged = owed(31, sold[0]);
    EXPECT_EQ(owed("900123456"), before + charged);

    Form &f = start(sold, Answer::No);
    go(f, "CDetalle");
    type("000029"); press("Return"); type("2"); press("Down");
    save();
    EXPECT_EQ(stock(), had - 2);
    EXPECT_EQ(value("select sum(PEDE_CANT - PEDE_REMISIONAD) from PEDIDOS_DETALLE where PEDI_ID = 1").amount(), 6);
    EXPECT_EQ(owed(31, sold[0]), (charged / 2).rounded(2));
    EXPECT_EQ(owed("900123456"), before + owed(31, sold[0]));
}

TEST_F(Returns, LinesOfOneArticleComeBackEachAtItsOwnPrice)
{
    const Row sold = atTwoPrices("000002");
    const auto taken = [&](Form &f, const char *offered, const char *typed, bool refused) {
        go(f, "CDetalle");
        type("000002"); press("Return");
        EXPECT_EQ(cell(f, "CDetalle", 0, "DVDE_CANT"), offered);
        if (refused) expect("La cantidad devuelta es mayor que la facturada.");
        type(typed); press("Return");
    };
    Form &f = start(sold, Answer::No);
    taken(f, "10.00", "3", false);
    press("Down");
    save();
    type("900234567"); press("Return");
    expect("Desea traer todos los items de la factura?", Answer::No);
    ::enter(f, "DEVT_FACTURA", sold[1].text());
    taken(f, "7.00", "12", true);
    type("7"); press("Down");
    type("000002"); press("Return");
    EXPECT_EQ(cell(f, "CDetalle", 1, "DVDE_CANT"), "4.00");
    EXPECT_EQ(cell(f, "CDetalle", 1, "DVDE_PRUNIT"), "80.00");
    press("Down");
    save();
    EXPECT_EQ(value("select sum(DEVT_TOTAL) from DEVOLUCIONES_VENTAS where DEVT_FACTID = 9001").amount(), 1320);
    EXPECT_EQ(owed(31, 9001), 0);
}

TEST_F(Returns, OneTypedLineBecomesAsManyAsWereSold)
{
    Form &f = start(atTwoPrices("000029"), Answer::No);
    DataSet &lines = grid(f, "CDetalle").data();
    go(f, "CDetalle");
    type("000029"); press("Return"); type("14"); press("Return");
    EXPECT_TRUE(lines["DVDE_DTO1"].readOnly && lines["DVDE_PRUNIT"].readOnly) << "as they were sold";
    lines["DVDE_MOTIVO"] = value("select max(MODV_ID) from MOTIVO_DEVOLUCION");
    press("Down");
    save();
    EXPECT_EQ(value("select count(DVDE_MOTIVO) from DEVOLUCIONES_VENTAS_DETALLE where DEVT_ID = ?", {last()["DEVT_ID"]}), 2);
    EXPECT_EQ(value("select list(cast(DVDE_CANT as integer) || ' ' || DVDE_LOTE || ' ' || DVDE_PRUNIT) from DEVOLUCIONES_VENTAS_DETALLE where DEVT_ID = ?",
                  {last()["DEVT_ID"]}), "10 L1 100.00,4 L2 80.00");
    EXPECT_EQ(owed(31, 9001), 0);
}

TEST_F(Returns, BringAnOpenedBoxBackInPiecesAndAKitAsItLeft)
{
    const Row sold = atTwoPrices("000002");
    execute("update FACTURAS_DETALLE set FADE_UNIDAD = 'PACA', FADE_FACTOR = 12, FADE_PRUNIT = 1200, FADE_CANT = 2, FADE_TOTAL = 2400 where FACT_ID = 9001 and FADE_ITEM = 1");
    execute("update FACTURAS_DETALLE set ARTI_COD = '000390', FADE_CODBAR = '000390', FADE_LOTE = null where FACT_ID = 9001 and FADE_ITEM = 2");
    execute("execute procedure ACTUALICE_TOTAL_DOCVENTA(31, 9001)");
    execute("update ARTICULOS_PRODUCTO set ARPR_CANT = ARPR_CANT + 1 where ARTI_COD = '000390'");
    const auto lines = [](Form &f) -> DataSet & { return grid(f, "CDetalle").data(); };
    Form &part = start(sold);
    lines(part)["DVDE_UNIDAD"] = "UNIDAD";
    lines(part)["DVDE_CANT"] = 7;
    lines(part).post();
    lines(part).moveTo(1);
    lines(part)["DVDE_CANT"] = 3;
    lines(part).post();
    save();
    closeForms();
    Form &rest = start(sold);
    EXPECT_EQ(cell(rest, "CDetalle", 0, "DVDE_CANT") + cell(rest, "CDetalle", 0, "DVDE_UNIDAD"), "17.00UNIDAD");
    save();
    EXPECT_EQ(value("select list(ARTI_COD || Q) from (select ARTI_COD, sum(MVAR_CANT) Q from MOVIMIENTO_ARTICULO where (MVAR_TIPODOC = 31 and MVAR_IDREF = 9001) "
                    "or (MVAR_TIPODOC = 33 and MVAR_IDREF in (select DEVT_ID from DEVOLUCIONES_VENTAS where DEVT_FACTID = 9001)) group by 1 having sum(MVAR_CANT) <> 0)").text(), "");
    EXPECT_EQ(owed(31, 9001), 0);
}

// Goods that no note has delivered have no lot yet, and a lot may have no date.
TEST_F(Returns, AskForNoLotThatTheSaleDidNotHave)
{
    set("FACTURACION", "FACTURAS", "AFECTAR INVENTARIO CON LA FACTURA", "NO");
    const Row sold = atTwoPrices("000029");
    execute("update FACTURAS_DETALLE set FADE_LOTE = null where FACT_ID = 9001");
    returnInParts(sold);
}

TEST_F(Returns, AskForNoDateThatTheirLotDoesNotHave)
{
    set("FACTURACION", "DEVOLUCIONES", "PERMITIR DEVOLVER ITEMS NO FACTURADOS", "SI");
    returnInParts(atTwoPrices("000029"));
}

TEST_F(Returns, StayWhereOthersAreBuiltOnThem)
{
    start(atTwoPrices("000029"));
    save();
    const Value id = last()["DEVT_ID"];
    execute("insert into FACTURAS (FACT_ID, PREF_PRE, FACT_NUMERO, FACT_FECHA, TERC_NIT, PTVT_ID, VEND_COD, BODE_COD, FACT_IVAINC, FACT_SUCURSAL, FACT_TOTAL) "
            "select 9002, PREF_PRE, '', FACT_FECHA, TERC_NIT, PTVT_ID, VEND_COD, BODE_COD, FACT_IVAINC, FACT_SUCURSAL, 100 from FACTURAS where FACT_ID = 9001");
    const char *sell = "insert into FACTURAS_DETALLE (FACT_ID, FADE_ITEM, BODE_COD, ARTI_COD, FADE_LOTE, FADE_CANT, FADE_FACTOR, FADE_PRUNIT, FADE_TOTAL) "
                       "values (9002, 1, '01', '000029', 'L2', 1, 1, 100, 100)", *annul = "update DEVOLUCIONES_VENTAS set DEVT_ANULADO = 'S' where DEVT_ID = ?";
    execute("update MOVIMIENTO_ARTICULO set MVAR_ANULADO = 'S' where MVAR_TIPODOC = 31 and MVAR_IDREF = 9001");          // what they had before
    execute(sell);
    EXPECT_THROW(execute(annul, {id}), DatabaseError) << "its goods were sold again";
    execute("update FACTURAS set FACT_ANULADO = 'S' where FACT_ID = 9002");
    execute(annul, {id});
    EXPECT_THROW(execute("delete from DEVOLUCIONES_VENTAS where DEVT_ID = ?", {id}), DatabaseError) << "it still pays its invoice";
    execute("update MOVIMIENTO_ARTICULO set MVAR_ANULADO = 'N' where MVAR_TIPODOC = 31 and MVAR_IDREF = 9001");
    execute("update FACTURAS set FACT_ANULADO = 'S' where FACT_ID = 9001");
}

// An article that is worth a voucher of 5000 each; the first voucher is spent before the goods come back, the second isn't.
TEST_F(Returns, TakeTheVoucherOfTheirGoodsBackOrItsValue)
{
    set("FACTURACION", "ARTICULOS", "PERMITIR GENERAR BONOS DE PAGO AL FACTURAR ARTICULOS SELECCIONADOS", "SI");
    execute("update ARTICULO set ARTI_VALORBONO = 100 where ARTI_COD = '000002'");
    const Row sold = atTwoPrices("000002");
    const auto vouchers = [&] { return value("select list(cast(MONTO as integer)) from BONOS_DISPONIBLES(current_date)"); };
    ASSERT_EQ(vouchers(), "1000,400");
    execute("update BONOS_PAGO set BOPA_IDRDC = (select max(RECA_ID) from RECIBOS_CAJA where RECA_ANULADO = 'N') where BOPA_MONTO = 1000");
    start(sold);
    save();
    EXPECT_EQ(vouchers(), Value());
    EXPECT_EQ(owed(31, 9001), 1000) << "what was spent stays owed";
    execute("update APLICACION_CLIENTE set APCL_ANULADO = 'S' where APCL_ID = (select max(APCL_ID) from APLICACION_CLIENTE)");
    execute("update DEVOLUCIONES_VENTAS set DEVT_ANULADO = 'S' where DEVT_ID = ?", {last()["DEVT_ID"]});
    EXPECT_EQ(vouchers(), "400");
    EXPECT_EQ(owed(31, 9001), 1320);
    execute("update BONOS_PAGO set BOPA_IDRDC = null");
}

TEST_F(Returns, TheCashierSeesWhatIsLeftWhenAnotherTillWasQuicker)
{
    set("FACTURACION", "DOCUMENTOS", "REDONDEO AL MULTIPLO DE DIEZ EN TOTALES", "2");
    const Row sold = atTwoPrices("000002");
    Form *tills[2];
    for (int till : {0, 1}) {                             // each takes back the line that the other leaves
        tills[till] = &start(sold);
        DataSet &lines = grid(*tills[till], "CDetalle").data();
        lines.moveTo(till);
        lines.remove();
    }
    save();
    tills[0]->parentWidget()->setFocus();
    tills[0]->activate();
    const Field &total = tills[0]->findChild<FieldWidget *>("DEVT_TOTAL")->field;
    EXPECT_EQ(total.amount(), 300);
    go(*tills[0], "CDetalle");
    expect("Mientras tanto se devolvió otra parte de la factura. Revise el total.");
    press("F2");
    EXPECT_EQ(total.amount(), 320);
    save();
    EXPECT_EQ(last()["DEVT_TOTAL"].amount(), 320);
    EXPECT_EQ(owed(31, 9001), 0);
}

TEST_F(Returns, AnotherLotComesBackAtItsOwnPrice)
{
    Form &f = start(atTwoPrices("000029"), Answer::No);
    go(f, "CDetalle");
    type("000029"); press("Return");
    EXPECT_EQ(cell(f, "CDetalle", 0, "DVDE_PRUNIT"), "100.00");
    DataSet &lines = grid(f, "CDetalle").data();
    lines["DVDE_CANT"] = 2;
    lines["DVDE_LOTE"] = "L2";
    EXPECT_EQ(cell(f, "CDetalle", 0, "DVDE_PRUNIT"), "80.00");
    EXPECT_EQ(cell(f, "CDetalle", 0, "DVDE_CANT"), "2.00");
    EXPECT_EQ(lines["DVDE_ITEMORI"].integer(), 2);
    expect("Perderá los items previamente digitados, Continuar?", Answer::Yes);
    closeForms();
    execute("update FACTURAS set FACT_ANULADO = 'S' where FACT_ID = 9001");
}

TEST_F(Returns, WithoutTheirInvoiceKeepOnlyTheirLines)
{
    const Row sold = invoice("FB", false);
    execute("update FACTURAS set FACT_ADICIONAL = 500 where FACT_ID = ?", {sold[0]});
    execute("execute procedure ACTUALICE_TOTAL_DOCVENTA(31, ?)", {sold[0]});
    Form &f = start(sold);
    DataSet &lines = grid(f, "CDetalle").data();
    const Field &additional = f.findChild<FieldWidget *>("DEVT_ADICIONAL")->field;
    const int count = lines.count();
    EXPECT_EQ(additional.amount(), 500);
    EXPECT_FALSE(lines["DVDE_ITEMORI"].isNull());
    expect("No se encontró la factura FB99999999");
    expect("Debe indicar el número completo de la factura de venta.");
    ::enter(f, "DEVT_FACTURA", "FB99999999");
    EXPECT_EQ(additional.amount(), 0);
    EXPECT_EQ(lines.count(), count);
    EXPECT_TRUE(lines["DVDE_ITEMORI"].isNull()) << "the next invoice has other lines";
    expect("Perderá los items previamente digitados, Continuar?", Answer::Yes);
    closeForms();
}

TEST_F(Returns, BringAdditionalAndExtraValueBackWithTheLastGoods)
{
    const Row sold = invoice("FB", false);
    execute("update FACTURAS set FACT_ADICIONAL = 500, FACT_EXTRA = 300 where FACT_ID = ?", {sold[0]});
    execute("execute procedure ACTUALICE_TOTAL_DOCVENTA(31, ?)", {sold[0]});
    Form &f = start(sold);
    DataSet &lines = grid(f, "CDetalle").data();
    Field &additional = f.findChild<FieldWidget *>("DEVT_ADICIONAL")->field, &extra = f.findChild<FieldWidget *>("DEVT_EXTRA")->field;
    lines.first();
    const Amount all = lines["DVDE_CANT"].amount();
    const auto back = [&](const Amount &quantity) {
        lines.edit();
        lines["DVDE_CANT"] = quantity;
        lines.post();
        return QString("%1 %2").arg(additional.amount().text(), extra.amount().text());
    };
    EXPECT_EQ(back(all / 2), "0 0");
    EXPECT_EQ(back(all), "500 300");
    additional = 100;
    EXPECT_EQ(back(all / 2), "100 0") << "as it was typed";
    expect("Perderá los items previamente digitados, Continuar?", Answer::Yes);
    closeForms();
}

TEST_F(Returns, ADeliveryNoteTakesItsGoodsBackAndCreditsNothing)
{
    Form &note = open("Tfremision");
    type("900123456"); press("Return");
    go(note, "CDetalle");
    type("000002"); press("Return"); type("12"); press("Down");
    saveUnprinted("Tfimprremision");
    closeForms();
    const QString number = "RB" + value("select max(REVT_NUMERO) from REMISIONES_VENTA where PREF_PRE = 'RB'").text();
    const Amount before = owed("900123456");
    Form &f = open("Tfdevolucion");
    type("900123456"); press("Return");
    expect("No se encontró la remisión RB999999 o ya fue facturada.");
    expect("Debe indicar el número completo de la remisión de venta.");
    ::enter(f, "DEVT_REMISION", "RB999999");
    expect("Desea traer todos los items de la remisión?", Answer::No);
    ::enter(f, "DEVT_REMISION", number);
    EXPECT_EQ(focus(), "CDetalle");
    type("000003"); expect("El artículo indicado no fue remisionado."); press("Return");
    type("000002"); press("Return"); type("5"); press("Down");
    save();
    const Value id = last()["DEVT_ID"];
    EXPECT_EQ(owed("900123456"), before);
    EXPECT_EQ(value("select sum(MVAR_CANT) from MOVIMIENTO_ARTICULO where MVAR_TIPODOC = 33 and MVAR_IDREF = ?", {id}).amount(), 5);
    EXPECT_EQ(value("select CANT from FALTANTE_DOCUMENTO(32, 31, (select max(REVT_ID) from REMISIONES_VENTA))").amount(), 7) << "to be invoiced";
}

TEST_F(Returns, WhoMayNotBuyAnyMoreBringsBackWhatHeBoughtFromAListOfIt)
{
    const Row sold = invoice("FB", false);
    execute("update CLIENTES set CLIE_ESTADO = 'I' where TERC_NIT = ?", {sold[2]});
    expect("Cliente inactivo o bloqueado. consulte el estado del cliente.");
    Form &f = start(sold, Answer::No);
    type("?");
    {
        press("Return");
        settle();
        EXPECT_EQ(grid(*Form::find("Tfartifact"), "CArticfact").data().count(),
            value("select count(*) from FACTURAS_DETALLE where FACT_ID = ?", {sold[0]}).integer());
        press("F2");
    }
    EXPECT_FALSE(cell(f, "CDetalle", 0, "DVDE_CODBAR").isEmpty());
    press("Down");
    save();
    EXPECT_EQ(last()["DEVT_NOMTERC"].text(), value("select FACT_NOMCLIENTE from FACTURAS where FACT_ID = ?", {sold[0]}).text());
}

TEST_F(Returns, WithoutAnInvoiceAreCreditedAtTheCustomersPriceWhereThatIsAllowed)
{
    set("FACTURACION", "DEVOLUCIONES", "PERMITIR DEVOLVER ITEMS NO FACTURADOS", "SI");
    const Amount before = owed("900234567");
    Form &f = open("Tfdevolucion");
    type("900234567"); press("Return");
    go(f, "CDetalle");
    type(value("select first 1 ARTI_COD from FACTURAS_DETALLE join FACTURAS using (FACT_ID) where TERC_NIT = '900234567' and FADE_CANT > 3 "
               "and FACT_ANULADO = 'N' and FADE_DEVUELTO = 0 order by FACT_ID desc").text());
    press("Return"); type("3"); press("Down");
    save();
    const Row back = last();
    EXPECT_GT(back["DEVT_TOTAL"].amount(), 0);
    EXPECT_EQ(owed("900234567"), before - back["DEVT_TOTAL"].amount() + back["DEVT_RTFTEMONTO"].amount() +
                                     back["DEVT_RTIVAMONTO"].amount() + back["DEVT_RTICAMONTO"].amount());
}

TEST_F(Returns, AnnulledGiveBackStockBalanceAndEntriesWhateverBecomesOfTheMoney)
{
    QDir().rename(companyRoot() + "/datos/001", root + "/datos/002");
    Connection stock;
    stock.open({.path = root + "/datos/002/quorvan.fdb"});
    const auto there = [&] { return stock.value("select sum(MVAR_CANT) from MOVIMIENTO_ARTICULO where MVAR_ANULADO = 'N'").amount(); };
    set("INVENTARIO", "EXISTENCIAS", "REPLICAR MOVIMIENTOS DE INVENTARIO EN COMPAÑIA DE EXISTENCIAS", "SI");
    set("INVENTARIO", "EXISTENCIAS", "CODIGO COMPAÑIA CONSULTA EXISTENCIAS", "002");
    set("GENERAL", "GENERAL", "ESTABLECER CONTROL DEL PORQUE SE ANULAN LOS DOCUMENTOS", "NO");
    for (const Answer money : {Answer::Yes, Answer::No}) {
        const Row sold = invoice("FC", true);
        copyStock(31, int(sold[0].integer())); settle();      // only what had left there comes back there
        const Amount before = owed(sold[2]), kept = there();
        Form &f = start(sold);
        go(f, "DEVT_EGRESO"); press("Space");
        savePaid();
        const Row back = last();
        closeForms();
        EXPECT_GT(there(), kept);

        open("Tfbuscdevolucionv");
        expect("Esta seguro de anular la devolución DB" + back["DEVT_NUMERO"].text() + "?", Answer::Yes);
        expect("La devolución ya fue cancelada con un egreso 0000" +
                   value("select EGRE_NUMERO from EGRESOS where EGRE_ID = ?", {back["DEVT_IDEGRE"]}).text() + ". Desea anular el egreso?", money);
        press("F3");
        EXPECT_EQ(value("select DEVT_ANULADO from DEVOLUCIONES_VENTAS where DEVT_ID = ?", {back["DEVT_ID"]}).text(), "S");
        EXPECT_EQ(there(), kept);
        EXPECT_EQ(owed(sold[2]), money == Answer::Yes ? before : before + back["DEVT_TOTAL"].amount()) << "he has the money";
        EXPECT_EQ(value("select sum(FADE_DEVUELTO) from FACTURAS_DETALLE where FACT_ID = ?", {sold[0]}).amount(), 0);
        closeForms();
        execute("update DEVOLUCIONES_VENTAS set DEVT_FACTID = 0 where DEVT_ID = ?", {back["DEVT_ID"]});
    }
}

TEST_F(Returns, SayWhyEachLineComesBackOnceForAll)
{
    set("FACTURACION", "DEVOLUCIONES", "MOTIVO DE DEVOLUCION POR ITEM OBLIGATORIO", "SI");
    Form &f = start(invoice("FB", false));
    expect("Debe indicar el motivo de la devolución.");
    press("F2");
    f.findChild<FieldWidget *>("DEVT_MOTIVO")->field = 1;
    save();
    EXPECT_EQ(value("select count(*) from DEVOLUCIONES_VENTAS_DETALLE where DEVT_ID = ? and DVDE_MOTIVO is distinct from 1",
                  {last()["DEVT_ID"]}).integer(), 0);
}

TEST_F(Returns, ShowTheirTotalWhateverElseIsAskedFor)
{
    set("GENERAL", "GENERAL", "PREGUNTAR TASA DE CAMBIO EN DOCUMENTOS DE CARTERA", "SI");
    for (const char *asked : {"PREGUNTAR CENTRO DE COSTOS EN DOCUMENTOS DE VENTAS", "AGRUPAR DOCUMENTOS DE VENTAS POR PROYECTO/NEGOCIO",
             "MOSTRAR GRUPO DE CARTERA DEL CLIENTE EN DOCUMENTOS"})
        set("FACTURACION", "DOCUMENTOS", asked, "SI");
    set("FACTURACION", "FACTURAS", "COLUMNAS DE DESCUENTO POR ITEM ADICIONALES", "SI");
    set("FACTURACION", "FACTURAS", "DESCONTAR IVA DE PRODUCTOS DECRETO 2799", "SI");
    set("FACTURACION", "ARTICULOS", "RESPONSABLE DEL IMPUESTO NACIONAL AL CONSUMO", "SI");
    for (const char *form : {"Tfdevolucion", "Tffactventa"})
        EXPECT_LE(open(form).findChild<QScrollArea *>()->widget()->minimumSizeHint().width(), 1220) << form;
}

TEST_F(Returns, InPartsLeaveNothingOpenOfTheirInvoice)
{
    set("FACTURACION", "DOCUMENTOS", "REDONDEO AL MULTIPLO DE DIEZ EN TOTALES", "2");
    const Row sold = invoice("FB", false);
    execute("update FACTURAS set FACT_ADICIONAL = 0, FACT_EXTRA = 0 where FACT_ID = ?", {sold[0]});
    execute("execute procedure ACTUALICE_TOTAL_DOCVENTA(31, ?)", {sold[0]});
    for (int part = 0; part < 3; ++part) {
        Form &f = start(sold);
        DataSet &lines = grid(f, "CDetalle").data();
        for (int i = 0; part < 2 && i < lines.count(); ++i) {
            lines.moveTo(i);
            if (lines["DVDE_CANT"].amount() <= 1) continue;
            lines.edit();
            lines["DVDE_CANT"] = 1;
            lines.post();
        }
        save();
        closeForms();
    }
    EXPECT_EQ(value("select list(CANT) from FALTANTE_DOCUMENTO(31, 33, ?)", {sold[0]}).text(), "") << "all is back";
    EXPECT_EQ(value("select sum(DEVT_TOTAL) from DEVOLUCIONES_VENTAS where DEVT_FACTID = ?", {sold[0]}).amount(),
        value("select FACT_TOTAL from FACTURAS where FACT_ID = ?", {sold[0]}).amount());
    EXPECT_EQ(owed(31, sold[0]), 0);
}

// The program that is killed is this one, started again as a till of the same server.
TEST_F(Returns, OfAKilledProgramAreStoredWithTheirEgressOrNotAtAll)
{
    const QString database = qEnvironmentVariable("TILL_DATABASE");
    const auto connect = [&](const QString &path) {
        owner.close();
        fdm.Quorvan.open({.path = path, .user = "SYSDBA", .password = "clave"});
    };
    if (!database.isEmpty()) {
        connect(database);
        Form &f = start(invoice("FC", true));
        go(f, "DEVT_EGRESO"); press("Space");
        Statement::sent = [](const QString &sql, const Values &, bool) {
            if (sql == "commit" && qEnvironmentVariable("TILL_DIES") == "before") raise(SIGKILL);
        };
        InDialog print("Tfimprdevolucion", [](Form &) { raise(SIGKILL); });
        press("F2");
        FAIL() << "it lives";
    }
    static Server server;
    const QString path = server.address + ":" + root + "/datos/001/quorvan.fdb";
    connect(path);
    const auto stored = [&] {
        const Row r = fdm.Quorvan.row("select (select count(*) from DEVOLUCIONES_VENTAS where DEVT_ID <> 0), "
                                      "(select count(*) from EGRESOS where EGRE_ID <> 0) from RDB$DATABASE");
        return std::pair(r[0].integer(), r[1].integer());
    };
    const auto before = stored();
    QTest::qWait(1);                                      // who has just come in was told nothing
    for (const int more : {0, 1}) {
        auto environment = QProcessEnvironment::systemEnvironment();
        for (const char *own : {"FIREBIRD", "FIREBIRD_LOCK", "GTEST_TOTAL_SHARDS", "GTEST_SHARD_INDEX"}) environment.remove(own);
        environment.insert("TILL_DATABASE", path);
        environment.insert("TILL_DIES", more ? "after" : "before");
        environment.insert("TMPDIR", root);               // it can't clear up after itself
        QProcess till;
        till.setProcessEnvironment(environment);
        till.start(QCoreApplication::applicationFilePath(), {"--gtest_filter=Returns.OfAKilledProgram*"});
        ASSERT_TRUE(till.waitForFinished(30000));
        EXPECT_EQ(till.exitStatus(), QProcess::CrashExit) << till.readAll().toStdString();
        EXPECT_EQ(stored(), std::pair(before.first + more, before.second + more));
    }
    expect("El programa terminó sin imprimir lo último que grabó: " + value("select TIDO_NOMLARGO from TIPO_DOCUMENTO where TIDO_COD = 33").text() + ' ' +
        value("select first 1 PREF_PRE || DEVT_NUMERO from DEVOLUCIONES_VENTAS order by DEVT_ID desc").text() + ". ¿Desea abrir el documento?", Answer::No);
    for (const auto &read : fdm.onEntry) read();          // as at the next start
    QTest::qWait(1);
}

TEST_F(Returns, AreListedByAColumnFromItsHighestDown)
{
    Form &f = open("Tfbuscdevolucion");
    GridView &found = grid(f, "CBusccomp");
    QHeaderView *titles = found.findChild<QTableView *>()->horizontalHeader();
    const Value most = value("select max(DEVT_TOTAL) from DEVOLUCIONES_VENTAS");
    for (int click = 1; click <= 2; ++click) {
        for (int i = 0; i < titles->count(); ++i)
            if (titles->model()->headerData(i, Qt::Horizontal).toString().startsWith("Total"))
                QTest::mouseClick(titles->viewport(), Qt::LeftButton, {}, {titles->sectionViewportPosition(i) + 20, titles->height() / 2});
        found.data().first();
        EXPECT_EQ(found.data()["DEVT_TOTAL"].value(), most) << click;
    }
}

TEST(ReturningTill, DISABLED_One)                          // brings back the second line of invoice 9001
{
    showDesk();
    fdm.start();
    ASSERT_TRUE(logIn({.user = "SUPERVISOR", .company = "001", .root = qEnvironmentVariable("TILL")}));
    DataSet &lines = grid(Returns::start(fdm.Quorvan.row("select FACT_ID, PREF_PRE || FACT_NUMERO, TERC_NIT from FACTURAS where FACT_ID = 9001")), "CDetalle").data();
    lines.first();
    lines.remove();
    Returns::save();
    closeForms();
    logOut();
}

TEST_F(Returns, WhoBringsTheLastGoodsGetsWhatWasChargedBesidesThoughAnotherTillSavedAtTheSameMoment)
{
    const Row sold = atTwoPrices("000002");
    execute("update FACTURAS set FACT_EXTRA = 500, FACT_TOTAL = 1820 where FACT_ID = 9001");
    DataSet &lines = grid(start(sold), "CDetalle").data();
    lines.last();
    lines.remove();
    bool meanwhile = true;
    Statement::sent = [&](const QString &sql, const Values &, bool) {     // all checks are done
        if (!sql.contains("select PREF_ACTUAL") || !sql.contains("with lock") || !std::exchange(meanwhile, false)) return;
        std::vector<std::unique_ptr<QProcess>> till;
        till.push_back(another("ReturningTill.DISABLED_One", root));
        finish(till);
    };
    expect("Mientras tanto se devolvió otra parte de la factura. Revise el total.");
    press("F2");
    Statement::sent = {};
    save();
    EXPECT_EQ(last()["DEVT_TOTAL"].amount(), 1500);
    EXPECT_EQ(owed(31, 9001), 0);
}
