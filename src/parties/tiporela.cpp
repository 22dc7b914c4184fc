// What contact persons are to their customer.
#include "shell/tableeditor.h"

struct Tftiporela : TableEditor {
    DataSet CTiporela{"CTiporela"};
    FIELDS(CTiporela, CORE_ID, CORE_NOM, CORE_ACTIVO)

    Tftiporela() : TableEditor("Tipos de relación", {460, 400}, CTiporela)
    {
        refusals = DataSet::None;
        CTiporela.select("select * from CONTACTOS_RELACION order by CORE_ID").afterInsert([this] { CORE_ACTIVO = "S"; });
        content(Column(table(Grid(CTiporela,
                           {{CORE_ID, "Código"}, {CORE_NOM, "Nombre"}, GridColumn(CORE_ACTIVO, "Activo").check()})),
            Line(Gap(), saves(), forgets())));
        CTiporela.open();
    }
};
FORM(Tftiporela)
