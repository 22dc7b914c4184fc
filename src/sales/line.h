// What a line of a sales document comes to. One calculation serves the invoice, the quotation, the order, the delivery note
// and the return; where they differ, a rule says so (rules.h knows each document's). Values bear the names of the fields that
// hold them, without the document's prefix, and keep the fields' decimals, because each step reads what the last one stored.
//
//   linea.read(line);                                      // SalesFields, see fields.h
//   calcule_item(line, header, rules);
//   linea.write(line);
#pragma once
#include "database/amount.h"
#include <optional>

class Cents {                                             // an amount as a field with two decimals keeps it
public:
    Cents(Amount a = {}) : value_(a.rounded(2)) {}
    Cents(const Exact &e) : Cents(Amount(e)) {}
    Cents(int whole) : value_(whole) {}
    operator Amount() const { return value_; }
private:
    Amount value_;
};

// A kit that is sold by the VAT rates of its parts has the reference ".t", and no value: that stands in lines of the articles .t0 to .t4,
// which refer to the kit's. The article .t is a line of text.
inline QString referenceTo(qint64 kit) { return ".t" + QString::number(kit); }
inline bool isOfKit(const QString &reference) { return reference.startsWith(".t") && reference != ".t"; }

struct SalesLine {
    QString REFERENCIA;
    QString ARTI_COD;
    Amount CANT, FACTOR = 1, PRUNIT, RECARGO, DTOPORC, DTO1, DTO2, DTO3, IVAPORC, INALCP, BASE, PORCBASE;
    Cents CONSUMO;                                        // of the whole line
    // ---- calculated
    Cents DTOMONTO, DTOM1, DTOM2, DTOM3;                  // the first for one unit, the others for the whole line
    Amount PrNeto;
    Cents IVAMONTO, INALCM, TOTAL;
};

struct SalesHeader {
    bool IVAINC = true;                                   // prices include VAT
    QString PTVT_ID;
    bool exempt = false;                                  // the customer pays no VAT
    // lines keep the taxes and totals of the document they come from
    bool copying = false;
};

struct LineRules {
    // rounded to this power of ten; prices with 5: to the nearest fifty
    int prices = 0, totals = 0;
    bool everyItem = false;                               // VAT and total of each line are rounded like the document's
    bool consumptionInPrice = false;                      // the consumption tax is part of the base price
    bool nationalTax = false;                             // the company charges the national consumption tax
    bool cascade = true;                                  // up to three more discounts, each on what the last one left
    bool roundsNet = true;
    QString basePoint;                                    // the point of sale that bills a percentage of a declared base
    QString daysArticle;                                  // …and its article whose quantity is days of interest
    bool operator==(const LineRules &) const = default;
};

void calcule_item(SalesLine &line, const SalesHeader &header, const LineRules &rules);

// "Precio menor que el mínimo.": the discounts become 0, then the minimum is the price. Never true of a line where that is done.
bool belowMinimum(const SalesLine &line, Amount minimum);

// The price at which the line comes to this total; none without a quantity or with all of it discounted.
std::optional<Amount> priceForTotal(
    Amount total, const SalesLine &line, const SalesHeader &header, const LineRules &rules);
struct TaxesInPrice { bool vat, consumption; };           // with VAT it always holds both
// The price of a line that was agreed on with these taxes in it, as this document has it: what the line comes to stays the same.
Amount agreedPrice(SalesLine line, const SalesHeader &header, TaxesInPrice agreed, LineRules rules);
