// The articles that can stand in for one.
#include "beside.h"
#include "services/dmart.h"

struct Tfequivaleart : BesideArticle {
    DataSet CEquivale{"CEquivale"};
    FIELDS(CEquivale, AREQ_ITEM, AREQ_EQUIVALE)
    Field &DESCRIPCION = CEquivale.calculated(
        "DESCRIPCION", Kind::Text, [this] { return fdmArt.desc_articulo(AREQ_EQUIVALE.text()); });

    Tfequivaleart() : BesideArticle("Equivalencias", {600, 320})
    {
        CEquivale.select("select * from ARTICULO_EQUIVALENCIA where ARTI_COD = :ARTI_COD order by AREQ_ITEM")
            .detailOf(CArticulo, {"ARTI_COD"})
            .numbers(AREQ_ITEM)
            .beforePost([this] { if (AREQ_EQUIVALE.isEmpty()) CEquivale.cancel(); });
        AREQ_ITEM.readOnly = true;
        GridView &rows = Grid(CEquivale,
            {GridColumn(AREQ_ITEM, "#").letters(3),
                {AREQ_EQUIVALE, "Equivalencia"},
                {DESCRIPCION, "Descripción"}});
        AREQ_EQUIVALE.searches([](const QString &words) { return fdmArt.pickArticle(words); });
        AREQ_EQUIVALE.onChange([this] {
            if (!(AREQ_EQUIVALE == article)) return;
            tell("El código equivalente no puede ser igual al artículo.");
            AREQ_EQUIVALE.clear();
            throw Cancelled();
        });
        content(Column(table(rows.file("Equivalencias")), Line(Gap(), saves(), forgets("ESC: Cancelar"))));
        onActivate([this, &rows] {
            takeArticle(AREQ_EQUIVALE);
            rows.setFocus();
            rows.go(AREQ_EQUIVALE);
        });
        begin(CEquivale);
    }
};
FORM(Tfequivaleart)
