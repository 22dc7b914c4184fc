// Raffles as they are planned, and the ballots that their purchases gave.
#include "services/dmcrm.h"
#include "services/dmfact.h"
#include "support/company.h"
#include "support/keyboard.h"

struct Raffles : Company {
    Raffles() { showDesk(); }
    ~Raffles() override { closeForms(); }
};

TEST_F(Raffles, OneIsPlannedFoundByItsDateAndGivesBallots)
{
    set("FACTURACION", "FACTURAS", "GENERAR BOLETAS DE SORTEO POR COMPRAS", "SI");
    fdmfact.sorteo_elegido = "0";
    Form &f = open("Tfnvosorteo");
    const QString today = QDate::currentDate().toString("yyyy/MM/dd");
    for (const auto &[field, text] : {std::pair{"SORC_ID", QString("7")}, {"SORC_PREMIO", "Moto"}, {"SORC_FECINI", "2020/01/01"},
             {"SORC_FECFIN", today}, {"SORC_FECHA", "2027/03/01"}})
        ::enter(f, field, text);
    press("F2");

    Form &list = open("Tfsorteos");
    press("Shift+F12");
    type("2027/03");
    press("Return");
    ASSERT_EQ(grid(list, "CSorteos").data().count(), 1);

    // without a prefix of their own the ballots are numbered like those of any other
    for (const char *invoice : {"select min(FACT_ID) from FACTURAS where FACT_ID > 0 and FACT_ANULADO = 'N'",
             "select max(FACT_ID) from FACTURAS where FACT_ANULADO = 'N'"})
        execute("execute procedure ASIGNE_BOLETAS(?)", {value(invoice)});
    press("F8");
    Form *ballots = Desk::the->current();
    EXPECT_EQ(grid(*ballots, "CBoletas").data().count(), 2);

    // whoever buys without a NIT is found by his name alone
    const Value cash = value("select max(FACT_ID) from FACTURAS where TERC_NIT = '222222222222' and FACT_ANULADO = 'N' and FACT_ID > 0");
    execute("delete from SORTEO_FACTURA where FACT_ID = ?", {cash});
    execute("update FACTURAS set FACT_NOMCLIENTE = 'Ana Ruiz' where FACT_ID = ?", {cash});
    execute("execute procedure ASIGNE_BOLETAS(?)", {cash});
    EXPECT_EQ(value("select SORT_NOMBRE || coalesce(SORT_DIR, '') || coalesce(SORT_TEL, '') from SORTEO_FACTURA where FACT_ID = ?", {cash}).text(), "Ana Ruiz");
}

TEST_F(Raffles, WhatAnAgencySoldInAMonthIsTypedByHand)
{
    open("Tfhistoventas");
    press("Insert");
    fill({"2025", "11", "Medell", "1250000.50"});
    press("F2");
    EXPECT_EQ(value("select HIVE_ANO || ' ' || HIVE_MES || ' ' || SUCU_ID || ' ' || HIVE_VENTA from HISTORICO_VENTAS").text(), "2025 11 2 1250000.50");
}

TEST_F(Raffles, BallotsPrintWithoutAPrefixOfTheirOwn)
{
    set("FACTURACION", "FACTURAS", "GENERAR BOLETAS DE SORTEO POR COMPRAS", "SI");
    execute("insert into SORTEOS_CONFIGURACION (SORC_ID, SORC_PREMIO, SORC_FECINI, SORC_FECFIN) values (7, 'Moto', '2020-01-01', '2099-01-01')");
    fdmfact.factura_imprimir = value("select max(FACT_ID) from FACTURAS where FACT_ANULADO = 'N'").text();
    execute("execute procedure ASIGNE_BOLETAS(?)", {fdmfact.factura_imprimir});
    exec("Tfimprfactura", {[] { press("F2"); }});
    EXPECT_EQ(printed().filter("Sorteo").size(), 1);
}
