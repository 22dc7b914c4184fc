// Both books of an invoice, at the keyboard.
#pragma once
#include "services/dmcnt.h"
#include "services/posting.h"
#include "support/company.h"
#include "support/keyboard.h"
#include <QTabWidget>

struct BooksOfASale : Company {
    BooksOfASale()
    {
        emptyBooks();
        showDesk();
    }
    ~BooksOfASale() override { closeForms(); }
    void post() { contabilizar(31, sale, 1, QDate::currentDate()); }
    QString voucher()
    {
        return value(
            "select ENCO_CONSEC from COMPROBANTE_ENCABEZADO where ENCO_TIPOREF = 31 and ENCO_IDREF = ?", {sale})
            .text();
    }
    void at(Form &f, int row, const char *field, const char *text)        // types into this cell
    {
        GridView &g = grid(f, set);
        if (g.data().current() != row) g.data().moveTo(row);
        for (auto &c : g.columns()) if (c.field->name == field) g.go(*c.field);
        type(text);
        press("Return");
    }
    void showNiif(Form &f) { f.findChild<QTabWidget *>()->setCurrentIndex(1); set = "CNiif"; }
    int rowOf(Form &f, const char *account)
    {
        GridView &g = grid(f, set);
        for (int i = 0; i < g.data().count(); ++i) if (g.cell(i, 0) == account) return i;
        return -1;
    }
    const int sale = int(
        value("select min(FACT_ID) from FACTURAS where PREF_PRE = 'FB' and FACT_RTFTEMONTO > 0").integer());
    const char *set = "CLocal";                           // the book shown
};
