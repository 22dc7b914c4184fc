#include "engine.h"
#include <QDir>
#include <QFile>
#include <QStandardPaths>
#include <QTemporaryDir>

static QString installed()
{
    for (const char *folder :
        {"/usr/lib/x86_64-linux-gnu/firebird/3.0", "/usr/lib/aarch64-linux-gnu/firebird/3.0", "/opt/firebird"})
        if (QFile::exists(QString(folder) + "/plugins.conf")) return folder;
    return {};
}

void prepareEngine()
{
    const QString from = installed();
    if (!qEnvironmentVariableIsEmpty("FIREBIRD") || from.isEmpty()) return;
    const QString parent = QStandardPaths::writableLocation(QStandardPaths::GenericCacheLocation) + "/quorvan";
    const QString home = parent + "/firebird-1";
    if (!QFile::exists(home + "/firebird.conf")) {
        // Made aside and moved into place: two programs may start at the same time.
        QDir().mkpath(parent);
        QTemporaryDir made(parent + "/firebird-XXXXXX");
        const QString to = made.path();
        QDir(to).mkdir("intl");
        QDir(to).mkdir("lock");
        QFile::copy(from + "/plugins.conf", to + "/plugins.conf");
        QFile::link(from + "/firebird.msg", to + "/firebird.msg");
        QFile::link(from + "/plugins", to + "/plugins");
        QFile::copy(from + "/intl/fbintl.conf", to + "/intl/fbintl.conf");
        for (const char *name : {"/intl/libfbintl.so", "/intl/fbintl", "/intl/fbintl.so"})
            QFile::copy(from + "/intl/libfbintl.so", to + name);
        QFile conf(to + "/firebird.conf");
        if (!conf.open(QFile::WriteOnly)) return;
        conf.write(
            "ServerMode = Classic\nDefaultDbCachePages = 4096\nTempCacheLimit = 268435456\nLockMemSize = 8388608\nLockHashSlots = 30011\n");
        conf.close();
        made.setAutoRemove(!QDir().rename(to, home));
    }
    qputenv("FIREBIRD", QFile::encodeName(home));
    qputenv("FIREBIRD_LOCK", QFile::encodeName(home + "/lock"));
}
