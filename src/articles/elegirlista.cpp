// Which price list is to be revised.
#include "services/dmart.h"
#include "shell/dm.h"
#include "toolkit/button.h"
#include "toolkit/fields.h"
#include "toolkit/form.h"

struct Tfelegirlista : Form {
    DataSet CListprecios{"CListprecios"}, elegida{"elegida"};
    FIELDS(CListprecios, LIPR_COD, LIPR_NOM)
    FIELDS(elegida, LISTA)

    Tfelegirlista() : Form("Revisar lista de precios ", {360, 130})
    {
        CListprecios.from(fdmArt.TListprecios).open();
        if (fdm.sucursal) CListprecios.filter(QString("((SUCU_ID = %1) OR (SUCU_ID = 0))").arg(fdm.sucursal));
        elegida.memory("LISTA", Kind::Text, 10);
        elegida.open();
        KeyButton &revisar = Button("Revisar", [this] {
            if (LISTA.isEmpty()) return;
            fdmArt.codigo_lista = LISTA.text();
            finish(Ok);
        });
        revisar.setToolTip("Compara la lista actual con el sugerido");
        content(Column(Line(Lookup(LISTA, "Lista:", LIPR_COD, {&LIPR_NOM}).grows()),
            Line(revisar, Gap(), Button("Esc: Salir", [this] { close(); }))));
    }
};
FORM(Tfelegirlista)
