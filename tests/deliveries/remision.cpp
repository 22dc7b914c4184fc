// Delivery notes at the keyboard, and what stock, orders and books say afterwards.
#include "support/clerk.h"
#include <QDir>
#include <unistd.h>

struct DeliveryNotes : Company {
    void SetUp() override { showDesk(); }
    void TearDown() override { closeForms(); }
    static Form &start(const char *nit = "900123456")
    {
        Form &f = open("Tfremision");
        type(nit); press("Return");
        return f;
    }
    static void save() { saveUnprinted("Tfimprremision"); }
    Row last() { return fdm.Quorvan.row("select first 1 * from REMISIONES_VENTA order by REVT_ID desc"); }
    Amount moved(const Value &note, const char *article = "%")
    {
        return value(
            "select sum(MVAR_CANT) from MOVIMIENTO_ARTICULO where MVAR_TIPODOC = 32 and MVAR_IDREF = ? and ARTI_COD like ? "
            "and MVAR_ANULADO = 'N'",
            {note, article})
            .amount();
    }
    // of the other goods that order 1 asks for, ten in lots
    void orderLots()
    {
        execute("update PEDIDOS_DETALLE set ARTI_COD = '000029', PEDE_CODBAR = '000029', PEDE_CANT = 10, PEDE_FACTOR = 1, "
                "PEDE_UNIDAD = 'UNIDAD', PEDE_PRUNIT = 2000, PEDE_DTOPORC = 0 where PEDI_ID = 1 and PEDE_ITEM = 1");
        execute("delete from PEDIDOS_DETALLE where PEDI_ID = 1 and PEDE_ITEM > 2");
    }
    static DataSet &lines(Form &f) { return grid(f, "CDetalle").data(); }
    static QString shown(Form &f, const char *field) { return f.findChild<FieldWidget *>(field)->field.text(); }
};

TEST_F(DeliveryNotes, GoodsLeaveAtTheirCostAndTheNextNoteStandsReady)
{
    enter("VENDEDOR1");
    Form &f = start("900234567");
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
    expectSound();
}

TEST_F(DeliveryNotes, PartOfAnOrderLeavesAndIsInvoicedWithoutLeavingAgain)
{
    orderLots();
    const Amount other = value("select PEDE_CANT from PEDIDOS_DETALLE where PEDI_ID = 1 and PEDE_ITEM = 2").amount();
    Form &f = start();
    ::enter(f, "REVT_PEDIDO", "PB000001");
    ASSERT_EQ(lines(f).count(), 2);
    EXPECT_EQ(focus(), "CDetalle");
    EXPECT_EQ(cell(f, "CDetalle", 0, "RVDE_PRUNIT"), "2,000.00") << "as it was agreed";
    go(f, "CDetalle");
    press("Up"); press("Right", 2); type("4"); press("Return");
    save();
    const Row note = last();
    EXPECT_EQ(moved(note["REVT_ID"], "000029"), -4);
    EXPECT_EQ(value("select list(PEDE_REMISIONAD + 0, ' ') from PEDIDOS_DETALLE where PEDI_ID = 1").text(),
        "4.0000 " + other.text(4));

    closeForms();
    expect("Recibe mercancía hasta las 11 a.m.");
    Form &invoice = open("Tffactventa");
    type("900123456"); press("Return");
    ::enter(invoice, "FACT_REMISION", "RB" + note["REVT_NUMERO"].text());
    EXPECT_EQ(cell(invoice, "CDetalle", 0, "FADE_CANT"), "4.00");
    saveUnprinted("Tfimprfactura");
    EXPECT_EQ(value("select count(*) from MOVIMIENTO_ARTICULO join FACTURAS on MVAR_IDREF = FACT_ID and MVAR_TIPODOC = 31 "
                    "where FACT_REMISION = ?", {"RB" + note["REVT_NUMERO"].text()}).integer(), 0);
    EXPECT_EQ(value("select sum(RVDE_CANT - RVDE_FACTURADO) from REMISIONES_VENTA_DETALLE where REVT_ID = ?",
                  {note["REVT_ID"]}).amount(), 0);
    expectSound();
}

// An invoice may have taken its goods from the stock itself, or left that to the note. Then also the last ones can be delivered.
TEST_F(DeliveryNotes, WhatAnInvoiceSoldLeavesOnce)
{
    for (const char *lacks : {"ES INSUFICIENTE", "ESTA RESERVADA"})
        set("INVENTARIO", "EXISTENCIAS", QString("ACCION A TOMAR SI LA EXISTENCIA ") + lacks, "PROHIBIR");
    set("FACTURACION", "REMISIONES", "VALIDAR NUMERO DE LA FACTURA", "SI");
    for (const char *withInvoice : {"NO", "SI"}) {
        set("FACTURACION", "FACTURAS", "AFECTAR INVENTARIO CON LA FACTURA", withInvoice);
        const Amount sold = *withInvoice == 'N' ? 5
            : value("select EXISTENCIA - RESERVADO from EXISTENCIAS_UNIDAD_BOD('000002', current_date, '', '01')").amount();
        open("Tffactventa");
        type("900234567"); press("Return");
        line("000002", qPrintable(sold.text(0)));
        saveUnprinted("Tfimprfactura");
        closeForms();
        const QString number =
            value("select first 1 PREF_PRE || FACT_NUMERO from FACTURAS order by FACT_ID desc").text();

        Form &f = start("900234567");
        expect("El número de factura indicado no existe.");
        ::enter(f, "REVT_FACTURA", "FB99999999");
        EXPECT_EQ(shown(f, "REVT_FACTURA"), "");
        ::enter(f, "REVT_FACTURA", number);
        ASSERT_EQ(lines(f).count(), 1) << withInvoice;
        if (*withInvoice == 'S')
            expect("Los items que agregue no afectarán el inventario, debería registrar una nueva remisión por los items adicionales.");
        press("Down");
        save();
        EXPECT_EQ(moved(last()["REVT_ID"]), *withInvoice == 'S' ? Amount() : -sold);
        ::enter(f, "TERC_NIT", "900234567");
        expect("Documento totalmente remisionado.");
        ::enter(f, "REVT_FACTURA", number);
        closeForms();
    }
}

// The goods of the second would never leave.
TEST_F(DeliveryNotes, InvoicesThatMovedTheirStockAndOthersAreDeliveredApart)
{
    execute("update ARTICULO set ARTI_EXIST = 'N' where ARTI_ENSAMBLE = 'S'");          // of a kit only its parts are counted
    for (const char *withInvoice : {"SI", "NO"}) {
        set("FACTURACION", "FACTURAS", "AFECTAR INVENTARIO CON LA FACTURA", withInvoice);
        open("Tffactventa");
        type("900234567"); press("Return");
        line(*withInvoice == 'S' ? "000390" : "000002", "5");
        saveUnprinted("Tfimprfactura");
        closeForms();
    }
    Form &f = start("900234567");
    const auto mark = [] { for (int i = 0; i < 2; ++i) { press("Ctrl+Space"); press("Down"); } press("F4"); };
    expect("Unas facturas ya descargaron el inventario y otras no. Haga una remisión para cada grupo.");
    inDialogs({mark}, [&] { ::enter(f, "REVT_FACTURA", "?"); });
    EXPECT_TRUE(lines(f).isEmpty());
    EXPECT_EQ(shown(f, "REVT_FACTURA"), "");
}

TEST_F(DeliveryNotes, LeaveNoMoreThanWasOrderedFromAllLotsTogether)
{
    orderLots();
    set("FACTURACION", "DOCUMENTOS", "PERMITIR CANTIDADES MAYORES AL DOCUMENTO ORIGINAL", "NO");
    set("FACTURACION", "DOCUMENTOS", "MOSTRAR COLUMNA DE LOTE POR ITEM", "SI");
    Form &f = start();
    ::enter(f, "REVT_PEDIDO", "PB000001");
    DataSet &d = lines(f);
    d.first();
    d.edit();
    d["RVDE_CANT"] = 6;
    d.post();
    d.append();
    d["RVDE_CODBAR"] = "000029";
    d["RVDE_CANT"] = 6;
    d["RVDE_LOTE"] = "A-1002";
    d.post();
    expect("la Cantidad del articulo 000029 es mayor que la digitada en el documento original.");
    press("F2");
    EXPECT_EQ(last()["REVT_PEDIDO"].text(), "");
    expect("Si cancela ahora perderá los datos no grabados, continuar?", Answer::Yes);
    press("Esc");
}

// Who chooses the lot himself gets what is left of it: 173 pieces are 7 boxes of 24 and a bit.
TEST_F(DeliveryNotes, BringAllLinesWherePeopleChooseTheLots)
{
    set("INVENTARIO", "EXISTENCIAS", "SUGERIR EL LOTE MAS NUEVO O MAS VIEJO SIN IMPORTAR LA CANTIDAD A SALIR", "SI");
    orderLots();
    Form &f = start();
    ::enter(f, "REVT_PEDIDO", "PB000001");
    ASSERT_EQ(lines(f).count(), 2);
    const Value before = last()["REVT_ID"];
    expect("Debe indicar un número de lote para el artículo 000029");
    press("F2");
    EXPECT_EQ(last()["REVT_ID"], before);
    EXPECT_EQ(lines(f)["ARTI_COD"], "000029");
    type("A-1001"); press("Return"); press("F5");
    save();
    EXPECT_EQ(moved(last()["REVT_ID"], "000029"), -10);
}

TEST_F(DeliveryNotes, AShortLotGivesTheBoxesThatItHolds)
{
    set("INVENTARIO", "EXISTENCIAS", "SUGERIR EL LOTE MAS NUEVO O MAS VIEJO SIN IMPORTAR LA CANTIDAD A SALIR", "SI");
    Form &f = start("900234567");
    press("Return");
    type("000029"); press("Return"); type("9"); press("Return"); type("caj"); press("Return");
    EXPECT_EQ(cell(f, "CDetalle", 0, "RVDE_LOTE"), "") << "nobody has proposed one";
    const Amount there = value("select SALDO from SALDO_LOTE('000029', '01', 'A-1001')").amount();
    expect("El saldo del lote es insuficiente. Disponible:" + there.text(2, true));
    lines(f)["RVDE_LOTE"] = "A-1001";
    EXPECT_EQ(lines(f)["RVDE_CANT"].amount(), Amount(there / 24));
    EXPECT_EQ(lines(f)["RVDE_LOTE"].text(), "A-1001");
    expect("Perderá los items previamente digitados, Continuar?", Answer::Yes);
}

TEST_F(DeliveryNotes, SomeCustomersGetNothing)
{
    execute("update CLIENTES set CLIE_ESTADO = 'I' where TERC_NIT = '900234567'");
    Form &f = open("Tfremision");
    expect("Cliente inactivo. Verifique el estado del cliente.");
    type("900234567"); press("Return");
    EXPECT_EQ(shown(f, "TERC_NIT"), "");
    EXPECT_EQ(focus(), "TERC_NIT");

    const QString owes =
        value("select first 1 TERC_NIT from CLIENTES join VENCIDO_CLIENTE(TERC_NIT, current_date, 0, 'S') on true "
              "where CLIE_ESTADO = 'A' and SALDO > 0")
            .text();
    const struct { const char *action; bool gets; } cases[] = {{"AVISAR", true}, {"IGNORAR", true}, {"PROHIBIR", false}};
    for (auto &[action, gets] : cases) {
        ::enter(f, "TERC_NIT", "900456789");
        set("FACTURACION", "REMISIONES", "ACCION A TOMAR SI EL CLIENTE TIENE CARTERA VENCIDA", action);
        if (!gets) expect("El cliente tiene documentos pendientes de pago.");
        ::enter(f, "TERC_NIT", owes);
        EXPECT_EQ(shown(f, "TERC_NIT"), gets ? owes : "") << action;
    }
}

TEST_F(DeliveryNotes, HaveRequiredNumbersAndAMostOfLines)
{
    set("FACTURACION", "REMISIONES", "NUMERO DE PEDIDO OBLIGATORIO", "SI");
    set("FACTURACION", "REMISIONES", "NUMERO DE ITEMS EN REMISION", "2");
    Form &f = start("900234567");
    press("Return");
    line("000002", "1");
    line("000008", "1");
    EXPECT_EQ(lines(f).count(), 2);
    EXPECT_FALSE(lines(f).editing()) << "there is no third";
    expect("Debe indicar el Número de pedido.");
    press("F2");
    EXPECT_EQ(focus(), "REVT_PEDIDO");
    type("OC-17"); press("Return");                       // the customer's own
    save();
    EXPECT_EQ(last()["REVT_PEDIDO"].text(), "OC-17");
}

TEST_F(DeliveryNotes, AreConsultedWithTheStockOfTheirArticles)
{
    Form &list = open("Tfbuscremision");
    press("Shift+F12"); type("cosecha"); press("Return"); press("F4");
    Form &f = *Form::find("Tfconsremision");
    EXPECT_EQ(shown(f, "SUBTOTAL"), "230460");
    press("F8");
    EXPECT_TRUE(Form::find("TFExistencias"));
    press("Esc"); press("F9");
    EXPECT_TRUE(Form::find("TFBuscarti"));
    press("Esc"); press("Esc");
    EXPECT_EQ(Desk::the->current(), &list);
}

// ---- annulled

struct AnnulledNotes : DeliveryNotes {
    AnnulledNotes()
    {
        QDir().rename(companyRoot() + "/datos/001", root + "/datos/002");
        stock.open({.path = root + "/datos/002/quorvan.fdb"});
        set("INVENTARIO", "EXISTENCIAS", "REPLICAR MOVIMIENTOS DE INVENTARIO EN COMPAÑIA DE EXISTENCIAS", "SI");
        set("FACTURACION", "DOCUMENTOS", "REPLICAR DOCUMENTOS DE VENTA COMO MOVIMIENTO DE INVENTARIO", "REMISION");
        stockIn("002");
    }
    void stockIn(const char *company) { set("INVENTARIO", "EXISTENCIAS", "CODIGO COMPAÑIA CONSULTA EXISTENCIAS", company); }
    Amount there() { return stock.value("select sum(MVAR_CANT) from MOVIMIENTO_ARTICULO where MVAR_ANULADO = 'N'").amount(); }
    void annul(const QString &number, const QString &problem)
    {
        Form &f = open("Tfbuscremision");
        EXPECT_EQ(cell(f, "CBusccomp", 0, "REVT_NUMERO"), number.right(6));
        press("F3");
        type("Se devolvió el camión"); press("Return"); type("error"); press("Return");
        expect("Esta seguro de anular la remisión " + number + "?", Answer::Yes);
        if (!problem.isEmpty()) expect(problem);
        press("F5");
    }
    Connection stock;
};

TEST_F(AnnulledNotes, GiveBackStockOrderEntriesAndTheirCopy)
{
    orderLots();
    for (const char *company : {"002", "003"}) {
        const bool away = company[2] == '3';
        const Amount before = there();
        stockIn("002");
        Form &f = start();
        ::enter(f, "REVT_PEDIDO", "PB000001");
        ASSERT_EQ(lines(f).count(), 2);
        save();
        closeForms();
        const Row note = last();
        const QString number = "RB" + note["REVT_NUMERO"].text();
        const Amount left = moved(note["REVT_ID"]);
        EXPECT_EQ(there(), before + left);

        stockIn(company);
        annul(number, away ? "La anulación de " + number + " no llegó a la otra compañía: No se pudo entablar la conexión con " + root +
                                 "/datos/003/quorvan.fdb"
                           : QString());
        EXPECT_EQ(value("select REVT_ANULADO from REMISIONES_VENTA where REVT_ID = ?", {note["REVT_ID"]}).text(), "S");
        EXPECT_EQ(moved(note["REVT_ID"]), 0);
        EXPECT_EQ(value("select sum(PEDE_REMISIONAD) from PEDIDOS_DETALLE where PEDI_ID = 1").amount(), 0);
        EXPECT_EQ(value("select count(*) from COMPROBANTE_DETALLE join COMPROBANTE_ENCABEZADO using (ENCO_CONSEC) "
                        "where ENCO_TIPOREF = 32 and ENCO_IDREF = ?", {note["REVT_ID"]}).integer(), 0);
        EXPECT_EQ(there(), away ? before + left : before);
        EXPECT_EQ(value("select list(trim(RPAE_TIPO) || ARTI_COD) from REPLICA_ARTICULO_ESTADO").text(),
            away ? "r" + number : "") << "what waits to be corrected there";
        if (!away) {                                      // whoever administers may also delete it
            expect("Esta seguro de eliminar completamente la REMISION " + number + "?", Answer::Yes);
            press("F3"); type("Prueba"); press("Return"); type("error"); press("Return"); press("F5");
            EXPECT_FALSE(bool(fdm.Quorvan.row("select 1 from REMISIONES_VENTA where REVT_ID = ?", {note["REVT_ID"]})));
        }
        closeForms();
    }
    expectSound();
}

TEST_F(DeliveryNotes, AnInvoicedNoteStays)
{
    expect("Recibe mercancía hasta las 11 a.m.");
    Form &invoice = open("Tffactventa");
    type("900123456"); press("Return");
    ::enter(invoice, "FACT_REMISION", "RB000001");
    saveUnprinted("Tfimprfactura");
    closeForms();
    set("GENERAL", "GENERAL", "ESTABLECER CONTROL DEL PORQUE SE ANULAN LOS DOCUMENTOS", "NO");
    Form &f = open("Tfbuscremision");
    press("Shift+F12"); type("cosecha"); press("Return");
    ASSERT_EQ(cell(f, "CBusccomp", 0, "REVT_NUMERO"), "000001");
    EXPECT_EQ(grid(f, "CBusccomp").data()["USADO"].text(), "S");
    expect("Esta seguro de anular la remisión RB000001?", Answer::Yes);
    expect("No se puede anular la remisión ya que fue utilizada en: Factura de venta FB" +
           value("select max(FACT_NUMERO) from FACTURAS where PREF_PRE = 'FB'").text());
    press("F3");
}

// Where no column shows the lots, they are chosen beside the lines.
TEST_F(DeliveryNotes, WhoHasToChooseALotIsLedToIt)
{
    set("INVENTARIO", "EXISTENCIAS", "SUGERIR EL LOTE MAS NUEVO O MAS VIEJO SIN IMPORTAR LA CANTIDAD A SALIR", "SI");
    set("FACTURACION", "DOCUMENTOS", "MOSTRAR COLUMNA DE LOTE POR ITEM", "NO");
    start("900234567");
    expect("Debe indicar un número de lote para el artículo 000029");
    line("000029", "3");
    EXPECT_EQ(focus(), "RVDE_LOTE");
    type("A-1002"); press("Return"); press("F5");
    EXPECT_EQ(focus(), "CDetalle");
    save();
    EXPECT_EQ(value("select RVDE_LOTE from REMISIONES_VENTA_DETALLE where REVT_ID = ?", {last()["REVT_ID"]}).text(), "A-1002");
}

struct NoteLines : Clerk {};

TEST_F(NoteLines, F5LeadsToTheReferenceOfANotesLine)
{
    Form &f = start(Remision);
    type("000002"); press("Return"); type("2"); press("Return");
    press("F5");
    type("OC 123"); press("Return");
    EXPECT_EQ(lines(f)["RVDE_REFERENCIA"].text(), "OC 123");
}

TEST_F(NoteLines, WhoHasNoLotYetGoesBackToHisFirstLine)
{
    set("INVENTARIO", "EXISTENCIAS", "SUGERIR EL LOTE MAS NUEVO O MAS VIEJO SIN IMPORTAR LA CANTIDAD A SALIR", "SI");
    start(Remision);
    type("000029"); press("Return"); type("2"); press("Return");
    press("F2");                                          // it asks for the lot, and leads to it
    alarm(20);                                            // the program stood still for ever
    press("F5");
    alarm(0);
    EXPECT_EQ(focus(), "CDetalle");
}
