// Whoever looks after the numbers of documents, at the keyboard.
#include "editor.h"
#include "services/dmfact.h"
#include <QThread>
#include <thread>

struct Numbering : InvoiceEditor {
    Form &prefixesOf(const char *document)
    {
        Form &f = open("TFConsecut");
        grid(f, "CTipodoc").data().locate(grid(f, "CTipodoc").data()["TIDO_NOMLARGO"], QString(document));
        go(f, "CPrefijo");
        return f;
    }
    QString current(const char *prefix)
    {
        return value("select PREF_ACTUAL from PREFIJOS where TIDO_COD = 31 and PREF_PRE = ?", {prefix}).text();
    }
};

TEST_F(Numbering, ANewPrefixSellsAtOnceAndWarnsWhenItRunsLow)
{
    GridView &prefixes = grid(prefixesOf("Factura de venta"), "CPrefijo");
    press("Insert");
    fill({"FX", "1"});
    prefixes.go(prefixes.data()["PREF_PROY"]);
    fill({"0001", "0001", "0001"});
    press("F8");
    fill({"Claudia Patricia Rincón"});
    press("F2"); press("F2");
    EXPECT_EQ(current("FX"), "00000001");
    EXPECT_EQ(value("select USER_COD from PREFIJOS_USUARIO where PREF_PRE = 'FX'").text(), "VENDEDOR1");
    press("Esc");

    Form &f = open("Tfautorizacion");
    press("Insert");
    EXPECT_EQ(cell(f, "CAutorizacion", 0, "PREF_PRE"), "FB");
    const QString today = QDate::currentDate().toString("yyyy/MM/dd"), later = QDate::currentDate().addYears(1).toString("yyyy/MM/dd");
    for (const QString &text : {QString("FX"), QString("900"), today, QString("5000"), QString("1")}) { type(text); press("Return"); }
    expect("La numeración termina en 00000001, antes de su comienzo 00005000.");
    press("F2");
    GridView &rows = grid(f, "CAutorizacion");
    rows.go(rows.data()["AUTO_INICIAL"]);
    fill({"1", "5000"});
    expect("Los campos Vencimiento,  son obligatorios.");
    press("F2");
    rows.go(rows.data()["AUTO_VENCE"]);
    type(later); press("Return");
    rows.go(rows.data()["AUTO_USRAVISO"]);
    fill({"SUPERVISOR", "4999"});
    press("F2");
    EXPECT_TRUE(Desk::the->forms().isEmpty());

    DataSet &interfaces = grid(open("Tfinterfaces"), "CInterfaces").data();
    interfaces.locate(interfaces["PREF_PRE"], "FB");
    press("F8"); type("FX"); press("Return"); press("F2"); press("Esc");

    Form &invoice = start();
    ::enter(invoice, "PREF_PRE", "FX");
    go(invoice, "TERC_NIT");
    type("900234567"); press("Return");
    line("000002", "1");
    save();
    EXPECT_EQ(last()["PREF_PRE"].text() + last()["FACT_NUMERO"].text() + "/" + last()["AUTO_NUMERO"].text(), "FX00000001/900");
    EXPECT_EQ(value("select MENS_DESTINO || ': ' || MENS_MENSAJE from MENSAJERIA order by MENS_ID desc rows 1").text(),
        "SUPERVISOR: Quedan 4999 números del prefijo FX, autorización 900.");
    expectSound();
}

TEST_F(Numbering, ARenewedAuthorisationTakesThePlaceOfTheOneThatEnds)
{
    const QDate today = QDate::currentDate();
    execute("update AUTORIZACIONES set AUTO_VENCE = ? where AUTO_NUMERO = '18764000045310'", {today.addDays(3)});
    const auto renew = [&](const char *name, const char *first) {
        GridView &rows = grid(open("Tfautorizacion"), "CAutorizacion");
        press("Insert");
        for (const auto &[column, text] : {std::pair<const char *, QString>{"PREF_PRE", "FB"}, {"AUTO_NUMERO", name}, {"AUTO_FECHA", Value(today).text()},
                 {"AUTO_INICIAL", first}, {"AUTO_FINAL", "900000"}, {"AUTO_VENCE", Value(today.addYears(1)).text()}, {"AUTO_PREFRDC", "JB"}}) {
            rows.go(rows.data()[column]);
            type(text); press("Return");
        }
        press("F2");
    };
    renew("18764000099001", "1");
    expect("La autorización 18764000099002 comienza en el número 00800000, y el prefijo FB va en el " + number() +
           ". Cuando termine la autorización 18764000099001, cambie su \"Número\" en \"Numeración\".");
    renew("18764000099002", "800000");

    Recorded status;
    Form &f = start();
    DataSet prefixes{"CPrefijo"};
    fdmfact.prefijos_factura(prefixes).open();
    QStringList offered;
    prefixes.eachRow([&] { offered << prefixes["PREF_PRE"].text(); });
    EXPECT_EQ(offered, (QStringList{"FB", "FC"}));
    EXPECT_FALSE(status.seen.join(' ').contains("se vence")) << status.last().toStdString();
    ::enter(f, "TERC_NIT", "900234567");
    ::enter(f, "FACT_FECHA", Value(today.addDays(-1)).text());            // which only the old one allows
    go(f, "CDetalle");
    line("000002", "1");
    save();
    EXPECT_EQ(last()["AUTO_NUMERO"], "18764000045310");
}

TEST_F(Numbering, WhatDocumentsBearStays)
{
    const char *const borne = "El prefijo FB tiene documentos. Para no usarlo más, desmarque \"Act.\".";
    prefixesOf("Factura de venta");
    press("Ctrl+Del");
    expect(borne);
    press("F2");
    press("Esc");
    prefixesOf("Factura de venta");
    fill({"FZ"});
    expect(borne);
    press("F2");
    press("Esc");

    open("Tfautorizacion");
    press("Down"); press("Ctrl+Del");
    expect("La autorización 18764000045310 tiene facturas.");
    press("F2");
    press("Esc");
    EXPECT_EQ(value("select count(*) from AUTORIZACIONES where PREF_PRE = 'FB'"), 2);
}

TEST_F(Numbering, NumbersGivenMeanwhileStayGiven)
{
    Form &f = prefixesOf("Factura de venta");
    execute("update PREFIJOS set PREF_ACTUAL = '00000777' where TIDO_COD = 31 and PREF_PRE = 'FB'");
    GridView &rows = grid(f, "CPrefijo");
    rows.go(rows.data()["PREF_FLETE"]);
    press("Space");
    press("F2");
    EXPECT_EQ(value("select PREF_FLETE from PREFIJOS where TIDO_COD = 31 and PREF_PRE = 'FB'").text(), "S");
    EXPECT_EQ(current("FB"), "00000777");
    EXPECT_EQ(cell(f, "CPrefijo", 0, "PREF_ACTUAL"), "00000777");
}

// Eight tills whose sales are under way without a pause.
TEST_F(Numbering, APrefixIsSetWhileItSells)
{
    std::atomic<bool> open = true;
    std::vector<std::jthread> tills;
    const char *const row = "TIDO_COD = 31 and PREF_PRE = 'FB'";
    for (int i = 0; i < 8; ++i) tills.emplace_back([&, login = fdm.Quorvan.login()] {
        for (Connection till(login); open;) {
            Transaction sale(till);
            const Value number = till.execute(QString("select PREF_ACTUAL from PREFIJOS where %1 with lock").arg(row))[0][0];
            QThread::msleep(20);
            till.execute(QString("update PREFIJOS set PREF_ACTUAL = NEXT_NUMBER(?) where %1").arg(row), {number});
            sale.commit();
        }
    });
    const QScopeGuard close([&] { open = false; });
    GridView &rows = grid(prefixesOf("Factura de venta"), "CPrefijo");
    const QString before = current("FB");
    while (current("FB") == before) QThread::msleep(5);
    rows.go(rows.data()["PREF_FLETE"]);
    for (const char *beside : {"", "FC"}) {               // by itself, and with another row
        if (*beside) { press("Down"); press("Space"); press("Up"); }
        press("Space"); press("F2");
        EXPECT_EQ(value("select PREF_FLETE from PREFIJOS where TIDO_COD = 31 and PREF_PRE = 'FB'").text(), *beside ? "N" : "S");
    }
    EXPECT_EQ(value("select PREF_FLETE from PREFIJOS where TIDO_COD = 31 and PREF_PRE = 'FC'").text(), "S");
    rows.go(rows.data()["PREF_ACTUAL"]);
    type("800000"); press("Return"); press("F2");
    EXPECT_GE(current("FB"), "00800000");
}

TEST_F(Numbering, NumbersAreKeptEquallyLong)
{
    Form &f = prefixesOf("Remisión de venta");
    GridView &rows = grid(f, "CPrefijo");
    const auto typed = [&](const char *number) {
        rows.go(rows.data()["PREF_ACTUAL"]);
        type(number);
        press("F2");
        return value("select PREF_ACTUAL from PREFIJOS where TIDO_COD = 32 and PREF_PRE = 'RB'").text();
    };
    EXPECT_EQ(typed("126"), "000126");
    EXPECT_EQ(typed("12345678"), "345678");
    expect("\"12a\" no es un número.");
    EXPECT_EQ(typed("12a"), "345678");
    press("Esc"); press("Esc");
}
