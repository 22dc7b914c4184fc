// Lines taken from a customer's open documents: one whose number is typed in the header, or several that are picked and put
// together. The database lists what they still hold under a key of its own; the document that takes them keeps that key, and
// when it is stored they are credited with what it took.
//
//   FACT_PEDIDO = "PB000123";                             // typed or assigned: brings that order
//   pending.pick(Pedido);                                 // opens the picker Tfdocxcliente; so does "?" in its box
#pragma once
#include "borrowed.h"
#include "entry.h"
#include "foot.h"
#include "stock.h"
#include "toolkit/form.h"

struct Origin {
    SalesDocument type;
    Field &number;                                        // the header's box for its number
    const char *validates;                                // the setting that refuses an unknown number; null: none does
    const char *unknown;                                  // what is said then
    const char *here;                                     // "el pedido": in questions
    bool approved = false;                                // only those that are
    bool movedStock = false;                              // its goods may have left already
};

// The one with this prefix and number, in whatever letters they were typed; its number is their column DOCUMENTO.
Row findDocument(SalesDocument type, const QString &typed);
bool mayTake(const Sale &sale, const Row &document);      // it is this customer's
// What the documents of a list (CONSOLIDA) still hold, and the first article of which a sale has more: null if there is none.
Rows heldLines(const Value &list);
struct Excess { QString article, why; bool listed = false; };
Excess excess(Sale &sale, const Rows &held);
bool allowsMore();                                        // by the settings
// The customer's documents of this type that still hold something: Cancel for one of them, Ok for several.
Form::Result pickDocument(const Sale &sale, SalesDocument type);

class PendingDocuments {
public:
    PendingDocuments(Sale &sale, ArticleEntry &entry, LineStock &stock, SaleFoot &foot, Field &name, std::vector<Origin> origins);

    void pick(SalesDocument type);
    // typed where only what the documents hold may be: ends the entry when it isn't there
    void checkArticle();
    bool agreedOn(const QString &article) const;          // the documents have it already, also where others took it
    void checkQuantities();                               // ends the save when the documents hold less
    // ends the save when a typed number is not that of the documents taken
    void checkNumbers();
    void release(bool ask);                               // another customer: the documents were not his
    void restart();                                       // for the next document
    void resume();                                        // for one that was interrupted
    void store();                                         // with the document: what it charged of each of several
    void keep() { mine_ = 0; }                            // stored: the list belongs to the document now
    void forget();                                        // given up: the list goes

    const std::vector<Origin> &origins() const { return origins_; }
    Field &CONSOLIDA;
    bool hadLeft() const { return moved_; }               // the goods of its lines
    // a person, to lines that have moved their stock: others would not
    bool addsNothing() const { return fromMoved_ && s.typed(); }
    bool keepsPrices() const { return CONSOLIDA.integer() != 0 && !updatesPrices_; }
    bool keepsQuantity() const { return fixed_.contains(s.ITEM.integer()); }
    bool isAgreed() const { return keepsPrices() && !ITEMORI.isEmpty(); }
    bool keepsPrice() const { return keepsPrices() && agreed_.contains(s.ARTI_COD.text()); }        // the current line's

private:
    enum Manner { One, Several, Sum };
    const Origin *origin(SalesDocument type) const;
    void typed(const Origin &o);
    bool take(const Origin &o);                           // false: the lines stay what they were
    bool takes(const char *name) const;                   // this of their headers
    void copyHeader(const Origin &o, const std::vector<Row> &documents, int list);
    Field *here(const QString &name);                     // where this of their headers goes; null: nowhere
    std::vector<Field *> takenHere();                     // all of them
    bool isHis() const;                                   // the customer is still the one whose documents they were
    void giveBackHeader();                                // what was copied into it goes with its document
    AgreedFeet feet(int list, std::optional<Amount> *percentage = nullptr);
    void follow(const Origin *o, const Rows &lines = {});
    enum Foot { Emptied, Kept };
    void letGo(Foot foot = Emptied);
    void bring(const Rows &lines, Manner manner);
    static QString code(const Row &line, Manner manner);
    Together foresee(const std::vector<Rows> &lines, Manner manner);
    bool takesWarehouse(Manner manner) const;
    void fill(const Rows &lines, Manner manner);
    // how the other document keeps its amounts: own, in its own currency
    struct Agreed { Value currency, rate, own; };
    Exact ours(Amount stored, const Agreed &in) const;
    static bool inPieces(const Row &line, Manner manner);
    static Amount quantity(const Row &line, Manner manner), quantity(const Rows &lines, Manner manner);
    static Exact share(const Row &line, const Rows &lines, Manner manner);
    Exact discounts(SalesLine &here, const Row &line, Manner manner) const;
    Amount price(const Row &line, Manner manner) const;
    std::optional<Exact> risen(const Row &line, int list) const;
    void takePrice(const Rows &lines, Manner manner);
    void followQuantity();
    void takeDiscounts(const Rows &lines, Manner manner, bool listed);
    bool replaceLines(const QString &question);
    void changed();

    Sale &s;
    const DocumentRules &rules;
    ArticleEntry &entry_;
    LineStock &stock_;
    SaleFoot &foot_;
    Field &nombre, &ITEMORI;                              // which row of the list a line was made of
    const std::vector<Origin> origins_;
    const Origin *taken_ = nullptr;                       // where the lines come from now
    std::map<SalesDocument, QString> last_;               // numbers as they were looked at
    Borrowed header_;
    QSet<QString> agreed_;                                // the articles that they had
    QSet<qint64> fixed_;                                  // lines whose added-up quantities stay
    struct Summed { Rows lines; Amount price; };
    std::map<QString, Summed> summed_;                    // those of several lines, and what they were charged at
    int mine_ = 0;                                        // the list that goes when the document is given up
    bool moved_ = false, fromMoved_ = false;              // the goods of what was taken have left; and its lines are here
    bool onlyOrdered_ = false;
    bool picked_ = false;                                 // several documents
    const bool updatesPrices_, checksCodes_, moreDiscounts_;
};
