// Cities with their freight, and their neighbourhoods.
#include "services/dmter.h"
#include "shell/tableeditor.h"

struct Tfciudades : TableEditor {
    DataSet CCiudades{"CCiudades"}, CBarrios{"CBarrios"};
    Panel *barrios;

    Tfciudades() : TableEditor("Ciudades", {620, 400}, CCiudades)
    {
        refusals = DataSet::None;
        CCiudades.from(fdmter.TCiudades).cascades().afterInsert([this] { CCiudades["CIUD_ACTIVA"] = "S"; });
        CBarrios.select("select * from BARRIOS where CIUD_COD = :CIUD_COD order by BARR_ID")
            .detailOf(CCiudades, {"CIUD_COD"});

        content(Column(table(Grid(CCiudades,
                           {{CCiudades["CIUD_COD"], "Código"},
                               {CCiudades["CIUD_NOM"], "Nombre"},
                               {CCiudades["CIUD_FLETE"], "Flete"},
                               {CCiudades["CIUD_FLEMIN"], "Fl.Mínimo"},
                               GridColumn(CCiudades["CIUD_ACTIVA"], "Activa").check()})
                           .file("Ciudades")),
            Line(Button("F5: Barrios", [this] { barrios->open(); }), Gap(), saves(), forgets())));
        GridView &names = Grid(CBarrios, {{CBarrios["BARR_ID"], "Cod."}, {CBarrios["BARR_NOMBRE"], "Nombre"}});
        names.file("Ciudades").height(8).setMinimumWidth(420);
        KeyButton &drops = Button("Cerrar", [this] {
            CBarrios.cancel();
            barrios->close();
        });
        drops.key = Qt::Key_Escape;
        barrios = &panel("Barrios",
            Column(table(names), Line(Gap(), Button("Continuar", [this] { barrios->close(); }), drops)));
        barrios->onClose([this] { CBarrios.leave(); });
        CCiudades.open();
    }
};
FORM(Tfciudades)
