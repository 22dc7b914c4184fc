// The units in which an article is bought and sold besides its own.
#include "beside.h"
#include "shell/dm.h"

struct Tfunidadarticulo : BesideArticle {
    DataSet CUnidades{"CUnidades"};
    FIELDS(CUnidades, UNAR_UNIDAD, UNAR_FACCAN, UNAR_FACPRE, UNAR_ACTIVA, UNAR_COMPRA, UNAR_VENTA, UNAR_PTOVTA)

    GridView *units = nullptr;

    Tfunidadarticulo() : BesideArticle("Presentaciones", {560, 300})
    {
        CArticulo.select("select ARTI_COD, ARTI_DES, ARTI_UNIDAD from ARTICULO where ARTI_COD = :COD");
        CUnidades.select("select * from UNIDAD_ARTICULO where ARTI_COD = :ARTI_COD order by UNAR_FACCAN")
            .detailOf(CArticulo, {"ARTI_COD"});
        CUnidades.afterInsert([this] {
            UNAR_ACTIVA = "S";
            UNAR_COMPRA = "N";
        });
        UNAR_FACCAN.onChange([this] { UNAR_FACPRE = UNAR_FACCAN; });
        UNAR_FACPRE.minimum = Amount("0.0001");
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
            if (!CUnidades.editing()) return;
            const bool own = UNAR_UNIDAD.value() == CArticulo["ARTI_UNIDAD"].value();
            if (own ? UNAR_FACCAN == 1 : UNAR_FACCAN.amount() > 0) return;
            refuseAt(UNAR_FACCAN, own ? "El factor de la unidad principal es 1." : "No puede dejar el factor de cantidad vacio.");
        });
        CUnidades.beforeDelete([this] {                   // a barcode without its unit would sell a single piece
            const Row used = fdm.Quorvan.row(
                "select 'el código de barras ' || COBA_COD from BARRAS_ARTICULO where ARTI_COD = ? and COBA_UNIDAD = ? union all "
                "select 'el producto ' || ARTI_COD from ARTICULOS_PRODUCTO where ARPR_COMP = ? and ARPR_UNIDAD = ?",
                {article, UNAR_UNIDAD.stored(), article, UNAR_UNIDAD.stored()});
            if (!used || CArticulo["ARTI_UNIDAD"].value() == UNAR_UNIDAD.stored()) return;
            tell("La unidad " + UNAR_UNIDAD.text() + " la usa " + used[0].text() + ".");
            throw Cancelled();
        });
        begin(CUnidades);
    }
};
FORM(Tfunidadarticulo)
