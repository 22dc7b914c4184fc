// A prospect from his first card to the customer he becomes.
#include "services/dmcrm.h"
#include "support/company.h"
#include "support/keyboard.h"
#include "toolkit/fields.h"

struct Prospects : Company {
    Prospects() { showDesk(); }
    ~Prospects() override { closeForms(); }
    Form &card(const QString &nit)
    {
        fdmcrm.prospecto_abrir = nit;
        return open("Tfnvoprospecto");
    }
    // types into a field, on whatever page it is
    void fillIn(Form &f, const char *set, const char *field, const QString &text)
    {
        for (auto w : f.findChildren<FieldWidget *>())
            if (w->field.name == field && w->field.data.name() == set) f.go(w->field);
        settle();
        type(text);
        press("Return");
    }
    QString party(const QString &nit)
    {
        return value("select TERC_NOM || '/' || TERC_TEL || '/' || coalesce(VEND_COD, '') || '/' || LIPR_COD from TERCEROS join CLIENTES using (TERC_NIT) "
                     "where TERC_NIT = ?", {nit}).text();
    }
};

TEST_F(Prospects, ACardIsStoredWithAllItShowsAndTheNextOneBegins)
{
    Form &f = card({});
    type("800555111");
    press("Return");
    ::enter(f, "CRCL_NOM", "Granja La Espiga");
    ::enter(f, "CRCL_TEL", "601 555 0999");
    fillIn(f, "CProspecto", "CRCL_CAMPO1", "Feria del libro");
    press("F2");
    EXPECT_EQ(value("select CRCL_NOM || CRCL_DV || CRCL_ESTERCERO || CRCL_CAMPO1 || CRCL_USUARIO from CRM_CLIENTES where CRCL_NIT = '800555111'").text(),
        "Granja La Espiga" + value("select NIT_DIGIT('800555111') from RDB$DATABASE").text() + "NFeria del libroSUPERVISOR");
    EXPECT_EQ(value("select count(*) from TERCEROS where TERC_NIT = '800555111'").integer(), 0);
    EXPECT_EQ(focus(), "CRCL_NIT");
    expect("El prospecto ya está Registrado.");
    type("800555111");
    press("Return");
}

TEST_F(Prospects, ContactsStayWithWhoIsNoCustomerYet)
{
    Form &f = card("900622334");
    grid(f, "CContactos").data().insert();
    grid(f, "CContactos").data()["TECC_NOMBRE"] = "Rosa Mejía";
    press("F2");
    EXPECT_TRUE(Desk::the->forms().isEmpty());
    EXPECT_EQ(value("select TECC_ITEM || TECC_NOMBRE from TERCEROS_CONTACTOS where TERC_NIT = '900622334'").text(), "1Rosa Mejía");
    EXPECT_EQ(value("select count(*) from TERCEROS where TERC_NIT = '900622334'").integer(), 0);
    Form &again = card("900622334");
    EXPECT_EQ(grid(again, "CContactos").data().count(), 1);
}

TEST_F(Prospects, EsTerceroMakesHimACustomerWithSellerAndPriceList)
{
    Form &f = card("900622334");
    go(f, "CRCL_ESTERCERO");
    press("Space");
    fillIn(f, "CClientes", "LIPR_COD", "Mayor");
    fillIn(f, "CClientes", "VEND_COD", "Claudia");
    press("F2");
    EXPECT_TRUE(Desk::the->forms().isEmpty());
    EXPECT_EQ(party("900622334"), "Depósito La Gran Muralla Ltda./601 555 0402/2/" + value("select LIPR_COD from LISTA_PRECIOS where LIPR_NOM containing 'mayor'").text());
}

TEST_F(Prospects, ACustomerWithoutACardBringsHisDataIntoANewOne)
{
    const QString nit = value("select first 1 TERC_NIT from CLIENTES join TERCEROS using (TERC_NIT) where TERC_TIPOID = 'J' and "
                              "not exists(select * from CRM_CLIENTES where CRCL_NIT = TERC_NIT) order by TERC_NIT").text();
    const QString before = party(nit);
    card({});
    type(nit);
    press("Return");
    press("F2");
    EXPECT_EQ(value("select CRCL_NOM || CRCL_ESTERCERO from CRM_CLIENTES where CRCL_NIT = ?", {nit}).text(), before.section('/', 0, 0) + 'S');
    EXPECT_EQ(party(nit), before);
}

TEST_F(Prospects, ASlipInTheNitCostsOnlyThat)
{
    Form &f = card({});
    type("800777661"); press("Return");
    ::enter(f, "CRCL_NOM", "Tienda");
    go(f, "CRCL_ESTERCERO");
    press("Space");
    fillIn(f, "CClientes", "LIPR_COD", "Mayor");
    fillIn(f, "CClientes", "VEND_COD", "Claudia");
    ::enter(f, "CRCL_NIT", "800777666");
    press("F2");
    EXPECT_EQ(value("select list(TERC_NIT || VEND_COD || CLIE_COD) from CLIENTES where TERC_NIT starting '80077766'").text(), "8007776662800777666");
}

TEST_F(Prospects, ASupplierBecomesACustomer)
{
    const QString nit = value("select first 1 TERC_NIT from TERCEROS T where TERC_PROV = 'S' and TERC_CLIE <> 'S' and TERC_TIPOID = 'J' "
                              "and not exists(select * from CLIENTES C where C.TERC_NIT = T.TERC_NIT)").text();
    Form &f = card({});
    type(nit); press("Return");
    fillIn(f, "CClientes", "LIPR_COD", "Mayor");
    fillIn(f, "CClientes", "VEND_COD", "Claudia");
    press("F2");
    EXPECT_EQ(value("select TERC_CLIE || TERC_PROV from TERCEROS where TERC_NIT = ?", {nit}), "SS");
}

TEST_F(Prospects, WhoWasVisitedIsQuotedFromTheEventAndTheCommitmentThatFollowsBearsHisName)
{
    set("CRM", "COMPROMISOS", "GENERAR COMPROMISO DE CONFIRMACION DE COTIZACIONES", "SI");
    Form &f = card("900622334");
    go(f, "CRCL_ESTERCERO");
    press("Space");
    fillIn(f, "CClientes", "LIPR_COD", "Mayor");
    fillIn(f, "CClientes", "VEND_COD", "Claudia");
    press("F2");
    fdmcrm.nit_contacto = "900622334";
    Form &event = open("Tfevento");
    ::enter(event, "CREV_EXPLICA", "Pide precios");
    press("F8");
    Form &quotation = *Desk::the->current();
    EXPECT_EQ(quotation.findChild<FieldWidget *>("TERC_NIT")->field, "900622334");
    grid(quotation, "CDetalle").setFocus();
    line("000002", "12");
    InDialog commitment("Tfcompromiso", [](Form &c) {
        EXPECT_EQ(focus(), "CRCO_OBS");
        EXPECT_EQ(c.findChild<FieldWidget *>("CRCO_NIT")->field, "900622334");
        press("F2");
    });
    saveUnprinted("Tfimprcotizacion");
    EXPECT_EQ(value("select max(NOMBRE) from BUSCAR_COMPROMISOS where OBS = 'CONFIRMAR RECEPCION COTIZACION'").text(),
        "Depósito La Gran Muralla Ltda.");
    press("Esc");
    press("F2");
    EXPECT_EQ(value("select count(*) from CRM_EVENTOS where CREV_EXPLICA = 'Pide precios' and CRCL_NIT = '900622334'").integer(), 1);
}

TEST_F(Prospects, TheCardOfACustomerOpensWhetherHeHadOneOrNot)
{
    const QString without = value("select first 1 TERC_NIT from CLIENTES where not exists(select * from CRM_CLIENTES where CRCL_NIT = TERC_NIT) "
                                  "order by TERC_NIT").text();
    for (const QString &nit : {QString("900123456"), without}) {
        const QString before = party(nit);
        card(nit);
        press("Esc");                                     // who only looks is asked nothing
        EXPECT_TRUE(Desk::the->forms().isEmpty());
        Form &f = card(nit);
        EXPECT_EQ(f.findChild<FieldWidget *>("CRCL_NIT")->field, nit);
        fillIn(f, "CProspecto", "CRCL_CAMPO1", "Feria");
        press("F2");
        EXPECT_TRUE(Desk::the->forms().isEmpty());
        EXPECT_EQ(value("select CRCL_CAMPO1 || CRCL_ESTERCERO from CRM_CLIENTES where CRCL_NIT = ?", {nit}).text(), "FeriaS");
        EXPECT_EQ(party(nit), before);
    }
}

TEST_F(Prospects, WhoBecomesACustomerGetsHisGoodsWhereHisCardSays)
{
    Form &f = card({});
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
