// The accountant says which accounts a sale touches, and the next sale goes there.
#include "services/dmcnt.h"
#include "services/posting.h"
#include "support/company.h"
#include "support/keyboard.h"

struct Interfaces : Company {
    Interfaces() { showDesk(); }
    ~Interfaces() override { closeForms(); }
    void at(Form &list, const char *name)
    {
        DataSet &rows = grid(list, "CInterfaces").data();
        ASSERT_TRUE(rows.locate(rows["INVE_NOMBRE"], name));
    }
    QString newest(const char *table, const char *columns)
    {
        return value(QString("select first 1 %1 from %2 order by INVE_ID desc").arg(columns, table)).text();
    }
};

TEST_F(Interfaces, ACopyWithItsOwnReceivableTakesTheSalesOfItsPrefix)
{
    Form &list = open("Tfinterfaces");
    at(list, "Facturas Medellín");
    expect("Esta seguro de borrar la interface Facturas Medellín?", Answer::Yes);
    press("F3");
    at(list, "Facturas a crédito Bogotá");
    press("F8"); type("FM"); press("Return"); press("F2");
    EXPECT_EQ(newest("INTERFAZ_VENTAS_CTAS", "INVC_CUENTA || INVC_BASE"), "13551901SUBTOTAL");
    EXPECT_EQ(newest("INTERFAZ_VENTAS_NIIF", "INVE_CARTERA || INVE_CTADTO"), "C530535");

    DataSet &rows = grid(list, "CInterfaces").data();
    ASSERT_TRUE(rows.locate(rows["PREF_PRE"], "FM"));
    press("F4");
    Form &f = *Desk::the->current();
    ::enter(f, "INVE_CARTERA", "K");
    expect("Los campos Cuenta cartera,  son obligatorios.");
    press("F2");
    EXPECT_EQ(focus(), "INVE_CTACARTERA");
    expect("La cuenta especificada no existe. Desea Crearla?", Answer::Yes);
    type("13050577"); press("Return");
    type("Clientes Medellín"); press("F2"); press("Esc");
    press("F2");
    EXPECT_EQ(Desk::the->current(), &list);
    EXPECT_EQ(newest("INTERFAZ_VENTAS", "INVE_CARTERA || INVE_CTACARTERA || INVE_USUARIO"), "K13050577SUPERVISOR");

    const Value sale = value("select first 1 FACT_ID from FACTURAS where PREF_PRE = 'FM' and FACT_ANULADO = 'N'");
    contabilizar(31, int(sale.integer()), unica_interfaz(31, "FM"), QDate::currentDate());
    EXPECT_EQ(value("select CODE_DEBITO from COMPROBANTE_DETALLE join COMPROBANTE_ENCABEZADO using (ENCO_CONSEC) "
                    "where ENCO_TIPOREF = 31 and ENCO_IDREF = ? and CUEN_COD = '13050577'", {sale}),
        value("select FACT_TOTAL from FACTURAS where FACT_ID = ?", {sale}));
}

TEST_F(Interfaces, WhoOnlyLooksAtTheNiifPageLosesNothingOfThatBook)
{
    execute("delete from INTERFAZ_VENTAS_NIIF where INVE_ID = 1");
    const Value sale = value("select max(FACT_ID) from FACTURAS where PREF_PRE = 'FB' and FACT_ANULADO = 'N'");
    const auto book = [&](const char *name) {
        contabilizar(31, int(sale.integer()), 1, QDate::currentDate());
        return value(QString("select sum(CODE_DEBITO) from COMPROBANTE_DETALLE%1 join COMPROBANTE_ENCABEZADO "
                             "using (ENCO_CONSEC) where ENCO_TIPOREF = 31 and ENCO_IDREF = ?").arg(name), {sale});
    };
    EXPECT_EQ(book("_NIIF"), book("")) << "its additional accounts alone aren't the sale";
    fdmcnt.interfaz_editar = "1";
    Form &f = open("Tfmodinterfaz");
    f.findChild<QTabWidget *>()->setCurrentIndex(2);
    press("F2");
    EXPECT_EQ(newest("INTERFAZ_VENTAS_NIIF where INVE_ID = 1", "INVE_VENTAS || INVE_CARTERA"), "NN");
    EXPECT_EQ(book("_NIIF"), book(""));
}

TEST_F(Interfaces, ANewOneHasTheUsualSources)
{
    Form &f = open("Tfnvainterfaz");
    EXPECT_EQ(f.findChild<QWidget *>("TIDO_COD")->findChild<QLineEdit *>()->text(), "Factura de venta");
    ::enter(f, "INVE_NOMBRE", "Nueva");
    ::enter(f, "INVE_RTIVA", "K");
    ::enter(f, "INVE_CTARTIVA", "13551701");
    ::enter(f, "INVE_RTIVA", "C");
    f.findChild<QTabWidget *>()->setCurrentIndex(2);
    press("F2");
    EXPECT_TRUE(Desk::the->forms().isEmpty());
    EXPECT_EQ(newest("INTERFAZ_VENTAS",
                  "PREF_PRE || TIDO_COD || INVE_VENTAS || INVE_IVA || INVE_CONSUMO || INVE_RTFTE || INVE_RTIVA || "
                  "INVE_RTICA || coalesce(INVE_RTCREE, '-') || INVE_CARTERA || INVE_INVEN || INVE_COSTO || "
                  "INVE_CONFIRMAR || INVE_CENTRO || coalesce(INVE_CTARTIVA, '-')"),
        "FB31AAACCC-CAANB-");
    EXPECT_EQ(newest("INTERFAZ_VENTAS_NIIF", "INVE_VENTAS || INVE_RTCREE || INVE_CARTERA || INVE_COSTO"), "NNNN");
}

// A line without base would never post anything.
TEST_F(Interfaces, AnAdditionalAccountIsOfSomeAmount)
{
    fdmcnt.interfaz_editar = "1";
    Form &f = open("Tfmodinterfaz");
    DataSet &extra = grid(f, "CCuentas").data();
    extra.append();
    extra["INVC_CUENTA"] = "13551901";
    expect("Los campos Base,  son obligatorios.");
    press("F2");
    extra["SOBRE"] = "Subtotal";
    press("F2");
    EXPECT_EQ(value("select first 1 INVC_BASE from INTERFAZ_VENTAS_CTAS where INVE_ID = 1 order by INVC_ITEM desc"), "SUBTOTAL");
}
