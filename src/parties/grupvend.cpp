// Groups of sellers.
#include "shell/tableeditor.h"

struct Tfgrupvend : TableEditor {
    DataSet CGrupvend{"CGrupvend"};

    Tfgrupvend() : TableEditor("Grupos vendedores", {760, 360}, CGrupvend)
    {
        refusals = DataSet::None;
        CGrupvend.select("select * from GRUPO_VENDEDOR order by GRVR_COD");
        const auto text = [this](const char *name, const char *title) {
            return GridColumn(CGrupvend[name], title).letters(20);
        };
        content(Column(table(Grid(CGrupvend,
                           {{CGrupvend["GRVR_COD"], "Cód."},
                               text("GRVE_NOM", "Nombre"),
                               text("GRVE_GRUPO", "Grupo 1"),
                               text("GRVE_GRUPO2", "Grupo 2"),
                               text("GRVE_GRUPO3", "Grupo 3")})),
            Line(Gap(), saves(), forgets())));
        CGrupvend.open();
    }
};
FORM(Tfgrupvend)
