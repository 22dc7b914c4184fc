// Who supplies an article, and at what cost.
#include "services/dmart.h"
#include "shell/dm.h"
#include "shell/handoff.h"
#include "toolkit/button.h"
#include "toolkit/fields.h"
#include "toolkit/form.h"
#include "toolkit/grid.h"

struct Tfprovxart : Form {
    DataSet CArticulo{"CArticulo"}, CProvarticulo{"CProvarticulo"};
    FIELDS(CArticulo, ARTI_COD, ARTI_DES, ARTI_UNIDAD, TAIV_PORC)
    FIELDS(
        CProvarticulo, TERC_NIT, TERC_NOM, PVAR_COD, PVAR_DES, PVAR_CALIFICA, PVAR_COSTO, PVAR_COSTOMASIVA, PVAR_FECHA)

    Tfprovxart() : Form("Proveedores por artículo", Cascade)
    {
        const QString article = std::exchange(handoff.articulo_existencia, {});
        CArticulo
            .select(
                "select ARTI_COD, ARTI_DES, ARTI_UNIDAD, TAIV_PORC from ARTICULO left join TARIFA_IVA using (TAIV_COD) "
                "where ARTI_COD = :CODIGO")
            .onlyRead()
            .parameters = {{"CODIGO", article}};
        CProvarticulo.select("select * from PROVEEDORES_ARTICULO(:CODIGO) order by PVAR_FECHA desc")
            .onlyRead()
            .parameters = {{"CODIGO", article}};
        content(Column(Line(Edit(ARTI_COD, "Artículo:"),
                           Edit(ARTI_DES, "Descripción:"),
                           Edit(ARTI_UNIDAD, "Unidad:"),
                           Edit(TAIV_PORC, "IVA:"),
                           Gap()),
            Grid(CProvarticulo,
                {{TERC_NIT, "NIT"},
                    {TERC_NOM, "Nombre"},
                    {PVAR_COD, "Código"},
                    {PVAR_DES, "Descripción"},
                    {PVAR_CALIFICA, "Califica"},
                    {PVAR_COSTO, "Costo"},
                    {PVAR_COSTOMASIVA, "Costo+Imp."},
                    {PVAR_FECHA, "Fecha"}})
                .sorts(),
            Line(Gap(), Button("ESC: Salir", [this] { close(); }))));
        CArticulo.open();
        CProvarticulo.open();
    }
};
FORM(Tfprovxart)
