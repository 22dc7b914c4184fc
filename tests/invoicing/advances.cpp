// What was paid for an order pays its invoice, and nobody else's.
#include "support/clerk.h"

struct Advances : Clerk {
    void SetUp() override
    {
        Clerk::SetUp();
        set("FACTURACION", "FACTURAS", "CRUZAR ANTICIPOS DE CLIENTES EN LA LIQUIDACION DE LA FACTURA", "SI");
        execute("update CLIENTES set CLIE_CUPO = 99999999999");
    }
};

TEST_F(Advances, AnAdvancePaysItsOrderThoughTheInvoiceHasANit)
{
    set("FACTURACION", "DOCUMENTOS", "TRAER DOCUMENTOS PENDIENTES DEL CLIENTE DE CONTADO EN DOCUMENTOS DE OTROS CLIENTES", "SI");
    start(Pedido, "222222222222");                        // whoever buys without a name
    line("000002", "10");
    inDialogs({[] { press("F2"); }}, [] { press("F4"); });
    const Row ordered = store(Pedido);
    execute("update PEDIDOS set PEDI_APROBADO = 'S'");
    Form &f = start(Factura);
    ::enter(f, "FACT_PEDIDO", ordered["DOCUMENTO"].text());
    ::enter(f, "FACT_ANTICIPO", ordered["TOTAL"].text());
    const Row sold = store(Factura);
    EXPECT_EQ(sold["TERC_NIT"].text(), "900234567");
    EXPECT_EQ(value("select SALDO from SALDO_DOC_CARTERA(31, ?, date '9999-12-31', 0)", {sold["ID"]}).amount(), 0);
    expectSound();
}

TEST_F(Advances, NobodyPaysWithWhatAnotherHasPaidInAdvance)
{
    std::vector<Row> orders;
    for (const char *money : {"30000", "10000"}) {        // Luis, and then Ana
        start(Pedido, "222222222222");
        line("000002", "10");
        inDialogs({[&] {
            GridView &g = grid(*QApplication::activeModalWidget(), "CRecipago");
            g.go(g.data()["RCPA_MONTO"]); type(money); press("Down");
            if (g.data().editing()) g.data().cancel();
            press("F2");
        }, [] { press("Esc"); }}, [] { press("F4"); });
        orders.push_back(store(Pedido));
    }
    execute("update PEDIDOS set PEDI_APROBADO = 'S'");
    Form &f = start(Factura, "222222222222");
    ::enter(f, "FACT_PEDIDO", orders[1]["DOCUMENTO"].text());
    ::enter(f, "FACT_ANTICIPO", "25000");                 // a slip, or what she remembers
    store(Factura);
    EXPECT_EQ(value("select -SALDO from SALDO_DOC_CARTERA(45, (select min(ANCL_ID) from ANTICIPOS_CLIENTE where TERC_NIT = '222222222222'), "
                    "date '9999-12-31', 0)").amount(), 30000) << "his";
}
