// Lines taken from a customer's open documents: one whose number is typed in the header, or several that are picked and put
// together. The database lists what they still hold under a key of its own; the document that takes them keeps that key, and
// when it is stored they are credited with what it took.
//
//   FACT_PEDIDO = "PB000123";                             // typed or assigned: brings that order
//   pending.pick(Pedido);                                 // opens the picker Tfdocxcliente; so does a number that begins with "?"
#pragma once
#include "sale.h"
#include "stock.h"
#include <QSet>

class Form;

struct Origin {
    SalesDocument type;
    Field &number;                                        // the header's box for its number
    const char *validates;                                // the setting that refuses an unknown number; null: none does
    const char *unknown;                                  // what is said then
    const char *here;                                     // "el pedido": in questions
    bool approved = false;                                // only those that are
    bool movedStock = false;                              // its goods have left already
};

class PendingDocuments {
public:
    PendingDocuments(Sale &sale, Form &form, LineStock &stock, Field &name, std::vector<Origin> origins);

    void pick(SalesDocument type);
    // typed where only what was ordered may be: ends the entry when it was not
    void checkArticle();
    void checkQuantity(const LineStock::Sum &sum);        // ends the save when the documents hold less
    // ends the save when a typed number is not that of the documents taken
    void checkNumbers();
    void release(bool ask);                               // another customer: the documents were not his
    void restart();                                       // for the next document
    void keep() { mine_ = 0; }                            // stored: the list belongs to the document now
    void forget();                                        // given up: the list goes

    Field &CONSOLIDA;
    bool addsNothing() const { return fromMoved_; }       // lines that have moved their stock: others would not
    bool keepsPrices() const { return CONSOLIDA.integer() != 0 && !updatesPrices_; }

private:
    enum Manner { One, Several, Sum };
    const Origin *origin(SalesDocument type) const;
    void typed(const Origin &o);
    void take(const Origin &o);
    bool accepts(const Row &document);
    void copyHeader(const Origin &o, const Row &document);
    void bring(const Origin &o, bool several);
    void bringSums(const Origin &o);
    void fill(const Row &line, const Origin &o, Manner manner);
    void follow(const Origin &o);
    bool replaceLines(const QString &question);
    void changed();

    Sale &s;
    Form &form;
    LineStock &stock_;
    Field &nombre;
    const std::vector<Origin> origins_;
    std::map<SalesDocument, QString> last_;               // numbers brought
    QSet<SalesDocument> closed_;                          // boxes that hold the numbers of several
    int mine_ = 0;                                        // the list that goes when the document is given up
    bool busy_ = false, fromMoved_ = false, onlyOrdered_ = false;
    const bool updatesPrices_, checksCodes_;
};
