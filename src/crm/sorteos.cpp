// Raffles among the ballots that customers get for what they buy. The database gives the ballots.
#include "services/dmart.h"
#include "services/dmcrm.h"
#include "services/dmfact.h"
#include "shell/search.h"

struct Tfsorteos : Search {
    DataSet CSorteos{"CSorteos"};
    FIELDS(CSorteos, SORC_ID, SORC_PREF, SORC_FECINI, SORC_FECFIN, SORC_FECHA, SORC_PREMIO, SORC_TOTMIN, SORC_FAIN, SORC_GRIN, SORC_SGIN,
        SORC_MARC, SORC_ARTI)

    Tfsorteos() : Search("Sorteos programados", true)
    {
        CSorteos.onlyRead();
        const Launch modify = opens("Tfnvosorteo", fdmfact.sorteo_elegido);
        build({
            .by = "Buscar por: ",
            .ways = {{"SORC_FECHA", "&Fecha"}, {"SORC_PREMIO", "&Premio"}},
            .way = "SORC_FECHA",
            .options = {&Check(TODAS, "Buscar e&n cualquier orden")},
            .grid = Grid(CSorteos,
                {{SORC_ID, "Cód"}, {SORC_PREF, "Pref."}, {SORC_FECINI, "Desde"}, {SORC_FECFIN, "Hasta"}, {SORC_FECHA, "Fecha"},
                    GridColumn(SORC_PREMIO, "Premio").letters(30), {SORC_TOTMIN, "$ Mínimo"}, {SORC_FAIN, "Fam."}, {SORC_GRIN, "Grup."},
                    {SORC_SGIN, "Subg."}, {SORC_MARC, "Marca"}, {SORC_ARTI, "Artículo"}})
                        .sorts().file("Sorteos"),
            .key = SORC_ID,
            .start = SORC_PREMIO,
            .buttons = {&Button("F3:&Eliminar", [this] { remove(); }),
                &Button("F4:&Modificar", modify),
                &Button("F5:&Nuevo", Launch{.form = "Tfnvosorteo", .handOver = [] { give(fdmfact.sorteo_elegido, QString("0")); }}),
                &Button("F8: Números", Launch{.form = "Tfboletasorteo", .handOver = [this] {
                    if (CSorteos.isEmpty()) throw Cancelled();
                    give(fdmcrm.prefijo_boletas, SORC_PREF.text());
                }}),
                &Button("Esc: Salir", [this] { close(); })},
            .ask = [this] { lookFor(CSorteos, "select * from SORTEOS_CONFIGURACION where "); },
            .modify = modify,
            .textKey = "Shift+F12",
        });
        onReturn([this] { refresh(); });
    }
    void remove()
    {
        if (CSorteos.isEmpty()
            || !confirm("Desea borrar definitivamente el sorteo de " + SORC_FECHA.shown() + ":" + SORC_PREMIO.text() + " ?")) return;
        erase("SORTEOS_CONFIGURACION", "SORC_ID");
    }
};
FORM(Tfsorteos)

struct Tfboletasorteo : Search {
    const QString prefix = std::exchange(fdmcrm.prefijo_boletas, {});
    DataSet CBoletas{"CBoletas"};
    FIELDS(CBoletas, SORT_NUMERO, SORT_NOMBRE, SORT_DIR, SORT_TEL, SORT_CC, SORT_MONTO)

    Tfboletasorteo() : Search("Boletas sorteo", true)
    {
        CBoletas.onlyRead();
        build({
            .by = "Buscar por: ",
            .ways = {{"SORT_NUMERO", "&Número"}, {"SORT_NOMBRE", "&Cliente"}},
            .way = "SORT_NUMERO",
            .options = {&Check(TODAS, "Buscar e&n cualquier orden")},
            .grid = Grid(CBoletas,
                {GridColumn(SORT_NUMERO, "Número").count(), GridColumn(SORT_NOMBRE, "Cliente").letters(32), {SORT_DIR, "Dirección"},
                    {SORT_TEL, "Teléfonos"}, {SORT_CC, "C.C."}, {SORT_MONTO, "Compra"}})
                        .sorts().file("Boletas"),
            .key = SORT_NUMERO,
            .start = SORT_NOMBRE,
            .buttons = {&Button("Esc: Salir", [this] { close(); })},
            .ask =
                [this] {
                    lookFor(CBoletas, "select SORT_NUMERO, SORT_NOMBRE, SORT_DIR, SORT_TEL, SORT_CC, SORT_MONTO from SORTEO_FACTURA "
                                      "where coalesce(SORT_PREF, '') = :PREF and ");
                    CBoletas.parameters["PREF"] = prefix;
                },
            .modify = [] {},
            .textKey = "Shift+F12",
        });
    }
};
FORM(Tfboletasorteo)

struct Tfnvosorteo : Form {
    const QString id = std::exchange(fdmfact.sorteo_elegido, {});
    const bool isNew = id.isEmpty() || id == "0";
    DataSet CSorteo{"CSorteo"}, CFamilias{"CFamilias"}, CGrupos{"CGrupos"}, CSubgrupos{"CSubgrupos"}, CMarcas{"CMarcas"};
    FIELDS(CSorteo, SORC_ID, SORC_PREMIO, SORC_TEXTO, SORC_FECINI, SORC_FECFIN, SORC_FECHA, SORC_TOTMIN, SORC_PREF, SORC_GRIN, SORC_FAIN,
        SORC_SGIN, SORC_MARC, SORC_ARTI, SORC_UNASOLA)

    Tfnvosorteo() : Form("Nuevo Sorteo", {640, 480})
    {
        SORC_ARTI.searches([](const QString &words) { return fdmArt.pickArticle(words); });
        CFamilias.select("select FAIN_COD, FAIN_NOM from FAMILIA_INVENTARIO order by FAIN_COD").open();
        CGrupos.select("select FAIN_COD, GRIN_COD, GRIN_NOM from GRUPO_INVENTARIO order by FAIN_COD, GRIN_COD").open();
        CSubgrupos.select("select FAIN_COD, GRIN_COD, SGIN_COD, SGIN_NOM from SUBGRUPO_INVENTARIO order by SGIN_COD").open();
        CMarcas.select("select MARC_COD, MARC_NOM from MARCAS order by MARC_COD").open();
        CSorteo.select("select * from SORTEOS_CONFIGURACION where SORC_ID = :ID").parameters["ID"] = isNew ? QString("0") : id;
        CSorteo.afterInsert([this] { SORC_UNASOLA = "N"; });
        SORC_GRIN.within(SORC_FAIN, CGrupos["FAIN_COD"]);
        SORC_SGIN.within(SORC_FAIN, CSubgrupos["FAIN_COD"]).within(SORC_GRIN, CSubgrupos["GRIN_COD"]);

        content(Column(
            Line(Edit(SORC_ID, "Código:").width(80), Edit(SORC_PREF, "Prefijo:").width(80), Edit(SORC_PREMIO, "Premio:").grows()),
            Memo(SORC_TEXTO, "Texto:"),
            Line(Edit(SORC_FECINI, "Fecha desde:"), Edit(SORC_FECFIN, "Fecha hasta:"), Edit(SORC_FECHA, "Fecha sorteo:")),
            Line(Edit(SORC_TOTMIN, "Compra mínima:"), Check(SORC_UNASOLA, "Una sola boleta por factura")),
            Group("Aplica para:", Column(
                Line(Lookup(SORC_FAIN, "Familia:", CFamilias["FAIN_COD"], {&CFamilias["FAIN_NOM"], &CFamilias["FAIN_COD"]}),
                    Lookup(SORC_GRIN, "Grupo:", CGrupos["GRIN_COD"], {&CGrupos["GRIN_NOM"], &CGrupos["GRIN_COD"]}),
                    Lookup(SORC_SGIN, "Subgrupo:", CSubgrupos["SGIN_COD"], {&CSubgrupos["SGIN_NOM"], &CSubgrupos["SGIN_COD"]})),
                Line(Lookup(SORC_MARC, "Marca:", CMarcas["MARC_COD"], {&CMarcas["MARC_NOM"], &CMarcas["MARC_COD"]}),
                    Edit(SORC_ARTI, "Artículo:").opens("Buscar artículos")))),
            Line(Gap(), Button("F2: Grabar", [this] { if (CSorteo.applyUpdates()) close(); }), Button("Esc: Cancelar", [this] { forget(); }))));

        CSorteo.open();
        if (isNew) CSorteo.insert();
        else if (CSorteo.isEmpty()) {
            tell("No se encontró el sorteo indicado.");
            throw Cancelled();
        }
    }
};
FORM(Tfnvosorteo)
