// What was agreed with a customer holds in whatever is made of it.
#include "chain.h"
#include "printing/recorder.h"
#include "printing/sales.h"
#include "services/dmfact.h"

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

// The freight was charged with the first part; where an order has no room for it, that is said.
TEST_F(Agreed, FreightIsChargedOnce)
{
    execute("update PREFIJOS set PREF_FLETE = 'S' where TIDO_COD in (31, 34)");
    execute("update CIUDADES set CIUD_FLEMIN = 5000");
    start(Pedido);
    line("000002", "12"); line("000008", "10");
    const Row ordered = store(Pedido);
    Form &f = take(ordered, Factura);
    EXPECT_EQ(lines(f).count(), 3);
    lines(f).first();
    put(f, "FADE_CANT", "5");
    press("Down");
    store(Factura);
    all(ordered, Factura);
    EXPECT_EQ(value("select count(*) from FACTURAS_DETALLE join FACTURAS using (FACT_ID) where FACT_FECHA = current_date and ARTI_COD = '.flete'"), 1);

    set("FACTURACION", "PEDIDOS", "NUMERO DE ITEMS EN PEDIDO", "1");
    expect("El flete no se agregó: no caben más items en el pedido.");
    make(Pedido, "000002", "12");
}

// Under another prefix, whose prices include VAT, each line bears the consumption tax that it had: the order's, or that of its list.
TEST_F(Agreed, AnotherPrefixChargesTheSameConsumptionTax)
{
    const auto tax = [this](const char *amount) { execute("update ARTICULO set ARTI_CONSUMO = ? where ARTI_COD = '000294'", {amount}); };
    const auto sell = [this](Form &f) {
        expect("Hay artículos registrados en la bodega anterior, actualizar el detalle a la nueva bodega?", Answer::No);
        ::enter(f, "PREF_PRE", "FC");
        return store(Factura)["TOTAL"].amount();
    };
    tax("100");
    const Row ordered = make(Pedido, "000294", "10");
    tax("300");
    EXPECT_EQ(sell(take(ordered, Factura)), ordered["TOTAL"].amount());

    execute("update PRECIOS_ARTICULO set PRAR_CONSUMO = 50 where ARTI_COD = '000294'");
    Form &f = start(Factura);
    line("000294", "10");
    sell(f);
    EXPECT_EQ(value("select CONSUMO from SALES_LINES where TIDO_COD = 31 and ID = ?", {last(Factura)["ID"]}).amount(), 500);
}

// Whether prices hold the consumption tax was decided when they were agreed on.
TEST_F(Agreed, CostsTheSameThoughConsumptionTaxIsCountedAnotherWaySince)
{
    const auto holdsIt = [this](const char *yes) {
        set("FACTURACION", "ARTICULOS", "IMPOCONSUMO INCLUIDO EN EL PRECIO BASE DE VENTA ANTES DE IVA", yes);
    };
    execute("update ARTICULO set ARTI_CONSUMO = 300 where ARTI_COD = '000294'");
    for (const char *included : {"N", "S"}) {
        execute("update PREFIJOS set PREF_IVAINC = ? where TIDO_COD = 31", {included});
        for (SalesDocument agreed : {Cotizacion, Pedido, Remision})
            for (bool held : {false, true}) {
                holdsIt(held ? "SI" : "NO");
                const Row first = make(agreed, "000294", "10");
                holdsIt(held ? "NO" : "SI");
                EXPECT_EQ(all(first, Factura)["TOTAL"].amount(), first["TOTAL"].amount()) << agreed << held << included;
            }
    }
}

// What takes another's place costs the same, with its own VAT, where it is sold in that unit and was not delivered yet.
TEST_F(Agreed, AnotherArticleTakesTheLine)
{
    Form &f = start(Pedido);
    line("000002", "12"); line("000001", "2");
    ::enter(f, "PEDI_DTOMONTO", "1000");
    const Row ordered = store(Pedido);
    const auto swap = [&](const char *article) {
        fdmfact.pedido_consultar = ordered["ID"].text();
        go(open("Tfconspedido"), "CDetalle");
        press("F9"); type(article); press("Return"); press("F2");
    };
    const Value vat = value("select TAIV_PORC from ARTICULO join TARIFA_IVA using (TAIV_COD) where ARTI_COD = '000021'");
    swap("000021");
    const Row line = fdm.Quorvan.row("select * from PEDIDOS_DETALLE where PEDI_ID = ? and PEDE_ITEM = 1", {ordered["ID"]}), now = last(Pedido);
    EXPECT_EQ(line["ARTI_COD"].text(), "000021");
    EXPECT_EQ(line["PEDE_IVAPORC"].amount(), vat.amount());
    EXPECT_EQ(line["PEDE_CANT"].amount(), 12);
    EXPECT_EQ(now["DTOMONTO"].amount(), 1000);
    EXPECT_EQ(withoutVat(now), withoutVat(ordered));
    EXPECT_NE(now["IVAMONTO"].amount(), ordered["IVAMONTO"].amount());
    closeForms();

    execute("update ARTICULO set ARTI_UNIDAD = 'LITRO' where ARTI_COD = '000003'");
    expect("El artículo 000003 no se maneja en " + line["PEDE_UNIDAD"].text() + ".");
    swap("000003");
    EXPECT_EQ(all(ordered, Factura)["TOTAL"].amount(), now["TOTAL"].amount());
}

// Ordered is all that there is; a kit reserves what it is made of.
TEST_F(Agreed, AnOrderPromisesWhatItStillHasToDeliver)
{
    set("INVENTARIO", "EXISTENCIAS", "ACCION A TOMAR SI LA EXISTENCIA ES INSUFICIENTE", "PROHIBIR");
    const auto stock = [&](const char *column, const Value &article) {
        return value(QString("select %1 from EXISTENCIAS_UNIDAD_BOD(?, current_date, '', '01')").arg(column), {article}).amount();
    };
    const int all = int(stock("EXISTENCIA - RESERVADO", "000002").whole());
    const Row ordered = make(Pedido, "000002", qPrintable(QString::number(all)));
    put(take(ordered, Remision), "RVDE_CANT", QString::number(all - 10));
    press("Down");
    store(Remision);
    fdmfact.pedido_consultar = ordered["ID"].text();
    const Amount promised = stock("RESERVADO", "000008");
    put(open("Tfconspedido"), "PEDE_CANT", QString::number(all - 1));
    press("Down");
    line("000008", "5");
    saveUnprinted("Tfimprpedido");
    closeForms();
    EXPECT_EQ(value("select PEDE_CANT from PEDIDOS_DETALLE where PEDI_ID = ? and PEDE_ITEM = 1", {ordered["ID"]}).amount(), all - 1);
    EXPECT_EQ(stock("RESERVADO", "000008"), Amount(promised + 5)) << "what was added, too";

    const Row part = fdm.Quorvan.row("select first 1 ARPR_COMP, ARPR_CANT from ARTICULOS_PRODUCTO where ARTI_COD = '000390' order by ARPR_ITEM");
    const Amount before = stock("RESERVADO", part[0]);
    make(Pedido, "000390", "10");
    EXPECT_EQ(stock("RESERVADO", part[0]), Amount(before + part[1].amount() * 10));
}

TEST_F(Agreed, AKitAndItsPartAloneArePromisedTogether)
{
    set("INVENTARIO", "EXISTENCIAS", "ACCION A TOMAR SI LA EXISTENCIA ES INSUFICIENTE", "PROHIBIR");
    const Amount all = value("select EXISTENCIA from EXISTENCIAS_UNIDAD_BOD('000295', current_date, '', '01')").amount();
    const Value before = last(Pedido)["ID"];
    start(Pedido);
    line("000295", qPrintable(all.text(0))); line("000388", "1");
    expect("La existencia del artículo 000295 no alcanza, contando lo que llevan los ensambles. Revise las cantidades.");
    press("F2");
    EXPECT_EQ(last(Pedido)["ID"], before);
    DataSet &lines = grid(*Form::find("Tfpedido"), "CDetalle").data();
    lines.moveTo(0);
    lines.edit();
    lines["PEDE_CANT"] = 1;
    lines.post();
    EXPECT_GT(store(Pedido)["ID"].integer(), before.integer());
}

TEST_F(Agreed, WhatWasQuotedIsFreeAgainWithoutItsSubstitute)
{
    start(Cotizacion);
    line("000008", "10"); line("000002", "10");
    const Row quoted = store(Cotizacion), ordered = all(quoted, Pedido);
    const auto taken = [&] {
        return value("select CTDE_PEDIDO from COTIZACIONES_DETALLE where COTI_ID = ? and ARTI_COD = '000008'", {quoted["ID"]}).amount();
    };
    const auto again = [&]() -> Form & {
        fdmfact.pedido_consultar = ordered["ID"].text();
        Form &f = open("Tfconspedido");
        go(f, "CDetalle");
        return f;
    };
    again();
    press("F9"); type("000021"); press("Return"); press("F2");
    closeForms();
    EXPECT_EQ(taken(), 10);
    put(again(), "PEDE_CANT", "4");
    press("Down");
    saveUnprinted("Tfimprpedido");
    closeForms();
    EXPECT_EQ(taken(), 4);
    again();
    press("Ctrl+Delete");
    saveUnprinted("Tfimprpedido");
    EXPECT_EQ(taken(), 0);
}

TEST_F(Agreed, AnAdvanceStaysOnceAnInvoiceWasPaidWithIt)
{
    set("FACTURACION", "FACTURAS", "CRUZAR ANTICIPOS DE CLIENTES EN LA LIQUIDACION DE LA FACTURA", "SI");
    set("GENERAL", "GENERAL", "ESTABLECER CONTROL DEL PORQUE SE ANULAN LOS DOCUMENTOS", "NO");
    start(Pedido);
    line("000002", "12");
    inDialogs({[] { press("F2"); }}, [] { press("F4"); });
    const Row ordered = store(Pedido);
    const Value receipt = value("select first 1 PREF_PRE || RECA_NUMERO from RECIBOS_CAJA order by RECA_ID desc");
    Form &f = start(Factura);
    line("000002", "12");
    ::enter(f, "FACT_ANTICIPO", "20000");
    const Row sold = store(Factura);
    open("Tfbuscpedido");
    expect("Esta seguro de anular el pedido " + ordered["DOCUMENTO"].text() + "?", Answer::Yes);
    expect("El pedido fue cancelado con el recibo " + receipt.text() + ". Desea anular el recibo?", Answer::Yes);
    expect("Se presento el siguiente error: No se puede anular el recibo de caja ya que su anticipo fue utilizado en: Factura " + sold["DOCUMENTO"].text());
    press("F3");
    EXPECT_EQ(last(Pedido)["ANULADO"].text(), "N");
}

// It needs no receipt then, and the money counts as collected once it pays the sale.
TEST_F(Agreed, AnAdvanceMayPayACashSaleWhole)
{
    set("FACTURACION", "FACTURAS", "CRUZAR ANTICIPOS DE CLIENTES EN LA LIQUIDACION DE LA FACTURA", "SI");
    start(Pedido);
    line("000002", "12");
    inDialogs({[] { press("F2"); }}, [] { press("F4"); });
    store(Pedido);
    const auto receipts = [this] { return value("select count(*) from RECIBOS_CAJA").integer(); };
    const auto collected = [this] { return value("select coalesce(sum(MONTO), 0) from COLLECTED(current_date, current_date, 0)").amount(); };
    const qint64 before = receipts();
    const Amount others = collected();
    Form &f = start(Factura);
    ::enter(f, "PREF_PRE", "FC");
    go(f, "CDetalle");
    line("000002", "2");
    const Value net = field(f, "NETO");
    ::enter(f, "FACT_ANTICIPO", net.text());
    const Row sold = store(Factura);
    EXPECT_EQ(value("select SALDO from SALDO_DOC_CARTERA(31, ?, date '9999-12-31', 0)", {sold["ID"]}), 0);
    EXPECT_EQ(receipts(), before);
    EXPECT_EQ(collected(), others + net.amount());
}

// Two notes, out of two warehouses, become one line of the invoice.
TEST_F(Agreed, GoodsOfNotesThatWereAddedUpComeBackToEachWarehouse)
{
    set("FACTURACION", "DOCUMENTOS", "SUMAR CANTIDADES PENDIENTES AL CONSOLIDAR DOCUMENTOS", "SI");
    std::vector<Row> notes;
    for (const char *warehouse : {"01", "02"}) {
        Form &f = start(Remision);
        type("000002"); press("Return"); type("4"); press("Return");
        lines(f)["BODE_COD"] = warehouse;
        press("Down");
        notes.push_back(store(Remision));
    }
    together(notes, Factura);
    const Row sold = store(Factura);
    Form &f = start(Devolucion);
    expect("Desea traer todos los items de la factura?", Answer::Yes);
    ::enter(f, "DEVT_FACTURA", sold["DOCUMENTO"].text());
    store(Devolucion);
    EXPECT_EQ(value("select count(*) from (select BODE_COD from MOVIMIENTO_ARTICULO where ARTI_COD = '000002' and MVAR_FECHA = current_date "
                    "group by 1 having sum(MVAR_CANT) <> 0)"), 0);
    expectSound();
}

// Of an invoice that two notes deliver, out of two lots.
TEST_F(Agreed, GoodsComeBackToWhereTheirNotesTookThem)
{
    set("FACTURACION", "FACTURAS", "AFECTAR INVENTARIO CON LA FACTURA", "NO");
    set("FACTURACION", "DOCUMENTOS", "MOSTRAR COLUMNA DE LOTE POR ITEM", "SI");
    const Row sold = make(Factura, "000029", "10");
    for (const char *part : {"6", "4"}) {
        Form &f = take(sold, Remision);
        lines(f).edit();
        lines(f)["RVDE_CANT"] = Amount(part);
        QStringList lots;
        for (const Row &r : fdm.Quorvan.select("select LOTE from LISTA_LOTES('000029', '01', 10)")) lots << r[0].text();
        ASSERT_GT(lots.size(), 1);
        lines(f)["RVDE_LOTE"] = lots[*part == '4'];
        lines(f).post();
        store(Remision);
    }
    start(Devolucion);
    expect("Desea traer todos los items de la factura?", Answer::Yes);
    ::enter(*Form::find("Tfdevolucion"), "DEVT_FACTURA", sold["DOCUMENTO"].text());
    store(Devolucion);
    EXPECT_EQ(value("select count(*) from (select MVAR_LOTE, BODE_COD from MOVIMIENTO_ARTICULO where ARTI_COD = '000029' and MVAR_FECHA = current_date "
                    "group by 1, 2 having sum(MVAR_CANT) <> 0)"), 0);
    EXPECT_EQ(value("select count(*) from DEVOLUCIONES_VENTAS_DETALLE where DEVT_ID = ?", {last(Devolucion)["ID"]}), 2);
    expectSound();
}

TEST_F(Agreed, WhatTheCustomerGotComesBackBeforeWhatHeWaitsFor)
{
    set("FACTURACION", "FACTURAS", "AFECTAR INVENTARIO CON LA FACTURA", "NO");
    const Row sold = make(Factura, "000029", "10");
    lines(take(sold, Remision))["RVDE_CANT"] = 4;
    store(Remision);
    Form &f = start(Devolucion);
    expect("Desea traer todos los items de la factura?", Answer::No);
    ::enter(f, "DEVT_FACTURA", sold["DOCUMENTO"].text());
    go(f, "CDetalle");
    line("000029", "3");
    store(Devolucion);
    Form &rest = start(Devolucion);
    expect("Desea traer todos los items de la factura?", Answer::Yes);
    ::enter(rest, "DEVT_FACTURA", sold["DOCUMENTO"].text());
    EXPECT_EQ(lines(rest).sum(lines(rest)["DVDE_CANT"]), 1) << "the others have not left yet";
    store(Devolucion);
    expectSound();
}

TEST_F(Agreed, PaperSaysAllThatTheTotalIsMadeOfAndTheDelivery)
{
    for (auto [d, print, delivery] : {std::tuple{Cotizacion, &quotationPrint(), "COTI_ENTREGA"}, {Pedido, &orderPrint(), "PEDI_ENTR"}}) {
        Form &f = start(d);
        line("000002", "12");
        foot(f, d, "ADICIONAL") = 3001;
        foot(f, d, "EXTRA") = 1501;
        field(f, delivery) = "En tres días";
        const Row stored = store(d);
        Print paper(*print, *Layout::read(fdm.Quorvan, d, stored["PREFIJO"].text()));
        paper.load(int(stored["ID"].integer()));
        Recorder recorder;
        recorder.print(paper);
        for (const char *text : {"$3,001", "$1,501", "En tres días"}) EXPECT_FALSE(recorder.find(text).empty()) << d << " lacks " << text;
    }
}

// Lines have further discounts, and the foot's is that of the lines.
TEST_F(Agreed, PaperTakesEachDiscountOffOnce)
{
    for (const char *on : {"COLUMNAS DE DESCUENTO POR ITEM ADICIONALES", "DESCUENTO PIE FACTURA IGUAL A SUMA DE DESCUENTOS POR ITEM"})
        set("FACTURACION", "FACTURAS", on, "SI");
    Form &f = start(Factura);
    type("000002"); press("Return"); type("10"); press("Return");
    lines(f)["FADE_DTOPORC"] = 10;
    lines(f)["FADE_DTO1"] = 5;
    press("Down");
    const Row sold = store(Factura);
    Print paper(invoicePrint(), *Layout::read(fdm.Quorvan, Factura, sold["PREFIJO"].text()));
    paper.load(int(sold["ID"].integer()));
    Recorder recorder;
    recorder.print(paper);
    for (const char *figure : {"$44,800", "$6,496", "$38,304"}) EXPECT_FALSE(recorder.find(figure).empty()) << figure;
}

// Two orders of one article at different discounts are picked together, and only the second one's line is sold.
TEST_F(Agreed, SeveralOrdersKeepApartWhatIsTheirsAndShareWhatIsTheSame)
{
    execute("update PEDIDOS set PEDI_ANULADO = 'S'");
    Row orders[2];
    for (int i : {0, 1}) {
        Form &f = start(Pedido);
        line("000002", "10");
        press("Up");
        put(f, "PEDE_DTOPORC", i ? "8" : "0");
        press("Down");
        ::enter(f, "PEDI_DTOPOR", "5");
        field(f, "VEND_COD") = 2;
        field(f, "PEDI_REFERENCIA") = QString("Obra %1").arg(i);
        orders[i] = store(Pedido);
    }
    execute("update PEDIDOS set PEDI_APROBADO = 'S'");
    Form &f = start(Factura);
    inDialogs({[] { press("Ctrl+A"); press("F4"); }}, [&] { ::enter(f, "FACT_PEDIDO", "?"); });
    ASSERT_EQ(lines(f).count(), 2);
    EXPECT_EQ(field(f, "FACT_DTOPOR").amount(), 5);
    EXPECT_EQ(field(f, "VEND_COD").integer(), 2);
    EXPECT_EQ(field(f, "FACT_REFERENCIA").text(), "");
    ASSERT_TRUE(lines(f).locate(lines(f)["FADE_DTOPORC"], 0));
    lines(f).remove();
    EXPECT_EQ(store(Factura)["TOTAL"].amount(), orders[1]["TOTAL"].amount());
    for (int i : {0, 1})
        EXPECT_EQ(value("select USADO from SALES_LINES where TIDO_COD = 34 and ID = ?", {orders[i]["ID"]}).amount(), i ? 10 : 0) << i;
    EXPECT_EQ(all(orders[0], Factura)["TOTAL"].amount(), orders[0]["TOTAL"].amount());
    expectSound();
}

// All that somebody ordered in months is marked at once: the invoice takes what it has room for.
TEST_F(Agreed, HundredsOfOrdersMayBeMarkedForOneInvoice)
{
    execute("update PEDIDOS set PEDI_ANULADO = 'S'");
    const Value one = make(Pedido, "000002", "1")["ID"];
    for (int id = 1001; id < 1260; ++id) {
        execute("insert into PEDIDOS (PEDI_ID, PREF_PRE, PEDI_NUMERO, TIDO_COD, PEDI_FECHA, PTVT_ID, VEND_COD, TERC_NIT, PEDI_SUCURSAL, PEDI_IVAINC, PEDI_TOTAL) "
                "select ?, PREF_PRE, '', TIDO_COD, PEDI_FECHA, PTVT_ID, VEND_COD, TERC_NIT, PEDI_SUCURSAL, PEDI_IVAINC, PEDI_TOTAL from PEDIDOS where PEDI_ID = ?", {id, one});
        execute("insert into PEDIDOS_DETALLE (PEDI_ID, PEDE_ITEM, ARTI_COD, BODE_COD, PEDE_CANT, PEDE_UNIDAD, PEDE_FACTOR, PEDE_DESC, PEDE_PRUNIT, PEDE_IVAPORC, PEDE_IVAMONTO, PEDE_TOTAL) "
                "select ?, PEDE_ITEM, ARTI_COD, BODE_COD, PEDE_CANT, PEDE_UNIDAD, PEDE_FACTOR, 'Arroz', PEDE_PRUNIT, PEDE_IVAPORC, PEDE_IVAMONTO, PEDE_TOTAL from PEDIDOS_DETALLE where PEDI_ID = ?", {id, one});
    }
    execute("update PEDIDOS set PEDI_APROBADO = 'S'");
    Form &f = start(Factura);
    expect("No se pueden agregar más items, consulte el número máximo de items en la autorización de numeración.");
    expect("No caben más items en el documento. Faltaron: " + QStringList(10, "Arroz").join(", ") + " y 190 más");
    inDialogs({[] { press("Ctrl+A"); press("F4"); }}, [&] { ::enter(f, "FACT_PEDIDO", "?"); });
    EXPECT_EQ(value("select count(*) from FACTURAS_DETALLE where FACT_ID = ?", {store(Factura)["ID"]}), 60);
}

// One that was marked with another, whose lines were then removed, brings nothing of the other's foot, and the other keeps it.
TEST_F(Agreed, EachOrderKeepsItsOwnFoot)
{
    const auto with = [this](const char *article, const char *name, const char *amount) {
        Form &f = start(Pedido);
        line(article, "10");
        ::enter(f, qPrintable("PEDI_" + QString(name)), amount);
        return store(Pedido);
    };
    for (auto [name, amount] : {std::pair{"DTOMONTO", "2000"}, {"DTOPOR", "20"}, {"ADICIONAL", "10000"}}) {
        SCOPED_TRACE(name);
        const Row plain = with("000002", "DTOPOR", "0"), other = with("000008", name, amount);
        Form &f = together({plain, other}, Factura);
        ASSERT_TRUE(lines(f).locate(lines(f)["ARTI_COD"], "000008"));
        lines(f).remove();
        EXPECT_EQ(store(Factura)["TOTAL"].amount(), plain["TOTAL"].amount());
        EXPECT_EQ(all(other, Factura)["TOTAL"].amount(), other["TOTAL"].amount());
    }

    const std::vector ordered{with("000002", "DTOMONTO", "4000"), with("000008", "DTOMONTO", "2000")};
    Form &half = together(ordered, Factura);
    for (int i : {0, 1}) { lines(half).moveTo(i); put(half, "FADE_CANT", "5"); press("Down"); }
    store(Factura);
    together(ordered, Factura);
    store(Factura);
    EXPECT_EQ(value("select sum(FACT_DTOMONTO) from FACTURAS where FACT_ID > ?", {last(Factura)["ID"].integer() - 2}).amount(), 6000);

    // delivered by a note that has their goods in one line
    set("FACTURACION", "DOCUMENTOS", "SUMAR CANTIDADES PENDIENTES AL CONSOLIDAR DOCUMENTOS", "SI");
    const std::vector same{with("000002", "ADICIONAL", "10000"), with("000002", "DTOPOR", "20")};
    together(same, Remision);
    EXPECT_EQ(all(store(Remision), Factura)["TOTAL"].amount(), same[0]["TOTAL"].amount() + same[1]["TOTAL"].amount());

    // and of an invoice with as much as the first had, whose price was another
    const Row first = with("000002", "ADICIONAL", "10000");
    execute("update PRECIOS_ARTICULO set PRAR_FIJO = PRAR_FIJO * 2");
    const Row second = with("000002", "DTOPOR", "20");
    Form &part = together({first, second}, Factura);
    put(part, "FADE_CANT", "10"); press("Down");
    EXPECT_EQ(store(Factura)["TOTAL"].amount(), first["TOTAL"].amount());
    EXPECT_EQ(all(second, Factura)["TOTAL"].amount(), second["TOTAL"].amount());
    expectSound();
}

// Nobody can type it again there. One that is a percentage goes on being that.
TEST_F(Agreed, AStoredQuotationKeepsTheDiscountThatWasTypedAsAnAmount)
{
    set("FACTURACION", "COTIZACIONES", "PERMITIR MODIFICAR COTIZACIONES PREVIAMENTE REGISTRADAS", "SI");
    set("GENERAL", "GENERAL", "PREGUNTAR TASA DE CAMBIO EN DOCUMENTOS DE CARTERA", "SI");
    setRate(4000);
    for (auto [name, typed, more, inPesos] : {std::tuple{"COTI_DTOMONTO", "2", "2", "8000"}, {"COTI_DTOPORC", "10", "1.32", "5268"}}) {
        SCOPED_TRACE(name);
        Form &quotation = start(Cotizacion);
        line("000002", "10");
        ::enter(quotation, name, typed);
        fdmfact.concepto_elegido = store(Cotizacion)["ID"].text();
        Form &f = open("Tfconscotizacion");
        go(f, "CDetalle");
        put(f, "CTDE_CANT", "12"); press("Down");
        EXPECT_EQ(field(f, "COTI_DTOMONTO").text(), more);
        field(f, "COTI_ENMONORI") = "N";
        EXPECT_EQ(field(f, "COTI_DTOMONTO").text(), inPesos);
        saveUnprinted("Tfimprcotizacion");
        EXPECT_EQ(last(Cotizacion)["DTOMONTO"].amount(), Amount(inPesos));
        closeForms();
    }
}

TEST_F(Agreed, WhoSellsAnotherArticleThanQuotedStoresWhatHeSees)
{
    Form &quotation = start(Cotizacion);
    line("000002", "10");
    ::enter(quotation, "COTI_DTOPORC", "10");
    Form &f = take(store(Cotizacion), Pedido);
    lines(f).first();
    put(f, "PEDE_CODBAR", "000021"); press("Down");
    const Amount seen = field(f, "PEDI_TOTAL").amount();
    const Row ordered = store(Pedido);
    EXPECT_EQ(ordered["TOTAL"].amount(), seen);
    EXPECT_EQ(ordered["CONSOLIDA"].integer(), 0);
}

// An article that he gives in exchange, and a remark.
TEST_F(Agreed, LinesBelowZeroAndTextsGoAlongOnce)
{
    for (const char *allowed : {"PERMITIR CANTIDADES NEGATIVAS EN DOCUMENTOS", "PERMITIR CANTIDADES EN CERO", "PERMITIR PRECIOS EN CERO"})
        set("FACTURACION", "DOCUMENTOS", allowed, "SI");
    const auto quote = [&] {
        Form &f = start(Cotizacion);
        line("000002", "10"); line("000008", "-2");
        type(".t"); press("Return");
        lines(f)["CTDE_DESC"] = "Sin las cajas";
        press("Down");
        return store(Cotizacion);
    };
    const Row quoted = quote();
    Form &part = take(quoted, Factura);
    EXPECT_EQ(lines(part).count(), 3);
    lines(part).first();
    put(part, "FADE_CANT", "4"); press("Down");
    Amount sold = store(Factura)["TOTAL"].amount();
    EXPECT_EQ(lines(take(quoted, Factura)).count(), 1);
    sold += store(Factura)["TOTAL"].amount();
    EXPECT_NEAR(sold.text().toDouble(), quoted["TOTAL"].text().toDouble(), 1);

    set("FACTURACION", "FACTURAS", "AFECTAR INVENTARIO CON LA FACTURA", "NO");
    const Row note = all(all(quote(), Factura), Remision);
    EXPECT_EQ(value("select MVAR_CANT from MOVIMIENTO_ARTICULO where MVAR_TIPODOC = 32 and MVAR_IDREF = ? and ARTI_COD = '000008'", {note["ID"]}), 2);
    expectSound();
}

// While its note is being typed.
TEST_F(Agreed, NothingIsDeliveredOfAnArticleThatWasSwappedInTheOrder)
{
    const Row ordered = make(Pedido, "000002", "12");
    take(ordered, Remision);
    execute("update PEDIDOS_DETALLE set ARTI_COD = '000021' where PEDI_ID = ?", {ordered["ID"]});
    const Value before = last(Remision)["ID"];
    expect("El documento original ya no tiene el artículo 000002. Tráigalo de nuevo.");
    press("F2");
    EXPECT_EQ(last(Remision)["ID"], before);
    expect("Perderá los items previamente digitados, Continuar?", Answer::Yes);
    closeForms();
    EXPECT_EQ(value("select ARTI_COD from REMISIONES_VENTA_DETALLE where REVT_ID = ?", {all(ordered, Remision)["ID"]}).text(), "000021");
}

TEST_F(Agreed, AnOrderIsRaisedBeyondWhatOthersHaveLeftOfItsQuotation)
{
    const Row quoted = make(Cotizacion, "000002", "10");
    put(take(quoted, Pedido), "PEDE_CANT", "6"); press("Down");
    const Row first = store(Pedido);
    all(quoted, Pedido);
    const auto raise = [&] { execute("update PEDIDOS_DETALLE set PEDE_CANT = 8 where PEDI_ID = ?", {first["ID"]}); };
    const char *const setting = "PERMITIR CANTIDADES MAYORES AL DOCUMENTO ORIGINAL";
    set("FACTURACION", "DOCUMENTOS", setting, "NO");
    EXPECT_THROW(raise(), DatabaseError);
    set("FACTURACION", "DOCUMENTOS", setting, "SI");
    raise();
    EXPECT_EQ(value("select USADO from SALES_LINES where TIDO_COD = 35 and ID = ?", {quoted["ID"]}).amount(), 10);
}

TEST_F(Agreed, OnlyWhatWasAddedUpKeepsItsQuantityInAnOrder)
{
    set("FACTURACION", "DOCUMENTOS", "SUMAR CANTIDADES PENDIENTES AL CONSOLIDAR DOCUMENTOS", "SI");
    const std::vector<Row> quoted{make(Cotizacion, "000002", "10"), make(Cotizacion, "000002", "3")};
    together(quoted, Pedido);
    press("Down");
    line("000021", "6");
    store(Pedido);
    EXPECT_EQ(value("select list(cast(PEDE_CANT as integer)) from PEDIDOS_DETALLE where PEDI_ID = ?", {last(Pedido)["ID"]}), "13,6");
}

// Whatever the settings allow beyond what was ordered. Another till has invoiced the note since it was brought here.
TEST_F(Agreed, NobodyTakesWhatOthersHaveTaken)
{
    set("FACTURACION", "DOCUMENTOS", "PERMITIR CANTIDADES MAYORES AL DOCUMENTO ORIGINAL", "SI");
    const Row delivered = all(make(Pedido, "000002", "12"), Remision);
    const Value before = last(Factura)["ID"];
    take(delivered, Factura);
    execute("update REMISIONES_VENTA_DETALLE set RVDE_FACTURADO = RVDE_CANT where REVT_ID = ?", {delivered["ID"]});
    expect("la Cantidad del articulo 000002 es mayor que la que queda en el documento original.");
    press("F2");
    EXPECT_EQ(last(Factura)["ID"], before);
    expect("Perderá los items previamente digitados, Continuar?", Answer::Yes);
    closeForms();
}

TEST_F(Agreed, WhatNoListHasKeepsItsPriceWhenPricesAreUpdated)
{
    set("FACTURACION", "PEDIDOS", "ACTUALIZAR PRECIOS AL TRAER DOCUMENTOS", "SI");
    Form &f = start(Cotizacion);
    line("000002", "12");
    type(".t"); press("Return");
    put(f, "CTDE_DESC", "Instalación"); put(f, "CTDE_CANT", "1"); put(f, "CTDE_PRUNIT", "50000");
    press("Down");
    const Row quoted = store(Cotizacion);
    execute("update PRECIOS_ARTICULO set PRAR_FIJO = PRAR_FIJO * 2");
    all(quoted, Pedido);
    EXPECT_EQ(value("select list(cast(b.PRUNIT / a.PRUNIT as integer)) from SALES_LINES a join SALES_LINES b on b.TIDO_COD = 34 and b.ID = ? and b.ARTI_COD = a.ARTI_COD "
                    "where a.TIDO_COD = 35 and a.ID = ?", {last(Pedido)["ID"], quoted["ID"]}).text(), "2,1");
}

// Lists are asked for all that was agreed, with its VAT, and before its discounts.
TEST_F(Agreed, CostsNoMoreWhereNobodySellsBelowAList)
{
    set("FACTURACION", "FACTURAS", "PERMITIR PRECIO MENOR AL PRECIO DE LA LISTA", "NO");
    set("FACTURACION", "FACTURAS", "COLUMNAS DE DESCUENTO POR ITEM ADICIONALES", "SI");
    set("FACTURACION", "DOCUMENTOS", "TRAER PRECIO MINIMO SEGUN CANTIDAD", "SI");
    execute("update PREFIJOS set PREF_IVAINC = iif(TIDO_COD = 35, 'S', 'N')");
    execute("update PEDIDOS set PEDI_ANULADO = 'S'");
    const Row quoted = make(Cotizacion, "000008", "30");
    Form &f = take(quoted, Pedido);
    lines(f).first();
    lines(f)["PEDE_DTO1"] = 5;
    const Row ordered = store(Pedido), delivered = all(ordered, Remision);
    take(delivered, Factura);
    put(*Form::find("Tffactventa"), "FADE_CANT", "10");
    const Amount part = withoutVat(store(Factura));
    EXPECT_NEAR(withoutVat(ordered).text().toDouble(), Amount(withoutVat(quoted) * 95 / 100).text().toDouble(), 1);
    EXPECT_NEAR(Amount(part + withoutVat(all(delivered, Factura))).text().toDouble(), withoutVat(ordered).text().toDouble(), 1);

    // two orders, summed: at their own prices, and at today's with their discounts
    set("FACTURACION", "DOCUMENTOS", "SUMAR CANTIDADES PENDIENTES AL CONSOLIDAR DOCUMENTOS", "SI");
    for (const char *updates : {"NO", "SI"}) {
        set("FACTURACION", "FACTURAS", "ACTUALIZAR PRECIOS AL TRAER DOCUMENTOS", updates);
        const Amount both = make(Pedido, "000008", "10")["TOTAL"].amount() + make(Pedido, "000008", "5")["TOTAL"].amount();
        execute("update PEDIDOS set PEDI_APROBADO = 'S'");
        start(Factura);
        inDialogs({[] { press("Ctrl+A"); press("F4"); }}, [] { ::enter(*Form::find("Tffactventa"), "FACT_PEDIDO", "?"); });
        EXPECT_NEAR(store(Factura)["TOTAL"].amount().text().toDouble(), both.text().toDouble(), 1) << updates;
    }
    const Row first = make(Pedido, "000008", "10"), second = make(Pedido, "000008", "5");
    together({first, second}, Remision);
    EXPECT_NEAR(all(store(Remision), Factura)["TOTAL"].amount().text().toDouble(),
        Amount(first["TOTAL"].amount() + second["TOTAL"].amount()).text().toDouble(), 1) << "through a note, whose price holds their discount";

    set("FACTURACION", "FACTURAS", "ACTUALIZAR PRECIOS AL TRAER DOCUMENTOS", "NO");
    const Row before = make(Pedido, "000008", "10");
    execute("update PRECIOS_ARTICULO set PRAR_FIJO = PRAR_FIJO * 2");
    expect("Precio menor al de lista de precios.");
    EXPECT_NEAR(withoutVat(all(before, Factura)).text().toDouble(), Amount(withoutVat(before) * 2).text().toDouble(), 1);
}

TEST_F(Agreed, WhatIsAddedToAnOrderHasThePriceForItsQuantity)
{
    set("FACTURACION", "DOCUMENTOS", "TRAER PRECIO MINIMO SEGUN CANTIDAD", "SI");
    set("FACTURACION", "DOCUMENTOS", "PERMITIR CANTIDADES MAYORES AL DOCUMENTO ORIGINAL", "SI");
    const Amount alone = make(Factura, "000008", "30")["TOTAL"].amount();
    const Row ordered = make(Pedido, "000002", "10");
    go(take(ordered, Factura), "CDetalle");
    press("Down");
    line("000008", "30");
    EXPECT_EQ(store(Factura)["TOTAL"].amount(), ordered["TOTAL"].amount() + alone);
}

// At the counter somebody without a name ordered with VAT. Notes and quotations have no further discounts: at today's prices those of the list count.
TEST_F(Agreed, CostsWhatTheInvoicesCustomerWouldPay)
{
    set("FACTURACION", "DOCUMENTOS", "TRAER DOCUMENTOS PENDIENTES DEL CLIENTE DE CONTADO EN DOCUMENTOS DE OTROS CLIENTES", "SI");
    execute("update PREFIJOS set PREF_IVAINC = 'S'");
    start(Pedido, "222222222222");
    line("000008", "10");
    const Row ordered = store(Pedido);
    execute("update PEDIDOS set PEDI_APROBADO = 'S'");
    ::enter(begin(Factura, "900567890"), "FACT_PEDIDO", ordered["DOCUMENTO"].text());
    const Row sold = store(Factura);
    EXPECT_EQ(sold["IVAMONTO"].amount(), 0);
    EXPECT_EQ(sold["TOTAL"].amount(), withoutVat(ordered));

    for (const char *on : {"COLUMNAS DE DESCUENTO POR ITEM ADICIONALES", "ACTUALIZAR PRECIOS AL TRAER DOCUMENTOS"}) set("FACTURACION", "FACTURAS", on, "SI");
    execute("update PRECIOS_ARTICULO set PRAR_DTO1 = 5, PRAR_DTO2 = 3");
    const Row quoted = make(Cotizacion, "000008", "10"), typed = make(Factura, "000008", "10");
    EXPECT_EQ(all(quoted, Factura)["TOTAL"].amount(), typed["TOTAL"].amount());
}

TEST_F(Agreed, AKitByItsRatesCostsTheSameWithVatInThePriceOrWithout)
{
    set("FACTURACION", "DOCUMENTOS", "FACTURAR ENSAMBLES DISCRIMINANDO TARIFAS DE IVA DE LOS COMPONENTES", "SI");
    execute("update PREFIJOS set PREF_IVAINC = iif(TIDO_COD = 31, 'N', 'S')");
    const Row ordered = make(Pedido, "000387", "10");
    EXPECT_NEAR(all(ordered, Factura)["TOTAL"].amount().text().toDouble(), ordered["TOTAL"].amount().text().toDouble(), 1);
}

TEST_F(Agreed, AKitByItsRatesCostsWhoPaysNoVatTheSameOrderedOrTyped)
{
    set("FACTURACION", "DOCUMENTOS", "FACTURAR ENSAMBLES DISCRIMINANDO TARIFAS DE IVA DE LOS COMPONENTES", "SI");
    execute("update PREFIJOS set PREF_IVAINC = 'S'");
    execute("update CLIENTES set CLIE_EXENTO = 'S' where TERC_NIT = '900234567'");
    const Amount typed = make(Factura, "000387", "10")["TOTAL"].amount();
    const Row ordered = make(Pedido, "000387", "10");
    EXPECT_EQ(ordered["TOTAL"].amount(), typed);
    EXPECT_EQ(all(ordered, Factura)["TOTAL"].amount(), typed);
    const auto given = [this](const Row &order) { return value("select cast(DTO as numeric(9,2)) from DESCUENTOS_PEDIDO(?)", {order["ID"]}).amount(); };
    EXPECT_EQ(given(ordered), 2);
    set("GENERAL", "GENERAL", "PREGUNTAR TASA DE CAMBIO EN DOCUMENTOS DE CARTERA", "SI");
    setRate(4000);
    EXPECT_EQ(given(make(Pedido, "000021", "10")), 2) << "in dollars, whose prices have cents";
}

TEST_F(Agreed, DollarsWithoutARateAreAQuestion)
{
    set("GENERAL", "GENERAL", "PREGUNTAR TASA DE CAMBIO EN DOCUMENTOS DE CARTERA", "SI");
    setRate({});
    for (const Answer answer : {Answer::No, Answer::Yes}) {
        Form &f = begin(Pedido, "900234567");
        expect("No hay tasa de cambio para Dólar estadounidense. Desea continuar con la tasa 1?", answer);
        go(f, "CDetalle");
        press("Down");
        EXPECT_EQ(focus(), answer == Answer::No ? "PEDI_TRM" : "CDetalle");
        if (answer == Answer::No) { type("4000"); press("Return"); go(f, "CDetalle"); }
        line("000002", "12");
        EXPECT_EQ(store(Pedido)["TRM"].amount(), answer == Answer::No ? 4000 : 1);
    }
}

// The most that may be given was more when it was ordered.
TEST_F(Agreed, ADiscountHoldsThoughNobodyGetsAsMuchAnyMore)
{
    for (const char *where : {"ITEM", "PIE"}) {
        set("FACTURACION", "DOCUMENTOS", "VALIDAR DESCUENTO MAXIMO POR CLIENTE", where);
        execute("update CLIENTES set CLIE_DTOMAX = 20");
        execute("update ARTICULO set ARTI_DTOMAX = null");
        Form &f = start(Pedido);
        line("000002", "12");
        lines(f).first();
        put(f, "PEDE_DTOPORC", "10");
        ::enter(f, "PEDI_DTOPOR", "5");
        const Row ordered = store(Pedido);
        execute("update CLIENTES set CLIE_DTOMAX = 2");
        execute("update ARTICULO set ARTI_DTOMAX = 3");
        EXPECT_EQ(all(ordered, Factura)["TOTAL"].amount(), ordered["TOTAL"].amount()) << where;
    }
}

TEST_F(Agreed, APieceOfAnOrderedBoxCostsItsPart)
{
    Form &f = start(Pedido);
    type("000001"); press("Return"); type("3"); press("Return");
    lines(f)["PEDE_UNIDAD"] = "PACA";
    press("Down");
    const Row ordered = store(Pedido);
    execute("update PRECIOS_ARTICULO set PRAR_FIJO = PRAR_FIJO * 2");
    Form &sale = take(ordered, Factura);
    lines(sale).first();
    put(sale, "FADE_UNIDAD", "UNIDAD");
    put(sale, "FADE_CANT", "36");
    press("Down");
    EXPECT_NEAR(store(Factura)["TOTAL"].text().toDouble(), ordered["TOTAL"].text().toDouble(), 1);
}
