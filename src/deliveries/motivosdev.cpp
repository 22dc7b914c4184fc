// Why goods come back.
#include "services/dmfact.h"
#include "shell/tableeditor.h"

struct Tfmotivosdev : TableEditor {
    DataSet CMotivos{"CMotivos"};
    FIELDS(CMotivos, MODV_ID, MODV_NOM)

    Tfmotivosdev() : TableEditor("Motivos devolución", {292, 350}, CMotivos)
    {
        refusals = DataSet::None;
        CMotivos.from(fdmfact.TMotivodev);
        content(Column(table(Grid(CMotivos, {{MODV_ID, "Cód."}, {MODV_NOM, "Nombre"}}).file("Motivos")),
            Line(Gap(), saves(), forgets())));
        CMotivos.open();
    }
};
FORM(Tfmotivosdev)
