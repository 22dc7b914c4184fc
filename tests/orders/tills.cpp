// Clerks who quote and take orders for one project at the same time, each in a program of his own; and one whose program dies.
#include "shell/login.h"
#include "support/company.h"
#include "support/keyboard.h"

TEST(OfferTill, DISABLED_One)                             // what each of the programs below runs
{
    const QStringList task = qEnvironmentVariable("TILL").split(' ');
    const bool order = task[0] == "Tfpedido";
    showDesk();
    fdm.start();
    ASSERT_TRUE(logIn({.user = "VENDEDOR1", .company = "001", .root = task[2]}));
    Form &f = open(qPrintable(task[0]));
    for (int n = task[1].toInt(); n-- && !testing::Test::HasFailure();) {
        if (order && task[1].toInt() > 1) enter(f, "TERC_NIT", "900456789");
        else enter(f, order ? "PEDI_NEGOCIO" : "COTI_NEGOCIO", "000002");
        go(f, "CDetalle");
        fill({"000001", "2"});
        press("Down");
        if (order) inDialogs({[] { press("F2"); }}, [] { press("F4"); });
        InDialog print(order ? "Tfimprpedido" : "Tfimprcotizacion", [](Form &) { press("Esc"); });
        press("F2");
    }
    closeForms();
    logOut();
}

struct OfferTills : Company {
    QString numbers(const char *table, const char *header)
    {
        return value(QString("select list(%2NUMERO || '/' || right(%2NUMNEG, 1)) from "
                             "(select * from %1 where %2NEGOCIO = '000002' order by %2NUMERO)").arg(table, header)).text();
    }
    int next() { return value("select PREF_ACTUAL from PREFIJOS where TIDO_COD = 34 and PREF_PRE = 'PB'").text().toInt(); }
    int advances() { return int(value("select count(*) from ANTICIPOS_CLIENTE where ANCL_FECHA = current_date").integer()); }
};

TEST_F(OfferTills, EightOfThemGetEachNumberAndReferenceOnce)
{
    set("FACTURACION", "DOCUMENTOS", "AGRUPAR DOCUMENTOS DE VENTAS POR PROYECTO/NEGOCIO", "SI");
    const int first = next();
    QStringList ordered;
    for (int i = 0; i < 8; ++i) ordered << QString("%1/%2").arg(first + i, 6, 10, QChar('0')).arg(i + 1);
    std::vector<std::unique_ptr<QProcess>> tills;
    for (int till = 0; till < 8; ++till)
        for (const char *form : {"Tfcotizacion", "Tfpedido"})
            tills.push_back(another("OfferTill.DISABLED_One", form + QString(" 1 ") + root));
    finish(tills);
    EXPECT_EQ(numbers("COTIZACIONES", "COTI_"), "000004/1,000005/2,000006/3,000007/4,000008/5,000009/6,000010/7,000011/8");
    EXPECT_EQ(value("select PREF_ACTUAL from PREFIJOS where TIDO_COD = 35 and PREF_PRE = 'CB'"), "000012");
    EXPECT_EQ(numbers("PEDIDOS", "PEDI_"), ordered.join(','));
    EXPECT_EQ(next(), first + 8);
    EXPECT_EQ(advances(), 8);
    expectSound();
}

TEST_F(OfferTills, OneThatDiesLeavesAnOrderWithItsAdvanceOrNeither)
{
    const char *const stored = "select count(*) from PEDIDOS where PEDI_ID <> 0 and PREF_PRE = 'PB'";
    const int before = int(value(stored).integer());
    auto dying = another("OfferTill.DISABLED_One", "Tfpedido 9000 " + root);
    while (advances() < 3) ASSERT_FALSE(dying->waitForFinished(7));
    kill(*dying);
    enter("SUPERVISOR");
    const int orders = int(value(stored).integer()) - before;
    EXPECT_GE(orders, 3);
    EXPECT_EQ(advances(), orders);
    EXPECT_EQ(value("select count(*) from RECIBOS_CAJA join CONSOLIDADO_FALTANTES on COFA_TIPOORI = 61 and COFA_IDORI = RECA_ID "
                    "join PEDIDOS on COFA_TIPODES = 34 and PEDI_ID = COFA_IDDES").integer(), orders);
    expectSound();
}
