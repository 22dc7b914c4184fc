// A month's fees billed in one go, receipts that were forgotten, and invoices that get other terms.
#include "random.h"
#include "sales/receipt.h"
#include "services/dmfact.h"
#include "toolkit/button.h"
#include "toolkit/fields.h"
#include <QRegularExpression>

struct Billing : RandomSettings {
    Billing() { execute("delete from FACTURA_CONCEPTO"); }
    int concept_(const char *prefix, int point, const Value &seller, int days)
    {
        execute("insert into FACTURA_CONCEPTO (FACC_ID, FACC_PREF, FACC_NOMBRE, FACC_VEND, FACC_PTVT, FACC_DIAS) values (?, ?, 'Arriendo', ?, ?, ?)",
            {++concepts, prefix, seller, point, days});
        return concepts;
    }
    void item(int number, const char *article, const char *quantity, const char *price)
    {
        execute("insert into FACTURA_CONCEPTO_ITEMS (FACC_ID, FACI_ITEM, ARTI_COD, FACI_DESC, FACI_CANT, FACI_PRUNIT) "
                "select ?, ?, ARTI_COD, ARTI_DES, ?, ? from ARTICULO where ARTI_COD = ?", {concepts, number, quantity, price, article});
    }
    // as the form does it
    Rows bill(int id, const char *nit, const char *from = "0", const char *to = "99999", int grouping = 0, const char *interest = "0")
    {
        Transaction save(fdm.Quorvan);
        fdm.Quorvan.execute("select rdb$set_context('USER_TRANSACTION', 'INTERFAZ', min(INVE_ID)) from INTERFAZ_VENTAS "
                            "where TIDO_COD = 31 and PREF_PRE = (select FACC_PREF from FACTURA_CONCEPTO where FACC_ID = ?)", {id});
        const Rows made = fdm.Quorvan.execute("select * from FACTURAR_CONCEPTOS(?, ?, ?, ?, ?, ?, current_date, null, ?, ?, ?)",
            {id, nit, QString(nit) + "zz", from, to, grouping, QDate(2026, 1, 1), QDate(2026, 1, 30), interest});
        save.commit();
        return made;
    }
    // all that an invoice has left behind, but for its own key and number
    QStringList traces(const Value &id)
    {
        static const QRegularExpression nothing("^[0.]*$");
        QStringList all;
        for (const char *table : {"FACTURAS where FACT_ID = ?", "FACTURAS_DETALLE where FACT_ID = ? order by FADE_ITEM",
                 "MOVIMIENTO_CLIENTES where MVCL_TIPODOC = 31 and MVCL_IDDOC = ?",
                 "MOVIMIENTO_ARTICULO where MVAR_TIPODOC = 31 and MVAR_IDREF = ? order by MVAR_ITEM",
                 "CONTABILIZACION_DET where CNTB_ID = (select CNTB_ID from CONTABILIZACION where CNTB_TIPOREF = 31 and CNTB_IDREF = ?) order by CNDE_ITEM"})
            for (const Row &r : fdm.Quorvan.select(QString("select * from ") + table, {id}))
                for (int i = 0; i < int(r.values.size()); ++i)
                    if (const QString name = r.names->at(i); !own.contains(name) && !nothing.match(r[i].text()).hasMatch())
                        all << name + " " + r[i].text();
        return all;
    }
    const QStringList own{"FACT_ID", "FACT_INTENTO", "FACT_NUMERO", "FACT_FECINI", "FACT_FECFIN", "MVCL_ID", "MVCL_IDREF", "MVCL_IDDOC", "MVAR_CONS",
        "MVAR_IDREF", "CNTB_ID", "CNDE_CONC", "CNDE_REF", "CNDE_DOCNUMERO"};
    int concepts = 9000;
};

TEST_F(Billing, EachInvoiceIsTheOneThatAClerkWouldType)
{
    execute("update CLIENTES set CLIE_CUPO = 99999999999, CLIE_DSCTO = null");
    set("FACTURACION", "ARTICULOS", "PERMITIR PRECIOS DE VENTA MENORES QUE EL COSTO", "SI");
    set("FACTURACION", "FACTURAS", "MOSTRAR OBSERVACIONES DEL CLIENTE AL LLAMARLO EN LA FACTURA", "NO");
    QStringList articles;
    for (const Row &r : fdm.Quorvan.select("select ARTI_COD from ARTICULO where ESAR_COD = 'A' and ARTI_COD similar to '[0-9]+' "
             "and ARTI_ENSAMBLE = 'N' and (select sum(MVAR_CANT) from MOVIMIENTO_ARTICULO M where M.ARTI_COD = ARTICULO.ARTI_COD and BODE_COD = '01') > 200"))
        articles << r[0].text();
    for (int kits = int(articles.size()) / 6; kits--;) articles << "000387";
    const QStringList customers{"900234567", "900456789", "900567890", "900789012"};
    for (int made = 0, all = from("INVOICES", 4); made < all && !HasFailure(); ++made) {
        chooseSettings();
        set("GENERAL", "GENERAL", "PREGUNTAR TASA DE CAMBIO EN DOCUMENTOS DE CARTERA", "NO");
        execute("update PREFIJOS set PREF_FLETE = ? where TIDO_COD = 31", {one({"S", "N"})});
        execute("update CIUDADES set CIUD_FLETE = ?, CIUD_FLEMIN = ?", {one({"0", "1.5"}), one({"0", "8000"})});
        const QString nit = one(customers);
        SCOPED_TRACE(qPrintable(QString("invoice %1 for %2\n%3").arg(made).arg(nit, chosen)));
        Form &f = start();
        go(f, "TERC_NIT"); type(nit); press("Return");
        go(f, "CDetalle");
        const int id = concept_("FB", 1, {}, int(value("select CLIE_DIAS from CLIENTES where TERC_NIT = ?", {nit}).integer()));
        GridView &lines = grid(f, "CDetalle");
        for (int n = 1 + any(4), i = 1; i <= n; ++i) {
            const QString article = one(articles), quantity = QString::number(1 + any(9)), price = QString::number(1000 + any(90000));
            item(2 * i, qPrintable(article), qPrintable(quantity), qPrintable(price));
            type(article); press("Return");
            for (auto &[field, text] : {std::pair{"FADE_CANT", quantity}, {"FADE_PRUNIT", price}}) {
                lines.go(lines.data()[field]);
                type(text); press("Return");
            }
            if (i < n) press("Down");
        }
        save();
        const Value typed = last()["FACT_ID"];
        press("Esc");
        ASSERT_EQ(bill(id, qPrintable(nit)).size(), 1u);
        EXPECT_EQ(traces(last()["FACT_ID"]).join('\n').toStdString(), traces(typed).join('\n').toStdString());
    }
    expectSound();
}

TEST_F(Billing, AConceptIsTypedAndBilledByKeyboard)
{
    enter("SUPERVISOR");
    Form &search = open("Tfbuscconcper");
    press("F4"); press("F8"); press("F3");                // nothing there yet
    ASSERT_EQ(Desk::the->forms().size(), 1);

    press("F5");
    Form &f = *Desk::the->current();
    ::enter(f, "FACC_PREF", "FB");
    ::enter(f, "FACC_NOMBRE", "Arriendo locales");
    ::enter(f, "FACC_DIAS", "10");
    ::enter(f, "FACC_PTVT", "1");
    go(f, "CItems");
    fill({"000001", "2", "58"}); press("Down");
    fill({"000009", "1", "1000"});
    const auto shown = [&](int row) { return cell(f, "CItems", row, "FACI_IVAMONTO") + " " + cell(f, "CItems", row, "FACI_TOTAL"); };
    const QString without = shown(0);
    ::enter(f, "FACC_PREF", "FC");                        // whose prices include VAT
    EXPECT_EQ(shown(0).section(' ', 1), "116.00");
    ::enter(f, "FACC_PREF", "FB");
    EXPECT_EQ(shown(0), without) << "a new prefix calculates every line again";
    press("F2");
    ASSERT_EQ(Desk::the->current(), &search);
    EXPECT_EQ(cell(search, "CConceptos", 0, "FACC_NOMBRE"), "Arriendo locales");

    press("F4");                                          // a third line goes on from the second
    go(*Desk::the->current(), "CItems");
    press("Down", 2);
    fill({"000005", "1", "500"});
    press("F2");
    EXPECT_EQ(value("select list(FACI_ITEM || ':' || ARTI_COD) from FACTURA_CONCEPTO_ITEMS").text(), "1:000001,2:000009,3:000005");

    press("F8");
    Form &run = *Desk::the->current();
    ::enter(run, "NITINI", "900456789");
    ::enter(run, "FECHA", "2021/01/01");
    expect("La fecha no es válida para la autorización.");
    press("F2");
    ::enter(run, "FECHA", QDate::currentDate().toString("yyyy/MM/dd"));
    execute("update PUNTO_VENTA set PTVT_FECCIE = current_date");
    expect("Se presento el siguiente error: El punto de venta 1 esta cerrado a la fecha " + Value(QDate::currentDate()).text());
    press("F2");
    execute("update PUNTO_VENTA set PTVT_FECCIE = null");
    press("F2");
    EXPECT_EQ(grid(run, "CFacturas").data().count(), 1);
    EXPECT_EQ(cell(run, "CFacturas", 0, "NUMERO"), number());
    press("F2");
    EXPECT_EQ(last()["FACT_NUMERO"].text(), number()) << "one run for each opening";
    EXPECT_EQ(last()["FACT_VENCE"].date(), QDate::currentDate().addDays(10));
    press("Esc");

    expect("Esta seguro de anular el concepto Arriendo locales?", Answer::Yes);
    press("F3");
    EXPECT_EQ(value("select count(*) from FACTURA_CONCEPTO_ITEMS").integer(), 0);
}

TEST_F(Billing, ALeftOverConceptIsDeletedOrTakenUp)
{
    const char *found = "Se encontró un concepto previo que no está correctamente registrado. Desea Eliminarla o Recuperar?";
    concepts = -1;
    concept_("FB", 1, 1, 30);
    item(1, "000001", "1", "100");
    expect(found, Answer::Retry);
    EXPECT_EQ(cell(open("Tfconcperiodico"), "CItems", 0, "ARTI_COD"), "000001");
    press("Esc");
    expect(found, Answer::Abort);
    Form &f = open("Tfconcperiodico");
    EXPECT_TRUE(grid(f, "CItems").data().isEmpty());
    press("Esc");
    open("Tfconcperiodico");
    EXPECT_EQ(value("select count(*) from FACTURA_CONCEPTO_ITEMS").integer(), 0);
}

TEST_F(Billing, WhomARunBills)
{
    const int id = concept_("FB", 1, 1, 0);
    item(1, "000002", "1", "1000");
    const auto billed = [&](const char *from, const char *to, int grouping, const char *nit = "900") {
        QStringList all;
        for (const Row &r : bill(id, nit, from, to, grouping)) all << r["NIT"].text() + "/" + r["SUCURSAL"].text();
        return all;
    };
    const auto wanted = [&](const QString &condition) {
        QStringList all;
        for (const Row &r : fdm.Quorvan.select(
                 "select C.TERC_NIT || '/' || coalesce(CLCU_COD, '') from CLIENTES C left join CLIENTE_SUCURSALES S on S.TERC_NIT = C.TERC_NIT "
                 "where CLIE_ESTADO = 'A' and coalesce(CLSU_ACTIVO, 'S') = 'S' and C.TERC_NIT starting with '900' and " + condition + " order by 1"))
            all << r[0].text();
        return all;
    };
    execute("delete from CLIENTE_SUCURSALES where TERC_NIT = '900678901'");
    EXPECT_EQ(billed("2", "3", 1), wanted("S.GRCA_COD between 2 and 3"));
    EXPECT_EQ(billed("2", "2", 2), wanted("S.VEND_COD = 2"));
    EXPECT_EQ(billed("001-02", "001-02", 3), wanted("S.ZONA_ID = '001' and S.SUBZ_COD = '02'"));
    EXPECT_EQ(billed("00", "99999", 1), wanted("true")) << "also who has no branch or group";
    execute("update CLIENTES set CLIE_ESTADO = 'B' where TERC_NIT = '900567890'");
    EXPECT_TRUE(billed("0", "0", 0, "900567890").isEmpty());
    expectSound();
}

// A yearly rate on what he owes overdue, for the days of the period; with several branches once.
TEST_F(Billing, InterestIsChargedOnWhatIsOverdue)
{
    const int id = concept_("FB", 1, 1, 0);
    item(1, "000002", "1", "1000");
    const auto article = [this](const char *code) {
        set("FACTURACION", "FACTURAS", "CODIGO ARTICULO QUE USA LA CANTIDAD COMO NUMERO DE DIAS PARA CALCULAR INTERESES", code);
    };
    article("");
    EXPECT_THROW(bill(id, "900123456", "0", "0", 0, "24"), DatabaseError) << "no article for it";
    article("000009");
    execute("update ARTICULO set TAIV_COD = 0 where ARTI_COD = '000009'");
    execute("update MOVIMIENTO_CLIENTES set MVCL_ANULADO = 'S' where TERC_NIT = '900123456'");
    execute("insert into MOVIMIENTO_CLIENTES (TERC_NIT, MVCL_FECHA, MVCL_VENCE, MVCL_TIPOREF, MVCL_IDREF, MVCL_TIPODOC, MVCL_IDDOC, MVCL_VALOR, MVCL_ANULADO) "
            "values ('900123456', current_date - 40, current_date - 10, 41, 9001, 41, 9001, 600000, 'N')");
    for (const bool again : {false, true}) {              // once for the same days, whoever is billed for them
        ASSERT_EQ(bill(id, "900123456", "0", "0", 0, "24").size(), 3u);
        EXPECT_EQ(value("select list(FADE_CANT || ' ' || FADE_BASE || ' ' || FADE_TOTAL) from FACTURAS_DETALLE join FACTURAS F using (FACT_ID) "
                        "where ARTI_COD = '000009' and FACT_FECHA = current_date"), "30.0000 600000.00 12000.00") << again;
    }
}

TEST_F(Billing, NoTruckWaitsForWhatIsOnlyForATime)
{
    for (auto &[article, waits] : {std::pair{".admon", 0}, {"000002", 1}}) {
        const int id = concept_("FB", 1, 1, 0);
        item(1, article, "1", "1000");
        ASSERT_EQ(bill(id, "901223145").size(), 1u);
        EXPECT_EQ(value("select count(*) from VENTAS_POR_ENTREGAR(current_date) where TIPODOC = 'FACTVENT' and IDDOC = ?", {last()["FACT_ID"]}), waits) << article;
        EXPECT_EQ(value("select count(*) from FACTURAS_RUTERO(current_date, current_date, 0, 0) where ID = ?", {last()["FACT_ID"]}), waits) << article;
    }
}

TEST_F(Billing, WhatNobodyMayTypeIsBilledToNobody)
{
    execute("update ARTICULO set ESAR_COD = 'I' where ARTI_COD = '000009'");
    for (auto &[article, quantity, price] : {std::tuple{"000002", "0", "1000"}, {"000002", "1", "0"}, {"000009", "1", "1000"}}) {
        const int id = concept_("FB", 1, 1, 0);
        item(1, article, quantity, price);
        EXPECT_THROW(bill(id, "901223145"), DatabaseError) << quantity << " x " << article << " at " << price;
    }
    set("FACTURACION", "DOCUMENTOS", "PERMITIR PRECIOS EN CERO", "SI");
    execute("update AUTORIZACIONES set AUTO_ITEMS = 1");
    execute("update CLIENTES set VEND_COD = null where TERC_NIT = '901223145'");
    execute("delete from CLIENTE_SUCURSALES where TERC_NIT = '901223145'");
    for (auto &[seller, items, price, why] : {std::tuple{1, 1, "0", "La factura no puede sumar cero."}, {1, 2, "1000", "número máximo de items"},
             {0, 1, "1000", "No lo tienen los clientes: 901223145"}}) {
        const int id = concept_("FB", 1, seller, 0);
        for (int i = 1; i <= items; ++i) item(i, "000002", "1", price);
        try { bill(id, "901223145"); ADD_FAILURE() << why; }
        catch (const DatabaseError &e) { EXPECT_TRUE(QString(e.what()).contains(why)) << e.what(); }
    }
    enter("SUPERVISOR");
    Form &f = open("Tfconcperiodico");
    expect("'-5' no es un valor permitido para Días de crédito.");
    ::enter(f, "FACC_DIAS", "-5");
    press("Esc");
}

TEST_F(Billing, ARunTakesThePrefixesAndLeavesThePostingAsAClerkDoes)
{
    const char *online = "CONTABILIZAR EN LINEA LAS FACTURAS DE VENTA Y DEVOLUCIONES DE CONTADO";
    set("FACTURACION", "FACTURAS", online, "NO");
    const auto run = [&](const char *prefix) {
        fdmfact.concepto_elegido = QString::number(concept_(prefix, 2, 1, 0));
        item(1, "000002", "1", "1000");
        Form &f = open("Tffacturaconc");
        ::enter(f, "NITFIN", "800999999");
        press("F2");
        const DataSet &made = grid(f, "CFacturas").data();
        const int all = made.count();
        press("Esc");
        return all;
    };
    EXPECT_GT(run("FC"), 1) << "from the first customer on";
    EXPECT_EQ(value("select count(*) from COMPROBANTE_ENCABEZADO where ENCO_TIPOREF = 31 and ENCO_IDREF = ?", {last()["FACT_ID"]}), 0);
    execute("update PREFIJOS set PREF_ACTIVO = 'N' where TIDO_COD = 31 and PREF_PRE = 'FC'");
    expect("El prefijo FC no está disponible para facturar, o no tiene una autorización vigente.");
    EXPECT_EQ(run("FC"), 0);
}

TEST_F(Billing, ARunWhoseAnswerGotLostIsNotMadeAgain)
{
    fdmfact.concepto_elegido = QString::number(concept_("FB", 1, 1, 0));
    item(1, "000002", "1", "1000");
    Form &f = open("Tffacturaconc");
    ::enter(f, "NITINI", "900456789");
    Value mark;
    Statement::sent = [&](const QString &sql, const Values &values, bool) {
        if (sql.contains("'INTENTO'")) mark = values[1];
        if (sql == "commit") throw DatabaseError("gone", Fault::Lost);
    };
    expect("No se encontró el servidor Interbase/Firebird. Verifique Servidor en panel de control y puerto TCP 3050.");
    press("F2");
    Statement::sent = {};
    execute("update FACTURAS set FACT_INTENTO = ? where FACT_ID = ?", {mark, last()["FACT_ID"]});          // the server had stored one
    const Value before = last()["FACT_ID"];
    press("F2");
    EXPECT_EQ(last()["FACT_ID"], before);
    EXPECT_EQ(grid(f, "CFacturas").data().count(), 1);
}

TEST_F(Billing, ARunThatComesToTheEndOfItsNumbersLeavesNothing)
{
    const int id = concept_("FB", 1, 1, 0);
    item(1, "000002", "1", "1000");
    execute("update AUTORIZACIONES set AUTO_FINAL = ? where PREF_PRE = 'FB'", {number(5)});
    const Value before = last()["FACT_ID"];
    EXPECT_THROW(bill(id, "900"), DatabaseError);
    EXPECT_EQ(last()["FACT_ID"], before);
    EXPECT_EQ(value("select PREF_ACTUAL from PREFIJOS where TIDO_COD = 31 and PREF_PRE = 'FB'").text(), number());
}

// ---- receipts that were forgotten

struct Forgotten : Billing {
    Forgotten()
    {
        execute("update FACTURAS set FACT_ANULADO = 'S' where FACT_ID in (select ID from CONTADOS_SIN_RECIBO('2020-01-01', current_date))");
        for (const Row &r : fdm.Quorvan.select("select first 3 FACT_ID, FACT_TOTAL from FACTURAS where PREF_PRE = 'FC' and FACT_ANULADO = 'N' order by FACT_ID desc")) {
            execute("update FACTURAS set FACT_FECHA = current_date where FACT_ID = ?", {r[0]});
            execute("update RECIBOS_CAJA set RECA_ANULADO = 'S' where RECA_ID in (select RECA_ID from RECIBOS_CAJA_DETALLE where RCDE_TIPODOC = 31 and RCDE_IDDOC = ?)", {r[0]});
            invoices.push_back(r[0]);
        }
    }
    Amount owed(int n) { return value("select SALDO from SALDO_DOC_CARTERA(31, ?, date '9999-12-31', 0)", {invoices[size_t(n)]}).amount(); }
    int receipts(int n)
    {
        return int(value("select count(*) from RECIBOS_CAJA_DETALLE join RECIBOS_CAJA using (RECA_ID) where RECA_ANULADO = 'N' and RCDE_TIPODOC = 31 and RCDE_IDDOC = ?",
            {invoices[size_t(n)]}).integer());
    }
    static DataSet &list() { return grid(*QApplication::activeModalWidget(), "CSinrdc").data(); }
    static void payAll()
    {
        for (QPushButton *b : QApplication::activeModalWidget()->findChildren<QPushButton *>())
            if (b->text() == "RdC Marcados") b->click();
    }
    std::vector<Value> invoices;
};

TEST_F(Forgotten, ThreeAreMarkedAndPaidOneAfterTheOther)
{
    exec("Tfcontadosinrdc", {[&] {
        ASSERT_EQ(list().count(), 3);
        list().markAll();
        payAll();
        EXPECT_EQ(list().count(), 1) << "what was paid in part still owes the rest";
        press("Esc");
    }, [] { press("F2"); },
       [] {
           GridView &g = grid(*QApplication::activeModalWidget(), "CRecipago");
           g.go(g.data()["RCPA_MONTO"]); type("99999999");
           expect("La suma de las formas de pago debe ser igual al monto total de la factura de contado.");
           press("F2");
           g.go(g.data()["RCPA_MONTO"]); type("100"); press("F2");
       },
       [] { press("F2"); }});
    EXPECT_EQ(receipts(0) + receipts(1) + receipts(2), 3);
    EXPECT_EQ(owed(0), 0);
    EXPECT_GT(owed(1), 0);
    EXPECT_EQ(owed(2), 0);
    expectSound();
}

TEST_F(Forgotten, MoneyTakenTodayIsInNoCloseThatWasHandedIn)
{
    execute("update FACTURAS set FACT_FECHA = current_date - 2 where FACT_ID in (select ID from CONTADOS_SIN_RECIBO(current_date, current_date))");
    for (const int closedBefore : {3, 1}) {
        execute("update PUNTO_VENTA set PTVT_FECCIE = current_date - cast(? as integer)", {closedBefore});
        if (closedBefore == 1) expect("El punto de venta 2 esta cerrado a la fecha " + Value(QDate::currentDate().addDays(-1)).text());
        exec("Tfcontadosinrdc", {[&] { press("F2"); press("Esc"); }, [] { press("F2"); }});
        EXPECT_EQ(value("select first 1 RECA_FECHA from RECIBOS_CAJA order by RECA_ID desc").date(),
            QDate::currentDate().addDays(closedBefore == 1 ? 0 : -2));
    }
}

TEST_F(Forgotten, WhoIsLateIsToldAndStoresNothing)
{
    exec("Tfcontadosinrdc", {[&] { press("F2"); EXPECT_EQ(list().count(), 2); press("Esc"); },
        [&] {
            // another cashier is quicker
            const Value id = value("select first 1 ID from CONTADOS_SIN_RECIBO(current_date, current_date) order by PREF, NUMERO");
            execute("insert into RECIBOS_CAJA (RECA_ID, PREF_PRE, RECA_NUMERO, CAJA_ID, TIDO_COD, RECA_FECHA, TERC_NIT) "
                    "select 9001, 'JC', '', 1, 61, current_date, TERC_NIT from FACTURAS where FACT_ID = ?", {id});
            execute("insert into RECIBOS_CAJA_DETALLE (RECA_ID, RCDE_ITEM, RCDE_TIPODOC, RCDE_IDDOC, RCDE_ABONO) "
                    "select 9001, 1, 31, ID, SALDO from CONTADOS_SIN_RECIBO(current_date, current_date) where ID = ?", {id});
            expect("Documento totalmente cancelado.");
            press("F2");
            press("Esc");                                 // it is still open
        }});
    EXPECT_EQ(receipts(0) + receipts(1) + receipts(2), 1);
}

// The answer to the save got lost: the same F2 again takes the money once, though more is owed.
TEST_F(Forgotten, APartThatWasPaidIsNotPaidAgain)
{
    const Value id = value("select first 1 ID from CONTADOS_SIN_RECIBO(current_date, current_date) order by PREF, NUMERO");
    const Amount before = value("select SALDO from SALDO_DOC_CARTERA(31, ?, date '9999-12-31', 0)", {id}).amount();
    exec("Tfcontadosinrdc", {[&] { press("F2"); press("Esc"); }, [&] {
        GridView &g = grid(*QApplication::activeModalWidget(), "CRecipago");
        g.go(g.data()["RCPA_MONTO"]); type("100");
        Value key;
        Statement::sent = [&](const QString &sql, const Values &, bool) {
            if (sql != "commit" || !key.isNull()) return;
            key = SaleReceipt::open->RECA_ID;
            throw DatabaseError("gone", Fault::Lost);
        };
        expect("No se encontró el servidor Interbase/Firebird. Verifique Servidor en panel de control y puerto TCP 3050.");
        press("F2");
        Statement::sent = {};
        execute("insert into RECIBOS_CAJA (RECA_ID, PREF_PRE, RECA_NUMERO, CAJA_ID, TIDO_COD, RECA_FECHA, RECA_MONTO, RECA_USUARIO, TERC_NIT) "
                "select ?, 'JC', '', 1, 61, current_date, 100, 'SUPERVISOR', TERC_NIT from FACTURAS where FACT_ID = ?", {key, id});
        execute("insert into RECIBOS_CAJA_DETALLE (RECA_ID, RCDE_ITEM, RCDE_TIPODOC, RCDE_IDDOC, RCDE_ABONO) values (?, 1, 31, ?, 100)", {key, id});
        press("F2");
    }});
    EXPECT_EQ(value("select SALDO from SALDO_DOC_CARTERA(31, ?, date '9999-12-31', 0)", {id}).amount(), before - 100);
}

// ---- other terms

TEST_F(Billing, AnInvoiceGetsAnotherDueDateAndSeller)
{
    enter("SUPERVISOR");
    const Row sale = fdm.Quorvan.row("select first 1 F.*, MVCL_VALOR from FACTURAS F join MOVIMIENTO_CLIENTES on MVCL_TIPOREF = 31 and MVCL_IDREF = FACT_ID "
                                     "where PREF_PRE = 'FB' and VEND_COD <> 2 and FACT_TOTAL > 0 order by FACT_ID desc");
    const Value id = sale["FACT_ID"];
    execute("update FACTURAS set FACT_RTCREEM = 7 where FACT_ID = ?", {id});
    const QString before = value("select '2030-05-05 ' || MVCL_VALOR from MOVIMIENTO_CLIENTES where MVCL_TIPOREF = 31 and MVCL_IDREF = ?", {id}).text();
    set("CARTERA", "SALDOS", "FECHA AUTORETENEDOR DE RETENCION CREE", "2001/01/01");      // since the sale

    Form &f = open("Tfcambiavence");
    press("F2");                                          // nothing to store yet
    ::enter(f, "PREFIJO", "FB");
    ::enter(f, "NUMERO", QString::number(sale["FACT_NUMERO"].integer()));
    ::enter(f, "FACT_VENCE", "2030/05/05");
    ::enter(f, "NUMERO", "99999999");
    press("F2");
    EXPECT_EQ(value("select FACT_VENCE from FACTURAS where FACT_ID = ?", {id}), sale["FACT_VENCE"]) << "it isn't on the screen any more";
    ::enter(f, "NUMERO", sale["FACT_NUMERO"].text());
    ::enter(f, "FACT_VENCE", "2030/05/05");
    ::enter(f, "VEND_COD", "2");
    press("F2");
    EXPECT_EQ(value("select FACT_VENCE || ' ' || VEND_COD from FACTURAS where FACT_ID = ?", {id}), "2030-05-05 2");
    EXPECT_EQ(value("select MVCL_VENCE || ' ' || MVCL_VALOR from MOVIMIENTO_CLIENTES where MVCL_TIPOREF = 31 and MVCL_IDREF = ?", {id}), before);
}
