// The sales invoice at the keyboard, and what the books say afterwards.
#include "editor.h"
#include "toolkit/fields.h"
#include <QTabBar>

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
    const auto pages = f.findChild<QTabBar *>();
    pages->setFocus(); press("Right");
    EXPECT_EQ(pages->currentIndex(), 1);
    save();

    const Row stored = last();
    EXPECT_EQ(stored["FACT_NUMERO"].text(), number());
    EXPECT_EQ(stored["FACT_TOTAL"].amount(), 78770);
    EXPECT_EQ(stored["FACT_VENCE"].date(), QDate::currentDate().addDays(45));
    const Value id = stored["FACT_ID"];
    EXPECT_EQ(value("select sum(MVAR_CANT) from MOVIMIENTO_ARTICULO where MVAR_TIPODOC = 31 and MVAR_IDREF = ?", {id})
                  .amount(),
        -17);
    EXPECT_EQ(
        value("select MVCL_VALOR from MOVIMIENTO_CLIENTES where MVCL_TIPOREF = 31 and MVCL_IDREF = ?", {id}).amount(),
        78770);
    EXPECT_EQ(
        value(
            "select sum(CODE_DEBITO - CODE_CREDITO) from COMPROBANTE_DETALLE join COMPROBANTE_ENCABEZADO using (ENCO_CONSEC) "
            "where ENCO_TIPOREF = 31 and ENCO_IDREF = ?",
            {id})
            .amount(),
        0);

    EXPECT_EQ(Form::find("Tffactventa"), &f) << "the next invoice stands ready";
    EXPECT_EQ(focus(), "TERC_NIT");
    EXPECT_EQ(pages->currentIndex(), 0);
    EXPECT_TRUE(grid(f, "CDetalle").data().isEmpty());
    type("900456789"); press("Return");
    line("000001", "1");
    save();
    EXPECT_EQ(last()["FACT_NUMERO"].text(), number(1));
}

TEST_F(InvoiceEditor, TakesTheMoneyOfACashSale)
{
    start("CAJERO");
    type("222222222222"); press("Return");
    EXPECT_EQ(focus(), "FACT_NOMTERC") << "whoever has no record says his name";
    type("Ana Pérez"); press("Return");
    line("000002", "2");
    save();
    const Row stored = last();
    EXPECT_EQ(stored["FACT_NOMTERC"].text(), "Ana Pérez");
    EXPECT_EQ(stored["FACT_TOTAL"].amount(), 9900);
    EXPECT_EQ(stored["FACT_RECIBIDO"].amount(), 9900);
    const Row receipt = fdm.Quorvan.row(
        "select * from RECIBOS_CAJA join RECIBOS_CAJA_PAGO using (RECA_ID) join RECIBOS_CAJA_DETALLE using (RECA_ID) "
        "where RCDE_TIPODOC = 31 and RCDE_IDDOC = ?",
        {stored["FACT_ID"]});
    EXPECT_EQ(receipt["PREF_PRE"].text(), "JC");
    EXPECT_EQ(receipt["RECA_CONC"].text(), "Ab. factura FC" + stored["FACT_NUMERO"].text());
    EXPECT_EQ(receipt["RCPA_MONTO"].amount(), 9900);
    EXPECT_EQ(receipt["CAJA_ID"].integer(), 2);
    EXPECT_EQ(value("select sum(MVCL_VALOR) from MOVIMIENTO_CLIENTES where MVCL_TIPODOC = 31 and MVCL_IDDOC = ?",
                  {stored["FACT_ID"]})
                  .amount(),
        0);
}

TEST_F(InvoiceEditor, StoresTheReceiptAsItWasTaken)
{
    start("CAJERO");
    type("222222222222"); press("Return", 2);
    line("000002", "2");
    inDialogs({[] { type("Tarjeta d"); press("Return"); press("F2"); }}, [] { press("F4"); });
    save();
    const Value receipt = value(
        "select RECA_ID from RECIBOS_CAJA_DETALLE where RCDE_TIPODOC = 31 and RCDE_IDDOC = ?", {last()["FACT_ID"]});
    EXPECT_EQ(
        value("select list(FOPA_ID || ':' || RCPA_MONTO) from RECIBOS_CAJA_PAGO where RECA_ID = ?", {receipt}).text(),
        "3:9900.00");
    EXPECT_EQ(
        value(
            "select sum(CODE_DEBITO) from COMPROBANTE_DETALLE join COMPROBANTE_ENCABEZADO using (ENCO_CONSEC) where ENCO_TIPOREF = 64 "
            "and ENCO_IDREF = (select COFA_IDDES from CONSOLIDADO_FALTANTES where COFA_TIPOORI = 61 and COFA_IDORI = ?)",
            {receipt})
            .amount(),
        9900)
        << "at the bank";
}

TEST_F(InvoiceEditor, StoresNoCashSaleWhoseReceiptIsCancelled)
{
    start("CAJERO");
    type("222222222222"); press("Return", 2);
    line("000002", "2");
    const Value before = last()["FACT_ID"];
    inDialogs({[] { press("Esc"); }}, [] { press("F4"); });
    inDialogs({[] { press("Esc"); }}, [] { press("F2"); });
    EXPECT_EQ(last()["FACT_ID"].integer(), before.integer());

    execute("delete from INTERFAZ_CAJA where TIDO_COD = 61");             // no receipt can be completed: the sale isn't lost
    inDialogs({[] { press("Esc"); }}, [] { save(); });
    EXPECT_GT(last()["FACT_ID"].integer(), before.integer());
}

// The money is in the drawer, also where it paid a sale on credit.
TEST_F(InvoiceEditor, AReceiptThatFailsIsToldAndCanBeMadeLater)
{
    execute("create trigger FAILS for RECIBOS_CAJA before insert as begin exception RULE 'La caja está cerrada.'; end");
    for (const auto &[user, customer] : {std::pair("CAJERO", "222222222222"), {"VENDEDOR1", "900234567"}}) {
        start(user);
        type(customer); press("Return", 2);
        line("000002", "2");
        inDialogs({[] { press("F2"); }}, [] { press("F4"); });
        const Value before = last()["FACT_ID"];
        expect("La caja está cerrada.");
        expect("La factura quedó grabada sin su recibo de caja. Regístrelo en \"Contados sin recibo\".");
        save();
        const Row sold = last();
        EXPECT_GT(sold["FACT_ID"].integer(), before.integer());
        EXPECT_EQ(value("select SALDO from CONTADOS_SIN_RECIBO(current_date, current_date) where ID = ?", {sold["FACT_ID"]}).amount(),
            sold["FACT_RECIBIDO"].amount());
    }
}

TEST_F(InvoiceEditor, ACustomerWhoIsTakenOutLeavesNothingBehind)
{
    Form &f = start();
    const auto shown = [&](const char *field) { return f.findChild<FieldWidget *>(field)->field.text(); };
    type("900234567"); press("Return");
    EXPECT_NE(shown("DIAS"), "0");
    go(f, "TERC_NIT"); press("Ctrl+A"); press("Del"); press("Return");
    EXPECT_EQ(shown("FACT_NOMTERC"), "");
    EXPECT_EQ(shown("DIAS"), "0");
    EXPECT_EQ(Value(shown("FACT_RTFTEPOR")).amount(), 0);
}

TEST_F(InvoiceEditor, InvoicesAPendingOrder)
{
    Form &f = start();
    expect("Recibe mercancía hasta las 11 a.m.");
    type("900123456"); press("Return");
    const Row order = fdm.Quorvan.row(
        "select PREF_PRE || PEDI_NUMERO, PEDI_TOTAL, PEDI_ID from PEDIDOS where TERC_NIT = '900123456' and PEDI_APROBADO = 'S'");
    ::enter(f, "FACT_PEDIDO", order[0].text());
    EXPECT_EQ(grid(f, "CDetalle").data().count(), 3);
    save();
    const Row stored = last();
    EXPECT_EQ(stored["FACT_TOTAL"].amount(), order[1].amount());
    EXPECT_EQ(stored["FACT_PEDIDO"].text(), order[0].text());
    EXPECT_EQ(
        value("select sum(PEDE_CANT - PEDE_FACTURAD) from PEDIDOS_DETALLE where PEDI_ID = ?", {order[2]}).amount(), 0);
}

TEST_F(InvoiceEditor, SellsNothingWithoutAUnit)
{
    Form &f = start();
    type("900234567"); press("Return");
    type("000029"); press("Return"); type("2"); press("Return");
    GridView &lines = grid(f, "CDetalle");
    for (const char *unit : {"caj", " "}) {
        lines.go(lines.data()["FADE_UNIDAD"]);
        type(unit); press("Return");
    }
    EXPECT_EQ(cell(f, "CDetalle", 0, "FADE_UNIDAD"), "UNIDAD");
    EXPECT_EQ(cell(f, "CDetalle", 0, "FADE_PRUNIT"), "1,770.00");
    save();
}

TEST_F(InvoiceEditor, ADeletedUnitIsTheArticlesOwnAndKeepsItsTypedPrice)
{
    Form &f = start();
    type("900234567"); press("Return");
    type("000029"); press("Return"); type("2"); press("Return");
    GridView &lines = grid(f, "CDetalle");
    for (auto [column, text, price] : {std::tuple{"FADE_UNIDAD", "caj", "1,770.00"}, {"FADE_PRUNIT", "1800", "1,800.00"}, {"FADE_UNIDAD", "regalo", "1,770.00"}}) {
        if (*text == 'r')                                 // one piece, too, at another price
            execute("insert into UNIDAD_ARTICULO (ARTI_COD, UNAR_UNIDAD, UNAR_FACCAN, UNAR_FACPRE, UNAR_ACTIVA, UNAR_COMPRA, UNAR_VENTA, UNAR_PTOVTA) "
                    "values ('000029', 'REGALO', 1, 1.5, 'S', 'N', 'S', 'S')");
        lines.go(lines.data()[column]);
        type(text); press("Return");
        lines.go(lines.data()["FADE_UNIDAD"]);
        press("Delete");
        EXPECT_EQ(cell(f, "CDetalle", 0, "FADE_UNIDAD"), "UNIDAD");
        EXPECT_EQ(cell(f, "CDetalle", 0, "FADE_PRUNIT"), price);
    }
    save();
}

TEST_F(InvoiceEditor, SellsBoxesOfAnArticleKeptByLots)
{
    Form &f = start();
    type("900234567"); press("Return");
    type("000029"); press("Return"); type("2"); press("Return");
    type("caj"); press("Return");
    EXPECT_EQ(cell(f, "CDetalle", 0, "FADE_UNIDAD"), "CAJA");
    EXPECT_EQ(cell(f, "CDetalle", 0, "FADE_PRUNIT"), "42,480.00");
    save();
    const Row line = fdm.Quorvan.row("select * from FACTURAS_DETALLE where FACT_ID = ?", {last()["FACT_ID"]});
    EXPECT_EQ(line["FADE_LOTE"].text(), "A-1001");
    EXPECT_EQ(line["FADE_FACTOR"].amount(), 24);
    EXPECT_EQ(value("select SALDO from SALDO_LOTE('000029', '01', 'A-1001')").amount(), 173 - 48);
}

TEST_F(InvoiceEditor, ReadsTheBarcodeOfAScale)
{
    Form &f = start("CAJERO");
    type("222222222222"); press("Return", 2);
    type("2003470012509"); press("Return");
    EXPECT_EQ(cell(f, "CDetalle", 0, "FADE_CODBAR"), "347");
    EXPECT_EQ(cell(f, "CDetalle", 0, "FADE_CANT"), "1.25");
    EXPECT_EQ(cell(f, "CDetalle", 0, "FADE_DESC"), "Papa pastusa");
    set("INVENTARIO", "EXISTENCIAS", "ACCION A TOMAR SI LA EXISTENCIA ES INSUFICIENTE", "PROHIBIR");
    press("Down");
    type("000002"); press("Return"); type("1"); press("Down"); press("Up");
    execute("update EXISTENCIA_MES set EXME_CANT = 0 where ARTI_COD = '000002'");
    type("2003470012509"); press("Return");               // in place of what is sold out now
    EXPECT_EQ(cell(f, "CDetalle", 1, "FADE_CANT"), "1.25");
    press("Down");
    for (const char *wrong : {"2003x70012509", "29", "9999"}) {
        expect("Código no encontrado");
        type(wrong); press("Return");
        EXPECT_EQ(cell(f, "CDetalle", 2, "FADE_CODBAR"), "") << wrong;
        EXPECT_EQ(grid(f, "CDetalle").column()->name, "FADE_CODBAR") << "to be typed again";
    }
    save();
}

TEST_F(InvoiceEditor, TheQuantityFollowsAnArticleFromTheSearch)
{
    Form &f = start();
    type("900234567"); press("Return");
    type("?azucar"); press("Return");
    press("Down"); press("Return");
    type("3"); press("Down");
    EXPECT_EQ(cell(f, "CDetalle", 0, "FADE_CANT"), "3.00");
    EXPECT_EQ(cell(f, "CDetalle", 0, "FADE_DESC").left(6), "Azúcar");
    expect("Si cancela ahora perderá los datos no grabados, continuar?", Answer::Yes);
    press("Esc");
}

TEST_F(InvoiceEditor, TakesUpAnInvoiceWhoseSaveWasInterrupted)
{
    execute(
        "insert into FACTURAS (FACT_ID, PREF_PRE, FACT_NUMERO, FACT_FECHA, FACT_VENCE, PTVT_ID, BODE_COD, VEND_COD, TERC_NIT, FACT_NOMCLIENTE, FACT_IVAINC, FACT_USUARIO) "
        "values (0, 'FB', ?, current_date, current_date, 1, '01', 2, '900234567', 'Hotel', 'N', 'VENDEDOR1')",
        {number()});
    execute(
        "insert into FACTURAS_DETALLE (FACT_ID, FADE_ITEM, BODE_COD, ARTI_COD, FADE_CODBAR, FADE_DESC, FADE_CANT, FADE_UNIDAD, FADE_PRUNIT, FADE_IVAPORC, FADE_DTOPORC, "
        "FADE_TOTAL, FADE_IVAMONTO, FADE_CONSUMO, LIPR_COD) values (0, 1, '01', '000001', '000001', 'Arroz', 3, 'UNIDAD', 2300, 0, 0, 6900, 0, 0, 2)");
    const QString question =
        "Se encontró una factura previa que no está correctamente registrada. Desea Eliminarla o Recuperarla?";
    expect(question, Answer::Retry);
    Form &f = start();
    EXPECT_EQ(cell(f, "CDetalle", 0, "FADE_TOTAL"), "6,900.00");
    go(f, "CDetalle"); press("Down");
    line("000002", "1");
    save();
    EXPECT_EQ(last()["FACT_TOTAL"].amount(), Amount("11290"));
    EXPECT_EQ(last()["FACT_NUMERO"].text(), number());
    EXPECT_EQ(value("select count(*) from FACTURAS where FACT_ID = 0").integer(), 0);
    EXPECT_EQ(value("select sum(MVAR_CANT) from MOVIMIENTO_ARTICULO where MVAR_TIPODOC = 31 and MVAR_IDREF = ?",
                  {last()["FACT_ID"]})
                  .amount(),
        -4);
    closeForms();

    execute(
        "insert into FACTURAS (FACT_ID, PREF_PRE, FACT_NUMERO, FACT_FECHA, PTVT_ID, VEND_COD, TERC_NIT, FACT_IVAINC) "
        "values (0, 'FB', ?, current_date, 1, 2, '900234567', 'N')",
        {number(1)});
    expect(question, Answer::Abort);
    open("Tffactventa");
    EXPECT_EQ(last()["FACT_ANULADO"].text(), "S");
    EXPECT_EQ(last()["FACT_NUMERO"].text(), number(1)) << "its number stays used";
}

TEST_F(InvoiceEditor, SplitsAKitByTheVatOfItsComponents)
{
    set("FACTURACION", "DOCUMENTOS", "FACTURAR ENSAMBLES DISCRIMINANDO TARIFAS DE IVA DE LOS COMPONENTES", "SI");
    Form &f = start();
    DataSet &lines = grid(f, "CDetalle").data();
    type("900234567"); press("Return");
    line("000387", "2");
    EXPECT_EQ(lines.count(), 4);
    EXPECT_EQ(cell(f, "CDetalle", 0, "FADE_TOTAL"), "0.00");
    for (int i = 1; i < 4; ++i) EXPECT_EQ(cell(f, "CDetalle", i, "FADE_CANT"), "2.00");
    Amount parts;
    for (int i = 1; i < 4; ++i) parts += lines["FADE_PRUNIT"].at(i).amount();
    EXPECT_EQ(parts, lines["FADE_PRUNIT"].at(0).amount());

    lines.moveTo(0);
    press("Return"); type("3"); press("Down");
    EXPECT_EQ(lines.count(), 4) << "no further parts";
    EXPECT_EQ(cell(f, "CDetalle", 3, "FADE_CANT"), "3.00");
    lines.moveTo(0);
    lines["FADE_CODBAR"] = "000002";                      // in its place: at its price, and without the parts
    lines.post();
    EXPECT_EQ(lines.count(), 1);
    EXPECT_EQ(cell(f, "CDetalle", 0, "FADE_TOTAL"), "13,171.20");
    lines["FADE_CODBAR"] = "000387";
    lines.post();
    EXPECT_EQ(lines.count(), 4);
    lines.moveTo(1);
    expect("Debe borrar el ensamble completo.");
    press("Ctrl+Del");
    press("Up");
    press("Ctrl+Del");
    EXPECT_EQ(lines.count(), 0);

    set("FACTURACION", "ARTICULOS", "PERMITIR PRECIOS DE VENTA MENORES QUE EL COSTO", "SI");
    closeForms();
    Form &g = start();
    type("900234567"); press("Return");
    type("000387"); press("Return"); type("4"); press("Return");          // what follows is for the kit, not for its last part
    press("F12"); press("Ctrl+A"); type("100000"); press("F5");
    press("F5"); type("02"); press("Return"); press("F5");
    DataSet &kit = grid(g, "CDetalle").data();
    kit.leave();
    EXPECT_NEAR(g.findChild<FieldWidget *>("FACT_TOTAL")->field.text().toDouble(), 100000, 10);
    EXPECT_EQ(kit["BODE_COD"].at(0).text(), "02");
    expect("Perderá los items previamente digitados, Continuar?", Answer::Yes);
}

TEST_F(InvoiceEditor, OneDownTooManyReplacesNoKit)
{
    set("FACTURACION", "DOCUMENTOS", "FACTURAR ENSAMBLES DISCRIMINANDO TARIFAS DE IVA DE LOS COMPONENTES", "SI");
    set("FACTURACION", "ARTICULOS", "PERMITIR PRECIOS DE VENTA MENORES QUE EL COSTO", "SI");
    Form &f = start();
    type("900234567"); press("Return");
    go(f, "CDetalle");
    line("000387", "2");
    press("Down");
    line("000002", "3");
    EXPECT_EQ(cell(f, "CDetalle", 0, "FADE_CODBAR"), "000387");
    EXPECT_EQ(cell(f, "CDetalle", 4, "FADE_CODBAR"), "000002");
    expect("Perderá los items previamente digitados, Continuar?", Answer::Yes);
}

// As if the right one had been typed first.
TEST_F(InvoiceEditor, AKitCostsTheSameOnceTheCustomerPaysVatAgain)
{
    set("FACTURACION", "FACTURAS", "PERMITIR CAMBIAR EL CLIENTE CUANDO HAY ITEMS DIGITADOS", "SI");
    set("FACTURACION", "FACTURAS", "MOSTRAR OBSERVACIONES DEL CLIENTE AL LLAMARLO EN LA FACTURA", "NO");
    set("FACTURACION", "ARTICULOS", "PERMITIR PRECIOS DE VENTA MENORES QUE EL COSTO", "SI");
    execute("update CLIENTES set CLIE_EXENTO = 'S' where TERC_NIT = '900456789'");
    execute("update PREFIJOS set PREF_IVAINC = 'S' where TIDO_COD = 31");
    for (const char *byRates : {"NO", "SI"}) {
        set("FACTURACION", "DOCUMENTOS", "FACTURAR ENSAMBLES DISCRIMINANDO TARIFAS DE IVA DE LOS COMPONENTES", byRates);
        QStringList totals;
        for (const char *first : {"900234567", "900456789"}) {
            Form &f = start();
            type(first); press("Return");
            go(f, "CDetalle");
            line("000387", "2");
            f.findChild<FieldWidget *>("TERC_NIT")->field.type("900234567"); settle();
            totals << cell(f, "CDetalle", 0, "FADE_PRUNIT") + ' ' + f.findChild<FieldWidget *>("FACT_TOTAL")->field.text();
            expect("Perderá los items previamente digitados, Continuar?", Answer::Yes);
            closeForms();
        }
        EXPECT_EQ(totals[0], totals[1]) << byRates;
    }
}
