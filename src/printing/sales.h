// How the sales documents print.
#pragma once
#include "document.h"

const PrintedDocument &invoicePrint();
const PrintedDocument &invoicesPrint();                   // many at once, each on a layout of one page
const PrintedDocument &orderPrint();
const PrintedDocument &quotationPrint();
const PrintedDocument &deliveryPrint();
const PrintedDocument &returnPrint();
const PrintedDocument &certificatePrint();                // of the withholding on an invoice
const PrintedDocument &ballotPrint();                     // of a raffle, given with an invoice
const PrintedDocument &voucherPrint();                    // that an invoice or a return gives for a later purchase

// What other documents of customers and suppliers begin with; amount is money or number.
//   .lines = salesLines(money).without({"LOTE"}).with({{"MARCA NOMBRE", text("NOMMARC")}}),
const PrintItems &salesItems();
PrintItems salesLines(PrintSource amount(Term));
