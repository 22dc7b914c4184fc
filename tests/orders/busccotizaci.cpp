// Quotations found, annulled and followed.
#include "services/dmimport.h"
#include "support/company.h"
#include "support/keyboard.h"

struct QuotationSearch : Company {
    void SetUp() override { showDesk(); }
    void TearDown() override { closeForms(); }
    QString first(const char *column) { return value(QString("select %1 from COTIZACIONES where COTI_ID = 1").arg(column)).text(); }
};

TEST_F(QuotationSearch, OneIsFoundByItsCustomerAndMovesOn)
{
    Form &f = open("Tfbusccotizaci");
    press("Shift+F12");
    type("Colegio Nuevo"); press("Return");
    ASSERT_EQ(grid(f, "CBusccomp").data().count(), 1);
    press("F7");
    expect("Debe indicar el nuevo estado.");
    press("F7");
    type("Aplazado"); press("Return");
    press("F7");
    EXPECT_EQ(first("COTI_ESTADO"), "4");
    EXPECT_EQ(cell(f, "CBusccomp", 0, "DOES_NOMBRE"), "Aplazado");
    press("F4");
    EXPECT_NE(Form::find("Tfconscotizacion"), nullptr);
}

TEST_F(QuotationSearch, WhatAnotherDocumentTookIsNotAnnulled)
{
    set("GENERAL", "GENERAL", "ESTABLECER CONTROL DEL PORQUE SE ANULAN LOS DOCUMENTOS", "NO");
    execute("insert into CONSOLIDADO_FALTANTES (COFA_ID, COFA_ITEM, COFA_TIPOORI, COFA_IDORI, COFA_ITEMORI, COFA_TIPODES, COFA_IDDES, "
            "COFA_OK, COFA_CANTCR) values (900, 1, 35, 1, 1, 34, 1, 'S', 1)");
    open("Tfbusccotizaci");
    press("Shift+F12");
    type("Colegio Nuevo"); press("Return");
    const QString question = "Esta seguro de anular la Cotización CB000001?";
    expect(question, Answer::Yes);
    expect("No se puede anular la Cotización ya que fue utilizada en: Pedido de cliente PB000001");
    press("F3");
    EXPECT_EQ(first("COTI_ANULADO"), "N");
    execute("delete from CONSOLIDADO_FALTANTES where COFA_ID = 900");
    expect(question, Answer::Yes);
    press("F3");
    EXPECT_EQ(first("COTI_ANULADO"), "S");
}

TEST_F(QuotationSearch, CarriersAndWarehousesOfForeignTradeHaveTheirNames)
{
    execute("update TERCEROS set TERC_TRANS = 'S', TERC_DEPOS = 'S' where TERC_NIT = '900234567'");
    execute("insert into TRANSPORTADORES_INTERNAC (TERC_NIT) values ('900234567')");
    execute("insert into DEPOSITOS (DETO_COD, TERC_NIT) values (7, '900234567')");
    EXPECT_EQ(fdmimport.nombre_transportador("900234567"), "Hotel Balcones del Parque S.A.S.");
    EXPECT_EQ(fdmimport.nombre_deposito(7), "Hotel Balcones del Parque S.A.S.");
    EXPECT_EQ(fdmimport.deposito, 7);
    EXPECT_EQ(fdmimport.nombre_transportador("900345678") + fdmimport.nombre_deposito(8), "");
    EXPECT_EQ(fdmimport.deposito, 0);
}
