// Orders at the keyboard, on the frame that the invoice stands on.
#include "support/company.h"
#include "support/keyboard.h"
#include "toolkit/fields.h"
#include "toolkit/gridmenu.h"

struct SalesEditors : Company {
    void SetUp() override { showDesk(); }
    void TearDown() override { closeForms(); }
    Row last(const char *table, const char *key)
    {
        return fdm.Quorvan.row(QString("select first 1 * from %1 order by %2 desc").arg(table, key));
    }
};

TEST_F(SalesEditors, AnOrderPromisesGoodsAndTheNextStandsReady)
{
    enter("VENDEDOR1");
    Form &f = open("Tfpedido");
    EXPECT_EQ(focus(), "TERC_NIT");
    type("900234567"); press("Return");
    EXPECT_EQ(focus(), "CDetalle");
    press("Return");
    EXPECT_EQ(focus(), "CDetalle") << "and an Enter too many leaves no line without its article";
    const auto reserved = [this] {
        return value("select RESERVADO from EXISTENCIAS_UNIDAD_BOD('000002', current_date, '', '01')").amount();
    };
    const Amount before = reserved();
    line("000002", "12");
    line("000008", "5");
    EXPECT_EQ(cell(f, "CDetalle", 1, "PEDE_TOTAL"), "26,085.15");
    for (const GridColumn &c : grid(f, "CDetalle").columns()) EXPECT_NE(c.field->name, "PEDE_LOTE");
    saveUnprinted("Tfimprpedido");
    const Row stored = last("PEDIDOS", "PEDI_ID");
    EXPECT_EQ(stored["PREF_PRE"].text(), "PB");
    EXPECT_EQ(stored["PEDI_TOTAL"].amount(), 78770);
    EXPECT_EQ(stored["PEDI_DIASCR"].integer(), 45);
    EXPECT_EQ(stored["PEDI_VALIDEZ"].integer(), 8);
    EXPECT_EQ(reserved(), before + 12);

    EXPECT_EQ(Form::find("Tfpedido"), &f);
    EXPECT_TRUE(grid(f, "CDetalle").data().isEmpty());
    EXPECT_EQ(focus(), "TERC_NIT");
}

TEST_F(SalesEditors, WhoLooksForAnArticleInVainGoesOnWithANewLine)
{
    Form &f = open("Tfpedido");
    type("900234567"); press("Return", 2);
    line("000002", "12");
    press("F9");
    settle();
    ASSERT_TRUE(Form::find("TFBuscarti"));
    press("Esc");
    settle();
    type("000008"); press("Return");
    EXPECT_EQ(cell(f, "CDetalle", 0, "PEDE_CODBAR"), "000002");
    EXPECT_EQ(cell(f, "CDetalle", 1, "PEDE_CODBAR"), "000008");
    expect("Si cancela ahora perderá los datos no grabados, continuar?", Answer::Yes);
    press("Esc");
}

TEST_F(SalesEditors, WhoStoodOnANewLineGetsOneAgain)
{
    set("FACTURACION", "FACTURAS", "MOSTRAR OBSERVACIONES DEL CLIENTE AL LLAMARLO EN LA FACTURA", "NO");
    set("FACTURACION", "DOCUMENTOS", "TRAER PRECIOS MINIMO SUMANDO CANTIDADES POR GRUPO Y MARCA", "SI");
    const std::pair<const char *, std::function<void()>> steps[] = {{"F3", [] { press("F3"); }},
        {"Shift+F8", [] { press("Shift+F8"); press("F5"); }}, {"Shift+F11", [] { press("Shift+F11"); press("Esc"); }},
        {"F4", [] { inDialogs({[] { press("F2"); }}, [] { press("F4"); }); }}, {"F2", [this] {
            execute("update CLIENTES set CLIE_CUPO = 1");
            expect("Desea recalcular los descuentos por escalas de grupo?", Answer::No);
            expect("Cupo de crédito insuficiente.");
            press("F2");
            execute("update CLIENTES set CLIE_CUPO = 99999999");
        }}};
    for (const char *form : {"Tffactventa", "Tfremision", "Tfpedido", "Tfcotizacion"}) {
        Form &f = open(form);
        fill({"900234567", ""});
        line("000002", "2");
        int lines = 1;
        for (auto &[key, step] : steps) {
            if (qstrcmp(form, "Tffactventa") != 0 && key[0] == 'F') continue;
            SCOPED_TRACE(QString("%1 %2").arg(form, key).toStdString());
            step();
            line("000008", "1");
            EXPECT_EQ(grid(f, "CDetalle").data().count(), ++lines);
        }
        expect("Si cancela ahora perderá los datos no grabados, continuar?", Answer::Yes);
        press("Esc");
    }
}

TEST_F(SalesEditors, WhoIsExemptPaysNoVatInThePriceAlsoWhenHeIsNamedLast)
{
    execute("update PREFIJOS set PREF_IVAINC = 'S' where TIDO_COD in (34, 35)");
    for (const char *form : {"Tfcotizacion", "Tfpedido"}) {
        Form &f = open(form);
        const char *total = qstrcmp(form, "Tfpedido") ? "COTI_TOTAL" : "PEDI_TOTAL";
        const auto shown = [&] { return f.findChild<FieldWidget *>(total)->field.amount(); };
        go(f, "CDetalle");
        line("000021", "10");
        const Amount whole = shown();
        ::enter(f, "TERC_NIT", "900567890");
        EXPECT_EQ(shown(), Amount(whole / Amount("1.19")).rounded(0)) << form;
        if (!qstrcmp(form, "Tfcotizacion")) {
            ::enter(f, "TERC_NIT", "900234567");
            EXPECT_EQ(shown(), whole) << "it can be made out to another one";
        }
        expect("Si cancela ahora perderá los datos no grabados, continuar?", Answer::Yes);
        press("Esc");
    }
}

// Nobody waits until a form has opened, or counts how often Enter was pressed.
TEST_F(SalesEditors, TheSameKeysLeadIntoAllOfThem)
{
    set("FACTURACION", "DEVOLUCIONES", "PERMITIR DEVOLVER ITEMS NO FACTURADOS", "SI");
    set("FACTURACION", "FACTURAS", "MOSTRAR OBSERVACIONES DEL CLIENTE AL LLAMARLO EN LA FACTURA", "NO");
    for (const char *form : {"Tffactventa", "Tfremision", "Tfdevolucion", "Tfcotizacion", "Tfpedido"}) {
        SCOPED_TRACE(form);
        Form &f = *Form::open(form);                      // and nothing else has had its turn yet
        fill({"900234567", "", "000002", "12"});
        EXPECT_EQ(f.findChild<FieldWidget *>("TERC_NIT")->field, "900234567");
        EXPECT_EQ(grid(f, "CDetalle").data()["ARTI_COD"].text(), "000002");
        expect("Si cancela ahora perderá los datos no grabados, continuar?", Answer::Yes);
        press("Esc");
    }
}

TEST_F(SalesEditors, ALineThatIsRefusedGetsTheCursorWhereItStands)
{
    Form &f = open("Tffactventa");
    fill({"900234567"});
    for (auto [code, quantity] : {std::pair{"000002", "5"}, {"000008", "0"}, {"000001", "3"}}) {
        if (*quantity == '0') expect("No puede dejar la cantidad en cero.");
        line(code, quantity);
    }
    expect("No puede dejar la cantidad en cero.");
    press("F2");
    GridView &lines = grid(f, "CDetalle");
    EXPECT_EQ(lines.column()->name, "FADE_CANT");
    type("4"); press("Return");
    EXPECT_EQ(cell(f, "CDetalle", 1, "FADE_CANT"), "4.00");
    expect("Si cancela ahora perderá los datos no grabados, continuar?", Answer::Yes);
    press("Esc");
}

TEST_F(SalesEditors, ALineMayBeginAtItsDescription)
{
    Form &f = open("Tfcotizacion");
    fill({"900234567"});
    line("000002", "12");
    GridView &lines = grid(f, "CDetalle");
    lines.go(lines.data()["CTDE_DESC"]);
    press("Down"); type("Instalación"); press("Return");
    EXPECT_EQ(lines.data()["CTDE_DESC"].text(), "Instalación");
    expect("Si cancela ahora perderá los datos no grabados, continuar?", Answer::Yes);
    press("Esc");
}

TEST_F(SalesEditors, WhoLooksAtAnotherWindowGoesOnInHisLine)
{
    for (const char *form : {"Tffactventa", "Tfremision", "Tfpedido", "Tfcotizacion"}) {
        SCOPED_TRACE(form);
        Form &f = open(form);
        fill({"900234567"});
        line("000002", "5");
        fill({"000008"});                                 // its quantity comes next
        open("TFMarcas");
        press("Esc");
        type("7"); press("Down");
        EXPECT_EQ(grid(f, "CDetalle").data()["ARTI_COD"].at(1).text(), "000008");
        EXPECT_EQ(cell(f, "CDetalle", 1, qPrintable(grid(f, "CDetalle").columns()[0].field->name.left(5) + "CANT")), "7.00");
        expect("Si cancela ahora perderá los datos no grabados, continuar?", Answer::Yes);
        press("Esc");
    }
}

// A clerk who may give no discount, nor change prices, gives none by another way either.
TEST_F(SalesEditors, WhatIsNotAllowedIsLockedEverywhere)
{
    set("FACTURACION", "FACTURAS", "COLUMNAS DE DESCUENTO POR ITEM ADICIONALES", "SI");
    for (const char *may : {"PERMITIR DESCUENTOS DE PIE DE DOCUMENTO", "PERMITIR DESCUENTOS POR ITEM", "PERMITIR CAMBIAR BODEGA POR ITEM"})
        set("FACTURACION", "DOCUMENTOS", may, "NO");
    Form &f = open("Tfpedido");
    fill({"900234567", ""});
    line("000002", "12");
    GridView &g = grid(f, "CDetalle");
    DataSet &lines = g.data();
    const Field &total = f.findChild<FieldWidget *>("PEDI_TOTAL")->field;
    const Value before = total;
    for (const char *locked : {"PEDE_DTO1", "PEDE_DTO2", "PEDE_DTO3", "PEDE_IVAPORC", "BODE_COD"}) EXPECT_TRUE(lines[locked].readOnly) << locked;
    for (const char *less : {"PEDI_ADICIONAL", "PEDI_EXTRA"}) EXPECT_THROW(f.findChild<FieldWidget *>(less)->field.type("-500"), DataError) << less;
    g.setFocus();
    lines.first();
    press("F5");
    ::enter(f, "PEDE_REFERENCIA", ".t");                  // which would mark a kit whose value stands elsewhere
    press("F5");
    EXPECT_EQ(total, before);

    set("INVENTARIO", "EXISTENCIAS", "ACCION A TOMAR SI LA EXISTENCIA ES INSUFICIENTE", "PROHIBIR");
    g.setFocus();
    lines.append();
    expect("Existencia insuficiente en la bodega bodega 01\nDisponible: 101.00");
    fill({"000008", "9999"});
    EXPECT_EQ(g.column()->name, "PEDE_CANT") << "another warehouse can't be chosen";
    fill({"5"});

    set("FACTURACION", "DOCUMENTOS", "VALIDAR DESCUENTO MAXIMO POR CLIENTE", "PIE");
    set("FACTURACION", "DOCUMENTOS", "PERMITIR DESCUENTOS DE PIE DE DOCUMENTO", "SI");
    execute("update CLIENTES set CLIE_DTOMAX = 5");
    const auto leave = [] { expect("Si cancela ahora perderá los datos no grabados, continuar?", Answer::Yes); press("Esc"); };
    leave();
    Form &limited = open("Tfpedido");
    fill({"900234567", ""});
    line("000002", "12");
    ::enter(limited, "PEDI_DTOMONTO", "20000");
    EXPECT_EQ(limited.findChild<FieldWidget *>("PEDI_DTOMONTO")->field, Amount(before.amount() * 5 / 100).rounded(0)) << "his most";
    leave();
}

TEST_F(SalesEditors, LinesAreCopiedWithWhatCanBeTypedInThem)
{
    for (const char *may : {"SI", "NO"}) {
        set("FACTURACION", "FACTURAS", "PERMITIR MODIFICAR PRECIOS EN LA FACTURA", may);
        Form &f = open("Tffactventa");
        fill({"900234567", ""});
        line("000002", "3");
        line("000008", "2");
        GridView &g = grid(f, "CDetalle");
        const Amount once = g.data().sum(g.data()["FADE_TOTAL"]).amount();
        g.markAll();
        copyCells(g);
        pasteRows(g);
        EXPECT_EQ(g.data().count(), 4);
        EXPECT_EQ(g.data().sum(g.data()["FADE_TOTAL"]).amount(), once * 2) << may;
        expect("Si cancela ahora perderá los datos no grabados, continuar?", Answer::Yes);
        press("Esc");
    }
}
