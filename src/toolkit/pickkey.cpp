#include "pickkey.h"
#include "fields.h"
#include "form.h"
#include "grid.h"
#include <QKeyEvent>

namespace {
struct PickKey : QObject {
    PickKey(Form &f, const char *k, std::initializer_list<const Field *> c)
        : QObject(&f), form(f), key(QKeySequence(k)[0]), codes(c)
    {
        qApp->installEventFilter(this);                   // before the form sees the key
    }
    bool isCode(const QWidget *line) const
    {
        const Field *f = nullptr;
        for (const QWidget *w = line; w != &form && !f; w = w->parentWidget()) {
            if (auto edit = qobject_cast<const FieldWidget *>(w)) f = &edit->field;
            else if (auto grid = qobject_cast<const GridView *>(w)) f = grid->column();
        }
        return std::ranges::find(codes, f) != codes.end();
    }
    bool eventFilter(QObject *o, QEvent *e) override
    {
        if (e->type() != QEvent::KeyPress || static_cast<QKeyEvent *>(e)->keyCombination() != key) return false;
        QWidget *list = QApplication::activePopupWidget();            // of what was typed there before
        auto line = qobject_cast<QLineEdit *>(list ? list->focusProxy() : o);
        if (!line || line != QApplication::focusWidget() || !form.isAncestorOf(line)) return false;
        const QString typed = line->text();
        if (!line->isModified() || typed.isEmpty() || typed.startsWith('?') || !isCode(line)) return false;
        if (list) list->hide();
        line->setText('?' + typed);
        if (!line->property("cellEditor").toBool()) emit line->textEdited(line->text());
        form.flush(line);
        return true;
    }
    Form &form;
    const QKeyCombination key;
    const std::vector<const Field *> codes;
};
}

void searches(Form &form, const char *key, std::initializer_list<const Field *> codes) { new PickKey(form, key, codes); }
