// A report on what lies in some ranges, on paper or as a file. A member says what it asks for, and under which heading:
//
//   struct Tfrngmetaventas : RangeReport {
//       Tfrngmetaventas() : RangeReport("Cumplimiento metas de ventas", {420, 300}, CRepmetas)
//       {
//           paper = {"facturacion/Reportes/vendedores.rav", "Metaventas"};
//           content(Column(rangos.box(), title(), buttons()));
//       }
//       void ask() override { CRepmetas.select("select * from REP_METAS_VENTAS(…)").parameters = …; }
//       …
#pragma once
#include "toolkit/form.h"
#include "toolkit/grid.h"

class FieldWidget;

class RangeReport : public Form {
protected:
    RangeReport(const QString &title, QSize size, DataSet &rows);

    FieldWidget &title();
    QWidget &buttons(const QString &prints = "F2:Imprimir");
    virtual void ask() = 0;                               // for the rows, which are read then
    virtual QString heading() const = 0;                  // where no title is typed
    virtual std::vector<GridColumn> columns() = 0;        // of the file
    struct { QString file, report, list; } paper;         // the report file, its report, the proposed name of a file
    DataSet titulo{"titulo"};
    Field &TITULO = titulo.memory("TITULO", Kind::Text, 150);
private:
    bool found();
    QString titled() const { return TITULO.isEmpty() ? heading() : TITULO.text(); }
    void print();
    void save();
    DataSet &rows_;
};
