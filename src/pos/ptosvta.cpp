// The points of sale: where their goods and money are, how they number, and up to which day they are closed.
#include "parties/buscclie.h"
#include "shell/dm.h"
#include "shell/tableeditor.h"

struct Tfptosvta : TableEditor {
    DataSet CPuntos{"CPuntos"}, CSucursales{"CSucursales"}, CPrefijos{"CPrefijos"}, CBodegas{"CBodegas"}, CCajas{"CCajas"};
    FIELDS(CPuntos, PTVT_ID, PTVT_NOM, SUCU_ID, PREF_PRE, BODE_COD, CAJA_ID, PTVT_ACTIVO, PTVT_MODPREC, PTVT_FECCIE, TERC_NIT,
        PTVT_BALFACTOR, PTVT_DEC2799, PTVT_RESP)
    Field &AGENCIA = CPuntos.lookup("AGENCIA", SUCU_ID, CSucursales["SUCU_ID"], CSucursales["SUCU_NOMBRE"]),
          &PREFIJO = CPuntos.lookup("PREFIJO", PREF_PRE, CPrefijos["PREF_PRE"], CPrefijos["PREF_PRE"]),
          &BODEGA = CPuntos.lookup("BODEGA", BODE_COD, CBodegas["BODE_COD"], CBodegas["BODE_NOM"]),
          &CAJA = CPuntos.lookup("CAJA", CAJA_ID, CCajas["CAJA_ID"], CCajas["CAJA_NOMBRE"]);

    Tfptosvta() : TableEditor("Puntos de venta", Cascade, CPuntos)
    {
        fdm.require("FACTURACION", 123);
        CSucursales.select("select SUCU_ID, SUCU_NOMBRE from SUCURSALES order by SUCU_ID");
        CPrefijos.select("select PREF_PRE from PREFIJOS where TIDO_COD = 31 order by PREF_PRE");
        CBodegas.select("select BODE_COD, BODE_NOM from BODEGA order by BODE_COD");
        CCajas.select("select CAJA_ID, CAJA_NOMBRE from CAJAS order by CAJA_ID");
        CPuntos.select("select * from PUNTO_VENTA order by PTVT_ID").afterInsert([this] {
            SUCU_ID = 0;                                  // every branch
            PTVT_ACTIVO = PTVT_MODPREC = "S";
            PTVT_DEC2799 = "N";
        });
        TERC_NIT.searches(pickCustomer);
        BODE_COD.required = true;                         // without one it can't sell
        content(Column(table(Grid(CPuntos,
                           {GridColumn(PTVT_ID, "Código").letters(4),
                               GridColumn(PTVT_NOM, "Nombre").letters(20),
                               GridColumn(AGENCIA, "Agencia").letters(10),
                               {PREFIJO, "Prefijo"},
                               GridColumn(BODEGA, "Bodega").letters(15),
                               GridColumn(CAJA, "Caja").letters(15),
                               GridColumn(PTVT_ACTIVO, "Activo").check(),
                               GridColumn(PTVT_MODPREC, "Cambia precios").check(),
                               {PTVT_FECCIE, "Cerrado hasta"},
                               GridColumn(TERC_NIT, "Cliente contado").letters(12),
                               GridColumn(PTVT_BALFACTOR, "Factor balanza").letters(7),
                               GridColumn(PTVT_DEC2799, "D.2799").check(),
                               GridColumn(PTVT_RESP, "Responsable").letters(18)})
                           .file("PuntosVenta")),
            Line(Gap(), saves(), forgets())));
        DataSet::refreshAll({&CSucursales, &CPrefijos, &CBodegas, &CCajas, &CPuntos});
    }
};
FORM(Tfptosvta)
