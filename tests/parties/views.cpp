// What opens beside a customer: his receivables, his ledger, and the notes on him.
#include "services/dmter.h"
#include "support/company.h"
#include "support/keyboard.h"

struct BesideACustomer : Company {
    BesideACustomer() { showDesk(); }
    ~BesideACustomer() override { closeForms(); }
    const QString nit = value("select first 1 TERC_NIT from MOVIMIENTO_CLIENTES where MVCL_ANULADO = 'N' group by 1 having sum(MVCL_VALOR) > 0 and min(MVCL_VALOR) < 0").text();
    static Amount total(Form &f, const char *set, const char *field) { return grid(f, set).data()[field].data.sum(grid(f, set).data()[field]).amount(); }
};

TEST_F(BesideACustomer, ListAndLedgerTellTheSameDebt)
{
    const Amount owed = fdmter.saldo_cliente(nit, QDate(9999, 1, 1));
    fdmter.nit_elegido = nit;
    Form &list = open("Tfcartcliente");
    EXPECT_EQ(fdmter.nit_elegido, "");
    EXPECT_EQ(total(list, "CCartera", "SALDO"), owed);
    press("F5");
    EXPECT_EQ(Desk::the->current()->windowTitle(), "Abonos al documento");
    fdmter.nit_elegido = nit;
    Form &ledger = open("Tfmovcliente");
    EXPECT_EQ(total(ledger, "CMovimientos", "DEBITO") - total(ledger, "CMovimientos", "CREDITO"), owed);
    EXPECT_EQ(grid(ledger, "CMovimientos").data()["SALDO"].amount(), owed) << "the latest comes first";
}

TEST_F(BesideACustomer, NotesAreWrittenChangedAndDeleted)
{
    fdmter.nit_abrir = nit;
    open("Tfbuscnotas");
    const auto notes = [&] { return value("select list(trim(NOCL_USUARIO) || TINO_COD || NOCL_TEXTO, '; ') from NOTAS_CLIENTES where TERC_NIT = ?", {nit}).text(); };
    const QString before = notes();
    press("F5");
    type("Paga el viernes");
    press("F2");
    EXPECT_TRUE(notes().contains("SUPERVISOR3Paga el viernes")) << qPrintable(notes());
    press("F4"); press("Ctrl+A"); type("Paga el lunes");
    press("Esc");
    EXPECT_TRUE(notes().contains("viernes"));
    expect("Desea borrar definitivamente la nota?", Answer::Yes);
    press("F3");
    EXPECT_EQ(notes(), before);
}

TEST_F(BesideACustomer, HisPositionIsStoredWithinTheWorld)
{
    fdmter.nit_abrir = nit;
    open("Tfubicacli");
    press("F2");
    const auto position = [&] { return value("select CLIE_LATI || ' ' || CLIE_LNGT from CLIENTES where TERC_NIT = ?", {nit}).text(); };
    EXPECT_EQ(position(), "4.5980 -74.0760");
    fdmter.nit_abrir = nit;
    open("Tfubicacli");
    expect("'91' no es un valor permitido para Latitud.");
    type("91"); press("Return");
    press("Ctrl+A"); type("6.25"); press("Return"); type("-75.56"); press("F2");
    EXPECT_EQ(position(), "6.2500 -75.5600");
}
