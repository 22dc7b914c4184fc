// Books of a company whose accountant has set things up otherwise.
#include "support/clerk.h"

struct Accountant : Clerk {
    void SetUp() override
    {
        Clerk::SetUp();
        emptyBooks();
        execute("delete from INTERFAZ_VENTAS_CTAS");
    }
    Amount balance(const char *account)                   // debits less credits of all accounts that begin so
    {
        return value("select coalesce(sum(CODE_DEBITO - CODE_CREDITO), 0) from COMPROBANTE_DETALLE where CUEN_COD starting with ?", {account}).amount();
    }
    Row giveBack(const Row &sold, const char *pieces = nullptr)
    {
        Form &f = start(Devolucion, sold["TERC_NIT"].text());
        expect("Desea traer todos los items de la factura?", Answer::Yes);
        ::enter(f, "DEVT_FACTURA", sold["DOCUMENTO"].text());
        if (pieces) { lines(f).first(); put(f, "DVDE_CANT", pieces); press("Down"); }
        return store(Devolucion);
    }
    void withoutAccounts(const char *article)             // nobody opened "Contabilización artículo" yet
    {
        for (const char *book : {"", "_NIIF"}) execute(QString("delete from CONTABIL_ARTICULO%1 where ARTI_COD = ?").arg(book), {article});
    }
};

TEST_F(Accountant, AnArticleWithoutAccountsOfItsOwnHasThoseOfItsGroupAndRate)
{
    withoutAccounts("000008");
    execute("update GRUPO_INVENTARIO set GRIN_CTAVNT = '41350106', GRIN_CTACOS = '61350106', GRIN_CTAINV = '14350106' where FAIN_COD = '01'");
    const Row sold = make(Factura, "000008", "20");       // at 5 %
    EXPECT_EQ(balance("24080502"), -sold["IVAMONTO"].amount());
    for (const char *account : {"41350106", "61350106", "14350106"}) EXPECT_NE(balance(account), 0) << account;
}

TEST_F(Accountant, WhatWasSoldStaysWhereItStandsWhenItsArticleGetsAccountsOfItsOwn)
{
    withoutAccounts("000008");
    const Row sold = make(Factura, "000008", "20");
    execute("insert into CONTABIL_ARTICULO (ARTI_COD, COAR_CTAINV, COAR_CTAVNT, COAR_CTAIVAV, COAR_CTACOS, COAR_CTADEV, COAR_CTAIVADV) "
            "values ('000008', '14350106', '41350106', '24080502', '61350106', '41750106', '24081502')");
    execute("update ENTRADAS_DETALLE set ENDE_COSTO = ENDE_COSTO * 2 where ARTI_COD = '000008'");
    ::open("Tfchequeocostos");
    press("F5");
    leave();
    EXPECT_EQ(balance("61350106"), 0) << "a corrected cost goes where the sale has it";
    giveBack(sold);
    EXPECT_EQ(value("select count(distinct right(CUEN_COD, 2)) from COMPROBANTE_DETALLE where CUEN_COD starting with '2408'"), 1) << "one rate of VAT";
}

// What the company withholds from itself, 13551901 against 23690101.
TEST_F(Accountant, AdditionalAccountsComeBackAsTheyWereCharged)
{
    const auto withhold = [this](const char *percent, int least) {
        execute("delete from INTERFAZ_VENTAS_CTAS");
        for (int id : {1, 4})                             // invoices, and returns of them
            for (int item : {1, 2})
                execute("insert into INTERFAZ_VENTAS_CTAS (INVE_ID, INVC_ITEM, INVC_CUENTA, INVC_BASE, INVC_VALOR, INVC_PORC, INVC_DB) "
                        "values (?, ?, ?, 'SUBTOTAL', ?, ?, ?)",
                    {id, item, item == 1 ? "13551901" : "23690101", least, percent, (item == 1) == (id == 1) ? "S" : "N"});
    };
    const Row before = make(Factura, "000002", "20");
    withhold("0.4", 0);
    giveBack(before);
    EXPECT_EQ(balance("23690101"), 0) << "that tax began after the sale";

    emptyBooks();
    const Row sold = make(Factura, "000002", "20");
    withhold("0.8", 0);
    giveBack(sold);
    EXPECT_EQ(balance("23690101"), 0) << "at the rate of the sale";

    emptyBooks();
    withhold("0.4", 80000);
    const Row large = make(Factura, "000002", "20");
    giveBack(large, "10");
    giveBack(large);
    EXPECT_GT(balance("23690101"), -1) << "all of it came back, in two parts";
}

TEST_F(Accountant, AnAdvanceStandsOnTheAccountThatItsDistrictHasForAdvances)
{
    set("FACTURACION", "FACTURAS", "CRUZAR ANTICIPOS DE CLIENTES EN LA LIQUIDACION DE LA FACTURA", "SI");
    start(Pedido);
    line("000002", "20");
    inDialogs({[] { press("F2"); }, [] { press("Esc"); }}, [] { press("F4"); });
    store(Pedido);
    const Amount paid = balance("1105");
    ASSERT_GT(paid, 0);
    EXPECT_EQ(balance("28050501"), -paid);
    Form &f = start(Factura);
    line("000002", "20");
    ::enter(f, "FACT_ANTICIPO", paid.text());
    store(Factura);
    EXPECT_EQ(balance("28050501"), 0) << "used up";
    expectSound();
}

TEST_F(Accountant, AReturnIsPostedAtOnceAlsoWhereCashSalesWaitForTheClose)
{
    const char *online = "CONTABILIZAR EN LINEA LAS FACTURAS DE VENTA Y DEVOLUCIONES DE CONTADO";
    set("FACTURACION", "FACTURAS", online, "NO");
    enter("CAJERO");
    const Row sold = make(Factura, "000002", "2", "222222222222");
    enter("SUPERVISOR");
    const Row back = giveBack(sold);
    EXPECT_EQ(value("select count(*) from COMPROBANTE_ENCABEZADO where ENCO_TIPOREF = 33 and ENCO_IDREF = ?", {back["ID"]}), 1);
    set("FACTURACION", "FACTURAS", online, "SI");
    abrir_contabilidad(31, int(sold["ID"].integer()), "FC", QDate::currentDate());
    expectSound();
}

// That letter is offered where "Grupos y líneas comerciales" has accounts: for sales, debts, goods and cost.
TEST_F(Accountant, LetterPTakesTheAccountsOfTheProjectsLine)
{
    execute("update LINEAS_VENTAS set LNVT_CTAINV = '14350106', LNVT_CTAVNT = '41350106', LNVT_CTACOS = '61350106', LNVT_CTACAR = '13050502'");
    execute("update INTERFAZ_VENTAS set INVE_VENTAS = 'P', INVE_CARTERA = 'P', INVE_INVEN = 'P', INVE_COSTO = 'P' where INVE_ID = 1");
    Form &f = start(Factura);
    line("000021", "2");
    field(f, "FACT_NEGOCIO") = "000002";
    store(Factura);
    for (const char *account : {"14350106", "41350106", "61350106", "13050502"}) EXPECT_NE(balance(account), 0) << account;
}

TEST_F(Accountant, WhatAnArticleHasNoAccountForIsWithheldOnTheCustomersOne)
{
    set("CARTERA", "SALDOS", "FECHA AUTORETENEDOR DE RETENCION CREE", "");
    execute("update INTERFAZ_VENTAS set INVE_RTCREE = 'A'");
    execute("update INTERFAZ_VENTAS_NIIF set INVE_RTCREE = 'A'");
    execute("update TERCEROS set TERC_CTARCREE = '13551902'");
    execute("insert into CUENTAS (CUEN_COD, CUEN_NOM, CUEN_ACTIVA, CUEN_AFECTABLE, CUEN_TERCERO, CUEN_CENTRO, CUEN_RETENCION, CUEN_TIPO, CUEN_EQNIIF) "
            "select '13551902', 'CREE', CUEN_ACTIVA, CUEN_AFECTABLE, CUEN_TERCERO, CUEN_CENTRO, CUEN_RETENCION, CUEN_TIPO, CUEN_EQNIIF from CUENTAS where CUEN_COD = '13551901'");
    const Row sold = make(Factura, "000002", "20");
    execute("update FACTURAS set FACT_RTCREEM = 500, FACT_RTCREE = 0.4 where FACT_ID = ?", {sold["ID"]});
    execute("select * from POST_DOCUMENT('FACTURA', ?, 1, null, 'S')", {sold["ID"]});
    EXPECT_EQ(balance("13551902"), 500);
}
