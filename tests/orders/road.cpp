// The road of a sale at the keyboard: two quotations become an order that is paid in advance, and one key makes it an invoice.
#include "support/company.h"
#include "support/keyboard.h"
#include "toolkit/fields.h"

struct Road : Company {
    void SetUp() override { showDesk(); }
    void TearDown() override { closeForms(); }
    Form &start(const char *form)
    {
        Form &f = open(form);
        ::enter(f, "TERC_NIT", customer);
        go(f, "CDetalle");
        return f;
    }
    static void save(const char *print, const char *how = "Esc")
    {
        InDialog paper(print, [how](Form &) { press(how); });
        press("F2");
    }
    static void pay(const char *form, const QString &amount)
    {
        GridView &g = grid(*QApplication::activeModalWidget(), "CRecipago");
        g.go(g.data()["FORMA"]);
        type(form); press("Return");
        g.go(g.data()["RCPA_MONTO"]);
        type(amount); press("Down");
    }
    Amount sum(const QString &sql, const Values &values = {}) { return value(sql, values).amount(); }
    Amount reserved() { return sum("select RESERVADO from EXISTENCIAS_UNIDAD_BOD('000002', current_date, '', '01')"); }
    Amount owed() { return sum("select SALDO from SALDO_CLIENTE(?, current_date + 1, null)", {customer}); }
    const char *const customer = "900234567";
};

TEST_F(Road, QuotationsBecomeAnOrderPaidInAdvanceAndThatAnInvoice)
{
    set("FACTURACION", "COTIZACIONES", "PREGUNTAR PORCENTAJE DE RECARGO SOBRE EL PRECIO UNITARIO", "SI");
    set("FACTURACION", "GENERAL", "PREVISUALIZAR IMPRESION DE DOCUMENTOS", "NO");
    set("GENERAL", "GENERAL", "ESTABLECER CONTROL DEL PORQUE SE ANULAN LOS DOCUMENTOS", "NO");
    set("FACTURACION", "FACTURAS", "MOSTRAR OBSERVACIONES DEL CLIENTE AL LLAMARLO EN LA FACTURA", "NO");
    execute("update COTIZACIONES set COTI_ANULADO = 'S' where TERC_NIT = ?", {customer});
    const Amount reservedBefore = reserved(), owedBefore = owed();

    Form &quotation = start("Tfcotizacion");
    GridView &quoted = grid(quotation, "CDetalle");
    type("000002"); press("Return"); type("12"); press("Return");
    quoted.go(quoted.data()["CTDE_RECARGO"]);
    type("10"); press("Return"); type("5"); press("Return"); press("Down");
    save("Tfimprcotizacion", "F2");
    EXPECT_EQ(printed().size(), 1);
    type(customer); press("Return");
    go(quotation, "CDetalle");
    type("000008"); press("Return"); type("5"); press("Down");
    save("Tfimprcotizacion");
    quotation.close();

    Form &order = start("Tfpedido");
    inDialogs({[] { press("Ctrl+A"); press("F4"); }}, [&] { ::enter(order, "PEDI_COTIZACI", "?"); });
    EXPECT_EQ(grid(order, "CDetalle").data().count(), 2);
    const Amount net = order.findChild<FieldWidget *>("NETO")->field.amount();
    inDialogs({[net] { 
        const Amount half = Amount(net / 2).rounded(0);
        pay("Tarjeta d", half.text());
        pay("Efectivo", (net - half).text());
        press("F2");
    }}, [] { press("F4"); });
    save("Tfimprpedido");
    order.close();
    const Row o = fdm.Quorvan.row("select first 1 * from PEDIDOS order by PEDI_ID desc");
    EXPECT_EQ(reserved(), reservedBefore + 12);
    EXPECT_EQ(owed(), owedBefore - net);
    EXPECT_EQ(sum("select sum(CTDE_PEDIDO) from COTIZACIONES_DETALLE join COTIZACIONES using (COTI_ID) where TERC_NIT = ? and COTI_ANULADO = 'N'",
        {customer}), 17);
    EXPECT_EQ(sum("select sum(COFA_PRUNIT) from CONSOLIDADO_FALTANTES where COFA_TIPOORI = 61 and COFA_TIPODES = 64 and COFA_IDORI = "
                  "(select max(RECA_ID) from RECIBOS_CAJA)"), Amount(net / 2).rounded(0));

    Form &found = open("Tfbuscpedido");
    expect("Esta seguro de aprobar el pedido " + o["PREF_PRE"].text() + o["PEDI_NUMERO"].text() + "?", Answer::Yes);
    press("F2");
    press("F7", 2);
    settle();
    EXPECT_EQ(grid(*Form::find("Tffactventa"), "CDetalle").data().count(), 2);
    save("Tfimprfactura");
    EXPECT_EQ(Form::find("Tffactventa"), nullptr) << "there is nothing more to invoice";
    const Row invoice = fdm.Quorvan.row("select first 1 * from FACTURAS order by FACT_ID desc");
    EXPECT_EQ(invoice["FACT_TOTAL"].amount(), o["PEDI_TOTAL"].amount());
    EXPECT_EQ(reserved(), reservedBefore);
    EXPECT_EQ(sum("select sum(PEDE_FACTURAD) from PEDIDOS_DETALLE where PEDI_ID = ?", {o["PEDI_ID"]}), 17);
    EXPECT_EQ(owed(), owedBefore - net + sum("select SALDO from SALDO_DOC_CARTERA(31, ?, current_date, 0)", {invoice["FACT_ID"]}));
    for (int type : {31, 61, 64})
        EXPECT_GT(sum("select count(*) from COMPROBANTE_ENCABEZADO where ENCO_TIPOREF = ? and ENCO_FECHA = replace(current_date, '-', '')", {type}), 0)
            << "a voucher of type " << type;
    found.close();

    open("Tfbusccotizaci");
    expect("Esta seguro de anular la Cotización CB000005?", Answer::Yes);
    expect("No se puede anular la Cotización ya que fue utilizada en: Pedido de cliente " + o["PREF_PRE"].text() + o["PEDI_NUMERO"].text());
    press("F3");
    expectSound();
}

TEST_F(Road, AnOrderInDollarsStandsInTheBooksInPesos)
{
    set("GENERAL", "GENERAL", "PREGUNTAR TASA DE CAMBIO EN DOCUMENTOS DE CARTERA", "SI");
    set("FACTURACION", "FACTURAS", "MOSTRAR OBSERVACIONES DEL CLIENTE AL LLAMARLO EN LA FACTURA", "NO");
    execute("update TASA_CAMBIO_MONEDA set TACA_VALOR = iif(TIMO_COD = 1, 4000, 5000)");
    execute("update PRECIOS_ARTICULO set PRAR_FIJO = 400000 where ARTI_COD = '000001'");
    execute("update CLIENTES set CLIE_DSCTO = null, CLIE_RTEFTE = 0, CLIE_RTEICA = 0");
    for (const char *currency : {"LOCAL", "ORIGEN"}) {
        SCOPED_TRACE(currency);
        set("FACTURACION", "DOCUMENTOS", "TRAER DOCUMENTOS RELACIONADOS EN LA MONEDA DE ORIGEN O EN LA MONEDA LOCAL", currency);
        Form &f = start("Tfpedido");
        type("000001"); press("Return"); type("1"); press("Down");
        EXPECT_EQ(f.findChild<FieldWidget *>("PEDI_TOTAL")->field.amount(), 100);
        save("Tfimprpedido");
        f.close();
        const Value id = value("select max(PEDI_ID) from PEDIDOS");
        EXPECT_EQ(sum("select PEDI_TOTAL from PEDIDOS where PEDI_ID = ?", {id}), 400000);
        EXPECT_EQ(sum("select first 1 TOTALFAC from IMPR_PEDIDO(?, 'S')", {id}), 100);
        execute("update PEDIDOS set PEDI_APROBADO = 'S' where PEDI_ID = ?", {id});

        open("Tfbuscpedido");
        press("F4");
        Form &seen = *Form::find("Tfconspedido");
        EXPECT_EQ(seen.findChild<FieldWidget *>("PEDI_TOTAL")->field.amount(), 400000);
        go(seen, "ORIGEN"); press("Space");
        EXPECT_EQ(seen.findChild<FieldWidget *>("OrigenPEDI_TOTAL")->field.amount(), 100);
        seen.close();
        press("F7", 2);
        settle();
        save("Tfimprfactura");
        EXPECT_EQ(sum("select sum(CODE_DEBITO) from COMPROBANTE_DETALLE join COMPROBANTE_ENCABEZADO using (ENCO_CONSEC) "
                      "where ENCO_TIPOREF = 31 and ENCO_IDREF = (select max(FACT_ID) from FACTURAS) and CUEN_COD starting '1305'"), 400000);
        closeForms();
    }
}
