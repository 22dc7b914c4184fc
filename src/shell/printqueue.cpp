#include "printqueue.h"
#include <QFile>
#include <QPrinter>
#ifdef HAVE_CUPS
#include <cups/cups.h>
#endif

static void refuse(const QPrinter &printer, const QString &why)
{
    throw std::runtime_error(QString("No se pudo imprimir %1 en %2. %3").arg(printer.docName(), printer.printerName(), why).toStdString());
}

#ifdef HAVE_CUPS

// Qt sends its jobs through the same library, in this thread, and overlooks the answer.
void checkPrinted(const QPagedPaintDevice &device)
{
    const auto printer = dynamic_cast<const QPrinter *>(&device);
    if (!printer || !printer->outputFileName().isEmpty()) return;
    if (cupsLastError() > IPP_STATUS_OK_EVENTS_COMPLETE) refuse(*printer, QString::fromUtf8(cupsLastErrorString()));
}

bool printPdf(const QString &file, const QPrinter &printer)
{
    cups_option_t *options = nullptr;
    int n = cupsAddOption("copies", QByteArray::number(printer.copyCount()), 0, &options);
    n = cupsAddOption("Collate", printer.collateCopies() ? "True" : "False", n, &options);
    n = cupsAddOption("sides", printer.duplex() == QPrinter::DuplexNone ? "one-sided" : "two-sided-long-edge", n, &options);
    if (const QString pages = printer.pageRanges().toString(); !pages.isEmpty())
        n = cupsAddOption("page-ranges", pages.toLatin1(), n, &options);
    const int job = cupsPrintFile(printer.printerName().toUtf8(), QFile::encodeName(file), printer.docName().toUtf8(), n, options);
    cupsFreeOptions(n, options);
    if (!job) refuse(printer, QString::fromUtf8(cupsLastErrorString()));
    return true;
}

#else

void checkPrinted(const QPagedPaintDevice &) {}
bool printPdf(const QString &, const QPrinter &) { return false; }

#endif
