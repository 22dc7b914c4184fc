// The groups of fixed assets, with the lives and the method of depreciation that theirs have, and their subgroups.
#include "services/dmcnt.h"
#include "shell/tableeditor.h"

struct Tfgruposact : TableEditor {
    DataSet CGrupos{"CGrupos"}, CSubgrupos{"CSubgrupos"}, CMetodos{"CMetodos"};
    FIELDS(CGrupos, ACGR_ID, ACGR_NOM, ACGR_MESDEP, ACGR_DEP, ACGR_MESDEPN, ACGR_TIPODEP)
    FIELDS(CSubgrupos, ACSG_ID, ACSG_NOMBRE)
    Field &TIPO = CMetodos.memory("TIPO", Kind::Integer), &NOMBRE = CMetodos.memory("NOMBRE", Kind::Text, 30),
          &METODO = CGrupos.lookup("METODO", ACGR_TIPODEP, TIPO, NOMBRE);
    GridView *grupos = nullptr, *subgrupos = nullptr;

    Tfgruposact() : TableEditor("Grupos de activos", {600, 460}, CGrupos)
    {
        CMetodos.open();
        for (const char *name : {"Linea Recta", "Unidades/Horas producción", "Decreciente Suma dígitos",
                 "Decreciente Doble Porc.", "Decreciente Porcentaje fijo"}) {
            CMetodos.append();
            TIPO = CMetodos.loaded();
            NOMBRE = name;
            CMetodos.post();
        }
        CGrupos.from(fdmcnt.TActivogr).cascades().afterInsert([this] {
            ACGR_DEP = "S";
            ACGR_TIPODEP = 1;
        });
        CSubgrupos.from(fdmcnt.TActivosg).detailOf(CGrupos, {"ACGR_ID"});

        content(Column(table(named(grupos, Grid(CGrupos,
                                               {{ACGR_ID, "Cód."}, {ACGR_NOM, "Nombre"}, {ACGR_MESDEP, "Vida"},
                                                   GridColumn(ACGR_DEP, "Dep.").check(), {ACGR_MESDEPN, "Vida NIIF"},
                                                   GridColumn(METODO, "Tipo Dep.").letters(16)})), "Grupos"),
            table(named(subgrupos, Grid(CSubgrupos, {{ACSG_ID, "Cód."}, {ACSG_NOMBRE, "Nombre"}})), "Subgrupos"),
            Line(Gap(), saves("F2:Modificar"), Button("Selecciona", [this] { choose(); }), forgets("Esc:Salir"))));
        onKey("F12", [this] { (grupos->isAncestorOf(focusWidget()) ? subgrupos : grupos)->setFocus(); });
        onActivate([] { fdmcnt.grupo_activo = fdmcnt.subgrupo_activo = QString(); });
        CGrupos.open();
    }
    void choose()
    {
        if (!store()) return;
        fdmcnt.grupo_activo = ACGR_ID.text();
        fdmcnt.subgrupo_activo = ACSG_ID.text();
        finish(Ok);
    }
};
FORM(Tfgruposact)
