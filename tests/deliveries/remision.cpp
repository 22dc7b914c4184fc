// Delivery notes at the keyboard, and what stock, orders and books say afterwards.
#include "support/company.h"
#include "support/keyboard.h"

struct DeliveryNotes : Company {
    void SetUp() override { showDesk(); }
    void TearDown() override
    {
        closeForms();
        expectSound();
    }
    static Form &start(const char *nit = "900123456")
    {
        Form &f = open("Tfremision");
        type(nit); press("Return");
        return f;
    }
    static void line(const char *code, const char *quantity)              // and the cursor on to the next one
    {
        type(code); press("Return"); type(quantity); press("Down");
    }
    static void save()                                    // and no paper
    {
        InDialog print("Tfimprremision", [](Form &) { press("Esc"); });
        press("F2");
    }
    Row last() { return fdm.Quorvan.row("select first 1 * from REMISIONES_VENTA order by REVT_ID desc"); }
    Amount moved(const Value &note, const char *article = "%")
    {
        return value(
            "select sum(MVAR_CANT) from MOVIMIENTO_ARTICULO where MVAR_TIPODOC = 32 and MVAR_IDREF = ? and ARTI_COD like ? "
            "and MVAR_ANULADO = 'N'",
            {note, article})
            .amount();
    }
    static DataSet &lines(Form &f) { return grid(f, "CDetalle").data(); }
};

TEST_F(DeliveryNotes, GoodsLeaveAtTheirCostAndTheNextNoteStandsReady)
{
    enter("VENDEDOR1");
    Form &f = start("900234567");
    EXPECT_EQ(focus(), "REVT_NOMTERC");
    press("Return");
    EXPECT_EQ(focus(), "CDetalle");
    line("000002", "12");
    line("000029", "2");
    EXPECT_EQ(cell(f, "CDetalle", 1, "RVDE_LOTE"), "A-1001");
    save();
    const Row note = last();
    EXPECT_EQ(note["PREF_PRE"].text(), "RB");
    EXPECT_EQ(moved(note["REVT_ID"]), -14);
    EXPECT_EQ(moved(note["REVT_ID"], "000029"), -2);
    const Row voucher = fdm.Quorvan.row(
        "select sum(CODE_DEBITO), sum(CODE_CREDITO), count(distinct CUEN_COD) from COMPROBANTE_DETALLE "
        "join COMPROBANTE_ENCABEZADO using (ENCO_CONSEC) where ENCO_TIPOREF = 32 and ENCO_IDREF = ?",
        {note["REVT_ID"]});
    EXPECT_GT(voucher[0].amount(), 0);
    EXPECT_EQ(voucher[0].amount(), voucher[1].amount());
    EXPECT_EQ(voucher[0].amount(),
        value("select sum(-MVAR_CANT * MVAR_COSTO) from MOVIMIENTO_ARTICULO where MVAR_TIPODOC = 32 and MVAR_IDREF = ?",
            {note["REVT_ID"]})
            .amount()
            .rounded(2));
    EXPECT_TRUE(lines(f).isEmpty());
    EXPECT_EQ(focus(), "TERC_NIT");
}
