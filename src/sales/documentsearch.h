// The frame of the searches for documents: by number, date, name or one thing more. From the rows found a document is consulted,
// annulled with a reason, and followed to whatever hangs on it.
//
//   Tfbuscremision::Tfbuscremision() : DocumentSearch("Búsqueda de remisiones a clientes", 32)
//   {
//       list({
//           .columns = "D.REVT_ID, D.PREF_PRE, D.REVT_NUMERO, …", .name = "REVT_NOMTERC", .fourth = {"Vended&or", "VEND_COD"},
//           .grid = Grid(CBusccomp, {{PREF_PRE, "Pref."}, {REVT_NUMERO, "Número"}, …}),
//           .buttons = {&Button("F4: Consultar", consult), &Button("F3: Anular", [this] { annul(); }), &linked("F8: cruces", "Tfcrucesdoc"), …},
//           .consult = consult, .annulment = {.option = 32, .ask = "la remisión", .erase = "la REMISION", .used = "la remisión ya que fue utilizada"},
//       });
//   }
// A long list comes at once in the order of columns that have a descending index: the column, then the key.
#pragma once
#include "annulment.h"
#include "shell/search.h"

class DocumentSearch : public Search {
protected:
    DocumentSearch(const QString &title, int type, bool works = true);

    DataSet CBusccomp{"CBusccomp"};
    Field &POSICION = busqueda.memory("POSICION", Kind::Text, 1), &SOLO = busqueda.memory("SOLO", Kind::Text, 1);

    struct Documents {
        QString columns, joins;                           // of the rows; D is the document
        QString name;                                     // the column "&Tercero" searches; or a query of D, in brackets
        std::pair<QString, QString> fourth;               // the last way to search, and its column
        int way = 2;                                      // chosen at first
        bool recent = false;                              // without a text only the last days, as configured
        QString date;                                     // its column, when it isn't called FECHA
        std::pair<QString, QString> only;                 // a box that narrows the list, and its condition
        QString named = "&Tercero";                       // the caption of the way that searches the name
        QString always;                                   // a condition that all rows meet
        const char *point = "D.PTVT_ID";                  // where it was sold, which tells its branch when the prefix doesn't
        GridView &grid;
        std::initializer_list<QWidget *> buttons;
        std::function<void()> consult, pick;
        Annulment annulment;
    };
    void list(const Documents &d);
    KeyButton &linked(const QString &caption, const char *form);          // opens what hangs on the current document
    Launch consulting(const char *form, QString &wanted); // which finds the current document's key there
    void annul() { annulling_->start(); }                 // or deletes, when it is annulled already

    Field &ID;                                            // of the current document
    QString id() const { return CBusccomp.isEmpty() ? QString() : ID.text(); }
    QString number() const { return (prefix_ ? prefix_->text() : QString()) + number_.text(); }

private:
    void compose();
    bool comesSoon(const QString &by, const QString &order, const QString &where) const;

    const Tfdm::DocumentTable &table_;
    Field *prefix_, &number_;                             // a project has no prefix
    QStringList ways_;                                    // the columns
    QString columns_, joins_, condition_, always_, point_, order_, date_;
    bool recent_ = false;
    std::optional<Annulling> annulling_;
};
