// A truck is loaded: its invoices are typed, picked or brought, and nobody else can take them along.
#include "printing/consult.h"
#include "services/dmfact.h"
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
        execute("update CLIENTES set CLIE_RUTA = 5");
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
    execute("update or insert into ACCESO_USUARIO values ('VENDEDOR1', 'FACTURACION', 140, 'S')");
    enter("VENDEDOR1");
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
    EXPECT_EQ(focus(), "RUTE_FECHA") << "the number is given";
}

TEST_F(RouteSheets, OnlyWhatIsStillToBeBroughtIsTaken)
{
    toDeliver(5);
    const auto number = [&](int i) { return invoices[size_t(i)][1].text() + invoices[size_t(i)][2].text(); };
    execute("insert into RUTERO (RUTE_ID, PREF_PRE, RUTE_NUMERO) values (9, 'TM', '000009')");
    execute("insert into RUTERO_DETALLE (RUTE_ID, RUTD_ITEM, RUTD_FACTID) values (9, 1, ?)", {invoices[1][0]});
    execute("update FACTURAS_DETALLE set FADE_DEVUELTO = FADE_CANT * FADE_FACTOR where FACT_ID = ?", {invoices[2][0]});
    execute("insert into ENTREGA_DOCUMENTOS (TIDO_COD, ENDO_IDDOC, ENDO_ENCARGADO) values (31, ?, 2)", {invoices[3][0]});
    Form &f = header();
    go(f, "CRuterodet");
    const auto typed = [&](const QString &invoice) {
        grid(f, "CRuterodet").go(*grid(f, "CRuterodet").columns()[0].field);
        type(invoice.left(2)); press("Return");
        type(invoice.mid(2)); press("Return");
    };
    typed(number(0));
    expect("La Factura ya existe en este rutero.");
    typed(number(0));
    EXPECT_EQ(grid(f, "CRuterodet").data().count(), 1);
    press("Down");
    for (const auto &[invoice, why] : {std::pair(QString("FM99999"), "."), {number(1), ": ya está en el rutero TM000009."}, {number(2), ": fue devuelta."},
             {number(3), ": la lleva Edwin Fajardo."}}) {
        expect("No se encontró la factura" + QString(why));
        typed(invoice);
    }
    typed(number(4));
    EXPECT_EQ(grid(f, "CRuterodet").data().count(), 2);
    expect("Perderá los items previamente digitados, Continuar?", Answer::Yes);
    press("Esc");
}

TEST_F(RouteSheets, SeveralArePickedAtOnce)
{
    toDeliver(4);
    Form &f = header();
    const auto pick = [&](const std::function<void()> &keys) {
        InDialog picker("Tffactrutero", [&](Form &) { keys(); });
        press("F8");
    };
    pick([] { press("Return"); });
    EXPECT_EQ(grid(f, "CRuterodet").data().count(), 1);
    expect("La factura ya existe en este rutero.");
    pick([] { press("Return"); });
    expect("Perderá las facturas previamente digitadas, Continuar?", Answer::No);
    pick([](){ press("Ctrl+Space"); press("Down"); press("Ctrl+Space"); press("Down"); press("Ctrl+Space"); press("F4"); });
    EXPECT_EQ(grid(f, "CRuterodet").data().count(), 3);
    expect("Perderá las facturas previamente digitadas, Continuar?", Answer::Yes);
    pick([] { press("Down"); press("Ctrl+Space"); press("Down", 2); press("Ctrl+Space"); press("Return"); });
    saveUnprinted("Tfimprutero");
    EXPECT_EQ(loaded(sheet("RUTE_ID")), QString("1:%1 2:%2").arg(invoices[1][0].text(), invoices[3][0].text()));
}

TEST_F(RouteSheets, ThoseOfTheDayTheRouteAndTheAgencyAreOffered)
{
    toDeliver(2);
    execute("update FACTURAS set FACT_ENTREGA = null, FACT_FECHA = current_date where FACT_ID = ?", {invoices[0][0]});
    const auto offered = [&](int route, int agency) {
        return value("select count(*) from FACTURAS_RUTERO(current_date, current_date, ?, ?)", {route, agency}).integer();
    };
    const struct { const char *what; int route, agency, count; } cases[] = {{"whose day was not agreed, too", 5, 0, 2}, {"all routes", 0, 0, 2},
        {"another route", 4, 0, 0}, {"their own agency", 5, 1, 2}, {"another agency", 5, 2, 0}};
    for (const auto &c : cases) EXPECT_EQ(offered(c.route, c.agency), c.count) << c.what;
    execute("update CLIENTES set CLIE_RUTA = null");
    EXPECT_EQ(offered(4, 0), 2) << "who belongs to no route, on each";
}

TEST_F(RouteSheets, ADistrictsInvoicesComeByThemselves)
{
    set("FACTURACION", "RUTERO", "TRAER AUTOMATICAMENTE FACTURAS DEL DISTRITO ASIGNADO", "SI");
    toDeliver(30);
    const Row most = fdm.Quorvan.row("select first 1 CODDIST, CODCANAL, count(*) from FACTURAS F left join PLACE_OF(F.TERC_NIT, FACT_SUCURSAL) on true "
                                     "where FACT_ENTREGA = current_date group by 1, 2 order by 3 desc");
    Form &f = ::open("Tfruteros");
    ::enter(f, "RUTE_VEHICULO", "TGA103");
    expect("Debe indicar la ruta/zona y canal a traer.");
    press("Alt+T");
    ::enter(f, "RUTE_ZONA", most[0].text());
    ::enter(f, "RUTE_CANAL", most[1].text());
    press("Alt+T");
    DataSet &lines = grid(f, "CRuterodet").data();
    EXPECT_EQ(lines.count(), most[2].integer());
    QStringList visits;
    lines.eachRow([&] {
        visits << lines["Subzona"].text() + value("select lpad(CLIE_SECUENCIAE, 6, '0') from CLIENTES where TERC_NIT = ?", {lines["RUTD_NIT"]}).text();
    });
    EXPECT_TRUE(std::ranges::is_sorted(visits)) << "as they are visited";
    expect("Perderá los items previamente digitados, Continuar?", Answer::Yes);
    press("Alt+T");
    saveUnprinted("Tfimprutero");
    EXPECT_EQ(value("select count(*) from RUTERO_DETALLE where RUTE_ID = ?", {sheet("RUTE_ID")}), most[2]);
}

TEST_F(RouteSheets, WhoComesTooLateReadsWhatOthersDid)
{
    toDeliver(3);
    execute("insert into RUTERO (RUTE_ID, PREF_PRE, RUTE_NUMERO, RUTE_FECHA, RUTE_RUTA, RUTE_VEHICULO, RUTE_CONDUCTOR, RUTE_CONFIMADO) "
            "values (9, 'TM', '000009', current_date, 5, 'TGA103', '71654209', 'N')");
    execute("insert into RUTERO_DETALLE (RUTE_ID, RUTD_ITEM, RUTD_FACTID, RUTD_PREF, RUTD_NUMERO) values (9, 1, ?, ?, ?)",
        {invoices[0][0], invoices[0][1], invoices[0][2]});
    const auto changed = [&](const char *others, const char *message) {
        closeForms();
        fdmfact.rutero_elegido = "9";
        Form &f = ::open("Tfruteros");
        ::enter(f, "RUTE_HORA", "7:15");
        execute(others);
        expect(message);
        press("F2");
        f.keepsNothing();
        EXPECT_TRUE(value("select RUTE_HORA from RUTERO where RUTE_ID = 9").isNull());
    };
    changed("update RUTERO set RUTE_CONFIMADO = 'S' where RUTE_ID = 9",
        "El rutero TM000009 ya fue confirmado.");
    execute("update RUTERO set RUTE_CONFIMADO = 'N' where RUTE_ID = 9");
    changed("update RUTERO set RUTE_ANULADO = 'S' where RUTE_ID = 9",
        "El rutero TM000009 fue anulado.");
}

TEST_F(RouteSheets, OfTwoWhoLoadOneInvoiceTheSecondGoesOnWithoutIt)
{
    toDeliver(3);
    Form &f = header();
    {
        InDialog picker("Tffactrutero", [](Form &) { press("Ctrl+A"); press("F4"); });
        press("F8");
    }
    execute("insert into RUTERO (RUTE_ID, PREF_PRE, RUTE_NUMERO) values (9, 'TM', '000009')");
    execute("insert into RUTERO_DETALLE (RUTE_ID, RUTD_ITEM, RUTD_FACTID) values (9, 1, ?)", {invoices[1][0]});
    expect("La factura " + invoices[1][1].text() + invoices[1][2].text() + " ya está en el rutero TM000009.");
    press("F2");
    ASSERT_EQ(grid(f, "CRuterodet").data().current(), 1) << "it is the current one";
    go(f, "CRuterodet");
    press("Ctrl+Del");
    saveUnprinted("Tfimprutero");
    EXPECT_EQ(loaded(value("select RUTE_ID from RUTERO where PREF_PRE = 'TB' and RUTE_NUMERO = '000001'")),
        QString("1:%1 3:%2").arg(invoices[0][0].text(), invoices[2][0].text()));
}

// What was taken off and is put back again doesn't count as loaded elsewhere.
TEST_F(RouteSheets, ASavedSheetIsCorrectedAndConfirmed)
{
    toDeliver(3);
    header();
    const auto pickAll = [] {
        InDialog picker("Tffactrutero", [](Form &) { press("Ctrl+Space"); press("Down"); press("Ctrl+Space"); press("F4"); });
        press("F8");
    };
    pickAll();
    saveUnprinted("Tfimprutero");
    const Value id = sheet("RUTE_ID");
    closeForms();
    consult(37, id.text());
    Form *f = Form::find("Tfruteros");
    go(*f, "CRuterodet");
    grid(*f, "CRuterodet").data().remove();
    press("Down", 2);
    type(invoices[0][1].text()); press("Return");
    type(invoices[0][2].text()); press("Return");
    go(*f, "RUTE_CONFIMADO"); press("Space");
    saveUnprinted("Tfimprutero");
    EXPECT_EQ(Form::find("Tfruteros"), nullptr);
    EXPECT_EQ(loaded(id), QString("2:%1 3:%2").arg(invoices[1][0].text(), invoices[0][0].text()));
    fdmfact.rutero_elegido = id.text();
    f = &::open("Tfruteros");
    press("F8");                                          // nothing can be added any more
    saveUnprinted("Tfimprutero");
    EXPECT_EQ(sheet("RUTE_CONFIMADO"), "S");
}

TEST_F(RouteSheets, WhereSheetsTakeNothingMoreOnlyLinesGo)
{
    set("FACTURACION", "RUTERO", "PERMITIR AGREGAR FACTURAS DESPUES DE GRABAR POR PRIMERA VEZ EL RUTERO", "NO");
    toDeliver(2);
    execute("insert into RUTERO (RUTE_ID, PREF_PRE, RUTE_NUMERO, RUTE_FECHA, RUTE_RUTA, RUTE_VEHICULO, RUTE_CONDUCTOR) "
            "values (9, 'TM', '000009', current_date, 5, 'TGA103', '71654209')");
    for (int line : {0, 1}) execute("insert into RUTERO_DETALLE (RUTE_ID, RUTD_ITEM, RUTD_FACTID) values (9, ?, ?)", {line + 1, invoices[size_t(line)][0]});
    fdmfact.rutero_elegido = "9";
    Form &f = ::open("Tfruteros");
    go(f, "CRuterodet");
    expect("No puede agregar nuevas facturas al rutero.");
    press("Insert");
    press("Ctrl+Del");
    saveUnprinted("Tfimprutero");
    EXPECT_EQ(loaded(9), "2:" + invoices[1][0].text());
}

TEST_F(RouteSheets, WhatAnInterruptedSaveLeftIsFinishedOrAnnulledThoughOthersTookOfIt)
{
    toDeliver(2);
    execute("insert into RUTERO (RUTE_ID, PREF_PRE, RUTE_NUMERO) values (9, 'TM', '000009')");
    const auto load = [&](int sheet, int line) {
        execute("insert into RUTERO_DETALLE (RUTE_ID, RUTD_ITEM, RUTD_FACTID, RUTD_PREF, RUTD_NUMERO) select ?, ?, FACT_ID, PREF_PRE, FACT_NUMERO from FACTURAS "
                "where FACT_ID = ?", {sheet, line + 1, invoices[size_t(line)][0]});
    };
    const auto leftOver = [&](const char *number) {
        execute("insert into RUTERO (RUTE_ID, PREF_PRE, RUTE_NUMERO, RUTE_FECHA, RUTE_RUTA, RUTE_VEHICULO, RUTE_CONDUCTOR) "
                "values (0, 'TB', ?, current_date, 5, 'TGA103', '71654209')", {number});
        for (int line : {0, 1}) load(0, line);
    };
    const QString question = "Se encontró un rutero previo que no está correctamente registrado. Desea Eliminar o Recuperar?";
    const auto found = [&](const char *column, const char *number) {
        return value(QString("select %1 from RUTERO where PREF_PRE = 'TB' and RUTE_NUMERO = ? and RUTE_ID > 0").arg(column), {number});
    };
    leftOver("000001");
    load(9, 0);
    EXPECT_EQ(value("select SHEET_OF(?) from RDB$DATABASE", {invoices[0][0]}), 9);
    expect(question, Answer::Abort);
    ::open("Tfruteros");
    EXPECT_EQ(found("RUTE_ANULADO", "000001"), "S");
    closeForms();

    leftOver("000002");
    expect(question, Answer::Retry);
    Form &f = ::open("Tfruteros");
    expect("La factura " + invoices[0][1].text() + invoices[0][2].text() + " ya está en el rutero TM000009.");
    press("F2");
    grid(f, "CRuterodet").data().moveTo(0);
    grid(f, "CRuterodet").data().remove();
    saveUnprinted("Tfimprutero");
    EXPECT_EQ(loaded(found("RUTE_ID", "000002")), "2:" + invoices[1][0].text());
}

TEST_F(RouteSheets, SixtyInvoicesAskNoMoreOftenThanTwo)
{
    toDeliver(62);
    const auto trips = [&](int many) {
        Form &f = header();
        const int before = Connection::trips;
        InDialog picker("Tffactrutero", [&](Form &) {
            for (int i = 0; i < many; ++i) { press("Ctrl+Space"); press("Down"); }
            press("F4");
        });
        press("F8");
        EXPECT_EQ(grid(f, "CRuterodet").data().count(), many);
        const int brought = Connection::trips - before;
        saveUnprinted("Tfimprutero");
        closeForms();
        return std::pair(brought, Connection::trips - before - brought);
    };
    trips(1);
    const auto [few, fewStored] = trips(2);
    const auto [many, manyStored] = trips(59);
    EXPECT_LE(many, few + 10);
    EXPECT_LE(manyStored, fewStored + 10);
}
