// A kit sold with the VAT of what it is made of: its own line carries no value; a line for each VAT rate that its components
// have carries that part of the price, see line.h.
#pragma once
#include "sale.h"

class KitRates {
public:
    explicit KitRates(Sale &sale);
    Amount total() const;                                 // of the current line, a kit's with all its parts
private:
    void mark();
    void split();
    void removeParts(qint64 item);
    Sale &s;
    qint64 deleted_ = 0;
    bool busy_ = false;
};
