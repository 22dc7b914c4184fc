// Whom somebody visited, what was said, and when he promised to call again.
#include "services/dmcrm.h"
#include "support/company.h"
#include "support/keyboard.h"
#include "toolkit/fields.h"
#include <QAbstractButton>

struct FollowUp : Company {
    FollowUp() { showDesk(); }
    ~FollowUp() override { closeForms(); }
    QString events(const QString &nit)
    {
        return value("select list(CREV_TIPO || ' ' || coalesce(CREV_EXPLICA, '') || ' ' || coalesce(CREV_SOLUCION, ''), '; ') from CRM_EVENTOS "
                     "where CRCL_NIT = ? and CREV_FECHA = current_date", {nit}).text();
    }
    QString promised(const QString &nit)
    {
        return value("select list(CRCO_CUMPLIDO || (CRCO_FECHA - current_date) || CRCO_PRIORIDAD || ' ' || CRCO_OBS, '; ') from "
                     "(select * from CRM_COMPROMISOS where CRCO_NIT = ? order by CRCO_ID)", {nit}).text();
    }
    // only a customer, without a card
    const QString customer = value("select first 1 TERC_NIT from CLIENTES where not exists(select * from CRM_CLIENTES where CRCL_NIT = TERC_NIT) "
                                   "order by TERC_NIT").text();
};

TEST_F(FollowUp, WhoeverIsPickedByAPartOfHisNameGetsTheEvent)
{
    Form &f = open("Tfevento");
    InDialog choice("Tfprospectos", [](Form &) { press("Return"); });
    type("?muralla");
    press("Return");
    ::enter(f, "CREV_EXPLICA", "Pide muestras");
    press("F2");
    EXPECT_TRUE(Desk::the->forms().isEmpty());
    EXPECT_EQ(events("900622334"), "1 Pide muestras ");
}

TEST_F(FollowUp, AnEventWithNobodyGoesToWhomTheCompanySays)
{
    Form &f = open("Tfevento");
    expect("No se pueden grabar eventos de fecha anterior a hoy.");
    ::enter(f, "CREV_FECHA", "2020/01/01");
    ::enter(f, "CREV_EXPLICA", "Preguntó por el horario");
    press("F2");
    EXPECT_EQ(events("222222222222"), "1 Preguntó por el horario ");
}

TEST_F(FollowUp, ACustomerWithoutACardIsFollowedByHisName)
{
    fdmcrm.nit_contacto = customer;
    Form &f = open("Tfcompromiso");
    EXPECT_EQ(fdmcrm.nombre(customer), value("select TERC_NOM from TERCEROS where TERC_NIT = ?", {customer}).text());
    ::enter(f, "CRCO_OBS", "Llamar");
    press("F2");
    EXPECT_EQ(promised(customer), "N0N Llamar");
    EXPECT_EQ(value("select NOMBRE from BUSCAR_COMPROMISOS where NIT = ?", {customer}).text(), fdmcrm.nombre(customer));
}

TEST_F(FollowUp, WhatIsFulfilledLeavesAnEventAndMayBePlannedAnew)
{
    fdmcrm.prospecto_abrir = "900622334";
    Form &f = open("Tfbusccomprocli");
    press("F7");
    press("F5");                                          // means the list behind: nothing is stored
    EXPECT_EQ(events("900622334"), "");
    ::enter(f, "CREV_SOLUCION", "Quiere otro precio");
    go(f, "REAGENDAR");
    press("Space");
    ::enter(f, "FECHA", QDate::currentDate().addDays(3).toString("yyyy/MM/dd"));
    ::enter(f, "OBSERVACION", "Volver a llamar");
    press("F2");
    EXPECT_EQ(promised("900622334"), "S0A Enviar cotización con el precio nuevo; N3N Volver a llamar");
    EXPECT_EQ(events("900622334"), "907 Enviar cotización con el precio nuevo Quiere otro precio");
}

TEST_F(FollowUp, OnlyOneOfTwoPeopleFulfilsIt)
{
    fdmcrm.prospecto_abrir = "900622334";
    open("Tfbusccomprocli");
    press("F7");
    execute("update CRM_COMPROMISOS set CRCO_CUMPLIDO = 'S' where CRCO_NIT = '900622334'");
    expect("El compromiso ya fue cumplido.");
    press("F2");
    EXPECT_EQ(events("900622334"), "");
}

TEST_F(FollowUp, WhoIsFollowedIsNotDeleted)
{
    EXPECT_THROW(execute("delete from CRM_CLIENTES where CRCL_NIT = '900622334'"), DatabaseError);
    execute("insert into CRM_CLIENTES (CRCL_NIT, CRCL_NOM) values ('700', 'Nadie')");
    execute("insert into TERCEROS_CONTACTOS (TERC_NIT, TECC_ITEM, TECC_NOMBRE) values ('700', 1, 'Ana')");
    execute("delete from CRM_CLIENTES where CRCL_NIT = '700'");
    EXPECT_EQ(value("select count(*) from TERCEROS_CONTACTOS where TERC_NIT = '700'").integer(), 0);

    execute("insert into TERCEROS (TERC_NIT, TERC_NOM, TERC_CLIE, TERC_ESTADO) values ('701', 'Sin ficha', 'S', 'S')");
    execute("insert into CRM_EVENTOS (CREV_ID, CRCL_NIT, CREV_FECHA) values (0, '701', current_date)");
    EXPECT_THROW(execute("delete from TERCEROS where TERC_NIT = '701'"), DatabaseError);
    execute("update TERCEROS set TERC_NIT = '702' where TERC_NIT = '701'");
    EXPECT_EQ(value("select count(*) from CRM_EVENTOS where CRCL_NIT = '702'"), 1);
    execute("insert into CRM_CLIENTES (CRCL_NIT, CRCL_NOM) values ('702', 'Con ficha')");
    execute("delete from TERCEROS where TERC_NIT = '702'");
    EXPECT_EQ(value("select CRCL_ESTERCERO from CRM_CLIENTES where CRCL_NIT = '702'"), "N") << "saving his card doesn't bring him back";
}

TEST_F(FollowUp, WhatWasChosenGoesWithItsCustomerAndReason)
{
    execute("insert into TERCEROS_CONTACTOS (TERC_NIT, TECC_ITEM, TECC_NOMBRE) values ('900633445', 1, 'Rosa')");
    execute("insert into TERCEROS_CONTACTOS (TERC_NIT, TECC_ITEM, TECC_NOMBRE) values ('900622334', 1, 'Ernesto')");
    fdmcrm.nit_contacto = "900633445";
    Form &f = open("Tfevento");
    for (const auto &[field, text] : {std::pair{"CRCL_CONTACTO", "Rosa"}, {"CREV_MOTIVO", "Ofrecer"}, {"CREV_RESPUESTA", "Interesado"},
             {"CRCL_NIT", "900622334"}, {"CREV_MOTIVO", "Tomar"}})
        ::enter(f, field, text);
    go(f, "CREV_FECHA"); press("Ctrl+A"); press("Delete"); press("Return");
    press("F2");
    EXPECT_EQ(value("select coalesce(CRCL_CONTACTO, 0) || coalesce(CREV_RESPUESTA, 'none') from CRM_EVENTOS where CRCL_NIT = '900622334' "
                    "and CREV_FECHA = current_date").text(), "0none");
}

TEST_F(FollowUp, TheCardIsThatOfWhoeverWasJustTyped)
{
    fdmcrm.nit_contacto = "900633445";
    Form &f = open("Tfevento");
    go(f, "CRCL_NIT"); press("Ctrl+A"); type("900622334");
    for (auto b : f.findChildren<QAbstractButton *>()) if (b->toolTip() == "Editar cliente") b->click();
    settle();
    EXPECT_EQ(Desk::the->current()->findChild<FieldWidget *>("CRCL_NIT")->field, "900622334");
    f.forget();
}

TEST_F(FollowUp, ANewContactIsOfferedAtOnce)
{
    fdmcrm.nit_contacto = "900633445";
    Form &f = open("Tfevento");
    ::enter(f, "CREV_EXPLICA", "Llamada");
    fdmcrm.prospecto_abrir = "900633445";
    Form &card = open("Tfnvoprospecto");
    grid(card, "CContactos").data().insert();
    grid(card, "CContactos").data()["TECC_NOMBRE"] = "Rosa";
    press("F2");
    ::enter(f, "CRCL_CONTACTO", "Rosa");
    press("F2");
    EXPECT_EQ(value("select CRCL_CONTACTO || CREV_EXPLICA from CRM_EVENTOS where CRCL_NIT = '900633445' and CREV_FECHA = current_date").text(), "1Llamada");
}

TEST_F(FollowUp, ProspectsAndCustomersAreFoundTogether)
{
    const auto found = [this](const QString &word) {
        return value("select list(NIT, ' ') from BUSQUEDA_PROSPECTOS('N', ?, 'N', 1, '', '', '', '')", {'%' + word + '%'}).text();
    };
    EXPECT_EQ(found("muralla"), "900622334");
    execute("update TERCEROS set TERC_NOM = 'Zzyzx Ltda.' where TERC_NIT = ?", {customer});
    EXPECT_EQ(found("zzyz"), customer);
    execute("insert into CRM_CLIENTES (CRCL_NIT, CRCL_NOM) values (?, 'Otro nombre')", {customer});
    EXPECT_EQ(found("zzyz"), "");
}

TEST_F(FollowUp, AfterAnOfferWasChosenANewOneIsNew)
{
    open("Tfofertas");
    press("Return");
    EXPECT_TRUE(Desk::the->forms().isEmpty());
    open("Tfofertas");
    press("F5");
    EXPECT_EQ(focus(), "CRPR_ID");
    EXPECT_EQ(Desk::the->current()->findChild<FieldWidget *>("CRPR_NOMBRE")->field, "");
}

TEST_F(FollowUp, AnOfferIsStoredWithItsSubOffers)
{
    const auto sub = [this](const char *offer) { return value("select list(CRSP_ITEM || CRSP_NOMBRE, ' ') from CRM_SUBPRODUCTOS where CRSP_ID = ?", {offer}).text(); };
    Form &f = open("Tfnvaoferta");
    type("900"); press("Return");
    ::enter(f, "CRPR_NOMBRE", "Plan"); press("F5"); type("1"); press("Return"); type("Mes"); press("Return"); press("F2");
    EXPECT_EQ(sub("900"), "1Mes");
    press("F5"); type("1"); press("Return"); type("Otro"); press("Return");
    expect("Ya existe el registro en la tabla Suboferta");
    press("F2"); press("Esc");                            // refused, and given up
    go(f, "CSuboferta"); press("F4"); go(f, "CRSP_NOMBRE"); press("Ctrl+A"); type("Mes a mes"); press("Return"); press("F2");
    press("F2");
    EXPECT_EQ(sub("900"), "1Mes a mes");

    execute("insert into CRM_PRODUCTOS (CRPR_ID, CRPR_NOMBRE) values (1000, 'Otra')");
    Form &list = open("Tfofertas");
    list.findChild<FieldWidget *>("TODAS")->field = "N";
    list.findChild<FieldWidget *>("CAMPO")->field = "CRPR_ID";
    ::enter(list, "TEXTO", "900");
    EXPECT_EQ(grid(list, "COfertas").data().count(), 2) << "and 1000";
}
