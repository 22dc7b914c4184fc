// Quotations at the keyboard.
#include "services/dmfact.h"
#include "support/company.h"
#include "support/keyboard.h"
#include "toolkit/fields.h"

struct Quotations : Company {
    void SetUp() override { showDesk(); enter("VENDEDOR1"); }
    void TearDown() override { closeForms(); }
    Form &start(const char *customer = "900234567")
    {
        Form &f = open("Tfcotizacion");
        ::enter(f, "TERC_NIT", customer);
        go(f, "CDetalle");
        return f;
    }
    static void save() { saveUnprinted("Tfimprcotizacion"); }
    Row last() { return fdm.Quorvan.row("select first 1 * from COTIZACIONES order by COTI_ID desc"); }
};

TEST_F(Quotations, SurchargeAndDiscountMakeThePriceAndNothingIsReserved)
{
    set("FACTURACION", "COTIZACIONES", "PREGUNTAR PORCENTAJE DE RECARGO SOBRE EL PRECIO UNITARIO", "SI");
    const auto reserved = [this] {
        return value("select RESERVADO from EXISTENCIAS_UNIDAD_BOD('000002', current_date, '', '01')").amount();
    };
    const Amount before = reserved();
    Form &f = start();
    type("000002"); press("Return"); type("12");
    go(f, "CDetalle");
    grid(f, "CDetalle").go(grid(f, "CDetalle").data()["CTDE_RECARGO"]);
    type("10"); press("Return"); type("5"); press("Return"); press("Down");
    EXPECT_EQ(cell(f, "CDetalle", 0, "CTDE_TOTAL"), "56,179.20") << "12 x 4,480 x 1.10 x 0.95";
    line("000008", "5");
    expect("Descuento mayor que el total.");
    ::enter(f, "COTI_DTOPORC", "150");
    go(f, "COTI_EXTRA");
    type("1000"); press("Return");
    save();

    const Row stored = last();
    EXPECT_EQ(stored["PREF_PRE"].text() + stored["COTI_NUMERO"].text(), "CB000004");
    EXPECT_EQ(stored["COTI_VALIDEZ"], 30);
    EXPECT_EQ(stored["COTI_ESTADO"], 1);
    EXPECT_EQ(stored["COTI_TOTAL"].amount(), 83264);
    EXPECT_EQ(reserved(), before);
    EXPECT_EQ(focus(), "TERC_NIT") << "the next one stands ready";
    EXPECT_TRUE(grid(f, "CDetalle").data().isEmpty());
}

TEST_F(Quotations, AnInactiveCustomerGetsNoPrices)
{
    execute("update CLIENTES set CLIE_ESTADO = 'I' where TERC_NIT = '900234567'");
    Form &f = open("Tfcotizacion");
    expect("Cliente inactivo. Verifique el estado del cliente.");
    ::enter(f, "TERC_NIT", "900234567");
    EXPECT_EQ(focus(), "TERC_NIT");
}

TEST_F(Quotations, AProjectBringsItsCustomerAndNumbersNineOfThem)
{
    set("FACTURACION", "DOCUMENTOS", "AGRUPAR DOCUMENTOS DE VENTAS POR PROYECTO/NEGOCIO", "SI");
    set("FACTURACION", "DOCUMENTOS", "PREGUNTAR CENTRO DE COSTOS EN DOCUMENTOS DE VENTAS", "SI");
    Form &f = start();
    line("000002", "12");
    expect("Debe indicar un proyecto válido en la cotización.");
    expect("Debe indicar un centro de costo válido en la cotización.");
    press("F2");

    grid(f, "CDetalle").data().remove();
    const auto project = [&] { ::enter(f, "COTI_NEGOCIO", "000001"); };
    for (const char *reference : {"000001-1", "000001-2"}) {
        project();
        go(f, "CDetalle");
        line("000002", "1");
        save();
        const Row stored = last();
        EXPECT_EQ(stored["TERC_NIT"], "900345678");
        EXPECT_EQ(stored["COTI_REFERENCIA"], "0001-0001-0001");
        EXPECT_EQ(stored["COTI_NUMNEG"], reference);
    }
    project();
    go(f, "CDetalle");
    line("000002", "1");
    execute("update COTIZACIONES set COTI_NUMNEG = '000001-9' where COTI_NUMNEG = '000001-2'");
    const QString full = "El proyecto 000001 ya tiene nueve cotizaciones y no admite más.";
    expect(full);
    press("F2");                                          // somebody was quicker
    EXPECT_EQ(last()["COTI_NUMNEG"], "000001-9");
    go(f, "COTI_NEGOCIO");
    press("Delete"); press("Return");
    expect(full);
    project();
    EXPECT_TRUE(grid(f, "CDetalle").data().count() > 0);
    expect("Si cancela ahora perderá los datos no grabados, continuar?", Answer::Yes);
    press("Esc");
}

TEST_F(Quotations, AStoredOneKeepsItsFiguresUntilSomethingIsChanged)
{
    execute("update COTIZACIONES set COTI_TOTAL = 1234567, COTI_IVAMONTO = 999 where COTI_ID = 1");
    enter("SUPERVISOR");
    const auto show = []() -> Form & {
        fdmfact.concepto_elegido = "1";
        return open("Tfconscotizacion");
    };
    const auto total = [this] { return value("select COTI_TOTAL from COTIZACIONES where COTI_ID = 1").amount(); };
    Form *f = &show();
    EXPECT_EQ(f->windowTitle(), "Consulta de cotizaciones");
    EXPECT_EQ(f->findChild<FieldWidget *>("COTI_TOTAL")->field.amount(), 1234567);
    EXPECT_NE(cell(*f, "CDetalle", 0, "PrNeto"), "");
    ::enter(*f, "COTI_VALIDEZ", "15");
    save();
    EXPECT_EQ(value("select COTI_VALIDEZ from COTIZACIONES where COTI_ID = 1"), 15);
    EXPECT_EQ(total(), 1234567);
    EXPECT_EQ(Form::find("Tfconscotizacion"), nullptr);

    f = &show();
    grid(*f, "CDetalle").go(grid(*f, "CDetalle").data()["CTDE_CANT"]);
    type("1"); press("Return"); press("Down");
    save();
    EXPECT_LT(total(), 1234567);
    EXPECT_EQ(total(), value("select sum(CTDE_TOTAL) from COTIZACIONES_DETALLE where COTI_ID = 1").amount().rounded(0));
}

TEST_F(Quotations, AStoredOneMayHaveMoreLinesThanNewOnes)
{
    set("FACTURACION", "COTIZACIONES", "NUMERO DE ITEMS EN COTIZACION", "1");
    enter("SUPERVISOR");
    fdmfact.concepto_elegido = "1";
    Form &f = open("Tfconscotizacion");
    ::enter(f, "COTI_VALIDEZ", "15");
    save();
    EXPECT_EQ(value("select COTI_VALIDEZ from COTIZACIONES where COTI_ID = 1"), 15);
}

TEST_F(Quotations, WhatOthersDidMeanwhileIsNotWrittenOver)
{
    enter("SUPERVISOR");
    fdmfact.concepto_elegido = "1";
    Form &f = open("Tfconscotizacion");
    ::enter(f, "COTI_VALIDEZ", "15");
    execute("update COTIZACIONES set COTI_ANULADO = 'S' where COTI_ID = 1");
    expect("Mientras tanto la cotización fue anulada por SYSDBA. Consúltela de nuevo.");
    press("F2");
    EXPECT_EQ(value("select COTI_VALIDEZ from COTIZACIONES where COTI_ID = 1"), 30);
    expect("Si cancela ahora perderá los datos no grabados, continuar?", Answer::Yes);
    press("Esc");

    fdmfact.concepto_elegido = "1";
    open("Tfconscotizacion");
    press("Down", 9);
    EXPECT_EQ(grid(*Form::find("Tfconscotizacion"), "CDetalle").data().count(), 4) << "nobody adds to an annulled one";
    save();                                               // F2 prints it
}

TEST_F(Quotations, InDollarsItStaysInDollarsUntilSomebodySaysOtherwise)
{
    set("GENERAL", "GENERAL", "PREGUNTAR TASA DE CAMBIO EN DOCUMENTOS DE CARTERA", "SI");
    execute("update TASA_CAMBIO_MONEDA set TACA_VALOR = 4000");
    enter("SUPERVISOR");
    Form &f = start();
    line("000008", "5");
    ::enter(f, "COTI_EXTRA", "10");
    save();
    const Row made = last();
    const Amount dollars = made["COTI_TOTAL"].amount();
    EXPECT_LT(dollars, 20);
    const auto paper = [&](const char *foreign) {
        return value(QString("select first 1 TOTALFAC from IMPR_COTIZACION(?, '%1')").arg(foreign), {made["COTI_ID"]}).amount();
    };
    EXPECT_EQ(paper("S"), dollars);
    EXPECT_EQ(paper("N"), dollars * 4000);

    fdmfact.concepto_elegido = made["COTI_ID"].text();
    Form &again = open("Tfconscotizacion");
    go(again, "COTI_ENMONORI");
    press("Space");
    save();
    const Amount pesos = last()["COTI_TOTAL"].amount();
    EXPECT_LT(pesos - dollars * 4000, 40) << "a cent";
    EXPECT_EQ(paper("S"), dollars);
    EXPECT_EQ(paper("N"), pesos);
}

TEST_F(Quotations, WhatAnOrderTookStaysInIt)
{
    execute("update COTIZACIONES_DETALLE set CTDE_PEDIDO = 3 where COTI_ID = 1 and CTDE_ITEM = 1");
    enter("SUPERVISOR");
    fdmfact.concepto_elegido = "1";
    Form &f = open("Tfconscotizacion");
    GridView &lines = grid(f, "CDetalle");
    const auto change = [&](const char *quantity) {
        lines.go(lines.data()["CTDE_CANT"]);
        type(quantity); press("Return"); press("Down"); press("Up");
    };
    change("2");
    expect("Otros documentos ya tomaron 3.00 del artículo 000020: no puede quedar en menos.");
    press("F2");
    change("3");
    save();
    EXPECT_EQ(value("select CTDE_CANT from COTIZACIONES_DETALLE where COTI_ID = 1 and CTDE_ITEM = 1").amount(), 3);
}

TEST_F(Quotations, QuotationsOrdersAndNotesHaveAReference)
{
    set("FACTURACION", "DOCUMENTOS", "PREGUNTAR CENTRO DE COSTOS EN DOCUMENTOS DE VENTAS", "NO");
    for (const auto &[form, reference] : {std::pair("Tfcotizacion", "COTI_REFERENCIA"), {"Tfpedido", "PEDI_REFERENCIA"}, {"Tfremision", "REVT_REFERENCIA"}})
        EXPECT_TRUE(open(form).findChild<FieldWidget *>(reference)->field.visible) << form;
}

// They were made before anybody asked for centres.
TEST_F(Quotations, WithoutACostCentreAStoredOneKeepsItsReferenceAndSoDoesAnOrder)
{
    enter("SUPERVISOR");
    set("FACTURACION", "DOCUMENTOS", "PREGUNTAR CENTRO DE COSTOS EN DOCUMENTOS DE VENTAS", "SI");
    execute("update COTIZACIONES set COTI_REFERENCIA = 'Obra 7', COTI_PROY = null, COTI_CENTRO = null, COTI_SUBC = null where COTI_ID = 1");
    execute("update PEDIDOS set PEDI_REFERENCIA = 'Obra 7', PEDI_PROY = null, PEDI_CENTRO = null, PEDI_SUBC = null, PEDI_APROBADO = 'N' where PEDI_ID = 1");
    fdmfact.concepto_elegido = fdmfact.pedido_consultar = "1";
    for (const auto &[form, reference] : {std::pair("Tfconscotizacion", "COTI_REFERENCIA"), {"Tfconspedido", "PEDI_REFERENCIA"}}) {
        Form &f = open(form);
        go(f, reference);
        press("F5");
        for (int i = 0; i < 20 && focus() != "CDetalle"; ++i) press("Return");
        EXPECT_EQ(focus(), "CDetalle") << form;
        EXPECT_EQ(f.findChild<FieldWidget *>(reference)->field, "Obra 7");
    }
}

TEST_F(Quotations, WhoDescribesSomethingWithoutAnArticleWritesALineOfText)
{
    Form &f = start();
    line("000002", "12");
    GridView &lines = grid(f, "CDetalle");
    lines.go(lines.data()["CTDE_DESC"]);                  // of the new line, which is empty
    type("Instalación"); press("Return");
    EXPECT_EQ(lines.data()["ARTI_COD"], ".t");
    EXPECT_EQ(lines.data()["CTDE_DESC"], "Instalación");
    lines.go(lines.data()["CTDE_CANT"]);
    type("1"); press("Return");
    lines.go(lines.data()["CTDE_PRUNIT"]);
    type("50000"); press("Return"); press("Down");
    save();
    EXPECT_EQ(value("select CTDE_DESC from COTIZACIONES_DETALLE where COTI_ID = ? and ARTI_COD = '.t'", {last()["COTI_ID"]}), "Instalación");
}
