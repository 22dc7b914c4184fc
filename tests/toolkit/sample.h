// A small company of its own, so that the toolkit is tested without the program's rules.
#pragma once
#include "support/support.h"
#include "toolkit/dataset.h"

struct Sample : testing::Test {
    Connection db;
    QStringList errors;                                   // what the central error handler was given
    void SetUp() override;
    void TearDown() override;
    QString list(const char *sql) { return db.value(QString("select list(X) from (select %1)").arg(sql)).text(); }
};
