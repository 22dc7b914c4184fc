#include "figures.h"
#include "shell/dm.h"
#include "shell/handoff.h"

// all agencies, channels, codes: what nobody chose
static const Asked everything{{"SUCU", 0}, {"CANAL", 0}, {"VEND", 0}, {"NIT", ""}, {"ARTI", ""}, {"FAMI", "0"}, {"GRUP", "0"}, {"SUBG", "0"}, {"FABR", "0"},
    {"DIST", "0"}, {"DIARIO", "N"}, {"MOTIVO", "N"}, {"SOLOGRUPO", "N"}, {"ENSAMBLES", "N"}, {"SUCURSAL", Value()}};

Figures::Figures(const QString &title, QSize size, const QString &sql, Asked m)
    : Form(title, size), made(std::move(m)), DESDE(filtro.memory("DESDE", Kind::Date)), HASTA(filtro.memory("HASTA", Kind::Date)),
      FILTROS(filtro.memory("FILTROS", Kind::Text, 1))
{
    CMovimes.select(sql).whole().onlyRead();
    keepsNothing();
    const QDate today = QDate::currentDate(), first(today.year(), today.month(), 1);
    if (const Value day = made.take("DIA"); !day.isNull()) made["DESDE"] = made["HASTA"] = day;      // the figure of one day
    if (!made.contains("DESDE")) made["DESDE"] = first;
    if (!made.contains("HASTA")) made["HASTA"] = first.addMonths(1).addDays(-1);
    if (!made.contains("SUCU") || fdm.sucursal) made["SUCU"] = fdm.sucursal;
    for (auto i = everything.begin(); i != everything.end(); ++i)
        if (!made.contains(i.key())) made[i.key()] = i.value();
    found = {{&DESDE, made["DESDE"]}, {&HASTA, made["HASTA"]}};
    FILTROS.onChange([this] { grid->showFilters(FILTROS == "S"); });
}

Field &Figures::asks(const char *name, Kind kind, int size)
{
    Field &f = filtro.memory(name, kind, size);
    found.emplace_back(&f, made[name]);
    return f;
}
Field &Figures::shows(const char *name, const QString &value, int size)
{
    Field &f = filtro.memory(name, Kind::Text, size);
    found.emplace_back(&f, value);
    f.readOnly = true;
    return f;
}
void Figures::begin()
{
    filtro.open();
    for (auto &[field, value] : found) *field = value;
    refill({&DESDE, &HASTA});
}

GridView &Figures::figures(std::vector<GridColumn> columns, const QString &file)
{
    grid = &Grid(CMovimes, std::move(columns)).sorts().file(file);
    onActivate([this] { grid->setFocus(); });
    return *grid;
}

void Figures::calculate()
{
    for (auto i = made.begin(); i != made.end(); ++i) CMovimes.parameters[i.key()] = i.value();
    for (const char *name : {"DESDE", "HASTA"}) CMovimes.parameters[name] = filtro[name].value();
    refresh();
}

void Figures::refresh()
{
    const Value at = key && CMovimes.isOpen() && !CMovimes.isEmpty() ? CMovimes[key].value() : Value();
    Busy b("Generando informe. espere un momento...");
    CMovimes.reopen();
    if (!at.isNull()) CMovimes.locate(CMovimes[key], at);
}

Launch Figures::narrower(const QString &form, std::vector<std::pair<const char *, const char *>> keys, std::vector<const char *> moved)
{
    return {form, -1, Launch::Window, [this, keys, moved] {
        const auto none = [this](const char *name) { return CMovimes[name].amount() == 0; };
        if (!CMovimes.isOpen() || CMovimes.isEmpty() || (!moved.empty() && std::ranges::all_of(moved, none))) throw Cancelled();
        Asked next = CMovimes.parameters;                 // of the rows that are shown
        next["SOLOGRUPO"] = "N";
        for (auto &[name, field] : keys) {
            next[name] = CMovimes[field].value();
            if (next[name].isNull() && QStringList{"FAMI", "GRUP", "SUBG", "FABR"}.contains(name)) next[name] = "-";
        }
        give(asked, next);
    }};
}

// ---- the analyses

Analysis::Analysis(const QString &title, const QString &sql) : Figures(title, Cascade, sql) {}

DataSet &Analysis::list(const QString &sql)
{
    DataSet &all = lists_.emplace_back("lista");
    all.select("select CODIGO, NOMBRE from (" + sql + ") order by iif(NOMBRE in ('Todas...', 'Todos...'), 0, 1), NOMBRE").onlyRead();
    return all;
}

Field &Analysis::choice(const char *name, const QString &label, const QString &sql, std::vector<QWidget *> &to, Field *within)
{
    const bool number = QStringList{"SUCU", "CANAL"}.contains(name);
    Field &f = asks(name, number ? Kind::Integer : Kind::Text, number ? 0 : 3);
    DataSet &all = list(number ? sql : sql + " union all select '-', 'Sin clasificar' from RDB$DATABASE");
    if (within) {
        const auto follow = [this, &all, within] {        // a group's code means something else in each family
            all.parameters = {{"WITHIN", made[within->name]}, {"FAMI", made["FAMI"]}};
        };
        follow();
        within->onChange([&all, &f, follow] {
            follow();
            all.reopen();
            f = "0";
        });
    }
    all.open();
    f.onChange([this, &f, name] { made[name] = f.isEmpty() ? everything[name] : f.value(); });
    to.push_back(&Lookup(f, label, all["CODIGO"], {&all["NOMBRE"]}));
    return f;
}

KeyButton &Analysis::again()
{
    KeyButton &b = Button("F2: Actualizar", [this] { if (CMovimes.isOpen()) refresh(); });
    b.key = 0;
    return b;
}

QWidget &Analysis::agency()
{
    std::vector<QWidget *> one;
    Field &f = choice("SUCU", "Agencia:", "select 0 CODIGO, 'Todas...' NOMBRE from RDB$DATABASE union all "
                                          "select SUCU_ID, SUCU_NOMBRE from SUCURSALES where SUCU_ID <> 0", one);
    f.enabled = fdm.sucursal == 0;
    return *one[0];
}
QWidget &Analysis::channel()
{
    std::vector<QWidget *> one;
    choice("CANAL", "Canal:", "select 0 CODIGO, 'Todos...' NOMBRE from RDB$DATABASE union all select CANA_COD, CANA_NOM from CANAL where CANA_COD <> 0", one);
    return *one[0];
}

void Analysis::build(std::vector<QWidget *> top, GridView &table, std::vector<QWidget *> buttons, const char *name, const char *value)
{
    top.insert(top.begin(), {&Edit(DESDE, "Desde:"), &Edit(HASTA, "Hasta:")});
    if (name) top.push_back(&named(other_, Button("F5: Gráfica", [this] { turn(); })));
    const auto toNames = [this] {                         // typed letters look in the second column
        grid->setFocus();
        if (CMovimes.isOpen()) grid->go(*grid->columns()[1].field);
    };
    onActivate([this, toNames] {
        if (rereads && CMovimes.isOpen()) refresh();
        toNames();
    });
    top.push_back(&Button("F2:Calcula", [this, toNames] { calculate(); toNames(); }));
    top.push_back(&filters());
    buttons.push_back(&Gap());
    begin();
    if (!name) return content(Column(wrapped(top), table, boxed(false, buttons)));
    pie = &Chart(windowTitle(), CMovimes, CMovimes[name], {{"Ventas", CMovimes[value]}}).pie();
    pie->hide();
    content(Column(wrapped(top), table, *pie, boxed(false, buttons)));
}

void Analysis::turn()
{
    const bool charted = grid->isHidden();
    grid->setVisible(charted);
    pie->setVisible(!charted);
    (charted ? static_cast<QWidget *>(grid) : pie)->setFocus();
    other_->caption(charted ? "F5:Gráfico" : "F5:Tabla");
}
