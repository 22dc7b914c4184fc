// The other half of the data set: how rows are packed in memory, and how changes reach the database.
#include "dataset.h"
#include <ibase.h>
#include <bit>
#include <cstring>

// ---- packed rows: a slot of eight bytes for each column, then null bits, then the texts

unsigned char *DataSet::RowSet::room(size_t n)
{
    n = (n + 7) & ~size_t(7);
    if (used + n > size) {
        size = std::max<size_t>(n, blocks.empty() ? 4096 : 1 << 18);
        blocks.push_back(std::make_unique_for_overwrite<unsigned char[]>(size));
        used = 0;
    }
    used += n;
    return blocks.back().get() + used - n;
}

struct DataSet::Packer {
    explicit Packer(size_t columns) : n(columns), head((columns * 8 + (columns + 7) / 8 + 7) & ~size_t(7)), bytes(head)
    {
    }
    void clear() { bytes.resize(head); memset(bytes.data(), 0, head); }
    void null(size_t c) { bytes[n * 8 + c / 8] |= (unsigned char)(1 << c % 8); }
    template <class T> void put(size_t c, T v) { memcpy(&bytes[c * 8], &v, sizeof v); }
    void text(size_t c, const char *s, size_t length)
    {
        put(c, quint64(bytes.size()) << 32 | length);
        bytes.insert(bytes.end(), s, s + length);
    }
    void value(size_t c, const Value &v)
    {
        switch (v.data.index()) {
        case 0: return null(c);
        case 1: return put(c, std::get<qint64>(v.data));
        case 2: return put(c, std::get<Amount>(v.data).units());
        case 3: return put(c, std::get<double>(v.data));
        case 5: return put(c, std::get<QDate>(v.data).toJulianDay());
        case 6: return put(c, qint64(std::get<QTime>(v.data).msecsSinceStartOfDay()));
        case 7: return put(c, v.date().toJulianDay() * 86400000 + v.time().msecsSinceStartOfDay());
        default: const QByteArray b = v.bytes(); text(c, b.data(), size_t(b.size()));
        }
    }
    void message(size_t i, const ColumnInfo &c, const Statement &s)       // no Value between for the usual types
    {
        const unsigned char *at = s.raw() + c.offset;
        const auto get = [](const unsigned char *from, auto x) { memcpy(&x, from, sizeof x); return x; };
        if (get(s.raw() + c.nullOffset, short())) return null(i);
        static const qint64 up[] = {10000, 1000, 100, 10, 1};
        qint64 x = 0;
        if (c.type == SQL_VARYING && c.charset == 4)
            return text(i, reinterpret_cast<const char *>(at) + 2, get(at, (unsigned short)0));
        if (c.scale > 4) return value(i, s.read(c));
        if (c.type == SQL_SHORT) x = get(at, short());
        else if (c.type == SQL_LONG) x = get(at, int());
        else if (c.type == SQL_INT64) x = get(at, qint64());
        else if (c.type == SQL_TYPE_DATE) return put(i, qint64(get(at, int())) + 2400001);
        else return value(i, s.read(c));
        if (c.scale && std::abs(x) > std::numeric_limits<qint64>::max() / up[c.scale]) return value(i, s.read(c));
        put(i, c.scale ? x * up[c.scale] : x);
    }
    size_t n, head;
    std::vector<unsigned char> bytes;
};

Value DataSet::unpack(const unsigned char *row, int column) const
{
    const size_t n = columns_.size(), c = size_t(column);
    if (row[n * 8 + c / 8] & 1 << c % 8) return {};
    qint64 x;
    memcpy(&x, row + c * 8, 8);
    const char *text = reinterpret_cast<const char *>(row) + (x >> 32);
    const auto length = qsizetype(x & 0xffffffff);
    switch (columns_[c]->kind) {
    case Kind::Integer: return x;
    case Kind::Amount: return Amount::units(x);
    case Kind::Real: double d; memcpy(&d, &x, 8); return Value::real(d);
    case Kind::Date: return QDate::fromJulianDay(x);
    case Kind::Time: return QTime::fromMSecsSinceStartOfDay(int(x));
    case Kind::Stamp:
        return QDateTime(QDate::fromJulianDay(x / 86400000), QTime::fromMSecsSinceStartOfDay(int(x % 86400000)));
    case Kind::Bytes: return QByteArray(text, length);
    default: return QString::fromUtf8(text, length);
    }
}

void DataSet::pack(RowSet &rows, Record &r, const Values &v)
{
    Packer p(columns_.size());
    p.clear();
    for (size_t i = 0; i < v.size(); ++i) p.value(i, v[i]);
    r.stored = static_cast<unsigned char *>(memcpy(rows.room(p.bytes.size()), p.bytes.data(), p.bytes.size()));
}

bool DataSet::read(RowSet &rows, Statement &s, int most)
{
    const auto &columns = s.columns();
    std::vector<std::pair<size_t, const ColumnInfo *>> slots_;
    for (const ColumnInfo &c : columns) {                 // a name given twice has one slot
        const auto slot = size_t(field(c.name).column);
        if (slots_.empty() || slot > slots_.back().first) slots_.emplace_back(slot, &c);
    }
    Packer p(columns_.size());
    for (int i = 0; i < most; ++i) {
        if (!s.next()) return false;
        ++rows.read;
        p.clear();
        for (auto &[slot, c] : slots_) p.message(slot, *c, s);
        for (Field *f : memory_) p.null(size_t(f->column));
        rows.all.emplace_back().stored = static_cast<unsigned char *>(
            memcpy(rows.room(p.bytes.size()), p.bytes.data(), p.bytes.size()));
    }
    return true;
}

Value DataSet::valueOf(const Record &r, int c) const
{
    return r.changed ? (*r.changed)[size_t(c)] : r.stored ? unpack(r.stored, c) : Value();
}

Values DataSet::valuesOf(const Record &r) const
{
    if (r.changed) return *r.changed;
    Values v(columns_.size());
    if (r.stored) for (size_t i = 0; i < v.size(); ++i) v[i] = unpack(r.stored, int(i));
    return v;
}

// ---- storing

struct DataSet::Store {
    Connection &db;
    Record *at = nullptr;                                 // what is being stored
    bool told = true;                                     // what is refused, except in a first try with all rows

    struct Write {
        DataSet *set;
        RowSet *rows;
        Record *record;
        Values values, sent;                              // sent in place of the row's values
        Connection::Change change;
        bool numbered;
        QString row = {};                                 // where it is, when it was there
        Values key = {};
        QString asRead = {};                              // the end of the change: what it writes over is still as it was read
        size_t guarded = 0;                               // so many values of it
    };
    std::vector<Write> waiting = {};                      // rows go out together…

    void flush()
    {
        const std::vector<Write> all = std::exchange(waiting, {});
        constexpr size_t most = 33;                       // a master and its details
        for (size_t i = 0; i < all.size(); i += most) {
            const std::span some(&all[i], std::min(most, all.size() - i));
            if (some.size() == 1 || !together(some)) for (const Write &w : some) one(w);
        }
    }
    bool together(std::span<const Write> some)            // …until one is refused: each by itself then tells which
    {
        std::vector<Connection::Change> changes;
        for (const Write &w : some) changes.push_back(w.change);
        Rows stored;
        at = nullptr;
        try {
            stored = db.executeAll(changes);
        } catch (const DatabaseError &e) {
            if (e.isAway() || e.fault == Fault::Busy || !e.code) throw;
            return false;
        }
        for (size_t i = 0; i < some.size(); ++i) take(some[i], stored[i]);
        return true;
    }
    void one(const Write &w)
    {
        at = w.record;
        const auto send = [&] {
            take(w, run(w.change.sql + " returning " + w.change.back.join(", "), w.change.values, [&] { return db.executeAll({w.change}, true); }));
        };
        if (!w.numbered) return send();
        try { send(); }
        catch (const DatabaseError &e) {                  // another till had just taken its number
            if (e.fault != Fault::Duplicate) throw;
            send();
        }
    }

    Row run(const QString &sql, const Values &v, const std::function<Rows()> &inTurn = {})
    {
        const Rows rows = db.execute(sql, v, inTurn);
        return rows.empty() ? Row() : rows[0];
    }

    static bool isThere(const Row &r)
    {
        return !std::ranges::all_of(r.values, [](const Value &v) { return v.isNull(); });
    }
    // It isn't as it was read. But a trigger of this save may have done that, or it says the same in another way.
    Row overwrite(const Write &w)
    {
        QStringList columns{"iif(RDB$RECORD_VERSION = current_transaction, 'S', 'N') OWN"};
        for (const Field *f : w.set->columns_) if (f->stored_ && f->kind != Kind::Bytes) columns << f->name;
        const Row there = run("select " + columns.join(", ") + " from " + w.change.table + w.row, w.key);
        Row stored;
        if (there && (there["OWN"] == "S" || !w.set->clashes(*w.rows, *w.record, there, told)))
            stored = run(w.change.sql.chopped(w.asRead.size()) + " returning " + w.change.back.join(", "),
                Values(w.change.values.begin(), w.change.values.end() - long(w.guarded)));
        if (isThere(stored)) return stored;
        throw DatabaseError("Otro usuario borró o cambió este registro.", Fault::Conflict);
    }

    void take(const Write &w, const Row &answer)
    {
        at = w.record;
        const Row stored = w.row.isEmpty() || isThere(answer) ? answer : overwrite(w);
        Values now = w.values;
        for (int i = 0; i < w.change.back.size(); ++i) {
            const auto c = size_t(w.set->field(w.change.back[i]).column);
            if (w.sent[c] == now[c] || !(w.sent[c] == stored[i])) now[c] = stored[i];
        }
        w.set->accept(*w.rows, *w.record, &now);
    }
};

// What went out counts as stored, and goes out once. Where its transaction comes to nothing it is to be stored again.
void DataSet::accept(RowSet &rows, Record &r, const Values *now)
{
    connection().onRollback([this, &r, was = r.stored, typed = std::shared_ptr<Values>(std::move(r.changed)), alive = generation_] {
        if (!*alive) return;                              // closed in between
        r.stored = was;
        if (typed && !r.changed) r.changed = std::make_unique<Values>(*typed);
    });
    r.changed.reset();
    if (now) pack(rows, r, *now);
    else r.stored = nullptr;
}

// Whether others have changed what was typed there. It is then read again under that: who stores once more means it.
bool DataSet::clashes(RowSet &rows, Record &r, const Row &there, bool told)
{
    const auto read = [&](const Record &from) {
        Values v;
        for (size_t c = 0; c < columns_.size(); ++c) v.push_back(unpack(from.stored, int(c)));
        return v;
    };
    const Values before = read(r);
    Values now = before;
    for (const Field *f : columns_) if (const auto i = there.names->indexOf(f->name); i >= 0) now[size_t(f->column)] = there[int(i)];
    Record fresh;
    pack(rows, fresh, now);
    now = read(fresh);                                    // as fields keep it
    Values typed = *r.changed;
    bool clash = false;
    for (size_t c = 0; c < columns_.size(); ++c) {
        if (now[c] == before[c]) continue;
        if (typed[c] == before[c]) typed[c] = now[c];
        else clash |= !columns_[c]->moves && !(typed[c] == now[c]) && typed[c].text() != connection().login().user;        // who stored it last
    }
    if (clash && told) {
        r.stored = fresh.stored;
        *r.changed = typed;
    }
    return clash;
}

void DataSet::storeRow(Store &s, RowSet &rows, Record &r, const QMap<QString, Value> &link)
{
    QStringList marked;
    Values v;
    const auto where = [&] {
        QStringList w;
        for (const QString &k : s.db.keyOf(table_)) {
            w << k + " = ?";
            marked << k;
            v.push_back(link.contains(k) ? link[k] : unpack(r.stored, field(k).column));
        }
        return " where " + w.join(" and ");
    };
    if (r.deleted) {
        s.flush();
        const QString w = where();
        s.at = &r;
        s.run("delete from " + table_ + w, v);
        return accept(rows, r, nullptr);
    }
    Values now = valuesOf(r);
    for (auto [n, v] : link.asKeyValueRange()) now[size_t(field(n).column)] = v;
    if (r.changed) {
        Values sent = now;
        if (convert_) convert_([&](const Field &f) -> Value & { return sent[size_t(f.column)]; });
        QStringList back, names, places;
        bool numbered = false;
        for (Field *f : columns_) {
            if (!f->stored_) continue;
            const auto c = size_t(f->column);
            if (f->kind != Kind::Memo && f->kind != Kind::Bytes) back << f->name;
            if (r.stored ? f->linked || unpack(r.stored, f->column) == now[c] : now[c].isNull()) continue;
            const auto mark = [&](const QString &column) {
                marked << column;
                v.push_back(sent[size_t(field(column).column)]);
                return QString("?");
            };
            names << f->name;
            if (r.stored || !f->numbered_) { places << mark(f->name); continue; }
            // Others may have added rows meanwhile: where its number is taken it gets the next one.
            numbered = true;
            QString next = QString("(select iif(count(iif(%1 = %2, 1, null)) = 0, %3, max(%1) + 1) from %4 where 1 = 1")
                               .arg(f->name, mark(f->name), mark(f->name), table_);
            for (const QString &k : s.db.keyOf(table_)) if (k != f->name) next += " and " + k + " = " + mark(k);
            places << next + ')';
        }
        if (marked.isEmpty()) accept(rows, r, &now);
        else {
            Store::Write w{this, &rows, &r, now, sent, {table_}, numbered};
            QString &sql = w.change.sql;
            if (r.stored) {
                w.row = where();
                w.key.assign(v.begin() + names.size(), v.end());
                for (const QString &n : names) {
                    const Field &f = field(n);
                    if (convert_ || f.kind == Kind::Bytes || f.moves) continue;
                    w.asRead += " and " + n + " is not distinct from ?";
                    marked << n;
                    v.push_back(unpack(r.stored, f.column));
                    ++w.guarded;
                }
                sql = "update " + table_ + " set " + names.join(" = ?, ") + " = ?" + w.row + w.asRead;
            } else sql = "insert into " + table_ + " (" + names.join(", ") + ") values (" + places.join(", ") + ")";
            w.change.columns = marked;
            w.change.back = back;
            w.change.values = v;
            s.waiting.push_back(std::move(w));
        }
    }
    const auto changed = [&](size_t d) { return (*r.details)[d] && details_[d]->hasChanges(*(*r.details)[d]); };
    for (size_t d = 0; r.details && d < r.details->size(); ++d) {
        if (!changed(d)) continue;
        const auto open = [&](const QString &n) { return now[size_t(field(n).column)].isNull() || field(n).numbered_; };
        if (!r.stored && std::ranges::any_of(details_[d]->link_, open)) { // the database gives the master its key
            s.flush();
            now = valuesOf(r);
        }
        QMap<QString, Value> l;
        for (const QString &n : details_[d]->link_) l[n] = now[size_t(field(n).column)];
        details_[d]->store(s, *(*r.details)[d], l);
    }
}

void DataSet::store(Store &s, RowSet &rows, const QMap<QString, Value> &link)
{
    if (!hasChanges(rows)) return;
    for (Record &r : rows.all) if (r.deleted && r.stored) storeRow(s, rows, r, link);
    for (Record &r : rows.all) if (shown(r) && (r.changed || r.details)) storeRow(s, rows, r, link);
}

void DataSet::tellRows()
{
    tell(View::Row, at_);
    for (DataSet *d : details_) for (int i = 0; i < d->loaded(); ++i) d->tell(View::Row, i);
}

static DataError refusedBy(const DataSet &set, const DatabaseError &e)
{
    QString message = e.message;
    if (!e.column.isEmpty() && DataSet::captions) message.replace(e.column, DataSet::captions(e.column));
    DataError refused(set, DataError::Refused, message);
    refused.fault = e.fault;
    return refused;
}

// The cursor goes to this row, in here or in the details; out of sight a deletion that was refused would stop every later save.
bool DataSet::reveal(const Record *sought)
{
    const auto holds = [sought](const auto &self, const Record &r) -> bool {
        if (&r == sought) return true;
        if (r.details)
            for (const auto &rows : *r.details)
                if (rows) for (const Record &d : rows->all) if (self(self, d)) return true;
        return false;
    };
    if (!rows_) return false;
    const auto r = std::ranges::find_if(rows_->all, [&](const Record &one) { return holds(holds, one); });
    if (r == rows_->all.end()) return false;
    if (r->deleted) {
        r->deleted = false;
        show(at_ < 0 ? nullptr : rows_->view[size_t(at_)]);
    }
    const auto line = std::ranges::find(rows_->view, &*r);
    if (line == rows_->view.end()) return false;          // filtered out
    moveTo(int(line - rows_->view.begin()));
    if (&*r == sought) tell(View::Refused, at_);
    else for (DataSet *d : details_) if (d->reveal(sought)) break;
    return true;
}

bool DataSet::applyUpdates(Refusals refusals)
{
    // Inside somebody's transaction errors go up, so that the whole save is undone before a message waits for an answer.
    const bool part = connection().inTransaction();
    std::vector<std::pair<DataError, Record *>> errors;
    refused_.clear();
    Store s{connection()};
    try {
        leave();
        if (!rows_) return true;
        if (sql_.isEmpty()) {                             // in memory alone: what stands there counts as stored
            for (Record &r : rows_->all) if (const auto now = std::move(r.changed)) pack(*rows_, r, *now);
            return true;
        }
        std::optional<Transaction> own;
        if (!part) own.emplace(connection());
        connection().onRollback([this, alive = generation_] { if (*alive) guarded([this] { tellRows(); }); });
        const auto alone = [&](auto store) {              // answers what the database says against it
            try { Transaction each(connection()); store(); s.flush(); each.commit(); }
            catch (const DatabaseError &e) { s.waiting.clear(); return std::optional(e); }
            return std::optional<DatabaseError>();
        };
        s.told = refusals == None;
        if (refusals == None) { store(s, *rows_, {}); s.flush(); }
        else if (const auto e = alone([&] { store(s, *rows_, {}); })) {
            if (e->isAway() || e->fault == Fault::Busy) throw *e;         // each would wait as long, and be told the same
            s.told = true;
            for (Record &r : rows_->all) {
                if (r.deleted ? !r.stored : !shown(r) || !(r.changed || r.details)) continue;
                if (const auto e = alone([&] { storeRow(s, *rows_, r, {}); })) {
                    errors.emplace_back(refusedBy(*this, *e), s.at);
                    refused_[&r] = e->message;
                }
            }
        }
        if (own) own->commit();
        tellRows();
    }
    catch (const Cancelled &) { if (part) throw; return false; }
    catch (const DataError &e) { if (part) throw; report(e); return false; }
    catch (const DatabaseError &e) {
        const DataError refused = refusedBy(*this, e);
        guarded([&] { reveal(s.at); });
        if (part) throw refused;
        report(refused);
        return false;
    }
    for (const auto &[e, record] : errors) {
        guarded([&] { reveal(record); });
        report(e);
    }
    return errors.empty();
}

QString DataSet::refusal() const
{
    const auto i = at_ < 0 ? refused_.end() : refused_.find(rows_->view[size_t(at_)]);
    return i == refused_.end() ? QString() : i->second;
}

bool DataSet::isStored() const { return !onlyRead_ && std::ranges::any_of(columns_, &Field::stored_); }

bool DataSet::hasChanges(const RowSet &rows, Changes which) const
{
    const bool any = which == Any || isStored();
    const auto counts = [&](const Field *f) { return which == Any || (any && f->stored_); };
    const auto differs = [&](const Record &r, const Values &now) {
        if (!r.stored) return any;
        for (size_t c = 0; c < columns_.size(); ++c) if (counts(columns_[c]) && !(now[c] == unpack(r.stored, int(c)))) return true;
        return false;
    };
    if (&rows == rows_ && editing() && touched_ && (which == Any || differs(*rows.view[size_t(at_)], buffer_))) return true;
    for (const Record &r : rows.all) {
        if (r.deleted ? r.stored && any : r.changed && differs(r, *r.changed)) return true;
        if (!r.deleted && r.details)
            for (size_t d = 0; d < r.details->size(); ++d)
                if (auto &x = (*r.details)[d]; x && details_[d]->hasChanges(*x, which)) return true;
    }
    return false;
}

bool DataSet::hasChanges(Changes which) const
{
    for (const DataSet *d : details_) if (d->hasChanges(which)) return true;
    return rows_ && hasChanges(*rows_, which);
}

void DataSet::forget(RowSet &rows)
{
    for (Record &r : rows.all) {
        r.changed.reset();
        r.deleted = !r.stored;
        if (r.details)
            for (size_t d = 0; d < r.details->size(); ++d)
                if (auto &x = (*r.details)[d]) details_[d]->forget(*x);
    }
    if (&rows != rows_) { rows.view.clear(); for (Record &r : rows.all) if (!r.deleted) rows.view.push_back(&r); }
}

void DataSet::cancelUpdates()
{
    if (state_ == Closed) return;
    for (DataSet *d : details_) if (d->editing()) { d->state_ = Browse; d->buffer_.clear(); }
    state_ = Browse;
    buffer_.clear();
    refused_.clear();
    Record *here = at_ < 0 ? nullptr : rows_->view[size_t(at_)];
    forget(*rows_);
    show(here && !here->deleted ? here : nullptr);
    attachDetails();
}

// They are one part, until one of them fails: then each has its own.
void alongside(const std::vector<std::function<void()>> &steps)
{
    Connection &db = *DataSet::company;
    try {
        Transaction part(db);
        for (const auto &step : steps) step();
        part.commit();
    } catch (...) {
        const auto failure = std::current_exception();
        try { std::rethrow_exception(failure); }
        catch (const Failure &e) {                        // the whole is to be tried again
            if (e.isAway() || e.fault == Fault::Busy || e.fault == Fault::Conflict) throw;
        }
        catch (...) {}
        if (steps.size() == 1) db.afterCommit([failure] { guarded([&] { std::rethrow_exception(failure); }); });
        else for (const auto &step : steps) alongside(step);
    }
}
