#include <QMainWindow>

int main(int argc, char **argv)
{
    QApplication app(argc, argv);
    app.setApplicationDisplayName("Facturación Quorvan");
    QMainWindow window;
    window.show();
    return app.exec();
}
