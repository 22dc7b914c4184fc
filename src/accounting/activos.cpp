// The fixed assets, and all that can be done with them. Whoever opened the list finds what was chosen in activo_elegido.
//   Form::open("Tfactivos");
#include "database/names.h"
#include "services/dmcnt.h"
#include "shell/search.h"

struct Tfactivos : Search {
    DataSet CActivos{"CActivos"};
    FIELDS(CActivos, ACFJ_COD, ACFJ_DESC, ACFJ_FECING, ACFJ_FECGAR, ACFJ_MODELO, ACFJ_MARCA, ACFJ_ACTIVO, ACFJ_DEP)

    Tfactivos() : Search("Activos fijos", false)
    {
        CActivos.onlyRead();
        const auto withCurrent = [this](const char *form) { return opens(form, fdmcnt.activo_elegido); };
        build({
            .by = "Buscar por:",
            .ways = {{0, "Códig&o"}, {1, "Descri&pción"}},
            .way = 0,
            .options = {&Check(TODAS, "Buscar e&n cualquier orden")},
            .grid = Grid(CActivos,
                {GridColumn(ACFJ_COD, "Código").letters(12),
                    {ACFJ_DESC, "Descripción"},
                    {ACFJ_FECING, "Ingreso"},
                    {ACFJ_FECGAR, "Garantía"},
                    GridColumn(ACFJ_MODELO, "Modelo").letters(14),
                    GridColumn(ACFJ_MARCA, "Marca").letters(14),
                    GridColumn(ACFJ_ACTIVO, "Activo").check(),
                    GridColumn(ACFJ_DEP, "Depreciar").check()})
                        .sorts()
                        .file("Apli_Clie."),
            .key = ACFJ_COD,
            .start = ACFJ_COD,
            .at = fdmcnt.activo_elegido,
            .buttons = {&Button("F3:&Eliminar", [this] { remove(); }),
                &Button("F4:&Modificar", withCurrent("Tfedtactivo")),
                &Button("F5:&Nuevo", Launch{.form = "Tfnvoactivo"}),
                &Button("Deterioro", withCurrent("Tfvalactivo")),
                &Button("F6:Dar Baja", withCurrent("Tfbajaactivo")),
                &Button("F7:Depreciar", Launch{.form = "Tfbuscdep"}),
                &Button("F8: Movimiento", withCurrent("Tfmovactivo")),
                &Button("F9:Reporte", Launch{.form = "Tfcataactivos"}),
                &choosing("Enter:Selecciona"),
                &Button("Esc:Salir", [this] { close(); })},
            .ask = [this] { ask(); },
            .pick = [this] { fdmcnt.activo_elegido = ACFJ_COD.text(); },
            .textKey = "Shift+F12",
        });
        onActivate([this, first = true]() mutable {
            if (!std::exchange(first, false)) refresh();
            fdmcnt.activo_elegido.clear();
        });
    }

    void ask()
    {
        const QString column = plainSql(CAMPO == "0" ? "ACFJ_COD" : "ACFJ_DESC");
        const QString found =
            TODAS == "S" ? " like '%' || cast(:TEXTO as varchar(255)) || '%'" : " >= cast(:TEXTO as varchar(255))";
        CActivos.select("select ACFJ_COD, ACFJ_DESC, ACFJ_FECING, ACFJ_FECGAR, ACFJ_MODELO, ACFJ_MARCA, ACFJ_ACTIVO, "
                        "ACFJ_DEP from ACTIVOS_FIJOS"
                        + (TEXTO.isEmpty() ? QString() : " where " + column + found) + " order by " + column);
        CActivos.parameters["TEXTO"] = TEXTO;
    }
    void remove()
    {
        if (CActivos.isEmpty() || !confirm("Desea borrar definitivamente el activo " + ACFJ_COD.text() + " ?")) return;
        erase("ACTIVOS_FIJOS", "ACFJ_COD");
    }
};
FORM(Tfactivos)
