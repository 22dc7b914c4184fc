#include "amount.h"

static const qint64 powers[] = {1, 10, 100, 1000, 10000, 100000, 1000000, 10000000, 100000000, 1000000000};

static Wide divideToEven(Wide n, Wide d)
{
    if (d < 0) { n = -n; d = -d; }
    Wide q = n / d, r = n % d, twice = (r < 0 ? -r : r) * 2;
    if (twice > d || (twice == d && (q & 1))) q += n < 0 ? -1 : 1;
    return q;
}
static qint64 narrow(Wide n)
{
    if (n != qint64(n)) throw std::overflow_error("El valor es demasiado grande.");
    return qint64(n);
}
static Wide product(Wide a, Wide b)
{
    Wide r;
    if (__builtin_mul_overflow(a, b, &r)) throw std::overflow_error("El valor es demasiado grande.");
    return r;
}

Amount operator+(Amount a, Amount b) { return Amount::units(narrow(Wide(a.units()) + b.units())); }
Amount operator-(Amount a, Amount b) { return Amount::units(narrow(Wide(a.units()) - b.units())); }

Amount Amount::scaled(qint64 n, int decimals)
{
    if (decimals <= 4) return units(narrow(Wide(n) * powers[4 - decimals]));
    return units(qint64(divideToEven(n, powers[decimals - 4])));
}

qint64 Amount::scaledTo(int decimals) const
{
    if (decimals >= 4) return narrow(Wide(units_) * powers[decimals - 4]);
    return qint64(divideToEven(units_, powers[4 - decimals]));
}

Amount Amount::rounded(int decimals) const
{
    if (decimals >= 4) return *this;
    if (decimals < -14) return {};
    Wide p = 1;
    for (int i = decimals; i < 4; ++i) p *= 10;
    return units(narrow(divideToEven(units_, p) * p));
}

Amount Amount::parse(const QString &text, bool *ok)
{
    const QString t = text.trimmed();
    bool good = false, minus = false;
    Wide n = 0;
    // digits behind the last comma, which parts thousands: "1,5" is no 15
    int decimals = -1, group = -1;
    for (int i = 0; i < t.size(); ++i) {
        const QChar c = t[i];
        if (i == 0 && (c == '-' || c == '+')) minus = c == '-';
        else if (c == ',' && good && decimals < 0 && (group < 0 || group == 3)) group = 0;
        else if (c == '.' && decimals < 0 && (group < 0 || group == 3)) decimals = 0;
        else if (c >= '0' && c <= '9' && n < Wide(1) << 100) {
            if (decimals > 30) continue;                  // too small to count
            n = n * 10 + c.digitValue();
            if (decimals >= 0) ++decimals;
            else if (group >= 0) ++group;
            good = true;
        } else { good = false; break; }
    }
    if (group >= 0 && group != 3) good = false;
    Wide down = 1;
    for (; decimals > 4; --decimals) down *= 10;
    n = divideToEven(n, down) * powers[4 - std::max(decimals, 0)];
    if (n != qint64(n)) good = false;
    if (ok) *ok = good;
    return good ? units(qint64(minus ? -n : n)) : Amount();
}

QString Amount::text(int decimals, bool thousands) const
{
    const Amount a = decimals < 0 ? *this : rounded(decimals);
    const quint64 u = a.units_ < 0 ? quint64(-(a.units_ + 1)) + 1 : quint64(a.units_);
    quint64 whole = u / 10000, part = u % 10000;
    int digits = 4;
    while (digits && (decimals < 0 ? part % 10 == 0 : digits > decimals)) part /= 10, --digits;
    char16_t text[32], *const end = text + 32, *at = end;      // written backwards: lists and files hold millions
    for (int i = 0; i < digits; ++i, part /= 10) *--at = char16_t('0' + part % 10);
    if (digits) *--at = '.';
    int n = 0;
    do {
        if (thousands && n && n % 3 == 0) *--at = ',';
        *--at = char16_t('0' + whole % 10);
        whole /= 10;
        ++n;
    } while (whole);
    if (a.units_ < 0) *--at = '-';
    return QString(reinterpret_cast<const QChar *>(at), end - at);
}

void Exact::reduce()
{
    Wide a = n_ < 0 ? -n_ : n_, b = d_ < 0 ? -d_ : d_;
    while (b) { const Wide t = a % b; a = b; b = t; }
    if (a > 1) { n_ /= a; d_ /= a; }
}

Exact Exact::times(const Exact &o) const
{
    Wide n, d;
    if (!__builtin_mul_overflow(n_, o.n_, &n) && !__builtin_mul_overflow(d_, o.d_, &d)) return {n, d};
    Exact a(n_, o.d_), b(o.n_, d_);
    a.reduce();
    b.reduce();
    return {product(a.n_, b.n_), product(a.d_, b.d_)};
}

Exact Exact::over(const Exact &o) const
{
    if (!o.n_) throw std::domain_error("División por cero.");
    return times(Exact(o.d_, o.n_));
}

Exact Exact::plus(const Exact &o, int sign) const
{
    if (d_ == o.d_) return {n_ + sign * o.n_, d_};
    Exact a = *this, b = o;
    a.reduce();
    b.reduce();
    return {product(a.n_, b.d_) + sign * product(b.n_, a.d_), product(a.d_, b.d_)};
}

Amount Exact::rounded(int decimals) const
{
    if (decimals < -14) return {};
    Exact e = *this;
    Wide p = 1, n;
    for (int i = decimals; i < 4; ++i) p *= 10;
    if (__builtin_mul_overflow(e.n_, Wide(10000), &n)) { e.reduce(); n = product(e.n_, 10000); }
    return Amount::units(narrow(divideToEven(n, product(e.d_, p)) * p));
}
