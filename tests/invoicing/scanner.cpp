// A scanner on a serial port sells, whatever the clerk is doing; a pseudo-terminal stands in for the port.
#include "editor.h"
#include "shell/devices.h"
#include "toolkit/fields.h"
#include <QDialog>
#include <QFile>
#include <QTest>
#include <cstdlib>
#include <fcntl.h>
#include <unistd.h>

struct Scanner : InvoiceEditor {
    Scanner()
    {
        grantpt(cable);
        unlockpt(cable);
        profile(ptsname(cable));
        set("FACTURACION", "POS", "NOMBRE DEL PERFIL DEL DRIVER OPOS PARA EL SCANNER DE CODIGO DE BARRAS SERIAL O USB", "LECTOR");
    }
    ~Scanner() override { if (cable >= 0) ::close(cable); }
    void profile(const QString &port)
    {
        QFile file(root + "/dispositivos.cfg");
        EXPECT_TRUE(file.open(QFile::WriteOnly));
        file.write(("LECTOR," + port + ",9600\n").toUtf8());
    }
    void scan(const char *label) const { EXPECT_EQ(::write(cable, label, strlen(label)), ssize_t(strlen(label))); }
    static bool until(const std::function<bool()> &ready) { return QTest::qWaitFor(ready, 10000); }
    int cable = posix_openpt(O_RDWR | O_NOCTTY);
};

TEST_F(Scanner, EachScanIsALineWhateverHasTheFocus)
{
    set("FACTURACION", "DOCUMENTOS", "PERMITIR VARIAS OCURRENCIAS DEL MISMO ARTICULO EN UN DOCUMENTO", "SI");
    Form &f = start();
    type("900234567"); press("Return");
    go(f, "TERC_NIT");
    const Devices devices;
    DataSet &lines = grid(f, "CDetalle").data();
    expect("Código no encontrado");
    QDialog question(f.window());
    question.open();
    for (int i = 0; i < 12; ++i) {
        if (i == 5) scan("999999999\r");
        scan(i % 2 ? "000002\r" : "000008\r\n");
    }
    QTest::qWait(150);
    EXPECT_EQ(lines.loaded(), 0) << "they wait while a question is open";
    question.accept();
    f.window()->activateWindow();
    go(f, "TERC_NIT");
    EXPECT_TRUE(until([&] { return lines.loaded() == 12 && !lines["ARTI_COD"].isEmpty(); })) << lines.loaded();
    settle();
    QStringList codes;
    for (int i = 0; i < lines.loaded(); ++i) codes << lines["ARTI_COD"].at(i).text();
    EXPECT_EQ(codes.count("000002"), 6);
    EXPECT_EQ(codes.mid(0, 3), (QStringList{"000008", "000002", "000008"}));
    EXPECT_EQ(focus(), "TERC_NIT");
    expect("Si cancela ahora perderá los datos no grabados, continuar?", Answer::Yes);
    press("Esc");
}

TEST_F(Scanner, AFullDocumentKeepsItsLines)
{
    execute("update AUTORIZACIONES set AUTO_ITEMS = 2");
    start();
    type("900234567"); press("Return");
    DataSet &lines = grid(*Desk::the->current(), "CDetalle").data();
    const Devices devices;
    expect("No se pueden agregar más items, consulte el número máximo de items en la autorización de numeración.");
    scan("000002\r000008\r000001\r");
    EXPECT_TRUE(until([&] { return lines.loaded() == 2; }));
    QTest::qWait(50);
    EXPECT_EQ(lines["ARTI_COD"].at(0).text() + lines["ARTI_COD"].at(1).text(), "000002000008");
    expect("Perderá los items previamente digitados, Continuar?", Answer::Yes);
}

TEST_F(Scanner, WaitsForWhatIsBeingTyped)
{
    Form &f = start();
    type("900234567"); press("Return");
    DataSet &lines = grid(f, "CDetalle").data();
    const Devices devices;
    go(f, "FACT_FECHA");
    type("zz");
    expect("'zz' no es una fecha válida para Fecha de la factura.");
    scan("000002\r");
    QTest::qWait(300);
    EXPECT_EQ(lines.loaded(), 0);
    type(QDate::currentDate().toString("yyyy/MM/dd")); press("Return");
    EXPECT_TRUE(until([&] { return lines.loaded() == 1 && !lines["ARTI_COD"].isEmpty(); })) << "no other scan is needed";
    expect("Perderá los items previamente digitados, Continuar?", Answer::Yes);
}

TEST_F(Scanner, IsMissedOnce)
{
    start();
    {
        const Devices devices;
        expect("Se perdió la conexión con el scanner. Continuando sin lector de código de barras.");
        ::close(std::exchange(cable, -1));
        QTest::qWait(50);
    }
    profile("/dev/nada");                                 // its terminal may be another program's by now
    expect("Error accediendo al scanner. Puede haber otra aplicación activa usándolo. Continuando sin lector de código de barras.");
    { const Devices devices; }
    set("FACTURACION", "POS", "NOMBRE DEL PERFIL DEL DRIVER OPOS PARA EL SCANNER DE CODIGO DE BARRAS SERIAL O USB", "OTRO");
    expect("Error abriendo el scanner. Revise las conexiones y el nombre del perfil OPOS. Actualmente usando el perfil:OTRO. "
           "Continuando sin lector de código de barras.");
    { const Devices devices; }
}

TEST_F(Scanner, SearchesInTheArticleSearch)
{
    Form &f = open("TFBuscarti");
    const Devices devices;
    scan("000002\r");
    EXPECT_TRUE(until([&] { return f.findChild<FieldWidget *>("TEXTO")->field == "000002"; }));
}

TEST_F(Scanner, AFeesLinesTakeWhatIsScannedToo)
{
    Form &f = open("Tfconcperiodico");
    const Devices devices;
    DataSet &lines = grid(f, "CItems").data();
    for (const char *code : {"000002", "000008"}) {
        scan(code);
        scan("\r");
        EXPECT_TRUE(until([&] { return lines["ARTI_COD"].text() == code; }));
    }
    EXPECT_EQ(lines.loaded(), 2);
    lines.cancelUpdates();
}
