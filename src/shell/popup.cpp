#include "popup.h"
#include "toolkit/form.h"
#include "toolkit/gridtable.h"
#include "toolkit/messages.h"
#include "toolkit/style.h"
#include <QBoxLayout>
#include <QGraphicsOpacityEffect>
#include <QKeyEvent>
#include <QLabel>
#include <QPropertyAnimation>
#include <QRegularExpression>
#include <QShortcut>
#include <QToolButton>

Popup::Popup(QWidget &window, Place place, const QString &key) : QFrame(&window), place_(place), key_(key)
{
    hide();
    setFrameShape(Box);
    setAutoFillBackground(true);
    const auto label = [] {
        auto l = new QLabel;
        l->setTextFormat(Qt::PlainText);
        l->setWordWrap(true);
        return l;
    };
    count_ = label();
    text_ = label();
    details_ = label();
    QFont bold = text_->font();
    bold.setBold(true);
    text_->setFont(bold);
    auto l = new QVBoxLayout(this);
    l->setContentsMargins(10, 4, 4, 8);
    l->setSpacing(2);
    l->addLayout(buttons_ = new QHBoxLayout);
    buttons_->setSpacing(0);
    buttons_->addWidget(count_, 1);
    l->addWidget(text_);
    l->addWidget(details_);
    auto effect = new QGraphicsOpacityEffect(this);
    effect->setOpacity(0);
    setGraphicsEffect(effect);
    fading_ = new QPropertyAnimation(effect, "opacity", this);
    window.installEventFilter(this);
    if (Desk::the)
        connect(Desk::the, &Desk::activated, this, [this] {
            listen(false);                                // who opens a form types there
            if (isVisible()) this->place();
        });
    connect(qApp, &QApplication::focusChanged, this, [this] { if (isVisible()) QTimer::singleShot(0, this, [this] { this->place(); }); });
    connect(new QShortcut(QKeySequence(key), this), &QShortcut::activated, this, [this] { listen(!listens_); });
}

void Popup::button(const QString &icon, const QString &tip, int key, std::function<void()> press)
{
    auto b = new QToolButton;
    b->setIcon(iconNamed(icon));
    b->setToolTip(tip);
    b->setAutoRaise(true);
    b->setFocusPolicy(Qt::NoFocus);
    connect(b, &QToolButton::clicked, this, [press = std::move(press)] { guarded(press); });
    buttons_->addWidget(b);
    keys_.emplace_back(key, b);
}

void Popup::fade(double to)
{
    fading_->stop();
    fading_->setEndValue(to);
    fading_->start();
}

void Popup::show(const std::vector<Notice> &all)
{
    all_ = all;
    at_ = 0;
    turn(0);
    QFrame::show();
    raise();
    fade(quiet);
}

void Popup::turn(int by)
{
    if (all_.empty()) return;
    at_ = size_t(std::clamp(int(at_) + by, 0, int(all_.size()) - 1));
    count_->setText(QString("%1 of %2      %3").arg(at_ + 1).arg(all_.size()).arg(key_));
    static const QRegularExpression longWord("(\\S{24})(?=\\S)");         // an address, say; lines end only between words
    text_->setText(QString(current().text).replace(longWord, "\\1" + QString(QChar(0x200b))));
    QStringList keys;
    for (auto &[key, b] : keys_)
        keys << QString((key == Qt::Key_Left ? "←" : key == Qt::Key_Right ? "→" : QKeySequence(key).toString()) + ": " + b->toolTip())
                    .replace(' ', QChar::Nbsp);
    details_->setText(listens_ ? current().details + "\n\n" + keys.join("   ") : current().details);
    QPalette p = palette();
    p.setColor(QPalette::Window, current().color);
    p.setColor(QPalette::WindowText, Qt::black);
    setPalette(p);
    place();
}

void Popup::drop()
{
    all_.erase(all_.begin() + std::ptrdiff_t(at_));
    if (all_.empty()) leave(); else turn(0);
}

// Where sums and keys begin in the form in front: below the rows of its last list, or with its buttons.
static int footOf(const QWidget &window)
{
    const Form *form = Desk::the ? Desk::the->current() : nullptr;
    if (!form || !window.isAncestorOf(form)) return 0;
    int foot = 0;
    for (const GridView *g : form->findChildren<GridView *>())
        if (g->isVisible()) foot = std::max(foot, g->mapTo(&window, QPoint(0, g->table()->height())).y());
    return foot || !form->foot() ? foot : form->foot()->mapTo(&window, QPoint()).y();
}
void Popup::place()
{
    const int width = 340, height = std::max(100, layout()->heightForWidth(width));
    QRect room = parentWidget()->rect().adjusted(0, 0, -8, -36);          // the status line stays in sight
    if (const int foot = footOf(*parentWidget()); place_ == Corner && foot > height) room.setBottom(std::min(room.bottom(), foot));
    QRect at(0, 0, width, height);
    if (place_ == Middle) at.moveCenter(room.center());
    else at.moveBottomRight(room.bottomRight());
    setGeometry(at);
}

void Popup::leave()
{
    if (isHidden()) return;
    listen(false);
    hide();
    if (gone_) gone_();
}

void Popup::listen(bool yes)
{
    if (listens_ == yes) return;
    listens_ = yes;
    setLineWidth(yes ? 3 : 1);
    fade(yes ? 1 : quiet);
    if (yes) qApp->installEventFilter(this); else qApp->removeEventFilter(this);
    turn(0);
}

void Popup::choose() { if (click_) guarded([this] { click_(Notice(current())); }); }
void Popup::mouseReleaseEvent(QMouseEvent *e) { if (rect().contains(e->pos())) choose(); }

// What it has no use for belongs to the form again, and so does all that follows.
bool Popup::key(int key)
{
    const bool chooses = click_ && (key == Qt::Key_Return || key == Qt::Key_Enter);
    if (chooses) choose();
    for (auto &[its, b] : keys_)
        if (its == key) {
            b->click();
            return true;
        }
    const bool alone = key >= Qt::Key_Shift && key <= Qt::Key_ScrollLock;
    if (!chooses && !alone) listen(false);
    return chooses;
}

bool Popup::eventFilter(QObject *o, QEvent *e)
{
    if (o == parentWidget() && e->type() == QEvent::Resize && isVisible()) place();
    if (!listens_ || QApplication::activeModalWidget()) return false;
    if (e->type() == QEvent::MouseButtonPress && o->isWidgetType() && o != this && !isAncestorOf(static_cast<QWidget *>(o))) listen(false);
    if (e->type() != QEvent::KeyPress || !o->isWidgetType()) return false;
    return key(static_cast<QKeyEvent *>(e)->key());
}
