// A stored price revision. Until it is confirmed it can be changed.
#include "articlerevision.h"
#include "pricerevision.h"
#include "sales/documentview.h"
#include "shell/dm.h"
#include "shell/handoff.h"
#include "shell/menu.h"
#include "toolkit/button.h"
#include "toolkit/fields.h"
#include "toolkit/grid.h"

struct Tfconsreviprecios : PriceRevision {
    const QString revision = std::exchange(fdmfact.documento_rotulos, {});
    DataSet datos{"datos"};
    Field &FILTROS = datos.memory("FILTROS", Kind::Text, 1), &FILA = datos.memory("FILA", Kind::Integer);
    GridView *lines = nullptr;

    Tfconsreviprecios();
    void describe();
    void save();
};
FORM(Tfconsreviprecios)

Tfconsreviprecios::Tfconsreviprecios() : PriceRevision("Consulta Revisión de precios")
{
    CRevision.parameters["ID"] = revision.toInt();
    CRevision.open();
    show(int(RVPR_LISTA.integer()));
    const bool may = fdm.valide_acceso("FACTURACION", 3), annulled = RVPR_ANULADO == "S",
               open = may && !annulled && RVPR_CONFIRMA != "S";
    for (Field *f : {&RVPR_PREF, &RVPR_NUMERO, &RVPD_DESC, &RVPD_UNIDAD, &RVPD_PRVIEJO, &RVPD_COSTO, &RVPD_PORC, &RPVD_SUGERIDO})
        f->readOnly = true;
    for (Field *f : {&RVPR_FECHA, &RVPR_FECINI, &RVPR_FECFIN, &RVPR_CONFIRMA, &ARTI_COD, &RVPR_PRNUEVO}) f->readOnly = !open;
    CDetalle.afterInsert([this] { CDetalle["RVPR_ANULADO"] = "N"; });
    CDetalle.beforePost([this] { if (ARTI_COD.isEmpty()) CDetalle.cancel(); });
    ARTI_COD.onChange([this] { describe(); });
    FILA.minimum = 0;
    datos.open();
    FILA = 0;
    FILTROS.onChange([this] { lines->showFilters(FILTROS == "S"); });

    const Launch labels{.form = "Tfimprarticulo", .shape = Launch::Modal, .handOver = [this] {
        fdm.Quorvan.execute("delete from ARTICULOS_REPORTE");
        fdm.Quorvan.execute("insert into ARTICULOS_REPORTE (ARTI_COD) "
                            "select distinct ARTI_COD from REVPRECIOS_DETALLE where RVPR_ID = ? and ARTI_COD is not null", {revision});
        give(handoff.articulo_elegido, ARTI_COD.text());
        give(fdmfact.documento_rotulos, revision);
        give(fdmArt.fila_rotulos, FILA.amount());
        fdmArt.rotulos_lista = true;
    }};
    GridView &grid = named(lines, Grid(CDetalle,
        {GridColumn(ARTI_COD, "Articulo").letters(9).first(),
            GridColumn(RVPD_DESC, "Descripción").letters(30),
            {RVPD_UNIDAD, "Unidad"},
            {RVPD_PRVIEJO, "Pr.Anterior"},
            GridColumn(RVPD_COSTO, "Costo").format(cents),
            {RVPD_PORC, "Porc"},
            {RPVD_SUGERIDO, "Sugerido"},
            {RVPR_PRNUEVO, "Nuevo precio"}}));
    grid.sorts().locked([this](const Field &f) { return &f == &ARTI_COD && !ARTI_COD.stored().isNull(); });
    if (open) grid.grows();
    content(Column(annulled ? Stamp(39, revision) : Column(),
        head(Edit(RVPR_PREF, "Prefijo:"), Column()),
        grid,
        Line(Check(FILTROS, "Habilitar filtros"), Gap(), Edit(FILA, "Fila Inicio de los rótulos:").width(180)),
        Buttons(open ? Button("F2: Grabar", [this] { save(); }) : Button("F2: Imprimir", [this] { print(); }),
            Button("F11:Rótulos", labels),
            Button("Replicar Inv.", [this] { replicatePrices(prices(), int(RVPR_LISTA.integer()), true); }).when(may && !annulled),
            Button("Esc: Salir", [this] { close(); }))));
    onActivate([this] { lines->setFocus(); });
}

// An article that is added, as the database sees it today.
void Tfconsreviprecios::describe()
{
    const Row r = fdm.Quorvan.row("select DESCR, UNIDAD, FIJO, COSTO, PORC, SUGERIDO, NUEVO from REVISA_PRECIOS_ARTICULO(?, ?) where LISTA = ?",
        {ARTI_COD, RVPR_FECFIN, RVPR_LISTA});
    if (!r && !ARTI_COD.isEmpty()) {
        tell("El artículo " + ARTI_COD.text() + " no tiene precio en esta lista.");
        return ARTI_COD.clear();
    }
    int column = 0;
    for (Field *f : {&RVPD_DESC, &RVPD_UNIDAD, &RVPD_PRVIEJO, &RVPD_COSTO, &RVPD_PORC, &RPVD_SUGERIDO, &RVPR_PRNUEVO}) *f = r[column++];
}

// Somebody else may have confirmed or annulled it since it was opened here.
void Tfconsreviprecios::save()
{
    Transaction all(fdm.Quorvan);
    const Rows now = fdm.Quorvan.execute("select RVPR_CONFIRMA, RVPR_ANULADO from REVISION_PRECIOS where RVPR_ID = ? with lock", {revision});
    if (now.empty() || now[0][0].text() == "S" || now[0][1].text() == "S") {
        all.rollback();
        return tell("Otro usuario ya confirmó o anuló esta revisión. NO se grabarán los cambios.");
    }
    CRevision.applyUpdates();
    all.commit();
    finish();
}
