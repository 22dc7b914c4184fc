#include "support/clerk.h"

struct AfterMinus : Clerk {};

// Who takes out a wrong article by the button scans on at once.
TEST_F(AfterMinus, TheCodeAfterADeletedLineReplacesNoOther)
{
    Form &f = start(Factura);
    for (const char *code : {"000001", "000002", "000003"}) line(code, "1");
    press("Up");
    for (QPushButton *b : f.findChildren<QPushButton *>()) if (b->toolTip() == "Eliminar" && b->isVisible()) b->click();
    settle();
    type("000005"); press("Return"); type("1"); press("Down");
    EXPECT_TRUE(lines(f).locate(lines(f)["ARTI_COD"], "000002"));
    EXPECT_TRUE(lines(f).locate(lines(f)["ARTI_COD"], "000005"));
}
