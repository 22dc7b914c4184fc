#include "totals.h"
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

static void withhold(Cents &amount, const Withholding &w, Amount base, const Exact &share, int power)
{
    if (w.kept) return;
    if (base == 0 || (w.above && base <= *w.above)) amount = 0;
    else amount = (w.ofLines ? Exact(*w.ofLines) : share).rounded(-power);
}

bool calcule_totales(SalesFoot &f, const LineSums &s, const Withholdings &w, const FootRules &r)
{
    const auto rounded = [&](const Exact &x) { return x.rounded(-r.totals); };
    if (s.TOTAL != f.lines) f.DTOMONTO = 0;
    f.lines = s.TOTAL;

    f.national = !r.nationalTax ? Amount() : r.roundsNational ? rounded(s.INALCM) : s.INALCM;
    const Amount goods = s.TOTAL - s.IVAMONTO - f.national, consumption = r.consumptionApart ? s.CONSUMO : Amount();
    f.SUBTOTAL = rounded(goods - s.thirdParties);

    // The totals of the lines have lost the lines' discounts already: these are shown, and not taken again.
    bool fits = true;
    Amount discount;
    if (r.discountOfLines) f.DTOMONTO = s.discounts;
    else {
        const Amount most = std::max(goods, Amount());
        if (f.DTOMONTO == 0) f.DTOMONTO = std::min(rounded((goods - consumption) * f.DTOPOR / 100), most);
        fits = f.DTOMONTO <= most;
        if (!fits) f.DTOMONTO = 0;
        discount = f.DTOMONTO;
    }
    if (r.itemDiscounts) { f.DTOIT1 = s.DTOM1; f.DTOIT2 = s.DTOM2; f.DTOIT3 = s.DTOM3; }

    const Amount base = r.discountOfLines && !r.apartFromVat ? goods : goods - consumption;
    const Amount taxed = f.ADICIONAL + base - discount;
    f.IVAMONTO = f.DEC2799 = 0;
    if (goods != 0 && base != 0) {
        f.IVAMONTO = rounded(r.vatOfSubtotal ? taxed * s.lastRate / 100 : taxed * s.IVAMONTO / base);
        f.DEC2799 = rounded(taxed * s.relieved / base);
    }
    const Amount sale = f.ADICIONAL + goods - discount;
    if (s.service) f.EXTRA = rounded(*s.service);
    f.TOTAL = rounded(f.EXTRA + f.IVAMONTO + sale) - f.DEC2799 + f.national;

    const Amount held = sale - consumption;
    if (r.creeRate && w.RTCREE.ofLines) f.RTCREE = held == 0 ? Amount() : (*w.RTCREE.ofLines * 100 / held).rounded(1);
    withhold(f.RTFTEMONTO, w.RTFTE, held, held * f.RTFTEPOR / 100, r.totals);
    withhold(f.RTIVAMONTO, w.RTIVA, held, f.IVAMONTO * f.RTIVAPOR / 100, r.totals);
    withhold(f.RTICAMONTO, w.RTICA, held, held * f.RTICAPOR / 1000, r.totals);
    withhold(f.RTCREEM, w.RTCREE, held, held * f.RTCREE / 100, r.cree);
    f.net = netToPay(f, w);
    if (f.DTOFPOR != 0) f.DTOFMONTO = (f.TOTAL - f.IVAMONTO) * f.DTOFPOR / 100;
    return fits;
}

Amount netToPay(const SalesFoot &f, const Withholdings &w)
{
    return f.TOTAL - f.RTFTEMONTO - f.RTIVAMONTO - f.RTICAMONTO - (w.ownCree ? Cents() : f.RTCREEM) - f.ANTICIPO;
}

bool holdsLines(const SalesFoot &f, const LineSums &s, const FootRules &r)
{
    const Amount unit = Amount::scaled(1, -std::clamp(r.totals, -4, 5));
    return s.TOTAL - s.IVAMONTO <= f.TOTAL - f.EXTRA - f.IVAMONTO + f.DTOMONTO + f.DEC2799 + unit;
}

enum LeastValue { Together, Alone, Ignored };

// Lines of one percentage count together, whatever their order; each article has its own least value.
static Amount ofLines(const std::vector<ArticleWithholding> &lines, Amount ArticleWithholding::*percentage,
    LeastValue least, const std::vector<ArticleWithholding> &together)
{
    std::map<Amount, Amount> values;
    for (const auto &l : together) values[l.*percentage] += l.value;
    Amount sum;
    for (const auto &l : lines)
        if (least == Ignored || (least == Alone ? l.value : values[l.*percentage]) >= l.RTBASE)
            sum += l.value * (l.*percentage) / 100;
    return sum;
}

Amount sourceOfLines(const std::vector<ArticleWithholding> &lines, bool eachAlone)
{
    return ofLines(lines, &ArticleWithholding::RTFTE, eachAlone ? Alone : Together, lines);
}

Amount creeOfLines(const std::vector<ArticleWithholding> &lines, bool fromLeastValue)
{
    return ofLines(lines, &ArticleWithholding::RTCREE, fromLeastValue ? Together : Ignored, lines);
}

Amount withheldOf(Amount withheld, const std::vector<ArticleWithholding> &sold,
    const std::vector<ArticleWithholding> &back, Amount ArticleWithholding::*percentage, bool fromLeastValue)
{
    const LeastValue least = fromLeastValue ? Together : Ignored;
    Amount all = ofLines(sold, percentage, least, sold), part = ofLines(back, percentage, least, sold);
    if (all == 0) {                                       // these articles withhold nothing any more
        for (const auto &l : sold) all += l.value;
        for (const auto &l : back) part += l.value;
    }
    return all == 0 ? Amount() : Amount(withheld * part / all);
}
