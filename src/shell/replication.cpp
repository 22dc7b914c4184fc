#include "replication.h"
#include "dm.h"
#include "installation.h"
#include "toolkit/messages.h"
#include "toolkit/secret.h"
#include <QCoreApplication>
#include <QDeadlineTimer>
#include <QElapsedTimer>
#include <QFile>
#include <QMutex>
#include <QRegularExpression>
#include <QSet>
#include <QTcpSocket>
#include <QThread>
#include <QTimer>

static QString setting(const char *name) { return fdm.configuracion("INVENTARIO", "ARTICULOS", name); }

static const char password[] = "CLAVE DE USUARIO PARA REPLICACION DE ARTICULOS";

static void lockPassword()
{
    if (!QFile::exists(keyFile())) return;
    const QString stored = setting(password), safe = lockedOnce(stored, "REPLICA", keyFile());
    if (safe == stored) return;
    fdm.Quorvan.execute("execute procedure CIFRE_CLAVE_REPLICA(?)", {safe});
    fdm.cargue_configuracion();
}
[[maybe_unused]] static const bool replicationLocked = (fdm.onEntry.push_back(lockPassword), true);

std::vector<ReplicaTarget> replicaCompanies()
{
    std::vector<ReplicaTarget> all;
    for (const Row &r : fdm.Quorvan.select("select * from REPLICA_COMPANIA order by RPCO_COD")) {
        const QString code = r["RPCO_COD"].text(), server = r["RPCO_SERVIDOR"].text();
        all.push_back({.company = code,
            .server = server,
            .name = r["RPCP_NOMBRE"].text(),
            .database = systemPath(server) + "/datos/" + code + "/quorvan.fdb",
            .branch = int(r["SUCU_ID"].integer())});
    }
    return all;
}

bool replicatesArticles()
{
    return setting("REPLICAR CAMBIOS EN ARTICULOS") == "SI" &&
           setting("REPLICACION INMEDIATA POR EVENTO CUANDO OCURRE EL CAMBIO O PERIODICA CADA CIERTOS MINUTOS") ==
               "INMEDIATA";
}

// A server that is switched off would hold up every save for minutes, and so would one that takes the call and says nothing.
static const int longestWait = 4;                         // seconds

static bool answers(const QString &database)
{
    const QString server = database.section(':', 0, 0);
    if (server.size() < 2 || server == database) return true;             // a file of this machine
    QTcpSocket s;
    s.connectToHost(server.section('/', 0, 0), server.contains('/') ? server.section('/', 1).toUShort() : 3050);
    return s.waitForConnected(longestWait * 1000);
}

// ---- one copy

OwedCopy owe(const ReplicaTarget &to,
    ReplicaKind kind,
    const QString &key,
    std::function<void(Connection &here, Connection &other)> copy,
    Covers covers)
{
    const Value id = fdm.Quorvan.execute("execute procedure OWE_COPY(?, ?, ?, ?, ?, ?)",
        {key, to.company, QString(QChar(kind.letter)), kind.table ? Value(kind.table) : Value(), to.server,
            covers == Covers::All ? "A" : covers == Covers::Today ? "T" : "N"})[0][0];
    return {id, to,
        {.path = to.database,
            .user = to.asUser ? fdm.usuario : setting("NOMBRE DE USUARIO PARA REPLICACION DE ARTICULOS"),
            .password = to.asUser ? fdm.clave_usuario : unlocked(setting(password), "REPLICA", keyFile()),
            .role = "PROGRAMA",
            .seconds = longestWait},
        std::move(copy)};
}

// Whoever let others wait isn't asked again for a while: the next ones would wait in vain. Several threads ask.
class Silence {
public:
    bool of(const QString &database)
    {
        const QMutexLocker alone(&lock_);
        return !until_.value(database).hasExpired();
    }
    void set(const QString &database, qint64 waited)
    {
        const QMutexLocker alone(&lock_);
        until_[database] = QDeadlineTimer(waited < 1000 ? 0 : 60'000);
    }
private:
    QMutex lock_;
    QHash<QString, QDeadlineTimer> until_;
};
static Silence silence;

struct Outcome {
    bool away = false;
    std::exception_ptr refused;
    bool arrived() const { return !away && !refused; }
};

static QString unreachable(const ReplicaTarget &to) { return "No se pudo entablar la conexión con " + to.name; }

static void reach(Connection &other, const OwedCopy &c)
{
    if (other.isOpen() && other.login().path == c.login.path && other.login().user == c.login.user) return;
    if (!c.to.wanted && silence.of(c.to.database)) throw std::runtime_error("no answer");
    QElapsedTimer time;
    time.start();
    try {
        if (!answers(c.to.database)) throw std::runtime_error("no answer");
        other.open(c.login);
        silence.set(c.to.database, 0);
    } catch (...) {
        silence.set(c.to.database, time.elapsed());
        throw;
    }
}

// What was refused there, by the names that people know.
static QString refusal(Connection &here, const ReplicaTarget &to, const DatabaseError &e)
{
    if (e.fault != Fault::Duplicate && e.fault != Fault::Related) return e.message;
    QStringList what;
    static const QRegularExpression pair("\"(\\w+)\" = '?([^',)]*)");
    for (const QRegularExpressionMatch &m : pair.globalMatch(e.message)) {
        const QString caption = here.value("select DESCRIPCION from NOMBRES_CAMPOS where NOMBRE = ?", {m.captured(1)}).text();
        what << (caption.isEmpty() ? m.captured(1) : caption) + ' ' + m.captured(2).trimmed();
    }
    if (what.isEmpty()) return e.message;
    return (e.fault == Fault::Related ? "No existe en " : "Ya lo tiene otro registro en ") + to.name + ": " + what.join(", ") + '.';
}

static Outcome attempt(Connection &here, Connection &other, const OwedCopy &c)
{
    const auto waits = [&](const QString &why) {
        here.execute("update REPLICA_ARTICULO_ESTADO set RPAE_MOTIVO = ? where RPAE_ID = ?", {why.left(255), c.id});
    };
    try { reach(other, c); }
    catch (const std::exception &) {
        waits(unreachable(c.to));
        return {.away = true};
    }
    const auto send = [&] { Transaction all(other); c.copy(here, other); all.commit(); };
    try {
        try { send(); }
        catch (const DatabaseError &e) { if (e.fault != Fault::Duplicate) throw; send(); }      // another desk sent the same
    } catch (const DatabaseError &e) {
        const QString why = refusal(here, c.to, e);
        waits(why);
        return {.refused = std::make_exception_ptr(DatabaseError(why, why == e.message ? e.fault : Fault::Raised))};
    } catch (const std::exception &e) {
        waits(QString::fromUtf8(e.what()));
        return {.refused = std::current_exception()};
    }
    here.execute("delete from REPLICA_ARTICULO_ESTADO where RPAE_ID = ?", {c.id});
    return {};
}

// ---- what is told of it

static QSet<QString> away;                                // as people were told

static void explain(const ReplicaTarget &to, const Outcome &o)
{
    if (!o.away) away.remove(to.database);
    else if (to.wanted || !away.contains(to.database)) { away << to.database; tell(unreachable(to)); }
    if (o.refused) guarded([&] { std::rethrow_exception(o.refused); });
}

// ---- at once

bool sendNow(const OwedCopy &c)
{
    Connection &other = fdm.ConReplica;
    struct Close { Connection &c; ~Close() { c.close(); } } close{other};
    Outcome o;
    if (!guarded([&] {
            const Busy busy("Actualizando información en la compañia " + c.to.name + " ...");
            o = attempt(fdm.Quorvan, other, c);
        }))
        return false;
    explain(c.to, o);
    return o.arrived();
}

void replicate(const std::vector<ReplicaTarget> &to,
    ReplicaKind kind,
    const QString &key,
    const std::function<void(const ReplicaTarget &to, Connection &other)> &copy,
    Covers covers)
{
    std::vector<OwedCopy> owed;
    Transaction journal(fdm.Quorvan);
    for (const ReplicaTarget &t : to)
        owed.push_back(owe(t, kind, key, [&copy, t](Connection &, Connection &other) { copy(t, other); }, covers));
    journal.commit();
    for (const OwedCopy &c : owed) sendNow(c);
}

void replicate(ReplicaKind kind, const QString &key, const ReplicaCopy &copy, Covers covers)
{
    replicate(replicaCompanies(), kind, key, [&](const ReplicaTarget &, Connection &other) { copy(other); }, covers);
}

// ---- beside what is typed

struct Courier {
    QThread thread;
    QObject *worker = new QObject;                        // lives in the thread
    int left = 0;                                         // copies under way
    Courier()
    {
        worker->moveToThread(&thread);
        QObject::connect(&thread, &QThread::finished, worker, &QObject::deleteLater);
        thread.start();
    }
    ~Courier() { thread.quit(); thread.wait(); }
};
static std::unique_ptr<Courier> courier;
static std::vector<std::function<void()>> news;
static int typing = 0;

static void tellNews()
{
    for (const auto &tellIt : std::exchange(news, {})) tellIt();
}
Undisturbed::Undisturbed() { ++typing; }
Undisturbed::~Undisturbed()
{
    --typing;
    if (!news.empty()) QMetaObject::invokeMethod(qApp, [] { if (!typing) tellNews(); }, Qt::QueuedConnection);
}
void Undisturbed::pause() { tellNews(); }

void sendBeside(std::vector<OwedCopy> copies)
{
    if (copies.empty()) return;
    if (!courier) courier = std::make_unique<Courier>();
    courier->left += int(copies.size());
    QMetaObject::invokeMethod(courier->worker, [copies = std::move(copies), login = fdm.companyLogin(fdm.cod_compania), from = courier.get()] {
        Connection here, other;
        for (const OwedCopy &c : copies) {
            Outcome o;
            try {
                if (!here.isOpen()) here.open(login);
                o = attempt(here, other, c);
            } catch (const std::exception &) { o.refused = std::current_exception(); }
            QMetaObject::invokeMethod(qApp, [to = c.to, o, from] {
                if (from != courier.get()) return;        // the user left meanwhile
                --courier->left;
                if (!o.arrived() || away.contains(to.database)) news.push_back([=] { explain(to, o); });
                if (!typing) tellNews();
            });
        }
    });
}

void finishCopies(int seconds)
{
    if (!courier) return;
    const QDeadlineTimer end(seconds * 1000);
    QTimer wakes;
    wakes.start(100);
    while (courier->left && !end.hasExpired())
        QCoreApplication::processEvents(QEventLoop::ExcludeUserInputEvents | QEventLoop::WaitForMoreEvents);
    if (courier->left) courier.release();                 // whoever keeps it waiting doesn't keep the user
    courier.reset();
    tellNews();
}
[[maybe_unused]] static const bool copiesFinished = (fdm.onLeave.push_back([] {
    finishCopies(10);
    away.clear();
}), true);

// ---- rows

static int at(const Row &r, const QString &name) { return int(r.names->indexOf(name)); }
static QString valueOf(const Row &r, const QString &name) { return r[at(r, name)].text(); }
void put(Row &r, const QString &column, const Value &value) { r.values[size_t(at(r, column))] = value; }

// A row that belongs to another owner there isn't taken from it: the other database refuses to have it twice.
static void send(Connection &other,
    const QString &table,
    const QString &owner,
    const Rows &rows,
    Empty empty,
    const QMap<QString, Value> &instead)
{
    if (rows.empty()) return;
    QStringList key = other.keyOf(table);
    if (!owner.isEmpty() && !key.contains(owner)) key << owner;
    QSet<QString> exist;                                  // it may be older, or newer
    for (const Row &r : other.select("select trim(RDB$FIELD_NAME) from RDB$RELATION_FIELDS where RDB$RELATION_NAME = ?", {table}))
        exist << r[0].text();
    for (const Row &r : rows) {
        QStringList names, marks;
        Values values, known;
        for (int i = 0; i < r.names->size(); ++i) {
            const QString &name = r.names->at(i);
            const Value v = instead.value(name, r[i]);
            if (!exist.contains(name) || (v.isEmpty() && empty == Empty::Skipped && !key.contains(name))) continue;
            names << name;
            marks << "?";
            values.push_back(v);
        }
        for (const QString &k : key) known.push_back(values[size_t(names.indexOf(k))]);
        Values changed = values;
        changed.insert(changed.end(), known.begin(), known.end());
        if (!other
                 .execute("update " + table + " set " + names.join(" = ?, ") + " = ? where " + key.join(" = ? and ") +
                              " = ?",
                     changed)
                 .affected)
            other.execute(
                "insert into " + table + " (" + names.join(", ") + ") values (" + marks.join(", ") + ")", values);
    }
}

void sendRows(
    Connection &other, const QString &table, const Rows &rows, Empty empty, const QMap<QString, Value> &instead)
{
    send(other, table, {}, rows, empty, instead);
}

void sendDetails(Connection &other,
    const QString &table,
    const QString &owner,
    const Value &of,
    const Rows &rows,
    const std::function<bool(const Row &key)> &theirs)
{
    const QStringList key = other.keyOf(table);
    for (const Row &there :
        other.select("select " + key.join(", ") + " from " + table + " where " + owner + " = ?", {of})) {
        const auto same = [&](const Row &here) {
            return std::all_of(
                key.begin(), key.end(), [&](const QString &k) { return valueOf(here, k) == valueOf(there, k); });
        };
        if (std::none_of(rows.begin(), rows.end(), same) && !(theirs && theirs(there)))
            other.execute("delete from " + table + " where " + key.join(" = ? and ") + " = ?", there.values);
    }
    send(other, table, owner, rows, Empty::Sent, {});
}

Rows known(Connection &other, const QString &table, Rows rows, const QStringList &columns)
{
    struct Reference { QString table; QStringList from, to; };
    std::map<QString, Reference> references;
    for (const Row &r : other.select(
             "select trim(C.RDB$CONSTRAINT_NAME), trim(P.RDB$RELATION_NAME), trim(S.RDB$FIELD_NAME), trim(T.RDB$FIELD_NAME) "
             "from RDB$RELATION_CONSTRAINTS C join RDB$REF_CONSTRAINTS R on R.RDB$CONSTRAINT_NAME = C.RDB$CONSTRAINT_NAME "
             "join RDB$RELATION_CONSTRAINTS P on P.RDB$CONSTRAINT_NAME = R.RDB$CONST_NAME_UQ "
             "join RDB$INDEX_SEGMENTS S on S.RDB$INDEX_NAME = C.RDB$INDEX_NAME "
             "join RDB$INDEX_SEGMENTS T on T.RDB$INDEX_NAME = P.RDB$INDEX_NAME and T.RDB$FIELD_POSITION = S.RDB$FIELD_POSITION "
             "where C.RDB$RELATION_NAME = ? and C.RDB$CONSTRAINT_TYPE = 'FOREIGN KEY' order by 1, S.RDB$FIELD_POSITION", {table})) {
        Reference &one = references[r[0].text()];
        one.table = r[1].text();
        one.from << r[2].text();
        one.to << r[3].text();
    }
    for (const auto &[name, one] : references) {
        const QString last = one.from.last();
        if (!columns.contains(last)) continue;
        for (Row &r : rows) {
            Values named;
            for (const QString &f : one.from) if (r.names->contains(f)) named.push_back(r[at(r, f)]);
            if (named.size() == size_t(one.from.size()) && std::ranges::none_of(named, &Value::isNull) &&
                !other.row("select 1 from " + one.table + " where " + one.to.join(" = ? and ") + " = ?", named))
                put(r, last, {});
        }
    }
    return rows;
}
