// The window that prints one document. A member of this frame is its description:
//
//   struct Tfimprremision : PrintForm {
//       Tfimprremision() : PrintForm({.title = "Imprimir remisión", .what = "la remisión", .document = remisionPrint(),
//           .key = fdmfact.remision_imprimir, .settings = "REMISIONES",
//           .subject = "-REMISION VENTA No ", .body = "Adjunto remisión venta expedida a su nombre."}) {}
//   };
//   FORM(Tfimprremision)
//
// Whoever opens it leaves the document's key in the field that the description names, and calls exec().
#pragma once
#include "print.h"
#include "toolkit/form.h"
#include <QTemporaryDir>

class QCheckBox;

struct PrintTask {
    QString title, what;                                  // "Imprimir factura", "la factura"
    const PrintedDocument &document;
    QString &key;
    // their category names a second printer; empty: there is one copy
    QString settings = {};
    // a statement; another rate than 1 offers the document's own currency
    const char *rate = nullptr;
    QString subject = {}, body = {};                      // of the mail; without them it isn't mailed
    bool brief = false;                                   // prints once, in one way
};

class PrintForm : public Form {
public:
    explicit PrintForm(const PrintTask &task);
protected:
    virtual void printMore() {}                           // what goes with the document
    QCheckBox *offer(const QString &caption, bool checked);
    void refuse(const QString &why);                      // to print it at all
    bool arrange(
        Print &p, std::optional<Layout> layout, const QString &orSay = "No se encontró el formato de impresión.");
    void give(Print &p);                                  // on paper, or as a file of the mail that is being written
    // on paper, or where the user wants it; the printer by its logical name
    void put(Print &p, const QString &printer);
    const int id;
private:
    void print();
    void mail();
    void run();
    void leave();
    const PrintTask task_;
    QWidget *offers_;
    KeyButton *print_, *mail_ = nullptr;
    QCheckBox *foreign_ = nullptr;
    bool general_ = false;
    struct Files {                                        // of the mail
        QTemporaryDir folder;                             // nobody else reads it, and it goes with them
        QStringList paths;
    };
    std::optional<Files> files_;
};
