#include "printing/sales.h"
#include "printing/printform.h"
#include "recorder.h"
#include "support/company.h"
#include <QBuffer>
#include <QFile>
#include <QPdfWriter>

struct InvoicePrint : Company {
    // What one data item prints of a row with these columns.
    QString printed(const QString &name, const std::vector<std::pair<const char *, Value>> &columns, int decimals = 2)
    {
        const bool line = invoicePrint().lines.contains(name);
        DataItem i;
        i.name = name;
        i.font = "Roboto";
        i.size = 8;
        i.page = i.printed = true;
        i.length = 60;
        i.decimals = decimals;
        i.repeat = line ? DataItem::Repeat::EveryLine : DataItem::Repeat::Once;
        Layout l;
        l.items = {i};
        Row row;
        QStringList names;
        for (const auto &[name, value] : columns) { names << name; row.values.push_back(value); }
        row.names = std::make_shared<QStringList>(names);
        Rows rows;
        rows.push_back(row);
        Print print(invoicePrint(), l);
        print.load(1, rows);
        paper.print(print);
        return paper.texts(1).join("|");
    }
    int anInvoice()
    {
        return int(
            value("select first 1 FACT_ID from FACTURAS where FACT_ANULADO = 'N' and PREF_PRE = 'FB'").integer());
    }
    Recorder paper;
};

TEST_F(InvoicePrint, CalculatesWhatItsRowsDontSay)
{
    const std::vector<std::pair<const char *, Value>> line{
        {"CANT", 3},
        {"PRUNIT", 10000},
        {"DTOITPORC", 10},
        {"DTOIT1", 5},
        {"DTOIT2", 5},
        {"DTOIT3", 0},
        {"DTOITMONTO", 0},
        {"PRNETO", 9000},
        {"IVAITMONTO", 5130},
        {"CONSUMO", 300},
        {"SUBTOTAL", 27000},
        {"TOTCONSUMO", 300},
        {"FACTOR", Amount("12")},
    },
        none{{"CANT", 0}, {"PRNETO", 9000}, {"IVAITMONTO", 5130}, {"CONSUMO", 300}};
    const QDate date(2024, 6, 3);
    EXPECT_EQ(printed("CANTIDAD", {{"CANT", Amount("2.5")}}, -3), "2.500");
    EXPECT_EQ(printed("CANTIDAD", {{"CANT", 1200}}, -3), "1,200");
    EXPECT_EQ(printed("NIT Y DV", {{"NIT", "900123456"}, {"DV", "7"}}), "900123456-7");
    EXPECT_EQ(printed("NIT Y DV", {{"NIT", "52345678"}, {"DV", Value()}}), "52345678");
    EXPECT_EQ(printed("TERCERO CONTACTO", {{"CONTACTO", "Ana Ruiz\r\nBodega 3"}}), "Ana Ruiz Bodega 3");
    // the second discount, 1282.5, goes to the even unit
    EXPECT_EQ(printed("DESCUENTO ITEM TOTAL", line), "2,632.00");
    EXPECT_EQ(printed("PRECIO NETO MAS IVA", line), "10,710.00");
    EXPECT_EQ(printed("PRECIO NETO MAS IVA", none), "9,000.00");
    EXPECT_EQ(printed("IMPOCONSUMO UNITARIO", line, 0), "100");
    EXPECT_EQ(printed("IMPOCONSUMO UNITARIO", none, 0), "300");
    EXPECT_EQ(printed("SUBTOTAL SIN IMPTOS", line), "$26,700.00");
    EXPECT_EQ(printed("FACTOR CANTIDAD", line), " x 12");
    EXPECT_EQ(printed("CONTADO/CREDITO", {{"SALDOF", 500}, {"TOTALFAC", 500}}), "CREDITO");
    EXPECT_EQ(printed("CONTADO/CREDITO", {{"SALDOF", 499}, {"TOTALFAC", 500}}), "CONTADO");
    EXPECT_EQ(printed("FECHA", {{"FECHA", date}}), "2024/06/03");
    EXPECT_EQ(printed("FECHA LETRAS", {{"FECHA", date}}), "lunes, junio 3, 2024");
    EXPECT_EQ(printed("MES LETRAS", {{"FECHA", date}}), "junio");
    EXPECT_EQ(printed("NUMERO BARRAS", {{"NUMERO", "00000012"}}), "*00000012*");
    EXPECT_EQ(printed("TOTAL FACTURA LETRAS", {{"TOTALFAC", 1100}}), "UN MIL CIEN PESOS  M/CTE");
}

TEST_F(InvoicePrint, LeavesOutZerosUnlessTheCompanyWantsThem)
{
    EXPECT_EQ(printed("SUBTOTAL", {{"SUBTOTAL", 0}}), "$0.00");
    set("FACTURACION", "DOCUMENTOS", "IMPRIMIR CANTIDADES Y PRECIOS EN CERO", "NO");
    EXPECT_EQ(printed("SUBTOTAL", {{"SUBTOTAL", 0}}), "");
    EXPECT_EQ(printed("SUBTOTAL", {{"SUBTOTAL", Value()}}), "");
}

TEST_F(InvoicePrint, TaxesByRateAddUpToTheTotal)
{
    execute(
        "update FACTURAS set FACT_DTOMONTO = 1000, FACT_IVAMONTO = round(FACT_IVAMONTO * 0.9), FACT_TOTAL = 90000 where FACT_ID = ?",
        {anInvoice()});
    EXPECT_EQ(
        value("select count(*) from FACTURAS F join IMPR_FACTURA(F.FACT_ID, 'N') P on P.ITEM = 1 "
              "where IVA1 + IVA2 + IVA3 + IVA4 + IVA5 <> IVAMONTO or SUMAGR <> SUMA1 + SUMA2 + SUMA3 + SUMA4 + SUMA5"),
        0);
    EXPECT_EQ(
        value(
            "select count(*) from FACTURAS F join IMPR_FACTURA(F.FACT_ID, 'N') P on P.ITEM = 1 "
            "where FACT_DTOMONTO = 0 and (abs(SUMAEX + SUMAGR + TOTCONSUMO - SUBTOTAL) > 1 or SUBTOTAL + IVAMONTO + EXTRA + ADICIONAL <> TOTALFAC)"),
        0);
    const char *const general = "select sum(SUMA2), sum(IVA2) from IMPR_FACTURA(2, 'N')";
    const Values before = fdm.Quorvan.row(general).values;
    execute("update TARIFA_IVA set TAIV_PORC = 21 where TAIV_COD = 2");
    execute("update ARTICULO set TAIV_COD = 1");
    EXPECT_EQ(fdm.Quorvan.row(general).values, before) << "an old invoice keeps its rate";
}

TEST_F(InvoicePrint, ShowsAmountsInTheCurrencyOfTheInvoice)
{
    const int id = anInvoice();
    execute("update FACTURAS set FACT_TRM = 4000 where FACT_ID = ?", {id});
    const Row local = fdm.Quorvan.row("select TOTALFAC, PRUNIT, CANT from IMPR_FACTURA(?, 'N')", {id});
    const Row foreign = fdm.Quorvan.row("select TOTALFAC, PRUNIT, CANT from IMPR_FACTURA(?, 'S')", {id});
    EXPECT_EQ(foreign[0], Value(Amount(local[0].amount() / 4000).rounded(2)));
    EXPECT_EQ(foreign[1], Value(Amount(local[1].amount() / 4000).rounded(2)));
    EXPECT_EQ(foreign[2], local[2]);
    Print print(invoicePrint(), *Layout::read(fdm.Quorvan, 31, "0000"));
    for (bool dollars : {false, true}) {
        print.load(id, dollars);
        paper.print(print);
        EXPECT_EQ(paper.texts(1).join(' ').contains("PESOS"), !dollars);
    }
}

TEST_F(InvoicePrint, TakesTheDiscountsOfLinesFromTheSubtotalOnce)
{
    const int id = anInvoice();
    execute("update FACTURAS_DETALLE set FADE_DTOMONTO = 12.5 where FACT_ID = ?", {id});
    execute("update FACTURAS set FACT_DTOIT1 = 300, FACT_DTOIT2 = 20 where FACT_ID = ?", {id});
    Layout l;
    for (const char *item : {"SUBTOTAL NETO", "SUBTOTAL", "DESCUENTO TOTAL"}) {
        l.items.push_back({{.page = 1}, item, true});
        l.items.back().repeat = DataItem::Repeat::Once;
    }
    const Amount net = value("select FACT_TOTAL - FACT_IVAMONTO from FACTURAS where FACT_ID = ?", {id}).amount();
    QList<Amount> before;
    for (const char *more : {"NO", "SI"}) {
        set("FACTURACION", "FACTURAS", "COLUMNAS DE DESCUENTO POR ITEM ADICIONALES", more);
        Print print(invoicePrint(), l);
        print.load(id);
        paper.print(print);
        QList<Amount> printed;
        for (const QString &text : paper.texts(1)) printed << Amount::parse(text.mid(1));
        ASSERT_EQ(printed.size(), 3);
        EXPECT_EQ(printed[0], net) << more;
        EXPECT_EQ(printed[1] - printed[2], net) << more;
        if (!before.isEmpty()) { EXPECT_EQ(printed, before) << "however others are made later"; }
        before = printed;
    }
    const Amount lines = value("select sum(FADE_CANT * FADE_DTOMONTO) from FACTURAS_DETALLE where FACT_ID = ?", {id}).amount();
    execute("update FACTURAS set FACT_DTOMONTO = ? where FACT_ID = ?", {lines, id});
    EXPECT_EQ(value("select first 1 TOTAHORRO from IMPR_FACTURA(?, 'N')", {id}).amount(), lines) << "the foot shows the same once more";
}

TEST_F(InvoicePrint, ShowsWhatPaidThisInvoiceAlone)
{
    const Value id = value("select first 1 RCDE_IDDOC from RECIBOS_CAJA_DETALLE where RCDE_TIPODOC = 31");
    const auto paid = [&] {
        return fdm.Quorvan.row("select MONTOPAGO1, RECIBIDO, CAMBIO, SALDOF from IMPR_FACTURA(?, 'N')", {id}).values;
    };
    Values all = paid();
    EXPECT_GT(all[0].amount(), 0);
    execute("update RECIBOS_CAJA_PAGO set RCPA_MONTO = RCPA_MONTO * 3 where RECA_ID in "
            "(select RECA_ID from RECIBOS_CAJA_DETALLE where RCDE_TIPODOC = 31 and RCDE_IDDOC = ?)", {id});
    EXPECT_EQ(paid(), all) << "the receipt pays other invoices, too";

    execute("insert into MOVIMIENTO_CLIENTES (TERC_NIT, MVCL_FECHA, MVCL_TIPOREF, MVCL_IDREF, MVCL_TIPODOC, MVCL_IDDOC, "
            "MVCL_VALOR, MVCL_ANULADO) select TERC_NIT, FACT_FECHA, 42, 1, 31, FACT_ID, -1000, 'N' from FACTURAS "
            "where FACT_ID = ?", {id});
    all[3] = all[3].amount() - 1000;
    EXPECT_EQ(paid(), all) << "a credit note lowers what is owed";
}

TEST_F(InvoicePrint, AVoucherOfManyLinesTurnsThePage)
{
    const int id = anInvoice();
    execute("update FACTURAS set FACT_ANULADO = 'S' where FACT_ID = ?", {id});
    execute("delete from COMPROBANTE_ENCABEZADO where ENCO_TIPOREF = 31 and ENCO_IDREF = ?", {id});
    execute(
        "insert into COMPROBANTE_ENCABEZADO (ENCO_CONSEC, ENCO_TIPOREF, ENCO_IDREF, TICO_COD, PRCO_PREF, ENCO_NUMERO, ENCO_FECHA) "
        "select 999999, 31, ?, TICO_COD, PRCO_PREF, '999999', '20240603' from PREFIJOS_CONTA rows 1",
        {id});
    for (int n = 1; n <= 12; ++n)
        execute(
            "insert into COMPROBANTE_DETALLE (ENCO_CONSEC, CODE_ITEM, CUEN_COD, CODE_DEBITO) select 999999, ?, min(CUEN_COD), ? from CUENTAS",
            {n, n});
    execute("update FORMATOS set FORM_NROITEMS = 10 where TIDO_COD = 31 and PREF_PRE = 'FB'");
    execute(
        "insert into FORMATO_DATOS (TIDO_COD, PREF_PRE, DAFO_ITEM, DAFO_DATO, DAFO_IMPRIME, DAFO_REPITE, DAFO_POSX, DAFO_POSY, DAFO_FORMATO) "
        "values (31, 'FB', 999, 'DEBITO CONTABLE', 'S', 'S', 700, 1000, '1')");
    QFile::copy(source("/installation/anulado.bmp"), root + "/anulado.bmp");

    Print print(invoicePrint(), *Layout::read(fdm.Quorvan, 31, "FB"));
    print.load(id);
    paper.print(print);
    EXPECT_EQ(paper.page, 2);
    EXPECT_NEAR(paper.find("1.0")[0].y, 1000 + 38, 0.1);
    EXPECT_EQ(paper.find("9.0")[0].page, 1);
    EXPECT_EQ(paper.find("10.0")[0].page, 2);
    // the stamp, an inch from the corner
    EXPECT_EQ(paper.find("picture")[0].x, paper.find("picture").back().page == 2 ? 1000 / 5.7 : 0);
    for (int page : {1, 2}) EXPECT_EQ(paper.texts(page)[0], "picture");

    execute("delete from FORMATO_DATOS where DAFO_ITEM = 999");
    print.arrange(*Layout::read(fdm.Quorvan, 31, "FB"));
    paper.print(print);
    EXPECT_EQ(paper.page, 1) << "the totals stay with the lines where the voucher isn't printed";
}

TEST_F(InvoicePrint, GoesIntoAFileUnderItsOwnName)
{
    const int id = anInvoice();
    execute(
        "insert into FORMATO_DATOS (TIDO_COD, PREF_PRE, DAFO_ITEM, DAFO_DATO, DAFO_IMPRIME, DAFO_REPITE, DAFO_POSX, DAFO_POSY, DAFO_LONG) "
        "values (31, 'FB', 999, 'NOMBRE COPIA', 'S', 'N', 700, 300, 20)");
    const QString number = value("select FACT_NUMERO from FACTURAS where FACT_ID = ?", {id}).text(),
                  path = root + "/Factura de venta No FB" + number + ".PDF";
    QFile stale(path);
    stale.open(QFile::WriteOnly);
    stale.close();
    Print print(invoicePrint(), *Layout::read(fdm.Quorvan, 31, "FB"));
    print.load(id);
    paper.print(print);
    EXPECT_EQ(paper.find("ORIGINAL").size(), 1);
    EXPECT_EQ(print.writePdf(root), path);
    EXPECT_GT(QFile(path).size(), 5000);
    paper.print(print);
    EXPECT_EQ(paper.find("COPIA 1").size(), 1);           // the file counts

    Row odd;
    odd.names = std::make_shared<QStringList>(QStringList{"PREF", "NUMERO"});
    odd.values = {"../F", "1:2"};
    Rows rows;
    rows.push_back(odd);
    print.arrange({});
    print.load(id, rows);
    EXPECT_EQ(print.writePdf(root), root + "/Factura de venta No ..F12.PDF");
}

TEST_F(InvoicePrint, AnOrderShowsItsOwnCurrencyAndThatItIsApproved)
{
    const Value total = value("select PEDI_TOTAL from PEDIDOS where PEDI_ID = 1");
    execute("update PEDIDOS set PEDI_TRM = 4000, PEDI_MONEDA = 1 where PEDI_ID = 1");
    Print print(orderPrint(), *Layout::read(fdm.Quorvan, 34, "PB"));
    for (bool dollars : {false, true}) {
        print.load(1, dollars);
        paper.print(print);
        EXPECT_EQ(print["TOTALFAC"], Value(Amount(total.amount() / (dollars ? 4000 : 1)).rounded(2)));
        EXPECT_EQ(paper.find("PEDIDO APROBADO").size(), 1);
    }
    execute("update PEDIDOS set PEDI_APROBADO = 'N' where PEDI_ID = 1");
    paper.print(print);
    EXPECT_EQ(paper.find("PEDIDO APROBADO").size(), 0);
}

// The daily close has no key: the day and the prefix that were typed say what it shows.
TEST_F(InvoicePrint, RowsAndDataItemsFindWhatTheUserChose)
{
    static const PrintedDocument close{.title = "Cierre ",
        .rows = "FACTURAS where FACT_FECHA = :FECHA and PREF_PRE = :PREFIJO order by FACT_NUMERO",
        .prefix = "",
        .number = "FACT_NUMERO",
        .items = {{"FECHA", text(given("FECHA"))}}};
    Layout l;
    l.items.push_back({{.page = 1}, "FECHA", true});
    l.items[0].repeat = DataItem::Repeat::Once;
    l.items[0].length = 10;
    Print print(close, l);
    const Row invoice = fdm.Quorvan.row("select FACT_FECHA, min(FACT_NUMERO) from FACTURAS where PREF_PRE = 'FB' "
                                        "group by 1 order by 1 rows 1");
    print.given = {{"FECHA", invoice[0]}, {"PREFIJO", "FB"}};
    print.load(0);
    paper.print(print);
    EXPECT_EQ(print.title(), "Cierre " + invoice[1].text());
    EXPECT_EQ(paper.texts(1), QStringList(invoice[0].text()));
}

// A data item that no layout of the company uses, another company's does.
// By the type of its layout: those that have a form, and those that come with an invoice.
static std::vector<std::pair<int, const PrintedDocument *>> everyPrint()
{
    std::vector<std::pair<int, const PrintedDocument *>> all{{82, &certificatePrint()}, {84, &ballotPrint()}, {68, &voucherPrint()}};
    for (const QString &name : Form::names())
        if (name.startsWith("Tfimpr", Qt::CaseInsensitive))
            if (const auto form = Form::make(name); auto *f = dynamic_cast<PrintForm *>(form.get()))
                if (const auto *d = &f->document(); d->type > 1 && d->passes != PrintedDocument::Labels && d != &ballotPrint())
                    all.emplace_back(d->type, d);
    return all;
}

TEST_F(InvoicePrint, EveryDataItemFindsItsColumns)
{
    const int id = anInvoice();
    execute("update FACTURAS set FACT_RTFTEMONTO = 2500 where FACT_ID = ?", {id});
    execute("insert into SORTEO_FACTURA (SORT_ID, SORT_PREF, SORT_NUMERO, FACT_ID) values (900, '0000', '000001', ?)",
        {id});
    execute("insert into BONOS_PAGO (BOPA_ID, BOPA_FACTURA, BOPA_PREF, BOPA_NUMERO, BOPA_FECHA, BOPA_MONTO) "
            "values (?, ?, '0000', '000007', current_date, 5000)", {id, id});
    execute("insert into PUNTOS_VEND_REDENCION (PTVR_ID, PTVR_FECHA, PTVR_VEND, PTVR_PUNTOS) "
            "select min(ID), current_date, 1, 5 from LINKED_DOCUMENTS where TIDO_COD = 81 and ID > 0");
    for (auto &[type, d] : everyPrint()) {
        Layout all;
        const auto place = [&](const PrintItems &items, DataItem::Repeat repeat) {
            for (const QString &name : items.keys()) {
                DataItem &i = all.items.emplace_back();
                i.name = name;
                i.printed = true;
                i.page = 1;
                i.repeat = repeat;
            }
        };
        place(commonItems().with(d->items), DataItem::Repeat::Once);
        place(d->lines, DataItem::Repeat::EveryLine);
        for (const PrintedBlock &b : d->blocks) place(b.items, DataItem::Repeat::EveryLine);
        Print print(*d, all);
        const Value first = value("select min(ID) from LINKED_DOCUMENTS where TIDO_COD = ? and ID > 0", {d->type});
        print.load(d->type == 31 || first.isNull() ? id : int(first.integer()));
        ASSERT_FALSE(print.empty()) << d->title.toStdString();
        EXPECT_NO_THROW(paper.print(print)) << d->title.toStdString();
    }
}

TEST_F(InvoicePrint, AColumnThatDoesNotExistStopsItBeforeThePaper)
{
    static const PrintedDocument wrong{
        .title = "Nota ", .rows = "IMPR_FACTURA(:ID, 'N')", .lines = {{"LINEA", text("NOTHERE")}}};
    Layout l;
    DataItem i;
    i.name = "LINEA";
    i.printed = true;
    i.page = 1;
    i.repeat = DataItem::Repeat::EveryLine;
    l.items = {i};
    Print print(wrong, l);
    print.load(anInvoice());
    QBuffer file;
    file.open(QBuffer::WriteOnly);
    QPdfWriter writer(&file);
    EXPECT_THROW(print.draw(writer), std::runtime_error);
    EXPECT_EQ(file.size(), 0);
}

TEST_F(InvoicePrint, ShowsOnlyWholeNumbersOfTheOrdersItTook)
{
    const int id = anInvoice();
    execute("update FACTURAS set FACT_REMISION = 'RB000004', FACT_PEDIDO = 'PB000123,PB000124,PB000125,PB0' "
            "where FACT_ID = ?", {id});
    Print print(invoicePrint(), *Layout::read(fdm.Quorvan, 31, "FB"));
    print.load(id);
    paper.print(print);
    EXPECT_EQ(paper.find("Remisión RB000004").size(), 1);
    EXPECT_TRUE(paper.texts(1).join(' ').contains("Pedido PB000123, PB000124, PB000125 y otros"));
}

TEST_F(InvoicePrint, EveryLayoutOfTheCompanyPlacesDataItemsThatExist)
{
    for (auto &[type, d] : everyPrint())
        for (const Row &r : fdm.Quorvan.select(
                 "select PREF_PRE, DAFO_DATO, DAFO_REPITE from FORMATO_DATOS where TIDO_COD = ?", {type})) {
            const QString name = r[1].text();
            bool known = r[2].text() == "S" ? d->lines.contains(name) : d->items.contains(name) || commonItems().contains(name);
            for (const PrintedBlock &b : d->blocks) known |= b.items.contains(name);
            EXPECT_TRUE(known) << type << r[0].text().toStdString() << ": " << name.toStdString();
        }
    EXPECT_EQ(value("select count(*) from PREFIJOS P where P.TIDO_COD between 31 and 35 and not exists("
                    "select 1 from FORMATOS F where F.TIDO_COD = P.TIDO_COD and F.PREF_PRE = P.PREF_PRE)"), 0);
}

TEST(Labels, StandBesideAndBelowOneAnother)
{
    static const PrintedDocument labels{.passes = PrintedDocument::Labels, .skipped = given("FILA")};
    Layout l;
    Element e;
    e.text = "Oferta";
    e.x = 50;
    e.y = 100;
    l.elements = {e};
    l.lines = 3;
    l.pitch = 480;
    l.size = 500;
    Rows rows;
    for (int n = 0; n < 7; ++n) rows.push_back({});
    Print print(labels, l);
    print.load(0, rows);
    print.given["FILA"] = 2;                              // two rows of the first sheet are gone
    Recorder paper;
    paper.print(print);
    QStringList places;
    for (const Mark &m : paper.marks) places << QString("%1: %2 %3").arg(m.page).arg(m.x, 0, 'f', 0).arg(m.y, 0, 'f', 0);
    EXPECT_EQ(places, (QStringList{"1: 50 1100", "1: 530 1100", "1: 1010 1100", "1: 50 1600", "1: 530 1600",
                          "1: 1010 1600", "2: 50 100"}));
}

TEST_F(InvoicePrint, BringsItsCertificateAndItsBallots)
{
    const int id = anInvoice();
    execute(
        "update FACTURAS set FACT_TOTAL = 119300, FACT_IVAMONTO = 19000, FACT_EXTRA = 0, FACT_RTFTEPOR = 2.5, FACT_RTFTEMONTO = 2500 where FACT_ID = ?",
        {id});
    execute("update FACTURAS_DETALLE set FADE_CONSUMO = 300 where FACT_ID = ? rows 1", {id});
    execute("insert into SORTEOS_CONFIGURACION (SORC_ID, SORC_PREF, SORC_PREMIO, SORC_FECHA, SORC_FECINI, SORC_FECFIN) "
            "values (900, '0000', 'Un mercado', '2024-12-20', '2000-01-01', '2100-01-01')");
    for (const char *number : {"000002", "000001"})
        execute("insert into SORTEO_FACTURA (SORT_ID, SORT_PREF, SORT_NUMERO, FACT_ID) values (?, '0000', ?, ?)",
            {900 + QString(number).toInt(), number, id});

    Print certificate(certificatePrint(), *Layout::first(fdm.Quorvan, 82));
    certificate.load(id);
    paper.print(certificate);
    for (const char *text : {"$100,000", "2.50", "$2,500", "DOS MIL QUINIENTOS PESOS  M/CTE"})
        EXPECT_EQ(paper.find(text).size(), 1) << text;

    const Rows ballots = fdm.Quorvan.select("select * from IMPR_SORTEO(?)", {id});
    ASSERT_EQ(ballots.size(), 2);
    Print ballot(ballotPrint(), *Layout::read(fdm.Quorvan, 84, ballots[0]["PREF"].text()));
    Rows one;
    one.push_back(ballots[0]);
    ballot.load(id, one);
    paper.print(ballot);
    for (const char *text : {"000001", "Un mercado", "2024/12/20", "$119,300"})
        EXPECT_EQ(paper.find(text).size(), 1) << text;
}

TEST_F(InvoicePrint, LayoutsAreMovedAndScaled)
{
    const struct { int steps, from, to; const char *action; int x, y, boxX, width, height; } cases[] = {
        {10, 0, 2000, "R", 110, 400, 1010, 60, 80},
        {10, 0, 500, "L", 90, 400, 1000, 60, 80},         // only what stands in between
        {10, 0, 2000, "U", 100, 390, 1000, 60, 80},
        {10, 0, 2000, "D", 100, 410, 1000, 60, 80},
        {0, 0, 10, "M", 100, 200, 1000, 60, 40},          // scaling takes everything
        {0, 0, 10, "Y", 50, 400, 500, 30, 80},
        {0, 0, 10, "C", 100, 800, 1000, 60, 160},
        {0, 0, 10, "X", 200, 400, 2000, 120, 80},
    };
    for (const auto &c : cases) {
        execute("delete from FORMATOS where TIDO_COD = 36");
        execute("insert into FORMATOS (TIDO_COD, PREF_PRE) values (36, 'X')");
        execute(
            "insert into FORMATO_DATOS (TIDO_COD, PREF_PRE, DAFO_ITEM, DAFO_DATO, DAFO_POSX, DAFO_POSY) values (36, 'X', 1, 'CODIGO', 100, 400)");
        execute(
            "insert into FORMATO_LINEAS (TIDO_COD, PREF_PRE, FOLI_ITEM, FOLI_TIPO, FOLI_POSX, FOLI_POSY, FOLI_X, FOLI_Y) values (36, 'X', 1, 'C', 1000, 400, 60, 80)");
        execute("execute procedure MOVER_FORMATO(36, 'X', ?, ?, ?, ?)", {c.steps, c.from, c.to, c.action});
        const Layout l = *Layout::read(fdm.Quorvan, 36, "X");
        EXPECT_EQ((std::array{l.items[0].x, l.items[0].y, l.elements[0].x, l.elements[0].width, l.elements[0].height}),
                  (std::array{c.x, c.y, c.boxX, c.width, c.height})) << c.action;
    }
}
