// Money and quantities, exact. An Amount holds ten-thousandths in 64 bits. Sums stay amounts; products and
// quotients are an Exact, a fraction that is rounded once, halves to the even digit, when it becomes an Amount:
//   const Amount value = price * quantity * (1 - discount / 100);
#pragma once
#include <QString>
#include <compare>
#include <stdexcept>

__extension__ typedef __int128 Wide;

class Amount {
public:
    constexpr Amount() = default;
    constexpr Amount(int whole) : units_(qint64(whole) * 10000) {}
    explicit Amount(const char *text) : Amount(parse(QString::fromLatin1(text))) {}
    static constexpr Amount units(qint64 u) { Amount a; a.units_ = u; return a; }
    static Amount scaled(qint64 number, int decimals);    // 12345 with 2 decimals is 123.45
    static Amount parse(const QString &text, bool *ok = nullptr);      // "1,234.5"; more than four decimals are rounded

    constexpr qint64 units() const { return units_; }
    qint64 scaledTo(int decimals) const;
    Amount rounded(int decimals) const;                   // halves to even; negative decimals: to tens, hundreds…
    Amount truncated() const { return units(units_ / 10000 * 10000); }
    qint64 whole() const { return units_ / 10000; }
    QString text(int decimals = -1, bool thousands = false) const;     // -1: as many decimals as it has
private:
    qint64 units_ = 0;
};

class Exact {
public:
    Exact(Amount a) : n_(a.units()), d_(10000) {}
    operator Amount() const { return rounded(4); }
    Amount rounded(int decimals) const;                   // at once, not to four decimals first
    Exact plus(const Exact &o, int sign) const;
    Exact times(const Exact &o) const;
    Exact over(const Exact &o) const;
private:
    Exact(Wide n, Wide d) : n_(n), d_(d) {}
    void reduce();
    Wide n_, d_;
};

// Free functions, so that whatever converts to an Amount may stand on either side.
constexpr auto operator<=>(Amount a, Amount b) { return a.units() <=> b.units(); }
constexpr bool operator==(Amount a, Amount b) { return a.units() == b.units(); }
Amount operator+(Amount a, Amount b);
Amount operator-(Amount a, Amount b);
inline Amount operator-(Amount a) { return Amount::units(-a.units()); }
inline Amount &operator+=(Amount &a, Amount b) { return a = a + b; }
inline Amount &operator-=(Amount &a, Amount b) { return a = a - b; }
inline Exact operator*(Amount a, Amount b) { return Exact(a).times(b); }
inline Exact operator/(Amount a, Amount b) { return Exact(a).over(b); }
inline Exact operator+(const Exact &a, const Exact &b) { return a.plus(b, 1); }
inline Exact operator-(const Exact &a, const Exact &b) { return a.plus(b, -1); }
inline Exact operator*(const Exact &a, const Exact &b) { return a.times(b); }
inline Exact operator/(const Exact &a, const Exact &b) { return a.over(b); }
inline Exact operator+(const Exact &a, Amount b) { return a + Exact(b); }
inline Exact operator-(const Exact &a, Amount b) { return a - Exact(b); }
inline Exact operator*(const Exact &a, Amount b) { return a * Exact(b); }
inline Exact operator/(const Exact &a, Amount b) { return a / Exact(b); }
inline Exact operator+(Amount a, const Exact &b) { return Exact(a) + b; }
inline Exact operator-(Amount a, const Exact &b) { return Exact(a) - b; }
inline Exact operator*(Amount a, const Exact &b) { return Exact(a) * b; }
inline Exact operator/(Amount a, const Exact &b) { return Exact(a) / b; }
