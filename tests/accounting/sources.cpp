// Where a voucher finds an account that nobody entered for an article or customer, and what letters and districts mean.
#include "ledger.h"
#include "services/dmter.h"

struct Sources : InTheBooks {
    void payInAdvance(const QString &customer = "900234567")
    {
        Form &f = start(Pedido, customer);
        if (field(f, "VEND_COD").isEmpty()) { ::enter(f, "VEND_COD", "2"); go(f, "CDetalle"); }
        line("000002", "20");
        inDialogs({[] { press("F2"); }, [] { press("Esc"); }}, [] { press("F4"); });
        store(Pedido);
        paid = value("select sum(CODE_DEBITO) from COMPROBANTE_DETALLE where CUEN_COD starting with '1105'").amount();
        ASSERT_GT(paid, 0);
    }
    void use()                                            // what was paid, for an invoice
    {
        Form &f = start(Factura);
        line("000002", "20");
        ::enter(f, "FACT_ANTICIPO", paid.text());
        store(Factura);
    }
    Amount paid;
};

TEST_F(Sources, AnArticleWithoutAccountsOfItsOwnHasThoseOfItsGroupAndRate)
{
    withoutAccounts("000008");
    for (const char *book : {"", "_NIIF"})                // somebody only entered what is withheld
        execute(QString("insert into CONTABIL_ARTICULO%1 (ARTI_COD, COAR_RTFTE) values ('000008', 2.5)").arg(book));
    execute("insert into CUENTAS_NIIF (CUEN_COD, CUEN_NOM, CUEN_AFECTABLE) values ('413506', 'Cervezas', 'S')");
    execute("update GRUPO_INVENTARIO set GRIN_CTAVNT = '41350106', GRIN_CTACOS = '61350106', GRIN_CTAINV = '14350106', GRIN_CTAVTANIIF = '413506' where FAIN_COD = '01'");
    const Row sold = make(Factura, "000008", "20");       // at 5 %
    EXPECT_EQ(open("24080502"), "24080502 -" + sold["IVAMONTO"].text() + ".00");
    for (const char *account : {"41350106", "61350106", "14350106"}) EXPECT_NE(open(account), "") << account;
    EXPECT_NE(open("413506", "_NIIF"), "");
}

TEST_F(Sources, WhatAnArticleHasNoAccountForIsWithheldOnTheCustomersOne)
{
    set("CARTERA", "SALDOS", "FECHA AUTORETENEDOR DE RETENCION CREE", "");
    interfaces(31, "INVE_RTCREE = 'A'");
    addAccount("13551902", "13551901");
    execute("update TERCEROS set TERC_CTARCREE = '13551902'");
    const Row sold = make(Factura, "000002", "20");
    execute("update FACTURAS set FACT_RTCREEM = 500, FACT_RTCREE = 0.4 where FACT_ID = ?", {sold["ID"]});
    contabilizar(31, int(sold["ID"].integer()), 1, QDate::currentDate());
    EXPECT_EQ(open("13551902"), "13551902 500.00");
}

TEST_F(Sources, AnAdvanceStandsOnTheAccountThatItsDistrictHasForAdvances)
{
    set("FACTURACION", "FACTURAS", "CRUZAR ANTICIPOS DE CLIENTES EN LA LIQUIDACION DE LA FACTURA", "SI");
    execute("update ZONAS set ZONA_CTAANTINIIF = '280510'");
    for (const bool late : {false, true}) {               // its receipt is posted after the invoice
        emptyBooks();
        payInAdvance();
        EXPECT_EQ(open("28050501"), "28050501 -" + paid.text() + ".00");
        EXPECT_EQ(open("280510", "_NIIF"), "280510 -" + paid.text() + ".00");
        if (late) {
            execute("delete from COMPROBANTE_ENCABEZADO where ENCO_TIPOREF = 61");
            execute("delete from CONTABILIZACION where CNTB_TIPOREF = 61");
        }
        use();
        if (late) execute("execute procedure POST_RECEIPT((select max(RECA_ID) from RECIBOS_CAJA))");
        EXPECT_EQ(open("28050501"), "") << "used up";
        expectSound();
    }
}

TEST_F(Sources, SomebodyNewPaysHisOrderInAdvance)
{
    ::open("Tfnvoclicontado");
    fill({"79456123"});
    go(*Form::find("Tfnvoclicontado"), "TERC_APELLIDO1");
    type("Ruiz");
    press("F2");
    fdmter.nit_elegido.clear();
    payInAdvance("79456123");
    EXPECT_EQ(value("select count(*) from CONTABILIZACION where CNTB_PROCESADO = 'N'"), 0);
}

// That letter is offered where "Grupos y líneas comerciales" has accounts: for sales, debts, goods and cost.
TEST_F(Sources, LetterPTakesTheAccountsOfTheProjectsLine)
{
    execute("update LINEAS_VENTAS set LNVT_CTAINV = '14350106', LNVT_CTAVNT = '41350106', LNVT_CTACOS = '61350106', LNVT_CTACAR = '13050502'");
    execute("update INTERFAZ_VENTAS set INVE_VENTAS = 'P', INVE_CARTERA = 'P', INVE_INVEN = 'P', INVE_COSTO = 'P' where INVE_ID = 1");
    Form &f = start(Factura);
    line("000021", "2");
    field(f, "FACT_NEGOCIO") = "000002";
    store(Factura);
    for (const char *account : {"14350106", "41350106", "61350106", "13050502"}) EXPECT_NE(open(account), "") << account;
}

TEST_F(Sources, WhoeverLacksTheAccountOfAConsumptionTaxReadsWhereToEnterIt)
{
    withoutAccounts("000008");
    execute("update ARTICULO set ARTI_CONSUMO = 100 where ARTI_COD = '000008'");
    start(Factura);
    line("000008", "20");
    expect("Se presentaron los siguientes errores en la contabilización: 2:Falta la cuenta de consumo para 000008: "
           "indíquela en \"Contabilización artículo\". ");
    inDialogs({[] { press("Esc"); }, [] { press("Esc"); }}, [] { press("F2"); });
}
