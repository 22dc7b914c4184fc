// Sales documents stored as the editors do it: the header first, then its lines. The articles are this test's own:
// A and B are kept in warehouse 01, L there by lots, S is a service, K a kit of two A, a box of twelve B and an L.
#pragma once
#include "support/support.h"

struct Sales : testing::Test {
    struct Line { QString article; Amount quantity; int factor = 1; QString lot; };
    Sales();
    // extra: further columns of the header, "FACT_TOTAL = 100, FACT_VENCE = '2030-01-31'"
    static void store(Connection &c, int type, int id, const std::vector<Line> &lines, const QString &extra = {});
    void store(int type, int id, const std::vector<Line> &lines, const QString &extra = {})
    {
        store(db, type, id, lines, extra);
    }
    int take(int type, int from, int id);                 // lists what the document still holds, for one of this type
    Amount held(int type, int from, int id);              // …the whole quantity
    static void annul(Connection &c, int type, int id);
    void annul(int type, int id) { annul(db, type, id); }
    Amount stock(const QString &article);
    Amount owed(int id)
    {
        return db.value("select SALDO from SALDO_DOC_CARTERA(31, ?, date '9999-12-31', 0)", {id}).amount();
    }
    QString text(const QString &sql, const Values &values = {}) { return db.value(sql, values).text(); }

    const QString path = companyRoot() + "/datos/001/quorvan.fdb";
    Connection db{Login{path}};
};
QString refusal(const std::function<void()> &work);       // the database's own message; empty when it went through
