#include "replication.h"
#include "dm.h"
#include "errors.h"
#include "installation.h"
#include "status.h"
#include "database/beside.h"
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

QString companyDatabase(const QString &server, const QString &company)
{
    return systemPath(server) + "/datos/" + company + "/quorvan.fdb";
}

// Settings and lists that were copied from another company may name this one.
bool isOwnDatabase(const QString &database) { return database == fdm.Quorvan.login().path; }

std::vector<ReplicaTarget> replicaCompanies()
{
    std::vector<ReplicaTarget> all;
    for (const Row &r : fdm.Quorvan.select("select * from REPLICA_COMPANIA order by RPCO_COD")) {
        const QString code = r["RPCO_COD"].text(), server = r["RPCO_SERVIDOR"].text();
        all.push_back({.company = code,
            .server = server,
            .name = r["RPCP_NOMBRE"].text(),
            .database = companyDatabase(server, code),
            .branch = int(r["SUCU_ID"].integer())});
    }
    std::erase_if(all, [](const ReplicaTarget &to) { return isOwnDatabase(to.database); });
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
static const int longestSilence = 30;                     // in the middle of a copy: longer than it waits there for somebody else

static bool answers(const QString &database)
{
    const QString server = database.section(':', 0, 0);
    if (server.size() < 2 || server == database) return true;             // a file of this machine
    QTcpSocket s;
    s.connectToHost(server.section('/', 0, 0), server.contains('/') ? server.section('/', 1).toUShort() : 3050);
    return s.waitForConnected(longestWait * 1000);
}

// ---- one copy

OwedCopy owe(const ReplicaTarget &to, ReplicaKind kind, const QString &key, ReplicaCopy copy, Covers covers)
{
    const Value id = fdm.Quorvan.execute("execute procedure OWE_COPY(?, ?, ?, ?, ?, ?)",
        {key, to.company, QString(QChar(kind.letter)), kind.table ? Value(kind.table) : Value(), to.server,
            covers == Covers::All ? "A" : covers == Covers::Today ? "T" : "N"})[0][0];
    return {id, to,
        {.path = to.database,
            .user = to.asUser ? fdm.usuario : setting("NOMBRE DE USUARIO PARA REPLICACION DE ARTICULOS"),
            .password = to.asUser ? fdm.clave_usuario : setting(password),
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
    QString away;                                         // why nobody was reached there
    std::exception_ptr refused;
    bool arrived() const { return away.isEmpty() && !refused; }
};

static QString unreachable(const ReplicaTarget &to) { return "No se pudo entablar la conexión con " + to.name; }
static QString told(const ReplicaTarget &to, const QString &why)
{
    return to.annuls.isEmpty() ? why : "La anulación de " + to.annuls + " no llegó a la otra compañía: " + why;
}

static void reach(Connection &other, const OwedCopy &c, const Login &login)
{
    if (other.isOpen() && other.login().path == c.login.path && other.login().user == c.login.user) return;
    if (!c.to.wanted && c.to.annuls.isEmpty() && silence.of(c.to.database)) throw std::runtime_error("no answer");
    QElapsedTimer time;
    time.start();
    try {
        if (!answers(c.to.database)) throw std::runtime_error("no answer");
        other.open(login);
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
    const auto isAway = [&](const QString &why) {
        waits(why);
        return Outcome{.away = why};
    };
    const auto refused = [&](const QString &why, Fault fault = Fault::Raised) {
        waits(why);
        return Outcome{.refused = std::make_exception_ptr(DatabaseError(told(c.to, why), fault))};
    };
    Login login = c.login;
    try { if (!c.to.asUser) login.password = unlocked(login.password, "REPLICA", keyFile()); }
    catch (const std::exception &e) { return isAway(QString::fromUtf8(e.what())); }
    try { reach(other, c, login); }
    catch (const std::exception &) { return isAway(unreachable(c.to)); }
    const auto send = [&] { Transaction all(other); c.copy(here, other); all.commit(); };
    try {
        try { send(); }
        catch (const DatabaseError &e) { if (e.fault != Fault::Duplicate) throw; send(); }      // another desk sent the same
    } catch (const DatabaseError &e) {
        if (e.isAway()) {
            other.close();
            silence.set(c.to.database, longestSilence * 1000);
            return isAway(unreachable(c.to));
        }
        const QString why = refusal(here, c.to, e);
        return refused(why, why == e.message ? e.fault : Fault::Raised);
    } catch (const std::exception &e) {
        return refused(QString::fromUtf8(e.what()));
    }
    here.execute("delete from REPLICA_ARTICULO_ESTADO where RPAE_ID = ?", {c.id});
    return {};
}

// ---- what is told of it

static QSet<QString> away;                                // as people were told

static void explain(const ReplicaTarget &to, const Outcome &o)
{
    if (o.away.isEmpty()) away.remove(to.database);
    else if (!away.contains(to.database) || !to.annuls.isEmpty()) { away << to.database; tell(told(to, o.away)); }
    if (o.refused) guarded([&] { std::rethrow_exception(o.refused); });
}

// ---- beside what is typed

static std::vector<std::function<void()>> news;
static int typing = 0;

// Nobody is interrupted in the middle of a word.
struct Keyboard : QObject {
    QDeadlineTimer rest;
    static Keyboard &all() { static Keyboard *const one = new Keyboard; return *one; }
    Keyboard() { qApp->installEventFilter(this); }
    bool eventFilter(QObject *, QEvent *e) override
    {
        if (e->type() == QEvent::KeyPress) rest.setRemainingTime(2000);
        return false;
    }
};

static void tellNews()
{
    for (const auto &tellIt : std::exchange(news, {})) tellIt();
}
static void tellSoon()
{
    if (news.empty() || typing) return;
    if (const qint64 soon = Keyboard::all().rest.remainingTime()) QTimer::singleShot(soon, qApp, tellSoon);
    else tellNews();
}
Undisturbed::Undisturbed() { ++typing; }
Undisturbed::~Undisturbed()
{
    --typing;
    if (!news.empty()) QTimer::singleShot(0, qApp, tellSoon);
}
void Undisturbed::pause() { tellNews(); }
bool Undisturbed::any() { return typing; }

void tellLater(const QString &text)
{
    QMetaObject::invokeMethod(qApp, [text] { news.push_back([text] { tell(text); }); tellSoon(); }, Qt::QueuedConnection);
}

// The way to one company. Each has its own, so that none waits for another.
struct Route {
    Beside line{fdm.Quorvan};
    ReplicaTarget to;
    int left = 0;                                         // copies under way
    struct There {
        Connection db;
        std::atomic<int> coming = 0;                      // while more is to be sent it stays open
        std::atomic<qint64> answered = now();
        static qint64 now() { return QDeadlineTimer::current().deadline(); }
        void alive() { answered = now(); }
        qint64 silent() const { return now() - answered; }
    };
    std::shared_ptr<There> there = std::make_shared<There>();
};
static std::map<QString, Route> routes;

// Who stops in the middle of a copy is hung up on.
static void watch()
{
    static bool watching = false;
    if (watching) return;
    for (auto &[database, route] : routes) {
        if (!route.left) continue;
        watching = true;
        if (route.there->silent() < longestSilence * 1000) continue;
        route.there->db.interrupt();
        news.push_back([to = route.to] { explain(to, {.away = unreachable(to)}); });
        tellSoon();
    }
    if (watching) QTimer::singleShot(5000, qApp, [] { watching = false; watch(); });
}

static void send(const ReplicaTarget &to, const std::vector<OwedCopy> &copies)
{
    Route &route = routes[to.database];
    route.to = to;
    if (!route.left) route.there->alive();
    route.left += int(copies.size());
    ++route.there->coming;
    if (to.wanted) {
        away.remove(to.database);
        StatusLine::say("Actualizando información en la compañia " + to.name + " ...");
    }
    const auto done = [&route, to, count = int(copies.size())] {
        route.left -= count;
        if (to.wanted) StatusLine::say({});
    };
    route.line.ask([=, there = route.there](Connection &here) {
        Statement::sent = [there](const QString &, const Values &, bool) { there->alive(); };
        std::vector<Outcome> outcomes;
        for (const OwedCopy &c : copies) outcomes.push_back(attempt(here, there->db, c));
        if (!--there->coming) there->db.close();
        return [=] {
            done();
            for (const Outcome &o : outcomes)
                if (!o.arrived() || away.contains(to.database)) news.push_back([=] { explain(to, o); });
            tellSoon();
        };
    }, [=, there = route.there](const QString &why) { --there->coming; done(); logError(why); });
}

void sendBeside(const std::vector<OwedCopy> &copies)
{
    if (copies.empty()) return;
    Keyboard::all();
    fdm.Quorvan.afterCommit([copies] {
        std::map<QString, std::vector<OwedCopy>> sorted;
        for (const OwedCopy &c : copies) sorted[c.to.database].push_back(c);
        for (const auto &[database, all] : sorted) send(all[0].to, all);
        watch();
    });
}

void replicate(const std::vector<ReplicaTarget> &to,
    ReplicaKind kind,
    const QString &key,
    const std::function<void(const ReplicaTarget &to, Connection &here, Connection &other)> &copy,
    Covers covers)
{
    if (to.empty()) return;
    std::vector<OwedCopy> owed;
    Transaction journal(fdm.Quorvan);
    for (const ReplicaTarget &t : to)
        owed.push_back(owe(t, kind, key, [copy, t](Connection &here, Connection &other) { copy(t, here, other); }, covers));
    sendBeside(owed);
    journal.commit();
}

void replicate(ReplicaKind kind, const QString &key, const ReplicaCopy &copy, Covers covers)
{
    replicate(replicaCompanies(), kind, key, [copy](const ReplicaTarget &, Connection &here, Connection &other) { copy(here, other); }, covers);
}

// Whoever keeps the others waiting doesn't keep the user.
void finishCopies(int seconds)
{
    const QDeadlineTimer end(seconds * 1000);
    QTimer wakes;
    wakes.start(100);
    const auto goesOn = [=](const auto &r) { return r.second.left && r.second.there->silent() < seconds * 500; };
    while (std::ranges::any_of(routes, goesOn) && !end.hasExpired())
        QCoreApplication::processEvents(QEventLoop::ExcludeUserInputEvents | QEventLoop::WaitForMoreEvents);
    routes.clear();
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
    std::vector<Connection::Change> changes;
    for (const Row &r : rows) {
        QStringList names, marks;
        Values values;
        for (int i = 0; i < r.names->size(); ++i) {
            const QString &name = r.names->at(i);
            const Value v = instead.value(name, r[i]);
            if (!exist.contains(name) || (v.isEmpty() && empty == Empty::Skipped && !key.contains(name))) continue;
            names << name;
            marks << "?";
            values.push_back(v);
        }
        const QString sql = "update or insert into %1 (%2) values (%3) matching (%4)";
        changes.push_back({table, sql.arg(table, names.join(", "), marks.join(", "), key.join(", ")), names, {}, values});
        if (changes.size() == 32 || &r == &rows.back()) other.executeAll(std::exchange(changes, {}));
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

// ---- what is known there

// A zone hangs on its district, which comes first.
static std::vector<Reference> references(
    Connection &other, const QString &table, const QStringList &columns, std::vector<Reference> sorted)
{
    std::map<QString, Reference> all;
    for (const Row &r : other.select(
             "select trim(C.RDB$CONSTRAINT_NAME), trim(P.RDB$RELATION_NAME), trim(S.RDB$FIELD_NAME), trim(T.RDB$FIELD_NAME) "
             "from RDB$RELATION_CONSTRAINTS C join RDB$REF_CONSTRAINTS R on R.RDB$CONSTRAINT_NAME = C.RDB$CONSTRAINT_NAME "
             "join RDB$RELATION_CONSTRAINTS P on P.RDB$CONSTRAINT_NAME = R.RDB$CONST_NAME_UQ "
             "join RDB$INDEX_SEGMENTS S on S.RDB$INDEX_NAME = C.RDB$INDEX_NAME "
             "join RDB$INDEX_SEGMENTS T on T.RDB$INDEX_NAME = P.RDB$INDEX_NAME and T.RDB$FIELD_POSITION = S.RDB$FIELD_POSITION "
             "where C.RDB$RELATION_NAME = ? and C.RDB$CONSTRAINT_TYPE = 'FOREIGN KEY' order by 1, S.RDB$FIELD_POSITION", {table})) {
        Reference &one = all[r[0].text()];
        one.table = r[1].text();
        one.from << r[2].text();
        one.to << r[3].text();
    }
    for (const auto &[name, one] : all) if (columns.contains(one.from.last())) sorted.push_back(one);
    std::ranges::stable_sort(sorted, {}, [](const Reference &r) { return r.from.size(); });
    return sorted;
}

static bool exists(Connection &other, const Reference &one, const Row &r)
{
    Values named;
    for (const QString &f : one.from) if (r.names->contains(f)) named.push_back(r[at(r, f)]);
    return named.size() != size_t(one.from.size()) || std::ranges::any_of(named, &Value::isNull) ||
           other.row("select 1 from " + one.table + " where " + one.to.join(" = ? and ") + " = ?", named);
}

Rows known(
    Connection &other, const QString &table, Rows rows, const QStringList &columns, const std::vector<Reference> &besides)
{
    const std::vector<Reference> all = references(other, table, columns, besides);
    const QStringList key = other.keyOf(table);
    for (Row &r : rows) {
        Values own;
        for (const QString &k : key) own.push_back(r[at(r, k)]);
        const auto there = [&] { return other.row("select * from " + table + " where " + key.join(" = ? and ") + " = ?", own); };
        std::vector<std::function<void()>> questions{there};
        for (const Reference &one : all) questions.push_back([&] { exists(other, one, r); });
        const Together ahead(other, questions);
        const Row has = there();
        QStringList kept;
        for (const Reference &one : all) {
            const QString last = one.from.last();
            const auto stays = [&](const QString &f) { return kept.contains(f); };
            if (std::ranges::none_of(one.from, stays) && exists(other, one, r)) continue;
            const auto same = [&](const QString &f) { return r[at(r, f)] == has[at(has, f)]; };
            const bool fits = has && std::all_of(one.from.begin(), one.from.end() - 1, same);    // his zone there is one of that district
            put(r, last, fits ? has[at(has, last)] : Value());
            kept << last;
        }
    }
    return rows;
}
