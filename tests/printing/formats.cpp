// Print layouts in their editors: what is changed there is how the next document prints.
#include "printing/sales.h"
#include "recorder.h"
#include "shell/handoff.h"
#include "support/company.h"
#include "support/keyboard.h"
#include <QFile>

struct Formats : Company {
    Formats() { showDesk(); }
    ~Formats() override { closeForms(); }
    Form &edit(const char *prefix)
    {
        handoff.formato_tipo = "31";
        handoff.formato_prefijo = prefix;
        return open("Tfmodformato");
    }
    // Where an invoice of this prefix has its own number printed.
    Mark number(const char *prefix)
    {
        Print p(invoicePrint(), *Layout::read(fdm.Quorvan, 31, prefix));
        const Row invoice = fdm.Quorvan.row(
            "select first 1 FACT_ID, FACT_NUMERO from FACTURAS where PREF_PRE = 'FB' and FACT_ANULADO = 'N'");
        p.load(int(invoice[0].integer()));
        Recorder paper;
        paper.print(p);
        return paper.find(invoice[1].text()).at(0);
    }
    QString count(const char *prefix)                     // layouts, data items and elements
    {
        return value("select (select count(*) from FORMATOS where PREF_PRE = P and TIDO_COD = 31) || ' ' || "
                     "(select count(*) from FORMATO_DATOS where PREF_PRE = P and TIDO_COD = 31) || ' ' || "
                     "(select count(*) from FORMATO_LINEAS where PREF_PRE = P and TIDO_COD = 31) "
                     "from (select cast(? as varchar(6)) P from RDB$DATABASE)", {prefix}).text();
    }
};

TEST_F(Formats, AChangedLayoutIsHowTheNextInvoicePrints)
{
    const Mark before = number("FB");
    Form &f = edit("FB");
    go(f, "CFormdatos");
    GridView &items = grid(f, "CFormdatos");
    items.data().locate(items.data()["DAFO_DATO"], "NUMERO");
    items.go(items.data()["DAFO_POSY"]);
    type("1234");
    press("F2");
    EXPECT_TRUE(Desk::the->forms().isEmpty());
    EXPECT_NEAR(number("FB").y, 1234, 0.1);
    EXPECT_NEAR(number("FB").x, before.x, 0.1);
    EXPECT_NEAR(number("FM").y, before.y, 0.1);
}

TEST_F(Formats, ANewRowIsReadyToPrint)
{
    Form &f = edit("FB");
    go(f, "CFormdatos");
    press("Insert"); type("ORDEN CLIENTE"); press("Return"); press("Space");
    grid(f, "CFormdatos").go(grid(f, "CFormdatos").data()["DAFO_POSX"]);
    type("700"); press("Return"); type("90"); press("F2");
    EXPECT_EQ(
        value(
            "select (DAFO_ITEM - (select count(*) from FORMATO_DATOS where TIDO_COD = 31 and PREF_PRE = 'FB')) || ' ' || DAFO_IMPRIME || DAFO_POSX || ' ' || "
            "DAFO_POSY || ' ' || DAFO_INI || DAFO_PAGINA || DAFO_LIQUIDA || DAFO_POSYVAR || DAFO_CORTARPALABRAS || DAFO_JUSTIFICA "
            "from FORMATO_DATOS where TIDO_COD = 31 and PREF_PRE = 'FB' and DAFO_DATO = 'ORDEN CLIENTE'"),
        "0 S700 90 11NNSI");
}

TEST_F(Formats, AreCopiedWholeAndNeverOverAnother)
{
    execute("delete from FORMATOS where TIDO_COD = 31 and PREF_PRE = 'FM'");
    Form &f = open("Tfformatos");
    grid(f, "CFormatos").data().locate(grid(f, "CFormatos").data()["PREF_PRE"], "FB");
    press("F8"); type("FM"); press("Return"); press("F2");
    EXPECT_EQ(count("FM"), count("FB"));
    EXPECT_EQ(number("FM").y, number("FB").y);
    const QString before = count("FC");
    press("F8"); type("FC"); press("Return");
    expect("Ya existe el registro en la tabla Formatos");
    press("F2");
    EXPECT_EQ(count("FC"), before);
}

TEST_F(Formats, AreMadeForADocumentAndAPrefix)
{
    execute("delete from FORMATOS where TIDO_COD = 31 and PREF_PRE = 'FM'");
    Form &f = open("Tfnvoformato");
    type("Factura de venta"); press("Return");
    EXPECT_EQ(f.findChild<QWidget *>("PREF_PRE")->findChild<QLineEdit *>()->text(), "FB");
    ::enter(f, "PREF_PRE", "FB");                           // has one already
    ::enter(f, "FORM_FONT", "Roboto");
    ::enter(f, "FORM_FSIZE", "8");
    ::enter(f, "FORM_NROITEMS", "20");
    go(f, "CFormdatos");
    press("Insert"); type("NUMERO"); press("Return"); press("Space");
    go(f, "CFormlineas");
    press("Insert");
    type("Texto");
    press("Return");
    type("FACTURA");
    press("Return");
    type("100");
    press("Return");
    type("200");
    expect("Ya existe el registro en la tabla Formato");
    press("F2");
    ASSERT_EQ(Desk::the->forms().size(), 1) << "a refused layout is not thrown away";
    ::enter(f, "PREF_PRE", "FM");
    press("F2");
    EXPECT_TRUE(Desk::the->forms().isEmpty());
    EXPECT_EQ(count("FM"), "1 1 1");
    EXPECT_EQ(
        value(
            "select FOLI_TIPO || FOLI_ITEM || FOLI_CADENA || FOLI_FONT || FOLI_FSIZE || FOLI_POSX || FOLI_PAGINA || FORM_PAGINAS || FORM_ENTRELINEA || FORM_IMPRE "
            "from FORMATO_LINEAS join FORMATOS using (TIDO_COD, PREF_PRE) where TIDO_COD = 31 and PREF_PRE = 'FM'"),
        "T1FACTURARoboto81001S50Predeterminada");
}

TEST_F(Formats, MovingOneShowsItsNewPlaces)
{
    const Mark before = number("FB");
    Form &f = edit("FB");
    press("F5"); press("Tab"); type("10"); press("F2");
    EXPECT_NEAR(number("FB").x, before.x + 10, 0.1);
    DataSet &items = grid(f, "CFormdatos").data();
    items.locate(items["DAFO_DATO"], "NUMERO");
    EXPECT_EQ(items["DAFO_POSX"],
        value("select DAFO_POSX from FORMATO_DATOS where TIDO_COD = 31 and PREF_PRE = 'FB' and DAFO_DATO = 'NUMERO'"));
}

TEST_F(Formats, ADeletedOneLeavesNothingBehind)
{
    Form &f = open("Tfformatos");
    grid(f, "CFormatos").data().locate(grid(f, "CFormatos").data()["PREF_PRE"], "FB");
    expect("Esta seguro de borrar el formato de Factura de venta FB?", Answer::No);
    press("F3");
    EXPECT_NE(count("FB"), "0 0 0");
    expect("Esta seguro de borrar el formato de Factura de venta FB?", Answer::Yes);
    press("F3");
    EXPECT_EQ(count("FB"), "0 0 0");
}

TEST_F(Formats, ThePreviewPrintsTheNewestDocument)
{
    edit("FB");
    inDialogs({[] { press("F2"); }}, [] { press("F8"); });
    EXPECT_EQ(
        printed(), QStringList("Laser bodega/Factura de venta No. FB" +
                               value("select max(FACT_NUMERO) from FACTURAS where PREF_PRE = 'FB'").text() + " (1)"));
    closeForms();
    edit("0000");
    expect("Debe registrar antes al menos una factura.");
    press("F8");
}

TEST_F(Formats, TakePicturesFromFiles)
{
    Form &f = edit("FB");
    QFile stamp(source("/installation/anulado.bmp"));
    ASSERT_TRUE(stamp.open(QFile::ReadOnly));
    go(f, "CFormlineas");                                 // the first is a picture
    press("Alt+G");
    expectFile(stamp.fileName());
    press("Alt+C");
    press("F2");                                          // closes the panel, then the editor
    press("F2");
    EXPECT_TRUE(Desk::the->forms().isEmpty());
    EXPECT_EQ(
        value(
            "select count(*) from FORMATO_LINEAS where TIDO_COD = 31 and PREF_PRE = 'FB' and octet_length(FOLI_IMAGEN) = ?",
            {stamp.size()}),
        1);
}
