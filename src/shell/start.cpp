#include "start.h"
#include "acercade.h"
#include "ahead.h"
#include "alerts.h"
#include "database/engine.h"
#include "devices.h"
#include "dm.h"
#include "login.h"
#include "principal.h"
#include "toolkit/grid.h"
#include "toolkit/messages.h"
#include "toolkit/style.h"
#include "toolkit/typedahead.h"
#include <QDir>
#include <QLibraryInfo>
#include <QScreen>
#include <QTranslator>
#include <cstring>

// Qt's own texts and the names of months and days; numbers stay as people here write them: 1,234.50.
static void speakSpanish()
{
    QLocale::setDefault(QLocale(QLocale::Spanish, QLocale::Mexico));
    struct Texts : QTranslator {                          // keys keep the names that stand on them
        QString translate(const char *context, const char *source, const char *note, int n) const override
        {
            return qstrcmp(context, "QShortcut") ? QTranslator::translate(context, source, note, n) : QString();
        }
    };
    static Texts texts;
    if (texts.load("qtbase_es", QLibraryInfo::path(QLibraryInfo::TranslationsPath)))
        QApplication::installTranslator(&texts);
}

// The setting shifts the program's own blue: the hue in hundreds, then the saturation.
static void wear(int setting)
{
    useSkin((210 + setting / 100 % 360 + 360) % 360, 60 + setting % 100 * 2 / 5);
}

// Qt ends a program without a screen by a crash.
static void needScreen(QtMsgType type, const QMessageLogContext &, const QString &)
{
    if (type != QtFatalMsg) return;
    fputs("El programa necesita una pantalla: ábralo desde el escritorio.\n", stderr);
    std::_Exit(1);
}

// What a handler didn't guard is told like any other error. The sale in front of it goes on.
struct Program : QApplication {
    using QApplication::QApplication;
    bool notify(QObject *o, QEvent *e) override
    {
        bool taken = false;
        guarded([&] { taken = QApplication::notify(o, e); });
        return taken;
    }
};

int runProgram(int argc, char **argv, const std::function<void()> &ready)
{
    const QList<QByteArray> arguments(argv + 1, argv + argc);             // as they came: the password is no text
    if (argc > 4) std::fill_n(argv[4], strlen(argv[4]), '*');             // others see the list of processes
    prepareEngine();
    TypedAhead::prepare();
    // maps are drawn by a library that wants this from the start, where it is installed
    if (!QFileInfo(argv[0]).dir().entryList({"map.so", "map.dll"}).isEmpty())
        QCoreApplication::setAttribute(Qt::AA_ShareOpenGLContexts);
    const auto usual = qInstallMessageHandler(needScreen);
    Program app(argc, argv);
    qInstallMessageHandler(usual);
    app.setApplicationName("Facturación Quorvan");
    speakSpanish();
    wear(0);
    fdm.start();
    Tfacercade::open();
    app.setQuitOnLastWindowClosed(false);                 // a message about the login is no last window
    int result = 1;
    if (logInFrom(arguments)) guarded([&] {
        wear(settingOr(0, "FACTURACION", "COLOR VENTANA PRINCIPAL"));
        GridView::searchTimeout = fdm.duracion_busqueda;
        Tfprincipal window;
        window.setGeometry(app.primaryScreen()->availableGeometry());     // where nobody manages windows
        window.showMaximized();
        const Alerts alerts(window);
        const Devices devices;
        const Ahead ahead;
        app.setQuitOnLastWindowClosed(true);
        for (const Launch &l : atLogin()) if (l.possible()) guarded(l);
        if (ready) QTimer::singleShot(0, ready);
        result = app.exec();
    });
    logOut();
    return result;
}
