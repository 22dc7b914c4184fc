// The countries of addresses.
#include "services/dmter.h"
#include "shell/tableeditor.h"

struct Tfpaises : TableEditor {
    DataSet CPaises{"CPaises"};

    Tfpaises() : TableEditor("Paises", {420, 400}, CPaises)
    {
        refusals = DataSet::None;
        CPaises.from(fdmter.TPaises);
        content(Column(table(Grid(CPaises, {{CPaises["PAIS_ID"], "Cód."}, {CPaises["PAIS_NOM"], "Nombre"}}).file("Paises")),
            Line(Gap(), saves(), forgets())));
        CPaises.open();
    }
};
FORM(Tfpaises)
