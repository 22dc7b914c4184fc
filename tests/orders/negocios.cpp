// Sales projects, with the groups and lines of business that they belong to.
#include "services/dmfact.h"
#include "support/company.h"
#include "support/keyboard.h"
#include "toolkit/fields.h"

struct SalesProjects : Company {
    void SetUp() override { showDesk(); }
    void TearDown() override { closeForms(); }
};

TEST_F(SalesProjects, ANewOneIsPickedForAQuotation)
{
    set("FACTURACION", "DOCUMENTOS", "AGRUPAR DOCUMENTOS DE VENTAS POR PROYECTO/NEGOCIO", "SI");
    Form &quotation = open("Tfcotizacion");
    open("Tfbuscnegocios");
    press("F5");
    Form *f = Form::find("Tfnvonegocio");
    ASSERT_NE(f, nullptr);
    ::enter(*f, "PRVT_NOMBRE", "Hotel nuevo");
    expect("Los campos Grupo de ventas, Línea de ventas,  son obligatorios.");
    press("F2");
    ::enter(*f, "PRVT_NIT", "900234567");
    ::enter(*f, "GRVT_ID", "MAYOR");
    ::enter(*f, "LNVT_ID", "ASEO");
    ::enter(*f, "PRVT_PROY", "0001");
    ::enter(*f, "PRVT_SUBC", "0001");
    press("F2");
    const Row made = fdm.Quorvan.row("select * from PROYECTOS_VENTAS where PRVT_NOMBRE = 'Hotel nuevo'");
    EXPECT_EQ(made["PRVT_NUMERO"], "000004");
    EXPECT_EQ(made["PRVT_CENTRO"], "0001");
    EXPECT_EQ(value("select PREF_ACTUAL from PREFIJOS where TIDO_COD = 162"), "000005");

    Form &search = *Form::find("Tfbuscnegocios");
    EXPECT_EQ(cell(search, "CBusccomp", 0, "PRVT_NUMERO"), "000004");
    go(search, "CBusccomp");
    press("Up");                                          // the list keeps its row
    press("Return");
    settle();
    EXPECT_EQ(Form::find("Tfbuscnegocios"), nullptr);
    EXPECT_EQ(quotation.findChild<FieldWidget *>("TERC_NIT")->field, "900234567");

    execute("update GRUPOS_VENTAS set GRVT_ID = 'GRANDE' where GRVT_ID = 'MAYOR'");
    EXPECT_EQ(value("select GRVT_ID from PROYECTOS_VENTAS where PRVT_NUMERO = '000004'"), "GRANDE") << "another code takes them along";
    EXPECT_THROW(execute("delete from GRUPOS_VENTAS where GRVT_ID = 'GRANDE'"), DatabaseError);
}

TEST_F(SalesProjects, TheLinesOfANewSalesGroupAreItsOwn)
{
    Form &f = open("Tfgrupvtas");
    press("Insert");
    fill({"NUEVO", "Grupo nuevo"});
    go(f, "CLineas");
    press("Insert");
    fill({"L1", "Línea nueva"});
    press("F2");
    EXPECT_EQ(value("select GRVT_ID from LINEAS_VENTAS where LNVT_ID = 'L1'"), "NUEVO");
}
