// The foot of a sales document: from the sums of its lines to the total, the withholdings and what is to be paid.
//
//   LineSums sums = linea.sums();                          // SalesFields, see fields.h; editors add what depends on articles: SaleFoot
//   pie.read(foot);
//   if (!calcule_totales(foot, sums, withholdings, rules)) tell("Descuento mayor que el total.");
//   pie.write(foot);
//
// The structure lives as long as the document is edited ({} begins the next one): a typed foot discount holds until the
// lines come to another sum.
#pragma once
#include "line.h"
#include <vector>

struct LineSums {
    Amount TOTAL, IVAMONTO, CONSUMO, INALCM, DTOM1, DTOM2, DTOM3;
    Amount discounts;                                     // the lines' first discounts
    Amount lastRate;                                      // the VAT percentage of the last line
    void add(const SalesLine &line);
    // ---- what depends on the articles, and the editor adds
    Amount thirdParties;                                  // total of the lines that are income of others
    Amount relieved;                                      // VAT of the articles under decree 2799
    std::optional<Amount> services;                       // what is charged for, while that is asked
    // ---- of goods that come back: what their invoice had taxed, and what it bore
    Amount sold, soldVat, soldRelieved;
};

struct SalesFoot {
    Amount DTOPOR, RTFTEPOR, RTIVAPOR, RTICAPOR, RTCREE, DTOFPOR;          // RTICAPOR is per thousand
    Cents ADICIONAL, ANTICIPO;                            // the additional value bears VAT
    // ---- calculated, or typed
    Cents DTOMONTO, EXTRA, RTFTEMONTO, RTIVAMONTO, RTICAMONTO, RTCREEM, DTOFMONTO;
    // ---- calculated
    Cents SUBTOTAL, DTOIT1, DTOIT2, DTOIT3, IVAMONTO, DEC2799, TOTAL;
    Cents national, net;                                  // shown, not stored: national consumption tax; "Neto a pagar:"
    Amount lines;                                         // what the lines came to the last time
};

// An invoice and an order withhold at source and on VAT above the customer's base, an invoice also the others; a return does
// what its invoice did, whatever the base.
struct Withholding {
    std::optional<Amount> above;                          // the base must exceed it; none: always
    std::optional<Amount> ofLines;                        // what the articles say, in place of a percentage of the base
    // the user's own amount, or one that the origin did not withhold
    bool kept = false;
};
struct Withholdings {
    Withholding RTFTE, RTIVA, RTICA, RTCREE;
    bool ownCree = false;                                 // at this date the company withholds CREE itself
};

struct FootRules {
    int totals = 0;                                       // rounded to this power of ten
    int cree = 0;                                         // the same for CREE
    // the foot shows the lines' discounts and takes none of its own
    bool discountOfLines = false;
    bool vatOfSubtotal = false;                           // by the last line's percentage, not as the sum of the lines'
    // the consumption tax has no part in discount, VAT and withholdings
    bool consumptionApart = true;
    bool apartFromVat = true;                             // …also where the foot shows the lines' discounts
    bool nationalTax = false, roundsNational = true;
    bool itemDiscounts = false;                           // sums of the three more discounts
    bool creeRate = false;                                // CREE by articles also gives its percentage
    // ---- what depends on the articles
    bool relieves = false;                                // VAT under decree 2799, at the points of sale that may
    QString thirdParties, services;                       // families: income of others; charged for with this percentage
    Amount serviceRate;
    bool operator==(const FootRules &) const = default;
};

// False: the foot discount was more than the lines, and is 0 now.
bool calcule_totales(SalesFoot &foot, const LineSums &sums, const Withholdings &withholdings, const FootRules &rules);
Amount netToPay(const SalesFoot &foot, bool ownCree);

// The last goods of an invoice take all that is left of its amounts. False: it was meant otherwise. items: the lines that came back in
// all; unit: how roughly they were calculated.
bool takeRest(SalesFoot &foot, const SalesFoot &left, int items, Amount unit);

// Whether the foot holds all that the lines come to; its roundings may take one unit. Asked before saving.
bool holdsLines(const SalesFoot &foot, const LineSums &sums, const FootRules &rules);

// ---- withholdings by article

struct ArticleWithholding {
    Amount value;                                         // of the line, without taxes
    Amount RTFTE, RTBASE, RTCREE;                         // of its article: percentages, and the least value for them
};
// The least value counts for all lines of one percentage together, or for each line alone.
Amount sourceOfLines(const std::vector<ArticleWithholding> &lines, bool eachAlone = false);
Amount creeOfLines(const std::vector<ArticleWithholding> &lines, bool fromLeastValue);
// Of what was withheld from the lines sold, the part of those that come back, both at the percentages of the sale.
Amount withheldOf(Amount withheld, const std::vector<ArticleWithholding> &sold,
    const std::vector<ArticleWithholding> &back, Amount ArticleWithholding::*percentage);
