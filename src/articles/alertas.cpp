// What people are to be reminded of when they use an article.
#include "beside.h"
#include "shell/dm.h"

struct Tfalertas : BesideArticle {
    DataSet CAlertas{"CAlertas"};
    FIELDS(CAlertas, ARTI_ITEM, ARAL_MENSAJE, ARAL_FECHAINI, ARAL_FECHAFIN, ARAL_USUARIO)

    Tfalertas() : BesideArticle("Alertas artículo", {760, 320})
    {
        CAlertas.select("select * from ARTICULO_ALERTAS where ARTI_COD = :ARTI_COD order by ARTI_ITEM")
            .detailOf(CArticulo, {"ARTI_COD"})
            .numbers(ARTI_ITEM)
            .afterInsert([this] { ARAL_USUARIO = fdm.usuario; });
        content(Column(table(Grid(CAlertas,
                           {{ARAL_MENSAJE, "Mensaje"},
                               {ARAL_FECHAINI, "Fec.Inicial"},
                               {ARAL_FECHAFIN, "Fec. Final"},
                               GridColumn(ARAL_USUARIO, "Usuario").letters(12)})),
            Line(Gap(), saves(), forgets())));
        begin(CAlertas);
    }
    void stored() override { close(); }                   // they stay in this company
};
FORM(Tfalertas)
