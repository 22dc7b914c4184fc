// Eight clerks who sell the same articles on the same prefix at once, each in a program of his own, and one whose program dies.
#include "editor.h"
#include "sales/sale.h"
#include "shell/login.h"
#include "support/server.h"
#include <QScopedValueRollback>
#include <QTest>

struct EditorTills : InvoiceEditor {
    std::unique_ptr<QProcess> start(int till, int invoices)
    {
        return another("EditorTill.DISABLED_One", QString("%1 %2 %3").arg(till).arg(invoices).arg(root));
    }
    int sold()
    {
        const char *all = "select count(*) from FACTURAS where PREF_PRE = 'FB' and FACT_NUMERO >= ?";
        return int(value(all, {number()}).integer());
    }
    void expectWhole(int invoices, Amount stockBefore)
    {
        EXPECT_EQ(sold(), invoices);
        EXPECT_EQ(value("select max(FACT_NUMERO) from FACTURAS where PREF_PRE = 'FB'").text().toInt(), next - 1 + invoices)
            << "none skipped, none twice";
        EXPECT_EQ(value("select PREF_ACTUAL from PREFIJOS where TIDO_COD = 31 and PREF_PRE = 'FB'").text().toInt(),
            next + invoices);
        EXPECT_EQ(stock(), stockBefore - 3 * invoices);
        EXPECT_EQ(
            value(
                "select count(*) from FACTURAS F where PREF_PRE = 'FB' and FACT_NUMERO >= ? and (FACT_TOTAL = 0 "
                "or (select count(*) from FACTURAS_DETALLE D where D.FACT_ID = F.FACT_ID) <> 2 "
                "or (select sum(MVCL_VALOR) from MOVIMIENTO_CLIENTES where MVCL_TIPODOC = 31 and MVCL_IDDOC = FACT_ID) is distinct from FACT_TOTAL)",
                {number()})
                .integer(),
            0);
        expectSound();
    }
    Amount stock()
    {
        return value(
            "select sum(MVAR_CANT) from MOVIMIENTO_ARTICULO where ARTI_COD in ('000001', '000002') and BODE_COD = '01'")
            .amount();
    }
};

TEST(EditorTill, DISABLED_One)                             // what each of the programs below runs
{
    const QStringList task = qEnvironmentVariable("TILL").split(' ');
    showDesk();
    fdm.start();
    ASSERT_TRUE(logIn({.user = "VENDEDOR1", .company = "001", .root = task[2]}));
    open("Tffactventa");
    for (int n = task[1].toInt(); n-- && !testing::Test::HasFailure();) {
        type("900456789"); press("Return");
        const bool odd = task[0].toInt() % 2;
        line(odd ? "000001" : "000002", odd ? "1" : "2");
        line(odd ? "000002" : "000001", odd ? "2" : "1");
        InvoiceEditor::save();
    }
    closeForms();
    logOut();
}

TEST_F(EditorTills, EightOfThemUseEachNumberOnceAndLeaveTheStockExact)
{
    const Amount before = stock();
    std::vector<std::unique_ptr<QProcess>> tills;
    for (int till = 0; till < 8; ++till) tills.push_back(start(till, 4));
    Form &f = open("TFConsecut");                         // somebody changes their prefix meanwhile
    grid(f, "CTipodoc").data().locate(grid(f, "CTipodoc").data()["TIDO_NOMLARGO"], "Factura de venta");
    go(f, "CPrefijo");
    GridView &prefixes = grid(f, "CPrefijo");
    for (int more = 2; more <= 20; more += 2) {
        for (int waits = 0; sold() < more && waits < 3000; ++waits) QThread::msleep(5);
        prefixes.go(prefixes.data()["PREF_DEC1818"]);
        press("Space");
        bool overtaken = false;                           // all the time: he is told, and saves again
        const QScopedValueRollback told(unexpected, std::function([&, fails = unexpected](const QString &text) {
            text.startsWith("Otro usuario está grabando") ? void(overtaken = true) : fails(text);
        }));
        do { overtaken = false; press("F2"); } while (overtaken);
    }
    finish(tills);
    expectWhole(32, before);
}

TEST_F(EditorTills, GoOnWhileAMonthIsBilled)
{
    execute("insert into FACTURA_CONCEPTO (FACC_ID, FACC_PREF, FACC_VEND, FACC_PTVT) values (900, 'FB', 1, 1)");
    for (int item : {1, 2})
        execute("insert into FACTURA_CONCEPTO_ITEMS (FACC_ID, FACI_ITEM, ARTI_COD, FACI_CANT, FACI_PRUNIT) values (900, ?, '.renta', 1, 100)", {item});
    const Amount before = stock();
    std::vector<std::unique_ptr<QProcess>> tills;
    for (int till = 0; till < 4; ++till) tills.push_back(start(till, 4));
    while (sold() < 2) ASSERT_FALSE(tills[0]->waitForFinished(7));
    Transaction save(fdm.Quorvan);
    fdm.Quorvan.execute("select rdb$set_context('USER_TRANSACTION', 'INTERFAZ', min(INVE_ID)) from INTERFAZ_VENTAS where TIDO_COD = 31 and PREF_PRE = 'FB'");
    const int billed = int(fdm.Quorvan.execute("select NUMERO from FACTURAR_CONCEPTOS(900, '900', '9013', '0', '9', 0, current_date, null, null, null, 0)").size());
    save.commit();
    EXPECT_GT(billed, 20);
    finish(tills);
    expectWhole(16 + billed, before + 3 * billed);
}

TEST_F(EditorTills, OneThatDiesLeavesAWholeInvoiceOrNone)
{
    const Amount before = stock();
    auto dying = start(1, 9000);
    while (sold() < 3) ASSERT_FALSE(dying->waitForFinished(7));
    kill(*dying);
    {
        const QScopedValueRollback told(unexpected, std::function([](const QString &) {}));              // what it was at
        enter("SUPERVISOR");
        QTest::qWait(1);
        closeForms();
    }
    expectWhole(sold(), before);
}

static QString lastTold;
// A clerk who is told that the server is away does the same again.
static void insist(const std::function<bool()> &done, const std::function<void()> &work)
{
    for (int tries = 0; tries < 500; ++tries) {
        bool yes = false;
        guarded([&] { yes = done(); });
        if (yes) return;
        if (tries) QThread::msleep(100);
        guarded(work);
    }
    throw std::runtime_error("in vain: " + lastTold.toStdString());
}

TEST(EditorTill, DISABLED_Insisting)                       // what each of the programs below runs
{
    const QStringList task = qEnvironmentVariable("TILL").split(' ');
    unexpected = [](const QString &text) { lastTold = (text + " | " + lastTold).left(900); };
    showDesk();
    fdm.start();
    bool in = false;
    insist([&] { return in; }, [&] { in = logIn({.user = "VENDEDOR1", .password = "clave", .company = "001", .root = task[2]}); });
    Form *f = nullptr;
    insist([&] { return f != nullptr; }, [&] { f = &open("Tffactventa"); });
    Sale &sale = dynamic_cast<Sale &>(*f);
    for (int n = task[1].toInt(); n--;) {
        insist([&] { return sale.TERC_NIT == task[0] && !sale.header("NOMCLIENTE").isEmpty(); }, [&] {
            enter(*f, "TERC_NIT", "");
            enter(*f, "TERC_NIT", task[0]);
        });
        for (const char *article : {"000001", "000002"})
            insist([&] { return sale.CDetalle.locate(sale.ARTI_COD, article) && sale.CANT.amount() == 1; }, [&] {
                sale.CDetalle.cancel();
                if (sale.CDetalle.locate(sale.ARTI_COD, article)) sale.CDetalle.remove();
                go(*f, "CDetalle");
                sale.CDetalle.append();
                sale.lineas->go(sale.CODBAR);
                line(article, "1");
            });
        insist([&] { return sale.TERC_NIT.isEmpty(); }, [] { inDialogs({[] { press("Esc"); }, [] { press("Esc"); }}, [] { press("F2"); }); });
    }
    Desk::the->closeAll();
}

TEST_F(EditorTills, LoseNothingWhenTheirServerIsKilled)
{
    Server server;
    execute("update CLIENTES set CLIE_CUPO = 99999999999");
    set("FACTURACION", "FACTURAS", "MOSTRAR OBSERVACIONES DEL CLIENTE AL LLAMARLO EN LA FACTURA", "NO");
    const Amount before = stock();
    const int first = sold();
    owner.close();
    logOut();
    const Login login{.path = server.address + ":" + root + "/datos/001/quorvan.fdb", .user = "SYSDBA", .password = "clave"};
    const auto all = [&] { return Connection(login).value("select count(*) from FACTURAS where PREF_PRE = 'FB' and FACT_NUMERO >= ?", {number()}).integer(); };
    Connection(login).execute("create user VENDEDOR1 password 'clave'");
    const QStringList customers{"900456789", "900234567", "900567890"};
    std::vector<std::unique_ptr<QProcess>> tills;
    for (const QString &nit : customers)
        tills.push_back(another("EditorTill.DISABLED_Insisting", QString("%1 4 %2:%3").arg(nit, server.address, root)));
    const auto hasEnded = [](const auto &till) { return till->state() == QProcess::NotRunning || till->waitForFinished(7); };
    for (int kills = 1; kills <= 3; ++kills) {
        while (all() < first + 2 * kills) ASSERT_FALSE(std::ranges::all_of(tills, hasEnded));
        server.restart();
    }
    finish(tills);
    server.stop();
    enter("SUPERVISOR");
    for (const QString &nit : customers)
        EXPECT_EQ(value("select count(*) from FACTURAS where PREF_PRE = 'FB' and FACT_NUMERO >= ? and TERC_NIT = ?", {number(), nit}), 4) << qPrintable(nit);
    expectWhole(12, before + 12);                         // two of each, not three
}
