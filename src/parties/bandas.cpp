// What sellers and collectors earn, in bands: from which amount, or from how many days on, it is how much.
#include "salesforce.h"
#include "shell/tableeditor.h"

struct Bands : TableEditor {
    const Keeper keeper;
    DataSet CBandas;

    Bands(const QString &title, const Keeper &k, const char *rows, const char *table, const char *owner,
        const char *item, std::initializer_list<std::pair<const char *, const char *>> columns, bool numbered = true)
        : TableEditor(title, {460, 340}, CBandas), keeper(k), CBandas(rows)
    {
        refusals = DataSet::None;
        CBandas.select(QString("select * from %1 where %2 = :CODE order by %3").arg(table, owner, item));
        keeper.owns(CBandas, owner);
        CBandas.numbers(CBandas[item]);
        CBandas[item].readOnly = true;
        std::vector<GridColumn> shown{GridColumn(CBandas[item], "#").when(numbered).letters(3)};
        for (const auto &[name, caption] : columns) shown.emplace_back(CBandas[name], caption);
        GridView &grid = Grid(CBandas, shown);
        content(Column(TableEditor::table(grid, keeper.name), Line(Gap(), saves(), forgets())));
        CBandas.open();
        grid.go(*shown[1].field);
    }
};

struct Tfcomiventa : Bands {
    Tfcomiventa() : Bands("Comisiones ventas", Keeper::seller(), "CComiventa", "COMISIONES", "VEND_COD", "COMI_ID",
        {{"COMI_INICIAL", "Monto inicial"}, {"COMI_FINAL", "Monto final"}, {"COMI_PORC", "Comision %"}}) {}
};
FORM(Tfcomiventa)

struct Tfcomicobro : Bands {
    Tfcomicobro() : Bands("Comisiones cobros", Keeper::collector(), "CComicobro", "COMISION_COBRO", "COBR_COD",
        "CMCB_ITEM", {{"CMCB_DIASINI", "Dias desde"}, {"CMCB_DIASFIN", "Días hasta"}, {"CMCB_PORC", "Comisión%"}}) {}
};
FORM(Tfcomicobro)

struct Tfsalariovend : Bands {
    Tfsalariovend() : Bands("Salarios vendedores", Keeper::seller(), "CSalariovend", "VENDEDOR_COMISION_SALARIO",
        "VEND_COD", "VCSA_ITEM", {{"VCSA_DESDE", "Desde"}, {"VCSA_HASTA", "Hasta"}, {"VCSA_SALARIO", "Salario"}}, false) {}
};
FORM(Tfsalariovend)
