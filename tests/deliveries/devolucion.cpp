// Returns at the keyboard, and what stock, the customer's account and the books say afterwards.
#include "support/company.h"
#include "support/keyboard.h"

struct Returns : Company {
    void SetUp() override { showDesk(); }
    void TearDown() override
    {
        closeForms();
        expectSound();
    }
    // an invoice of which something is left: its key, number, customer and total
    Row invoice(const QString &prefix, bool paid)
    {
        return fdm.Quorvan.row(
            "select first 1 FACT_ID, PREF_PRE || FACT_NUMERO, TERC_NIT, FACT_TOTAL from FACTURAS F where PREF_PRE = ? and FACT_ANULADO = 'N' "
            "and iif((select SALDO from SALDO_DOC_CARTERA(31, FACT_ID, current_date, 0)) > 0, 'N', 'S') = ? "
            "and not exists(select * from DEVOLUCIONES_VENTAS where DEVT_FACTID = FACT_ID) order by FACT_ID desc",
            {prefix, paid ? "S" : "N"});
    }
    Amount owed(const Value &nit) { return value("select SALDO from SALDO_CLIENTE(?, current_date + 1, null)", {nit}).amount(); }
    Amount owed(int type, const Value &id)
    {
        return value("select SALDO from SALDO_DOC_CARTERA(?, ?, current_date, 0)", {type, id}).amount();
    }
    Row last() { return fdm.Quorvan.row("select first 1 * from DEVOLUCIONES_VENTAS order by DEVT_ID desc"); }
    static Form &start(const Row &invoice, Answer brings = Answer::Yes)
    {
        Form &f = open("Tfdevolucion");
        type(invoice[2].text()); press("Return");
        expect("Desea traer todos los items de la factura?", brings);
        ::enter(f, "DEVT_FACTURA", invoice[1].text());
        return f;
    }
    static void save()                                    // and no paper
    {
        InDialog print("Tfimprdevolucion", [](Form &) { press("Esc"); });
        press("F2");
    }
};

TEST_F(Returns, AWholeInvoiceComesBackOffTheDebt)
{
    const Row sold = invoice("FB", false);
    const Amount before = owed(sold[2]), open = owed(31, sold[0]);
    ASSERT_GT(open, 0);
    Form &f = start(sold);
    EXPECT_EQ(grid(f, "CDetalle").data().count(),
        value("select count(*) from FACTURAS_DETALLE where FACT_ID = ?", {sold[0]}).integer());
    save();
    const Row back = last();
    EXPECT_EQ(back["DEVT_FACTID"].integer(), sold[0].integer());
    EXPECT_EQ(back["DEVT_TOTAL"].amount(), sold[3].amount());
    EXPECT_EQ(owed(31, sold[0]), 0);
    EXPECT_EQ(owed(33, back["DEVT_ID"]), 0);
    EXPECT_EQ(owed(sold[2]), before - open);
    EXPECT_EQ(value("select sum(MVAR_CANT) from MOVIMIENTO_ARTICULO where (MVAR_TIPODOC = 33 and MVAR_IDREF = ?) "
                    "or (MVAR_TIPODOC = 31 and MVAR_IDREF = ?)", {back["DEVT_ID"], sold[0]}).amount(), 0);
    EXPECT_TRUE(grid(f, "CDetalle").data().isEmpty()) << "the next one stands ready";
}

TEST_F(Returns, ACashPurchaseIsPaidBackOnceInMoneyOrByAVoucherThatPaysTheNextOneOnce)
{
    const Row sold = invoice("FC", true);
    const Amount before = owed(sold[2]);
    Form &f = start(sold, Answer::No);
    const Row goods = fdm.Quorvan.row("select first 1 FADE_CODBAR, FADE_CANT from FACTURAS_DETALLE where FACT_ID = ?", {sold[0]});
    go(f, "CDetalle");
    type(goods[0].text()); press("Return");
    EXPECT_EQ(Amount::parse(cell(f, "CDetalle", 0, "DVDE_CANT")), goods[1].amount());
    expect("La cantidad devuelta es mayor que la facturada.");
    type("9999"); press("Return");
    type("1"); press("Down");
    go(f, "DEVT_EGRESO"); press("Space");
    save();
    const Row first = last();
    const Amount money = value("select EGRE_MONTO from EGRESOS where EGRE_ID = ?", {first["DEVT_IDEGRE"]}).amount();
    EXPECT_EQ(money, first["DEVT_TOTAL"].amount());
    EXPECT_EQ(owed(sold[2]), before);

    expect("Desea traer todos los items de la factura?", Answer::Yes);
    ::enter(f, "TERC_NIT", sold[2].text());
    ::enter(f, "DEVT_FACTURA", sold[1].text());
    go(f, "DEVT_BONOPAGO"); press("Space");
    {
        InDialog print("Tfimprdevolucion", [](Form &) { press("Esc"); });
        InDialog voucher("Tfimprbonopago", [](Form &) { press("Esc"); });
        press("F2");
    }
    const Amount rest = value("select BOPA_MONTO from BONOS_PAGO where BONO_TIPOREF = 33 and BOPA_FACTURA = ?", {last()["DEVT_ID"]}).amount();
    EXPECT_EQ(money + rest, sold[3].amount());
    EXPECT_EQ(owed(sold[2]), before);

    expect("Desea traer todos los items de la factura?", Answer::Yes);
    ::enter(f, "TERC_NIT", sold[2].text());
    ::enter(f, "DEVT_FACTURA", sold[1].text());
    EXPECT_TRUE(grid(f, "CDetalle").data().isEmpty()) << "it has all come back";
}
