// The print forms, worked by key strokes; what they print is found in the printers' folders.
#include "invoicing/dmfact.h"
#include "shell/impresion.h"
#include "support/company.h"
#include "support/keyboard.h"
#include "toolkit/button.h"
#include <QCheckBox>
#include <QDir>
#include <QPainter>
#include <QPdfDocument>
#include <QPdfWriter>

struct PrintForms : Company {
    PrintForms() { showDesk(); }
    const int invoice = int(value("select first 1 FACT_ID from FACTURAS where FACT_ANULADO = 'N' and PREF_PRE = 'FB'").integer());
    const QString number = "FB" + value("select FACT_NUMERO from FACTURAS where FACT_ID = ?", {invoice}).text();
    const QString job = "Factura de venta No. " + number;
    const QString laser = "Laser bodega/" + job, till = "Tiquetera mostrador/" + job;

    bool print(const std::function<void(Form &)> &work)   // true: the form closed by itself
    {
        fdmfact.factura_imprimir = QString::number(invoice);
        bool closed = false;
        next("Imprimir factura", [&](Form &f) {
            work(f);
            closed = !f.isVisible();
            if (!closed) press("Esc");
        });
        Form::make("Tfimprfactura")->exec();
        EXPECT_EQ(fdmfact.factura_imprimir, "");
        return closed;
    }
    bool print(const char *key) { return print([key](Form &) { press(key); }); }
    static QStringList offers(Form &f)                    // what it offers besides, the chosen ones with a mark
    {
        QStringList all;
        for (QCheckBox *b : f.findChildren<QCheckBox *>()) all << (b->isChecked() ? "x " : "") + b->text();
        return all;
    }
};

TEST_F(PrintForms, AnInvoiceIsPrintedAndItsCopiesCounted)
{
    EXPECT_TRUE(print("F2"));
    EXPECT_TRUE(print("Return"));
    EXPECT_EQ(printed(), QStringList({laser + " (1)", laser + " (2)"}));
    EXPECT_EQ(value("select CODO_NUMERO from COPIAS_DOCUMENTO where TIDO_COD = 31 and CODO_IDDOC = ?", {invoice}), 2);

    set("FACTURACION", "DOCUMENTOS", "ESPERAR PARA IMPRIMIR VARIAS COPIAS DE LOS DOCUMENTOS", "SI");
    EXPECT_FALSE(print("F2"));
    fdmfact.impresion_automatica = true;
    EXPECT_TRUE(print("F2"));
    fdmfact.impresion_automatica = false;
}

TEST_F(PrintForms, TheLayoutAndTheSettingsNameThePrinters)
{
    set("FACTURACION", "FACTURAS", "CODIGO DE LA SEGUNDA IMPRESORA", "MOSTRADOR");
    print("F2");
    EXPECT_EQ(printed(), QStringList({laser + " (1)", till + " (1)"}));
    execute("update FORMATOS set FORM_IMPRE = 'MOSTRADOR' where TIDO_COD = 31 and PREF_PRE = '0000'");
    print("F10");
    EXPECT_EQ(printed(), QStringList({laser + " (1)", till + " (1)", till + " (2)", till + " (3)"}));
}

TEST_F(PrintForms, ForeignInvoicesOfferTheirOwnCurrency)
{
    print([](Form &f) { EXPECT_EQ(offers(f), QStringList()); });
    execute("update FACTURAS set FACT_TRM = 3500.25 where FACT_ID = ?", {invoice});
    execute("update FORMATOS set FORM_IMPRE = 'MOSTRADOR' where TIDO_COD = 31 and PREF_PRE = 'EXTR'");
    const auto check = [](Form &f, const char *key) {
        EXPECT_EQ(offers(f), QStringList("Imprimir factura en moneda extranjera"));
        press("Space");
        press(key);
    };
    print([&](Form &f) { check(f, "F2"); });
    EXPECT_EQ(printed(), QStringList(till + " (1)"));
    print([&](Form &f) { check(f, "F10"); });             // the general layout, all the same
    EXPECT_EQ(printed(), QStringList({laser + " (1)", till + " (1)"}));
}

TEST_F(PrintForms, WhatCannotBePrintedIsSaid)
{
    expect("No se encontró el formato de impresión.");
    execute("delete from FORMATOS where TIDO_COD = 31 and PREF_PRE = 'FB'");
    EXPECT_TRUE(print("F2"));

    QDir(printersFolder).removeRecursively();
    expect("No hay impresoras instaladas.");
    set("FACTURACION", "DOCUMENTOS", "ESPERAR PARA IMPRIMIR VARIAS COPIAS DE LOS DOCUMENTOS", "SI");
    EXPECT_TRUE(print("F10"));

    execute("update FACTURAS set FACT_TRANSMIT = 'S' where FACT_ID = ?", {invoice});
    expect("La factura " + number + " no se ha terminado de cerrar en el POS. No podrá imprimirla hasta que se cierre correctamente.");
    print([](Form &) { for (const char *key : {"F2", "Return", "F10", "F12"}) press(key); });
}

TEST_F(PrintForms, CertificateBallotsAndVouchersFollowTheInvoice)
{
    set("FACTURACION", "FACTURAS", "GENERAR BOLETAS DE SORTEO POR COMPRAS", "SI");
    set("FACTURACION", "FACTURAS", "IMPRIMIR ADICIONALMENTE CERTIFICADO DE RETENCION AL IMPRIMIR FACTURAS CON RETENCION EN LA FUENTE", "SI");
    set("FACTURACION", "DOCUMENTOS", "ESPERAR PARA IMPRIMIR VARIAS COPIAS DE LOS DOCUMENTOS", "SI");
    execute("update FACTURAS set FACT_RTFTEPOR = 2.5, FACT_RTFTEMONTO = 2500 where FACT_ID = ?", {invoice});
    for (int n : {1, 2}) execute("insert into SORTEO_FACTURA (SORT_ID, SORT_PREF, SORT_NUMERO, FACT_ID) values (?, ?, ?, ?)", {900 + n, n == 1 ? "0000" : "XX", n, invoice});
    for (int type : {31, 33})                             // 33: of a return that has the same key
        execute("insert into BONOS_PAGO (BOPA_ID, BOPA_FACTURA, BOPA_PREF, BOPA_NUMERO, BOPA_FECHA, BOPA_MONTO, BONO_TIPOREF) "
                "values (?, ?, '0000', '000007', current_date, 5000, ?)", {900 + type, invoice, type});
    print([&](Form &f) {
        EXPECT_EQ(offers(f), QStringList({"x Imprimir adicionalmente certificado de retención en la fuente", "x Imprimir boletas de sorteo si hay derecho"}));
        for (int copy : {1, 2}) {
            next("Imprimir Bono pago", [](Form &) { press("F2"); });
            if (copy == 1) expect("No se encontró el formato de impresión del sorteo con prefijo XX");
            press("F2");
        }
    });
    const QString folder = "Laser bodega/", voucher = folder + "Bono de pago No. 0000000007", certificate = folder + "Certificado factura de venta No. " + number;
    EXPECT_EQ(printed(), QStringList({voucher + " (1)", voucher + " (2)", certificate + " (1)", certificate + " (2)", laser + " (1)", laser + " (2)",
                                      folder + "Sorteo factura de venta No. " + number + " (1)"}));
}

// ---- the options

struct PrintOptions : PrintForms {
    PrintOptions() { set("FACTURACION", "GENERAL", "PREVISUALIZAR IMPRESION DE DOCUMENTOS", "SI"); }
    // Prints the invoice, and works in what opens then.
    void choose(const std::function<void(Form &)> &work)
    {
        print([&](Form &f) {
            next("Opciones", work);
            f.findChild<KeyButton *>()->click();
        });
    }
    static bool enabled(Form &f, const char *caption)
    {
        for (QAbstractButton *b : f.findChildren<QAbstractButton *>()) if (b->text().remove('&') == caption) return b->isEnabled();
        throw std::runtime_error(std::string("no button says ") + caption);
    }
};

TEST_F(PrintOptions, ReturnPrintsAndEscDoesNot)
{
    choose([](Form &) { press("Esc"); });
    EXPECT_EQ(printed(), QStringList());
    choose([](Form &) { press("Return"); });
    EXPECT_EQ(printed(), QStringList(laser + " (1)"));
}

TEST_F(PrintOptions, AFileGetsTheNameAndFormatThatAreChosen)
{
    const struct { const char *typed, *format, *file; } cases[] = {
        {"factura", "Portable", "factura.pdf"}, {"factura.txt", "Portable", "factura.txt"}, {"factura", "Rave", "factura.ndr"}, {"factura", "Native", "factura.prn"}};
    for (const auto &c : cases) {
        choose([&](Form &f) {
            press("Alt+A");
            EXPECT_FALSE(enabled(f, "OK") || enabled(f, "Configurar"));
            go(f, "ARCHIVO");
            type(root + '/' + c.typed);
            EXPECT_TRUE(enabled(f, "OK"));
            press("Return");
            go(f, "FORMATO");
            type(c.format);
            press("Return", 2);
        });
        QPdfDocument report;
        EXPECT_EQ(report.load(root + '/' + c.file), QPdfDocument::Error::None) << c.file;
    }
}

TEST_F(PrintOptions, WithoutPrintersOnlyThePreviewIsLeft)
{
    QDir(printersFolder).removeRecursively();
    choose([](Form &f) {
        QStringList texts;
        for (QLabel *l : f.findChildren<QLabel *>()) texts << l->text();
        EXPECT_TRUE(texts.contains("No hay impresoras instaladas!"));
        EXPECT_FALSE(enabled(f, "Impresora") || enabled(f, "Archivo") || enabled(f, "Configurar") || enabled(f, "Duplex"));
        next("Vista preliminar", [](Form &) { press("X"); });
        press("Return");
    });
}

TEST_F(PrintOptions, APreviewTurnsItsPagesAndPrintsSomeOfThem)
{
    const QString file = root + "/four.ndr";
    {
        QPdfWriter report(file);
        QPainter painter(&report);
        for (int page = 1; page <= 4; ++page) { painter.drawText(500, 500, QString::number(page)); if (page < 4) report.newPage(); }
    }
    next("Vista preliminar", [](Form &f) {
        const auto shown = [&](const char *field) { return f.findChild<QWidget *>(field)->findChild<QLineEdit *>()->text(); };
        const std::pair<const char *, const char *> keys[] = {
            {"N", "2"}, {"Shift+N", "3"}, {"P", "2"}, {"E", "4"}, {"N", "4"}, {"PgUp", "3"}, {"PgUp", "3"}, {"PgUp", "2"}, {"End", "2"}, {"Down", "3"}};
        for (auto [key, page] : keys) { press(key); EXPECT_EQ(shown("PAGINA"), page) << key; }
        ::enter(f, "ZOOM", "20");
        for (QPushButton *b : f.findChildren<QPushButton *>()) if (b->toolTip() == "Disminuir zoom") for (int i = 0; i < 3; ++i) b->click();
        EXPECT_EQ(shown("ZOOM"), "10");
        next("Opciones de impresión", [](Form &options) {
            go(options, "RANGO"); press("Down");
            ::enter(options, "DESDE", "2"); ::enter(options, "HASTA", "3");
            press("Return");
        });
        for (QPushButton *b : f.findChildren<QPushButton *>()) if (b->toolTip() == "Imprimir") b->click();
        press("Esc");
    });
    showReport(file);
    QPdfDocument paper;
    paper.load(printersFolder + "/Laser bodega/Vista preliminar (1).pdf");
    EXPECT_EQ(paper.pageCount(), 2);
}
