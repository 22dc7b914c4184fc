// What was agreed with a customer holds in whatever is made of it.
#include "chain.h"

struct Agreed : Chain {
    static Amount withoutVat(const Row &document) { return document["TOTAL"].amount() - document["IVAMONTO"].amount(); }
    void setRate(const Value &rate)                       // of the dollar today; null: there is none yet
    {
        execute("delete from TASA_CAMBIO_MONEDA where TACA_FECHA = current_date");
        if (!rate.isNull())
            execute("insert into TASA_CAMBIO_MONEDA (TIMO_COD, TACA_FECHA, TACA_VALOR) values (1, current_date, ?)", {rate});
    }
};

// Two orders make up the quotation, and each is invoiced in one or two parts.
TEST_F(Agreed, InPartsItComesToTheSame)
{
    Form &f = start(Cotizacion);
    line("000002", "12"); line("000008", "10");
    type(".t"); press("Return");
    put(f, "CTDE_DESC", "Instalación"); put(f, "CTDE_CANT", "1"); put(f, "CTDE_PRUNIT", "50000");
    press("Down");
    ::enter(f, "COTI_DTOMONTO", "4001"); ::enter(f, "COTI_ADICIONAL", "10000"); ::enter(f, "COTI_EXTRA", "5000");
    const Row quoted = store(Cotizacion);

    Form &part = take(quoted, Pedido);
    lines(part).first();
    lines(part).remove();
    const Row first = store(Pedido), rest = all(quoted, Pedido);
    EXPECT_EQ(withoutVat(first) + withoutVat(rest), withoutVat(quoted));
    EXPECT_EQ(first["DTOMONTO"].amount() + rest["DTOMONTO"].amount(), 4001);

    Form &some = take(first, Factura);
    lines(some).first();
    put(some, "FADE_CANT", "3");
    press("Down");
    Amount sold = withoutVat(store(Factura));
    for (const Row &ordered : {first, rest}) sold += withoutVat(all(ordered, Factura));
    EXPECT_EQ(sold, withoutVat(quoted));
    EXPECT_EQ(value("select sum(FACT_ADICIONAL) + sum(FACT_EXTRA) + sum(FACT_DTOMONTO) from FACTURAS where FACT_ID > ?",
        {last(Factura)["ID"].integer() - 3}).amount(), 19001);
    expectSound();
}

// Ordered are three boxes of twelve: that stays so when the box gets another name, and when the line is changed to pieces.
TEST_F(Agreed, ABoxStaysABox)
{
    Form &f = start(Pedido);
    type("000001"); press("Return"); type("3"); press("Return");
    lines(f)["PEDE_UNIDAD"] = "PACA";
    press("Down");
    const Row ordered = store(Pedido);
    execute("delete from UNIDAD_ARTICULO where ARTI_COD = '000001' and UNAR_UNIDAD = 'PACA'");
    Form &note = take(ordered, Remision);
    EXPECT_EQ(cell(note, "CDetalle", 0, "RVDE_FACTOR"), "12.00");
    EXPECT_EQ(lines(note)["RVDE_PRUNIT"].amount(), value("select PEDE_PRUNIT from PEDIDOS_DETALLE where PEDI_ID = ?", {ordered["ID"]}).amount());
    put(note, "RVDE_CANT", "2");
    press("Down");
    const Row delivered = store(Remision);
    execute("update PEDIDOS_DETALLE set PEDE_UNIDAD = 'UNIDAD', PEDE_FACTOR = 1, PEDE_CANT = 36, PEDE_PRUNIT = PEDE_PRUNIT / 12 where PEDI_ID = ?",
        {ordered["ID"]});
    const Row rest = all(ordered, Remision);
    EXPECT_EQ(value("select list(cast(CANT * FACTOR as integer)) from SALES_LINES where TIDO_COD = 32 and ID in (?, ?)", {delivered["ID"], rest["ID"]}).text(),
        "24,12");
    EXPECT_EQ(delivered["TOTAL"].amount() + rest["TOTAL"].amount(), ordered["TOTAL"].amount());
    expectSound();
}

TEST_F(Agreed, DollarsKeepTheirRateOnADayWithoutOne)
{
    set("GENERAL", "GENERAL", "PREGUNTAR TASA DE CAMBIO EN DOCUMENTOS DE CARTERA", "SI");
    setRate(4000);
    const Row ordered = make(Pedido, "000002", "100");
    ASSERT_EQ(ordered["MONEDA"].integer(), 1);
    setRate({});
    for (const char *currency : {"LOCAL", "ORIGEN"}) {
        set("FACTURACION", "DOCUMENTOS", "TRAER DOCUMENTOS RELACIONADOS EN LA MONEDA DE ORIGEN O EN LA MONEDA LOCAL", currency);
        Form &f = take(ordered, Factura);
        lines(f).first();
        put(f, "FADE_CANT", "50");
        press("Down");
        const Row sold = store(Factura);
        EXPECT_EQ(sold["TOTAL"].amount() * 2, ordered["TOTAL"].amount()) << currency;
        EXPECT_EQ(sold["MONEDA"].integer(), *currency == 'O');
    }
}

TEST_F(Agreed, AnOrderKeepsTheQuotationOfItsProject)
{
    set("FACTURACION", "DOCUMENTOS", "AGRUPAR DOCUMENTOS DE VENTAS POR PROYECTO/NEGOCIO", "SI");
    Form &f = open("Tfcotizacion");
    ::enter(f, "COTI_NEGOCIO", "000001");                 // which also names its customer
    go(f, "CDetalle");
    line("000002", "12");
    const Row quoted = store(Cotizacion), ordered = all(quoted, Pedido);
    EXPECT_EQ(ordered["NEGOCIO"].text(), "000001");
    EXPECT_EQ(value("select USADO from SALES_LINES where TIDO_COD = 35 and ID = ?", {quoted["ID"]}).amount(), 12);
}
