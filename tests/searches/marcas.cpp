// Brands and sub-brands, worked by key strokes.
#include "services/dmter.h"
#include "support/company.h"
#include "support/keyboard.h"

struct Brands : Company {
    Brands() { showDesk(); }
    ~Brands() override { closeForms(); }
};

TEST_F(Brands, ANewBrandIsStoredWithItsSubBrands)
{
    open("TFMarcas");
    press("Insert");
    type("ZZ1"); press("Return"); type("Nevado"); press("Return"); type("2.5"); press("Return");
    press("Tab", 3);                                      // from cell to cell, and on to the row's details
    type("01"); press("Return"); type("Nevado Oro"); press("Return", 2);
    press("Return"); type("sin código");                  // a row without a code is dropped
    press("F2");
    EXPECT_EQ(value("select MARC_NOM || MARC_DSCTO from MARCAS where MARC_COD = 'ZZ1'").text(), "Nevado2.5000");
    EXPECT_EQ(value("select list(SUBM_COD || SUBM_NOM) from SUBMARCA where MARC_COD = 'ZZ1'").text(), "01Nevado Oro");
    EXPECT_TRUE(Desk::the->forms().isEmpty());
}

TEST_F(Brands, TheChosenSupplierGoesToTheCurrentBrand)
{
    Form &f = open("TFMarcas");
    press("Down");
    const QString brand = cell(f, "CMarcas", 1, "MARC_COD");
    grid(f, "CMarcas").go(grid(f, "CMarcas").data()["MARC_PROVEEDOR"]);
    inDialogs({[] { press("Return"); }}, [] { type("?900701020"); press("Return"); });
    press("F2");
    EXPECT_EQ(value("select MARC_PROVEEDOR from MARCAS where MARC_COD = ?", {brand}).text(), "900701020");
    EXPECT_EQ(fdmter.nit_elegido, "");
}

TEST_F(Brands, ABrandInUseComesBackAndStopsNoLaterSave)
{
    Form &f = open("TFMarcas");
    press("Down");
    const QString used = cell(f, "CMarcas", 1, "MARC_COD");
    press("Ctrl+Delete");
    EXPECT_NE(cell(f, "CMarcas", 1, "MARC_COD"), used);
    expect("Está borrando o insertando un registro en la tabla Marcas que tiene una relación con otra tabla. Está en uso: artículos.");
    press("F2");
    EXPECT_EQ(cell(f, "CMarcas", 1, "MARC_COD"), used);
    press("Return"); type("Otra"); press("F2");
    EXPECT_EQ(value("select MARC_NOM from MARCAS where MARC_COD = ?", {used}).text(), "Otra");
    EXPECT_TRUE(Desk::the->forms().isEmpty());
}

TEST_F(Brands, OnlyEscForgetsWithoutAQuestion)
{
    Form &f = open("TFMarcas");
    const QString brand = cell(f, "CMarcas", 0, "MARC_COD");
    press("Right"); type("Otro");                         // still in the cell
    expect("Si sale ahora perderá los datos no grabados, continuar?", Answer::No);
    Desk::the->closeAll();
    ASSERT_EQ(Desk::the->forms(), QList<Form *>{&f});
    settle();
    press("Esc", 2);                                      // out of the cell, and out of the form
    EXPECT_TRUE(Desk::the->forms().isEmpty());
    EXPECT_NE(value("select MARC_NOM from MARCAS where MARC_COD = ?", {brand}).text(), "Otro");
}
