// A truck is loaded: its invoices are typed, picked or brought, and nobody else can take them along.
#include "sales/dmfact.h"
#include "support/company.h"
#include "support/keyboard.h"
#include "toolkit/fields.h"
#include <QTest>

struct RouteSheets : Company {
    RouteSheets() { showDesk(); }
    ~RouteSheets() override { closeForms(); }
    // so many that may go; the first ones are to be delivered today
    void toDeliver(int count)
    {
        execute("update FACTURAS set FACT_ENTREGA = dateadd(-99 day to FACT_FECHA)");
        invoices = fdm.Quorvan.select(QString("select first %1 FACT_ID, PREF_PRE, FACT_NUMERO, FACT_TOTAL from FACTURAS where UNLOADABLE(FACT_ID) is null "
                                              "and PREF_PRE = 'FM' or UNLOADABLE(FACT_ID) is null order by iif(PREF_PRE = 'FM', 0, 1), FACT_ID").arg(count));
        ASSERT_EQ(int(invoices.size()), count);
        for (const Row &r : invoices) execute("update FACTURAS set FACT_ENTREGA = current_date where FACT_ID = ?", {r[0]});
    }
    Form &header()
    {
        Form &f = ::open("Tfruteros");
        ::enter(f, "RUTE_VEHICULO", "tga103");
        ::enter(f, "RUTE_RUTA", "5");
        return f;
    }
    Value sheet(const char *column) { return value(QString("select first 1 %1 from RUTERO order by RUTE_ID desc").arg(column)); }
    QString loaded(const Value &id)
    {
        return value("select list(RUTD_ITEM || ':' || RUTD_FACTID, ' ') from (select * from RUTERO_DETALLE where RUTE_ID = ? order by RUTD_ITEM)", {id}).text();
    }
    Rows invoices;
};

TEST_F(RouteSheets, TypedInvoicesGoOnATruckAndTheNextSheetStandsReady)
{
    toDeliver(2);
    Form &f = header();
    EXPECT_EQ(f.findChild<FieldWidget *>("RUTE_NOMCOND")->field.text(), sheet("RUTE_NOMCOND").text());
    go(f, "CRuterodet");
    for (const Row &r : invoices) {
        type(r[1].text()); press("Return");
        type(QString::number(r[2].integer())); press("Return");
    }
    EXPECT_EQ(cell(f, "CRuterodet", 1, "RUTD_NUMERO"), invoices[1][2].text());
    saveUnprinted("Tfimprutero");
    EXPECT_EQ(loaded(sheet("RUTE_ID")), QString("1:%1 2:%2").arg(invoices[0][0].text(), invoices[1][0].text()));
    EXPECT_EQ(sheet("PREF_PRE || RUTE_NUMERO"), "TB000001");
    EXPECT_EQ(sheet("RUTE_NOMVEND"), value("select first 1 VEND_NOMBRE from FACTURAS join VENDEDORES using (VEND_COD) where FACT_ID in (?, ?) "
                                           "order by FACT_TOTAL desc", {invoices[0][0], invoices[1][0]})) << "who sold most";
    EXPECT_TRUE(grid(f, "CRuterodet").data().isEmpty());
}
