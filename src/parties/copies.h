// What the other companies get of a change in a customer, where the settings want it.
#pragma once
#include <QString>
class Connection;

void replicateCustomer(const QString &nit);               // the third party and its role as customer
// The same from one database to another, also without its seller and whatever else is unknown there.
void sendCustomer(Connection &here, Connection &other, const QString &nit);
