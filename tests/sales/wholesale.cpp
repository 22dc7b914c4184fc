// A wholesaler takes the program over, and makes what is his own through its forms.
#include "support/clerk.h"

struct TakenOver : Clerk {
    const char *const customer = "900234567";
    void SetUp() override
    {
        Clerk::SetUp();
        set("FACTURACION", "ARTICULOS", "PERMITIR PRECIOS DE VENTA MENORES QUE EL COSTO", "SI");
    }
    QString accounts(const Row &sold, const char *book = "")     // of its voucher
    {
        return value(QString("select list(distinct CUEN_COD, ' ') from COMPROBANTE_ENCABEZADO E join COMPROBANTE_DETALLE%1 D "
                             "on D.ENCO_CONSEC = E.ENCO_CONSEC where ENCO_TIPOREF = 31 and ENCO_IDREF = ?").arg(book), {sold["ID"]}).text();
    }
};

TEST_F(TakenOver, ANewArticleIsPostedAsItsGroup)
{
    Form &f = open("TFNuevoarti");
    ::enter(f, "ARTI_DES", "Cerveza Nevado x 330 ml");
    ::enter(f, "FAIN_COD", "02");
    ::enter(f, "GRIN_COD", "001");
    ::enter(f, "ARTI_UNIDAD", "UNIDAD");
    ::enter(f, "TAIV_COD", "2");
    const QString beer = field(f, "ARTI_COD").text();
    press("F9"); type("Mayorista"); press("Return"); type("2500"); press("F2");
    press("F2");
    leave();
    const Row group = fdm.Quorvan.row("select GRIN_CTAVNT from GRUPO_INVENTARIO where FAIN_COD = '02' and GRIN_COD = '001'");
    EXPECT_TRUE(accounts(make(Factura, beer, "10")).contains(group[0].text())) << group[0].text().toStdString();
}

TEST_F(TakenOver, WhoBelongsToNoChannelGetsHisGoods)
{
    execute("update CLIENTES set CLIE_CANAL = null where TERC_NIT = ?", {customer});         // as a new customer begins
    const Row ordered = make(Pedido, "000002", "3"), sold = make(Factura, "000002", "3");
    execute("update PEDIDOS set PEDI_ENTREGA = current_date where PEDI_ID = ?", {ordered["ID"]});
    EXPECT_GT(value("select count(*) from CANAL join ORDERS_DUE(current_date, 1, CANA_COD, '0', '0', 0) on ID = ?", {ordered["ID"]}).integer(), 0);
    EXPECT_GT(value("select count(*) from CANAL join FACTURAS_DISTRITO((select ZONA_ID from CLIENTES where TERC_NIT = ?), CANA_COD, current_date) on ID = ?",
        {customer, sold["ID"]}).integer(), 0);
}

TEST_F(TakenOver, AnAccountOfOnesOwnIsUsedAtOnce)
{
    open("Tfnvacuenta");
    type("13050599"); press("Return");
    type("Clientes de la plaza"); press("F2");
    leave();
    execute("update TERCEROS set TERC_CTACLIENTE = '13050599', TERC_CTACLIENIIF = null");
    execute("update ZONAS set ZONA_CTACLIENIIF = null");  // a district that was made here has none
    const Row sold = make(Factura, "000002", "3");
    EXPECT_TRUE(accounts(sold).contains("13050599"));
    EXPECT_TRUE(accounts(sold, "_NIIF").contains("130505"));
}

TEST_F(TakenOver, WhoOwesMoreThanHeMayStillBuysWithCash)
{
    make(Factura, "000002", "3");
    execute("update CLIENTES set CLIE_CUPO = 1 where TERC_NIT = ?", {customer});
    const Row before = last(Factura);
    set("FACTURACION", "FACTURAS", "VERIFICAR CUPO DE CREDITO AL AGREGAR ITEMS", "NO");
    start(Factura, customer);
    line("000002", "3");
    inDialogs({[] { type("Efectivo"); press("Return"); press("F2"); }}, [] { press("F4"); });
    EXPECT_NE(store(Factura)["ID"], before["ID"]);
}

TEST_F(TakenOver, WhoOrdersManyPaysThePriceForMany)
{
    set("FACTURACION", "DOCUMENTOS", "TRAER PRECIO MINIMO SEGUN CANTIDAD", "SI");
    execute("update PRECIOS_ARTICULO set PRAR_FIJO = 4000, PRAR_CANTMIN = 24 where ARTI_COD = '000002' and LIPR_COD = 3");
    const char *price = "select first 1 %2_PRUNIT from %1_DETALLE order by %3_ID desc";
    make(Factura, "000002", "30");
    make(Pedido, "000002", "30");
    EXPECT_EQ(value(QString(price).arg("PEDIDOS", "PEDE", "PEDI")), value(QString(price).arg("FACTURAS", "FADE", "FACT")));
}

TEST_F(TakenOver, WhoHasNoBranchesGetsTheDiscountOfHisZone)
{
    execute("insert into TERCEROS (TERC_NIT, TERC_NOM, TERC_CLIE, TERC_ESTADO) values ('830111222', 'Tienda La Esquina', 'S', 'S')");
    execute("insert into CLIENTES (TERC_NIT, CLIE_COD, CLIE_ESTADO, ZONA_ID, SUBZ_COD, CLIE_DSCTO, LIPR_COD, VEND_COD) values ('830111222', '1', 'A', '001', '01', 1, 2, 2)");
    execute("update SUBZONA set SUBZ_DTO = 3");
    execute("update DESCUENTOS set DCTO_PORCG = 0, DCTO_GRUPO = 'N', DCTO_MARCA = 'N', DCTO_CANAL = 'N', DCTO_ZONA = 'S', DCTO_ARTINI = '0', DCTO_ARTFIN = 'zz'");
    start(Factura, "830111222");
    line("000002", "3");
    EXPECT_EQ(lines(*Desk::the->current())["FADE_DTOPORC"].at(0).amount(), 3);
}

// They are typed there unchecked.
TEST_F(TakenOver, AWrongAccountOfADistrictKeepsNoCustomerOut)
{
    execute("update ZONAS set ZONA_CTACLIENTE = '1305', ZONA_CTAVENTAS = '41350101' where ZONA_ID = '002'");
    Form &f = open("Tfnvocliente");
    ::enter(f, "TERC_NIT", "830123456");
    ::enter(f, "TERC_NOM", "Almacenes Río Claro S.A.S.");
    for (auto [name, text] : {std::pair{"VEND_COD", "2"}, {"COBR_COD", "Diana"}, {"ZONA_ID", "002"}}) {
        f.go(field(f, name));
        type(text); press("Return");
    }
    press("F2");
    EXPECT_EQ(value("select ZONA_ID || coalesce(TERC_CTACLIENTE, '') || TERC_CTAVENTA from TERCEROS join CLIENTES using (TERC_NIT) "
                    "where TERC_NIT = '830123456'").text(), "00241350101");
}
