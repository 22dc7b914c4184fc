// What documents take from one another, and that nothing is taken twice.
#include "sales.h"
#include <thread>

struct Pending : Sales {};

TEST_F(Pending, ALineHoldsWhatNoOtherDocumentHasTaken)
{
    const struct { int from, type; const char *list, *counted; } pairs[] = {
        {35, 34, "PEDI_CONSOLIDA", "select CTDE_PEDIDO from COTIZACIONES_DETALLE where COTI_ID = 9002"},
        {35, 32, "REVT_CONSOLIDA", "select CTDE_REMISIONADO from COTIZACIONES_DETALLE where COTI_ID = 9002"},
        {35, 31, "FACT_CONSOLIDA", "select CTDE_FACTURADO from COTIZACIONES_DETALLE where COTI_ID = 9002"},
        {34, 32, "REVT_CONSOLIDA", "select PEDE_REMISIONAD from PEDIDOS_DETALLE where PEDI_ID = 9002"},
        {34, 31, "FACT_CONSOLIDA", "select PEDE_FACTURAD from PEDIDOS_DETALLE where PEDI_ID = 9002"},
        {32, 31, "FACT_CONSOLIDA", "select RVDE_FACTURADO from REMISIONES_VENTA_DETALLE where REVT_ID = 9002"},
        {31, 32, "REVT_CONSOLIDA", "select FADE_REMISIONADO from FACTURAS_DETALLE where FACT_ID = 9002"},
    };
    for (auto &p : pairs) {
        SCOPED_TRACE(QString("%1 from %2").arg(p.type).arg(p.from).toStdString());
        Transaction tried(db);
        store(p.from, 9002, {{"A", 10, 6}});
        const int list = take(p.type, p.from, 9002);
        // 24 of 60 pieces, and something else
        store(p.type, 9003, {{"A", 12, 2}, {"B", 5}}, QString("%1 = %2").arg(p.list).arg(list));
        EXPECT_EQ(db.value(p.counted).amount(), 4);
        EXPECT_EQ(held(p.type, p.from, 9002), 6);
        EXPECT_EQ(text("select USOORI || TIPODES || NOMTIPO from CRUCES_DOCUMENTOS(?, 9003)", {p.type}).left(8),
            QString("ORIGEN%1").arg(p.from));
        EXPECT_TRUE(refusal([&] { annul(p.from, 9002); }).startsWith("No se puede anular "));
        annul(p.type, 9003);
        EXPECT_EQ(held(p.type, p.from, 9002), 10);
        EXPECT_EQ(refusal([&] { annul(p.from, 9002); }), "");
    }
}

TEST_F(Pending, AReturnTakesBackWhatItsOriginSold)
{
    for (int from : {31, 32}) {
        Transaction tried(db);
        store(from, 9002, {{"A", 2, 12}, {"A", 10}, {"B", 1}});
        store(33, 9002, {{"A", 30}}, QString(from == 31 ? "DEVT_FACTID" : "DEVT_REMID") + " = 9002");
        EXPECT_EQ(text(from == 31 ? "select list(FADE_DEVUELTO) from FACTURAS_DETALLE where FACT_ID = 9002"
                                  : "select list(RVDE_DEVUELTO) from REMISIONES_VENTA_DETALLE where REVT_ID = 9002"),
            "24.0000,6.0000,0.0000");
        EXPECT_EQ(held(33, from, 9002), 5);
        annul(33, 9002);
        EXPECT_EQ(held(33, from, 9002), 13);
    }
}

TEST_F(Pending, WhatWasInvoicedAndDeliveredIsNeitherOnceMore)
{
    for (auto &[from, type, list] : {std::tuple{31, 32, "REVT_CONSOLIDA"}, {32, 31, "FACT_CONSOLIDA"}}) {
        Transaction tried(db);
        store(from, 9002, {{"A", 10}});
        store(type, 9003, {{"A", 10}}, QString("%1 = %2").arg(list).arg(take(type, from, 9002)));
        EXPECT_EQ(held(from, type, 9003), 0);
        EXPECT_EQ(text("select count(*) from DOCVENTAS_X_CLIENTE('900123456', ?, ?, current_date, 'Todas', 0) where ID = 9003",
            {type, from}), "0");
        EXPECT_EQ(held(33, 31, from == 31 ? 9002 : 9003), 10) << "it may come back";
        EXPECT_EQ(held(33, 32, from == 32 ? 9002 : 9003), 0) << "but once";
    }
}

// A note may deliver more than its invoice sold, and an invoice charge more than its note delivered.
TEST_F(Pending, WhatGoesBeyondTheOriginIsSettledByAnother)
{
    db.execute("update CONFIGURACION set CONF_VALOR = 'NO' where CONF_PROPIEDAD = 'AFECTAR INVENTARIO CON LA FACTURA'");
    for (auto &[from, type, lists] : {std::tuple{31, 32, std::pair("REVT_CONSOLIDA", "FACT_CONSOLIDA")}, {32, 31, {"FACT_CONSOLIDA", "REVT_CONSOLIDA"}}}) {
        Transaction tried(db);
        store(from, 9002, {{"A", 5}, {"S", 1}});
        store(type, 9002, {{"A", 3}, {"A", 5}, {"S", 1}, {"B", 2}}, QString("%1 = %2").arg(lists.first).arg(take(type, from, 9002)));
        EXPECT_EQ(held(from, type, 9002), 5) << "three and another article";
        const QString back = QString("DEVT_FACTID = %1").arg(type == 31 ? 9002 : 9003);
        if (type == 31) {
            Transaction early(db);
            store(33, 9004, {{"A", 8}}, back);
            EXPECT_TRUE(refusal([&] { db.execute("execute procedure SETTLE_RETURN(9004)"); }).startsWith("Del artículo A se devuelve más de lo que ha salido."));
            early.rollback();
        }
        store(from, 9003, {{"A", 3}, {"B", 2}}, QString("%1 = %2").arg(lists.second).arg(take(from, type, 9002)));
        EXPECT_EQ(held(from, type, 9002) + held(type, from, 9003), 0);
        EXPECT_EQ(stock("A"), 992);
        store(33, 9004, {{"A", type == 31 ? 8 : 3}}, back);
        db.execute("execute procedure SETTLE_RETURN(9004)");
        EXPECT_EQ(stock("A"), type == 31 ? 1000 : 995);
        EXPECT_EQ(held(from, type, 9002), 0) << "it was delivered and invoiced";
    }
}

TEST_F(Pending, SeveralDocumentsAreTakenInTheirOrder)
{
    for (int id : {9002, 9003}) store(34, id, {{"A", 4}, {"B", 1}, {".t", 0}});
    const int list = int(db.execute("execute procedure CAMBIE_ID_CONS")[0][0].integer());
    for (int i : {0, 1})
        db.execute(
            "insert into CONSOLIDE_FALTANTES (CEFA_ID, CEFA_ITEM, CEFA_TIPODES, CEFA_TIPOORI, CEFA_IDORI) values (?, ?, 31, 34, ?)",
            {list, i, 9003 - i});
    db.execute("execute procedure CONSOLIDE_PENDIENTES(?)", {list});
    EXPECT_EQ(
        text("select list(COFA_ITEM || trim(ARTI_COD) || COFA_IDORI, ' ') from CONSOLIDADO_FALTANTES where COFA_ID = ?",
            {list}),
        "1A9003 2B9003 3.t9003 4A9002 5B9002 6.t9002");
    store(31, 9002, {{"A", 5}}, QString("FACT_CONSOLIDA = %1").arg(list));
    EXPECT_EQ(held(31, 34, 9003), 1);
    EXPECT_EQ(held(31, 34, 9002), 4);
    EXPECT_EQ(
        text("select list(ID) from DOCVENTAS_X_CLIENTE('900123456', 34, 31, current_date, 'Todas', 0) where ID > 9000"),
        "9002,9003");
}

// Both have listed the same order; the second one to save learns that it is gone.
TEST_F(Pending, TwoTillsCannotInvoiceTheSameOrder)
{
    store(34, 9002, {{"A", 10}});
    const int lists[] = {take(31, 34, 9002), take(31, 34, 9002)};
    std::atomic<int> stored = 0, refused = 0;
    std::vector<std::thread> tills;
    for (int i : {0, 1}) tills.emplace_back([&, i] {
        Connection c{Login{path}};
        const QString message = refusal([&] {
            Transaction save(c);
            store(c, 31, 9002 + i, {{"A", 10}}, QString("FACT_CONSOLIDA = %1").arg(lists[i]));
            save.commit();
        });
        if (message.isEmpty()) ++stored;
        if (message == "la Cantidad del articulo A es mayor que la que queda en el documento original.") ++refused;
    });
    for (auto &t : tills) t.join();
    EXPECT_EQ(stored, 1);
    EXPECT_EQ(refused, 1);
    EXPECT_EQ(stock("A"), 990);
}

// The invoice waits for who is annulling the note at that moment.
TEST_F(Pending, NothingIsInvoicedFromANoteThatIsBeingAnnulled)
{
    store(32, 9002, {{"A", 10}});
    const int list = take(31, 32, 9002);
    std::string message;
    std::thread till;
    {
        Transaction annulling(db);
        annul(32, 9002);
        till = std::thread([&] {
            Connection c{Login{path}};
            message = refusal([&] { store(c, 31, 9002, {{"A", 10}}, QString("FACT_CONSOLIDA = %1").arg(list)); })
                          .toStdString();
        });
        std::this_thread::sleep_for(std::chrono::milliseconds(100));
        annulling.commit();
    }
    till.join();
    EXPECT_EQ(message, "El documento original fue anulado.");
    EXPECT_EQ(stock("A"), 1000);
}
