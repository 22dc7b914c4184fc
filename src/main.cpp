#include "shell/dm.h"
#include <QMainWindow>

int main(int argc, char **argv)
{
    QApplication app(argc, argv);
    app.setApplicationDisplayName("Facturación Quorvan");
    fdm.start();
    QMainWindow window;
    window.show();
    return app.exec();
}
