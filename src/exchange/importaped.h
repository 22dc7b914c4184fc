// Orders of the web shop. One file has their headers, another their lines: an order waits until its lines come, today or later.
#pragma once
#include "importedsale.h"
#include "sales/entry.h"

class OrderImport {
public:
    OrderImport(ImportRun &run, const QString &prefix, const Value &pointOfSale);
    void headers(const ImportRun::File &file);
    void lines(const ImportRun::File &file);
private:
    void header(const Record &r);
    void fill(const Record &r);
    void complete(const ImportRun::Records &lines);
    void line(const Record &r);
    ImportRun &run;
    const QString prefix_;                                // where a header has none
    const Value point_;
    const int validity_;
    std::map<QString, QSet<QString>> prefixes_;           // of the numbers whose headers came in this run
    ImportedSale s;
    ArticleEntry entry{s};
};
