// What entries are about: kept here, and picked for a line of a voucher.
#include "services/dmcnt.h"
#include "shell/tableeditor.h"

struct Tfconceptos : TableEditor {
    DataSet CConceptos{"CConceptos"};
    FIELDS(CConceptos, CONC_COD, CONC_NOMBRE)
    GridView *conceptos = nullptr;

    Tfconceptos() : TableEditor("Conceptos", {420, 320}, CConceptos)
    {
        CConceptos.from(fdmcnt.TConceptoconta);
        content(Column(
            table(named(conceptos, Grid(CConceptos, {{CONC_COD, "Código"}, {CONC_NOMBRE, "Nombre"}}))
                      .chosen([this] { choose(); })),
            Buttons(saves("F2: &Grabar"), Button("Enter:Selecciona", [this] { choose(); }), forgets("Esc:Cancelar"))));
        // In a row that is being typed Enter goes on.
        onKey("Return", [this] { if (CConceptos.editing()) conceptos->enter(conceptos); else choose(); });
        CConceptos.open();
    }
    void choose()
    {
        if (CConceptos.isEmpty() || !store()) return;
        fdmcnt.concepto_contable_elegido = CONC_COD.text();
        finish(Ok);
    }
};
FORM(Tfconceptos)
