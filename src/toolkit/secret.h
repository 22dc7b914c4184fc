// Passwords in the database: plain, as other programs write them, or "cifrada:" and encrypted with the key file of this
// installation, any text that nobody can guess ("openssl rand -base64 32"). The owner (whose password it is, and for what)
// is part of the lock: the value opens nothing in another's row.
#pragma once
#include <QString>

QString locked(const QString &secret, const QString &owner, const QString &keyFile);
QString unlocked(const QString &stored, const QString &owner, const QString &keyFile);
