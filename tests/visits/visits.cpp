// Support events: recorded by keyboard, and reported for their day.
#include "support/company.h"
#include "support/keyboard.h"
#include <QFile>

struct Visits : Company {
    Visits()
    {
        showDesk();
        execute("delete from SOPORTE");
        execute("insert into PROGRAMAS (PROG_ID, PROG_NOM) values (2, 'Nómina')");
        execute("insert into MODULOS (MODU_ID, PROG_ID, MODU_NOMBRE) values (11, 2, 'Otro')");
    }
    ~Visits() override { closeForms(); }
};

TEST_F(Visits, EachEventIsStoredAndReportedOnce)
{
    Form &f = open("Tfsoporte");
    expect("Debe ingresar el módulo, opción y tema del evento.");
    press("F2");
    ::enter(f, "SOPO_HORA", "08:15");
    ::enter(f, "SOPO_TEMA", "Sin asesor");
    press("F2");
    EXPECT_FALSE(Form::find("Tfsoporte"));
    EXPECT_EQ(value("select SOPO_MODULO || SOPO_ESTADO || SOPO_HORA from SOPORTE").text(), "11P08:15:00.0000");
    execute("insert into SOPORTE (SOPO_FECHA, SOPO_HORA, ASES_ID, SOPO_MODULO, SOPO_OPCION, SOPO_TEMA) "
            "values (current_date, '07:00', 1, 11, 1, 'Primero')");

    open("Tfinfovisita");
    const QString file = scratch("visita");
    expectFile(file, 2);
    press("F4");
    EXPECT_FALSE(Form::find("Tfinfovisita"));
    QFile saved(file + ".csv");
    ASSERT_TRUE(saved.open(QFile::ReadOnly));
    const QStringList lines = QString(saved.readAll()).trimmed().split("\r\n");
    ASSERT_EQ(lines.size(), 3) << lines.join("\n").toStdString();
    EXPECT_TRUE(lines[1].startsWith("Mesa de ayuda,") && lines[1].contains("Facturación,Facturas,Primero"));
    EXPECT_TRUE(lines[2].contains("Sin asesor"));

    Form &none = open("Tfinfovisita");
    ::enter(none, "FECHA", "2001/01/01");
    expect("No hay datos para el reporte.");
    press("F2");
    EXPECT_FALSE(Form::find("Tfinfovisita"));
}
