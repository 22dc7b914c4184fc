// The foot of a sales document on its form: totals, taxes and withholdings follow every line that is stored and every value
// that is typed there.
#pragma once
#include "agreed.h"
#include "sale.h"
#include <QSet>

class SaleFoot {
public:
    explicit SaleFoot(Sale &sale);

    void calcule_totales();
    void restart();                                       // for the next document
    void resume();                                        // for a stored one, which keeps its figures until it is changed
    bool isChanged() const { return changed_; }
    LineSums sums();
    bool holdsLines() { return ::holdsLines(foot_, sums(), rulesNow()); }
    Amount toPay();                                       // in local money
    Amount advance();                                     // …
    bool ownCree();                                       // the company withholds it itself
    // a return withholds what this invoice did, however small it is; 0: it has none
    void givesBack(int invoice);
    void followOrigin();                                  // also in its lines
    void limitDiscount();                                 // to the customer's most, in whatever way it was typed
    // with what the documents had agreed on, until something else is typed; percentage: in which all of them agree
    void agree(const AgreedFeet &feet, std::optional<Amount> percentage);
    void resume(const AgreedFeet &feet);                  // once more, as it stands there
    void storeAgreed();                                   // what was charged of each

    Field &SUBTOTAL, &NETO, &TERCEROS, &NACIONAL, &SERVICIO;      // shown only; SERVICIO: the service charge is asked for
    const FootRules &rules;                               // by the settings

private:
    void hook();
    std::vector<ArticleWithholding> articles();
    Withholdings withholdings();
    void withholdByArticle(Withholdings &w);
    void withholdAsInvoice(Withholdings &w);
    void discountAsInvoice(LineSums &sums);
    std::vector<AgreedFeet::Part> agreedParts();
    void chargeAsAgreed(const LineSums &sums);
    void takeRest(const Withholdings &withheld);
    FootRules rulesNow() const;
    bool relievesHere();                                  // its point of sale may

    Sale &s;
    SalesFoot foot_;
    QSet<QString> typed_;                                 // withholdings that the user changed
    bool hooked_ = false, changed_ = false, resumed_ = false;
    struct Invoice {
        Amount RTFTE, RTIVA, RTICA, RTCREE, DTOMONTO, IVAMONTO, DEC2799, base, sold, lastRate;
        FootRules rules;
        LineRules lineRules;
        SalesFoot left;                                   // of it, by other returns
        Amount unit;                                      // how roughly it was calculated
        int items;                                        // the lines of those returns
        std::map<QString, ArticleWithholding> withheld;   // of its articles; empty: of the whole
        QSet<QString> relieved;                           // articles whose VAT it took off by decree 2799
    };
    std::optional<Invoice> invoice_;                      // whose goods come back
    AgreedFeet agreed_;
    AgreedFeet::Part charged_;                            // of all of them, the last time
    bool discounted_ = false;                             // by amounts of theirs
    const DocumentRules &document;
    const bool byArticle, creeFromBase;
    const QString maximumDiscount;
    QDate asked_;                                         // whether the company withholds CREE itself on that day
    bool own_ = false;
    QString point_;                                       // the same for the relief of decree 2799 there
    bool relieves_ = false;
};
