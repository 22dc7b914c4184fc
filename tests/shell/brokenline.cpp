// The line breaks while the server stores: the till learns what became of it, and nothing is stored twice or lost.
#include "shell/login.h"
#include "support/company.h"
#include "support/keyboard.h"
#include "support/wire.h"

struct BrokenLine : Company {
    Server server;
    Wire wire{server};
    int asked = 0;
    BrokenLine()
    {
        for (Connection *c : {&owner, &fdm.Quorvan}) c->close();
        const QString path = root + "/datos/001/quorvan.fdb";
        Connection(Login{server.address + ":" + path, "SYSDBA", "clave"}).execute("create user CAJERO password 'suya'");
        fdm.Quorvan.open({.path = wire.address + ":" + path, .user = "CAJERO", .password = "suya", .role = "PROGRAMA"});
        fdm.Quorvan.insists = [this] { ++asked; wire.down = false; return true; };
    }
    ~BrokenLine() override
    {
        Statement::sent = {};
        closeForms();
        logOut();
    }
    void breakAt(const QString &step, Wire::Part part)
    {
        Statement::sent = [=, this](const QString &sql, const Values &, bool) { if (sql.startsWith(step)) wire.breaks = part; };
    }
    // answers whether it was told to have been stored
    bool store(const QString &name)
    {
        bool done = false;
        try {
            Transaction save(fdm.Quorvan);
            save.afterCommit([&] { done = true; });
            fdm.Quorvan.execute("insert into MARCAS (MARC_COD, MARC_NOM) values (?, ?)", {name, name});
            save.commit();
        } catch (const DatabaseError &e) { EXPECT_EQ(e.fault, Fault::Lost) << e.what(); }
        Statement::sent = {};
        return done;
    }
};

TEST_F(BrokenLine, TellsWhatTheServerDid)
{
    const struct { const char *name, *step; Wire::Part lost; bool down; } cases[] = {
        {"A", "commit", Wire::Answer, false},             // nothing was stored over this line before
        {"B", "commit", Wire::Question, false},
        {"C", "commit", Wire::Answer, true},
        {"D", "insert", Wire::Answer, false},
    };
    for (const auto &c : cases) {
        SCOPED_TRACE(c.name);
        breakAt(c.step, c.lost);
        wire.down = c.down;
        const bool stored = c.lost == Wire::Answer && *c.step == 'c';
        EXPECT_EQ(store(c.name), stored);
        EXPECT_TRUE(stored || store(c.name)) << "nobody holds its key any more";
        EXPECT_EQ(value("select count(*) from MARCAS where MARC_COD = ?", {c.name}), 1);
    }
    EXPECT_EQ(asked, 1);
}

TEST_F(BrokenLine, ASaleGoesOnToItsPaperAndTheNextOne)
{
    showDesk();
    open("Tffactventa");
    type("900456789"); press("Return");
    ::line("000001", "1");
    const auto count = [&] { return value("select count(*) from FACTURAS").integer(); };
    const qint64 before = count();
    Statement::sent = [&, sold = false](const QString &sql, const Values &, bool) mutable {
        if (sql.contains("COMPLETE_SALE")) sold = true;
        if (sql == "commit" && std::exchange(sold, false)) wire.breaks = Wire::Answer;
    };
    saveUnprinted("Tfimprfactura");
    EXPECT_EQ(count(), before + 1);
    EXPECT_EQ(focus(), "TERC_NIT");
}
