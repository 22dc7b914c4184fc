// Sales channels and their subchannels.
#include "services/dmter.h"
#include "shell/dm.h"
#include "shell/tableeditor.h"

struct Tfcanal : TableEditor {
    DataSet CCanal{"CCanal"}, CSubcanal{"CSubcanal"};

    Tfcanal() : TableEditor("Canales de venta", {560, 500}, CCanal)
    {
        fdm.require("CARTERA", 60);
        CCanal.from(fdmter.TCanal).cascades();
        CSubcanal.from(fdmter.TSubcanal).detailOf(CCanal, {"CANA_COD"});
        content(Column(
            table(Grid(CCanal,
                {{CCanal["CANA_COD"], "Cód."}, {CCanal["CANA_NOM"], "Nombre"}, {CCanal["CANA_SCAU"], "Centro aux."}})),
            table(Grid(CSubcanal,
                      {{CSubcanal["SUBC_COD"], "Código"},
                          {CSubcanal["SUBC_NOM"], "Nombre"},
                          {CSubcanal["SUBC_DSCTO"], "Dscto%"}}),
                "Subcanal"),
            Line(Gap(), saves(), forgets())));
        CCanal.open();
    }
};
FORM(Tfcanal)
