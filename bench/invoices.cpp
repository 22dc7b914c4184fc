// The search for invoices of a large company: how long the first rows take to be read, beside the bare client with the same statement,
// and to be seen, from the Return key until they are painted.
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

TEST(Bench, Invoices)
{
    const QString root = qEnvironmentVariable("LARGE_COMPANY");
    if (root.isEmpty()) GTEST_SKIP() << "LARGE_COMPANY names a folder made by company/create --size large";
    fdm.start();
    ASSERT_TRUE(logIn({.user = "SUPERVISOR", .company = "001", .root = root}));
    showDesk();
    printf("opening it: %.1f ms\n", best([] { open("Tfbuscfactura"); press("Esc"); }));
    Form &f = open("Tfbuscfactura");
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
    logOut();
}
