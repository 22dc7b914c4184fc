// Eight programs that sell the same articles on the same prefix at once, and one that dies while it does.
#include "sales.h"
#include <future>

struct Tills : Sales {
    static constexpr int first = 100'000;                  // keys of these invoices
    static void sell(const QString &file, int till, int invoices)
    {
        Connection c{Login{file}};
        for (int i = 1; i <= invoices; ++i) {
            const int id = first + till * 10'000 + i;
            Transaction save(c);
            store(c, 31, id, {{till % 2 ? "A" : "B", 1}, {"L", Amount("0.25"), 1, "L1"}, {till % 2 ? "B" : "A", 1}},
                "FACT_TOTAL = 300");
            c.execute("insert into RECIBOS_CAJA (RECA_ID, PREF_PRE, RECA_NUMERO, TIDO_COD, RECA_FECHA, TERC_NIT) "
                      "values (?, 'JB', '', 61, current_date, '900123456')", {id});
            c.execute(
                "insert into RECIBOS_CAJA_DETALLE (RECA_ID, RCDE_ITEM, RCDE_TIPODOC, RCDE_IDDOC, RCDE_ABONO) values (?, 1, 31, ?, 300)",
                {id, id});
            c.execute("insert into RECIBOS_CAJA_PAGO (RECA_ID, RCPA_ITEM, FOPA_ID, RCPA_MONTO) values (?, 1, ?, 300)",
                {id, 4 + i % 2});
            save.commit();
        }
    }
    std::unique_ptr<QProcess> start(int till, int invoices)
    {
        return another("Till.DISABLED_One", QString("%1 %2 %3").arg(till).arg(invoices).arg(path));
    }
    void expectWhole(int invoices)
    {
        EXPECT_EQ(text("select count(*) from FACTURAS where FACT_ID > ?", {first}).toInt(), invoices);
        EXPECT_EQ(
            text("select (select cast(PREF_ACTUAL as integer) from PREFIJOS where TIDO_COD = 31 and PREF_PRE = 'FB')"
                 " - min(cast(FACT_NUMERO as integer)) - count(*) from FACTURAS where PREF_PRE = 'FB'"),
            "0");
        EXPECT_EQ(stock("A"), 1000 - invoices);
        EXPECT_EQ(stock("B"), 1000 - invoices);
        EXPECT_EQ(stock("L"), Amount(100 - Amount(invoices) / 4));
        EXPECT_EQ(
            text(
                "select count(*) from FACTURAS F where FACT_ID > ? and ((select count(*) from FACTURAS_DETALLE D where D.FACT_ID = F.FACT_ID) <> 3"
                " or (select SALDO from SALDO_DOC_CARTERA(31, FACT_ID, current_date, 0)) <> 0)",
                {first}),
            "0");
        expectSound(db);
    }
};

TEST(Till, DISABLED_One)                                   // what each of the programs below runs
{
    const QString task = qEnvironmentVariable("TILL");
    Tills::sell(task.section(' ', 2), task.section(' ', 0, 0).toInt(), task.section(' ', 1, 1).toInt());
}

TEST_F(Tills, EightOfThemUseEachNumberOnceAndLeaveTheStockExact)
{
    db.close();
    std::vector<std::unique_ptr<QProcess>> tills;
    for (int till = 0; till < 8; ++till) tills.push_back(start(till, 25));
    finish(tills);
    db.open(Login{path});
    expectWhole(200);
}

TEST_F(Tills, OneThatDiesLeavesAWholeInvoiceOrNone)
{
    auto dying = start(1, 9000);
    while (text("select count(*) from FACTURAS where FACT_ID > ?", {first}).toInt() < 5)
        ASSERT_FALSE(dying->waitForFinished(20));
    db.close();                                            // without a server, who dies may take the lock table with him
    dying->kill();
    dying->waitForFinished(-1);
    db.open(Login{path});
    const int stored = text("select count(*) from FACTURAS where FACT_ID > ?", {first}).toInt();
    sell(path, 2, 1);                                      // the next till isn't held up
    expectWhole(stored + 1);
}

TEST_F(Tills, PeopleWhoChangeTheAccountsOfTheSameArticleOnlyWaitForOneAnother)
{
    db.execute("select next value for ID_COMPROBANTE_ENCABEZADO from RDB$DATABASE");      // something was posted
    Transaction group(db);
    db.execute("update ARTICULO set TAIV_COD = TAIV_COD + 1 where ARTI_COD = 'A'");
    auto accounts = std::async(std::launch::async, [this] {
        Connection(Login{path}).execute("insert into CONTABIL_ARTICULO (ARTI_COD, COAR_CTAVNT) values ('A', '41350101')");
    });
    EXPECT_EQ(accounts.wait_for(std::chrono::milliseconds(500)), std::future_status::timeout);
    group.commit();
    EXPECT_NO_THROW(accounts.get());
    EXPECT_EQ(text("select count(*) from FORMER_ACCOUNTS where ARTI_COD = 'A'"), "2") << "of both books";
}
