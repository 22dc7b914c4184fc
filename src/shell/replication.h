// Copies of what was just saved to the databases of other companies. Each has a row in the journal before it is tried, which goes
// when the copy went through: what stays there is still to be sent. Call this when the save itself is stored for good.
//
//   replicate('M', MARC_COD.text(), [&](Connection &other) {
//       sendRows(other, "MARCAS", fdm.Quorvan.select("select MARC_COD, MARC_NOM from MARCAS where MARC_COD = ?", {code}));
//   });
//
// One transaction for each company: a copy arrives whole or not at all. Whatever fails is told, and the next company has its turn.
// Who is away is told once, until he answers again.
//
// A sale doesn't wait for them. Its rows in the journal are stored with it, and its copies go out beside what is being typed:
//   owed.push_back(owe(company, 'F', number, [id](Connection &here, Connection &other) { … }));      // within the transaction
//   sendBeside(std::move(owed));                                                                     // when it is stored
#pragma once
#include "database/database.h"
#include <QMap>

struct ReplicaTarget {
    QString company, server;                              // as the journal has them; "INV" is the stock company
    QString name;                                         // as people read it
    QString database;
    int branch = 0;                                       // 0: all
    bool asUser = false;                                  // who is logged in here does it there, too
    bool wanted = false;                                  // somebody waits for just this: it is tried and told whatever was before
};
using ReplicaCopy = std::function<void(Connection &other)>;

std::vector<ReplicaTarget> replicaCompanies();            // that receive master data
bool replicatesArticles();                                // articles and what belongs to them go out at once
// Which earlier rows of its key a copy stands for: all when it brings the present state, today's when what changed today; none when
// it repeats a change, such as one of a whole price list.
enum class Covers { All, Today, None };
struct ReplicaKind {                                      // in the journal; table: where two kinds of data have one letter
    char letter;
    const char *table = nullptr;
};
// to all replicaCompanies()
void replicate(ReplicaKind kind, const QString &key, const ReplicaCopy &copy, Covers covers = Covers::All);
void replicate(const std::vector<ReplicaTarget> &to,
    ReplicaKind kind,
    const QString &key,
    const std::function<void(const ReplicaTarget &to, Connection &other)> &copy,
    Covers covers = Covers::All);

// here: this company's database, on whatever connection it has there. Beside what is typed it is no other than these two.
struct OwedCopy {
    Value id;                                             // its row in the journal
    ReplicaTarget to;
    Login login;
    std::function<void(Connection &here, Connection &other)> copy;
};
OwedCopy owe(const ReplicaTarget &to,
    ReplicaKind kind,
    const QString &key,
    std::function<void(Connection &here, Connection &other)> copy,
    Covers covers = Covers::All);
bool sendNow(const OwedCopy &copy);                       // false: it stays in the journal, which says why
void sendBeside(std::vector<OwedCopy> copies);
void finishCopies(int seconds);                           // those that don't make it stay in the journal

// While one lives, somebody is typing what no message may interrupt. What became of the copies is told when he says so, or leaves.
class Undisturbed {
public:
    Undisturbed();
    ~Undisturbed();
    Undisturbed(const Undisturbed &) = delete;
    static void pause();
};

// Changes or adds these rows there, by their key; columns that aren't among them keep what they have, and those that don't exist
// there are left out.
enum class Empty { Sent, Skipped };                       // Skipped: an empty value leaves what is there
void sendRows(Connection &other,
    const QString &table,
    const Rows &rows,
    Empty empty = Empty::Sent,
    const QMap<QString, Value> &instead = {});
// The same with all rows that belong to one: what it has there besides goes, unless it is `theirs`.
void sendDetails(Connection &other,
    const QString &table,
    const QString &owner,
    const Value &of,
    const Rows &rows,
    const std::function<bool(const Row &key)> &theirs = {});
// Without what they name in these columns and nobody knows there.
Rows known(Connection &other, const QString &table, Rows rows, const QStringList &columns);
void put(Row &r, const QString &column, const Value &value);
