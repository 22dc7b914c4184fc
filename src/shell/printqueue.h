// The system's own print queue, for what Qt neither does nor tells.
#pragma once
#include <QString>

class QPagedPaintDevice;
class QPrinter;

void checkPrinted(const QPagedPaintDevice &device);       // right after the job: throws when the queue refused it
// A finished PDF goes out as it was drawn, with the printer's options; false: here its pages must be drawn once more.
bool printPdf(const QString &file, const QPrinter &printer);
