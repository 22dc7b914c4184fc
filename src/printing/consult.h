// Any document, from wherever its type and key are known: in the consultation that it has, or else as the pages that its
// print form prints.
//   Grid(…).chosen([this] { consult(MVAR_TIPODOC, MVAR_IDREF); })
#pragma once
#include "toolkit/dataset.h"

bool canConsult(int type);
void consult(int type, const QString &id);                // others open nothing
inline void consult(const Field &type, const Field &id) { consult(int(type.integer()), id.text()); }
