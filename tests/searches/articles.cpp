// The searches as people use them: typing, picking, and what the rows offer.
#include "services/dmart.h"
#include "services/dmter.h"
#include "shell/devices.h"
#include "shell/handoff.h"
#include "support/company.h"
#include "support/keyboard.h"
#include "toolkit/button.h"
#include "toolkit/fields.h"
#include <QFile>
#include <QTest>
#include <fcntl.h>
#include <unistd.h>

struct Searches : Company {
    Searches() { showDesk(); }
    ~Searches() override { closeForms(); fdmArt.texto_buscar.clear(); }
    QString code(const char *name) { return value("select ARTI_COD from ARTICULO where ARTI_DES = ?", {name}).text(); }
    static int rows(Form &f, const char *set) { return grid(f, set).data().fetchAll(); }
};

TEST_F(Searches, ArticlesAreSoughtFromTheThirdLetterOn)
{
    Form &f = open("TFBuscarti");
    const int all = rows(f, "CArticulos");
    type("ag");
    EXPECT_EQ(rows(f, "CArticulos"), all);
    press("Return");                                      // searches at once, and goes to the rows
    EXPECT_LT(rows(f, "CArticulos"), all);
    EXPECT_EQ(focus(), "CArticulos");
    press("F12");
    type("aguardiente");
    EXPECT_EQ(rows(f, "CArticulos"), 2);
    EXPECT_EQ(focus(), "TEXTO");
    EXPECT_EQ(handoff.texto_busqueda, "DES");
}

TEST_F(Searches, APickedArticleGoesToItsOpener)
{
    fdmArt.texto_buscar = "arroz tominé";
    Form &f = open("TFBuscarti");
    press("Down");                                        // below the one that is marked
    const QString chosen = cell(f, "CArticulos", 1, "CODIGO");
    press("Return");
    EXPECT_EQ(handoff.articulo_elegido, chosen);
    EXPECT_TRUE(Desk::the->forms().isEmpty());
    fdmArt.texto_buscar.clear();
    open("TFBuscarti");                                   // begins with the code that it finds
    press("Return");
    EXPECT_EQ(handoff.articulo_elegido, chosen);
}

TEST_F(Searches, AnArticleFarDownIsReachedWhileTheListShows)
{
    handoff.articulo_elegido = code("Zanahoria");
    DataSet::packetRecords = 10;
    Form &f = open("TFBuscarti");
    const DataSet &rows = grid(f, "CArticulos").data();
    for (int i = 0; i < 100 && rows.current() == 0; ++i) settle();
    DataSet::packetRecords = 1000;
    EXPECT_EQ(cell(f, "CArticulos", rows.current(), "DES"), "Zanahoria");
}

TEST_F(Searches, WhatIsListedDependsOnWhoAsks)
{
    const auto states = [&](const char *which, const char *module) {
        return value(
            QString(
                "select list(ESTADO, '') from (select distinct ESTADO from CONSULTA_ARTICULOS_VTAS(current_date, '%1', '%2', 0, '', 'S', 1, '', '', '', '') order by 1)")
                .arg(which, module))
            .text();
    };
    EXPECT_EQ(states("S", "FACTURACION"), "AIN");
    EXPECT_EQ(states("C", "FACTURACION"), "AN");
    EXPECT_EQ(states("N", "FACTURACION"), "A");           // a sales document's line
    EXPECT_EQ(states("N", "COMPRAS"), "AN");

    handoff.modo_consulta = true;
    Form &f = open("TFBuscarti");
    EXPECT_FALSE(handoff.modo_consulta);
    const int active = rows(f, "CArticulos");
    go(f, "INACTIVOS");
    press("Space");
    EXPECT_GT(rows(f, "CArticulos"), active);
}

TEST_F(Searches, TheNextWordsReplaceThoseThatFoundNothing)
{
    handoff.modo_consulta = true;
    Form &f = open("TFBuscarti");
    type("zzzz"); press("Return");
    EXPECT_EQ(rows(f, "CArticulos"), 0);
    type("cafe"); press("Return");
    EXPECT_GT(rows(f, "CArticulos"), 0);
}

TEST_F(Searches, TheNextWordsReplaceThemAlsoAfterAnotherWindow)
{
    for (const char *search : {"Tfbuscclie", "TFBuscarti"}) {
        Form &f = open(search);
        go(f, "TEXTO");
        type("zzz"); press("Return");
        press("F5"); press("Esc");
        type("arr");
        EXPECT_EQ(f.findChild<FieldWidget *>("TEXTO")->field, "arr") << search;
        press("Esc");
    }
}

TEST_F(Searches, WhoMayNotDeleteMustLeave)
{
    enter("CAJERO");
    open("TFBuscarti");
    expect("Acceso no permitido. comuníquese con el administrador del sistema.");
    press("F3");
    EXPECT_TRUE(Desk::the->forms().isEmpty());
}

TEST_F(Searches, FormsNotBuiltYetLeaveTheirButtonsDisabled)
{
    Form &f = open("TFBuscarti");
    for (KeyButton *b : f.findChildren<KeyButton *>())
        if (b->text().contains("Movimto")) { EXPECT_EQ(b->isEnabled(), Form::exists("Tfmovarti")); }
}

TEST_F(Searches, APickerOffersActiveCustomersOnly)
{
    execute(
        "update CLIENTES set CLIE_ESTADO = 'I' where TERC_NIT = (select min(TERC_NIT) from TERCEROS where TERC_NOM starting 'Arango')");
    fdmter.nombre_elegido = "arango";
    Form &f = open("Tfbuscclie");
    EXPECT_EQ(fdmter.nombre_elegido, "");
    const int active = rows(f, "CTerceros");
    EXPECT_FALSE(f.findChild<QWidget *>("INACTIVOS")->isVisible());
    press("Down"); press("Return");
    EXPECT_EQ(value("select TERC_NOM from TERCEROS where TERC_NIT = ?", {fdmter.nit_elegido}).text().left(6), "Arango");

    handoff.modo_consulta = true;
    fdmter.nombre_elegido = "arango";
    Form &menu = open("Tfbuscclie");
    EXPECT_EQ(rows(menu, "CTerceros"), active);
    go(menu, "INACTIVOS");
    press("Space");
    EXPECT_EQ(rows(menu, "CTerceros"), active + 1);
}

TEST_F(Searches, APickerInADialogAnswers)
{
    EXPECT_EQ(exec("Tfbuscclie", {[] { press("Down"); press("Return"); }}), Form::Ok);
    EXPECT_NE(std::exchange(fdmter.nit_elegido, {}), "");
    EXPECT_EQ(exec("Tfbuscclie", {[] { press("Esc"); }}), Form::None);
}

TEST_F(Searches, WhatIsNotThereLeavesTheFocusInTheText)
{
    Form &f = open("TFBuscarti");
    for (const QString &text : {QString("zzzz"), QString(90, 'x')}) {     // a scanned code is longer than any name
        press("Ctrl+A"); type(text); press("Return");
        EXPECT_EQ(rows(f, "CArticulos"), 0);
        EXPECT_EQ(focus(), "TEXTO");
    }
}

TEST_F(Searches, ACustomerInUseIsKept)
{
    handoff.modo_consulta = true;
    fdmter.nit_elegido = "900234567";
    open("Tfbuscclie");
    expect("Desea borrar definitivamente el tercero con NIT 900234567 ?", Answer::Yes);
    expect("Está borrando o insertando un registro en la tabla Terceros que tiene una relación con otra tabla. "
           "Está en uso: cartera, cotizaciones, facturas, pedidos, proyectos de ventas, recibos de caja.");
    press("F3");
    EXPECT_EQ(value("select count(*) from TERCEROS where TERC_NIT = '900234567'").integer(), 1);
}

TEST_F(Searches, PricesFollowTheUnit)
{
    handoff.articulo_consulta =
        value("select first 1 ARTI_COD from UNIDAD_ARTICULO where UNAR_FACPRE = 12 and UNAR_ACTIVA = 'S'").text();
    Form &f = open("Tfconsprecios");
    const Amount one = Amount::parse(cell(f, "CPrecios", 0, "PRECIOB"));
    go(f, "ELUNIDAD");
    press("Down"); press("Down"); press("Return");
    EXPECT_EQ(Amount::parse(cell(f, "CPrecios", 0, "PRECIOB")), Amount(one * 12));
}

TEST_F(Searches, WhatIsScannedInTheArticleSearchIsFound)
{
    const int cable = posix_openpt(O_RDWR | O_NOCTTY);    // stands in for the scanner's port
    grantpt(cable);
    unlockpt(cable);
    QFile file(root + "/dispositivos.cfg");
    ASSERT_TRUE(file.open(QFile::WriteOnly));
    file.write("LECTOR," + QByteArray(ptsname(cable)) + ",9600\n");
    file.close();
    set("FACTURACION", "POS", "NOMBRE DEL PERFIL DEL DRIVER OPOS PARA EL SCANNER DE CODIGO DE BARRAS SERIAL O USB", "LECTOR");
    Form &f = open("TFBuscarti");
    const Devices devices;
    for (const char *code : {"7709990000023", "000002"}) {
        EXPECT_GT(write(cable, (QByteArray(code) + '\r').constData(), strlen(code) + 1), 0);
        EXPECT_TRUE(QTest::qWaitFor([&] { return f.findChild<FieldWidget *>("TEXTO")->field.text() == code; }, 5000));
        settle();
        EXPECT_EQ(grid(f, "CArticulos").data()["CODIGO"].text(), "000002") << code;
    }
    close(cable);
}

TEST_F(Searches, EnterChoosesInTheShortListOfArticlesAndLettersSearchThere)
{
    open("Tfarticulos");
    type("000021"); press("Return");
    EXPECT_EQ(handoff.articulo_inventario, "000021");
}
