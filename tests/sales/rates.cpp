// What was quoted or ordered costs as much on the invoice, kits by the VAT rates of their parts, too.
#include "support/clerk.h"

struct SameAsAgreed : Clerk {
    void SetUp() override
    {
        Clerk::SetUp();
        set("FACTURACION", "ARTICULOS", "PERMITIR PRECIOS DE VENTA MENORES QUE EL COSTO", "SI");
        execute("update CLIENTES set CLIE_CUPO = 99999999999");
    }
    Row take(const Row &from, SalesDocument into, const char *number)
    {
        execute("update PEDIDOS set PEDI_APROBADO = 'S'");
        Form &f = start(into, from["TERC_NIT"].text());
        ::enter(f, number, from["DOCUMENTO"].text());
        return store(into);
    }
    static void same(const Row &first, const Row &later)                 // but for roundings
    {
        const Amount more = later["TOTAL"].amount() - first["TOTAL"].amount();
        EXPECT_TRUE(more < 10 && more > -10) << more.text().toStdString() << " more than " << first["TOTAL"].text().toStdString();
    }
};

TEST_F(SameAsAgreed, AKitSoldByItsRatesCostsWhatWasQuoted)
{
    set("FACTURACION", "DOCUMENTOS", "FACTURAR ENSAMBLES DISCRIMINANDO TARIFAS DE IVA DE LOS COMPONENTES", "SI");
    for (const char *withVat : {"SNS", "NNN"}) {          // in the prices of quotation, order and invoice
        SCOPED_TRACE(withVat);
        for (int i = 0; i < 3; ++i)
            execute("update PREFIJOS set PREF_IVAINC = ? where TIDO_COD = ?", {QString(QChar(withVat[i])), std::array{int(Cotizacion), int(Pedido), int(Factura)}[i]});
        const Row quotation = make(Cotizacion, "000390", "2"), order = take(quotation, Pedido, "PEDI_COTIZACI");
        same(quotation, order);
        same(quotation, take(order, Factura, "FACT_PEDIDO"));
    }
}

TEST_F(SameAsAgreed, AKitWithoutVatOfItsOwnIsQuotedWithThatOfItsParts)
{
    set("FACTURACION", "DOCUMENTOS", "FACTURAR ENSAMBLES DISCRIMINANDO TARIFAS DE IVA DE LOS COMPONENTES", "SI");
    set("FACTURACION", "ARTICULOS", "PERMITIR PRECIOS DE VENTA MENORES QUE EL COSTO", "SI");
    execute("update PREFIJOS set PREF_IVAINC = 'N'");
    execute("update ARTICULO set TAIV_COD = (select first 1 TAIV_COD from TARIFA_IVA where TAIV_PORC = 0) where ARTI_COD = '000390'");
    const Amount quoted = make(Cotizacion, "000390", "2")["TOTAL"].amount(), sold = make(Factura, "000390", "2")["TOTAL"].amount();
    EXPECT_TRUE(quoted - sold < 10 && sold - quoted < 10) << quoted.text().toStdString() << ' ' << sold.text().toStdString();
}

TEST_F(SameAsAgreed, TheLeastPriceOfAKitSoldByItsRatesHasTheirVat)
{
    set("FACTURACION", "DOCUMENTOS", "FACTURAR ENSAMBLES DISCRIMINANDO TARIFAS DE IVA DE LOS COMPONENTES", "SI");
    set("FACTURACION", "ARTICULOS", "PERMITIR PRECIOS DE VENTA MENORES QUE EL COSTO", "NO");
    execute("update PREFIJOS set PREF_IVAINC = 'S' where TIDO_COD = 31");
    execute("update ARTICULO set ARTI_PRECIO = 50000 where ARTI_COD = '000390'");           // 53,600 with the VAT of its parts, of 7 %
    execute("update PRECIOS_ARTICULO set PRAR_FIJO = 55000 where ARTI_COD = '000390'");
    EXPECT_EQ(make(Factura, "000390", "1")["TOTAL"], 53900);                // less the customer's 2 %
}

TEST_F(SameAsAgreed, AFurtherDiscountThatWasOrderedIsKeptWhenItsColumnsAreNoLongerShown)
{
    for (auto [into, number] : {std::pair(Remision, "REVT_PEDIDO"), {Factura, "FACT_PEDIDO"}}) {
        set("FACTURACION", "FACTURAS", "COLUMNAS DE DESCUENTO POR ITEM ADICIONALES", "SI");
        Form &f = start(Pedido);
        line("000021", "10");
        lines(f).first();
        put(f, "PEDE_DTO1", "5");
        const Row order = store(Pedido);
        set("FACTURACION", "FACTURAS", "COLUMNAS DE DESCUENTO POR ITEM ADICIONALES", "NO");
        same(order, take(order, into, number));
    }
}

TEST_F(SameAsAgreed, ADiscountThatWasOrderedIsKeptThoughTheCustomerMayHaveLessByNow)
{
    set("FACTURACION", "DOCUMENTOS", "VALIDAR DESCUENTO MAXIMO POR CLIENTE", "PIE");
    execute("update CLIENTES set CLIE_DTOMAX = 10");
    Form &f = start(Pedido);
    line("000002", "100");
    ::enter(f, "PEDI_DTOPOR", "10");
    const Row order = store(Pedido);
    execute("update CLIENTES set CLIE_DTOMAX = 2");
    same(order, take(order, Factura, "FACT_PEDIDO"));
}

TEST_F(SameAsAgreed, WhatWasDeliveredIsInvoicedThoughItIsSoldNoMore)
{
    const Row note = make(Remision, "000002", "3");
    execute("update ARTICULO set ESAR_COD = 'I' where ARTI_COD = '000002'");
    same(note, take(note, Factura, "FACT_REMISION"));
}

TEST_F(SameAsAgreed, VatOfGoodsThatComeBackInPartsLeavesTheRateOnWhichTheSalePutIt)
{
    set("FACTURACION", "DOCUMENTOS", "CALCULAR IVA SOBRE EL SUBTOTAL DEL DOCUMENTO O COMO SUMA DEL IMPUESTO POR ITEM", "SUBTOTAL");
    start(Factura);
    for (const char *article : {"000002", "000021", "000008"}) line(article, "10");         // without VAT, 19 %, and 5 %, which all of it bears
    const Row sold = store(Factura);
    for (int part : {1, 2}) {
        expect("Desea traer todos los items de la factura?", Answer::Yes);
        Form &f = start(Devolucion);
        ::enter(f, "DEVT_FACTURA", sold["DOCUMENTO"].text());
        if (part == 1) { lines(f).last(); lines(f).remove(); }
        store(Devolucion);
    }
    for (const Row &rate : fdm.Quorvan.select("select right(CUEN_COD, 2), sum(CODE_DEBITO - CODE_CREDITO) from COMPROBANTE_DETALLE "
             "join COMPROBANTE_ENCABEZADO using (ENCO_CONSEC) join SALES_DOCUMENTS D on TIDO_COD = ENCO_TIPOREF and D.ID = ENCO_IDREF "
             "where CUEN_COD starting with '2408' and (TIDO_COD = 31 and D.ID = ? or TIDO_COD = 33 and D.ID in "
             "(select DEVT_ID from DEVOLUCIONES_VENTAS where DEVT_FACTID = ?)) group by 1", {sold["ID"], sold["ID"]}))
        EXPECT_TRUE(rate[1].amount() < 3 && rate[1].amount() > -3) << rate[0].text().toStdString() << ": " << rate[1].text().toStdString();
}
