// What a page has room for, and what comes out of a preview.
#include "printing/report.h"
#include "printing/sales.h"
#include "recorder.h"
#include "shell/impresion.h"
#include "support/company.h"
#include "support/keyboard.h"
#include <QFileInfo>
#include <QFontMetricsF>
#include <QPainter>
#include <QPdfWriter>
#include <QPushButton>

struct PagesOfPaper : Company {
    Recorder paper;
    void print(const PrintedDocument &document, int type, const QString &prefix, const Value &id)
    {
        Print p(document, *Layout::read(fdm.Quorvan, type, prefix));
        p.load(int(id.integer()));
        paper.print(p);
    }
    static void expectNothingCovered(const Recorder &paper, const Layout &l)
    {
        for (const Mark &a : paper.marks) {
            EXPECT_LT(a.x + a.width, 1450) << l.type << l.prefix.toStdString() << ": " << a.text.toStdString();
            for (const Mark &b : paper.marks)
                if (a.width > 0 && b.width > 0 && a.x < b.x && a.page == b.page && std::abs(a.y - b.y) < 8) {
                    EXPECT_LT(a.x + a.width, b.x) << l.type << l.prefix.toStdString() << ": " << a.text.toStdString() << " | " << b.text.toStdString();
                }
        }
    }
    static double width(const DataItem &i, const QString &text)          // in inches
    {
        QFont font(i.font);
        font.setPixelSize(100 * i.size);                  // hundredths of a point
        return QFontMetricsF(font).horizontalAdvance(text) / 7200;
    }
};

TEST_F(PagesOfPaper, OnlyTheRestOfALongNoteGoesOnAnotherOne)
{
    const Row offer = fdm.Quorvan.row("select first 1 COTI_ID, PREF_PRE from COTIZACIONES where COTI_TOTAL > 0");
    execute("update COTIZACIONES set COTI_OBS = ? where COTI_ID = ?", {QString("condición ").repeated(200), offer[0]});
    print(quotationPrint(), 35, offer[1].text(), offer[0]);
    const int totals = paper.find("TOTAL").at(0).page;
    for (const Mark &m : paper.marks) if (m.text.startsWith('$')) { EXPECT_EQ(m.page, totals) << m.text.toStdString(); }
    EXPECT_EQ(paper.page, totals + 1);
    const Mark signature = paper.find("ELABORÓ").at(0);
    for (const Mark &m : paper.marks) if (m.page == totals && m.text.startsWith("condición")) { EXPECT_LT(m.y, signature.y - 45); }      // with who signs
}

TEST_F(PagesOfPaper, ALayoutThatDoesNotCountLinesTakesWhatFits)
{
    const Value longest = value("select first 1 FACT_ID from FACTURAS_DETALLE join FACTURAS using (FACT_ID) where PREF_PRE = 'FB' "
                                "group by 1 order by count(*) desc");
    execute("update FORMATOS set FORM_NROITEMS = null where TIDO_COD = 31 and PREF_PRE = 'FB'");
    print(invoicePrint(), 31, "FB", longest);
    EXPECT_EQ(paper.page, 1);
}

TEST_F(PagesOfPaper, HasRoomForTheWordsOfALargeSum)
{
    const QString words = fdm.numero_a_letras(Amount("4454454454"));
    int layouts = 0;
    for (const Row &r : fdm.Quorvan.select("select TIDO_COD, PREF_PRE from FORMATOS"))
        if (const auto layout = Layout::read(fdm.Quorvan, int(r[0].integer()), r[1].text()))
            for (const DataItem &i : layout->items) {
                static const QStringList days{"FECHA LETRAS", "MES LETRAS", "VENCE LETRAS"};
                if (!i.name.endsWith(" LETRAS") || days.contains(i.name)) continue;
                ++layouts;
                const double end = i.x * layout->paper.width() / 1500 + width(i, words);
                EXPECT_GE(i.length, words.size()) << qPrintable(r[0].text() + ' ' + r[1].text());
                EXPECT_LT(end, layout->paper.width() - 0.1) << qPrintable(r[0].text() + ' ' + r[1].text());
            }
    EXPECT_GT(layouts, 20);
}

TEST_F(PagesOfPaper, ANameInCapitalsLeavesTheQuantityBesideItReadable)
{
    const QString name = "DETERGENTE EN POLVO MULTIUSOS FLORAL CON SUAVIZANTE BOLSA X";
    for (const Row &r : fdm.Quorvan.select("select TIDO_COD from FORMATOS where PREF_PRE = '0000' and TIDO_COD <> 36")) {
        const Layout l = *Layout::read(fdm.Quorvan, int(r[0].integer()), "0000");
        const double step = l.paper.width() / 1500;
        for (const DataItem &i : l.items)
            if (i.name.contains("DESCRIPCION") && i.repeat == DataItem::Repeat::EveryLine)
                for (const DataItem &next : l.items)
                    if (next.repeat == i.repeat && next.y == i.y && next.x > i.x) {
                        EXPECT_LT(i.x * step + width(i, name), next.x * step - (next.length ? 0 : width(next, "100")))
                            << l.type << " " << next.name.toStdString();
                    }
    }
}

TEST_F(PagesOfPaper, WhatIsTooLongForItsPlaceCoversNothing)
{
    const QString name = "DISTRIBUIDORA Y COMERCIALIZADORA DE ALIMENTOS DEL MAGDALENA MEDIO S.A.S.";
    fdm.encabezado_compania = name;
    const QString most = name.left(60);
    execute("update TERCEROS set TERC_DIR = ?, TERC_CIU = ?, TERC_TEL = ?", {most, name.left(40), name.left(40)});
    execute("update VENDEDORES set VEND_NOMBRE = ?", {most});
    execute("update FACTURAS set FACT_NOMTERC = ?, FACT_TOTAL = FACT_TOTAL + 987654321", {most});
    execute("update FACTURAS_DETALLE set FADE_DESC = ?, FADE_CANT = 12345.678, FADE_PRUNIT = 9876543.21, FADE_TOTAL = 987654321.12", {most});
    execute("update DEVOLUCIONES_VENTAS set DEVT_NOMTERC = ?, DEVT_TOTAL = DEVT_TOTAL + 987654321", {most});
    for (const Row &r : fdm.Quorvan.select("select TIDO_COD, PREF_PRE from FORMATOS where TIDO_COD in (31, 33)")) {
        const bool invoice = r[0] == 31;
        const Layout l = *Layout::read(fdm.Quorvan, int(r[0].integer()), r[1].text());
        Print p(invoice ? invoicePrint() : returnPrint(), l);
        p.load(invoice ? 7 : 1);
        Recorder paper(l.paper);
        paper.print(p);
        EXPECT_EQ(paper.find(name).size(), 1) << "whole";
        expectNothingCovered(paper, l);
    }
}

TEST_F(PagesOfPaper, HaveRoomForLongNamesAndLargeAmountsEverywhere)
{
    const QString name = "DETERGENTE EN POLVO MULTIUSOS FLORAL CON SUAVIZANTE BOLSA X 5 KILOS ";
    int layouts = 0;
    for (const Row &r : fdm.Quorvan.select("select TIDO_COD, PREF_PRE from FORMATOS where PREF_PRE in ('0000', 'EXTR', 'VALR', 'FC') and TIDO_COD <> 36")) {
        const Layout l = *Layout::read(fdm.Quorvan, int(r[0].integer()), r[1].text());
        PrintedDocument d{.prefix = "", .number = "N", .plainTexts = true, .zeros = true};
        for (const DataItem &i : l.items) {
            const Value amount = i.name.contains("CANTIDAD") || i.name.contains("PORCENTAJE") ? 12 : 987654321;
            const auto constant = [](const Value &v) { return [v](Print &) { return v; }; };
            const bool number = !i.length || i.x > 1395, wraps = i.name == "TEXTO" || i.name == "REFERENCIAS";
            (i.repeat == DataItem::Repeat::EveryLine ? d.lines : d.items)
                .insert(i.name, number ? money(constant(amount)) : wraps ? paragraph(constant(name)) : text(constant(name.repeated(4))));
        }
        Print p(d, l);
        Rows rows;
        rows.push_back({{"1"}, std::make_shared<const QStringList>(QStringList("N"))});
        p.load(1, rows);
        Recorder paper(l.paper);
        paper.print(p);
        expectNothingCovered(paper, l);
        ++layouts;
    }
    EXPECT_GT(layouts, 40);
}

TEST_F(PagesOfPaper, LabelsHaveRoomForTheBarsOfThirteenDigits)
{
    layoutFonts();
    const Layout l = *Layout::read(fdm.Quorvan, 36, "0000");
    const DataItem &bars = *l.item("CODIGO BARRAS");
    EXPECT_LT(width(bars, "*7702001043006*"), (l.pitch - 40) * l.paper.width() / 1500) << "and for the white beside them";
}

TEST_F(PagesOfPaper, ANameInCapitalsStaysOnItsLabel)
{
    const PrintedDocument labels{.rows = "(select ARTI_COD, cast('DETERGENTE EN POLVO MULTIUSOS FLORAL CON SUAVIZANTE X 500 G' as varchar(60)) NAME "
                                         "from ARTICULO rows 3)",
        .prefix = "", .number = "ARTI_COD", .items = {{"DESCRIPCION", text("NAME")}}, .passes = PrintedDocument::Labels};
    const Layout l = *Layout::read(fdm.Quorvan, 36, "0000");
    Print p(labels, l);
    p.load(1);
    paper.print(p);
    ASSERT_EQ(paper.marks.size(), 3);
    for (int n : {0, 1, 2}) {
        EXPECT_TRUE(paper.marks[n].text.endsWith("500 G"));
        EXPECT_LT(paper.marks[n].x + paper.marks[n].width, (n + 1) * l.pitch);
    }
}

TEST_F(PagesOfPaper, TillPrintersReachAllThatStandsOnARoll)          // 72 mm of 80
{
    for (const Row &r : fdm.Quorvan.select("select TIDO_COD, PREF_PRE from FORMATOS where FORM_PAPELAN < 4")) {
        const Layout l = *Layout::read(fdm.Quorvan, int(r[0].integer()), r[1].text());
        for (const DataItem &i : l.items) {
            EXPECT_GE(i.x, 75) << i.name.toStdString();
            EXPECT_LE(i.x, 1425) << i.name.toStdString();
        }
    }
}

TEST_F(PagesOfPaper, ACompanyHeadsThemWithItsOwnName)
{
    fdm.nombre_compania = fdm.encabezado_compania = "Ferretería El Yunque Ltda.";
    print(invoicePrint(), 31, "0000", 7);
    EXPECT_EQ(paper.find("Ferretería El Yunque Ltda.").size(), 1);
    EXPECT_FALSE(paper.texts(1).join('\n').contains("Tres Guayacanes"));
}

TEST_F(PagesOfPaper, AnOrderSaysWhereItGoes)
{
    const QString place = "Carrera 45 No. 123-45 Bodega 3, Parque Industrial El Dorado";
    execute("update PEDIDOS set PEDI_DESPACHO = ? where PEDI_ID = 1", {place});
    print(orderPrint(), 34, "0000", 1);
    EXPECT_EQ(paper.find(place).size(), 1);
}

TEST_F(PagesOfPaper, APreviewedReportComesOutAsItWasDrawn)     // not as pictures of its pages
{
    showDesk();
    QFile file(root + "/x.rav");
    ASSERT_TRUE(file.open(QFile::WriteOnly));
    file.write("informe X\ncolumna \"Artículo\" 10 ARTI_DES\n");
    file.close();
    DataSet rows("rows");
    rows.select("select ARTI_DES from ARTICULO").open();
    const QString shown = root + "/x.ndr";
    { QPdfWriter writer(shown); Report("x.rav", "X", rows).draw(writer); }
    const auto ok = [] { for (QPushButton *b : QApplication::activeModalWidget()->findChildren<QPushButton *>()) if (b->text() == "OK") b->click(); };
    inDialogs({[] { press("Ctrl+P"); }, ok, [] { press("Esc"); }}, [&] { showReport(shown); });
    ASSERT_EQ(printed().size(), 1);
    EXPECT_EQ(QFileInfo(printersFolder + '/' + printed()[0] + ".pdf").size(), QFileInfo(shown).size());
}

TEST_F(PagesOfPaper, AFileThatIsNoReportLeavesTheOneThatIsShown)
{
    showDesk();
    const QString report = root + "/informe.ndr";
    {
        QPdfWriter page(report);
        QPainter(&page).drawText(100, 100, "uno");
    }
    inDialogs({[&] {
        expectFile(root + "/datos/general.fdb");
        expect("Se presento el siguiente error: No se pudo leer el reporte " + root + "/datos/general.fdb");
        for (auto b : QApplication::activeModalWidget()->findChildren<QAbstractButton *>()) if (b->toolTip() == "Abrir") b->click();
        settle();
        press("Ctrl+P");
        press("Esc");
    }, [] { press("Return"); }}, [&] { showReport(report); });
    EXPECT_EQ(printed().size(), 1);
}
