// Passwords in the database: plain, as other programs write them, or "cifrada:" and encrypted with the key file of this
// installation, any text that nobody can guess ("openssl rand -base64 32"). The owner (whose password it is, and for what)
// is part of the lock: the value opens nothing in another's row.
//
// One that is only compared may be stored as "pbkdf2:" SALT ":" HASH, from which nobody can read it. To make one:
//   salt=$(openssl rand -hex 8)
//   openssl kdf -keylen 32 -kdfopt digest:SHA256 -kdfopt iter:100000 -kdfopt hexsalt:$salt -kdfopt pass:… PBKDF2 | tr -d :
#pragma once
#include <QString>

QString locked(const QString &secret, const QString &owner, const QString &keyFile);
QString unlocked(const QString &stored, const QString &owner, const QString &keyFile);
// what is in the clear, as long as a column of 100 characters can hold the result
QString lockedOnce(const QString &stored, const QString &owner, const QString &keyFile);
bool isPassword(const QString &typed, const QString &stored);             // an empty stored one is nobody's
