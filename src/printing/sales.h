// How the sales documents print.
#pragma once
#include "document.h"

const PrintedDocument &invoicePrint();
const PrintedDocument &certificatePrint();                // of the withholding on an invoice
const PrintedDocument &ballotPrint();                     // of a raffle, given with an invoice
