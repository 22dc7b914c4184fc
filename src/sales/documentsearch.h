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
#include "shell/search.h"

struct Settlement {                                       // a document that paid this one, and may be annulled with it
    int type;
    const char *keys;                                     // selects the valid ones that paid document ?
    QString question;                                     // %1: its prefix and number. Asked when there is just one
    // without it this document stays, too. Takes the right to annul receipts
    bool needed = true;
};

struct Annulment {
    int option;                                           // the right it takes
    // as in "Esta seguro de anular …", "eliminar completamente …", "No se puede anular …"
    QString ask, erase, used;
    std::vector<Settlement> settlements;
    QList<int> harmless;                                  // types of documents that may use this one nevertheless
    bool longNames = true;                                // of the document that uses it
    std::function<void(int id)> annulled = {};           // when that is stored
};

class DocumentSearch : public Search {
protected:
    DocumentSearch(const QString &title, int type, bool works = true);

    DataSet CBusccomp{"CBusccomp"};
    Field &POSICION = busqueda.memory("POSICION", Kind::Text, 1), &SOLO = busqueda.memory("SOLO", Kind::Text, 1);

    struct Documents {
        QString columns, joins;                           // of the rows; D is the document
        QString name;                                     // the column "&Tercero" searches
        std::pair<QString, QString> fourth;               // the last way to search, and its column
        int way = 2;                                      // chosen at first
        bool recent = false;                              // without a text only the last days, as configured
        std::pair<QString, QString> only;                 // a box that narrows the list, and its condition
        GridView &grid;
        std::initializer_list<QWidget *> buttons;
        std::function<void()> consult, pick;
        Annulment annulment;
    };
    void list(const Documents &d);
    KeyButton &linked(const QString &caption, const char *form);          // opens what hangs on the current document
    void annul();                                         // or deletes, when it is annulled already
    static bool mayCash(int option);                      // a right of module CAJA; else the user is told

    Field &ID;                                            // of the current document
    QString id() const { return CBusccomp.isEmpty() ? QString() : ID.text(); }
    QString number() const { return prefix_.text() + number_.text(); }

private:
    struct Paid { const Tfdm::DocumentTable *table; QString key; };       // a document that goes with this one
    void compose();
    bool comesSoon(const QString &by, const QString &order, const QString &where) const;
    void explain();
    bool confirmAnnulment(std::vector<Paid> &also);
    QStringList payments() const;                         // "61/17": what paid the current document, and is valid
    void annulCurrent(bool explained);
    QString userOf(const QString &id) const;
    static QString named(int type, const QString &key, bool longName);

    const Tfdm::DocumentTable &table_;
    Field &prefix_, &number_, &annulled_;
    DataSet CMotivo{"CMotivo"};
    Field &RAZON = busqueda.memory("RAZON", Kind::Text, 255), &MOTIVO = busqueda.memory("MOTIVO", Kind::Integer);
    QStringList ways_;                                    // the columns
    QString columns_, joins_, condition_, order_;
    bool recent_ = false;
    Annulment annulment_;
    Panel *reason_ = nullptr;
};
