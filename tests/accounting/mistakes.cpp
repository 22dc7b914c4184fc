// People make mistakes, and notice them an hour or a month later: what depends on a correction follows it.
#include "support/clerk.h"

struct Mistakes : Clerk {
    Form &consult(const Row &sold)
    {
        fdmfact.factura_consultar = sold["ID"].text();
        return open("Tfconsfactventa");
    }
};

TEST_F(Mistakes, ASaleStandsInTheCentreOfWhoReallySoldIt)
{
    execute("update INTERFAZ_VENTAS set INVE_CENTRO = 'V'");             // the seller's
    execute("update CLIENTES set VEND_COD = 2");
    const Row sold = make(Factura, "000002", "3");
    const auto centre = [&] {
        return value("select list(distinct trim(CENT_COD)) from COMPROBANTE_DETALLE join COMPROBANTE_ENCABEZADO using (ENCO_CONSEC) "
                     "where ENCO_TIPOREF = 31 and ENCO_IDREF = ? and CUEN_COD starting with '4'", {sold["ID"]}).text();
    };
    ASSERT_EQ(centre(), "0001");
    Form &f = open("Tfcambiavence");
    ::enter(f, "PREFIJO", "FB");
    ::enter(f, "NUMERO", sold["DOCUMENTO"].text().mid(2));
    field(f, "VEND_COD") = 1;
    press("F2");
    EXPECT_EQ(centre(), "0002");
}

// Its month is closed, and what came back this month stays with it.
TEST_F(Mistakes, AReturnStaysWithASaleOfAClosedMonth)
{
    execute("update INTERFAZ_VENTAS set INVE_CENTRO = 'V'");
    execute("update CLIENTES set VEND_COD = 2");
    const Row sold = make(Factura, "000002", "3");
    Form &f = start(Devolucion);
    expect("Desea traer todos los items de la factura?", Answer::Yes);
    ::enter(f, "DEVT_FACTURA", sold["DOCUMENTO"].text());
    const Row back = store(Devolucion);
    execute("update FACTURAS set FACT_FECHA = current_date - 40 where FACT_ID = ?", {sold["ID"]});
    execute("update COMPROBANTE_ENCABEZADO set ENCO_FECHA = replace(current_date - 40, '-', '') where ENCO_TIPOREF = 31 and ENCO_IDREF = ?", {sold["ID"]});
    set("CONTABILIDAD", "GENERAL", "FECHA DE BLOQUEO", QDate::currentDate().addDays(-10).toString("yyyyMMdd"));
    execute("update FACTURAS set VEND_COD = 1 where FACT_ID = ?", {sold["ID"]});
    EXPECT_EQ(value("select list(distinct trim(CENT_COD)) from COMPROBANTE_DETALLE join COMPROBANTE_ENCABEZADO using (ENCO_CONSEC) "
                    "where ENCO_TIPOREF = 33 and ENCO_IDREF = ? and CENT_COD > ''", {back["ID"]}), "0001");
}

TEST_F(Mistakes, ATrucksPaperNamesWhoReallySold)
{
    const Row sold = make(Factura, "000002", "3");
    execute("insert into RUTERO (RUTE_ID, PREF_PRE, RUTE_NUMERO) values (900, 'TB', '')");
    execute("insert into RUTERO_DETALLE (RUTE_ID, RUTD_ITEM, RUTD_FACTID, RUTD_VEND) select 900, 1, FACT_ID, VEND_COD from FACTURAS where FACT_ID = ?", {sold["ID"]});
    execute("update FACTURAS set VEND_COD = 5 where FACT_ID = ?", {sold["ID"]});
    EXPECT_EQ(value("select RUTD_VEND from RUTERO_DETALLE where RUTE_ID = 900").integer(), 5);
}

TEST_F(Mistakes, ANumberThatWasSetBackIsPutRightByTheNextSale)
{
    execute("update PREFIJOS set PREF_ACTUAL = '00000007' where TIDO_COD = 31 and PREF_PRE = 'FB'");
    const Row sold = make(Factura, "000002", "1");
    EXPECT_GT(value("select PREF_ACTUAL from PREFIJOS where TIDO_COD = 31 and PREF_PRE = 'FB'").text(), sold["DOCUMENTO"].text().mid(2));
}

TEST_F(Mistakes, WhatWasAnnulledGetsNothingIntoTheBooks)
{
    const Row sold = make(Factura, "000002", "3");
    execute("update FACTURAS set FACT_ANULADO = 'S' where FACT_ID = ?", {sold["ID"]});
    consult(sold);
    press("F11");
    Form &voucher = *Desk::the->current();
    go(voucher, "CLocal");
    type("11050501"); press("Return");
    EXPECT_FALSE(grid(voucher, "CLocal").data().hasChanges());
}
