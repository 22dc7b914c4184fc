// The frame of the consultations: a stored document as it stands, who registered it, and why it was annulled. It is printed and
// posted from here, and its notes are read; nothing is ever stored.
//
//   Tfconsremision::Tfconsremision()
//       : DocumentView("Consulta de remisiones a clientes", {.type = 32, .header = "REVT_", .line = "RVDE_", …})
//   {
//       CFactura.select("select R.*, … from REMISIONES_VENTA R … where REVT_ID = :ID");
//       CDetalle.select("select … where REVT_ID = :ID order by RVDE_ITEM");
//       read();
//       show({.header = Column(…), .lines = Grid(CDetalle, {…}), .foot = Line(…), .lineData = Column(…), .buttons = Buttons(printing(), posting(), …)});
//   }
#pragma once
#include "columns.h"
#include "fields.h"
#include "figures.h"
#include "shell/dm.h"
#include "toolkit/button.h"
#include "toolkit/fields.h"
#include "toolkit/form.h"
#include "toolkit/grid.h"

QWidget &Stamp(int type, const QString &id);              // who annulled a document, and why

class DocumentView : public Form {
protected:
    struct Document {
        int type;
        const char *header, *line;                        // what its columns begin with
        QString &wanted;                                  // where the opener left its key
        int see, print;                                   // rights of module FACTURACION
        const char *missing;                              // when there is no such document
        const char *printForm;
        QString &printed;
        const char *file;                                 // proposed for the lines
    };
    DocumentView(const QString &title, const Document &document, QSize size = Cascade);

    DataSet CFactura{"CFactura"}, CDetalle{"CDetalle"}, CPantalla{"CPantalla"};
    const Document document;
    const QString id;
    Field &header(const char *name) { return CFactura.field(QString(document.header) + name); }
    Field &line(const char *name) { return CDetalle.field(QString(document.line) + name); }
    // of the lines, see columns.h
    std::vector<GridColumn> columns(const std::vector<LineColumn> &wanted)
    {
        const SalesFields lines(CDetalle, document.line);
        return lineColumns([&](const char *name) -> Field & { return lines.field(name); }, wanted);
    }
    Field &PREF_PRE = CFactura["PREF_PRE"], &ARTI_COD = CDetalle["ARTI_COD"],
          &PrNeto = CDetalle.memory("PrNeto", Kind::Amount, 4);
    Field &BARRAS = CPantalla.memory("BARRAS", Kind::Text, 30),
          &DESCRIPCION = CPantalla.memory("DESCRIPCION", Kind::Text, 255);
    Field &ENORIGEN = CPantalla.memory("ENORIGEN", Kind::Text, 1);        // amounts are in the currency of origin

    void read();                                          // ends the form when there is no such document
    // of the current line
    virtual Value netPrice() { return Amount(line("PRUNIT") * (100 - line("DTOPORC")) / 100); }
    virtual void convert(Amount) {}                       // the amounts into the currency of origin, by its rate
    virtual void summarize() {}                           // what the foot shows and no field holds
    Amount netToPay();

    struct Look { QWidget &header; GridView &lines; QWidget &foot, &lineData, &buttons; };
    void show(const Look &look);
    KeyButton &printing();
    KeyButton &posting();
    KeyButton &notes();
    KeyButton &stockCopy();                               // shown where the stock is kept in another company
    ArticleLine articleLine();                            // the current line as the article services ask for it
    bool annulled() { return header("ANULADO") == "S"; }
    static bool on(const char *category, const char *property) { return fdm.enabled("FACTURACION", category, property); }

private:
    void changeCurrency();
    void describeArticle();

    LineFigures figures_{*this, CDetalle, document.line, [this] { return articleLine(); }};
    Panel *lineData_ = nullptr;
};
