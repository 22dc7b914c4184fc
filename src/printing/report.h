// Rows on paper, as a report file says: page head, columns, groups with their sums, long texts that wrap.
//   Report report("facturacion/Reportes/articulos.rav", "Vtasxarticuloc", CRepArticulos);
//   report.give("Titulo", ETit.text());                   // the file has {Titulo}; company and user are given already
//   report.keepGroups({"Fami", "Grupo"}).hide("CANTIDAD");
//   if (report.print("Ventas por artículo")) close();
// The company changes titles, widths, columns and groups: LEAME.txt beside the files tells how.
#pragma once
#include "reportfile.h"
#include "toolkit/dataset.h"

class QPagedPaintDevice;

class Report {
public:
    Report(const QString &file, const QString &name, DataSet &rows);      // file: below the installation folder
    Report &give(const QString &name, const QString &value);
    Report &keepGroups(const QStringList &names);         // the file's other groups don't break
    Report &dropGroups(const QStringList &names);         // those don't
    Report &hide(const QString &field);                   // its column; the others take the room
    Report &brief();                                      // only the sums of its groups
    Report &dropCharts();
    void draw(QPagedPaintDevice &to);
    bool print(const QString &job, const QString &caption = "Opciones");  // false: the user changed his mind
private:
    friend void designReport(const QString &, const QString &, DataSet &, const std::function<void(Report &)> &);
    Report(ReportLayout layout, DataSet &rows);
    ReportLayout layout_;
    DataSet &rows_;
    QHash<QString, QString> given_;
};

// "F12: Diseñar": somebody changes its text. The rows say which fields there are, and need not hold any; arrange does what the form
// does before it prints.
void designReport(
    const QString &file, const QString &name, DataSet &rows, const std::function<void(Report &)> &arrange = {});
