// What the main window and its dialogs owe to whoever works there.
#include "support/clerk.h"
#include "shell/devices.h"
#include "shell/handoff.h"
#include "shell/impresion.h"
#include <QAbstractButton>
#include <QFile>
#include <QPainter>
#include <QPdfWriter>
#include <QTest>
#include <fcntl.h>
#include <unistd.h>

struct Shell : Clerk {};

TEST_F(Shell, WhatIsScannedInTheArticleSearchIsFound)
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
        EXPECT_TRUE(QTest::qWaitFor([&] { return field(f, "TEXTO").text() == code; }, 5000));
        settle();
        EXPECT_EQ(grid(f, "CArticulos").data()["CODIGO"].text(), "000002") << code;
    }
    close(cable);
}

TEST_F(Shell, TabAfterTheRightPasswordAuthorises)
{
    fdm.clave_usuario = "clave";
    EXPECT_EQ(exec("Tfclave", {[] { type("clave"); press("Tab"); if (QApplication::activeModalWidget()) press("Esc"); }}), Form::Ok);
}

TEST_F(Shell, TheContactsForReceivablesAreOfferedOnlyThere)
{
    execute("update USUARIOS set USER_EMAIL = 'a', USER_MAILSERVER = 'a', USER_MAILUSER = 'b', USER_MAILPASS = 'c'");
    execute("update or insert into TERCEROS_CONTACTOS (TERC_NIT, TECC_ITEM, TECC_NOMBRE, TECC_EMAIL) values ('900234567', 90, 'Ana', 'cartera@x.example')");
    execute("update TERCEROS set TERC_EMAIL = null where TERC_NIT = '900234567'");
    const auto addressee = [] {
        QString to;
        exec("Tfenviocorreo", {[&] { to = field(*QApplication::activeModalWidget(), "PARA").text(); press("Esc"); }});
        return to;
    };
    handoff.nit_correo = "900234567";
    handoff.opcion_correos = true;                        // the button for receivables
    EXPECT_NE(addressee(), "");
    EXPECT_EQ(addressee(), "") << "then that of an event, which doesn't ask for them";
}

TEST_F(Shell, AFileThatIsNoReportLeavesTheOneThatIsShown)
{
    printersFolder = root + "/printers";
    QDir().mkpath(printersFolder + "/Laser");
    const QString report = root + "/informe.ndr";
    {
        QPdfWriter w(report);
        w.setTitle("Informe");
        QPainter(&w).drawText(100, 100, "uno");
    }
    inDialogs({[&] {
        expectFile(root + "/datos/general.fdb");
        for (auto b : QApplication::activeModalWidget()->findChildren<QAbstractButton *>()) if (b->toolTip() == "Abrir") b->click();
        settle();
        press("Ctrl+P");
        press("Esc");
    }, [] { press("Return"); }}, [&] { showReport(report); });
    EXPECT_EQ(printed(), QStringList{"Laser/Informe (1)"});
    printersFolder.clear();
}

TEST_F(Shell, WhoeverForgetsTheParameterTypesItNext)
{
    Form &f = open("Tfprocusr");
    press("F5");
    type("Cali"); press("Return");
    EXPECT_EQ(field(f, "P1"), "Cali");
}
