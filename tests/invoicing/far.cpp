// A till may be far from its server, so what counts is how often it asks, not how much.
#include "editor.h"

struct FarTill : InvoiceEditor {
    static int trips(const std::function<void()> &step)
    {
        const int before = Connection::trips;
        step();
        return Connection::trips - before;
    }
    // What F2 takes, and what of it while other tills wait for the prefix.
    static std::pair<int, int> saved()
    {
        int locked = 0;
        Statement::sent = [&](const QString &sql, const Values &, bool) {
            if (sql.contains("select PREF_ACTUAL") && sql.contains("with lock")) locked = -Connection::trips;
            if (sql == "commit" && locked < 0) locked += Connection::trips + 1;
        };
        const int all = trips(save);
        Statement::sent = {};
        return {all, locked};
    }
    void sell(int lines)
    {
        type("222222222222"); press("Return", 2);
        for (int i = 0; i < lines; ++i) line(qPrintable(articles[i]), "1");
    }
    const Rows some = fdm.Quorvan.select("select first 50 ARTI_COD from ARTICULO A where ESAR_COD = 'A' and ARTI_COD similar to '[0-9]+' "
        "and ARTI_DESVAR = 'N' and exists(select * from PRECIOS_ARTICULO P where P.ARTI_COD = A.ARTI_COD and PRAR_FIJO > 0) "
        "and exists(select * from MOVIMIENTO_ARTICULO M where M.ARTI_COD = A.ARTI_COD and BODE_COD = '02') order by 1");
    QStringList articles;
};

TEST_F(FarTill, AsksFewTimesForALineAndForASale)
{
    execute("update AUTORIZACIONES set AUTO_ITEMS = 500");
    set("FACTURACION", "DOCUMENTOS", "CONTROLAR TRANSPORTADORES CON CODIGO", "NO");
    for (const Row &r : some) articles << r[0].text();
    start("CAJERO");
    sell(2);                                              // statements are prepared once
    save();
    sell(2);
    EXPECT_LE(trips([&] { line(qPrintable(articles[2]), "1"); }), 4) << "and one more to look at the customer's credit";
    const auto [all, locked] = saved();
    EXPECT_LE(all, 30);
    EXPECT_LE(locked, 10);
    for (int i = 0; i < 2; ++i) {
        sell(50);
        if (i == 0) save();
    }
    EXPECT_LE(saved().first, all + 10);
}

TEST_F(FarTill, TheFirstSaleOfTheDayIsAsQuickAsTheSecond)
{
    for (const Row &r : some) articles << r[0].text();
    const auto sale = [&] {
        const int opening = trips([this] { start("CAJERO"); });
        sell(2);
        return opening + saved().first;
    };
    sale();
    const QStringList asked = fdm.Quorvan.prepared();
    const auto anew = [&] {
        closeForms();
        const Login login = fdm.Quorvan.login();
        fdm.Quorvan.close();
        fdm.Quorvan.open(login);
    };
    anew();
    const int first = sale(), second = (closeForms(), sale());
    anew();
    for (const QString &sql : asked) fdm.Quorvan.prepareAhead(sql);
    EXPECT_LE(sale(), second + 5) << "instead of " << first;
}

TEST_F(FarTill, AsksOnceAboutAllLinesOfAnOrder)
{
    set("FACTURACION", "FACTURAS", "MOSTRAR OBSERVACIONES DEL CLIENTE AL LLAMARLO EN LA FACTURA", "NO");
    Form &f = start();
    int chosen = 0, taken = 0;
    for (int i = 0; i < 2; ++i) {                         // statements are prepared once
        type("900123456");
        chosen = trips([] { press("Return"); });
        taken = trips([&] { ::enter(f, "FACT_PEDIDO", "PB000001"); });
        EXPECT_EQ(grid(f, "CDetalle").data().count(), 3);
        if (i == 0) save();
        execute("update PEDIDOS_DETALLE set PEDE_FACTURAD = 0");
    }
    EXPECT_LE(chosen, 4);
    EXPECT_LE(taken, 12);
    expect("Si cancela ahora perderá los datos no grabados, continuar?", Answer::Yes);
    press("Esc");
}
