// What sellers are to sell, suggested from what they sold, and compared with it.
#include "services/dmter.h"
#include "support/company.h"
#include "support/keyboard.h"

struct Goals : Company {
    Goals()
    {
        showDesk();
        fdmter.vendedor_abrir = "8";
        set("CONTABILIDAD", "GENERAL", "FECHA DE BLOQUEO", "20150101");
        execute("update FACTURAS set VEND_COD = 7 where VEND_COD = 8");
        execute("update DEVOLUCIONES_VENTAS set VEND_COD = 7 where VEND_COD = 8");
    }
    ~Goals() override { closeForms(); }
    // an invoice of this value, and some VAT
    void sold(QDate day, int value)
    {
        const Value id = this->value("select min(FACT_ID) from FACTURAS where VEND_COD <> 8 and FACT_ANULADO = 'N'");
        execute("update FACTURAS_DETALLE set FADE_CONSUMO = 0, FADE_INALCM = 0 where FACT_ID = ?", {id});
        execute("update FACTURAS set VEND_COD = 8, FACT_FECHA = ?, FACT_TOTAL = ?, FACT_IVAMONTO = 19, FACT_DEC2799 = 0 "
                "where FACT_ID = ?", {day, value + 19, id});
        execute("execute procedure SHARE_FOOT(31, ?)", {id});
    }
    QString goals()
    {
        return value("select list(extract(month from VEME_FECHA) || '/' || extract(day from VEME_FECHA) || ' ' || VEME_META "
                     "|| ' ' || coalesce(VEME_COMIPOR, 0)) from VENDEDOR_META where VEND_ID = 8").text();
    }
    const QDate month{QDate::currentDate().year(), QDate::currentDate().month(), 1};
};

TEST_F(Goals, AreSuggestedFromPastSales)
{
    execute("delete from VENDEDOR_META where VEND_ID = 8");
    execute("delete from COMISIONES where VEND_COD = 8");
    execute("insert into COMISIONES (VEND_COD, COMI_ID, COMI_PORC) values (8, 2, 5)");
    execute("insert into COMISIONES (VEND_COD, COMI_ID, COMI_PORC) values (8, 1, 2.5)");
    sold(month.addMonths(-1).addDays(4), 1000);
    sold(month.addMonths(-1).addDays(4), 500);
    sold(month.addMonths(-2), 3000);
    sold(month.addYears(-1).addDays(9), 700);
    const QString m = QString::number(month.month());

    Form &f = open("Tfmetasventas");
    press("F6");
    press("F2");                                          // the month before, as it was
    press("F6");
    ::enter(f, "CRECIMIENTO", "10");
    press("F2");                                          // once more: the same days
    press("F6");
    ::enter(f, "CRECIMIENTO", "");
    press("F2");
    EXPECT_EQ(cell(f, "CMetas", 0, "VEME_META"), "1,500.00") << "nothing typed is no growth";
    press("F6");
    ::enter(f, "CRECIMIENTO", "10");
    press("F2");
    press("F2");
    EXPECT_EQ(goals(), m + "/5 1650.00 2.5000");
    EXPECT_TRUE(Desk::the->forms().isEmpty());

    const std::pair<const char *, const char *> bases[] = {{"T", "1 1000.00,5 500.00"}, {"A", "10 700.00"}};
    for (auto &[base, days] : bases)
        EXPECT_EQ(value("select list(extract(day from FECHA) || ' ' || VENTAS) from SUGIERE_METAS_VENTAS(8, ?, ?, ?, 0)",
                      {month, month.addMonths(1).addDays(-1), base}).text(), days) << base;
}

TEST_F(Goals, AShorterMonthHasAllTheSalesOfALongerOne)
{
    sold(QDate(2015, 1, 28), 100);
    sold(QDate(2015, 1, 31), 200);
    const char *february = "select list(FECHA || ' ' || VENTAS) from SUGIERE_METAS_VENTAS(8, '2015/02/01', '2015/02/28', 'M', 0)";
    EXPECT_EQ(value(february).text(), "2015-02-28 300.00");
}

TEST_F(Goals, TypedOnesAreNotLostWithTheMonth)
{
    execute("delete from VENDEDOR_META where VEND_ID = 8");
    Form &f = open("Tfmetasventas");
    fill({"2015/1/31", "900"});
    QPushButton *before = f.findChildren<QPushButton *>()[0];
    ASSERT_EQ(before->toolTip(), "Mes anterior");
    expect("Si sale ahora perderá los datos no grabados, continuar?", Answer::No);
    before->click();
    settle();
    press("F2");
    EXPECT_EQ(goals().left(11), "1/31 900.00");

    Form &again = open("Tfmetasventas");
    const auto months = (month.year() - 2015) * 12 + month.month() - 1;
    for (int i = 0; i < months; ++i) again.findChildren<QPushButton *>()[0]->click();
    EXPECT_EQ(cell(again, "CMetas", 0, "VEME_META"), "900.00");
}

TEST_F(Goals, AreComparedWithTheSalesUntilTheNextOne)
{
    execute("delete from VENDEDOR_META where VEND_ID = 8");
    execute("insert into VENDEDOR_META (VEND_ID, VEME_FECHA, VEME_META) values (8, '2015/03/01', 1000)");
    execute("insert into VENDEDOR_META (VEND_ID, VEME_FECHA, VEME_META) values (8, '2015/03/10', 50)");
    sold(QDate(2015, 3, 9), 400);
    sold(QDate(2015, 3, 10), 60);
    sold(QDate(2015, 4, 1), 9000);
    EXPECT_EQ(value("select list(NOMVEND || ' ' || META || ' ' || VENTAS) "
                    "from REP_METAS_VENTAS('0', '999999', '2015/03/01', '2015/04/30', 0)").text(),
        "Hernando Caballero 1000.00 400.00,Hernando Caballero 50.00 60.00");

    Form &f = open("Tfrngmetaventas");
    ::enter(f, "VEME_FECHA_DESDE", "2015/03/01");
    inDialogs({[] { press("Return"); }}, [] { press("F2"); });
    EXPECT_EQ(printed().size(), 1);
    EXPECT_TRUE(Desk::the->forms().isEmpty());
}

TEST_F(Goals, CountInvoicesLessReturnsBeforeTaxes)
{
    sold(QDate(2015, 1, 5), 9000000);
    const char *january = "select VENTAS from SUGIERE_METAS_VENTAS(8, '2015/02/01', '2015/02/28', 'M', 0)";
    EXPECT_EQ(value(january).amount(), 9000000);
    execute("update FACTURAS set FACT_EXTRA = 500, FACT_TOTAL = FACT_TOTAL + 500 where VEND_COD = 8");
    execute("execute procedure SHARE_FOOT(31, (select FACT_ID from FACTURAS where VEND_COD = 8))");
    const Value back = value("select max(DEVT_ID) from DEVOLUCIONES_VENTAS where DEVT_ANULADO = 'N'");
    execute("update DEVOLUCIONES_VENTAS set VEND_COD = 8, DEVT_FECHA = '2015/01/05', DEVT_REMID = 1 where DEVT_ID = ?", {back});
    EXPECT_EQ(value(january).amount(), 9000000) << "neither the extra value nor a delivery note that came back";
    execute("update DEVOLUCIONES_VENTAS set DEVT_REMID = 0 where DEVT_ID = ?", {back});
    EXPECT_EQ(value(january).amount(), 9000000 - value("select DEVT_TOTAL - DEVT_IVAMONTO - (select sum(DVDE_CONSUMO) from DEVOLUCIONES_VENTAS_DETALLE D "
                                                       "where D.DEVT_ID = R.DEVT_ID) from DEVOLUCIONES_VENTAS R where DEVT_ID = ?", {back}).amount());
}
