// Customers of a large company: opened, stored and searched, beside the bare client with the same statements.
#include "services/dmter.h"
#include "shell/dm.h"
#include "shell/login.h"
#include "support/keyboard.h"
#include "toolkit/fields.h"
#include <QElapsedTimer>

struct Sent { QString sql; Values values; bool writes; };

// The best of some times, and that of its statements alone.
static void compare(const char *what, const std::function<void()> &before, const std::function<void()> &ours, int most = INT_MAX,
    QString *nit = nullptr)
{
    double least = 1e9, bare = 1e9;
    std::vector<Sent> sent;
    const auto time = [](auto &&work) {
        QElapsedTimer t;
        t.start();
        work();
        return double(t.nsecsElapsed()) / 1e6;
    };
    for (int i = 0; i < 7; ++i) {
        before();
        sent.clear();
        Statement::sent = [&](const QString &sql, const Values &values, bool writes) {
            if (!sql.startsWith("commit") && !sql.startsWith("rollback")) sent.push_back({sql, values, writes});
        };
        least = std::min(least, time(ours));
        Statement::sent = {};
    }
    for (int i = 0; i < 7; ++i)
        bare = std::min(bare, time([&] {
            std::optional<Transaction> all;
            if (nit) all.emplace(fdm.Quorvan);            // taken back
            for (Sent &one : sent) {
                for (Value &v : one.values) if (nit && v.text() == *nit) v = '7' + *nit;
                Statement s(fdm.Quorvan, one.sql);
                s.run(one.values);
                for (int n = 0; n < most && s.next(); ++n) {}
            }
        }));
    printf("%-34s %6.1f ms, its %2zu statements alone %6.1f ms: %.2f times\n", what, least, sent.size(), bare, least / bare);
}

TEST(Bench, Customers)
{
    const QString root = qEnvironmentVariable("LARGE_COMPANY");
    if (root.isEmpty()) GTEST_SKIP() << "LARGE_COMPANY names a folder made by company/create --size large";
    fdm.start();
    ASSERT_TRUE(logIn({.user = "SUPERVISOR", .company = "001", .root = root}));
    showDesk();
    const QString nit = fdm.Quorvan.value("select first 1 TERC_NIT from CLIENTES order by TERC_NIT desc").text();
    compare("opening one", [] { closeForms(); }, [&] {
        fdmter.nit_abrir = nit;
        open("Tfmodcliente");
    });
    DataSet &party = Desk::the->current()->findChild<FieldWidget *>("TERC_NOM")->field.data;
    compare("reading him again", [] {}, [&] { party.refresh(); });
    compare("and all that he may be given", [] {}, [] { Desk::the->current()->activate(); });
    int n = 0;
    QString made;
    Form *f = nullptr;
    compare("storing one with 20 branches",
        [&] {
            closeForms();
            f = &open("Tfnvocliente");
            const auto fill = [&](const char *field, const Value &v) { f->findChild<FieldWidget *>(field)->field = v; };
            fill("TERC_NIT", made = QString("6%1%2").arg(QDateTime::currentSecsSinceEpoch()).arg(n++));
            fill("TERC_NOM", "Cliente " + made);
            fill("COBR_COD", 2);
            fill("VEND_COD", 2);
            fill("ZONA_ID", "002");
            DataSet &branches = grid(*f, "CSucursal").data();
            for (int i = 0; i < 20; ++i) { branches.append(); branches["CLCU_COD"] = i; branches.post(); }
        },
        [&] { press("F2"); }, INT_MAX, &made);
    closeForms();
    f = &open("Tfterceros");
    for (const char *way : {"TERC_NIT", "TERC_NOM", "TERC_CONTACTO"})
        for (const char *anywhere : {"S", "N"})
            for (const char *text : {"9", "acevedo luz", "zzz"}) {
                f->findChild<FieldWidget *>("CAMPO")->field = way;
                f->findChild<FieldWidget *>("TODAS")->field = anywhere;
                compare(qPrintable(QString("%1 %2 %3").arg(way, anywhere, text)), [&] {
                    press("Shift+F12"); press("Ctrl+A"); press("Delete"); type(text); press("Return");
                }, [&] { grid(*f, "CTerceros").data().reopen(); }, 100);
            }
    closeForms();
    logOut();
}
