// Brands and their sub-brands.
#include "copies.h"
#include "services/dmart.h"
#include "services/dmter.h"
#include "shell/tableeditor.h"

struct TFMarcas : TableEditor {
    DataSet CMarcas{"CMarcas"}, CSubmarca{"CSubmarca"};
    FIELDS(CMarcas, MARC_COD, MARC_NOM, MARC_DSCTO, MARC_COMIPOR, MARC_PROVEEDOR, MARC_TIENDA)
    FIELDS(CSubmarca, SUBM_COD, SUBM_NOM, SUBM_DSCTO)

    TFMarcas() : TableEditor("Definición de Fabricantes/marcas", {550, 530}, CMarcas)
    {
        CMarcas.select("select * from MARCAS order by MARC_COD").cascades();
        CSubmarca.from(fdmArt.TSubmarca).detailOf(CMarcas, {"MARC_COD"});
        MARC_PROVEEDOR.searches([](const QString &words) { return fdmter.pickSupplier(words); });

        content(Column(table(Grid(CMarcas,
                           {{MARC_COD, "Código"},
                               {MARC_NOM, "Nombre"},
                               GridColumn(MARC_DSCTO, "Dscto").letters(5),
                               GridColumn(MARC_COMIPOR, "%Com").letters(5),
                               GridColumn(MARC_PROVEEDOR, "Proveedor").letters(10),
                               {MARC_TIENDA, "Cod.Tienda"}})
                           .file("Marcas"), "Fabricantes"),
            table(Grid(CSubmarca, {{SUBM_COD, "Código"}, {SUBM_NOM, "Nombre"}, {SUBM_DSCTO, "Dscto"}}).file("Marcas"), "Marcas"),
            Line(Gap(), saves(), forgets())));

        CMarcas.open();
    }
    void stored() override
    {
        replicateBrands(MARC_COD.text());
        close();
    }
};
FORM(TFMarcas)
