// The accountant corrects posted vouchers in both books, by keyboard.
#include "books.h"
#include "services/dmfact.h"
#include "toolkit/fields.h"
#include "toolkit/gridmenu.h"

struct Vouchers : BooksOfASale {
    Form &edit()
    {
        fdmcnt.openVoucher(key);
        settle();
        return *Desk::the->current();
    }
    const QString key = (post(), voucher());
};

TEST_F(Vouchers, AWithholdingIsCorrectedFromItsBaseInBothBooks)
{
    const auto withheld = [&](const char *niif) {
        return value(QString("select CODE_BASE || ' ' || CODE_PORC || ' ' || CODE_DEBITO from COMPROBANTE_DETALLE%1 "
                             "where ENCO_CONSEC = ? and CUEN_COD starting with '135518'").arg(niif), {key}).text();
    };
    Form &f = edit();
    for (const char *niif : {"", "_NIIF"}) {
        if (*niif) showNiif(f);
        const int row = rowOf(f, *niif ? "135518" : "13551801"), debt = rowOf(f, *niif ? "130505" : "13050501");
        at(f, row, "CODE_BASE", "1000000");
        EXPECT_EQ(cell(f, set, row, "CODE_DEBITO"), "11,040.00") << "1.104 %";
        DataSet &lines = grid(f, set).data();
        at(f, debt, "CODE_DEBITO", "0");
        press("F5");
        lines.post();
        EXPECT_EQ(lines.sum(lines["CODE_DEBITO"]), lines.sum(lines["CODE_CREDITO"]));
    }
    inDialogs({[] { press("Esc"); }}, [] { press("F2"); });               // and printed, or not
    EXPECT_TRUE(Desk::the->forms().isEmpty());
    for (const char *niif : {"", "_NIIF"}) EXPECT_EQ(withheld(niif), "1000000.00 1.1040 11040.00");
    EXPECT_EQ(value("select ENCO_MONTO from COMPROBANTE_ENCABEZADO where ENCO_CONSEC = ?", {key}),
        value("select sum(CODE_DEBITO) from COMPROBANTE_DETALLE where ENCO_CONSEC = ?", {key}));
}

TEST_F(Vouchers, AnAccountThatIsGoneIsNamed)
{
    execute("insert into CUENTAS (CUEN_COD, CUEN_NOM, CUEN_ACTIVA, CUEN_TERCERO, CUEN_CENTRO, CUEN_RETENCION) "
            "values ('11100599', 'Otro banco', 'S', 'N', 'N', 'N')");
    Form &f = edit();
    at(f, rowOf(f, "13550501"), "CUEN_COD", "11100599");
    execute("delete from CUENTAS where CUEN_COD = '11100599'");
    expect("La cuenta 11100599 no existe.");
    press("F2");
    expect("Desea salir del comprobante y perder los movimientos que no ha grabado?", Answer::Yes);
}

TEST_F(Vouchers, APickersKeySearchesWhatIsHalfTyped)
{
    Form &f = edit();
    const int row = rowOf(f, "13551801");
    grid(f, set).data().moveTo(row);
    grid(f, set).go(grid(f, set).data()["CUEN_COD"]);
    inDialogs({[] { press("Return"); }}, [] { type("4135010"); press("F9"); });
    EXPECT_EQ(cell(f, set, row, "CUEN_COD"), "41350101");
    go(f, "TERC_NIT");
    inDialogs({[] { press("Return"); }}, [] { type("90012345"); press("F6"); });
    EXPECT_EQ(f.findChild<FieldWidget *>("TERC_NIT")->field, "900123456");
    expect("Desea salir del comprobante y perder los movimientos que no ha grabado?", Answer::Yes);
}

TEST_F(Vouchers, ALinesCostCentreIsChosenFromOneList)
{
    Form &f = edit();
    const int row = rowOf(f, "41350104");
    inDialogs({[] { press("Esc"); }}, [&] { at(f, row, "SUBC_COD", "?"); });
    EXPECT_FALSE(grid(f, set).data().hasChanges()) << "nothing was chosen";
}

TEST_F(Vouchers, ALineMustHaveWhatItsAccountAsksFor)
{
    execute("update CUENTAS set CUEN_BASEMIN = 100000, CUEN_PORC = 2.5 where CUEN_COD = '13551501'");
    const struct { const char *account, *field, *refusal; } cases[] = {
        {"13551501", "TERC_NIT", "Debe indicar un NIT para el movimiento."},
        {"13551501", "CODE_BASE", "Debe indicar una base para el movimiento."},
        {"13551501", "CODE_PORC", "Debe indicar un porcentaje para el movimiento."},
        {"41350104", "CENT_COD", "Debe indicar un Proyecto-Centro para el movimiento."},
        {"41350104", "SUBC_COD", ""},
        {"41350104", "CODE_CREDITO", ""},
        {"14350101", "ARTI_COD", "Debe indicar un Artículo para el movimiento."},
    };
    execute("update CUENTAS set CUEN_TIPO = 'I' where CUEN_COD = '14350101'");
    Form &f = edit();
    DataSet &lines = grid(f, set).data();
    for (auto &c : cases) {
        const int row = rowOf(f, c.account);
        lines.moveTo(0);
        lines.moveTo(row);
        lines[c.field].clear();
        if (*c.refusal) expect(c.refusal);
        press("Up");
        EXPECT_EQ(lines.current(), *c.refusal ? row : row - 1) << c.field;
        lines.cancel();
    }
    expect("Desea salir del comprobante y perder los movimientos que no ha grabado?", Answer::Yes);
    lines.cancel();
    press("Esc");
}

TEST_F(Vouchers, ALineHasMoreWhereItsAccountWantsIt)
{
    execute("update CUENTAS set CUEN_TIPO = 'I' where CUEN_COD = '14350101'");
    Form &f = edit();
    grid(f, set).data().moveTo(rowOf(f, "13050501"));
    ::enter(f, "VENCE", "2027/01/31");
    grid(f, set).data().moveTo(rowOf(f, "14350101"));
    expect("Artículo/Activo no encontrado.");
    ::enter(f, "ARTI_COD", "nada");
    type("000002"); press("Return", 2);
    EXPECT_EQ(focus(), "CLocal") << "back in the line";
    inDialogs({[] { press("Esc"); }}, [] { press("F2"); });
    EXPECT_EQ(value("select list(coalesce(DOCO_VENCE, '') || coalesce(ARTI_COD, '')) from COMPROBANTE_DETALLE "
                    "where ENCO_CONSEC = ? and CUEN_COD in ('13050501', '14350101')", {key}),
        Value("20270131,000002"));
}

TEST_F(Vouchers, WhatWasTypedIsOfferedAgain)
{
    Form &f = edit();
    at(f, 0, "CODE_CONCEPTO", "Ajuste de precios");
    at(f, 1, "CODE_CONCEPTO", "Ajuste");
    EXPECT_EQ(cell(f, set, 1, "CODE_CONCEPTO"), "Ajuste") << "what is typed stands, whatever begins so";
    grid(f, set).data().moveTo(2);
    grid(f, set).go(grid(f, set).data()["CODE_CONCEPTO"]);
    type("prec"); press("Down"); press("Return");
    EXPECT_EQ(cell(f, set, 2, "CODE_CONCEPTO"), "Ajuste de precios");
    expect("Desea salir del comprobante y perder los movimientos que no ha grabado?", Answer::Yes);
    press("Esc", 2);
}

TEST_F(Vouchers, ANewLineIsForTheLastThirdParty)
{
    Form &f = edit();
    DataSet &lines = grid(f, set).data();
    const QString customer = f.findChild<FieldWidget *>("TERC_NIT")->field.text();
    lines.moveTo(rowOf(f, "14350101"));                   // which has none
    lines.last();
    press("Down");
    type("13551501"); press("Return");
    EXPECT_EQ(lines["TERC_NIT"].text(), customer);
    press("Esc", 2);
}

TEST_F(Vouchers, NewLinesCountInTheBalances)
{
    Form &f = edit();
    DataSet &lines = grid(f, set).data();
    lines.last();
    press("Down"); type("11050501"); press("Return");
    at(f, lines.current(), "CODE_DEBITO", "1000");
    press("Down"); type("11100501"); press("Return"); press("F5"); press("Up");
    inDialogs({[] { press("Esc"); }}, [] { press("F2"); });
    EXPECT_EQ(value("select list(CUEN_COD || ' ' || (CODE_DEBITO - CODE_CREDITO)) from COMPROBANTE_DETALLE "
                    "where ENCO_CONSEC = ? and CUEN_COD starting with '11'", {key}).text(), "11050501 1000.00,11100501 -1000.00");
    execute("update COMPROBANTE_DETALLE set CODE_CREDITO = null where CUEN_COD = '11050501'");    // as others store it
    for (const char *balance : {"SALDO_CUENTA('11050501', '99991231')", "SALDO_CUENTA_MES('11050501', '9999', '12', 'N')"})
        EXPECT_EQ(value(QString("select SALDO from ") + balance).amount(), 1000) << balance;
}

TEST_F(Vouchers, LinesAreCutAndPasted)
{
    Form &f = edit();
    GridView &g = grid(f, set);
    DataSet &lines = g.data();
    const int all = lines.count();
    const QString first = g.cell(0, 0), second = g.cell(1, 0);
    lines.moveTo(0);
    press("Shift+Down");
    copyCells(g);
    deleteCells(g);
    EXPECT_EQ(lines.count(), all - 2);
    pasteRows(g);
    EXPECT_EQ(lines.count(), all);
    EXPECT_EQ(g.cell(all - 2, 0) + g.cell(all - 1, 0), first + second);
    lines.moveTo(0);
    g.go(lines["CODE_CONCEPTO"]);
    copyCells(g);
    deleteCells(g);
    EXPECT_EQ(lines["CODE_CONCEPTO"].text(), "");
    pasteRows(g);
    EXPECT_NE(lines["CODE_CONCEPTO"].text(), "");
    EXPECT_EQ(lines.count(), all);
    inDialogs({[] { press("Esc"); }}, [] { press("F2"); });
    EXPECT_EQ(value("select count(*) from COMPROBANTE_DETALLE where ENCO_CONSEC = ?", {key}).integer(), all);
}

TEST_F(Vouchers, TwoWhoChangeTheSameOneDontMixTheirs)
{
    Form &f = edit();
    at(f, 0, "CODE_CONCEPTO", "Otro");
    execute("update COMPROBANTE_DETALLE set CODE_DEBITO = CODE_DEBITO + 1 where ENCO_CONSEC = ? and CODE_ITEM = 1",
        {key});
    execute("update COMPROBANTE_DETALLE set CODE_DEBITO = CODE_DEBITO - 1 where ENCO_CONSEC = ? and CODE_ITEM = 2",
        {key});
    expect("Otra persona modificó o anuló el comprobante mientras usted lo editaba. "
           "Ciérrelo y ábralo de nuevo para hacer sus cambios.");
    press("F2");
    EXPECT_EQ(cell(f, set, 0, "CODE_CONCEPTO"), "Otro") << "what was typed stays to be read";
    expect("Desea salir del comprobante y perder los movimientos que no ha grabado?", Answer::Yes);
    press("Esc");
    EXPECT_EQ(value("select sum(CODE_DEBITO - CODE_CREDITO) from COMPROBANTE_DETALLE where ENCO_CONSEC = ?", {key}),
        Value(Amount(0)));
}

TEST_F(Vouchers, LockedOnesCanOnlyBeRead)
{
    const QString date = value("select ENCO_FECHA from COMPROBANTE_ENCABEZADO where ENCO_CONSEC = ?", {key}).text();
    const QString next = QDate::fromString(date, "yyyyMMdd").addDays(1).toString("yyyyMMdd");
    const struct { QString lock; const char *others; bool locked; } cases[] = {
        {date, "SI", false}, {next, "SI", true}, {date, "NO", true}};
    for (auto &c : cases) {
        Company::set("CONTABILIDAD", "GENERAL", "FECHA DE BLOQUEO", c.lock);
        Company::set("CONTABILIDAD", "COMPROBANTES", "MODIFICAR COMPROBANTES GENERADOS POR OTROS MODULOS", c.others);
        Form &f = edit();
        EXPECT_EQ(f.findChild<FieldWidget *>("ENCO_CONCEPTO")->field.readOnly, c.locked);
        for (const char *book : {"CLocal", "CNiif"}) EXPECT_EQ(grid(f, book).data()["CODE_DEBITO"].readOnly, c.locked);
        if (c.lock == next) {
            expect("La compañía esta bloqueada a: " + QDate::fromString(next, "yyyyMMdd").toString("yyyy/MM/dd"));
            press("F3");
        }
        press("Down", 20);    // none refuses to be left, and a new one is only there without lock
        press("Esc", c.locked ? 1 : 2);
        EXPECT_TRUE(Desk::the->forms().isEmpty());
    }
}

// F11 on an annulled invoice shows its emptied voucher.
TEST_F(Vouchers, ThoseOfAnnulledDocumentsTakeNoNewLines)
{
    execute("update FACTURAS set FACT_ANULADO = 'S' where FACT_ID = ?", {sale});
    fdmfact.factura_consultar = QString::number(sale);
    open("Tfconsfactventa");
    press("F11");
    Form &f = *Desk::the->current();
    go(f, "CLocal");
    type("11050501"); press("Return");
    EXPECT_FALSE(grid(f, "CLocal").data().hasChanges());
}

TEST_F(Vouchers, AreDeletedOnlyWhereNoDocumentHasThem)
{
    const auto exists = [&] {
        return value("select count(*) from COMPROBANTE_DETALLE where ENCO_CONSEC = ?", {key}).integer() > 0;
    };
    edit();
    expect("Debe utilizar la opcion Factura de venta para borrar el comprobante");
    press("F3"); press("Esc");
    execute("update COMPROBANTE_ENCABEZADO set ENCO_TIPOREF = 0, ENCO_NUMERO = '000900'");
    execute(
        "update ACCESO_USUARIO set ACUS_SI = 'S' where USER_COD = 'CAJERO' and ACUS_OPCION = 31");
    enter("CAJERO");
    Form &f = edit();
    at(f, 0, "CODE_CONCEPTO", "Otro");
    expect("Acceso no permitido. comuníquese con el administrador del sistema.");
    press("F3");
    EXPECT_EQ(cell(f, set, 0, "CODE_CONCEPTO"), "Otro") << "nothing typed is lost";
    press("Esc", 2);
    EXPECT_TRUE(exists());
    enter("SUPERVISOR");
    edit();
    expect("Desea borrar definitivamente el comprobante FV 0001 000900?", Answer::Yes);
    press("F3");
    EXPECT_FALSE(exists());
    EXPECT_TRUE(Desk::the->forms().isEmpty());
}

TEST_F(Vouchers, BalancesEndWithTheirMonth)
{
    execute("delete from COMPROBANTE_ENCABEZADO");
    int n = 0;
    for (auto &[date, centre, amount] : {std::tuple{"20251431", "0001", 1},
             {"20260131", "0001", 10},
             {"20260229", "0002", 100},
             {"20261331", "0001", 1000},
             {"20261431", "0001", 10000}}) {
        const QString number = QString::number(++n);
        execute(
            "insert into COMPROBANTE_ENCABEZADO (TICO_COD, PRCO_PREF, ENCO_NUMERO, ENCO_FECHA) "
            "values ('CD', '0001', ?, ?)",
            {number, date});
        execute(
            "insert into COMPROBANTE_DETALLE (ENCO_CONSEC, CODE_ITEM, CUEN_COD, TERC_NIT, PROY_COD, CENT_COD, "
            "CODE_DEBITO, CODE_CREDITO) select ENCO_CONSEC, 1, '13050501', cast(? as varchar(4)), '0001', "
            "cast(? as varchar(4)), ?, 0 from COMPROBANTE_ENCABEZADO "
            "where ENCO_NUMERO = ?",
            {centre, centre, amount, number});
    }
    const struct { const char *sql; int balance; } cases[] = {
        {"select SALDO from SALDO_CUENTA_MES('1305', '2026', '1', 'N')", 11},
        {"select SALDO from SALDO_CUENTA_MES('13050501', '2026', '02', 'N')", 111},
        {"select SALDO from SALDO_CUENTA_MES('13050501', '2026', '14', 'N')", 1111},
        {"select SALDO from SALDO_CUENTA_MES('13050501', '2026', '14', 'S')", 11111},
        {"select SALDO from SALDO_CUENTA_MES_NIIF('130505', '2026', '14', 'S')", 0},
        {"select SALDO from SALDO_TERCERO_MES('13050501', '0002', '2026', '12', 'N')", 100},
        {"select SALDO from SALDO_CENTRO_MES('13050501', '0001', '0001', '', '2026', '12', 'N')", 11},
    };
    for (auto &c : cases) EXPECT_EQ(value(c.sql), Value(Amount(c.balance))) << c.sql;
}
