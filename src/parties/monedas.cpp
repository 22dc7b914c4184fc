// Currencies.
#include "shell/tableeditor.h"

struct Tfmonedas : TableEditor {
    DataSet CMoneda{"CMoneda"};

    Tfmonedas() : TableEditor("Monedas", {458, 320}, CMoneda)
    {
        CMoneda.select("select * from TIPOS_MONEDA order by TIMO_COD");
        content(Column(table(Grid(CMoneda, {{CMoneda["TIMO_COD"], "Código"}, {CMoneda["TIMO_NOMBRE"], "Nombre"}})
                                 .file("Monedas", "Monedas")),
            Line(Gap(), saves(), forgets())));
        CMoneda.open();
    }
};
FORM(Tfmonedas)
