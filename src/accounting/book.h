// The lines of one book, under the rules by which people type them: what an account asks for, what is withheld of a base, and the
// pickers that open with "?". Whoever edits entries or vouchers has two, the local one and the NIIF one.
#pragma once
#include "account.h"

class Book {
public:
    struct Columns {
        const char *item, *account, *party, *project, *centre, *subcentre, *note, *reference, *category, *base,
            *percent, *debit, *credit;
    };
    // NOTE and REFERENCE are the document's, for lines that leave them empty.
    Book(Chart chart, const char *name, const Columns &c, Field &note, Field &reference);

    GridView &grid();
    void leave();                                         // the current line must be right
    // moves to a line that has an amount and no account, and says so
    bool complete();
    bool balanced() const { return lines.sum(debit).amount() == lines.sum(credit).amount(); }
    void fillBalance();                                   // into a line without amounts

    DataSet lines;
    Field &item, &account, &party, &project, &centre, &subcentre, &note, &reference, &category, &base, &percent, &debit,
        &credit;
    Field &accountName, &partyName;                       // of the current line
private:
    void check();
    void partyChanged();
    void centreChanged();
    void setCentre(const Value &p, const Value &c, const Value &s);
    void withhold();
    void choose(Field &f);
    Row rulesOf(const QString &columns) const;
    const Chart chart_;
    Field &usualNote_, &usualReference_;
    Value lastNote_, lastReference_, lastParty_;
};
