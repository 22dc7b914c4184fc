// What was charged for goods that a customer brings back: the lines of one invoice or delivery note, and how much of each is still
// with him.
//   SoldGoods sold;
//   sold.read(Factura, id, [this](Amount local) { return inCurrency(local); });
//   for (const SoldLine &l : sold.lines) if (l.left > 0 && !l.isPart()) …
#pragma once
#include "sales/rules.h"
#include <QDate>
#include <functional>

struct SoldLine {
    qint64 item;
    QString code, description, unit, lot, warehouse;
    QDate expires;                                        // the lot
    SalesLine was;
    Amount left;                                          // in base units
    bool delivered = false;                               // by a note
    bool waits = false;                                   // for its note, as others left by theirs: it can't come back yet

    Amount units() const { return was.CANT * was.FACTOR; }
    bool isCharged(const SalesLine &back) const;          // at the price at which it was sold
    // of a kit, which brings its parts itself
    bool isPart() const { return was.ARTI_COD.startsWith(".t") && was.ARTI_COD != ".t"; }
    // A line of this article gets its taxes. True: it is the same line again, and has its totals, too.
    bool charge(SalesLine &back) const;
};

struct SoldGoods {
    std::vector<SoldLine> lines;
    void read(SalesDocument type, qint64 id, const std::function<Amount(Amount)> &inCurrency);

    std::vector<const SoldLine *> of(const QString &article) const;       // what the customer has before what he waits for
    const SoldLine *same(const SoldLine &before) const;   // read again; null: none of it is left
    const SoldLine *part(qint64 kit, const QString &article) const;
    Amount left(const QString &article) const;
private:
    void readDeliveries(qint64 invoice);
};
