// How names compare that people type, choose, filter or sort by: as in the database's searches, capitals and accents don't count,
// and ñ is a letter of its own. Keys, marks and settings compare exactly: with compare(), or == for texts.
//
//   if (plain(name).contains(plain(typed))) …
//   const qsizetype row = meant(offered, typed);
//   "select * from ACTIVOS_FIJOS where " + plainSql("ACFJ_DESC") + " like :TEXTO"
#pragma once
#include "value.h"
#include <QStringList>

QString plain(const QString &name);                       // equal for equal names
int compareNames(const Value &a, const Value &b);         // ñ after n; what is no text as compare() does
QString plainSql(const QString &column);

// The row that somebody means by a text: the one that reads so in any column or has this code, else the only one that begins so,
// else the only one that holds it. -1: there is none, or several.
enum PartOfName { Whole, Beginning, AnyPart };                 // typed, at least
qsizetype meant(const QList<QStringList> &rows, const QString &typed, PartOfName part = AnyPart, const QStringList &codes = {});
