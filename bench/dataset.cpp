// A data set beside the bare client: 100,000 rows of 20 columns read, a thousand rows changed one by one.
#include "support/support.h"
#include <QElapsedTimer>
#include <QFile>

static double memory()                                    // of this process, in MB
{
    QFile f("/proc/self/statm");
    (void)f.open(QFile::ReadOnly);
    return f.readAll().split(' ')[1].toDouble() * 4096 / 1e6;
}

TEST(Bench, DataSet)
{
    const QString file = scratch("bench.fdb");
    Connection::create(file);
    Connection db(Login{file});
    DataSet::company = &db;
    QStringList columns;
    for (int i = 0; i < 5; ++i) columns << QString("I%1 integer, T%1 varchar(40), N%1 numeric(15,2), D%1 date").arg(i);
    db.execute("create table T (ID integer not null primary key, " + columns.join(", ") + ")");
    db.execute(
        "execute block as declare i integer = 0; begin while (i < 100000) do begin i = i + 1; "
        "insert into T values (:i, :i, 'Artículo número ' || :i, :i * 1.25, current_date, :i, 'Bodega ' || :i, :i, current_date, :i, 'Marca', 7, null, :i, 'x', 3.5, current_date, :i, '', 1, current_date); end end");
    const auto time = [](auto &&f) { QElapsedTimer t; t.start(); f(); return double(t.nsecsElapsed()) / 1e6; };
    const auto say = [](const char *what, double ours, double bare) {
        printf("%-28s %8.1f ms, bare client %8.1f ms: %.2f times\n", what, ours, bare, ours / bare);
    };

    const auto bare = [&](int most) {
        return time([&] {
            Statement s(db, "select * from T");
            s.run();
            for (int i = 0; i < most && s.next(); ++i) {}
        });
    };
    bare(INT_MAX);
    DataSet d{"CT"};
    Field &n = d["N0"];
    d.select("select * from T");
    const double all = bare(INT_MAX), packet = bare(1000);
    say("first packet of 1,000", time([&] { d.open(); }), packet);
    d.close();
    const double before = memory();
    say("all 100,000 rows", time([&] { d.open(); d.fetchAll(); }), all);
    printf("%-28s %8.0f bytes a row\n", "memory", (memory() - before) * 1e6 / 100000);

    const auto updates = [&](auto &&one) { return time([&] { for (int i = 1; i <= 1000; ++i) one(i); }); };
    const double direct = updates([&](int i) {
        Transaction t(db);
        Statement s(db, "update T set N0 = ? where ID = ?");
        s.run({i, i});
        t.commit();
    });
    d.close();
    DataSet::packetRecords = 1000;
    d.open();
    say("1,000 changes, one by one", updates([&](int i) { n = i; d.applyUpdates(); d.next(); }), direct);
}
