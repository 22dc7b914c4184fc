#include "typedahead.h"
#include <QApplication>
#include <QKeyEvent>
#include <QMessageBox>
#include <QScopedValueRollback>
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
    QTimer::singleShot(0, this, [this] { rest(); });                      // once whoever opened it has gone on, and taken its answer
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

bool TypedAhead::isBehind(const QWindow &window) const
{
    const QDialog *front = dialogs_.empty() ? nullptr : dialogs_.back().get();
    return !window.isVisible() || (front && front->windowHandle() != &window && window.type() != Qt::Popup);
}

bool TypedAhead::eventFilter(QObject *o, QEvent *e)
{
    if (!o->isWindowType() || e == sent_) return false;
    const auto window = static_cast<QWindow *>(o);
    if (e->type() == QEvent::KeyPress && accents(*window, *static_cast<QKeyEvent *>(e))) return true;
    if (isAsked()) return false;
    const bool behind = isBehind(*window);
    switch (e->type()) {
    case QEvent::MouseMove: case QEvent::Wheel: case QEvent::TouchBegin: return behind;
    case QEvent::Close:
        if (behind) e->ignore();
        return behind;
    case QEvent::MouseButtonPress: case QEvent::MouseButtonDblClick:
        if (behind) return true;
        [[fallthrough]];
    case QEvent::MouseButtonRelease:
        if (typed_.empty()) return false;
        break;
    case QEvent::ShortcutOverride: case QEvent::KeyPress: case QEvent::KeyRelease:
        if (behind || turns_ || !typed_.empty()) break;
        if (e->type() == QEvent::KeyPress) rest();
        return false;
    default: return false;
    }
    if (e->type() == QEvent::ShortcutOverride) e->accept();               // else it is the menu's
    else typed_.push_back({std::unique_ptr<QEvent>(e->clone()), window});
    if (!next_.isActive()) next_.start(0);
    return true;
}

void TypedAhead::forget()
{
    typed_.clear();
    since_.invalidate();
}

bool TypedAhead::Typed::isKey() const { return event->type() == QEvent::KeyPress || event->type() == QEvent::KeyRelease; }

// What a key has put off may put off more.
void TypedAhead::rest()
{
    turns_ = 4;
    next_.start(0);
}

void TypedAhead::send()
{
    if (isAsked()) forget();
    if (turns_ && --turns_) return next_.start(0);
    if (typed_.empty()) return;
    const bool isKey = typed_.front().isKey();
    QWidget *to = dialogs_.empty() ? QApplication::activeWindow() : dialogs_.back();
    if (isKey && (!to || (typed_.front().into != to->windowHandle() && !hasFocus(*to)))) {
        if (!since_.isValid()) since_.start();
        if (since_.elapsed() < 1000) return next_.start(5);
        return forget();                                  // he has turned to another program
    }
    since_.invalidate();
    const Typed next = std::move(typed_.front());
    typed_.pop_front();
    const bool ends = next.event->type() == QEvent::KeyRelease;           // and does nothing
    ends ? next_.start(0) : rest();                       // it may open a dialog, and wait there
    QWindow *const window = isKey ? to->windowHandle() : next.into.get();
    if (!isKey && (!window || isBehind(*window))) return;
    const QScopedValueRollback sent(sent_, static_cast<const QEvent *>(next.event.get()));
    QCoreApplication::sendEvent(window, next.event.get());
    if (next_.isActive() && !ends) rest();                // behind what it has put off
}

// ---- accents

// Qt hands over a letter with its accent at once, before those that were typed earlier and still wait: "íGarca". Here it keeps its place.
void TypedAhead::prepare()
{
#ifdef HAVE_XCB
    if (qEnvironmentVariableIsEmpty("QT_IM_MODULE")) qputenv("QT_IM_MODULE", "none");
#endif
}

bool TypedAhead::accents(QWindow &window, const QKeyEvent &key)
{
    static const QString marks = u"\u0300\u0301\u0302\u0303\u0304\u0306\u0307\u0308\u030a\u030b\u030c\u0327\u0328"_qs, alone = u"`'^~¯˘˙\"°˝ˇ¸˛"_qs;
    const int typed = key.key() - Qt::Key_Dead_Grave, before = accent_;
    const bool again = typed == before;
    if (typed >= 0 && typed < marks.size() && !again) {
        accent_ = typed;
        return true;
    }
    const bool isShift = (key.key() >= Qt::Key_Shift && key.key() <= Qt::Key_ScrollLock) || key.key() == Qt::Key_AltGr;
    if (before < 0 || isShift) return false;              // for a capital letter
    accent_ = -1;
    if (key.text().isEmpty() && !again) return false;     // an arrow
    const QString whole = again || key.text() == " " ? QString(alone[before]) : (key.text() + marks[before]).normalized(QString::NormalizationForm_C);
    if (whole.size() != 1) return false;
    QKeyEvent accented(QEvent::KeyPress, again ? whole[0].unicode() : key.key(), key.modifiers(), whole);
    QCoreApplication::sendEvent(&window, &accented);
    return true;
}
