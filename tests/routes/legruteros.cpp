// The truck is back: a clerk settles its sheet at the keyboard, and the books say what the sheet says.
#include "sales/dmfact.h"
#include "support/company.h"
#include "support/keyboard.h"
#include "toolkit/fields.h"

struct Settlements : Company {
    Settlements()
    {
        showDesk();
        set("FACTURACION", "RUTERO", "VALIDAR HORA DE LEGALIZACION DE LA ZONA", "NO");
    }
    ~Settlements() override { closeForms(); }

    // a truck with so many invoices that are still owed, on its way
    void load(int count)
    {
        execute("insert into RUTERO (RUTE_ID, PREF_PRE, RUTE_NUMERO, RUTE_FECHA, RUTE_ZONA, RUTE_RUTA, RUTE_VEHICULO, RUTE_CONDUCTOR, RUTE_CONFIMADO, "
                "RUTE_USUARIO) values (?, 'TB', '000500', current_date, '001', 5, 'TGA103', '71654209', 'S', 'VENDEDOR1')", {sheet});
        invoices = fdm.Quorvan.select(QString("select first %1 FACT_ID, PREF_PRE || FACT_NUMERO, FACT_TOTAL, SALDO from FACTURAS F "
            "left join SALDO_DOC_CARTERA(31, FACT_ID, date '9999-12-31', 0) on true where UNLOADABLE(FACT_ID) is null and PREF_PRE = 'FB' and SALDO > 0 "
            "and FACT_RTFTEMONTO = 0 and (select count(*) from FACTURAS_DETALLE D where D.FACT_ID = F.FACT_ID) > 1 order by FACT_ID desc").arg(count + 1));
        other = invoices.back()[1].text();
        for (int i = 0; i < count; ++i)
            execute("insert into RUTERO_DETALLE (RUTE_ID, RUTD_ITEM, RUTD_FACTID, RUTD_PREF, RUTD_NUMERO, RUTD_NIT, RUTD_NOMCLI, RUTD_VEND, RUTD_VALOR) "
                    "select ?, ?, FACT_ID, PREF_PRE, FACT_NUMERO, TERC_NIT, FACT_NOMCLIENTE, VEND_COD, FACT_TOTAL from FACTURAS where FACT_ID = ?",
                {sheet, i + 1, invoices[size_t(i)][0]});
    }
    Form &start()
    {
        fdmfact.rutero_elegido = QString::number(sheet);
        return ::open("Tflegruteros");
    }
    static Amount shown(Form &f, const char *field) { return f.findChild<FieldWidget *>(field)->field.amount(); }
    Amount owed(int i) { return value("select SALDO from SALDO_DOC_CARTERA(31, ?, date '9999-12-31', 0)", {invoices[size_t(i)][0]}).amount(); }
    Amount owes(int i) const { return invoices[size_t(i)][3].amount(); }
    Value line(int i, const char *column)
    {
        return value(QString("select %1 from RUTERO_DETALLE where RUTE_ID = ? and RUTD_ITEM = ?").arg(column), {sheet, i + 1});
    }
    const int sheet = 500;
    Rows invoices;
    QString other;                                        // an invoice that stayed at home
};

TEST_F(Settlements, ARunIsSettledAndClosedAtTheKeyboard)
{
    load(4);
    const Value before = value("select coalesce(max(RECA_ID), 0) from RECIBOS_CAJA");
    Form &f = start();
    EXPECT_EQ(focus(), "CRuterodet");

    press("Return");                                      // paid in cash, less a discount
    ::enter(f, "RUTD_DSCTO", "1000");
    press("F2");
    EXPECT_EQ(grid(f, "CRuterodet").data()["RUTD_VRRECIBO"].amount(), owes(0) - 1000);

    press("Down"); press("Left"); press("Return");        // half of one article came back…
    const Amount sold = grid(f, "CRuterodev").data()["RTDV_CANT"].amount();
    type(Amount(sold / 2).text()); press("Return"); press("Down");
    while (grid(f, "CRuterodev").data().count() > 1) press("Ctrl+Del");
    press("F2");
    const Amount back = grid(f, "CRuterodet").data()["RUTD_VRDEV"].amount();
    EXPECT_GT(back, 0);
    press("Right"); press("Return");                      // …and the rest was paid by cheque
    type("cheq"); press("Return"); type("07"); press("Return"); type("123"); press("Return"); type("4567"); press("Return");
    press("F2");
    EXPECT_EQ(grid(f, "CRuterodet").data()["RUTD_VRRECIBO"].amount(), owes(1) - back);

    press("Down"); press("Left", 2); press("Space");      // this one owes, and at the last door nobody was at home
    press("F8"); type(other); press("Return"); press("F2");
    press("F7");
    type("900234567"); press("Return"); type("000002"); press("Return"); type("2"); press("Return");
    grid(f, "CRuteroRfac").go(grid(f, "CRuteroRfac").data()["RUTF_CANCELA"]); press("Space");
    press("F2");
    ::enter(f, "RUTE_GASTOS", "30000");
    const Amount cash = shown(f, "Recibir");
    press("Alt+C");
    saveUnprinted("Tfimprutero");
    EXPECT_EQ(Form::find("Tflegruteros"), nullptr);

    EXPECT_EQ(owed(0), 0);
    EXPECT_EQ(owed(1), 0);
    EXPECT_EQ(owed(2), owes(2));
    EXPECT_EQ(owed(3), owes(3));
    EXPECT_EQ(value("select UNLOADABLE(?) from RDB$DATABASE", {invoices[3][0]}).text(), "") << "it can go out again";
    EXPECT_EQ(value("select sum(RECA_MONTO) from RECIBOS_CAJA where RECA_ID > ?", {before}).amount() - 30000, cash) << "the money on the table";
    EXPECT_EQ(value("select first 1 RECIBIR from IMPR_RUTERO(?)", {sheet}).amount(), cash);
    EXPECT_GT(value("select RUTE_BASEG from RUTERO where RUTE_ID = ?", {sheet}).amount(), 0);
    expectSound();

    Form &again = start();                                // it opens as it was settled, and F2 only prints
    EXPECT_EQ(shown(again, "Recibir"), cash);
    press("Return"); type("5"); press("F2");
    saveUnprinted("Tfimprutero");
    EXPECT_EQ(Form::find("Tflegruteros"), nullptr);
}
