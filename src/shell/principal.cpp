#include "principal.h"
#include "acercade.h"
#include "dm.h"
#include "status.h"
#include "toolkit/form.h"
#include "toolkit/grid.h"
#include "toolkit/style.h"
#include <QCloseEvent>
#include <QDesktopServices>
#include <QKeyEvent>
#include <QMenuBar>
#include <QPainter>
#include <QScreen>
#include <QToolButton>
#include <QUrl>

// ---- the line at the foot

class StatusBar : public QWidget, public StatusLine {
public:
    StatusBar()
    {
        setFixedHeight(fontMetrics().height() + 8);
        right_ = QString("Rev: %1 BD: ").arg(revision) +
                 fdm.Quorvan.value("select REVI_FECHA from REVISION").date().toString("yyyy/MM/dd");
    }
protected:
    void draw(Kind kind, const QString &text) override
    {
        text_ = text;
        // Before a wait there is no later moment; after it the next turn will do, and mostly another wait comes first.
        if (kind == Idle) update(); else repaint();
    }
    void paintEvent(QPaintEvent *) override
    {
        const QColor sky("#a6caf0"), navy("#000080");
        QColor from = sky, to = navy, ink = Qt::black;
        if (kind() == Warning) { from = QColor("#e00000"); to = QColor("#800000"); ink = Qt::white; }
        if (kind() == Reminder) to = QColor("#ffff00");
        if (kind() == Waiting) { from = to = palette().color(QPalette::Highlight); ink = Qt::white; }
        QPainter p(this);
        QLinearGradient g(rect().topLeft(), rect().topRight());
        g.setColorAt(0, from);
        g.setColorAt(0.5, from);
        g.setColorAt(1, to);
        p.fillRect(rect(), g);
        const QRect inside = rect().adjusted(10, 0, -10, 0);
        const int revisionWidth = fontMetrics().horizontalAdvance(right_) + 20;
        p.setPen(ink);
        p.drawText(inside.adjusted(0, 0, -revisionWidth, 0), Qt::AlignVCenter,
            fontMetrics().elidedText(text_.simplified(), Qt::ElideRight, inside.width() - revisionWidth));
        p.setPen(kind() == Reminder ? Qt::black : Qt::white);
        p.drawText(inside, Qt::AlignVCenter | Qt::AlignRight, right_);
    }
private:
    QString text_, right_;
};

// ---- buttons

static void start(const Launch &launch)                   // once the form in front has what was typed
{
    Form *f = Desk::the->current();
    if (!f || f->flush(QApplication::focusWidget())) guarded(launch);
}

QToolButton *buttonFor(const MenuItem &e, int iconSize, Qt::ToolButtonStyle style)
{
    auto b = new QToolButton;
    b->setText(e.caption);
    b->setIcon(iconNamed(e.icon));
    b->setIconSize({iconSize, iconSize});
    b->setToolButtonStyle(style);
    b->setAutoRaise(true);
    b->setEnabled(e.launch.possible());
    b->setFocusPolicy(Qt::NoFocus);
    QObject::connect(b, &QToolButton::clicked, b, [launch = e.launch] { start(launch); });
    return b;
}

static QWidget *colored(QWidget *w, QPalette::ColorRole role)
{
    w->setBackgroundRole(role);
    w->setAutoFillBackground(true);
    return w;
}

static QLabel *label(
    const QString &text, double size, int weight = QFont::Normal, QPalette::ColorRole role = QPalette::WindowText)
{
    auto l = new QLabel(text);
    l->setForegroundRole(role);
    QFont f = l->font();
    f.setPointSizeF(size);
    f.setWeight(QFont::Weight(weight));
    l->setFont(f);
    return l;
}

static QWidget *taskBar(const QMenuBar &menus)
{
    auto bar = new QWidget;
    auto l = new QVBoxLayout(bar);
    l->setContentsMargins(4, 6, 4, 6);
    l->setSpacing(1);
    const bool low = qApp->primaryScreen()->availableSize().height() < 700;      // as a sharp one with large letters
    for (const MenuItem &i : tasks()) {
        QToolButton *b = buttonFor(i, low ? 16 : 24, low ? Qt::ToolButtonTextBesideIcon : Qt::ToolButtonTextUnderIcon);
        for (QAction *a : menus.actions())                // a letter of two neither would answer
            if (QKeySequence::mnemonic(a->text()) == QKeySequence::mnemonic(i.caption)) b->setShortcut({});
        b->setSizePolicy(QSizePolicy::Expanding, QSizePolicy::Preferred);
        if (!low) b->setMinimumHeight(b->iconSize().height() + b->fontMetrics().height() + 4);
        l->addWidget(b);
    }
    l->addStretch();
    return colored(bar, QPalette::Button);
}

static QIcon mark()
{
    QIcon icon;
    for (int size : {16, 24, 32, 48, 64, 128}) {
        QPixmap picture(size, size);
        picture.fill(Qt::transparent);
        QPainter p(&picture);
        drawMark(p, picture.rect());
        icon.addPixmap(picture);
    }
    return icon;
}

static QWidget *maker()
{
    auto b = new QToolButton;
    b->setIcon(qApp->windowIcon());
    b->setIconSize({16, 16});
    b->setText(" N I I F");
    b->setToolTip(webPage);
    b->setToolButtonStyle(Qt::ToolButtonTextBesideIcon);
    b->setAutoRaise(true);
    b->setFocusPolicy(Qt::NoFocus);
    QObject::connect(b, &QToolButton::clicked, b, [] { QDesktopServices::openUrl(QUrl(webPage)); });
    return b;
}

static QString personAndPlace()
{
    QString text = "Usuario: " + fdm.nombre_usuario;
    if (fdm.sucursal)
        text += QString("      Agencia: %1-%2")
                    .arg(fdm.sucursal)
                    .arg(fdm.Quorvan.value("select SUCU_NOMBRE from SUCURSALES where SUCU_ID = ?", {fdm.sucursal})
                             .text());
    return text;
}

// A till may stay open overnight.
static void keepToday(QLabel *l, const QString &before)
{
    const QDateTime now = QDateTime::currentDateTime();
    l->setText(before + "      " + QLocale().toString(now.date(), "dddd, MMMM dd, yyyy"));
    QTimer::singleShot(now.msecsTo(now.date().addDays(1).startOfDay()) + 1000, l, [=] { keepToday(l, before); });
}

static QWidget *titlePanel(const QPixmap &logo)
{
    auto panel = new QWidget;
    auto l = new QHBoxLayout(panel);
    l->setContentsMargins(12, 4, 12, 4);
    l->setSpacing(2);
    if (!logo.isNull()) {
        auto picture = new QLabel;
        QPixmap small = logo.scaledToHeight(int(44 * qApp->devicePixelRatio()), Qt::SmoothTransformation);
        small.setDevicePixelRatio(qApp->devicePixelRatio());
        picture->setPixmap(small);
        l->addWidget(picture);
        l->addSpacing(10);
    }
    auto names = new QVBoxLayout;
    names->setSpacing(1);
    QLabel *company = label(fdm.configuracion("GENERAL", "GENERAL", "NOMBRE COMPAÑIA"), 12.5, QFont::DemiBold),
           *who = label({}, 9.5, QFont::Normal, QPalette::PlaceholderText);
    keepToday(who, personAndPlace());
    for (QLabel *line : {company, who}) {
        line->setTextFormat(Qt::PlainText);
        line->setSizePolicy(QSizePolicy::Ignored, QSizePolicy::Preferred);
        names->addWidget(line);
    }
    l->addLayout(names, 1);
    for (const MenuItem &i : analyses()) l->addWidget(buttonFor(i, 20, Qt::ToolButtonTextUnderIcon));
    return colored(panel, QPalette::Base);
}

// ---- menus

static QMenu &menuAt(QMenuBar &bar, const QString &path)
{
    QMenu *at = nullptr;
    for (const QString &title : path.split('>')) {
        QMenu *next = nullptr;
        for (QAction *a : at ? at->actions() : bar.actions()) if (a->menu() && a->text() == title) next = a->menu();
        at = next ? next : at ? at->addMenu(title) : bar.addMenu(title);
    }
    return *at;
}

// Enabled while a form is open, and followed by the open ones.
static void followForms(QMenu &menu)
{
    const QList<QAction *> own = menu.actions();
    QObject::connect(&menu, &QMenu::aboutToShow, &menu, [&menu, own] {
        const QList<Form *> forms = Desk::the->forms();
        for (QAction *a : menu.actions()) if (!own.contains(a)) delete a;
        for (QAction *a : own) if (a->shortcut().isEmpty()) a->setEnabled(!forms.isEmpty());
        if (!forms.isEmpty()) menu.addSeparator();
        int n = 0;
        for (Form *f : forms) {
            QAction *a = menu.addAction(QString("&%1 %2").arg(++n).arg(f->windowTitle().replace('&', "&&")), &menu,
                [f] { Desk::the->raise(f); });
            a->setCheckable(true);
            a->setChecked(f == Desk::the->current());
        }
    });
}

void Tfprincipal::addMenus()
{
    for (const MenuPart &m : menus()) {
        QMenu &menu = menuAt(*menuBar(), m.path);
        for (const MenuItem &e : m.entries) {
            if (e.caption.isEmpty()) { menu.addSeparator(); continue; }
            QAction *a = menu.addAction(e.caption, this, [launch = e.launch] { start(launch); });
            a->setEnabled(e.launch.possible());
            if (e.keys.isEmpty()) continue;
            a->setShortcut(QKeySequence(e.keys));
            keys_ << a->shortcut()[0].toCombined();
        }
        if (m.path == "&Ventana") followForms(menu);
    }
    auto reload = new QAction(this);
    reload->setShortcut(QKeySequence("Ctrl+F1"));
    connect(reload, &QAction::triggered, this, [] { guarded([] { fdm.cargue_configuracion(); }); });
    addAction(reload);
}

// ---- the window

Tfprincipal::Tfprincipal()
{
    setWindowTitle("Quorvan - Facturación 2016");
    qApp->setWindowIcon(mark());
    addMenus();
    QWidget *sign = maker();
    // a taller one would part the menus from their line
    sign->setFixedHeight(menuBar()->sizeHint().height() - 2);
    menuBar()->setCornerWidget(sign);
    QPixmap logo;
    logo.loadFromData(fdm.logo_compania);
    auto middle = new QWidget;
    auto l = new QGridLayout(middle);
    l->setContentsMargins({});
    l->setSpacing(0);
    l->addWidget(titlePanel(logo), 0, 0, 1, 2);
    l->addWidget(taskBar(*menuBar()), 1, 0);
    l->addWidget(new Desk, 1, 1);
    Desk::the->backdrop(logo);
    l->addWidget(new StatusBar, 2, 0, 1, 2);
    l->setColumnStretch(1, 1);
    l->setRowStretch(1, 1);
    setCentralWidget(middle);
    qApp->installEventFilter(this);
}

// A field has uses of its own for Ctrl+A and Ctrl+E; here they belong to the menu. A list that isn't typed in marks all its rows.
bool Tfprincipal::eventFilter(QObject *o, QEvent *e)
{
    if (e->type() == QEvent::Shortcut && !static_cast<QShortcutEvent *>(e)->isAmbiguous())
        if (auto b = qobject_cast<QAbstractButton *>(o); b && !b->isCheckable()) {
            b->click();                                   // at once: Qt shows it pressed for a while, and loses what is typed then
            return true;
        }
    if (e->type() != QEvent::ShortcutOverride || !isActiveWindow()) return false;
    const auto key = static_cast<QKeyEvent *>(e);
    const QWidget *focus = QApplication::focusWidget();
    const auto grid = focus ? qobject_cast<const GridView *>(focus->parentWidget()) : nullptr;
    if (key->matches(QKeySequence::SelectAll) && grid && grid->isList()) key->accept();
    return keys_.contains(key->keyCombination().toCombined());
}

void Tfprincipal::closeEvent(QCloseEvent *e)
{
    if (!Desk::the->closeAll()) e->ignore();
}
