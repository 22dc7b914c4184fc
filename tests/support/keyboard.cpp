#include "keyboard.h"
#include "toolkit/style.h"
#include "toolkit/typedahead.h"
#include <QKeyEvent>
#include <QMainWindow>
#include <QTest>

static QMainWindow *window;
static Desk *desk;

void showDesk()
{
    if (!window) {
        useSkin(210, 60);
        window = new QMainWindow;
        window->setCentralWidget(desk = new Desk);
        window->resize(1366, 740);
    }
    Desk::the = desk;                                     // another main window may have come and gone
    window->show();
    window->activateWindow();
    (void)QTest::qWaitForWindowActive(window);
}

std::function<void()> afterwards;
void settle()
{
    for (int i = 0; i < 4; i = TypedAhead::the().waits() ? 0 : i + 1) {
        QCoreApplication::processEvents();
        QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
    }
    if (afterwards) afterwards();
}

Form &show(Form *f)
{
    if (!f) throw std::runtime_error("the form could not be made");
    if (!f->parentWidget()) Desk::the->show(f);
    settle();
    return *f;
}
Form &open(const char *name) { return show(Form::open(name)); }

static QWindow *target()
{
    QWidget *w = QApplication::activeModalWidget() ? QApplication::activeModalWidget()
                 : QApplication::activeWindow()    ? QApplication::activeWindow()
                                                   : window;
    return w->windowHandle();
}
void press(const char *keys, int times)
{
    const QKeyCombination k = QKeySequence(keys)[0];
    for (int i = 0; i < times; ++i) {
        QTest::keyClick(target(), k.key(), k.keyboardModifiers());
        settle();
    }
}
void type(const QString &text)
{
    for (const QChar c : text)
        QTest::sendKeyEvent(QTest::Click, target(), Qt::Key(c.toUpper().unicode()), c, Qt::NoModifier);
    settle();
}

void typeAhead(std::initializer_list<const char *> keys)
{
    for (const QString key : keys)
        for (const auto what : {QEvent::KeyPress, QEvent::KeyRelease})
            QCoreApplication::postEvent(target(), new QKeyEvent(what, QKeySequence(key)[0].key(), {}, key.size() == 1 ? key : QString()));
}

void fill(std::initializer_list<const char *> cells)
{
    for (const char *text : cells) {
        type(text);
        press("Return");
    }
}

static QWidget *inputOf(QWidget &form, const char *name)
{
    for (QWidget *w : form.findChildren<QWidget *>(name)) if (w->isVisible()) return w;
    throw std::runtime_error(std::string("nothing shown is named ") + name);
}
void line(const char *code, const char *quantity)
{
    type(code); press("Return"); type(quantity); press("Down");
}

void go(QWidget &form, const char *field) { inputOf(form, field)->setFocus(Qt::TabFocusReason); settle(); }
void enter(QWidget &form, const char *field, const QString &text) { go(form, field); type(text); press("Return"); }

GridView &grid(QWidget &form, const char *set)
{
    auto g = form.findChild<GridView *>(set);
    if (!g) throw std::runtime_error(std::string("no grid shows ") + set);
    return *g;
}
QString cell(QWidget &form, const char *set, int row, const char *field)
{
    GridView &g = grid(form, set);
    for (size_t c = 0; c < g.columns().size(); ++c) if (g.columns()[c].field->name == field) return g.cell(row, int(c));
    throw std::runtime_error(std::string("the grid has no column ") + field);
}

QString focus()
{
    for (QWidget *w = QApplication::focusWidget(); w; w = w->parentWidget())
        if (!w->objectName().isEmpty() && !w->objectName().startsWith("qt_")) return w->objectName();
    return "nothing";
}

// As soon as a dialog waits for its user, and no earlier step is still at work in it.
static void whenAsked(QObject *context, const QString &form, const std::function<void(Form &)> &step)
{
    static QList<QWidget *> busy;
    QTimer::singleShot(10, context, [=] {
        QWidget *window = QApplication::activeModalWidget();
        Form *f = window ? window->findChild<Form *>(form) : nullptr;
        if (!f || !f->isAncestorOf(QApplication::focusWidget()) || busy.contains(window))
            return whenAsked(context, form, step);
        busy << window;
        settle();
        guarded([&] { step(*f); });
        busy.removeOne(window);
    });
}
static void endIn(Form &f)
{
    if (!f.isVisible()) return;
    ADD_FAILURE() << f.windowTitle().toStdString() << " is still open";
    f.window()->hide();
}

void inDialogs(std::vector<std::function<void()>> steps, const std::function<void()> &something)
{
    QObject person;
    std::function<void(size_t)> next = [&](size_t i) {
        whenAsked(&person, {}, [&, i](Form &f) {
            if (i == steps.size()) return endIn(f);
            next(i + 1);
            steps[i]();
        });
    };
    next(0);
    something();
}
Form::Result exec(const char *name, std::vector<std::function<void()>> steps)
{
    const auto form = Form::make(name);
    if (!form) throw std::runtime_error("the form could not be made");
    Form::Result answer = Form::None;
    inDialogs(std::move(steps), [&] { answer = form->exec(); });
    return answer;
}

InDialog::InDialog(const char *form, std::function<void(Form &)> steps) : name_(form)
{
    whenAsked(this, form, [this, steps](Form &f) { done_ = true; steps(f); endIn(f); });
}

void saveUnprinted(const char *print)
{
    InDialog paper(print, [](Form &) { press("Esc"); });
    press("F2");
}

void closeForms()
{
    if (!Desk::the) return;
    // A test may end with something typed: only the questions that it announced are of interest.
    const auto fails = std::exchange(unexpected, [fails = unexpected](const QString &text) {
        if (text != "Si sale ahora perderá los datos no grabados, continuar?") fails(text);
    });
    const bool closed = Desk::the->closeAll();
    unexpected = fails;
    for (Form *f : Desk::the->forms()) f->keepsNothing();
    if (!closed) Desk::the->closeAll();
    settle();
    EXPECT_TRUE(Desk::the->forms().isEmpty()) << "a form refused to close";
    for (Form *f : Desk::the->forms()) delete f->parentWidget();
}

void picture(QWidget &of, const char *file) { settle(); of.grab().save(file); }
