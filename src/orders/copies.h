// What the other companies get of a change in sales groups and projects.
#pragma once
#include <QString>

void replicateSalesGroups(const QString &current);        // all that changed today, with the lines of business in them
void replicateSalesProjects(const QString &group);        // the same, with their groups and lines
