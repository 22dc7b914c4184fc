// The reports that a company wrote for itself: selectable procedures of its database, run for some days and parameters.
#include "dm.h"
#include "toolkit/button.h"
#include "toolkit/fields.h"
#include "toolkit/form.h"
#include "toolkit/grid.h"
#include "toolkit/gridmenu.h"
#include <QLabel>
#include <QVBoxLayout>

struct Tfprocusr : Form {
    DataSet CProcedimientos{"CProcedimientos"}, Pide{"Pide"};
    FIELDS(CProcedimientos, PRUS_NOMBRE, PRUS_SP)
    Field &PROCEDIMIENTO = Pide.memory("PROCEDIMIENTO", Kind::Text, 250), &DESDE = Pide.memory("DESDE", Kind::Date),
          &HASTA = Pide.memory("HASTA", Kind::Date), &FILTROS = Pide.memory("FILTROS", Kind::Text, 1);
    struct Parameter { Field &caption, &typed; QLabel *label; };
    std::vector<Parameter> parameters;
    // Each run has columns of its own, so both are made anew.
    std::unique_ptr<DataSet> resultado;
    GridView *rows = nullptr;
    QWidget *place = new QWidget,
            *shown = &Column(Gap(), Line(Gap(), Text("F5: Generar"), Gap()), Gap());

    Tfprocusr() : Form("Procedimientos de usuario", Cascade)
    {
        CProcedimientos
            .select("select * from PROCEDIMIENTOS_USUARIO where PRUS_MODULO = :MODULO or :MODULO = 'MANTENIMIENTO' order by PRUS_COD")
            .onlyRead();
        CProcedimientos.parameters["MODULO"] = fdm.modulo;
        std::vector<QWidget *> boxes;
        for (const char *n : {"1", "2", "3", "4", "5"}) {
            Field &typed = Pide.memory(QByteArray("P").append(n), Kind::Text, 255);
            boxes.push_back(&Edit(typed, " ").width(180));
            parameters.push_back({CProcedimientos[QByteArray("PRUS_PARAM").append(n)], typed, boxes.back()->findChild<QLabel *>()});
        }
        auto l = new QVBoxLayout(place);
        l->setContentsMargins({});
        l->addWidget(shown);
        place->setSizePolicy(QSizePolicy::Expanding, QSizePolicy::Expanding);

        content(Column(Line(Lookup(PROCEDIMIENTO, "Nombre del procedimiento:", PRUS_SP, {&PRUS_NOMBRE}).width(360),
                           Edit(DESDE, "Desde:"),
                           Edit(HASTA, "Hasta:"),
                           Check(FILTROS, "Habilitar filtros")),
            boxed(false, boxes),
            *place,
            Line(Gap(), Button("F5:Generar", [this] { run(); }), Button("F2:Grabar", [this] { save(); }),
                Button("Esc:Salir", [this] { close(); }))));

        FILTROS.onChange([this] { if (rows) rows->showFilters(FILTROS == "S"); });
        PROCEDIMIENTO.onChange([this] { ask(); });
        CProcedimientos.open();
        Pide.open();
        fillMonth(DESDE, HASTA);
        PROCEDIMIENTO = PRUS_SP;
    }
    void ask()                                            // for what the chosen one wants; the first box is always there
    {
        CProcedimientos.locate(PRUS_SP, PROCEDIMIENTO);
        for (auto &[caption, typed, label] : parameters) {
            label->setText(caption.text());
            typed.visible = !caption.isEmpty() || &typed == &parameters[0].typed;
        }
    }
    // Only what the database has as a selectable procedure gets into the statement, as it is called there.
    QString procedure() const
    {
        const QString name = PRUS_SP.text().trimmed();
        const Value known = fdm.Quorvan.value("select first 1 trim(RDB$PROCEDURE_NAME) from RDB$PROCEDURES where RDB$PROCEDURE_TYPE = 1 "
                                              "and upper(trim(RDB$PROCEDURE_NAME)) = upper(cast(? as varchar(250))) "
                                              "order by iif(trim(RDB$PROCEDURE_NAME) = cast(? as varchar(250)), 0, 1)",
            {name, name});
        if (known.isEmpty()) throw std::runtime_error(("No existe el procedimiento " + name + " en la base de datos.").toStdString());
        return '"' + known.text().replace('"', "\"\"") + '"';
    }
    void run()
    {
        if (parameters[0].typed.isEmpty()) refuseAt(parameters[0].typed, "Debe indicar un parámetro al procedimiento.");
        if (CProcedimientos.isEmpty()) return;
        if (shown->isAncestorOf(QApplication::focusWidget())) go(PROCEDIMIENTO);
        show(Text(" "));                                  // no rows of another one stay, whatever comes
        rows = nullptr;
        resultado.reset();
        auto found = std::make_unique<DataSet>("CResultado");
        QStringList marks{":DESDE", ":HASTA"};
        found->parameters = {{"DESDE", DESDE.text()}, {"HASTA", HASTA.text()}};
        for (auto &[caption, typed, label] : parameters) {
            if (caption.isEmpty()) continue;
            marks << ":" + typed.name;
            found->parameters[typed.name] = typed.text();
        }
        found->select("select * from " + procedure() + "(" + marks.join(", ") + ")").whole().onlyRead();
        {
            const Busy notice("Ejecutando procedimiento. espere un momento ...");
            found->open();
        }
        resultado = std::move(found);
        std::vector<GridColumn> columns;
        for (Field *f : resultado->columns()) {
            GridColumn &c = columns.emplace_back(*f, f->name);
            if (adds(*f)) c.sum().format([](const Value &v) { return v.isNull() ? QString() : v.amount().text(2, true); });
        }
        rows = &Grid(*resultado, columns).sorts().marks().file(PRUS_NOMBRE.text(), windowTitle());
        show(Column(Navigator(*resultado, "first prior next last"), *rows));
        rows->showFilters(FILTROS == "S");
        rows->setFocus();
    }
    // Long keys are numbers too, but no amount can hold them.
    bool adds(const Field &f) const
    {
        if (f.kind != Kind::Integer && f.kind != Kind::Amount && f.kind != Kind::Real) return false;
        try {
            resultado->sum(f);
            return true;
        } catch (const std::overflow_error &) { return false; }
    }
    void show(QWidget &result)
    {
        delete std::exchange(shown, &result);
        place->layout()->addWidget(shown);
    }
    void save()
    {
        if (!rows) return;
        rows->markAll();
        saveRows(*rows);
    }
};
FORM(Tfprocusr)
