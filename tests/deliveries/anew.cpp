#include "support/clerk.h"

struct Reader : Clerk {
    void returnHalf(Form &f)                              // of an invoice with an additional value, which stays with the other half
    {
        const Row sold = fdm.Quorvan.row("select first 1 FACT_ID, PREF_PRE || FACT_NUMERO, TERC_NIT from FACTURAS F where PREF_PRE = 'FB' and FACT_ANULADO = 'N' "
                                         "and not exists(select * from DEVOLUCIONES_VENTAS where DEVT_FACTID = FACT_ID) order by FACT_ID desc");
        execute("update FACTURAS set FACT_ADICIONAL = 50000 where FACT_ID = ?", {sold[0]});
        execute("execute procedure ACTUALICE_TOTAL_DOCVENTA(31, ?)", {sold[0]});
        ::enter(f, "TERC_NIT", sold[2].text());
        expect("Desea traer todos los items de la factura?", Answer::Yes);
        ::enter(f, "DEVT_FACTURA", sold[1].text());
        lines(f).first();
        lines(f)["DVDE_CANT"] = Amount(lines(f)["DVDE_CANT"].amount() / 2);
        lines(f).post();
        EXPECT_EQ(field(f, "DEVT_ADICIONAL").amount(), 0);
        save();
        ASSERT_TRUE(lines(f).isEmpty()) << "the next one stands ready";
    }
};

TEST_F(Reader, AReturnWithoutAnInvoiceHasNothingOfTheLastOne)
{
    set("FACTURACION", "DEVOLUCIONES", "PERMITIR DEVOLVER ITEMS NO FACTURADOS", "SI");
    Form &f = open("Tfdevolucion");
    returnHalf(f);
    ::enter(f, "TERC_NIT", "900123456");
    go(f, "CDetalle");
    line("000002", "1");
    EXPECT_EQ(field(f, "DEVT_ADICIONAL").amount(), 0);
    save();
    const Row back = last(Devolucion);
    EXPECT_EQ(back["TERC_NIT"], "900123456");
    EXPECT_EQ(back["ADICIONAL"].amount(), 0) << "credited to somebody else";
}

TEST_F(Reader, AReturnOfADeliveryNoteHasNothingOfTheLastInvoice)
{
    set("FACTURACION", "DEVOLUCIONES", "HACER DEVOLUCIONES SOBRE REMISIONES", "SI");
    make(Remision, "000002", "2");
    const QString note = last(Remision)["DOCUMENTO"].text();
    Form &f = open("Tfdevolucion");
    returnHalf(f);
    ::enter(f, "TERC_NIT", "900234567");
    expect("Desea traer todos los items de la remisión?", Answer::Yes);
    ::enter(f, "DEVT_REMISION", note);
    EXPECT_FALSE(lines(f).isEmpty());
    EXPECT_EQ(field(f, "DEVT_ADICIONAL").amount(), 0);
}

TEST_F(Reader, EachInvoiceSaysThatItsPriceWasRaised)
{
    set("FACTURACION", "ARTICULOS", "PERMITIR PRECIOS DE VENTA MENORES QUE EL COSTO", "NO");
    execute("update ARTICULO set ARTI_PRECIO = 9000 where ARTI_COD = '000002'");          // more than its list asks
    execute("update CLIENTES set CLIE_DSCTO = null");
    Form &f = start(Factura);
    for (int invoice = 1; invoice <= 2; ++invoice) {
        line("000002", "1");
        EXPECT_EQ(asked.count("Precio menor que el mínimo."), invoice);
        save();
        ::enter(f, "TERC_NIT", "900234567");
        go(f, "CDetalle");
    }
}
