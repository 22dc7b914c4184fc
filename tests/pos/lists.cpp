// Points of sale and payment forms are kept by those who may.
#include "support/company.h"
#include "support/keyboard.h"

struct PointOfSaleLists : Company {
    PointOfSaleLists() { showDesk(); }
    ~PointOfSaleLists() override { closeForms(); }
};

TEST_F(PointOfSaleLists, ANewPointOfSaleIsStored)
{
    Form &f = open("Tfptosvta");
    press("Insert");
    fill({"9", "Feria", "Bogotá", "FC", "Mostrador Bogotá", "Caja mostrador"});
    GridView &rows = grid(f, "CPuntos");
    rows.go(rows.data()["PTVT_FECCIE"]);
    fill({"2026/01/31"});
    press("F2");
    EXPECT_EQ(value("select SUCU_ID || PREF_PRE || BODE_COD || CAJA_ID || PTVT_ACTIVO || PTVT_FECCIE from PUNTO_VENTA where PTVT_ID = 9")
                  .text(),
        "1FC022S2026-01-31");
    EXPECT_TRUE(Desk::the->forms().isEmpty());
}

TEST_F(PointOfSaleLists, CashIsNeverTakenAway)
{
    open("Tfformapago");
    press("Insert");
    fill({"20", "Moneda electrónica", "11100501"});
    press("Down");
    press("Ctrl+Del");
    expect("La forma de pago 1 es el efectivo: se puede cambiar su nombre, pero no borrar ni su código.");
    press("F2");
    EXPECT_EQ(value("select FOPA_CTACONTA || FOPA_ACTIVA from FORMAS_PAGO where FOPA_ID = 20").text(), "11100501S")
        << "the others are stored";
    press("Esc");
    EXPECT_EQ(value("select FOPA_NOM from FORMAS_PAGO where FOPA_ID = 1").text(), "Efectivo");
}

TEST_F(PointOfSaleLists, EachAsksForItsOwnRight)
{
    enter("VENDEDOR1");
    for (const char *form : {"Tfptosvta", "Tfformapago"}) {
        expect("Acceso no permitido. comuníquese con el administrador del sistema.");
        EXPECT_FALSE(Form::open(form));
    }
}

TEST_F(PointOfSaleLists, APointOfSaleNeedsAWarehouse)
{
    open("Tfptosvta");
    press("Insert");
    fill({"9", "Feria"});
    expect("Los campos Bodega,  son obligatorios.");
    press("F2");
}
