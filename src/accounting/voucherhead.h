// The head of a voucher that assets get: type, prefix, number, and the day in the period that the accountant works in.
//
//   VoucherHead head{CBaja, "DEPR_FECHA"};
//   content(Column(head.box(), Edit(DEPR_CONC, "Concepto:"), …));
//   head.store("execute procedure POST_DEPRECIATION(?)", {&DEPR_ID});         // the row and its voucher, or neither
#pragma once
#include "toolkit/dataset.h"

class QWidget;

class VoucherHead {
public:
    VoucherHead(DataSet &of, const char *date);           // of: the row that the voucher is for, not there yet
    QWidget &box();
    void store(const QString &posting, const std::vector<const Field *> &values);
    Field &TICO_COD, &PRCO_PREF, &ENCO_NUMERO, &FECHA;
private:
    void usualType();
    void chooseType();
    void number();
    DataSet &of_, CTipos{"CTipos"}, CPrefijos{"CPrefijos"}, periodo{"periodo"};
    Field &DIA = periodo.memory("DIA", Kind::Integer), &ANO = periodo.memory("ANO", Kind::Text, 4),
          &MES = periodo.memory("MES", Kind::Text, 12);
};
