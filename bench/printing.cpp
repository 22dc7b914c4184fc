// A thousand invoices of ten lines into as many PDF files: pages a second, and the most memory used after the first
// hundred and at the end.
#include "printing/print.h"
#include "printing/printform.h"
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

// The opening stock of a warehouse takes some 18 pages. Twice as many lines may take 2.5 times as long.
TEST_F(Company, PrintsTheOpeningStock)
{
    const auto seconds = [&](const PrintedDocument &document, const QString &prefix, int id, int times) {
        QElapsedTimer time;
        time.start();
        Print print(document, *Layout::read(fdm.Quorvan, document.type, prefix));
        for (int n = 0; n < times; ++n) {
            print.load(id);
            QPdfWriter file(scratch("stock.pdf"));
            print.draw(file);
        }
        return time.elapsed() / 1000. / times;
    };
    const int invoice = int(value("select first 1 FACT_ID from FACTURAS where FACT_ANULADO = 'N' and PREF_PRE = 'FB'").integer());
    const auto form = Form::make("Tfimprentrada");
    const PrintedDocument &entry = static_cast<PrintForm &>(*form).document();
    const double page = seconds(invoicePrint(), "FB", invoice, 100), once = seconds(entry, "0000", 1, 5);
    execute("insert into ENTRADAS_DETALLE (ENTR_ID, ENDE_ITEM, ARTI_COD, BODE_COD, ENDE_CANT, ENDE_UNIDAD, ENDE_FACTOR, ENDE_DESC, ENDE_COSTO, ENDE_TOTAL) "
            "select 1, ENDE_ITEM + 1000, ARTI_COD, BODE_COD, ENDE_CANT, ENDE_UNIDAD, 1, ENDE_DESC, ENDE_COSTO, ENDE_TOTAL from ENTRADAS_DETALLE where ENTR_ID = 1");
    printf("a page of the entry takes %.2f times as long as an invoice; one with twice as many lines %.2f times as long\n", once / 18 / page,
        seconds(entry, "0000", 1, 5) / once);
}
