// The main window: menus on top, the day's tasks on the left, the forms in the middle, what happens at the foot.
#pragma once
#include "menu.h"
#include <QMainWindow>

class QToolButton;
QToolButton *buttonFor(const MenuItem &item, int iconSize, Qt::ToolButtonStyle style);


class Tfprincipal : public QMainWindow {
public:
    Tfprincipal();                                        // somebody is logged in
protected:
    void closeEvent(QCloseEvent *e) override;
    bool eventFilter(QObject *o, QEvent *e) override;
private:
    void addMenus();
    QList<int> keys_;                                     // that act wherever the typing is
};
