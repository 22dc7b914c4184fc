// Copies of what was just saved to the databases of other companies. Each leaves a row in the journal before it is tried, which
// goes when the copy went through: what stays there is still to be sent. Call this when the save itself is stored for good.
//
//   replicate('M', MARC_COD.text(), [&](Connection &other) {
//       sendRows(other, "MARCAS", fdm.Quorvan.select("select MARC_COD, MARC_NOM from MARCAS where MARC_COD = ?", {code}));
//   });
//
// One transaction for each company: a copy arrives whole or not at all. Whatever fails is told, and the next company has its turn.
#pragma once
#include "database/database.h"
#include <QMap>

struct ReplicaTarget {
    QString company, server;                              // as the journal has them; "INV" is the stock company
    QString name;                                         // as people read it
    QString database;
    int branch = 0;                                       // 0: all
    bool asUser = false;                                  // who is logged in here does it there, too
};
using ReplicaCopy = std::function<void(Connection &other)>;

std::vector<ReplicaTarget> replicaCompanies();            // that receive master data
bool replicatesArticles();                                // articles and what belongs to them go out at once
// Which earlier rows of its key a copy stands for: all when it brings the present state, today's when what changed today; none when
// it repeats a change, such as one of a whole price list.
enum class Covers { All, Today, None };
// false: it stays in the journal, which says why
bool replicate(
    const ReplicaTarget &to, char kind, const QString &key, const ReplicaCopy &copy, Covers covers = Covers::All);
// to all replicaCompanies()
void replicate(char kind, const QString &key, const ReplicaCopy &copy, Covers covers = Covers::All);

// Changes or adds these rows there, by their key; columns that aren't among them keep what they have.
enum class Empty { Sent, Skipped };                       // Skipped: an empty value leaves what is there
void sendRows(Connection &other,
    const QString &table,
    const Rows &rows,
    Empty empty = Empty::Sent,
    const QMap<QString, Value> &instead = {});
// The same with all rows that belong to one: what it has there besides goes.
void sendDetails(Connection &other, const QString &table, const QString &owner, const Value &of, const Rows &rows);
