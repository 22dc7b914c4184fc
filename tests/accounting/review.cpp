// The accountant corrects what a document produced, by keyboard, before it becomes the voucher.
#include "books.h"

struct Review : BooksOfASale {
    // Posts the invoice; the steps are taken while the review waits for its user.
    void post(const std::function<void(Form &)> &steps)
    {
        execute("update INTERFAZ_VENTAS set INVE_CONFIRMAR = 'S'");
        InDialog review("Tfcontabiliza", steps);
        BooksOfASale::post();
    }
    QString balance(const char *niif = "")
    {
        return value(
            QString("select sum(CODE_DEBITO - CODE_CREDITO) || ' in ' || count(*) from COMPROBANTE_DETALLE%1 "
                    "join COMPROBANTE_ENCABEZADO using (ENCO_CONSEC) where ENCO_TIPOREF = 31 and ENCO_IDREF = ?")
                .arg(niif),
            {sale})
            .text();
    }
};

TEST_F(Review, TheVoucherIsThereBeforeSomebodyLooks)
{
    QString number;
    const auto now = [&] {
        return value("select ENCO_NUMERO from COMPROBANTE_ENCABEZADO where ENCO_IDREF = ?", {sale}).text();
    };
    post([&](Form &) {                                    // a program that dies here leaves nothing out of the books
        EXPECT_EQ(balance().left(8), "0.00 in ");
        EXPECT_EQ(balance("_NIIF").left(8), "0.00 in ");
        number = now();
        press("F2");
    });
    EXPECT_EQ(balance().left(8), "0.00 in ");
    EXPECT_EQ(now(), number);
}

TEST_F(Review, AFaultyPostingIsRepairedInBothBooks)
{
    execute("update INTERFAZ_VENTAS set INVE_CARTERA = 'K' where INVE_ID = 1");
    expect("Se presentaron los siguientes errores en la contabilización: 2:Falta la cuenta de cartera. ");
    post([&](Form &f) {
        expect("Debe indicar una cuenta para el movimiento.");
        press("F2");
        at(f, rowOf(f, ""), "CNDE_CUENTA", "13050501");
        press("F2");
    });
    EXPECT_EQ(balance().left(8), "0.00 in ");
    EXPECT_EQ(balance("_NIIF"), balance()) << "line by line, as the other book was not written before";
}

TEST_F(Review, LeavingALineAsksForWhatItsAccountNeeds)
{
    post([&](Form &f) {
        const struct { const char *account, *field, *refusal;
        } cases[] = {
            {"13551501", "CNDE_TERC", "Debe indicar un NIT para el movimiento."},
            {"13551501", "CNDE_BASE", "Debe indicar una base para el movimiento."},
            {"13551501", "CNDE_PORC", "Debe indicar un porcentaje para el movimiento."},
            {"41350104", "CNDE_SUBC", "Debe indicar un Proyecto-Centro-Subcentro para el movimiento."},
            {"41350104", "CNDE_CREDITOS",
                "Debe indicar un valor débito o crédito para la cuenta 41350104 o eliminar el registro completo."},
        };
        for (auto &c : cases) {
            const int row = rowOf(f, c.account);
            grid(f, set).data().moveTo(row);
            grid(f, set).data()[c.field].clear();
            expect(c.refusal);
            press("Up");
            EXPECT_EQ(grid(f, set).data().current(), row) << c.refusal;
            press("Esc");
        }
        press("Esc");
    });
}

TEST_F(Review, ABaseBringsItsWithholding)
{
    execute("update CUENTAS set CUEN_BASEMIN = 100000, CUEN_PORC = 2.5 where CUEN_COD = '13551501'");
    execute("update CUENTAS_NIIF set CUEN_RETENCION = 'N'");
    post([&](Form &f) {
        const int row = rowOf(f, "13551501");
        const struct { const char *percent, *base, *debit, *credit; } cases[] = {
            {"0", "80000", "45,047.00", ""}, {"0", "200000", "5,000.00", ""}, {"2.5", "-200000", "", "5,000.00"},
        };
        for (auto &c : cases) {
            at(f, row, "CNDE_PORC", c.percent);
            at(f, row, "CNDE_BASE", c.base);
            EXPECT_EQ(cell(f, set, row, "CNDE_DEBITOS"), c.debit) << c.base;
            EXPECT_EQ(cell(f, set, row, "CNDE_CREDITOS"), c.credit) << c.base;
        }
        press("Esc"); press("Esc");
    });
}

TEST_F(Review, ALineIsAddedAndBalancesTheBook)
{
    post([&](Form &f) {
        for (const char *book : {"CLocal", "CNiif"}) {
            if (QString(book) == "CNiif") showNiif(f);
            DataSet &lines = grid(f, book).data();
            const int last = lines.count() - 1, item = int(lines["CNDE_ITEM"].at(last).integer());
            const Amount credit = lines["CNDE_CREDITOS"].at(last).amount();
            at(f, last, "CNDE_CREDITOS", (credit - 300).text().toLatin1());
            expect("No puede grabar un comprobante descuadrado");
            press("F2");
            lines.last();
            press("Down");
            type(QString(book) == "CNiif" ? "143501" : "14350101"); press("Return", 5);
            type("\""); press("Return");                  // the concept of the line before
            press("F5");
            EXPECT_EQ(lines["CNDE_ITEM"].integer(), item + 1);
            EXPECT_EQ(lines["CNDE_CONC"].text(), lines["CNDE_CONC"].at(last).text());
            EXPECT_EQ(lines["CNDE_CREDITOS"].amount(), 300);
        }
        press("F2");
    });
    EXPECT_EQ(balance().left(8), "0.00 in ");
    EXPECT_EQ(balance("_NIIF").left(8), "0.00 in ");
}

TEST_F(Review, WhatWasNotSavedIsAskedForAndForgotten)
{
    post([&](Form &f) {
        at(f, 0, "CNDE_CONC", "Otro");
        press("Down");
        expect("Desea salir del comprobante y perder los movimientos que no ha grabado?", Answer::No);
        press("Esc");
        EXPECT_TRUE(f.isVisible());
        expect("Desea salir del comprobante y perder los movimientos que no ha grabado?", Answer::Yes);
        press("Esc");
    });
    EXPECT_EQ(value("select count(*) from COMPROBANTE_DETALLE where CODE_CONCEPTO = 'Otro'").integer(), 0);
    EXPECT_EQ(balance().left(8), "0.00 in ") << "the entries are confirmed as they were";
}

TEST_F(Review, ATemplateReplacesTheLines)
{
    execute(
        "insert into PLANTILLA_ENCABEZADO (PLAN_ID, TICO_COD, PRCO_PREF, PLAN_CONCEPTO) values (1, 'FV', '0001', 'Venta de contado')");
    execute(
        "insert into PLANTILLA_ENCABEZADO (PLAN_ID, TICO_COD, PRCO_PREF, PLAN_CONCEPTO) values (2, 'CD', '0001', 'Ajuste')");
    for (auto &[item, account, debit, credit] :
        {std::tuple{1, "11050501", 700, 0}, {2, "14350101", 0, 750}, {3, "13551501", 0, 0}})
        execute(
            "insert into PLANTILLA_DETALLE (PLAN_ID, PLDE_ITEM, CUEN_COD, PLDE_CONCEPTO, PLDE_DEBITOS, PLDE_CREDITOS) "
            "values (1, ?, ?, 'Contado', ?, ?)",
            {item, account, debit, credit});
    execute(
        "update PLANTILLA_DETALLE set TERC_NIT = '900123456', PLDE_BASE = 2000, PLDE_PORC = 2.5 where PLDE_ITEM = 3");
    post([&](Form &f) {
        expect("Al traer la plantilla perderá los movimientos digitados en el comprobante, Continuar?", Answer::Yes);
        InDialog search("Tfbuscplantilla", [](Form &) { press("Return"); });               // the only one of this type
        press("F9");
        EXPECT_EQ(grid(f, set).data().count(), 3);
        press("F2");
    });
    EXPECT_EQ(balance(), "0.00 in 3") << "the withholding is calculated";
    EXPECT_EQ(value("select ENCO_CONCEPTO from COMPROBANTE_ENCABEZADO where ENCO_IDREF = ?", {sale}).text(), "Contado");
}

// Kept by equivalence, the other book follows the local one: what lacks there is mended here, and until then the review stays open.
TEST_F(Review, WhatStillLacksKeepsItOpen)
{
    Company::set(
        "CONTABILIDAD", "GENERAL", "GENERAR COMPROBANTES DE NIIF POR INTERFAZ O EQUIVALENCIAS", "EQUIVALENCIAS");
    execute("update CUENTAS set CUEN_EQNIIF = null where CUEN_COD = '13050501'");
    const QString lacks =
        "Se presentaron los siguientes errores en la contabilización: 2:Falta la cuenta NIIF equivalente a 13050501.";
    expect(lacks + " ");
    post([&](Form &f) {
        expect(lacks);
        press("F2");
        EXPECT_TRUE(f.isVisible());
        execute("update CUENTAS set CUEN_EQNIIF = '130505' where CUEN_COD = '13050501'");
        press("F2");
    });
    EXPECT_EQ(balance("_NIIF"), balance());
}
