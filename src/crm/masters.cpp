// What prospects are sorted by, and why people get in touch with them: short lists, opened beside their fields.
#include "services/dmcrm.h"
#include "shell/tableeditor.h"

struct Tfclasescontacto : ShortTable {
    Tfclasescontacto() : ShortTable("Clases de contactos", {420, 350}, fdmcrm.TClasescontacto,
        {{"CRCL_ID", "Cód"}, {"CRCL_NOMBRE", "Nombre"}}, "Clasescontacto") {}
};
FORM(Tfclasescontacto)

struct Tftiporelacion : ShortTable {
    Tftiporelacion() : ShortTable("Tipos de relación", {420, 350}, fdmcrm.PTiporelacion,
        {{"CRTR_ID", "Cód."}, {"CRTR_NOMBRE", "Nombre"}}, "Relaciones") {}
};
FORM(Tftiporelacion)

struct Tfagrupacion : ShortTable {
    Tfagrupacion() : ShortTable("Agrupación prospectos", {420, 350}, fdmcrm.TAgrupacion,
        {{"CRAG_ID", "Cód"}, {"CRAG_NOMBRE", "Nombre"}}, "Agrupacion") {}
};
FORM(Tfagrupacion)

struct Tfmotivos : TableEditor {
    DataSet CMotivos{"CMotivos"};
    FIELDS(CMotivos, CREM_ID, CREM_NOMBRE, CREM_GENERAL, CREM_ACTIVO)

    Tfmotivos() : TableEditor("Motivos comunicación", {460, 350}, CMotivos)
    {
        CMotivos.from(fdmcrm.TMotivos).afterInsert([this] { CREM_ACTIVO = "S"; });
        content(Column(table(Grid(CMotivos,
                           {{CREM_ID, "Cód."},
                               {CREM_NOMBRE, "Nombre"},
                               GridColumn(CREM_GENERAL, "General").check(),
                               GridColumn(CREM_ACTIVO, "Activo").check()})
                                   .file("Motivos")),
            Line(Gap(), saves(), forgets())));
        CMotivos.open();
    }
};
FORM(Tfmotivos)
