// Whatever can be drawn comes out on a printer, in a window or in a file.
//   print(paper, fdm.nombre_impresora("BODEGA"));         // at once
//   printAsking(paper);                                   // where the user wants it
#pragma once
#include <QStringList>
#include <functional>

class QPagedPaintDevice;

struct Printable {
    QString title;                                        // of the print job
    std::function<void(QPagedPaintDevice &)> draw;
};

void print(const Printable &what, const QString &printer = {});          // the usual one when that isn't installed
// false: the user changed his mind
bool printAsking(const Printable &what, const QString &caption = "Opciones");
void showReport(const QString &file, const QString &caption = "Vista preliminar");     // that was drawn into a file

QStringList installedPrinters();
// for tests: its folders are the printers, and keep what they print
extern QString printersFolder;
