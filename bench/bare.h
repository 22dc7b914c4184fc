// What the bare client needs for the statements that a form has sent.
//   Statement::sent = [&](auto &sql, auto &values, bool writes) { all.push_back({sql, values, writes}); };
#pragma once
#include "database/database.h"
#include <QElapsedTimer>

inline double time(const std::function<void()> &what)     // milliseconds
{
    QElapsedTimer t;
    t.start();
    what();
    return double(t.nsecsElapsed()) / 1e6;
}

struct Sent { QString sql; Values values; bool writes; };

inline double sentBare(Connection &db, const std::vector<Sent> &all)
{
    return time([&] {
        std::unique_ptr<Transaction> writing;
        for (const Sent &s : all) {
            if (s.sql == "commit") { writing->commit(); writing.reset(); continue; }
            if (s.writes && !writing) writing = std::make_unique<Transaction>(db);
            Statement one(db, s.sql);
            one.run(s.values);
            while (one.next()) {}
        }
    });
}
