// The payment of an invoice that is stored already: the receipt of the sale once more, over what it still owes.
//   takePayment(FACT_ID, QDate::currentDate());
#pragma once
#include <QDate>

class Value;

// On that day, or today where it is closed. false: nothing was paid, as the user knows. What the database refuses leaves the receipt open.
bool takePayment(const Value &invoice, QDate date, const char *title = "Recibo de caja");
