// What a delivery run comes to once it is back: what each customer has to pay, what the driver hands over, and on how much of it
// seller and deliverer earn their commissions. Plain values; IMPR_RUTERO prints the same sums.
#pragma once
#include "database/amount.h"
#include <QTime>
#include <vector>

struct Goods {                                            // worth without VAT
    Amount general, special;                              // the family with commissions of its own
    Goods &operator+=(const Goods &g) { general += g.general; special += g.special; return *this; }
    Goods part(Amount ratio) const { return {ratio * general, ratio * special}; }
};

struct DeliveredSale {                                    // an invoice of the sheet
    Amount value;                                         // with taxes
    Amount withheld;                                      // of that, when it was sold
    Amount owed;                                          // today
    Amount returned;                                      // what the customer is credited for what came back
    bool credited = false;                                // that has lowered his debt already
    Amount discount, excess, withholdings;                // as he paid
    Amount received;
    Goods goods;                                          // those that earn commissions
    Amount toPay() const { return owed - (credited ? Amount() : returned) - discount + excess - withholdings; }
};
struct RoadSale { Amount total, paid; Goods goods; };     // of goods that others had not taken
struct Collection { Amount amount, invoice; Goods goods; };           // for another invoice, and its value

struct DeliveryRun {
    std::vector<DeliveredSale> sales;
    std::vector<RoadSale> resold;
    std::vector<Collection> collected;
    Goods returned;                                       // of every family but the special one; of that
    Amount expenses;
};

struct RunTotals { Amount Venta, Reventa, DevTotal, Neto, Cartera, Recibido, Recaudos, Recibir; };
RunTotals totals(const DeliveryRun &run);

// What was paid for: an invoice counts in proportion to what was collected of it.
Goods commissioned(const DeliveryRun &run);

// Who brings back more than three percent earns less.
bool returnsTooMuch(Amount returned, Amount base);
Amount percentage(Amount part, Amount whole);             // 0 of nothing

// Minutes between both, whichever comes first.
int minutesApart(QTime settled, QTime due);
bool isLate(QTime settled, QTime due, int tolerance);
