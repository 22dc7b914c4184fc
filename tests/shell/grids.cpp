// Grids as a person fills and reads them, also where a click on a title has sorted the rows.
#include "support/clerk.h"
#include "shell/handoff.h"
#include "toolkit/gridtable.h"
#include <QClipboard>
#include <QTest>

struct Grids : Clerk {
    static GridView &sorted(Form &f, int column)          // by a click on its title
    {
        GridView &g = *f.findChild<GridView *>();
        const QHeaderView *h = g.table()->horizontalHeader();
        QTest::mouseClick(h->viewport(), Qt::LeftButton, {}, QPoint(h->sectionViewportPosition(column) + 20, 6));
        g.setFocus();
        return g;
    }
    QString terms(const char *which)
    {
        return value(QString("select list(X, ', ') from (select TEPA_ID || ' ' || TEPA_NOM X from TERMINOS_PAGO where %1 order by TEPA_ID)").arg(which)).text();
    }
};

TEST_F(Grids, DownBeginsTheNextRowAlsoInASortedList)
{
    GridView &g = sorted(open("Tftermpago"), 1);
    g.data().last();
    press("Down");
    for (const char *term : {"7", "8"}) { type(term); press("Return"); type("Bono"); press("Down"); }
    press("F2");
    EXPECT_EQ(terms("TEPA_ID > 4"), "7 Bono, 8 Bono");
    EXPECT_EQ(terms("TEPA_ID < 5"), "1 Contado, 2 Crédito 15 días, 3 Crédito 30 días, 4 50 % anticipo");
}

TEST_F(Grids, WhatWasRefusedIsCorrectedInItsOwnRowAlsoInASortedList)
{
    GridView &g = sorted(open("Tftermpago"), 1);
    g.data().locate(g.data()["TEPA_ID"], 1);              // "Contado"
    g.go(g.data()["TEPA_NOM"]);
    type("Contado ya"); press("Shift+Backtab");
    type("x"); press("Down");                             // no number, as it is told
    type("9"); press("Return"); press("F2");
    EXPECT_EQ(terms("1 = 1"), "2 Crédito 15 días, 3 Crédito 30 días, 4 50 % anticipo, 9 Contado ya");
}

TEST_F(Grids, EscTakesBackOnlyWhatWasRefused)
{
    Form &f = open("Tftermpago");
    GridView &g = *f.findChild<GridView *>();
    for (const char *key : {"Return", "Down"}) {
        type("x"); press(key);
        EXPECT_TRUE(g.typing()) << key;
        press("Esc");
        ASSERT_TRUE(Form::find("Tftermpago")) << key;
    }
}

TEST_F(Grids, ACellIsCopiedFromTheRowThatIsSeenThere)
{
    Form &f = open("Tfterceros");
    GridView &g = *f.findChild<GridView *>();
    field(f, "FILTROS") = "S";
    settle();
    const Field &column = *g.column();
    const QString wanted = column.at(g.data().fetchAll() - 1).text();
    type(wanted); press("Return");
    press("Ctrl+C");
    EXPECT_EQ(QGuiApplication::clipboard()->text(), wanted);
}

TEST_F(Grids, WhoInsertsALineAndLooksAtItsTotalGoesOnInANewOne)
{
    Form &f = start(Factura);
    line("000001", "1"); line("000002", "1");
    press("Up");
    press("Insert"); type("000021"); press("Return"); type("3");
    press("F12"); press("Return");
    while (lines(f).current() == 1) press("Return");
    line("000008", "1");
    QStringList all;
    lines(f).eachRow([&] { all << lines(f)["ARTI_COD"].text(); });
    EXPECT_EQ(all, QStringList({"000001", "000021", "000002", "000008"}));
}

// What a click does belongs to the rows that were clicked, wherever the cursor was.
TEST_F(Grids, ARowThatIsAddedByTheMouseTakesWhatIsTypedNext)
{
    Form &f = open("TFMarcas");
    const auto brands = [this] { return value("select list(MARC_COD || MARC_NOM) from MARCAS").text(); };
    const QString before = brands();
    grid(f, "CMarcas").setFocus();
    QWidget &details = *grid(f, "CSubmarca").parentWidget();
    for (auto b : details.findChildren<QAbstractButton *>()) if (b->toolTip() == "Insertar") b->click();
    settle();
    type("ZZ"); press("Return"); type("Nueva"); press("F2");
    EXPECT_EQ(brands(), before);
    EXPECT_EQ(value("select SUBM_NOM from SUBMARCA where SUBM_COD = 'ZZ'"), "Nueva");
}

TEST_F(Grids, ABoxIsTickedWhereItStandsOrNowhere)
{
    handoff.articulo_consulta = "000001";
    Form &f = open("Tfunidadarticulo");
    GridView &g = grid(f, "CUnidades");
    press("Insert"); type("BULTO"); press("Return"); type("0"); press("Return");
    const Field &active = g.data()["UNAR_ACTIVA"];
    const int here = g.data().current();
    const QString before = active.text();
    for (int column = 0; column < int(g.columns().size()); ++column)
        if (g.columns()[size_t(column)].field == &active)
            QTest::mouseClick(g.table()->viewport(), Qt::LeftButton, {}, g.table()->visualRect(g.table()->model()->index(here + 1, column)).center());
    settle();
    EXPECT_EQ(asked, QStringList{"No puede dejar el factor de cantidad vacio."});
    EXPECT_EQ(g.data().current(), here);
    EXPECT_EQ(active.text(), before);
}

TEST_F(Grids, WhatIsNoNumberIsSaidToBeNoneEachTimeThatItIsTyped)
{
    GridView &g = *open("Tftermpago").findChild<GridView *>();
    for (int times = 1; times < 3; ++times) {
        g.go(g.data()["TEPA_ID"]);
        type("x"); press("Return"); press("Esc");
        EXPECT_EQ(asked.size(), 2 * times - 1);
        press("Down");
        type("x");
        QTest::mouseClick(g.table()->viewport(), Qt::LeftButton, {}, g.table()->visualRect(g.table()->model()->index(0, 1)).center());
        settle();
        EXPECT_EQ(asked.size(), 2 * times);
    }
}
