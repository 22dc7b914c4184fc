#include "form.h"
#include "button.h"
#include "fields.h"
#include "grid.h"
#include "style.h"
#include "typedahead.h"
#include <QAbstractButton>
#include <QAbstractItemView>
#include <QCloseEvent>
#include <QDialog>
#include <QHeaderView>
#include <QKeyEvent>
#include <QMdiArea>
#include <QMdiSubWindow>
#include <QMenu>
#include <QPainter>
#include <QPlainTextEdit>
#include <QScreen>
#include <QScopedValueRollback>
#include <QScrollArea>
#include <QTableView>

// ---- layout

// At the foot of every form the keys stand in their order from the left, and the way out at the right edge.
static int rank(const QWidget *w)
{
    const auto b = qobject_cast<const KeyButton *>(w);
    if (!b) return INT_MAX - 1;
    const int key = b->key ? b->key : keyOf(b->text());
    return key == Qt::Key_Escape ? INT_MAX : key ? key : INT_MAX - 2;
}
static bool leaves(const QWidget *w) { return rank(w) == INT_MAX; }
static std::vector<QWidget *> inOrder(std::vector<QWidget *> parts)
{
    std::stable_sort(parts.begin(), parts.end(), [](auto a, auto b) { return rank(a) < rank(b); });
    return parts;
}

// A line whose fields are all hidden leaves no gap in its column, and takes no clicks from those above it.
struct Part : QWidgetItem {
    using QWidgetItem::QWidgetItem;
    bool isEmpty() const override { return QWidgetItem::isEmpty() || !wid->sizeHint().height(); }
    void setGeometry(const QRect &r) override
    {
        if (!wid->isHidden() && isEmpty()) wid->resize(0, 0);
        else QWidgetItem::setGeometry(r);
    }
};

QWidget &boxed(bool down, const std::vector<QWidget *> &given)
{
    const bool foot = !down && std::any_of(given.begin(), given.end(), leaves);
    const std::vector<QWidget *> parts = foot ? inOrder(given) : given;
    auto w = new QWidget;
    w->setProperty("column", down);
    auto l = new QBoxLayout(down ? QBoxLayout::TopToBottom : QBoxLayout::LeftToRight, w);
    l->setContentsMargins(0, 0, 0, 0);
    l->setSpacing(down ? 8 : 10);
    for (QWidget *p : parts) {
        const auto policy = down ? p->sizePolicy().verticalPolicy() : p->sizePolicy().horizontalPolicy();
        if (foot && leaves(p)) l->addStretch();
        auto part = new Part(p);
        if (down && qobject_cast<KeyButton *>(p)) part->setAlignment(Qt::AlignRight);
        if (!down && p->property("column").toBool() && !(p->sizePolicy().verticalPolicy() & QSizePolicy::ExpandFlag))
            part->setAlignment(Qt::AlignTop);
        if (!down && p->property("bottom").toBool()) part->setAlignment(Qt::AlignBottom);
        p->setParent(w);
        l->addItem(part);
        l->setStretch(l->count() - 1, policy & QSizePolicy::ExpandFlag ? 1 : 0);
    }
    const auto grows = [&](bool vertical) {
        for (QWidget *p : parts)
            if ((vertical ? p->sizePolicy().verticalPolicy() : p->sizePolicy().horizontalPolicy()) &
                QSizePolicy::ExpandFlag)
                return true;
        return false;
    };
    if (!down && !foot && !grows(false)) l->addStretch();
    w->setSizePolicy(foot || grows(false) ? QSizePolicy::Expanding : QSizePolicy::Preferred,
        grows(true) ? QSizePolicy::Expanding : QSizePolicy::Maximum);
    return *w;
}
// Lines of about as many parts each, the last part at the right edge.
class WrappingLayout : public QLayout {
public:
    ~WrappingLayout() override { while (auto i = takeAt(0)) delete i; }
    void addItem(QLayoutItem *i) override { items_ << i; }
    int count() const override { return int(items_.size()); }
    QLayoutItem *itemAt(int i) const override { return items_.value(i); }
    QLayoutItem *takeAt(int i) override { return i < items_.size() ? items_.takeAt(i) : nullptr; }
    QSize sizeHint() const override { return minimumSize(); }
    QSize minimumSize() const override
    {
        QSize s;
        for (auto i : items_) s = s.expandedTo(i->minimumSize());
        return s;
    }
    bool hasHeightForWidth() const override { return true; }
    int heightForWidth(int w) const override { return place(QRect(0, 0, w, 0), false); }
    void setGeometry(const QRect &r) override { QLayout::setGeometry(r); place(r, true); }
private:
    int place(const QRect &r, bool really) const
    {
        QList<QLayoutItem *> shown;
        int total = 0, high = 0;
        for (auto i : items_) {
            if (i->isEmpty()) continue;
            shown << i;
            total += i->sizeHint().width() + spacing();
            high = std::max(high, i->sizeHint().height());
        }
        if (shown.isEmpty()) return 0;
        const int lines = std::max(1, (total - spacing() + r.width() - 1) / std::max(1, r.width())),
                  each = int(shown.size() + lines - 1) / lines;
        for (int i = 0, x = r.left(), y = r.top(); really && i < shown.size(); ++i) {
            if (i && i % each == 0) { x = r.left(); y += high + spacing(); }
            const int w = shown[i]->sizeHint().width();
            if (i == shown.size() - 1) x = std::max(x, r.right() + 1 - w);
            shown[i]->setGeometry(QRect(x, y, w, high));
            x += w + spacing();
        }
        return lines * (high + spacing()) - spacing();
    }
    QList<QLayoutItem *> items_;
};
QWidget &wrapped(const std::vector<QWidget *> &parts)
{
    auto w = new QWidget;
    auto l = new WrappingLayout;
    w->setLayout(l);
    l->setContentsMargins(0, 0, 0, 0);
    l->setSpacing(6);
    for (QWidget *p : inOrder(parts)) {
        l->addWidget(p);
        if (p->property("bottom").toBool()) l->setAlignment(p, Qt::AlignBottom);          // beside a field, not its label
    }
    w->setSizePolicy(QSizePolicy::Preferred, QSizePolicy::Maximum);
    return *w;
}
QWidget &Gap()
{
    auto w = new QWidget;
    w->setSizePolicy(QSizePolicy::Expanding, QSizePolicy::Ignored);
    return *w;
}
QWidget &Text(const QString &text)
{
    auto l = new QLabel(text);
    l->setWordWrap(text.size() > 60);
    return *l;
}
QWidget &Heading(const QString &text)
{
    auto l = new QLabel(text.trimmed());                  // flush with what stands below
    QFont f = l->font();
    f.setPointSizeF(f.pointSizeF() * 1.25);
    f.setWeight(QFont::DemiBold);
    l->setFont(f);
    l->setContentsMargins(0, 6, 0, 0);                    // apart from what stands above
    return *l;
}
QWidget &Group(const QString &title, QWidget &root) { return Column(Heading(title), root); }
// A page begins where something is typed, not at a button above it, which Enter would press.
static bool enterPage(QWidget *page)
{
    QWidget *first = nextStop(page, page), *to = first;
    while (qobject_cast<QPushButton *>(to))
        if ((to = nextStop(to, page)) == first) break;
    if (to != page) to->setFocus(Qt::TabFocusReason);
    return to != page;
}
TabPages &Tabs(std::initializer_list<std::pair<QString, QWidget *>> pages)
{
    auto t = new TabPages;
    for (auto [title, page] : pages) {
        if (!(page->sizePolicy().verticalPolicy() & QSizePolicy::ExpandFlag)) {   // its lines stand together, however high the pages are
            page = &Column(*page);
            static_cast<QBoxLayout *>(page->layout())->addStretch();
        }
        page->setContentsMargins(0, 10, 0, 0);
        t->addTab(page, title);
    }
    t->setSizePolicy(QSizePolicy::Expanding, QSizePolicy::Expanding);
    // what is typed next belongs there
    QObject::connect(t, &QTabWidget::tabBarClicked, t, [t] {
        QTimer::singleShot(0, t, [t] {
            const QWidget *now = t->window()->focusWidget();          // also right after a message
            if (!t->currentWidget()->isAncestorOf(now) || qobject_cast<const QPushButton *>(now)) enterPage(t->currentWidget());
        });
    });
    return *t;
}

TabPages &TabPages::allow(const QString &title, bool yes)
{
    for (int i = 0; i < count(); ++i) if (tabText(i) == title) setTabEnabled(i, yes);
    return *this;
}
// the pages that this one is among; null: it is none
static TabPages *pagesOf(const QWidget *page)
{
    const QWidget *stack = page->parentWidget();
    return stack ? qobject_cast<TabPages *>(stack->parentWidget()) : nullptr;
}
// Brings the pages to the front on which it stands; false: it can't be seen there either.
static bool turnTo(const QWidget *w, const QWidget *form)
{
    std::vector<std::pair<TabPages *, int>> turned;
    for (const QWidget *p = w; p != form; p = p->parentWidget()) {
        TabPages *pages = pagesOf(p);
        const int at = pages ? pages->indexOf(p) : -1;
        if (at < 0 ? p->isHidden() : !pages->isTabEnabled(at)) return false;
        if (at >= 0) turned.emplace_back(pages, at);
    }
    for (auto [pages, at] : turned) pages->setCurrentIndex(at);
    return true;
}
static bool isLast(const QWidget *focus, const QWidget *in)
{
    for (QWidget *w = focus->nextInFocusChain(); in->isAncestorOf(w) && w != focus; w = w->nextInFocusChain())
        if ((w->focusPolicy() & Qt::TabFocus) && w->isEnabled() && w->isVisible()) return false;
    return true;
}
// From the last place of a page to the first one of the next that has any.
static bool turnPage(QWidget *focus)
{
    for (QWidget *p = focus; p && isLast(focus, p); p = p->parentWidget()) {
        TabPages *pages = pagesOf(p);
        for (int i = pages ? pages->indexOf(p) + 1 : 0; i && i < pages->count(); ++i) {
            QWidget *next = pages->widget(i);
            if (!pages->isTabEnabled(i) || nextStop(next, next) == next) continue;
            pages->setCurrentIndex(i);
            enterPage(next);
            return true;
        }
    }
    return false;
}

// ---- keys: a form sees them before its fields do

Form *formOf(QWidget *w)
{
    while (w && !qobject_cast<Form *>(w)) w = w->parentWidget();
    return static_cast<Form *>(w);
}
static GridView *gridOf(QWidget *w)
{
    for (; w && !qobject_cast<Form *>(w); w = w->parentWidget()) if (auto g = qobject_cast<GridView *>(w)) return g;
    return nullptr;
}
static FieldWidget *fieldOf(QWidget *w)
{
    for (; w && !qobject_cast<Form *>(w); w = w->parentWidget()) if (auto f = qobject_cast<FieldWidget *>(w)) return f;
    return nullptr;
}
static DataSet *dataOf(QWidget *w)
{
    if (auto f = fieldOf(w)) return &f->field.data;
    auto g = gridOf(w);
    return g ? &g->data() : nullptr;
}

struct FormKeys : QObject {
    // A key of the form ends the typing in an open list of choices, and takes what is marked there.
    static void choose(QAbstractItemView *list)
    {
        QKeyEvent enter(QEvent::KeyPress, Qt::Key_Return, {});
        if (list->currentIndex().isValid()) QCoreApplication::sendEvent(list, &enter);
        list->hide();
    }
    // true: the key has another place now, or none
    static bool use(Form &f, QObject *typedIn, QEvent *e)
    {
        if (!f.use_) return false;
        const QPointer<QObject> before = typedIn;
        const bool key = e->type() == QEvent::KeyPress;
        if (!guarded(f.use_) && key)                      // half a word would be taken for the whole later
            if (const QString typed = static_cast<QKeyEvent *>(e)->text(); !typed.isEmpty() && typed[0].isPrint()) return true;
        QWidget *now = QApplication::focusWidget();
        if (before && (!key || before == now)) return false;
        if (key && now) QCoreApplication::sendEvent(now, e);
        return true;
    }
    bool eventFilter(QObject *o, QEvent *e) override
    {
        if (e->type() == QEvent::MouseButtonPress && o->isWidgetType())
            if (Form *f = formOf(static_cast<QWidget *>(o))) return use(*f, o, e);
        const bool claim = e->type() == QEvent::ShortcutOverride;
        if (!claim && e->type() != QEvent::KeyPress) return false;
        auto k = static_cast<QKeyEvent *>(e);
        if (QWidget *list = QApplication::activePopupWidget()) {
            if (claim || !list->focusProxy() || k->key() < Qt::Key_F1 || k->key() > Qt::Key_F12) return false;
            o = list->focusProxy();
            choose(static_cast<QAbstractItemView *>(list));
        }
        if (o != QApplication::focusWidget()) return false;
        for (QWidget *w = static_cast<QWidget *>(o); w; w = w->parentWidget())
            if (auto f = qobject_cast<Form *>(w)) {
                if (claim) {                              // before the menu bar takes the letter
                    if (!f->letter(k->keyCombination().toCombined(), false)) return false;
                    k->accept();
                    return true;
                }
                if (use(*f, o, e)) return true;
                const auto modifiers = k->modifiers() & ~Qt::KeypadModifier;
                const bool tab = k->key() == Qt::Key_Tab && !modifiers && o->property("cellEditor").toBool();
                if ((!modifiers && (k->key() == Qt::Key_Return || k->key() == Qt::Key_Enter)) || tab)
                    return f->enter(static_cast<QWidget *>(o));
                return f->key(static_cast<QWidget *>(o), int(k->key() | modifiers));
            }
        return false;
    }
};

Form::Form(const QString &title, QSize size) : size_(size), others_(QApplication::topLevelWidgets())
{
    static FormKeys *keys = [] { auto k = new FormKeys; k->setParent(qApp); qApp->installEventFilter(k); return k; }();
    (void)keys;
    TypedAhead::the();
    setWindowTitle(title);
    // for a form with nothing to type in; a click leaves the focus where it is
    setFocusPolicy(Qt::TabFocus);
}

// What a form had made before it couldn't go on belongs to nobody, and would look for rows that are gone.
Form::~Form()
{
    if (layout()) return;
    const auto shows = [](QWidget *w) {
        return qobject_cast<GridView *>(w) || qobject_cast<FieldWidget *>(w) || w->findChild<GridView *>() || w->findChild<FieldWidget *>();
    };
    const QWidgetList all = QApplication::topLevelWidgets();
    for (const QPointer<QWidget> &w : QList<QPointer<QWidget>>(all.begin(), all.end()))
        if (w && w != this && !others_.contains(w) && !qobject_cast<Form *>(w) && shows(w)) delete w;
}

void Form::focusInEvent(QFocusEvent *e)
{
    static bool passing = false;                          // where nothing else takes the focus it would come back for ever
    const bool forward = e->reason() == Qt::TabFocusReason;
    if (passing || !(forward || e->reason() == Qt::BacktabFocusReason)) return;
    passing = true;
    focusNextPrevChild(forward);
    passing = false;
}

// Where a form is larger than its place, as on a small screen with large letters, the view follows the focus.
class View : public QScrollArea {
public:
    View(QWidget &root, const QWidget *below) : below_(below)
    {
        struct Whole : QWidget {                          // lists are smaller before anything scrolls
            int heightForWidth(int w) const override { return layout()->totalMinimumHeightForWidth(w); }
        };
        auto whole = new Whole;
        auto l = new QVBoxLayout(whole);
        l->setContentsMargins(0, 0, 0, 0);
        l->addWidget(&root);
        if (!(root.sizePolicy().verticalPolicy() & QSizePolicy::ExpandFlag)) l->addItem(rest_ = new QSpacerItem(0, 0, QSizePolicy::Minimum, QSizePolicy::Expanding));
        setFrameShape(QFrame::NoFrame);
        setFocusPolicy(Qt::NoFocus);
        setWidgetResizable(true);
        setWidget(whole);
        whole->setAutoFillBackground(false);
        const auto soon = [this] { QTimer::singleShot(0, this, [this] { follow(); }); };
        connect(qApp, &QApplication::focusChanged, this, soon);
        for (auto grid : root.findChildren<QTableView *>())
            connect(grid->selectionModel(), &QItemSelectionModel::currentChanged, this, soon);
    }
    void follow()
    {
        const QWidget *now = QApplication::focusWidget();
        if (!now || !widget()->isAncestorOf(now)) return;
        const QRect line = lineOf(now).translated(-widget()->mapToGlobal(QPoint()));
        const int label = fontMetrics().height() + 8;
        ensureVisible(line.right(), line.bottom(), label, label);
        ensureVisible(line.left(), line.top(), label, label);
    }
    int rest() const { return rest_ ? std::max(0, rest_->geometry().height()) : 0; }       // below its lines, where none of them grows
    QSize sizeHint() const override { return widget()->sizeHint(); }
    QSize minimumSizeHint() const override
    {
        const QSize room = Desk::the && Desk::the->isVisible() ? Desk::the->size() : screen()->availableSize();
        const int foot = !below_ ? 0 : below_->hasHeightForWidth() ? below_->heightForWidth(room.width() - 60) : below_->sizeHint().height();
        return widget()->minimumSizeHint().boundedTo(room - QSize(60, 80 + foot));
    }
private:
    const QWidget *const below_;
    QSpacerItem *rest_ = nullptr;
};

// The last line of a form, where it has only buttons, or the way out.
static QWidget *buttonsOf(const QWidget &root)
{
    QLayout *const l = root.property("column").toBool() ? root.layout() : nullptr;
    QWidget *const last = l && l->count() > 1 ? l->itemAt(l->count() - 1)->widget() : nullptr;
    if (!last) return nullptr;
    if (std::ranges::any_of(last->findChildren<QWidget *>(Qt::FindDirectChildrenOnly), leaves)) return last;
    if (last->findChild<FieldWidget *>() || last->findChild<GridView *>()) return buttonsOf(*last);
    return qobject_cast<KeyButton *>(last) || last->findChild<KeyButton *>() ? last : nullptr;
}

void Form::content(QWidget &root)
{
    auto l = new QVBoxLayout(this);
    l->setContentsMargins(12, 12, 12, 12);
    l->setSpacing(8);
    foot_ = buttonsOf(root);
    if (foot_) foot_->parentWidget()->layout()->removeWidget(foot_);
    l->addWidget(new View(root, foot_), 1);
    if (foot_) l->addWidget(foot_);
}

void Form::onKey(const QString &keys, std::function<void()> h)
{
    keys_.emplace_back(QKeySequence(keys)[0].toCombined(), std::move(h));
}

bool Form::flush(QWidget *typedIn)
{
    return guarded([&] {
        if (auto f = fieldOf(typedIn)) f->flush();
        if (auto g = gridOf(typedIn)) { g->commit(); g->pause(); }
    });
}
void Form::goOn()
{
    if (auto g = gridOf(window()->focusWidget())) g->goOn();
}

// Alt and the underlined letter of a button.
bool Form::letter(int combination, bool press)
{
    if (!(combination & Qt::AltModifier)) return false;
    const auto open = std::find_if(panels_.rbegin(), panels_.rend(), [](Panel *p) { return p->isOpen(); });
    const QWidget *in = open == panels_.rend() ? this : static_cast<QWidget *>(*open);
    for (QAbstractButton *b : in->findChildren<QAbstractButton *>())
        if (b->isVisible() && b->isEnabled() && QKeySequence::mnemonic(b->text()) == QKeySequence(combination)) {
            if (press) b->click();
            return true;
        }
    return false;
}

bool Form::key(QWidget *focus, int combination)
{
    const bool escape = combination == Qt::Key_Escape;
    if (auto g = gridOf(focus); g && g->typing() && escape) return false;         // leaves the cell, not the form
    const auto press = [&](QWidget *in, int key) {
        for (KeyButton *b : in->findChildren<KeyButton *>())
            if (b->key == key && b->isVisible() && b->isEnabled()) { b->click(); return true; }
        return false;
    };
    for (auto i = panels_.rbegin(); i != panels_.rend(); ++i) {
        if (!(*i)->isOpen()) continue;
        if (press(*i, combination) || letter(combination, true)) return true;
        if (!escape && combination != Qt::Key_F2 && combination != Qt::Key_F5) return false;
        if (combination == Qt::Key_F5)                    // goes on, too, but stores nothing: people may mean the list behind it
            for (KeyButton *b : (*i)->findChildren<KeyButton *>())
                if (b->key == Qt::Key_F2 && b->isVisible()) {
                    if (!b->property("stores").toBool() && (b->text().contains("Continuar") || b->text().contains("Aceptar"))) b->click();
                    return true;
                }
        if (escape || flush(focus)) (*i)->close();
        return true;
    }
    for (size_t i = 0; i < keys_.size(); ++i)
        if (keys_[i].first == combination) {
            if (!escape && !flush(focus)) return true;
            const QPointer<Form> here = this;
            guarded(keys_[i].second);
            if (here) goOn();
            return true;
        }
    return press(this, combination) || letter(combination, true);
}

bool Form::enter(QWidget *focus)
{
    const auto own = std::find_if(keys_.begin(), keys_.end(), [](auto &k) { return k.first == Qt::Key_Return; });
    if (own != keys_.end()) return key(focus, Qt::Key_Return);
    if (auto g = gridOf(focus)) return g->enter(focus);
    if (qobject_cast<QPlainTextEdit *>(focus)) return false;                      // a new line in a memo
    if (auto b = qobject_cast<QAbstractButton *>(focus); b && !fieldOf(focus)) { b->click(); return true; }
    if (auto f = fieldOf(focus); f && f->enter()) return true;
    if (auto pages = qobject_cast<TabPages *>(focus->parentWidget()); pages && enterPage(pages->currentWidget())) return true;
    sent_ = false;
    // a message may still have the focus
    if (!flush(focus) || sent_ || focus != window()->focusWidget()) return true;
    for (Panel *p : panels_) if (p->endsAt(focus)) return key(focus, Qt::Key_F5);
    if (turnPage(focus)) return true;
    do focusNextPrevChild(true);
    while (fieldOf(window()->focusWidget()) && fieldOf(window()->focusWidget())->isPassed());
    const QWidget *const now = window()->focusWidget();
    if (auto pages = now ? qobject_cast<TabPages *>(now->parentWidget()) : nullptr) enterPage(pages->currentWidget());     // past its tabs
    return true;
}

// Where a person types it in: first what he sees.
bool Form::reach(const Field &f)
{
    const auto seen = [&](const QWidget *w, bool turns) { return turns ? turnTo(w, this) : w->isVisibleTo(this); };
    for (const bool turns : {false, true}) {
        for (auto w : findChildren<FieldWidget *>(f.name)) {
            if (&w->field != &f || !seen(w, turns)) continue;
            sent_ = true;
            // what is scanned next would vanish in a locked one
            QWidget *to = f.readOnly || !f.enabled ? nextStop(w->input(), this) : w;
            to->setFocus(Qt::OtherFocusReason);
            return true;
        }
        for (auto g : findChildren<GridView *>(f.data.name())) {
            if (!g->has(f) || !seen(g, turns)) continue;
            sent_ = true;
            g->setFocus(Qt::OtherFocusReason);
            g->go(f);
            return true;
        }
    }
    return false;
}

bool Form::isInFront() const { return inFront() == this; }
Form *Form::inFront()
{
    const QWidget *w = windowInFront();
    Form *dialog = w ? w->findChild<Form *>({}, Qt::FindDirectChildrenOnly) : nullptr;
    return dialog || !Desk::the ? dialog : Desk::the->current();
}

static bool isTyped(const Field &f)
{
    Form *form = Form::inFront();
    return form && !f.readOnly && f.enabled && form->reach(f);
}
// The message then stands beside the first of them.
[[maybe_unused]] static const bool wired = (DataSet::onMissing = [](const std::vector<const Field *> &fields) {
    for (const Field *f : fields) if (isTyped(*f)) return;
}, true);
void refuseAt(const Field &f, const QString &why)
{
    isTyped(f);
    tell(why);
    throw Cancelled();
}

// ---- life

static DataSet *topOf(DataSet *d)
{
    while (d->master()) d = d->master();
    return d;
}
std::vector<DataSet *> Form::unsaved() const
{
    std::vector<DataSet *> all;
    const auto add = [&](DataSet *shown, DataSet::Changes which) {
        DataSet *d = topOf(shown);
        if (d->hasChanges(which) && std::ranges::find(all, d) == all.end()) all.push_back(d);
    };
    for (DataSet *d : kept_) add(d, DataSet::Any);
    for (auto w : findChildren<FieldWidget *>()) add(&w->field.data, DataSet::OfTable);
    for (auto w : findChildren<GridView *>()) add(&w->data(), DataSet::OfTable);
    return all;
}

// What is half typed isn't handed over any more: that may ask and refuse.
bool Form::keepsTyping() const
{
    QWidget *focus = window()->focusWidget();
    DataSet *typed = isAncestorOf(focus) ? dataOf(focus) : nullptr;
    if (!typed || !(typed->isStored() || std::ranges::find(kept_, topOf(typed)) != kept_.end())) return false;
    if (auto f = fieldOf(focus)) return f->isTyped();
    const auto cell = qobject_cast<const QLineEdit *>(focus);
    return cell && cell->property("cellEditor").toBool() && cell->isModified();     // no filter
}

bool Form::mayClose()
{
    return guarded([this] {
        const bool lost = !forgets_ && result_ != Ok && (keepsTyping() || !unsaved().empty());
        if (lost && !confirm(question_)) throw Cancelled();
        if (closing_) closing_();
    });
}
void Form::closeEvent(QCloseEvent *e) { if (!mayClose()) e->ignore(); }

void Form::forget()
{
    QScopedValueRollback forgets(forgets_, true);
    for (DataSet *d : unsaved()) d->cancelUpdates();
    close();
}

void Form::finish(Result r)
{
    result_ = r;
    if (auto d = qobject_cast<QDialog *>(window()); d && d == parentWidget()) {
        if (mayClose()) d->done(r);
    } else if (auto s = qobject_cast<QMdiSubWindow *>(parentWidget())) s->close();
    else QWidget::close();
}

// So that nothing in its lists is cut or out of sight, as far as there is room.
static int lacking(const QWidget &parent)
{
    int lacks = 0;
    for (auto g : parent.findChildren<GridView *>()) if (g->isVisible()) lacks = std::max(lacks, g->lacks());
    return lacks;
}
// And no window is higher than what stands in it, unless more may come.
void Form::fit(QWidget &window, int room) const
{
    const int hidden = std::min(lacking(window), room - window.width());
    if (hidden > 0) window.setGeometry(window.geometry().adjusted(-hidden / 2, 0, hidden - hidden / 2, 0));
    const auto hides = [](auto parts) { return std::ranges::any_of(parts, [](QWidget *w) { return w->isHidden(); }); };
    if (!foot_ || !panels_.empty() || hides(findChildren<FieldWidget *>())) return;
    window.resize(window.size() - QSize(0, static_cast<View *>(layout()->itemAt(0)->widget())->rest()));
}

Form::Result Form::exec()
{
    struct Dialog : QDialog {
        using QDialog::QDialog;
        void reject() override { if (form) form->close(); }           // the close box asks like any other way out
        void done(int) override { hide(); }               // closed, nothing would reach it any more
        void setVisible(bool yes) override
        {
            if (!yes) TypedAhead::closes(*this);
            QDialog::setVisible(yes);
            if (!yes) return;
            TypedAhead::opened(*this);
            form->fit(*this, screen()->availableSize().width() - 20);
        }
        Form *form = nullptr;
    };
    QWidget *opener = windowInFront();
    const QPointer<Form> back = inFront();
    Dialog &d = *new Dialog(opener);
    d.form = this;
    d.setWindowTitle(windowTitle());
    auto l = new QVBoxLayout(&d);
    l->setContentsMargins(0, 0, 0, 0);
    l->addWidget(this);
    const bool lists = Desk::the && findChild<QTableView *>();           // the more rows the better
    const QSize usual = lists ? Desk::the->size() - QSize(40, 40) : sizeHint();
    d.resize((size_.isEmpty() ? usual : size_).boundedTo(d.screen()->availableSize() - QSize(20, 40)));
    show();
    focusFirst(this);
    QTimer::singleShot(0, this, [this] { activate(); });
    result_ = None;
    // A test that did not foresee this form must fail, not hang.
    if (unexpected)
        QTimer::singleShot(60000, &d, [this, &d] {
            if (!d.form) return;                          // it had its answer, and may be gone
            unexpected("a form waits for an answer: " + windowTitle());
            d.done(Cancel);
        });
    TypedAhead::the().exec(d);
    d.form = nullptr;                                     // one Esc too many still comes here
    // What was typed for it until now is still to be read.
    QTimer::singleShot(0, &d, [&d] { QTimer::singleShot(50, &d, &QObject::deleteLater); });
    l->removeWidget(this);
    hide();
    setParent(nullptr);                                   // the caller still reads its fields
    if (opener) opener->activateWindow();
    if (back) QTimer::singleShot(0, back, [back] { back->activate(); });
    return result_;
}

std::map<QString, Form::Maker, Form::AnyCase> &Form::registry() { static std::map<QString, Maker, AnyCase> r; return r; }
bool Form::exists(const QString &name) { return registry().contains(name); }
QStringList Form::names()
{
    QStringList all;
    for (auto &[name, maker] : registry()) all << name;
    return all;
}
std::unique_ptr<Form> Form::make(const QString &name)
{
    std::unique_ptr<Form> f;
    const auto given = std::exchange(Form::given(), {});
    if (const auto i = registry().find(name); i != registry().end())
        guarded([&] {
            f = i->second();
            f->setObjectName(name);
        });
    if (f) return f;
    ignoreTyped();                                        // it was for this form
    for (auto back = given.rbegin(); back != given.rend(); ++back) (*back)();
    return f;
}
std::vector<std::function<void()>> &Form::given() { static std::vector<std::function<void()>> g; return g; }
Form::Result Form::exec(const QString &name)
{
    const auto f = make(name);
    return f ? f->exec() : Abort;
}
// Behind a dialog nobody could reach it.
static bool underDialog()
{
    for (QWidget *w = QApplication::activeModalWidget(); w; w = w->parentWidget())
        if (w->isModal() && w->findChild<Form *>({}, Qt::FindDirectChildrenOnly)) return true;
    return false;
}
Form *Form::open(const QString &name)
{
    auto f = make(name);
    if (!f) return nullptr;
    if (underDialog()) {
        if (f->size_.isEmpty()) f->size_ = Desk::the->size() - QSize(40, 40);     // as it would have there
        f->exec();
        return nullptr;
    }
    Desk::the->show(f.get());
    return f.release();
}
bool Form::creates(const QString &name, std::function<bool()> isThere)
{
    Form *opener = inFront(), *maker = open(name);
    if (!maker) return isThere();                         // it was a dialog
    if (opener && Field::taking) opener->awaited_ = {Field::taking, Field::taking->text(), isThere, maker};
    return true;
}

// What was typed before it was made is typed again.
void Form::takeUp()
{
    if (!awaited_ || Desk::the->forms().contains(awaited_->maker)) return;
    const auto [field, typed, isThere, maker] = *std::exchange(awaited_, {});
    if (field->isEmpty() || field->text() != typed || !reach(*field)) return;         // it was given up meanwhile
    GridView *grid = gridOf(window()->focusWidget());
    sent_ = false;
    isThere() ? field->renew(field->value()) : field->clear();
    if (sent_ || field->isEmpty()) return;
    if (!grid) focusNextPrevChild(true);
    else if (grid->column() == field) grid->enter(window()->focusWidget());
}
void Form::activate()
{
    guarded([this] { takeUp(); });
    const auto &handler = std::exchange(seen_, true) && return_ ? return_ : activation_;
    if (handler) guarded(handler);
}

Form *Form::find(const QString &name)
{
    for (Form *f : Desk::the->forms()) if (f->objectName().compare(name, Qt::CaseInsensitive) == 0) return f;
    return nullptr;
}

// ---- panels

Panel &Form::panel(const QString &title, QWidget &root)
{
    panels_.push_back(new Panel(*this, title, root));
    return *panels_.back();
}
void Form::resizeEvent(QResizeEvent *) { for (Panel *p : panels_) if (p->isOpen()) p->place(); }

Panel::Panel(Form &form, const QString &title, QWidget &root) : QWidget(&form)
{
    auto l = new QVBoxLayout(this);
    l->setContentsMargins(18, 14, 18, 18);
    l->addWidget(&Heading(title));
    l->addWidget(&root);
    hide();
    connect(qApp, &QApplication::focusChanged, this, [this](QWidget *from, QWidget *to) {
        if (!cover_ && isOpen() && to && isAncestorOf(from) && !isAncestorOf(to) && parentWidget()->isAncestorOf(to)) close();
    });
}
Panel &Panel::stays()
{
    cover_ = new QWidget(parentWidget());
    cover_->hide();
    return *this;
}
void Panel::place()
{
    adjustSize();
    layout()->activate();
    const QSize room = parentWidget()->size();
    if (cover_) cover_->resize(room);
    resize((size() + QSize(lacking(*this), 0)).boundedTo(room));
    QRect at({(room.width() - width()) / 2, std::max(0, (room.height() - height()) / 3)}, size());
    if (before_) {                                        // leaves the line free that it belongs to
        const QRect line = lineOf(before_).translated(-parentWidget()->mapToGlobal(QPoint()));
        const int gap = 6, below = line.bottom() + gap, above = line.top() - gap - height(),
                  left = room.height() - below;
        const bool covers = at.top() <= line.bottom() && line.top() <= at.bottom();
        if (covers && minimumSizeHint().height() <= left)
            at = {at.left(), below, width(), std::min(height(), left)};
        else if (covers && above >= 0) at.moveTop(above);
    }
    setGeometry(at);
}
void Panel::open(QWidget *focus)
{
    if (!isOpen()) before_ = window()->focusWidget();     // also right after a message
    if (cover_) {
        cover_->show();
        cover_->raise();
    }
    show();
    place();
    raise();
    if (focus) focus->setFocus(); else focusFirst(this);
}
void Panel::close()
{
    if (!isOpen()) return;
    const bool inside = isAncestorOf(window()->focusWidget());        // also right after a message
    hide();
    if (cover_) cover_->hide();
    if (inside && before_) before_->setFocus();
    if (closed_) guarded(closed_);
    if (inside && next_) guarded(next_);
}
bool Panel::focusNextPrevChild(bool next)
{
    // right after a message nobody has the focus, and the window still knows the place
    nextStop(window()->focusWidget(), this, next)->setFocus(next ? Qt::TabFocusReason : Qt::BacktabFocusReason);
    return true;
}
bool Form::focusNextPrevChild(bool next)
{
    for (Panel *p : panels_)
        if (p->isOpen() && p->isAncestorOf(window()->focusWidget())) return p->focusNextPrevChild(next);
    return QWidget::focusNextPrevChild(next);
}
bool Panel::endsAt(QWidget *focus) const
{
    return ends_ && isAncestorOf(focus) && isLast(focus, this);
}
void Panel::paintEvent(QPaintEvent *)
{
    QPainter p(this);
    p.setRenderHint(QPainter::Antialiasing);
    p.setPen(QPen(palette().color(QPalette::Highlight), 1.5));
    p.setBrush(palette().color(QPalette::Window));
    p.drawRoundedRect(QRectF(rect()).adjusted(1, 1, -1, -1), 6, 6);
}

// ---- the desk

Desk *Desk::the = nullptr;

class Area : public QMdiArea {
public:
    QPixmap picture;
protected:
    void paintEvent(QPaintEvent *e) override
    {
        QMdiArea::paintEvent(e);
        QPainter p(viewport());
        // a picture on white paper leaves no trace of it
        p.setCompositionMode(QPainter::CompositionMode_Multiply);
        p.setOpacity(0.12);
        const QSize size = picture.deviceIndependentSize().toSize();
        p.drawPixmap((width() - size.width()) / 2, (height() - size.height()) / 2, picture);
    }
};

void Desk::backdrop(const QPixmap &picture)
{
    area_->picture = picture;
    area_->viewport()->update();
}

Desk::Desk() : area_(new Area)
{
    the = this;
    auto l = new QVBoxLayout(this);
    l->setContentsMargins(0, 0, 0, 0);
    l->addWidget(area_);
    area_->setFrameShape(QFrame::NoFrame);
    // without them arranging the forms widens the main window
    area_->setHorizontalScrollBarPolicy(Qt::ScrollBarAsNeeded);
    area_->setVerticalScrollBarPolicy(Qt::ScrollBarAsNeeded);
    area_->setBackground(palette().color(QPalette::Midlight));
    // closing a picker goes back to its opener, in one step
    area_->setActivationOrder(QMdiArea::ActivationHistoryOrder);
    area_->setOption(QMdiArea::DontMaximizeSubWindowOnActivation);
    connect(area_, &QMdiArea::subWindowActivated, this, [this](QMdiSubWindow *w) {
        if (!w || w == last_) return;                     // null: a message box or another program is in front
        last_ = w;
        QPointer<Form> f = qobject_cast<Form *>(w->widget());
        // After the handler that closed the picker has ended: it may hand its answer over last of all.
        QTimer::singleShot(0, this, [this, f] { if (f) { emit activated(f); f->activate(); } });
    });
    // A click beside a cell that is being typed in, or on another form, ends its editor, which was all that the form remembered: without
    // this no key would reach it any more.
    connect(qApp, &QApplication::focusChanged, this, [](QWidget *, QWidget *now) {
        const auto w = qobject_cast<QMdiSubWindow *>(now);
        if (auto f = qobject_cast<Form *>(w ? w->widget() : now))
            QTimer::singleShot(0, now, [now, f = QPointer(f)] {
                if (f && now->hasFocus() && f->grid_ && f->grid_->isVisible()) f->grid_->setFocus();
            });
        else if (Form *f = formOf(now)) f->grid_ = gridOf(now);
    });
}

void Desk::show(Form *f)
{
    const int open = int(area_->subWindowList().size());
    const QSize room = size();
    auto w = new QMdiSubWindow;
    w->setWidget(f);
    w->setAttribute(Qt::WA_DeleteOnClose);
    // the main menu's own: Ctrl+F4
    for (QAction *a : w->systemMenu()->actions()) a->setShortcuts(QList<QKeySequence>());
    area_->addSubWindow(w);
    connect(w, &QObject::destroyed, this, [this] { if (!current()) emit activated(nullptr); }, Qt::QueuedConnection);
    w->layout()->activate();
    const QSize frame = w->size() - f->size();
    if (f->size_.isEmpty()) {
        const int margin = 12;                            // none is narrower than the first
        const QSize least = w->minimumSizeHint();
        // below the one before, as long as its buttons stay in sight
        const QPoint corner(std::min(6 * open, margin), 8 * open % (std::max(0, room.height() - least.height()) + 1));
        w->setGeometry(QRect(corner,
            QSize(room.width() - margin, room.height() - std::max(corner.y(), margin)).expandedTo(least)));
    } else {
        const QSize s =
            (f->size_ + QSize(std::max(0, frame.width()), 30)).expandedTo(w->minimumSizeHint()).boundedTo(room);
        w->setGeometry(QRect(QPoint((room.width() - s.width()) / 2, std::max(0, (room.height() - s.height()) / 3)), s));
    }
    last_ = w;
    w->show();
    if (!f->size_.isEmpty()) f->fit(*w, room.width());
    focusFirst(f);
    emit activated(f);
    f->activate();                                        // what is typed meanwhile belongs where its cursor begins
}

Form *Desk::current() const
{
    auto w = area_->currentSubWindow();
    return w ? qobject_cast<Form *>(w->widget()) : nullptr;
}
QList<Form *> Desk::forms() const
{
    QList<Form *> all;                                    // the one on top first
    for (QMdiSubWindow *w : area_->subWindowList(QMdiArea::StackingOrder))
        if (auto f = qobject_cast<Form *>(w->widget()); f && !w->isHidden()) all.prepend(f);
    return all;
}
void Desk::raise(Form *f)
{
    auto w = qobject_cast<QMdiSubWindow *>(f->parentWidget());
    if (w && w->isMinimized()) w->showNormal();
    area_->setActiveSubWindow(w);
}
void Desk::tile() { area_->tileSubWindows(); }
void Desk::cascade() { area_->cascadeSubWindows(); }
void Desk::minimizeAll() { for (QMdiSubWindow *w : area_->subWindowList()) w->showMinimized(); }
bool Desk::closeAll()
{
    const QList<Form *> open = forms();
    for (const QPointer<Form> &f : QList<QPointer<Form>>(open.begin(), open.end())) {
        if (!f) continue;                                 // another one took it along
        raise(f);                                         // it is seen when it asks
        if (!f->parentWidget()->close()) return false;
    }
    return forms().isEmpty();
}
