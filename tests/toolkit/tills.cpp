// Eight programs of one machine that save documents on the same prefix and the same stock at the same time.
#include "sample.h"

static void saveDocuments(Connection &db, int documents)
{
    DataSet CFactura{"CFactura"}, CDetalle{"CDetalle"};
    FIELDS(CFactura, FACT_ID, PREF_PRE)
    FIELDS(CDetalle, FADE_ITEM, ARTI_COD, FADE_CANT)
    CFactura.select("select * from FACTURAS where FACT_ID = 0");
    CDetalle.select("select * from DETALLE where FACT_ID = :FACT_ID").detailOf(CFactura, {"FACT_ID"});
    for (int i = 0; i < documents; ++i) {
        CFactura.reopen();
        CFactura.append();
        FACT_ID = db.value("select next value for G_FACTURAS from RDB$DATABASE");
        PREF_PRE = "A";
        for (const char *article : {"A1", "A2"}) {
            CDetalle.append();
            FADE_ITEM = CDetalle.count() + 1;
            ARTI_COD = article;
            FADE_CANT = Amount("0.25");
        }
        Transaction save(db);
        db.execute("select PREF_PRE from PREFIJOS where PREF_PRE = 'A' with lock");
        CFactura.applyUpdates();
        save.commit();
    }
}

TEST(Till, DISABLED_One)                                 // what each of the programs below runs
{
    Connection db(Login{qEnvironmentVariable("TILL")});
    DataSet::company = &db;
    saveDocuments(db, 25);
}

struct Tills : Sample {};
TEST_F(Tills, EightOfThemUseEachNumberOnceAndLeaveTheStockExact)
{
    const QString file = db.login().path;
    db.close();
    std::vector<std::unique_ptr<QProcess>> tills;
    for (int i = 0; i < 8; ++i) tills.push_back(another("Till.DISABLED_One", file));
    finish(tills);
    db.open(Login{file});
    EXPECT_EQ(
        db.value(
              "select count(distinct FACT_NUMERO) || ' ' || min(FACT_NUMERO) || ' ' || max(FACT_NUMERO) from FACTURAS")
            .text(),
        "200 00000001 00000200");
    EXPECT_EQ(db.value("select ARTI_EXIS from ARTICULO where ARTI_COD = 'A1'").amount(), 50);
}
