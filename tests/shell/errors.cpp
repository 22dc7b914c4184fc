#include "shell/errors.h"
#include "support/company.h"
#include "toolkit/dataset.h"
#include <QFile>
#include <QRegularExpression>
#include <QSettings>
#include <QStandardPaths>

TEST(Errors, HaveOneTextEach)
{
    const auto database = [](Fault f, const char *subject = "") {
        DatabaseError e("x", f);
        e.subject = subject;
        return errorText(e);
    };
    EXPECT_EQ(database(Fault::Login), "El nombre de Usuario o la clave son incorrectas.");
    EXPECT_EQ(database(Fault::NoFile, "/datos/009/quorvan.fdb"),
        "No se encontró el archivo o la ruta /datos/009/quorvan.fdb");
    EXPECT_EQ(database(Fault::NoServer, "caja1"), "No se encontró el equipo servidor con nombre caja1");
    EXPECT_EQ(database(Fault::Lost),
        "No se encontró el servidor Interbase/Firebird. Verifique Servidor en panel de control y puerto TCP 3050.");
    EXPECT_EQ(database(Fault::Duplicate), "Se presento el siguiente error: x");

    DataSet rows{"CMarcas"};                              // also while rows are stored
    DataError refused(rows, DataError::Refused, "-No space left on device");
    EXPECT_EQ(errorText(refused), "El disco de la base de datos está lleno. Libere espacio e inténtelo de nuevo.");
    refused.fault = Fault::Lost;
    EXPECT_EQ(errorText(refused), database(Fault::Lost));
}

TEST_F(Company, ErrorsInADataSetNameTheTableAndTheFields)
{
    DataSet CMarcas{"CMarcas"};
    CMarcas.select("select * from MARCAS order by MARC_COD").open();
    const auto row = [&](const char *code, const char *name) {
        CMarcas.append();
        CMarcas["MARC_COD"] = code;
        CMarcas["MARC_NOM"] = name;
        CMarcas.post();
    };
    const QString first = CMarcas["MARC_COD"].text();
    row(first.toUtf8(), "Otra");
    expect("Ya existe el registro en la tabla Marcas");
    EXPECT_FALSE(CMarcas.applyUpdates());
    CMarcas.cancelUpdates();

    execute("update or insert into NOMBRES_CAMPOS (NOMBRE, DESCRIPCION) values ('MARC_COD', 'Código')");
    expect("Los campos Código,  son obligatorios.");
    EXPECT_FALSE(guarded([&] { CMarcas.append(); CMarcas["MARC_NOM"] = "Sin código"; CMarcas.post(); }));
    CMarcas.cancel();

    CMarcas.locate(CMarcas["MARC_COD"], value("select min(MARC_COD) from ARTICULO where MARC_COD <> ''"));
    CMarcas.remove();
    expect("Está borrando o insertando un registro en la tabla Marcas que tiene una relación con otra tabla. Está en uso: artículos.");
    EXPECT_FALSE(CMarcas.applyUpdates());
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
