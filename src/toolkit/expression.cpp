#include "expression.h"
#include <QRegularExpression>
#include <stdexcept>

struct Parser {
    using Condition = std::function<bool()>;
    QStringList tokens;
    int at = 0;
    const std::function<Operand(const QString &)> &field;

    QString peek() const { return tokens.value(at); }
    bool take(const char *word)
    {
        if (peek().compare(QLatin1String(word), Qt::CaseInsensitive) != 0) return false;
        ++at;
        return true;
    }
    [[noreturn]] void fail() const
    {
        throw std::invalid_argument("filter: unexpected " + (at < tokens.size() ? peek() : "end").toStdString());
    }

    Condition either()
    {
        Condition a = both();
        while (take("or")) a = [a, b = both()] { return a() || b(); };
        return a;
    }
    Condition both()
    {
        Condition a = one();
        while (take("and")) a = [a, b = one()] { return a() && b(); };
        return a;
    }
    Condition one()
    {
        if (take("not")) return [a = one()] { return !a(); };
        if (take("(")) {
            Condition a = either();
            if (!take(")")) fail();
            return a;
        }
        const Operand a = operand();
        if (take("is")) {
            const bool wanted = !take("not");
            if (!take("null")) fail();
            return [a, wanted] { return a().isNull() == wanted; };
        }
        const QString sign = peek();
        if (!QStringList{"=", "<>", "<", "<=", ">", ">="}.contains(sign)) fail();
        ++at;
        const Operand b = operand();
        return [a, b, sign] {
            const Value x = a(), y = b();
            if (x.isNull() || y.isNull()) return false;
            const int c = compare(x, y);
            return c == 0 ? sign.contains('=') : sign.contains(c < 0 ? '<' : '>');
        };
    }
    Operand operand()
    {
        if (at >= tokens.size()) fail();
        const QString t = tokens[at++];
        if (t.startsWith('\'')) { const Value v(t.mid(1, t.size() - 2).replace("''", "'")); return [v] { return v; }; }
        bool number;
        if (const Amount n = Amount::parse(t, &number); number) return [n] { return Value(n); };
        if (!t[0].isLetter()) { --at; fail(); }
        return field(t);
    }
};

std::function<bool()> parseCondition(const QString &text, const std::function<Operand(const QString &)> &field)
{
    static const QRegularExpression token("\\s*('(?:[^']|'')*'|<>|<=|>=|[<>=()]|[\\w.$-]+)");
    Parser p{{}, 0, field};
    qsizetype end = 0;
    for (auto i = token.globalMatch(text); i.hasNext();) {
        const auto m = i.next();
        if (m.capturedStart() != end) break;
        p.tokens << m.captured(1);
        end = m.capturedEnd();
    }
    if (!text.mid(end).trimmed().isEmpty()) throw std::invalid_argument("filter: " + text.mid(end).toStdString());
    auto c = p.either();
    if (p.at < p.tokens.size()) p.fail();
    return c;
}
