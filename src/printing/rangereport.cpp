#include "rangereport.h"
#include "report.h"
#include "shell/dm.h"
#include "toolkit/button.h"
#include "toolkit/fields.h"
#include "toolkit/gridmenu.h"

RangeReport::RangeReport(const QString &title, QSize size, DataSet &rows) : Form(title, size), rows_(rows)
{
    titulo.open();
}

FieldWidget &RangeReport::title() { return Edit(TITULO, "Título:").grows(); }

QWidget &RangeReport::buttons(const QString &prints, Designers designers)
{
    const bool designs = designers == Everybody || (designers == Administrators && fdm.administrador);
    return Line(Button(prints, [this] { print(); }).when(!paper.file.isEmpty()),
        Button("F4:Exportar", [this] { save(); }).when(!paper.list.isEmpty()), Gap(),
        Button("F12: Diseñar", [this] { design(); }).when(designs),
        Button("Esc:Salir", [this] { close(); }));
}

std::vector<GridColumn> RangeReport::columns()
{
    std::vector<GridColumn> all;
    for (Field *f : rows_.columns()) all.push_back({*f, f->name});
    return all;
}

bool RangeReport::found()
{
    {
        const Busy busy("Generando informe. espere un momento...");
        ask();
        rows_.reopen();
    }
    if (!rows_.isEmpty()) return true;
    tell(paper.nothing);
    done();
    return false;
}

void RangeReport::prepare(Report &report)
{
    report.give("Titulo", TITULO.isEmpty() ? heading() : TITULO.text());
    arrange(report);
}

void RangeReport::print()
{
    if (!found()) return;
    Report report(paper.file, paper.report, rows_);
    prepare(report);
    if (report.print(windowTitle(), "Opciones de impresión")) done();
}

void RangeReport::save()
{
    if (!found()) return;
    GridView &list = Grid(rows_, columns());
    const std::unique_ptr<GridView> hidden(&list);
    list.markAll();
    if (saveRows(list, paper.list)) done();
}

void RangeReport::design()
{
    ask();
    const QString sql = rows_.sql();
    rows_.select("select first 0 * from (" + sql + ")").reopen();          // what columns there are, without their rows
    designReport(paper.file, paper.report, rows_, [this](Report &r) { prepare(r); });
    rows_.close();
    rows_.select(sql);
}
