// Projects, cost centres and subcentres are kept and picked, by keyboard.
#include "services/dmcnt.h"
#include "support/company.h"
#include "support/keyboard.h"

struct Centres : Company {
    Centres() { showDesk(); }
    ~Centres() override { closeForms(); }
};

TEST_F(Centres, ThreeLevelsAreStoredTogether)
{
    Form &f = open("Tfcentros");
    press("Insert");
    type("0009"); press("Return"); type("Puerto");
    press("F12");
    EXPECT_EQ(focus(), "CCentros");
    for (const char *text : {"01", "Muelle"}) { type(text); press("Return"); }
    go(f, "CSubcentros");                                 // the centre that Enter has begun is dropped
    for (const char *text : {"01", "Grúa"}) { type(text); press("Return"); }
    press("F2");
    EXPECT_TRUE(Desk::the->forms().isEmpty());
    EXPECT_TRUE(fdmcnt.valide_centro("0009", "01", "01"));
    EXPECT_EQ(fdmcnt.nom_proyecto("0009") + fdmcnt.nom_centro("0009", "01") + fdmcnt.nom_subcentro("0009", "01", "01"),
        "PuertoMuelleGrúa");
}

TEST_F(Centres, TheCurrentSubcentreIsPicked)
{
    Tfdmcnt::Centro chosen;
    inDialogs({[] { press("F12"); press("Down"); press("F7"); }}, [&] { chosen = fdmcnt.pickCentre(); });
    EXPECT_EQ(chosen.proyecto + chosen.centro + chosen.subcentro, "000100020001");
    inDialogs({[] { press("Esc"); }}, [&] { chosen = fdmcnt.pickCentre(); });
    EXPECT_FALSE(chosen);
    inDialogs({[] { type("0002"); press("Return", 3); }}, [&] { chosen = fdmcnt.pickCentre(); });
    EXPECT_EQ(chosen.proyecto, "0002") << "typing looks for it";
    EXPECT_NE(fdmcnt.nom_proyecto("0001"), "");
}

TEST_F(Centres, WhatIsUsedKeepsItsCode)
{
    for (const char *change : {"delete from PROYECTOS where PROY_COD = '0001'",
             "update PROYECTOS set PROY_COD = '0077' where PROY_COD = '0001'", "delete from CENTROS where CENT_COD = '0002'",
             "delete from SUBCENTROS where PROY_COD = '0002'", "delete from SUCURSALES where SUCU_ID = 1"})
        EXPECT_THROW(execute(change), DatabaseError) << change;
    execute("update PROYECTOS set PROY_NOM = 'Otro' where PROY_COD = '0001'");
}

TEST_F(Centres, ANameWithoutCodeIsNotDropped)
{
    Form &f = open("Tfcentros");
    press("Insert"); press("Return"); type("Puerto");
    expect("Debe indicar el código de Puerto.");
    press("F2");
    EXPECT_EQ(Desk::the->forms(), QList<Form *>{&f});
    type("0009"); press("F2");
    EXPECT_EQ(fdmcnt.nom_proyecto("0009"), "Puerto");
}

TEST_F(Centres, WhatVouchersNameStays)
{
    execute("insert into COMPROBANTE_ENCABEZADO (TICO_COD, PRCO_PREF, ENCO_NUMERO, ENCO_FECHA) "
            "values ('CD', '0001', '000900', '20260131')");
    execute("insert into COMPROBANTE_DETALLE (ENCO_CONSEC, CODE_ITEM, CUEN_COD, PROY_COD, CENT_COD, SUBC_COD) "
            "select ENCO_CONSEC, 1, '41350101', '0001', '0001', '0001' from COMPROBANTE_ENCABEZADO "
            "where ENCO_NUMERO = '000900'");
    Form &f = open("Tfcentros");
    go(f, "CSubcentros");
    press("Ctrl+Del");
    expect("El subcentro 0001-0001-0001 tiene movimiento contable.");
    press("F2");
    EXPECT_EQ(Desk::the->forms(), QList<Form *>{&f});
    EXPECT_NE(fdmcnt.nom_subcentro("0001", "0001", "0001"), "");
    press("Esc");
}

TEST_F(Centres, WhoMayNotStoreIsToldAndLeaves)
{
    enter("CAJERO");
    open("Tfcentros");
    press("Right"); type("Otra"); press("Return");
    expect("Acceso no permitido. NO se grabarán los cambios.");
    press("F2");
    EXPECT_TRUE(Desk::the->forms().isEmpty());
    EXPECT_NE(fdmcnt.nom_proyecto("0001"), "Otra");
}
