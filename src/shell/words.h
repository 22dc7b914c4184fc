// An amount in words, as cheques and invoices say it.
#pragma once
#include "database/amount.h"

struct CurrencyWords { QString currency, fraction, ending; };             // "PESOS", "CENTAVOS", "M/CTE"
QString amountInWords(Amount amount, const CurrencyWords &names);         // empty for nothing and less
