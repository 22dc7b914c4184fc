// The sales invoice at the keyboard.
#pragma once
#include "support/company.h"
#include "support/keyboard.h"

struct InvoiceEditor : Company {
    void SetUp() override { showDesk(); }
    void TearDown() override { closeForms(); }

    Form &start(const char *user = "VENDEDOR1")
    {
        enter(user);
        return open("Tffactventa");
    }
    static void save() { saveUnprinted("Tfimprfactura"); }
    // of the first invoice that a test sells, or of the nth after it
    QString number(int n = 0) const { return QString::number(next + n).rightJustified(8, '0'); }
    Row last() { return fdm.Quorvan.row("select first 1 * from FACTURAS order by FACT_ID desc"); }
    const int next = value("select PREF_ACTUAL from PREFIJOS where TIDO_COD = 31 and PREF_PRE = 'FB'").text().toInt();
};
