// The import wizard: what comes in, from which file, and which column holds what. The three kinds of data, each a run over the file.
#pragma once
#include "importrun.h"

struct ImportChoice {                                     // from window to window
    int kind = 0;                                         // 0: prices, 1: sellers, 2: invoices
    QString prefix, path;                                 // prefix, point of sale and date where a record has none
    Value pointOfSale;
    QDate date;
    TextFile::Format format;
};

void importPrices(ImportRun &run, const ImportRun::File &file);
void importSellers(ImportRun &run, const ImportRun::File &file);
void importInvoices(ImportRun &run, const ImportRun::File &file, const ImportChoice &otherwise);
