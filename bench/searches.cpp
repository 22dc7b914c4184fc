// Key strokes in the searches of a large company, until the first rows are painted, beside the same statement read by the bare client.
#include "shell/dm.h"
#include "shell/handoff.h"
#include "shell/login.h"
#include "support/keyboard.h"
#include <QElapsedTimer>

static void strokes(const char *form, const char *set, const QString &sql, std::initializer_list<const char *> texts)
{
    Form &f = open(form);
    DataSet &rows = grid(f, set).data();
    const auto best = [](auto &&what) {
        double least = 1e9;
        for (int i = 0; i < 5; ++i) {
            QElapsedTimer t;
            t.start();
            what();
            least = std::min(least, double(t.nsecsElapsed()) / 1e6);
        }
        return least;
    };
    for (const char *text : texts) {
        go(f, "TEXTO");
        press("Ctrl+A"); press("Delete");
        type(text);
        press("Return");
        const double painted = best([] { press("F12"); press("F12"); });  // to the text, and search
        const double ours = best([&] { rows.reopen(); });
        const double bare = best([&] {
            Statement s(fdm.Quorvan, sql);
            Values v;
            for (const QString &p : s.parameters()) v.push_back(rows.parameters[p]);
            s.run(v);
            for (int n = 0; n < std::max(1, rows.loaded()) && s.next(); ++n) {}
        });
        printf(
            "%-11s %-27s %5d%s rows on the screen after %5.1f ms; read in %5.1f ms, bare client %5.1f ms: %.2f times\n",
            set, text, rows.loaded(), rows.hasMore() ? "+" : " ", painted, ours, bare, ours / bare);
    }
    press("Esc");
}

TEST(Bench, Searches)
{
    const QString root = qEnvironmentVariable("LARGE_COMPANY");
    if (root.isEmpty()) GTEST_SKIP() << "LARGE_COMPANY names a folder made by company/create --size large";
    fdm.start();
    ASSERT_TRUE(logIn({.user = "SUPERVISOR", .company = "001", .root = root}));
    showDesk();
    strokes("TFBuscarti", "CArticulos",
        "select * from CONSULTA_ARTICULOS_VTAS(:FECHA, :CUALES, :MODULO, :LISTA, :P1, :ALGUNA, :CAMPO, :P2, :P3, :P4, :P5)",
        {"", "arr", "arroz", "zzz", "aguardiente", "clásico", "arroz tominé", "xyz qrs tuv",
            "arroz blanco tominé kg 500"});
    handoff.modo_consulta = true;
    strokes("Tfbuscclie", "CTerceros",
        "select * from BUSQUEDA_CLIENTES(:INACTIVOS, :SUCURSAL, :P1, :ALGUNA, :CAMPO, :P2, :P3, :P4, :P5)",
        {"", "mar", "zzz", "acevedo", "acevedo luz", "xyz qrs tuv"});
    logOut();
}
