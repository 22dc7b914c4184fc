// The units in which an article is bought and sold besides its own.
#include "beside.h"
#include "shell/dm.h"

struct Tfunidadarticulo : BesideArticle {
    DataSet CUnidades{"CUnidades"};
    FIELDS(CUnidades, UNAR_UNIDAD, UNAR_FACCAN, UNAR_FACPRE, UNAR_ACTIVA, UNAR_COMPRA, UNAR_VENTA, UNAR_PTOVTA)

    GridView *units = nullptr;

    Tfunidadarticulo() : BesideArticle("Presentaciones", {560, 300})
    {
        CUnidades.select("select * from UNIDAD_ARTICULO where ARTI_COD = :ARTI_COD order by UNAR_FACCAN")
            .detailOf(CArticulo, {"ARTI_COD"});
        CUnidades.afterInsert([this] {
            UNAR_ACTIVA = "S";
            UNAR_COMPRA = "N";
        });
        UNAR_FACCAN.onChange([this] { UNAR_FACPRE = UNAR_FACCAN; });
        UNAR_FACPRE.readOnly = fdm.enabled(
            "INVENTARIO", "ARTICULOS", "INACTIVAR FACTOR DE PRECIO DE FORMA QUE SIEMPRE SEA IGUAL AL DE CANTIDAD");

        content(Column(table(named(units, Grid(CUnidades,
                           {{UNAR_UNIDAD, "Unidad"},
                               {UNAR_FACCAN, "Factor Cantidad"},
                               {UNAR_FACPRE, "Factor Precio"},
                               GridColumn(UNAR_ACTIVA, "Activa").check(),
                               GridColumn(UNAR_COMPRA, "Compra").check(),
                               GridColumn(UNAR_VENTA, "Vta.").check(),
                               GridColumn(UNAR_PTOVTA, "PtoVta").check()})
                           .file("Presentaciones"))),
            Line(Gap(), saves(), forgets("ESC: Cancelar"))));
        CUnidades.beforePost([this] {                     // in such a unit nothing would be taken from stock
            if (!CUnidades.editing() || UNAR_FACCAN.amount() > 0) return;
            tell("No puede dejar el factor de cantidad vacio.");
            units->go(UNAR_FACCAN);
            throw Cancelled();
        });
        begin(CUnidades);
    }
};
FORM(Tfunidadarticulo)
