// What is on the screen outlives the server that it came from.
#include "sample.h"
#include "support/server.h"
#include <thread>

struct Killed : Sample {
    void SetUp() override
    {
        Sample::SetUp();
        for (int i = 0; i < 60; ++i) db.execute("insert into ARTICULO (ARTI_COD) values (?)", {QString("B%1").arg(i, 2, 10, QChar(48))});
        login = {.path = server.address + ":" + db.login().path, .user = "SYSDBA", .password = "clave"};
        db.open(login);
        DataSet::packetRecords = 20;
    }
    Server server;
    Login login;
};

TEST_F(Killed, ALongListGoesOnWhereItWas)
{
    const std::pair<const char *, std::function<void()>> cases[] = {
        {"it is the first to ask", [] {}},
        {"somebody else was", [&] { db.value("select 1 from RDB$DATABASE"); }},
        {"and logged in anew", [&] { db.value("select 1 from RDB$DATABASE"); db.open(login); }},
    };
    const QString all = list("ARTI_COD X from ARTICULO order by ARTI_COD");
    for (auto &[how, then] : cases) {
        SCOPED_TRACE(how);
        DataSet CArticulo{"CArticulo"}, CLarga{"CLarga"};                // one that nobody reads to its end
        FIELDS(CArticulo, ARTI_COD)
        CArticulo.select("select ARTI_COD from ARTICULO order by ARTI_COD");
        CLarga.select("select A.ARTI_COD from ARTICULO A cross join ARTICULO B");
        CArticulo.open();
        CLarga.open();
        server.restart();
        then();
        QStringList read;
        CArticulo.eachRow([&] { read << ARTI_COD.text(); });
        EXPECT_EQ(read.join(','), all);
    }
}

TEST_F(Killed, WhoWaitsForOneThatSleepsCanBeFreed)
{
    const Transaction all(db);
    server.sleep(true);
    std::thread frees([this] { QThread::msleep(300); db.interrupt(); });
    EXPECT_THROW(db.value("select 1 from RDB$DATABASE"), DatabaseError);
    frees.join();
    server.sleep(false);
}
