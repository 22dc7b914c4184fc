// What the program is called, and by whom it is made: while it starts, and from the help menu. It closes by itself.
#pragma once
#include <QWidget>

class Tfacercade : public QWidget {
public:
    Tfacercade();
    static void open();                                   // shown at once
protected:
    void paintEvent(QPaintEvent *) override;
    bool event(QEvent *e) override;
    void mousePressEvent(QMouseEvent *) override { close(); }
};

extern const char *const revision, *const webPage;
void drawMark(QPainter &p, QRectF in);                    // the program's sign
