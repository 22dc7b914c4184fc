#include "names.h"

static QChar letter(QChar c)
{
    const QChar small = c.toLower();
    if (small == u'ñ') return small;
    if (small == u'ø') return u'o';                       // these two aren't made of a letter and a sign
    if (small == u'ð') return u'd';
    const QString parts = small.decomposition();
    return parts.isEmpty() ? small : parts[0];
}

QString plain(const QString &name)
{
    static const auto usual = [] {
        std::array<QChar, 256> all;
        for (size_t c = 0; c < all.size(); ++c) all[c] = letter(QChar(ushort(c)));
        return all;
    }();
    QString t = name;
    for (QChar &c : t) c = c.unicode() < usual.size() ? usual[c.unicode()] : letter(c);
    return t;
}

int compareNames(const Value &a, const Value &b)
{
    if (!std::holds_alternative<QString>(a.data) || !std::holds_alternative<QString>(b.data)) return compare(a, b);
    const auto place = [](QChar c) { return c == u'ñ' ? 2 * u'n' + 1 : 2 * c.unicode(); };
    const QString x = plain(a.text()), y = plain(b.text());
    const auto [i, j] = std::mismatch(x.begin(), x.end(), y.begin(), y.end());
    return i == x.end() || j == y.end() ? int(i != x.end()) - int(j != y.end()) : place(*i) - place(*j);
}

QString plainSql(const QString &column)                   // some columns hold numbers
{
    return "cast(" + column + " as varchar(255) character set ISO8859_1) collate ES_ES_CI_AI";
}

qsizetype meant(const QList<QStringList> &rows, const QString &typed, PartOfName part, const QStringList &codes)
{
    const QString sought = plain(typed);
    qsizetype same = -1, begins = -1, holds = -1;
    int beginning = 0, holding = 0;
    for (qsizetype i = 0; i < rows.size(); ++i) {
        const QStringList whole = rows[i] + codes.mid(i, 1);
        if (whole.contains(typed)) return i;              // before one that differs by an accent
        const auto is = [&](const QString &text) { return plain(text) == sought; };
        if (same < 0 && std::ranges::any_of(whole, is)) same = i;
        bool starts = false, contains = false;
        for (const QString &text : rows[i]) {
            const QString name = plain(text);
            starts |= name.startsWith(sought);
            contains |= name.contains(sought);
        }
        if (starts) { begins = i; ++beginning; }
        if (contains) { holds = i; ++holding; }
    }
    if (same >= 0) return same;
    if (part >= Beginning && beginning == 1) return begins;
    return part == AnyPart && holding == 1 ? holds : -1;
}
