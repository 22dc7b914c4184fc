// What the documents from which a sale is made had agreed on at their foot. Each shares it among its own lines: one whose lines were
// all left out brings none of it, and who takes a part of the goods gets that part of a discount.
//
//   agreed.feet = …; agreed.lines = …;                     // of the list that the lines were taken from
//   for (const AgreedFeet::Part &p : agreed.parts(lines, rules.totals)) discount += p.DTOMONTO;
#pragma once
#include "database/amount.h"
#include <QString>
#include <optional>
#include <vector>

struct AgreedFoot {
    int type = 0, id = 0;                                 // whose it is
    std::optional<Amount> percentage;                     // its discount is so much of the goods; else an amount:
    Amount DTOMONTO, goods, charged;                      // for all of them, of which others have charged some
    Amount left, ADICIONAL, EXTRA;                        // what others have left of these
};

struct AgreedFeet {
    struct Taken { int item; QString article; Amount units, value; size_t foot; };   // a line of the list, and whose foot holds for it
    struct Line { int item; QString article; Amount units, goods; };      // of the sale; item: that of the list, 0 when it is of several
    struct Part { Amount goods, DTOMONTO, ADICIONAL, EXTRA; };

    std::vector<AgreedFoot> feet;
    std::vector<Taken> lines;
    // For each foot. Where nothing of any of them is sold, all stays as it was agreed.
    std::vector<Part> parts(const std::vector<Line> &sold, int totals) const;
};
