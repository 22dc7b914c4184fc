// What a cell can hold. Null is a state of its own; it reads as 0, as "" and as no date.
#pragma once
#include "amount.h"
#include <QByteArray>
#include <QDate>
#include <QDateTime>
#include <QTime>
#include <variant>

class Value {
public:
    using Data = std::variant<std::monostate, qint64, Amount, double, QString, QDate, QTime, QDateTime, QByteArray>;
    Value() = default;
    Value(int v) : data(qint64(v)) {}
    Value(qint64 v) : data(v) {}
    Value(Amount v) : data(v) {}
    Value(const Exact &v) : data(Amount(v)) {}
    Value(double) = delete;                               // no double touches money; say Value::real()
    Value(bool) = delete;                                 // the databases hold 'S' and 'N'
    Value(const char *v) : data(QString::fromUtf8(v)) {}
    Value(QString v) : data(std::move(v)) {}
    Value(QDate v) { if (v.isValid()) data = v; }
    Value(QTime v) { if (v.isValid()) data = v; }
    Value(QDateTime v) { if (v.isValid()) data = std::move(v); }
    Value(QByteArray v) : data(std::move(v)) {}
    static Value real(double v) { Value r; r.data = v; return r; }

    bool isNull() const { return data.index() == 0; }
    bool isEmpty() const { return isNull() || text().isEmpty(); }
    Amount amount() const;
    qint64 integer() const { return std::holds_alternative<qint64>(data) ? std::get<qint64>(data) : amount().whole(); }
    double real() const;
    QString text() const;                                 // numbers plain, dates yyyy/MM/dd
    QDate date() const;
    QTime time() const;
    QByteArray bytes() const;
    bool isNumber() const { return data.index() >= 1 && data.index() <= 3; }
    bool operator==(const Value &o) const;                // the same content; numbers as numbers, but 1 is not "1"
    Data data;
};
// Null first, texts letter by letter; for people: names.h. Beside a number or a date a text is one, too, when it can be.
int compare(const Value &a, const Value &b);
