// For tests that try things at random: SEED=7 tries others.
#pragma once
#include <QStringList>
#include <random>

inline int from(const char *variable, int otherwise)
{
    return qEnvironmentVariableIsSet(variable) ? qEnvironmentVariableIntValue(variable) : otherwise;
}

struct Chance {
    int any(int n) { return int(chance() % unsigned(n)); }
    bool often(int percent) { return any(100) < percent; }
    QString one(const QStringList &of) { return of[any(int(of.size()))]; }
    std::mt19937 chance{unsigned(from("SEED", 1))};
};
