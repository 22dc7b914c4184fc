// Whichever way somebody asks what was sold, it is the same.
#include "month.h"

struct Figures : Month {
    // what a month's report adds up to; <m> is its range of dates
    void same(const char *report)
    {
        const QString sql = QString("select coalesce(%1, 0), coalesce(%2, 0) from %3").arg(QString(report).section(';', 0, 0), QString(report).section(';', 1, 1),
            QString(report).section(';', 2).replace("<m>", QString(range).replace("and", ",")));
        const Row r = fdm.Quorvan.row(sql);
        EXPECT_EQ(r[0].amount(), sold) << report;
        EXPECT_EQ(r[1].amount(), vat) << report;
    }
    const QString range = QString("'%1' and '%2'").arg(first.toString(Qt::ISODate), last.toString(Qt::ISODate));
    const Amount sold = sum("NETO), 0) from SOLD_LINES where FECHA between " + range), vat = sum("IVA), 0) from SOLD_LINES where FECHA between " + range);
};

// sale before taxes; VAT; where they stand
static const char *reports[] = {
    "sum(BASE);sum(IVA);REP_VENTAS_ARTICULO(5, null, null, 'N', <m>, null, null, null, null, null, null, 'C', 'G', 'N', 'N', 0, null, null, 0, 'N', 0)",
    "sum(BASE);sum(IVA);REP_VENTAS_ARTICULO(5, null, null, 'S', <m>, null, null, null, null, null, null, 'C', 'G', 'S', 'N', 0, null, null, 0, 'N', 0)",
    "sum(BASE);sum(IVA);REP_UTILIDAD_VENTAS(5, 'N', <m>, null, null, null, null, null, null, 'C', 'G', 'N', 'N', 0)",
    "sum(BASE);sum(IVA);REP_UTILIDAD_VENTAS(5, 'G', <m>, null, null, null, null, null, null, 'C', 'G', 'N', 'N', 0)",
};

TEST_F(Figures, OfReportsBooksAndClosesAgree)
{
    for (const char *r : reports) same(r);
    EXPECT_GT(sold, 1000000);
    // all accounts of sales, less the foot's discounts; the extra value has its own
    EXPECT_EQ(sold, sum("CODE_CREDITO - CODE_DEBITO), 0) from COMPROBANTE_ENCABEZADO E join COMPROBANTE_DETALLE D on D.ENCO_CONSEC = E.ENCO_CONSEC "
                        "where ENCO_TIPOREF in (31, 33) and (CUEN_COD like '41%' or CUEN_COD = '53053501') and CUEN_COD <> '41450501' "
                        "and ENCO_FECHA like '" + first.toString("yyyyMM") + "%'"));
    EXPECT_EQ(vat, sum("CODE_CREDITO - CODE_DEBITO), 0) from COMPROBANTE_ENCABEZADO E join COMPROBANTE_DETALLE D on D.ENCO_CONSEC = E.ENCO_CONSEC "
                       "where ENCO_TIPOREF in (31, 33) and CUEN_COD like '2408%' and ENCO_FECHA like '" + first.toString("yyyyMM") + "%'"));
    Amount closed, closedVat;
    for (QDate d = first; d <= last; d = d.addDays(1))
        for (const Row &r : fdm.Quorvan.select("select BASENETO, IVANETO from PUNTO_VENTA left join CIERRE_FACTURACION2(?, PTVT_ID, '') on true group by PTVT_ID, 1, 2", {d})) {
            closed += r[0].amount();
            closedVat += r[1].amount();
        }
    EXPECT_EQ(sold, closed);
    EXPECT_EQ(vat, closedVat);
    expectSound();
}
