#include "errors.h"
#include "dm.h"
#include "installation.h"
#include "status.h"
#include "toolkit/dataset.h"
#include "toolkit/textfile.h"
#include <QDir>
#include <QFile>
#include <QStandardPaths>
#include <ibase.h>

// The same wherever the database was asked; empty: that depends.
static QString textOf(Fault fault, const QString &message)
{
    if (fault == Fault::Busy)
        return "Otro usuario está grabando y no ha terminado. No se perdió nada de lo digitado: intente grabar de nuevo.";
    if (fault == Fault::Lost)
        return "No se encontró el servidor Interbase/Firebird. Verifique Servidor en panel de control y puerto TCP 3050.";
    if (message.contains("string right truncation")) return "Un texto es demasiado largo.";
    if (message.contains("numeric overflow") || message.contains("Integer overflow")) return "Un valor es demasiado grande.";
    if (message.contains("No space left on device"))
        return "El disco de la base de datos está lleno. Libere espacio e inténtelo de nuevo.";
    return {};
}

static QString textOf(const DataError &e, const QString &message)
{
    if (const QString text = textOf(e.fault == Fault::NoServer ? Fault::Lost : e.fault, message); !text.isEmpty()) return text;
    if (e.what == DataError::HasDetails) return "Error. Borre antes los detalles dependientes del registro.";
    if (e.what == DataError::Required) {
        QString list;
        for (const QString &f : e.fields) list += f + ", ";
        return "Los campos " + list + " son obligatorios.";
    }
    if (e.fault == Fault::Duplicate) return "Ya existe el registro en la tabla " + e.source;
    if (e.fault == Fault::Related)
        return "Está borrando o insertando un registro en la tabla " + e.source +
               " que tiene una relación con otra tabla." + (message.startsWith("Está en uso") ? ' ' + message : QString());
    return message;
}

QString errorText(const std::exception &e)
{
    const QString message = QString::fromUtf8(e.what());
    if (auto d = dynamic_cast<const DataError *>(&e)) return textOf(*d, message);
    if (auto d = dynamic_cast<const DatabaseError *>(&e)) {
        if (const QString text = textOf(d->fault, message); !text.isEmpty()) return text;
        switch (d->fault) {
        case Fault::Login: return "El nombre de Usuario o la clave son incorrectas.";
        case Fault::NoFile: return "No se encontró el archivo o la ruta " + d->subject;
        case Fault::NoServer: return "No se encontró el equipo servidor con nombre " + d->subject;
        case Fault::Missing:
            if (!d->column.isEmpty()) return QString(d->message).replace(d->column, fdm.nombre_campo(d->column));
            break;
        case Fault::Related:
            if (!d->table.isEmpty())
                return "Está borrando o insertando un registro en la tabla " + d->table + " que tiene una relación con otra tabla.";
            break;
        default: break;
        }
        switch (d->code) {
        case isc_bad_db_format: case isc_db_corrupt: case isc_bad_checksum: case isc_page_type_err: case isc_bug_check:
            return "La base de datos está dañada. Deje de trabajar en ella y pida que se restaure la última copia.";
        default: break;
        }
    }
    return "Se presento el siguiente error: " + message;
}

// ERRORES.TXT: date,time,user,message. Other modules of the suite write into it too.
void logError(const QString &message)
{
    const QDateTime now = QDateTime::currentDateTime();
    const QString entry = QStringList{now.toString("yyyy/MM/dd"), now.toString("HH:mm:ss"), fdm.usuario, message}.join(
                              ',') +
                          "\r\n";
    for (const QString &folder :
        {installationFolder(), QStandardPaths::writableLocation(QStandardPaths::AppDataLocation)}) {
        QDir().mkpath(folder);
        QFile file(folder + "/ERRORES.TXT");
        if (file.open(QFile::Append) && file.write(entry.toLatin1()) > 0 && file.flush()) return;
    }
}

QString noteError(const std::exception &e)
{
    const QString text = errorText(e);
    logError(QString::fromUtf8(e.what()));
    StatusLine::say(text);
    if (auto d = dynamic_cast<const DataError *>(&e); d && d->what != DataError::Refused && !Gathered::the) fdm.mostrar_advertencia(text);
    return text;
}
void ManejarError(const std::exception &e) { warn(noteError(e)); }
