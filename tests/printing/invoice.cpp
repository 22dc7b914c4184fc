#include "printing/sales.h"
#include "recorder.h"
#include "support/company.h"
#include <QFile>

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
    int anInvoice() { return int(value("select first 1 FACT_ID from FACTURAS where FACT_ANULADO = 'N' and PREF_PRE = 'FB'").integer()); }
    Recorder paper;
};

TEST_F(InvoicePrint, CalculatesWhatItsRowsDontSay)
{
    const std::vector<std::pair<const char *, Value>> line{
        {"CANT", 3}, {"PRUNIT", 10000}, {"DTOITPORC", 10}, {"DTOIT1", 5}, {"DTOIT2", 5}, {"DTOIT3", 0}, {"DTOITMONTO", 0},
        {"PRNETO", 9000}, {"IVAITMONTO", 5130}, {"CONSUMO", 300}, {"SUBTOTAL", 27000}, {"TOTCONSUMO", 300}, {"FACTOR", Amount("12")},
    }, none{{"CANT", 0}, {"PRNETO", 9000}, {"IVAITMONTO", 5130}, {"CONSUMO", 300}};
    const QDate date(2024, 6, 3);
    EXPECT_EQ(printed("DESCUENTO ITEM TOTAL", line), "2,632.00");          // the second discount, 1282.5, goes to the even unit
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
    EXPECT_EQ(printed("SUBTOTAL", {{"SUBTOTAL", 0}}), "");
    set("FACTURACION", "DOCUMENTOS", "IMPRIMIR CANTIDADES Y PRECIOS EN CERO", "SI");
    EXPECT_EQ(printed("SUBTOTAL", {{"SUBTOTAL", 0}}), "$0.00");
    EXPECT_EQ(printed("SUBTOTAL", {{"SUBTOTAL", Value()}}), "");
}

TEST_F(InvoicePrint, TaxesByRateAddUpToTheTotal)
{
    execute("update FACTURAS set FACT_DTOMONTO = 1000, FACT_IVAMONTO = round(FACT_IVAMONTO * 0.9), FACT_TOTAL = 90000 where FACT_ID = ?", {anInvoice()});
    EXPECT_EQ(value("select count(*) from FACTURAS F join IMPR_FACTURA(F.FACT_ID, 'N') P on P.ITEM = 1 "
                    "where IVA1 + IVA2 + IVA3 + IVA4 + IVA5 <> IVAMONTO or SUMAGR <> SUMA1 + SUMA2 + SUMA3 + SUMA4 + SUMA5"), 0);
    EXPECT_EQ(value("select count(*) from FACTURAS F join IMPR_FACTURA(F.FACT_ID, 'N') P on P.ITEM = 1 "
                    "where FACT_DTOMONTO = 0 and (abs(SUMAEX + SUMAGR + TOTCONSUMO - SUBTOTAL) > 1 or SUBTOTAL + IVAMONTO + EXTRA + ADICIONAL <> TOTALFAC)"), 0);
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
}

TEST_F(InvoicePrint, AVoucherOfManyLinesTurnsThePage)
{
    const int id = anInvoice();
    execute("delete from COMPROBANTE_ENCABEZADO where ENCO_TIPOREF = 31 and ENCO_IDREF = ?", {id});
    execute("insert into COMPROBANTE_ENCABEZADO (ENCO_CONSEC, ENCO_TIPOREF, ENCO_IDREF, TICO_COD, PRCO_PREF, ENCO_NUMERO, ENCO_FECHA) "
            "select 999999, 31, ?, TICO_COD, PRCO_PREF, '999999', '20240603' from PREFIJOS_CONTA rows 1", {id});
    for (int n = 1; n <= 12; ++n)
        execute("insert into COMPROBANTE_DETALLE (ENCO_CONSEC, CODE_ITEM, CUEN_COD, CODE_DEBITO) select 999999, ?, min(CUEN_COD), ? from CUENTAS", {n, n});
    execute("update FORMATOS set FORM_NROITEMS = 10 where TIDO_COD = 31 and PREF_PRE = 'FB'");
    execute("insert into FORMATO_DATOS (TIDO_COD, PREF_PRE, DAFO_ITEM, DAFO_DATO, DAFO_IMPRIME, DAFO_REPITE, DAFO_POSX, DAFO_POSY, DAFO_FORMATO) "
            "values (31, 'FB', 999, 'DEBITO CONTABLE', 'S', 'S', 700, 1000, '1')");
    execute("update FACTURAS set FACT_ANULADO = 'S' where FACT_ID = ?", {id});
    QFile::copy(source("/installation/anulado.bmp"), root + "/anulado.bmp");

    Print print(invoicePrint(), *Layout::read(fdm.Quorvan, 31, "FB"));
    print.load(id);
    paper.print(print);
    EXPECT_EQ(paper.page, 2);
    EXPECT_NEAR(paper.find("1.0")[0].y, 1000 + 38, 0.1);
    EXPECT_EQ(paper.find("9.0")[0].page, 1);
    EXPECT_EQ(paper.find("10.0")[0].page, 2);
    EXPECT_EQ(paper.find("picture")[0].x, paper.find("picture").back().page == 2 ? 1000 / 5.7 : 0);       // the stamp, an inch from the corner
    for (int page : {1, 2}) EXPECT_EQ(paper.texts(page)[0], "picture");
}

TEST_F(InvoicePrint, GoesIntoAFileUnderItsOwnName)
{
    const int id = anInvoice();
    execute("insert into FORMATO_DATOS (TIDO_COD, PREF_PRE, DAFO_ITEM, DAFO_DATO, DAFO_IMPRIME, DAFO_REPITE, DAFO_POSX, DAFO_POSY, DAFO_LONG) "
            "values (31, 'FB', 999, 'NOMBRE COPIA', 'S', 'N', 700, 300, 20)");
    const QString number = value("select FACT_NUMERO from FACTURAS where FACT_ID = ?", {id}).text(), path = root + "/Factura de venta No FB" + number + ".PDF";
    QFile stale(path);
    stale.open(QFile::WriteOnly);
    stale.close();
    Print print(invoicePrint(), *Layout::read(fdm.Quorvan, 31, "FB"));
    print.load(id);
    paper.print(print);
    EXPECT_EQ(paper.find("ORIGINAL").size(), 1);
    EXPECT_EQ(print.writePdf(), path);
    EXPECT_GT(QFile(path).size(), 5000);
    paper.print(print);
    EXPECT_EQ(paper.find("COPIA 1").size(), 1);           // the file counts

    Row odd;
    odd.names = std::make_shared<QStringList>(QStringList{"PREF", "NUMERO"});
    odd.values = {"../F", "1:2"};
    Rows rows;
    rows.push_back(odd);
    print.load(id, rows);
    EXPECT_EQ(print.writePdf(), root + "/Factura de venta No ..F12.PDF");
}

TEST_F(InvoicePrint, EveryLayoutOfTheCompanyPlacesDataItemsThatExist)
{
    const std::pair<int, const PrintedDocument *> prints[] = {{31, &invoicePrint()}, {82, &certificatePrint()}, {84, &ballotPrint()}};
    for (const auto &[type, document] : prints)
        for (const Row &r : fdm.Quorvan.select("select PREF_PRE, DAFO_DATO, DAFO_REPITE from FORMATO_DATOS where TIDO_COD = ?", {type})) {
            const QString name = r[1].text();
            const bool known = r[2].text() == "S" ? document->lines.contains(name) : document->items.contains(name) || commonItems().contains(name);
            EXPECT_TRUE(known) << type << r[0].text().toStdString() << ": " << name.toStdString();
        }
    EXPECT_EQ(value("select count(*) from PREFIJOS P where P.TIDO_COD between 31 and 35 and not exists("
                    "select 1 from FORMATOS F where F.TIDO_COD = P.TIDO_COD and F.PREF_PRE = P.PREF_PRE)"), 0);
}

TEST(Labels, StandBesideAndBelowOneAnother)
{
    static const PrintedDocument labels{.lines = {}, .passes = PrintedDocument::Labels};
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
    print.skipLabels(2);                                  // two rows of the first sheet are gone
    Recorder paper;
    paper.print(print);
    QStringList places;
    for (const Mark &m : paper.marks) places << QString("%1: %2 %3").arg(m.page).arg(m.x, 0, 'f', 0).arg(m.y, 0, 'f', 0);
    EXPECT_EQ(places, (QStringList{"1: 50 1100", "1: 530 1100", "1: 1010 1100", "1: 50 1600", "1: 530 1600", "1: 1010 1600", "2: 50 100"}));
}
