// What changes between the moment a clerk's save was checked and the moment it has its turn.
#include "editor.h"
#include "sales/sale.h"
#include "shell/login.h"
#include "support/server.h"
#include <QRegularExpression>
#include <QStandardPaths>
#include <QTest>

struct Overtaken : InvoiceEditor {
    // Another till does this as soon as the next save has passed its checks.
    void meanwhile(const std::function<void(Connection &)> &work)
    {
        Statement::sent = [this, work](const QString &sql, const Values &, bool) {
            if (!sql.contains("select PREF_ACTUAL") || !sql.contains("with lock")) return;
            const auto done = std::exchange(Statement::sent, {});
            Connection other{Login{root + "/datos/001/quorvan.fdb"}};
            work(other);
        };
    }
    void expectKept(int before)
    {
        EXPECT_EQ(count(), before);
        expect("Si cancela ahora perderá los datos no grabados, continuar?", Answer::Yes);
        press("Esc");
    }
    int count() { return int(value("select count(*) from FACTURAS").integer()); }
};

TEST_F(Overtaken, NobodySellsWhatAnotherTillJustSold)
{
    set("INVENTARIO", "EXISTENCIAS", "ACCION A TOMAR SI LA EXISTENCIA ES INSUFICIENTE", "PROHIBIR");
    start();
    type("900456789"); press("Return");
    line("000001", "5");
    const int before = count();
    meanwhile([](Connection &other) {
        other.execute("insert into MOVIMIENTO_ARTICULO (ARTI_COD, BODE_COD, MVAR_FECHA, MVAR_TIPODOC, MVAR_IDREF, MVAR_ITEM, "
                      "MVAR_CANT, MVAR_ANULADO) select ARTI_COD, BODE_COD, current_date, 12, 999, 1, 2 - sum(MVAR_CANT), 'N' "
                      "from MOVIMIENTO_ARTICULO where ARTI_COD = '000001' and BODE_COD = '01' and MVAR_ANULADO = 'N' group by 1, 2");
    });
    expect("la existencia del artículo 000001 es insuficiente en la bodega 01\nDisponible: 2.00");
    press("F2");
    EXPECT_EQ(count(), before);
    type("2"); press("Return");                           // the cursor waits there
    save();
    EXPECT_EQ(count(), before + 1);
}

TEST_F(Overtaken, WhatAKitTakesOfAnArticleBesideItIsSaid)
{
    set("INVENTARIO", "EXISTENCIAS", "ACCION A TOMAR SI LA EXISTENCIA ES INSUFICIENTE", "PROHIBIR");
    const Amount all = value("select sum(MVAR_CANT) from MOVIMIENTO_ARTICULO where ARTI_COD = '000295' and BODE_COD = '01' and MVAR_ANULADO = 'N'").amount();
    start();
    type("900456789"); press("Return");
    line("000295", all.text().toUtf8()); line("000388", "1");
    const int before = count();
    expect("La existencia del artículo 000295 no alcanza, contando lo que llevan los ensambles. Revise las cantidades.");
    press("F2");
    expectKept(before);
}

TEST_F(Overtaken, NobodyGetsTheSameCreditTwice)
{
    set("CARTERA", "SALDOS", "ACCION A TOMAR SI EL CUPO DE CREDITO ES INSUFICIENTE", "PROHIBIR");
    start();
    type("900456789"); press("Return");
    line("000001", "1");
    const int before = count();
    meanwhile([](Connection &other) {
        other.execute("update CLIENTES set CLIE_CUPO = 1 where TERC_NIT = '900456789'");
    });
    expect("Cupo de crédito insuficiente.");
    press("F2");
    expectKept(before);
}

// …and the dialog comes back, also when that happened between the last look and the save.
TEST_F(Overtaken, AVoucherThatAnotherTillTookPaysNothing)
{
    set("FACTURACION", "ARTICULOS", "PERMITIR GENERAR BONOS DE PAGO AL FACTURAR ARTICULOS SELECCIONADOS", "SI");
    const auto take = [](Connection &other) { other.execute("update BONOS_PAGO set BOPA_IDRDC = 1"); };
    for (const bool late : {false, true}) {
        execute("insert into BONOS_PAGO (BOPA_FACTURA, BONO_TIPOREF, BOPA_PREF, BOPA_NUMERO, BOPA_FECHA, BOPA_ITEM, BOPA_MONTO) "
                "values (1, 31, '0000', '', current_date, ?, 300)", {1 + late});
        start("CAJERO");
        type("222222222222"); press("Return", 2);
        line("000002", "2");
        inDialogs({[] { press("F8"); }, [] { press("Return"); }, [] { press("F2"); }}, [] { press("F4"); });
        const int before = count();
        expect("No se encontró un bono disponible por valor de 300.00");
        if (late) {
            meanwhile(take);
            press("F2");
            EXPECT_EQ(count(), before);
            expect("No se encontró un bono disponible por valor de 300.00");
        } else take(fdm.Quorvan);
        inDialogs({[] { press("F2"); }, [] { press("Esc"); }}, [] { press("F2"); });
        EXPECT_EQ(count(), before + 1);
        EXPECT_EQ(value("select list(FOPA_ID || ':' || RCPA_MONTO) from RECIBOS_CAJA_PAGO join RECIBOS_CAJA_DETALLE using (RECA_ID) "
                        "where RCDE_TIPODOC = 31 and RCDE_IDDOC = ?", {last()["FACT_ID"]}).text(), "1:9600.00,1:300.00") << "all in cash";
    }
}

TEST_F(Overtaken, AServerThatCameBackIsFoundAndTheInvoiceStoredOnce)
{
    Server server;
    start();
    owner.close();
    fdm.Quorvan.open({.path = server.address + ":" + root + "/datos/001/quorvan.fdb", .user = "SYSDBA", .password = "clave"});
    const int before = count();
    type("900456789"); press("Return");
    server.restart();
    line("000001", "1");
    bool storing = false, seen = false;
    Statement::sent = [&](const QString &sql, const Values &, bool) {     // and once more when all but the commit is done
        if (sql == "commit" && std::exchange(storing, false)) server.restart();
        else if (sql.contains("COMPLETE_SALE") && !std::exchange(seen, true)) storing = true;
    };
    expect("No se encontró el servidor Interbase/Firebird. Verifique Servidor en panel de control y puerto TCP 3050.");
    press("F2");
    EXPECT_EQ(count(), before);
    save();
    Statement::sent = {};
    EXPECT_EQ(count(), before + 1);
    expectSound();
    closeForms();
    logOut();
}

TEST_F(Overtaken, ATillWithoutItsServerKeepsWhatIsTyped)
{
    Form &f = start();
    type("900456789"); press("Return");
    line("000001", "1");
    GridView &lines = grid(f, "CDetalle");
    lines.data().first();
    lines.go(lines.data()["FADE_UNIDAD"]);
    fdm.Quorvan.close();
    expect("No se encontró el archivo o la ruta ");
    type("C");                                            // the article's units are asked for
    enter("SUPERVISOR");
    save();
    expectSound();
}

TEST_F(Overtaken, ACodeThatNobodyCouldLookUpWaitsInItsLine)
{
    start();
    type("900456789"); press("Return");
    line("000001", "1");
    type("000002");
    fdm.Quorvan.close();
    for (const char *key : {"Return", "F2", "F2"}) { expect("No se encontró el archivo o la ruta "); press(key); }
    enter("SUPERVISOR");
    press("Return"); type("3"); press("Down");
    save();
    EXPECT_EQ(value("select list(ARTI_COD || ' ' || cast(FADE_CANT as integer)) from FACTURAS_DETALLE where FACT_ID = ?", {last()["FACT_ID"]}).text(),
        "000001 1,000002 3");
}

TEST_F(Overtaken, ANumberThatOthersTakeWhileItOpensIsNoQuestion)
{
    int asked = 0;                                        // one is taken at once, and the next as soon as it is proposed
    Statement::sent = [&](const QString &sql, const Values &, bool) {
        if (!sql.contains("from FACTURAS where PREF_PRE = ")) return;
        if (++asked != 1 && asked != 3) return;
        Connection(Login{root + "/datos/001/quorvan.fdb"})
            .execute("insert into FACTURAS (FACT_ID, PREF_PRE, FACT_NUMERO, FACT_FECHA, PTVT_ID, VEND_COD, TERC_NIT, FACT_IVAINC, FACT_ANULADO) "
                     "values (next value for ID_FACTURAS, 'FB', ?, current_date, 1, 1, '900456789', 'S', 'N')", {number(asked / 2)});
    };
    start();
    Statement::sent = {};
    type("900456789"); press("Return");
    line("000001", "1");
    save();
    EXPECT_EQ(last()["FACT_NUMERO"].text(), number(2));
}

TEST_F(Overtaken, AnArticleThatSomebodyDeletedIsNamedAndTakenOff)
{
    execute("insert into ARTICULO (ARTI_COD, ARTI_DES, ARTI_UNIDAD, FAIN_COD, ARTI_EXIST) values ('Z1', 'Mal creado', 'UNIDAD', '01', 'N')");
    execute("insert into PRECIOS_ARTICULO (ARTI_COD, LIPR_COD, PRAR_FIJO) select 'Z1', LIPR_COD, 5000 from LISTA_PRECIOS");
    start();
    type("900456789"); press("Return");
    line("000001", "1"); line("Z1", "1"); line("000002", "1");
    execute("delete from ARTICULO where ARTI_COD = 'Z1'");
    expect("Código no encontrado: Z1");
    press("F2");
    press("Ctrl+Delete");
    save();
    EXPECT_EQ(value("select list(ARTI_COD) from FACTURAS_DETALLE where FACT_ID = ?", {last()["FACT_ID"]}).text(), "000001,000002");
}

TEST_F(Overtaken, WhoNumbersHisInvoicesHimselfIsToldThatANumberIsGone)
{
    execute("update PREFIJOS set PREF_AUTO = 'N' where TIDO_COD = 31");
    ::enter(start(), "TERC_NIT", "900456789");
    line("000001", "1");
    execute("insert into FACTURAS (FACT_ID, PREF_PRE, FACT_NUMERO, FACT_FECHA, PTVT_ID, VEND_COD, TERC_NIT, FACT_IVAINC, FACT_ANULADO) "
            "values (next value for ID_FACTURAS, 'FB', ?, current_date, 1, 1, '900456789', 'S', 'N')", {number()});
    expect("Otro usuario ya grabó el número " + number() + ". El siguiente es " + number(1) + '.');
    press("F2");
    save();
    EXPECT_EQ(last()["FACT_NUMERO"].text(), number(1));
}

TEST_F(Overtaken, WhoWaitsTooLongIsToldAndKeepsHisInvoice)
{
    Connection::patience = 1;
    start();
    type("900456789"); press("Return");
    line("000001", "1");
    const int before = count();
    {
        Connection hanging{Login{root + "/datos/001/quorvan.fdb"}};
        Transaction open(hanging);
        hanging.execute("select PREF_ACTUAL from PREFIJOS where TIDO_COD = 31 and PREF_PRE = 'FB' with lock");
        bool told = false;                                // meanwhile
        Statement::sent = [&](const QString &, const Values &, bool) {
            for (const QLabel *l : QApplication::activeWindow()->findChildren<QLabel *>())
                told |= l->text() == "Otro usuario está grabando. Espere un momento...";
        };
        expect("Otro usuario está grabando y no ha terminado. No se perdió nada de lo digitado: intente grabar de nuevo.");
        press("F2");
        Statement::sent = {};
        EXPECT_TRUE(told);
        EXPECT_EQ(count(), before);
    }
    Connection::patience = 20;
    save();
    EXPECT_EQ(count(), before + 1);
}

// The answer to the save never came. Whose invoice has its key afterwards is told by its mark: a server that was killed gives keys again.
TEST_F(Overtaken, AnInvoiceThatWasStoredIsNotStoredAgain)
{
    for (const bool own : {true, false}) {
        Form &f = start();
        type("900456789"); press("Return");
        line("000001", "1");
        const int before = count();
        bool lost = false;
        Statement::sent = [&](const QString &sql, const Values &, bool) {
            if (sql.contains("COMPLETE_SALE") && !std::exchange(lost, true)) throw DatabaseError("gone", Fault::Lost);
        };
        expect("No se encontró el servidor Interbase/Firebird. Verifique Servidor en panel de control y puerto TCP 3050.");
        press("F2");
        Statement::sent = {};
        EXPECT_EQ(count(), before);
        execute("insert into FACTURAS (FACT_ID, PREF_PRE, FACT_NUMERO, FACT_FECHA, PTVT_ID, VEND_COD, TERC_NIT, "
                "FACT_TOTAL, FACT_IVAINC, FACT_ANULADO, FACT_INTENTO) "
                "select gen_id(ID_FACTURAS, 0), 'FB', '', current_date, 1, 1, '900456789', 7, 'S', 'N', ? from RDB$DATABASE",
            {own ? dynamic_cast<Sale &>(f).CFactura["FACT_INTENTO"].value() : Value("another")});
        if (own) expect("La factura ya había quedado grabada como FB" + number() + ", por 7.00. Lo que cambió después no se grabó.");
        save();
        EXPECT_EQ(count(), before + 2 - own);
        closeForms();
    }
}

// Stored is stored: F2 leads on as soon as the server is back, and neither stores nor prints it again.
TEST_F(Overtaken, AServerThatGoesAfterTheSaveLeavesTheWindow)
{
    Server server;
    start();
    owner.close();
    fdm.Quorvan.open({.path = server.address + ":" + root + "/datos/001/quorvan.fdb", .user = "SYSDBA", .password = "clave"});
    const int before = count();
    type("900456789"); press("Return");
    line("000001", "1");
    {
        InDialog paper("Tfimprfactura", [&](Form &) { server.stop(); press("Esc"); });
        for (int asks = 0; asks < 2; ++asks) expect("No se encontró el equipo servidor con nombre 127.0.0.1");
        press("F2");
    }
    server.start();
    press("F2");
    type("900234567"); press("Return");
    line("000001", "1");
    save();
    EXPECT_EQ(count(), before + 2);
    closeForms();
    logOut();
}

TEST_F(Overtaken, TheNextStartTellsWhatWasStoredWhenTheTillDied)
{
    const QDir folder(QStandardPaths::writableLocation(QStandardPaths::AppDataLocation));
    const QString own = "grabando*" + root.section('/', -2).replace(QRegularExpression("\\W"), "_") + "*fdb";
    QByteArray left;
    QString path;
    const auto look = [&] {
        path = folder.filePath(folder.entryList({own}).value(0));
        QFile f(path);
        if (f.open(QFile::ReadOnly)) left = f.readAll();
    };
    const auto startAgain = [&] {
        QFile f(path);
        ASSERT_TRUE(!left.isEmpty() && f.open(QFile::WriteOnly) && f.write(left) > 0);
        f.close();
        enter("VENDEDOR1");
        QTest::qWait(1);
    };
    start();
    type("900456789"); press("Return");
    line("000001", "1");
    {
        InDialog paper("Tfimprfactura", [&](Form &) { look(); press("Esc"); });
        press("F2");
    }
    EXPECT_TRUE(folder.entryList({own}).isEmpty()) << "nothing is left to tell";
    closeForms();
    expect("El programa terminó sin imprimir lo último que grabó: Factura de venta FB" + number() + ". ¿Desea abrir el documento?", Answer::No);
    startAgain();
    left.replace(left.size() - 3, 3, "xyz");              // a save that came to nothing
    expect("El programa terminó mientras grababa un documento (Factura de venta), que no quedó grabado.");
    startAgain();
}
