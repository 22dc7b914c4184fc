// The analyses of a year's sales in a large company, beside one bare statement that adds up its invoice lines by article.
#include "bare.h"
#include "shell/dm.h"
#include "shell/login.h"
#include "support/company.h"

TEST(Bench, Analyses)
{
    const QString root = qEnvironmentVariable("LARGE_COMPANY");
    if (root.isEmpty()) GTEST_SKIP() << "LARGE_COMPANY names a folder made by company/create --size large";
    fdm.start();
    ASSERT_TRUE(logIn({.user = "SUPERVISOR", .company = "001", .root = root}));
    const auto best = [](const QString &sql) {
        double least = 1e9;
        for (int i = 0; i < 3; ++i) least = std::min(least, time([&] { fdm.Quorvan.select(sql); }));
        return least;
    };
    const double bare = best("select ARTI_COD, sum(FADE_TOTAL) from FACTURAS F join FACTURAS_DETALLE D on D.FACT_ID = F.FACT_ID "
                             "where FACT_FECHA between current_date - 364 and current_date and FACT_ANULADO = 'N' group by 1");
    printf("%-24s %7.1f s\n", "bare", bare / 1000);
    for (const char *analysis : {"VENTAS_VENDEDOR_MES(<y>, 0)", "VENTAS_CLIENTE_MES(<y>, 0)", "VENTAS_ARTICULO_MES(<y>, 'N', 0, 0, 'N', '0', '0', '0')",
             "VENTAS_FAMILIA_MES(<y>, 0, 0)", "VENTAS_GRUPO_MES(<y>, 0, 0, '0')", "VENTAS_DISTRITO_MES(<y>, 0, '0', 'N', 0)",
             "VENTAS_CANAL_MES(<y>, 0, 'N', 'N', 0)", "VENTAS_USUARIO(<y>, 0)", "RES_SEGUIMIENTO_PROYECTOS(<y>, '', '', '', '')"}) {
        const double ours = best("select * from " + QString(analysis).replace("<y>", "current_date - 364, current_date"));
        printf("%-24s %7.1f s: %.2f times\n", QString(analysis).section('(', 0, 0).toUtf8().constData(), ours / 1000, ours / bare);
    }
    logOut();
}
