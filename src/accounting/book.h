// The lines of one book, under the rules by which people type them: what an account asks for, what is withheld of a
// base, and the pickers that open with "?". Whoever edits entries or vouchers has two, see Books.
#pragma once
#include "account.h"
#include "toolkit/form.h"
#include <QHash>
#include <optional>

// a NIT that isn't registered can be on the way, or is not kept
void holdsParty(Field &f);

class Book {
public:
    struct Columns {
        const char *item, *account, *party, *project, *centre, *subcentre, *note, *reference, *category, *base,
            *percent, *debit, *credit, *article;
    };
    // where entries and vouchers differ
    struct Rules {
        bool subcentre = true;                            // a cost centre is only complete with it
        bool amount = true;                               // a line needs one
        bool article = false;                             // an account of inventory or assets asks for it
        bool ownChart = false;                            // has the least base, which counts without its sign
        std::optional<int> rounding;                      // of what is withheld, to a multiple of ten to this power
        bool voucher = false;                             // columns as people know them there
    };
    // NOTE and REFERENCE are the document's, for lines that leave them empty.
    Book(Chart chart, const char *name, const Columns &c, const Rules &rules, Field &note, Field &reference);

    GridView &grid(const std::vector<GridColumn> &more = {});
    void learn();                                         // what all accounts ask for, at once
    void leave();                                         // the current line must be right
    // what is wrong with the line to which it moves: it has an amount and no account, or one that was never created
    QString incomplete();
    bool balanced() const { return lines.sum(debit).amount() == lines.sum(credit).amount(); }
    void fillBalance();                                   // into a line without amounts
    void lock();                                          // only to be read
    void choose(Field &f);                                // in its picker

    enum Rule { Name, Withholds, NeedsParty, NeedsCentre, Type, LeastBase, Percent };
    Value rule(Rule r) const;                             // of the current account

    const Chart chart;
    DataSet lines;
    Field &item, &account, &party, &project, &centre, &subcentre, &note, &reference, &category, &base, &percent, &debit,
        &credit, &article;
    Field &accountName, &partyName, &centreName;                      // of the current line
    Value lastParty;
    std::function<QStringList()> categories;              // to choose from
private:
    void check();
    void centreChanged();
    void setCentre(const Value &p, const Value &c, const Value &s);
    void withhold();
    const Rules rules_;
    Field &usualNote_, &usualReference_;
    Value lastNote_, lastReference_;
    bool locked_ = false;
    mutable QHash<QString, Row> known_;                   // by account
    QHash<QString, Value> parties_, centres_;             // names
};

// A form with both books of a document on two pages.
class Books : public Form {
protected:
    Books(const QString &title, QSize size, const char *header, const char *note, const char *reference,
        const Book::Columns &columns, const Book::Rules &rules);
    QWidget &pages(const std::function<QWidget &(Book &)> &page);
    Book &shown() { return tabs_->currentIndex() == 1 ? niif : local; }
    bool allowed(const Book &b) const { return tabs_->isTabEnabled(&b == &niif); }
    // Lines and sums of those that may be changed; the one that is wrong comes to the front.
    bool right(std::initializer_list<Book *> books, const char *niifSign = "");

    DataSet header;
    Book local, niif;
    TabPages *tabs_ = nullptr;
};
