// A till that stays open while days end, and others close, number and set otherwise.
#include "editor.h"
#include "toolkit/fields.h"

struct OpenTill : InvoiceEditor {
    static Field &field(Form &f, const char *name) { return f.findChild<FieldWidget *>(name)->field; }
    static void sell(Form &f, const QString &customer = "900234567")
    {
        ::enter(f, "TERC_NIT", customer);
        go(f, "CDetalle");
        line("000002", "3");
    }
    const QDate today = QDate::currentDate(), yesterday = today.addDays(-1);
};

TEST_F(OpenTill, SellsByTheDayOnWhichSomebodyBeginsToType)
{
    Form &f = open("Tffactventa");
    for (const bool chosen : {false, true}) {
        chosen ? field(f, "FACT_FECHA").choose(yesterday) : field(f, "FACT_FECHA").put(yesterday);      // it stood ready overnight
        sell(f);
        save();
        EXPECT_EQ(last()["FACT_FECHA"].date(), chosen ? yesterday : today);
    }
}

TEST_F(OpenTill, SellsAgainOnceItsPointOfSaleIsOpen)
{
    const auto close = [&](QDate day) {
        execute("update PUNTO_VENTA set PTVT_FECCIE = ?", {day});
        expect("El punto de venta 1 esta cerrado a la fecha " + Value(day).text());
    };
    fdm.punto_venta = "1";                                // and nobody here may choose another
    close(today);
    Form &f = open("Tffactventa");
    close(yesterday);
    f.activate();
    field(f, "FACT_FECHA").put(yesterday);                // it stood ready overnight
    sell(f);
    EXPECT_EQ(field(f, "PTVT_ID"), "1");
    for (const QDate day : {yesterday, today}) ::enter(f, "FACT_FECHA", Value(day).text());
    save();
    EXPECT_EQ(last()["PTVT_ID"], 1);
}

TEST_F(OpenTill, StoresTodayWhatWasBegunYesterdayWhereNobodyChoosesTheDate)
{
    set("FACTURACION", "DOCUMENTOS", "INHABILITAR FECHA EN DOCUMENTOS", "SI");
    Form &f = open("Tffactventa");
    sell(f);
    field(f, "FACT_FECHA").put(yesterday);
    execute("update PUNTO_VENTA set PTVT_FECCIE = ?", {yesterday});
    save();
    EXPECT_EQ(last()["FACT_FECHA"].date(), today);
}

TEST_F(OpenTill, ClosesAfterTheLastNumberOfItsAuthorisation)
{
    execute("update PREFIJOS set PREF_ACTIVO = 'N' where TIDO_COD = 31 and PREF_PRE <> 'FB'");
    execute("update AUTORIZACIONES set AUTO_FINAL = ? where TIDO_COD = 31 and PREF_PRE = 'FB'", {number()});
    sell(open("Tffactventa"));
    expect("Debe crear antes al un prefijo y una autorización valida para las facturas");
    save();
    EXPECT_FALSE(Form::find("Tffactventa"));
    EXPECT_EQ(last()["FACT_NUMERO"].text(), number());
}

// That may sell at other prices, and on credit.
TEST_F(OpenTill, SaysWhenItGoesOnWithAnotherPrefix)
{
    enter("CAJERO");
    execute("update AUTORIZACIONES set AUTO_FINAL = (select PREF_ACTUAL from PREFIJOS P where P.TIDO_COD = 31 and P.PREF_PRE = 'FC') where PREF_PRE = 'FC'");
    const char *const ended = "El prefijo FC ya no tiene una autorización vigente. Se factura con el prefijo FB.";
    sell(open("Tffactventa"), "222222222222");
    expect(ended);
    save();
    closeForms();
    expect(ended);
    open("Tffactventa");                                  // the next day
}

TEST_F(OpenTill, DoesntSayThatThePrefixOfOthersHasEnded)
{
    set("FACTURACION", "DOCUMENTOS", "FILTRAR PREFIJOS POR USUARIO", "SI");
    enter("CAJERO");
    execute("delete from PREFIJOS_USUARIO where TIDO_COD = 31");
    execute("insert into PREFIJOS_USUARIO (TIDO_COD, PREF_PRE, USER_COD) values (31, 'FB', ?)", {fdm.usuario});
    open("Tffactventa");
}

TEST_F(OpenTill, IsNotPaidInCashWhereItsPrefixIsTakenAwayMeanwhile)
{
    Form &f = open("Tffactventa");
    sell(f);
    execute("update PREFIJOS set PREF_ACTIVO = 'N' where TIDO_COD = 31 and PREF_PRE = 'FB'");
    f.activate();                                         // it has looked something up
    expect("Debe indicar el prefijo del documento.");
    press("F2");
    EXPECT_EQ(focus(), "PREF_PRE");
    execute("update PREFIJOS set PREF_ACTIVO = 'S' where TIDO_COD = 31 and PREF_PRE = 'FB'");
    f.activate();
    ::enter(f, "PREF_PRE", "FB");
    save();
    EXPECT_EQ(value("select count(*) from RECIBOS_CAJA_DETALLE where RCDE_TIPODOC = 31 and RCDE_IDDOC = ?", {last()["FACT_ID"]}), 0);
}

TEST_F(OpenTill, KeepsItsLinesWhenOthersTookTheLastNumberOfAPrefix)
{
    const Value end = value("select PREF_ACTUAL from PREFIJOS where TIDO_COD = 31 and PREF_PRE = 'FC'");
    execute("update AUTORIZACIONES set AUTO_FINAL = ? where TIDO_COD = 31 and PREF_PRE = 'FC'", {end});
    Form &f = open("Tffactventa");
    sell(f);
    execute("insert into FACTURAS (FACT_ID, PREF_PRE, FACT_NUMERO, FACT_FECHA, TERC_NIT, FACT_NOMCLIENTE, PTVT_ID, VEND_COD, BODE_COD, FACT_IVAINC, FACT_SUCURSAL) "
            "values (9001, 'FC', ?, current_date, '900234567', 'Cliente', 1, 1, '01', 'N', '01')", {end});
    expect("El número actual no es válido para la autorización de numeración.");
    expect("Hay artículos registrados en la bodega anterior, actualizar el detalle a la nueva bodega?", Answer::No);
    for (const char *prefix : {"FC", "FB"}) ::enter(f, "PREF_PRE", prefix);
    save();
    EXPECT_EQ(value("select count(*) from FACTURAS where PREF_PRE = 'FB' and FACT_NUMERO = ?", {number()}), 1);
}

TEST_F(OpenTill, IsPaidWhatIsStoredAlsoAfterTheRoundingOfTotalsChanged)
{
    enter("CAJERO");
    Form &f = open("Tffactventa");
    execute("update CONFIGURACION set CONF_VALOR = '2' where CONF_PROPIEDAD = 'REDONDEO AL MULTIPLO DE DIEZ EN TOTALES'");
    sell(f, "222222222222");
    expect("Mientras tanto cambió la forma de calcular las ventas. Revise el total.");
    press("F2");
    save();
    EXPECT_EQ(value("select SALDO from SALDO_DOC_CARTERA(31, ?, date '9999-12-31', 0)", {last()["FACT_ID"]}), 0);
}

TEST_F(OpenTill, LosesNoSaleThatWasStoredWhenItsServerGoes)
{
    sell(open("Tffactventa"));
    const QString lost = "No se encontró el archivo o la ruta ";
    expect(lost); expect(lost);
    inDialogs({[] { fdm.Quorvan.close(); press("Esc"); }}, [] { press("F2"); });
    expect("La factura quedó grabada como FB" + number() + '.');
    press("Esc");
}

TEST_F(OpenTill, GoesOnAfterADocumentThatCouldntBeBegun)
{
    Form &f = open("Tffactventa");
    sell(f);
    save();
    field(f, "FACT_NUMERO").data.cancel();                // its server was away for a moment, and still is
    go(f, "TERC_NIT");
    const Login back = fdm.Quorvan.login();
    fdm.Quorvan.close();
    expect("No se encontró el archivo o la ruta ");
    type("9");
    fdm.Quorvan.open(back);
    sell(f);
    save();
    EXPECT_EQ(last()["FACT_NUMERO"].text(), number(1));
}

// The day's sales are closed on the last day of the authorisation, and one more customer comes: his invoice would be tomorrow's.
TEST_F(OpenTill, DatesNoInvoiceBeyondItsAuthorisation)
{
    execute("update AUTORIZACIONES set AUTO_VENCE = current_date where TIDO_COD = 31");
    execute("update SUCURSALES set SUCU_CIERREADM = current_date");
    const Value before = last()["FACT_ID"];
    expect("La sucursal esta bloqueada a: " + today.toString("yyyy/MM/dd"));
    sell(open("Tffactventa"));
    expect("La fecha no es válida para la autorización.");
    press("F2");
    EXPECT_EQ(last()["FACT_ID"], before);
    expect("Si cancela ahora perderá los datos no grabados, continuar?", Answer::Yes);
    press("Esc");
}

TEST_F(OpenTill, PutsANumberRightThatWasSetBack)
{
    execute("update PREFIJOS set PREF_ACTUAL = '00000007' where TIDO_COD = 31 and PREF_PRE = 'FB'");
    sell(open("Tffactventa"));
    save();
    EXPECT_GT(value("select PREF_ACTUAL from PREFIJOS where TIDO_COD = 31 and PREF_PRE = 'FB'").text(), last()["FACT_NUMERO"].text());
}
