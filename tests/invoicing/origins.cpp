// An invoice with the orders, projects and customers that it comes from.
#include "support/clerk.h"

struct InvoiceParts : Clerk {
    QString order(const char *article, const char *quantity)
    {
        const Row r = make(Pedido, article, quantity);
        execute("update PEDIDOS set PEDI_APROBADO = 'S' where PEDI_ID = ?", {r["ID"]});
        return r["DOCUMENTO"].text();
    }
};

// Its goods would be invoiced once more.
TEST_F(InvoiceParts, AnOrderStaysWithItsLinesUntilAnotherOneIsTaken)
{
    const QString first = order("000188", "3"), second = order("000002", "5");
    const QString asks = "Va a perder la relación con el documento previamente traído lo cual afectará el control de faltantes. "
                         "Para conservar la relación seleccione NO, para reemplazarla por el pedido actual seleccion ACEPTAR";
    const std::pair<QString, std::function<void()>> others[] = {{"PB999999", [] {}},       // a slip of the finger
        {second, [] { expect("Perderá los items actuales y se reemplazarán por los items del pedido?", Answer::No); }}};
    for (const auto &[other, also] : others) {
        Form &f = open("Tffactventa");
        ::enter(f, "TERC_NIT", "900234567");
        ::enter(f, "FACT_PEDIDO", first);
        expect(asks, Answer::Ok);
        also();
        ::enter(f, "FACT_PEDIDO", other);
        ASSERT_EQ(lines(f).count(), 1);
        EXPECT_EQ(store(Factura)["TERC_NIT"].text(), "900234567");
        EXPECT_EQ(value("select sum(PEDE_FACTURAD) from PEDIDOS_DETALLE D join PEDIDOS P on P.PEDI_ID = D.PEDI_ID where PREF_PRE || PEDI_NUMERO = ?", {first}).amount(), 3) << other.toStdString();
        execute("update FACTURAS set FACT_ANULADO = 'S' where FACT_ID = (select max(FACT_ID) from FACTURAS)");
    }
}

// Else he buys at the prices and with the discounts of the customer for whom the lines were typed.
TEST_F(InvoiceParts, AProjectGivesNoLinesToAnotherCustomer)
{
    set("FACTURACION", "DOCUMENTOS", "AGRUPAR DOCUMENTOS DE VENTAS POR PROYECTO/NEGOCIO", "SI");
    Form &f = start(Factura, "900234567");
    line("000188", "2");
    ::enter(f, "FACT_NEGOCIO", value("select min(PRVT_NUMERO) from PROYECTOS_VENTAS where PRVT_NIT = '900345678'").text());
    EXPECT_EQ(field(f, "TERC_NIT").text(), "900234567");
}

// The school wants its pupil's name on the invoice.
TEST_F(InvoiceParts, WhoWantsAReferenceIsAskedForItAlsoWhenHisOrderIsInvoiced)
{
    set("FACTURACION", "FACTURAS", "VERIFICAR DIRECCION DEL CLIENTE AL FACTURAR", "NO");
    execute("update CLIENTES set CLIE_DETALLE = 'S' where TERC_NIT = '900345678'");
    const Row ordered = make(Pedido, "000188", "3", "900345678");
    execute("update PEDIDOS set PEDI_APROBADO = 'S' where PEDI_ID = ?", {ordered["ID"]});
    Form &search = open("Tfbuscpedido");
    DataSet &found = grid(search, "CBusccomp").data();
    ASSERT_TRUE(found.locate(found["PEDI_ID"], ordered["ID"]));
    press("F7", 2);
    ASSERT_TRUE(Form::find("Tffactventa"));
    EXPECT_EQ(focus(), "FACT_DETCLI");
}

// Who sells at the counter has no box for it.
TEST_F(InvoiceParts, ANumberIsNeededOnlyWhereThePrefixAsksForIt)
{
    set("FACTURACION", "FACTURAS", "NUMERO DE PEDIDO OBLIGATORIO", "SI");
    execute("update AUTORIZACIONES set AUTO_PEDIDO = 'N' where PREF_PRE = 'FC'");
    Form &f = open("Tffactventa");
    ::enter(f, "PREF_PRE", "FC");
    ::enter(f, "TERC_NIT", "222222222222");
    go(f, "CDetalle");
    const Value before = last(Factura)["ID"];
    line("000188", "1");
    EXPECT_NE(store(Factura)["ID"], before);
}

// A hotel's invoice on the smallest screen.
TEST_F(InvoiceParts, TheTotalIsSeenWhateverElseAPrefixAsks)
{
    execute("update AUTORIZACIONES set AUTO_CANTIDAD = 'S', AUTO_FECHAS = 'S', AUTO_ENTREGA = 'S'");
    set("FACTURACION", "DOCUMENTOS", "PREGUNTAR CENTRO DE COSTOS EN DOCUMENTOS DE VENTAS", "SI");
    set("GENERAL", "GENERAL", "PREGUNTAR TASA DE CAMBIO EN DOCUMENTOS DE CARTERA", "SI");
    const auto seen = [](QWidget &f) {
        QWidget *total = f.findChild<FieldWidget *>("FACT_TOTAL"), *window = f.parentWidget();
        return total->mapTo(window, QPoint(total->width(), 0)).x() <= window->width();
    };
    Form &f = start(Factura);
    EXPECT_TRUE(seen(f)) << "while it is typed";
    leave();
    execute("update FACTURAS set FACT_ENTREGA = FACT_FECHA, FACT_FECINI = FACT_FECHA, FACT_FECFIN = FACT_FECHA, FACT_CANT = 2, FACT_REFERENCIA = '0001-0001-0001' where FACT_ID = ?",
        {last(Factura)["ID"]});
    fdmfact.factura_consultar = last(Factura)["ID"].text();
    EXPECT_TRUE(seen(open("Tfconsfactventa"))) << "afterwards";
}

// Where an invoice looks at the stock, though it takes nothing from there.
TEST_F(InvoiceParts, WhatWasReservedForItOrHasLeftCanBeInvoiced)
{
    set("FACTURACION", "FACTURAS", "AFECTAR INVENTARIO CON LA FACTURA", "NO");
    set("FACTURACION", "FACTURAS", "GENERAR PEDIDO AUTOMATICAMENTE CON LA FACTURA", "SI");
    set("INVENTARIO", "EXISTENCIAS", "ACCION A TOMAR SI LA EXISTENCIA ES INSUFICIENTE", "PROHIBIR");
    set("INVENTARIO", "EXISTENCIAS", "ACCION A TOMAR SI LA EXISTENCIA ESTA RESERVADA", "PROHIBIR");
    const auto all = [this](const char *article) {
        return value("select EXISTENCIA - RESERVADO from EXISTENCIAS_UNIDAD_BOD(?, current_date + 1, '', '01')", {article}).text();
    };
    const QString ordered = order("000002", qPrintable(all("000002"))), delivered = make(Remision, "000188", all("000188"))["DOCUMENTO"].text();
    for (const auto &[box, number] : {std::pair{"FACT_PEDIDO", ordered}, {"FACT_REMISION", delivered}}) {
        Form &f = start(Factura);
        ::enter(f, box, number);
        EXPECT_EQ(lines(f).count(), 1) << box;
        leave();
    }
}

TEST_F(InvoiceParts, ALowerDiscountThanWasAgreedIsTakenAsItIsTyped)
{
    set("FACTURACION", "DOCUMENTOS", "VALIDAR DESCUENTO MAXIMO POR CLIENTE", "PIE");
    const QString ordered = order("000002", "10");
    execute("update PEDIDOS set PEDI_DTOPOR = 10 where PREF_PRE || PEDI_NUMERO = ?", {ordered});
    execute("update CLIENTES set CLIE_DTOMAX = 5");
    Form &f = start(Factura);
    ::enter(f, "FACT_PEDIDO", ordered);
    ::enter(f, "FACT_DTOMONTO", "100");
    EXPECT_EQ(field(f, "FACT_DTOMONTO").amount(), 100);
}

TEST_F(InvoiceParts, WordsThatNobodyOrderedAreRefusedOnce)
{
    set("FACTURACION", "DOCUMENTOS", "PERMITIR RENGLONES DE DESCRIPCION ADICIONALES", "SI");
    set("FACTURACION", "FACTURAS", "VERIFICAR CODIGOS DEL PEDIDO", "SI");
    const QString ordered = order("000002", "3");
    Form &f = start(Factura);
    ::enter(f, "FACT_PEDIDO", ordered);
    go(f, "CDetalle");
    line("000002", "3");
    const auto noted = std::exchange(unexpected, [this](const QString &text) {
        if ((asked << text).size() > 9) throw std::runtime_error("it goes on for ever");
    });
    put(f, "FADE_DESC", "Garantía de un año");
    unexpected = noted;
    EXPECT_EQ(asked, QStringList{"El artículo indicado no fue pedido."});
}

TEST_F(InvoiceParts, OfADeliveryNoteTakesTheOrderNumberThatItNeeds)
{
    set("FACTURACION", "FACTURAS", "NUMERO DE PEDIDO OBLIGATORIO", "SI");
    set("FACTURACION", "FACTURAS", "VALIDAR NUMERO DEL PEDIDO", "NO");
    execute("update AUTORIZACIONES set AUTO_PEDIDO = 'S', AUTO_REMISION = 'S'");
    const Row note = make(Remision, "000002", "12"), before = last(Factura);
    Form &f = open("Tffactventa");
    ::enter(f, "TERC_NIT", "900234567");
    ::enter(f, "FACT_REMISION", note["DOCUMENTO"].text());
    expect("Va a perder la relación con el documento previamente traído lo cual afectará el control de faltantes. Para conservar la "
           "relación seleccione NO, para reemplazarla por el pedido actual seleccion ACEPTAR", Answer::No);
    ::enter(f, "FACT_PEDIDO", "OC-4711");
    EXPECT_EQ(field(f, "FACT_PEDIDO").text(), "OC-4711");
    EXPECT_NE(store(Factura)["ID"], before["ID"]);
    EXPECT_EQ(value("select iif(IS_INVOICED(?), 'S', 'N') from RDB$DATABASE", {note["ID"]}).text(), "S");
}

// The order's number would be refused to who keeps the note's lines, and stand there for good.
TEST_F(InvoiceParts, WhoKeepsTheLinesOfADeliveryNoteCanStoreThem)
{
    set("FACTURACION", "FACTURAS", "VALIDAR NUMERO DEL PEDIDO", "SI");
    execute("update AUTORIZACIONES set AUTO_PEDIDO = 'S', AUTO_REMISION = 'S'");
    const QString ordered = order("000002", "3");
    const Row note = make(Remision, "000002", "12"), before = last(Factura);
    Form &f = start(Factura);
    ::enter(f, "FACT_REMISION", note["DOCUMENTO"].text());
    expect("Va a perder la relación con el documento previamente traído lo cual afectará el control de faltantes. Para conservar la "
           "relación seleccione NO, para reemplazarla por el pedido actual seleccion ACEPTAR", Answer::No);
    ::enter(f, "FACT_PEDIDO", ordered);
    EXPECT_NE(store(Factura)["ID"], before["ID"]);
}

TEST_F(InvoiceParts, AQuotationThatIsNotTakenIsNotNamed)
{
    execute("update AUTORIZACIONES set AUTO_PEDIDO = 'S', AUTO_COTIZA = 'S'");
    const QString ordered = order("000002", "3"), quoted = make(Cotizacion, "000188", "2")["DOCUMENTO"].text();
    Form &f = start(Factura);
    ::enter(f, "FACT_PEDIDO", ordered);
    expect("Va a perder la relación con el documento previamente traído lo cual afectará el control de faltantes. Para conservar la "
           "relación seleccione NO, para reemplazarla por la cotización actual seleccion ACEPTAR", Answer::No);
    ::enter(f, "FACT_COTIZACI", quoted);
    store(Factura);
    expectSound();
}
