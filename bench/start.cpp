// From the start of the program to a window that can be used, beside an empty window of the same library.
#include "shell/start.h"
#include <QApplication>
#include <QDir>
#include <QElapsedTimer>
#include <QMainWindow>
#include <QProcess>
#include <QSettings>
#include <QTemporaryDir>
#include <QTimer>
#include <QWindow>

static void usable()
{
    for (QWidget *w : QApplication::topLevelWidgets())
        if (qobject_cast<QMainWindow *>(w))
            while (!w->windowHandle()->isExposed()) QCoreApplication::processEvents(QEventLoop::WaitForMoreEvents);
    QCoreApplication::processEvents();
    puts("usable");
    fflush(stdout);
    QApplication::closeAllWindows();
}

static int emptyWindow(int argc, char **argv)
{
    QApplication app(argc, argv);
    QMainWindow window;
    window.showMaximized();
    QTimer::singleShot(0, usable);
    return app.exec();
}

static double started(const QStringList &arguments)       // milliseconds
{
    QProcess p;
    QElapsedTimer time;
    time.start();
    p.start(QCoreApplication::applicationFilePath(), arguments);
    if (!p.waitForReadyRead()) qFatal("it does not start");
    const double ms = double(time.nsecsElapsed()) / 1e6;
    p.waitForFinished();
    return ms;
}

int main(int argc, char **argv)
{
    if (qEnvironmentVariableIsEmpty("DISPLAY")) qputenv("QT_QPA_PLATFORM", "offscreen");
    if (argc == 2) return emptyWindow(argc, argv);
    if (argc > 2) {
        QSettings::setPath(QSettings::NativeFormat, QSettings::SystemScope, argv[argc - 1]);
        return runProgram(argc, argv, usable);
    }
    QCoreApplication app(argc, argv);
    const QString build = app.applicationDirPath() + "/..";
    QTemporaryDir home;
    QDir(home.path()).mkpath("datos/001");
    for (const char *file : {"/datos/general.fdb", "/datos/001/quorvan.fdb"})
        QFile::copy(build + "/company" + file, home.path() + file);
    QSettings::setPath(QSettings::NativeFormat, QSettings::SystemScope, home.path());
    QSettings(QSettings::SystemScope, "Zavek", "QuorvanERP2016").setValue("Directorio", build);

    QList<double> empty, whole;
    for (int i = 0; i < 11; ++i) {
        empty << started({"empty"});
        whole << started({"QVN-FACTURACION", "SUPERVISOR", "001", "x", home.path()});
    }
    std::sort(empty.begin(), empty.end());
    std::sort(whole.begin(), whole.end());
    printf("start to usable window %.0f ms, empty window %.0f ms: %.0f ms more\n", whole[5], empty[5],
        whole[5] - empty[5]);
}
