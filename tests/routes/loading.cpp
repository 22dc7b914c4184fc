// A day's truck: the orders that are due become invoices, the warehouse gets its list, and the seller knows where to go next.
#include "services/dmfact.h"
#include "services/dmter.h"
#include "support/company.h"
#include "support/keyboard.h"
#include "toolkit/fields.h"
#include <QPlainTextEdit>

struct Trucks : Company {
    Trucks() { showDesk(); }
    ~Trucks() override { closeForms(); }
    static QString shown(Form &f, const char *field) { return f.findChild<FieldWidget *>(field)->field.text(); }
    void load(const QString &invoices)                    // on sheet 77, which leaves today
    {
        execute("insert into RUTERO (RUTE_ID, PREF_PRE, RUTE_NUMERO, RUTE_FECHA, RUTE_RUTA, RUTE_VEHICULO) "
                "values (77, 'TB', '', current_date, 2, 'TGA102')");
        execute("insert into RUTERO_DETALLE (RUTE_ID, RUTD_ITEM, RUTD_FACTID, RUTD_PREF, RUTD_NUMERO, RUTD_VALOR) "
                "select 77, row_number() over (order by FACT_ID), FACT_ID, PREF_PRE, FACT_NUMERO, FACT_TOTAL from FACTURAS where " + invoices);
    }
    Amount loaded(const char *what) { return value(QString("select sum(%1) from RUTERO_CONSOLIDADO_ARTICULO(77)").arg(what)).amount(); }
    QString due(const char *district, const char *zone, int seller = 0)
    {
        return value("select list(ID, ' ') from ORDERS_DUE(current_date + 1, 1, 2, ?, ?, ?)", {district, zone, seller}).text();
    }
};

TEST_F(Trucks, OrdersThatAreDueAreInvoicedEachInItsOwnEditor)
{
    set("FACTURACION", "FACTURAS", "MOSTRAR OBSERVACIONES DEL CLIENTE AL LLAMARLO EN LA FACTURA", "NO");
    execute("update CLIENTES set CLIE_CANAL = 2 where TERC_NIT in ('900234567', '900456789')");
    execute("update PEDIDOS set PEDI_APROBADO = 'S' where PEDI_ID = 3");
    execute("update CLIENTE_SUCURSALES set ZONA_ID = '004', SUBZ_COD = '01' where TERC_NIT = '900234567'");
    Form &f = open("Tfprecargue");
    ::enter(f, "FECHA", QDate::currentDate().addDays(1).toString("yyyy/MM/dd"));
    ::enter(f, "CANAL", "Autoserv");
    press("F2");                                          // nobody has seen them yet
    DataSet &orders = grid(f, "CPedidos").data();
    ASSERT_EQ(orders.count(), 4);
    ASSERT_TRUE(orders.locate(orders["TERC_NIT"], "900234567"));
    EXPECT_EQ(orders["ZONA_ID"].text(), "004") << "where the goods go";
    expect("El número de pedido indicado no existe o no ha sido aprobado.");          // the last one
    press("F2");
    const QList<Form *> all = Desk::the->forms();
    ASSERT_EQ(all.size(), 5);
    QStringList taken;
    for (Form *editor : all.first(4)) {
        taken << shown(*editor, "TERC_NIT") + " " + shown(*editor, "FACT_PEDIDO");
        EXPECT_EQ(grid(*editor, "CDetalle").data().count() > 2, taken.last() != "900789012 ") << taken.last().toStdString();
    }
    taken.sort();
    EXPECT_EQ(taken, QStringList({"900123456 PB000001", "900234567 PB000002", "900456789 PB000003", "900789012 "}));
    for (int i = 0; i < 3; ++i) expect("Perderá los items previamente digitados, Continuar?", Answer::Yes);
}

TEST_F(Trucks, AnOrderIsDueUntilSomethingOfItWasDelivered)
{
    EXPECT_EQ(due("0", "0"), "1 5");
    EXPECT_EQ(due("0", "0", 4), "1") << "his who took it";
    const std::tuple<const char *, const char *, const char *> cases[] = {
        {"a list without goods", "insert into CONSOLIDADO_FALTANTES (COFA_ID, COFA_ITEM, COFA_TIPOORI, COFA_IDORI, COFA_CANTCR) "
                                 "values (900, 1, 34, 5, 0)", "5"},
        {"of a customer without branches", "update PEDIDOS set PEDI_SUCURSAL = null where PEDI_ID = 5", "5"},
        {"delivered in part", "update CONSOLIDADO_FALTANTES set COFA_CANTCR = 1 where COFA_ID = 900", ""}};
    for (const auto &[what, sql, left] : cases) {
        execute(sql);
        EXPECT_EQ(due("001", "02"), left) << what;
    }
}

// What was taken back before the truck left stays in the warehouse; what came home with it was on board.
TEST_F(Trucks, TheWarehouseLoadsWhatTheInvoicesStillHold)
{
    load("FACT_ENTREGA = current_date");
    set("FACTURACION", "DOCUMENTOS", "FACTURAR ENSAMBLES DISCRIMINANDO TARIFAS DE IVA DE LOS COMPONENTES", "SI");
    execute("execute procedure ADD_SALE_LINE((select max(RUTD_FACTID) from RUTERO_DETALLE where RUTE_ID = 77), '000388', null, 3, 36900, null, 2, 'N')");
    const QString sold = " from FACTURAS_DETALLE join RUTERO_DETALLE on RUTD_FACTID = FACT_ID where RUTE_ID = 77";
    const Amount goods = value("select sum(FADE_TOTAL)" + sold).amount();
    EXPECT_EQ(loaded("VALOR"), goods);
    EXPECT_EQ(value("select sum(VALOR) / 3 from RUTERO_CONSOLIDADO_ARTICULO(77) where CODIGO = '000388'").amount(), 43911)
        << "a kit has its value, with the VAT of its parts";
    const Row line = fdm.Quorvan.row("select first 1 FACT_ID, FADE_ITEM, ARTI_COD, FADE_CANT, FADE_TOTAL" + sold +
                                     " and FADE_CANT >= 4 and mod(FADE_CANT, 2) = 0 order by FACT_ID, FADE_ITEM");
    execute("insert into DEVOLUCIONES_VENTAS (DEVT_ID, PREF_PRE, DEVT_NUMERO, VEND_COD, TERC_NIT, TIDO_COD, PTVT_ID, DEVT_FECHA, DEVT_IVAINC, "
            "BODE_COD, DEVT_SUCURSAL, DEVT_USUARIO, DEVT_TRM, DEVT_FACTID) select 900, 'DB', '', VEND_COD, TERC_NIT, 33, PTVT_ID, current_date, 'N', "
            "BODE_COD, '01', 'SUPERVISOR', 1, FACT_ID from FACTURAS where FACT_ID = ?", {line[0]});
    execute("insert into DEVOLUCIONES_VENTAS_DETALLE (DEVT_ID, DVDE_ITEM, BODE_COD, ARTI_COD, DVDE_CANT, DVDE_FACTOR, DVDE_ITEMORI) "
            "values (900, 1, '01', ?, ?, 1, ?)", {line[2], line[3].amount() / 2, line[1]});
    execute("update FACTURAS_DETALLE set FADE_DEVUELTO = FADE_CANT / 2 where FACT_ID = ? and FADE_ITEM = ?", {line[0], line[1]});
    EXPECT_NEAR(Value(loaded("VALOR")).real(), Value(goods - line[4].amount() / 2).real(), 0.01);
    execute("update RUTERO_DETALLE set RUTD_DEVID = 900 where RUTE_ID = 77 and RUTD_FACTID = ?", {line[0]});
    EXPECT_EQ(loaded("VALOR"), goods);
}

TEST_F(Trucks, ListsArePrintedAsTheCompanyWantsThem)
{
    load("FACT_ENTREGA = current_date");
    const auto prints = [this](const std::function<void()> &asked, const char *what) {
        const QStringList before = printed();
        inDialogs({[] { press("Return"); }, [] { press("Return"); }}, asked);
        QStringList now = printed();
        for (const QString &old : before) now.removeOne(old);
        ASSERT_EQ(now.size(), 1) << what;
    };
    const char *const grouped = "RUTERO POR ARTICULO CON ROMPIMIENTO POR GRUPO Y SUBGRUPO",
               *const apart = "SEPARAR UNIDADES ALTERNATIVAS Y PRINCIPALES AL IMPRIMIR";
    for (const auto &[byGroup, inBoxes] : {std::pair{"SI", "NO"}, {"NO", "SI"}, {"NO", "NO"}}) {
        set("FACTURACION", "RUTERO", grouped, byGroup);
        set("FACTURACION", "RUTERO", apart, inBoxes);
        fdmfact.rutero_elegido = "77";
        Form &f = open("Tfruteroart");
        EXPECT_GT(grid(f, "CRutero").data().count(), 50);
        prints([] { press("F2"); }, inBoxes);
        press("Esc");
        open("Tfprecargue");
        press("F8");
        press("F2");                                      // nobody ordered anything for today
        Form &orders = *Desk::the->current();
        ::enter(orders, "FECHA", QDate::currentDate().addDays(1).toString("yyyy/MM/dd"));
        prints([] { press("F2"); }, byGroup);
        press("Esc", 2);
    }
}

TEST_F(Trucks, TheMenuLeadsToTheTextOfTheirList)
{
    QString text;
    inDialogs({[&] { text = QApplication::activeModalWidget()->findChild<QPlainTextEdit *>()->toPlainText(); press("Esc"); }},
        [] { Form::open("LoadingReportDesign"); });
    EXPECT_TRUE(text.contains("{VEHICULO}")) << text.toStdString();
    EXPECT_TRUE(Desk::the->forms().isEmpty());
}

TEST_F(Trucks, ASellerVisitsTheCustomersOfTheZoneInTheirOrder)
{
    Form &f = open("Tfagendavend");
    const QDate today = QDate::currentDate(), tuesday = today.addDays((9 - today.dayOfWeek()) % 7);
    ::enter(f, "FECHA", tuesday.toString("yyyy/MM/dd"));
    ::enter(f, "ZONA", "001");
    ::enter(f, "SUBZ", "02");
    inDialogs({[] { press("Return"); }}, [] { press("F2"); });
    EXPECT_EQ(printed().size(), 1);
    ::enter(f, "FECHA", tuesday.addDays(1).toString("yyyy/MM/dd"));
    expect("No se encontraron clientes en esa zona.");
    press("F2");
    EXPECT_EQ(Desk::the->current(), &f);

    execute("update PEDIDOS_DETALLE set PEDE_DESC = 'Una descripción que ocupa bastante más de cuarenta letras' where PEDI_ID = 5");
    const auto rows = fdm.Quorvan.select("select NIT, ORDENV, MAPAZONA, DETALLE from IMPR_AGENDAV('001', '02', ?, 'S')", {tuesday});
    ASSERT_GT(rows.size(), 20u);
    QString last;
    for (size_t i = 1; i < rows.size(); ++i) {
        EXPECT_LE(rows[i - 1][1].integer(), rows[i][1].integer());
        EXPECT_TRUE(rows[i][2].isNull()) << "the map comes once";
        if (rows[i][0].text() == "900789012") last = rows[i][3].text();
    }
    EXPECT_FALSE(rows[0][2].isNull());
    EXPECT_TRUE(last.endsWith("letras") || last.endsWith("letras ...")) << last.toStdString();
    execute("update CLIENTES set CLIE_ESTADO = 'I'");
    EXPECT_EQ(value("select count(*) from IMPR_AGENDAV('001', '02', ?, 'N')", {tuesday}).integer(), 0) << "who buys no more";
}
