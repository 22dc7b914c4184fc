// What a page has room for, and what comes out of a preview.
#include "printing/report.h"
#include "printing/sales.h"
#include "recorder.h"
#include "shell/impresion.h"
#include "support/company.h"
#include "support/keyboard.h"
#include <QFileInfo>
#include <QFontMetricsF>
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
                QFont font(i.font);
                font.setPixelSize(100 * i.size);          // hundredths of a point
                const double end = i.x * layout->paper.width() / 1500 + QFontMetricsF(font).horizontalAdvance(words) / 7200;
                EXPECT_GE(i.length, words.size()) << qPrintable(r[0].text() + ' ' + r[1].text());
                EXPECT_LT(end, layout->paper.width() - 0.1) << qPrintable(r[0].text() + ' ' + r[1].text());
            }
    EXPECT_GT(layouts, 20);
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
