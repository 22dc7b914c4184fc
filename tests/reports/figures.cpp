// Whichever way somebody asks what was sold, it is the same.
#include "month.h"

struct Figures : Month {
    const QString range = QString("'%1' and '%2'").arg(first.toString(Qt::ISODate), last.toString(Qt::ISODate));
};

TEST_F(Figures, BooksClosesAndLinesAgree)
{
    const Amount sold = sum("NETO), 0) from SOLD_LINES where FECHA between " + range), vat = sum("IVA), 0) from SOLD_LINES where FECHA between " + range);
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
