// The entries that a document has just produced, to be corrected before they become its voucher.
#pragma once
#include "book.h"
#include "toolkit/form.h"

class Tfcontabiliza : public Form {
public:
    Tfcontabiliza();
private:
    void save();
    void useTemplate();
    Book &shown();
    Book &hidden() { return &shown() == &local ? niif : local; }
    DataSet CContab{"CContab"};
    FIELDS(CContab, CNTB_ID, CNTB_FECHA, CNTB_TIPOCOMP, CNTB_PREFCNT, CNTB_NUMERO, CNTB_CONCEPTO, CNTB_REF)
    Book local, niif;
    const int type_, id_;
    class QTabWidget *tabs_ = nullptr;
    GridView *grid_ = nullptr;
};
