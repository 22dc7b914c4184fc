#include "marcas.h"
#include "copies.h"
#include "parties/dmter.h"
#include "shell/dm.h"
#include "shell/handoff.h"
#include "toolkit/button.h"
#include "toolkit/grid.h"

FORM(TFMarcas)

TFMarcas::TFMarcas() : Form("Definición de Fabricantes/marcas", {550, 530})
{
    CMarcas.select("select * from MARCAS order by MARC_COD").cascades()
        .beforePost([this] { if (MARC_COD.isEmpty()) CMarcas.cancel(); });
    CSubmarca.select("select * from SUBMARCA where MARC_COD = :MARC_COD order by SUBM_COD")
        .detailOf(CMarcas, {"MARC_COD"})
        .beforePost([this] {
            if (SUBM_COD.isEmpty()) CSubmarca.cancel();
        });

    content(Column(Navigator(CMarcas, "first prior next last insert delete"),
        Grid(CMarcas,
            {{MARC_COD, "Código"},
                {MARC_NOM, "Nombre"},
                GridColumn(MARC_DSCTO, "Dscto").letters(5),
                GridColumn(MARC_COMIPOR, "%Com").letters(5),
                GridColumn(MARC_PROVEEDOR, "Proveedor").letters(10),
                {MARC_TIENDA, "Cod.Tienda"}})
            .grows()
            .sorts()
            .file("Marcas")
            .onDoubleClick(MARC_PROVEEDOR,
                [] {
                    handoff.modo_consulta = false;
                    Form::open("Tfbuscprove");
                }),
        Navigator(CSubmarca),
        Grid(CSubmarca, {{SUBM_COD, "Código"}, {SUBM_NOM, "Nombre"}, {SUBM_DSCTO, "Dscto"}})
            .grows()
            .sorts()
            .file("Marcas"),
        Line(Gap(), Button("F2: Grabar", [this] { save(); }), Button("Esc: Cancelar", [this] { close(); }))));

    onActivate([this] { if (!fdmter.nit_elegido.isEmpty()) MARC_PROVEEDOR = std::exchange(fdmter.nit_elegido, {}); });
    CMarcas.open();
}

void TFMarcas::save()
{
    if (!CMarcas.applyUpdates(DataSet::Kept)) return;
    replicateBrands(MARC_COD.text());
    close();
}
