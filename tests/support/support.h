// What every test program shares: its main(), values that print themselves, and a fresh copy of a ready database.
#pragma once
#include "toolkit/dataset.h"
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
QString companyRoot();                                    // a fresh copy of the demonstration company: …/datos/001/quorvan.fdb
