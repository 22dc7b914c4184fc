#include "value.h"

Amount Value::amount() const
{
    if (auto a = std::get_if<Amount>(&data)) return *a;
    if (auto i = std::get_if<qint64>(&data)) return Amount::scaled(*i, 0);
    if (auto t = std::get_if<QString>(&data)) return Amount::parse(*t);
    if (auto d = std::get_if<double>(&data)) return Amount::units(qRound64(*d * 10000));
    return {};
}

double Value::real() const
{
    if (auto d = std::get_if<double>(&data)) return *d;
    if (auto i = std::get_if<qint64>(&data)) return double(*i);
    return double(amount().units()) / 10000;
}

QDate Value::date() const
{
    if (auto d = std::get_if<QDate>(&data)) return *d;
    if (auto d = std::get_if<QDateTime>(&data)) return d->date();
    if (auto t = std::get_if<QString>(&data)) return QDate::fromString(*t, "yyyy/MM/dd");
    return {};
}

QTime Value::time() const
{
    if (auto d = std::get_if<QTime>(&data)) return *d;
    if (auto d = std::get_if<QDateTime>(&data)) return d->time();
    return {};
}

QByteArray Value::bytes() const
{
    if (auto b = std::get_if<QByteArray>(&data)) return *b;
    return text().toUtf8();
}

QString Value::text() const
{
    switch (data.index()) {
    case 1: return QString::number(std::get<qint64>(data));
    case 2: return std::get<Amount>(data).text();
    case 3: return QString::number(std::get<double>(data));
    case 4: return std::get<QString>(data);
    case 5: return std::get<QDate>(data).toString("yyyy/MM/dd");
    case 6: return std::get<QTime>(data).toString("HH:mm:ss");
    case 7: return std::get<QDateTime>(data).toString("yyyy/MM/dd HH:mm:ss");
    default: return {};
    }
}

template <class T> static int order(const T &a, const T &b) { return a < b ? -1 : b < a; }

static int orderOfNumbers(const Value &a, const Value &b)
{
    const auto units = [](const Value &v) {               // of any whole number, also where it is too long for an amount
        const auto whole = std::get_if<qint64>(&v.data);
        return whole ? Wide(*whole) * 10000 : Wide(v.amount().units());
    };
    const bool real = std::holds_alternative<double>(a.data) || std::holds_alternative<double>(b.data);
    return real ? order(a.real(), b.real()) : order(units(a), units(b));
}

bool Value::operator==(const Value &o) const
{
    return isNumber() && o.isNumber() ? orderOfNumbers(*this, o) == 0 : data == o.data;
}

int compare(const Value &a, const Value &b)
{
    if (a.isNull() || b.isNull()) return int(!a.isNull()) - int(!b.isNull());
    const auto number = [](const Value &v) {
        bool is = v.isNumber();
        const Amount read = is ? Amount() : Amount::parse(v.text(), &is);
        return !is ? Value() : v.isNumber() ? v : Value(read);
    };
    if (a.isNumber() || b.isNumber())
        if (const Value x = number(a), y = number(b); !x.isNull() && !y.isNull()) return orderOfNumbers(x, y);
    const auto isDay = [](const Value &v) { return v.data.index() >= 5 && v.data.index() <= 7; };
    if ((isDay(a) && isDay(b)) || ((isDay(a) || isDay(b)) && a.date().isValid() && b.date().isValid())) {
        const QDate x = a.date(), y = b.date();
        if (x != y) return x < y ? -1 : 1;
        return a.time() < b.time() ? -1 : a.time() != b.time();
    }
    return order(a.text(), b.text());
}
