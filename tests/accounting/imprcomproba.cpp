// A voucher on paper, in either book.
#include "books.h"
#include <QCheckBox>
#include <QFile>
#include <QPdfDocument>

struct VoucherPrints : BooksOfASale {
    VoucherPrints() { post(); }
    static Form &front() { return *QApplication::activeModalWidget()->findChild<Form *>(); }
    QStringList pages(const char *key = "F2", bool niif = false)
    {
        const QString file = root + "/comprobante.pdf";
        QFile::remove(file);
        fdmcnt.comprobante_editar = voucher();
        exec("Tfimprcomproba", {[&] { front().findChild<QCheckBox *>()->setChecked(niif); press(key); }, [&] {
            press("Alt+A");
            ::enter(front(), "ARCHIVO", file);
            ::enter(front(), "FORMATO", "Portable");
            press("Return");
        }});
        QPdfDocument document;
        document.load(file);
        QStringList all;
        for (int page = 0; page < document.pageCount(); ++page) all << document.getAllText(page).text().simplified();
        return all;
    }
};

TEST_F(VoucherPrints, TheReportFileShowsEitherBook)
{
    for (const bool niif : {false, true}) {
        const QStringList all = pages("Return", niif);
        ASSERT_EQ(all.size(), 1);
        EXPECT_EQ(all[0].contains("Comprobante contable NIIF"), niif);
        for (const QString text : {niif ? "130505 Nacionales" : "13050501 Clientes nacionales", "Sumas"})
            EXPECT_TRUE(all[0].contains(text)) << all[0].toStdString();
    }
    execute("delete from COMPROBANTE_DETALLE");           // as an annulled document leaves it
    EXPECT_TRUE(pages().value(0).contains("FV 0001 000001"));
}

TEST_F(VoucherPrints, AVoucherTypeMayHaveItsOwnLayout)
{
    const auto own = [&](const char *to, const char *from) {
        execute("update FORMATOS set PREF_PRE = ?, FORM_NROITEMS = 10 where TIDO_COD = 1 and PREF_PRE = ?", {to, from});
    };
    own("FV", "0000");
    const QStringList all = pages();
    ASSERT_EQ(all.size(), 3) << "for " << value("select count(*) from COMPROBANTE_DETALLE").integer() << " lines";
    for (int page = 0; page < 3; ++page) {
        EXPECT_EQ(all[page].contains("PASAN"), page < 2);
        EXPECT_EQ(all[page].contains("$"), page == 2) << "sums stand on the last page";
    }
    EXPECT_TRUE(pages("F2", true).value(0).contains("NIIF"));
    fdmcnt.comprobante_editar = voucher();
    expect("No se encontró el formato de impresión para el comprobante FV");
    exec("Tfimprcomproba", {[] { press("F10"); }});       // the one that all share is gone
}
