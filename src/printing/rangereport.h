// A report on what lies in some ranges, on paper or as a file. A member says what it asks for, and under which heading:
//
//   struct Tfrngmetaventas : RangeReport {
//       Tfrngmetaventas() : RangeReport("Cumplimiento metas de ventas", {420, 300}, CRepmetas)
//       {
//           paper = {"facturacion/Reportes/vendedores.rav", "Metaventas", "Metaventas"};
//           content(Column(rangos.box(), title(), buttons()));
//       }
//       void ask() override
//       {
//           if (DETALLE == "S") paper.report = "Metaventasdet";           // the options choose
//           CRepmetas.select("select * from REP_METAS_VENTAS(…)").parameters = …;
//       }
//       …
// Without a report file it only saves the rows. The file has the columns of the procedure, in their order.
#pragma once
#include "toolkit/form.h"
#include "toolkit/grid.h"

class FieldWidget;
class Report;

class RangeReport : public Form {
protected:
    RangeReport(const QString &title, QSize size, DataSet &rows);

    FieldWidget &title();
    enum Designers { Nobody, Administrators, Everybody };
    QWidget &buttons(const QString &prints = "F2:Imprimir", Designers designers = Nobody);
    virtual void ask() = 0;                               // for the rows, which are read then
    virtual QString heading() const { return {}; }        // where no title is typed
    virtual void arrange(Report &) {}                     // which groups it keeps, and what else it is given
    virtual std::vector<GridColumn> columns();            // of the file
    void print();
    void save();
    void design();                                        // somebody changes the text of the report file
    bool found();                                         // it has asked; false: nothing was there, and the user was told
    virtual void done() { if (!paper.stays) close(); }    // also then
    struct {
        QString file, report, list;                       // the report file, its report, the proposed name of a file
        QString nothing = "No hay datos que cumplan con los rangos indicados.";
        bool stays = false;                               // for the next run
    } paper;
    DataSet titulo{"titulo"};
    Field &TITULO = titulo.memory("TITULO", Kind::Text, 150);
private:
    void prepare(Report &report);
    DataSet &rows_;
};
