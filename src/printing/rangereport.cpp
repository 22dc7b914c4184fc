#include "rangereport.h"
#include "report.h"
#include "toolkit/button.h"
#include "toolkit/fields.h"
#include "toolkit/gridmenu.h"

RangeReport::RangeReport(const QString &title, QSize size, DataSet &rows) : Form(title, size), rows_(rows)
{
    titulo.open();
}

FieldWidget &RangeReport::title() { return Edit(TITULO, "Título:").grows(); }

QWidget &RangeReport::buttons(const QString &prints)
{
    return Line(Button(prints, [this] { print(); }), Button("F4:Exportar", [this] { save(); }), Gap(),
        Button("Esc:Salir", [this] { close(); }));
}

bool RangeReport::found()
{
    {
        const Busy busy("Generando informe. espere un momento...");
        ask();
        rows_.reopen();
    }
    if (!rows_.isEmpty()) return true;
    tell("No hay datos que cumplan con los rangos indicados.");
    close();
    return false;
}

void RangeReport::print()
{
    if (!found()) return;
    Report report(paper.file, paper.report, rows_);
    if (report.give("Titulo", titled()).print(windowTitle(), "Opciones de impresión")) close();
}

void RangeReport::save()
{
    if (!found()) return;
    GridView &list = Grid(rows_, columns());
    const std::unique_ptr<GridView> hidden(&list);
    list.markAll();
    if (saveRows(list, paper.list)) close();
}
