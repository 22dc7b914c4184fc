// Clerks who redeem the points of one customer at the same time, each in a program of his own; and one whose program dies.
#include "services/dmter.h"
#include "shell/login.h"
#include "support/company.h"
#include "support/keyboard.h"

static const char *const loyal = "900123456";

TEST(RedeemingTill, DISABLED_One)                         // what each of the programs below runs
{
    const QStringList task = qEnvironmentVariable("TILL").split(' ');
    showDesk();
    fdm.start();
    ASSERT_TRUE(logIn({.user = "SUPERVISOR", .company = "001", .root = task[1]}));
    if (task[0] == "keeps")
        for (;;) {
            fdmter.nit_abrir = loyal;
            Form &f = open("Tfredimirptos");
            enter(f, "PTPR_COD", "Bono");
            enter(f, "PTRE_PUNTOS", "7");
            saveUnprinted("Tfimpredencion");
        }
    for (int n = 0; n < 20; ++n)
        try {
            Transaction save(fdm.Quorvan);
            fdm.Quorvan.execute("insert into PUNTOS_REDENCION (PTRE_ID, PREF_PRE, PTRE_NUMERO, PTRE_FECHA, PTRE_NIT, PTPR_COD, PTRE_PUNTOS, PTRE_ANULADO) "
                                "values (?, '0000', '', current_date, ?, 'BONO', 7, 'N')", {fdm.Quorvan.execute("execute procedure CAMBIE_ID_REDIPTOS")[0][0], loyal});
            save.commit();
        } catch (const DatabaseError &refused) {
            EXPECT_TRUE(QString(refused.what()).contains("insuficiente")) << refused.what();
        }
    logOut();
}

struct RedeemingTills : Company {
    void earned(int points)
    {
        execute("delete from PUNTOS_CLIENTE where PTCL_NIT = ?", {loyal});
        execute("execute procedure INITIAL_POINTS(?, current_date, ?)", {loyal, points});
    }
    int balance() { return int(value("select PTACUM from CONSULTA_PUNTOS_CLIENTE(0, ?, current_date)", {loyal}).integer()); }
    int redeemed() { return int(value("select count(*) from PUNTOS_REDENCION where PTRE_ID > 0 and PTRE_NIT = ?", {loyal}).integer()); }
};

TEST_F(RedeemingTills, FiveOfThemSpendEachPointOnce)
{
    earned(500);
    std::vector<std::unique_ptr<QProcess>> tills;
    for (int till = 0; till < 5; ++till) tills.push_back(another("RedeemingTill.DISABLED_One", "tries " + root));
    finish(tills);
    EXPECT_EQ(redeemed(), 71);
    EXPECT_EQ(balance(), 3);
}

TEST_F(RedeemingTills, OneThatDiesLeavesARedemptionWithItsPointsAndVoucherOrNothing)
{
    earned(100000);
    auto dying = another("RedeemingTill.DISABLED_One", "keeps " + root);
    while (redeemed() < 3) ASSERT_FALSE(dying->waitForFinished(7));
    kill(*dying);
    enter("SUPERVISOR");
    EXPECT_EQ(balance(), 100000 - 7 * redeemed());
    EXPECT_EQ(value("select count(*) from COMPROBANTE_ENCABEZADO join PUNTOS_REDENCION on ENCO_TIPOREF = 81 and ENCO_IDREF = PTRE_ID where PTRE_NIT = ?", {loyal}).integer(),
        redeemed());
    expectSound();
}
