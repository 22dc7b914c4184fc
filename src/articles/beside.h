// A form beside an article's own keeps what hangs on one article, whose code the opener leaves in handoff.articulo_consulta. Its
// rows are details of CArticulo: all are stored, or none, and the other companies get them with the article.
//
//   struct Tfcodigosbarrart : BesideArticle {
//       DataSet CBarras{"CBarras"};
//       Tfcodigosbarrart() : BesideArticle("Códigos de barras", {510, 200})
//       {
//           CBarras.select("select * from BARRAS_ARTICULO where ARTI_COD = :ARTI_COD").detailOf(CArticulo, {"ARTI_COD"});
//           content(Column(table(Grid(CBarras, {…})), Line(Gap(), saves(), forgets("ESC: Cancelar"))));
//           begin(CBarras);
//       }
//   };
#pragma once
#include "shell/handoff.h"
#include "shell/tableeditor.h"
#include "toolkit/fields.h"

// By another article, or as a barcode. A proposal is free, and looked at again when it is stored.
void mayNotBeTaken(Field &code, const QString *proposal = nullptr);
QString accessModule();                                   // whose rights the forms of articles ask

class BesideArticle : public TableEditor {
protected:
    BesideArticle(const QString &title, QSize size);
    void begin(DataSet &table);                           // with a new row where it has none
    static GridColumn UnitColumn(Field &f, std::function<QStringList()> units);      // one of these, and no other
    static QWidget &after(FieldWidget &amount, const char *unit);          // "Peso: [   ] gr."
    void takeArticle(Field &f);                           // that was scanned or chosen meanwhile, into this or a new row
    void stored() override;

    const QString article = std::exchange(handoff.articulo_consulta, {});
    DataSet CArticulo{"CArticulo"};                       // its code and description, unless it selects more
};
