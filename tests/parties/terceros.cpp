// Third parties of any role: found, entered and changed.
#include "services/dmter.h"
#include "support/company.h"
#include "support/keyboard.h"

struct ThirdParties : Company {
    ThirdParties() { showDesk(); }
    ~ThirdParties() override { closeForms(); }
    QString roles(const char *nit)
    {
        return value("select (select count(*) from CLIENTES C where C.TERC_NIT = T.TERC_NIT) || "
                     "(select count(*) from PROVEEDORES P where P.TERC_NIT = T.TERC_NIT) from TERCEROS T where TERC_NIT = ?", {nit}).text();
    }
    static void fill(Form &f, const char *field, const QString &text) { ::enter(f, field, text); }
};

TEST_F(ThirdParties, AreFoundByPartOfATextOrFromItOn)
{
    execute("update TERCEROS set TERC_ESTADO = 'N' where TERC_NIT = '900701020'");
    Form &f = open("Tfterceros");
    const auto found = [&](const char *text, const char *way) {
        for (QAbstractButton *b : f.findChildren<QAbstractButton *>()) if (b->text() == way) b->click();
        press("Shift+F12"); press("Ctrl+A"); type(text); press("Return");
        return grid(f, "CTerceros").data().fetchAll();
    };
    EXPECT_EQ(found("tominé", "No&mbre"), 1);
    EXPECT_EQ(found("9007010", "&NIT"), 9) << "no inactive one";
    EXPECT_EQ(found("ballén", "Con&tacto"), 1);
    go(f, "TODAS");
    press("Space");
    EXPECT_GT(found("901482663", "&NIT"), 1);
    EXPECT_EQ(cell(f, "CTerceros", 0, "TERC_NIT"), "901482663");
    EXPECT_GT(found("zapata", "No&mbre"), 1);
    EXPECT_EQ(cell(f, "CTerceros", 0, "TERC_NOM").left(6), "Zapata");
}

TEST_F(ThirdParties, AnswerWhoeverPicksOne)
{
    QString nit;
    inDialogs({[] { press("Return"); }}, [&] { nit = fdmter.pickParty("tominé"); });
    EXPECT_EQ(nit, "900701011");
}

TEST_F(ThirdParties, GetTheRowsOfTheirRoles)
{
    Form &f = open("Tfnvotercero");
    expect("El Nit ya está Registrado.");
    type("900701011"); press("Return");
    EXPECT_EQ(value("select count(*) from TERCEROS where TERC_NIT = '900701011'").integer(), 1);
    fill(f, "TERC_NIT", "52417");
    expect("Ya existe un tercero con el nombre Molinos del Tominé S.A.S. e identificación 900701011");
    fill(f, "TERC_NOM", "Molinos del Tominé S.A.S.");
    fill(f, "TERC_TIPOID", "N");
    EXPECT_EQ(focus(), "TERC_APELLIDO1");
    type("Pérez"); press("Return", 2); type("Ana"); press("Return");
    go(f, "TERC_PROV"); press("Space");
    press("F2");
    EXPECT_EQ(value("select TERC_NOM || '|' || TERC_DV from TERCEROS where TERC_NIT = '52417'").text(), "Pérez  Ana |" + fdmter.dv("52417").text());
    EXPECT_EQ(roles("52417"), "01");
    EXPECT_EQ(focus(), "TERC_NIT");

    fdmter.nit_abrir = "52417";
    Form &m = open("Tfmodtercero");
    go(m, "TERC_CLIE"); press("Space");
    press("F2", 2);                                       // once is enough
    EXPECT_EQ(roles("52417"), "11");
    fill(m, "TERC_TIPOID", "J");
    type("Pérez & Cía."); press("Return");
    press("F2");
    EXPECT_EQ(value("select TERC_NOM || coalesce(TERC_APELLIDO1, '') from TERCEROS where TERC_NIT = '52417'").text(), "Pérez & Cía.");
}

TEST_F(ThirdParties, APersonWhoseNamesAreNotApartKeepsTheOneTyped)
{
    fdmter.nit_elegido = "52418";
    Form &f = open("Tfnvotercero");
    fill(f, "TERC_TIPOID", "N");
    expect("Falta ingresar el nombre del tercero.");
    press("F2");
    EXPECT_EQ(focus(), "TERC_NOM");
    type("Ana Pérez"); press("F2");
    EXPECT_EQ(value("select TERC_NOM from TERCEROS where TERC_NIT = '52418'").text(), "Ana Pérez");
    EXPECT_TRUE(Desk::the->forms().isEmpty()) << "back to the voucher";
}
