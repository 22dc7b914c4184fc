// Quotations, orders and their lists, held against what was asked for.
#include "support/clerk.h"
#include <QPushButton>
#include <QTabWidget>

struct Asked : Clerk {
    static void conditions(QWidget &f) { f.findChild<QTabWidget *>()->setCurrentIndex(1); }
};

// Insert begins a row above the others; whoever types on after its last column means another new one.
TEST_F(Asked, WhoAddsALineAndTypesOnChangesNoOtherLine)
{
    Form &f = start(Pedido);
    line("000002", "5");
    GridView &g = grid(f, "CDetalle");
    press("Up"); press("Insert");
    fill({"000012", "1"});
    for (int i = 0; i < 12 && g.data()["ARTI_COD"].text() == "000012"; ++i) press("Return");
    line("000020", "2");
    EXPECT_EQ(g.data().count(), 3);
    EXPECT_TRUE(g.data().locate(g.data()["ARTI_COD"], "000002"));
}

TEST_F(Asked, TwoNewTermsOfPaymentLeaveTheFirstOneAsItWas)
{
    open("Tftermpago");
    press("Insert");
    fill({"90", "A 90 días", "", "120", "A 120 días"});
    press("F2");
    EXPECT_EQ(value("select TEPA_NOM from TERMINOS_PAGO where TEPA_ID = 1"), "Contado");
}

TEST_F(Asked, TheLinesOfANewSalesGroupAreItsOwn)
{
    Form &f = open("Tfgrupvtas");
    press("Insert");
    fill({"NUEVO", "Grupo nuevo"});
    go(f, "CLineas");
    press("Insert");
    fill({"L1", "Línea nueva"});
    press("F2");
    EXPECT_EQ(value("select GRVT_ID from LINEAS_VENTAS where LNVT_ID = 'L1'"), "NUEVO");
}

TEST_F(Asked, QuotationsOrdersAndNotesHaveAReference)
{
    set("FACTURACION", "DOCUMENTOS", "PREGUNTAR CENTRO DE COSTOS EN DOCUMENTOS DE VENTAS", "NO");
    EXPECT_TRUE(field(open("Tfcotizacion"), "COTI_REFERENCIA").visible);
    EXPECT_TRUE(field(open("Tfpedido"), "PEDI_REFERENCIA").visible);
    EXPECT_TRUE(field(open("Tfremision"), "REVT_REFERENCIA").visible);
}

TEST_F(Asked, ANewKindOfContactCanBeChosenAtOnce)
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
TEST_F(Asked, ATermOfTradeIsPrintedAsItWasChosen)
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

TEST_F(Asked, ALineCanBeDeletedByTheMouse)
{
    const auto deletes = [](QWidget &f) {
        return std::ranges::any_of(f.findChildren<QPushButton *>(), [](auto *b) { return b->toolTip() == "Eliminar"; });
    };
    EXPECT_TRUE(deletes(open("Tfcotizacion")));
    EXPECT_TRUE(deletes(open("Tfpedido")));
}
