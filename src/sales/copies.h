// Copies of stored sales documents in the databases of other companies: what they moved goes to the company that keeps the stock,
// as an exit or an entry, and invoices go whole to those that REPLICA_VENTAS names for them. A document moves its goods there once,
// however often and from where it is sent, and only what had left there comes back there.
#pragma once
#include "shell/replication.h"

// What a document owes to other companies, noted in the journal: call this within the transaction that stores it.
bool owesCopies(int type);                                // 31 invoice, 32 delivery note, 33 return: whether it may owe any
std::vector<OwedCopy> owedCopies(int type, int id);

// Because somebody wants it, or with the transaction that annuls the document.
bool copiesStock();                                       // as configured
void copyStock(int type, int id);
void annulStockCopy(int type, int id);
bool copiesInvoices();                                    // to any company
void copyInvoice(int id);
