#include "tableeditor.h"
#include "dm.h"

TableEditor::TableEditor(const QString &title, QSize size, DataSet &rows) : Form(title, size), rows_(rows) {}

QWidget &TableEditor::table(GridView &grid, const QString &title)
{
    DataSet &rows = grid.grows().sorts().data();
    Field &code = *grid.columns()[0].field;
    rows.beforePost([&rows, &code] { if (code.isEmpty()) rows.cancel(); });
    tables_.emplace_back(&rows, &code);
    grid.onEnter([this, &rows] { dropEmpty(rows); });
    if (title.isEmpty()) return Column(Navigator(rows), grid);
    return Column(Line(Heading(title), Gap(), Navigator(rows)), grid);
}

// Enter in the last column has begun a row. What is typed below belongs to the one before it.
void TableEditor::dropEmpty(const DataSet &but)
{
    for (auto &[rows, code] : tables_)
        if (rows != &but && rows->state() == DataSet::Insert && code->isEmpty()) rows->leave();
}

KeyButton &TableEditor::saves(const QString &caption)
{
    return Button(caption, [this] { if (store()) stored(); });
}
KeyButton &TableEditor::forgets(const QString &caption) { return Button(caption, [this] { forget(); }); }

bool TableEditor::store()
{
    if (right.option >= 0 && !fdm.valide_acceso(right.module, right.option)) {
        tell("Acceso no permitido. NO se grabarán los cambios.");
        return false;
    }
    return rows_.applyUpdates(refusals);
}

ShortTable::ShortTable(const QString &title, QSize size, const Source &source,
    std::vector<std::pair<const char *, const char *>> columns, const char *file)
    : TableEditor(title, size, rows)
{
    rows.from(source);
    std::vector<GridColumn> shown;
    for (auto [name, text] : columns) shown.emplace_back(rows[name], text);
    content(Column(table(Grid(rows, shown).file(file)), Line(Gap(), saves(), forgets())));
    rows.open();
}
