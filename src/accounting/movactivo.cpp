// The vouchers that have touched a fixed asset.
//   Form::give(fdmcnt.activo_elegido, ACFJ_COD.text()); Form::open("Tfmovactivo");
#include "services/dmcnt.h"
#include "toolkit/button.h"
#include "toolkit/form.h"
#include "toolkit/grid.h"

struct Tfmovactivo : Form {
    DataSet CMovimiento{"CMovimiento"};
    FIELDS(CMovimiento, ID, TIPO, PREFIJO, NUMERO, FECHA, CONCEPTO)

    Tfmovactivo() : Form("Movimiento por activo", {676, 273})
    {
        const QString asset = fdmcnt.activo_elegido;
        CMovimiento.select("select * from COMPROBANTES_ACTIVO(:ACTIVO) order by FECHA").key({"ID"}).onlyRead();
        CMovimiento.parameters["ACTIVO"] = asset;
        KeyButton &consultar = Button("F4: Consultar", [this] { show(); });
        content(Column(Heading(asset + "   " + fdmcnt.desc_activo(asset)),
            Grid(CMovimiento,
                {{TIPO, "Tipo"},
                    {PREFIJO, "Pref."},
                    {NUMERO, "Número"},
                    GridColumn(FECHA, "Fecha").letters(9),
                    {CONCEPTO, "Concepto"}})
                .sorts()
                .chosen([this] { show(); }),
            Line(Navigator(CMovimiento, "first prior next last"), Gap(), consultar, Button("Esc: Salir", [this] {
                close();
            }))));
        onKey("F8", [this] { show(); });
        onActivate([this] { CMovimiento.refresh(); });
        CMovimiento.open();
    }
    void show() { if (!CMovimiento.isEmpty()) fdmcnt.openVoucher(ID.text()); }
};
FORM(Tfmovactivo)
