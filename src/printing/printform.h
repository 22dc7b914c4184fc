// The window that prints a document. A member of this frame is its description:
//
//   struct Tfimprremision : PrintForm {
//       Tfimprremision() : PrintForm({.title = "Imprimir remisión", .what = "la remisión", .document = remisionPrint(),
//           .key = &fdmfact.remision_imprimir, .settings = "REMISIONES", .general = true, .copies = "FACTURACION",
//           .subject = "-REMISION VENTA No ", .body = "Adjunto remisión venta expedida a su nombre."}) {}
//   };
//   FORM(Tfimprremision)
//
// Whoever opens it leaves the document's key in the field that the description names, and calls exec().
//
// Others ask what to print, in fields of their own. The document's rows and data items find them by their names, as
// :FECHA and given("FECHA"). selection() may name many documents: they come out in one job, each loaded in its turn.
//
//   FIELDS(Opciones, FECHA, PREFIJO)                      // members; the constructor goes on:
//   Opciones.memory("FECHA", Kind::Date); …
//   ask(Line(Edit(FECHA, "Fecha:"), Edit(PREFIJO, "Prefijo:")));
#pragma once
#include "print.h"
#include "toolkit/dataset.h"
#include "toolkit/form.h"
#include <QTemporaryDir>

class QCheckBox;
class QPagedPaintDevice;
struct Mail;

struct PrintTask {
    QString title, what;                                  // "Imprimir factura", "la factura"
    const PrintedDocument &document;
    QString *key = nullptr;                               // none where its own fields say what is printed
    // their category names a second printer; empty: there is one copy
    QString settings = {};
    // a statement; another rate than 1 offers the document's own currency
    const char *rate = nullptr;
    bool general = false;                                 // F10 prints with the layout that serves all prefixes
    // the module whose setting keeps it open for further copies; else it prints once
    QString copies = {};
    // the module that says whether the user is asked where to print; else the running one
    QString module = {};
    bool asks = false;                                    // always
    QString subject = {}, body = {};                      // of the mail; without them it isn't mailed
    bool brief = false;                                   // F4 closes it, and Enter doesn't print
};

class PrintForm : public Form {
public:
    explicit PrintForm(const PrintTask &task);
    QString written();                                    // its pages, in a file that goes with it; empty: it said why
    virtual const PrintedDocument &document() const { return task_.document; }
protected:
    DataSet Opciones{"Opciones"};
    void ask(QWidget &fields);                            // above the buttons; opens Opciones
    QCheckBox *offer(const QString &caption, bool checked);
    void refuse(const QString &why);                      // to print it at all

    virtual int layoutType(const Print &p) const { return p.type(); }    // a payment may print as a cheque
    virtual QString layout(const Print &p) const { return p.prefix(); }
    virtual int copies(const Print &) const { return 1; }         // on paper, each a job
    virtual QString missing(const Print &) const { return "No se encontró el formato de impresión."; }
    virtual std::vector<int> selection() { return {id}; }         // keys, or what load() knows them by; none prints nothing
    virtual void load(Print &p, int selected, bool foreign) { p.load(selected, foreign); }
    virtual void write(Mail &, const Print &) {}          // a letter of its own
    virtual void printMore() {}                           // what goes with the document
    virtual void run();                                   // all of that
    void print();                                         // what F2 does: it runs, and closes

    bool arrange(Print &p, std::optional<Layout> layout, const QString &orSay);
    void give(Print &p);                                  // on paper, or as a file of the mail that is being written
    // on paper, or where the user wants it; the printer by its logical name
    void put(Print &p, const QString &printer, const std::vector<int> &selected = {});    // else the loaded one
    const int id;
private:
    void add(int place, QWidget &w);
    void draw(Print &p, const std::vector<int> &selected, QPagedPaintDevice &device);
    void turnTo(Print &p, int selected);
    void mail();
    void leave();
    const PrintTask task_;
    QWidget *offers_;
    KeyButton *print_, *mail_ = nullptr;
    QCheckBox *foreign_ = nullptr;
    bool general_ = false;
    int loaded_ = 0;                                      // of the selection
    struct Files {                                        // of the mail, or to be looked at
        QTemporaryDir folder;                             // nobody else reads it, and it goes with them
        QStringList paths;
    };
    std::optional<Files> files_;
};
