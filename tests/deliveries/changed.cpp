// What a document asks of today's marks, accounts and settings, though it was sold under others.
#include "support/clerk.h"

struct ChangedSince : Clerk {
    const QString customer = "900234567";
    void SetUp() override
    {
        Clerk::SetUp();
        set("FACTURACION", "ARTICULOS", "PERMITIR PRECIOS DE VENTA MENORES QUE EL COSTO", "SI");
        execute("update CLIENTES set CLIE_CUPO = 99999999999");
        emptyBooks();
    }
    Amount balance(const char *account)
    {
        return value("select coalesce(sum(CODE_DEBITO - CODE_CREDITO), 0) from COMPROBANTE_DETALLE where CUEN_COD starting with ?", {account}).amount();
    }
    Row back(const Row &sold, const char *pieces = nullptr)
    {
        Form &f = start(Devolucion);
        expect("Desea traer todos los items de la factura?", Answer::Yes);
        ::enter(f, "DEVT_FACTURA", sold["DOCUMENTO"].text());
        if (pieces) { lines(f).first(); put(f, "DVDE_CANT", pieces); press("Down"); }
        return store(Devolucion);
    }
};

TEST_F(ChangedSince, AVoucherThatWasBoughtIsNoGiftOnceItsArticleIsSoldNoMore)
{
    set("FACTURACION", "ARTICULOS", "PERMITIR GENERAR BONOS DE PAGO AL FACTURAR ARTICULOS SELECCIONADOS", "SI");
    execute("update ARTICULO set ARTI_VALORBONO = 50000, ARTI_EXIST = 'N', TAIV_COD = 0 where ARTI_COD = '000013'");
    execute("update CONTABIL_ARTICULO set COAR_CTAVNT = (select FOPA_CTACONTA from FORMAS_PAGO where FOPA_ID = VOUCHER_FORM()) where ARTI_COD = '000013'");
    Form &f = start(Factura);
    line("000013", "1");
    press("Up"); put(f, "FADE_PRUNIT", "50000"); put(f, "FADE_DTOPORC", "0");
    store(Factura);
    const Row voucher = fdm.Quorvan.row("select first 1 * from VOUCHERS order by BOPA_ID desc");
    ASSERT_EQ(balance("2805"), -50000);
    execute("update ARTICULO set ARTI_VALORBONO = 0 where ARTI_COD = '000013'");             // its box was unticked
    execute("update CONTABIL_ARTICULO set COAR_CTAVNT = '41350101' where ARTI_COD = '000013'");              // and it is sold as something else

    const Row goods = make(Factura, "000021", "50");
    execute("insert into RECIBOS_CAJA (RECA_ID, PREF_PRE, RECA_NUMERO, TIDO_COD, RECA_FECHA, TERC_NIT, CAJA_ID) values (9500, 'JB', '', 61, current_date, ?, 1)",
        {customer});
    execute("insert into RECIBOS_CAJA_DETALLE (RECA_ID, RCDE_ITEM, RCDE_TIPODOC, RCDE_IDDOC, RCDE_ABONO) values (9500, 1, 31, ?, 50000)", {goods["ID"]});
    execute("insert into RECIBOS_CAJA_PAGO (RECA_ID, RCPA_ITEM, FOPA_ID, RCPA_MONTO, RCPA_CUENTA, RCPA_NUMERO) values (9500, 1, VOUCHER_FORM(), 50000, ?, ?)",
        {voucher["NUMERO"], voucher["ITEM"]});
    execute("execute procedure POST_RECEIPT(9500)");
    EXPECT_EQ(balance("2805"), 0);
}

TEST_F(ChangedSince, WhatGoodsCostComesOffTheAccountOnWhichTheirSalePutIt)
{
    const Row sold = make(Factura, "000008", "20");
    execute("update CONTABIL_ARTICULO set COAR_CTACOS = '61350106' where ARTI_COD = '000008'");
    back(sold);
    EXPECT_EQ(balance("61350101"), 0);
    EXPECT_EQ(balance("61350106"), 0);
}

TEST_F(ChangedSince, GoodsComeBackThoughNobodyCountsThemAnyMore)
{
    const Row sold = make(Factura, "000008", "20");
    execute("update ARTICULO set ARTI_EXIST = 'N' where ARTI_COD = '000008'");
    back(sold);
    EXPECT_EQ(balance("6135"), 0);
}

// Its sale had no cost either.
TEST_F(ChangedSince, WhatNobodyCountedThenComesIntoNoStock)
{
    execute("update ARTICULO set ARTI_EXIST = 'N' where ARTI_COD = '000008'");
    start(Factura);
    line("000008", "20"); line("000002", "1");
    const Row sold = store(Factura);
    execute("update ARTICULO set ARTI_EXIST = 'B' where ARTI_COD = '000008'");
    back(sold);
    EXPECT_EQ(balance("6135"), 0);
}

TEST_F(ChangedSince, ConsumptionTaxComesBackAsItWasCharged)
{
    const char *const setting = "IMPOCONSUMO INCLUIDO EN EL PRECIO BASE DE VENTA ANTES DE IVA";
    set("FACTURACION", "ARTICULOS", "RESPONSABLE DEL IMPUESTO NACIONAL AL CONSUMO", "SI");
    for (const char *tax : {"ARTI_CONSUMO = 300", "ARTI_CONSUMO = 0, ARTI_INALC = 8"}) {
        execute(QString("update ARTICULO set %1 where ARTI_COD = '000021'").arg(tax));
        for (const char *first : {"SI", "NO"}) {
            set("FACTURACION", "ARTICULOS", setting, first);
            const Row sold = make(Factura, "000021", "10");
            set("FACTURACION", "ARTICULOS", setting, *first == 'S' ? "NO" : "SI");
            const Amount more = back(sold, "5")["TOTAL"].amount() * 2 - sold["TOTAL"].amount();
            EXPECT_TRUE(more < 3 && more > -3) << more.text().toStdString() << " more than was charged";
        }
    }
}

TEST_F(ChangedSince, NothingIsLeftOfConsumptionTaxInDollars)
{
    set("GENERAL", "GENERAL", "PREGUNTAR TASA DE CAMBIO EN DOCUMENTOS DE CARTERA", "SI");
    execute("update ARTICULO set ARTI_CONSUMO = 300 where ARTI_COD = '000021'");
    Form &f = start(Factura);
    field(f, "FACT_MONEDA") = 1;
    field(f, "FACT_TRM") = 4000;
    line("000021", "7");
    const Row sold = store(Factura);
    ASSERT_LT(balance("2464"), 0);
    for (const char *pieces : {"1", "2", "3"}) back(sold, pieces);
    back(sold);
    EXPECT_EQ(balance("2464"), 0);
}

TEST_F(ChangedSince, ADiscountThatRoundingHasSwallowedComesBackAsItWas)
{
    Form &f = start(Factura);
    line("000021", "10");
    press("Up"); put(f, "FADE_DTOPORC", "2"); press("Down");
    ::enter(f, "FACT_DTOMONTO", "0.2");
    const Row sold = store(Factura);
    ASSERT_EQ(value("select FACT_DTOMONTO from FACTURAS where FACT_ID = ?", {sold["ID"]}).amount(), Amount("0.2"));
    back(sold);
    EXPECT_EQ(balance("5305"), 0);
}

TEST_F(ChangedSince, WhatAnArticleBearsComesBackAtTheRateOfTheSale)
{
    set("FACTURACION", "DOCUMENTOS", "CALCULAR RETENCIONES POR ARTICULO", "SI");
    execute("update CLIENTES set CLIE_RTEFTE = 2.5");
    Amount credited[2];
    for (int changed : {0, 1}) {
        execute("update CONTABIL_ARTICULO set COAR_RTFTE = 2.5, COAR_RTBASE = 0");
        start(Factura);
        line("000021", "100"); line("000008", "100");
        const Row sold = store(Factura);
        if (changed) execute("update CONTABIL_ARTICULO set COAR_RTFTE = 4 where ARTI_COD = '000021'");
        Form &f = start(Devolucion);
        expect("Desea traer todos los items de la factura?", Answer::Yes);
        ::enter(f, "DEVT_FACTURA", sold["DOCUMENTO"].text());
        lines(f).last(); lines(f).remove();
        credited[changed] = value("select DEVT_RTFTEMONTO from DEVOLUCIONES_VENTAS where DEVT_ID = ?", {store(Devolucion)["ID"]}).amount();
    }
    EXPECT_EQ(credited[1], credited[0]);
}

TEST_F(ChangedSince, WhatIsCountedSinceItsNoteLeavesOnce)
{
    const auto stock = [this] { return value("select EXISTENCIA from EXISTENCIAS_UNIDAD_BOD('000008', current_date, '', '01')").amount(); };
    execute("update ARTICULO set ARTI_EXIST = 'N' where ARTI_COD = '000008'");
    const Row delivered = make(Remision, "000008", "20");
    execute("update ARTICULO set ARTI_EXIST = 'B' where ARTI_COD = '000008'");
    const Amount before = stock();
    ::enter(start(Factura), "FACT_REMISION", delivered["DOCUMENTO"].text());
    const Row sold = store(Factura);
    EXPECT_EQ(stock(), before);
    EXPECT_EQ(back(sold)["TOTAL"], sold["TOTAL"]);
}

// The invoice itself took them along: they wait for no note.
TEST_F(ChangedSince, GoodsBesideAServiceThatWasDeliveredComeBack)
{
    set("FACTURACION", "DOCUMENTOS", "PERMITIR CANTIDADES MAYORES AL DOCUMENTO ORIGINAL", "SI");
    const Row delivered = make(Remision, "000383", "1");
    Form &f = start(Factura);
    ::enter(f, "FACT_REMISION", delivered["DOCUMENTO"].text());
    lines(f).append();
    line("000008", "20");
    const Row sold = store(Factura);
    EXPECT_EQ(back(sold)["TOTAL"], sold["TOTAL"]);
}

// A note charges the VAT that invoices of such articles relieve.
TEST_F(ChangedSince, AllThatANoteHasChargedComesBack)
{
    set("FACTURACION", "FACTURAS", "DESCONTAR IVA DE PRODUCTOS DECRETO 2799", "SI");
    execute("update PUNTO_VENTA set PTVT_DEC2799 = 'S'");
    execute("update ARTICULO set ARTI_DEC2799 = 'S', TAIV_COD = 2 where ARTI_COD = '000008'");
    for (const char *table : {"INTERFAZ_VENTAS", "INTERFAZ_VENTAS_NIIF"})
        execute(QString("update %1 set INVE_VENTAS = 'A', INVE_IVA = 'A', INVE_CARTERA = 'C' where INVE_ID = 7").arg(table));
    const Row delivered = make(Remision, "000008", "20");
    ASSERT_EQ(balance("1305"), delivered["TOTAL"].amount());
    Form &f = start(Devolucion);
    expect("Desea traer todos los items de la remisión?", Answer::Yes);
    ::enter(f, "DEVT_REMISION", delivered["DOCUMENTO"].text());
    store(Devolucion);
    EXPECT_EQ(balance("1305"), 0);
    EXPECT_EQ(balance("2408"), 0);
}
