// What the other companies get of a change in a customer, where the settings want it.
#pragma once
#include <QString>
class Connection;

void replicateCustomer(const QString &nit);               // the third party and its role as customer
// Who isn't a customer there becomes one; what that company knows of him already, such as a supplier, stays.
void bringCustomer(Connection &here, Connection &other, const QString &nit);
