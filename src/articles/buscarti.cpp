#include "buscarti.h"
#include "beside.h"
#include "copies.h"
#include "services/dmart.h"
#include "services/dmfact.h"
#include "shell/handoff.h"
#include "shell/menu.h"
#include "toolkit/style.h"

FORM(TFBuscarti)

TFBuscarti::TFBuscarti() : Search("Busqueda de artículos")
{
    const bool line = std::exchange(handoff.busqueda_desde_documento, false);
    const QColor notForSale = colorOf(
        fdm.configuracion("INVENTARIO", "ARTICULOS", "COLOR PARA ARTICULOS EN ESTADO DE NO VENDER"));
    INVIMA.visible = fdm.enabled("INVENTARIO", "ARTICULOS", "MOSTRAR CODIGO INVIMA EN CONSULTA DE ARTICULOS");
    EXISTEN.visible = fdm.enabled("FACTURACION", "ARTICULOS", "VER EXISTENCIA EN CONSULTA ARTICULOS");

    CArticulos
        .select(
            "select * from CONSULTA_ARTICULOS_VTAS(current_date, :CUALES, :MODULO, :LISTA, :P1, :ALGUNA, :CAMPO, :P2, :P3, :P4, :P5)")
        .onlyRead()
        .parameters = {{"MODULO", fdm.modulo}, {"LISTA", fdmArt.codigo_lista.toInt()}};
    INACTIVOS.onChange([this] { search(); });

    const Launch modify = opens("TFEditararti", handoff.articulo_elegido);
    const Launch create{.form = "TFNuevoarti", .handOver = [] { fdm.require(accessModule(), 0); }};
    const Launch labels{.form = "Tfimprarticulo", .shape = Launch::Modal, .handOver = [this] {
        give(handoff.articulo_elegido, CODIGO.text());
        fdmArt.rotulos_lista = false;
        fdmfact.documento_rotulos.clear();
    }};
    build({
        .by = "Buscar por :",
        .ways = {{0, "Códig&o"}, {1, "Descri&pción"}, {2, "&Adicional"}, {3, "Cod. &Barras"}},
        .way = 1,
        .options = {&Check(TODAS, "Traer sólo los artículos con TODAS las palabras"),
            &Check(INACTIVOS, "Mostrar inactivos")},
        .grid = Grid(CArticulos,
            {GridColumn(CODIGO, "Artículo").letters(9), {DES, "Descripción"}, GridColumn(REF, "Cód.Barras").letters(15),
                {FAMILIA, "Fami"}, GridColumn(GRUPO, "Grupo").letters(15), {SUBG, "Subg"},
                GridColumn(MARCA, "Marca").letters(14), {SUBMARCA, "Subm"}, {INVIMA, "Invima"}, {UNIDAD, "Unidad"},
                GridColumn(IVA, "IVA").letters(5), {EXISTEN, "Existencia"}, GridColumn(PRECIO, "Precio").letters(11),
                {CLASE, "Clase"}})
                    .sorts()
                    .file("BusArti")
                    .colors([this, notForSale](const Field &) -> GridLook {
                        if (ESTADO == "I") return {.text = Qt::red};
                        if (ESTADO == "N") return {.text = notForSale.isValid() ? notForSale : colorOf("navy")};
                        return {};
                    }),
        .key = CODIGO,
        .start = DES,
        .text = fdmArt.texto_buscar,
        .at = fdmArt.texto_buscar.isEmpty() ? handoff.articulo_elegido : QString(),
        .inText = fdm.configuracion("INVENTARIO", "ARTICULOS",
                      "UBICAR CURSOR INCIALMENTE EN LA CASILLA DE BUSQUEDA O EN LA GRILLA DE DATOS") == "BUSQUEDA",
        .hint =
            "Para ubicar un artículo seleccione la columna por la que lo quiere ubicar y digite parte del dato del artículo a buscar.",
        .buttons = {&Button("F2:Actualizar", [this] { refresh(); }), &Button("F3: Borrar", [this] { remove(); }),
            &Button("F4: Modificar", modify), &Button("F5: Nuevo", create),
            fdm.modulo == "COMPRAS" ? &Button("F6:Proveedor", opens("Tfprovxart", handoff.articulo_existencia))
                                    : &Button("F6:Clientes", opens("Tfartxcli", handoff.articulo_elegido)),
            &Button("F7: Movimto", opens("Tfmovarti", handoff.articulo_elegido)),
            &Button("F8:Existencia", opens("TFExistencias", handoff.articulo_existencia)),
            &Button("F9: Precios", opens("Tfconsprecios", handoff.articulo_consulta)), &Button("F11: Rótulos", labels),
            &Button("Vta Año", opens("Tfvtasanualesa", fdmArt.articulo_ventas)),
            &choosing("Enter:Selecc."), &Button("Esc:Salir", [this] { close(); })},
        .ask =
            [this, line] {
                const QStringList w = words();
                auto &p = CArticulos.parameters;
                p["CUALES"] = works ? (INACTIVOS == "S" ? "S" : "C") : line ? "N" : "C";
                p["ALGUNA"] = TODAS == "S" ? "N" : "S";
                p["CAMPO"] = CAMPO;
                for (int i = 0; i < 5; ++i) p["P" + QString::number(i + 1)] = w[i];
                handoff.texto_busqueda = CAMPO == "0" ? "CODIGO" : CAMPO == "3" ? "REF" : "DES";
            },
        .modify = modify,
        .pick = [this] { handoff.articulo_elegido = CODIGO.text(); },
        .letters = 3,
    });
    onKey("Shift+F6", opens("Tfdatosadicart", handoff.articulo_consulta));
    onKey("Shift+F10", [this] { goToText(); });
    onKey("Shift+F12", opens("Tfconsartixprod", handoff.articulo_consulta));
    onActivate([] { handoff.articulo_elegido.clear(); });
}

void TFBuscarti::remove()
{
    requireOrClose(accessModule(), 2);
    if (CArticulos.isEmpty() || !confirm("Esta seguro de eliminar el artículo " + DES.text() + "?")) return;
    const QString code = CODIGO.text();
    erase("Articulo", "ARTI_COD");
    replicateDeletion(code);
}
