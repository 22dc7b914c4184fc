#include "popup.h"
#include "toolkit/messages.h"
#include "toolkit/style.h"
#include <QBoxLayout>
#include <QKeyEvent>
#include <QLabel>
#include <QShortcut>
#include <QToolButton>

Popup::Popup(QWidget &window, Place place, const QString &key) : QFrame(&window), place_(place), key_(key)
{
    hide();
    setFrameShape(Box);
    setAutoFillBackground(true);
    setFocusPolicy(Qt::TabFocus);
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
    window.installEventFilter(this);
    connect(new QShortcut(QKeySequence(key), this), &QShortcut::activated, this, [this] { reach(); });
}

QToolButton &Popup::button(const QString &icon, const QString &tip, std::function<void()> press)
{
    auto b = new QToolButton;
    b->setIcon(iconNamed(icon));
    b->setToolTip(tip);
    b->setAutoRaise(true);
    b->setFocusPolicy(Qt::TabFocus);
    connect(b, &QToolButton::clicked, this, [press = std::move(press)] { guarded(press); });
    buttons_->addWidget(b);
    return *b;
}

void Popup::show(const std::vector<Notice> &all)
{
    all_ = all;
    at_ = 0;
    turn(0);
    QFrame::show();
    raise();
}

void Popup::turn(int by)
{
    at_ = size_t(std::clamp(int(at_) + by, 0, int(all_.size()) - 1));
    count_->setText(QString("%1 of %2      %3").arg(at_ + 1).arg(all_.size()).arg(key_));
    text_->setText(current().text);
    details_->setText(current().details);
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

void Popup::place()
{
    const int width = 340, height = std::max(100, layout()->heightForWidth(width));
    const QRect room = parentWidget()->rect().adjusted(0, 0, -8, -36);    // the status line stays in sight
    QRect at(0, 0, width, height);
    if (place_ == Middle) at.moveCenter(room.center());
    else at.moveBottomRight(room.bottomRight());
    setGeometry(at);
}

void Popup::leave()
{
    if (isHidden()) return;
    const bool had = isAncestorOf(QApplication::focusWidget()) || hasFocus();
    hide();
    if (had && before_) before_->setFocus();
    if (gone_) gone_();
}

void Popup::reach()
{
    if (isAncestorOf(QApplication::focusWidget()) || hasFocus()) {
        if (before_) before_->setFocus();
        return;
    }
    before_ = QApplication::focusWidget();
    setFocus();
}

void Popup::choose() { if (click_) guarded([this] { click_(Notice(current())); }); }
void Popup::mouseReleaseEvent(QMouseEvent *e) { if (rect().contains(e->pos())) choose(); }

void Popup::keyPressEvent(QKeyEvent *e)
{
    switch (e->key()) {
    case Qt::Key_Left: case Qt::Key_Up: return turn(-1);
    case Qt::Key_Right: case Qt::Key_Down: return turn(1);
    case Qt::Key_Return: case Qt::Key_Enter:
        if (auto b = qobject_cast<QToolButton *>(QApplication::focusWidget())) return b->click();
        return choose();
    case Qt::Key_Escape: return leave();
    default: QFrame::keyPressEvent(e);
    }
}

bool Popup::focusNextPrevChild(bool next)
{
    const QList<QToolButton *> all = findChildren<QToolButton *>();
    const qsizetype at = all.indexOf(QApplication::focusWidget()) + (next ? 1 : -1);
    (at < 0 ? all.last() : all[at % all.size()])->setFocus(Qt::TabFocusReason);
    return true;
}

bool Popup::eventFilter(QObject *, QEvent *e)
{
    if (e->type() == QEvent::Resize && isVisible()) place();
    return false;
}
