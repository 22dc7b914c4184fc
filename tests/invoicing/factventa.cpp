// The sales invoice at the keyboard, and what the books say afterwards.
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
    static void line(const char *code, const char *quantity)              // and the cursor on to the next one
    {
        type(code); press("Return"); press("Return"); type(quantity); press("Down");
    }
    Row last() { return fdm.Quorvan.row("select first 1 * from FACTURAS order by FACT_ID desc"); }
};

TEST_F(InvoiceEditor, StoresACreditInvoiceAndStartsTheNext)
{
    Form &f = start();
    EXPECT_EQ(focus(), "TERC_NIT") << "the number is given";
    type("900234567"); press("Return");
    EXPECT_EQ(focus(), "CDetalle");
    line("000002", "12");
    line("000008", "5");
    EXPECT_EQ(cell(f, "CDetalle", 0, "FADE_PRUNIT"), "4,480.00");
    EXPECT_EQ(cell(f, "CDetalle", 1, "FADE_TOTAL"), "26,085.15");
    press("F2");

    const Row stored = last();
    EXPECT_EQ(stored["FACT_NUMERO"].text(), "00000165");
    EXPECT_EQ(stored["FACT_TOTAL"].amount(), 78770);
    EXPECT_EQ(stored["FACT_VENCE"].date(), QDate::currentDate().addDays(45));
    const Value id = stored["FACT_ID"];
    EXPECT_EQ(value("select sum(MVAR_CANT) from MOVIMIENTO_ARTICULO where MVAR_TIPODOC = 31 and MVAR_IDREF = ?", {id}).amount(), -17);
    EXPECT_EQ(value("select MVCL_VALOR from MOVIMIENTO_CLIENTES where MVCL_TIPOREF = 31 and MVCL_IDREF = ?", {id}).amount(), 78770);
    EXPECT_EQ(value("select sum(CODE_DEBITO - CODE_CREDITO) from COMPROBANTE_DETALLE join COMPROBANTE_ENCABEZADO using (ENCO_CONSEC) "
                    "where ENCO_TIPOREF = 31 and ENCO_IDREF = ?", {id}).amount(), 0);

    EXPECT_EQ(Form::find("Tffactventa"), &f) << "the next invoice stands ready";
    EXPECT_EQ(focus(), "TERC_NIT");
    EXPECT_TRUE(grid(f, "CDetalle").data().isEmpty());
    type("900456789"); press("Return");
    line("000001", "1");
    press("F2");
    EXPECT_EQ(last()["FACT_NUMERO"].text(), "00000166");
}

TEST_F(InvoiceEditor, TakesTheMoneyOfACashSale)
{
    Form &f = start("CAJERO");
    type("222222222222"); press("Return");
    EXPECT_EQ(focus(), "FACT_NOMTERC") << "whoever has no record says his name";
    type("Ana Pérez"); press("Return");
    line("000002", "2");
    picture(f, "/tmp/inv3.png");
    press("F2");
    const Row stored = last();
    EXPECT_EQ(stored["FACT_NOMTERC"].text(), "Ana Pérez");
    EXPECT_EQ(stored["FACT_TOTAL"].amount(), 9900);
    EXPECT_EQ(stored["FACT_RECIBIDO"].amount(), 9900);
    const Row receipt = fdm.Quorvan.row("select * from RECIBOS_CAJA join RECIBOS_CAJA_PAGO using (RECA_ID) join RECIBOS_CAJA_DETALLE using (RECA_ID) "
                                        "where RCDE_TIPODOC = 31 and RCDE_IDDOC = ?", {stored["FACT_ID"]});
    EXPECT_EQ(receipt["PREF_PRE"].text(), "JC");
    EXPECT_EQ(receipt["RECA_CONC"].text(), "Ab. factura FC" + stored["FACT_NUMERO"].text());
    EXPECT_EQ(receipt["RCPA_MONTO"].amount(), 9900);
    EXPECT_EQ(receipt["CAJA_ID"].integer(), 2);
    EXPECT_EQ(value("select sum(MVCL_VALOR) from MOVIMIENTO_CLIENTES where MVCL_TIPODOC = 31 and MVCL_IDDOC = ?", {stored["FACT_ID"]}).amount(), 0);
}
