#include "line.h"
#include "articles/rounding.h"

static Exact less(Amount percent) { return 1 - percent / 100; }

// A percentage of a declared base, as interest for a number of days where the article says so.
static void calculateFromBase(SalesLine &l, bool days)
{
    const Exact share = l.BASE * l.PORCBASE / 100;
    l.TOTAL = days ? share * l.CANT / 360 : share;
    if (!days) return;
    l.IVAMONTO = l.TOTAL * l.IVAPORC / 100;
    l.TOTAL = l.TOTAL + l.IVAMONTO;
}

void calcule_item(SalesLine &l, const SalesHeader &h, const LineRules &r)
{
    if (!r.basePoint.isEmpty() && h.PTVT_ID == r.basePoint) return calculateFromBase(l, l.ARTI_COD == r.daysArticle);
    const auto rounded = [&](const Exact &x) { return x.rounded(-r.totals); };
    const auto ofItem = [&](const Exact &x) { return r.everyItem ? rounded(x) : Amount(x); };

    if (l.CANT == 0) l.CONSUMO = 0;
    if (h.exempt) l.IVAPORC = 0;

    const Amount price = l.PRUNIT + Amount(l.PRUNIT * l.RECARGO / 100);
    const Amount gross = price * l.CANT * less(l.DTOPORC);
    l.DTOMONTO = price * l.DTOPORC / 100;
    if (r.cascade) {
        l.DTOM1 = rounded(gross * l.DTO1 / 100);
        l.DTOM2 = rounded((gross - l.DTOM1) * l.DTO2 / 100);
        l.DTOM3 = rounded((gross - l.DTOM1 - l.DTOM2) * l.DTO3 / 100);
    }
    const Amount further = l.DTOM1 + l.DTOM2 + l.DTOM3, value = gross - further;

    if (!r.roundsNet) l.PrNeto = price - l.DTOMONTO;
    else if (!r.cascade) l.PrNeto = redondeo(price * less(l.DTOPORC), r.prices);
    else if (l.CANT != 0) l.PrNeto = redondeo(price - l.DTOMONTO - further / l.CANT, r.prices);

    if (h.copying) return;
    if (l.REFERENCIA == ".t" || value == 0) l.IVAMONTO = l.INALCM = 0;
    if (l.REFERENCIA == ".t") {                           // discounts, too, count where the value stands
        l.TOTAL = l.CONSUMO = l.DTOMONTO = l.DTOM1 = l.DTOM2 = l.DTOM3 = 0;
        return;
    }

    if (h.IVAINC) {
        l.TOTAL = ofItem(value);
        if (value == 0) return;
        const Amount taxed = value - l.CONSUMO;
        if (r.nationalTax) {
            const Amount whole = 100 + l.IVAPORC + l.INALCP;
            l.IVAMONTO = ofItem(taxed * l.IVAPORC / whole);
            l.INALCM = ofItem(taxed * l.INALCP / whole);
        } else l.IVAMONTO = ofItem((taxed - l.INALCM) * l.IVAPORC / (100 + l.IVAPORC));
        return;
    }
    if (value != 0) {
        if (r.nationalTax) l.INALCM = value * l.INALCP / 100;
        l.IVAMONTO = ofItem((r.consumptionInPrice ? value - l.CONSUMO : value) * l.IVAPORC / 100);
    }
    l.TOTAL = ofItem(value + l.IVAMONTO + (r.consumptionInPrice ? Amount() : l.CONSUMO + l.INALCM));
}

bool belowMinimum(const SalesLine &l, Amount minimum)
{
    const bool there = l.PRUNIT == Cents(minimum) && l.DTOPORC == 0 && l.DTO1 == 0 && l.DTO2 == 0 && l.DTO3 == 0;
    return l.PrNeto > 0 && l.PrNeto < minimum && !there;
}

std::optional<Amount> priceForTotal(Amount total, const SalesLine &l, const SalesHeader &h, const LineRules &r)
{
    const Exact units = l.CANT * less(l.DTOPORC) * less(l.DTO1) * less(l.DTO2) * less(l.DTO3);
    if (Amount(units) == 0) return {};
    if (h.IVAINC) return total / units;
    const Amount vat = h.exempt ? Amount() : l.IVAPORC;
    if (r.consumptionInPrice) return (total + l.CONSUMO * vat / 100) / (1 + vat / 100) / units;
    const Amount national = r.nationalTax ? l.INALCP : Amount(),
                 fixed = l.CONSUMO + (r.nationalTax ? Cents() : l.INALCM);
    return (total - fixed) / (1 + (vat + national) / 100) / units;
}

Amount agreedPrice(SalesLine l, const SalesHeader &h, bool includedVat, LineRules r)
{
    if (includedVat == h.IVAINC) return l.PRUNIT;
    if (l.CANT != 0) l.CONSUMO = l.CONSUMO / l.CANT;
    l.CANT = 1;
    l.REFERENCIA.clear();
    r.totals = -2;
    r.everyItem = false;
    calcule_item(l, {.IVAINC = includedVat, .exempt = h.exempt}, r);
    return priceForTotal(l.TOTAL, l, h, r).value_or(l.PRUNIT);
}
