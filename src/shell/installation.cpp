#include "installation.h"
#include <QCoreApplication>
#include <QDir>
#include <QSettings>

QString installationFolder()
{
    for (const char *program : {"QuorvanERP2016", "QuorvanERP2015"}) {
#ifdef Q_OS_WIN
        const QSettings s(QString("HKEY_LOCAL_MACHINE\\Software\\Zavek\\") + program, QSettings::Registry32Format);
#else
        const QSettings s(QSettings::SystemScope, "Zavek", program);
#endif
        if (const QString folder = s.value("Directorio").toString(); !folder.isEmpty()) return systemPath(folder);
    }
    return QCoreApplication::applicationDirPath();
}

QString installedFile(const QString &path)
{
    QString at = installationFolder();
    for (const QString &part : systemPath(path).split('/')) {
        const QStringList found = QDir(at).entryList({part}, QDir::AllEntries);
        at += '/' + (found.contains(part) ? part : found.value(0, part));
    }
    return at;
}

QString keyFile() { return installationFolder() + "/cifrado.key"; }

QString systemPath(const QString &path) { return QDir::cleanPath(QString(path).replace('\\', '/')); }
