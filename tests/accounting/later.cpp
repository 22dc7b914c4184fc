// What later years, settings and documents make of the company's SQL.
#include "support/clerk.h"
#include <QTest>

struct Kept : Clerk {
    void SetUp() override
    {
        Clerk::SetUp();
        emptyBooks();
    }
    Amount balance(const QString &account, const char *book = "")        // debits less credits of all accounts that begin so
    {
        return value(QString("select coalesce(sum(CODE_DEBITO - CODE_CREDITO), 0) from COMPROBANTE_DETALLE%1 where CUEN_COD starting with ?").arg(book),
            {account}).amount();
    }
    qint64 cost(const QString &sql)                       // in pages that were looked at
    {
        const auto fetches = [this] {
            const Transaction now(owner);
            return owner.value("select MON$PAGE_FETCHES from MON$IO_STATS S join MON$ATTACHMENTS A on A.MON$STAT_ID = S.MON$STAT_ID "
                               "where MON$ATTACHMENT_ID = current_connection").integer();
        };
        const qint64 before = fetches();
        execute(sql);
        return fetches() - before;
    }
    void withoutAccounts(const char *article)
    {
        for (const char *book : {"", "_NIIF"}) execute(QString("delete from CONTABIL_ARTICULO%1 where ARTI_COD = ?").arg(book), {article});
    }
};

TEST_F(Kept, ALineOfALongStockEntryCostsNoMoreThanOneOfAShortOne)
{
    const auto enterStock = [this](int key, int lines) {
        execute("insert into ENTRADAS (ENTR_ID, PREF_PRE, ENTR_NUMERO, TIDO_COD, BODE_COD, ENTR_FECHA) values (?, '0000', ?, 11, '01', current_date)", {key, key});
        return cost(QString("insert into ENTRADAS_DETALLE (ENTR_ID, ENDE_ITEM, ARTI_COD, BODE_COD, ENDE_CANT, ENDE_FACTOR, ENDE_COSTO) "
            "with recursive N as (select 1 I from RDB$DATABASE union all select I + 1 from N where I < %2) select %1, I, '000002', '01', 1, 1, 1000 from N").arg(key).arg(lines)) / lines;
    };
    enterStock(900, 10);
    const qint64 shortOne = enterStock(901, 50);
    EXPECT_LT(enterStock(902, 1000), 2 * shortOne);
}

TEST_F(Kept, FamiliesAreAddedUpOnceWhateverWasBought)
{
    const QString families = "select count(*) from VENTAS_FAMILIA_MES(current_date - 60, current_date, 0, 0)";
    execute("delete from FACTURAS_COMPRA");
    cost(families);
    const qint64 without = cost(families);
    execute("insert into FACTURAS_COMPRA (FACO_ID, PREF_PRE, FACO_NUMERO, FACO_FECHA, BODE_COD) values (900, '0000', '900', current_date, '01')");
    execute("insert into DETALLE_MERCANCIA (TIDO_COD, DEME_IDDOC, DEME_ITEM, ARTI_COD, DEME_CANT, DEME_TOTAL) "
            "select 21, 900, row_number() over (), min(ARTI_COD), 1, 1000 from ARTICULO group by FAIN_COD");
    EXPECT_LT(cost(families), 2 * without);
}

TEST_F(Kept, AnAdvanceStandsOnTheAccountThatItsDistrictHasForItInEachBook)
{
    execute("update ZONAS set ZONA_CTAANTINIIF = '280510'");
    start(Pedido);
    line("000002", "20");
    inDialogs({[] { press("F2"); }, [] { press("Esc"); }}, [] { press("F4"); });
    store(Pedido);
    ASSERT_GT(balance("1105"), 0);
    EXPECT_EQ(balance("280510", "_NIIF"), -balance("1105"));
}

TEST_F(Kept, AnAdvanceThatIsPostedAfterItsInvoiceIsUsedUpToo)
{
    set("FACTURACION", "FACTURAS", "CRUZAR ANTICIPOS DE CLIENTES EN LA LIQUIDACION DE LA FACTURA", "SI");
    start(Pedido);
    line("000002", "20");
    inDialogs({[] { press("F2"); }, [] { press("Esc"); }}, [] { press("F4"); });
    store(Pedido);
    const Amount paid = balance("1105");
    execute("delete from COMPROBANTE_ENCABEZADO where ENCO_TIPOREF = 61");
    execute("delete from CONTABILIZACION where CNTB_TIPOREF = 61");
    Form &f = start(Factura);
    line("000002", "20");
    ::enter(f, "FACT_ANTICIPO", paid.text());
    store(Factura);
    execute("execute procedure POST_RECEIPT((select max(RECA_ID) from RECIBOS_CAJA))");
    EXPECT_EQ(balance("1105"), paid);
    EXPECT_EQ(balance("28050501"), 0);
}

TEST_F(Kept, SomebodyNewPaysHisOrderInAdvance)
{
    open("Tfnvoclicontado");
    fill({"79456123"});
    go(*Form::find("Tfnvoclicontado"), "TERC_APELLIDO1");
    type("Ruiz");
    press("F2");
    fdmter.nit_elegido.clear();
    Form &f = start(Pedido, "79456123");
    ::enter(f, "VEND_COD", "2");
    go(f, "CDetalle");
    line("000002", "20");
    inDialogs({[] { press("F2"); }, [] { press("Esc"); }}, [] { press("F4"); });
    store(Pedido);
    EXPECT_GT(balance("1105"), 0);
    EXPECT_EQ(value("select count(*) from CONTABILIZACION where CNTB_PROCESADO = 'N'"), 0);
}

TEST_F(Kept, AnArticleWithoutAccountsOfItsOwnHasThoseOfItsGroupInEachBook)
{
    withoutAccounts("000008");
    execute("insert into CUENTAS_NIIF (CUEN_COD, CUEN_NOM, CUEN_AFECTABLE) values ('413506', 'Cervezas', 'S')");
    execute("update GRUPO_INVENTARIO set GRIN_CTAVTANIIF = '413506'");
    make(Factura, "000008", "20");
    EXPECT_NE(balance("413506", "_NIIF"), 0);
}

TEST_F(Kept, WhatWasSoldStaysWhereItStandsWhenItsGroupGetsOtherAccounts)
{
    withoutAccounts("000008");
    const Row sold = make(Factura, "000008", "20");
    execute("update GRUPO_INVENTARIO set GRIN_CTAINV = '14350106', GRIN_CTACOS = '61350106', GRIN_CTADEV = '41750106'");
    Form &f = start(Devolucion);
    expect("Desea traer todos los items de la factura?", Answer::Yes);
    ::enter(f, "DEVT_FACTURA", sold["DOCUMENTO"].text());
    store(Devolucion);
    EXPECT_EQ(balance("41750106"), 0);
}

// The accountant enters the accounts, and posts the sale again with F11.
TEST_F(Kept, WhatIsPostedAgainComesBackFromWhereItStandsNow)
{
    withoutAccounts("000008");
    const Row sold = make(Factura, "000008", "20");
    execute("insert into CONTABIL_ARTICULO (ARTI_COD, COAR_CTAINV, COAR_CTAVNT, COAR_CTAIVAV, COAR_CTACOS, COAR_CTADEV, COAR_CTAIVADV) "
            "values ('000008', '14350106', '41350106', '24080501', '61350106', '41350106', '24080501')");
    execute("select * from POST_DOCUMENT('FACTURA', ?, 1, null, 'S')", {sold["ID"]});
    EXPECT_EQ(balance("24080501"), -sold["IVAMONTO"].amount());
    Form &f = start(Devolucion);
    expect("Desea traer todos los items de la factura?", Answer::Yes);
    ::enter(f, "DEVT_FACTURA", sold["DOCUMENTO"].text());
    store(Devolucion);
    EXPECT_EQ(balance("24080501"), 0);
    EXPECT_EQ(balance("41350106"), 0);
}

// Six of ten leave with the order; the other four are invoiced when they are there.
TEST_F(Kept, TheRestOfAnOrderThatHasLeftGoesOnATruck)
{
    set("FACTURACION", "RUTERO", "BANDEJA DE ENTREGAS CON PEDIDOS O FACTURAS", "PEDIDOS");
    const Row ordered = make(Pedido, "000002", "10");
    execute("update PEDIDOS set PEDI_APROBADO = 'S' where PEDI_ID = ?", {ordered["ID"]});
    const auto invoice = [&](const char *pieces) {
        Form &f = start(Factura);
        ::enter(f, "FACT_PEDIDO", ordered["DOCUMENTO"].text());
        lines(f).first(); put(f, "FADE_CANT", pieces); press("Down");
        return store(Factura);
    };
    const Row first = invoice("6");
    execute("insert into ENTREGA_DOCUMENTOS (TIDO_COD, ENDO_IDDOC, ENDO_ENCARGADO, ENDO_FECHAA, ENDO_HORAA, ENDO_FECHAE, ENDO_HORAE) "
            "values (34, ?, 1, current_date, current_time, current_date, dateadd(1 second to current_time))", {ordered["ID"]});
    QTest::qWait(2000);
    const Row rest = invoice("4");
    EXPECT_FALSE(value("select UNLOADABLE(?) from RDB$DATABASE", {first["ID"]}).isNull());
    EXPECT_EQ(value("select UNLOADABLE(?) from RDB$DATABASE", {rest["ID"]}).text(), "");
}

TEST_F(Kept, ANoteOfSaturdayGoesOnMondaysTruckWithItsInvoice)
{
    const Row delivered = make(Remision, "000002", "12");
    execute("update REMISIONES_VENTA set REVT_FECHA = current_date - 2 where REVT_ID = ?", {delivered["ID"]});
    execute("update FACTURAS set FACT_FECHA = current_date - 2 where FACT_FECHA >= current_date - 2");       // yesterday nobody sold
    ::enter(start(Factura), "FACT_REMISION", delivered["DOCUMENTO"].text());
    const Row sold = store(Factura);
    EXPECT_EQ(value("select count(*) from FACTURAS_RUTERO(current_date, current_date, 0, 0) where ID = ?", {sold["ID"]}), 1);
}

TEST_F(Kept, TheFileOfDeliveriesHasTheNeighbourhoodOfItsAddress)
{
    execute("update CLIENTE_SUCURSALES set CLSU_DIR = null");
    execute("update CLIENTES set CLIE_DIRE = 'Calle 80 No. 69-70', CLIE_BARRIOE = 'Las Ferias'");
    const Row sold = make(Factura, "000002", "3");
    execute("insert into RUTERO (RUTE_ID, PREF_PRE, RUTE_NUMERO, RUTE_FECHA, RUTE_RUTA, RUTE_VEHICULO, RUTE_CONDUCTOR) "
            "values (501, 'TB', '000501', current_date, 5, 'TGA103', '71654209')");
    execute("insert into RUTERO_DETALLE (RUTE_ID, RUTD_ITEM, RUTD_FACTID) values (501, 1, ?)", {sold["ID"]});
    EXPECT_EQ(value("select BARRIO from EXPORTAR_RUTERO(current_date, 'TB')").text(), "Las Ferias");
}
