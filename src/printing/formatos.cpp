// The print layouts of the sales documents: a list from which they are made, changed, copied and deleted.
#include "shell/dm.h"
#include "shell/handoff.h"
#include "toolkit/button.h"
#include "toolkit/fields.h"
#include "toolkit/grid.h"
#include "toolkit/form.h"

class Tfformatos : public Form {
public:
    Tfformatos();
private:
    void change();
    void remove();
    void copy();
    DataSet CFormatos{"CFormatos"}, CPrefijos{"CPrefijos"}, Copia{"Copia"};
    FIELDS(CFormatos, TIDO_COD, TIDO_NOMLARGO, PREF_PRE)
    FIELDS(Copia, NUEVO)
    Panel *copying_;
};
FORM(Tfformatos)

Tfformatos::Tfformatos() : Form("Formatos de impresión", {600, 420})
{
    fdm.require("FACTURACION", 128);
    CFormatos
        .select(
            "select F.TIDO_COD, TIDO_NOMLARGO, PREF_PRE from FORMATOS F join TIPO_DOCUMENTO T on T.TIDO_COD = F.TIDO_COD "
            "where TIDO_MODULO = 'VENTAS' order by 1, 3")
        .stores("FORMATOS");
    CPrefijos.select("select PREF_PRE from PREFIJOS where TIDO_COD = :TIPO order by PREF_PRE");
    Copia.memory("NUEVO", Kind::Text, 6);
    Copia.open();
    for (Field *f : {&TIDO_NOMLARGO, &PREF_PRE}) f->readOnly = true;

    content(Column(
        Grid(CFormatos, {{TIDO_NOMLARGO, "Tipo documento"}, {PREF_PRE, "Prefijo"}}).chosen([this] { change(); }),
        Line(Button("F5: Nuevo", [] { Form::open("Tfnvoformato"); }),
            Button("F4: Modificar", [this] { change(); }),
            Button("F3: Borrar", [this] { remove(); }),
            Button("F8: Copiar",
                [this] {
                    CPrefijos.parameters["TIPO"] = TIDO_COD;
                    CPrefijos.reopen();
                    NUEVO.clear();
                    copying_->open();
                }),
            Gap(),
            Button("ESC:Salir", [this] { close(); }))));
    copying_ = &panel("Copiar formato", Column(
        Lookup(NUEVO, "Nuevo prefijo:", CPrefijos["PREF_PRE"], {&CPrefijos["PREF_PRE"]}),
        Line(Button("F2: Copiar", [this] { copy(); }), Button("ESC: Cancelar", [this] { copying_->close(); }))));
    CFormatos.open();
    onActivate([this] { CFormatos.refresh(); });
}

void Tfformatos::change()
{
    handoff.formato_tipo = TIDO_COD.text();
    handoff.formato_prefijo = PREF_PRE.text();
    Form::open("Tfmodformato");
}

void Tfformatos::remove()
{
    if (TIDO_COD.integer() <= 0 ||
        !confirm("Esta seguro de borrar el formato de " + TIDO_NOMLARGO.text() + ' ' + PREF_PRE.text() + '?'))
        return;
    fdm.Quorvan.execute("delete from FORMATOS where TIDO_COD = ? and PREF_PRE = ?", {TIDO_COD, PREF_PRE});
    CFormatos.refresh();
}

void Tfformatos::copy()
{
    copying_->close();
    if (NUEVO.isEmpty()) return;
    Transaction save(fdm.Quorvan);
    for (const char *table : {"FORMATOS", "FORMATO_DATOS", "FORMATO_LINEAS"}) {
        QStringList columns;
        for (const ColumnInfo &c : Statement(fdm.Quorvan, QString("select * from %1").arg(table)).columns())
            if (c.name != "TIDO_COD" && c.name != "PREF_PRE") columns << c.name;
        try {
            fdm.Quorvan.execute(
                QString("insert into %1 (TIDO_COD, PREF_PRE, %2) select TIDO_COD, cast(? as varchar(6)), %2 from %1 "
                        "where TIDO_COD = ? and PREF_PRE = ?")
                    .arg(table, columns.join(", ")),
                {NUEVO, TIDO_COD, PREF_PRE});
        } catch (const DatabaseError &e) {
            DataError refused(CFormatos, DataError::Refused, e.message);
            refused.fault = e.fault;
            throw refused;
        }
    }
    save.commit();
    CFormatos.refresh();
}
