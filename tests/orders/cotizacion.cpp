// Quotations at the keyboard.
#include "support/company.h"
#include "support/keyboard.h"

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
    static void line(const char *code, const char *quantity)              // and the cursor on to the next one
    {
        type(code); press("Return"); type(quantity); press("Down");
    }
    static void save()                                    // and no paper
    {
        InDialog print("Tfimprcotizacion", [](Form &) { press("Esc"); });
        press("F2");
    }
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
    expect(full);
    project();
    EXPECT_TRUE(grid(f, "CDetalle").data().count() > 0);
    expect("Si cancela ahora perderá los datos no grabados, continuar?", Answer::Yes);
    press("Esc");
}
