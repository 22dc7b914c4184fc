// Several agencies under one roof: each sells, keeps and delivers what is its own.
#include "support/clerk.h"

struct Agencies : Clerk {};                               // CAJERO works in Bogotá, VENDEDOR2 in Medellín

// One authorisation for the whole company: the prefix says no longer where something was sold.
TEST_F(Agencies, OnAPrefixOfAllEachSaleStandsOnTheCentreOfItsAgency)
{
    execute("update PREFIJOS set SUCU_ID = 0, PREF_SUBC = null where PREF_PRE = 'FB'");
    execute("update PREFIJOS set PREF_ACTIVO = 'N' where TIDO_COD = 31 and PREF_PRE <> 'FB'");
    for (const auto &[user, subcentre] : {std::pair("CAJERO", "0001"), {"VENDEDOR2", "0002"}}) {
        enter(user);
        EXPECT_EQ(value("select list(distinct CNDE_SUBC) from CONTABILIZACION join CONTABILIZACION_DET using (CNTB_ID) where CNTB_TIPOREF = 31 and CNTB_IDREF = ?",
            {make(Factura, "000002", "3")["ID"]}), subcentre) << user;
    }
}

// Bogotá's order is invoiced in Medellín, where all that there is has been promised to somebody else.
TEST_F(Agencies, WhatIsPromisedHereIsNotSoldWithAnOrderThatReservedElsewhere)
{
    set("INVENTARIO", "EXISTENCIAS", "ACCION A TOMAR SI LA EXISTENCIA ESTA RESERVADA", "PROHIBIR");
    execute("update CLIENTES set CLIE_CUPO = 900000000");
    enter("CAJERO");
    const Row ordered = make(Pedido, "000002", "7");
    execute("update PEDIDOS set PEDI_APROBADO = 'S'");
    enter("VENDEDOR2");
    make(Pedido, "000002", value("select EXISTENCIA from EXISTENCIAS_UNIDAD_BOD('000002', current_date, '', '03')").text(), "900890123");
    ::enter(start(Factura), "FACT_PEDIDO", ordered["DOCUMENTO"].text());
    store(Factura);
    EXPECT_EQ(value("select count(*) from EXISTENCIAS_UNIDAD('000002', current_date, '') where EXISTENCIA < RESERVADO"), 0);
}

TEST_F(Agencies, WhoTakesForgottenReceiptsSeesTheSalesOfHisAgency)
{
    execute("update ACCESO_USUARIO set ACUS_SI = 'S' where USER_COD = 'VENDEDOR2' and ACUS_MODULO = 'CAJA'");
    enter("VENDEDOR2");
    Form &f = open("Tfcontadosinrdc");
    grid(f, "CSinrdc").data().eachRow([&] { EXPECT_EQ(grid(f, "CSinrdc").data()["PREF"], "FM"); });
}

// Bogotá sells to a customer in Medellín's district: the goods lie in Bogotá.
TEST_F(Agencies, ATruckIsLoadedWithTheInvoicesOfItsAgency)
{
    set("FACTURACION", "RUTERO", "TRAER AUTOMATICAMENTE FACTURAS DEL DISTRITO ASIGNADO", "SI");
    execute("update CLIENTES set CLIE_CUPO = 900000000");
    enter("CAJERO");
    const Row sold = make(Factura, "000002", "3", "900890123");
    execute("update ACCESO_USUARIO set ACUS_SI = 'S' where USER_COD = 'VENDEDOR2'");
    enter("VENDEDOR2");
    Form &f = open("Tfruteros");
    ::enter(f, "RUTE_ZONA", "004");
    ::enter(f, "RUTE_CANAL", value("select CLIE_CANAL from CLIENTES where TERC_NIT = '900890123'").text());
    press("Alt+T");
    grid(f, "CRuterodet").data().eachRow([&] { EXPECT_NE(grid(f, "CRuterodet").data()["RUTD_FACTID"], sold["ID"]); });
}

// Head office invoices what Medellín has ordered: from there, and with its numbers.
TEST_F(Agencies, AnOrderIsInvoicedByDefaultWhereItsGoodsAre)
{
    execute("update CLIENTES set CLIE_CUPO = 900000000");
    execute("update PEDIDOS set PEDI_APROBADO = 'S', PEDI_ENTREGA = iif(PREF_PRE = 'PM', current_date, PEDI_FECHA - 9)");
    const auto expectThere = [] {
        Form *f = Form::find("Tffactventa");
        ASSERT_TRUE(f);
        EXPECT_EQ(field(*f, "PREF_PRE"), "FM");
        EXPECT_FALSE(lines(*f).isEmpty());
        lines(*f).eachRow([&] { EXPECT_EQ(lines(*f)["BODE_COD"], "03"); });
        leave();
    };
    Form &search = open("Tfbuscpedido");
    DataSet &orders = grid(search, "CBusccomp").data();
    orders.locate(orders["PREF_PRE"], "PM");
    press("F7", 2);
    expectThere();

    Form &truck = open("Tfprecargue");
    field(truck, "AGENCIA") = 2;
    field(truck, "CANAL") = value("select first 1 CLIE_CANAL from PEDIDOS join CLIENTES using (TERC_NIT) where PREF_PRE = 'PM'");
    press("F7"); press("F2");
    expectThere();
}
