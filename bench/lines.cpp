// What a line of a document asks about its article, on a large company.
#include "services/dmart.h"
#include "shell/dm.h"
#include "support/support.h"
#include <QElapsedTimer>

TEST(Bench, Lines)
{
    const QString root = qEnvironmentVariable("LARGE_COMPANY");
    if (root.isEmpty()) GTEST_SKIP() << "LARGE_COMPANY names a folder made by company/create --size large";
    fdm.Quorvan.open({.path = root + "/datos/001/quorvan.fdb"});
    fdm.cargue_configuracion();
    QStringList codes;                                    // those that sell most, and the others
    for (const char *order : {"count(*) desc", "count(*)"})
        for (const Row &r :
            fdm.Quorvan.select(
                QString(
                    "select first 500 ARTI_COD from MOVIMIENTO_ARTICULO where BODE_COD = '01' group by ARTI_COD order by ") +
                order))
            codes << r[0].text();

    const auto measure = [&](const char *what, auto ask) {
        qint64 sum = 0, worst = 0;
        for (const QString &code : codes) {
            const ArticleLine line{.article = code,
                .unit = "UNIDAD",
                .warehouse = "01",
                .quantity = 1,
                .list = 1,
                .date = QDate::currentDate(),
                .type = 31,
                .prefix = "FB",
                .pointOfSale = 1,
                .withVat = true};
            QElapsedTimer t;
            t.start();
            ask(line);
            const qint64 ns = t.nsecsElapsed();
            sum += ns;
            worst = std::max(worst, ns);
        }
        printf("%-12s %6.2f ms, worst %6.2f ms\n", what, double(sum) / double(codes.size()) / 1e6, double(worst) / 1e6);
    };
    for (int twice = 0; twice < 2; ++twice) {
        measure("article", [](const ArticleLine &l) { fdmArt.valide_articulov(l.article); });
        measure("units", [](const ArticleLine &l) { fdmArt.valide_unidad(l.article, l.unit); });
        measure("taxes", [](const ArticleLine &l) { fdmArt.imptos_articulov(l); });
        measure("price", [](const ArticleLine &l) { fdmArt.precio_articulo(l); });
        measure("least price", [](const ArticleLine &l) { fdmArt.precio_minimov(l); });
        measure("stock", [](ArticleLine l) { l.quantity = -1000000; fdmArt.existencia_insuficiente(l, true); });
        measure("profit", [](const ArticleLine &l) { fdmArt.utilidad_doc(l, 1000); });
        measure("weight", [](const ArticleLine &l) { fdmArt.peso_y_volumen(l); });
    }
}
