// The barcodes of an article, each for one of its units.
#include "beside.h"
#include "services/dmart.h"
#include "shell/dm.h"

struct Tfcodigosbarrart : BesideArticle {
    DataSet CBarras{"CBarras"};
    FIELDS(CBarras, COBA_COD, COBA_DES, COBA_UNIDAD, COBA_ACTIVO)
    const QStringList units = fdmArt.lista_unidades(article);

    Tfcodigosbarrart() : BesideArticle("Códigos de barras", {680, 300})
    {
        CBarras.select("select * from BARRAS_ARTICULO where ARTI_COD = :ARTI_COD").detailOf(CArticulo, {"ARTI_COD"});
        CBarras.afterInsert([this] {
            COBA_DES = CArticulo["ARTI_DES"];
            COBA_UNIDAD = units.value(0);
            COBA_ACTIVO = "S";
        });
        COBA_COD.onChange([this] { check(); });
        onActivate([this] {
            const QString scanned = std::exchange(handoff.articulo_elegido, {});
            if (scanned.isEmpty()) return;
            if (!COBA_COD.isEmpty()) CBarras.append();
            COBA_COD = scanned;
        });

        content(Column(table(Grid(CBarras,
                           {{COBA_COD, "Código barras"},
                               {COBA_DES, "Descripción"},
                               UnitColumn(COBA_UNIDAD, [this] { return units; }),
                               GridColumn(COBA_ACTIVO, "Activo").check()})
                           .file("CodBarras")),
            Line(Gap(), saves(), forgets("ESC:Cancelar"))));
        begin(CBarras);
    }

    void check()
    {
        if (COBA_COD.isEmpty() || COBA_COD.value() == COBA_COD.stored()) return;
        const Row taken = fdm.Quorvan.row(
            "select TIPO, ID, DESCRIPCION from VALIDE_ARTICULO(?) where TIPO <> '0'", {COBA_COD});
        if (!taken) return;
        tell(taken[0].text() == "1"
                 ? "El artículo " + taken[1].text() + " ya tiene ese código de barras."
                 : "El código ya está asignado como código principal del artículo " + taken[2].text());
        COBA_COD.clear();
        throw Cancelled();
    }
};
FORM(Tfcodigosbarrart)
