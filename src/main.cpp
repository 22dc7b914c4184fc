#include "shell/errors.h"
#include "toolkit/messages.h"
#include <QMainWindow>

int main(int argc, char **argv)
{
    QApplication app(argc, argv);
    app.setApplicationDisplayName("Facturación Quorvan");
    onError = ManejarError;
    QMainWindow window;
    window.show();
    return app.exec();
}
