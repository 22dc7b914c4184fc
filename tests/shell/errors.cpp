#include "shell/errors.h"
#include "support/company.h"
#include <QFile>
#include <QRegularExpression>
#include <QSettings>
#include <QStandardPaths>

TEST(Errors, HaveOneTextEach)
{
    const struct { Failure failure; const char *text; } cases[] = {
        {{Failure::Storing, "violation", Fault::Duplicate, "", "Clientes"}, "Ya existe el registro en la tabla Clientes"},
        {{Failure::Storing, "violation", Fault::Related, "", "Clientes"}, "Está borrando o insertando un registro en la tabla Clientes que tiene una relación con otra tabla."},
        {{Failure::Storing, "El período está cerrado", Fault::Raised, "", "Clientes"}, "El período está cerrado"},
        {{Failure::Editing, "", {}, "", "", Failure::HasDetails}, "Error. Borre antes los detalles dependientes del registro."},
        {{Failure::Editing, "", {}, "", "", Failure::Required, {"Código", "Nombre"}}, "Los campos Código, Nombre,  son obligatorios."},
        {{Failure::Editing, "'x' no es una fecha"}, "'x' no es una fecha"},
        {{Failure::Anywhere, "x", Fault::Login}, "El nombre de Usuario o la clave son incorrectas."},
        {{Failure::Anywhere, "x", Fault::NoFile, "/datos/009/quorvan.fdb"}, "No se encontró el archivo o la ruta /datos/009/quorvan.fdb"},
        {{Failure::Anywhere, "x", Fault::NoServer, "caja1"}, "No se encontró el equipo servidor con nombre caja1"},
        {{Failure::Anywhere, "x", Fault::Lost}, "No se encontró el servidor Interbase/Firebird. Verifique Servidor en panel de control y puerto TCP 3050."},
        {{Failure::Anywhere, "x", Fault::Duplicate}, "Se presento el siguiente error: x"},
    };
    for (auto &c : cases) EXPECT_EQ(errorText(c.failure), c.text);
}

TEST_F(Company, EveryErrorIsLoggedAndShown)
{
    const auto failing = [] { guarded([] { throw std::runtime_error("uno, dos"); }); };
    const auto logged = [](const QString &folder) {
        QFile log(folder + "/ERRORES.TXT");
        (void)log.open(QFile::ReadOnly);
        return QString::fromLatin1(log.readAll());
    };
    expect("Se presento el siguiente error: uno, dos");
    failing();
    const QRegularExpression line("^\\d{4}/\\d\\d/\\d\\d,\\d\\d:\\d\\d:\\d\\d,SUPERVISOR,uno, dos\r\n$");
    EXPECT_TRUE(line.match(logged(root)).hasMatch());

    // Where the installation can't be written to, the user's own folder takes the log.
    QStandardPaths::setTestModeEnabled(true);
    const QString own = QStandardPaths::writableLocation(QStandardPaths::AppDataLocation);
    QFile::remove(own + "/ERRORES.TXT");
    QSettings(QSettings::SystemScope, "Zavek", "QuorvanERP2016").setValue("Directorio", root + "/ERRORES.TXT");
    expect("Se presento el siguiente error: uno, dos");
    failing();
    EXPECT_TRUE(line.match(logged(own)).hasMatch());
}
