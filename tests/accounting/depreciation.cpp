// What assets lose: month by month, by impairment and when they are disposed of; in both books, with a voucher.
#include "services/dmcnt.h"
#include "support/company.h"
#include "support/keyboard.h"
#include <cmath>
#include <thread>

struct Depreciation : Company {
    Depreciation()
    {
        emptyBooks();
        showDesk();
        fdmcnt.ano_trabajo = "2026";
        fdmcnt.mes_trabajo = 4;
    }
    ~Depreciation() override
    {
        closeForms();
        fdmcnt.readPeriod();
        fdmcnt.activo_elegido.clear();
    }
    QString lines(const char *book = "")                  // of the last voucher
    {
        return value(
            QString("select list(L, ', ') from (select CUEN_COD || ' ' || coalesce(ARTI_COD, CENT_COD, '') || ' ' || "
                    "cast(CODE_DEBITO - CODE_CREDITO as numeric(18,2)) L from COMPROBANTE_DETALLE%1 "
                    "where ENCO_CONSEC = (select max(ENCO_CONSEC) from COMPROBANTE_ENCABEZADO) order by CODE_ITEM)")
                .arg(book))
            .text();
    }
    Amount worth(const char *asset, const char *book = "")
    {
        return value(QString("select VALOR from ACTIVO_VALOR%1(?, '20991231', 'S')").arg(book), {asset}).amount();
    }
    int vouchers() { return int(value("select count(*) from COMPROBANTE_ENCABEZADO").integer()); }
    void run()
    {
        open("Tfcalculadep");
        press("F2");
    }
    void onlyAsset(const char *asset)
    {
        execute("update ACTIVOS_FIJOS set ACFJ_DEP = iif(ACFJ_COD = ?, 'S', 'N')", {asset});
    }
};

TEST_F(Depreciation, AMonthIsDepreciatedOnceAndDeletedWithItsVoucher)
{
    Form &list = open("Tfbuscdep");
    press("F6");
    press("Return", 3);                                   // type and prefix are proposed
    type("31");
    press("Return");
    type("Mayo");
    press("F2");
    EXPECT_EQ(Desk::the->current(), &list);
    EXPECT_EQ(cell(list, "CDeprecia", 0, "DEPR_FECHA"), "20260531");
    EXPECT_EQ(worth("POR001"), 3540000);                  // 3,600,000 over 60 months
    EXPECT_EQ(worth("POR001", "_NIIF"), 3525000);
    EXPECT_EQ(lines().count("516020"), 2) << "an expense for each cost centre: " + lines().toStdString();
    expectSound();

    expect("No hay activos por depreciar en ese mes.");
    run();
    press("Esc");

    expect("Desea borrar definitivamente la depreciación AF 0001 000001?", Answer::Yes);
    press("F3");
    EXPECT_EQ(vouchers(), 0);
    EXPECT_EQ(value("select count(*) from DEPRECIACION_DETALLE").integer(), 0);
    EXPECT_EQ(worth("POR001"), 3600000);

    run();
    press("F4");                                          // it goes with its voucher, too
    expect("Desea borrar definitivamente el comprobante AF 0001 000002?", Answer::Yes);
    press("F3");
    EXPECT_EQ(Desk::the->current(), &list);
    EXPECT_TRUE(grid(list, "CDeprecia").data().isEmpty());
}

struct TwoAccountants : Depreciation {
    using Work = std::function<void(Connection &)>;
    // The second begins before the first has committed. What he was refused.
    std::string meanwhile(const Work &first, const Work &second)
    {
        Connection other{owner.login()};
        std::string refusal;
        Transaction begun(owner);
        first(owner);
        std::thread late([&] {
            try { Transaction t(other); second(other); t.commit(); }
            catch (const std::exception &e) { refusal = e.what(); }
        });
        std::this_thread::sleep_for(std::chrono::milliseconds(100));
        begun.commit();
        late.join();
        return refusal;
    }
    // under a prefix of its own, so numbers don't meet
    static Work post(int key, const Value &disposed = {})
    {
        return [=](Connection &c) {
            c.execute("insert into DEPRECIACION (DEPR_ID, DEPR_FECHA, TICO_COD, PRCO_PREF, ACFJ_COD) "
                      "values (?, '20260531', 'AF', ?, ?)", {key, QString("000%1").arg(key), disposed});
            c.execute("execute procedure POST_DEPRECIATION(?)", {key});
        };
    }
};

TEST_F(TwoAccountants, DepreciateNothingTwice)
{
    EXPECT_EQ(meanwhile(post(1), post(2)), "No hay activos por depreciar en ese mes.");
    EXPECT_EQ(worth("POR001"), 3540000);
}

TEST_F(TwoAccountants, DisposeOfNothingWhoseDepreciationIsBeingDeleted)
{
    post(1)(owner);
    EXPECT_EQ(meanwhile([](Connection &c) { c.execute("delete from DEPRECIACION"); }, post(2, "POR001")), "");
    for (const char *book : {"", "_NIIF"}) EXPECT_EQ(worth("POR001", book), 0) << book;
}

// Each method over a year, beside the same sums in plain numbers: of cents, so that halves are exact.
TEST_F(Depreciation, AYearIsWhatTheMethodsSay)
{
    execute("update ACTIVOS_FIJOS set ACFJ_DEP = 'N'");
    struct Kind { int method, life, lifeNiif; double cost, salvage; };
    const Kind all[] = {{1, 7, 36, 10000001, 99900}, {2, 1, 1, 500000000, 0}, {3, 12, 60, 77777777, 500000},
        {4, 10, 24, 35000000, 2000000}, {5, 15, 48, 123456789, 0}, {5, 36, 12, 90000000, 4500000},
        {1, 40, 10, 9999, 12000}};
    const auto money = [](double cents) { return QString::number(cents / 100, 'f', 2); };
    int key = 0;
    for (const Kind &k : all) {
        ++key;
        execute("insert into ACTIVOS_GRUPOS (ACGR_ID, ACGR_TIPODEP, ACGR_MESDEP, ACGR_MESDEPN) values (?, ?, ?, ?)",
            {key + 10, k.method, k.life, k.lifeNiif});
        execute("insert into ACTIVOS_FIJOS (ACFJ_COD, ACGR_ID, ACFJ_UNITOT, ACFJ_VRORIG, ACFJ_RESCATE, ACFJ_CTACONTA, "
                "ACFJ_CTADEPD, ACFJ_CTADEPC, ACFJ_CTANIIF, ACFJ_CTANIIFD, ACFJ_CTANIIFC) select ?, ?, 1000, "
                "cast(? as numeric(15,2)), cast(? as numeric(15,2)), ACFJ_CTACONTA, ACFJ_CTADEPD, ACFJ_CTADEPC, "
                "ACFJ_CTANIIF, ACFJ_CTANIIFD, ACFJ_CTANIIFC from ACTIVOS_FIJOS where ACFJ_COD = 'NEV001'",
            {QString("A%1").arg(key), key + 10, money(k.cost), money(k.salvage)});
        execute("insert into ACTIVOS_CENTROS select ?, ACCE_ITEM, ACCE_PROY, ACCE_CENTRO, ACCE_SUBCEN, ACCE_PORC "
                "from ACTIVOS_CENTROS where ACFJ_COD = 'POR001'", {QString("A%1").arg(key)});
    }
    std::vector<std::array<double, 2>> worth;
    for (const Kind &k : all) worth.push_back({k.cost, k.cost});
    for (int month = 1, units = 1000; month <= 12; ++month, units -= 90) {
        execute("insert into DEPRECIACION (DEPR_ID, DEPR_FECHA, TICO_COD, PRCO_PREF) values (?, ?, 'AF', '0001')",
            {month, QString("2026%1%2").arg(month < 12 ? month : 13, 2, 10, QChar('0')).arg(28)});
        execute("insert into DEPRECIACION_UNIDADES values (?, 1, 'A2', 90)", {month});
        execute("execute procedure POST_DEPRECIATION(?)", {month});
        for (size_t i = 0; i < std::size(all); ++i)
            for (const bool niif : {false, true}) {
                const Kind &k = all[i];
                double &left = worth[i][niif];
                const double salvage = niif ? k.salvage : 0, rest = left - salvage;
                const int life = niif ? k.lifeNiif : k.life, months = life - month + 1;
                double lost = k.method == 1   ? rest / months
                              : k.method == 2 ? rest * 90 / units
                              : k.method == 3 ? rest * 2 / (months + 1)
                              : k.method == 4 ? left * 2 / life
                                              : left * (1 - std::pow(std::max(salvage, 100.0) / k.cost, 1.0 / life));
                if (lost > rest || (k.method != 2 && months <= 1)) lost = rest;
                left -= std::max(0.0, std::nearbyint(lost));
                EXPECT_EQ(this->worth(qPrintable(QString("A%1").arg(i + 1)), niif ? "_NIIF" : ""),
                    Amount(qPrintable(money(left))))
                    << "method " << k.method << ", month " << month << (niif ? ", NIIF" : "");
            }
    }
    EXPECT_EQ(value("select sum(AMOUNT) from BOOK_LINES").amount(), 0);
}

TEST_F(Depreciation, WhatIsIncompleteIsNamed)
{
    const struct { const char *change, *refusal; } cases[] = {
        {"update ACTIVOS_FIJOS set ACFJ_CTADEPC = null where ACFJ_COD = 'NEV002'",
            "El activo NEV002 no se puede contabilizar. Falta una cuenta."},
        {"update ACTIVOS_FIJOS set ACFJ_CTANIIFC = '1592' where ACFJ_COD = 'NEV002'",
            "El activo NEV002 no se puede contabilizar en NIIF. La cuenta 1592 no existe o no es afectable."},
        {"delete from ACTIVOS_CENTROS where ACFJ_COD = 'POR001'",
            "El activo POR001 no se puede contabilizar. La cuenta 51602001 requiere proyecto, centro y subcentro."},
        {"update CONFIGURACION set CONF_VALOR = '20260502' where CONF_PROPIEDAD = 'FECHA DE BLOQUEO'",
            "La compañía esta bloqueada a: 2026/05/02"},
    };
    for (auto &c : cases) {
        execute(c.change);
        expect(c.refusal);
        run();
        EXPECT_EQ(vouchers(), 0);
        execute(
            "update ACTIVOS_FIJOS set ACFJ_CTADEPC = '15921001', ACFJ_CTANIIFC = '159210' where ACFJ_COD = 'NEV002'");
        execute("update or insert into ACTIVOS_CENTROS values ('POR001', 1, '0001', '0001', '0001', 100)");
        execute("update CONFIGURACION set CONF_VALOR = '20200101' where CONF_PROPIEDAD = 'FECHA DE BLOQUEO'");
        press("F2");                                      // it waited with what was typed
        EXPECT_TRUE(Desk::the->forms().isEmpty());
        EXPECT_EQ(vouchers(), 1);
        execute("delete from COMPROBANTE_ENCABEZADO");
    }
}

TEST_F(Depreciation, ATypeBringsItsPrefixAndNumber)
{
    execute("update PREFIJOS_CONTA set PREF_NUMERO = '000041' where TICO_COD = 'CD' and PRCO_PREF = '0002'");
    execute("delete from PREFIJOS_CONTA where TICO_COD = 'CD' and PRCO_PREF = '0001' or TICO_COD = 'NC'");
    Form &f = open("Tfcalculadep");
    type("CD");
    press("Return");
    EXPECT_EQ(focus(), "ENCO_NUMERO") << "there is only one prefix";
    expect("Debe registrar antes los prefijos.");
    ::enter(f, "TICO_COD", "NC");
    ::enter(f, "TICO_COD", "CD");
    expect("\"ABC\" no es un número.");
    ::enter(f, "ENCO_NUMERO", "ABC");
    press("F2");
    EXPECT_EQ(value("select TICO_COD || PRCO_PREF || ENCO_NUMERO from COMPROBANTE_ENCABEZADO"), "CD0002000041");
}

TEST_F(Depreciation, UnitsAreAskedFor)
{
    onlyAsset("FUR001");
    execute("update ACTIVOS_FIJOS set ACFJ_UNIDADES = 'S', ACFJ_UNITOT = 300000 where ACFJ_COD = 'FUR001'");
    run();
    Form &f = *Desk::the->current();
    EXPECT_EQ(cell(f, "CUnidades", 0, "UNIREST"), "300000");
    expect("Debe indicar el número de unidades/horas producidas.");
    press("F2");
    type("1000");
    press("F2");
    EXPECT_EQ(worth("FUR001"), 78000000 - 260000);
    EXPECT_EQ(value("select UNIREST || FECULT from ULTIMA_DEPRECIACION_UNIDADES('20260601')"), "29900020260501");
}

TEST_F(Depreciation, AnAssetComesToItsRecoverableValue)
{
    fdmcnt.activo_elegido = "NEV001";
    Form &f = open("Tfvalactivo");
    ::enter(f, "ACFJ_CSUSO", "100000");
    ::enter(f, "ACFV_VRUSO", "50000");
    ::enter(f, "ACFV_CSVENTA", "1");
    expect("El valor recuperable no puede ser menor que cero.");
    press("F2");
    ::enter(f, "ACFV_CSVENTA", "0");
    ::enter(f, "ACFV_VRUSO", "2500000");
    ::enter(f, "ACFV_PRVENTA", "2000000");
    press("F2");
    EXPECT_EQ(worth("NEV001", "_NIIF"), 2400000);
    EXPECT_EQ(worth("NEV001"), 2900000) << "the local book knows no impairment";
    EXPECT_EQ(lines("_NIIF"), "529915 0001 500000.00, 159916 NEV001 -500000.00");
    EXPECT_EQ(lines(), "");
}

TEST_F(Depreciation, NothingComesOrGoesBeforeWhatWasWorkedOutFromIt)
{
    Connection &db = fdm.Quorvan;
    const auto depreciate = [&](int key, const char *day, const Value &disposed = {}) {
        db.execute("insert into DEPRECIACION (DEPR_ID, DEPR_FECHA, TICO_COD, PRCO_PREF, ACFJ_COD) values (?, ?, 'AF', '0001', ?)", {key, day, disposed});
        db.execute("execute procedure POST_DEPRECIATION(?)", {key});
    };
    const auto appraise = [&](const char *day, int worth) {
        db.execute("insert into ACTIVOS_FIJOS_VALOR (ACFJ_COD, ACFV_FECHA, ACFV_VRRECUP, TICO_COD, PRCO_PREF) values ('NEV001', ?, ?, 'AF', '0001')",
            {day, worth});
        db.execute("execute procedure POST_VALUATION('NEV001', ?)", {day});
    };
    onlyAsset("NEV001");
    depreciate(1, "20260531");
    appraise("20260610", 2000000);
    const std::pair<std::function<void()>, const char *> refused[] = {
        {[&] { depreciate(2, "20260430"); }, "El activo NEV001 ya fue depreciado el 2026/05/31."},
        {[&] { appraise("20260609", 2500000); }, "El activo NEV001 ya fue valorado el 2026/06/10."},
        {[&] { depreciate(2, "20260601", "NEV001"); }, "El activo NEV001 ya fue valorado el 2026/06/10."},
        {[&] { db.execute("delete from DEPRECIACION"); }, "El activo NEV001 ya fue valorado el 2026/06/10."},
        {[&] { db.execute("update ACTIVOS_FIJOS set ACFJ_CTADETERC = null where ACFJ_COD = 'NEV001'"); },
            "El activo NEV001 tiene movimiento en la cuenta 159916."}};
    for (auto &[act, why] : refused) {
        std::string said;
        try { Transaction undone(db); act(); } catch (const std::exception &e) { said = e.what(); }
        EXPECT_EQ(said, why);
    }
    db.execute("delete from ACTIVOS_FIJOS_VALOR");        // the last one goes first
    db.execute("delete from DEPRECIACION");
    db.execute("update ACTIVOS_FIJOS set ACFJ_CTADETERC = null where ACFJ_COD = 'NEV001'");
    EXPECT_EQ(vouchers(), 0);
    appraise("20260610", int(worth("NEV001", "_NIIF").text().toDouble()));
    depreciate(3, "20260531");                            // which changed nothing, and holds nothing up
    EXPECT_EQ(vouchers(), 1);
}

TEST_F(Depreciation, ADisposedAssetIsWorthNothing)
{
    run();
    fdmcnt.activo_elegido = "POR001";
    open("Tfbajaactivo");
    execute("update ACTIVOS_FIJOS set ACFJ_CTACONTA = null where ACFJ_COD = 'POR001'");
    expect("El activo POR001 no se puede contabilizar. Falta una cuenta.");
    press("F2");
    execute("update ACTIVOS_FIJOS set ACFJ_CTACONTA = '15280501' where ACFJ_COD = 'POR001'");
    press("F2");
    for (const char *book : {"", "_NIIF"}) EXPECT_EQ(worth("POR001", book), 0) << book;
    EXPECT_EQ(lines(),
        "51602001 0001 1770000.00, 51602001 0002 1770000.00, 15280501 POR001 -3600000.00, 15922001 POR001 60000.00");
    const auto inUse = [&] { return value("select ACFJ_ACTIVO from ACTIVOS_FIJOS where ACFJ_COD = 'POR001'").text(); };
    EXPECT_EQ(inUse(), "N");

    Form &list = open("Tfbuscdep");    // what it had lost before stays, but the disposal can be undone
    go(list, "CDeprecia");
    press("Down");
    expect("Desea borrar definitivamente la depreciación AF 0001 000001?", Answer::Yes);
    expect("El activo POR001 ya fue dado de baja el 2026/05/01.");
    press("F3");
    press("Up");
    expect("Desea borrar definitivamente la depreciación AF 0001 000002?", Answer::Yes);
    press("F3");
    EXPECT_EQ(inUse(), "S");
    EXPECT_EQ(worth("POR001"), 3540000);
}
