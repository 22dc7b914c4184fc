// Clerks who quote for one project at the same time, each in a program of his own.
#include "shell/login.h"
#include "support/company.h"
#include "support/keyboard.h"

TEST(QuotationTill, DISABLED_One)                         // what each of the programs below runs
{
    showDesk();
    fdm.start();
    ASSERT_TRUE(logIn({.user = "VENDEDOR1", .company = "001", .root = qEnvironmentVariable("TILL")}));
    Form &f = open("Tfcotizacion");
    enter(f, "COTI_NEGOCIO", "000002");
    go(f, "CDetalle");
    fill({"000001", "2"});
    press("Down");
    InDialog print("Tfimprcotizacion", [](Form &) { press("Esc"); });
    press("F2");
    closeForms();
    logOut();
}

struct QuotationTills : Company {};

TEST_F(QuotationTills, EightOfThemGetEachNumberAndReferenceOnce)
{
    set("FACTURACION", "DOCUMENTOS", "AGRUPAR DOCUMENTOS DE VENTAS POR PROYECTO/NEGOCIO", "SI");
    std::vector<std::unique_ptr<QProcess>> tills;
    for (int till = 0; till < 8; ++till) tills.push_back(another("QuotationTill.DISABLED_One", root));
    finish(tills);
    EXPECT_EQ(value("select list(COTI_NUMERO || '/' || right(COTI_NUMNEG, 1)) from "
                    "(select * from COTIZACIONES where COTI_NEGOCIO = '000002' order by COTI_NUMERO)").text(),
        "000004/1,000005/2,000006/3,000007/4,000008/5,000009/6,000010/7,000011/8");
    EXPECT_EQ(value("select PREF_ACTUAL from PREFIJOS where TIDO_COD = 35 and PREF_PRE = 'CB'"), "000012");
    expectSound();
}
