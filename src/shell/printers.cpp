// Logical printers: "CAJA,\\SERVIDOR\EPSON", one a line.
#include "dm.h"
#include "installation.h"
#include "toolkit/messages.h"
#include <QDir>
#include <QFile>

QString Tfdm::nombre_impresora(const QString &name)
{
    QFile file(installationFolder() + "/impresoras.cfg");
    if (!file.open(QFile::ReadOnly | QFile::Text)) {
        tell("Error abriendo el archivo" + QDir::toNativeSeparators(file.fileName()));
        return {};
    }
    const QStringList lines = QString::fromLocal8Bit(file.readAll()).split('\n');
    const QString start = name + ',';
    for (const QString &l : lines) if (l.startsWith(start) && l.size() > start.size()) return l.mid(start.size());
    for (const QString &l : lines)                        // older files hold more before the name
        if (const auto at = l.indexOf(start); at >= 0 && l.size() > at + start.size()) return l.mid(at + start.size());
    return {};
}

QStringList Tfdm::impresoras() const
{
    QStringList names{"Predeterminada"};
    if (QFile file(installationFolder() + "/impresoras.cfg"); file.open(QFile::ReadOnly | QFile::Text))
        for (const QString &l : QString::fromLocal8Bit(file.readAll()).split('\n'))
            if (l.contains(',')) names << l.section(',', 0, 0);
    return names;
}
