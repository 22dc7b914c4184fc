// Orders found: approved, released, annulled, invoiced; and each consulted as it was stored.
#include "services/dmfact.h"
#include "shell/handoff.h"
#include "support/company.h"
#include "support/keyboard.h"
#include "toolkit/fields.h"
#include <QLineEdit>

struct OrderSearch : Company {
    void SetUp() override { showDesk(); }
    void TearDown() override { closeForms(); }
    Form &search(const char *number)
    {
        Form &f = open("Tfbuscpedido");
        press("Alt+N");
        press("Shift+F12");
        type(QString(number).right(6)); press("Return");
        grid(f, "CBusccomp").data().locate(grid(f, "CBusccomp").data()["PREF_PRE"], QString(number).left(2));
        return f;
    }
    Form &consult(const char *id)
    {
        fdmfact.pedido_consultar = id;
        return open("Tfconspedido");
    }
    QString of(int id, const char *column) { return value(QString("select %1 from PEDIDOS where PEDI_ID = ?").arg(column), {id}).text(); }
};

TEST_F(OrderSearch, OneIsApprovedReleasedAndAnnulled)
{
    set("GENERAL", "GENERAL", "ESTABLECER CONTROL DEL PORQUE SE ANULAN LOS DOCUMENTOS", "NO");
    search("PB000003");
    expect("Esta seguro de aprobar el pedido PB000003?", Answer::Yes);
    press("F2");
    EXPECT_EQ(of(3, "PEDI_APROBADO"), "S");
    expect("Esta seguro de descargar las reservas del pedido PB000003?", Answer::Yes);
    press("F6");
    EXPECT_EQ(of(3, "PEDI_VALIDEZ"), "-1");
    press("F9");
    EXPECT_GT(grid(*Form::find("Tfbuscpedido"), "CDescuentos").data().count(), 1);
    press("Esc");
    expect("Esta seguro de anular el pedido PB000003?", Answer::Yes);
    press("F3");
    EXPECT_EQ(of(3, "PEDI_ANULADO"), "S");
    press("F2");
    EXPECT_NE(Form::find("Tfbuscpedido"), nullptr);
}

TEST_F(OrderSearch, DiscountsAreThoseThatWereGiven)
{
    execute("update PEDIDOS set PEDI_IVAINC = 'S' where PEDI_ID = 1");
    execute("update CLIENTES set CLIE_EXENTO = 'S' where TERC_NIT = (select TERC_NIT from PEDIDOS where PEDI_ID = 1)");
    execute("update PEDIDOS_DETALLE D set LIPR_COD = 2, PEDE_IVAPORC = 0, PEDE_DTOPORC = 10, PEDE_DTO1 = 5, PEDE_PRUNIT = "
            "(select PRAR_FIJO * 100 / (100 + TAIV_PORC) from PRECIOS_ARTICULO P join ARTICULO A on A.ARTI_COD = P.ARTI_COD "
            "join TARIFA_IVA T on T.TAIV_COD = A.TAIV_COD where P.ARTI_COD = D.ARTI_COD and P.LIPR_COD = 2) where PEDI_ID = 1");
    EXPECT_EQ(value("select list(distinct cast(DTO as numeric(9,1))) from DESCUENTOS_PEDIDO(1)").text(), "14.5");
}

TEST_F(OrderSearch, OneKeyMakesTheInvoice)
{
    search("PB000001");
    expect("Recibe mercancía hasta las 11 a.m.");
    press("F7");
    press("F7");
    Form *invoice = Form::find("Tffactventa");
    ASSERT_NE(invoice, nullptr);
    settle();
    EXPECT_EQ(invoice->findChild<FieldWidget *>("FACT_PEDIDO")->field.text(), "PB000001");
    EXPECT_GT(grid(*invoice, "CDetalle").data().count(), 0);
    expect("Si cancela ahora perderá los datos no grabados, continuar?", Answer::Yes);
    press("Esc");
}

TEST_F(OrderSearch, AnApprovedOneIsOnlyPrintedAndAnotherArticleIsPutOnRecord)
{
    Form &f = consult("1");
    EXPECT_TRUE(f.findChild<FieldWidget *>("PEDI_DTOPOR")->field.readOnly);
    for (const char *taken : {"PEDI_COTIZACI", "PEDI_NEGOCIO"})
        EXPECT_TRUE(f.findChild<FieldWidget *>(taken)->findChild<QLineEdit *>()->actions().isEmpty()) << "it takes no more";
    go(f, "CDetalle");
    const Row line = fdm.Quorvan.row("select first 1 ARTI_COD, PEDE_ITEM from PEDIDOS_DETALLE where PEDI_ID = 1 order by PEDE_ITEM");
    press("F9");
    EXPECT_EQ(focus(), "NUEVO");
    expect("Debe indicar el nuevo código");
    press("F2");
    expect("No se encontró el artículo 999999");
    type("999999"); press("Return");
    type("000008"); press("Return");
    press("F2");
    EXPECT_EQ(value("select ARTI_COD from PEDIDOS_DETALLE where PEDI_ID = 1 and PEDE_ITEM = ?", {line[1]}), "000008");
    EXPECT_EQ(value("select AUDI_COD || '>' || AUDI_RAZON from AUDITORIA where TIDO_COD = 1034 and AUDI_IDDOC = 1").text(),
        line[0].text() + ">000008");
    EXPECT_EQ(cell(*Form::find("Tfconspedido"), "CDetalle", 0, "PEDE_CODBAR"), "000008") << "the order was read again";
}

TEST_F(OrderSearch, AnotherCurrencyIsShownAndNothingOfItStored)
{
    set("GENERAL", "GENERAL", "PREGUNTAR TASA DE CAMBIO EN DOCUMENTOS DE CARTERA", "SI");
    execute("update PEDIDOS set PEDI_MONEDA = 1, PEDI_TRM = 4000 where PEDI_ID = 3");
    execute("update PEDIDOS set PEDI_MONEDA = 0 where PEDI_ID = 1");
    EXPECT_EQ(consult("1").findChild<FieldWidget *>("PEDI_MONEDA")->findChild<QLineEdit *>()->text(), "") << "local money has no name";
    closeForms();
    const Value total = of(3, "PEDI_TOTAL");
    Form &f = consult("3");
    go(f, "ORIGEN");
    press("Space");
    EXPECT_EQ(f.findChild<FieldWidget *>("OrigenPEDI_TOTAL")->field.amount(), Amount(total.amount() / 4000).rounded(2));
    press("F5");
    ::enter(f, "PEDI_VALIDEZ", "15");
    saveUnprinted("Tfimprpedido");
    EXPECT_EQ(of(3, "PEDI_VALIDEZ"), "15");
    EXPECT_EQ(of(3, "PEDI_TOTAL"), total.text());
}

TEST_F(OrderSearch, WhatAnOrderHoldsItMayKeepUnlessItWasApprovedMeanwhile)
{
    set("INVENTARIO", "EXISTENCIAS", "ACCION A TOMAR SI LA EXISTENCIA ESTA RESERVADA", "PROHIBIR");
    const Row line = fdm.Quorvan.row("select first 1 ARTI_COD, PEDE_CANT from PEDIDOS_DETALLE where PEDI_ID = 3 order by PEDE_ITEM");
    execute("update PEDIDOS_DETALLE set ARTI_COD = ?, PEDE_CANT = (select EXISTENCIA - RESERVADO from EXISTENCIAS_UNIDAD_BOD(?, current_date, '', '01')) "
            "where PEDI_ID = 5 rows 1", {line[0], line[0]});
    Form &f = consult("3");
    GridView &lines = grid(f, "CDetalle");
    go(f, "CDetalle");
    lines.go(lines.data()["PEDE_CANT"]);
    expect("La existencia en la bodega especificada esta reservada.\nDisponible: " + line[1].amount().text(2, true));
    type(Amount(line[1].amount() + 1).text()); press("Return");
    lines.go(lines.data()["PEDE_CANT"]);
    type(line[1].amount().text()); press("Return"); press("Down");
    execute("update PEDIDOS set PEDI_APROBADO = 'S' where PEDI_ID = 3");
    expect("Mientras tanto el pedido fue modificado por SYSDBA. Consúltelo de nuevo.");
    press("F2");
    expect("Si cancela ahora perderá los datos no grabados, continuar?", Answer::Yes);
    press("Esc");
}
