// From the command line that the suite's main module writes to a user who may work, and back out:
//   marker  user  company  scrambled password  [root of the databases]
#pragma once
#include <QByteArray>
#include <QList>
#include <QString>
#include <array>
#include <optional>

struct Entry { QString user, password, company, root; };

std::optional<Entry> entryFrom(const QList<QByteArray> &arguments);       // none: the main module did not write them
bool logIn(const Entry &entry);                           // false: refused, and the user was told; errors pass through
void logOut();
int settingOr(int usual, const QString &module, const QString &property);   // says so when GENERAL holds no number
bool logInFrom(const QList<QByteArray> &arguments);       // the whole of it, with its messages; false: the program ends

using Keys = std::array<qint32, 3>;
QByteArray DescrambleText(const QByteArray &text, const Keys &keys);
