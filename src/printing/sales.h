// How the sales documents print.
#pragma once
#include "document.h"

const PrintedDocument &invoicePrint();
const PrintedDocument &certificatePrint();                // of the withholding on an invoice
const PrintedDocument &ballotPrint();                     // of a raffle, given with an invoice
const PrintedDocument &voucherPrint();                    // that an invoice or a return gives for a later purchase
