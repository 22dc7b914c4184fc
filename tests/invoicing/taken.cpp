// Invoices made of what a customer ordered or has received already.
#include "editor.h"
#include "toolkit/fields.h"

struct TakenDocuments : InvoiceEditor {
    TakenDocuments()
    {
        set("FACTURACION", "FACTURAS", "MOSTRAR OBSERVACIONES DEL CLIENTE AL LLAMARLO EN LA FACTURA", "NO");
        set("FACTURACION", "ARTICULOS", "PERMITIR PRECIOS DE VENTA MENORES QUE EL COSTO", "SI");
    }
    Form &startFor(const char *nit)
    {
        Form &f = start();
        type(nit); press("Return");
        return f;
    }
    Form &startAgain()
    {
        expect("Si cancela ahora perderá los datos no grabados, continuar?", Answer::Yes);
        press("Esc");
        return startFor("900123456");
    }
    static QString shown(Form &f, const char *field) { return f.findChild<FieldWidget *>(field)->field.text(); }
    static DataSet &lines(Form &f) { return grid(f, "CDetalle").data(); }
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
    execute(
        "update PEDIDOS_DETALLE set PEDE_PRUNIT = 10000, PEDE_DTOPORC = 10, PEDE_DTO1 = 5, PEDE_DTO3 = 2 where PEDI_ID = 1 and PEDE_ITEM = 2");
    Form *f = &startFor("900123456");
    ::enter(*f, "FACT_PEDIDO", "PB000001");
    const QString total = shown(*f, "FACT_TOTAL");
    for (const char *sum : {"", "NO", "SI"}) {            // also when it is put together with others
        if (*sum) {
            set("FACTURACION", "DOCUMENTOS", "SUMAR CANTIDADES PENDIENTES AL CONSOLIDAR DOCUMENTOS", sum);
            f = &startAgain();
            inDialogs({[] { press("Ctrl+Space"); press("F4"); }}, [] { press("F7"); });
        }
        EXPECT_EQ(shown(*f, "FACT_TOTAL"), total) << sum;
        if (*sum == 'S') continue;
        for (auto &[field, value] :
            {std::pair("FADE_DTOPORC", "10.00"), {"FADE_DTO1", "5.00"}, {"FADE_DTO2", "0.00"}, {"FADE_DTO3", "2.00"}})
            EXPECT_EQ(cell(*f, "CDetalle", 1, field), value) << sum << field;
    }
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

TEST_F(TakenDocuments, AreSoldHereWhereTheirPointOfSaleIsClosed)
{
    execute("update PEDIDOS set PTVT_ID = 2 where PEDI_ID = 1");
    execute("update PUNTO_VENTA set PREF_PRE = 'FB', PTVT_FECCIE = iif(PTVT_ID = 2, current_date, null)");
    Form &f = startFor("900123456");
    expect("El punto de venta 2 esta cerrado a la fecha " + Value(QDate::currentDate()).text());
    ::enter(f, "FACT_PEDIDO", "PB000001");
    save();
    EXPECT_EQ(last()["PTVT_ID"], 1);
}

TEST_F(TakenDocuments, LeaveTheNextSaleAtTheCashiersOwnPointOfSale)
{
    execute("update PEDIDOS set PTVT_ID = 2 where PEDI_ID = 1");
    execute("update PUNTO_VENTA set PREF_PRE = 'FB'");
    fdm.punto_venta = "1";
    Form &f = open("Tffactventa");
    ::enter(f, "TERC_NIT", "900123456");
    ::enter(f, "FACT_PEDIDO", "PB000001");
    save();
    EXPECT_EQ(last()["PTVT_ID"], 2);
    EXPECT_EQ(shown(f, "PTVT_ID"), "1");
}

static const QString letGo =
    "Va a perder la relación con el documento previamente traído lo cual afectará el control de faltantes. "
    "Para conservar la relación seleccione NO, para reemplazarla por %1 actual seleccion ACEPTAR";

TEST_F(TakenDocuments, BringTheSellerOfTheirPointOfSale)
{
    set("FACTURACION", "FACTURAS", "RESTRINGIR VENDEDORES POR PUNTO DE VENTA", "SI");
    execute("update PEDIDOS set TERC_NIT = '900123456', PTVT_ID = iif(PEDI_ID = 1, 2, 1), VEND_COD = iif(PEDI_ID = 1, 1, 3) where PEDI_ID in (1, 2)");
    execute("update PUNTO_VENTA set PREF_PRE = 'FB'");
    execute("update CLIENTES set VEND_COD = 2");
    execute("update CLIENTE_SUCURSALES set VEND_COD = 2");
    fdm.punto_venta = "1";
    Form &f = startFor("900123456");
    ::enter(f, "FACT_PEDIDO", "PB000001");
    EXPECT_EQ(shown(f, "PTVT_ID") + shown(f, "VEND_COD"), "21");
    expect(letGo.arg("el pedido"), Answer::Ok);
    expect("Perderá los items actuales y se reemplazarán por los items del pedido?", Answer::Yes);
    ::enter(f, "FACT_PEDIDO", "PB000002");
    EXPECT_EQ(shown(f, "PTVT_ID") + shown(f, "VEND_COD"), "13");
    save();
}

TEST_F(TakenDocuments, CostWhatWasAgreedWithVatOrWithoutIt)
{
    const struct { const char *ordered, *sold, *total; } cases[] = {
        {"N", "N", "266906"}, {"N", "S", "266906"}, {"S", "N", "230460"}, {"S", "S", "230460"}};
    for (auto &c : cases) {
        execute("update PEDIDOS set PEDI_IVAINC = ? where PEDI_ID = 1", {c.ordered});
        execute("update PREFIJOS set PREF_IVAINC = ? where TIDO_COD = 31", {c.sold});
        Form &f = Form::find("Tffactventa") ? startAgain() : startFor("900123456");
        ::enter(f, "FACT_PEDIDO", "PB000001");
        EXPECT_EQ(shown(f, "FACT_TOTAL"), c.total) << c.ordered << c.sold;
    }
    startAgain();
}

// 100 dollars are 400,000 pesos when they are ordered, and 410,000 when they are charged.
TEST_F(TakenDocuments, CostAsManyDollarsAsWereAgreed)
{
    execute("update TASA_CAMBIO_MONEDA set TACA_VALOR = 4100");
    execute("update PEDIDOS set PEDI_MONEDA = 1, PEDI_TRM = 4000, PEDI_ADICIONAL = 40000 where PEDI_ID = 1");
    execute("update PEDIDOS_DETALLE set PEDE_PRUNIT = 400000 where PEDI_ID = 1");
    const struct { const char *currency, *price, *more; } cases[] = {
        {"ORIGEN", "100.00", "10"}, {"LOCAL", "400,000.00", "40000"}};
    for (auto &[currency, price, more] : cases) {
        set("FACTURACION", "DOCUMENTOS",
            "TRAER DOCUMENTOS RELACIONADOS EN LA MONEDA DE ORIGEN O EN LA MONEDA LOCAL", currency);
        Form &f = startFor("900123456");
        ::enter(f, "FACT_PEDIDO", "PB000001");
        EXPECT_EQ(cell(f, "CDetalle", 0, "FADE_PRUNIT"), price);
        EXPECT_EQ(shown(f, "FACT_ADICIONAL"), more);
        expect("Si cancela ahora perderá los datos no grabados, continuar?", Answer::Yes);
        press("Esc");
    }
}

TEST_F(TakenDocuments, CostTheSameWithAnotherPrefix)
{
    execute("update USUARIO set PTVT_ID = 0");
    Form &f = startFor("900123456");
    ::enter(f, "FACT_PEDIDO", "PB000001");
    const Amount agreed = f.findChild<FieldWidget *>("FACT_TOTAL")->field;
    expect("Hay artículos registrados en la bodega anterior, actualizar el detalle a la nueva bodega?", Answer::No);
    f.findChild<FieldWidget *>("PREF_PRE")->field = "FC"; // whose prices include VAT
    EXPECT_EQ(f.findChild<FieldWidget *>("FACT_TOTAL")->field.amount(), agreed);
    settle();
    startAgain();
}

TEST_F(TakenDocuments, WhatIsLeftOfABoxComesByThePiece)
{
    execute("delete from PEDIDOS_DETALLE where PEDI_ID = 1 and PEDE_ITEM <> 2");
    execute(
        "update PEDIDOS_DETALLE set PEDE_CANT = 1, PEDE_UNIDAD = 'CAJA', PEDE_FACTOR = 24, PEDE_PRUNIT = 240000 where PEDI_ID = 1");
    for (const char *taken : {"7", "16", "1"}) {          // of 24
        Form &f = startFor("900123456");
        ::enter(f, "FACT_PEDIDO", "PB000001");
        if (*taken == '7') EXPECT_EQ(cell(f, "CDetalle", 0, "FADE_UNIDAD"), "CAJA");
        else EXPECT_EQ(cell(f, "CDetalle", 0, "FADE_PRUNIT"), "10,000.00");
        lines(f)["FADE_UNIDAD"] = "UNIDAD";
        lines(f)["FADE_CANT"] = Amount(taken);
        lines(f)["FADE_PRUNIT"] = 10000;
        save();
        EXPECT_EQ(moved(), -Amount(taken));
    }
    EXPECT_EQ(value("select PEDE_FACTURAD from PEDIDOS_DETALLE where PEDI_ID = 1").amount(), 1);
}

// Two boxes and five pieces of one article are 53 pieces, also where the code of the box was scanned.
TEST_F(TakenDocuments, AreAddedUpInPieces)
{
    set("FACTURACION", "DOCUMENTOS", "SUMAR CANTIDADES PENDIENTES AL CONSOLIDAR DOCUMENTOS", "SI");
    execute("update PEDIDOS set TERC_NIT = '900123456' where PEDI_ID = 2");
    execute("delete from PEDIDOS_DETALLE where PEDI_ID in (1, 2) and PEDE_ITEM > 1");
    execute(
        "update PEDIDOS_DETALLE set ARTI_COD = '000080', PEDE_CODBAR = '17709990000808', PEDE_CANT = 2, PEDE_UNIDAD = 'CAJA', "
        "PEDE_FACTOR = 24, PEDE_PRUNIT = 240000 where PEDI_ID = 1");
    execute(
        "update PEDIDOS_DETALLE set ARTI_COD = '000080', PEDE_CODBAR = '000080', PEDE_CANT = 5, PEDE_PRUNIT = 10000 where PEDI_ID = 2");
    Form &f = startFor("900123456");
    inDialogs({[] { press("Ctrl+Space"); press("Down"); press("Ctrl+Space"); press("F4"); }}, [] { press("F7"); });
    ASSERT_EQ(lines(f).count(), 1);
    for (auto &[field, value] :
        {std::pair("FADE_CANT", "53.00"), {"FADE_UNIDAD", "UNIDAD"}, {"FADE_PRUNIT", "10,000.00"}})
        EXPECT_EQ(cell(f, "CDetalle", 0, field), value) << field;
    save();
    EXPECT_EQ(moved(), -53);
}

TEST_F(TakenDocuments, ANumberStaysOnlyWhereItsDocumentWasTaken)
{
    for (const char *type : {"DEL PEDIDO", "DE LA REMISION"})
        set("FACTURACION", "FACTURAS", QString("VALIDAR NUMERO ") + type, "NO");
    execute("update PEDIDOS set TERC_NIT = '900234567' where PEDI_ID in (3, 4)");
    execute("update PEDIDOS_DETALLE set PEDE_FACTURAD = PEDE_CANT where PEDI_ID = 4");
    Form &f = startFor("900234567");
    inDialogs({[] { press("Esc"); }}, [&] { ::enter(f, "FACT_PEDIDO", "?"); });
    EXPECT_EQ(shown(f, "FACT_PEDIDO"), "");
    ::enter(f, "FACT_PEDIDO", "PB000003");                // not approved
    EXPECT_EQ(shown(f, "FACT_PEDIDO"), "");
    expect("Documento totalmente facturado.");
    ::enter(f, "FACT_PEDIDO", "PB000004");
    EXPECT_EQ(shown(f, "FACT_PEDIDO"), "");
    ::enter(f, "FACT_PEDIDO", "OC-4711");                 // the customer's own
    EXPECT_EQ(shown(f, "FACT_PEDIDO"), "OC-4711");

    ::enter(f, "FACT_COTIZACI", "CB000002");
    EXPECT_EQ(shown(f, "FACT_COTIZACI"), "CB000002");
    expect(letGo.arg("el pedido"), Answer::No);
    ::enter(f, "FACT_PEDIDO", "PB000002");
    EXPECT_EQ(shown(f, "FACT_PEDIDO"), "OC-4711");
    expect(letGo.arg("el pedido"), Answer::Ok);
    expect("Perderá los items actuales y se reemplazarán por los items del pedido?", Answer::Yes);
    ::enter(f, "FACT_PEDIDO", "PB000002");
    EXPECT_EQ(shown(f, "FACT_COTIZACI"), "");
    save();
    EXPECT_EQ(last()["FACT_PEDIDO"].text(), "PB000002");
}

TEST_F(TakenDocuments, WhatWasDeliveredGoesWithItsNote)
{
    set("FACTURACION", "FACTURAS", "PERMITIR CAMBIAR EL CLIENTE CUANDO HAY ITEMS DIGITADOS", "SI");
    Form &f = startFor("900123456");
    ::enter(f, "FACT_REMISION", "RB000001");
    ::enter(f, "TERC_NIT", "900345678");
    EXPECT_TRUE(lines(f).isEmpty());
    ::enter(f, "FACT_REMISION", "RB000002");
    EXPECT_EQ(lines(f).count(), 4);
    expect(letGo.arg("la remisión"), Answer::Ok);
    ::go(f, "FACT_REMISION"); press("Delete"); press("Return");
    EXPECT_TRUE(lines(f).isEmpty());
    grid(f, "CDetalle").setFocus();
    line("000002", "3");
    save();
    EXPECT_EQ(moved(), -3);
}

// What was ordered at the counter is charged to the hotel, under the hotel's name.
TEST_F(TakenDocuments, LeaveTheBuyerHisName)
{
    set("FACTURACION", "DOCUMENTOS",
        "TRAER DOCUMENTOS PENDIENTES DEL CLIENTE DE CONTADO EN DOCUMENTOS DE OTROS CLIENTES", "SI");
    execute(
        "update PEDIDOS set TERC_NIT = (select first 1 TERC_NIT from PUNTO_VENTA where TERC_NIT <> '') where PEDI_ID = 1");
    Form &f = startFor("900234567");
    const QString name = shown(f, "FACT_NOMTERC");
    ::enter(f, "FACT_PEDIDO", "PB000001");
    EXPECT_EQ(lines(f).count(), 3);
    save();
    EXPECT_EQ(last()["FACT_NOMCLIENTE"].text(), name);

    execute("update PEDIDOS set TERC_NIT = '222222222222', PEDI_NOMTERC = 'Ana Paz' where PEDI_ID = 2");
    ::enter(startFor("222222222222"), "FACT_PEDIDO", "PB000002");         // she has no NIT, and is known by her name
    save();
    EXPECT_EQ(last()["FACT_NOMCLIENTE"].text() + last()["FACT_NOMTERC"].text(), "Ana PazAna Paz");
}

// Orders that were put together go with their customer, and the next one's are taken as ever.
TEST_F(TakenDocuments, AnotherCustomersOrderIsTakenAfterThem)
{
    set("FACTURACION", "FACTURAS", "PERMITIR CAMBIAR EL CLIENTE CUANDO HAY ITEMS DIGITADOS", "SI");
    Form &f = startFor("900123456");
    inDialogs({[] { press("Ctrl+Space"); press("F4"); }}, [] { press("F7"); });
    expect(
        "Hay un documento relacionado previamente digitado se perderá la relacion con este documento, adicionalmente se recomienda borrar "
        "los items. Desea borrar los items previamente digitados?",
        Answer::Yes);
    ::enter(f, "TERC_NIT", "900234567");
    ::enter(f, "FACT_PEDIDO", "PB000002");
    EXPECT_EQ(lines(f).count(), 3);
    save();
}

TEST_F(TakenDocuments, NobodyIsInvoicedMoreThanHeGot)
{
    Form &f = startFor("900123456");
    ::enter(f, "FACT_REMISION", "RB000001");
    lines(f).first();
    lines(f)["FADE_CANT"] = 13;                           // of 12
    expect("la Cantidad del articulo 000033 es mayor que la digitada en el documento original.");
    press("F2");
    lines(f)["FADE_CANT"] = 12;
    lines(f).post();
    expect("No se encontró el artículo en el documento relacionado.");
    grid(f, "CDetalle").go(lines(f)["FADE_CODBAR"]);
    type("000002"); press("Return");                      // whose goods would never leave
    EXPECT_EQ(cell(f, "CDetalle", 0, "FADE_CODBAR"), "000033");
    save();
    EXPECT_EQ(last()["FACT_REMISION"].text(), "RB000001");
}

// Nobody has ordered what the program adds itself: the rates of a kit, and the freight, also where nothing else may be added.
TEST_F(TakenDocuments, CarryTheirKitsAndTheirFreight)
{
    set("FACTURACION", "DOCUMENTOS", "FACTURAR ENSAMBLES DISCRIMINANDO TARIFAS DE IVA DE LOS COMPONENTES", "SI");
    execute("update PREFIJOS set PREF_FLETE = 'S' where TIDO_COD = 31");
    execute("update CIUDADES set CIUD_FLETE = 2");
    execute(
        "update PEDIDOS_DETALLE set ARTI_COD = '000388', PEDE_CODBAR = '000388', PEDE_REFERENCIA = '.t' where PEDI_ID = 1 and PEDE_ITEM = 1");
    execute(
        "insert into PEDIDOS_DETALLE (PEDI_ID, PEDE_ITEM, ARTI_COD, PEDE_CANT, PEDE_FACTOR, PEDE_PRUNIT, PEDE_REFERENCIA) "
        "values (1, 9, '.t2', 12, 1, 4370, '.t1')");
    for (auto &[field, number] : {std::pair("FACT_PEDIDO", "PB000001"), {"FACT_REMISION", "RB000001"}}) {
        Form &f = startFor("900123456");
        ::enter(f, field, number);
        set("FACTURACION", "DOCUMENTOS", "CONTROLAR TRANSPORTADORES CON CODIGO", "SI");
        expect("Debe indicar un transportador.");
        press("F2");
        set("FACTURACION", "DOCUMENTOS", "CONTROLAR TRANSPORTADORES CON CODIGO", "NO");
        save();
        EXPECT_EQ(last()[field].text(), number);
        EXPECT_GT(value("select FADE_TOTAL from FACTURAS_DETALLE where ARTI_COD = '.flete' and FACT_ID = ?",
                      {last()["FACT_ID"]})
                      .amount(),
            0);
    }
    EXPECT_EQ(value("select count(*) from FALTANTE_DOCUMENTO(34, 31, 1)").integer(), 0);
}

TEST_F(TakenDocuments, DontHideThatTheirCustomerIsBlocked)
{
    const QString blocked = "Cliente inactivo o bloqueado. consulte el estado del cliente.";
    execute("update PEDIDOS set TERC_NIT = '900678901' where PEDI_ID = 1");
    expect(blocked);
    Form &f = startFor("900678901");
    ::enter(f, "FACT_PEDIDO", "PB000001");
    expect(blocked);
    press("F2");
    EXPECT_EQ(
        value("select count(*) from FACTURAS where TERC_NIT = '900678901' and FACT_FECHA = current_date").integer(), 0);
    startAgain();
}

TEST_F(TakenDocuments, WhatWasDeliveredIsBilledThoughItsCustomerMayBuyNothingMore)
{
    const QString blocked = "Cliente inactivo o bloqueado. consulte el estado del cliente.";
    execute("update CLIENTES set CLIE_RTEFTE = 2.5 where TERC_NIT = '900123456'");
    execute("update TERCEROS set TERC_ESTADO = 'N' where TERC_NIT = '900123456'");
    expect(blocked);
    Form &f = startFor("900123456");
    ::enter(f, "FACT_REMISION", "RB000001");
    EXPECT_EQ(shown(f, "FACT_RTFTEPOR"), "2.5");
    save();
    EXPECT_EQ(last()["FACT_REMISION"].text(), "RB000001");
    const QString name = value("select TERC_NOM from TERCEROS where TERC_NIT = '900123456'").text();
    EXPECT_EQ(last()["FACT_NOMCLIENTE"].text() + last()["FACT_NOMTERC"].text(), name + name);
    EXPECT_EQ(moved(), 0);
    expect(blocked);
    ::enter(f, "TERC_NIT", "900123456");
    go(f, "CDetalle");
    line("000002", "1");
    expect(blocked);
    press("F2");
    expect("Si cancela ahora perderá los datos no grabados, continuar?", Answer::Yes);
    press("Esc");
}

// Margarine, with 173 in the lot that expires first and 171 in the other one.
TEST_F(TakenDocuments, GoodsLeaveFromALotThatHoldsThem)
{
    Form &f = startFor("900123456");
    grid(f, "CDetalle").setFocus();
    for (const char *quantity : {"100", "100", "80"}) line("000029", quantity);
    const auto lot = [&](int row) {
        return cell(f, "CDetalle", row, "FADE_LOTE") + " " + cell(f, "CDetalle", row, "FADE_CANT");
    };
    EXPECT_EQ(lot(0), "A-1001 100.00");
    EXPECT_EQ(lot(1), "A-1002 100.00");
    EXPECT_EQ(lot(2), "A-1001 73.00");                    // what is left there
    lines(f).moveTo(1);
    lines(f)["FADE_LOTE"] = "NONE";
    EXPECT_EQ(lot(1), "A-1002 100.00");
    lines(f)["FADE_CODBAR"] = "000002";
    EXPECT_EQ(lot(1), " 100.00");
    execute("update LOTES set LOTE_VENCE = current_date - 1 where LOTE_NRO = 'A-1001'");
    lines(f)["FADE_CODBAR"] = "000029";
    lines(f)["FADE_LOTE"] = "A-1001";
    EXPECT_EQ(lot(1), "A-1002 100.00");
    expect("El saldo del artículo 000029 en el lote A-1001 es insuficiente. Disponible:0.00");
    press("F2");
    startAgain();
}
