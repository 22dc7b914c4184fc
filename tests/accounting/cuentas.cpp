// Both charts of accounts are kept by keyboard, from the lists in which other forms pick an account.
#include "services/dmcnt.h"
#include "support/company.h"
#include "support/keyboard.h"
#include "toolkit/fields.h"

struct Charts : Company {
    Charts()
    {
        emptyBooks();
        showDesk();
    }
    ~Charts() override { closeForms(); }
    QString flags(const QString &account, const QString &table = "CUENTAS")
    {
        return value("select CUEN_TERCERO || CUEN_CENTRO || CUEN_RETENCION from " + table + " where CUEN_COD = ?",
            {account})
            .text();
    }
    void post(const QString &account)
    {
        execute("insert into COMPROBANTE_ENCABEZADO (TICO_COD, PRCO_PREF, ENCO_NUMERO, ENCO_FECHA) "
                "values ('CD', '0001', '000900', '20260131')");
        execute("insert into COMPROBANTE_DETALLE (ENCO_CONSEC, CODE_ITEM, CUEN_COD) "
                "select ENCO_CONSEC, 1, ? from COMPROBANTE_ENCABEZADO where ENCO_NUMERO = '000900'", {account});
    }
    static Form &dialog() { return *QApplication::activeModalWidget()->findChild<Form *>(); }
};

TEST_F(Charts, AnAccountIsSoughtByWhatIsKnownOfIt)
{
    const struct { const char *begins, *words; bool anywhere; const char *chosen; } cases[] = {
        {"1305050", "", false, "13050501"},
        {"", "CORRIENTE", true, "11100501"},
        {"", "cuenta corriente b", false, "11100501"},
        {"", "o'hara % _", true, ""},
    };
    for (auto &c : cases) {
        QString chosen;
        inDialogs({[&] {
            if (c.anywhere) { go(dialog(), "TODAS"); press("Space"); }
            if (*c.words) { press("Shift+F12"); type(c.words); press("Return"); }
            press(*c.chosen ? "Return" : "Esc");
        }}, [&] { chosen = fdmcnt.pickAccount(c.begins); });
        EXPECT_EQ(chosen, c.chosen) << c.words;
    }
}

TEST_F(Charts, WhatIsTypedInTheListIsACodeOrAName)
{
    for (const char *typed : {"13050501", "clientes nac"}) {
        QString chosen;
        inDialogs({[&] { type(typed); press("Return"); }}, [&] { chosen = fdmcnt.pickAccount("41"); });
        EXPECT_EQ(chosen, "13050501");
    }
}

TEST_F(Charts, ANewAccountTakesAfterTheOneAbove)
{
    open("Tfnvacuenta");
    expect("La cuenta 13050501 ya existe.");
    type("13050501"); press("Return");
    type("13050577"); press("Return");
    expect("Falta ingresar el nombre de la cuenta.");
    press("F2");
    type("Clientes del puerto");
    press("F2");
    EXPECT_EQ(flags("13050577"), "SNN");
    EXPECT_EQ(focus(), "CUEN_COD") << "the next one";
    type("13050578"); press("Return");
    ::enter(*Desk::the->current(), "CUEN_COD", "99887766");                 // it was this one, which has none above it
    EXPECT_EQ(Desk::the->current()->findChild<FieldWidget *>("CUEN_TERCERO")->field, "N");
    EXPECT_EQ(Desk::the->current()->findChild<FieldWidget *>("NOMNIIF")->field, "");
    press("Esc");
    EXPECT_TRUE(Desk::the->forms().isEmpty());
}

TEST_F(Charts, AChangedFlagGoesDownToTheSubaccounts)
{
    post("13051001");
    Form::give(fdmcnt.cuenta_elegida, "130505");
    Form &f = open("Tfmodcuenta");
    go(f, "CUEN_CENTRO"); press("Space");
    expect("Desea aplicar el cambio a las subcuentas?", Answer::Yes);
    press("F2");
    EXPECT_EQ(flags("13050501"), "SSN");
    ::enter(f, "CUEN_NOM", "Del país"); press("F2");                        // a name asks nothing
    const auto locked = [&] { return !f.findChild<QWidget *>("CUEN_CENTRO")->isEnabled(); };
    EXPECT_FALSE(locked());
    press("F4");
    EXPECT_TRUE(locked()) << "1305 has entries below it";
    press("Esc");
}

TEST_F(Charts, BothAccountsOfAnAdjustmentAreNeeded)
{
    Form &f = open("Tfnvacuenta");
    type("13050577"); press("Return"); type("Nueva"); press("Return");
    go(f, "AJUSTABLE"); press("Space");
    ::enter(f, "CUEN_CTACORRECION", "41350101");
    expect("Debe ingresar tanto la cuenta de ajuste como la de corrección.");
    press("F2");
    EXPECT_EQ(flags("13050577"), "");
    go(f, "AJUSTABLE"); press("Space"); press("F2");
    EXPECT_EQ(flags("13050577"), "SNN");
    press("Esc");
}

TEST_F(Charts, WhatHasEntriesStays)
{
    const auto erase = [](const char *account) { fdmcnt.pickAccount(account); };
    post("13050501");
    expect("La cuenta '13050501' ya tiene movimientos y no puede ser eliminada.");
    inDialogs({[] { press("F3"); press("Esc"); }}, [&] { erase("13050501"); });
    expect("Desea borrar definitivamente la cuenta 13050502 ?", Answer::Yes);
    expect("Está borrando o insertando un registro en la tabla CUENTAS que tiene una relación con otra tabla. "
           "Está en uso: distritos, terceros.");
    inDialogs({[] { press("F3"); press("Esc"); }}, [&] { erase("13050502"); });
    execute("update ZONAS set ZONA_CTACLIENTE = null");
    execute("update TERCEROS set TERC_CTACLIENTE = null");
    expect("Desea borrar definitivamente la cuenta 13050502 ?", Answer::Yes);
    inDialogs({[] { press("F3"); press("Esc"); }}, [&] { erase("13050502"); });
    EXPECT_EQ(
        value("select list(CUEN_COD) from CUENTAS where CUEN_COD starting with '130505'").text(), "130505,13050501");
}

TEST_F(Charts, TheNiifOneNeedsARight)
{
    enter("CAJERO");
    expect("Acceso no permitido. comuníquese con el administrador del sistema.");
    EXPECT_EQ(fdmcnt.pickAccountNiif({}), "");
}

TEST_F(Charts, AccountsAreTakenFromTheOfficialChart)
{
    execute("delete from CUENTAS where CUEN_COD starting with '1225'");
    open("Tfnvacuenta");
    const auto seek = [] { press("Shift+F12"); type("Certificados de"); press("Return"); };
    inDialogs({[&] { seek(); press("Return"); }}, [] { press("F5"); });
    press("F2");
    EXPECT_EQ(value("select CUEN_NOM from CUENTAS where CUEN_COD = '122505'").text(),
        "Certificados de depósito a término");
    execute("delete from CUENTAS where CUEN_COD = '122505'");
    inDialogs({[&] { seek(); press("Ctrl+Space"); press("F11"); }}, [] { press("F5"); });
    EXPECT_EQ(value("select list(CUEN_COD) from CUENTAS where CUEN_COD starting with '1225'").text(), "1225,122505");
    press("Esc");
}

TEST_F(Charts, AConceptIsPickedOrAddedOnTheWay)
{
    QString chosen;
    inDialogs({[] { press("Down"); press("Return"); }}, [&] { chosen = fdmcnt.pickConcept(); });
    EXPECT_EQ(chosen, "0002");
    inDialogs({[] {
        press("Insert");
        type("0009"); press("Return"); type("Donaciones"); press("Return"); press("Up"); press("Return");
    }}, [&] { chosen = fdmcnt.pickConcept(); });
    EXPECT_EQ(value("select CONC_NOMBRE from CONCEPTO_CONTABLE where CONC_COD = ?", {chosen}).text(), "Donaciones");
}
