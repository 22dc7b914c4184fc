// Annulling the document in a list's current row, with a reason where one is asked for; or deleting it, when it is annulled already.
// The searches for documents have it from their frame, a plain list makes its own:
//
//   Annulling annulling{*this, CRevisiones, 39, {.option = 3, .ask = "la Revisión", .erase = "la Revisión", .reasons = false},
//       [this] { CRevisiones.refresh(); }};
//   … Button("F3: Anular", [this] { annulling.start(); })
//
// The list has the columns of its table: key, prefix, number, whether it is annulled. What is known by its number alone, as a sales
// project is, has no other key.
#pragma once
#include "shell/dm.h"
#include "toolkit/dataset.h"

class Form;
class Panel;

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
    std::function<void(int id)> annulled = {};            // what else is stored with it
    std::function<QString()> refusal = {};                // what else speaks against it, in the system's words
    const Field *whose = nullptr;                         // the name that the question tells, too
    QString warning;                                      // …and what it begins with
    bool reasons = true;                                  // are chosen from a list; else they are only written
};

// All columns of a document's table begin like its key.
QString columnOf(const Tfdm::DocumentTable &table, const char *name);
bool mayCash(int option);                                 // a right of module CAJA; else the user is told

class Annulling {
public:
    Annulling(Form &form, DataSet &list, int type, Annulment how, std::function<void()> readAgain);
    void start();

private:
    struct Paid { const Tfdm::DocumentTable *table; QString key; };       // a document that goes with this one
    QString id() const { return list_.isEmpty() ? QString() : key_.text(); }
    QString number() const { return (prefix_ ? prefix_->text() : QString()) + number_.text(); }
    bool dayIsOpen();
    void explain();
    void annul(bool explained);
    bool confirmed(std::vector<Paid> &also) const;
    QString refusal() const;                              // why it must stay
    QStringList payments() const;                         // "61/17": what paid it, and is valid
    QString named(int type, const QString &key) const;

    Form &form_;
    DataSet &list_;
    const Tfdm::DocumentTable &table_;
    const Annulment how_;
    const std::function<void()> readAgain_;
    Field &key_, *prefix_, &number_, &annulled_;
    DataSet CMotivo{"CMotivo"}, why_{"why"};
    Field &RAZON = why_.memory("RAZON", Kind::Text, 255), &MOTIVO = why_.memory("MOTIVO", Kind::Integer),
          &FECHA = why_.memory("FECHA", Kind::Date);
    Panel *reason_;
};
