// What the database does by itself for every document and every master table.
#include "services/rounding.h"
#include "support/support.h"
#include <random>
#include <thread>

struct Company : testing::Test {
    const QString path = companyRoot() + "/datos/001/quorvan.fdb";
    Connection db{Login{path}};

    void SetUp() override
    {
        for (const char *table : {"REVISION_PRECIOS", "AUDITORIA"}) db.execute(QString("delete from ") + table);
        prefix("P", "000001", "S");
    }
    void prefix(const QString &code, const QString &number, const QString &automatic)
    {
        db.execute("insert into PREFIJOS (TIDO_COD, PREF_PRE, PREF_ACTUAL, PREF_AUTO) values (39, ?, ?, ?)",
            {code, number, automatic});
    }
    // A price revision is the smallest of all documents.
    static QString store(Connection &c, int id, const QString &number, const QString &prefix = "P")
    {
        c.execute("insert into REVISION_PRECIOS (RVPR_ID, RVPR_PREF, RVPR_NUMERO, RVPR_LISTA) values (?, ?, ?, 1)",
            {id, prefix, number});
        return c.value("select RVPR_NUMERO from REVISION_PRECIOS where RVPR_ID = ?", {id}).text();
    }
    QString current(const QString &prefix = "P")
    {
        return db.value("select PREF_ACTUAL from PREFIJOS where TIDO_COD = 39 and PREF_PRE = ?", {prefix}).text();
    }
    QString audit(const QString &where)
    {
        return db
            .value("select list(trim(AUDI_OPER) || AUDI_IDDOC || ':' || AUDI_COD, ' ') from AUDITORIA where " + where)
            .text();
    }
};

TEST_F(Company, ConfirmsTheNumberOfAStoredDocumentAndMovesOn)
{
    const struct { const char *typed, *stored, *next; } steps[] = {
        {"000001", "000001", "000002"},
        {"000004", "000004", "000002"},                                    // typed ahead: passed over later
        {"000001", "000002", "000003"},                                    // taken meanwhile by another till
        {"", "000003", "000005"},
    };
    int id = 0;
    for (auto &s : steps) {
        EXPECT_EQ(store(db, ++id, s.typed), s.stored);
        EXPECT_EQ(current(), s.next);
    }
    prefix("M", "000001", "N");
    store(db, ++id, "000001", "M");
    EXPECT_THROW(store(db, ++id, "000001", "M"), DatabaseError);           // numbered by hand: the user decides
}

TEST_F(Company, GivesEightTillsTwoHundredNumbersWithoutGapOrRepetition)
{
    std::vector<std::thread> tills;
    for (int till = 0; till < 8; ++till) tills.emplace_back([this, till] {
        Connection c{Login{path}};
        for (int i = 1; i <= 25; ++i)                     // whose number was taken at that very moment tries again
            try { store(c, till * 25 + i, "000001"); }
            catch (const DatabaseError &) { store(c, till * 25 + i, "000001"); }
    });
    for (auto &t : tills) t.join();
    EXPECT_EQ(
        db.value("select count(distinct RVPR_NUMERO) || max(RVPR_NUMERO) from REVISION_PRECIOS").text(), "200000200");
    EXPECT_EQ(current(), "000201");
}

TEST_F(Company, AuditsADocumentFromItsRealKeyOn)
{
    store(db, 0, "000001");
    db.execute("update REVISION_PRECIOS set RVPR_CONFIRMA = 'N'");
    EXPECT_EQ(current(), "000001");
    EXPECT_EQ(audit("TIDO_COD = 39"), "");
    for (const char *change : {"RVPR_ID = 7", "RVPR_CONFIRMA = 'S'", "RVPR_CONFIRMA = 'S'", "RVPR_ANULADO = 'S'"})
        db.execute(QString("update REVISION_PRECIOS set ") + change);
    db.execute("delete from REVISION_PRECIOS");
    EXPECT_EQ(audit("TIDO_COD = 39"), "I7:P000001 U7:P000001 A7:P000001 D7:P000001");

    db.execute("insert into MARCAS (MARC_COD, MARC_NOM) values ('~1', 'Uno')");
    db.execute("insert into SUBMARCA (MARC_COD, SUBM_COD) values ('~1', 'a')");
    db.execute("update MARCAS set MARC_COD = '~2' where MARC_COD = '~1'");
    db.execute("delete from MARCAS where MARC_COD = '~2'");                 // its sub-brands followed it and go with it
    EXPECT_EQ(audit("TIDO_COD = 204 and AUDI_COD starting '~'"), "I0:~1 U0:~2 D0:~2");
    EXPECT_EQ(audit("TIDO_COD = 205 and AUDI_COD starting '~'"), "I0:~1-a U0:~2-a D0:~2-a");
}

// A server that is killed forgets the last keys that it gave, also those of what was stored since.
TEST_F(Company, GivesNoKeyThatADocumentHas)
{
    const int last = int(db.value("execute procedure CAMBIE_ID_REVPRECIO").integer());
    for (int id : {last, last + 1}) store(db, id, "");
    db.value("select gen_id(ID_REVISION_PRECIOS, -1) from RDB$DATABASE");
    EXPECT_EQ(db.value("execute procedure CAMBIE_ID_REVPRECIO"), last + 2);
}

TEST_F(Company, GivesRightsOnlyThroughTheRole)
{
    db.execute("insert into USUARIO (USER_COD) values ('NUEVO')");
    Connection bare{Login{path, "NUEVO"}};
    EXPECT_THROW(bare.value("select count(*) from CONFIGURACION"), DatabaseError);
    Connection user{Login{.path = path, .user = "NUEVO", .role = "PROGRAMA"}};
    user.execute("execute procedure REGISTRE_VISITA(198, 'FACTURACION')");
    EXPECT_EQ(db.value("select AUDI_USUARIO from AUDITORIA where TIDO_COD = 198").text(), "NUEVO");
}

TEST_F(Company, RoundsAsTheProgramDoes)
{
    std::mt19937_64 random(1);
    for (int i = 0; i < 1000; ++i) {
        const int code = int(random() % 9) - 3;
        Amount a = Amount(qint64(random() % 20'000'001) - 10'000'000) / 200;
        if (i % 3 == 0) a = a.rounded(0) * 25;                             // many exact halves
        ASSERT_EQ(db.value("select ROUND_TO(?, ?) from RDB$DATABASE", {a, code}).amount(), redondeo(a, code))
            << a.text().toStdString() << " to " << code;
        const Amount whole = i % 2 ? Amount(int(random() % 200) + 1)
                                   : Amount::units(qint64(random() % 9'000'000'000'000) + 1);
        const Amount part = Amount::units(qint64(random() % quint64(whole.units() * 2)) - whole.units());
        const int power = std::min(code, 4);
        ASSERT_EQ(db.value("select PROPORTION(?, ?, ?, ?) from RDB$DATABASE", {a, part, whole, power}).amount(),
            (a * part / whole).rounded(-power))
            << a.text().toStdString() << " * " << part.text().toStdString() << " / " << whole.text().toStdString()
            << " to " << code;
    }
}

TEST_F(Company, KnowsTheCheckDigitOfANit)
{
    const struct { const char *nit, *digit;
    } cases[] = {
        {"12345678", "8"},
        {"15", "0"},
        {"11", "1"},
        {"", "0"},
        {"999999999999999", "2"},
        {"1234567890123456", ""},
        {"12A", ""},
    };
    for (auto &c : cases) EXPECT_EQ(db.value("select NIT_DIGIT(?) from RDB$DATABASE", {c.nit}).text(), c.digit) << c.nit;
}
