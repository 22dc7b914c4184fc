// A short list of articles for who keeps accounts, and two dialogs that make and change one by its code, description and unit.
#include "beside.h"
#include "database/names.h"
#include "services/dmart.h"
#include "shell/search.h"

struct Tfarticulos : Search {
    DataSet CArticulos{"CArticulos"};
    FIELDS(CArticulos, ARTI_COD, ARTI_DES, ARTI_UNIDAD)

    Tfarticulos() : Search("Artículos del inventario", false)
    {
        CArticulos.onlyRead();
        build({
            .by = "Buscar por: ",
            .ways = {{"ARTI_COD", "Códig&o"}, {"ARTI_DES", "Descri&pción"}},
            .way = "ARTI_COD",
            .options = {&Check(TODAS, "Buscar e&n cualquier orden")},
            .grid = Grid(CArticulos, {{ARTI_COD, "Código"}, {ARTI_DES, "Descripción"}, {ARTI_UNIDAD, "Unidad"}})
                        .sorts()
                        .file("Articulos"),
            .key = ARTI_COD,
            .start = ARTI_COD,
            .buttons = {&Button("F3:&Eliminar", [this] { remove(); }),
                &Button("F4:&Modificar", opens("Tfedtarticulo", handoff.articulo_inventario)),
                &Button("F5:&Nuevo", Launch{.form = "Tfnvoarticulo", .handOver = [] { fdm.require(accessModule(), 0); }}),
                &choosing("Enter:Selecciona"),
                &Button("Esc:Salir", [this] { close(); })},
            .ask =
                [this] {
                    const QString column = plainSql(CAMPO == "ARTI_DES" ? "ARTI_DES" : "ARTI_COD");
                    CArticulos.select(
                        QString("select ARTI_COD, ARTI_DES, ARTI_UNIDAD from ARTICULO where %1 %2 :TEXTO order by %1")
                            .arg(column, TODAS == "S" ? "containing" : ">="));
                    CArticulos.parameters["TEXTO"] = TEXTO.text();
                },
            .pick = [this] { handoff.articulo_inventario = ARTI_COD.text(); },
            .textKey = "Shift+F12",
        });
        onActivate([this] { refresh(); });
    }
    void remove()
    {
        fdm.require(accessModule(), 2);
        if (!CArticulos.isEmpty() && confirm("Desea borrar definitivamente el artículo " + ARTI_COD.text() + " ?"))
            erase("Articulo", "ARTI_COD");
    }
};
FORM(Tfarticulos)

struct ShortRecord : TableEditor {
    DataSet CArticulo{"CArticulo"};
    FIELDS(CArticulo, ARTI_COD, ARTI_DES, ARTI_UNIDAD, ARTI_USUARIO)

    explicit ShortRecord(const QString &title) : TableEditor(title, {520, 260}, CArticulo)
    {
        right = {accessModule(), 0};
        refusals = DataSet::None;
        CArticulo.select("select ARTI_COD, ARTI_DES, ARTI_UNIDAD, ARTI_USUARIO, ARTI_DESVAR, ARTI_TIPO, ARTI_EXIST, TAIV_COD "
                         "from ARTICULO where ARTI_COD = :COD");
        CArticulo.parameters["COD"] = std::exchange(handoff.articulo_inventario, {});
        CArticulo.afterEdit([this] { ARTI_USUARIO = fdm.usuario; });
        mayNotBeTaken(ARTI_COD);
        content(Column(Edit(ARTI_COD, "Código:"),
            Edit(ARTI_DES, "Descripción:").grows(),
            Edit(ARTI_UNIDAD, "Unidad:"),
            Line(saves(), Button("Esc: Cancelar", [this] { begin(); }), Button("Salir", [this] { close(); }))));
    }
    virtual void begin() { CArticulo.cancelUpdates(); }
};

struct Tfnvoarticulo : ShortRecord {
    Tfnvoarticulo() : ShortRecord("Nuevo artículo")
    {
        CArticulo.afterInsert([this] {
            CArticulo["ARTI_DESVAR"] = "S";
            CArticulo["ARTI_TIPO"] = "A";
            CArticulo["ARTI_EXIST"] = "B";
            ARTI_UNIDAD = "UNIDAD";
            CArticulo["TAIV_COD"] = 0;
            ARTI_USUARIO = fdm.usuario;
        });
        CArticulo.open();
        begin();
    }
    void begin() override                                 // the next one
    {
        ShortRecord::begin();
        CArticulo.append();
        go(ARTI_COD);
    }
};
FORM(Tfnvoarticulo)

struct Tfedtarticulo : ShortRecord {
    Tfedtarticulo() : ShortRecord("Modificar artículo") { CArticulo.open(); }
};
FORM(Tfedtarticulo)
