#include "support/support.h"
#include <QThread>
#include <thread>

struct Database : testing::Test {
    Connection db;
    void SetUp() override
    {
        static const QString ready = [] {
            const QString path = scratch("ready.fdb");
            Connection::create(path);
            Connection c(Login{path});
            for (const char *sql :
                {"create table MARCAS (COD varchar(3) not null primary key, NOM varchar(10), DSCTO numeric(9,2), NOTA blob sub_type text, FOTO blob, LETRA char(5), HORA timestamp)",
                    "create table SUB (COD varchar(3) references MARCAS)",
                    "create exception E_STOCK 'No hay existencia'",
                    "create procedure LLENE (A varchar(3)) returns (N integer) as begin "
                    "  if (A = 'x') then exception E_STOCK 'No hay existencia de ' || A; "
                    "  insert into MARCAS (COD) values (:A || '1'); N = 1; suspend; insert into MARCAS (COD) values (:A || '2'); N = 2; suspend; end"})
                c.execute(sql);
            return path;
        }();
        db.open(Login{copyOf(ready)});
    }
    DatabaseError errorOf(const std::function<void()> &f)
    {
        try { f(); } catch (const DatabaseError &e) { return e; }
        return DatabaseError("none");
    }
    QString codes() { return db.value("select list(COD) from (select COD from MARCAS order by COD)").text(); }
};

TEST_F(Database, KeepsEveryKindOfValue)
{
    const QDateTime moment(QDate(2024, 2, 29), QTime(23, 59, 58));
    const QByteArray picture(100000, '\0');
    db.execute("insert into MARCAS values (?, ?, ?, ?, ?, ?, ?)",
        {"001", "Ñandú", Amount("12.345"), QString(70000, QChar(0xf1)), picture, "ab", moment});
    const Row r = db.row("select * from MARCAS where COD = :CODIGO", {"001"});
    EXPECT_EQ(r["NOM"], Value("Ñandú"));
    EXPECT_EQ(r["DSCTO"], Value(Amount("12.34")));
    EXPECT_EQ(r["NOTA"].text(), QString(70000, QChar(0xf1)));
    EXPECT_EQ(r["FOTO"], Value(picture));
    EXPECT_EQ(r["LETRA"].text(), "ab");
    EXPECT_EQ(r["HORA"], Value(moment));
    EXPECT_THROW((void)r["OTRA"], DatabaseError);
    EXPECT_TRUE(db.row("select * from MARCAS where COD = '9'")["NOM"].isNull());
}

TEST_F(Database, WhatCannotBeThereIsNotFoundRatherThanAnError)
{
    db.execute("insert into MARCAS (COD, NOM) values ('001', 'Sol')");
    EXPECT_EQ(db.value("select count(*) from MARCAS where COD = ?", {"0012345"}).integer(), 0);
    EXPECT_EQ(db.value("select count(*) from MARCAS where NOM = ?", {"€"}).integer(), 0);
    EXPECT_EQ(db.value("select count(*) from MARCAS where COD like ? and NOM <> '?'", {"%001%"}).integer(), 1);
}

TEST_F(Database, ErrorsTellWhatWasRefused)
{
    db.execute("insert into MARCAS (COD) values ('001')");
    db.execute("insert into SUB (COD) values ('001')");
    const auto run = [&](const char *sql, Values v = {}) { return errorOf([&] { db.execute(sql, v); }); };
    DatabaseError e = run("insert into MARCAS (COD) values ('001')");
    EXPECT_EQ(e.fault, Fault::Duplicate); EXPECT_EQ(e.table, "MARCAS");
    EXPECT_EQ(run("delete from MARCAS").fault, Fault::Related);
    e = run("insert into MARCAS (NOM) values ('x')");
    EXPECT_EQ(e.fault, Fault::Missing); EXPECT_EQ(e.column, "COD");
    e = run("select * from LLENE(?)", {"x"});
    EXPECT_EQ(e.fault, Fault::Raised); EXPECT_EQ(e.message, "No hay existencia de x");
    EXPECT_EQ(
        run("insert into MARCAS (COD, NOM) values ('2', ?)", {"1 €"}).message, "El carácter «€» no se puede guardar.");
    EXPECT_EQ(run("insert into MARCAS (COD, DSCTO) values ('2', ?)", {99999999}).fault, Fault::TooLong);
    EXPECT_EQ(errorOf([] { Connection c(Login{"/nowhere/x.fdb"}); }).subject, "/nowhere/x.fdb");
    EXPECT_EQ(errorOf([] { Connection c(Login{"127.0.0.1/3999:x.fdb"}); }).fault, Fault::NoServer);
}

TEST_F(Database, AProcedureThatIsSelectedFromWritesAllItsRows)
{
    EXPECT_EQ(db.execute("select * from LLENE('a')").size(), 2u);
    EXPECT_EQ(codes(), "a1,a2");
}

TEST_F(Database, ATransactionStoresAllOrNothingAndItsPartsFailAlone)
{
    int stored = 0;
    {
        Transaction save(db);
        db.execute("insert into MARCAS (COD) values ('1')");
        EXPECT_EQ(codes(), "1");
    }
    EXPECT_EQ(codes(), "");
    Transaction save(db);
    save.afterCommit([&] { ++stored; });
    db.execute("insert into MARCAS (COD) values ('1')");
    {
        Transaction part(db);
        part.afterCommit([&] { stored += 10; });
        db.execute("insert into MARCAS (COD) values ('2')");
        { Transaction inner(db); db.execute("insert into MARCAS (COD) values ('3')"); inner.commit(); }
    }
    EXPECT_THROW(db.execute("insert into MARCAS (COD) values ('1')"), DatabaseError);
    { Transaction part(db); db.execute("insert into MARCAS (COD) values ('4')"); part.commit(); }
    EXPECT_EQ(stored, 0);
    save.commit();
    EXPECT_EQ(stored, 1);
    EXPECT_EQ(codes(), "1,4");
}

TEST_F(Database, WhoWaitedForAnotherTillChangesTheRowAfterIt)
{
    db.execute("create procedure COUNT_ON returns (N integer) as begin insert into SUB (COD) values ('001'); N = 1; suspend; "
               "update MARCAS set DSCTO = DSCTO + 1 where COD = '001'; N = 2; suspend; end");
    db.execute("insert into MARCAS (COD, DSCTO) values ('001', 0)");
    for (const bool alone : {true, false}) {
        Connection other(db.login());
        Transaction first(other);
        other.execute("update MARCAS set DSCTO = DSCTO + 1 where COD = '001'");
        std::jthread till([&] {
            QThread::msleep(200);
            first.commit();
        });
        std::optional<Transaction> save;
        if (!alone) save.emplace(db);
        EXPECT_EQ(db.execute("select N from COUNT_ON").size(), 2u);
        if (save) save->commit();
    }
    EXPECT_EQ(db.value("select DSCTO from MARCAS").amount(), 4);
    EXPECT_EQ(db.value("select count(*) from SUB"), 2) << "what was done before the wait is done once";
}
