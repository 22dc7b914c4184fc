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
    const QString texts = "/intl/libfbintl.so";
    const auto whole = [&](const QString &folder) {
        return QFile::exists(folder + "/firebird.conf") && QFile(folder + texts).size() == QFile(from + texts).size();
    };
    if (!whole(home)) {
        // Made aside and moved into place: two programs may start at the same time.
        QDir().mkpath(parent);
        QTemporaryDir made(parent + "/firebird-XXXXXX");
        const QString to = made.path();
        QDir(to).mkdir("intl");
        QDir(to).mkdir("lock");
        QFile::link(from + "/firebird.msg", to + "/firebird.msg");
        QFile::link(from + "/plugins", to + "/plugins");
        bool copied = QFile::copy(from + "/plugins.conf", to + "/plugins.conf") &&
                      QFile::copy(from + "/intl/fbintl.conf", to + "/intl/fbintl.conf");
        for (const char *name : {"/intl/libfbintl.so", "/intl/fbintl", "/intl/fbintl.so"})
            copied = copied && QFile::copy(from + texts, to + name);
        const QByteArray settings = "ServerMode = Classic\nDefaultDbCachePages = 4096\nTempCacheLimit = 268435456\n"
                                    "LockMemSize = 8388608\nLockHashSlots = 30011\n";
        QFile conf(to + "/firebird.conf");
        if (!copied || !conf.open(QFile::WriteOnly) || conf.write(settings) != settings.size() || !conf.flush()) return;
        conf.close();
        if (!whole(home)) QDir(home).removeRecursively(); // half made, or of an older engine
        made.setAutoRemove(!QDir().rename(to, home));
    }
    qputenv("FIREBIRD", QFile::encodeName(home));
    qputenv("FIREBIRD_LOCK", QFile::encodeName(home + "/lock"));
}
