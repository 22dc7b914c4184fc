// The revisions of one price list, the last one first.
#include "sales/annulment.h"
#include "services/dmart.h"
#include "services/dmfact.h"
#include "shell/menu.h"
#include "toolkit/button.h"
#include "toolkit/fields.h"
#include "toolkit/form.h"
#include "toolkit/grid.h"

struct Tfbuscrevision : Form {
    const QString list = fdmArt.codigo_lista;
    DataSet CRevisiones{"CRevisiones"}, datos{"datos"};
    FIELDS(CRevisiones, RVPR_ID, RVPR_PREF, RVPR_NUMERO, RVPR_FECHA, RVPR_ANULADO)
    Field &LISTA = datos.memory("LISTA", Kind::Text, 30), &FILTROS = datos.memory("FILTROS", Kind::Text, 1);
    GridView *revisions = nullptr;
    Annulling annulling{*this,
        CRevisiones,
        39,
        {.option = 3,
            .ask = "la Revisión",
            .erase = "la Revisión",
            .used = "la Revisión ya que fue utilizada",
            .warning = "Por seguridad la anulación de este documento no reversará los cambios de precios. ",
            .reasons = false},
        [this] { CRevisiones.refresh(); }};

    Tfbuscrevision() : Form("Búsqueda de revisiones de precios", {560, 460})
    {
        CRevisiones
            .select("select RVPR_ID, RVPR_PREF, RVPR_NUMERO, RVPR_FECHA, RVPR_ANULADO from REVISION_PRECIOS "
                    "where RVPR_LISTA = :LISTA and RVPR_ID <> 0 and (cast(:SUCU as integer) = 0 or RVPR_PREF in (select PREF_PRE "
                    "from PREFIJOS where TIDO_COD = 39 and SUCU_ID in (0, :SUCU))) order by RVPR_ID desc")
            .onlyRead()
            .parameters = {{"LISTA", list.toInt()}, {"SUCU", fdm.sucursal}};
        datos.open();
        LISTA = fdm.Quorvan.value("select LIPR_NOM from LISTA_PRECIOS where LIPR_COD = ?", {list.toInt()});
        LISTA.readOnly = true;
        FILTROS.onChange([this] { revisions->showFilters(FILTROS == "S"); });
        const auto consult = [this] {
            if (!CRevisiones.isEmpty()) opens("Tfconsreviprecios", RVPR_ID.text())();
        };
        content(Column(Edit(LISTA, "Lista de precios:").width(260),
            named(revisions,
                Grid(CRevisiones,
                    {{RVPR_PREF, "Prefijo"},
                        GridColumn(RVPR_NUMERO, "Número").letters(10),
                        {RVPR_FECHA, "Fecha"},
                        GridColumn(RVPR_ANULADO, "Anulado").check()}))
                .sorts()
                .chosen(consult),
            Line(Check(FILTROS, "Habilitar filtros"), Gap()),
            Buttons(Button("F4: Modificar", consult),
                Button("F3: Anular", [this] { annulling.start(); }),
                Button("F5: Nuevo", [this] {
                    fdm.require("FACTURACION", 3);
                    opens("Tfreviprecios")();
                }),
                Button("Esc: Salir", [this] { close(); }))));
        onActivate([this] {
            CRevisiones.refresh();
            revisions->setFocus();
        });
        CRevisiones.open();
    }
    Launch opens(const char *form, const QString &revision = {})
    {
        return {.form = form, .handOver = [this, revision] {
            give(fdmArt.codigo_lista, list);
            if (!revision.isEmpty()) give(fdmfact.documento_rotulos, revision);
        }};
    }
};
FORM(Tfbuscrevision)
