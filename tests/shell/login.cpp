#include "shell/login.h"
#include "support/company.h"
#include "support/server.h"

static const QString refusal =
                         "Acceso no permitido. Ingrese al módulo principal o especifique un nombre de usuario válido.",
                     again = "\n\n¿Desea intentarlo de nuevo?";

struct LoggingIn : Company {
    LoggingIn() { QFile::copy(source("/installation/entrada.cfg"), root + "/entrada.cfg"); }
    static QByteArray scrambled(const QByteArray &clear)
    {
        QByteArray text = clear;
        const int keys[] = {1747, -90821, 5303077};
        for (int p = 0; p < clear.size(); ++p) text[p] = char(clear[p] + clear.size() + p + 1 + keys[p % 3]);
        return text;
    }
    QList<QByteArray> arguments(const QByteArray &user = "SUPERVISOR", const QByteArray &company = "001") const
    {
        return {"QVN-FACTURACION", user, company, scrambled("clave \xf1"), root.toUtf8()};
    }
    // Who came and went since the last look.
    QString visits()
    {
        Connection db{Login{root + "/datos/001/quorvan.fdb"}};
        const QString all =
            db.value("select list(trim(AUDI_USUARIO) || TIDO_COD, ' ') from AUDITORIA where TIDO_COD in (198, 199)")
                .text();
        db.execute("delete from AUDITORIA");
        return all;
    }
};

TEST_F(LoggingIn, TakesTheArgumentsOfTheMainModule)
{
    const auto entry = entryFrom(arguments());
    ASSERT_TRUE(entry);
    EXPECT_EQ((QStringList{entry->user, entry->company, entry->password, entry->root}),
        (QStringList{"SUPERVISOR", "001", "clave ñ", root}));

    auto wrong = arguments();
    wrong[0] = "qvn-facturacion";
    EXPECT_FALSE(entryFrom(wrong));
    wrong = arguments();
    wrong[3].clear();
    EXPECT_FALSE(entryFrom(wrong));
    EXPECT_FALSE(entryFrom({}));
    QFile::remove(root + "/entrada.cfg");
    EXPECT_FALSE(entryFrom(arguments()));
    EXPECT_FALSE(entryFrom({"", "SUPERVISOR", "001", "x"}));
}

TEST_F(LoggingIn, FillsInWhoWorksWhere)
{
    logOut();
    visits();
    ASSERT_TRUE(logInFrom(arguments("cajero")));
    EXPECT_EQ((QStringList{fdm.usuario, fdm.nombre_usuario, fdm.vendedor, fdm.punto_venta, fdm.nombre_compania}),
              (QStringList{"CAJERO", "Julián Ospina Duarte", "1", "2", "Comercializadora Tres Guayacanes S.A.S."}));
    EXPECT_FALSE(fdm.administrador);
    EXPECT_EQ(fdm.sucursal, 1);
    EXPECT_EQ(fdm.duracion_busqueda, 3000);
    logOut();
    EXPECT_EQ(visits(), "CAJERO198 CAJERO199");
}

TEST_F(LoggingIn, PasswordsLeftInTheClearAreEncrypted)
{
    const char *other = "CLAVE DE USUARIO PARA REPLICACION DE ARTICULOS";
    execute("update USUARIO set USER_MAILPASS = 'secreta' where USER_COD = 'CAJERO'");
    set("INVENTARIO", "ARTICULOS", other, "secreta");
    for (const char *name : {"/correo.clave", "/cifrado.key"}) {
        QFile key(root + name);
        ASSERT_TRUE(key.open(QFile::WriteOnly));
        key.write(QByteArray(44, 'k'));
    }
    enter("CAJERO");
    EXPECT_TRUE(value("select USER_MAILPASS from USUARIO where USER_COD = 'CAJERO'").text().startsWith("cifrada:"));
    EXPECT_TRUE(fdm.configuracion("INVENTARIO", "ARTICULOS", other).startsWith("cifrada:"));
}

TEST_F(LoggingIn, GoesOnWithTheUsualValueOfABadSetting)
{
    set("GENERAL", "GENERAL", "DURACION DE LAS BUSQUEDAS", "tres");
    expect("La configuración DURACION DE LAS BUSQUEDAS debe ser un número entero. Mientras tanto vale 3.");
    enter("CAJERO");
    EXPECT_EQ(fdm.duracion_busqueda, 3000);
}

TEST_F(LoggingIn, RefusesWhoIsNotRegistered)
{
    logOut();
    Connection(Login{root + "/datos/001/quorvan.fdb"}).execute("insert into USUARIO (USER_COD) values ('SUELTO')");
    Connection(Login{root + "/datos/general.fdb"})
        .execute("insert into USUARIO (USUA_COD, USUA_NOMBRE) values ('AJENO', 'De otra compañía')");
    visits();
    for (auto &[user, reason] : {std::pair("AJENO", "Usuario no registrado en la compañía."),
             std::pair("SUELTO", "Usuario no registrado."), std::pair("NADIE", "Usuario no registrado.")}) {
        expect(reason + ("\n\n" + refusal));
        EXPECT_FALSE(logInFrom(arguments(user)));
        EXPECT_FALSE(fdm.administrador);
        logOut();
        EXPECT_EQ(visits(), QString("@198 @199").replace('@', user));
    }
}

TEST_F(LoggingIn, SaysWhatIsWrongAndOffersToTryAgain)
{
    for (const char *company : {"../1", "0001", "", "a:b"}) {
        expect(refusal);
        EXPECT_FALSE(logInFrom(arguments("SUPERVISOR", company))) << company;
    }
    const QString missing = "No se encontró el archivo o la ruta " + root + "/datos/009/quorvan.fdb" + again;
    expect(missing, Answer::Yes);
    expect(missing, Answer::No);
    EXPECT_FALSE(logInFrom(arguments("SUPERVISOR", "009")));
    EXPECT_FALSE(fdm.Quorvan.isOpen());

    QDir().mkpath(root + "/datos/009");
    QFile damaged(root + "/datos/009/quorvan.fdb");
    ASSERT_TRUE(damaged.open(QFile::WriteOnly));
    damaged.write(QByteArray(20000, 'x'));
    damaged.close();
    expect("La base de datos está dañada. Deje de trabajar en ella y pida que se restaure la última copia." + again, Answer::No);
    EXPECT_FALSE(logInFrom(arguments("SUPERVISOR", "009")));
}

TEST_F(LoggingIn, OnAServerThePasswordCounts)
{
    logOut();
    owner.close();
    auto server = std::make_unique<Server>();
    const QString address = server->address;
    Connection(Login{address + ":" + root + "/datos/general.fdb", "SYSDBA", "clave"})
        .execute("create user CAJERO password 'suya'");
    const auto enter = [&](const char *password) {
        return logInFrom({"QVN-FACTURACION", "CAJERO", "001", scrambled(password), (address + ":" + root).toUtf8()});
    };
    EXPECT_TRUE(enter("suya"));
    EXPECT_EQ(fdm.usuario, "CAJERO");
    expect("El nombre de Usuario o la clave son incorrectas." + again, Answer::No);
    EXPECT_FALSE(enter("otra"));
    server.reset();
    expect("No se encontró el equipo servidor con nombre 127.0.0.1" + again, Answer::No);
    EXPECT_FALSE(enter("suya"));
    for (const char *secret : {"suya", "otra"}) {
        QFile log(root + "/ERRORES.TXT");
        ASSERT_TRUE(log.open(QFile::ReadOnly));
        EXPECT_FALSE(log.readAll().contains(secret));
    }
}

TEST_F(LoggingIn, FindsTheDatabases)
{
    EXPECT_EQ(fdm.companyLogin("002").path, root + "/datos/002/quorvan.fdb");
    EXPECT_EQ(fdm.companyLogin("otro:/datos/x.fdb").path, "otro:/datos/x.fdb");
    EXPECT_THROW(fdm.companyLogin("../x"), std::runtime_error);

    fdm.raiz_bd.clear();
    expect("No se encontró el archivo de conexión con la base de datos.");
    EXPECT_EQ(fdm.ubicaciondb(), "");
    for (const char *end : {"", "\n", "\r\n", "\r\nmás\r\n"}) {
        QFile file(root + "/conexion.cfg");
        ASSERT_TRUE(file.open(QFile::WriteOnly));
        file.write(QByteArray("servidor:/quorvan") + end);
        file.close();
        EXPECT_EQ(fdm.ubicaciondb(), "servidor:/quorvan");
    }
}
