// Files of a large company, beside the bare client with the same statements.
#include "bare.h"
#include "exchange/importarinv.h"
#include "shell/dm.h"
#include "shell/login.h"
#include "support/chance.h"
#include "support/keyboard.h"
#include <QFile>
#include <sys/resource.h>

static void compare(const char *what, const std::function<void()> &ours)
{
    std::vector<Sent> sent;
    Statement::sent = [&](const QString &sql, const Values &values, bool writes) { sent.push_back({sql, values, writes}); };
    ours();                                               // the next time its pages are there, as for the bare client
    sent.clear();
    const double all = time(ours);
    Statement::sent = {};
    const double bare = sentBare(fdm.Quorvan, sent);
    rusage used;
    getrusage(RUSAGE_SELF, &used);
    printf("%-24s %8.0f ms, its %5zu statements alone %8.0f ms: %.2f times; %ld MB\n", what, all, sent.size(), bare, all / bare, used.ru_maxrss / 1024);
    fflush(stdout);
}

TEST(Bench, Exchange)
{
    const QString root = qEnvironmentVariable("LARGE_COMPANY");
    if (root.isEmpty()) GTEST_SKIP() << "LARGE_COMPANY names a folder made by company/create --size large";
    fdm.start();
    ASSERT_TRUE(logIn({.user = "SUPERVISOR", .company = "001", .root = root}));
    showDesk();

    const QString path = scratch("precios.txt");
    QFile file(path);
    ASSERT_TRUE(file.open(QFile::WriteOnly));
    int prices = 0;
    {
        Statement s(fdm.Quorvan, "select first (?) ARTI_COD from ARTICULO order by 1");
        for (s.run({from("PRICES", 100000)}); s.next(); ++prices) file.write(s.value(0).text().toLatin1() + ",1," + QByteArray::number(1000 + prices) + "\r\n");
    }
    file.close();
    compare(qPrintable(QString("%1 prices in").arg(prices)), [&] {
        ImportRun run("");
        importPrices(run, {path, {}, FileLayout(FileLayout::Prices)});
        EXPECT_TRUE(run.said().isEmpty());
    });

    compare("all entries out", [] {
        Form &f = open("Tfexportar");
        enter(f, "ARCHIVO1", scratch("movimientos.txt"));
        enter(f, "INI", "2000/01/01");
        enter(f, "FIN", "2100/01/01");
        press("F2");
    });
    QFile out(scratch("movimientos.txt"));
    printf("%lld entries\n", out.size() / 218);
}
