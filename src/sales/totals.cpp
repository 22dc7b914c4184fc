#include "totals.h"
#include "amounts.h"
#include <algorithm>
#include <map>

void LineSums::add(const SalesLine &l)
{
    TOTAL += l.TOTAL;
    IVAMONTO += l.IVAMONTO;
    CONSUMO += l.CONSUMO;
    INALCM += l.INALCM;
    DTOM1 += l.DTOM1;
    DTOM2 += l.DTOM2;
    DTOM3 += l.DTOM3;
    discounts += l.DTOMONTO * l.CANT;
    lastRate = l.IVAPORC;
}

static Amount withheld(Amount HELD, Amount ABOVE, bool EVEN_LESS, Amount AMOUNT, Amount RATE, int PER, int CODE)
{
#include "WITHHELD"
}

static void withhold(Cents &amount, const Withholding &w, Amount held, Amount of, Amount rate, int per, int code)
{
    if (w.kept) return;
    const Amount above = w.above.value_or(0);
    amount = w.ofLines ? withheld(held, above, !w.above, *w.ofLines, 1, 1, code)
                       : withheld(held, above, !w.above, of, rate, per, code);
}

struct FootCalculation : FootRules {
    Amount LINES, VAT, CONSUMPTION, INALC, DISCOUNTS, OTHERS, RELIEVED, SERVICES, LAST_RATE;
    Amount SOLD, SOLD_VAT, SOLD_RELIEVED;
    Amount DTOPOR, DISCOUNT, ADICIONAL, CHARGE;
    bool ASKED = false, RATED = false;
    Amount SUBTOTAL, DTOMONTO, IVAMONTO, DEC2799, EXTRA, NACIONAL, TOTAL, HELD, GOODS, MOST, APART, TAKEN, BASE, TAXED;
    int PLACES = 0;
    void run()
    {
#include "FOOT_AMOUNTS"
    }
};

bool calcule_totales(SalesFoot &f, const LineSums &s, const Withholdings &w, const FootRules &r)
{
    if (s.TOTAL != f.lines) f.DTOMONTO = 0;
    f.lines = s.TOTAL;
    FootCalculation c{r, s.TOTAL, s.IVAMONTO, s.CONSUMO, s.INALCM, s.discounts, s.thirdParties, s.relieved,
        s.services.value_or(0), s.lastRate, s.sold, s.soldVat, s.soldRelieved, f.DTOPOR, f.DTOMONTO, f.ADICIONAL, f.EXTRA, s.services.has_value()};
    c.run();
    const bool fits = f.DTOMONTO == 0 || c.DTOMONTO != 0 || r.discountOfLines;
    f.SUBTOTAL = c.SUBTOTAL;
    f.DTOMONTO = c.DTOMONTO;
    f.IVAMONTO = c.IVAMONTO;
    f.DEC2799 = c.DEC2799;
    f.EXTRA = c.EXTRA;
    f.national = c.NACIONAL;
    f.TOTAL = c.TOTAL;
    if (r.itemDiscounts) { f.DTOIT1 = s.DTOM1; f.DTOIT2 = s.DTOM2; f.DTOIT3 = s.DTOM3; }

    if (r.creeRate && w.RTCREE.ofLines)
        f.RTCREE = c.HELD == 0 ? Amount() : (*w.RTCREE.ofLines * 100 / c.HELD).rounded(1);
    withhold(f.RTFTEMONTO, w.RTFTE, c.HELD, c.HELD, f.RTFTEPOR, 100, r.totals);
    withhold(f.RTIVAMONTO, w.RTIVA, c.HELD, f.IVAMONTO, f.RTIVAPOR, 100, r.totals);
    withhold(f.RTICAMONTO, w.RTICA, c.HELD, c.HELD, f.RTICAPOR, 1000, r.totals);
    withhold(f.RTCREEM, w.RTCREE, c.HELD, c.HELD, f.RTCREE, 100, r.cree);
    f.net = netToPay(f, w.ownCree);
    if (f.DTOFPOR != 0) f.DTOFMONTO = f.TOTAL > f.IVAMONTO ? (f.TOTAL - f.IVAMONTO) * f.DTOFPOR / 100 : Exact(Amount());
    return fits;
}

static Amount netToPay(Amount TOTAL, Amount RTFTE, Amount RTIVA, Amount RTICA, Amount RTCREE, bool OWN_CREE)
{
#include "NET_TO_PAY"
}
Amount netToPay(const SalesFoot &f, bool ownCree)
{
    return netToPay(f.TOTAL, f.RTFTEMONTO, f.RTIVAMONTO, f.RTICAMONTO, f.RTCREEM, ownCree) - f.ANTICIPO;
}

static bool asSold(Amount DISCOUNT, Amount ADICIONAL, Amount EXTRA, int ITEMS, Amount UNIT)
{
#include "AS_SOLD"
}

bool takeRest(SalesFoot &f, const SalesFoot &left, int items, Amount unit)
{
    if (!asSold(f.DTOMONTO - left.DTOMONTO, f.ADICIONAL - left.ADICIONAL, f.EXTRA - left.EXTRA, items, unit)) return false;
    f.DTOMONTO = left.DTOMONTO;
    f.IVAMONTO = left.IVAMONTO;
    f.DEC2799 = left.DEC2799;
    f.TOTAL = left.TOTAL;
    return true;
}

bool holdsLines(const SalesFoot &f, const LineSums &s, const FootRules &r)
{
    const Amount unit = Amount::scaled(1, -std::clamp(r.totals, -4, 5));
    return s.TOTAL - s.IVAMONTO <= f.TOTAL - f.EXTRA - f.IVAMONTO + f.DTOMONTO + f.DEC2799 + unit;
}

enum LeastValue { Together, Alone, Ignored };

// Lines of one percentage count together, whatever their order; each article has its own least value. The database has the same in
// KEEP_WITHHELD.
static Amount ofLines(const std::vector<ArticleWithholding> &lines, Amount ArticleWithholding::*percentage, LeastValue least)
{
    std::map<Amount, Amount> values;
    for (const auto &l : lines) values[l.*percentage] += l.value;
    Amount sum;
    for (const auto &l : lines)
        if (least == Ignored || (least == Alone ? l.value : values[l.*percentage]) >= l.RTBASE)
            sum += l.value * (l.*percentage) / 100;
    return sum;
}

Amount sourceOfLines(const std::vector<ArticleWithholding> &lines, bool eachAlone)
{
    return ofLines(lines, &ArticleWithholding::RTFTE, eachAlone ? Alone : Together);
}

Amount creeOfLines(const std::vector<ArticleWithholding> &lines, bool fromLeastValue)
{
    return ofLines(lines, &ArticleWithholding::RTCREE, fromLeastValue ? Together : Ignored);
}

// The same as WITHHELD_OF_LINES.
Amount withheldOf(Amount withheld, const std::vector<ArticleWithholding> &sold,
    const std::vector<ArticleWithholding> &back, Amount ArticleWithholding::*percentage)
{
    Amount all = ofLines(sold, percentage, Ignored), part = ofLines(back, percentage, Ignored);
    if (all == 0) {                                       // somebody typed it, though these articles withhold nothing
        for (const auto &l : sold) all += l.value;
        for (const auto &l : back) part += l.value;
    }
    return all == 0 ? Amount() : Amount(withheld * part / all);
}
