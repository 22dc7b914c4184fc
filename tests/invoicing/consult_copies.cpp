// Sales documents arrive in the company that keeps the stock, and invoices in other companies: once, whole, or not at all.
#include "sales/copies.h"
#include "services/dmfact.h"
#include "support/chance.h"
#include "support/company.h"
#include "support/keyboard.h"
#include <QDir>

struct Copies : Company {
    Copies()
    {
        QDir().rename(companyRoot() + "/datos/001", root + "/datos/002");
        other.open({.path = root + "/datos/002/quorvan.fdb"});
        set("INVENTARIO", "EXISTENCIAS", "REPLICAR MOVIMIENTOS DE INVENTARIO EN COMPAÑIA DE EXISTENCIAS", "SI");
        stockIn("002");
    }
    void stockIn(const QString &company)
    {
        set("INVENTARIO", "EXISTENCIAS", "CODIGO COMPAÑIA CONSULTA EXISTENCIAS", company);
    }
    QString journal()
    {
        return value(
            "select list(trim(RPAE_TIPO) || RPAE_CIA || ARTI_COD, ' ') from (select * from REPLICA_ARTICULO_ESTADO order by RPAE_ID)")
            .text();
    }
    QString away(const char *company) const
    {
        return "No se pudo entablar la conexión con " + root + "/datos/" + company + "/quorvan.fdb";
    }

    Connection other;
    const int invoice = int(
        value("select first 1 FACT_ID from FACTURAS where PREF_PRE = 'FB' order by FACT_ID desc").integer());
    const QString number = fdm.num_documento(31, QString::number(invoice));
};

TEST_F(Copies, WhatASaleMovedLeavesTheStockCompanyOnce)
{
    stockIn("003");
    for (int twice = 0; twice < 2; ++twice) {
        expect(away("003"));
        copyStock(31, invoice); settle();
    }
    EXPECT_EQ(journal(), "FINV" + number) << "one row for each document that waits";
    execute("delete from REPLICA_ARTICULO_ESTADO");

    stockIn("002");
    const auto stock = [&] {
        return other.value("select sum(MVAR_CANT) from MOVIMIENTO_ARTICULO where MVAR_ANULADO = 'N'").amount();
    };
    const Amount before = stock(),
                 sold = value("select sum(FADE_CANT * FADE_FACTOR) from FACTURAS_DETALLE where FACT_ID = ?", {invoice})
                            .amount();
    copyStock(31, invoice); settle();
    copyStock(31, invoice); settle();
    EXPECT_EQ(stock(), before - sold);
    EXPECT_EQ(other.value("select SALI_CONC from SALIDAS where SALI_REFER = ?", {number}).text(),
        ("FV No." + number + "-" + value("select FACT_NOMCLIENTE from FACTURAS where FACT_ID = ?", {invoice}).text())
            .left(60));

    stockIn("003");
    expect("La anulación de " + number + " no llegó a la otra compañía: " + away("003"));        // told each time
    annulStockCopy(31, invoice); settle();
    EXPECT_EQ(stock(), before - sold);
    EXPECT_EQ(journal(), "fINV" + number) << "still to be annulled there";
    stockIn("002");
    annulStockCopy(31, invoice); settle();
    EXPECT_EQ(stock(), before);

    execute("delete from REPLICA_ARTICULO_ESTADO");
    execute("insert into REPLICA_ARTICULO_ESTADO (RPAE_ID, RPAE_TIPO, RPAE_CIA, ARTI_COD) values (9000, 'F', 'INV', ?)",
        {number});
    annulStockCopy(31, invoice); settle();
    EXPECT_EQ(journal(), "") << "what was annulled is not sent any more";
}

TEST_F(Copies, OfCompaniesThatShareTheirStockAreToldApart)
{
    const auto exits = [&] {
        return other.value("select list(SALI_CIAREF || SALI_ANULADO, ' ') from (select * from SALIDAS where SALI_REFER = ? "
                           "order by SALI_CIAREF)", {number}).text();
    };
    copyStock(31, invoice); settle();
    fdm.cod_compania = "007";                              // it has an invoice of the same key and number
    annulStockCopy(31, invoice); settle();
    EXPECT_EQ(exits(), "001N");
    copyStock(31, invoice); settle();
    annulStockCopy(31, invoice); settle();
    EXPECT_EQ(exits(), "001N 007S");
    other.execute("update SALIDAS set SALI_CIAREF = null, SALI_ANULADO = 'N' where SALI_CIAREF = '007'");
    annulStockCopy(31, invoice); settle();
    EXPECT_EQ(other.value("select SALI_ANULADO from SALIDAS where SALI_CIAREF is null and SALI_REFER = ?", {number}).text(),
        "S") << "from before they said whose they are";
}

TEST_F(Copies, DeliveryNotesAndReturnsGoThereToo)
{
    const Amount entered = other.value("select sum(ENDE_CANT) from ENTRADAS_DETALLE").amount();
    copyStock(32, 1); settle();
    EXPECT_EQ(other.value("select SALI_CONC || SALI_REFER from SALIDAS where SALI_TIPOREF = 32").text().left(14),
        "RV No." + fdm.num_documento(32, "1"));
    execute(
        "insert into DEVOLUCIONES_VENTAS (DEVT_ID, PREF_PRE, DEVT_NUMERO, TIDO_COD, DEVT_FECHA, TERC_NIT, DEVT_IVAINC, PTVT_ID, VEND_COD, BODE_COD) "
        "select 9001, min(PREF_PRE), '', 33, current_date, '900123456', 'N', 1, 1, '01' from PREFIJOS where TIDO_COD = 33");
    execute(
        "insert into DEVOLUCIONES_VENTAS_DETALLE (DEVT_ID, DVDE_ITEM, ARTI_COD, BODE_COD, DVDE_CANT, DVDE_UNIDAD, DVDE_FACTOR) values (9001, 1, '000033', '01', 7, 'UNIDAD', 1)");
    copyStock(33, 9001); settle();
    EXPECT_EQ(other.value("select sum(ENDE_CANT) from ENTRADAS_DETALLE").amount(), entered + 7);
    EXPECT_EQ(journal(), "");
}

TEST_F(Copies, AnInvoiceIsCopiedUnderThePrefixItHasThere)
{
    const QString at = value("select PTVT_ID from FACTURAS where FACT_ID = ?", {invoice}).text();
    execute(
        "insert into REPLICA_VENTAS (RPVE_COD, RPVE_PREF, RPVE_PTVT, RPVE_SERVIDOR, RPVE_PREFDES, RPVE_PTVTDES) values ('003', 'FB', ?, ?, 'FX', 2)",
        {at, root});
    execute(
        "insert into REPLICA_VENTAS (RPVE_COD, RPVE_PREF, RPVE_PTVT, RPVE_SERVIDOR, RPVE_PREFDES, RPVE_PTVTDES) values ('002', 'FB', ?, ?, 'FX', 2)",
        {at, root});
    execute("update FACTURAS set FACT_CONSOLIDA = 1 where FACT_ID = ?", {invoice});
    stockIn("");
    other.execute("update PUNTO_VENTA set PTVT_FECCIE = current_date");                // it closes its own sales
    showDesk();
    fdmfact.factura_consultar = QString::number(invoice);
    Form &f = open("Tfconsfactventa");
    for (int twice = 0; twice < 2; ++twice) {
        expect(away("003"));
        for (QPushButton *b : f.findChildren<QPushButton *>()) if (b->text() == "Replicar Fac.") b->click();
        settle();
    }
    press("Esc");
    const char *const all =
        "select count(distinct F.FACT_ID) || ' ' || count(*) || ' ' || sum(FADE_TOTAL) || ' ' || max(FACT_TOTAL) || max(FACT_NUMERO) "
        "from FACTURAS F join FACTURAS_DETALLE D on D.FACT_ID = F.FACT_ID where PREF_PRE = ? and FACT_NUMERO = ?";
    EXPECT_EQ(other.value(all, {"FX", number.mid(2)}).text(), value(all, {"FB", number.mid(2)}).text());
    EXPECT_EQ(other.value("select PTVT_ID || FACT_CONSOLIDA from FACTURAS where PREF_PRE = 'FX'").text(), "20");
    EXPECT_EQ(journal(), "F003" + number);

    execute("delete from REPLICA_VENTAS where RPVE_COD = '003'");
    other.execute("update FACTURAS set FACT_TOTAL = 1 where PREF_PRE = 'FX'");
    const QString refusal = "La compañía 002 tiene otra factura FX" + number.mid(2) + ".";
    expect("Se presento el siguiente error: " + refusal);
    copyInvoice(invoice); settle();
    EXPECT_EQ(journal(), "F003" + number + " F002" + number);
    EXPECT_EQ(value("select RPAE_MOTIVO from REPLICA_ARTICULO_ESTADO where RPAE_CIA = '002'").text(), refusal);
}

// ---- sales

struct SoldWithCopies : Copies {
    SoldWithCopies()
    {
        showDesk();
        execute("insert into REPLICA_VENTAS (RPVE_COD, RPVE_PREF, RPVE_PTVT, RPVE_SERVIDOR, RPVE_PREFDES, RPVE_PTVTDES) "
                "select distinct '002', PREF_PRE, PTVT_ID, cast(? as varchar(60)), 'FX', 1 from FACTURAS where FACT_ID > 0", {root});
    }
    static void sell(const char *article = "000002", const char *service = nullptr, const char *customer = "900234567")
    {
        ::enter(open("Tffactventa"), "TERC_NIT", customer);
        line(article, "2");
        if (service) line(service, "1");
        saveUnprinted("Tfimprfactura");
    }
    Amount rice()
    {
        return other.value("select sum(MVAR_CANT) from MOVIMIENTO_ARTICULO where ARTI_COD = '000002' and MVAR_ANULADO = 'N'").amount();
    }
};

TEST_F(SoldWithCopies, MoveTheirGoodsOnceAndGiveThemBackWhenAnnulled)
{
    const Amount before = rice();
    sell();
    closeForms();
    EXPECT_EQ(rice(), before - 2);
    EXPECT_EQ(other.value("select count(*) from FACTURAS where PREF_PRE = 'FX'"), 1);
    EXPECT_EQ(journal(), "");
    ::expectSound(other);
    annulStockCopy(31, int(value("select max(FACT_ID) from FACTURAS").integer())); settle();
    EXPECT_EQ(rice(), before);
    EXPECT_EQ(other.value("select FACT_ANULADO from FACTURAS where PREF_PRE = 'FX'"), "N") << "it stays valid there";
}

TEST_F(SoldWithCopies, ArriveSoundWhenTheyWereAnnulledOrCameBackBefore)
{
    stockIn("");
    execute("update FACTURAS set FACT_ANULADO = 'S' where FACT_ID = ?", {invoice});
    for (const char *since : {"FACT_ANULADO = 'S'", "exists(select * from FACTURAS_DETALLE D where D.FACT_ID = F.FACT_ID and FADE_DEVUELTO > 0)"})
        copyInvoice(int(value(QString("select max(FACT_ID) from FACTURAS F where FACT_ID > 0 and ") + since).integer()));
    settle();
    EXPECT_EQ(other.value("select list(FACT_ANULADO) from (select FACT_ANULADO from FACTURAS where PREF_PRE = 'FX' order by 1)"), "N,S");
    ::expectSound(other);
}

TEST_F(SoldWithCopies, LeaveTheOwnCompanyOnceWhereItIsNamed)
{
    execute("update BODEGA set BODE_REPLICA = '001'");
    execute("update REPLICA_VENTAS set RPVE_COD = '001'");
    const auto here = [&] {
        return value("select sum(MVAR_CANT) from MOVIMIENTO_ARTICULO where ARTI_COD = '000002' and MVAR_ANULADO = 'N'").amount();
    };
    const Amount before = here();
    sell(); closeForms();
    EXPECT_EQ(here(), before - 2);
    EXPECT_EQ(value("select count(*) from FACTURAS where PREF_PRE = 'FX'"), 0);
    EXPECT_EQ(journal(), "");
}

// The other company's invoices move goods.
TEST_F(SoldWithCopies, LeaveAsTheyLeftHereAlsoWhereOnlyNotesAreCopiedAsExits)
{
    set("FACTURACION", "DOCUMENTOS", "REPLICAR DOCUMENTOS DE VENTA COMO MOVIMIENTO DE INVENTARIO", "REMISION");
    const Amount before = rice();
    const auto last = [&] { return value("select max(FACT_ID) from FACTURAS").text(); };
    sell(); closeForms();
    EXPECT_EQ(rice(), before - 2);
    execute("update FACTURAS set FACT_ANULADO = 'S' where FACT_ID = ?", {last()});
    annulStockCopy(31, last().toInt()); settle();
    EXPECT_EQ(rice(), before);

    set("FACTURACION", "FACTURAS", "AFECTAR INVENTARIO CON LA FACTURA", "NO");
    sell(); closeForms();
    EXPECT_EQ(rice(), before) << "notes deliver it";
    Form &note = open("Tfremision");
    ::enter(note, "TERC_NIT", "900234567");
    ::enter(note, "REVT_FACTURA", fdm.num_documento(31, last()));
    saveUnprinted("Tfimprremision");
    closeForms();
    EXPECT_EQ(rice(), before - 2);
}

TEST_F(SoldWithCopies, LeaveWithTheInvoiceWhereNotesAreNotCopied)
{
    const Amount before = rice();
    const auto last = [&] { return int(value("select max(FACT_ID) from FACTURAS").integer()); };
    const auto annul = [&] {
        execute("update FACTURAS set FACT_ANULADO = 'S' where FACT_ID = ?", {last()});
        annulStockCopy(31, last()); settle();
    };
    ::enter(open("Tfremision"), "TERC_NIT", "900234567");
    line("000002", "2");
    saveUnprinted("Tfimprremision");
    closeForms();
    const QString note = fdm.num_documento(32, value("select max(REVT_ID) from REMISIONES_VENTA").text());
    for (int again = 0; again < 2; ++again) {
        EXPECT_EQ(rice(), before);
        Form &invoice = open("Tffactventa");
        ::enter(invoice, "TERC_NIT", "900234567");
        ::enter(invoice, "FACT_REMISION", note);
        saveUnprinted("Tfimprfactura");
        closeForms();
        EXPECT_EQ(rice(), before - 2);
        annul();
    }
    set("FACTURACION", "FACTURAS", "AFECTAR INVENTARIO CON LA FACTURA", "NO");
    sell(); closeForms();
    EXPECT_EQ(rice(), before - 2);
    annul();
    EXPECT_EQ(rice(), before);
    sell(); closeForms();
    Form &back = open("Tfdevolucion");                    // undelivered
    ::enter(back, "TERC_NIT", "900234567");
    expect("Desea traer todos los items de la factura?", Answer::Yes);
    ::enter(back, "DEVT_FACTURA", fdm.num_documento(31, QString::number(last())));
    saveUnprinted("Tfimprdevolucion");
    closeForms();
    EXPECT_EQ(rice(), before);
}

TEST_F(SoldWithCopies, BringBackOfAKitWhatHadLeftForIt)
{
    const Amount before = rice();                         // one of its parts
    sell("000387"); closeForms();
    EXPECT_LT(rice(), before);
    for (Connection *company : {&owner, &other})
        company->execute("update ARTICULOS_PRODUCTO set ARPR_CANT = ARPR_CANT * 2 where ARTI_COD = '000387'");
    execute("update BODEGA set BODE_REPLICA = '003' where BODE_COD = '02'");           // where it is brought back
    execute("update PUNTO_VENTA set BODE_COD = '02'");
    Form &back = open("Tfdevolucion");
    ::enter(back, "TERC_NIT", "900234567");
    expect("Desea traer todos los items de la factura?", Answer::Yes);
    ::enter(back, "DEVT_FACTURA", fdm.num_documento(31, value("select max(FACT_ID) from FACTURAS").text()));
    saveUnprinted("Tfimprdevolucion");
    closeForms();
    EXPECT_EQ(rice(), before);
    EXPECT_EQ(other.value("select first 1 BODE_COD from MOVIMIENTO_ARTICULO order by MVAR_CONS desc"), "01") << "it keeps no other";
}

TEST_F(SoldWithCopies, BringServicesAndBuyersButTakeNoOtherArticle)
{
    const char *const vat = "select IVAMONTO from IMPUESTOS_VENTAS(current_date, current_date, ?, 0, 99999, 'N', 0) order by NUMERO desc";
    const auto isAnother = [&](const char *article) {       // new here
        execute("insert into REPLICA_ARTICULO_ESTADO (RPAE_ID, ARTI_COD, RPAE_CIA, RPAE_TIPO, RPAE_TABLA, RPAE_SERVIDOR) "
                "values (-1, ?, '002', 'A', 'ARTICULO', ?)", {article, root});
        other.execute("update ARTICULO set ARTI_DES = 'Martillo' where ARTI_COD = ?", {article});
    };
    execute("insert into TERCEROS (TERC_NIT, TERC_NOM, TERC_CLIE, TERC_CTACLIENTE) values ('77', 'Tienda 77', 'S', '13050501')");
    other.execute("insert into TERCEROS (TERC_NIT, TERC_NOM, TERC_PROV, TERC_TEL) values ('77', 'Tienda 77', 'S', '555')");
    execute("insert into CLIENTES (TERC_NIT, CLIE_COD, CLIE_ESTADO, CLIE_CUPO, VEND_COD, LIPR_COD, GRCA_COD) "
            "values ('77', '77', 'A', 9999999, 1, 2, 4)");
    other.execute("delete from ARTICULO where ARTI_COD = '000383'");
    sell("000002", "000383", "77"); closeForms();
    EXPECT_EQ(other.value(vat, {"FX"}), value(vat, {"FB"})) << "in what is declared";
    EXPECT_EQ(other.value("select TERC_TEL || TERC_PROV || TERC_CTACLIENTE || CLIE_COD from TERCEROS join CLIENTES using (TERC_NIT) where TERC_NIT = '77'"), "555S1305050177");
    isAnother("000383");
    sell("000002", "000383"); closeForms();
    EXPECT_EQ(other.value(vat, {"FX"}), value(vat, {"FB"}));
    execute("delete from REPLICA_ARTICULO_ESTADO");

    isAnother("000002");
    const Amount hammers = rice();
    for (int copy = 0; copy < 2; ++copy)
        expect("Se presento el siguiente error: El código 000002 es Martillo en la compañia 002, y aquí es " +
               value("select ARTI_DES from ARTICULO where ARTI_COD = '000002'").text() + ".");
    sell(); closeForms();
    EXPECT_EQ(rice(), hammers);
}

TEST_F(SoldWithCopies, AreToldOfACompanyThatIsAwayOnceAndBetweenTwoSales)
{
    QDir().rename(root + "/datos/002", root + "/datos/002x");
    expect(away("002"));
    for (int sale = 0; sale < 2; ++sale) { sell(); closeForms(); }
    EXPECT_EQ(value("select list(RPAE_CIA, ' ') from (select RPAE_CIA from REPLICA_ARTICULO_ESTADO order by RPAE_ID)"), "002 INV 002 INV");
}

// Chains of invoices, notes, returns and annulments, with the stock company away at times and set up otherwise. STEPS=40, SEED=7.
struct SoldAtRandom : SoldWithCopies, Chance {
    void SetUp() override { refuses_ = std::exchange(unexpected, [](const QString &) {}); }         // what can't be done isn't
    void TearDown() override { leave(); unexpected = refuses_; }
    static void leave()
    {
        Desk::the->closeAll(); settle();
        for (Form *f : Desk::the->forms()) delete f->parentWidget();
        takeExpected();
    }
    Row made(int type)                                    // one of this chain
    {
        return fdm.Quorvan.row("select first 1 ID, PREFIJO || NUMERO from SALES_DOCUMENTS where TIDO_COD = ? and ID > ? and ANULADO = 'N' "
                               "order by rand()", {type, before[type]});
    }
    // of another one, if that has a name
    void make(const char *form, const char *origin, const QString &number, const char *quantity)
    {
        Form &f = open(form);
        ::enter(f, "TERC_NIT", "900234567");
        if (*origin) {
            if (*quantity == 'D') expect("Desea traer todos los items de la factura?", Answer::Yes);
            ::enter(f, origin, number);
            DataSet &lines = grid(f, "CDetalle").data();
            if (lines.count() && often(50)) { lines.moveTo(0); lines[quantity] = 1; lines.post(); }
        } else {
            go(f, "CDetalle");
            for (int n = 1 + any(2); n; --n)
                line(qPrintable(one({"000002", "000029", "000383", "000387", "000388"})), qPrintable(QString::number(1 + any(5))));
        }
        inDialogs({[] { press("Esc"); }, [] { press("Esc"); }}, [] { press("F2"); });
        leave();
    }
    void annul(int type)
    {
        static const std::map<int, const char *> documents{
            {31, "FACTURAS set FACT"}, {32, "REMISIONES_VENTA set REVT"}, {33, "DEVOLUCIONES_VENTAS set DEVT"}};
        const Row r = made(type);
        if (!r) return;
        const QString key = QString(documents.at(type)).right(4);
        try { execute(QString("update %1_ANULADO = 'S' where %2_ID = ?").arg(documents.at(type), key), {r[0]}); }
        catch (const DatabaseError &) { return; }         // others were made from it
        annulStockCopy(type, int(r[0].integer())); settle();
    }
    void sendWaiting()
    {
        for (const Row &r : fdm.Quorvan.select(
                 "select RPAE_CIA, RPAE_TIPO, TIDO_COD, ID from REPLICA_ARTICULO_ESTADO join SALES_DOCUMENTS on PREFIJO || NUMERO = ARTI_COD "
                 "and TIDO_COD = decode(upper(RPAE_TIPO), 'F', 31, 'R', 32, 'D', 33) where ID > 0 order by rand()")) {
            const int type = int(r[2].integer()), id = int(r[3].integer());
            if (r[0] != "INV") copyInvoice(id);
            else if (r[1].text().at(0).isUpper()) copyStock(type, id);
            else annulStockCopy(type, id);
            settle();
        }
    }
    static QString stock(Connection &company)
    {
        return company.value("select list(ARTI_COD || ' ' || BODE_COD || ' ' || LOT || ' ' || HELD, '\n') from ("
                             "select ARTI_COD, BODE_COD, coalesce(MVAR_LOTE, '') LOT, sum(MVAR_CANT) HELD from MOVIMIENTO_ARTICULO "
                             "where MVAR_ANULADO = 'N' group by 1, 2, 3 having sum(MVAR_CANT) <> 0 order by 1, 2, 3)").text();
    }
    std::map<int, Value> before;
private:
    std::function<void(const QString &)> refuses_;
};

TEST_F(SoldAtRandom, BothCompaniesHaveTheSameStock)
{
    const QString copied = one({"AMBAS", "REMISION", "FACTURA"});
    const bool notes = copied != "FACTURA";               // else what they deliver leaves there later
    set("FACTURACION", "DOCUMENTOS", "REPLICAR DOCUMENTOS DE VENTA COMO MOVIMIENTO DE INVENTARIO", copied);
    set("FACTURACION", "FACTURAS", "AFECTAR INVENTARIO CON LA FACTURA", notes ? one({"SI", "NO"}) : "SI");
    execute("update CLIENTES set CLIE_CUPO = 99999999999");
    other.execute("delete from ARTICULO where ARTI_COD = '000383'");
    for (int type : {31, 32, 33}) before[type] = value("select max(ID) from SALES_DOCUMENTS where TIDO_COD = ?", {type});
    const QString folder = root + "/datos/002", away = folder + "x";
    for (int step = 0; step < from("STEPS", 8); ++step) {
        const Row invoice = made(31), note = made(32);
        const int what = any(8);
        if (what == 0) QDir().rename(QDir(away).exists() ? away : folder, QDir(away).exists() ? folder : away);
        else if (what == 1) annul(31 + any(3));
        else if (what == 2 && invoice && notes) make("Tfremision", "REVT_FACTURA", invoice[1].text(), "RVDE_CANT");
        else if (what == 3 && note) make("Tffactventa", "FACT_REMISION", note[1].text(), "FADE_CANT");
        else if (what == 4 && invoice) make("Tfdevolucion", "DEVT_FACTURA", invoice[1].text(), "DVDE_CANT");
        else make(!notes || often(50) ? "Tffactventa" : "Tfremision", "", {}, "");
    }
    QDir().rename(away, folder);
    for (int again = 0; again < 6 && !journal().isEmpty(); ++again) sendWaiting();
    EXPECT_EQ(journal(), "");
    EXPECT_EQ(stock(other), stock(fdm.Quorvan));
    ::expectSound(other);
}
