// What the other companies get of changes in prices; nothing when they aren't to get it at once. A change of a whole list or a
// revision is one of its own: where it failed, its row stays in the journal whatever comes later.
#pragma once
#include "shell/replication.h"

// Done once more in each of them, by the user himself, who works in the list `current`. The form may be closed by then.
void repeatListChange(const QString &current, const std::function<void(Connection &other)> &change);
void replicateLists(const QString &current);              // all lists without their prices, also where copies wait otherwise
void replicateRecalculation(const QString &current);      // the prices of one family

struct NewPrice { QString article; int list; Value price; };
// Only where `list` belongs, if there is one.
void replicatePrices(const std::vector<NewPrice> &prices, std::optional<int> list = {}, bool wanted = false);
