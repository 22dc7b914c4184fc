#include "line.h"
#include "amounts.h"

static Exact less(Amount percent) { return 1 - percent / 100; }

// A percentage of a declared base, as interest for a number of days where the article says so.
static void calculateFromBase(SalesLine &l, bool DAYS)
{
    const Amount BASE = l.BASE, PORCBASE = l.PORCBASE, CANT = l.CANT, IVAPORC = l.IVAPORC;
    Amount AMOUNT, VAT;
#include "BASE_AMOUNTS"
    l.TOTAL = AMOUNT + VAT;
    l.IVAMONTO = VAT;
    if (!DAYS && BASE != 0 && PORCBASE != 0) l.IVAPORC = 0;               // as it is stored: the subtotal bears none either
}

struct LineCalculation : SalesLine, SalesHeader, LineRules {
    Amount INALC, PRICE, GROSS, AMOUNT, TAXED, WHOLE;
    void run()
    {
#include "LINE_AMOUNTS"
    }
};

void calcule_item(SalesLine &l, const SalesHeader &h, const LineRules &r)
{
    if (!r.basePoint.isEmpty() && h.PTVT_ID == r.basePoint) return calculateFromBase(l, l.ARTI_COD == r.daysArticle);
    if (l.CANT == 0) l.CONSUMO = 0;
    if (h.exempt) l.IVAPORC = 0;
    LineCalculation c{l, h, r, l.INALCM};
    c.run();
    const SalesLine kept = std::exchange(l, c);

    const Amount further = l.DTOM1 + l.DTOM2 + l.DTOM3;
    if (!r.roundsNet) l.PrNeto = c.PRICE - l.DTOMONTO;
    else if (!r.cascade) l.PrNeto = redondeo(c.PRICE * less(l.DTOPORC), r.prices);
    else if (l.CANT != 0) l.PrNeto = redondeo(c.PRICE - l.DTOMONTO - further / l.CANT, r.prices);

    if (h.copying) {
        l.IVAMONTO = kept.IVAMONTO;
        l.INALCM = kept.INALCM;
        l.TOTAL = kept.TOTAL;
    } else if (l.REFERENCIA == ".t")                      // discounts, too, count where the value stands
        l.IVAMONTO = l.INALCM = l.TOTAL = l.CONSUMO = l.DTOMONTO = l.DTOM1 = l.DTOM2 = l.DTOM3 = 0;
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

Amount agreedPrice(SalesLine l, const SalesHeader &h, TaxesInPrice agreed, LineRules r)
{
    if (agreed.vat == h.IVAINC && (agreed.vat || agreed.consumption == r.consumptionInPrice)) return l.PRUNIT;
    const Amount many = 1000;                             // whose taxes are rounded to cents
    if (l.CANT != 0) l.CONSUMO = l.CONSUMO * many / l.CANT;
    l.CANT = many;
    l.REFERENCIA.clear();
    r.totals = -2;
    r.everyItem = false;
    LineRules theirs = r;
    theirs.consumptionInPrice = agreed.consumption;
    calcule_item(l, {.IVAINC = agreed.vat, .exempt = h.exempt}, theirs);
    return priceForTotal(l.TOTAL, l, h, r).value_or(l.PRUNIT);
}
