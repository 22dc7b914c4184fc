#include "ahead.h"
#include "dm.h"
#include <QDir>
#include <QSaveFile>
#include <QStandardPaths>

static QString listOfQuestions() { return QStandardPaths::writableLocation(QStandardPaths::CacheLocation) + "/preguntas"; }

Ahead::Ahead()
{
    if (QFile f(listOfQuestions()); f.open(QFile::ReadOnly)) waiting_ = QString::fromUtf8(f.readAll()).split(QChar(0), Qt::SkipEmptyParts);
    if (!waiting_.isEmpty()) startTimer(30);
}

// Nobody waits for this, so it never knocks at a server that has gone, nor gets between the steps of a save.
void Ahead::timerEvent(QTimerEvent *e)
{
    if (waiting_.isEmpty()) return killTimer(e->timerId());
    if (!fdm.Quorvan.isOpen() || fdm.Quorvan.inTransaction()) return;
    try {
        fdm.Quorvan.prepareAhead(waiting_.takeFirst());
    } catch (const DatabaseError &error) {                // another company may lack its table
        if (error.isAway()) waiting_.clear();
    }
}

Ahead::~Ahead()
{
    const QStringList asked = fdm.Quorvan.prepared();
    if (asked.isEmpty()) return;                          // the server went first
    const QString file = listOfQuestions();
    QDir().mkpath(QFileInfo(file).path());
    if (QSaveFile f(file); f.open(QFile::WriteOnly)) {
        f.write(asked.join(QChar(0)).toUtf8());
        f.commit();
    }
}
