// Invoices made of what a customer ordered or has received already.
#include "editor.h"
#include "toolkit/fields.h"

struct TakenDocuments : InvoiceEditor {
    TakenDocuments()
    {
        set("FACTURACION", "FACTURAS", "MOSTRAR OBSERVACIONES DEL CLIENTE AL LLAMARLO EN LA FACTURA", "NO");
    }
    Form &startFor(const char *nit)
    {
        Form &f = start();
        type(nit); press("Return");
        return f;
    }
    int lists() { return int(value("select count(*) from CONSOLIDADO_FALTANTES where COFA_TIPODES = 31").integer()); }
    Amount moved()
    {
        return value("select sum(MVAR_CANT) from MOVIMIENTO_ARTICULO where MVAR_TIPODOC = 31 and MVAR_IDREF = ?",
            {last()["FACT_ID"]})
            .amount();
    }
};

TEST_F(TakenDocuments, SeveralOrdersBecomeOneInvoice)
{
    execute("update PEDIDOS set TERC_NIT = '900123456' where PEDI_ID = 2");
    execute(
        "update PEDIDOS_DETALLE set ARTI_COD = (select first 1 ARTI_COD from PEDIDOS_DETALLE where PEDI_ID = 1 order by PEDE_ITEM) where PEDI_ID = 2 and PEDE_ITEM = 1");
    const int articles = int(
        value("select count(distinct ARTI_COD) from PEDIDOS_DETALLE where PEDI_ID in (1, 2)").integer());
    const Amount ordered = value("select sum(PEDE_CANT) from PEDIDOS_DETALLE where PEDI_ID in (1, 2)").amount();
    for (const char *sum : {"NO", "SI"}) {
        set("FACTURACION", "DOCUMENTOS", "SUMAR CANTIDADES PENDIENTES AL CONSOLIDAR DOCUMENTOS", sum);
        Form &f = startFor("900123456");
        const auto both = [] { press("Ctrl+Space"); press("Down"); press("Ctrl+Space"); press("F4"); };
        inDialogs({both}, [] { press("F7"); });
        EXPECT_EQ(grid(f, "CDetalle").data().count(), *sum == 'S' ? articles : articles + 1) << sum;
        EXPECT_EQ(focus(), "CDetalle");
        if (*sum == 'N') {                                // given up, nothing is left of it
            expect("Si cancela ahora perderá los datos no grabados, continuar?", Answer::Yes);
            press("Esc");
            EXPECT_EQ(lists(), 0);
        }
    }
    save();
    EXPECT_EQ(moved(), -ordered);
    EXPECT_EQ(value("select sum(PEDE_CANT - PEDE_FACTURAD) from PEDIDOS_DETALLE where PEDI_ID in (1, 2)").amount(), 0);
}

TEST_F(TakenDocuments, WhatWasDeliveredIsInvoicedWithoutLeavingAgain)
{
    Form &f = startFor("900123456");
    const struct { const char *number, *why;
    } wrong[] = {{"RB999999", "El número de remisión indicado no existe."},
        {"RB000002", "El documento indicado pertenece a otro cliente."}};
    for (auto &[number, why] : wrong) {
        expect(why);
        ::enter(f, "FACT_REMISION", number);
        EXPECT_TRUE(grid(f, "CDetalle").data().isEmpty()) << number;
    }
    ::enter(f, "FACT_REMISION", "RB000001");
    EXPECT_GT(grid(f, "CDetalle").data().count(), 2);
    expect(
        "Los items que agregue no afectarán el inventario, debería registrar una nueva remisión por los items adicionales.");
    press("Down");
    save();
    EXPECT_EQ(moved(), 0);
    EXPECT_EQ(
        value("select sum(RVDE_CANT - RVDE_FACTURADO) from REMISIONES_VENTA_DETALLE where REVT_ID = 1").amount(), 0);
}

TEST_F(TakenDocuments, AnOrderBringsAllItsDiscounts)
{
    set("FACTURACION", "FACTURAS", "COLUMNAS DE DESCUENTO POR ITEM ADICIONALES", "SI");
    set("FACTURACION", "ARTICULOS", "PERMITIR PRECIOS DE VENTA MENORES QUE EL COSTO", "SI");
    execute(
        "update PEDIDOS_DETALLE set PEDE_DTOPORC = 10, PEDE_DTO1 = 5, PEDE_DTO3 = 2 where PEDI_ID = 1 and PEDE_ITEM = 2");
    Form &f = startFor("900123456");
    ::enter(f, "FACT_PEDIDO", "PB000001");
    for (auto &[field, value] :
        {std::pair("FADE_DTOPORC", "10.00"), {"FADE_DTO1", "5.00"}, {"FADE_DTO2", "0.00"}, {"FADE_DTO3", "2.00"}})
        EXPECT_EQ(cell(f, "CDetalle", 1, field), value) << field;
    save();
}

TEST_F(TakenDocuments, AnotherCustomerGetsNoneOfThem)
{
    set("FACTURACION", "FACTURAS", "PERMITIR CAMBIAR EL CLIENTE CUANDO HAY ITEMS DIGITADOS", "SI");
    Form &f = startFor("900123456");
    ::enter(f, "FACT_PEDIDO", "PB000001");
    expect(
        "Hay un documento relacionado previamente digitado se perderá la relacion con este documento, adicionalmente se recomienda borrar "
        "los items. Desea borrar los items previamente digitados?",
        Answer::Yes);
    ::enter(f, "TERC_NIT", "900234567");
    EXPECT_TRUE(grid(f, "CDetalle").data().isEmpty());
    EXPECT_EQ(f.findChild<FieldWidget *>("FACT_PEDIDO")->field.text(), "");
    EXPECT_EQ(lists(), 0);
}
