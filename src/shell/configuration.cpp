// Settings, rights, and the checks that depend on them.
#include "dm.h"
#include "toolkit/messages.h"

static QString keyOf(const QString &module, const QString &category, const QString &property)
{
    return module + '\n' + category + '\n' + property;
}

void Tfdm::cargue_configuracion()
{
    QHash<QString, QString> all;
    for (const Row &r :
        Quorvan.select("select CONF_MODULO, CONF_CATEGORIA, CONF_PROPIEDAD, CONF_VALOR from CONFIGURACION"))
        all.insert(keyOf(r[0].text(), r[1].text(), r[2].text()), r[3].text());
    settings_ = all;
}

QString Tfdm::configuracion(const QString &module, const QString &category, const QString &property) const
{
    const auto found = settings_.constFind(keyOf(module, category, property));
    if (found != settings_.cend()) return *found;
    warn("No se encontró la configuración " + property);
    return {};
}

bool Tfdm::enabled(const QString &module, const QString &category, const QString &property) const
{
    return configuracion(module, category, property) == "SI";
}

int Tfdm::number(const QString &module, const QString &category, const QString &property) const
{
    const QString text = configuracion(module, category, property);
    bool ok;
    const int n = text.trimmed().toInt(&ok);
    if (!ok) throw std::runtime_error(("La configuración " + property + " debe ser un número entero.").toStdString());
    return n;
}

bool Tfdm::valide_acceso(const QString &module, int option) { return acceso_editacomproba(usuario, module, option); }

bool Tfdm::acceso_editacomproba(const QString &user, const QString &module, int option)
{
    return administrador
        || Quorvan.value("select ACUS_SI from ACCESO_USUARIO where USER_COD = ? and ACUS_MODULO = ? and ACUS_OPCION = ?",
                         {user, module, option}).text() == "S";
}

void Tfdm::require(const QString &module, int option)
{
    if (valide_acceso(module, option)) return;
    warn("Acceso no permitido. comuníquese con el administrador del sistema.");
    throw Cancelled();
}

QString Tfdm::valide_usuario(const QString &user)
{
    const Row r = ConGeneral.row("select USUA_NOMBRE from USUARIO where USUA_COD = ?", {user});
    if (!r) warn("Nombre de usuario incorrecto");
    return r[0].text();
}

QDate Tfdm::valide_fecha(QDate date)
{
    if (!date.isValid()) return date;
    const QString text = configuracion("CONTABILIDAD", "GENERAL", "FECHA DE BLOQUEO");
    if (text.isEmpty()) return date;
    const QDate locked = QDate::fromString(text, "yyyyMMdd"), today = QDate::currentDate();
    if (!locked.isValid())
        throw std::runtime_error("La configuración FECHA DE BLOQUEO debe ser una fecha de ocho cifras.");
    if (date < locked) {
        tell("La compañía esta bloqueada a: " + locked.toString("yyyy/MM/dd"));
        return std::max(today, locked);
    }
    if (date > today.addDays(number("GENERAL", "GENERAL", "MAXIMO NUMERO DE DIAS PARA DOCUMENTOS FUTUROS"))) {
        tell("La fecha del documento es demasiado lejana. Revise la fecha del mismo y la fecha del sistema.");
        return today;
    }
    return date;
}

// Months are closed while people work: this asks the database.
bool Tfdm::closed(const QString &day)
{
    const QString until = Quorvan.value("select CLOSED_UNTIL(?) from RDB$DATABASE", {day}).text();
    if (!until.isEmpty()) tell("La compañía esta bloqueada a: " + until);
    return !until.isEmpty();
}

QString Tfdm::nombre_campo(const QString &column)
{
    try {
        const Row r = Quorvan.row("select DESCRIPCION from NOMBRES_CAMPOS where NOMBRE = ?", {column});
        return r ? r[0].text() : column;
    } catch (const DatabaseError &) {                     // the message that asks speaks of a worse one
        return column;
    }
}
