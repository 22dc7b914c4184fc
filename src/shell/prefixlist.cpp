#include "prefixlist.h"
#include "dm.h"
#include "toolkit/button.h"
#include "toolkit/fields.h"

PrefixList::PrefixList(const QString &title, int option) : Form(title, {760, 460})
{
    fdm.require("FACTURACION", option);
    CPrefijos.select("select PREF_PRE from PREFIJOS where TIDO_COD = :TIPO order by PREF_PRE");
    Copia.open();
}

void PrefixList::build(GridView &grid, Field &type, const char *create, const QString &copying)
{
    DataSet &rows = grid.data();
    content(Column(grid.chosen([this] { change(); }),
        Line(Button("F5: Nuevo", [create] { Form::open(create); }),
            Button("F4: Modificar", [this] { change(); }),
            Button("F3: Borrar",
                [this, &rows] {
                    remove();
                    rows.refresh();
                }),
            Button("F8: Copiar",
                [this, &type] {
                    CPrefijos.parameters["TIPO"] = type;
                    CPrefijos.reopen();
                    NUEVO.clear();
                    copying_->open();
                }),
            Gap(),
            Button("ESC:Salir", [this] { close(); }))));
    const auto copy = [this, &rows] {
        copying_->close();
        if (NUEVO.isEmpty()) return;
        Transaction save(fdm.Quorvan);
        try {
            copyTo(NUEVO.text());
        } catch (const DatabaseError &e) {
            DataError refused(rows, DataError::Refused, e.message);
            refused.fault = e.fault;
            throw refused;
        }
        save.commit();
        rows.refresh();
    };
    copying_ = &panel(copying,
        Column(Lookup(NUEVO, "Nuevo prefijo:", CPrefijos["PREF_PRE"], {&CPrefijos["PREF_PRE"]}),
            Line(Button("F2: Copiar", copy), Button("ESC: Cancelar", [this] { copying_->close(); }))));
    rows.open();
    onActivate([&rows] { rows.refresh(); });
}

void PrefixList::copyRows(const QString &table, const Columns &those, const Columns &instead)
{
    QStringList into, from, where;
    Values values;
    for (const auto &[column, value] : instead) {
        into << column;
        from << QString("cast(? as type of column %1.%2)").arg(table, column);
        values.push_back(value);
    }
    for (const ColumnInfo &c : Statement(fdm.Quorvan, "select * from " + table).columns())
        if (!into.contains(c.name)) { into << c.name; from << c.name; }
    for (const auto &[column, value] : those) {
        where << column + " = ?";
        values.push_back(value);
    }
    fdm.Quorvan.execute(QString("insert into %1 (%2) select %3 from %1 where %4")
                            .arg(table, into.join(", "), from.join(", "), where.join(" and ")),
        values);
}
