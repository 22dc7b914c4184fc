// Eight people who make articles with automatic codes at once, each in a program of his own.
#include "shell/login.h"
#include "support/company.h"
#include "support/keyboard.h"

struct ArticleTills : Company {};

TEST(ArticleTill, DISABLED_One)                            // what each of the programs below runs
{
    const QStringList task = qEnvironmentVariable("TILL").split(' ');
    showDesk();
    fdm.start();
    ASSERT_TRUE(logIn({.user = "SUPERVISOR", .company = "001", .root = task[1]}));
    Form &f = open("TFNuevoarti");
    for (int n = 0; n < 3; ++n) {
        enter(f, "ARTI_DES", QString("Nuevo %1-%2").arg(task[0]).arg(n));
        enter(f, "FAIN_COD", "01");
        enter(f, "ARTI_UNIDAD", "UNIDAD");
        press("F2");
    }
    closeForms();
    logOut();
}

TEST_F(ArticleTills, EightOfThemGetEachCodeOnce)
{
    set("INVENTARIO", "ARTICULOS", "OBLIGAR PRECIOS AL GRABAR NUEVO ARTICULO", "NO");
    const char *codes = "select max(cast(ARTI_COD as integer)) from ARTICULO where ARTI_COD not starting with '.'";
    const qint64 before = value(codes).integer();
    std::vector<std::unique_ptr<QProcess>> tills;
    for (int till = 0; till < 8; ++till)
        tills.push_back(another("ArticleTill.DISABLED_One", QString("%1 %2").arg(till).arg(root)));
    finish(tills);
    EXPECT_EQ(value("select count(distinct ARTI_DES) from ARTICULO where ARTI_DES starting with 'Nuevo '").integer(), 24);
    EXPECT_EQ(value(codes).integer(), before + 24) << "none left out";
}
