// What an article costs in each price list, by unit.
#include "services/dmart.h"
#include "shell/dm.h"
#include "shell/handoff.h"
#include "toolkit/button.h"
#include "toolkit/fields.h"
#include "toolkit/form.h"
#include "toolkit/grid.h"

struct Tfconsprecios : Form {
    const QString article = std::exchange(handoff.articulo_consulta, {});
    DataSet datos{"datos"}, CUnidades{"CUnidades"}, CPrecios{"CPrecios"}, CListas{"CListas"};
    Field &ELUNIDAD = datos.memory("ELUNIDAD", Kind::Text, 8), &EPMINIMO = datos.memory("EPMINIMO", Kind::Amount, 2);
    FIELDS(CUnidades, UNIDAD)
    FIELDS(CListas, LIPR_COD, LIPR_NOM)
    FIELDS(CPrecios, LISTA, PRECIOB, NOMBRE, IVAPORC, IVAMONTO, PRECIOT, AUTOM, CANTMIN, SUBEMPRESA)
    Field &NOMLISTA = CPrecios.lookup("NOMLISTA", LISTA, LIPR_COD, LIPR_NOM);

    Tfconsprecios() : Form("Consulta de Precios", {820, 300})
    {
        CUnidades.select("select * from UNIDADES(:CODIGO)").parameters = {{"CODIGO", article}};
        CListas.select("select LIPR_COD, LIPR_NOM from LISTA_PRECIOS").whole();
        CPrecios.select("select * from PRECIOS_UNIDAD(:CODIGO, :UNIDAD) order by LISTA").onlyRead().parameters = {
            {"CODIGO", article}};
        CUnidades.open();
        CListas.open();
        datos.open();
        ELUNIDAD = UNIDAD;
        EPMINIMO.readOnly = true;
        EPMINIMO.visible = fdm.enabled("FACTURACION", "ARTICULOS", "VER COSTOS EN CONSULTA DE PRECIOS");
        ELUNIDAD.onChange([this] { read(); });
        read();

        content(Column(Line(Lookup(ELUNIDAD, "Unidad:", UNIDAD, {&UNIDAD}),
                           Edit(EPMINIMO, "Precio mínimo:"),
                           Gap()),
            Grid(CPrecios,
                {GridColumn(NOMLISTA, "Lista").letters(16),
                    {PRECIOB, "Base"},
                    GridColumn(NOMBRE, "Nombre").letters(18),
                    GridColumn(IVAPORC, "%IVA").letters(5),
                    {IVAMONTO, "Monto IVA"},
                    {PRECIOT, "Total"},
                    GridColumn(AUTOM, "Auto").check(),
                    {CANTMIN, "Cant.Mínima"}})
                .colors([this](const Field &) -> GridLook {
                    if (!fdm.sucursal || SUBEMPRESA.integer() != fdm.sucursal) return {};
                    return {.back = Qt::yellow, .bold = true};                    // the prices of the user's own branch
                }),
            Line(Gap(), Button("ESC:Salir", [this] { close(); }))));
        onKey("F2", [this] { close(); });
        onActivate([this] { CPrecios.refresh(); });
    }
    void read()
    {
        CPrecios.parameters["UNIDAD"] = ELUNIDAD;
        CPrecios.reopen();
        EPMINIMO = EPMINIMO.visible
                       ? Value(fdmArt.precio_minimo({.article = article, .unit = ELUNIDAD.text(), .withVat = true}))
                       : Value();
    }
};
FORM(Tfconsprecios)
