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

void Ahead::timerEvent(QTimerEvent *e)
{
    if (waiting_.isEmpty()) return killTimer(e->timerId());
    try {
        fdm.Quorvan.prepareAhead(waiting_.takeFirst());
    } catch (const DatabaseError &) {}                    // another company may lack its table
}

Ahead::~Ahead()
{
    const QString file = listOfQuestions();
    QDir().mkpath(QFileInfo(file).path());
    if (QSaveFile f(file); f.open(QFile::WriteOnly)) {
        f.write(fdm.Quorvan.prepared().join(QChar(0)).toUtf8());
        f.commit();
    }
}
