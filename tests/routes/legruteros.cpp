// The truck is back: a clerk settles its sheet at the keyboard, and the books say what the sheet says.
#include "settlements.h"
#include "shell/handoff.h"
#include <QTest>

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
    expectCommissions();
    expectSound();

    Form &again = start();                                // it opens as it was settled, and F2 only prints
    EXPECT_EQ(shown(again, "Recibir"), cash);
    const Row paper = fdm.Quorvan.row("select sum(CARTERA), max(DEVP) from IMPR_RUTERO(?)", {sheet});
    EXPECT_EQ(paper[0].amount(), shown(again, "Cartera"));
    EXPECT_EQ(paper[1].amount(), shown(again, "DevP"));
    press("Return"); type("5"); press("F2");
    saveUnprinted("Tfimprutero");
    EXPECT_EQ(Form::find("Tflegruteros"), nullptr);
}

TEST_F(Settlements, EscForgetsOnlyWhatWasDoneSinceThePanelOpened)
{
    load(1);
    Form &f = start();
    DataSet &lines = grid(f, "CRuterodet").data(), &back = grid(f, "CRuterodev").data(), &paid = grid(f, "CRuteroRdc").data();
    press("Left"); press("Return"); press("Esc");         // the whole invoice was proposed, and nobody accepted that
    EXPECT_EQ(lines["RUTD_VRDEV"].amount(), 0);
    EXPECT_TRUE(back.isEmpty());

    press("Return"); press("Ctrl+Del"); press("F2");
    const Amount returned = lines["RUTD_VRDEV"].amount();
    const int rows = back.count();
    EXPECT_GT(returned, 0);
    press("Return"); press("Ctrl+Del"); press("Esc");
    EXPECT_EQ(lines["RUTD_VRDEV"].amount(), returned);
    EXPECT_EQ(back.count(), rows);

    press("Right"); press("Return"); press("F2");
    const Amount received = lines["RUTD_VRRECIBO"].amount();
    EXPECT_EQ(received, owes(0) - returned);
    press("Return");
    ::enter(f, "RUTD_EXEDENTE", "500");
    ::enter(f, "RUTD_RTFTE", "2000");
    ::enter(f, "RUTD_RTFTE", "3000");
    EXPECT_EQ(paid["RTRC_MONTO"].amount(), received + 500 - 3000) << "each counts once, however often it was typed";
    const auto closed = f.findChild<FieldWidget *>("RUTE_CERRADO");
    QTest::mouseClick(f.window()->windowHandle(), Qt::LeftButton, {}, closed->input()->mapTo(f.window(), QPoint(8, closed->height() / 2)));
    EXPECT_NE(closed->field.text(), "S") << "the form waits for the panel";
    EXPECT_EQ(paid["RTRC_MONTO"].amount(), received + 500 - 3000) << "a click elsewhere loses nothing";
    press("Esc");
    EXPECT_EQ(lines["RUTD_VRRECIBO"].amount(), received);
    EXPECT_EQ(lines["RUTD_EXEDENTE"].amount(), 0);
    EXPECT_EQ(shown(f, "Recibir"), received);

    go(f, "CRuterodet"); press("Return");                 // a list that is emptied comes to nothing
    while (!paid.isEmpty()) paid.remove();
    press("F2");
    EXPECT_EQ(lines["RUTD_VRRECIBO"].amount(), 0);
    expect("Perderá los items previamente digitados, Continuar?", Answer::Yes);
    press("Esc");
}

// Money is often written down before the goods are counted.
TEST_F(Settlements, WhoGaveAllBackAfterAllPaysNothing)
{
    load(3);
    Form &f = start();
    DataSet &lines = grid(f, "CRuterodet").data(), &paid = grid(f, "CRuteroRdc").data();
    press("Return");
    paid["RTRC_FORMAP"].clear();
    expect("Debe indicar la forma de pago del recibo.");
    press("F2");
    paid["RTRC_FORMAP"] = 2;
    press("F2"); press("Left"); press("Return"); press("F2");
    EXPECT_TRUE(paid.isEmpty());

    press("Down"); press("Right"); press("Return");       // this one was let off a part, too
    ::enter(f, "RUTD_DSCTO", "1000");
    press("F2"); press("Left"); press("Return"); press("F2");
    EXPECT_TRUE(paid.isEmpty());
    EXPECT_EQ(lines["RUTD_DSCTO"].amount(), 0);

    press("Down"); press("Right"); press("Return");       // and of this one a part is still there, to be taken off
    go(f, "CRuteroRdc"); paid["RTRC_MONTO"] = 1000;
    press("F2"); press("Left"); press("Return"); press("F2"); press("Right"); press("Return");
    EXPECT_EQ(lines["RUTD_VRRECIBO"].amount(), 0);
    paid.remove();
    press("F2");
    press("Alt+C");
    saveUnprinted("Tfimprutero");
    for (int i : {0, 1, 2}) EXPECT_EQ(owed(i), 0) << i;
    EXPECT_EQ(line(0, "coalesce(RUTD_RECID, 0)"), 0);

    start();                                              // it is only looked at now
    press("Return"); press("Down"); press("Insert"); press("Esc"); press("Esc");
    EXPECT_EQ(Form::find("Tflegruteros"), nullptr);
}

TEST_F(Settlements, WhatOthersDidMeanwhileIsToldAndNothingTypedIsLost)
{
    load(2);
    Form &f = start();
    press("Return"); press("F2"); press("Down"); press("Return"); press("F2");
    press("Alt+C");
    execute("insert into RECIBOS_CAJA (RECA_ID, PREF_PRE, RECA_NUMERO, RECA_FECHA, TERC_NIT, CAJA_ID, RECA_MONTO) "
            "select 90000, 'JB', '900000', current_date, TERC_NIT, 1, 1000 from FACTURAS where FACT_ID = ?", {invoices[1][0]});
    execute("insert into RECIBOS_CAJA_DETALLE (RECA_ID, RCDE_ITEM, RCDE_TIPODOC, RCDE_IDDOC, RCDE_ABONO) values (90000, 1, 31, ?, 1000)", {invoices[1][0]});
    execute("insert into RECIBOS_CAJA_PAGO (RECA_ID, RCPA_ITEM, FOPA_ID, RCPA_MONTO) values (90000, 1, 1, 1000)");
    const QString refused = why([] { press("F2"); });
    EXPECT_TRUE(refused.contains(invoices[1][1].text())) << refused.toStdString();
    EXPECT_EQ(Form::find("Tflegruteros"), &f);
    EXPECT_EQ(owed(0), owes(0));
    EXPECT_EQ(line(0, "coalesce(RUTD_VRRECIBO, 0)").amount(), 0);
    press("Return"); press("F2");                         // what it owes by now
    saveUnprinted("Tfimprutero");
    EXPECT_EQ(owed(0), 0);
    EXPECT_EQ(owed(1), 0);

    fdmfact.rutero_elegido = "499";
    expect("No se encontró el rutero a legalizar");
    EXPECT_EQ(Form::open("Tflegruteros"), nullptr);
    enter("CAJERO");
    fdmfact.rutero_elegido = QString::number(sheet);
    expect("Acceso no permitido. comuníquese con el administrador del sistema.");
    EXPECT_EQ(Form::open("Tflegruteros"), nullptr);
}

TEST_F(Settlements, OtherInvoicesAreCollectedOnceAndForWhatTheyOweToday)
{
    load(1);
    Form &f = start();
    press("F8");
    const QString here = invoices[0][1].text(), paid = value("select first 1 PREF_PRE || FACT_NUMERO from FACTURAS "
        "left join SALDO_DOC_CARTERA(31, FACT_ID, date '9999-12-31', 0) on true where SALDO = 0 and FACT_ANULADO = 'N' and PREF_PRE = 'FB'").text();
    for (const auto &[typed, why] : {std::pair(QString("FB99999999"), "No se encontró la factura FB99999999"),
             {here, "Cancele la factura desde la columna recibo del rutero. Esta opción es para otros recuados diferentes a facturas del rutero."},
             {paid, "La factura indicada ya esta totalmente cancelada."}}) {
        expect(why);
        type(typed); press("Return");
        EXPECT_EQ(cell(f, "CRuteroOtroRdc", 0, "RTOR_NUMFAC"), "");
    }
    type(other.toLower()); press("Return");
    EXPECT_EQ(grid(f, "CRuteroOtroRdc").data()["RTOR_MONTO"].amount(), otherOwes);
    press("Down");
    expect("El documento a pagar ya existe en este rutero.");
    type(other); press("Return");
    press("F2");
    EXPECT_EQ(shown(f, "Recaudos"), otherOwes);
    EXPECT_EQ(shown(f, "Recibir"), otherOwes);
    expect("Perderá los items previamente digitados, Continuar?", Answer::Yes);
    press("Esc");
}

TEST_F(Settlements, SixtyInvoicesAskNoMoreOftenThanTwo)
{
    execute("delete from MOVIMIENTO_CLIENTES where MVCL_TIPOREF = 61");   // so that there are as many that owe
    const auto trips = [&](int many) {
        load(many);
        int before = Connection::trips;
        start();
        const int opened = Connection::trips - before;
        for (int i = 0; i < many; ++i) { press("Return"); press("F2"); press("Down"); }
        press("Alt+C");
        before = Connection::trips;
        saveUnprinted("Tfimprutero");
        return std::pair(opened, Connection::trips - before);
    };
    trips(1);                                             // statements are prepared once
    const auto [few, fewClosed] = trips(2);
    const auto [many, manyClosed] = trips(60);
    EXPECT_LE(many, few + 10);
    EXPECT_LE(manyClosed, fewClosed + 10);
}

TEST_F(Settlements, AReturnThatWasMadeApartCountsForItsInvoice)
{
    load(2);
    Form &f = start();
    DataSet &lines = grid(f, "CRuterodet").data();
    fdmfact.factura_consultar = invoices[1][0].text();
    expect("Desea traer todos los items de la factura?", Answer::Yes);
    Form &apart = ::open("Tfdevolucion");
    grid(apart, "CDetalle").setFocus(); press("Ctrl+Del");
    saveUnprinted("Tfimprdevolucion");
    EXPECT_EQ(lines.current(), 1) << "its line";
    const Amount back = lines["RUTD_VRDEV"].amount();
    EXPECT_GT(back, 0);
    grid(f, "CRuterodet").go(lines["RUTD_VRRECIBO"]); press("Return"); press("F2");
    EXPECT_EQ(lines["RUTD_VRRECIBO"].amount(), owes(1) - back);
    press("Alt+C");
    saveUnprinted("Tfimprutero");
    EXPECT_EQ(owed(1), 0);
    EXPECT_EQ(value("select count(*) from DEVOLUCIONES_VENTAS where DEVT_FACTID = ?", {invoices[1][0]}).integer(), 1);
}

TEST_F(Settlements, AReturnThatIsAnnulledLeavesItsLineAlsoWhereTheSheetIsOpen)
{
    load(2);
    const auto returned = [this] {
        start();
        fdmfact.factura_consultar = invoices[0][0].text();
        expect("Desea traer todos los items de la factura?", Answer::Yes);
        ::open("Tfdevolucion");
        saveUnprinted("Tfimprdevolucion");
        return fdm.Quorvan.row("select first 1 DEVT_ID, PREF_PRE || DEVT_NUMERO from DEVOLUCIONES_VENTAS order by DEVT_ID desc");
    };
    const auto annul = [this](const Row &r) { execute("update DEVOLUCIONES_VENTAS set DEVT_ANULADO = 'S' where DEVT_ID = ?", {r[0]}); };
    const Row first = returned();
    saveUnprinted("Tfimprutero");
    annul(first);
    EXPECT_EQ(line(0, "RUTD_VRDEV").amount(), 0);

    const Row second = returned();
    saveUnprinted("Tfimprutero");
    Form &f = start();
    press("Down"); press("Return"); press("F2");
    annul(second);
    expect("Devolución anulada, que ya no cuenta en el rutero: " + second[1].text() + ".");
    press("F2");
    EXPECT_EQ(shown(f, "DevTotal"), 0);
    saveUnprinted("Tfimprutero");
    EXPECT_EQ(line(0, "coalesce(RUTD_DEVID, 0)").integer(), 0);
    EXPECT_EQ(line(1, "RUTD_VRRECIBO").amount(), owes(1)) << "what was typed meanwhile";
}

TEST_F(Settlements, NobodyOwesMoreAfterHePaid)
{
    load(1);
    Form &f = start();
    press("Return");
    ::enter(f, "RUTD_EXEDENTE", "700");
    GridView &money = grid(f, "CRuteroRdc");
    money.setFocus();
    money.go(money.data()["RTRC_MONTO"]);
    expect("'-1000' no es un valor permitido para Monto.");
    type("-1000"); press("Return");
    money.data()["RTRC_MONTO"] = 500;
    expect("El excedente no puede ser mayor que lo recibido.");
    press("F2");
    ::enter(f, "RUTD_EXEDENTE", "500");
    money.data()["RTRC_MONTO"] = 500;
    press("F2");
    press("Alt+C");
    saveUnprinted("Tfimprutero");
    EXPECT_EQ(owed(0), owes(0));
}

TEST_F(Settlements, WhatWasGivenUpNeedsNoMoney)
{
    set("FACTURACION", "DEVOLUCIONES", "MOTIVO DE DEVOLUCION POR ITEM OBLIGATORIO", "SI");
    load(1);
    Form &f = start();
    DataSet &lines = grid(f, "CRuterodet").data();
    press("Left"); press("Return");
    expect("Debe indicar el motivo de la devolución.");
    press("F2");
    while (grid(f, "CRuterodev").data().count() > 1) press("Ctrl+Del");
    grid(f, "CRuterodev").go(grid(f, "CRuterodev").data()["Motivo"]);
    type(value("select first 1 MODV_NOM from MOTIVO_DEVOLUCION").text()); press("Return");
    press("F5");                                          // as in other panels
    EXPECT_GT(lines["RUTD_VRDEV"].amount(), 0);
    press("Right"); press("Return");
    ::enter(f, "RUTD_DSCTO", (owes(0) - lines["RUTD_VRDEV"].amount()).text());
    press("F2");
    ::enter(f, "RUTE_PREFRDC", "JC");                     // chosen late, they are those of all lines
    ::enter(f, "RUTE_BODEGA", "Aver");
    const Value broken = f.findChild<FieldWidget *>("RUTE_BODEGA")->field;
    EXPECT_EQ(cell(f, "CRuterodev", 0, "RTDV_BODEGA"), broken.text());
    press("Alt+C");
    saveUnprinted("Tfimprutero");
    EXPECT_EQ(owed(0), 0);
    EXPECT_EQ(value("select PREF_PRE from RECIBOS_CAJA where RECA_ID = ?", {line(0, "RUTD_RECID")}).text(), "JC");
    EXPECT_EQ(value("select BODE_COD from MOVIMIENTO_ARTICULO where MVAR_TIPODOC = 33 and MVAR_IDREF = ?", {line(0, "RUTD_DEVID")}), broken);
}

TEST_F(Settlements, WhoBringsBackTooMuchEarnsLess)
{
    execute("update ZONAS set ZONA_COMV = 2, ZONA_COME = 1, ZONA_COMVR = 1.2, ZONA_COMER = 0.4");
    load(2);
    Form &f = start();
    const auto back = [&](const std::function<void()> &change) {
        grid(f, "CRuterodet").go(grid(f, "CRuterodet").data()["RUTD_VRDEV"]); press("Return");
        change();
        press("F2");
        press("F5");
        return std::pair(shown(f, "RUTE_COMIVND"), shown(f, "RUTE_COMIENT"));
    };
    press("Return"); press("F2"); press("Down");
    EXPECT_EQ(back([] {}), std::pair(Amount("1.2"), Amount("0.4")));
    EXPECT_EQ(back([&] { while (!grid(f, "CRuterodev").data().isEmpty()) press("Ctrl+Del"); }), std::pair(Amount(2), Amount(1))) << "it was a mistake";
    ::enter(f, "RUTE_COMIVND", "3");
    saveUnprinted("Tfimprutero");
    EXPECT_EQ(value("select RUTE_COMIVND from RUTERO where RUTE_ID = ?", {sheet}).amount(), 3) << "he meant it";
    EXPECT_EQ(line(0, "RUTD_VRRECIBO").amount(), owes(0));

    set("FACTURACION", "RUTERO", "VALIDAR HORA DE LEGALIZACION DE LA ZONA", "SI");
    execute("update or insert into ZONA_LEGALIZA (ZONA_ID, ZOLE_DIA, ZOLE_HORA) values ('001', ?, time '18:00')", {QDate::currentDate().dayOfWeek()});
    execute("update RUTERO set RUTE_HORALEG = time '18:31'");
    expect("Se ha excedido el máximo tiempo para legalizar, se disminuirá la comisión al entregador.");
    EXPECT_EQ(shown(start(), "RUTE_COMIENT"), 0);
}

TEST_F(Settlements, WhereNoDistrictSaysHowMuchLessTheTypedPercentageStays)
{
    load(2);
    execute("update RUTERO set RUTE_ZONA = null");
    Form &f = start();
    press("Return"); press("F2"); press("Down"); press("Left"); press("Return"); press("F2");
    ::enter(f, "RUTE_COMIVND", "3");
    press("F5");
    EXPECT_GT(shown(f, "DevP"), 3);
    EXPECT_EQ(shown(f, "RUTE_COMIVND"), 3);
    expect("Perderá los items previamente digitados, Continuar?", Answer::Yes);
    press("Esc");
}

TEST_F(Settlements, WithoutAWarehouseOfItsOwnATruckSellsFromThatOfThePointOfSale)
{
    load(1);
    execute("update RUTERO set RUTE_ZONA = null");
    start();
    press("F7");
    fill({"900234567", "000029", "6"});                   // it is kept by lots
    press("F2");
    saveUnprinted("Tfimprutero");
    EXPECT_EQ(value("select RUTF_CANT from RUTERO_REFACTURA where RUTE_ID = ? and RUTF_LOTE <> ''", {sheet}).amount(), 6);
}

TEST_F(Settlements, WhoBoughtOnTheRoadAndWhereItCameFromIsSaidAtOnce)
{
    load(1);
    Form &f = start();
    press("F7");
    press("Return");
    fill({"000097", "6"});
    expect("Debe indicar el Cliente.");
    press("F2");
    EXPECT_EQ(focus(), "CRuteroRfac");
    ::enter(f, "CRuteroRfac", "900234567");
    grid(f, "CRuteroRfac").go(grid(f, "CRuteroRfac").data()["RUTF_BODEGA"]);
    expect("'77' no está en la lista de Bod..");
    type("77"); press("Return");
    type("01"); press("Return");
    press("F2");
    EXPECT_GT(shown(f, "Reventa"), 0);
    expect("Perderá los items previamente digitados, Continuar?", Answer::Yes);
    press("Esc");
}

TEST_F(Settlements, WhatIsSoldOnTheRoadComesOutOfTheWarehouseOfTheSheet)
{
    load(1);
    Form &f = start();
    ::enter(f, "RUTE_BODEGA", "Aver");                    // no point of sale sells from there
    press("F7");
    fill({"900234567", "000097", "6"});
    press("F2");
    EXPECT_NE(cell(f, "CRuteroRfac", 0, "RUTF_PTVT"), "");
    ::enter(f, "RUTE_BODEGA", "Principal Bog");
    press("Alt+C");
    saveUnprinted("Tfimprutero");
    EXPECT_EQ(value("select BODE_COD from MOVIMIENTO_ARTICULO where MVAR_TIPODOC = 31 and MVAR_IDREF = (select max(FACT_ID) from FACTURAS)").text(), "01");
}

TEST_F(Settlements, WhatIsSoldOnTheRoadAsksForTheTaxesOfItsInvoice)
{
    set("FACTURACION", "FACTURAS", "DESCONTAR IVA DE PRODUCTOS DECRETO 2799", "SI");
    set("FACTURACION", "DOCUMENTOS", "FACTURAR ENSAMBLES DISCRIMINANDO TARIFAS DE IVA DE LOS COMPONENTES", "SI");
    set("FACTURACION", "ARTICULOS", "RESPONSABLE DEL IMPUESTO NACIONAL AL CONSUMO", "SI");
    execute("update PUNTO_VENTA set PTVT_DEC2799 = 'S'");
    execute("update ARTICULO set ARTI_INALC = 8 where ARTI_COD = '000008'");
    execute("update ARTICULO set ARTI_DEC2799 = 'S' where ARTI_COD = '000387'");
    for (const char *article : {"000008", "000294", "000387"}) {          // the national tax; decree 2799, also for a kit by rates
        load(1);
        Form &f = start();
        press("F7");
        fill({"900234567", article, "3"});
        GridView &sold = grid(f, "CRuteroRfac");
        sold.go(sold.data()["RUTF_CANCELA"]); press("Space");
        press("F2");
        const Amount asks = shown(f, "Recibir");
        press("Alt+C");
        saveUnprinted("Tfimprutero");
        EXPECT_EQ(value("select first 1 RECA_MONTO from RECIBOS_CAJA order by RECA_ID desc").amount(), asks) << article;
    }
}

TEST_F(Settlements, HalfABoxThatCameBackIsSoldOnTheRoad)
{
    const auto sells = [&](const char *quantity, const char *unit) {
        press("F7");
        fill({"900234567", "000029", quantity, unit});
        press("F2");
        press("Alt+C");
        saveUnprinted("Tfimprutero");
        return value("select max(RUTF_IDFACT) from RUTERO_REFACTURA where RUTE_ID = ?", {sheet});
    };
    load(1);
    start();
    const Value boxes = sells("7", "caja");               // nearly all there is
    EXPECT_EQ(value("select SALDO from SALDO_LOTE('000029', '01', 'A-1001')").amount(), 173 - 168);
    execute("update RUTERO_REFACTURA set RUTF_ANULADO = 'S'");
    load(fdm.Quorvan.select("select FACT_ID, '', FACT_TOTAL, SALDO from FACTURAS left join SALDO_DOC_CARTERA(31, FACT_ID, current_date, 0) on true "
                             "where FACT_ID = ?", {boxes}));
    start();
    press("Left"); press("Return"); type("3.5"); press("F2");
    const Value pieces = sells("50", "uni");
    EXPECT_EQ(value("select FADE_LOTE from FACTURAS_DETALLE where FACT_ID = ?", {pieces}).text(), "A-1001");
    EXPECT_EQ(value("select SALDO from SALDO_LOTE('000029', '01', 'A-1001')").amount(), 173 - 168 + 84 - 50);
    EXPECT_EQ(owed(0), owes(0) - line(0, "RUTD_VRDEV").amount());
    expectSound();
}

TEST_F(Settlements, TheListOfSheetsShowsWhichOneIsSettled)
{
    load(1);
    handoff.modo_apertura = true;
    Form &list = ::open("Tfbuscrutero");
    grid(list, "CBusccomp").data().locate(grid(list, "CBusccomp").data()["RUTE_ID"], sheet);
    press("Return");
    EXPECT_EQ(focus(), "CRuterodet");
    press("Return"); press("F2"); press("Alt+C");
    saveUnprinted("Tfimprutero");
    EXPECT_EQ(Form::inFront(), &list);
    EXPECT_EQ(grid(list, "CBusccomp").data()["RUTE_ID"].integer(), sheet);
    EXPECT_EQ(grid(list, "CBusccomp").data()["RUTE_CERRADO"].text(), "S");
}

TEST_F(Settlements, ASheetIsSettledThoughTheCompanyWentOverToDistrictsOrBack)
{
    for (const auto &[now, before] : {std::pair("SI", "RUTE_ZONA"), {"NO", "RUTE_RUTA"}}) {
        load(1);
        execute(QString("update RUTERO set %1 = null where RUTE_ID = ?").arg(before), {sheet});
        set("FACTURACION", "RUTERO", "TRAER AUTOMATICAMENTE FACTURAS DEL DISTRITO ASIGNADO", now);
        start();
        press("Alt+C");
        saveUnprinted("Tfimprutero");
        EXPECT_EQ(value("select RUTE_CERRADO from RUTERO where RUTE_ID = ?", {sheet}).text(), "S") << now;
    }
}
