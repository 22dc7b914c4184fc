// The entries that a document has just produced, to be corrected before they become its voucher.
#pragma once
#include "book.h"

class Tfcontabiliza : public Books {
public:
    Tfcontabiliza();
private:
    void save();
    void useTemplate();
    FIELDS(header, CNTB_ID, CNTB_FECHA, CNTB_TIPOCOMP, CNTB_PREFCNT, CNTB_NUMERO, CNTB_CONCEPTO, CNTB_REF)
    const int type_, id_;
    GridView *grid_ = nullptr;
};
