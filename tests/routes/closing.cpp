// A delivery run that is back: what its sheet says becomes returns, receipts and invoices.
#include "routes/closing.h"
#include "shell/login.h"
#include "support/chance.h"
#include "support/company.h"
#include "support/keyboard.h"
#include <QDir>
#include <QElapsedTimer>

struct RoadGoods {
    QString nit, article = "000002";
    Amount units = 1, price = 5000, factor = 1;
    bool paid = false;
    QString prefix = "FB", lot = {};
    Amount discount = 0;
};

struct Settling : Company {
    Settling() { emptyBooks(); }
    Rows write(const QString &sql, const Values &values = {}) { return fdm.Quorvan.execute(sql, values); }
    int load(const std::vector<int> &invoices)
    {
        const int sheet = int(write("execute procedure CAMBIE_ID_RUTERO").at(0)[0].integer());
        write("insert into RUTERO (RUTE_ID, PREF_PRE, RUTE_NUMERO, RUTE_FECHA, RUTE_CONFIMADO, RUTE_CERRADO, RUTE_PREFDEV, RUTE_PREFRDC, RUTE_CAJA, "
              "RUTE_BODEGA) values (?, 'TB', '', current_date, 'S', 'N', 'DB', 'JB', 1, '01')", {sheet});
        int line = 0;
        for (const int invoice : invoices)
            write("insert into RUTERO_DETALLE (RUTE_ID, RUTD_ITEM, RUTD_FACTID, RUTD_PREF, RUTD_NUMERO, RUTD_VALOR) "
                  "select ?, ?, FACT_ID, PREF_PRE, FACT_NUMERO, FACT_TOTAL from FACTURAS where FACT_ID = ?", {sheet, ++line, invoice});
        return sheet;
    }
    void sell(int sheet, const RoadGoods &g)
    {
        write("insert into RUTERO_REFACTURA (RUTE_ID, RUTF_ITEM, RUTE_ITEM, RUTF_PREF, RUTF_VEND, RUTF_PTVT, RUTF_NIT, RUTF_SUCURSAL, RUTF_ARTIC, "
              "RUTF_CODBAR, RUTF_DESC, RUTF_CANT, RUTF_FACTOR, RUTF_UNIDAD, RUTF_BODEGA, RUTF_LOTE, RUTF_PRUNIT, RUTF_DTOPORC, RUTF_TOTAL, RUTF_CANCELA) "
              "select ?, (select count(*) + 1 from RUTERO_REFACTURA where RUTE_ID = ?), 1, ?, 1, 1, ?, '01', ARTI_COD, ARTI_COD, ARTI_DES, ?, ?, "
              "ARTI_UNIDAD, '01', ?, ?, ?, ?, ? from ARTICULO where ARTI_COD = ?",
            {sheet, sheet, g.prefix, g.nit, g.units, g.factor, g.lot, g.price, g.discount, Amount(g.units * g.price), g.paid ? "S" : "N", g.article});
    }
    // invoices to load: one for each customer and prefix
    std::vector<int> sold(const std::vector<RoadGoods> &goods)
    {
        const int sheet = load({});
        for (const RoadGoods &g : goods) sell(sheet, g);
        close(sheet);
        std::vector<int> all;
        for (const Row &r : fdm.Quorvan.select("select RUTF_IDFACT from RUTERO_REFACTURA where RUTE_ID = ? group by 1 order by min(RUTF_ITEM)", {sheet}))
            all.push_back(int(r[0].integer()));
        execute("update RUTERO_REFACTURA set RUTF_ANULADO = 'S' where RUTE_ID = ?", {sheet});            // or they have been delivered
        return all;
    }
    // what the clerk accepts: the credit of what came back
    Amount back(int sheet, int line, const Value &goods)
    {
        const Value invoice = value("select RUTD_FACTID from RUTERO_DETALLE where RUTE_ID = ? and RUTD_ITEM = ?", {sheet, line});
        Amount credit;
        for (const Row &r : fdm.Quorvan.select("select * from SHEET_RETURN(?, ?)", {invoice, goods})) {
            write("insert into RUTERO_DEVOLUCION (RUTE_ID, RUTD_ITEM, RTDV_ITEDV, RTDV_ARTIC, RTDV_CANT, RTDV_BODEGA, RTDV_TOTAL, RTDV_MOTIVO) "
                  "values (?, ?, ?, ?, ?, '01', ?, 1)", {sheet, line, r["ITEDV"], r["ARTIC"], r["CANT"], r["TOTAL"]});
            credit = r["CREDIT"].amount();
        }
        write("update RUTERO_DETALLE set RUTD_VRDEV = ? where RUTE_ID = ? and RUTD_ITEM = ?", {credit, sheet, line});
        return credit;
    }
    void pay(int sheet, int line, Amount money, int form = 1, Amount discount = 0, Amount excess = 0, Amount withheld = 0)
    {
        write("update RUTERO_DETALLE set RUTD_VRRECIBO = ?, RUTD_DSCTO = ?, RUTD_EXEDENTE = ?, RUTD_RTFTE = ? where RUTE_ID = ? and RUTD_ITEM = ?",
            {money, discount, excess, withheld, sheet, line});
        if (money != 0)
            write("insert into RUTERO_RECIBO (RUTE_ID, RUTD_ITEM, RTRC_ITERC, RTRC_FORMAP, RTRC_FECHA, RTRC_MONTO) values (?, ?, 1, ?, current_date, ?)",
                {sheet, line, form, money});
    }
    void close(int sheet)
    {
        const auto all = [&](const char *sql) {
            QStringList names;
            for (const Row &r : fdm.Quorvan.select(sql, {sheet})) names << r[0].text();
            return names;
        };
        const SheetClosing closing(all("select distinct RUTE_PREFDEV from RUTERO where RUTE_ID = ?"),
            all("select distinct RUTF_PREF from RUTERO_REFACTURA where RUTE_ID = ?"));
        Transaction save(fdm.Quorvan);
        write("update RUTERO set RUTE_CERRADO = 'S' where RUTE_ID = ?", {sheet});
        closing.make(sheet);
        save.commit();
    }
    Amount owed(const Value &invoice) { return value("select SALDO from SALDO_DOC_CARTERA(31, ?, date '9999-12-31', 0)", {invoice}).amount(); }
};

TEST_F(Settling, EachCustomerIsWhereTheSheetLeftHim)
{
    const QString payer = "900456789", returner = "900234567", debtor = "900567890", absent = "900345678", passerBy = "900123456";
    const auto stock = [this] { return value("select sum(MVAR_CANT) from MOVIMIENTO_ARTICULO where ARTI_COD = '000002' and BODE_COD = '01' and MVAR_ANULADO = 'N'").amount(); };
    const auto loaded = sold({{payer}, {returner, "000002", 1, 60000, 12}, {debtor}, {absent}}), old = sold({{passerBy, "000001"}});
    const Amount before = stock(), collected = owed(old[0]);
    const int sheet = load(loaded);
    set("FACTURACION", "DEVOLUCIONES", "TRAER VENDEDOR DE LA FACTURA EN LUGAR DEL VENDEDOR ASIGNADO AL CLIENTE", "NO");
    write("update CLIENTE_SUCURSALES set VEND_COD = 3 where TERC_NIT = ?", {returner});
    pay(sheet, 1, owed(loaded[0]) - 500 + 200, 1, 500, 200);
    const Amount half = back(sheet, 2, "1=0.5");
    EXPECT_EQ(half * 2, owed(loaded[1]));
    pay(sheet, 2, owed(loaded[1]) - half, 2);
    write("update RUTERO_DETALLE set RUTD_ENTREGADO = 'S' where RUTE_ID = ? and RUTD_ITEM = 3", {sheet});
    sell(sheet, {passerBy, "000002", 6, 5000, 1, true});
    write("insert into RUTERO_OTROS_RECIBOS (RUTE_ID, RTOR_ITERC, RTOR_NUMFAC, RTOR_FACTID, RTOR_FECHA, RTOR_MONTO) "
          "select ?, 1, PREF_PRE || FACT_NUMERO, FACT_ID, current_date, ? from FACTURAS where FACT_ID = ?", {sheet, collected, old[0]});
    close(sheet);

    EXPECT_EQ(stock(), before) << "the half box that came back was sold";
    for (const int paid : {loaded[0], loaded[1], old[0]}) EXPECT_EQ(owed(paid), 0);
    for (const int open : {loaded[2], loaded[3]}) EXPECT_EQ(owed(open), value("select FACT_TOTAL from FACTURAS where FACT_ID = ?", {open}).amount());
    EXPECT_EQ(value("select SALDO from SALDO_CLIENTE(?, current_date + 1, null)", {payer}).amount(), -200) << "what he paid too much is his";
    EXPECT_EQ(value("select list(FOPA_ID || ' ' || RCPA_MONTO, ', ') from RECIBOS_CAJA_PAGO P join (select RUTD_RECID R from RUTERO_DETALLE where RUTE_ID = ?) "
                    "on R = RECA_ID", {sheet}).text(), "1 4700.00, 2 30000.00");
    EXPECT_EQ(value("select RUTF_ABONO from RUTERO_REFACTURA where RUTE_ID = ?", {sheet}).amount(),
        value("select FACT_TOTAL from FACTURAS join RUTERO_REFACTURA on RUTF_IDFACT = FACT_ID where RUTE_ID = ?", {sheet}).amount());
    EXPECT_EQ(value("select VEND_COD from DEVOLUCIONES_VENTAS join RUTERO_DETALLE on RUTD_DEVID = DEVT_ID where RUTE_ID = ?", {sheet}).integer(), 3)
        << "who sells to him by now";
    EXPECT_EQ(value("select list(RUTD_ANULADO, '') from RUTERO_DETALLE where RUTE_ID = ?", {sheet}).text(), "NNNS") << "nobody was at home";
    load({loaded[3]});
    expectSound();
}

// Half of what had earned him 500 for a later purchase, which he has made.
TEST_F(Settling, WhoSpentTheVoucherOfWhatHeGivesBackIsAskedForIt)
{
    const int sale = sold({{"900456789", "000002", 10}})[0], sheet = load({sale});
    execute("insert into BONOS_PAGO (BOPA_FACTURA, BONO_TIPOREF, BOPA_PREF, BOPA_NUMERO, BOPA_FECHA, BOPA_ITEM, BOPA_MONTO, BOPA_IDRDC) "
            "select ?, 31, '0000', '', current_date, 1, 500, max(RECA_ID) from RECIBOS_CAJA", {sale});
    const Amount credit = back(sheet, 1, "1=5");
    EXPECT_EQ(credit, owed(sale) / 2 - 250);
    pay(sheet, 1, owed(sale) - credit);
    close(sheet);
    EXPECT_EQ(owed(sale), 0);
}

TEST_F(Settling, WhatIsSoldOnTheRoadIsAnInvoiceLikeOthers)
{
    execute("update CLIENTES set CLIE_DIAS = 45");
    execute("update or insert into CLIENTE_SUCURSALES (TERC_NIT, CLCU_COD, CLSU_NOMBRE, CLSU_ACTIVO) values ('900123456', '02', 'Local norte', 'S')");
    const int sheet = load({});
    for (const char *prefix : {"FB", "FC"}) sell(sheet, {"900123456", "000002", 6, 5000, 1, false, prefix});
    write("update RUTERO_REFACTURA set RUTF_SUCURSAL = '02' where RUTE_ID = ? and RUTF_PREF = 'FC'", {sheet});
    close(sheet);
    const auto made = [&](const char *prefix) {
        return fdm.Quorvan.row("select FACT_VENCE - FACT_FECHA DAYS, FACT_NOMCLIENTE, PTCL_DB, UNLOADABLE(FACT_ID) WHY from RUTERO_REFACTURA "
            "join FACTURAS on FACT_ID = RUTF_IDFACT left join PUNTOS_CLIENTE on PTCL_TIPODOC = 31 and PTCL_IDDOC = FACT_ID "
            "where RUTE_ID = ? and RUTF_PREF = ?", {sheet, prefix});
    };
    const Row credit = made("FB"), cash = made("FC");
    EXPECT_EQ(credit["DAYS"].integer(), 45);
    EXPECT_EQ(cash["DAYS"].integer(), 0);
    EXPECT_EQ(credit["FACT_NOMCLIENTE"], value("select TERC_NOM from TERCEROS where TERC_NIT = '900123456'"));
    EXPECT_EQ(cash["FACT_NOMCLIENTE"].text(), "Local norte");
    EXPECT_EQ(credit["PTCL_DB"].integer(), 30) << "points";
    EXPECT_TRUE(credit["WHY"].text().startsWith("ya está en el rutero")) << "he has his goods";
}

static QString refused(const std::function<void()> &action)
{
    try { action(); }
    catch (const DatabaseError &e) { return e.message; }
    return "stored";
}

TEST_F(Settling, ARefusalNamesTheInvoice)
{
    const auto loaded = sold({{"900456789"}, {"900234567", "000002", 3}});
    const int sheet = load(loaded);
    pay(sheet, 1, owed(loaded[0]));
    back(sheet, 2, "1=2");
    sell(sheet, {"900123456"});
    set("FACTURACION", "DEVOLUCIONES", "SUGERIR HACER BONO DE PAGO PARA DEVOLUCIONES CANCELADAS", "PREGUNTAR");
    const QString today = Value(QDate::currentDate()).text(), resale = "Reventa a 900123456: ";
    const QString first = "Factura " + value("select PREF_PRE || FACT_NUMERO from FACTURAS where FACT_ID = ?", {loaded[0]}).text() + ": ",
                  second = "Factura " + value("select PREF_PRE || FACT_NUMERO from FACTURAS where FACT_ID = ?", {loaded[1]}).text() + ": ";
    for (const auto &[change, why] : std::initializer_list<std::pair<const char *, QString>>{
             {"update RUTERO set RUTE_PREFRDC = null", first + "falta el prefijo de los recibos."},
             {"update RUTERO set RUTE_PREFDEV = null", second + "falta el prefijo de las devoluciones."},
             {"update SUCURSALES set SUCU_CIERREADM = current_date", resale + "la sucursal esta bloqueada a: " + today},
             {"update AUTORIZACIONES set AUTO_VENCE = current_date - 1", resale + "el prefijo FB no tiene una autorización vigente."},
             {"update AUTORIZACIONES set AUTO_ITEMS = 0", resale + "no caben tantos items en una factura FB."},
             {"update PUNTO_VENTA set PTVT_FECCIE = current_date", resale + "el punto de venta 1 esta cerrado a la fecha " + today},
             {"execute block as begin update RUTERO_REFACTURA set RUTF_ANULADO = 'S'; update PUNTO_VENTA set PTVT_FECCIE = current_date; end",
                 second + "el punto de venta 1 esta cerrado a la fecha " + today},
             {"update RUTERO_RECIBO set RTRC_FORMAP = 6", first + "no se encontró un bono disponible por valor de 5000.00"},
             {"update RUTERO set RUTE_CAJA = null", first + "falta la caja para los recibos."},
             {"delete from INTERFAZ_CAJA", first + "no se ha definido interfaz para los recibos JB."},
             {"update RUTERO_RECIBO set RTRC_MONTO = 1", first + "las formas de pago no suman lo recibido."},
             {"update RUTERO_DETALLE set RUTD_DSCTO = 1 where RUTD_VRRECIBO > 0", first + "se recibió más de lo que debe. Saldo: 5000.00"},
             {"update RUTERO_DEVOLUCION set RTDV_CANT = 4", second + "del artículo 000002 se devuelve más de lo que queda por devolver (3.00)."}}) {
        Transaction trial(fdm.Quorvan);
        write(change);
        EXPECT_EQ(refused([&] { close(sheet); }), why);
    }
    EXPECT_EQ(value("select RUTE_CERRADO from RUTERO where RUTE_ID = ?", {sheet}), "N");
    close(sheet);
    expectSound();
}

TEST_F(Settling, ASheetHoldsItsInvoicesAndIsKeptByItsDocuments)
{
    const auto loaded = sold({{"900456789"}, {"900234567"}});
    const int sheet = load(loaded);
    const auto named = [this](const char *of, int id) { return value(of, {id}).text(); };
    const QString truck = named("select PREF_PRE || RUTE_NUMERO from RUTERO where RUTE_ID = ?", sheet),
                  invoice = named("select PREF_PRE || FACT_NUMERO from FACTURAS where FACT_ID = ?", loaded[0]);
    const auto state = [&] { return value("select SHEET_STATE(?) from RDB$DATABASE", {sheet}).text(); };
    const auto take = [&](const QString &seen) { return refused([&] { write("execute procedure TAKE_SHEET(?, ?)", {sheet, seen}); }); };
    const auto annul = [&](const char *what, int id) { return refused([&] { write(what, {id}); }); };
    const char *const annulInvoice = "update FACTURAS set FACT_ANULADO = 'S' where FACT_ID = ?", *const annulSheet = "update RUTERO set RUTE_ANULADO = 'S' where RUTE_ID = ?";
    EXPECT_EQ(refused([&] { load({loaded[0]}); }), "La factura " + invoice + " ya está en el rutero " + truck + ".");
    EXPECT_EQ(annul(annulInvoice, loaded[0]), "No se puede anular la factura ya que fue utilizada en: Rutero " + truck);

    const QString seen = state();
    EXPECT_EQ(take(seen), "stored");
    pay(sheet, 1, owed(loaded[0]) + 100, 1, 0, 100);
    EXPECT_EQ(take(seen), "Otro usuario cambió el rutero " + truck + " mientras tanto. Ábralo de nuevo.");
    close(sheet);
    EXPECT_EQ(take(state()), "El rutero " + truck + " ya fue legalizado y cerrado.");

    const Row receipt = fdm.Quorvan.row("select RECA_ID, PREF_PRE || RECA_NUMERO from RECIBOS_CAJA join RUTERO_DETALLE on RUTD_RECID = RECA_ID where RUTE_ID = ?", {sheet});
    EXPECT_EQ(annul(annulSheet, sheet), "No se puede anular el rutero ya que fue utilizado en: Recibo " + receipt[1].text());
    write("update RECIBOS_CAJA set RECA_ANULADO = 'S' where RECA_ID = ?", {receipt[0]});
    EXPECT_EQ(annul(annulInvoice, loaded[0]), "stored");
    EXPECT_EQ(annul(annulSheet, sheet), "stored");
    load({loaded[1]});
    expectSound();
}

TEST_F(Settling, WhatItMovedIsCopiedToTheCompanyThatKeepsTheStock)
{
    QDir().rename(companyRoot() + "/datos/001", root + "/datos/002");
    Connection stock{Login{root + "/datos/002/quorvan.fdb"}};
    set("INVENTARIO", "EXISTENCIAS", "REPLICAR MOVIMIENTOS DE INVENTARIO EN COMPAÑIA DE EXISTENCIAS", "SI");
    set("INVENTARIO", "EXISTENCIAS", "CODIGO COMPAÑIA CONSULTA EXISTENCIAS", "002");
    set("FACTURACION", "DOCUMENTOS", "REPLICAR DOCUMENTOS DE VENTA COMO MOVIMIENTO DE INVENTARIO", "FACTURA");
    const auto there = [&] { return stock.value("select sum(MVAR_CANT) from MOVIMIENTO_ARTICULO where ARTI_COD = '000002'").amount(); };
    const Amount before = there();
    const int sheet = load(sold({{"900456789", "000002", 5}}));
    settle();
    EXPECT_EQ(there(), before - 5);
    back(sheet, 1, "1=2");
    close(sheet);
    settle();
    EXPECT_EQ(there(), before - 3);
}

TEST(RoadTill, DISABLED_One)                               // what each of the programs below runs
{
    const QStringList task = qEnvironmentVariable("TILL").split(' ');
    showDesk();
    fdm.start();
    ASSERT_TRUE(logIn({.user = task[0], .company = "001", .root = task[1]}));
    open("Tffactventa");
    for (int n = 0; n < 4 && !testing::Test::HasFailure(); ++n) {
        type(task[0] == "CAJERO" ? "222222222222" : "900456789"); press("Return");
        if (task[0] == "CAJERO") { type("Ana"); press("Return"); }
        line("000002", "1");
        line("000029", "1");
        saveUnprinted("Tfimprfactura");
    }
    closeForms();
    logOut();
}

TEST_F(Settling, TillsSellOnWithTheSamePrefixesMeanwhile)
{
    std::vector<RoadGoods> goods;
    for (const Row &r : fdm.Quorvan.select("select first 20 TERC_NIT from CLIENTES where CLIE_ESTADO = 'A' order by 1"))
        for (const auto &[article, lot] : {std::pair{"000002", ""}, {"000029", "A-1001"}}) goods.push_back({r[0].text(), article, 3, 4000, 1, false, "FB", lot});
    const auto loaded = sold(goods);
    const int sheet = load(loaded);
    write("update RUTERO set RUTE_PREFRDC = 'JC' where RUTE_ID = ?", {sheet});
    for (int line = 1; line <= int(loaded.size()); ++line) {
        const Amount credit = back(sheet, line, "1=1;2=1");
        pay(sheet, line, owed(loaded[size_t(line - 1)]) - credit, line % 2 ? 1 : 3);
    }
    for (const char *prefix : {"FB", "FC"}) sell(sheet, {"900234567", "000029", 1, 5000, 1, true, prefix, "A-1002"});
    std::vector<std::unique_ptr<QProcess>> tills;
    for (const char *user : {"CAJERO", "VENDEDOR1", "CAJERO", "VENDEDOR1"}) tills.push_back(another("RoadTill.DISABLED_One", QString(user) + " " + root));
    const qint64 before = value("select count(*) from FACTURAS").integer();
    while (value("select count(*) from FACTURAS").integer() < before + 3) ASSERT_FALSE(tills[0]->waitForFinished(10));
    close(sheet);
    finish(tills);
    EXPECT_EQ(value("select count(*) from FACTURAS").integer(), before + 4 * 4 + 2);
    for (const char *prefix : {"FB", "FC"})
        EXPECT_EQ(value("select max(cast(FACT_NUMERO as integer)) - count(*) from FACTURAS where PREF_PRE = ?", {prefix}).integer(), 0) << "none skipped";
    for (const int invoice : loaded) EXPECT_EQ(owed(invoice), 0);
    expectSound();
}

// Such a till waits for the number of its receipt, which the sheet holds.
TEST_F(Settling, ATillThatSellsTheSameGoodsDoesNotHoldItUp)
{
    set("INVENTARIO", "EXISTENCIAS", "ACCION A TOMAR SI LA EXISTENCIA ES INSUFICIENTE", "PROHIBIR");
    const int invoice = sold({{"900234567", "000002", 3}}).at(0), sheet = load({invoice});
    pay(sheet, 1, owed(invoice) - back(sheet, 1, "1=1"));
    Connection till{Login{root + "/datos/001/quorvan.fdb"}};
    Transaction sale(till);
    till.execute("select ARTICLE from LACKING_ARTICLE(31, ?, 'N')", {invoice});
    QElapsedTimer time;
    time.start();
    close(sheet);
    EXPECT_LT(time.elapsed(), (Connection::patience - 2) * 1000);
    EXPECT_EQ(owed(invoice), 0);
}

TEST_F(Settling, WhoGaveBackWhatTheSheetSaysAndPaidWhatItAsksOwesNothing)
{
    Chance chance;
    const int rounds = from("ROUNDS", 2);                 // ROUNDS=30 tries more
    const QStringList plain{"000001", "000002", "000005", "000012", "000040", "000101", "000169", "000246"}, kits{"000387", "000388", "000389"};
    QStringList customers;
    for (const Row &r : fdm.Quorvan.select("select first 40 TERC_NIT from CLIENTES where CLIE_ESTADO = 'A' order by CLIE_RTEFTE desc, TERC_NIT"))
        customers << r[0].text();
    std::vector<int> open;
    for (int round = 0; round < rounds; ++round) {
        const QStringList yesNo{"SI", "NO"};
        for (const auto &[category, property, values] : std::initializer_list<std::tuple<const char *, const char *, QStringList>>{
                 {"DOCUMENTOS", "FACTURAR ENSAMBLES DISCRIMINANDO TARIFAS DE IVA DE LOS COMPONENTES", yesNo},
                 {"DOCUMENTOS", "REDONDEO AL MULTIPLO DE DIEZ EN TOTALES", {"0", "0", "-2", "1", "2"}},
                 {"DOCUMENTOS", "REDONDEAR SUBTOTAL E IVA POR ITEM", yesNo},
                 {"DOCUMENTOS", "CALCULAR RETENCIONES POR ARTICULO", yesNo},
                 {"DOCUMENTOS", "CALCULAR IVA SOBRE EL SUBTOTAL DEL DOCUMENTO O COMO SUMA DEL IMPUESTO POR ITEM", {"SUBTOTAL", "ITEM", "ITEM"}},
                 {"ARTICULOS", "IMPOCONSUMO INCLUIDO EN EL PRECIO BASE DE VENTA ANTES DE IVA", yesNo},
                 {"ARTICULOS", "RESPONSABLE DEL IMPUESTO NACIONAL AL CONSUMO", yesNo},
                 {"FACTURAS", "DESCONTAR IVA DE PRODUCTOS DECRETO 2799", yesNo},
                 {"FACTURAS", "DESCUENTO PIE FACTURA IGUAL A SUMA DE DESCUENTOS POR ITEM", {"SI", "NO", "NO"}}})
            set("FACTURACION", category, property, chance.one(values));
        std::vector<RoadGoods> goods;
        for (int i = 0; i < 10; ++i) {
            const QString nit = chance.one(customers), prefix = chance.one({"FB", "FB", "FC", "FM"});
            for (int lines = 1 + chance.any(5); lines--;) {
                const bool lot = chance.often(15), kit = chance.often(15), box = !lot && chance.often(30);
                const Amount cents = chance.often(30) ? Amount::scaled(chance.any(100), 2) : Amount();
                goods.push_back({nit, lot ? "000029" : chance.one(kit ? kits : plain), 1 + chance.any(kit || lot ? 3 : 12),
                    (500 + chance.any(30000) + cents) * (box ? 12 : 1), box ? 12 : 1, false, prefix, lot ? chance.one({"A-1001", "A-1002"}) : "",
                    chance.often(20) ? chance.any(15) : 0});
            }
        }
        for (const int r : sold(goods)) {
            open.push_back(r);
            if (!chance.often(40)) continue;
            execute("update FACTURAS set FACT_DTOPOR = ?, FACT_ADICIONAL = ? where FACT_ID = ?", {1 + chance.any(12), chance.often(20) ? 5000 : 0, r});
            for (const char *again : {"execute procedure ACTUALICE_TOTAL_DOCVENTA(31, ?)", "execute procedure WITHHOLD_FROM_SALE(?)",
                     "execute procedure POST_DOCUMENT('FACTURA', ?, CHOSEN_INTERFACE(31, (select PREF_PRE from FACTURAS where FACT_ID = ?)), current_date, 'S')"})
                execute(again, Values(size_t(QByteArray(again).count('?')), r));
        }

        const int sheet = load(open);
        std::vector<int> left;
        std::vector<std::pair<int, Amount>> rest;
        std::map<int, Amount> credits;
        for (int line = 1; line <= int(open.size()); ++line) {
            const int invoice = open[size_t(line - 1)];
            Amount owes = owed(invoice);
            if (chance.often(60)) {
                QStringList goods;
                if (!chance.often(20))
                    for (const Row &r : fdm.Quorvan.select("select ITEDV, CANT, FACTOR from SHEET_RETURN(?, null)", {invoice}))
                        if (chance.often(50)) {
                            const int units = int((r["CANT"].amount() * r["FACTOR"].amount()).rounded(0).whole());
                            const Amount part = Amount(1 + chance.any(units)) / r["FACTOR"].amount();
                            goods << r[0].text() + "=" + std::min(part, r["CANT"].amount()).text();
                        }
                owes -= credits[line] = back(sheet, line, goods.isEmpty() ? Value() : Value(goods.join(';')));
            }
            if (chance.often(40) && owes > 1000) {          // he owes: next time
                left.push_back(invoice);
                rest.emplace_back(invoice, owes);
                continue;
            }
            rest.emplace_back(invoice, 0);
            const Amount discount = chance.often(20) && owes > 500 ? 500 : 0, withheld = chance.often(20) && owes > 2000 ? 1234 : 0,
                         excess = chance.often(15) && owes > 0 ? 700 : 0;
            if (owes > 0) pay(sheet, line, owes - discount - withheld + excess, chance.one({"1", "1", "2", "5"}).toInt(), discount, excess, withheld);
        }
        close(sheet);
        for (const auto &[invoice, owes] : rest) EXPECT_EQ(owed(invoice), owes) << "factura " << invoice;
        for (const auto &[line, credit] : credits)
            EXPECT_EQ(value("select RUTD_VRDEV from RUTERO_DETALLE where RUTE_ID = ? and RUTD_ITEM = ?", {sheet, line}).amount(), credit) << "línea " << line;
        execute("update RUTERO_DETALLE set RUTD_ANULADO = 'S' where RUTE_ID = ?", {sheet});
        open = left;
        if (HasFailure()) break;
    }
    expectSound();
}
