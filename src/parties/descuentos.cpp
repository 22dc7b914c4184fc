// Classes of customers' discounts: a percentage, and which discounts of article, zone and channel are added to it.
#include "services/dmter.h"
#include "shell/tableeditor.h"

struct Tfdescuentos : TableEditor {
    DataSet CDesctos{"CDesctos"};
    FIELDS(CDesctos, DCTO_GRUPO, DCTO_MARCA, DCTO_ZONA, DCTO_CANAL)

    Tfdescuentos() : TableEditor("Descuentos clientes", {880, 400}, CDesctos)
    {
        CDesctos.from(fdmter.TDesctos).afterInsert([this] {
            for (Field *f : {&DCTO_GRUPO, &DCTO_MARCA, &DCTO_ZONA, &DCTO_CANAL}) *f = "N";
        });
        content(Column(table(Grid(CDesctos,
                           {{CDesctos["DCTO_ID"], "Cód."},
                               {CDesctos["DCTO_NOMBRE"], "Nombre"},
                               {CDesctos["DCTO_PORCG"], "Porc.%"},
                               GridColumn(DCTO_GRUPO, "Grupo").check(),
                               GridColumn(DCTO_MARCA, "Marca").check(),
                               GridColumn(DCTO_ZONA, "Zona").check(),
                               GridColumn(DCTO_CANAL, "Canal").check(),
                               {CDesctos["DCTO_ARTINI"], "Art.Ini"},
                               {CDesctos["DCTO_ARTFIN"], "Art. fin"}})
                           .file("Descuentos")),
            Line(Gap(), saves(), forgets())));
        CDesctos.open();
    }
};
FORM(Tfdescuentos)
