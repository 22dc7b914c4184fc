// The price lists. From here whole lists are copied, recalculated and changed, and their revisions, formulas and discounts opened.
#include "pricecopies.h"
#include "ranges.h"
#include "services/dmart.h"
#include "shell/dm.h"
#include "shell/menu.h"
#include "shell/tableeditor.h"
#include "toolkit/fields.h"
#include "weekdays.h"

struct Tflistprecios : TableEditor {
    DataSet CListas{"CListas"}, CSucursales{"CSucursales"}, CBase{"CBase"}, copia{"copia"}, cambio{"cambio"};
    FIELDS(CListas, LIPR_COD, LIPR_NOM, LIPR_COMI, LIPR_COMIMONTO, LIPR_DIASMAX, LIPR_DSCTO, LIPR_FECINI, LIPR_FECFIN,
        LIPR_DIASEM, LIPR_HORAINI, LIPR_HORAFIN, LIPR_AUTO, LIPR_MARGEN, LIPR_UTIL, LIPR_MODIF, SUCU_ID, LIPR_PREDET)
    Weekdays dias;
    Field &DIA = CListas.lookup("DIA", LIPR_DIASEM, dias.CODIGO, dias.NOMBRE),
          &AGENCIA = CListas.lookup("AGENCIA", SUCU_ID, CSucursales["SUCU_ID"], CSucursales["SUCU_NOMBRE"]),
          &ORIGEN = copia.memory("ORIGEN", Kind::Integer), &DESTINO = copia.memory("DESTINO", Kind::Integer),
          &LISTA = cambio.memory("LISTA", Kind::Integer), &AUTO = cambio.memory("AUTO", Kind::Text, 1),
          &MARGEN = cambio.memory("MARGEN", Kind::Amount, 2), &UTIL = cambio.memory("UTIL", Kind::Amount, 2),
          &COMI = cambio.memory("COMI", Kind::Amount, 2), &COMIMONTO = cambio.memory("COMIMONTO", Kind::Amount, 2),
          &CANTMIN = cambio.memory("CANTMIN", Kind::Amount, 4);
    ArticleRanges rangos{"Marcas:", "Submarcas:"};
    Panel *copying, *changing, *choosing;

    Tflistprecios();
    void begin();
    bool keepTyped();                                     // what follows works on stored lists
    void copy();
    void proposeChange();
    void change();
    void recalculate();
    void remove();
    void stored() override
    {
        replicateLists(LIPR_COD.text());
        close();
    }
};
FORM(Tflistprecios)

Tflistprecios::Tflistprecios() : TableEditor("Listas de precios", Cascade, CListas)
{
    fdm.require("FACTURACION", 126);
    CSucursales.select("select SUCU_ID, SUCU_NOMBRE from SUCURSALES union select 0, 'Todas' from RDB$DATABASE "
                       "where not exists(select * from SUCURSALES where SUCU_ID = 0) order by 1").open();
    CListas.from(fdmArt.TListprecios).afterInsert([this] { begin(); }).beforePost([this] {
        if (!LIPR_COD.isEmpty() && LIPR_NOM.isEmpty()) refuseAt(LIPR_NOM, "No puede dejar el nombre de lista vacio.");
    });
    CBase.from(fdmArt.TListprecios);
    Field &baseCode = CBase["LIPR_COD"], &baseName = CBase["LIPR_NOM"];

    content(Column(table(Grid(CListas,
                       {{LIPR_COD, "Cod"},
                           GridColumn(LIPR_NOM, "Nombre").letters(20),
                           GridColumn(LIPR_COMI, "%Comi").letters(6),
                           {LIPR_COMIMONTO, "Monto comi."},
                           {LIPR_DIASMAX, "Máx.días"},
                           GridColumn(LIPR_DSCTO, "Dscto.").letters(6),
                           {LIPR_FECINI, "F.Inicio"},
                           {LIPR_FECFIN, "F.Final"},
                           GridColumn(DIA, "Día").letters(9),
                           {LIPR_HORAINI, "Hora ini."},
                           {LIPR_HORAFIN, "Hora Fin"},
                           GridColumn(LIPR_AUTO, "Auto").check(),
                           {LIPR_MARGEN, "%Rentab"},
                           {LIPR_UTIL, "%Util"},
                           GridColumn(LIPR_MODIF, "Iva Inc.").check(),
                           {AGENCIA, "Agencia"},
                           GridColumn(LIPR_PREDET, "Pred.").check()})
                       .file("Listasprecios")),
        Buttons(saves(),
            Button("F3:Borrar", [this] { remove(); }),
            Button("F4:Descuentos", Launch{"Tfdesctosart"}),
            Button("F5:Nueva lista", [this] { CBase.reopen(); copying->open(); }),
            Button("F6:Revisar", Launch{.form = "Tfbuscrevision", .handOver = [this] { give(fdmArt.codigo_lista, LIPR_COD.text()); }}),
            Button("F7:Modificar", [this] { CBase.reopen(); changing->open(); }),
            Button("F8: Fórmula", Launch{"Tfcalcprecios"}),
            Button("F9:Recalcular", [this] { recalculate(); }),
            forgets("ESC:Cancelar"))));

    copying = &panel("Crear nueva lista con base en otra",
        Column(Lookup(ORIGEN, "Código lista base:", baseCode, {&baseCode, &baseName}),
            Edit(DESTINO, "Código nueva lista:"),
            Line(Gap(), Button("F2:Copia lista", [this] { copy(); }))));
    changing = &panel("Modificar en todos los artículos",
        Column(Lookup(LISTA, "Lista:", baseCode, {&baseName, &baseCode}),
            Line(Choice(AUTO, "Automático:", {{"S", "S"}, {"N", "N"}}, true), Edit(MARGEN, "Margen:"), Edit(UTIL, "Utilidad:")),
            Line(Edit(COMI, "Comisión%:"), Edit(COMIMONTO, "Comisión monto:"), Edit(CANTMIN, "Cant.Min:")),
            Line(Gap(), Button("F2: Continuar", [this] {
                cambio.post();
                changing->close();                        // the focus goes back to where it came from
                choosing->open();
            }))));
    choosing = &panel(" Rango de artículos", Column(rangos.box(), Line(Gap(), Button("F2: Grabar", [this] { change(); }))));

    for (DataSet *d : {&copia, &cambio}) d->open();
    for (Field *f : {&ORIGEN, &DESTINO, &LISTA}) f->required = true;
    AUTO = "S";
    COMI = 0;
    CANTMIN = Amount("0.1");
    LISTA.onChange([this] { proposeChange(); });
    CListas.open();
}

void Tflistprecios::begin()
{
    const QDate today = QDate::currentDate();
    LIPR_MODIF = "S";
    LIPR_AUTO = "N";
    for (Field *f : {&LIPR_COMI, &LIPR_COMIMONTO, &LIPR_DIASMAX, &LIPR_MARGEN, &LIPR_UTIL, &LIPR_DIASEM, &SUCU_ID}) *f = 0;
    LIPR_FECINI = QDate(today.year(), today.month(), 1);
    LIPR_FECFIN = QDate(today.year(), 12, 31);
    LIPR_HORAINI = QTime(0, 0);
    LIPR_HORAFIN = QTime(23, 59, 59);
}

bool Tflistprecios::keepTyped()
{
    if (!CListas.hasChanges()) return true;
    if (!store()) return false;
    replicateLists(LIPR_COD.text());
    return true;
}

void Tflistprecios::copy()
{
    copia.post();
    const Row there = fdm.Quorvan.row("select LIPR_NOM from LISTA_PRECIOS where LIPR_COD = ?", {DESTINO});
    if (there && !confirm("La lista " + there[0].text() + " ya existe y sus precios se reemplazarán. Desea continuar?")) return;
    if (!keepTyped()) return;
    const auto copied = [from = ORIGEN.value(), to = DESTINO.value()](Connection &db) {
        db.execute("execute procedure COPIA_LISTA_PRECIOS(?, ?)", {from, to});
    };
    {
        const Busy busy("Copiando la lista de precios ...");
        copied(fdm.Quorvan);
    }
    copying->close();
    repeatListChange(LIPR_COD.text(), copied);
    CListas.refresh();
    CListas.locate(LIPR_COD, DESTINO);
}

void Tflistprecios::proposeChange()
{
    if (!CBase.locate(CBase["LIPR_COD"], LISTA)) return;
    for (auto [field, column] : {std::pair(&COMI, "LIPR_COMI"), {&COMIMONTO, "LIPR_COMIMONTO"}, {&MARGEN, "LIPR_MARGEN"},
             {&UTIL, "LIPR_UTIL"}, {&AUTO, "LIPR_AUTO"}})
        *field = CBase[column];
}

void Tflistprecios::change()
{
    const auto [where, bounds] = rangos.condition();
    Values values{AUTO, MARGEN, UTIL, COMI, COMIMONTO, CANTMIN, LISTA};
    values.insert(values.end(), bounds.begin(), bounds.end());
    const auto changed = [where, values, list = LISTA.value()](Connection &db) {
        Transaction all(db);
        db.execute("execute procedure LOCK_PRICES(?)", {list});
        db.execute("update PRECIOS_ARTICULO set PRAR_AUTO = ?, PRAR_MARGEN = ?, PRAR_UTIL = ?, PRAR_COMI = ?, PRAR_COMIMONTO = ?, "
                   "PRAR_CANTMIN = ? where LIPR_COD = ? and ARTI_COD in (select ARTI_COD from ARTICULO where " + where + ")",
            values);
        all.commit();
    };
    {
        const Busy busy("Modificando la lista de precios ...");
        changed(fdm.Quorvan);
    }
    choosing->close();
    repeatListChange(LIPR_COD.text(), changed);
}

void Tflistprecios::recalculate()
{
    {
        const Busy busy("Recalculando los precios automáticos ...");
        fdm.Quorvan.execute("execute procedure CAMBIO_PRECIOS(?)", {QDate::currentDate()});
    }
    replicateRecalculation(LIPR_COD.text());
}

void Tflistprecios::remove()
{
    if (LIPR_COD.isEmpty()) return;
    if (!confirm("Esta seguro de eliminar la lista " + LIPR_NOM.text() +
                 "?. Esto eliminará los precios de todos los artículos en esa lista."))
        return;
    const Value list = LIPR_COD;
    if (CListas.state() == DataSet::Insert) return CListas.cancel();
    if (!keepTyped()) return;
    const auto removed = [list](Connection &db) {
        db.execute("delete from PRECIOS_ARTICULO where LIPR_COD = ?", {list});
        db.execute("delete from LISTA_PRECIOS where LIPR_COD = ?", {list});
    };
    {
        const Busy busy("Eliminando la lista de precios ...");
        Transaction all(fdm.Quorvan);
        removed(fdm.Quorvan);
        all.commit();
    }
    repeatListChange(list.text(), removed);
    close();
}
