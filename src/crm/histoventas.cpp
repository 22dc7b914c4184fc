// What each agency sold in a month, typed by hand: budgets and the analysis by seller compare with it.
#include "services/dmfact.h"
#include "shell/dm.h"
#include "shell/tableeditor.h"

struct Tfhistoventas : Form {
    DataSet CHistoria{"CHistoria"}, CAgencias{"CAgencias"};
    FIELDS(CHistoria, HIVE_ANO, HIVE_MES, SUCU_ID, HIVE_VENTA)
    Field &AGENCIA = CHistoria.lookup("AGENCIA", SUCU_ID, CAgencias["SUCU_ID"], CAgencias["SUCU_NOMBRE"]);

    Tfhistoventas() : Form("Histórico de ventas", {520, 420})
    {
        CAgencias.select("select SUCU_ID, SUCU_NOMBRE from SUCURSALES order by SUCU_ID").open();
        CHistoria.from(fdmfact.THistoventas).beforePost([this] { if (HIVE_VENTA.isNull()) CHistoria.cancel(); });
        content(Column(Navigator(CHistoria),
            Grid(CHistoria,
                {{HIVE_ANO, "Año"}, {HIVE_MES, "Mes"}, GridColumn(AGENCIA, "Agencia").letters(24).pick([this] { return AGENCIA.names(); }).listed(),
                    GridColumn(HIVE_VENTA, "Venta mes").letters(16)})
                .grows().file("Historico"),
            Line(Gap(), Button("F2: &Grabar", [this] { if (CHistoria.applyUpdates()) close(); }), Button("ESC:Cancela", [this] { forget(); }))));
        CHistoria.open();
    }
};
FORM(Tfhistoventas)
