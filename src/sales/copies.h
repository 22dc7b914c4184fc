// Copies of stored sales documents in the databases of other companies: what they moved goes to the company that keeps the stock,
// as an exit or an entry, and invoices go whole to those that REPLICA_VENTAS names for them. Call these when the document itself
// is stored for good; what can't be sent stays in the journal, see shell/replication.h, and the answer is false. Twice is as good as once.
#pragma once

bool copiesStock();                                       // as configured
bool copiesStock(int type);                               // by itself, when a document of this type is stored
bool copyStock(int type, int id);                         // 31 invoice, 32 delivery note, 33 return
void annulStockCopy(int type, int id);

bool copiesInvoices();                                    // to any company
bool copyInvoice(int id);
