#include "replication.h"
#include "dm.h"
#include "installation.h"
#include "toolkit/messages.h"
#include "toolkit/secret.h"
#include <QFile>
#include <QTcpSocket>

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

// A server that is switched off would hold up every save for minutes.
static bool answers(const QString &database)
{
    const QString server = database.section(':', 0, 0);
    if (server.size() < 2 || server == database) return true;             // a file of this machine
    QTcpSocket s;
    s.connectToHost(server.section('/', 0, 0), server.contains('/') ? server.section('/', 1).toUShort() : 3050);
    return s.waitForConnected(4000);
}

bool replicate(const ReplicaTarget &to, char kind, const QString &key, const ReplicaCopy &copy, Covers covers)
{
    const Value id = fdm.Quorvan.execute("execute procedure CAMBIE_ID_REPLICART")[0][0];
    fdm.Quorvan.execute(
        "insert into REPLICA_ARTICULO_ESTADO (RPAE_ID, ARTI_COD, RPAE_CIA, RPAE_TIPO, RPAE_SERVIDOR) values (?, ?, ?, ?, ?)",
        {id, key, to.company, QString(QChar(kind)), to.server});
    if (covers != Covers::None)
        fdm.Quorvan.execute(
            QString("delete from REPLICA_ARTICULO_ESTADO where ARTI_COD = ? and RPAE_CIA = ? and RPAE_TIPO = ? "
                    "and RPAE_SERVIDOR = ? and RPAE_ID < ?") +
                (covers == Covers::Today ? " and RPAE_FECHA = current_date" : ""),
            {key, to.company, QString(QChar(kind)), to.server, id});
    const auto waits = [&](const QString &why) {
        fdm.Quorvan.execute(
            "update REPLICA_ARTICULO_ESTADO set RPAE_MOTIVO = ? where RPAE_ID = ?", {why.left(255), id});
    };
    Connection &other = fdm.ConReplica;
    struct Close { Connection &c; ~Close() { c.close(); } } close{other};
    other.close();
    try {
        if (!answers(to.database)) throw std::runtime_error("no answer");
        other.open({.path = to.database,
            .user = to.asUser ? fdm.usuario : setting("NOMBRE DE USUARIO PARA REPLICACION DE ARTICULOS"),
            .password = to.asUser ? fdm.clave_usuario : unlocked(setting(password), "REPLICA", keyFile()),
            .role = "PROGRAMA"});
    } catch (const std::exception &) {
        const QString why = "No se pudo entablar la conexión con " + to.name;
        waits(why);
        tell(why);
        return false;
    }
    const Busy busy("Actualizando información en la compañia " + to.name + " ...");
    if (!guarded([&] {
            try { Transaction all(other); copy(other); all.commit(); }
            catch (const std::exception &e) { waits(QString::fromUtf8(e.what())); throw; }
        }))
        return false;
    fdm.Quorvan.execute("delete from REPLICA_ARTICULO_ESTADO where RPAE_ID = ?", {id});
    return true;
}

void replicate(char kind, const QString &key, const ReplicaCopy &copy, Covers covers)
{
    for (const ReplicaTarget &t : replicaCompanies()) replicate(t, kind, key, copy, covers);
}

static QString valueOf(const Row &r, const QString &name) { return r[int(r.names->indexOf(name))].text(); }

// A row that belongs to another owner there isn't taken from it: the other database refuses to have it twice.
static void send(Connection &other,
    const QString &table,
    const QString &owner,
    const Rows &rows,
    Empty empty,
    const QMap<QString, Value> &instead)
{
    QStringList key = other.keyOf(table);
    if (!owner.isEmpty() && !key.contains(owner)) key << owner;
    for (const Row &r : rows) {
        QStringList names, marks;
        Values values, known;
        for (int i = 0; i < r.names->size(); ++i) {
            const QString &name = r.names->at(i);
            const Value v = instead.value(name, r[i]);
            if (v.isEmpty() && empty == Empty::Skipped && !key.contains(name)) continue;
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

void sendDetails(Connection &other, const QString &table, const QString &owner, const Value &of, const Rows &rows)
{
    const QStringList key = other.keyOf(table);
    for (const Row &there :
        other.select("select " + key.join(", ") + " from " + table + " where " + owner + " = ?", {of})) {
        const auto same = [&](const Row &here) {
            return std::all_of(
                key.begin(), key.end(), [&](const QString &k) { return valueOf(here, k) == valueOf(there, k); });
        };
        if (std::none_of(rows.begin(), rows.end(), same))
            other.execute("delete from " + table + " where " + key.join(" = ? and ") + " = ?", there.values);
    }
    send(other, table, owner, rows, Empty::Sent, {});
}
