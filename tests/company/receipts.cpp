// What an invoice leaves to be paid, and what receipts do about it.
#include "sales.h"
#include <future>
#include <thread>

struct Receipts : Sales {
    Receipts() { store(31, 9002, {{"A", 1}}, "FACT_TOTAL = 1000, FACT_RTFTEMONTO = 25"); }
    static void pay(Connection &c,
        int id,
        const QString &paid,
        int form = 1,
        const QString &account = {},
        const QString &number = {})
    {
        c.execute("insert into RECIBOS_CAJA (RECA_ID, PREF_PRE, RECA_NUMERO, TIDO_COD, RECA_FECHA, TERC_NIT, CAJA_ID) "
                  "values (?, 'JB', '', 61, current_date, '900123456', 1)", {id});
        c.execute(
            QString(
                "insert into RECIBOS_CAJA_DETALLE (RECA_ID, RCDE_ITEM, RCDE_TIPODOC, RCDE_IDDOC, RCDE_ABONO, RCDE_RTFTE, RCDE_DTOF) "
                "values (?, 1, 31, 9002, %1)")
                .arg(paid),
            {id});
        c.execute(
            "insert into RECIBOS_CAJA_PAGO (RECA_ID, RCPA_ITEM, FOPA_ID, RCPA_MONTO, RCPA_CUENTA, RCPA_NUMERO) values (?, 1, ?, ?, ?, ?)",
            {id, form, Amount::parse(paid.section(',', 0, 0)), account, number});
    }
    void annulReceipt(int id) { db.execute("update RECIBOS_CAJA set RECA_ANULADO = 'S' where RECA_ID = ?", {id}); }
};

TEST_F(Receipts, PayWhatTheCustomerDoesNotWithhold)
{
    const struct { const char *paid; int owed; } cases[] = {               // money, withheld, discount
        {"975, 25, 0", 0}, {"400, 25, 0", 575}, {"400, 0, 0", 575}, {"900, 60, 40", 0},
    };
    EXPECT_EQ(owed(9002), 975);
    int id = 9002;
    for (auto &c : cases) {
        pay(db, ++id, c.paid);
        EXPECT_EQ(owed(9002), c.owed) << c.paid;
        annulReceipt(id);
        EXPECT_EQ(owed(9002), 975);
    }
    for (const char *part : {"400, 25, 0", "575, 25, 0"}) pay(db, ++id, part);        // each receipt repeats what is withheld
    EXPECT_EQ(text("select first 1 cast(ABONOS as integer) || ' ' || cast(SALDOF as integer) from IMPR_FACTURA(9002, 'N')"), "1000 0");
    for (int paid : {id - 1, id}) annulReceipt(paid);
    db.execute("update FACTURAS set FACT_VENCE = '2031-05-06' where FACT_ID = 9002");
    EXPECT_EQ(
        text("select MVCL_VENCE from MOVIMIENTO_CLIENTES where MVCL_TIPOREF = 31 and MVCL_IDREF = 9002"), "2031/05/06");
    const QString before = text("select SALDO from SALDO_CLIENTE('900123456', current_date + 1, 0)");
    annul(31, 9002);
    EXPECT_EQ(db.value("select SALDO + 975 from SALDO_CLIENTE('900123456', current_date + 1, 0)").amount(),
        Amount::parse(before));
}

TEST_F(Receipts, TheCreeIsThePayersUntilTheCompanyWithholdsItItself)
{
    const struct { const char *from; int owed; } cases[] = {{"''", 965}, {"null", 965}, {"'2013/09/01'", 975},
        {"replace(current_date, '-', '/')", 975}, {"replace(current_date + 1, '-', '/')", 965}};
    for (auto &c : cases) {
        db.execute(QString("update CONFIGURACION set CONF_VALOR = %1 where CONF_PROPIEDAD = 'FECHA AUTORETENEDOR DE RETENCION CREE'").arg(c.from));
        for (int cree : {0, 10})                          // only a new amount makes a new debt
            db.execute("update FACTURAS set FACT_RTCREEM = ?, FACT_RTIVAMONTO = 0, FACT_RTICAMONTO = 0 where FACT_ID = 9002", {cree});
        EXPECT_EQ(owed(9002), c.owed) << c.from;
        EXPECT_EQ(db.value("select first 1 TOTALPAGAR from IMPR_FACTURA(9002, 'N')").amount(), c.owed) << c.from;
    }
}

TEST_F(Receipts, WhatWasPaidInAdvanceIsUsedUpOldestFirst)
{
    const auto left = [this] {
        return text("select list(coalesce((select SALDO from SALDO_DOC_CARTERA(45, ANCL_ID, date '9999-12-31', 0)), 0), ' ') "
                    "from (select ANCL_ID from ANTICIPOS_CLIENTE where ANCL_ID > 9100 order by ANCL_FECHA)");
    };
    for (int i : {1, 2}) {                                // 300 of yesterday, 600 of the day before
        db.execute("insert into ANTICIPOS_CLIENTE (ANCL_ID, PREF_PRE, ANCL_NUMERO, TERC_NIT, ANCL_FECHA) "
                   "values (?, '0000', ?, '900123456', current_date - cast(? as integer))", {9100 + i, QString::number(i), i});
        db.execute("insert into RECIBOS_CAJA (RECA_ID, PREF_PRE, RECA_NUMERO, TIDO_COD, RECA_FECHA, TERC_NIT) "
                   "values (?, 'JB', '', 61, current_date, '900123456')", {9100 + i});
        db.execute("insert into RECIBOS_CAJA_DETALLE (RECA_ID, RCDE_ITEM, RCDE_TIPODOC, RCDE_IDDOC, RCDE_ABONO) values (?, 1, 45, ?, ?)",
            {9100 + i, 9100 + i, 300 * i});
    }
    ASSERT_EQ(left(), "-600.0000 -300.0000");
    const QString owes = "select SALDO from SALDO_CLIENTE('900123456', current_date + 1, 0)", before = text(owes);
    store(31, 9003, {{"A", 1}}, "FACT_TOTAL = 1000, FACT_RTFTEMONTO = 25, FACT_ANTICIPO = 700");
    EXPECT_EQ(owed(9003), 275);
    EXPECT_EQ(db.value("select first 1 SALDOF from IMPR_FACTURA(9003, 'N')").amount(), 275) << "on paper, too";
    EXPECT_EQ(left(), "0.0000 -200.0000");
    EXPECT_EQ(db.value(owes).amount(), Amount::parse(before) + 975);
    EXPECT_EQ(refusal([&] { store(31, 9004, {{"A", 1}}, "FACT_TOTAL = 1000, FACT_ANTICIPO = 300"); }),
        "El anticipo del cliente es insuficiente. Disponible: 200.00");
    EXPECT_EQ(refusal([&] { store(31, 9004, {{"A", 1}}, "FACT_TOTAL = 100, FACT_ANTICIPO = 150"); }),
        "El anticipo es mayor que el neto a pagar.");
    annul(31, 9003);
    EXPECT_EQ(left(), "-600.0000 -300.0000");
    EXPECT_EQ(text(owes), before);

    // but first what was paid for the order that is invoiced, also by way of its note
    store(34, 9005, {{"A", 2}});
    db.execute("insert into CONSOLIDADO_FALTANTES (COFA_ID, COFA_ITEM, COFA_TIPOORI, COFA_IDORI, COFA_ITEMORI, COFA_TIPODES, COFA_IDDES, COFA_CANTCR, COFA_OK) "
               "values (next value for ID_CONS, 1, 61, 9101, 1, 34, 9005, 1, 'S')");
    store(32, 9005, {{"A", 1}}, QString("REVT_CONSOLIDA = %1").arg(take(32, 34, 9005)));
    for (int from : {32, 34}) {
        store(31, 9005 + from, {{"A", 1}}, QString("FACT_TOTAL = 1000, FACT_ANTICIPO = 200, FACT_CONSOLIDA = %1").arg(take(31, from, 9005)));
        EXPECT_EQ(left(), "-600.0000 -100.0000") << from;
        annul(31, 9005 + from);
    }
}

// At the same moment one clerk takes the money, and another one takes it, too, or annuls the invoice.
TEST_F(Receipts, OneOfTwoClerksIsRefused)
{
    const struct { int second; const char *refusal; int owed; } cases[] = {              // what the other one is paid; 0: he annuls
        {975, "Documento totalmente cancelado.", 0},
        {500, "Documento cancelado en parte. Saldo: 475.00", 475},
        {0, "No se encontró el documento indicado.", 0},
    };
    int id = 9002;
    for (auto &c : cases) {
        SCOPED_TRACE(c.refusal);
        Transaction second(db);
        if (c.second) pay(db, ++id, QString("%1, 0, 0").arg(c.second));
        else annul(31, 9002);
        std::promise<void> waits;
        QString refused;
        std::thread other([&] {
            Connection till{Login{path}};
            waits.set_value();
            refused = refusal([&] { pay(till, 9100, "975, 0, 0", 1); });
        });
        waits.get_future().wait();
        std::this_thread::sleep_for(std::chrono::milliseconds(30));
        second.commit();
        other.join();
        EXPECT_EQ(refused, c.refusal);
        EXPECT_EQ(owed(9002), c.owed);
        db.execute("delete from RECIBOS_CAJA where RECA_ID = 9100");
        if (c.second) annulReceipt(id);
    }
}

TEST_F(Receipts, NeverWaitForEachOther)
{
    std::vector<std::thread> tills;
    std::atomic<int> refused = 0;
    for (int i : {0, 1}) tills.emplace_back([&, i] {
        Connection c{Login{path}};
        for (int n = 0; n < 20; ++n)
            if (!refusal([&] {
                Transaction save(c);
                pay(c, 9100 + 2 * n + i, "10, 0, 0", i ? 4 : 5);          // a card, then a transfer; and the other way round
                c.execute("insert into RECIBOS_CAJA_PAGO (RECA_ID, RCPA_ITEM, FOPA_ID, RCPA_MONTO) values (?, 2, ?, 5)",
                    {9100 + 2 * n + i, i ? 5 : 4});
                save.commit();
            }).isEmpty()) ++refused;
    });
    for (auto &t : tills) t.join();
    EXPECT_EQ(refused, 0);
}

TEST_F(Receipts, AreAnnulledWithTheirSaleOrNotAtAll)
{
    store(34, 9003, {{"A", 10}});
    store(31, 9003, {{"A", 4}}, QString("FACT_TOTAL = 1000, FACT_CONSOLIDA = %1").arg(take(31, 34, 9003)));
    pay(db, 9003, "975, 0, 0", 4);
    const auto books = [this] {
        return text(
                   "select list(MVAR_ANULADO) from MOVIMIENTO_ARTICULO where MVAR_TIPODOC = 31 and MVAR_IDREF = 9003") +
               text("select list(MVCL_ANULADO) from MOVIMIENTO_CLIENTES where 9003 in (MVCL_IDREF, MVCL_IDDOC)") + ' ' +
               held(31, 34, 9003).text() + ' ' +
               text(
                   "select COTJ_ANULADO from CONSIGNA_TARJETAS where COTJ_ID = (select max(COTJ_ID) from CONSIGNA_TARJETAS)");
    };
    EXPECT_EQ(books(), "NN,N 6 N");
    for (bool completes : {false, true}) {
        Transaction annulment(db);
        annulReceipt(9003);
        annul(31, 9003);
        db.execute(
            "update AUDITORIA set AUDI_RAZON = 'Precio equivocado' where TIDO_COD = 31 and AUDI_IDDOC = 9003 and AUDI_OPER = 'A'");
        if (completes) annulment.commit(); else annulment.rollback();
        EXPECT_EQ(books(), completes ? "SS,S 10 S" : "NN,N 6 N");
    }
}

TEST_F(Receipts, SayWhetherADocumentCanBePaid)
{
    pay(db, 9003, "975, 0, 0");
    store(31, 9003, {{"A", 1}}, "FACT_TOTAL = 1000");
    const QString paid = text("select FACT_NUMERO from FACTURAS where FACT_ID = 9002");
    const QString open = text("select FACT_NUMERO from FACTURAS where FACT_ID = 9003");
    const struct { QString number, nit; int days; const char *error;
    } cases[] = {
        {open, "900123456", 0, "0"},
        {"99999999", "900123456", 0, "1"},
        {open, "900234567", 0, "2"},
        {open, "900123456", -1, "3"},
        {paid, "900123456", 0, "4"},
    };
    for (auto &c : cases)
        EXPECT_EQ(text("select ERROR from BUSCA_ID_DOC_CARTERA(31, 'FB', ?, ?, current_date + cast(? as integer), 0)",
                       {c.number, c.nit, c.days}), c.error);
    EXPECT_EQ(text("select list(TIPODOC || ' ' || PREFIJO || ':' || MONTO) from ABONOS_DOCUMENTO_CARTERA(31, 9002)"),
        "Recibo de caja JB:975.00");
}

TEST_F(Receipts, ConsignCardsAndTransfers)
{
    const char
        *links = "select list(COFA_TIPODES || ' ' || COFA_LISTA || ' ' || COFA_UNIDAD) from CONSOLIDADO_FALTANTES "
                 "where COFA_TIPOORI = 61 and COFA_IDORI = ?";
    const struct {
        int form;
        const char *links;
    } cases[] = {{1, ""}, {2, ""}, {4, "64 1 0000"}, {5, "71 1 0000"}, {7, "71 2 0000"}};
    for (auto &c : cases) {
        pay(db, 9003 + c.form, "100, 0, 0", c.form, "4115", "77");
        EXPECT_EQ(text(links, {9003 + c.form}), c.links);
    }
    EXPECT_EQ(text("select list(FOPA_ID || ':' || DPCA_TIPOSAL) from DOCUMENTOS_PAGO_CAJA where DPCA_NUMERO = '77'"),
        "2:0,4:64,5:71,7:71");
    annulReceipt(9008);
    EXPECT_EQ(text(links, {9008}), "");
    EXPECT_EQ(
        text(
            "select CONS_ANULADO from CONSIGNA where CONS_ID = (select min(CONS_ID) from CONSIGNA where CONS_ANULADO = 'S')"),
        "S");
}

TEST_F(Receipts, TakeFromACustomersAccountWhatHePaysOutOfIt)
{
    const auto owes = [this] { return db.value("select SALDO from SALDO_CLIENTE('900123456', current_date + 1, 0)").amount(); };
    const Amount before = owes(), overdue = db.value("select sum(SALDO) from VENCIDO_CLIENTE('900123456', current_date + 9, 0, 'S')").amount();
    pay(db, 9003, "975, 25, 0", 8);
    EXPECT_EQ(owed(9002), 0);
    EXPECT_EQ(owes(), before);
    EXPECT_EQ(db.value("select sum(SALDO) from VENCIDO_CLIENTE('900123456', current_date + 9, 0, 'S')").amount(), overdue - 975);
    db.execute("update RECIBOS_CAJA_PAGO set FOPA_ID = 1 where RECA_ID = 9003");
    EXPECT_EQ(owes(), before - 975);
}

TEST_F(Receipts, UseAVoucherOnce)
{
    db.execute(
        "update CONFIGURACION set CONF_VALOR = 'SI' where CONF_PROPIEDAD starting 'PERMITIR GENERAR BONOS DE PAGO'");
    db.execute(
        "insert into BONOS_PAGO (BOPA_FACTURA, BONO_TIPOREF, BOPA_PREF, BOPA_NUMERO, BOPA_FECHA, BOPA_ITEM, BOPA_MONTO) "
        "values (9002, 31, '0000', '', current_date, 1, 100)");
    const Row voucher = db.row("select CUENTA, NUMERO from VALIDE_BONO(current_date, 100)");
    ASSERT_TRUE(voucher);
    std::atomic<int> stored = 0, refused = 0;
    std::vector<std::thread> tills;
    for (int i : {0, 1}) tills.emplace_back([&, i] {
        Connection c{Login{path}};
        const QString message = refusal([&] {
            Transaction save(c);
            pay(c, 9003 + i, "100, 0, 0", 6, voucher[0].text(), voucher[1].text());
            save.commit();
        });
        if (message.isEmpty()) ++stored;
        if (message == "No se encontró un bono disponible por valor de 100.00") ++refused;
    });
    for (auto &t : tills) t.join();
    EXPECT_EQ(stored, 1);
    EXPECT_EQ(refused, 1);
    EXPECT_EQ(owed(9002), 875);
    EXPECT_FALSE(db.row("select * from VALIDE_BONO(current_date, 100)"));

    EXPECT_TRUE(refusal([&] {
        annul(31, 9002);
    }).startsWith("No se puede anular la factura ya que fue utilizada en: Recibo JB"));
    db.execute("update RECIBOS_CAJA set RECA_ANULADO = 'S' where RECA_ID in (9003, 9004)");
    EXPECT_TRUE(db.row("select * from VALIDE_BONO(current_date, 100)"));
    annul(31, 9002);
    EXPECT_FALSE(db.row("select * from VALIDE_BONO(current_date, 100)"));
}
