#include "settlement.h"
#include <algorithm>

RunTotals totals(const DeliveryRun &run)
{
    RunTotals t;
    Amount settled;                                       // besides money and goods
    for (const DeliveredSale &s : run.sales) {
        t.Venta += s.value;
        t.DevTotal += s.returned;
        t.Recibido += s.received;
        settled += s.withheld + s.discount + s.withholdings - s.excess;
    }
    Amount paid;
    for (const RoadSale &s : run.resold) {
        t.Reventa += s.total;
        paid += s.paid;
    }
    for (const Collection &c : run.collected) t.Recaudos += c.amount;
    const bool nothing = std::ranges::all_of(run.sales, [](const DeliveredSale &s) { return s.received == 0; });
    t.Neto = t.Venta + t.Reventa - t.DevTotal;
    t.Cartera = nothing ? t.Venta : t.Venta - t.DevTotal - t.Recibido - settled;
    t.Recibir = t.Recibido + t.Recaudos + paid - run.expenses;
    return t;
}

static Amount collectedOf(Amount received, Amount value) { return value == 0 ? Amount(1) : Amount(received / value); }

Goods commissioned(const DeliveryRun &run)
{
    Goods base;
    for (const DeliveredSale &s : run.sales)
        if (s.received != 0) base += s.goods.part(collectedOf(s.received - s.excess, s.value));
    for (const RoadSale &s : run.resold) base += s.goods;
    for (const Collection &c : run.collected)
        if (c.amount != 0) base += c.goods.part(collectedOf(c.amount, c.invoice));
    return base;
}

Amount percentage(Amount part, Amount whole) { return whole == 0 ? Amount() : Amount(part * 100 / whole); }
bool returnsTooMuch(Amount returned, Amount base) { return percentage(returned, base) > 3; }

int minutesApart(QTime settled, QTime due) { return std::abs(due.secsTo(settled)) / 60; }
bool isLate(QTime settled, QTime due, int tolerance) { return settled > due && minutesApart(settled, due) > tolerance; }
