// Statements: preparing, binding values, reading rows.
#include "interface.h"
#include <QElapsedTimer>
#include <QRegularExpression>
#include <ibase.h>
#include <climits>
#include <cstring>
using namespace Firebird;

// Firebird knows only "?". Names are replaced outside quotes and comments; a block keeps its own colons.
static QByteArray withoutNames(const QString &sql, QStringList &names)
{
    QString out;
    static const QRegularExpression code(
        "^\\s*(execute\\s+block|create|alter|recreate)\\s", QRegularExpression::CaseInsensitiveOption);
    const bool block = code.match(sql).hasMatch();
    QChar quote;
    for (int i = 0; i < sql.size(); ++i) {
        const QChar c = sql[i];
        if (!quote.isNull()) { if (c == quote) quote = {}; }
        else if (c == '\'' || c == '"') quote = c;
        else if (c == '?') names << QString();
        else if (!block && c == ':' && i + 1 < sql.size() && (sql[i + 1].isLetter() || sql[i + 1] == '_')) {
            int end = i + 1;
            while (end < sql.size() && (sql[end].isLetterOrNumber() || sql[end] == '_' || sql[end] == '$')) ++end;
            names << sql.mid(i + 1, end - i - 1).toUpper();
            out += '?';
            i = end - 1;
            continue;
        }
        out += c;
    }
    return out.toUtf8();
}

static std::vector<ColumnInfo> describe(Status *s, IMessageMetadata *m)
{
    std::vector<ColumnInfo> r;
    for (unsigned i = 0, n = m->getCount(s); i < n; ++i) {
        ColumnInfo c;
        c.name = QString::fromUtf8(m->getAlias(s, i));
        c.table = QString::fromUtf8(m->getRelation(s, i));
        c.type = m->getType(s, i) & ~1u;
        c.scale = -m->getScale(s, i);
        c.bytes = m->getLength(s, i);
        c.charset = m->getCharSet(s, i) & 0xff;
        c.length = int(c.bytes) / (c.charset == 4 ? 4 : 1);               // 4 is UTF8
        c.nullable = m->isNullable(s, i);
        c.offset = m->getOffset(s, i);
        c.nullOffset = m->getNullOffset(s, i);
        switch (c.type) {
        case SQL_SHORT: case SQL_LONG: case SQL_INT64: c.kind = c.scale ? Kind::Amount : Kind::Integer; break;
        case SQL_BOOLEAN: c.kind = Kind::Integer; break;  // 1 or 0
        case SQL_DOUBLE: case SQL_FLOAT: c.kind = Kind::Real; break;
        case SQL_TYPE_DATE: c.kind = Kind::Date; break;
        case SQL_TYPE_TIME: c.kind = Kind::Time; break;
        case SQL_TIMESTAMP: c.kind = Kind::Stamp; break;
        case SQL_BLOB: c.kind = m->getSubType(s, i) == 1 ? Kind::Memo : Kind::Bytes; break;
        default: c.kind = Kind::Text;
        }
        if (c.type == SQL_SHORT || c.type == SQL_LONG) {
            c.maximum = Amount::scaled(c.type == SQL_SHORT ? SHRT_MAX : INT_MAX, c.scale).truncated();
            c.minimum = -*c.maximum;
        }
        r.push_back(c);
    }
    return r;
}

// "check (value between 0 and 100)" or "check (value >= 0)"
static void limit(ColumnInfo &c, const QString &check)
{
    static const QRegularExpression bounds(R"((?:between|>=) (-?[\d.]+)(?: and (-?[\d.]+))?)");
    const auto found = bounds.match(check);
    if (found.hasMatch()) c.minimum = Amount::parse(found.captured(1));
    if (found.hasCaptured(2)) c.maximum = Amount::parse(found.captured(2));
}

void Connection::describe(Prepared &p, const QByteArray &text)
{
    ++trips;
    p.text = text;
    checked([&](Status *s) {
        p.handle = attachment_->prepare(
            s, transaction(), unsigned(text.size()), text, 3, IStatement::PREPARE_PREFETCH_METADATA);
        p.selects = p.handle->getFlags(s) & IStatement::FLAG_HAS_CURSOR;
        const unsigned type = p.handle->getType(s);
        p.counts = type == isc_info_sql_stmt_insert || type == isc_info_sql_stmt_update || type == isc_info_sql_stmt_delete;
        p.out = p.handle->getOutputMetadata(s);
        p.columns = ::describe(s, p.out);
        for (unsigned i = 0; i < p.columns.size(); ++i)
            if (const auto c = checks_.find({p.columns[i].table, QString::fromUtf8(p.out->getField(s, i))}); c != checks_.end())
                limit(p.columns[i], c->second);
        p.size = p.out->getMessageLength(s) + 1;
        IMessageMetadata *given = p.handle->getInputMetadata(s);
        IMetadataBuilder *b = given->getBuilder(s);
        for (unsigned i = 0, n = given->getCount(s); i < n; ++i) {
            const unsigned type = given->getType(s, i) & ~1u;
            b->setType(s, i, (type == SQL_TEXT ? unsigned(SQL_VARYING) : type) + 1);
        }
        p.in = b->getMetadata(s);
        b->release();
        given->release();
        p.inputs = ::describe(s, p.in);
        p.input.resize(p.in->getMessageLength(s) + 1);
    });
}

std::shared_ptr<Connection::Prepared> Connection::prepare(const QString &sql)
{
    if (auto i = idle_.find(sql); i != idle_.end()) {
        auto p = std::move(i->second);
        idle_.erase(i);
        return p;
    }
    return reaching([&] { return prepareAnew(sql); });
}

std::shared_ptr<Connection::Prepared> Connection::prepareAnew(const QString &sql)
{
    if (!attachment_) throw DatabaseError("No hay conexión con la base de datos.", Fault::Lost);
    auto p = std::make_shared<Prepared>(*this);
    p->sql = sql;
    QByteArray text = withoutNames(sql, p->names);
    describe(*p, text);
    // A text that is longer than the column it is compared with would be an error; it is simply not found.
    const auto isText = [](const ColumnInfo &c) { return c.kind == Kind::Text; };
    if (!p->selects || sql.startsWith("execute block") || std::none_of(p->inputs.begin(), p->inputs.end(), isText)) return p;
    auto wide = std::make_shared<Prepared>(*this);
    wide->sql = sql;
    wide->names = p->names;
    describe(*wide, replaceMarks(text, [&](size_t i) { return isText(p->inputs[i]) ? "cast(? as varchar(255))" : "?"; }));
    return wide;
}

void Connection::keep(std::shared_ptr<Prepared> p)
{
    if (!p->handle) return;                               // of an earlier connection
    if (idle_.size() >= 300)                              // blocks are many, and rarely the same again
        std::erase_if(idle_, [](const auto &one) { return one.first.startsWith("execute block"); });
    if (idle_.size() >= 300) idle_.clear();
    idle_.emplace(p->sql, std::move(p));
}

QStringList Connection::prepared() const
{
    QStringList all;
    for (auto i = idle_.begin(); i != idle_.end(); i = idle_.upper_bound(i->first)) all << i->first;
    return all;
}

void Connection::prepareAhead(const QString &sql)
{
    if (!idle_.contains(sql)) keep(prepare(sql));
}

Statement::Statement(Connection &c, const QString &sql) : connection_(c), prepared_(c.prepare(sql)) {}
Statement::~Statement()
{
    finish();
    connection_.keep(std::move(prepared_));
}
void Statement::finish()
{
    ready_ = false;
    drop(prepared_->cursor, &IResultSet::close<Status>);
}
const std::vector<ColumnInfo> &Statement::columns() const { return prepared_->columns; }
const QStringList &Statement::parameters() const { return prepared_->names; }
bool Statement::selects() const { return prepared_->selects; }
qint64 Statement::affected()
{
    if (!prepared_->counts) return 0;
    ++Connection::trips;
    return checked([&](Status *s) { return qint64(prepared_->handle->getAffectedRecords(s)); });
}

// ---- values going in

static const QDate firstDay(1858, 11, 17);
static ISC_DATE days(QDate d) { return ISC_DATE(firstDay.daysTo(d)); }
static ISC_TIME ticks(QTime t) { return ISC_TIME(t.msecsSinceStartOfDay()) * 10; }

static ISC_QUAD storeBlob(IAttachment *a, ITransaction *t, const ColumnInfo &c, const QByteArray &bytes)
{
    // Text is turned into the column's characters only when both sets are named.
    const unsigned char utf8[] = {isc_bpb_version1, isc_bpb_source_type, 1, 1, isc_bpb_target_type, 1, 1,
                                  isc_bpb_source_interp, 1, 4, isc_bpb_target_interp, 1, (unsigned char)c.charset};
    Connection::trips += 2;
    return checked([&](Status *s) {
        ISC_QUAD id{};
        IBlob *b = a->createBlob(s, t, &id, c.kind == Kind::Memo ? sizeof utf8 : 0, utf8);
        for (qsizetype p = 0; p < bytes.size(); p += 65535)
            b->putSegment(s, unsigned(std::min<qsizetype>(65535, bytes.size() - p)), bytes.data() + p);
        b->close(s);
        return id;
    });
}

// A character that the database can't hold: refused when it is to be stored, not found when it is only looked for.
static QString unknown(const QString &text)
{
    for (const QChar c : text) if (c.unicode() > 0xff) return QString("El carácter «%1» no se puede guardar.").arg(c);
    return {};
}
static QByteArray lookedFor(QString text)
{
    for (QChar &c : text) if (c.unicode() > 0xff) c = QChar(0x7f);
    return text.toUtf8();
}

void Statement::bind(const Values &values)
{
    const auto &inputs = prepared_->inputs;
    if (values.size() != inputs.size())
        throw DatabaseError(
            QString("%1 values for %2 parameters in: %3").arg(values.size()).arg(inputs.size()).arg(prepared_->sql));
    for (size_t i = 0; i < values.size(); ++i) {
        const ColumnInfo &c = inputs[i];
        unsigned char *at = &prepared_->input[c.offset];
        const Value &v = values[i];
        const short null = v.isNull() ? -1 : 0;
        memcpy(&prepared_->input[c.nullOffset], &null, sizeof null);
        if (null) continue;
        auto put = [&](auto x) { memcpy(at, &x, sizeof x); };
        const qint64 n = c.kind == Kind::Amount    ? v.amount().scaledTo(c.scale)
                         : c.kind == Kind::Integer ? v.integer()
                                                   : 0;
        if ((c.type == SQL_SHORT && n != short(n)) || (c.type == SQL_LONG && n != int(n)))
            throw DatabaseError("El valor " + v.text() + " es demasiado grande.", Fault::TooLong);
        switch (c.type) {
        case SQL_SHORT: put(short(n)); break;
        case SQL_LONG: put(int(n)); break;
        case SQL_INT64: put(n); break;
        case SQL_BOOLEAN: *at = n != 0; break;
        case SQL_DOUBLE: put(v.real()); break;
        case SQL_FLOAT: put(float(v.real())); break;
        case SQL_TYPE_DATE: put(days(v.date())); break;
        case SQL_TYPE_TIME: put(ticks(v.time())); break;
        case SQL_TIMESTAMP: put(ISC_TIMESTAMP{days(v.date()), v.time().isValid() ? ticks(v.time()) : 0}); break;
        case SQL_BLOB: put(storeBlob(connection_.attachment_, in_, c, v.bytes())); break;
        default: {
            const bool looking = prepared_->selects && !connection_.writer_ && !connection_.unicode_;
            const QByteArray bytes = looking ? lookedFor(v.text()) : v.bytes();
            if (bytes.size() > qsizetype(c.bytes))
                throw DatabaseError("El texto «" + v.text() + "» es demasiado largo.", Fault::TooLong);
            put((unsigned short)bytes.size());
            memcpy(at + 2, bytes.data(), size_t(bytes.size()));
        }}
    }
}

// Firebird calls it a deadlock, too, when it gave up waiting; it counts whole seconds.
template <class F> static auto waiting(F work)
{
    QElapsedTimer time;
    time.start();
    try { return checked(work); }
    catch (DatabaseError &e) {
        if (e.fault == Fault::Conflict && time.elapsed() >= (Connection::patience - 1) * 1000) e.fault = Fault::Busy;
        throw;
    }
}

thread_local std::function<void(const QString &, const Values &, bool)> Statement::sent;
void Statement::run(const Values &values)
{
    finish();
    if (connection_.foreseen_) {
        if (prepared_->selects && values.size() == prepared_->inputs.size())
            connection_.foreseen_->push_back({prepared_, values});
        throw Noted();
    }
    answer_ = prepared_->selects ? connection_.answer(prepared_->sql, values) : nullptr;
    if (answer_) {
        in_ = connection_.transaction();
        at_ = 0;
        return;
    }
    if (connection_.writer_) connection_.answers_.clear();
    if (sent) sent(prepared_->sql, values, connection_.writer_);
    ++Connection::trips;
    const auto start = [&] {
        if (!prepared_->handle) prepared_ = connection_.prepare(prepared_->sql);
        Connection::Prepared &p = *prepared_;
        in_ = connection_.transaction();
        bind(values);
        row_.resize(p.size);
        waiting([&](Status *s) {
            if (p.selects) { p.cursor = p.handle->openCursor(s, in_, p.in, p.input.data(), p.out, 0); return; }
            p.handle->execute(s, in_, p.in, p.input.data(), p.columns.empty() ? nullptr : p.out, row_.data());
            ready_ = !p.columns.empty();
        });
        if (p.selects) ready_ = fetch();                  // only this tells whether the server is still there
    };
    try {
        connection_.reaching(start);
    } catch (DatabaseError &e) {
        if (e.fault == Fault::Character)
            for (const Value &v : values)
                if (const QString m = unknown(v.text()); !m.isEmpty()) throw DatabaseError(m, e.fault, e.code);
        throw;
    }
}

// The next call takes it along, so that it costs no time of its own. Only what is sorted is done at once.
void Statement::sendAlong(const Values &values)
{
    Connection::Prepared &p = *prepared_;
    in_ = connection_.transaction();
    bind(values);
    checked([&](Status *s) { p.cursor = p.handle->openCursor(s, in_, p.in, p.input.data(), p.out, 0); });
    finish();
}

// ---- values coming out

bool Statement::next()
{
    if (answer_) {
        if (at_ == answer_->rows.size()) return false;
        row_ = answer_->rows[at_++];
        return true;
    }
    if (std::exchange(ready_, false)) return true;
    if (prepared_->interrupted) throw DatabaseError("La conexión se perdió antes de leerlo todo.", Fault::Lost);
    return prepared_->cursor && fetch();
}

bool Statement::fetch()
{
    if (waiting([&](Status *s) { return prepared_->cursor->fetchNext(s, row_.data()) == IStatus::RESULT_OK; })) return true;
    finish();
    return false;
}

static QByteArray loadBlob(IAttachment *a, ITransaction *t, ISC_QUAD id, const ColumnInfo &c)
{
    const unsigned char utf8[] = {isc_bpb_version1, isc_bpb_source_type, 1, 1, isc_bpb_target_type, 1, 1,
                                  isc_bpb_source_interp, 1, (unsigned char)c.charset, isc_bpb_target_interp, 1, 4};
    Connection::trips += 2;
    return checked([&](Status *s) {
        IBlob *b = a->openBlob(s, t, &id, c.kind == Kind::Memo ? sizeof utf8 : 0, utf8);
        QByteArray all;
        char part[32000];
        unsigned n = 0;
        while (b->getSegment(s, sizeof part, part, &n) != IStatus::RESULT_NO_DATA) all.append(part, n);
        b->close(s);
        return all;
    });
}

Value Statement::read(const ColumnInfo &c) const
{
    const unsigned char *row = row_.data(), *at = row + c.offset;
    auto get = [](const unsigned char *from, auto x) { memcpy(&x, from, sizeof x); return x; };
    if (get(row + c.nullOffset, short())) return {};
    auto number = [&](qint64 n) { return c.scale ? Value(Amount::scaled(n, c.scale)) : Value(n); };
    auto time = [](ISC_TIME x) { return QTime::fromMSecsSinceStartOfDay(int(x / 10)); };
    switch (c.type) {
    case SQL_SHORT: return number(get(at, short()));
    case SQL_LONG: return number(get(at, int()));
    case SQL_INT64: return number(get(at, qint64()));
    case SQL_BOOLEAN: return Value(qint64(*at));
    case SQL_DOUBLE: return Value::real(get(at, double()));
    case SQL_FLOAT: return Value::real(double(get(at, float())));
    case SQL_TYPE_DATE: return firstDay.addDays(get(at, int()));
    case SQL_TYPE_TIME: return time(get(at, ISC_TIME()));
    case SQL_TIMESTAMP: {
        const auto x = get(at, ISC_TIMESTAMP());
        return QDateTime(firstDay.addDays(x.timestamp_date), time(x.timestamp_time));
    }
    case SQL_BLOB: {
        const QByteArray b = loadBlob(connection_.attachment_, in_, get(at, ISC_QUAD()), c);
        return c.kind == Kind::Memo ? Value(QString::fromUtf8(b)) : Value(b);
    }
    case SQL_VARYING: return QString::fromUtf8(reinterpret_cast<const char *>(at + 2), get(at, (unsigned short)0));
    default: {                                            // CHAR comes padded with blanks, and nobody typed them
        qsizetype end = c.bytes;
        while (c.charset != 1 && end > 0 && at[end - 1] == ' ') --end;    // 1: bytes
        return QString::fromUtf8(reinterpret_cast<const char *>(at), end);
    }}
}
