// Copies of what was just saved to the databases of other companies. Each has a row in the journal before it is tried, which goes
// when the copy went through: what stays there is still to be sent.
//
//   replicate('M', MARC_COD.text(), [code = MARC_COD.value()](Connection &here, Connection &other) {
//       sendRows(other, "MARCAS", here.select("select MARC_COD, MARC_NOM from MARCAS where MARC_COD = ?", {code}));
//   });
//
// Nobody waits for them: they go out beside what is being typed, each company's one after the other, and none waits for another
// company's. A copy knows no form and no data module, only the two databases and what it took along. One transaction for each: it
// arrives whole or not at all. Whatever failed is told when nobody types; who is away is told once, until he answers again.
//
// A document's rows in the journal are stored with it:
//   owed.push_back(owe(company, 'F', number, [id](Connection &here, Connection &other) { … }));      // within the transaction
//   sendBeside(std::move(owed));                                                                     // there, or when it is stored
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
    QString annuls = {};                                  // so is this document's annulment: its goods are gone there until it arrives
};
// here: this company's database, on whatever connection the copy has there
using ReplicaCopy = std::function<void(Connection &here, Connection &other)>;

QString companyDatabase(const QString &server, const QString &company);
bool isOwnDatabase(const QString &database);              // what is here already isn't copied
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
    const std::function<void(const ReplicaTarget &to, Connection &here, Connection &other)> &copy,
    Covers covers = Covers::All);

struct OwedCopy {
    Value id;                                             // its row in the journal
    ReplicaTarget to;
    Login login;                                          // of another user with the password as it is stored
    ReplicaCopy copy;
};
OwedCopy owe(const ReplicaTarget &to, ReplicaKind kind, const QString &key, ReplicaCopy copy, Covers covers = Covers::All);
void sendBeside(const std::vector<OwedCopy> &copies);     // once all is stored, where a transaction is open
void tellLater(const QString &text);                      // by a copy, from wherever it runs
void finishCopies(int seconds);                           // those that don't make it stay in the journal

// While one lives, somebody is typing what no message may interrupt. What became of the copies is told when he says so, or leaves.
class Undisturbed {
public:
    Undisturbed();
    ~Undisturbed();
    Undisturbed(const Undisturbed &) = delete;
    static void pause();
    static bool any();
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
// What they name in these columns and nobody knows there isn't sent: who is there already keeps what he has.
struct Reference { QString table; QStringList from, to; };
Rows known(Connection &other,
    const QString &table,
    Rows rows,
    const QStringList &columns,
    const std::vector<Reference> &besides = {});          // where no foreign key says so
void put(Row &r, const QString &column, const Value &value);
