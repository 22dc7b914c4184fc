// The warehouses, and the groups of articles that each of them keeps.
#include "accounting/centrefields.h"
#include "shell/tableeditor.h"

struct TFBodega : TableEditor {
    DataSet CBodegas{"CBodegas"}, CGuarda{"CGuarda"}, CSucursales{"CSucursales"}, CFamilias{"CFamilias"}, CGrupos{"CGrupos"};
    FIELDS(CBodegas, BODE_COD, BODE_NOM, SUCU_ID, BODE_LOTES, BODE_FACTURA, BODE_PROY, BODE_CENTRO, BODE_REPLICA,
        BODE_PREFSALREP, BODE_PREFENTREP)
    FIELDS(CGuarda, FAIN_COD, GRIN_COD)
    Field &AGENCIA = CBodegas.lookup("AGENCIA", SUCU_ID, CSucursales["SUCU_ID"], CSucursales["SUCU_NOMBRE"]),
          &FAMILIA = CGuarda.lookup("FAMILIA", FAIN_COD, CFamilias["FAIN_COD"], CFamilias["FAIN_NOM"]),
          &GRUPO = CGuarda.lookup("GRUPO", GRIN_COD, CGrupos["GRIN_COD"], CGrupos["GRIN_NOM"]);

    TFBodega() : TableEditor("Bodegas", Cascade, CBodegas)
    {
        CSucursales.select("select SUCU_ID, SUCU_NOMBRE from SUCURSALES order by SUCU_ID").open();
        CFamilias.select("select FAIN_COD, FAIN_NOM from FAMILIA_INVENTARIO order by FAIN_COD").open();
        CGrupos.select("select FAIN_COD, GRIN_COD, GRIN_NOM from GRUPO_INVENTARIO order by FAIN_COD, GRIN_COD").open();
        GRIN_COD.within(FAIN_COD, CGrupos["FAIN_COD"]);
        CBodegas.select("select * from BODEGA order by BODE_COD").cascades().afterInsert([this] {
            BODE_LOTES = "N";
            BODE_FACTURA = "S";
        });
        CGuarda.select("select * from BODEGAS_FAMILIA where BODE_COD = :BODE_COD order by FAIN_COD, GRIN_COD")
            .detailOf(CBodegas, {"BODE_COD"});

        picksCentre(BODE_PROY, BODE_CENTRO);
        content(Column(table(Grid(CBodegas,
                           {{BODE_COD, "Código"},
                               GridColumn(BODE_NOM, "Nombre").letters(22),
                               GridColumn(AGENCIA, "Agencia").letters(16),
                               GridColumn(BODE_LOTES, "Maneja lotes").check(),
                               GridColumn(BODE_FACTURA, "Permite facturar").check(),
                               {BODE_PROY, "Proyecto"},
                               {BODE_CENTRO, "Centro"},
                               GridColumn(BODE_REPLICA, "Compañía existencias").letters(12),
                               {BODE_PREFSALREP, "Pref. salidas"},
                               {BODE_PREFENTREP, "Pref. entradas"}})
                           .file("Bodegas")),
            table(Grid(CGuarda, {{FAMILIA, "Familia"}, {GRUPO, "Grupo"}}).file("Bodegas"), "Grupos de artículos que guarda"),
            Line(Gap(), saves(), forgets())));
        CBodegas.open();
    }
};
FORM(TFBodega)
