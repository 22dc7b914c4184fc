#include "dataset.h"
#include "database/names.h"
#include "expression.h"
#include <QRegularExpression>
#include <QScopedValueRollback>
#include <ibase.h>

Connection *DataSet::company = nullptr;

Value NewKey::operator()() const { return DataSet::company->value(QString("execute procedure ") + procedure); }
int DataSet::packetRecords = 1000;
std::function<void(bool)> DataSet::onFetch;
std::function<QString(const QString &)> DataSet::captions;
std::function<bool(const QString &)> DataSet::capitals;
std::function<void(const std::vector<const Field *> &)> DataSet::onMissing;

DataError::DataError(const DataSet &s, What w, const QString &message)
    : Failure(message), what(w), set(s.name()), source(s.sourceName()) {}

// ---- fields

Value Field::value() const
{
    if (compute) return compute();
    if (linked && data.master_) return data.master_->field(name).value();
    if (column < 0) throw DataError(data, DataError::Other, data.name_ + " is not open, or has no field " + name);
    if (const DataSet::Record *r = data.peek_) return data.valueOf(*r, column);
    if (data.rows() != data.rows_) {
        const DataSet::Record *r = data.here();
        return r ? data.valueOf(*r, column) : Value();
    }
    if (data.editing()) return data.buffer_[size_t(column)];
    return data.at_ < 0 ? Value() : data.valueOf(*data.rows_->view[size_t(data.at_)], column);
}

Value Field::at(int row) const
{
    Value v;
    data.atRow(row, [&] { v = value(); });
    return v;
}

Value Field::stored() const
{
    const DataSet::Record *r = column < 0 ? nullptr : data.here();
    return r && r->stored ? data.unpack(r->stored, column) : Value();
}

void Field::refuseUnlisted(const QString &typed) const
{
    throw DataError(data, DataError::Other, QString("'%1' no está en la lista de %2.").arg(typed, caption()));
}

static Value fitted(const Field &f, const Value &v)
{
    if (v.isNull()) return v;
    switch (f.kind) {
    case Kind::Integer: return v.isEmpty() ? Value() : Value(v.integer());
    case Kind::Amount: return v.isEmpty() ? Value() : Value(v.amount().rounded(std::min(f.scale, 4)));
    case Kind::Real: return v.isEmpty() ? Value() : Value::real(v.real());
    case Kind::Text: {
        const QString t = v.text();
        if (f.length && t.size() > f.length)
            throw DataError(f.data, DataError::Other, QString("%1 admite %2 caracteres.").arg(f.caption()).arg(f.length));
        return t;
    }
    case Kind::Memo: return v.text();
    case Kind::Date: return v.date();
    case Kind::Time: return v.time();
    case Kind::Stamp: return QDateTime(v.date(), v.time().isValid() ? v.time() : QTime(0, 0));
    case Kind::Bytes: return v;
    }
    return v;
}

void Field::assign(Value v)
{
    if (data.peek_) throw DataError(data, DataError::Other, "assignment to " + name + " while the rows are only read");
    if (take) return take(v);
    data.change([&] { set(v); });
}

void Field::put(const Value &v)
{
    QScopedValueRollback group(data.together_);
    data.together_ = nullptr;
    set(v);
}

void Field::renew(const Value &v)
{
    due_ = true;
    assign(v);
}

void Field::set(const Value &v)
{
    if (column < 0) throw DataError(data, DataError::Other, data.name_ + " is not open, or cannot take " + name);
    const Value now = fitted(*this, v), before = value();
    const bool same = now == before && data.at_ >= 0;
    if (data.together_ && std::ranges::find(*data.together_, this, &DataSet::Changed::field) == data.together_->end())
        data.together_->push_back({this, std::exchange(due_, false) ? std::nullopt : std::optional(before)});
    if (same) { data.touched_ |= data.state_ == DataSet::Insert; return; }         // what a new row has by itself may be meant, too
    data.edit();
    data.buffer_[size_t(column)] = now;
    data.touched_ = true;
    data.tell(DataSet::View::Row, data.at_);
}

void DataSet::change(const std::function<void()> &values)
{
    if (together_) return values();
    std::vector<Changed> all;
    const auto isOther = [](const Changed &c) { return c.before != c.field->value(); };
    try {
        {
            QScopedValueRollback group(together_, &all);
            values();
            const auto given = ptrdiff_t(all.size());
            for (size_t i = 0; i < all.size(); ++i)
                for (Field *f : all[i].field->below_)
                    if (isOther(all[i]) && !f->isNull() && std::ranges::find(all, f, &Changed::field) == all.end()) f->clear();
            std::rotate(all.begin(), all.begin() + given, all.end());     // those that were emptied come first
        }
        std::vector<const Handler *> ran;
        for (Changed &c : all) c.told = c.field->told_;
        for (const Changed &c : all) {
            // a handler may have changed it again, and then all were told so
            if (!isOther(c) || c.field->told_ != c.told) continue;
            const int told = ++c.field->told_;
            for (size_t i = 0; i < c.field->changed.size() && c.field->told_ == told; ++i) {
                const Handler &h = *c.field->changed[i];
                if (std::ranges::find(ran, &h) != ran.end()) continue;
                ran.push_back(&h);
                h();
            }
        }
    } catch (...) {
        for (const Changed &c : all) c.field->due_ = true;            // given again, it is new to those that weren't told
        throw;
    }
}

void onChange(std::initializer_list<Field *> fields, std::function<void()> f)
{
    const auto shared = std::make_shared<const std::function<void()>>(std::move(f));
    for (Field *field : fields) field->changed.push_back(shared);
}

void refill(std::initializer_list<Field *> fields)
{
    for (Field *f : fields) f->onChange([f, first = f->value()] { if (f->isEmpty()) *f = first; });
}

void fillMonth(Field &from, Field &to)
{
    const QDate today = QDate::currentDate();
    from = QDate(today.year(), today.month(), 1);
    to = QDate(today.year(), today.month(), today.daysInMonth());
}

Field &Field::within(Field &above, Field &theirs)
{
    within_.emplace_back(&above, &theirs);
    above.below_.push_back(this);
    return *this;
}
bool Field::offers() const
{
    return std::all_of(within_.begin(), within_.end(),
        [](const auto &w) { return compare(w.first->value(), w.second->value()) == 0; });
}

QDate typedDate(const QString &t)
{
    const QDate today = QDate::currentDate();
    const QStringList parts = t.split(QRegularExpression("[/.\\- ]"), Qt::SkipEmptyParts);
    if (parts.size() == 1 && t.size() == 8) return QDate::fromString(t, "yyyyMMdd");
    QList<int> n;
    for (const QString &p : parts) { bool ok; n << p.toInt(&ok); if (!ok) return {}; }
    if (n.size() == 1) return QDate(today.year(), today.month(), n[0]);
    if (n.size() == 2) return QDate(today.year(), n[0], n[1]);
    return n.size() == 3 && n[0] < 10000 ? QDate(n[0] < 100 ? 2000 + n[0] : n[0], n[1], n[2]) : QDate();
}

void Field::type(const QString &typed, bool lines)
{
    QString t = kind == Kind::Memo ? typed : typed.trimmed();
    if (kind == Kind::Text && !lines)                     // it was pasted
        for (const char *end : {"\r\n", "\r", "\n", "\t"}) t.replace(QLatin1String(end), QLatin1String(" "));
    const auto refuse = [&](const char *why) {
        throw DataError(data, DataError::Other, QString("'%1' no es %2 para %3.").arg(t, why, caption()));
    };
    if (search_ && t.startsWith('?')) {
        const Value before = value();
        if (!find(t.mid(1).trimmed()) && data.isOpen() && value() == before) throw NotTaken();
        return;
    }
    if (t.isEmpty()) return choose({});
    switch (kind) {
    case Kind::Integer: case Kind::Amount: case Kind::Real: {
        bool ok;
        const Amount a = Amount::parse(t, &ok);
        if (!ok) refuse("un número válido");
        if ((minimum && a < *minimum) || (maximum && a > *maximum)) refuse("un valor permitido");
        return choose(a);
    }
    case Kind::Date: case Kind::Stamp: {
        const QDate d = typedDate(t.section(' ', 0, 0));
        if (!d.isValid()) refuse("una fecha válida");
        if (kind == Kind::Date) return choose(d);
        return choose(QDateTime(d, QTime::fromString(t.section(' ', 1), "H:m:s")));
    }
    case Kind::Time: {
        QTime h;
        for (const char *form : {"H:m:s", "H:m", "HHmm", "H"}) if (!h.isValid()) h = QTime::fromString(t, form);
        if (!h.isValid()) refuse("una hora válida");
        return choose(h);
    }
    default: choose(capitals || (DataSet::capitals && DataSet::capitals(name)) ? t.toUpper() : t);
    }
}

bool Field::find(const QString &words)
{
    const Value chosen = search_(words);
    if (!chosen.isEmpty()) choose(chosen);
    return !chosen.isEmpty();
}

Field *Field::taking = nullptr;

void Field::choose(const Value &v)
{
    if (take) return take(v);
    data.typed_ = true;
    QScopedValueRollback now(taking, this);
    const Value before = value(), typed = fitted(*this, v);
    const int told = messagesTold();
    const auto same = [](const Value &a, const Value &b) { return a == b || (a.isEmpty() && b.isEmpty()); };
    try { assign(typed); } catch (const Cancelled &) {
        if (data.isOpen() && same(value(), typed)) throw;
        throw NotTaken();
    }
    if (!data.isOpen()) return;
    const Value held = value();
    const bool nothing = held.isEmpty() || (isNumber() && held.amount() == 0);
    if (!same(held, typed) && (nothing || same(held, before) || told != messagesTold())) throw NotTaken();
}

// Several columns of a form may stand under one title, as "%".
QString Field::caption() const
{
    const QString own = DataSet::captions ? DataSet::captions(name) : name;
    return own == name ? QString(title) : own;
}

QString Field::shown(const Value &v) const
{
    if (v.isNull() || kind == Kind::Bytes) return {};
    if (kind != Kind::Amount) return v.text();
    const Amount a = v.amount();
    return a.text(a == a.rounded(2) ? std::min(scale, 2) : -1, true);
}

// ---- what the set holds

DataSet::~DataSet()
{
    if (generation_) *generation_ = false;
    for (View *v : views_) v->watched = nullptr;
    for (DataSet *d : details_) d->master_ = nullptr;
    if (master_) std::erase(master_->details_, this);
}

DataSet &DataSet::detailOf(DataSet &m, const QStringList &link)
{
    master_ = &m;
    link_ = link;
    m.details_.push_back(this);
    return *this;
}

Field &DataSet::field(const QString &n)
{
    auto &f = fields_[n];
    if (!f) {
        if (!columns_.empty()) {
            fields_.erase(n);
            throw DataError(*this, DataError::Other, name_ + " has no field " + n);
        }
        f = std::make_unique<Field>(*this, n);
    }
    return *f;
}

Field &DataSet::memory(const char *n, Kind kind, int size)
{
    Field &f = field(n);
    f.kind = kind;
    (kind == Kind::Text ? f.length : f.scale) = kind == Kind::Amount && !size ? 4 : size;
    memory_.push_back(&f);
    return f;
}

Field &DataSet::optional(const QString &n, Kind kind)
{
    const bool isNew = !fields_.contains(n);
    Field &f = field(n);
    if (isNew) {
        f.kind = kind;
        f.optional_ = true;
    }
    return f;
}

Field &DataSet::calculated(const char *n, Kind kind, std::function<Value()> value, int scale)
{
    Field &f = field(n);
    f.kind = kind;
    f.scale = scale;
    f.compute = std::move(value);
    f.readOnly = true;
    return f;
}

DataSet &DataSet::numbers(Field &item)
{
    item.numbered_ = true;
    return afterInsert([this, &item] {
        qint64 highest = 0;
        eachRow([&] { highest = std::max(highest, item.integer()); });
        item = highest + 1;
    });
}

Field &DataSet::lookup(const char *n, Field &code, Field &otherCode, Field &otherName)
{
    DataSet &other = otherCode.data;
    Field &f = calculated(n, Kind::Text, [&] {
        const Value wanted = code.value();
        Value found;
        if (wanted.isNull() || !other.isOpen()) return found;
        other.eachRow([&] {
            if (found.isNull() && otherCode.value() == wanted && code.offers()) found = otherName.value();
        });
        return found;
    });
    f.readOnly = false;
    const auto offered = [&] {                            // equal names are told apart by their codes
        std::vector<std::pair<QString, Value>> all;
        QMap<QString, int> times;
        other.eachRow([&] {
            if (!code.offers()) return;
            all.emplace_back(otherName.text(), otherCode.value());
            ++times[otherName.text()];
        });
        for (auto &[name, c] : all) if (times[name] > 1) name += " (" + c.text() + ")";
        return all;
    };
    f.names = [offered] {
        QStringList names;
        for (const auto &[name, c] : offered()) names << name;
        return names;
    };
    f.take = [&, offered](const Value &name) {
        if (name.isEmpty()) return code.choose({});
        const auto all = offered();
        QList<QStringList> names;
        for (const auto &[text, c] : all) names << QStringList(text);
        const qsizetype row = meant(names, name.text());
        if (row < 0) f.refuseUnlisted(name.text());
        code.choose(all[size_t(row)].second);
    };
    return f;
}

QString DataSet::sourceName() const
{
    if (!source_.isEmpty()) return source_;
    return table_.isEmpty() ? name_.mid(1) : table_.left(1) + table_.mid(1).toLower();
}

Connection &DataSet::connection() const
{
    for (const DataSet *d = this; d; d = d->master_) if (d->connection_) return *d->connection_;
    if (!company) throw DatabaseError("No hay conexión con la base de datos.", Fault::Lost);
    return *company;
}

void DataSet::resolve(const std::vector<ColumnInfo> &from)
{
    if (!columns_.empty()) return;
    if (table_.isEmpty()) for (const ColumnInfo &c : from) if (!c.table.isEmpty()) { table_ = c.table; break; }
    std::vector<Field *> found;
    for (const ColumnInfo &c : from) {
        Field &f = field(c.name);
        if (f.column >= 0) continue;                      // a join that gives a name twice: the first one counts
        f.kind = c.kind;
        f.scale = c.scale;
        f.length = c.length;
        if (!f.minimum) f.minimum = c.minimum;
        if (!f.maximum) f.maximum = c.maximum;
        f.stored_ = !c.table.isEmpty() && c.table == table_;
        f.linked = link_.contains(c.name);
        f.required |= f.stored_ && !c.nullable && !f.linked;
        f.column = int(found.size());
        found.push_back(&f);
    }
    for (auto &[n, f] : fields_) {
        if (!f->optional_ || f->column >= 0 || f->compute) continue;
        f->missing = true;
        f->visible = false;
        memory_.push_back(f.get());
    }
    for (Field *f : memory_) { f->column = int(found.size()); found.push_back(f); }
    for (auto &[n, f] : fields_)
        if (f->column < 0 && !f->compute) throw DataError(*this, DataError::Other, name_ + " has no field " + n);
    if (onlyRead_) for (auto &[n, f] : fields_) f->readOnly = true;
    columns_ = std::move(found);
}

// ---- opening and reading

void DataSet::start(Statement &s) const
{
    Values values;
    for (const QString &p : s.parameters()) {
        if (auto own = parameters.find(p); own != parameters.end()) values.push_back(*own);
        else if (master_) values.push_back(master_->field(p).value());
        else throw DataError(*this, DataError::Other, name_ + " lacks its parameter " + p);
    }
    s.run(values);
}

struct Fetching {                                         // said as long as it lasts
    Fetching() { if (DataSet::onFetch) DataSet::onFetch(true); }
    ~Fetching() { if (DataSet::onFetch) DataSet::onFetch(false); }
};

void DataSet::load(RowSet &rows, int least)
{
    if (sql_.isEmpty()) return resolve({});
    auto s = std::make_unique<Statement>(connection(), sql_);
    resolve(s->columns());
    const Fetching told;
    start(*s);
    const bool part = packets_ && !master_ && packetRecords > 0 && !connection().inTransaction();
    const bool more = read(rows, *s, part ? std::max(least, std::min(firstRows_, packetRecords)) : INT_MAX);
    more_ = more ? std::move(s) : nullptr;
}

void DataSet::fetchMore()
{
    if (!more_) return;
    const auto before = own_.all.size();
    const int here = own_.read;
    const auto packet = [&] {
        try { if (!read(own_, *more_, packetRecords)) more_.reset(); }
        catch (...) { own_.all.resize(before); own_.read = here; throw; }
    };
    const Fetching told;
    try { packet(); }
    catch (const DatabaseError &e) {
        if (!e.isAway()) throw;
        start(*more_);                                    // the server had gone, and with it the place in the list
        for (int i = 0; i < here; ++i) more_->next();
        packet();
    }
    if (own_.all.size() == before) return;
    tell(View::Growing, int(own_.all.size() - before));
    for (size_t i = before; i < own_.all.size(); ++i) own_.view.push_back(&own_.all[i]);
    tell(View::Grown);
}

int DataSet::fetchAll() const
{
    while (more_) const_cast<DataSet *>(this)->fetchMore();
    return loaded();
}

void DataSet::open()
{
    if (state_ != Closed) return;
    tell(View::Resetting);
    generation_ = std::make_shared<bool>(true);
    try {
        if (master_) attach();
        else {
            load(own_);
            for (Record &r : own_.all) own_.view.push_back(&r);
            rows_ = &own_;
            if (needsAll()) fetchAll();
            begin();
        }
    } catch (...) {
        close();
        throw;
    }
    tell(View::Reset);
    for (DataSet *d : details_) d->open();
    fire(AfterOpen);
    if (!master_) fire(AfterScroll);
}

void DataSet::close()
{
    if (editing()) { state_ = Browse; buffer_.clear(); }
    for (DataSet *d : details_) d->close();
    tell(View::Resetting);
    state_ = Closed;
    rows_ = nullptr;
    at_ = -1;
    more_.reset();
    refused_.clear();
    if (generation_) *generation_ = false;
    generation_.reset();
    own_ = {};
    tell(View::Reset);
}

void DataSet::ask() const
{
    Statement s(connection(), sql_);
    start(s);
}

void DataSet::refreshAll(const std::vector<DataSet *> &lists)
{
    std::vector<std::function<void()>> questions;
    for (const DataSet *d : lists) questions.push_back([d] { d->ask(); });
    const Together ahead(lists.at(0)->connection(), questions);
    for (DataSet *d : lists) d->refresh();
}

// What was stored may still come to nothing.
bool DataSet::isUndecided() const { return generation_.use_count() > 1 || std::ranges::any_of(details_, &DataSet::isUndecided); }

void DataSet::refresh()
{
    if (state_ == Closed) return open();
    if (editing() || hasChanges() || isUndecided()) return;
    if (master_ && !packets_) return master_->refresh();
    QStringList names = key_;
    // a procedure's rows have none
    try { if (names.isEmpty() && !table_.isEmpty()) names = connection().keyOf(table_); } catch (const DatabaseError &) {}
    std::vector<int> key;
    for (const QString &n : names)
        if (auto f = fields_.find(n); f != fields_.end() && f->second->column >= 0) key.push_back(f->second->column);
    const auto identity = [&](const Record &r) {
        QStringList all;
        for (int column : key) all << valueOf(r, column).text();
        return all.join('\n');
    };
    QString here;
    QHash<QString, int> marks;
    if (!key.empty()) {
        if (at_ >= 0) here = identity(*rows_->view[size_t(at_)]);
        for (const Record *r : rows_->view) if (r->mark) marks[identity(*r)] = r->mark;
    }
    RowSet fresh;                                         // until all is read, what is shown stays
    if (!master_ || (master_->at_ >= 0 && master_->rows_->view[size_t(master_->at_)]->stored))
        load(fresh, needsAll() ? INT_MAX : loaded());
    tell(View::Resetting);
    const RowSet before = std::exchange(*rows_, std::move(fresh));        // details hold on to its rows until they are attached anew
    begun_ = nullptr;
    for (Record &r : rows_->all) rows_->view.push_back(&r);
    if (keep_ || !order_.isEmpty()) arrange(*rows_);
    judge();
    bool found = key.empty() || at_ < 0;
    at_ = nearest(at_);
    const auto recognise = [&](size_t from) {
        for (size_t i = from; i < rows_->view.size() && (!found || !marks.isEmpty()); ++i) {
            const QString one = identity(*rows_->view[i]);
            rows_->view[i]->mark = marks.take(one);
            if (!found && one == here) { at_ = int(i); rows_->view[i]->hidden = false; found = true; }
        }
    };
    recognise(0);
    // Others have added rows above it; but no long list is read to its end for a row that is gone.
    if (!found && more_) {
        const size_t from = rows_->all.size();
        if (!read(*rows_, *more_, packetRecords)) more_.reset();
        for (size_t i = from; i < rows_->all.size(); ++i) rows_->view.push_back(&rows_->all[i]);
        recognise(from);
    }
    tell(View::Reset);
    attachDetails();
    fire(AfterScroll);
}

std::unique_ptr<DataSet::RowSet> &DataSet::placeIn(Record &m) const
{
    if (!m.details) m.details = std::make_unique<std::vector<std::unique_ptr<RowSet>>>();
    const auto index = size_t(
        std::find(master_->details_.begin(), master_->details_.end(), this) - master_->details_.begin());
    if (m.details->size() <= index) m.details->resize(index + 1);
    return (*m.details)[index];
}

DataSet::RowSet *DataSet::rowsOf(Record &m)
{
    if (!placeIn(m) && m.stored && !packets_) loadForAll();
    auto &mine = placeIn(m);
    if (!mine) {
        mine = std::make_unique<RowSet>();
        if (m.stored) load(*mine);                        // a new row has no details yet
        else if (columns_.empty())
            resolve(sql_.isEmpty() ? std::vector<ColumnInfo>() : Statement(connection(), sql_).columns());
        for (Record &r : mine->all) mine->view.push_back(&r);
    }
    return mine.get();
}

void DataSet::loadForAll()
{
    RowSet all;
    load(all);
    const auto link = [this](const DataSet &set, const Record &r) {
        QStringList values;
        for (const QString &n : link_) values << set.valueOf(r, set.fields_.at(n)->column).text();
        return values.join('\n');
    };
    QHash<QString, RowSet *> whose;
    for (Record &m : master_->rows()->all)
        if (auto &theirs = placeIn(m); m.stored && !theirs) {
            theirs = std::make_unique<RowSet>();
            whose[link(*master_, m)] = theirs.get();
        }
    for (const Record &r : all.all)
        if (RowSet *theirs = whose.value(link(*this, r))) {
            pack(*theirs, theirs->all.emplace_back(), valuesOf(r));
            theirs->view.push_back(&theirs->all.back());
        }
}

void DataSet::attach()
{
    if (master_->at_ >= 0) rows_ = rowsOf(*master_->rows_->view[size_t(master_->at_)]);
    else {
        if (columns_.empty())
            resolve(sql_.isEmpty() ? std::vector<ColumnInfo>() : Statement(connection(), sql_).columns());
        own_ = {};
        rows_ = &own_;
    }
    begin();
}

// Its rows are new, and the cursor is at the first one.
void DataSet::begin()
{
    if (keep_ || !order_.isEmpty()) arrange(*rows_);
    judge();
    state_ = Browse;
    begun_ = nullptr;
    at_ = nearest(0);
}

// ---- what is shown at the moment, without the cursor

DataSet::Record *DataSet::here() const
{
    if (peek_) return peek_;
    const RowSet *shown = rows();
    const int at = shown == rows_ ? at_ : shown->view.empty() ? -1 : 0;
    return at < 0 ? nullptr : shown->view[size_t(at)];
}

// Those of the master's row that is shown, which isn't the current one.
DataSet::RowSet *DataSet::strayed() const
{
    static RowSet none;
    Record *of = master_->here();
    if (!of) return &none;
    RowSet *theirs = const_cast<DataSet *>(this)->rowsOf(*of);
    if (theirs != rows_ && theirs->arranged != arrangement_) {
        arrange(*theirs);
        theirs->arranged = arrangement_;
    }
    return theirs;
}

void DataSet::mayMove() const
{
    if (rows() != rows_) throw DataError(*this, DataError::Other, name_ + " can only be read while its master shows another row");
}

void DataSet::attachDetails()
{
    for (DataSet *d : details_) {
        if (d->state_ == Closed) continue;
        d->tell(View::Resetting);
        d->attach();
        d->tell(View::Reset);
        d->attachDetails();
        d->fire(AfterScroll);
    }
}

void DataSet::tell(View::Change c, int row)
{
    for (size_t i = 0; i < views_.size(); ++i) views_[i]->changed(c, row);
}

// ---- moving

void DataSet::leave()
{
    if (state_ == Closed) return;
    for (size_t i = 0; i < views_.size(); ++i) views_[i]->flush();
    for (DataSet *d : details_) d->leave();
    if (!editing()) return;
    const auto filled = [](DataSet *d) { return d->count() > 0; };
    if (touched_ || std::any_of(details_.begin(), details_.end(), filled)) post(); else cancel();
}

// The seen one at or after this place, or else before it.
int DataSet::nearest(int row) const
{
    const int rows = loaded();
    for (int i = std::max(row, 0); i < rows; ++i) if (!isHidden(i)) return i;
    for (int i = std::min(row, rows); i-- > 0;) if (!isHidden(i)) return i;
    return -1;
}

void DataSet::moveTo(int row)
{
    mayMove();
    while (row >= loaded() && more_) fetchMore();
    if (state_ == Closed || row < 0 || row >= loaded() || row == at_) return leave();
    const Record *target = rows_->view[size_t(row)];      // leaving may remove a row above it
    leave();
    const auto it = std::find(rows_->view.begin(), rows_->view.end(), target);
    if (it == rows_->view.end() || it - rows_->view.begin() == at_) return;
    fire(BeforeScroll);
    Record *now = *it;
    begun_ = nullptr;
    if (now->hidden) tell(View::Resetting);               // the program's choice: it is seen from now on
    at_ = int(it - rows_->view.begin());
    tell(std::exchange(now->hidden, false) ? View::Reset : View::Current, at_);
    attachDetails();
    fire(AfterScroll);
}

bool DataSet::next()
{
    if (at_ + 1 >= loaded()) fetchMore();
    int to = at_ + 1;
    while (to < loaded() && isHidden(to)) ++to;
    if (to >= loaded()) { leave(); return false; }
    const int before = at_;
    moveTo(to);
    return at_ != before || to < loaded();
}

bool DataSet::prior()
{
    int to = at_ - 1;
    while (to >= 0 && isHidden(to)) --to;
    if (to < 0) { leave(); return false; }
    moveTo(to);
    return true;
}

bool DataSet::locate(const std::vector<Sought> &what, bool byBeginning)
{
    leave();
    bool filledUp = false;                                // "17" finds 00000170, too, where nothing begins with it
    const auto begins = [&](const Value &v, const Value &typed) {
        const QString text = plain(v.text());
        qsizetype from = 0;
        while (filledUp && from < text.size() && text[from] == '0') ++from;
        return text.mid(from).startsWith(plain(typed.text()));
    };
    for (int i = 0; ; ++i) {
        while (i >= loaded() && more_) fetchMore();
        if (i >= loaded()) {
            if (filledUp || !byBeginning) return false;
            filledUp = true;
            i = -1;
            continue;
        }
        if (byBeginning && isHidden(i)) continue;         // it is what somebody types, who means what he sees
        bool same = true;
        for (const Sought &s : what) {
            const Value v = s.field.at(i);
            same &= byBeginning ? begins(v, s.value) : compare(v, s.value) == 0;
        }
        if (!same) continue;
        moveTo(i);
        return true;
    }
}

// ---- editing

void DataSet::edit()
{
    if (state_ == Closed) throw DataError(*this, DataError::Other, name_ + " is not open");
    mayMove();
    if (editing()) return;
    if (isEmpty()) return insert();
    fire(BeforeEdit);
    buffer_ = valuesOf(*rows_->view[size_t(at_)]);
    touched_ = typed_ = false;
    state_ = Edit;
    fire(AfterEdit);
}

void DataSet::insertAt(int row)
{
    if (state_ == Closed) throw DataError(*this, DataError::Other, name_ + " is not open");
    mayMove();
    if (master_ && master_->at_ < 0) master_->insert();   // a detail needs a row to belong to
    leave();
    fire(BeforeInsert);
    if (row < 0 || row > loaded()) row = count();
    cameFrom_ = at_ < 0 ? nullptr : rows_->view[size_t(at_)];
    tell(View::Inserting, row);
    rows_->all.emplace_back();
    rows_->view.insert(rows_->view.begin() + row, &rows_->all.back());
    begun_ = &rows_->all.back();
    buffer_.assign(columns_.size(), {});
    at_ = row;
    state_ = Insert;
    tell(View::Inserted, row);
    tell(View::Current, at_);
    attachDetails();
    try { fire(AfterInsert); } catch (...) { if (state_ == Insert) cancel(); throw; }
    if (state_ != Insert) throw Cancelled();              // the handler dropped the row: whoever asked for it must know
    touched_ = typed_ = false;
    fire(AfterScroll);
}

void DataSet::post()
{
    if (!editing()) return;
    for (size_t i = 0; i < views_.size(); ++i) views_[i]->flush();
    for (DataSet *d : details_) d->leave();
    fire(BeforePost);
    if (!editing()) return;                               // the handler dropped or posted the row itself
    DataError missing(*this, DataError::Required, "required fields are empty");
    std::vector<const Field *> empty;
    for (const Field *f : columns_) if (f->required && buffer_[size_t(f->column)].isEmpty()) empty.push_back(f);
    if (!empty.empty()) {
        for (const Field *f : empty) missing.fields << f->caption();
        if (onMissing) onMissing(empty);
        throw missing;
    }
    Record *r = rows_->view[size_t(at_)];
    r->changed = std::make_unique<Values>(std::move(buffer_));
    state_ = Browse;
    if (keep_ || !order_.isEmpty()) show(r);
    else tell(View::Row, at_);
    fire(AfterPost);
}

void DataSet::cancel()
{
    if (!editing()) return;
    fire(BeforeCancel);
    const bool inserted = state_ == Insert;
    const int was = at_;
    if (inserted) {
        rows_->view[size_t(at_)]->deleted = true;
        tell(View::Removing, at_);
        rows_->view.erase(rows_->view.begin() + at_);
        state_ = Browse;
        const auto back = std::find(rows_->view.begin(), rows_->view.end(), cameFrom_);
        at_ = nearest(back == rows_->view.end() ? at_ : int(back - rows_->view.begin()));
        tell(View::Removed, was);
        tell(View::Current, at_);
        attachDetails();
    } else {
        state_ = Browse;
        tell(View::Row, at_);
    }
    fire(AfterCancel);
    if (inserted) fire(AfterScroll);
}

bool DataSet::hasDetails(Record &r)
{
    return std::ranges::any_of(details_, [&r](DataSet *d) {
        return d->isOpen() && std::ranges::any_of(d->rowsOf(r)->all, [d](const Record &one) { return d->shown(one); });
    });
}

void DataSet::remove()
{
    mayMove();
    if (state_ == Insert) return cancel();
    if (state_ == Closed || isEmpty()) return;
    fire(BeforeDelete);                                   // who refuses it leaves what was typed there
    Record *r = rows_->view[size_t(at_)];
    if (!cascades_ && hasDetails(*r)) throw DataError(*this, DataError::HasDetails, "this row has details");
    if (editing()) cancel();
    const int was = at_;
    r->deleted = true;
    tell(View::Removing, at_);
    rows_->view.erase(rows_->view.begin() + at_);
    at_ = nearest(at_);
    tell(View::Removed, was);
    tell(View::Current, at_);
    attachDetails();
    fire(AfterDelete);
    fire(AfterScroll);
}

void DataSet::removeAll()
{
    leave();
    while (loaded()) { moveTo(0); remove(); }
}

std::function<void()> DataSet::remember()
{
    leave();
    struct Was { Record *record; bool deleted; std::optional<Values> changed; };
    std::vector<Was> all;
    for (Record &r : rows_->all) all.push_back({&r, r.deleted, r.changed ? std::optional(*r.changed) : std::nullopt});
    return [this, of = rows_, all, alive = std::weak_ptr(generation_)] {
        if (alive.expired() || rows_ != of) return;       // others are shown by now
        cancel();
        Record *here = at_ < 0 ? nullptr : rows_->view[size_t(at_)];
        for (Record &r : rows_->all) r.deleted = true;    // but for those that were there
        for (const Was &w : all) {
            w.record->deleted = w.deleted;
            w.record->changed = w.changed ? std::make_unique<Values>(*w.changed) : nullptr;
        }
        show(here);
    };
}

// ---- all rows

void DataSet::eachRow(const std::function<void()> &f) const
{
    if (!rows_) return;
    fetchAll();
    const RowSet *all = rows();
    QScopedValueRollback back(peek_);
    for (Record *r : all->view) if (shown(*r)) { peek_ = r; f(); }       // a new row counts once it is posted
}

void DataSet::atRow(int row, const std::function<void()> &f) const
{
    if (row < 0 || row >= loaded()) return;
    const RowSet *all = rows();
    const QScopedValueRollback back(peek_, row == at_ && all == rows_ ? nullptr : all->view[size_t(row)]);
    f();
}

void DataSet::mark(int row, bool yes)
{
    if (row < 0 || row >= loaded()) return;
    int last = 0;
    if (yes) for (const Record *r : rows_->view) last = std::max(last, r->mark);
    rows_->view[size_t(row)]->mark = yes ? last + 1 : 0;
}
void DataSet::markAll(bool yes)
{
    if (!rows_) return;
    for (Record &r : rows_->all) r.mark = 0;
    if (yes) for (int i = 0; i < fetchAll(); ++i) if (!isHidden(i)) rows_->view[size_t(i)]->mark = i + 1;
}
QList<int> DataSet::marked() const
{
    std::map<int, int> all;
    for (int i = 0; i < loaded(); ++i) if (const int m = rows_->view[size_t(i)]->mark; m && !isHidden(i)) all[m] = i;
    QList<int> rows;
    for (auto [mark, row] : all) rows << row;
    return rows;
}

void DataSet::changeEach(const std::function<void()> &f)
{
    if (!rows_) return;
    mayMove();
    fetchAll();
    const Record *mine = at_ < 0 ? nullptr : rows_->view[size_t(at_)];
    const State state = state_;
    Values typed = buffer_;
    const bool touched = touched_;
    quiet_ = true;
    const auto back = [&] {
        at_ = mine ? int(std::find(rows_->view.begin(), rows_->view.end(), mine) - rows_->view.begin()) : -1;
        state_ = state;
        buffer_ = std::move(typed);
        touched_ = touched;
        quiet_ = false;
    };
    try {
        for (int i = 0; i < loaded(); ++i) {
            Record *r = rows_->view[size_t(i)];
            if (r == mine && state >= Edit) {             // on the user's own row, on top of what is typed
                at_ = i; state_ = state; buffer_ = typed; touched_ = touched;
                f();
                typed = buffer_;
                continue;
            }
            at_ = i; state_ = Browse;
            f();
            if (state_ == Edit && touched_) r->changed = std::make_unique<Values>(std::move(buffer_));
        }
    } catch (...) { back(); throw; }
    back();
    for (int i = 0; i < loaded(); ++i) tell(View::Row, i);
}

Value DataSet::sum(const std::function<Amount()> &f) const
{
    Value total;
    eachRow([&] { total = total.amount() + f(); });
    return total;
}

Value DataSet::sum(const Field &f, Which which) const
{
    Value total;
    if (!rows_) return total;
    fetchAll();
    const bool held = f.column >= 0 && !f.linked;
    const RowSet *all = rows();
    QScopedValueRollback back(peek_);
    for (Record *r : all->view) {
        if (!shown(*r) || (which == Seen && r->hidden)) continue;
        if (!held) peek_ = r;
        if (const Value v = held ? valueOf(*r, f.column) : f.value(); !v.isNull()) total = total.amount() + v.amount();
    }
    return total;
}

void DataSet::arrange(RowSet &rows) const
{
    struct Line { Record *record; Values by; };
    std::vector<Line> lines;
    std::vector<std::pair<Field *, bool>> by;
    for (const QString &o : order_)
        by.emplace_back(&const_cast<DataSet *>(this)->field(o.section(' ', 0, 0)), o.endsWith(" desc", Qt::CaseInsensitive));
    {
        QScopedValueRollback back(peek_);
        for (Record &r : rows.all) {
            if (!shown(r)) continue;
            peek_ = &r;
            if (keep_ && !keep_()) continue;
            Line &l = lines.emplace_back(Line{&r, {}});
            for (auto &[f, down] : by) l.by.push_back(f->value());
        }
    }
    if (!by.empty())
        std::stable_sort(lines.begin(), lines.end(), [&](const Line &a, const Line &b) {
            for (size_t i = 0; i < by.size(); ++i)
                if (const int d = compareNames(a.by[i], b.by[i])) return by[i].second ? d > 0 : d < 0;
            return false;
        });
    rows.view.clear();
    for (const Line &l : lines) rows.view.push_back(l.record);
}

void DataSet::judge()
{
    QScopedValueRollback back(peek_);
    for (Record &r : rows_->all) {
        peek_ = &r;
        r.hidden = fits_ && shown(r) && !fits_();
    }
}

void DataSet::show(Record *keep)
{
    tell(View::Resetting);
    arrange(*rows_);
    stay(keep);
}

void DataSet::stay(const Record *keep)
{
    const auto it = std::find(rows_->view.begin(), rows_->view.end(), keep);
    at_ = nearest(it == rows_->view.end() ? at_ : int(it - rows_->view.begin()));
    tell(View::Reset);
    if (at_ < 0 || rows_->view[size_t(at_)] != keep) { attachDetails(); fire(AfterScroll); }
}

void DataSet::narrow(std::function<bool()> fits)
{
    if (state_ != Closed) leave();
    fits_ = std::move(fits);
    if (state_ == Closed) return;
    fetchAll();
    tell(View::Resetting);
    judge();
    stay(at_ < 0 ? nullptr : rows_->view[size_t(at_)]);
}

void DataSet::filter(std::function<bool()> keep)
{
    ++arrangement_;
    if (state_ == Closed) { keep_ = std::move(keep); return; }
    leave();
    keep_ = std::move(keep);
    fetchAll();
    show(at_ < 0 ? nullptr : rows_->view[size_t(at_)]);
}

void DataSet::filter(const QString &condition)
{
    if (condition.trimmed().isEmpty()) return filter(std::function<bool()>());
    filter(parseCondition(condition, [this](const QString &name) {
        Field &f = field(name);
        return [&f] { return f.value(); };
    }));
}

void DataSet::orderBy(const QStringList &fields)
{
    ++arrangement_;
    if (state_ == Closed) { order_ = fields; return; }
    leave();
    order_ = fields;
    fetchAll();
    show(at_ < 0 ? nullptr : rows_->view[size_t(at_)]);
}
