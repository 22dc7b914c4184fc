// A picture in a panel of its own: loaded from a file, and looked at larger or smaller.
//   PhotoPanel foto{*this, CLIE_FOTO};
//   Picture(CLIE_FOTO).onClick([this] { foto.open(); })
#pragma once
#include "toolkit/dataset.h"
#include "toolkit/form.h"
#include <QImage>

class QLabel;

class PhotoPanel {
public:
    PhotoPanel(Form &form, Field &picture);
    void open();
private:
    void load();
    void show(const QImage &picture);                     // at first small enough to be seen whole
    void zoom(int percent);
    Field &field_;
    QLabel *view_, *size_, *file_;
    QImage picture_;
    QSize shown_;
    Panel &panel_;
};
