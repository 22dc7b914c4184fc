// Orders and returns at the keyboard, on the frame that the invoice stands on.
#include "deliveries/devolucion.h"
#include "support/company.h"
#include "support/keyboard.h"

FORM(Tfdevolucion)

struct SalesEditors : Company {
    void SetUp() override { showDesk(); }
    void TearDown() override { closeForms(); }
    static void line(const char *code, const char *quantity)              // and the cursor on to the next one
    {
        type(code); press("Return"); type(quantity); press("Down");
    }
    Row last(const char *table, const char *key)
    {
        return fdm.Quorvan.row(QString("select first 1 * from %1 order by %2 desc").arg(table, key));
    }
};

TEST_F(SalesEditors, AnOrderPromisesGoodsAndTheNextStandsReady)
{
    enter("VENDEDOR1");
    Form &f = open("Tfpedido");
    EXPECT_EQ(focus(), "TERC_NIT");
    type("900234567"); press("Return");
    EXPECT_EQ(focus(), "PEDI_NOMTERC") << "the order may name another";
    press("Return");
    EXPECT_EQ(focus(), "CDetalle");
    const auto reserved = [this] {
        return value("select RESERVADO from EXISTENCIAS_UNIDAD_BOD('000002', current_date, '', '01')").amount();
    };
    const Amount before = reserved();
    line("000002", "12");
    line("000008", "5");
    EXPECT_EQ(cell(f, "CDetalle", 1, "PEDE_TOTAL"), "26,085.15");
    for (const GridColumn &c : grid(f, "CDetalle").columns()) EXPECT_NE(c.field->name, "PEDE_LOTE");
    {
        InDialog print("Tfimprpedido", [](Form &) { press("Esc"); });
        press("F2");
    }
    const Row stored = last("PEDIDOS", "PEDI_ID");
    EXPECT_EQ(stored["PREF_PRE"].text(), "PB");
    EXPECT_EQ(stored["PEDI_TOTAL"].amount(), 78770);
    EXPECT_EQ(stored["PEDI_DIASCR"].integer(), 45);
    EXPECT_EQ(stored["PEDI_VALIDEZ"].integer(), 8);
    EXPECT_EQ(reserved(), before + 12);

    EXPECT_EQ(Form::find("Tfpedido"), &f);
    EXPECT_TRUE(grid(f, "CDetalle").data().isEmpty());
    EXPECT_EQ(focus(), "TERC_NIT");
}

TEST_F(SalesEditors, AReturnBringsGoodsBackAgainstItsInvoice)
{
    Form &f = open("Tfdevolucion");
    const Row sold = fdm.Quorvan.row(
        "select first 1 PREF_PRE || FACT_NUMERO, ARTI_COD, FACT_ID, FADE_ITEM from FACTURAS "
        "join FACTURAS_DETALLE using (FACT_ID) join ARTICULO using (ARTI_COD) "
        "where TERC_NIT = '900234567' and FACT_ANULADO = 'N' and FADE_CANT > 1 and FADE_DEVUELTO = 0 and ARTI_EXIST = 'B'");
    type("900234567"); press("Return");
    go(f, "CDetalle");
    EXPECT_EQ(focus(), "CDetalle");
    line(qPrintable(sold[1].text()), "1");
    expect("Debe indicar el número completo de la factura/remisión de venta.");
    press("F2");
    expect("No se encontró la factura FB99999999");
    ::enter(f, "DEVT_FACTURA", "FB99999999");
    ::enter(f, "DEVT_FACTURA", sold[0].text());
    press("F2");

    const Row stored = last("DEVOLUCIONES_VENTAS", "DEVT_ID");
    EXPECT_EQ(stored["DEVT_FACTID"].integer(), sold[2].integer());
    EXPECT_GT(stored["DEVT_TOTAL"].amount(), 0);
    EXPECT_EQ(value("select sum(MVAR_CANT) from MOVIMIENTO_ARTICULO where MVAR_TIPODOC = 33 and MVAR_IDREF = ?",
                  {stored["DEVT_ID"]}).amount(), 1);
    EXPECT_EQ(value("select FADE_DEVUELTO from FACTURAS_DETALLE where FACT_ID = ? and FADE_ITEM = ?", {sold[2], sold[3]})
                  .amount(), 1);
    EXPECT_TRUE(grid(f, "CDetalle").data().isEmpty()) << "the next one stands ready";
}
