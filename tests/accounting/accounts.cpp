// Fields that hold an account, as people meet them in the VAT rates.
#include "services/dmcnt.h"
#include "support/company.h"
#include "support/keyboard.h"
#include "toolkit/gridtable.h"

struct Accounts : Company {
    Accounts()
    {
        showDesk();
    }
    ~Accounts() override { closeForms(); }
    QString stored(const char *column)
    {
        return value(QString("select %1 from TARIFA_IVA where TAIV_COD = 77").arg(column)).text();
    }
};

TEST_F(Accounts, AreTypedCheckedAndPicked)
{
    Form &f = open("Tftarifiva");
    press("Insert");
    for (const char *text : {"77", "19", "Nueva"}) { type(text); press("Return"); }
    press("Shift+Tab"); press("Tab");                     // from cell to cell, also where nothing was typed
    expect("La cuenta es de nivel inferior al mínimo afectable.");
    type("4135"); press("Return");
    EXPECT_EQ(cell(f, "CTarifas", 0, "TAIV_CTAVTA"), "") << "no account that takes entries";
    expect("La cuenta es de nivel inferior al mínimo afectable.");
    type("41"); press("F2");
    EXPECT_EQ(stored("TAIV_PORC"), "") << "nor is anything stored without it";
    inDialogs({[] { press("Return"); }}, [] { type("?4135010"); press("Return"); });
    type("por definir"); press("Return");                 // the others are taken as they are
    inDialogs({[] { press("Esc"); }}, [] { type("?"); press("Return"); });
    press("F2");
    EXPECT_EQ(stored("TAIV_PORC || TAIV_NOMBRE"), "19.0000Nueva");
    EXPECT_EQ(stored("TAIV_CTAVTA"), "41350101");
    EXPECT_EQ(stored("TAIV_CTADEV"), "por definir");
    EXPECT_EQ(stored("TAIV_CTAIVACMP"), "") << "no \"?\" is ever stored";
    EXPECT_TRUE(Desk::the->forms().isEmpty());
}

TEST_F(Accounts, ARateInUseComesBackAndStopsNoLaterSave)
{
    Form &f = open("Tftarifiva");
    const QString used = cell(f, "CTarifas", 0, "TAIV_COD");
    press("Ctrl+Delete");
    expect("Está borrando o insertando un registro en la tabla Tarifa que tiene una relación con otra tabla. Está en uso: artículos.");
    press("F2");
    EXPECT_EQ(cell(f, "CTarifas", 0, "TAIV_COD"), used);
    press("F2");
    EXPECT_TRUE(Desk::the->forms().isEmpty());
}

TEST_F(Accounts, ADoubleClickOffersTheChartOfItsColumn)
{
    execute("update TARIFA_IVA set TAIV_CTAVTANIIF = '413501'");
    QString at;
    Form &f = open("Tftarifiva");
    GridView &g = grid(f, "CTarifas");
    g.go(g.data()["TAIV_CTAVTANIIF"]);
    inDialogs({[&] {
        const auto list = QApplication::activeModalWidget()->findChild<GridView *>("CCuentas");
        at = list->data()["CUEN_COD"].text();
        press("Esc");
    }}, [&] { emit g.table()->doubleClicked(g.table()->currentIndex()); });
    EXPECT_EQ(at, "413501");
    EXPECT_EQ(cell(f, "CTarifas", 0, "TAIV_CTAVTANIIF"), "413501") << "nothing was chosen";
    g.setFocus();
    g.go(g.data()["TAIV_CTAVTANIIF"]);
    inDialogs({[] { press("Esc"); }}, [] { type("?"); press("Return"); });
    EXPECT_EQ(cell(f, "CTarifas", 0, "TAIV_CTAVTANIIF"), "413501") << "nor after a question mark";
    press("F2");
}
