// Orders at the keyboard: what they promise, and what is paid for them in advance.
#include "services/dmfact.h"
#include "support/company.h"
#include "support/keyboard.h"
#include "toolkit/fields.h"
#include <QPushButton>
#include <QtTest/QTest>

struct Orders : Company {
    void SetUp() override { showDesk(); }
    void TearDown() override { closeForms(); }
    Form &start(const char *customer = "900234567")
    {
        Form &f = open("Tfpedido");
        ::enter(f, "TERC_NIT", customer);
        go(f, "CDetalle");
        return f;
    }
    static void save(const char *print = "Tfimprpedido") { saveUnprinted(print); }
    static void abandon()
    {
        expect("Si cancela ahora perderá los datos no grabados, continuar?", Answer::Yes);
        press("Esc");
    }
    Row last() { return fdm.Quorvan.row("select first 1 * from PEDIDOS order by PEDI_ID desc"); }
    QString stored()                                      // of the last order
    {
        return value("select list(trim(ARTI_COD) || ' ' || cast(PEDE_CANT as numeric(9,2)) || ' ' || PEDE_UNIDAD || ' ' || BODE_COD, ', ') "
                     "from (select * from PEDIDOS_DETALLE where PEDI_ID = (select max(PEDI_ID) from PEDIDOS) order by PEDE_ITEM)")
            .text();
    }
};

TEST_F(Orders, AnAdvanceIsPaidAsTypedAndStoredWithItsOrder)
{
    execute("update PREFIJOS set PREF_ACTUAL = '000900' where PREF_PRE = 'PB'");
    Form &f = start();
    line("000002", "12");
    inDialogs({[] {
        EXPECT_EQ(QApplication::activeModalWidget()->windowTitle(), "Anticipo sobre el pedido");
        GridView &payments = grid(*QApplication::activeModalWidget(), "CRecipago");
        payments.go(payments.data()["RCPA_MONTO"]);
        type("20000"); press("Return");
        payments.go(payments.data()["RCPA_MONTO"]);
        type("5000"); press("Return");
        press("F2");                                      // the line that proposes the rest is dropped
    }}, [] { press("F4"); });
    save();
    const Row order = last();
    EXPECT_EQ(value("select count(*) from ANTICIPOS_CLIENTE where ANCL_FECHA = current_date").integer(), 1);
    const Row paid = fdm.Quorvan.row(
        "select RECA_NUMERO, RECA_CONC, RCDE_TIPODOC, RCDE_PREFIJO || RCDE_NUMERO, A.PREF_PRE || ANCL_NUMERO, RECA_MONTO, "
        "ANCL_BASE + ANCL_IVAMONTO - ANCL_RTFTEMONTO - ANCL_RTIVAMONTO - ANCL_RTICAMONTO, R.RECA_ID, ANCL_ID, "
        "(select count(*) from RECIBOS_CAJA_PAGO P where P.RECA_ID = R.RECA_ID) "
        "from CONSOLIDADO_FALTANTES join RECIBOS_CAJA R on RECA_ID = COFA_IDORI join RECIBOS_CAJA_DETALLE D on D.RECA_ID = R.RECA_ID "
        "join ANTICIPOS_CLIENTE A on ANCL_ID = RCDE_IDDOC where COFA_TIPOORI = 61 and COFA_TIPODES = 34 and COFA_IDDES = ?",
        {order["PEDI_ID"]});
    ASSERT_TRUE(paid);
    const QString number = order["PREF_PRE"].text() + order["PEDI_NUMERO"].text();
    EXPECT_EQ(paid[0], order["PEDI_NUMERO"]);
    EXPECT_EQ(paid[1], "Anticipo pedido " + number);
    EXPECT_EQ(paid[2], 45);
    EXPECT_EQ(paid[3], paid[4]);
    EXPECT_EQ(paid[5].amount(), paid[6].amount());
    EXPECT_EQ(paid[5].amount(), 25000);
    EXPECT_EQ(paid[9], 2) << "as they were typed";
    EXPECT_EQ(value("select SALDO from SALDO_DOC_CARTERA(45, ?, current_date, 0)", {paid[8]}).amount(), -paid[5].amount());
    EXPECT_FALSE(value("select first 1 ENCO_CONSEC from COMPROBANTE_ENCABEZADO where ENCO_TIPOREF = 61 and ENCO_IDREF = ?", {paid[7]}).isNull());
    EXPECT_TRUE(grid(f, "CDetalle").data().isEmpty());
    expectSound();

    set("GENERAL", "GENERAL", "ESTABLECER CONTROL DEL PORQUE SE ANULAN LOS DOCUMENTOS", "NO");
    open("Tfbuscpedido");
    expect("Esta seguro de anular el pedido PB000900?", Answer::Yes);
    expect("El pedido fue cancelado con el recibo JB000900. Desea anular el recibo?", Answer::Yes);
    press("F3");
    EXPECT_EQ(value("select PEDI_ANULADO || RECA_ANULADO from PEDIDOS, RECIBOS_CAJA where PEDI_ID = ? and RECA_ID = ?",
        {order["PEDI_ID"], paid[7]}).text(), "SS");
    EXPECT_EQ(value("select SALDO from SALDO_DOC_CARTERA(45, ?, current_date, 0)", {paid[8]}).amount(), 0);
    expectSound();
}

TEST_F(Orders, TheAdvanceFollowsItsOrderOrIsAskedForAgain)
{
    const Value before = last()["PEDI_ID"];
    start();
    line("000002", "12");
    const auto half = [] {
        GridView &payments = grid(*QApplication::activeModalWidget(), "CRecipago");
        payments.go(payments.data()["RCPA_MONTO"]);
        type("20000"); press("Return"); press("Down");
        press("F2");
    };
    inDialogs({half}, [] { press("F4"); });
    line("000008", "5");
    inDialogs({[] { press("Esc"); }}, [] { press("F2"); });
    EXPECT_EQ(value("select count(*) from RECIBOS_CAJA where RECA_CONC starting with 'Anticipo' and RECA_FECHA = current_date").integer(), 0);
    EXPECT_EQ(last()["PEDI_ID"], before) << "nothing is stored while its payments don't add up";
    inDialogs({half}, [] { press("F4"); });
    execute("update PREFIJOS set PREF_ACTIVO = 'N' where TIDO_COD = 45");
    expect("Debe crear antes el prefijo para los anticipos de clientes.");
    press("F2");
    expect("Si cancela ahora perderá los datos no grabados, continuar?", Answer::Yes);
    press("Esc");
}

TEST_F(Orders, AnAdvanceThatFailsIsToldAndLeavesNothingBehind)
{
    execute("create trigger FAILS for RECIBOS_CAJA before insert as begin exception RULE 'La caja está cerrada.'; end");
    start();
    line("000002", "12");
    inDialogs({[] { press("F2"); }}, [] { press("F4"); });
    const Value before = last()["PEDI_ID"];
    expect("La caja está cerrada.");
    expect("El pedido quedó grabado sin su anticipo.");
    save();
    EXPECT_EQ(last()["PEDI_ID"].integer(), before.integer() + 1);
    EXPECT_EQ(value("select count(*) from ANTICIPOS_CLIENTE where ANCL_FECHA = current_date").integer(), 0);
    expectSound();
}

// What is asked of the lines when an order is stored.
TEST_F(Orders, RepeatedLinesBecomeOneWhereTheyAgree)
{
    set("FACTURACION", "PEDIDOS", "SUMAR CANTIDADES DE ARTICULOS REPETIDOS", "SI");
    set("FACTURACION", "PEDIDOS", "REDONDEAR A UNIDADES ENTERAS LOS ITEMS DEL PEDIDO", "SI");
    set("FACTURACION", "DOCUMENTOS", "PERMITIR VARIAS OCURRENCIAS DEL MISMO ARTICULO EN UN DOCUMENTO", "SI");
    set("FACTURACION", "DOCUMENTOS", "PERMITIR CANTIDADES EN CERO", "SI");
    Form &f = start();
    line("000002", "2");
    line("000008", "0");
    line("000002", "3.5");
    line("000002", "1");
    GridView &lines = grid(f, "CDetalle");
    lines.data().moveTo(3);
    lines.go(lines.data()["PEDE_DTOPORC"]);
    type("5"); press("Return"); press("Down");
    save();
    EXPECT_EQ(stored(), "000002 6.00 UNIDAD 01, 000002 1.00 UNIDAD 01") << "5.5 at one price, and one with a discount";
    closeForms();

    const auto add = [this](std::initializer_list<std::array<const char *, 2>> what) {
        fdmfact.pedido_consultar = last()["PEDI_ID"].text();
        open("Tfconspedido");
        press("Ctrl+End"); press("Down");
        for (auto &[article, quantity] : what) line(article, quantity);
    };
    add({{"000002", "1.5"}, {"000008", "2.5"}});
    save();
    EXPECT_EQ(stored(), "000002 8.00 UNIDAD 01, 000002 1.00 UNIDAD 01, 000008 3.00 UNIDAD 01") << "added later";
    EXPECT_EQ(last()["PEDI_TOTAL"], value("select round(sum(PEDE_TOTAL)) from PEDIDOS_DETALLE where PEDI_ID = ?", {last()["PEDI_ID"]}));
    set("FACTURACION", "FACTURAS", "VERIFICAR CODIGOS DEL PEDIDO", "SI");
    add({{"000012", "1"}});
    save();
    add({{"000008", "1"}});
    expect("El articulo 000008 ya existe en el pedido.");
    press("F2");
    expect("Si cancela ahora perderá los datos no grabados, continuar?", Answer::Yes);
    press("Esc");
    EXPECT_EQ(value("select count(*) from PEDIDOS_DETALLE where PEDI_ID = ?", {last()["PEDI_ID"]}).integer(), 4);
}

TEST_F(Orders, WhatAnotherClerkJustPromisedIsNotPromisedAgain)
{
    set("INVENTARIO", "EXISTENCIAS", "ACCION A TOMAR SI LA EXISTENCIA ESTA RESERVADA", "PROHIBIR");
    start();
    line("000002", "1");
    const Value before = last()["PEDI_ID"];
    const Value free = value("select EXISTENCIA - RESERVADO from EXISTENCIAS_UNIDAD_BOD('000002', current_date, '', '01')");
    Statement::sent = [this, free](const QString &sql, const Values &, bool) {  // as soon as the save has passed its checks
        if (!sql.contains("select PREF_ACTUAL") || !sql.contains("with lock")) return;
        const auto done = std::exchange(Statement::sent, {});
        Connection other{Login{root + "/datos/001/quorvan.fdb"}};
        other.execute("update PEDIDOS_DETALLE set ARTI_COD = '000002', PEDE_CANT = ? where PEDI_ID = 5 rows 1", {free});
    };
    expect("La existencia en la bodega especificada esta reservada.\nDisponible: 0.00");
    press("F2");
    EXPECT_EQ(last()["PEDI_ID"], before);
    expect("Si cancela ahora perderá los datos no grabados, continuar?", Answer::Yes);
    press("Esc");
}

TEST_F(Orders, AKitIsSoldAsAllOfItsPartsOrNot)
{
    set("FACTURACION", "DOCUMENTOS", "FACTURAR ITEMS INDIVIDUALES DEL ENSAMBLE CON PRECIO COMO PORCENTAJE DEL PRECIO DEL ENSAMBLE", "SI");
    set("FACTURACION", "PEDIDOS", "NUMERO DE ITEMS EN PEDIDO", "5");
    const QString kit = value("select ARTI_COD from ARTICULO where ARTI_DES starting with 'Kit escolar'").text();
    const Value pencils = value("select ARPR_COMP from ARTICULOS_PRODUCTO where ARTI_COD = ? and ARPR_CANT = 2", {kit});
    execute("delete from UNIDAD_ARTICULO where ARTI_COD = ?", {pencils});
    execute("update or insert into UNIDAD_ARTICULO (ARTI_COD, UNAR_UNIDAD, UNAR_FACCAN, UNAR_FACPRE, UNAR_VENTA) values (?, 'DOCENA', 12, 12, 'S')",
        {pencils});
    Form &f = start();
    line("000002", "1");
    expect("No hay espacio en el pedido para los 5 componentes del ensamble " + kit + ".");
    line(qPrintable(kit), "6");
    GridView &lines = grid(f, "CDetalle");
    lines.data().cancel();
    EXPECT_EQ(lines.data().count(), 1);
    lines.data().remove();
    lines.data().append();
    lines.go(lines.data()["PEDE_CODBAR"]);
    line(qPrintable(kit), "6");
    EXPECT_EQ(lines.data().count(), 5);
    EXPECT_EQ(cell(f, "CDetalle", 1, "PEDE_CANT") + " " + cell(f, "CDetalle", 1, "PEDE_UNIDAD"), "1.00 DOCENA");
    expect("No puede borrar un item de un ensamble.");
    press("Ctrl+Delete");
    save();
    EXPECT_EQ(value("select count(*) from PEDIDOS_DETALLE where PEDI_ID = ? and PEDE_KIT = 'S'", {last()["PEDI_ID"]}).integer(), 5);
}

// It beeps, and the next article doesn't land in the last line.
TEST_F(Orders, AFullOneKeepsWhatItHas)
{
    set("FACTURACION", "PEDIDOS", "NUMERO DE ITEMS EN PEDIDO", "1");
    Form &f = start();
    type("000002"); press("Return"); type("5"); press("Return"); press("Left");
    const Amount total = grid(f, "CDetalle").data()["PEDE_TOTAL"];
    press("Down");
    type("000126"); press("Return"); type("4"); press("Return");
    EXPECT_EQ(grid(f, "CDetalle").data().count(), 1);
    EXPECT_EQ(grid(f, "CDetalle").data()["PEDE_TOTAL"], total);
    expect("Si cancela ahora perderá los datos no grabados, continuar?", Answer::Yes);
    press("Esc");
}

// Its two pieces of rice are sold in packs of 25, and the customer has a discount.
TEST_F(Orders, APartOfAKitCostsWhatItWouldAloneAndAQuotedKitStaysOne)
{
    set("FACTURACION", "DOCUMENTOS", "FACTURAR ITEMS INDIVIDUALES DEL ENSAMBLE CON PRECIO COMO PORCENTAJE DEL PRECIO DEL ENSAMBLE", "SI");
    set("FACTURACION", "PEDIDOS", "REDONDEAR A UNIDADES ENTERAS LOS ITEMS DEL PEDIDO", "SI");
    execute("delete from UNIDAD_ARTICULO where ARTI_COD = '000002'");
    execute("insert into UNIDAD_ARTICULO (ARTI_COD, UNAR_UNIDAD, UNAR_FACCAN, UNAR_FACPRE, UNAR_VENTA) values ('000002', 'BULTO', 25, 25, 'S')");
    const auto rice = [&] {
        return value("select PEDE_CANT || ' ' || PEDE_UNIDAD || ' ' || PEDE_PRUNIT || ' ' || PEDE_DTOPORC from PEDIDOS_DETALLE "
                     "where ARTI_COD = '000002' and PEDI_ID = ?", {last()["PEDI_ID"]}).text();
    };
    start();
    line("000002", "2");
    save();
    const QString alone = rice();
    closeForms();
    start();
    line("000387", "1");
    save();
    EXPECT_EQ(rice(), alone);
    closeForms();

    Form &quotation = open("Tfcotizacion");
    ::enter(quotation, "TERC_NIT", "900234567");
    go(quotation, "CDetalle");
    line("000387", "1");
    save("Tfimprcotizacion");
    closeForms();
    const Row quoted = fdm.Quorvan.row("select first 1 PREF_PRE || COTI_NUMERO, COTI_TOTAL from COTIZACIONES order by COTI_ID desc");
    ::enter(start(), "PEDI_COTIZACI", quoted[0].text());
    save();
    EXPECT_EQ(last()["PEDI_TOTAL"].amount(), quoted[1].amount());
    closeForms();
    expect("Documento totalmente facturado.");
    ::enter(start(), "PEDI_COTIZACI", quoted[0].text());
}

TEST_F(Orders, MoreMayBeOrderedThanWasQuoted)
{
    Form &quotation = open("Tfcotizacion");
    ::enter(quotation, "TERC_NIT", "900234567");
    go(quotation, "CDetalle");
    line("000002", "12");
    save("Tfimprcotizacion");
    quotation.close();
    Form &f = start();
    ::enter(f, "PEDI_COTIZACI", value("select PREF_PRE || COTI_NUMERO from COTIZACIONES order by COTI_ID desc rows 1").text().toLower());
    settle();
    GridView &lines = grid(f, "CDetalle");
    lines.go(lines.data()["PEDE_CANT"]);
    type("20"); press("Return"); press("Down");
    line("000008", "5");
    save();
    EXPECT_EQ(stored(), "000002 20.00 UNIDAD 01, 000008 5.00 UNIDAD 01");
    EXPECT_EQ(value("select first 1 CTDE_PEDIDO from COTIZACIONES_DETALLE order by COTI_ID desc").amount(), 12);
    expectSound();
}

// Insert begins a row above the others; whoever types on after its last column means another new one.
TEST_F(Orders, WhoAddsALineAndTypesOnChangesNoOtherLine)
{
    Form &f = start();
    line("000002", "5");
    GridView &g = grid(f, "CDetalle");
    press("Up"); press("Insert");
    fill({"000012", "1"});
    for (int i = 0; i < 12 && g.data()["ARTI_COD"].text() == "000012"; ++i) press("Return");
    line("000020", "2");
    EXPECT_EQ(g.data().count(), 3);
    EXPECT_TRUE(g.data().locate(g.data()["ARTI_COD"], "000002"));
    abandon();
}

TEST_F(Orders, ALineCanBeDeletedByTheMouse)
{
    const auto deletes = [](QWidget &f) {
        return std::ranges::any_of(f.findChildren<QPushButton *>(), [](auto *b) { return b->toolTip() == "Eliminar"; });
    };
    EXPECT_TRUE(deletes(open("Tfcotizacion")));
    EXPECT_TRUE(deletes(open("Tfpedido")));
}

// Shops of one customer may bear the same name.
TEST_F(Orders, ABranchIsChosenByWhereItIs)
{
    execute("update CLIENTE_SUCURSALES set CLSU_BARRIO = 'Chapinero' where TERC_NIT = '900123456' and CLCU_COD = '02'");
    Form &f = open("Tfpedido");
    ::enter(f, "TERC_NIT", "900123456");
    ::enter(f, "PEDI_SUCURSAL", "Chapinero");
    EXPECT_EQ(f.findChild<FieldWidget *>("PEDI_SUCURSAL")->field, "02");
}

TEST_F(Orders, AnAdvanceStaysWithWhoOrdered)
{
    start();
    line("000002", "12");
    expect("Debe borrar antes el detalle de la factura para poder cambiar el cliente.");
    inDialogs({[] {
        QWidget &customer = *QApplication::activeModalWidget()->findChild<FieldWidget *>("NOMBRE")->input();
        QTest::mouseDClick(&customer, Qt::LeftButton);
        press("F2");
    }, [] {
        press("Down", 2); press("Return");                // another one
    }}, [] { press("F4"); });
    save();
    EXPECT_EQ(value("select TERC_NIT from RECIBOS_CAJA where RECA_ID = (select max(RECA_ID) from RECIBOS_CAJA)"), "900234567");
}
