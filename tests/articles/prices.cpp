// What an article cost in a list, as a table and as a line.
#include "printing/chart.h"
#include "services/dmart.h"
#include "shell/handoff.h"
#include "support/company.h"
#include "support/keyboard.h"
#include <QContextMenuEvent>
#include <QMenu>
#include <QTimer>

struct PriceHistory : Company {
    PriceHistory() { showDesk(); }
    ~PriceHistory() override { closeForms(); }
    const int year = QDate::currentDate().year();
};

static ChartView *chart(Form &f)
{
    for (QWidget *w : f.findChildren<QWidget *>())
        if (auto c = dynamic_cast<ChartView *>(w); c && c->isVisible()) return c;
    return nullptr;
}

static void choose(QWidget &of, const QString &entry)     // from its pop-up menu
{
    QTimer::singleShot(0, &of, [&] {
        QWidget *menu = QApplication::activePopupWidget();
        for (QAction *a : menu->actions()) if (a->text() == entry) a->trigger();
        menu->close();
    });
    QContextMenuEvent e(QContextMenuEvent::Keyboard, QPoint(5, 5), of.mapToGlobal(QPoint(5, 5)));
    QApplication::sendEvent(&of, &e);
    of.window()->activateWindow();                        // as a desktop does
    settle();
}

TEST_F(PriceHistory, EveryOtherPriceIsKeptAndShown)
{
    execute("delete from CAMBIA_PRECIOS");
    for (const char *price : {"PRAR_FIJO", "2600", "2750.5", "2600"})
        execute(QString("update PRECIOS_ARTICULO set PRAR_FIJO = %1 where ARTI_COD = '000001' and LIPR_COD = 1")
                    .arg(price));
    execute("update CAMBIA_PRECIOS set CAPR_FECHA = dateadd(-3 year to CAPR_FECHA) where CAPR_PRECIO = 2750.5");

    Form::give(handoff.articulo_existencia, "000001");
    Form::give(fdmArt.codigo_lista, "1");
    Form &f = open("Tfhistprecios");
    EXPECT_EQ(handoff.articulo_existencia, "");
    EXPECT_EQ(grid(f, "CHistorico").data().count(), 2);
    ::enter(f, "DESDE", "20000101");
    EXPECT_EQ(grid(f, "CHistorico").data().count(), 3);
    EXPECT_EQ(cell(f, "CHistorico", 0, "CAPR_PRECIO"), "2,750.50");
    EXPECT_FALSE(chart(f));

    press("F5");
    ASSERT_TRUE(chart(f));
    choose(*chart(f), "Imprimir");
    EXPECT_EQ(printed(), QStringList("Laser bodega/Arroz blanco Tominé x 500 g, en miles (1)"));
    press("F5");
    EXPECT_FALSE(chart(f));
}
