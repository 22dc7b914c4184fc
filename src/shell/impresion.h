// Whatever can be drawn comes out on a printer, in a window or in a file.
//   print(paper, fdm.nombre_impresora("BODEGA"));         // at once
//   printAsking(paper);                                   // where the user wants it
#pragma once
#include <QSize>
#include <QStringList>
#include <functional>

class QPagedPaintDevice;

struct Printable {
    QString title;                                        // of the print job
    std::function<void(QPagedPaintDevice &)> draw;
    QSize preview{1000, 760};                             // or all the room that there is
};

void print(const Printable &what, const QString &printer = {});          // the usual one when that isn't installed
// false: the user changed his mind
bool printAsking(const Printable &what, const QString &caption = "Opciones");
void showReport(const QString &file, QSize size = {1000, 760});          // that was drawn into a file

QStringList installedPrinters();
// for tests: its folders are the printers, and keep what they print
extern QString printersFolder;
