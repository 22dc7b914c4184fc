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

int compare(const Value &a, const Value &b)
{
    if (a.isNull() || b.isNull()) return int(!a.isNull()) - int(!b.isNull());
    if (std::holds_alternative<QString>(a.data)) return a.text().compare(b.text(), Qt::CaseInsensitive);
    if (a.data.index() >= 5 && a.data.index() <= 7) {
        const QDate x = a.date(), y = b.date();
        if (x != y) return x < y ? -1 : 1;
        return a.time() < b.time() ? -1 : a.time() != b.time();
    }
    if (std::holds_alternative<double>(a.data)) return a.real() < b.real() ? -1 : a.real() > b.real();
    const auto o = a.amount() <=> b.amount();
    return o < 0 ? -1 : o > 0;
}
