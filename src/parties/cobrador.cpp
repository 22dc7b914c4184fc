// The collectors. Where they are the sellers too, the database keeps them.
#include "services/dmter.h"
#include "shell/dm.h"
#include "shell/menu.h"
#include "shell/tableeditor.h"

struct Tfcobrador : TableEditor {
    DataSet CCobrador{"CCobrador"}, CSucursales{"CSucursales"};
    FIELDS(CCobrador, COBR_COD, COBR_NOM, COBR_ESTADO, SUCU_ID)
    Field &AGENCIA = CCobrador.lookup("AGENCIA", SUCU_ID, CSucursales["SUCU_ID"], CSucursales["SUCU_NOMBRE"]);
    const bool sellers = fdm.enabled("CARTERA", "COMISIONES", "UNIFICAR CODIGOS DE VENDEDORES Y COBRADORES");

    Tfcobrador() : TableEditor("Cobradores", {820, 420}, CCobrador)
    {
        fdm.require("CARTERA", 61);
        CSucursales.select("select * from SUCURSALES order by SUCU_ID").open();
        CCobrador.from(fdmter.TCobrador)
            .afterInsert([this] { COBR_ESTADO = "S"; })
            .beforePost([this] { if (COBR_NOM.isEmpty()) CCobrador.cancel(); });
        if (sellers) CCobrador.onlyRead();
        GridView &grid = Grid(CCobrador,
            {{COBR_COD, "Cod."},
                GridColumn(COBR_NOM, "Nombre").letters(26),
                GridColumn(COBR_ESTADO, "Estado").check(),
                GridColumn(CCobrador["COBR_DIRECCION"], "Dirección").letters(22),
                GridColumn(CCobrador["COBR_TELEFONOS"], "Teléfonos").letters(13),
                GridColumn(AGENCIA, "Agencia").letters(14)});
        KeyButton &stores = saves();
        stores.setEnabled(!sellers);
        content(Column(sellers ? Column(Navigator(CCobrador, "first prior next last"), grid) : table(grid),
            Line(stores, Button("F8: Comisión", Launch{"Tfcomicobro", -1, {}, [this] {
                if (COBR_COD.isEmpty() || (!sellers && !store())) throw Cancelled();
                Form::give(fdmter.cobrador_abrir, COBR_COD.text());
            }}), Gap(), forgets())));
        CCobrador.open();
    }
};
FORM(Tfcobrador)
