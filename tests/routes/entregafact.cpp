// Three sales leave with a deliverer, while others come in.
#include "support/company.h"
#include "support/keyboard.h"
#include <QAbstractButton>
#include <QTimer>

struct Deliveries : Company {
    Deliveries() { showDesk(); }
    ~Deliveries() override { closeForms(); }
    void clear()                                          // nothing waits
    {
        execute("update FACTURAS set FACT_ENTREGA = current_date - 9");
        execute("update REMISIONES_VENTA set REVT_FECHA = current_date - 9");
    }
    QString left(const char *who = "2")
    {
        return value(QString("select list(TIDO_COD || ':' || ENDO_IDDOC, ' ') from (select * from ENTREGA_DOCUMENTOS where ENDO_ENCARGADO = %1 and "
                             "ENDO_HORAE is not null order by ENDO_IDDOC)").arg(who)).text();
    }
};

TEST_F(Deliveries, OnlyWhatWasMarkedLeavesAlsoWhenNewSalesComeIn)
{
    const auto ids = fdm.Quorvan.select("select first 4 FACT_ID from FACTURAS where FACT_ID > 0 and FACT_ANULADO = 'N' order by FACT_ID desc");
    clear();
    for (size_t i = 0; i < 3; ++i) execute("update FACTURAS set FACT_ENTREGA = current_date where FACT_ID = ?", {ids[i][0]});
    Form &f = open("Tfentregafact");
    GridView &list = grid(f, "CFacturas");
    ASSERT_EQ(list.data().count(), 3);
    go(f, "CFacturas");
    press("Ctrl+Space");
    press("Down");
    press("Ctrl+Space");
    execute("update FACTURAS set FACT_ENTREGA = current_date - 1 where FACT_ID = ?", {ids[3][0]});
    execute("insert into ENTREGA_DOCUMENTOS (TIDO_COD, ENDO_IDDOC, ENDO_ENCARGADO, ENDO_FECHAA, ENDO_HORAA) values (31, ?, 1, current_date, current_time)", {ids[3][0]});
    press("F11");
    ASSERT_EQ(list.data().count(), 4);
    press("F2");
    type("Edwin");
    press("F2");
    press("F8");
    type("Edwin");
    press("F8");
    EXPECT_EQ(left().count(':'), 2);
    EXPECT_EQ(left("1"), "");
    EXPECT_FALSE(value("select ENTG_HORAE from ENTREGADORES where ENTG_ID = 2").isNull());
    EXPECT_EQ(list.data().count(), 2);
}

TEST_F(Deliveries, TwoDispatchersDontTakeFromEachOther)
{
    clear();
    execute("update FACTURAS set FACT_ENTREGA = current_date where FACT_ID in (select first 2 FACT_ID from FACTURAS where UNLOADABLE(FACT_ID) is null order by FACT_ID desc)");
    Form &f = open("Tfentregafact");
    GridView &list = grid(f, "CFacturas");
    const auto give = [](const char *who) {
        press("Ctrl+Space");
        press("F2");
        type(who);
        press("F2");
    };
    const auto holds = [&](int row) { return list.data()["ENCARGADO"].at(row).text(); };
    give("Edwin");
    press("Down");
    give("Kevin");
    EXPECT_EQ(holds(0), "Edwin Fajardo") << "was marked for him alone";

    press("F2");
    type("Edwin");
    execute("update ENTREGA_DOCUMENTOS set ENDO_FECHAE = current_date, ENDO_HORAE = current_time where ENDO_ENCARGADO = 3");      // somebody else
    const Row gone = fdm.Quorvan.row("select 'La factura ' || PREF || NUMERO from ENTREGAS_VENTAS(current_date, current_date) where HORAENT is not null");
    expect("Se presento el siguiente error: " + gone[0].text() + " ya salió con Kevin Andrés Sierra.");
    press("F2");
    press("Esc");
    press("F11");
    EXPECT_EQ(list.data().count(), 1);

    press("F8");
    execute("update ENTREGA_DOCUMENTOS set ENDO_FECHAE = current_date, ENDO_HORAE = current_time");
    expect("No se encontró el documento a entregar.");
    press("F8");
    EXPECT_TRUE(value("select ENTG_HORAE from ENTREGADORES where ENTG_ID = 2").isNull());
    press("Esc");

    press("F2");
    type("Edwin");
    execute("update ENTREGADORES set ENTG_HORAE = current_time where ENTG_ID = 2");
    expect("El encargado ya salió.");
    press("F2");
    press("Esc");
}

TEST_F(Deliveries, WhatATruckTookMeanwhileStaysOnIt)
{
    clear();
    const Row sale = fdm.Quorvan.row("select first 1 FACT_ID, PREF_PRE || FACT_NUMERO from FACTURAS where UNLOADABLE(FACT_ID) is null order by FACT_ID desc");
    execute("update FACTURAS set FACT_ENTREGA = current_date where FACT_ID = ?", {sale[0]});
    Form &f = open("Tfentregafact");
    execute("insert into RUTERO (RUTE_ID, PREF_PRE, RUTE_NUMERO) values (9, 'TM', '000009')");
    execute("insert into RUTERO_DETALLE (RUTE_ID, RUTD_ITEM, RUTD_FACTID) values (9, 1, ?)", {sale[0]});
    press("F2");
    type("Edwin");
    expect("Se presento el siguiente error: La factura " + sale[1].text() + " ya está en el rutero TM000009.");
    press("F2");
    press("Esc");
    press("F11");
    EXPECT_TRUE(grid(f, "CFacturas").data().isEmpty());
}

struct Waiting : Deliveries {
    int waits(const Row &document, const char *day = "current_date")
    {
        return int(value(QString("select count(*) from VENTAS_POR_ENTREGAR(%1) where PREF || NUMERO = ?").arg(day), {document[1]}).integer());
    }
    const Row sale = fdm.Quorvan.row("select first 1 FACT_ID, PREF_PRE || FACT_NUMERO, TERC_NIT, FACT_SUCURSAL from FACTURAS "
                                     "where UNLOADABLE(FACT_ID) is null order by FACT_ID desc");
    void leaves(int type, const Value &id)
    {
        execute("insert into ENTREGA_DOCUMENTOS (TIDO_COD, ENDO_IDDOC, ENDO_ENCARGADO, ENDO_FECHAA, ENDO_HORAA, ENDO_FECHAE, ENDO_HORAE) "
                "values (?, ?, 2, current_date, time '9:00', current_date, time '10:00')", {type, id});
    }
};

TEST_F(Waiting, EachSaleWaitsOnTheDayOfItsDeliveryAndOnTheNext)
{
    execute("update FACTURAS set FACT_FECHA = current_date - 3, FACT_ENTREGA = current_date - 1 where FACT_ID = ?", {sale[0]});
    EXPECT_EQ(waits(sale, "current_date - 2"), 0);
    EXPECT_EQ(waits(sale, "current_date - 1"), 1);
    EXPECT_EQ(waits(sale), 1) << "nobody took it yesterday";
    clear();
    execute("update FACTURAS set FACT_ENTREGA = current_date - 2 where FACT_ID = ?", {sale[0]});
    EXPECT_EQ(waits(sale), 0);
    execute("update FACTURAS set FACT_FECHA = current_date - 2 where FACT_FECHA >= current_date - 2");
    EXPECT_EQ(waits(sale), 1) << "yesterday was a holiday";
    execute("insert into ENTREGA_DOCUMENTOS (TIDO_COD, ENDO_IDDOC, ENDO_ENCARGADO, ENDO_FECHAA, ENDO_HORAA) values (31, ?, 2, current_date - 2, time '9:00')", {sale[0]});
    open("Tfentregafact");
    press("F8"); press("F8");
    EXPECT_EQ(waits(sale), 0) << "who was given it then leaves today";
    execute("delete from ENTREGA_DOCUMENTOS where ENDO_IDDOC = ?", {sale[0]});
    execute("update ENTREGADORES set ENTG_HORAE = null");
    leaves(31, sale[0]);
    EXPECT_EQ(waits(sale), 0);

    set("FACTURACION", "RUTERO", "BANDEJA DE ENTREGAS CON PEDIDOS O FACTURAS", "PEDIDOS");
    const Row ordered = fdm.Quorvan.row("select first 1 PEDI_ID, PREF_PRE || PEDI_NUMERO from PEDIDOS where PEDI_ID > 0 and PEDI_ANULADO = 'N'");
    execute("update PEDIDOS set PEDI_FECHA = current_date - 9, PEDI_ENTREGA = current_date where PEDI_ID = ?", {ordered[0]});
    EXPECT_EQ(waits(ordered), 1);
}

TEST_F(Waiting, GoodsOnANoteAndItsInvoiceLeaveOnce)
{
    open("Tfremision");
    fill({"900234567", "000002", "3"});
    saveUnprinted("Tfimprremision");
    const Row note = fdm.Quorvan.row("select first 1 REVT_ID, PREF_PRE || REVT_NUMERO from REMISIONES_VENTA order by REVT_ID desc");
    Form &invoice = open("Tffactventa");
    ::enter(invoice, "TERC_NIT", "900234567");
    ::enter(invoice, "FACT_REMISION", note[1].text());
    saveUnprinted("Tfimprfactura");
    const Row sold = fdm.Quorvan.row("select first 1 FACT_ID, PREF_PRE || FACT_NUMERO from FACTURAS order by FACT_ID desc");
    const auto why = [&] { return value("select UNLOADABLE(?) from RDB$DATABASE", {sold[0]}).text(); };
    EXPECT_EQ(waits(note), 1);
    EXPECT_EQ(waits(sold), 0);
    EXPECT_EQ(why(), "") << "a truck may take it instead";
    execute("insert into RUTERO (RUTE_ID, PREF_PRE, RUTE_NUMERO) values (9, 'TM', '000009')");
    execute("insert into RUTERO_DETALLE (RUTE_ID, RUTD_ITEM, RUTD_FACTID) values (9, 1, ?)", {sold[0]});
    EXPECT_EQ(waits(note), 0);
    EXPECT_THROW(leaves(32, note[0]), DatabaseError);

    execute("delete from RUTERO_DETALLE where RUTE_ID = 9");
    leaves(32, note[0]);
    EXPECT_EQ(waits(sold) + waits(note), 0);
    EXPECT_EQ(why(), "la lleva Edwin Fajardo con la remisión " + note[1].text());
}

TEST_F(Waiting, WhatWasSentBackNeedsNobodyToBringIt)
{
    const auto note = [&] {
        open("Tfremision");
        fill({"900234567", "000002", "3"});
        saveUnprinted("Tfimprremision");
        closeForms();
        return fdm.Quorvan.row("select first 1 REVT_ID, PREF_PRE || REVT_NUMERO from REMISIONES_VENTA order by REVT_ID desc");
    };
    for (const bool invoiced : {false, true}) {
        const Row delivered = note();
        Row came = delivered;
        if (invoiced) {
            Form &invoice = open("Tffactventa");
            ::enter(invoice, "TERC_NIT", "900234567");
            ::enter(invoice, "FACT_REMISION", delivered[1].text());
            saveUnprinted("Tfimprfactura");
            came = fdm.Quorvan.row("select first 1 FACT_ID, PREF_PRE || FACT_NUMERO from FACTURAS order by FACT_ID desc");
        }
        EXPECT_EQ(waits(delivered), 1);
        Form &f = open("Tfdevolucion");
        ::enter(f, "TERC_NIT", "900234567");
        expect(QString("Desea traer todos los items de la %1?").arg(invoiced ? "factura" : "remisión"), Answer::Yes);
        ::enter(f, invoiced ? "DEVT_FACTURA" : "DEVT_REMISION", came[1].text());
        saveUnprinted("Tfimprdevolucion");
        EXPECT_EQ(waits(delivered), 0);
    }
}

TEST_F(Waiting, TheTraySaysWhereToWhomAndWhatElse)
{
    execute("update FACTURAS set FACT_ENTREGA = current_date, FACT_NOMTERC = 'Ana Pérez', FACT_OBS = 'Por la puerta de atrás' where FACT_ID = ?", {sale[0]});
    execute("update CLIENTES set CLIE_DIRE = 'Bodega Calle 80' where TERC_NIT = ?", {sale[2]});
    const auto says = [&] {
        return value("select NOMBRE || '; ' || DIRECCION || '; ' || OBSERVA from VENTAS_POR_ENTREGAR(current_date) where PREF || NUMERO = ?", {sale[1]}).text();
    };
    execute("update CLIENTE_SUCURSALES set CLSU_DIR = 'Local 5' where TERC_NIT = ? and CLCU_COD = ?", {sale[2], sale[3]});
    EXPECT_EQ(says(), "Ana Pérez; Local 5; Por la puerta de atrás");
    execute("update CLIENTE_SUCURSALES set CLSU_DIR = '' where TERC_NIT = ?", {sale[2]});
    execute("insert into ENTREGA_DOCUMENTOS (TIDO_COD, ENDO_IDDOC, ENDO_ENCARGADO, ENDO_OBS) values (31, ?, 2, 'Llamar antes')", {sale[0]});
    EXPECT_EQ(says(), "Ana Pérez; Bodega Calle 80; Llamar antes");
}

TEST_F(Waiting, ADeliveryIsTakenBackOfTheDocumentThatWasNamed)
{
    const Value next = value("select max(FACT_ID) from FACTURAS where UNLOADABLE(FACT_ID) is null and FACT_ID < ?", {sale[0]});
    for (const Value &id : {sale[0], next}) {
        execute("update FACTURAS set FACT_FECHA = current_date where FACT_ID = ?", {id});
        leaves(31, id);
    }
    Form &f = open("Tfentregadoc");
    DataSet &rows = grid(f, "CFacturas").data();
    ASSERT_TRUE(rows.locate(rows["IDDOC"], sale[0]));
    for (QTimer *t : f.findChildren<QTimer *>(Qt::FindDirectChildrenOnly)) if (t->interval() == 30000) t->setInterval(20);
    const auto listens = std::exchange(unexpected, nullptr);              // the question stays for a while
    QTimer::singleShot(100, [&] { execute("update FACTURAS set FACT_ANULADO = 'S' where FACT_ID = ?", {sale[0]}); });
    QTimer::singleShot(800, [] {
        for (auto *b : QApplication::activeModalWidget()->findChildren<QAbstractButton *>()) if (b->text() == "&Sí") return b->click();
    });
    press("F3");
    unexpected = listens;
    EXPECT_EQ(value("select count(*) from ENTREGA_DOCUMENTOS where TIDO_COD = 31 and ENDO_IDDOC = ?", {next}).integer(), 1);
}
