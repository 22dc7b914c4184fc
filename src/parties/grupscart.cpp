// Groups of receivables.
#include "shell/dm.h"
#include "shell/tableeditor.h"

struct TfGrupsCart : TableEditor {
    DataSet CGrupscart{"CGrupscart"};

    TfGrupsCart() : TableEditor("Grupos cartera", {480, 400}, CGrupscart)
    {
        fdm.require("CARTERA", 69);
        refusals = DataSet::None;
        CGrupscart.select("select * from GRUPO_CARTERA order by GRCA_COD");
        content(Column(table(Grid(CGrupscart,
                           {{CGrupscart["GRCA_COD"], "Código"},
                               {CGrupscart["GRCA_NOMBRE"], "Nombre"},
                               {CGrupscart["GRCA_DIAS"], "Dias"},
                               GridColumn(CGrupscart["GRCA_CARTPOS"], "Cartera").check()})
                           .file("grupos cartera")),
            Line(Gap(), saves(), forgets())));
        CGrupscart.open();
    }
};
FORM(TfGrupsCart)
