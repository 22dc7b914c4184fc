#include "shell/menu.h"
#include "support/clerk.h"

// A company that begins with its own.
struct Beginning : Clerk {
    static void SetUpTestSuite()
    {
        const QString root = scratch("beginning");
        ASSERT_EQ(QProcess::execute(source("/company/create"), {root, "--size", "empty"}), 0);
        qputenv("COMPANY", root.toUtf8());
        companyRoot();                                    // the next one was copied already
    }
    static void TearDownTestSuite()
    {
        qunsetenv("COMPANY");
        companyRoot();
    }
};

TEST_F(Beginning, SellsItsFirstArticleToItsFirstCustomer)
{
    EXPECT_EQ(value("select count(*) from ARTICULO where ARTI_COD not starting '.'"), 0);
    EXPECT_EQ(value("select list(TERC_NIT) from TERCEROS").text(), "222222222222");
    expectSound();

    const QDate today = QDate::currentDate();
    Form &numbers = open("Tfautorizacion");
    go(numbers, "CAutorizacion");
    press("Insert");
    for (const auto &[column, text] : {std::pair<const char *, QString>{"PREF_PRE", "FC"}, {"AUTO_NUMERO", "18760000000001"},
             {"AUTO_FECHA", today.toString("yyyy/MM/dd")}, {"AUTO_INICIAL", "1"}, {"AUTO_FINAL", "5000"},
             {"AUTO_VENCE", today.addYears(1).toString("yyyy/MM/dd")}, {"AUTO_PREFRDC", "JC"}})
        put(numbers, column, text, "CAutorizacion");
    for (const char *tick : {"AUTO_CONTADO", "AUTO_ESPOS"}) grid(numbers, "CAutorizacion").data()[tick].type("S");
    press("F2");
    leave();

    Form &article = open("TFNuevoarti");
    ::enter(article, "ARTI_DES", "Galleta Nevada x 100 g");
    ::enter(article, "FAIN_COD", "01");
    ::enter(article, "ARTI_UNIDAD", "UNIDAD");
    press("F2");                                          // it asks for the prices
    Form *prices = Form::find("Tfpreciosart");
    ASSERT_TRUE(prices);
    put(*prices, "LISTA", "Detal con IVA", "CPrecios");
    put(*prices, "PRAR_FIJO", "2380", "CPrecios");
    press("F2");
    leave();

    Form &customer = open("Tfnvocliente");
    type("830123456"); press("Return", 2);
    ::enter(customer, "TERC_NOM", "Almacenes Río Claro S.A.S.");
    for (const auto &[name, text] : {std::pair{"COBR_COD", "1"}, {"VEND_COD", "1"}, {"ZONA_ID", "001"}, {"SUBZ_COD", "01"}}) {
        customer.go(field(customer, name));
        settle();
        type(text); press("Return");
    }
    press("F2");
    leave();

    execute("insert into AUTORIZACIONES (TIDO_COD, PREF_PRE, AUTO_NUMERO, AUTO_FECHA, AUTO_VENCE, AUTO_INICIAL, AUTO_FINAL, AUTO_ITEMS, AUTO_PREFRDC) "
            "values (31, 'FB', '2', current_date, current_date + 30, '00000001', '00005000', 30, 'JB')");
    execute("update CLIENTES set CLIE_CUPO = 100000");
    execute("update ARTICULO set TAIV_COD = (select min(TAIV_COD) from TARIFA_IVA where TAIV_PORC = 19)");
    Form &credit = open("Tffactventa");
    ::enter(credit, "PREF_PRE", "FB");
    ::enter(credit, "TERC_NIT", "830123456");
    go(credit, "CDetalle");
    line("000001", "2");
    EXPECT_EQ(store(Factura)["TOTAL"].amount(), 4760) << "as at the till";

    enter("CAJERO");
    for (const char *buyer : {"830123456", "222222222222"}) {
        const Row sold = make(Factura, "000001", "2", buyer);
        ASSERT_TRUE(sold);
        EXPECT_EQ(sold["TERC_NIT"].text(), buyer);
        EXPECT_EQ(sold["TOTAL"].amount(), 4760);
        EXPECT_EQ(sold["DOCUMENTO"].text(), *buyer == '8' ? "FC00000001" : "FC00000002");
    }
    expectSound();
}

TEST_F(Beginning, OpensAllThatTheMenusOffer)
{
    for (const MenuPart &m : menus())
        for (const MenuItem &i : m.entries) {
            if (i.launch.form.isEmpty() || !i.launch.possible()) continue;
            inDialogs({[] { press("Esc"); }}, [&] { guarded([&] { i.launch(); }); });
            leave();
        }
    EXPECT_EQ(asked, QStringList{"Debe crear antes al un prefijo y una autorización valida para las facturas"});
}
