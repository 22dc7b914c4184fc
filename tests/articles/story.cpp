// A new article from its first key stroke until it is sold.
#include "invoicing/editor.h"

TEST_F(InvoiceEditor, ANewArticleIsSoldByItsBarcodesAndInAKit)
{
    const QString greatest = value("select max(ARTI_COD) from ARTICULO where ARTI_COD not starting with '.'").text(),
                  cookie = fdm.complete_numero(QString::number(greatest.toInt() + 1));

    Form &f = open("TFNuevoarti");
    const auto article = [&](const char *name) {
        ::enter(f, "ARTI_DES", name);
        ::enter(f, "FAIN_COD", "01");
        ::enter(f, "GRIN_COD", "001");
        ::enter(f, "ARTI_UNIDAD", "UNIDAD");
        ::enter(f, "TAIV_COD", "2");
    };
    const auto prices = [&](const char *price) {           // without them nobody gets on to the next article
        press("F2");
        for (int list : {1, 2, 3}) {
            type(value("select LIPR_NOM from LISTA_PRECIOS where LIPR_COD = ?", {list}).text()); press("Return");
            type(price); press("Down");
        }
        press("F2");
    };
    article("Galleta Ñandú x 100 g");
    press("F6"); type("CAJA"); press("Return"); type("12"); press("F2");
    press("F7"); type("7701234000001"); press("Return", 4);
    type("7701234000018"); press("Return", 2); type("CAJA"); press("F2");
    press("F11");
    expect("Se reemplazaran las cuentas actuales por las de la Familia/grupo o Tarifa de iva. Continuar?", Answer::Yes);
    press("F5");
    ::enter(*Desk::the->current(), "COAR_CTAVNT", "41350105"); press("F2");
    prices("1190");
    press("F2");
    article("Ancheta");
    press("F12"); type("7701234000001"); press("Return"); type("3"); press("Return", 4);
    type("000001"); press("Return"); type("1"); press("Return");
    go(*Desk::the->current(), "ARTI_ENSAMBLE"); press("Space"); press("F2");
    press("F7"); type("7701234000025"); press("F2");
    prices("9000");
    press("F2");
    press("Esc");

    for (const char *word : {"galleta", "ñandu", "100 g"}) {
        Form &search = open("TFBuscarti");
        type(word); press("Return");
        DataSet &found = grid(search, "CArticulos").data();
        EXPECT_TRUE(found.locate(found["CODIGO"], cookie)) << word;
        press("Esc");
    }

    execute("insert into ENTRADAS (ENTR_ID, PREF_PRE, ENTR_NUMERO, TIDO_COD, BODE_COD, ENTR_FECHA) "
            "values (9999, '0000', '999999', 11, '01', current_date - 1)");
    execute("insert into ENTRADAS_DETALLE (ENTR_ID, ENDE_ITEM, ARTI_COD, BODE_COD, ENDE_CANT, ENDE_UNIDAD, "
            "ENDE_FACTOR, ENDE_COSTO, ENDE_TOTAL) values (9999, 1, ?, '01', 100, 'UNIDAD', 1, 600, 60000)", {cookie});
    start();
    type("900456789"); press("Return");
    line("7701234000001", "2");
    line("7701234000018", "1");
    line("7701234000025", "1");
    save();
    const QString lines = value("select list(FADE_UNIDAD || FADE_PRUNIT, ' ') from FACTURAS_DETALLE where FACT_ID = ?",
        {last()["FACT_ID"]}).text();
    EXPECT_EQ(lines, "UNIDAD1190.00 CAJA14280.00 UNIDAD9000.00");
    EXPECT_EQ(value("select EXISTENCIA from EXISTENCIAS_UNIDAD_BOD(?, current_date, '', '01')", {cookie}).amount(),
        100 - 2 - 12 - 3);
    EXPECT_GT(value("select sum(CODE_CREDITO) from COMPROBANTE_DETALLE join COMPROBANTE_ENCABEZADO using (ENCO_CONSEC) "
                    "where ENCO_TIPOREF = 31 and ENCO_IDREF = ? and CUEN_COD = '41350105'", {last()["FACT_ID"]}).amount(), 0);
    expectSound();
}
