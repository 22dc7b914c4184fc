// Connections, transactions and errors.
#include "interface.h"
#include <QElapsedTimer>
#include <QScopedValueRollback>
#include <QThread>
#include <QUuid>
#include <ibase.h>
#include <csignal>
#include <cstring>
#include <ranges>
using namespace Firebird;

IMaster *master() { static IMaster *m = fb_get_master_interface(); return m; }

// ---- errors

static Fault faultOf(int code)
{
    switch (code) {
    case isc_unique_key_violation: case isc_no_dup: return Fault::Duplicate;
    case isc_foreign_key: return Fault::Related;
    case isc_not_valid: case isc_not_valid_for_var: return Fault::Missing;
    case isc_except: case isc_except2: return Fault::Raised;
    case isc_login: case isc_login_error: return Fault::Login;
    case isc_io_error: return Fault::NoFile;
    case isc_network_error: case isc_net_connect_err: return Fault::NoServer;
    case isc_net_read_err: case isc_net_write_err: case isc_connect_reject: case isc_att_shutdown: case isc_shutdown:
    case isc_lost_db_connection: case isc_bad_db_handle: case isc_bad_trans_handle:
    case isc_req_sync: return Fault::Lost;                // what was read ahead went with the server
    case isc_lock_timeout: return Fault::Busy;
    case isc_update_conflict: case isc_deadlock: case isc_lock_conflict: return Fault::Conflict;
    case isc_transliteration_failed: return Fault::Character;
    case isc_string_truncation: return Fault::TooLong;
    default: return Fault::Other;
    }
}

void rethrow(IStatus *status)
{
    char text[4000];
    master()->getUtilInterface()->formatStatus(text, sizeof text, status);
    DatabaseError e(QString::fromUtf8(text));
    QStringList first, raised;
    int part = 0, system = 0;
    for (const ISC_STATUS *p = status->getErrors(); *p != isc_arg_end; p += *p == isc_arg_cstring ? 3 : 2) {
        if (*p == isc_arg_gds) {
            part = int(p[1]);
            if (!e.code) e.code = part;
            if (e.fault == Fault::Other) e.fault = faultOf(part);
        } else if (*p == isc_arg_unix || *p == isc_arg_win32) {
            system = int(p[1]);
        } else if (*p == isc_arg_string) {
            const QString s = QString::fromUtf8(reinterpret_cast<const char *>(p[1]));
            if (part == e.code) first << s;
            if (part == isc_random) raised << s;
        }
    }
    if (e.fault == Fault::Missing && !first.isEmpty()) {
        e.column = first[0].section('.', -1).remove('"');
        const QString value = first.value(1);
        e.message = value.startsWith("***") ? "Falta el valor de " + e.column + '.'
                                            : QString("El valor %1 no está permitido para %2.").arg(value, e.column);
    }
    if (e.fault == Fault::Duplicate || e.fault == Fault::Related) {
        e.constraint = first.value(0);
        e.table = first.value(1);
    }
    if (e.fault == Fault::Raised && !raised.isEmpty())    // its name, then its text
        e = DatabaseError(raised.last(), raised.first() == "IN_USE" ? Fault::Related : Fault::Raised, e.code);
    // 2 and 3: no such file or folder, which a server only says in words. Other errors with files speak for themselves.
    const bool missing = system ? system <= 3 : e.message.contains("No such file") || e.message.contains("cannot find");
    if (e.fault == Fault::NoFile && !missing) e.fault = Fault::Other;
    if (e.fault == Fault::NoFile) e.subject = first.value(1);
    if (e.fault == Fault::NoServer) e.subject = first.value(0);
    throw e;
}

// ---- connection

static IAttachment *attach(Status *s, const Login &l, bool create, const QString &charset = {})
{
    IXpbBuilder *b = master()->getUtilInterface()->getXpbBuilder(s, IXpbBuilder::DPB, nullptr, 0);
    IProvider *p = master()->getDispatcher();
    struct Release { IXpbBuilder *b; IProvider *p; ~Release() { b->dispose(); p->release(); } } release{b, p};
    b->insertTag(s, isc_dpb_utf8_filename);
    if (!l.user.isEmpty()) b->insertString(s, isc_dpb_user_name, l.user.toUtf8());
    if (!l.password.isEmpty()) b->insertString(s, isc_dpb_password, l.password.toUtf8());
    if (!l.role.isEmpty()) b->insertString(s, isc_dpb_sql_role_name, l.role.toUtf8());
    b->insertString(s, isc_dpb_lc_ctype, l.charset.toUtf8());
    if (l.seconds) b->insertInt(s, isc_dpb_connect_timeout, l.seconds);
    if (!create) return p->attachDatabase(s, l.path.toUtf8(), b->getBufferLength(s), b->getBuffer(s));
    b->insertString(s, isc_dpb_set_db_charset, charset.toUtf8());
    b->insertInt(s, isc_dpb_page_size, 8192);
    b->insertInt(s, isc_dpb_force_write, 0);
    return p->createDatabase(s, l.path.toUtf8(), b->getBufferLength(s), b->getBuffer(s));
}

static ITransaction *begin(Status *s, IAttachment *a, bool write)
{
    const unsigned char writing[] = {isc_tpb_version3, isc_tpb_write, isc_tpb_read_committed, isc_tpb_rec_version,
        isc_tpb_wait, isc_tpb_lock_timeout, 1, Connection::patience};
    static const unsigned char reading[] = {
        isc_tpb_version3, isc_tpb_read, isc_tpb_read_committed, isc_tpb_rec_version, isc_tpb_nowait};
    return write ? a->startTransaction(s, sizeof writing, writing) : a->startTransaction(s, sizeof reading, reading);
}

// The embedded engine takes these signals for itself, and the program would live on without its database.
struct KeptSignals {
    KeptSignals() { sigaction(SIGTERM, nullptr, &term); sigaction(SIGINT, nullptr, &interrupt); }
    ~KeptSignals() { sigaction(SIGTERM, &term, nullptr); sigaction(SIGINT, &interrupt, nullptr); }
    struct sigaction term, interrupt;
};

void Connection::open(const Login &login)
{
    close();
    attach(login);
}

void Connection::attach(const Login &login)
{
    release();
    try {
        const KeptSignals kept;
        checked([&](Status *s) {
            attachment_ = ::attach(s, login, false);
            const std::lock_guard own(lineInUse_);
            (line_ = attachment_)->addRef();
        });
        checked([&](Status *s) {
            reader_ = begin(s, attachment_, false);
        });
    } catch (...) {
        release();
        throw;
    }
    login_ = found_ = login;
    login_.password.clear();
    const QString before = std::exchange(signature_, QUuid::createUuid().toString(QUuid::Id128));
    if (!checks_.empty()) return hangUp(before);          // it has come back
    for (const Row &r :
        select("select trim(D.RDB$CHARACTER_SET_NAME), trim(C.RDB$RELATION_NAME), trim(C.RDB$FIELD_NAME), "
               "cast(substring(F.RDB$VALIDATION_SOURCE from 1 for 100) as varchar(100)), "
               "iif(rdb$get_context('SYSTEM', 'NETWORK_PROTOCOL') is null, 0, "
               "(select count(*) from RDB$PROCEDURES where RDB$PROCEDURE_NAME = 'SIGN_SAVE')) from RDB$DATABASE D "
               "left join RDB$FIELDS F on F.RDB$VALIDATION_SOURCE is not null "
               "left join RDB$RELATION_FIELDS C on C.RDB$FIELD_SOURCE = F.RDB$FIELD_NAME")) {
        unicode_ = r[0].text() == "UTF8";
        signs_ = r[4].integer();
        checks_[{r[1].text(), r[2].text()}] = r[3].text();
    }
}

void Connection::close()
{
    release();
    found_ = {};
    keys_.clear();
    checks_.clear();
}

void Connection::release()
{
    idle_.clear();
    answers_.clear();
    for (Prepared *p : prepared_) p->free();              // where a list is still being read
    if (writer_) drop(writer_, &ITransaction::rollback<Status>);
    drop(reader_, &ITransaction::commit<Status>);
    drop(attachment_, &IAttachment::detach<Status>);
    const std::lock_guard own(lineInUse_);
    if (line_) std::exchange(line_, nullptr)->release();
}

void Connection::interrupt()
{
    const std::lock_guard own(lineInUse_);
    try { if (line_) checked([this](Status *s) { line_->cancelOperation(s, fb_cancel_abort); }); } catch (const DatabaseError &) {}
}

void Connection::create(const QString &path, const QString &charset)
{
    Login l;
    l.path = path;
    checked([&](Status *s) { ::attach(s, l, true, charset)->detach(s); });
}

const Value &Row::operator[](int column) const
{
    static const Value none;
    return size_t(column) < values.size() ? values[size_t(column)] : none;
}
const Value &Row::operator[](const char *name) const
{
    if (!names) return (*this)[-1];
    const auto i = names->indexOf(QLatin1String(name));
    if (i < 0) throw DatabaseError(QString("No column %1 in this row").arg(name));
    return (*this)[int(i)];
}

static Rows all(Statement &s, const Values &values)
{
    s.run(values);
    Rows rows;
    auto names = std::make_shared<QStringList>();
    for (const ColumnInfo &c : s.columns()) *names << c.name;
    while (s.next()) {
        Row &r = rows.emplace_back();
        r.names = names;
        for (const ColumnInfo &c : s.columns()) r.values.push_back(s.read(c));
    }
    return rows;
}
Rows Connection::select(const QString &sql, const Values &values) { Statement s(*this, sql); return all(s, values); }
Value Connection::value(const QString &sql, const Values &values) { return row(sql, values)[0]; }
Row Connection::row(const QString &sql, const Values &values)
{
    Statement s(*this, sql);
    s.run(values);
    Row r;
    if (!s.next()) return r;
    auto names = std::make_shared<QStringList>();
    for (const ColumnInfo &c : s.columns()) { *names << c.name; r.values.push_back(s.read(c)); }
    r.names = names;
    return r;
}
Rows Connection::execute(const QString &sql, const Values &values, const std::function<Rows()> &inTurn)
{
    Statement s(*this, sql);
    std::optional<Transaction> t;
    if (!writer_) t.emplace(*this);
    Rows rows = again([&] { return all(s, values); }, inTurn);
    rows.affected = s.affected();
    if (t) t->commit();
    return rows;
}

const QStringList &Connection::keyOf(const QString &table)
{
    QStringList &key = keys_[table];
    if (key.isEmpty())
        for (const Row &r :
            select(
                "select trim(s.RDB$FIELD_NAME) from RDB$RELATION_CONSTRAINTS c "
                "join RDB$INDEX_SEGMENTS s on s.RDB$INDEX_NAME = c.RDB$INDEX_NAME "
                "where c.RDB$RELATION_NAME = ? and c.RDB$CONSTRAINT_TYPE = 'PRIMARY KEY' order by s.RDB$FIELD_POSITION",
                {table}))
            key << r[0].text();
    if (key.isEmpty()) throw DatabaseError("The table " + table + " has no primary key");
    return key;
}

// ---- transactions

void Connection::sign()
{
    if (!signs_ || !insists) return;
    try { Statement(*this, "select SIGNED from SIGN_SAVE(?, ?) order by 1").sendAlong({signature_, ++signed_}); }
    catch (...) { drop(writer_, &ITransaction::rollback<Status>); throw; }
}

// A server that hasn't noticed that a line is gone would keep what was locked over it, from everybody.
void Connection::hangUp(const QString &line)
{
    if (!signed_) return;
    const QScopedValueRollback<std::vector<Question> *> now(foreseen_, nullptr);
    try {
        const Transaction own(*this);
        execute("execute procedure HANG_UP(?)", {line});
    } catch (const DatabaseError &) {}                    // gone again, as whoever came here will hear
}

// Whether the transaction whose commit got no answer was stored. The server may still be at it: whoever asks waits for its end.
bool Connection::stands()
{
    if (!signs_ || !insists) return false;
    const Values mark{signature_, signed_};
    const QScopedValueRollback<Transaction *> apart(current_, nullptr);
    for (QElapsedTimer away;; QThread::msleep(200)) {
        if (!away.isValid()) away.start();
        try {
            attach(Login(found_));
            const Transaction look(*this);
            return value("select STANDS from SAVE_STANDS(?, ?)", mark).integer();
        } catch (const DatabaseError &e) {
            if (!e.isAway() && e.fault != Fault::Busy) throw;
            if (away.elapsed() < 3000) continue;
            if (!insists()) throw;
            away.invalidate();
        }
    }
}

void Connection::afterCommit(std::function<void()> work)
{
    if (current_) current_->afterCommit(std::move(work));
    else work();
}

void Connection::onRollback(std::function<void()> work)
{
    if (current_) current_->undo_.push_back(std::move(work));
}

Transaction::Transaction(Connection &c) : connection_(c), outer_(c.current_), depth_(outer_ ? outer_->depth_ + 1 : 0)
{
    if (c.foreseen_) throw Noted();
    if (!outer_) c.answers_.clear();
    ++Connection::trips;
    const auto start = [&] {
        if (!c.isOpen()) throw DatabaseError("not connected", Fault::Lost);
        checked([&](Status *s) {
            if (outer_)
                c.attachment_->execute(s, c.writer_, 0, "savepoint " + part(), 3, nullptr, nullptr, nullptr, nullptr);
            else c.writer_ = begin(s, c.attachment_, true);
        });
    };
    c.reaching(start);
    if (!outer_) c.sign();
    c.current_ = this;
}

QByteArray Transaction::part() const { return "PART" + QByteArray::number(depth_); }
Transaction::~Transaction() { try { rollback(); } catch (...) {} }

void Transaction::commit()
{
    if (!open_) throw DatabaseError("this transaction has ended");
    if (outer_) {
        open_ = false;                                    // its savepoint gives way to the next one of the same name
        connection_.current_ = outer_;
        std::ranges::move(after_, std::back_inserter(outer_->after_));
        std::ranges::move(undo_, std::back_inserter(outer_->undo_));
        after_.clear();
        undo_.clear();
        return;
    }
    if (Statement::sent) Statement::sent("commit", {}, true);
    ++Connection::trips;
    try { checked([&](Status *s) { connection_.writer_->commit(s); }); }
    catch (const DatabaseError &e) {
        if (!e.isAway()) throw;
        if (!connection_.stands()) {
            try { rollback(); } catch (const DatabaseError &) {}
            throw;
        }
    }
    connection_.writer_ = nullptr;
    connection_.current_ = nullptr;
    open_ = false;
    undo_.clear();
    const auto work = std::move(after_);
    for (auto &w : work) w();
}

void Transaction::rollback()
{
    if (!open_) return;
    open_ = false;
    connection_.current_ = outer_;
    connection_.answers_.clear();
    for (const auto undo = std::move(undo_); const auto &w : undo | std::views::reverse) w();
    ++Connection::trips;
    if (outer_)
        checked([&](Status *s) {
            connection_.attachment_->execute(
                s, connection_.writer_, 0, "rollback to savepoint " + part(), 3, nullptr, nullptr, nullptr, nullptr);
        });
    else end(connection_.writer_, &ITransaction::rollback<Status>);
}
