// Points: earned by buying, taken back with the goods, spent once.
#include "services/dmter.h"
#include "shell/handoff.h"
#include "support/company.h"
#include "support/keyboard.h"
#include "toolkit/fields.h"
#include <QFile>

struct Points : Company {
    Points() { showDesk(); }
    ~Points() override { closeForms(); }
    int balance(const QString &nit, const char *day = "current_date")
    {
        return int(value(QString("select PTACUM from CONSULTA_PUNTOS_CLIENTE(0, ?, %1)").arg(day), {nit}).integer());
    }
    void earn(int invoice) { execute("execute procedure GIVE_POINTS(?)", {invoice}); }
    void row(const char *day, int earned, int used)
    {
        execute(QString("insert into PUNTOS_CLIENTE (PTCL_NIT, PTCL_FECHA, PTCL_TIPODOC, PTCL_IDDOC, PTCL_DB, PTCL_CR) values (?, %1, 31, 0, ?, ?)").arg(day),
            {nit, earned, used});
    }
    // his invoice of 375,447 holds 318,120 before VAT
    const QString nit = value("select TERC_NIT from FACTURAS where FACT_ID = 2").text();
};

TEST_F(Points, AThousandPesosBringOneAndFactorsMultiplyThem)
{
    earn(2);
    EXPECT_EQ(balance(nit), 318);
    earn(2);                                              // asked again, it gives no more
    EXPECT_EQ(balance(nit), 318);
    execute("delete from PUNTOS_CLIENTE");
    execute("insert into PUNTOS_DIASESPECIAL (PTDE_ID, PTDE_FECINI, PTDE_FECFIN, PTDE_FACTOR) values (1, '2020-01-01', '2099-01-01', 3)");
    earn(2);
    EXPECT_EQ(balance(nit), 954);
    execute("delete from PUNTOS_CLIENTE");
    execute("update PUNTO_VENTA set TERC_NIT = ? where PTVT_ID = 3", {nit});          // he stands for all who buy there without a name
    earn(2);
    EXPECT_EQ(balance(nit), 0);
}

TEST_F(Points, WhatComesBackWholeKeepsNoneWhateverItsArticlesWeighByNow)
{
    earn(2);
    execute("insert into PUNTOS_ARTICULOS (PTAR_COD, PTAR_FACTOR) select distinct ARTI_COD, 0 from FACTURAS_DETALLE where FACT_ID = 2");
    execute("update FACTURAS_DETALLE set FADE_DEVUELTO = BASE_UNITS(FADE_CANT, FADE_FACTOR) where FACT_ID = 2");
    execute("insert into DEVOLUCIONES_VENTAS (DEVT_ID, PREF_PRE, DEVT_NUMERO, VEND_COD, TERC_NIT, TIDO_COD, PTVT_ID, DEVT_FECHA, DEVT_IVAINC, DEVT_FACTID) "
            "select 9000, 'DB', '', VEND_COD, TERC_NIT, 33, PTVT_ID, FACT_FECHA, FACT_IVAINC, FACT_ID from FACTURAS where FACT_ID = 2");
    execute("execute procedure RETURN_POINTS(9000, 2)");
    EXPECT_EQ(balance(nit), 0);
}

TEST_F(Points, TheOldestAreUsedFirstAndTheRestExpires)
{
    row("dateadd(-14 month to current_date)", 100, 0);
    row("dateadd(-13 month to current_date)", 0, 30);
    row("current_date - 340", 50, 0);
    EXPECT_EQ(balance(nit), 120);
    set("FACTURACION", "FACTURAS", "MESES DE VIGENCIA DE LOS PUNTOS", "12");
    EXPECT_EQ(balance(nit), 50);
    EXPECT_EQ(balance(nit, "current_date + 90"), 50);     // nothing has expired that is valid today
    EXPECT_EQ(balance(nit, "dateadd(-13 month to current_date)"), 70);
    EXPECT_EQ(value("select PTVENCER from CONSULTA_PUNTOS_CLIENTE(0, ?, current_date)", {nit}).integer(), 50);
    row("current_date", 0, 20);
    EXPECT_EQ(balance(nit), 30);
    const QString redeem = "insert into PUNTOS_REDENCION (PTRE_ID, PREF_PRE, PTRE_NUMERO, PTRE_FECHA, PTRE_NIT, PTRE_PUNTOS) values (900, '0000', '', current_date + %1, ?, 30)";
    EXPECT_THROW(execute(redeem.arg(90), {nit}), DatabaseError) << "they end before";
    EXPECT_NO_THROW(execute(redeem.arg(5), {nit}));
}

TEST_F(Points, WhatWasSpentDoesntExpireOnceMore)
{
    row("dateadd(-24 month to current_date)", 1000, 0);
    row("dateadd(-2 month to current_date)", 0, 600);     // when points had no end
    EXPECT_EQ(balance(nit), 400);
    set("FACTURACION", "FACTURAS", "MESES DE VIGENCIA DE LOS PUNTOS", "12");
    EXPECT_EQ(balance(nit), 0);
    row("current_date", 50, 0);
    EXPECT_EQ(balance(nit), 50);
}

TEST_F(Points, EachDayBeginsWithWhatWasLeft)
{
    const auto days = [&](const char *rows, const Value &whose) {
        return value(QString("select list(cast(SALDO as integer) || '+' || cast(DEBITOS as integer) || '-' || cast(CREDITOS as integer), ' ') "
                             "from %1(?, current_date - 3, current_date)").arg(rows), {whose}).text();
    };
    execute("insert into PUNTOS_CLIENTE (PTCL_NIT, PTCL_FECHA, PTCL_TIPODOC, PTCL_IDDOC, PTCL_DB, PTCL_CR) values (?, current_date - 9, 31, 0, 99.5, 0)", {nit});
    execute("insert into PUNTOS_VENDEDOR (VEND_COD, PTVT_FECHA, PTVT_TIPODOC, PTVT_IDDOC, PTVT_DB, PTVT_CR) values (1, current_date - 9, 31, 0, 99, 0)");
    for (const auto &[day, earned, used] : {std::tuple(3, 10, 0), {1, 0, 20}, {1, 5, 0}, {0, 1, 0}}) {
        row(qPrintable(QString("current_date - %1").arg(day)), earned, used);
        execute(QString("insert into PUNTOS_VENDEDOR (VEND_COD, PTVT_FECHA, PTVT_TIPODOC, PTVT_IDDOC, PTVT_DB, PTVT_CR) "
                        "values (1, current_date - %1, 31, 1, ?, ?)").arg(day), {earned, used});
    }
    const QString all = "99+10-0 109+0-20 109+5-0 94+1-0";
    EXPECT_EQ(days("MOVIMIENTO_PUNTOS", nit), all);
    EXPECT_EQ(days("MOVIMIENTO_PUNTOS_VENDEDOR", 1), all);
    EXPECT_EQ(balance(nit), 95) << "half a point buys nothing";
    set("FACTURACION", "FACTURAS", "MESES DE VIGENCIA DE LOS PUNTOS", "12");
    EXPECT_EQ(days("MOVIMIENTO_PUNTOS", nit), all);
}

TEST_F(Points, WhatNobodyCouldSpendIsRefused)
{
    for (const char *sql : {"execute procedure INITIAL_POINTS('900234567', null, 55)", "execute procedure INITIAL_POINTS('900234567', current_date, 3104567890)",
             "execute procedure INITIAL_SELLER_POINTS(1, null, 55)", "execute procedure INITIAL_SELLER_POINTS(1, current_date, 3104567890)",
             "execute procedure INITIAL_POINTS('nadie', current_date, 5)", "execute procedure INITIAL_SELLER_POINTS(99, current_date, 5)",
             "insert into PUNTOS_REDENCION (PTRE_ID, PREF_PRE, PTRE_NUMERO, PTRE_FECHA, PTRE_PUNTOS) values (900, '0000', '', current_date, 5)",
             "insert into PUNTOS_VEND_REDENCION (PTVR_ID, PTVR_VEND, PTVR_PUNTOS) values (900, 1, 5)",
             "insert into PUNTOS_VEND_REDENCION (PTVR_ID, PTVR_FECHA, PTVR_PUNTOS) values (900, current_date, 5)",
             "insert into PUNTOS_VEND_REDENCION (PTVR_ID, PTVR_FECHA, PTVR_VEND, PTVR_PUNTOS) values (900, current_date, 1, 99999999999999)"})
        try {
            execute(sql);
            ADD_FAILURE() << sql;
        } catch (const DatabaseError &e) { EXPECT_EQ(e.fault, Fault::Raised) << sql; }
}

TEST_F(Points, ACustomerAndASellerNeverLoseEachOthersPrizes)
{
    row("current_date", 500, 0);
    const char *seller = "insert into PUNTOS_VEND_REDENCION (PTVR_ID, PTVR_FECHA, PTVR_VEND, PTVR_PUNTOS) values (?, current_date, 1, 5)";
    const auto key = [](const char *of) { return fdm.Quorvan.execute(QString("execute procedure ") + of).at(0)[0]; };
    const Value first = key("CAMBIE_ID_REDIPTOS");
    execute(seller, {first.integer() + 1});               // brought its key along
    EXPECT_EQ(key("CAMBIE_ID_REDIPTOS"), first.integer() + 2);

    execute("insert into PUNTOS_REDENCION (PTRE_ID, PREF_PRE, PTRE_NUMERO, PTRE_FECHA, PTRE_NIT, PTRE_PUNTOS) values (900, '0000', '', current_date, ?, 200)", {nit});
    execute(seller, {900});
    const auto spent = [&] { return value("select sum(PTVT_CR) from PUNTOS_VENDEDOR where PTVT_TIPODOC = 81 and PTVT_IDDOC = 900").integer(); };
    execute("update PUNTOS_REDENCION set PTRE_ANULADO = 'S' where PTRE_ID = 900");
    EXPECT_EQ(balance(nit), 500);
    EXPECT_EQ(spent(), 5);
    execute("update PUNTOS_VEND_REDENCION set PTVR_ANULADO = 'S' where PTVR_ID = 900");
    EXPECT_EQ(spent(), 0);
}

TEST_F(Points, APrizeIsPaidOnceAndItsVoucherSaysWhatItCost)
{
    row("current_date", 700, 0);
    fdmter.nit_abrir = nit;
    Form &f = open("Tfredimirptos");
    ::enter(f, "PTPR_COD", "Morral");
    saveUnprinted("Tfimpredencion");
    EXPECT_TRUE(Desk::the->forms().isEmpty());
    EXPECT_EQ(balance(nit), 100);
    EXPECT_EQ(value("select sum(CODE_DEBITO) from COMPROBANTE_DETALLE join COMPROBANTE_ENCABEZADO using (ENCO_CONSEC) where ENCO_TIPOREF = 81").amount(), 3000);

    fdmter.redencion_elegida = value("select max(PTRE_ID) from PUNTOS_REDENCION").text();
    EXPECT_TRUE(open("Tfconsrediptos").findChild<FieldWidget *>("REGISTRO")->field.text().contains(fdm.usuario));
    press("Esc");
    expect("Esta seguro de anular la Redención 000001?", Answer::Yes);
    open("Tfbuscredencion");
    press("F3");
    EXPECT_EQ(balance(nit), 700);
}

TEST_F(Points, AfterAPrizeTheLedgerHasTheKeyboard)
{
    row("current_date", 700, 0);
    handoff.modo_consulta = true;
    fdmter.nit_elegido = nit;
    open("Tfbuscclie");
    press("F7");
    press("F5");
    type("Pocillo"); press("Return");
    saveUnprinted("Tfimpredencion");
    press("F9");
    EXPECT_EQ(focus(), "DIA");                            // of the initial points
}

TEST_F(Points, NobodySpendsMoreThanThereIs)
{
    row("current_date", 500, 0);
    row("current_date + 5", 0, 400);                      // somebody has planned for them
    EXPECT_THROW(execute("insert into PUNTOS_REDENCION (PTRE_ID, PREF_PRE, PTRE_NUMERO, PTRE_FECHA, PTRE_NIT, PTPR_COD, PTRE_PUNTOS) "
                         "values (900, '0000', '', current_date, ?, 'MUG', 150)", {nit}), DatabaseError);
    fdmter.nit_abrir = nit;
    Form &f = open("Tfredimirptos");
    ::enter(f, "PTPR_COD", "Bono");
    expect("El acumulado de puntos 500es insuficiente para esta redención.");
    ::enter(f, "PTRE_PUNTOS", "501");
    EXPECT_EQ(value("select count(*) from PUNTOS_REDENCION where PTRE_NIT = ?", {nit}).integer(), 0);
}

TEST_F(Points, TheLedgerClosesWithItsReportAndStaysWhenThatIsLeft)
{
    row("current_date", 500, 0);
    fdmter.nit_abrir = nit;
    open("Tfptoscliente");
    press("F2");
    press("Esc");
    EXPECT_NE(Form::find("Tfptoscliente"), nullptr);
    press("F2");
    inDialogs({[] { press("Return"); }}, [] { press("F2"); });
    EXPECT_EQ(printed().size(), 1);
    EXPECT_TRUE(Desk::the->forms().isEmpty());
}

TEST_F(Points, InitialPointsComeFromAFileAndAreSetNotAdded)
{
    QFile file(root + "/puntos.txt");
    ASSERT_TRUE(file.open(QFile::WriteOnly));
    file.write((nit + ",120\n,5\n\"" + nit + "\"\nnadie,7\n" + nit + ",-7\n" + nit + ",1E+05\n" + nit + "," + QString(300, '9') + "\n").toUtf8());
    file.close();
    for (int times = 0; times < 2; ++times) {
        fdmter.nit_abrir = nit;
        Form &f = open("Tfptoscliente");
        press("F9");
        ::enter(f, "ARCHIVO", file.fileName());
        expect("Importación finalizada.");
        inDialogs({[] {                                   // the list of what was refused
            EXPECT_EQ(grid(*QApplication::activeModalWidget(), "CAvisos").data().count(), 5);
            press("Esc");
        }}, [] { press("F2"); });
        press("F9");                                      // the file was taken: now it is he alone
        ::enter(f, "INICIAL", "130");
        press("F2");
        closeForms();
        EXPECT_EQ(balance(nit), 130);
    }
}

TEST_F(Points, SellersEarnWhenTheirInvoicesArePaid)
{
    set("FACTURACION", "FACTURAS", "ACUMULAR PUNTOS DE VENTAS POR VENDEDOR", "SI");
    execute("update RECIBOS_CAJA_DETALLE set RCDE_COMIP = 'D' where RECA_ID = (select min(RECA_ID) from RECIBOS_CAJA where RECA_ID > 0 and RECA_ANULADO = 'N')");
    const Row r = fdm.Quorvan.row("select F.VEND_COD, sum(RCDE_ABONO) * 0.02 from RECIBOS_CAJA_DETALLE join FACTURAS F on FACT_ID = RCDE_IDDOC "
                                  "where RCDE_COMIP = 'D' group by 1");
    const auto earned = [&] { return value("select coalesce(sum(DB), 0) from PUNTOS_VENDEDOR_FECHAS(?, ?, '2000-01-01', '2099-01-01')", {r[0], r[0]}).amount(); };
    EXPECT_EQ(earned(), r[1].amount());
    execute("update RECIBOS_CAJA set RECA_ANULADO = 'S' where RECA_ID = (select min(RECA_ID) from RECIBOS_CAJA_DETALLE where RCDE_COMIP = 'D')");
    EXPECT_EQ(earned(), 0);
}

TEST_F(Points, BothReportsShowWhatTheLedgersHold)
{
    row("current_date", 700, 0);
    for (const char *name : {"Tfrngptosclie", "Tfrngptosvend"}) {
        open(name);
        if (QString(name) == "Tfrngptosvend") {
            set("FACTURACION", "FACTURAS", "ACUMULAR PUNTOS DE VENTAS POR VENDEDOR", "SI");
            execute("update RECIBOS_CAJA_DETALLE set RCDE_COMIP = 'D' where RECA_ID > 0");
        }
        const QString file = root + "/puntos.csv";
        expectFile(file, 2);
        press("F4");
        QFile rows(file);
        ASSERT_TRUE(rows.open(QFile::ReadOnly)) << name;
        EXPECT_GT(rows.readAll().count('\n'), 0) << name;
    }
}
