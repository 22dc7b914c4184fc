// Sellers and collectors, what they earn, and where they work.
#include "services/dmter.h"
#include "support/company.h"
#include "support/keyboard.h"

struct Sellers : Company {
    Sellers() { showDesk(); }
    ~Sellers() override { closeForms(); }
    Form &newSeller(const char *code)
    {
        Form &f = open("Tfvendedores");
        press("Insert");
        fill({code, "Marta", "52001"});
        return f;
    }
    void unify() { set("CARTERA", "COMISIONES", "UNIFICAR CODIGOS DE VENDEDORES Y COBRADORES", "SI"); }
};

TEST_F(Sellers, ASellerIsStoredBeforeHisCommissionsAndZones)
{
    newSeller("50");
    press("F5");
    EXPECT_EQ(value("select VEND_NOMBRE || VEND_ESTADO || VEND_CONTADO from VENDEDORES where VEND_COD = 50").text(), "MartaAN");
    fill({"0", "1000000", "2.5", "1000001", "9000000", "3"});
    press("F2");
    EXPECT_EQ(value("select list(COMI_ID || ' ' || COMI_INICIAL || ' ' || COMI_PORC) from COMISIONES where VEND_COD = 50").text(),
        "1 0.00 2.50,2 1000001.00 3.00");

    press("F4");
    fill({"Sabana", "Soacha"});
    press("F5");
    fill({"0", "9000000", "1300000"});
    press("F2", 2);
    EXPECT_EQ(value("select list(ZONA_ID || SUBZ_COD) from VENDEDORES_ZONAS where VEND_COD = 50").text(), "00301");
    EXPECT_EQ(value("select list(VCSA_ITEM || ' ' || VCSA_SALARIO) from VENDEDOR_COMISION_SALARIO where VEND_COD = 50").text(),
        "1 1300000.00");
    EXPECT_EQ(Desk::the->forms().size(), 1);
}

TEST_F(Sellers, ARowWithoutCodeOrNameIsDropped)
{
    Form &f = open("Tfvendedores");
    const int before = grid(f, "CVendedor").data().count();
    for (const char *field : {"VEND_COD", "VEND_NOMBRE"}) {
        press("Insert");
        grid(f, "CVendedor").go(grid(f, "CVendedor").data()[field]);
        type("60");
        press("Down");
        EXPECT_EQ(grid(f, "CVendedor").data().count(), before) << field;
    }
}

TEST_F(Sellers, PointsOfSaleAreThoseOfTheAgency)
{
    fdm.sucursal = 2;
    Form &f = open("Tfvendedores");
    EXPECT_EQ(grid(f, "CVendedor").data()["PUNTO"].names(), QStringList{"Medellín"});
}

TEST_F(Sellers, HisZonesAreShownWhateverTheAgency)
{
    execute("update ZONAS set SUCU_ID = 1 where ZONA_ID = '001'");
    execute("delete from VENDEDORES_ZONAS where VEND_COD = 1");
    execute("insert into VENDEDORES_ZONAS (VEND_COD, ZONA_ID, SUBZ_COD) values (1, '001', '01')");
    fdm.sucursal = 2;
    fdmter.vendedor_abrir = "1";
    EXPECT_EQ(cell(open("Tfzonavend"), "CZonavend", 0, "DISTRITO"), value("select ZONA_NOM from ZONAS where ZONA_ID = '001'").text());
}

TEST_F(Sellers, ACollectorHasHisOwnCommissions)
{
    open("Tfcobrador");
    press("Insert");
    fill({"50", "Rosa"});
    press("F8");
    fill({"0", "30", "1"});
    press("F2", 2);
    EXPECT_EQ(value("select COBR_NOM || COBR_ESTADO || CMCB_ITEM || CMCB_PORC from COBRADORES join COMISION_COBRO using (COBR_COD) "
                    "where COBR_COD = 50").text(), "RosaS11.00");
    EXPECT_TRUE(Desk::the->forms().isEmpty());
}

TEST_F(Sellers, WhereTheyCollectTooTheDatabaseKeepsTheCollectors)
{
    execute("insert into VENDEDORES (VEND_COD, VEND_NOMBRE) values (49, 'Iván')");
    unify();
    newSeller("50");
    press("F2");
    EXPECT_EQ(value("select list(COBR_COD || COBR_NOM) from COBRADORES where COBR_COD > 8").text(), "49Iván,50Marta");

    Form &f = open("Tfcobrador");
    press("Right"); type("Otro"); press("Insert"); press("Ctrl+Del"); press("F2");
    EXPECT_EQ(Desk::the->forms(), QList<Form *>{&f});
    press("F8");
    press("Esc", 2);
    EXPECT_TRUE(Desk::the->forms().isEmpty());

    execute("delete from VENDEDORES where VEND_COD = 50");
    EXPECT_EQ(value("select count(*) from COBRADORES where COBR_COD = 50"), Value(0));
}
