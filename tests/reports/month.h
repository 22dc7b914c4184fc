// A month of documents made at random, as the editors store and post them: discounts, additional and extra values at the foot, dollars,
// kits, what came back of invoices and of delivery notes, two agencies. Sold and Taxes are what their feet say. MONTH=500, SEED=7.
#pragma once
#include "support/chance.h"
#include "support/company.h"

struct Month : Company, Chance {
    Month();
    void sell();
    void deliver();
    void takeBack(int type, int id);
    int invoice() { return made[any(int(made.size()))]; }
    Amount sum(const QString &sql) { return value("select coalesce(sum(" + sql).amount(); }

    const QDate first = QDate::currentDate().addMonths(1).addDays(1 - QDate::currentDate().addMonths(1).day());
    const QDate last = first.addMonths(1).addDays(-1);
    std::vector<int> made;                                // invoices
private:
    int header(int type, int point);
    void lines(int type, int id);
    void finish(int type, int id);
};
