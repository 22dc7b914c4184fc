// What customers bring back: it comes once, and its money goes where it belongs.
#include "sales.h"
#include <future>
#include <thread>

struct ReturnedGoods : Sales {
    ReturnedGoods() { store(31, 9002, {{"A", 10}}, "FACT_TOTAL = 1000"); }
    void pay(int amount)
    {
        db.execute("insert into RECIBOS_CAJA (RECA_ID, PREF_PRE, RECA_NUMERO, TIDO_COD, RECA_FECHA, TERC_NIT, CAJA_ID) "
                   "values (9002, 'JB', '', 61, current_date, '900123456', 1)");
        db.execute("insert into RECIBOS_CAJA_DETALLE (RECA_ID, RCDE_ITEM, RCDE_TIPODOC, RCDE_IDDOC, RCDE_ABONO) values (9002, 1, 31, 9002, ?)",
            {amount});
    }
    // how: off the invoice, in cash, by a voucher
    static void bring(Connection &c, int id, int quantity, const char *how = "NNN", const char *origin = "DEVT_FACTID")
    {
        store(c, 33, id, {{"A", quantity}}, QString("%1 = 9002, DEVT_TOTAL = %2, DEVT_APLICA = '%3', DEVT_EGRESO = '%4', DEVT_BONOPAGO = '%5'")
                                                .arg(origin).arg(quantity * 100).arg(how[0]).arg(how[1]).arg(how[2]));
        c.execute("execute procedure SETTLE_RETURN(?)", {id});
    }
    QString money(int id)                                 // the invoice still owes / paid in cash / by voucher / in his favour
    {
        return text("select (select cast(SALDO as integer) from SALDO_DOC_CARTERA(31, 9002, current_date, 0)) || '/' || "
                    "(select cast(coalesce(sum(EGRE_MONTO), 0) as integer) from EGRESOS join EGRESOS_CRUCEC using (EGRE_ID) where EGCC_IDDOC = D.DEVT_ID "
                    "and EGRE_ANULADO = 'N') || '/' || (select cast(coalesce(sum(BOPA_MONTO), 0) as integer) from BONOS_PAGO where BONO_TIPOREF = 33 "
                    "and BOPA_FACTURA = D.DEVT_ID) || '/' || (select cast(-SALDO as integer) from SALDO_DOC_CARTERA(33, D.DEVT_ID, current_date, 0)) "
                    "from DEVOLUCIONES_VENTAS D where DEVT_ID = ?", {id});
    }
};

TEST_F(ReturnedGoods, PayTheInvoiceFirstThenTheCustomerAsFarAsHeHasPaid)
{
    const struct { int paid; const char *how, *half, *rest; } cases[] = {
        {0, "SNN", "500/0/0/0", "0/0/0/0"},
        {0, "NSN", "1000/0/0/500", "1000/0/0/500"},
        {1000, "SSN", "0/500/0/0", "0/500/0/0"},
        {1000, "SNS", "0/0/500/0", "0/0/500/0"},
        {1000, "SNN", "0/0/0/500", "0/0/0/500"},
        {700, "SSN", "0/200/0/0", "0/500/0/0"},
        {700, "NSN", "300/500/0/0", "300/200/0/300"},
    };
    const QString owes = "select SALDO from SALDO_CLIENTE('900123456', current_date + 1, 0)";
    int id = 9002;
    for (auto &c : cases) {
        SCOPED_TRACE(c.paid);
        SCOPED_TRACE(c.how);
        Transaction undone(db);
        if (c.paid) pay(c.paid);
        const QString before = text(owes);
        bring(db, ++id, 5, c.how);
        EXPECT_EQ(money(id), c.half);
        bring(db, ++id, 5, c.how);
        EXPECT_EQ(money(id), c.rest);
        db.execute("update APLICACION_CLIENTE set APCL_ANULADO = 'S'");
        db.execute("update EGRESOS set EGRE_ANULADO = 'S'");
        for (int back : {id - 1, id}) annul(33, back);
        EXPECT_EQ(text(owes), before);
        EXPECT_EQ(money(id), QString::number(1000 - c.paid) + "/0/0/0");
        undone.rollback();
    }
}

TEST_F(ReturnedGoods, ArePaidOutOfABoxThatTheCashierHas)
{
    pay(1000);
    const struct { const char *user; int point, box; } cases[] = {
        {"CAJERO", 1, 2}, {"VENDEDOR1", 2, 2}, {"VENDEDOR1", 3, 1}, {"SUPERVISOR", 3, 3}};
    int id = 9002;
    for (auto &c : cases) {
        SCOPED_TRACE(c.user);
        store(33, ++id, {{"A", 1}}, QString("DEVT_FACTID = 9002, DEVT_TOTAL = 100, DEVT_EGRESO = 'S', PTVT_ID = %1, DEVT_USUARIO = '%2'")
                                        .arg(c.point).arg(c.user));
        db.execute("execute procedure SETTLE_RETURN(?)", {id});
        EXPECT_EQ(db.value("select CAJA_ID from EGRESOS join DEVOLUCIONES_VENTAS on DEVT_IDEGRE = EGRE_ID where DEVT_ID = ?", {id}).integer(), c.box);
    }
}

TEST_F(ReturnedGoods, AreNeverCreditedWithMoreThanTheInvoiceCharged)
{
    db.execute("update FACTURAS set FACT_IVAMONTO = 100 where FACT_ID = 9002");
    const struct { const char *first, *last, *credited, *vat; } cases[] = {
        {"999.50", "2", "0.5", "0.5"}, {"900", "150", "100", "10"}, {"1000", "3", "0", "0"}, {"400", "500", "500", "20"}};
    for (auto &c : cases) {
        SCOPED_TRACE(c.first);
        Transaction undone(db);
        for (int id : {9003, 9004}) {
            store(33, id, {{"A", id == 9003 ? 9 : 1}},
                QString("DEVT_FACTID = 9002, DEVT_TOTAL = %1, DEVT_IVAMONTO = %2").arg(id == 9003 ? c.first : c.last).arg(id == 9003 ? 90 : 20));
            db.execute("execute procedure SETTLE_RETURN(?)", {id});
        }
        const Row last = db.row("select DEVT_TOTAL, DEVT_IVAMONTO from DEVOLUCIONES_VENTAS where DEVT_ID = 9004");
        EXPECT_EQ(last[0].amount(), Amount(c.credited));
        EXPECT_EQ(last[1].amount(), Amount(c.vat));
        undone.rollback();
    }
}

// Ten of A, paid with two of B and the rest on credit: what he gave stays in the shop, for what it was worth.
TEST_F(ReturnedGoods, AreCreditedWholeWhateverPaidThem)
{
    const struct { int b, added, off, total, worth; } cases[] = {
        {150, 0, 0, 700, 300},
        {490, 60, 0, 80, 980},                            // hardly anything was left to add that to
        {490, 0, 10, 10, 490},                            // half of it
    };
    int id = 9002;
    for (auto &c : cases) {
        SCOPED_TRACE(c.worth);
        Transaction undone(db);
        const int sold = ++id, back = ++id;
        store(31, sold, {{"A", 10}, {"B", -2}}, QString("FACT_TOTAL = %1, FACT_ADICIONAL = %2, FACT_DTOMONTO = %3").arg(c.total).arg(c.added).arg(c.off));
        db.execute("update FACTURAS_DETALLE set FADE_PRUNIT = decode(ARTI_COD, 'A', 100, cast(? as integer)) where FACT_ID = ?", {c.b, sold});
        db.execute("update FACTURAS_DETALLE set FADE_TOTAL = FADE_CANT * FADE_PRUNIT where FACT_ID = ?", {sold});
        db.execute("execute procedure SHARE_FOOT(31, ?)", {sold});
        const int credit = c.total + c.worth;
        store(33, back, {{"A", 10}}, QString("DEVT_FACTID = %1, DEVT_ADICIONAL = %2, DEVT_DTOMONTO = %3, DEVT_APLICA = 'S', DEVT_EGRESO = 'N', DEVT_BONOPAGO = 'S'")
                                         .arg(sold).arg(c.added).arg(c.off ? 500 : 0));
        db.execute("update DEVOLUCIONES_VENTAS_DETALLE set DVDE_PRUNIT = 100, DVDE_TOTAL = 1000 where DEVT_ID = ?", {back});
        EXPECT_EQ(db.execute("select TOTAL from COMPLETE_SALE(33, ?, null)", {back}).at(0)[0].amount(), credit);
        EXPECT_EQ(owed(sold), 0);
        EXPECT_EQ(db.value("select MONTO from BONOS_DISPONIBLES(current_date)").amount(), c.worth);
        undone.rollback();
    }
}

// The VAT of the lines is next to nothing, that of their subtotal isn't.
TEST_F(ReturnedGoods, TakenInExchangeLeaveEachArticleItsOwnVat)
{
    store(31, 9003, {{"A", 38}, {"B", -10}}, "FACT_TOTAL = 3332, FACT_IVAMONTO = 532");
    db.execute("update FACTURAS_DETALLE set FADE_PRUNIT = 100, FADE_IVAPORC = decode(ARTI_COD, 'A', 5, 19), FADE_IVAMONTO = decode(ARTI_COD, 'A', 190, -190), "
               "FADE_TOTAL = decode(ARTI_COD, 'A', 3990, -1190) where FACT_ID = 9003");
    db.execute("execute procedure SHARE_FOOT(31, 9003)");
    EXPECT_EQ(text("select list(cast(FADE_IVAMONTO + FADE_IVAPIE as integer)) from FACTURAS_DETALLE where FACT_ID = 9003"), "722,-190");
}

TEST_F(ReturnedGoods, TakeNoMoreWithholdingsAlongThanTheInvoiceHad)
{
    db.execute("update FACTURAS set FACT_IVAMONTO = 0, FACT_RTFTEMONTO = 25, FACT_RTICAMONTO = 10 where FACT_ID = 9002");
    store(33, 9003, {{"A", 9}}, "DEVT_FACTID = 9002, DEVT_TOTAL = 900, DEVT_RTFTEMONTO = 22.5, DEVT_RTICAMONTO = 9");
    db.execute("execute procedure SETTLE_RETURN(9003)");
    store(33, 9004, {{"A", 1}}, "DEVT_FACTID = 9002, DEVT_TOTAL = 150, DEVT_RTFTEMONTO = 3.75, DEVT_RTICAMONTO = 1.5");
    db.execute("execute procedure SETTLE_RETURN(9004)");
    const Row last = db.row("select DEVT_TOTAL, DEVT_RTFTEMONTO, DEVT_RTICAMONTO, -MVCL_VALOR from DEVOLUCIONES_VENTAS "
                            "join MOVIMIENTO_CLIENTES on MVCL_TIPOREF = 33 and MVCL_IDREF = DEVT_ID where DEVT_ID = 9004");
    const char *rest[] = {"100", "2.5", "1", "96.5"};
    for (int i = 0; i < 4; i++) EXPECT_EQ(last[i].amount(), Amount(rest[i])) << i;
}

TEST_F(ReturnedGoods, GiveAVoucherThatPaysOnce)
{
    pay(1000);
    bring(db, 9003, 5, "NNS");
    const Row voucher = db.row("select NUMERO, ITEM, MONTO from VOUCHERS where BOPA_ID = (select max(BOPA_ID) from BONOS_PAGO where BONO_TIPOREF = 33)");
    const auto payWith = [&](int receipt) {
        return refusal([&] {
            db.execute("insert into RECIBOS_CAJA (RECA_ID, PREF_PRE, RECA_NUMERO, TIDO_COD, RECA_FECHA, TERC_NIT, CAJA_ID) "
                       "values (?, 'JB', '', 61, current_date, '900123456', 1)", {receipt});
            db.execute("insert into RECIBOS_CAJA_PAGO (RECA_ID, RCPA_ITEM, FOPA_ID, RCPA_MONTO, RCPA_CUENTA, RCPA_NUMERO) values (?, 1, 6, ?, ?, ?)",
                {receipt, voucher[2], voucher[0], voucher[1]});
        });
    };
    EXPECT_EQ(payWith(9003), "");
    EXPECT_EQ(payWith(9004), "No se encontró un bono disponible por valor de 500.00");
    EXPECT_TRUE(refusal([&] { annul(33, 9003); }).startsWith("No se puede anular la devolución ya que fue utilizada en: ")) << "it was spent";

    // a company that has no such form of payment
    db.execute("update CONFIGURACION set CONF_VALOR = '' where CONF_PROPIEDAD = 'FORMA DE PAGO PARA BONOS FACTURADOS'");
    EXPECT_EQ(refusal([&] { bring(db, 9005, 1, "NNS"); }),
        "No se puede expedir el bono de pago: falta configurar la forma de pago para bonos facturados.");
    EXPECT_EQ(payWith(9006), "") << "by card, for all that it knows";
}

// Half of its goods came back before it was spent, and stay with him after all: he gets the other half, and no more once both are free.
TEST_F(ReturnedGoods, LeaveAVoucherWhatTheKeptOnesHaveEarned)
{
    db.execute("insert into BONOS_PAGO (BOPA_FACTURA, BONO_TIPOREF, BOPA_PREF, BOPA_NUMERO, BOPA_FECHA, BOPA_ITEM, BOPA_MONTO) "
               "values (9002, 31, '0000', '', current_date, 1, 100)");
    db.execute("update FACTURAS_DETALLE set FADE_TOTAL = 1000 where FACT_ID = 9002");
    const auto worth = [this] { return text("select list(cast(MONTO as integer), ' ') from (select MONTO from BONOS_DISPONIBLES(current_date) order by ITEM)"); };
    bring(db, 9003, 5);
    EXPECT_EQ(worth(), "50");
    const Row half = db.row("select NUMERO, ITEM from BONOS_DISPONIBLES(current_date)");
    pay(1000);
    db.execute("insert into RECIBOS_CAJA_PAGO (RECA_ID, RCPA_ITEM, FOPA_ID, RCPA_MONTO, RCPA_CUENTA, RCPA_NUMERO) values (9002, 1, 6, 50, ?, ?)", {half[0], half[1]});
    EXPECT_EQ(worth(), "");
    annul(33, 9003);
    EXPECT_EQ(worth(), "50");
    db.execute("delete from RECIBOS_CAJA_PAGO where RECA_ID = 9002");
    EXPECT_EQ(worth(), "50 50");
    bring(db, 9004, 8);
    EXPECT_EQ(worth(), "20");
}

TEST_F(ReturnedGoods, BringNoMoreCashThanCameInWhateverWayItTook)
{
    db.execute("insert into BONOS_PAGO (BOPA_FACTURA, BONO_TIPOREF, BOPA_PREF, BOPA_NUMERO, BOPA_FECHA, BOPA_ITEM, BOPA_MONTO) "
               "values (9002, 31, '0000', '', current_date, 1, 300)");
    const Row voucher = db.row("select NUMERO, ITEM from BONOS_DISPONIBLES(current_date)");
    db.execute("insert into ANTICIPOS_CLIENTE (ANCL_ID, PREF_PRE, ANCL_NUMERO, TERC_NIT, ANCL_FECHA) values (9100, '0000', '1', '900123456', current_date)");
    db.execute("insert into RECIBOS_CAJA (RECA_ID, PREF_PRE, RECA_NUMERO, TIDO_COD, RECA_FECHA, TERC_NIT) values (9100, 'JB', '', 61, current_date, '900123456')");
    db.execute("insert into RECIBOS_CAJA_DETALLE (RECA_ID, RCDE_ITEM, RCDE_TIPODOC, RCDE_IDDOC, RCDE_ABONO) values (9100, 1, 45, 9100, 400)");
    db.execute("insert into RECIBOS_CAJA_PAGO (RECA_ID, RCPA_ITEM, FOPA_ID, RCPA_MONTO, RCPA_CUENTA, RCPA_NUMERO) values (9100, 1, 6, 300, ?, ?)", {voucher[0], voucher[1]});
    db.execute("insert into RECIBOS_CAJA_PAGO (RECA_ID, RCPA_ITEM, FOPA_ID, RCPA_MONTO) values (9100, 2, 1, 100)");
    for (int id : {9005, 9006}) {                         // each is paid with a half of it
        store(31, id, {{"A", 1}}, "FACT_TOTAL = 200, FACT_ANTICIPO = 200");
        store(33, id, {{"A", 1}}, QString("DEVT_FACTID = %1, DEVT_TOTAL = 200, DEVT_EGRESO = 'S'").arg(id));
        db.execute("execute procedure SETTLE_RETURN(?)", {id});
        EXPECT_EQ(db.value("select EGRE_MONTO from EGRESOS join DEVOLUCIONES_VENTAS on DEVT_IDEGRE = EGRE_ID where DEVT_ID = ?", {id}), 50);
    }
}

TEST_F(ReturnedGoods, TakeTheirSellersPointsAlong)
{
    const auto earn = [this](const char *now) {
        db.execute("update CONFIGURACION set CONF_VALOR = ? where CONF_PROPIEDAD = 'ACUMULAR PUNTOS DE VENTAS POR VENDEDOR'", {now});
    };
    earn("SI");
    const auto points = [this](int seller) { return db.value("select PTACUM from CONSULTA_PUNTOS_VENDEDOR(?, current_date)", {seller}).integer(); };
    pay(1000);
    const qint64 all = points(1);
    ASSERT_GT(all, 0);
    bring(db, 9003, 5);
    EXPECT_EQ(points(1), all / 2);
    db.execute("update FACTURAS set VEND_COD = 2 where FACT_ID = 9002");          // who sold it is corrected
    EXPECT_EQ(points(1), 0);
    EXPECT_EQ(points(2), all / 2);
    annul(33, 9003);
    EXPECT_EQ(points(2), all);
    earn("NO");                                           // from now on
    bring(db, 9004, 10);
    EXPECT_EQ(points(2), 0);
    db.execute("update RECIBOS_CAJA set RECA_ANULADO = 'S' where RECA_ID = 9002");
    EXPECT_EQ(points(2), 0) << "nor does he owe any";
}

TEST_F(ReturnedGoods, ComeOnceWhoeverIsQuicker)
{
    store(32, 9002, {{"A", 10}});
    const struct { const char *origin; bool invoiced; const char *refusal; } cases[] = {
        {"DEVT_FACTID", false, "La cantidad devuelta es mayor que la facturada. Artículo A"},
        {"DEVT_REMID", false, "La cantidad devuelta es mayor que la remisionada. Artículo A"},
        {"DEVT_REMID", true, "la Cantidad del articulo A es mayor que la que queda en el documento original."},
    };
    for (auto &c : cases) {
        SCOPED_TRACE(c.origin);
        const int list = c.invoiced ? take(31, 32, 9002) : 0;
        Transaction first(db);
        bring(db, 9003, 10, "NNN", c.origin);
        std::promise<void> waits;
        QString refused;
        std::thread other([&] {
            Connection till{Login{path}};
            waits.set_value();
            refused = refusal([&] {
                Transaction second(till);
                if (list) store(till, 31, 9004, {{"A", 10}}, "FACT_CONSOLIDA = " + QString::number(list) + ", FACT_TOTAL = 1000");
                else bring(till, 9004, 10, "NNN", c.origin);
                second.commit();
            });
        });
        waits.get_future().wait();
        std::this_thread::sleep_for(std::chrono::milliseconds(30));
        first.commit();
        other.join();
        EXPECT_EQ(refused, c.refusal);
        annul(33, 9003);
        db.execute("delete from DEVOLUCIONES_VENTAS where DEVT_ID = 9003");
    }
}

TEST_F(ReturnedGoods, AreRefusedWhereTheyWereNotSoldOrTheNoteWasInvoiced)
{
    EXPECT_EQ(refusal([&] { Transaction t(db); bring(db, 9003, 11); }), "La cantidad devuelta es mayor que la facturada. Artículo A");
    store(32, 9002, {{"A", 10}});
    store(31, 9005, {{"A", 4}}, "FACT_CONSOLIDA = " + QString::number(take(31, 32, 9002)));
    EXPECT_EQ(refusal([&] { Transaction t(db); bring(db, 9003, 2, "NNN", "DEVT_REMID"); }), "La remisión ya fue facturada.");
}

TEST_F(ReturnedGoods, FollowACorrectedSellerWhereTheyAreHis)
{
    for (auto &[ofInvoice, seller] : {std::pair{"SI", "2"}, {"NO", "1"}}) {
        Transaction tried(db);
        db.execute("update CONFIGURACION set CONF_VALOR = ? where CONF_PROPIEDAD starting with 'TRAER VENDEDOR DE LA FACTURA'", {ofInvoice});
        bring(db, 9003, 4);
        db.execute("update FACTURAS set VEND_COD = 2 where FACT_ID = 9002");
        EXPECT_EQ(text("select VEND_COD from DEVOLUCIONES_VENTAS where DEVT_ID = 9003"), seller);
    }
}

TEST_F(ReturnedGoods, ThatNeverLeftAddNothingToTheStock)
{
    db.execute("update CONFIGURACION set CONF_VALOR = 'NO' where CONF_PROPIEDAD = 'AFECTAR INVENTARIO CON LA FACTURA'");
    store(31, 9005, {{"A", 10}});
    const Amount before = stock("A");
    store(33, 9003, {{"A", 3}}, "DEVT_FACTID = 9005");
    EXPECT_EQ(stock("A"), before);
    store(32, 9005, {{"A", 7}}, "REVT_CONSOLIDA = " + QString::number(take(32, 31, 9005)));
    EXPECT_EQ(stock("A"), before - 7);
    store(33, 9004, {{"A", 7}}, "DEVT_FACTID = 9005");
    EXPECT_EQ(stock("A"), before);
}

TEST_F(ReturnedGoods, OfAnInvoiceDeliveredInPartAreNoMoreThanHaveLeft)
{
    db.execute("update CONFIGURACION set CONF_VALOR = 'NO' where CONF_PROPIEDAD = 'AFECTAR INVENTARIO CON LA FACTURA'");
    db.execute("delete from MOVIMIENTO_ARTICULO where MVAR_TIPODOC = 31 and MVAR_IDREF = 9002");
    const Amount before = stock("A");
    store(32, 9005, {{"A", 4}}, "REVT_CONSOLIDA = " + QString::number(take(32, 31, 9002)));
    EXPECT_TRUE(refusal([&] { Transaction t(db); bring(db, 9003, 5); }).startsWith("Del artículo A se devuelve más de lo que ha salido."));
    EXPECT_EQ(stock("A"), before - 4);
    bring(db, 9003, 4);
    EXPECT_EQ(stock("A"), before);
    EXPECT_EQ(text("select CANT from FALTANTE_DOCUMENTO(31, 32, 9002)"), "6") << "he still gets the others";
    EXPECT_TRUE(refusal([&] { annul(32, 9005); }).startsWith("No se puede anular la remisión ya que fue utilizada en: devolución "));
    annul(33, 9003);
    annul(32, 9005);
    EXPECT_EQ(stock("A"), before);
}

// A note that delivered others can be annulled, and a service that was given back before it was done isn't owed any more.
TEST_F(ReturnedGoods, HoldNoMoreNotesThanTheyLeftBy)
{
    db.execute("update CONFIGURACION set CONF_VALOR = 'NO' where CONF_PROPIEDAD = 'AFECTAR INVENTARIO CON LA FACTURA'");
    store(31, 9003, {{"A", 10}, {"L", 6, 1, "L1"}, {"S", 1}});
    const Amount before = stock("A");
    const auto deliver = [&](int id, int a, int l) {
        store(32, id, {{"A", a}, {"L", l, 1, "L1"}}, "REVT_CONSOLIDA = " + QString::number(take(32, 31, 9003)));
    };
    deliver(9005, 4, 1);
    deliver(9006, 3, 3);
    deliver(9007, 3, 1);
    store(33, 9003, {{"A", 4}, {"L", 2, 1, "L1"}, {"S", 1}}, "DEVT_FACTID = 9003, DEVT_CONSOLIDA = " + QString::number(take(33, 31, 9003)));
    EXPECT_EQ(text("select list(ARTI || CANT) from FALTANTE_DOCUMENTO(31, 32, 9003)"), "L1.0000");
    annul(32, 9005);
    EXPECT_TRUE(refusal([&] { annul(32, 9006); }).startsWith("No se puede anular la remisión ya que fue utilizada en: devolución ")) << "two L came back";
    annul(33, 9003);
    for (int note : {9006, 9007}) annul(32, note);
    EXPECT_EQ(stock("A"), before);
}

// Their lines didn't say then whose rates they are.
TEST_F(ReturnedGoods, OfAKitSoldInFormerTimesAreWorthWhatItsRatesWere)
{
    db.execute("alter trigger SOLD_FADE inactive");
    store(31, 9001, {{"K", 2}, {".t2", 2}});
    db.execute("update FACTURAS_DETALLE set FADE_REFERENCIA = decode(FADE_ITEM, 1, '.t', '.t1'), "
               "FADE_TOTAL = decode(FADE_ITEM, 1, 0, 5000) where FACT_ID = 9001");
    EXPECT_EQ(text("select sum(TOTAL) from RETURNED_LINES(9001, '1=1')"), "2500");
    db.execute("alter trigger SOLD_FADE active");
}
