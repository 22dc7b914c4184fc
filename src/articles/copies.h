// What the other companies get of a change in articles; nothing when they aren't to get it at once.
#pragma once
#include <QString>

// with its units, barcodes, equivalents, prices, composition and accounts
// anyway: also where the settings leave it for later; isNew: it takes no other one's place
void replicateArticle(const QString &code, bool anyway = false, bool isNew = false);
// A form beside the article's own has stored something of it. Where its own form shows it, it goes out with the next save there.
void articleChanged(const QString &code);
void replicateDeletion(const QString &code);
void replicateFamilies(const QString &current);           // all, with their groups and subgroups
void replicateBrands(const QString &current);             // all brands and sub-brands that changed today
