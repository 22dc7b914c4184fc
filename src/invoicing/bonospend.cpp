// The vouchers that can still pay something; the chosen one goes to whoever asked.
#include "services/dmcja.h"
#include "shell/dm.h"
#include "shell/handoff.h"
#include "toolkit/button.h"
#include "toolkit/form.h"
#include "toolkit/grid.h"

struct Tfbonospend : Form {
    DataSet CBonos{"CBonos"};
    FIELDS(CBonos, FORMA, NUMERO, ITEM, FECHA, MONTO)

    Tfbonospend() : Form("Bonos pendientes", {420, 280})
    {
        CBonos.select("select * from BONOS_DISPONIBLES(:FECHA)").onlyRead().parameters["FECHA"] = fdmcja.fecha_bono;
        content(Column(
            Grid(CBonos, {{NUMERO, "Factura"}, {ITEM, "Item"}, {FECHA, "Fecha"}, {MONTO, "Monto"}}).chosen([this] {
                choose();
            }),
            Line(Gap(), Button("Enter:Selecciona", [this] { choose(); }), Button("ESC: Salir", [this] { close(); }))));
        CBonos.open();
    }
    void choose()
    {
        if (CBonos.isEmpty()) return;
        handoff.forma_bono = FORMA.text();
        handoff.banco_bono = "0";
        handoff.cuenta_bono = NUMERO.text();
        handoff.numero_bono = ITEM.text();
        finish(Ok);
    }
};
FORM(Tfbonospend)
