// What the other companies get of a change in a customer, where the settings want it.
#pragma once
#include <QString>

void replicateCustomer(const QString &nit);               // the third party and its role as customer
