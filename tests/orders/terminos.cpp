// The short lists that quotations and orders name: terms of payment, delivery and trade, and kinds of contact.
#include "support/clerk.h"
#include <QTabWidget>

struct Terms : Clerk {
    static void conditions(QWidget &f) { f.findChild<QTabWidget *>()->setCurrentIndex(1); }
};

TEST_F(Terms, AreKeptInTheirLists)
{
    const struct { const char *form; std::vector<const char *> row; const char *stored; } lists[] = {
        {"Tftermpago", {"90", "A 90 días", "Con pagaré"}, "select TEPA_NOM || TEPA_OBS from TERMINOS_PAGO where TEPA_ID = 90"},
        {"Tftermentrega", {"90", "En obra", "Con grúa"}, "select TEEN_NOM || TEEN_OBS from TERMINOS_ENTREGA where TEEN_ID = 90"},
        {"Tftipocontacto", {"90", "Feria"}, "select CRTC_NOMBRE from CRM_TIPOCONTACTO where CRTC_ID = 90"},
        {"TFtermcomint", {"90", "Ex fábrica", "Recoge"},
            "select TERM_NOM || TERM_DESC from TERMINOS_COMERCIO_INT where TERM_COD = '90'"},
    };
    for (const auto &l : lists) {
        open(l.form);
        press("Insert");
        QString typed;
        for (const char *cell : l.row) {
            type(cell); press("Return");
            if (cell != l.row.front()) typed += cell;
        }
        press("F2");
        EXPECT_EQ(value(l.stored).text(), typed) << l.form;
    }
}

TEST_F(Terms, TwoNewTermsOfPaymentLeaveTheFirstOneAsItWas)
{
    open("Tftermpago");
    press("Insert");
    fill({"90", "A 90 días", "", "120", "A 120 días"});
    press("F2");
    EXPECT_EQ(value("select TEPA_NOM from TERMINOS_PAGO where TEPA_ID = 1"), "Contado");
}

TEST_F(Terms, ANewKindOfContactCanBeChosenAtOnce)
{
    Form &f = start(Cotizacion);
    conditions(f);
    go(f, "COTI_CONTACTO");
    press("Alt+Down");                                    // its list
    press("Insert");
    fill({"90", "Feria"});
    press("F2");
    ::enter(f, "COTI_CONTACTO", "Feria");
    EXPECT_EQ(field(f, "COTI_CONTACTO"), 90);
}

// Documents keep its code as a number.
TEST_F(Terms, ATermOfTradeIsPrintedAsItWasChosen)
{
    for (const char *code : {"FOB", "05"}) {
        SCOPED_TRACE(code);
        open("TFtermcomint");
        press("Insert");
        fill({code, "Puesta en obra"});
        press("F2");
        leave();
        if (value("select count(*) from TERMINOS_COMERCIO_INT where TERM_COD = ?", {code}).integer() == 0) continue;     // refused
        Form &f = start(Cotizacion);
        line("000002", "5");
        conditions(f);
        ::enter(f, "COTI_TIPOENTREGA", "Puesta en obra");
        const Row made = store(Cotizacion);
        EXPECT_EQ(value("select first 1 TIPOENTREGA from IMPR_COTIZACION(?, 'N')", {made["ID"]}), "Puesta en obra");
    }
}
