// Where the lines take their goods from: warehouse, lot, and whether there is enough of them. Orders and quotations only promise
// goods: they ask in their own words, when a setting says so, and name no lots.
#pragma once
#include "sale.h"

QString lacksLot(const QString &article);                 // so that it can't leave

// What the document's other lines take of each lot of the current line's article and warehouse.
std::map<QString, Amount> lotsOfOthers(const Sale &s, const Field &lot);

class LineStock {
public:
    explicit LineStock(Sale &sale);

    DataSet CBodega{"CBodega"};                           // the warehouses to choose from
    Field &LOTE;

    bool asks() const { return rules.promises ? looks : s.movesStock; }    // whether the stock matters now
    bool allows();                                        // the line's quantity; else it is 0, and the user was told
    bool enough(ArticleLine line) const;                  // for one like this
    void chooseLot();
    QStringList lotes() const;                            // to pick from
    void moveLines();                                     // the document has another warehouse

    // While lines are brought from elsewhere, what lacks is only remembered.
    bool remembers = false;
    QString lacking;                                      // the article

    // ends the save when there is not enough; the line concerned becomes current
    void check();

private:
    struct Sum { QString article, warehouse, lot, unit; Amount quantity; };       // in base units
    std::vector<Sum> sums() const;                        // of all lines, in the order of the articles
    void check(const Sum &sum);
    bool isReserved(const ArticleLine &line) const;       // for this document
    void warehouse();
    void lot();
    void proposeLot();
    bool promises(ArticleLine line) const;
    struct Ordered { Amount reserved, taken; };
    Ordered ordered(const ArticleLine &line) const;
    bool inLots(const QString &article) const { return rules.lots && s.article(article).lots; }
    Sale &s;
    const DocumentRules &rules;
    const bool looks, ownLots;                            // at the stock of what is promised; people choose the lot
};
