// What every test program shares: its main(), values that print themselves, and a fresh copy of a ready database.
#pragma once
#include "toolkit/dataset.h"
#include <QProcess>
#include <gtest/gtest.h>

QT_BEGIN_NAMESPACE
void PrintTo(const QString &s, std::ostream *o);
void PrintTo(QDate d, std::ostream *o);
QT_END_NAMESPACE
void PrintTo(Amount a, std::ostream *o);
void PrintTo(const Value &v, std::ostream *o);
void PrintTo(const Field &f, std::ostream *o);

QString source(const char *path);                         // a file of this project
QString scratch(const QString &name);                     // a path in this test program's own folder, removed at its end
QString copyOf(const QString &ready);                     // a fresh copy of a database file, in the scratch folder
// This test program once more, running one test that is disabled otherwise, which finds its task in the variable TILL.
std::unique_ptr<QProcess> another(const char *test, const QString &task);
void finish(const std::vector<std::unique_ptr<QProcess>> &all);          // each has done its work
// a fresh copy of the demonstration company, or of that in COMPANY: …/datos/001/quorvan.fdb
QString companyRoot();
QStringList unsound(Connection &db);                      // what company/invariants.sql finds
void expectSound(Connection &db);                         // nothing: the company's figures add up
