// What sellers and zones are to sell, and how far they have come.
#include "services/dmfact.h"
#include "support/company.h"
#include "support/keyboard.h"
#include <QScrollBar>
#include <QTableView>

struct Budgets : Company {
    Budgets() { showDesk(); }
    ~Budgets() override { closeForms(); }
    const QDate today = QDate::currentDate(), first{today.year(), today.month(), 1}, last = first.addMonths(1).addDays(-1);
    const QString period = "'" + first.toString(Qt::ISODate) + "', '" + last.toString(Qt::ISODate) + "', '" + today.toString(Qt::ISODate) + "'";
    Amount sold(const QString &where = "1 = 1")
    {
        return value("select sum(NETO) from SOLD_LINES where FECHA between ? and ? and " + where, {first, today}).amount();
    }
};

TEST_F(Budgets, AMonthIsCopiedAndStoredWithTheSave)
{
    const QString sum = "select sum(PRVE_VENTA) from PRESUPUESTO_VENTAS where PRVE_ANO = ? and PRVE_MES = ?";
    execute("update PRESUPUESTO_VENTAS set PRVE_VENTA = 7 where PRVE_MES = 1");
    const Amount before = value(sum, {today.year(), today.month()}).amount(), january = value(sum, {today.year(), 1}).amount();
    open("Tfnvopresup");
    press("F5");
    expect("Se borrará el presupuesto previamente digitado para este mes. Continuar?", Answer::Yes);
    press("F2");
    EXPECT_EQ(value(sum, {today.year(), today.month()}).amount(), before);
    press("F2");
    EXPECT_EQ(value(sum, {today.year(), today.month()}).amount(), january);
}

TEST_F(Budgets, GoalsAreTypedSellerBySellerAndMonthByMonth)
{
    Form &f = open("Tfnvopresup");
    const auto shown = [&] { return f.findChild<FieldWidget *>("MES")->field.value(); };
    press("Alt+Right", 3);
    const Value month = shown();
    go(f, "CPresup");
    fill({"1", "5000000", "4000000", "2", "6000000", "4500000"});
    expect("El vendedor 9999 está inactivo o no existe.");
    fill({"9999", "2", "7"});                             // him, a second time
    press("Alt+Right");
    fill({"3", "8"});
    expect("Ya existe el registro en la tabla Presupuesto");
    press("F2");
    EXPECT_EQ(shown(), month) << "where it is to be corrected";
    press("Ctrl+Delete");
    press("F2");
    EXPECT_EQ(value("select list(VEND_COD || ' ' || PRVE_VENTA) from (select * from PRESUPUESTO_VENTAS "
                    "where PRVE_ANO * 12 + PRVE_MES > ? order by PRVE_ANO, PRVE_MES, VEND_COD)", {today.year() * 12 + today.month()}).text(),
        "1 5000000.00,2 6000000.00,3 8.00");
}

TEST_F(Budgets, OneIsSuggestedFromTheSalesOfTheMonthBeforeAndStoredWhenItIsAccepted)
{
    Form &f = open("Tfnvopresupvtazona");
    ::enter(f, "PRVE_CRECE", "10");
    press("F5");
    const int zones = grid(f, "CZonas").data().count();
    EXPECT_GT(zones, 1);
    EXPECT_EQ(value("select count(*) from PRESUPUESTO_VENTA").integer(), 0);
    press("F8");
    EXPECT_EQ(grid(f, "CArticulos").findChild<QTableView *>()->horizontalScrollBar()->maximum(), 0) << "the goals are in sight";
    press("Esc");
    press("F2");
    EXPECT_EQ(value("select count(*) from PRESUPUESTO_VENTA_ZONA").integer(), zones);
    EXPECT_EQ(value("select sum(PRVZ_META) from PRESUPUESTO_VENTA_ZONA").amount(), value("select sum(PRVA_META) from PRESUPUESTO_VENTA_ARTICULO").amount());
}

TEST_F(Budgets, WhateverIsChosenTheRowsAddUpToWhatWasSold)
{
    execute("insert into PRESUPUESTO_VENTA (PRVE_ID, PRVE_FECINI, PRVE_FECFIN, PRVE_CANAL, PRVE_AGENCIA) values (1, ?, ?, 0, 1)", {first, last});
    execute("insert into PRESUPUESTO_VENTA_ZONA (PRVE_ID, PRVZ_ITEM, PRVZ_AGENCIA, PRVZ_DISTRITO, PRVZ_ZONA, PRVZ_META, PRVZ_CANAL) "
            "select 1, row_number() over (order by ZONA_ID, SUBZ_COD), 1, ZONA_ID, SUBZ_COD, 1000000, 0 from SUBZONA");
    for (const auto &[channel, agency] : {std::pair{0, 0}, {0, 1}, {1, 0}, {2, 1}}) {
        const QString of = QString("(%2 = 0 or AGENCIA = %2) and (%1 = 0 or CANAL = %1)").arg(channel).arg(agency);
        EXPECT_EQ(value(QString("select sum(VENTAS) from PRESUPUESTOV_MES(%1, %2, %3)").arg(period).arg(channel).arg(agency)).amount(), sold(of)) << of.toStdString();
        EXPECT_EQ(value(QString("select count(*) from PRESUPUESTOV_MES(%1, %2, %3) P left join PRESUPUESTO_ARTICULO_MES(%1, P.CODCANAL, P.AGENCIA, P.CODZONA, "
                                "P.CODSUBZONA) A on true group by P.AGENCIA, P.CODCANAL, P.CODZONA, P.CODSUBZONA, P.VENTAS having coalesce(sum(A.VENTAS), 0) <> P.VENTAS")
                            .arg(period).arg(channel).arg(agency)).integer(), 0) << of.toStdString();
    }
    Form &f = open("Tfpresupuesto");
    press("F2");
    EXPECT_GT(grid(f, "CPresup").data().count(), 3);
    press("F9");
    EXPECT_GT(grid(f, "CArticulos").data().count(), 0);
}
