// Rows on paper, as a report file says: page head, columns, groups with their sums, long texts that wrap.
//   Report report("facturacion/Reportes/articulos.rav", "Vtasxarticuloc", CRepArticulos);
//   report.give("Titulo", ETit.text());                   // the file has {Titulo}; company and user are given already
//   report.keepGroups({"Fami", "Grupo"}).hide("CANTIDAD");
//   if (report.print("Ventas por artículo")) close();
// The files belong to the company, which changes titles, widths, columns and groups: LEAME.txt beside them.
#pragma once
#include "reportfile.h"
#include "toolkit/dataset.h"

class QPagedPaintDevice;

class Report {
public:
    Report(const QString &file, const QString &name, DataSet &rows);      // file: below the installation folder
    Report &give(const QString &name, const QString &value);
    Report &keepGroups(const QStringList &names);         // the file's other groups don't break
    Report &hide(const QString &field);                   // its column; the others take the room
    void draw(QPagedPaintDevice &to);
    bool print(const QString &job, const QString &caption = "Opciones");  // false: the user changed his mind
private:
    ReportLayout layout_;
    DataSet &rows_;
    QHash<QString, QString> given_;
};
