// The zones in which a seller works.
#include "salesforce.h"
#include "shell/menu.h"
#include "shell/tableeditor.h"

struct Tfzonavend : TableEditor {
    const Keeper vendedor = Keeper::seller();
    DataSet CZonavend{"CZonavend"}, CZonas{"CZonas"}, CSubzonas{"CSubzonas"};
    FIELDS(CZonavend, ZONA_ID, SUBZ_COD)
    Field &DISTRITO = CZonavend.lookup("DISTRITO", ZONA_ID, CZonas["ZONA_ID"], CZonas["ZONA_NOM"]),
          &ZONA = CZonavend.lookup("ZONA", SUBZ_COD, CSubzonas["SUBZ_COD"], CSubzonas["SUBZ_NOM"]);

    Tfzonavend() : TableEditor("Zonas vendedores", {560, 360}, CZonavend)
    {
        refusals = DataSet::None;
        CZonas.from(fdmter.TZona).open();
        CSubzonas.select("select * from SUBZONA order by ZONA_ID, SUBZ_COD").open();
        SUBZ_COD.within(ZONA_ID, CSubzonas["ZONA_ID"]);
        vendedor.owns(CZonavend.select("select * from VENDEDORES_ZONAS where VEND_COD = :CODE"), "VEND_COD");
        content(Column(
            table(Grid(CZonavend, {GridColumn(DISTRITO, "Zona").letters(26), GridColumn(ZONA, "Subzona").letters(26)}),
                vendedor.name),
            Line(Button("F5: Salarios", Launch{"Tfsalariovend", -1, {}, [this] {
                Form::give(fdmter.vendedor_abrir, QString::number(vendedor.code));
            }}), Gap(), saves(), forgets())));
        CZonavend.open();
    }
};
FORM(Tfzonavend)
