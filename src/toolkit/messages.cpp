#include "messages.h"
#include "style.h"
#include "textfile.h"
#include "typedahead.h"
#include <QAbstractButton>
#include <QDialogButtonBox>
#include <QDir>
#include <QElapsedTimer>
#include <QFileDialog>
#include <QGridLayout>
#include <QMessageBox>
#include <QPointer>
#include <QPrintDialog>
#include <QPrinter>
#include <QScreen>
#include <QStandardPaths>
#include <QWindow>
#include <deque>
#include <optional>

std::function<void(const std::exception &)> onError;
std::function<void(const QString &)> unexpected;
static std::deque<std::pair<QString, Answer>> answers;
static std::deque<ChosenFile> files;

void expect(const QString &text, Answer a) { answers.emplace_back(text, a); }
void expectFile(const QString &path, int filter) { files.push_back({path, filter}); }
QStringList takeExpected()
{
    QStringList left;
    for (auto &[text, a] : std::exchange(answers, {})) left << text;
    for (const ChosenFile &f : std::exchange(files, {})) left << f.path;
    return left;
}

QWidget *windowInFront()
{
    static QPointer<QWidget> last;                        // right after a question none is active yet
    if (QWidget *modal = QApplication::activeModalWidget()) last = modal;
    else if (QWidget *active = QApplication::activeWindow(); active && active->windowType() != Qt::SplashScreen) last = active;   // that closes by itself
    while (last && !last->isVisible() && last->parentWidget()) last = last->parentWidget()->window();      // a dialog that has just closed
    return last;
}

static QMessageBox::StandardButton buttonOf(Answer a)
{
    switch (a) {
    case Answer::Yes: return QMessageBox::Yes;
    case Answer::No: return QMessageBox::No;
    case Answer::Cancel: return QMessageBox::Cancel;
    case Answer::Abort: return QMessageBox::Abort;
    case Answer::Retry: return QMessageBox::Retry;
    case Answer::Ignore: return QMessageBox::Ignore;
    default: return QMessageBox::Ok;
    }
}
static QString captionOf(Answer a)
{
    switch (a) {
    case Answer::Yes: return "&Sí";
    case Answer::No: return "&No";
    case Answer::Cancel: return "&Cancelar";
    case Answer::Abort: return "&Abort";
    case Answer::Retry: return "&Retry";
    case Answer::Ignore: return "&Ignorar";
    default: return "&Aceptar";
    }
}

// Stands beside what it speaks of: below the line with the cursor, or above it. It hears nobody who types on without looking: a key
// counts when none came for a moment.
struct Message : QMessageBox {
    using QMessageBox::QMessageBox;
    bool eventFilter(QObject *o, QEvent *e) override
    {
        if (o != windowHandle() || (e->type() != QEvent::ShortcutOverride && e->type() != QEvent::KeyPress)) return QMessageBox::eventFilter(o, e);
        if (const qint64 pause = still_.restart(); pause > 5 && !chooses_) unread_ = pause < 300;  // one key comes several times
        static const QList<int> choosing{Qt::Key_Left, Qt::Key_Right, Qt::Key_Tab, Qt::Key_Backtab, Qt::Key_Alt};
        chooses_ = !unread_ && choosing.contains(static_cast<QKeyEvent *>(e)->key());       // a button, which the next one presses
        if (unread_) e->accept();                         // else it is a button's
        return unread_;
    }
    void setVisible(bool yes) override
    {
        if (!yes) TypedAhead::closes(*this);
        QMessageBox::setVisible(yes);
    }
    void showEvent(QShowEvent *e) override
    {
        QMessageBox::showEvent(e);
        still_.start();
        windowHandle()->installEventFilter(this);
        const QWidget *at = parentWidget() ? parentWidget()->focusWidget() : nullptr;
        if (!at) return;
        const QRect line = lineOf(at), room = screen()->availableGeometry();
        const int gap = 6, x = std::min(line.left(), room.right() - width());
        const int below = line.bottom() + gap + style()->pixelMetric(QStyle::PM_TitleBarHeight),
                  above = line.top() - gap - height();
        if (below + height() < room.bottom()) move(x, below);
        else if (above > room.top()) move(x, above);
    }
private:
    QElapsedTimer still_;
    bool unread_ = true, chooses_ = false;
};

static Answer show(
    const QString &text, std::vector<Answer> possible, QMessageBox::Icon icon, std::optional<Answer> onEnter = {})
{
    if (Gathered *g = Gathered::the) {
        if (possible.size() == 1) g->add(text);
        return onEnter.value_or(possible.front());
    }
    Answer planned = possible.back();
    if (unexpected) {
        if (!answers.empty() && answers.front().first == text) { planned = answers.front().second; answers.pop_front(); }
        else unexpected(text);
    }
    const QPointer<QWidget> asker = windowInFront();
    // its parent may go while it is open, and takes it along
    const QPointer<Message> shown = new Message(icon, QApplication::applicationDisplayName(), text, QMessageBox::NoButton, asker);
    Message &box = *shown;
    box.setTextFormat(Qt::PlainText);                      // names and servers' answers may hold "<"
    auto l = static_cast<QGridLayout *>(box.layout());     // at least as wide as its title with the window's buttons
    l->addItem(new QSpacerItem(box.fontMetrics().horizontalAdvance(box.windowTitle()) + 160, 0), l->rowCount(), 0, 1,
        l->columnCount());
    for (Answer a : possible) box.addButton(buttonOf(a))->setText(captionOf(a));
    box.setEscapeButton(buttonOf(possible.back()));
    box.setDefaultButton(buttonOf(onEnter.value_or(possible.front())));
    if (unexpected)
        QTimer::singleShot(0, &box, [&] {
            if (auto b = box.button(buttonOf(planned))) b->click();
            else box.reject();
        });
    const int pressed = TypedAhead::the().exec(box);
    delete shown.data();
    // Without a window manager nobody else gives the keys back to the window that asked.
    if (asker) asker->activateWindow();
    for (Answer a : possible) if (pressed == buttonOf(a)) return a;
    return possible.back();
}

static int told = 0;
int messagesTold() { return told; }
void tell(const QString &text)
{
    ++told;
    show(text, {Answer::Ok}, QMessageBox::Information);
}
void warn(const QString &text)
{
    ++told;
    if (!Gathered::the) QApplication::beep();
    show(text, {Answer::Ok}, QMessageBox::Critical);
}
bool ask(const QString &text) { return show(text, {Answer::Yes, Answer::No}, QMessageBox::Question) == Answer::Yes; }
bool confirm(const QString &text)
{
    return show(text, {Answer::Yes, Answer::No}, QMessageBox::Question, Answer::No) == Answer::Yes;
}
Answer choose(const QString &text, std::initializer_list<Answer> answers)
{
    return show(text, answers, QMessageBox::Question);
}
void report(const std::exception &e) { if (onError) onError(e); else warn(QString::fromUtf8(e.what())); }

// Keys and clicks that came during a long wait were for what was in front then. Those ahead of a short one still count.
struct Deaf : QObject {
    Deaf() : QObject(qApp)
    {
        qApp->installEventFilter(this);
        QTimer::singleShot(0, this, [this] { QTimer::singleShot(50, this, &QObject::deleteLater); });
    }
    bool eventFilter(QObject *, QEvent *e) override
    {
        switch (e->type()) {
        case QEvent::ShortcutOverride: e->accept(); return true;      // else it is the menu's
        case QEvent::KeyPress: case QEvent::MouseButtonPress: case QEvent::MouseButtonDblClick: return e->spontaneous();
        default: return false;
        }
    }
};
void ignoreTyped()
{
    TypedAhead::the().forget();
    if (!unexpected) new Deaf;                            // a test types when the program is through
}
static QElapsedTimer waiting;

Busy::Busy(const QString &text)
{
    waiting.start();
    QWidget *over = QApplication::activeWindow();
    if (!over) return;
    auto l = new QLabel(text, over);
    l->setTextFormat(Qt::PlainText);
    l->setFrameShape(QFrame::Box);
    l->setAutoFillBackground(true);
    l->setMargin(18);
    l->adjustSize();
    l->move((over->width() - l->width()) / 2, (over->height() - l->height()) / 3);
    l->show();
    l->repaint();                                         // at once: the program won't come to it
    label_ = l;
}
Busy::~Busy()
{
    delete label_;
    if (waiting.elapsed() > 1000) ignoreTyped();
}

static ChosenFile askForFile(const QStringList &filters, const QString &start, bool save)
{
    if (unexpected) {
        if (files.empty()) { unexpected("file dialog: " + start); return {}; }
        const ChosenFile f = files.front();
        files.pop_front();
        return f;
    }
    QWidget *asker = windowInFront();
    QString filter = filters.value(0);
    const QString path = save ? QFileDialog::getSaveFileName(asker, {}, start, filters.join(";;"), &filter)
                              : QFileDialog::getOpenFileName(asker, {}, start, filters.join(";;"), &filter);
    if (asker) asker->activateWindow();
    return {path, int(filters.indexOf(filter)) + 1};
}

static QString filesFolder = QStandardPaths::writableLocation(QStandardPaths::DocumentsLocation);

QString inFilesFolder(const QString &name)
{
    if (!QDir(filesFolder).exists()) filesFolder = QDir::homePath();
    return QDir(filesFolder).filePath(name);
}
static ChosenFile chooseFile(const QStringList &filters, const QString &proposed, bool save)
{
    const ChosenFile f = askForFile(filters, inFilesFolder(proposed), save);
    if (f) filesFolder = QFileInfo(f.path).absolutePath();
    return f;
}
ChosenFile saveFile(const QString &proposed, const QStringList &filters) { return chooseFile(filters, proposed, true); }
ChosenFile openFile(const QStringList &filters) { return chooseFile(filters, {}, false); }

QPrinter &usualPrinter()
{
    // never deleted: it would outlive the application
    static auto printer = new QPrinter(QPrinter::HighResolution);
    return *printer;
}
bool choosePrinter(QPrinter &p)
{
    if (unexpected) { unexpected("printer dialog"); return false; }
    QWidget *asker = windowInFront();
    QPrintDialog dialog(&p, asker);
    dialog.setWindowTitle("Configurar impresora");
    // it prints nothing
    if (auto buttons = dialog.findChild<QDialogButtonBox *>())
        buttons->button(QDialogButtonBox::Ok)->setText("&Aceptar");
    const bool chosen = dialog.exec() == QDialog::Accepted;
    if (asker) asker->activateWindow();
    return chosen;
}
