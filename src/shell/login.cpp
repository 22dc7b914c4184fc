#include "login.h"
#include "dm.h"
#include "errors.h"
#include "installation.h"
#include "toolkit/dataset.h"
#include <QFile>
#include <QRegularExpression>
#include <QSettings>
#include <ibase.h>

// ---- the command line

QByteArray DescrambleText(const QByteArray &text, const Keys &keys)
{
    QByteArray clear = text;
    const qint64 n = text.size();
    for (qint64 p = 1; p <= n; ++p)
        clear[p - 1] = char(uchar(text[p - 1]) - n - p - keys[size_t((p + 2) % 3)]);
    return clear;
}

std::optional<Entry> entryFrom(const QList<QByteArray> &arguments)
{
    // The marker and the keys are agreed with the main module; they stand in a file that others can't read.
    const QSettings agreed(installationFolder() + "/entrada.cfg", QSettings::IniFormat);
    const QByteArray marker = agreed.value("marca").toByteArray(), scrambled = arguments.value(3);
    if (marker.isEmpty() || arguments.value(0) != marker || scrambled.isEmpty()) return {};
    const Keys keys = {agreed.value("clave1").toInt(), agreed.value("clave2").toInt(), agreed.value("clave3").toInt()};
    return Entry{QString::fromLocal8Bit(arguments[1]), QString::fromLatin1(DescrambleText(scrambled, keys)),
                 QString::fromLocal8Bit(arguments[2]), QString::fromLocal8Bit(arguments.value(4))};
}

// ---- where the databases are

QString Tfdm::ubicaciondb() const
{
    if (!raiz_bd.isEmpty()) return raiz_bd;
    QFile file(installationFolder() + "/conexion.cfg");
    if (!file.open(QFile::ReadOnly)) {
        warn("No se encontró el archivo de conexión con la base de datos.");
        return {};
    }
    QByteArray line = file.readLine();
    while (line.endsWith('\n') || line.endsWith('\r')) line.chop(1);
    return QString::fromLocal8Bit(line);
}

static bool isCompanyCode(const QString &text)
{
    static const QRegularExpression code("^[A-Za-z0-9]{1,3}$");
    return code.match(text).hasMatch();
}

Login Tfdm::companyLogin(const QString &company) const
{
    const bool whole = company.contains(':');
    if (!whole && !isCompanyCode(company))
        throw std::runtime_error("Código de compañía incorrecto: " + company.toStdString());
    return {.path = whole ? company : ubicaciondb() + "/datos/" + company + "/quorvan.fdb",
            .user = usuario, .password = clave_usuario, .role = "PROGRAMA"};
}

// ---- in and out

static bool refused(const QString &reason = {})
{
    warn(reason + "Acceso no permitido. Ingrese al módulo principal o especifique un nombre de usuario válido.");
    return false;
}

// Whoever is not entered in a database may not even look there.
static Row userRow(Connection &db, const char *sql)
{
    try {
        return db.row(sql, {fdm.usuario});
    } catch (const DatabaseError &e) {
        if (e.code != isc_no_priv) throw;
        return {};
    }
}

// One bad setting must not keep everybody out.
int settingOr(int usual, const QString &module, const QString &property)
{
    try {
        return fdm.number(module, "GENERAL", property);
    } catch (const std::exception &e) {
        warn(QString::fromUtf8(e.what()) + QString(" Mientras tanto vale %1.").arg(usual));
        return usual;
    }
}

static void readSettings()
{
    fdm.cargue_configuracion();
    fdm.duracion_busqueda = settingOr(3, "GENERAL", "DURACION DE LAS BUSQUEDAS") * 1000;
    DataSet::packetRecords = settingOr(1000, "GENERAL", "NUMERO DE REGISTROS A TRANSMITIR SIMULTANEAMENTE");
    fdm.ocultar_costos = fdm.configuracion("FACTURACION", "ARTICULOS", "VER COSTOS EN CONSULTA DE PRECIOS") == "NO";
    fdm.ventas_por_articulo = fdm.configuracion("FACTURACION", "GENERAL",
                                  "VENTAS POR ARTICULO O POR FAMILIA EN FACTURACION") == "ARTICULO";
    fdm.color_ventana = fdm.configuracion("FACTURACION", "GENERAL", "COLOR VENTANA PRINCIPAL");
    fdm.color_prioridad_normal = fdm.configuracion("CRM", "COMPROMISOS", "COLOR COMPROMISOS DE PRIORIDAD NORMAL");
    fdm.color_prioridad_media = fdm.configuracion("CRM", "COMPROMISOS", "COLOR COMPROMISOS DE PRIORIDAD MEDIA");
    fdm.color_prioridad_alta = fdm.configuracion("CRM", "COMPROMISOS", "COLOR COMPROMISOS DE PRIORIDAD ALTA");
}

static bool enter()
{
    const Row person = userRow(fdm.ConGeneral, "select USUA_NOMBRE, USUA_ADMIN from USUARIO where USUA_COD = ?");
    const Row here = userRow(fdm.Quorvan, "select VEND_COD, PTVT_ID, SUCU_ID from USUARIO where USER_COD = ?");
    fdm.grabe_auditoria(true);
    if (person[0].isEmpty()) return refused("Usuario no registrado.\n\n");
    if (!here) return refused("Usuario no registrado en la compañía.\n\n");
    readSettings();
    fdm.nombre_usuario = person[0].text();
    fdm.administrador = person[1].text() == "S";
    fdm.vendedor = here[0].isEmpty() ? "0" : here[0].text();
    fdm.punto_venta = here[1].isEmpty() ? "0" : here[1].text();
    fdm.sucursal = int(here[2].integer());

    const Row company = fdm.ConGeneral.row(
        "select COM_NOMBRE, COMP_NIT, COMP_DIR, COMP_TELS, COMP_ENCABEZADO, COMP_LOGO "
        "from COMPANIA where COMP_COD = ?",
        {fdm.cod_compania});
    fdm.nombre_compania = company[0].text();
    fdm.nit_compania = company[1].text();
    fdm.direccion_compania = company[2].text();
    fdm.telefonos_compania = company[3].text();
    fdm.encabezado_compania = company[4].text();
    fdm.logo_compania = company[5].bytes();
    for (const auto &read : fdm.onEntry) read();
    return true;
}

static void disconnect()
{
    for (Connection *c : {&fdm.Quorvan, &fdm.ConGeneral}) c->close();
}

bool logIn(const Entry &entry)
{
    if (!isCompanyCode(entry.company)) return refused();
    fdm.raiz_bd = entry.root;
    fdm.cod_compania = entry.company;
    fdm.usuario = entry.user.toUpper();                   // as Firebird keeps its users
    fdm.clave_usuario = entry.password;
    fdm.administrador = false;                            // until this one proves to be
    try {
        Login login = fdm.companyLogin(entry.company);
        fdm.Quorvan.open(login);
        login.path = fdm.ubicaciondb() + "/datos/general.fdb";
        fdm.ConGeneral.open(login);
        return enter();
    } catch (...) {
        disconnect();
        throw;
    }
}

void logOut()
{
    for (const auto &finish : fdm.onLeave) guarded(finish);
    guarded([] { if (fdm.Quorvan.isOpen()) fdm.grabe_auditoria(false); });
    disconnect();
}

bool logInFrom(const QList<QByteArray> &arguments)
{
    const auto entry = entryFrom(arguments);
    if (!entry) return refused();
    while (true)
        try {
            return logIn(*entry);
        } catch (const std::exception &e) {
            if (!ask(noteError(e) + "\n\n¿Desea intentarlo de nuevo?")) return false;
        }
}
