// The foot of a sales document on its form: totals, taxes and withholdings follow every line that is stored and every value
// that is typed there.
#pragma once
#include "sale.h"
#include <QSet>

class SaleFoot {
public:
    explicit SaleFoot(Sale &sale);

    void calcule_totales();
    void restart();                                       // for the next document
    LineSums sums();
    bool holdsLines() { return ::holdsLines(foot_, sums(), rulesNow()); }
    Amount toPay();                                       // in local money

    Field &NETO, &TERCEROS, &NACIONAL, &SERVICIO;         // shown only; SERVICIO: the service charge is asked for
    const FootRules rules;

private:
    void hook();
    Withholdings withholdings();
    FootRules rulesNow() const;

    Sale &s;
    SalesFoot foot_;
    QSet<QString> typed_;                                 // withholdings that the user changed
    bool running_ = false, hooked_ = false;
    const bool byArticle, creeFromBase, relieves;
    const QString thirdParties, services, maximumDiscount;
    const QDate ownCree;
    const Amount serviceRate;
};
