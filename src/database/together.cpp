// Several statements in one round trip: Firebird runs them as one block.
#include "interface.h"
#include <QScopedValueRollback>
#include <ibase.h>
#include <algorithm>
#include <bit>

QByteArray replaceMarks(const QByteArray &sql, const std::function<QByteArray(size_t)> &by)
{
    QByteArray out;
    char quote = 0;
    size_t mark = 0;
    qsizetype copied = 0;
    for (qsizetype i = 0; i < sql.size(); ++i) {
        const char c = sql[i];
        if (quote) quote = c == quote ? 0 : quote;
        else if (c == '\'' || c == '"') quote = c;
        else if (c == '?') {
            out.append(sql.constData() + copied, i - copied).append(by(mark++));
            copied = i + 1;
        }
    }
    return out.append(sql.constData() + copied, sql.size() - copied);
}

static QByteArray typeOf(const ColumnInfo &c)
{
    const auto number = [&](const char *whole, int digits) {
        return c.scale ? "numeric(" + QByteArray::number(digits) + ',' + QByteArray::number(c.scale) + ')' : QByteArray(whole);
    };
    const auto text = [&](const char *type) {
        return type + ('(' + QByteArray::number(c.length) + ')') + (c.charset == 1 ? " character set octets" : "");
    };
    switch (c.type) {
    case SQL_SHORT: return number("smallint", 4);
    case SQL_LONG: return number("integer", 9);
    case SQL_INT64: return number("bigint", 18);
    case SQL_DOUBLE: return "double precision";
    case SQL_FLOAT: return "float";
    case SQL_BOOLEAN: return "boolean";
    case SQL_TYPE_DATE: return "date";
    case SQL_TYPE_TIME: return "time";
    case SQL_TIMESTAMP: return "timestamp";
    case SQL_BLOB: return c.kind == Kind::Memo ? "blob sub_type text" : "blob";
    case SQL_TEXT: return text("char");
    default: return text("varchar");
    }
}

static QByteArray list(const QByteArray &prefix, size_t from, size_t to)
{
    QByteArrayList all;
    for (size_t i = from; i < to; ++i) all << prefix + QByteArray::number(qint64(i));
    return all.join(',');
}

// ---- questions

// Who asks what time it is now gets the answer of a moment ago.
static bool same(const Value &a, const Value &b)
{
    if (a.data.index() != 6 || b.data.index() != 6) return a == b;
    return std::abs(a.time().msecsTo(b.time())) < 5000;
}

std::shared_ptr<const Connection::Answer> Connection::answer(const QString &sql, const Values &values) const
{
    for (const auto &a : answers_)
        if (!a->good.hasExpired() && a->sql == sql && std::ranges::equal(a->values, values, same)) return a;
    return {};
}

Together::Together(Connection &c, const std::vector<std::function<void()>> &questions)
    : connection_(c), before_(c.answers_.size())
{
    std::vector<Connection::Question> noted, *const outer = c.foreseen_;
    {
        QScopedValueRollback guard(c.foreseen_, outer ? outer : &noted);
        for (const auto &q : questions) try { q(); } catch (const Noted &) {}
    }
    if (outer) return;
    std::vector<Connection::Question> open;
    for (auto &q : noted)
        if (!c.answer(q.of->sql, q.values) &&
            std::ranges::none_of(open, [&](auto &o) { return o.of->sql == q.of->sql && std::ranges::equal(o.values, q.values, same); }))
            open.push_back(std::move(q));
    if (open.size() < 2) return;
    // There are 1, 2, 4, 8… of each kind, so that few different blocks are to be prepared.
    std::vector<Connection::Question> all;
    for (const auto &q : open) {
        const auto kind = [&](const auto &o) { return o.of->sql == q.of->sql; };
        if (std::ranges::any_of(all, kind)) continue;
        std::ranges::copy_if(open, std::back_inserter(all), kind);
        for (size_t n = size_t(std::ranges::count_if(all, kind)); !std::has_single_bit(n); ++n) all.push_back(all.back());
    }
    constexpr size_t most = 32;
    for (size_t i = 0; i < all.size(); i += most)
        ask({all.begin() + long(i), all.begin() + long(std::min(i + most, all.size()))});
}

void Together::ask(const std::vector<Connection::Question> &questions)
{
    QByteArray parameters, results = "Q integer", body;
    Values values;
    std::vector<size_t> first;                            // column of each question's answer
    size_t column = 0;
    for (const auto &[of, own] : questions) {
        first.push_back(column);
        const size_t mark = values.size(), to = column + of->columns.size();
        for (size_t i = 0; i < own.size(); ++i)
            parameters += (parameters.isEmpty() ? "P" : ", P") + QByteArray::number(qint64(mark + i)) + ' ' + typeOf(of->inputs[i]) + " = ?";
        for (const ColumnInfo &c : of->columns) results += ", C" + QByteArray::number(qint64(column++)) + ' ' + typeOf(c);
        body += "Q = " + QByteArray::number(qint64(first.size() - 1)) + "; for "
              + replaceMarks(of->text, [&](size_t i) { return ":P" + QByteArray::number(qint64(mark + i)); })
              + " into " + list(":C", first.back(), to) + " do suspend; ";
        for (size_t i = first.back(); i < to; ++i) body += 'C' + QByteArray::number(qint64(i)) + " = null; ";
        values.insert(values.end(), own.begin(), own.end());
    }
    if (!parameters.isEmpty()) parameters = '(' + parameters + ')';

    std::vector<std::shared_ptr<Connection::Answer>> answers;
    for (const auto &q : questions) answers.push_back(std::make_shared<Connection::Answer>(q.of->sql, q.values));
    try {
        Statement all(connection_, "execute block " + parameters + " returns (" + results + ") as begin " + body + "end");
        const bool alike = again([&] {
            for (const auto &a : answers) a->rows.clear();
            for (all.run(values); all.next();) {
                const size_t n = size_t(all.value(0).integer());
                const Connection::Prepared &p = *questions[n].of;
                auto &row = answers[n]->rows.emplace_back(p.size);
                for (size_t i = 0; i < p.columns.size(); ++i) {
                    const ColumnInfo &to = p.columns[i], &from = all.columns()[first[n] + i + 1];
                    if (to.type != from.type || to.bytes != from.bytes) return false;
                    std::copy_n(all.raw() + from.offset, to.bytes + (to.type == SQL_VARYING ? 2 : 0), &row[to.offset]);
                    std::copy_n(all.raw() + from.nullOffset, 2, &row[to.nullOffset]);
                }
            }
            return true;
        });
        if (!alike) return;                               // they ask themselves, then
    } catch (const DatabaseError &) {
        if (connection_.writer_) throw;
        return;                                           // whoever asks hears it
    }
    connection_.answers_.insert(connection_.answers_.end(), answers.begin(), answers.end());
}

Together::~Together()
{
    if (connection_.answers_.size() > before_) connection_.answers_.resize(before_);
}

// ---- rows to store

// Of one kind there is room for 1, 2, 4, 8… rows, so that few different blocks are to be prepared.
struct Alike { size_t from, to; size_t room() const { return std::bit_ceil(to - from); } };

// "where A = ? and …" of an update, and how many marks stand before it.
static std::pair<QByteArray, size_t> rowOf(const QByteArray &update)
{
    const auto where = update.startsWith("update ") ? update.indexOf(" where ") : -1;
    return where < 0 ? std::pair(QByteArray(), size_t(0)) : std::pair(update.mid(where), size_t(update.left(where).count('?')));
}

static QString blockFor(const std::vector<Connection::Change> &changes, const std::vector<Alike> &kinds, bool inTurn)
{
    QByteArrayList parameters, results{"R integer"};
    QByteArray keys, body, answers;
    int column = 0;
    for (const Alike &kind : kinds) {
        const Connection::Change &c = changes[kind.from];
        const QByteArray table = c.table.toUtf8(), one = c.sql.toUtf8(), first = QByteArray::number(qint64(kind.from));
        const auto typed = [&](const QString &name) { return " type of column " + table + '.' + name.toUtf8(); };
        parameters << 'N' + first + " integer = ?";
        QByteArrayList own;
        QByteArray places;
        for (size_t i = 0; i < kind.room(); ++i) {
            const QByteArray number = QByteArray::number(qint64(i)), key = 'K' + first + '_' + number;
            const auto parameter = [&](size_t n) { return 'P' + first + '_' + number + '_' + QByteArray::number(qint64(n)); };
            for (qsizetype n = 0; n < c.columns.size(); ++n) parameters << parameter(size_t(n)) + typed(c.columns[n]) + " = ?";
            if (const auto [row, before] = rowOf(one); inTurn && !row.isEmpty())
                body += "if (N" + first + " > " + number + ") then for select 1 from " + table
                      + replaceMarks(row, [&](size_t n) { return ':' + parameter(n + before); }) + " with lock into R do R = null; ";
            body += "if (N" + first + " > " + number + ") then " + replaceMarks(one, [&](size_t n) { return ':' + parameter(n); });
            if (c.back.isEmpty()) { body += "; "; continue; }
            keys += "declare " + key + " char(8) character set octets; ";
            body += " returning RDB$DB_KEY into :" + key + "; ";
            own << ':' + key;
            places += ", :" + key + ", " + number;
        }
        if (c.back.isEmpty()) continue;
        QByteArrayList columns, into;
        for (const QString &name : c.back) {
            into << 'C' + QByteArray::number(column++);
            columns << name.toUtf8();
            results << into.back() + typed(name);
        }
        answers += "for select " + first + " + decode(RDB$DB_KEY" + places + "), " + columns.join(", ") + " from " + table +
                   " where RDB$DB_KEY in (" + own.join(", ") + ") into R, " + into.join(", ") + " do suspend; " +
                   into.join(" = null; ") + " = null; ";
    }
    // An error undoes all of it: the inner part ends with one.
    return "execute block (" + parameters.join(", ") + ") returns (" + results.join(", ") + ") as " + keys +
           "begin begin " + body + "when any do exception; end " + answers + "end";
}

Rows Connection::executeAll(const std::vector<Change> &changes, bool inTurn)
{
    std::vector<Alike> kinds;
    QString shape = inTurn ? "in turn " : "";
    Values values;
    for (size_t from = 0, to; from < changes.size(); from = to) {
        const Change &c = changes[from];
        for (to = from + 1; to < changes.size() && changes[to].sql == c.sql;) ++to;
        const Alike &kind = kinds.emplace_back(from, to);
        shape += QString("%1 %2 %3 %4\n").arg(from).arg(kind.room()).arg(c.back.join(','), c.sql);
        values.push_back(qint64(to - from));
        for (size_t i = from; i < from + kind.room(); ++i)
            for (qsizetype n = 0; n < c.columns.size(); ++n) values.push_back(i < to ? changes[i].values[size_t(n)] : Value());
    }
    static thread_local std::map<QString, QString> blocks;                // thousands of rows go out in one
    if (blocks.size() >= 50) blocks.clear();
    QString &block = blocks[shape];
    if (block.isEmpty()) block = blockFor(changes, kinds, inTurn);
    Statement all(*this, block);
    return again([&] {
        Rows stored;
        stored.resize(changes.size());
        for (all.run(values); all.next();) {
            const size_t r = size_t(all.value(0).integer());
            int at = 1;
            for (size_t i = 1; i <= r; ++i) if (changes[i].sql != changes[i - 1].sql) at += int(changes[i - 1].back.size());
            for (int i = 0; i < changes[r].back.size(); ++i) stored[r].values.push_back(all.value(at + i));
        }
        return stored;
    }, inTurn ? std::function<Rows()>() : [&] { return executeAll(changes, true); });
}
