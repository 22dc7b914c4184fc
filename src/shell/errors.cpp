#include "errors.h"
#include "dm.h"
#include "installation.h"
#include "status.h"
#include "toolkit/messages.h"
#include <QDir>
#include <QFile>
#include <QStandardPaths>

static QString storingText(const Failure &f)
{
    if (f.fault == Fault::Duplicate) return "Ya existe el registro en la tabla " + f.source;
    if (f.fault == Fault::Related)
        return "Está borrando o insertando un registro en la tabla " + f.source + " que tiene una relación con otra tabla.";
    return f.message;
}

static QString editingText(const Failure &f)
{
    if (f.what == Failure::HasDetails) return "Error. Borre antes los detalles dependientes del registro.";
    if (f.what == Failure::Required) return "Los campos " + f.captions.join(", ") + ",  son obligatorios.";
    return f.message;
}

QString errorText(const Failure &f)
{
    if (f.where == Failure::Storing) return storingText(f);
    if (f.where == Failure::Editing) return editingText(f);
    switch (f.fault) {
    case Fault::Login: return "El nombre de Usuario o la clave son incorrectas.";
    case Fault::NoFile: return "No se encontró el archivo o la ruta " + f.subject;
    case Fault::NoServer: return "No se encontró el equipo servidor con nombre " + f.subject;
    case Fault::Lost: return "No se encontró el servidor Interbase/Firebird. Verifique Servidor en panel de control y puerto TCP 3050.";
    default: return "Se presento el siguiente error: " + f.message;
    }
}

static Failure failureOf(const std::exception &e)
{
    Failure f{.message = QString::fromUtf8(e.what())};
    if (auto d = dynamic_cast<const DatabaseError *>(&e)) {
        f.fault = d->fault;
        f.subject = d->subject;
    }
    return f;
}

// ERRORES.TXT: date,time,user,message. Other modules of the suite write into it too.
static void log(const QString &message)
{
    const QDateTime now = QDateTime::currentDateTime();
    const QString entry = QStringList{now.toString("yyyy/MM/dd"), now.toString("HH:mm:ss"), fdm.usuario, message}.join(',') + "\r\n";
    for (const QString &folder : {installationFolder(), QStandardPaths::writableLocation(QStandardPaths::AppDataLocation)}) {
        QDir().mkpath(folder);
        QFile file(folder + "/ERRORES.TXT");
        if (file.open(QFile::Append) && file.write(entry.toLatin1()) > 0 && file.flush()) return;
    }
}

void ManejarError(const std::exception &e)
{
    const Failure f = failureOf(e);
    log(f.message);
    StatusLine::say(f.message);
    warn(errorText(f));
}
