// The searches for the invoices of a large company and for a hundred thousand orders: how long the first rows take to be read, beside
// the bare client with the same statement, and to be seen, from the Return key until they are painted.
#include "support/company.h"
#include "support/keyboard.h"
#include "shell/dm.h"
#include "shell/login.h"
#include <QElapsedTimer>

static double best(const std::function<void()> &what)
{
    double least = 1e9;
    for (int i = 0; i < 5; ++i) {
        QElapsedTimer t;
        t.start();
        what();
        least = std::min(least, double(t.nsecsElapsed()) / 1e6);
    }
    return least;
}

static void search(const char *form)
{
    printf("opening it: %.1f ms\n", best([form] { open(form); press("Esc"); }));
    Form &f = open(form);
    DataSet &rows = grid(f, "CBusccomp").data();
    const auto measure = [&](const char *text) {
        press("Shift+F12"); press("Ctrl+A"); press("Delete");
        type(text);
        const double seen = best([] { press("Return"); press("Shift+F12"); }), ours = best([&] { rows.reopen(); });
        const double bare = best([&] {
            Statement s(fdm.Quorvan, rows.sql());
            Values v;
            for (const QString &p : s.parameters()) v.push_back(rows.parameters[p]);
            s.run(v);
            for (int n = 0; n < std::max(1, rows.loaded()) && s.next(); ++n) {}
        });
        printf("%-14s %5d%s rows seen after %6.1f ms; read in %6.1f ms, by the bare client in %6.1f ms: %.2f times\n",
            text, rows.loaded(), rows.hasMore() ? "+" : " ", seen, ours, bare, ours / bare);
    };
    const QByteArray month = QDate::currentDate().toString("yyyy/MM").toLatin1();
    const struct { const char *key, *name; std::initializer_list<const char *> texts;
    } ways[] = {
        {"Alt+N", "number", {"", "0", "0042", "00100000", "x"}},
        {"Alt+F", "date", {"", "2", "/05/12", month.constData(), "x"}},
        {"Alt+T", "customer", {"", "a", "cafe", "ferretería la", "zapata", "xyz"}},
        {"Alt+V", "seller", {"", "3", "99"}},
    };
    for (bool anywhere : {true, false}) {
        if (!anywhere) { go(f, "POSICION"); press("Space"); }
        for (const auto &way : ways) {
            printf("---- by %s, %s\n", way.name, anywhere ? "anywhere in it" : "from the text upwards");
            press(way.key);
            for (const char *text : way.texts) measure(text);
        }
    }
    press("Esc");
}

TEST(Bench, Invoices)
{
    const QString root = qEnvironmentVariable("LARGE_COMPANY");
    if (root.isEmpty()) GTEST_SKIP() << "LARGE_COMPANY names a folder made by company/create --size large";
    fdm.start();
    ASSERT_TRUE(logIn({.user = "SUPERVISOR", .company = "001", .root = root}));
    showDesk();
    search("Tfbuscfactura");
    logOut();
}

struct ManyOrders : Company {};

TEST_F(ManyOrders, Searched)
{
    execute("execute block as declare N integer = 0; begin while (N < 100000) do begin N = N + 1; "
            "insert into PEDIDOS (PEDI_ID, PREF_PRE, PEDI_NUMERO, TIDO_COD, TERC_NIT, PEDI_NOMTERC, VEND_COD, PTVT_ID, PEDI_FECHA, PEDI_TOTAL) "
            "select 1000 + :N, PREF_PRE, 100000 + :N, 34, TERC_NIT, left(PEDI_NOMTERC, 40) || ' ' || mod(:N, 997), VEND_COD, PTVT_ID, "
            "current_date - mod(:N, 365), :N from PEDIDOS where PEDI_ID = mod(:N, 7) + 1; end end");
    execute("set statistics index PEDIDOS_FECHA");
    execute("set statistics index PEDIDOS_CLIENTE");
    showDesk();
    search("Tfbuscpedido");
}
