// Projects with their cost centres and subcentres; opened to pick, the answer is the current subcentre.
#include "services/dmcnt.h"
#include "shell/dm.h"
#include "shell/handoff.h"
#include "shell/tableeditor.h"

struct Tfcentros : TableEditor {
    DataSet CProyectos{"CProyectos"}, CCentros{"CCentros"}, CSubcentros{"CSubcentros"}, CSucursales{"CSucursales"};
    FIELDS(CProyectos, PROY_COD, PROY_NOM)
    FIELDS(CCentros, CENT_COD, CENT_NOM)
    FIELDS(CSubcentros, SUBC_COD, SUBC_NOM, SUBC_DIST, SUCU_ID, SUBC_ACTIVO)
    const bool picks = std::exchange(handoff.seleccion_cuenta, false);
    GridView *proyectos = nullptr, *centros = nullptr, *subcentros = nullptr;

    Tfcentros() : TableEditor("Registro de centros de costo", {430, 560}, CProyectos)
    {
        right = {"CONTABILIDAD", 20};
        CProyectos.select("select * from PROYECTOS order by PROY_COD").cascades();
        CCentros.select("select * from CENTROS where PROY_COD = :PROY_COD order by CENT_COD")
            .cascades()
            .detailOf(CProyectos, {"PROY_COD"});
        CSubcentros
            .select("select * from SUBCENTROS where PROY_COD = :PROY_COD and CENT_COD = :CENT_COD order by SUBC_COD")
            .detailOf(CCentros, {"PROY_COD", "CENT_COD"})
            .afterInsert([this] {
                SUBC_DIST = "N";
                SUBC_ACTIVO = "S";
            });
        CSucursales.select("select * from SUCURSALES order by SUCU_ID").open();

        content(Column(
            table(level(named(proyectos, Grid(CProyectos, {{PROY_COD, "Código"}, {PROY_NOM, "Nombre"}}))), "Proyectos"),
            table(level(named(centros, Grid(CCentros, {{CENT_COD, "Código"}, {CENT_NOM, "Nombre"}}))), "Centros de costo"),
            table(level(named(subcentros, Grid(CSubcentros,
                      {{SUBC_COD, "Código"},
                          {SUBC_NOM, "Nombre subcentro"},
                          GridColumn(SUBC_DIST, "Dist").check(),
                          GridColumn(SUCU_ID, "Agencia").pick([this] { return branches(); }).listed(),
                          GridColumn(SUBC_ACTIVO, "Usar").check()})))
                      .chosen([this] { choose(); }),
                "Subcentros de costo"),
            Line(Gap(), saves("F2: &Grabar"), Button("F7:Selecciona", [this] { choose(); }), forgets("Esc:Cancelar"))));

        onKey("F12", [this] { (proyectos->isAncestorOf(focusWidget()) ? centros : proyectos)->setFocus(); });
        if (picks) {
            proyectos->chosen([this] { centros->setFocus(); });
            centros->chosen([this] { subcentros->setFocus(); });
        }
        onActivate([] { fdmcnt.proyecto_elegido = fdmcnt.centro_elegido = QString(); });
        CProyectos.open();
    }
    // What was named needs a code. Who picks looks for codes by typing them, and changes none that is stored.
    GridView &level(GridView &grid)
    {
        Field &code = *grid.columns()[0].field, &name = *grid.columns()[1].field;
        grid.data().beforePost([&code, &name] {
            if (!code.isEmpty() || name.isEmpty()) return;
            refuseAt(code, "Debe indicar el código de " + name.text() + ".");
        });
        if (picks) grid.locked([&code](const Field &) { return !code.stored().isNull(); });
        return grid;
    }
    QStringList branches() const
    {
        QStringList all;
        CSucursales.eachRow([&] { all << SUCURSAL.text(); });
        return all;
    }
    bool store() override
    {
        if (TableEditor::store()) return true;
        if (!fdm.valide_acceso(right.module, right.option)) forget();
        return false;
    }
    void choose()
    {
        if (CProyectos.hasChanges() && !store()) return;  // nobody finds one that isn't stored
        const bool any = !CSubcentros.isEmpty();
        fdmcnt.proyecto_elegido = any ? PROY_COD.text() : QString();
        fdmcnt.centro_elegido = any ? CENT_COD.text() : QString();
        fdmcnt.subcentro_elegido = SUBC_COD.text();
        finish(picks ? Ok : None);
    }
    Field &SUCURSAL = CSucursales["SUCU_ID"];
};
FORM(Tfcentros)
