// What customers get for buying.
#include "sales.h"

struct Promotions : Sales {
    void buy(int id, const char *family, const QString &net)
    {
        store(31, id, {{"A", 1}, {"S", 2}});
        db.execute(
            "update FACTURAS_DETALLE set FADE_TOTAL = ? + 19, FADE_IVAMONTO = 19 where FACT_ID = ? and ARTI_COD = 'A'",
            {Amount::parse(net), id});
        db.execute("update ARTICULO set FAIN_COD = ? where ARTI_COD = 'A'", {family});
    }
};

TEST_F(Promotions, VouchersComeFromArticlesAndFromDiscountSchemes)
{
    db.execute(
        "update CONFIGURACION set CONF_VALOR = 'SI' where CONF_PROPIEDAD starting 'PERMITIR GENERAR BONOS DE PAGO'");
    db.execute("update ARTICULO set ARTI_VALORBONO = 5000 where ARTI_COD = 'S'");
    db.execute(
        "insert into DESCUENTOS_PRECIOS (DCTP_ID, DCTP_PORC, DCTP_BASEMIN, DCTP_FAMI, DCTP_DIASEM, DCTP_BONOPAGO) values (90, 10, 1000, '05', 0, 'S')");
    db.execute("insert into DESCUENTOS_PRECIOS (DCTP_ID, DCTP_PORC, DCTP_BASEMIN, DCTP_DIASEM, DCTP_BONOPAGO) values (91, 10, 1000, 0, 'S')");
    const struct { const char *family, *net, *vouchers; } cases[] = {
        {"05", "1000", "2:10000.00,1:100.00,1:100.00"}, {"05", "999", "2:10000.00"}, {"03", "2000", "2:10000.00,1:200.00"},
    };
    int id = 9001;
    for (auto &c : cases) {
        buy(++id, c.family, c.net);
        for (int twice : {1, 2}) { Q_UNUSED(twice); db.execute("execute procedure ASIGNE_BONO(?)", {id}); }
        EXPECT_EQ(text("select list(BOPA_ITEM || ':' || BOPA_MONTO) from BONOS_PAGO where BOPA_FACTURA = ?", {id}),
            c.vouchers)
            << c.net;
    }
}

TEST_F(Promotions, BallotsForEachLeastPurchase)
{
    for (const char *raffle :
        {"1, 'R', current_date, current_date, 1000, '05', 'N'", "2, 'U', current_date, current_date, 1000, '', 'S'"})
        db.execute(QString(
            "insert into SORTEOS_CONFIGURACION (SORC_ID, SORC_PREF, SORC_FECINI, SORC_FECFIN, SORC_TOTMIN, SORC_FAIN, SORC_UNASOLA) "
            "values (%1)")
                       .arg(raffle));
    const struct { const char *family, *net, *ballots; } cases[] = {
        {"05", "2999", "R000001,R000002,U000001"}, {"03", "2999", "U000002"}, {"05", "999", ""},
    };
    int id = 9001;
    for (auto &c : cases) {
        buy(++id, c.family, c.net);
        for (int twice : {1, 2}) { Q_UNUSED(twice); db.execute("execute procedure ASIGNE_BOLETAS(?)", {id}); }
        EXPECT_EQ(text("select list(SORT_PREF || SORT_NUMERO) from SORTEO_FACTURA where FACT_ID = ?", {id}), c.ballots);
    }
}

TEST_F(Promotions, GiftsFollowTheDiscountAndGoWithTheInvoice)
{
    db.execute(
        "update CONFIGURACION set CONF_VALOR = 'SI' where CONF_PROPIEDAD starting 'PERMITIR GENERAR BONOS DE PAGO'");
    db.execute("update ARTICULO set ARTI_VALORBONO = 100 where ARTI_COD = 'B'");
    db.execute(
        "insert into DESCUENTOS_PRECIOS (DCTP_ID, DCTP_PORC, DCTP_BASEMIN, DCTP_DIASEM, DCTP_BONOPAGO) values (90, 10, 1000, 0, 'S')");
    db.execute("insert into SORTEOS_CONFIGURACION (SORC_ID, SORC_PREF, SORC_FECINI, SORC_FECFIN, SORC_TOTMIN, SORC_UNASOLA) "
               "values (1, 'R', current_date, current_date, 1000, 'N')");
    store(31, 9002, {{"B", 1, 12}}, "FACT_TOTAL = 1500, FACT_DTOMONTO = 500");
    db.execute("update FACTURAS_DETALLE set FADE_TOTAL = 2000 where FACT_ID = 9002");
    for (const char *gift : {"ASIGNE_BONO", "ASIGNE_BOLETAS"})
        db.execute(QString("execute procedure %1(9002)").arg(gift));
    EXPECT_EQ(text("select list(ITEM || ':' || MONTO) from VOUCHERS where NUMERO = 'FB' || (select FACT_NUMERO from FACTURAS where FACT_ID = 9002)"),
        "1:1200.00,1-1:150.00") << "a box of twelve, and a tenth of what was paid";
    const char *ballots = "select count(*) from SORTEO_FACTURA where FACT_ID = 9002",
               *vouchers = "select count(*) from BONOS_PAGO where BOPA_FACTURA = 9002";
    EXPECT_EQ(text(ballots), "1");
    annul(31, 9002);
    EXPECT_EQ(text(ballots) + text(vouchers), "00");
}

TEST_F(Promotions, BallotsComeBackWithTheGoodsAndNobodyElseGetsTheirNumbers)
{
    db.execute("insert into SORTEOS_CONFIGURACION (SORC_ID, SORC_PREF, SORC_FECINI, SORC_FECFIN, SORC_TOTMIN, SORC_UNASOLA) "
               "values (1, 'R', current_date, current_date, 1000, 'N')");
    const auto sell = [&](int id, int quantity) {
        store(31, id, {{"A", quantity}});
        db.execute("update FACTURAS_DETALLE set FADE_TOTAL = 1000 * FADE_CANT, FADE_IVAMONTO = 0 where FACT_ID = ?", {id});
        db.execute("execute procedure ASIGNE_BOLETAS(?)", {id});
    };
    const auto ballots = [&](int id) {
        return text("select min(SORT_NUMERO) || '-' || max(SORT_NUMERO) || ' ' || count(*) from SORTEO_FACTURA where FACT_ID = ?", {id});
    };
    sell(9002, 3);
    store(33, 9003, {{"A", 2}}, "DEVT_FACTID = 9002");
    EXPECT_EQ(ballots(9002), "000001-000001 1");
    sell(9004, 1);
    EXPECT_EQ(ballots(9004), "000004-000004 1");
    annul(33, 9003);
    EXPECT_EQ(ballots(9002), "000001-000003 3") << "those that he still has on paper";
    annul(31, 9004);
    sell(9005, 1);
    EXPECT_EQ(ballots(9005), "000005-000005 1");
}

// A tenth of what was bought of one family, beside a gift card. A kit that is sold by its VAT rates is one thing, whose value stands in
// other lines.
TEST_F(Promotions, AVoucherGoesWithTheGoodsThatGaveIt)
{
    db.execute("update CONFIGURACION set CONF_VALOR = 'SI' where CONF_PROPIEDAD starting 'PERMITIR GENERAR BONOS DE PAGO'");
    db.execute("update ARTICULO set ARTI_VALORBONO = 5000 where ARTI_COD = 'S'");
    db.execute("update ARTICULO set FAIN_COD = '05' where ARTI_COD in ('A', 'K')");
    db.execute("insert into DESCUENTOS_PRECIOS (DCTP_ID, DCTP_PORC, DCTP_FAMI, DCTP_DIASEM, DCTP_BONOPAGO) values (90, 10, '05', 0, 'S')");
    const struct { const char *back; int quantity; const char *vouchers; } cases[] = {
        {"A", 2, "1:5000.00,2:800.00"}, {"B", 4, "1:5000.00,2:1000.00"}, {"K", 1, "1:5000.00,2:600.00"}, {"S", 1, "1:0.00,2:1000.00"}};
    int id = 9002;
    for (auto &c : cases) {
        SCOPED_TRACE(c.back);
        const int sold = ++id;
        store(31, sold, {{"S", 1}, {"A", 6}, {"B", 4}, {"K", 1}, {".t2", 1}, {".t3", 1}});
        db.execute("update FACTURAS_DETALLE set FADE_IVAMONTO = 0, FADE_TOTAL = decode(FADE_ITEM, 4, 0, 5, 3000, 6, 1000, 1000 * FADE_CANT), "
                   "FADE_REFERENCIA = decode(FADE_ITEM, 4, '.t', 5, '.t4', 6, '.t4') where FACT_ID = ?", {sold});
        db.execute("execute procedure ASIGNE_BONO(?)", {sold});
        store(33, ++id, {{c.back, c.quantity}}, QString("DEVT_FACTID = %1").arg(sold));
        EXPECT_EQ(text("select list(BOPA_ITEM || ':' || BOPA_MONTO) from BONOS_PAGO where BOPA_FACTURA = ? and BONO_TIPOREF = 31", {sold}), c.vouchers);
    }
}
