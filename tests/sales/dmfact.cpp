// The sales documents' data module: a customer's discount and dates that are closed.
#include "services/dmfact.h"
#include "support/company.h"

struct SalesModule : Company {
    SalesModule()
    {
        execute("update CLIENTES set CLIE_DSCTO = null");
        execute(
            "insert into DESCUENTOS (DCTO_ID, DCTO_PORCG, DCTO_GRUPO, DCTO_MARCA, DCTO_ZONA, DCTO_CANAL, DCTO_ARTINI, DCTO_ARTFIN) "
            "values (99, 5, 'S', 'N', 'N', 'N', '100', '200')");
        execute("update CLIENTES set CLIE_DSCTO = 99 where TERC_NIT = ?", {nit});
        execute("insert into ARTICULO (ARTI_COD, ARTI_DES, ARTI_UNIDAD, FAIN_COD, GRIN_COD) "
                "select '1000', 'Prueba', 'UND', FAIN_COD, GRIN_COD from GRUPO_INVENTARIO order by 1 rows 1");
        execute("update GRUPO_INVENTARIO set GRIN_DSCTO = 7");
        execute("update GRUPO_INVENTARIO set GRIN_DSCTO = 2 "
                "where FAIN_COD || GRIN_COD = (select FAIN_COD || GRIN_COD from ARTICULO where ARTI_COD = '1000')");
    }
    QString lock(int days)
    {
        execute("update SUCURSALES set SUCU_CIERREADM = ? where SUCU_ID = 1", {today.addDays(days)});
        return Value(today.addDays(days)).text();
    }
    const QString nit = value("select first 1 TERC_NIT from CLIENTES order by 1").text();
    const QDate today = QDate::currentDate();
};

TEST_F(SalesModule, DiscountsOfASchemeAreAddedUp)
{
    EXPECT_EQ(fdmfact.descuento_cliente(nit, "01", "1000"), 7)
        << "the group's own, not that of its namesake in another family";
    EXPECT_EQ(fdmfact.descuento_cliente(nit, "01", "30"), 0) << "codes are compared as text";
    EXPECT_EQ(fdmfact.descuento_cliente("222222222222", "01", "1000"), 0) << "no scheme";
    execute(
        "update DESCUENTOS set DCTO_GRUPO = 'N', DCTO_ZONA = 'S', DCTO_MARCA = 'S', DCTO_CANAL = 'S' where DCTO_ID = 99");
    execute("update SUBZONA set SUBZ_DTO = 1.5");
    execute("update SUBCANAL set SUBC_DSCTO = 3");
    EXPECT_EQ(fdmfact.descuento_cliente(nit, "01", "1000"), Amount("9.5")) << "5, its zone's 1.5 and its channel's 3";
}

TEST_F(SalesModule, ClosedDatesAreRefusedAndTodayMovesOn)
{
    DataSet document{"document"};
    Field &date = document.memory("FECHA", Kind::Date);
    document.open();
    const auto accepts = [&](int days) { date = today.addDays(days); return fdmfact.valide_fecha_fac(date, 31, "FB"); };
    EXPECT_TRUE(accepts(-400)) << "nothing is closed";
    expect("La sucursal esta bloqueada a: " + lock(-1));
    EXPECT_FALSE(accepts(-1));
    EXPECT_TRUE(accepts(0));
    for (int day : {0, 1}) {
        expect("La sucursal esta bloqueada a: " + lock(1));
        EXPECT_EQ(accepts(day), day == 0);
        EXPECT_EQ(date.date(), today.addDays(day == 0 ? 2 : 1));
    }
    execute("update PREFIJOS set SUCU_ID = 0 where PREF_PRE = 'FB'");
    EXPECT_TRUE(accepts(0)) << "it belongs to all agencies, and the user to none";
    execute("update USUARIOS set SUCU_ID = 1");
    expect("La sucursal esta bloqueada a: " + lock(1));
    EXPECT_FALSE(accepts(1));
}

TEST_F(SalesModule, AKeyIsGivenOnce)
{
    const auto key = fdmfact.SCambieidfact().integer();
    EXPECT_GT(key, value("select max(FACT_ID) from FACTURAS").integer());
    EXPECT_EQ(fdmfact.SCambieidfact().integer(), key + 1);
}
