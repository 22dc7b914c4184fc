// Posts the cost of sales again after a purchase was corrected.
#include "shell/dm.h"
#include "toolkit/button.h"
#include "toolkit/fields.h"
#include "toolkit/form.h"
#include "toolkit/grid.h"

struct Tfchequeocostos : Form {
    DataSet rango{"rango"}, CDocumentos{"CDocumentos"};
    Field &DESDE = rango.memory("DESDE", Kind::Date), &HASTA = rango.memory("HASTA", Kind::Date),
          &PREF = CDocumentos.memory("PREF", Kind::Text, 4), &NUMERO = CDocumentos.memory("NUMERO", Kind::Text, 8);
    KeyButton *recalcular = nullptr;

    Tfchequeocostos() : Form("Recálculo de costos contables", {445, 460})
    {
        rango.open();
        fillMonth(DESDE, HASTA);
        CDocumentos.onlyRead().open();
        content(Column(
            Text("Esta opción vuelve a calcular el valor de las cuentas de inventario y costo en ventas para los "
                 "comprobantes de ventas y devoluciones en ventas del rango de fechas indicado en caso que se hayan "
                 "efectuado ajustes al costo posteriores al registro de las ventas."),
            Line(Edit(DESDE, "Fecha Inicial:"), Edit(HASTA, "Fecha Final:")),
            Grid(CDocumentos, {{PREF, "Prefijo"}, {NUMERO, "Número"}}),
            Line(named(recalcular, Button("F5: Recalcular", [this] { post(); })),
                Navigator(CDocumentos, "first prior next last"),
                Gap(),
                Button("Salir", [this] { close(); }))));
        onKey("Esc", [this] { close(); });
    }
    void post()
    {
        Rows changed;
        {
            const Busy busy("Recalculando costos en ventas en contabilidad ...");
            changed = fdm.Quorvan.execute("select * from RECONTABILICE_COSTOS_VENTAS(?, ?)", {DESDE, HASTA});
        }
        for (const Row &r : changed) {
            CDocumentos.append();
            PREF = r["PREF"];
            NUMERO = r["NUMERO"];
            CDocumentos.post();
        }
        CDocumentos.first();
        recalcular->setEnabled(false);
    }
};
FORM(Tfchequeocostos)
