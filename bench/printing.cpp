// A thousand invoices of ten lines into as many PDF files: pages a second, and the most memory used after the first
// hundred and at the end.
#include "printing/print.h"
#include "printing/sales.h"
#include "support/company.h"
#include <QElapsedTimer>
#include <QPdfWriter>
#include <sys/resource.h>

static long memory()
{
    rusage r;
    getrusage(RUSAGE_SELF, &r);
    return r.ru_maxrss / 1024;
}

TEST_F(Company, PrintsAThousandInvoices)
{
    const Value id = value("select first 1 FACT_ID from FACTURAS where FACT_ANULADO = 'N' and PREF_PRE = 'FB'");
    execute("delete from FACTURAS_DETALLE where FACT_ID = ?", {id});
    execute(
        "insert into FACTURAS_DETALLE (FACT_ID, FADE_ITEM, BODE_COD, ARTI_COD, FADE_DESC, FADE_CANT, FADE_UNIDAD, FADE_PRUNIT, "
        "FADE_DTOPORC, FADE_DTOMONTO, FADE_IVAPORC, FADE_IVAMONTO, FADE_TOTAL) "
        "select first 10 ?, row_number() over (order by ARTI_COD), '01', ARTI_COD, ARTI_DES, 3, ARTI_UNIDAD, 10000, 0, 0, 19, 5700, 35700 "
        "from ARTICULO order by ARTI_COD",
        {id});
    Print print(invoicePrint(), *Layout::read(fdm.Quorvan, 31, "FB"));
    QElapsedTimer time;
    time.start();
    long early = 0;
    for (int n = 1; n <= 1000; ++n) {
        print.load(int(id.integer()));
        QPdfWriter file(scratch(QString("%1.pdf").arg(n)));
        print.draw(file);
        if (n == 100) early = memory();
    }
    printf("%.0f pages a second; %ld MB after 100 documents, %ld MB after 1000\n", 1000 / (time.elapsed() / 1000.),
        early, memory());
}
