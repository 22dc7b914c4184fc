#include "typedahead.h"
#include <QApplication>
#include <QKeyEvent>
#include <QMessageBox>
#include <QScopedValueRollback>
#include <QWindow>
#include <algorithm>
#ifdef HAVE_XCB
#include <xcb/xcb.h>
#endif

// Qt may take a window for the active one before X does, and then never learns that its focus is back elsewhere. It also asks for the
// focus as of the last event, to which X pays no heed when it has moved since.
#ifdef HAVE_XCB
static xcb_connection_t *x11()
{
    const auto x = qGuiApp->nativeInterface<QNativeInterface::QX11Application>();
    return x ? x->connection() : nullptr;
}
static bool hasFocus(const QWidget &window)
{
    if (!window.isActiveWindow() || !x11()) return window.isActiveWindow();
    const auto now = xcb_get_input_focus_reply(x11(), xcb_get_input_focus(x11()), nullptr);
    const bool has = now && now->focus == window.winId();
    free(now);
    return has;
}
static void takeFocus(QWidget &window)
{
    if (x11()) xcb_set_input_focus(x11(), XCB_INPUT_FOCUS_PARENT, xcb_window_t(window.winId()), XCB_CURRENT_TIME);
}
#else
static bool hasFocus(const QWidget &window) { return window.isActiveWindow(); }
static void takeFocus(QWidget &) {}
#endif

TypedAhead &TypedAhead::the()
{
    static auto one = new TypedAhead;
    return *one;
}

TypedAhead::TypedAhead() : QObject(qApp)
{
    qApp->installEventFilter(this);
    next_.setSingleShot(true);
    connect(&next_, &QTimer::timeout, this, [this] { send(); });
}

int TypedAhead::exec(QDialog &dialog)
{
    if (qobject_cast<QMessageBox *>(&dialog)) forget();
    dialogs_.push_back(&dialog);
    const int answer = dialog.exec();
    dialogs_.pop_back();
    QTimer::singleShot(0, this, [this] { next_.start(0); });              // once whoever opened it has gone on, and taken its answer
    return answer;
}

// Qt drops what comes for a window that is marked as blocked. It marks them when they get a parent, and a dialog that has none itself
// blocks nobody just then; the rest is seen to below.
void TypedAhead::opened(const QDialog &dialog)
{
    QWindow *const window = dialog.windowHandle(), *const behind = window->transientParent();
    if (!behind) return;
    const auto modality = window->modality();
    window->setTransientParent(nullptr);
    window->setModality(Qt::WindowModal);
    behind->setTransientParent(behind->transientParent());
    window->setModality(modality);
    window->setTransientParent(behind);
}

// Who asks for the keys only once the dialog has gone loses those that are typed meanwhile.
void TypedAhead::closes(const QDialog &dialog)
{
    QWidget *const asker = dialog.parentWidget();
    if (!asker || !dialog.isVisible()) return;
    const bool had = hasFocus(dialog);
    asker->window()->activateWindow();
    if (had) takeFocus(*asker->window());                 // nobody is called away from another program
}

// By a message, or for a file.
bool TypedAhead::isAsked() const
{
    QWidget *modal = QApplication::activeModalWidget();
    return modal && (qobject_cast<QMessageBox *>(modal) || std::ranges::find(dialogs_, modal) == dialogs_.end());
}

bool TypedAhead::eventFilter(QObject *o, QEvent *e)
{
    if (!o->isWindowType() || e == sent_ || isAsked()) return false;
    const auto window = static_cast<const QWindow *>(o);
    const QDialog *front = dialogs_.empty() ? nullptr : dialogs_.back().get();
    const bool behind = !window->isVisible() || (front && front->windowHandle() != window && window->type() != Qt::Popup);
    switch (e->type()) {
    case QEvent::MouseButtonPress: case QEvent::MouseButtonDblClick: case QEvent::MouseMove: case QEvent::Wheel: case QEvent::TouchBegin:
        return behind;
    case QEvent::Close:
        if (behind) e->ignore();
        return behind;
    case QEvent::ShortcutOverride: case QEvent::KeyPress: case QEvent::KeyRelease: break;
    default: return false;
    }
    if (!behind && keys_.empty()) return false;
    if (e->type() == QEvent::ShortcutOverride) e->accept();               // else it is the menu's
    else keys_.emplace_back(static_cast<QKeyEvent *>(e)->clone());
    if (!next_.isActive()) next_.start(0);
    return true;
}

void TypedAhead::forget()
{
    keys_.clear();
    since_.invalidate();
}

void TypedAhead::send()
{
    if (isAsked()) forget();
    if (keys_.empty()) return;
    QWidget *to = dialogs_.empty() ? QApplication::activeWindow() : dialogs_.back();
    if (!to || !hasFocus(*to)) {
        if (!since_.isValid()) since_.start();
        if (since_.elapsed() < 1000) return next_.start(5);
        return forget();                                  // he has turned to another program
    }
    since_.invalidate();
    const auto key = std::move(keys_.front());
    keys_.pop_front();
    next_.start(0);                                       // it may open a dialog, and wait there
    const QScopedValueRollback sent(sent_, static_cast<const QEvent *>(key.get()));
    QCoreApplication::sendEvent(to->windowHandle(), key.get());
    if (next_.isActive()) next_.start(0);                 // behind what it has put off
}
