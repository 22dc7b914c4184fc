// Sectors of customers' branches, in three levels.
#include "shell/dm.h"
#include "shell/tableeditor.h"

struct Tfsectores : TableEditor {
    DataSet CSector{"CSector"}, CSubsector{"CSubsector"}, CMicrosector{"CMicrosector"};

    Tfsectores() : TableEditor("Sectores", {560, 560}, CSector)
    {
        fdm.require("CARTERA", 60);
        CSector.select("select * from SECTOR order by SECT_ID").cascades();
        CSubsector.select("select * from SUBSECTOR where SECT_ID = :SECT_ID order by SSEC_ID")
            .cascades()
            .detailOf(CSector, {"SECT_ID"});
        CMicrosector.select("select * from MICROSECTOR where SECT_ID = :SECT_ID and SSEC_ID = :SSEC_ID order by MSEC_ID")
            .detailOf(CSubsector, {"SECT_ID", "SSEC_ID"});
        content(Column(table(Grid(CSector, {{CSector["SECT_ID"], "Código"}, {CSector["SECT_NOMBRE"], "Nombre"}})),
            table(Grid(CSubsector, {{CSubsector["SSEC_ID"], "Código"}, {CSubsector["SSEC_NOMBRE"], "Nombre"}}),
                "Subsector"),
            table(Grid(CMicrosector, {{CMicrosector["MSEC_ID"], "Código"}, {CMicrosector["MSEC_NOMBRE"], "Nombre"}}),
                "Microsector"),
            Line(Gap(), saves(), forgets())));
        CSector.open();
    }
};
FORM(Tfsectores)
