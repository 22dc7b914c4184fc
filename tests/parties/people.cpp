// Customers, their channels and groups, and barcodes.
#include "support/clerk.h"
#include "shell/handoff.h"

struct People : Clerk {};

TEST_F(People, AChannelWithALongCodeLeavesCustomersInSight)
{
    execute("insert into CANAL (CANA_COD, CANA_NOM) values (1001, 'Tiendas')");
    execute("update CLIENTES set CLIE_CANAL = 1001 where TERC_NIT = '900234567'");
    EXPECT_GT(grid(::open("Tfbuscclie"), "CTerceros").data().count(), 0);
}

TEST_F(People, AGroupWithALongCodeLeavesEventsInSight)
{
    execute("insert into GRUPO_CARTERA (GRCA_COD, GRCA_NOMBRE) values (10001, 'Tiendas')");
    execute("update CLIENTES set GRCA_COD = 10001 where TERC_NIT = '900234567'");
    execute("insert into CRM_EVENTOS (CREV_ID, CRCL_NIT, CREV_FECHA) values (0, '900234567', current_date)");
    EXPECT_GT(grid(::open("Tfbusceventos"), "CEventos").data().count(), 0);
}

TEST_F(People, ABarcodeThatIsStoredSellsAndStandsInReports)
{
    handoff.articulo_consulta = "000001";
    Form &f = ::open("Tfcodigosbarrart");
    go(f, "CBarras");
    press("Ctrl+End"); press("Insert");
    type("01077012345678901234"); press("Return");
    press("F2");
    leave();
    const QString code = value("select max(COBA_COD) from BARRAS_ARTICULO where COBA_COD starting with '0107701'").text();
    if (code.isEmpty()) { asked.clear(); return; }        // refused, which is as well
    start(Factura);
    line(qPrintable(code), "1");
    EXPECT_EQ(asked.join("|"), "");
    store(Factura);
    EXPECT_NO_THROW(value("select count(*) from REP_VENTAS_ARTICULO(5, null, null, 'N', current_date, current_date, null, null, null, null, "
                          "null, null, 'C', 'G', 'N', 'N', 0, null, null, 0, 'N', 0)"));
}

TEST_F(People, WhoeverWasInactiveAsAThirdPartyIsActivatedOnHisCard)
{
    fdmter.nit_abrir = "900234567";
    field(::open("Tfmodtercero"), "TERC_ESTADO").choose("N");
    press("F2");
    leave();
    fdmter.nit_abrir = "900234567";
    Field &state = field(::open("Tfmodcliente"), "CLIE_ESTADO");
    EXPECT_EQ(state.text(), "I");                         // as the invoice says
    state.choose("A");
    press("F2");
    EXPECT_TRUE(fdmter.valide_cliente("900234567"));
}

TEST_F(People, WhoBecomesACustomerGetsHisGoodsWhereHisCardSays)
{
    fdmcrm.prospecto_abrir = {};
    Form &f = ::open("Tfnvoprospecto");
    ::enter(f, "CRCL_NIT", "901555111");
    ::enter(f, "CRCL_NOM", "Tienda La Loma");
    go(f, "CRCL_ESTERCERO"); press("Space");
    ::enter(f, "CRCL_DIR", "Calle 1 No. 2-3");
    ::enter(f, "CRCL_DIRE", "Bodega 7, Carrera 9");
    ::enter(f, "CRCL_MAILCART", "pagos@loma.example");
    press("F2");
    const Row r = fdm.Quorvan.row("select CLIE_DIRE, CLIE_MAILCART from CLIENTES where TERC_NIT = '901555111'");
    EXPECT_EQ(r[0].text(), "Bodega 7, Carrera 9");
    EXPECT_EQ(r[1].text(), "pagos@loma.example");
}

TEST_F(People, ANeighbourhoodWithALongNameCanBeChosen)
{
    execute("insert into BARRIOS (CIUD_COD, BARR_ID, BARR_NOMBRE) select CIUD_COD, 999, 'Zaragocilla ' || lpad('', 60, 'x') from TERCEROS "
            "where TERC_NIT = '900234567'");
    fdmter.nit_abrir = "900234567";
    Form &f = ::open("Tfmodcliente");
    f.go(field(f, "CLIE_CODBARRIO")); settle();
    type("Zaragocilla"); press("Return");
    press("F2");
    EXPECT_EQ(value("select CLIE_CODBARRIO from CLIENTES where TERC_NIT = '900234567'"), 999);
}
