// What a product is made of.
#include "services/dmart.h"
#include "shell/dm.h"
#include "shell/handoff.h"
#include "toolkit/button.h"
#include "toolkit/form.h"
#include "toolkit/grid.h"

struct Tfconsartixprod : Form {
    DataSet CArticuloproducto{"CArticuloproducto"};
    FIELDS(CArticuloproducto, ARPR_CODBAR, ARTI_DES, ARPR_CANT, ARPR_UNIDAD)

    Tfconsartixprod() : Form("Composición producto", {560, 300})
    {
        const QString product = std::exchange(handoff.articulo_consulta, {});
        CArticuloproducto
            .select("select P.*, ARTI_DES from ARTICULOS_PRODUCTO P left join ARTICULO A on A.ARTI_COD = ARPR_COMP "
                    "where P.ARTI_COD = :CODIGO")
            .onlyRead()
            .parameters = {{"CODIGO", product}};
        content(Column(
            Text("Producto: " + product + "  " + fdmArt.desc_articulo(product)),
            Grid(CArticuloproducto, {GridColumn(ARPR_CODBAR, "Componente").letters(9), {ARTI_DES, "Descripción"},
                                     GridColumn(ARPR_CANT, "Cantidad").letters(8), {ARPR_UNIDAD, "Unidad"}})
                .sorts().file("CompProducto"),
            Line(Gap(), Button("ESC: Cancelar", [this] { close(); }))));
        CArticuloproducto.open();
    }
};
FORM(Tfconsartixprod)
