// What forms ask the accounting data module: accounts of both charts, cost centres, voucher numbers, the working period.
#include "services/dmcnt.h"
#include "support/company.h"
#include "support/keyboard.h"
#include "toolkit/button.h"

struct Lookups : Company {
    QString period() const { return QString("%1 %2").arg(fdmcnt.ano_trabajo).arg(fdmcnt.mes_trabajo); }
    void work(const char *year, int month) { fdmcnt.ano_trabajo = year; fdmcnt.mes_trabajo = month; }
};

TEST_F(Lookups, AccountsMustBePostable)
{
    const struct { const char *local, *niif, *message; } cases[] = {
        {"41350101", "413501", ""},
        {"4135010", "41350", "El código de cuenta %1está incompleto o demasiado largo."},
        {"4135", "4135", "La cuenta %1es de nivel inferior al mínimo afectable."},
        {"413501", "", "La cuenta %1indicada tiene auxiliares definidos."},
        {"99999999", "999999", "La cuenta %1especificada no existe. Desea Crearla?"},
    };
    for (auto &c : cases) {
        const bool good = !*c.message;
        if (!good) expect(QString(c.message).arg(""), Answer::No);
        EXPECT_EQ(fdmcnt.valide_cuenta(c.local), good) << c.local;
        if (!*c.niif) continue;
        if (!good) expect(QString(c.message).arg("NIIF "), Answer::No);
        EXPECT_EQ(fdmcnt.valide_cuenta_niif(c.niif), good) << c.niif;
    }
}

TEST_F(Lookups, AMissingAccountIsCreatedOnTheWay)
{
    const auto create = [] {
        expect("La cuenta especificada no existe. Desea Crearla?", Answer::Yes);
        return fdmcnt.valide_cuenta("41350199");
    };
    showDesk();
    EXPECT_TRUE(create()) << "it is about to be created";
    closeForms();

    // Over a dialog it is a dialog itself, and has said by the end whether there is one.
    struct Review : Form { Review() : Form("Revisión", {300, 200}) { content(Column(Button("F5: Nada", [] {}))); } };
    Form::add<Review>("Review");
    std::vector<bool> valid;
    exec("Review",
        {[&] {
             for (int i = 0; i < 2; ++i) valid.push_back(create());
             QApplication::activeModalWidget()->close();
         },
            [] { press("Esc"); },
            [] { type("Nueva"); press("F2"); press("Esc"); }});
    EXPECT_EQ(valid, (std::vector{false, true}));
    EXPECT_TRUE(Desk::the->forms().isEmpty());
}

TEST_F(Lookups, NobodyTakesAnInactiveAccount)
{
    EXPECT_EQ(fdmcnt.nom_cuenta("41350101"), "Venta de víveres y abarrotes");
    EXPECT_EQ(fdmcnt.nom_cuenta("none"), "");
    execute("update CUENTAS set CUEN_ACTIVA = 'N' where CUEN_COD = '41350101'");
    execute("update CUENTAS_NIIF set CUEN_ACTIVA = 'N' where CUEN_COD = '413501'");
    expect("La cuenta 41350101 está inactiva.");
    EXPECT_EQ(fdmcnt.nom_cuenta("41350101"), "");
    expect("La cuenta NIIF 413501 está inactiva.");
    EXPECT_EQ(fdmcnt.nom_cuenta_niif("413501"), "");
    expect("La cuenta 41350101 está inactiva.");
    EXPECT_FALSE(fdmcnt.valide_cuenta("41350101"));
    expect("La cuenta NIIF 413501 está inactiva.");
    EXPECT_FALSE(fdmcnt.valide_cuenta_niif("413501"));
}

TEST_F(Lookups, EachAccountHasOneAbove)
{
    const std::pair<const char *, const char *> above[] = {
        {"41350101", "413501"}, {"413501", "4135"}, {"4135", "41"}, {"41", "4"}, {"4", ""}};
    for (auto &[account, parent] : above) EXPECT_EQ(fdmcnt.padre(account), parent) << account;
}

TEST_F(Lookups, ACostCentreMustBeActive)
{
    EXPECT_TRUE(fdmcnt.valide_centro("0001", "0002", "0001"));
    EXPECT_EQ(
        fdmcnt.nom_centro("0001", "0002") + " " + fdmcnt.nom_subcentro("0001", "0002", "0001"), "Mostrador Bogotá");
    execute("update SUBCENTROS set SUBC_ACTIVO = 'N'");
    for (const char *centre : {"0002", "0009"}) {
        expect("Proyecto-Centro-subcentro Inactivo o no encontrado.");
        EXPECT_FALSE(fdmcnt.valide_centro("0001", centre, "0001"));
    }
}

TEST_F(Lookups, DatesStayInTheWorkingMonth)
{
    const struct { const char *year; int month, day; const char *date;
    } cases[] = {
        {"2016", 0, 5, "20160105"},
        {"2016", 1, 31, "20160229"},
        {"2015", 1, 31, "20150228"},
        {"2015", 3, 31, "20150430"},
        {"2015", 12, 31, "20151331"},
        {"2015", 11, 0, "20151201"},
    };
    for (auto &c : cases) {
        work(c.year, c.month);
        EXPECT_EQ(fdmcnt.compone_fecha(c.day), c.date);
    }
    EXPECT_EQ(fdmcnt.compone_fecha_admin(9), "2015/12/09");
}

TEST_F(Lookups, TheWorkingPeriodIsTheUsersOwn)
{
    const QDate today = QDate::currentDate();
    EXPECT_EQ(period(), QString("%1 %2").arg(today.year()).arg(today.month() - 1));
    set("CONTABILIDAD", "GENERAL", "AÑO DE INICIO", "2015");
    set("CONTABILIDAD", "GENERAL", "MES DE INICIO", "3");
    work("2016", 11);
    for (const char *next : {"2016 12", "2017 0"}) { fdmcnt.mes_mas(); EXPECT_EQ(period(), next); }
    for (const char *before : {"2016 12", "2016 11"}) { fdmcnt.mes_menos(); EXPECT_EQ(period(), before); }
    work("2015", 3);
    for (const char *before : {"2015 2", "2015 2"}) {
        fdmcnt.mes_menos();
        EXPECT_EQ(period(), before) << "not before the first month";
    }
    enter("CAJERO");
    EXPECT_NE(period(), "2015 2");
    enter("SUPERVISOR");
    EXPECT_EQ(period(), "2015 2");
}

TEST_F(Lookups, AUsedVoucherNumberIsPassedOver)
{
    for (const char *number : {"000015", "000016"})
        execute(
            "insert into COMPROBANTE_ENCABEZADO (TICO_COD, PRCO_PREF, ENCO_NUMERO, ENCO_FECHA) values ('CD', '0001', ?, '20260131')",
            {number});
    EXPECT_EQ(fdmcnt.valide_NumComConta("CD", "0001", "000015", "14").number, "14");
    EXPECT_EQ(fdmcnt.valide_NumComConta("CD", "0001", "000015", "000015").number, "000017");
    EXPECT_EQ(
        value("select PREF_NUMERO from PREFIJOS_CONTA where TICO_COD = 'CD' and PRCO_PREF = '0001'").text(), "000017");
    expect("Comprobante 15 previamente registrado. Consultar?", Answer::Yes);
    const auto typed = fdmcnt.valide_NumComConta("CD", "0001", "000017", "15");
    EXPECT_TRUE(typed.ok);
    EXPECT_EQ(typed.id, value("select ENCO_CONSEC from COMPROBANTE_ENCABEZADO where ENCO_NUMERO = '000015'").text());
    expect("Comprobante 15 previamente registrado. Consultar?", Answer::No);
    EXPECT_FALSE(fdmcnt.valide_NumComConta("CD", "0001", "000017", "15").ok);
    EXPECT_EQ(fdmcnt.comprobante_editar, "");
}
