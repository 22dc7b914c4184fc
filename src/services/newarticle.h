// A new article waits in the journal until it has arrived in another company: whatever has its code there before is another one.
#pragma once
#include "database/database.h"

extern const char *const newArticle;                      // how the journal marks it
bool isNewThere(Connection &here, const Connection &other, const QString &code);
// Which other article has its code there, as people are told; empty if none.
QString anotherThere(Connection &here, Connection &other, const QString &code, const QString &company);
