// How every document becomes a voucher. Its interface says which accounts it touches; the database's procedure for that kind
// of document writes the entries of both books; and they become the voucher. Entries that the interface wants to be reviewed, or
// that are wrong, wait in the database, and the review opens once the document is stored.
//
//   const int interfaz = abre_interfaz(31, PREF_PRE.text(), true);        // before the document is stored
//   if (!interfaz) return;                                                // the user was told
//   Transaction save(fdm.Quorvan);
//   …
//   alongside([&] { contabilizar(31, int(FACT_ID.integer()), interfaz, FACT_FECHA.date()); });
//   save.commit();
//
// A new kind of document costs one procedure in the database (company/procedures/posting.sql tells how) and one row of the
// table in posting.cpp.
#pragma once
#include "database/value.h"

// 0: none, cancelled, or it was only to be checked. Those of a bank are kept by account.
int abre_interfaz(int type, const QString &prefix, bool ask, const Value &bankAccount = {});
// the only one, without asking; 0 where there is none, or a choice
int unica_interfaz(int type, const QString &prefix, const Value &bankAccount = {});
void contabilizar(int type, int id, int interfaz, QDate date);

// The F11 key of a document's form: its voucher, or the posting that is still missing.
void abrir_contabilidad(int type, int id, const QString &prefix, QDate date);

// The two halves of contabilizar(), for documents that are posted without a review.
// the key of the entries; 0: there is nothing to confirm
int contabilice(int type, int id, int interfaz, QDate date);
QString confirme_contabilizacion(int entries);            // what keeps them from becoming a voucher; empty: they have
