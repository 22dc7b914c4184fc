// The register of fixed assets: searched, picked, changed and deleted by keyboard.
#include "accounting/dmcnt.h"
#include "support/company.h"
#include "support/keyboard.h"

struct Assets : Company {
    Assets() { showDesk(); }
    ~Assets() override { closeForms(); }
};

TEST_F(Assets, OneIsSoughtAndPicked)
{
    Form &f = open("Tfactivos");
    press("Shift+F12");
    type("NEV001");
    press("Return");                                      // all from there on
    EXPECT_EQ(cell(f, "CActivos", 1, "ACFJ_COD"), "NEV002");
    go(f, "TODAS");
    press("Space");
    press("Alt+P");
    press("Shift+F12");
    type("300");
    press("Return");
    EXPECT_EQ(cell(f, "CActivos", 0, "ACFJ_DESC"), "Congelador 300 litros");
    press("Return");
    EXPECT_EQ(fdmcnt.activo_elegido, "CON001");
    EXPECT_TRUE(Desk::the->forms().isEmpty());

    open("Tfactivos");                                    // where the last one was
    press("Esc");
    EXPECT_EQ(fdmcnt.activo_elegido, "");
}
