// A report that was drawn into a file, page by page on the screen. Whoever derives from it says what can be done with it.
#pragma once
#include "toolkit/dataset.h"
#include "toolkit/form.h"
#include <QPdfDocument>

class QLabel;
class QPdfView;
class QScrollBar;

class TFormMyPreview : public Form {
public:
    TFormMyPreview(const QString &caption, const QString &file, QSize size);         // prints it, and opens others
    ~TFormMyPreview() override;
protected:
    TFormMyPreview(const QString &caption, QWidget &buttons, QSize size = {1000, 760});      // load() follows
    void load(const QString &file);
private:
    void go(int page, bool toItsEnd = false);
    void scroll(QScrollBar &bar, int by, bool turns);
    void zoom(int percent);
    void printReport();
    DataSet Vista{"Vista"};
    FIELDS(Vista, PAGINA, ZOOM)
    QPdfDocument report_;
    QString file_;
    QPdfView *view_;
    QLabel *count_;
    int page_ = 0;
};
