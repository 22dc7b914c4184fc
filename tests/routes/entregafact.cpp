// Three sales leave with a deliverer, while others come in.
#include "support/company.h"
#include "support/keyboard.h"

struct Deliveries : Company {
    Deliveries() { showDesk(); }
    ~Deliveries() override { closeForms(); }
    QString left(const char *who = "2")
    {
        return value(QString("select list(TIDO_COD || ':' || ENDO_IDDOC, ' ') from (select * from ENTREGA_DOCUMENTOS where ENDO_ENCARGADO = %1 and "
                             "ENDO_HORAE is not null order by ENDO_IDDOC)").arg(who)).text();
    }
};

TEST_F(Deliveries, OnlyWhatWasMarkedLeavesAlsoWhenNewSalesComeIn)
{
    const auto ids = fdm.Quorvan.select("select first 4 FACT_ID from FACTURAS where FACT_ID > 0 and FACT_ANULADO = 'N' order by FACT_ID desc");
    execute("update FACTURAS set FACT_FECHA = dateadd(-9 day to FACT_FECHA) where FACT_FECHA >= current_date - 1");
    for (size_t i = 0; i < 3; ++i) execute("update FACTURAS set FACT_FECHA = current_date where FACT_ID = ?", {ids[i][0]});
    Form &f = open("Tfentregafact");
    GridView &list = grid(f, "CFacturas");
    ASSERT_EQ(list.data().count(), 3);
    go(f, "CFacturas");
    press("Ctrl+Space");
    press("Down");
    press("Ctrl+Space");
    execute("update FACTURAS set FACT_FECHA = current_date - 1 where FACT_ID = ?", {ids[3][0]});
    execute("insert into ENTREGA_DOCUMENTOS (TIDO_COD, ENDO_IDDOC, ENDO_ENCARGADO, ENDO_FECHAA, ENDO_HORAA) values (31, ?, 1, current_date, current_time)", {ids[3][0]});
    press("F11");
    ASSERT_EQ(list.data().count(), 4);
    press("F2");
    type("Edwin");
    press("F2");
    press("F8");
    type("Edwin");
    press("F8");
    EXPECT_EQ(left().count(':'), 2);
    EXPECT_EQ(left("1"), "");
    EXPECT_FALSE(value("select ENTG_HORAE from ENTREGADORES where ENTG_ID = 2").isNull());
    EXPECT_EQ(list.data().count(), 2);
}

TEST_F(Deliveries, TwoDispatchersDontTakeFromEachOther)
{
    execute("update FACTURAS set FACT_FECHA = dateadd(-9 day to FACT_FECHA) where FACT_FECHA >= current_date - 1");
    execute("update FACTURAS set FACT_FECHA = current_date where FACT_ID in (select first 2 FACT_ID from FACTURAS where UNLOADABLE(FACT_ID) is null order by FACT_ID desc)");
    Form &f = open("Tfentregafact");
    GridView &list = grid(f, "CFacturas");
    const auto give = [](const char *who) {
        press("Ctrl+Space");
        press("F2");
        type(who);
        press("F2");
    };
    const auto holds = [&](int row) { return list.data()["ENCARGADO"].at(row).text(); };
    give("Edwin");
    press("Down");
    give("Kevin");
    EXPECT_EQ(holds(0), "Edwin Fajardo") << "was marked for him alone";

    press("F2");
    type("Edwin");
    execute("update ENTREGA_DOCUMENTOS set ENDO_FECHAE = current_date, ENDO_HORAE = current_time where ENDO_ENCARGADO = 3");      // somebody else
    const Row gone = fdm.Quorvan.row("select 'La factura ' || PREF || NUMERO from ENTREGAS_VENTAS(current_date, current_date) where HORAENT is not null");
    expect("Se presento el siguiente error: " + gone[0].text() + " ya salió con Kevin Andrés Sierra.");
    press("F2");
    press("Esc");
    press("F11");
    EXPECT_EQ(list.data().count(), 1);

    press("F8");
    execute("update ENTREGA_DOCUMENTOS set ENDO_FECHAE = current_date, ENDO_HORAE = current_time");
    expect("No se encontró el documento a entregar.");
    press("F8");
    EXPECT_TRUE(value("select ENTG_HORAE from ENTREGADORES where ENTG_ID = 2").isNull());
    press("Esc");

    press("F2");
    type("Edwin");
    execute("update ENTREGADORES set ENTG_HORAE = current_time where ENTG_ID = 2");
    expect("El encargado ya salió.");
    press("F2");
    press("Esc");
}

TEST_F(Deliveries, WhatATruckTookMeanwhileStaysOnIt)
{
    execute("update FACTURAS set FACT_FECHA = dateadd(-9 day to FACT_FECHA) where FACT_FECHA >= current_date - 1");
    const Row sale = fdm.Quorvan.row("select first 1 FACT_ID, PREF_PRE || FACT_NUMERO from FACTURAS where UNLOADABLE(FACT_ID) is null order by FACT_ID desc");
    execute("update FACTURAS set FACT_FECHA = current_date where FACT_ID = ?", {sale[0]});
    Form &f = open("Tfentregafact");
    execute("insert into RUTERO (RUTE_ID, PREF_PRE, RUTE_NUMERO) values (9, 'TM', '000009')");
    execute("insert into RUTERO_DETALLE (RUTE_ID, RUTD_ITEM, RUTD_FACTID) values (9, 1, ?)", {sale[0]});
    press("F2");
    type("Edwin");
    expect("Se presento el siguiente error: La factura " + sale[1].text() + " ya está en el rutero TM000009.");
    press("F2");
    press("Esc");
    press("F11");
    EXPECT_TRUE(grid(f, "CFacturas").data().isEmpty());
}
