// The carriers.
#include "services/dmfact.h"
#include "toolkit/button.h"
#include "toolkit/form.h"
#include "toolkit/grid.h"

struct Tftransporta : Form {
    DataSet CTransporta{"CTransporta"};
    FIELDS(CTransporta, TRSP_ID, TRSP_NOMBRE)

    Tftransporta() : Form("Transportadores", {469, 206})
    {
        CTransporta.select("select * from TRASPORTADORES order by TRSP_ID").beforePost([this] {
            if (TRSP_ID.isNull()) CTransporta.cancel();
        });
        content(Column(Navigator(CTransporta, "first prior next last insert delete"),
            Grid(CTransporta, {{TRSP_ID, "Cód"}, {TRSP_NOMBRE, "Nombre"}}).grows(),
            Line(Gap(),
                Button("F2: Grabar",
                    [this] {
                        if (CTransporta.applyUpdates()) close();
                    }),
                Button("ESC:Cancelar", [this] { forget(); }))));
        CTransporta.open();
    }
};
FORM(Tftransporta)
