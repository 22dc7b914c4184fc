// The print forms, worked by key strokes; what they print is found in the printers' folders.
#include "printing/print.h"
#include "printing/sales.h"
#include "services/dmfact.h"
#include "shell/handoff.h"
#include "shell/impresion.h"
#include "support/company.h"
#include "support/keyboard.h"
#include <QCheckBox>
#include <QDir>
#include <QLabel>
#include <QLineEdit>
#include <QPdfDocument>
#include <QPdfWriter>
#include <QPushButton>

using Steps = std::vector<std::function<void()>>;
static std::function<void()> key(const char *k) { return [k] { press(k); }; }

struct PrintForms : Company {
    PrintForms() { showDesk(); }
    const int invoice = int(
        value("select first 1 FACT_ID from FACTURAS where FACT_ANULADO = 'N' and PREF_PRE = 'FB'").integer());
    const QString number = "FB" + value("select FACT_NUMERO from FACTURAS where FACT_ID = ?", {invoice}).text();
    const QString job = "Factura de venta No. " + number;
    const QString laser = "Laser bodega/" + job, till = "Tiquetera mostrador/" + job;

    bool print(Steps steps)                               // false: the form was still open afterwards
    {
        bool closed = true;
        steps.push_back([&] { closed = false; press("Esc"); });
        fdmfact.factura_imprimir = QString::number(invoice);
        exec("Tfimprfactura", steps);
        EXPECT_EQ(fdmfact.factura_imprimir, "");
        return closed;
    }
    static Form &front() { return *QApplication::activeModalWidget()->findChild<Form *>(); }
    static QStringList offers()                           // what it offers besides, the chosen ones with a mark
    {
        QStringList all;
        for (QCheckBox *b : front().findChildren<QCheckBox *>()) all << (b->isChecked() ? "x " : "") + b->text();
        return all;
    }
};

TEST_F(PrintForms, AnInvoiceIsPrintedAndItsCopiesCounted)
{
    EXPECT_TRUE(print({key("F2")}));
    EXPECT_TRUE(print({key("Return")}));
    EXPECT_EQ(printed(), QStringList({laser + " (1)", laser + " (2)"}));
    EXPECT_EQ(value("select CODO_NUMERO from COPIAS_DOCUMENTO where TIDO_COD = 31 and CODO_IDDOC = ?", {invoice}), 2);

    set("FACTURACION", "DOCUMENTOS", "ESPERAR PARA IMPRIMIR VARIAS COPIAS DE LOS DOCUMENTOS", "SI");
    EXPECT_FALSE(print({key("F2")}));
    handoff.impresion_automatica = true;
    EXPECT_TRUE(print({key("F2")}));
    handoff.impresion_automatica = false;
}

TEST_F(PrintForms, TheLayoutAndTheSettingsNameThePrinters)
{
    set("FACTURACION", "FACTURAS", "CODIGO DE LA SEGUNDA IMPRESORA", "MOSTRADOR");
    print({key("F2")});
    EXPECT_EQ(printed(), QStringList({laser + " (1)", till + " (1)"}));
    execute("update FORMATOS set FORM_IMPRE = 'MOSTRADOR' where TIDO_COD = 31 and PREF_PRE = '0000'");
    print({key("F10")});
    EXPECT_EQ(printed(), QStringList({laser + " (1)", till + " (1)", till + " (2)", till + " (3)"}));
}

TEST_F(PrintForms, ForeignInvoicesOfferTheirOwnCurrency)
{
    print({[] { EXPECT_EQ(offers(), QStringList()); }});
    execute("update FACTURAS set FACT_TRM = 3500.25 where FACT_ID = ?", {invoice});
    execute("update FORMATOS set FORM_IMPRE = 'MOSTRADOR' where TIDO_COD = 31 and PREF_PRE = 'EXTR'");
    print({[] {
        EXPECT_EQ(offers(), QStringList("Imprimir factura en moneda extranjera"));
        press("Space");
        press("F2");
    }});
    EXPECT_EQ(printed(), QStringList(till + " (1)"));
    print({[] { press("Space"); press("F10"); }});        // the general layout, all the same
    EXPECT_EQ(printed(), QStringList({laser + " (1)", till + " (1)"}));
}

TEST_F(PrintForms, WhatCannotBePrintedIsSaid)
{
    expect("No se encontró el formato de impresión.");
    execute("delete from FORMATOS where TIDO_COD = 31 and PREF_PRE = 'FB'");
    EXPECT_TRUE(print({key("F2")}));

    QDir(printersFolder).removeRecursively();
    expect("No hay impresoras instaladas.");
    set("FACTURACION", "DOCUMENTOS", "ESPERAR PARA IMPRIMIR VARIAS COPIAS DE LOS DOCUMENTOS", "SI");
    EXPECT_TRUE(print({key("F10")}));

    execute("update FACTURAS set FACT_TRANSMIT = 'S' where FACT_ID = ?", {invoice});
    expect("La factura " + number +
           " no se ha terminado de cerrar en el POS. No podrá imprimirla hasta que se cierre correctamente.");
    print({key("F2"), key("Return"), key("F10"), key("F12")});
}

TEST_F(PrintForms, CertificateBallotsAndVouchersFollowTheInvoice)
{
    set("FACTURACION", "FACTURAS", "GENERAR BOLETAS DE SORTEO POR COMPRAS", "SI");
    set("FACTURACION", "FACTURAS",
        "IMPRIMIR ADICIONALMENTE CERTIFICADO DE RETENCION AL IMPRIMIR FACTURAS CON RETENCION EN LA FUENTE", "SI");
    set("FACTURACION", "DOCUMENTOS", "ESPERAR PARA IMPRIMIR VARIAS COPIAS DE LOS DOCUMENTOS", "SI");
    execute("update FACTURAS set FACT_RTFTEPOR = 2.5, FACT_RTFTEMONTO = 2500 where FACT_ID = ?", {invoice});
    for (int n : {1, 2})
        execute("insert into SORTEO_FACTURA (SORT_ID, SORT_PREF, SORT_NUMERO, FACT_ID) values (?, ?, ?, ?)",
            {900 + n, n == 1 ? "0000" : "XX", n, invoice});
    for (int type : {31, 33})                             // 33: of a return that has the same key
        execute(
            "insert into BONOS_PAGO (BOPA_ID, BOPA_FACTURA, BOPA_PREF, BOPA_NUMERO, BOPA_FECHA, BOPA_MONTO, BONO_TIPOREF) "
            "values (?, ?, '0000', '000007', current_date, 5000, ?)",
            {900 + type, invoice, type});
    expect("No se encontró el formato de impresión del sorteo con prefijo XX");
    print({[] {
               EXPECT_EQ(offers(), QStringList({"x Imprimir adicionalmente certificado de retención en la fuente",
                                       "x Imprimir boletas de sorteo si hay derecho"}));
               press("F2");
           },
        key("F2"),    // in the voucher's own form
        key("F2"), key("F2")});    // a second copy of all but the ballots
    const QString folder = "Laser bodega/", voucher = folder + "Bono de pago No. 0000000007",
                  certificate = folder + "Certificado factura de venta No. " + number;
    EXPECT_EQ(
        printed(), QStringList({voucher + " (1)", voucher + " (2)", certificate + " (1)", certificate + " (2)",
                       laser + " (1)", laser + " (2)", folder + "Sorteo factura de venta No. " + number + " (1)"}));
}

TEST_F(PrintForms, AnOrderIsPrintedInItsOwnCurrencyToo)
{
    execute("update PEDIDOS set PEDI_TRM = 4000 where PEDI_ID = 1");
    execute("update FORMATOS set FORM_IMPRE = 'MOSTRADOR' where TIDO_COD = 34 and PREF_PRE = 'EXTR'");
    set("FACTURACION", "PEDIDOS", "CODIGO DE LA SEGUNDA IMPRESORA", "MOSTRADOR");
    const QString order = "/Pedido No. PB" + value("select PEDI_NUMERO from PEDIDOS where PEDI_ID = 1").text();
    for (bool foreign : {false, true}) {
        fdmfact.pedido_imprimir = "1";
        exec("Tfimprpedido", {[&] {
            EXPECT_EQ(offers(), QStringList("Imprimir factura en moneda extranjera"));
            EXPECT_LT(front().height(), 300) << "it has no more than a line and two buttons";
            if (foreign) press("Space");
            press("F2");
        }});
    }
    EXPECT_EQ(printed(), QStringList({"Laser bodega" + order + " (1)", "Tiquetera mostrador" + order + " (1)",
                             "Tiquetera mostrador" + order + " (2)", "Tiquetera mostrador" + order + " (3)"}));
}

// ---- many at once

struct ManyInvoices : PrintForms {
    void printAll(const std::function<void()> &choose = [] {})
    {
        exec("Tfimprfacturamas", {[&] {
            ::enter(front(), "PREFIJO", "FB");
            ::enter(front(), "FECINI", "2020/01/01");
            choose();
            press("F2");
        }});
    }
    int pages(const QString &job)
    {
        QPdfDocument paper;
        paper.load(printersFolder + '/' + job + ".pdf");
        return paper.pageCount();
    }
    const Value first = value("select min(FACT_NUMERO) from FACTURAS where PREF_PRE = 'FB'");
    const QString all = "Laser bodega/Factura de venta No. FB" + first.text() + " (1)";
};

TEST_F(ManyInvoices, ComeOutInOneJobInTheOrderOfTheirNumbers)
{
    const QString third = QString::number(first.integer() + 2);
    execute("update FACTURAS set FACT_TRANSMIT = 'S' where PREF_PRE = 'FB' and FACT_NUMERO = ?",
        {fdm.complete_numero_n(QString::number(first.integer() + 1), 8)});
    printAll([&] { ::enter(front(), "NUMFIN", third); });
    EXPECT_EQ(printed(), QStringList(all));
    EXPECT_EQ(pages(all), 2) << "the point of sale still holds the second one";
    EXPECT_EQ(value("select count(*) from COPIAS_DOCUMENTO where TIDO_COD = 31 and CODO_NUMERO = 1"), 2);

    exec("Tfimprfacturamas", {[] {
        ::enter(front(), "VENDINI", "999999");
        expect("No hay datos que cumplan con los rangos indicados.");
        press("F2"); press("Esc");                        // other ranges may be tried
    }});
    EXPECT_EQ(printed(), QStringList(all));
}

TEST_F(ManyInvoices, ComeOutWhereTheCompanyHasNoAgencies)
{
    execute("update CLIENTES set SUCU_ID = null");
    execute("alter trigger IN_USE_SUCURSALES inactive");
    execute("delete from SUCURSALES");
    printAll([&] { ::enter(front(), "NUMFIN", first.text()); });
    EXPECT_EQ(printed(), QStringList(all));
}

TEST_F(ManyInvoices, BeginNewSheetsWhereBothSidesArePrinted)
{
    const QString file = root + "/sheets.pdf";
    {
        Print p(invoicesPrint(), *Layout::read(fdm.Quorvan, 31, "FB"));
        QPdfWriter writer(file);
        Sheets sheets(writer);
        sheets.bothSides = true;
        for (const Row &r : fdm.Quorvan.select("select first 3 FACT_ID from FACTURAS where PREF_PRE = 'FB'")) {
            p.load(int(r[0].integer()));
            sheets.draw(p);
        }
    }
    QPdfDocument paper;
    paper.load(file);
    EXPECT_EQ(paper.pageCount(), 5);
}

// ---- the options, and the preview

struct PrintOptions : PrintForms {
    PrintOptions() { set("FACTURACION", "GENERAL", "PREVISUALIZAR IMPRESION DE DOCUMENTOS", "SI"); }
    static QAbstractButton &button(const char *caption)   // by what it says, or what it says when asked
    {
        for (QAbstractButton *b : front().findChildren<QAbstractButton *>())
            if (b->text().remove('&') == caption || b->toolTip() == caption) return *b;
        throw std::runtime_error(std::string("no button says ") + caption);
    }
    static QString shown(const char *field)
    {
        return front().findChild<QWidget *>(field)->findChild<QLineEdit *>()->text();
    }
};

TEST_F(PrintOptions, ReturnPrintsAndEscDoesNot)
{
    EXPECT_FALSE(print({key("F2"), key("Esc")})) << "it may be printed otherwise";
    EXPECT_EQ(printed(), QStringList());
    print({key("F2"), key("Return")});
    EXPECT_EQ(printed(), QStringList(laser + " (1)"));
}

TEST_F(PrintOptions, AFileGetsTheNameAndFormatThatAreChosen)
{
    const struct { const char *typed, *format, *file;
    } cases[] = {{"factura", "Portable", "factura.pdf"}, {"factura.txt", "Portable", "factura.txt"},
        {"factura", "Rave", "factura.ndr"}, {"factura", "Native", "factura.prn"}};
    for (const auto &c : cases) {
        print({key("F2"), [&] {
            press("Alt+A");
            EXPECT_FALSE(button("OK").isEnabled() || button("Configurar").isEnabled());
            go(front(), "ARCHIVO");
            type(root + '/' + c.typed);
            EXPECT_TRUE(button("OK").isEnabled());
            ::enter(front(), "FORMATO", c.format);
            press("Return");
        }});
        QPdfDocument report;
        EXPECT_EQ(report.load(root + '/' + c.file), QPdfDocument::Error::None) << c.file;
    }
    print({key("F2"), [&] {
        press("Alt+A");
        go(front(), "ARCHIVO");
        type(root + "/factura.txt");
        ::enter(front(), "FORMATO", "Portable");
        expect("El archivo " + root + "/factura.txt ya existe. Desea reemplazarlo?", Answer::No);
        press("Return");
        press("Esc");
    }});
}

TEST_F(PrintOptions, WithoutPrintersOnlyThePreviewIsLeft)
{
    QDir(printersFolder).removeRecursively();
    print({key("F2"), [] {
        QStringList texts;
        for (QLabel *l : front().findChildren<QLabel *>()) texts << l->text();
        EXPECT_TRUE(texts.contains("No hay impresoras instaladas!"));
        for (const char *b : {"Impresora", "Archivo", "Configurar", "Duplex"}) EXPECT_FALSE(button(b).isEnabled()) << b;
        press("Return");
    }, [] {
        EXPECT_EQ(front().windowTitle(), "Vista preliminar");
        expect("No hay impresoras instaladas.");
        press("Ctrl+P");
        press("X");
    }});
}

TEST_F(PrintOptions, APreviewTurnsItsPagesAndPrintsSomeOfThem)
{
    execute(
        "update FORMATOS set FORM_NROITEMS = 1, FORM_PAPELAN = 3, FORM_PAPELAL = 9 where TIDO_COD = 31 and PREF_PRE = 'FB'");
    execute(
        "insert into FACTURAS_DETALLE (FACT_ID, FADE_ITEM, ARTI_COD, BODE_COD) select FACT_ID, 99, ARTI_COD, BODE_COD from FACTURAS_DETALLE where FACT_ID = ? rows 1",
        {invoice});
    print({key("F2"),
        [] {
            press("Alt+V");
            button("OK").click();
        },
        [] {
            const std::pair<const char *, const char *> keys[] = {{"N", "2"}, {"Shift+N", "3"}, {"P", "2"}, {"E", "4"},
                {"N", "4"}, {"PgUp", "3"}, {"PgUp", "3"}, {"PgUp", "2"}, {"End", "2"}, {"Down", "3"}};
            for (auto [key, page] : keys) {
                press(key);
                EXPECT_EQ(shown("PAGINA"), page) << key;
            }
            ::enter(front(), "ZOOM", "20");
            for (int i = 0; i < 3; ++i) button("Disminuir zoom").click();
            EXPECT_EQ(shown("ZOOM"), "10");
            press("Ctrl+P");
            press("Esc");
        },
        [] {
            go(front(), "RANGO");
            press("Down");
            ::enter(front(), "DESDE", "7");
            ::enter(front(), "HASTA", "9");
            expect("No hay páginas en el rango indicado.");
            press("Return");
            ::enter(front(), "DESDE", "2");
            ::enter(front(), "HASTA", "3");
            press("Return");
        }});
    QPdfDocument paper;
    ASSERT_EQ(printed().size(), 1);
    EXPECT_TRUE(printed()[0].startsWith("Laser bodega/Factura")) << "under its own name";
    paper.load(printersFolder + '/' + printed()[0] + ".pdf");
    EXPECT_EQ(paper.pageCount(), 2);
}
