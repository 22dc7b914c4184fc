#include "fields.h"
#include "choices.h"
#include "form.h"
#include "grid.h"
#include "style.h"
#include <QAbstractItemView>
#include <QBuffer>
#include <QCalendarWidget>
#include <QCheckBox>
#include <QClipboard>
#include <QContextMenuEvent>
#include <QFile>
#include <QMenu>
#include <QPainter>
#include <QPdfDocument>
#include <QPdfView>
#include <QPlainTextEdit>
#include <QRadioButton>
#include <QRegularExpressionValidator>
#include <QScrollArea>
#include <QToolButton>
#include <QToolTip>
#include <QWidgetAction>

// ---- what all have in common

FieldWidget::FieldWidget(Field &f, const QString &label) : field(f)
{
    setObjectName(f.name);
    if (!label.isEmpty()) {
        label_ = new QLabel(label);
        label_->setProperty("soft", true);
        if (f.title == f.name) f.title = QString(label).remove('&').remove(':');
    }
    f.data.watch(this);
}

void FieldWidget::place(QWidget *input)
{
    input_ = input;
    input->installEventFilter(this);
    auto l = new QVBoxLayout(this);
    l->setContentsMargins(0, 0, 0, 0);
    l->setSpacing(2);
    if (label_) { l->addWidget(label_); label_->setBuddy(input); }
    l->addWidget(input, 1);
    setFocusProxy(input);
    setSizePolicy(QSizePolicy::Preferred, QSizePolicy::Maximum);
}

FieldWidget &FieldWidget::width(int pixels)
{
    width_ = pixels;
    setFixedWidth(pixels);
    return *this;
}
FieldWidget &FieldWidget::grows()
{
    width_ = -1;
    setMaximumWidth(QWIDGETSIZE_MAX);
    setSizePolicy(QSizePolicy::Expanding, sizePolicy().verticalPolicy());
    return *this;
}
FieldWidget &FieldWidget::color(const QString &name)
{
    QPalette p = input_->palette();
    if (const QColor c = colorOf(name); c.isValid()) {
        p.setColor(QPalette::Base, c);
        p.setColor(QPalette::Text, c.lightness() < 128 ? Qt::white : Qt::black);
    } else p = QPalette();
    input_->setPalette(p);
    return *this;
}

FieldWidget &FieldWidget::opens(const QString &tip, std::function<void()> h)
{
    auto line = qobject_cast<QLineEdit *>(input_);
    QAction *a = line->addAction(iconNamed("search"), QLineEdit::TrailingPosition);
    a->setToolTip("Alt+↓: " + tip);
    a->setVisible(false);
    lens_ = a;
    open_ = std::move(h);
    connect(a, &QAction::triggered, this, [this] { const auto h = open_; guarded(h); });
    return *this;
}
FieldWidget &FieldWidget::opens(const QString &tip, const char *form)
{
    return Form::exists(form) ? opens(tip, [form] { Form::open(form); }) : *this;
}
FieldWidget &FieldWidget::opens(const QString &tip) { return opens(tip, [this] { search(); }); }
FieldWidget &FieldWidget::large()
{
    QFont f = input_->font();
    f.setPointSizeF(f.pointSizeF() * 1.5);
    input_->setFont(f);
    return *this;
}
FieldWidget &FieldWidget::only(const char *characters)
{
    auto line = static_cast<QLineEdit *>(input_);
    line->setValidator(new QRegularExpressionValidator(QRegularExpression(characters), line));
    connect(line, &QLineEdit::inputRejected, [] { QApplication::beep(); });
    return *this;
}

void FieldWidget::changed(Change c, int)
{
    if (c == Looks || c == Reset) follow();
    if (typed_ || c == Resetting || c == Inserting || c == Removing || c == Growing) return;
    display();
}

void FieldWidget::follow()
{
    // without a parent yet it would open as a window
    if (hidden_ == field.visible) setVisible(!(hidden_ = !hidden_));
    setEnabled(field.enabled);
    if (lens_) lens_->setVisible(input_->hasFocus() || input_->underMouse());         // elsewhere the text needs its room
}

void FieldWidget::flush()
{
    // first: a message box in a handler takes the focus and comes here again
    if (!std::exchange(typed_, false)) return;
    const auto again = [this] {                           // the next letter replaces what stands there
        if (auto line = qobject_cast<QLineEdit *>(input_)) line->selectAll();
    };
    try { take(); }
    catch (const NotTaken &) { display(); again(); throw; }
    catch (...) { typed_ = true; again(); throw; }
    display();
}

// With what is half typed, which is then gone.
void FieldWidget::search()
{
    if (!std::exchange(typed_, false)) { field.find(field.text()); return; }
    struct Show { FieldWidget &w; ~Show() { w.display(); } } after{*this};
    const QString words = static_cast<QLineEdit *>(input_)->text();
    field.type(words.startsWith('?') ? words : '?' + words);
}

// What was typed was refused as the focus went. Meanwhile its page may be covered, or a search opened by it.
void FieldWidget::comeBack()
{
    auto form = formOf(this);
    if (!form || !form->isInFront()) return;
    form->go(field);
    if (auto line = qobject_cast<QLineEdit *>(input_)) line->selectAll();              // the next letter replaces it
}

// From another field, not back from a list or window.
static QPointer<QObject> left;
static bool arrives(QObject *o, QEvent *e, bool byMouse = false)
{
    if (e->type() != QEvent::FocusIn) return false;
    const auto why = static_cast<QFocusEvent *>(e)->reason();
    if (why == Qt::ActiveWindowFocusReason && left != o) return true;          // a message came in between
    return why != Qt::PopupFocusReason && why != Qt::ActiveWindowFocusReason && (byMouse || why != Qt::MouseFocusReason);
}

bool FieldWidget::eventFilter(QObject *o, QEvent *e)
{
    if (e->type() == QEvent::FocusOut) left = o;
    if (lens_ && (e->type() == QEvent::FocusIn || e->type() == QEvent::FocusOut || e->type() == QEvent::Enter || e->type() == QEvent::Leave))
        follow();
    if (enter_ && arrives(o, e, true)) QTimer::singleShot(0, this, [this] { if (input_->hasFocus()) guarded(enter_); });
    if (e->type() == QEvent::FocusOut) {
        const auto why = static_cast<QFocusEvent *>(e)->reason();
        if (!isVisible()) typed_ = false;                 // the form is going away
        else if (why != Qt::PopupFocusReason && why != Qt::ActiveWindowFocusReason) {
            if (!guarded([this] { flush(); })) QTimer::singleShot(0, this, [this] { comeBack(); });
            else {
                if (auto line = qobject_cast<QLineEdit *>(input_)) line->home(false);             // a long text shows its beginning
                if (leave_) { const auto h = leave_; guarded(h); }
            }
        }
    }
    if (e->type() == QEvent::KeyPress && open_ && !field.readOnly) {
        auto k = static_cast<QKeyEvent *>(e);
        if (k->key() == Qt::Key_Down && k->modifiers() == Qt::AltModifier) { const auto h = open_; guarded(h); return true; }
    }
    if (e->type() == QEvent::MouseButtonRelease && click_) { const auto h = click_; guarded(h); return true; }
    if (e->type() == QEvent::MouseButtonDblClick && (doubleClick_ || (field.isSearched() && !field.readOnly))) {
        const auto h = doubleClick_;
        guarded([&] { if (h) h(); else search(); });
        return true;
    }
    return QWidget::eventFilter(o, e);
}

// A box that is locked can still be read.
static void lock(QWidget *box, bool yes)
{
    box->setEnabled(!yes);
    QPalette p;
    if (yes) p.setColor(QPalette::Disabled, QPalette::WindowText, p.color(QPalette::Active, QPalette::PlaceholderText));
    box->setPalette(p);
}

// Typing then replaces what is there. The focus may only be passing through, and who types fast has already begun.
void FieldWidget::selectSoon()
{
    auto line = static_cast<QLineEdit *>(input_);
    QTimer::singleShot(0, this, [this, line] { if (line->hasFocus() && !typed_) line->selectAll(); });
}

// ---- one line

// What is locked and longer than its box ends in "…", and shows all of it as its tip.
class TextLine : public QLineEdit {
protected:
    bool event(QEvent *e) override
    {
        if (e->type() == QEvent::ToolTip && isCut()) {
            QToolTip::showText(static_cast<QHelpEvent *>(e)->globalPos(), text(), this);
            return true;
        }
        const bool done = QLineEdit::event(e);            // which puts off to take back what was marked while a dialog opened
        if (e->type() == QEvent::WindowActivate) QTimer::singleShot(0, this, [this] { if (!hasFocus()) home(false); });
        return done;
    }
    void paintEvent(QPaintEvent *e) override
    {
        if (!isCut() || hasFocus()) return QLineEdit::paintEvent(e);
        QStyleOptionFrame o;
        initStyleOption(&o);
        QPainter p(this);
        style()->drawPrimitive(QStyle::PE_PanelLineEdit, &o, &p, this);
        p.setPen(palette().color(QPalette::Text));
        p.drawText(room(), int(alignment()), fontMetrics().elidedText(text(), Qt::ElideRight, room().width()));
    }
private:
    QRect room() const
    {
        QStyleOptionFrame o;
        initStyleOption(&o);
        return style()->subElementRect(QStyle::SE_LineEditContents, &o, this).adjusted(2, 0, -2, 0);
    }
    bool isCut() const { return isReadOnly() && fontMetrics().horizontalAdvance(text()) > room().width(); }
};

class LineField : public FieldWidget {
public:
    LineField(Field &f, const QString &label, QLineEdit::EchoMode mode = QLineEdit::Normal)
        : FieldWidget(f, label), line_(new TextLine)
    {
        line_->setEchoMode(mode);
        place(line_);
        if (label.isEmpty()) setProperty("bottom", true);             // beside fields that have one
        connect(line_, &QLineEdit::textEdited, this, [this] { typed(); });
        changed(Reset, 0);
    }
protected:
    void display() override
    {
        const bool open = field.data.isOpen();
        const QString t = open ? field.shown() : QString();
        if (line_->text() != t) { line_->setText(t); line_->setCursorPosition(0); }
        if (isVisible() && window()->focusWidget() == line_) line_->selectAll();         // also below a message
    }
    void take() override { field.type(line_->text()); }
    void follow() override
    {
        FieldWidget::follow();
        const bool locked = field.readOnly;
        line_->setReadOnly(locked);
        line_->setFocusPolicy(locked ? Qt::ClickFocus : Qt::StrongFocus);
        line_->setPlaceholderText(field.isSearched() && !locked ? searchHint : QString());
        if (!field.data.isOpen()) return;
        const Qt::Alignment side = field.isNumber() ? Qt::AlignRight : Qt::AlignLeft;
        line_->setAlignment(side | Qt::AlignVCenter);
        if (label_) label_->setAlignment(side);
        // which forgets what was marked to be typed over
        if (field.kind == Kind::Text && field.length && line_->maxLength() != field.length) line_->setMaxLength(field.length);
        if (field.kind == Kind::Date && !calendar_) {
            calendar_ = line_->addAction(iconNamed("calendar"), QLineEdit::TrailingPosition);
            calendar_->setToolTip("Alt+↓: Calendario");
            connect(calendar_, &QAction::triggered, this, [this] { chooseDate(); });
        }
        if (calendar_) calendar_->setVisible(!locked);
        if (!width_) setFixedWidth(usual());
    }
    bool eventFilter(QObject *o, QEvent *e) override
    {
        if (arrives(o, e)) selectSoon();
        if (e->type() == QEvent::KeyPress && calendar_ && calendar_->isVisible()) {
            auto k = static_cast<QKeyEvent *>(e);
            if (k->key() == Qt::Key_Down && k->modifiers() == Qt::AltModifier) { chooseDate(); return true; }
        }
        return FieldWidget::eventFilter(o, e);
    }
private:
    int usual() const
    {
        const int letter = fontMetrics().averageCharWidth();
        int wide = 0;
        switch (field.kind) {
        case Kind::Date: wide = 15 * letter + 16; break;
        case Kind::Stamp: wide = 20 * letter; break;
        case Kind::Time: wide = 10 * letter; break;
        case Kind::Text: wide = std::clamp(field.length + 3, 6, 44) * letter + 8; break;
        default: wide = 16 * letter;
        }
        return std::max(wide, label_ ? label_->sizeHint().width() : 0);
    }
    void chooseDate()
    {
        QMenu menu;
        auto calendar = new QCalendarWidget;
        if (const QDate d = field.date(); d.isValid()) calendar->setSelectedDate(d);
        auto a = new QWidgetAction(&menu);
        a->setDefaultWidget(calendar);
        menu.addAction(a);
        const auto pick = [&](QDate d) {
            menu.close();
            typed(false);
            guarded([&] { field.choose(d); });
        };
        connect(calendar, &QCalendarWidget::activated, &menu, pick);
        connect(calendar, &QCalendarWidget::clicked, &menu, pick);
        QTimer::singleShot(0, calendar, [calendar] { calendar->setFocus(); });
        menu.exec(line_->mapToGlobal(QPoint(0, line_->height())));
        line_->setFocus();
    }
    QLineEdit *line_;
    QAction *calendar_ = nullptr;
};

class SpinField : public LineField {
public:
    SpinField(Field &f, const QString &label) : LineField(f, label)
    {
        auto l = new QVBoxLayout(arrows_ = new QWidget(input_));
        l->setContentsMargins(0, 2, 2, 2);
        l->setSpacing(0);
        for (const auto &[icon, tip, by] : {std::tuple("up", "↑: Aumentar", 1), {"down", "↓: Disminuir", -1}}) {
            auto b = new QToolButton;
            b->setIcon(iconNamed(icon));
            b->setToolTip(tip);
            b->setAutoRaise(true);
            b->setFocusPolicy(Qt::NoFocus);
            b->setCursor(Qt::ArrowCursor);
            b->setSizePolicy(QSizePolicy::Expanding, QSizePolicy::Ignored);
            connect(b, &QToolButton::clicked, this, [this, by] { step(by); });
            l->addWidget(b);
        }
        static_cast<QLineEdit *>(input_)->setTextMargins(0, 0, wide, 0);
    }
private:
    static constexpr int wide = 22;
    void step(int by)
    {
        guarded([&] {
            flush();
            const Amount to = field.amount() + by;
            if (!(field.minimum && to < *field.minimum) && !(field.maximum && to > *field.maximum)) field.choose(to);
        });
    }
    bool eventFilter(QObject *o, QEvent *e) override
    {
        if (e->type() == QEvent::Resize) arrows_->setGeometry(input_->width() - wide, 0, wide, input_->height());
        const int key = e->type() == QEvent::KeyPress && !field.readOnly ? static_cast<QKeyEvent *>(e)->key() : 0;
        if (key != Qt::Key_Up && key != Qt::Key_Down) return LineField::eventFilter(o, e);
        step(key == Qt::Key_Up ? 1 : -1);
        return true;
    }
    QWidget *arrows_;
};

// ---- the others

class MemoField : public FieldWidget {
public:
    MemoField(Field &f, const QString &label) : FieldWidget(f, label), text_(new QPlainTextEdit)
    {
        text_->setTabChangesFocus(true);
        place(text_);
        setSizePolicy(QSizePolicy::Expanding, QSizePolicy::Expanding);
        text_->setMinimumHeight(48);
        connect(text_, &QPlainTextEdit::textChanged, this, [this] { if (!filling_) typed(); });
        changed(Reset, 0);
    }
private:
    void display() override
    {
        const QString t = field.data.isOpen() ? field.text() : QString();
        if (t == text_->toPlainText()) return;
        filling_ = true;
        text_->setPlainText(t);
        filling_ = false;
    }
    void take() override { field.type(text_->toPlainText(), true); }
    void follow() override
    {
        FieldWidget::follow();
        text_->setReadOnly(field.readOnly);
        text_->setFrameShape(field.readOnly ? QFrame::NoFrame : QFrame::StyledPanel);
        text_->viewport()->setBackgroundRole(field.readOnly ? QPalette::Window : QPalette::Base);
    }
    QPlainTextEdit *text_;
    bool filling_ = false;
};

class CheckField : public FieldWidget {
public:
    CheckField(Field &f, const QString &caption) : FieldWidget(f, {}), box_(new QCheckBox(caption))
    {
        place(box_);
        setProperty("bottom", true);
        connect(box_, &QCheckBox::clicked, this, [this](bool on) {
            guarded([&] { field = on ? "S" : "N"; });
            display();
        });
        changed(Reset, 0);
    }
private:
    void display() override { box_->setChecked(field.data.isOpen() && field == "S"); }
    void take() override {}
    void follow() override { FieldWidget::follow(); lock(box_, field.readOnly); }
    QCheckBox *box_;
};

class ChoiceField : public FieldWidget {
public:
    ChoiceField(Field &f, const QString &title, std::initializer_list<std::pair<Value, QString>> options, bool across)
        : FieldWidget(f, title), options_(options)
    {
        auto box = new QWidget;
        auto l = new QBoxLayout(across ? QBoxLayout::LeftToRight : QBoxLayout::TopToBottom, box);
        l->setContentsMargins(0, 4, 0, 4);
        l->setSpacing(across ? 16 : 8);
        for (auto &[value, caption] : options_) {
            auto b = new QRadioButton(caption);
            b->installEventFilter(this);
            l->addWidget(b);
            buttons_.push_back(b);
            connect(b, &QRadioButton::clicked, this, [this, v = value] { guarded([&] { field = v; }); display(); });
        }
        place(box);
        setProperty("bottom", across);
        setFocusProxy(buttons_.empty() ? nullptr : buttons_[0]);
        changed(Reset, 0);
    }
private:
    void display() override
    {
        for (size_t i = 0; i < buttons_.size(); ++i) {
            const bool on = field.data.isOpen() && !field.isNull() && compare(field.value(), options_[i].first) == 0;
            buttons_[i]->setAutoExclusive(false);
            buttons_[i]->setChecked(on);
            buttons_[i]->setAutoExclusive(true);
            if (on) setFocusProxy(buttons_[i]);           // Tab goes to the chosen one
        }
    }
    void take() override {}
    void follow() override { FieldWidget::follow(); lock(input_, field.readOnly); }
    std::vector<std::pair<Value, QString>> options_;
    std::vector<QRadioButton *> buttons_;
};

// A file's content into the field, if it is one of that kind.
template <class Is> static void take(Field &f, const QStringList &kinds, Is is, const char *otherwise)
{
    const ChosenFile chosen = openFile(kinds);
    if (!chosen) throw Cancelled();
    QFile file(chosen.path);
    if (!file.open(QFile::ReadOnly)) throw std::runtime_error("No se pudo leer " + chosen.path.toStdString());
    const QByteArray bytes = file.readAll();
    if (!is(bytes)) throw std::runtime_error(otherwise);
    f = bytes;
}

void attachPicture(Field &f)
{
    ::take(f,
        {"Imágenes (*.bmp *.jpg *.jpeg *.png *.gif *.tif *.wmf *.emf)", "Archivos de mapas de bits (*.bmp)",
            "Archivos JPEG (*.jpg)", "Archivos WMF (*.wmf)"},
        [](const QByteArray &bytes) { return QPixmap().loadFromData(bytes); },
        "No se puede mostrar esta imagen. Guárdela como BMP, JPG o PNG y vuelva a cargarla.");
}

class PictureField : public FieldWidget {
public:
    PictureField(Field &f, const QString &label, PictureSize size) : FieldWidget(f, label), view_(new QLabel), size_(size)
    {
        view_->setAlignment(Qt::AlignCenter);
        QFrame *frame = view_;
        if (size == OwnSize) {
            auto scroll = new QScrollArea;
            scroll->setWidget(view_);
            scroll->setWidgetResizable(true);
            frame = scroll;
        }
        frame->setFrameShape(QFrame::StyledPanel);
        frame->setFocusPolicy(Qt::StrongFocus);
        frame->setMinimumSize(96, 72);
        frame->setSizePolicy(QSizePolicy::Expanding, QSizePolicy::Expanding);
        place(frame);
        setSizePolicy(QSizePolicy::Expanding, QSizePolicy::Expanding);
        onClick([this] { load(); });
        changed(Reset, 0);
    }
private:
    void display() override
    {
        QPixmap p;
        if (field.data.isOpen()) p.loadFromData(field.value().bytes());
        if (size_ == Fitted && !p.isNull())
            p = p.scaled(view_->size() - QSize(4, 4), Qt::KeepAspectRatio, Qt::SmoothTransformation);
        view_->setPixmap(p);
        view_->setToolTip(field.readOnly ? QString() : "Enter: Cargar una imagen");
    }
    void take() override {}
    void resizeEvent(QResizeEvent *) override { display(); }
    bool enter() override { load(); return false; }       // and goes on
    void contextMenuEvent(QContextMenuEvent *e) override
    {
        if (field.readOnly || !field.data.isOpen()) return;
        QMenu menu;
        menu.addAction("&Cargar…", this, [this] { load(); });
        menu.addAction("&Pegar", this, [this] {
            const QImage i = QGuiApplication::clipboard()->image();
            if (i.isNull()) return;
            QByteArray bytes;
            QBuffer b(&bytes);
            i.save(&b, "PNG");
            guarded([&] { field = bytes; });
        });
        menu.addAction("&Borrar", this, [this] { guarded([&] { field.clear(); }); });
        menu.exec(e->globalPos());
    }
    void load() { if (!field.readOnly && field.data.isOpen()) guarded([&] { attachPicture(field); }); }
    QLabel *view_;
    const PictureSize size_;
};

class PdfField : public FieldWidget {
public:
    explicit PdfField(Field &f) : FieldWidget(f, {}), view_(new QPdfView(this))
    {
        view_->setDocument(&document_);
        view_->setPageMode(QPdfView::PageMode::MultiPage);
        view_->setZoomMode(QPdfView::ZoomMode::FitToWidth);
        view_->setFocusPolicy(Qt::StrongFocus);
        place(view_);
        setSizePolicy(QSizePolicy::Expanding, QSizePolicy::Expanding);
        changed(Reset, 0);
    }
    ~PdfField() override { view_->setDocument(nullptr); }
private:
    void display() override
    {
        const QByteArray bytes = field.data.isOpen() ? field.value().bytes() : QByteArray();
        if (bytes != content_.data()) {
            document_.close();
            content_.close();
            content_.setData(bytes);
            if (content_.open(QBuffer::ReadOnly) && !bytes.isEmpty()) document_.load(&content_);
        }
        field.visible = !bytes.isEmpty();
    }
    void take() override {}
    QBuffer content_;
    QPdfDocument document_;
    QPdfView *view_;
};

void attachPdf(Field &f)
{
    const auto opens = [](const QByteArray &bytes) {      // a damaged one shows no page to anybody
        QBuffer content;
        content.setData(bytes);
        QPdfDocument document;
        if (content.open(QBuffer::ReadOnly)) document.load(&content);
        return document.error() == QPdfDocument::Error::None || document.error() == QPdfDocument::Error::IncorrectPassword;
    };
    ::take(f, {"Archivo Adobe PDF (*.pdf)"}, opens, "El archivo no es un documento PDF.");
}

class TotalField : public FieldWidget {
public:
    TotalField(Field &f, const QString &label) : FieldWidget(f, label), value_(new QLabel)
    {
        QFont bold = value_->font();
        bold.setWeight(QFont::DemiBold);
        bold.setPointSizeF(bold.pointSizeF() * 1.3);
        value_->setFont(bold);
        value_->setAlignment(Qt::AlignRight | Qt::AlignVCenter);
        value_->setMinimumWidth(110);
        value_->setTextInteractionFlags(Qt::TextSelectableByMouse);
        input_ = value_;
        auto l = new QHBoxLayout(this);
        l->setContentsMargins(0, 0, 0, 0);
        if (label_) l->addWidget(label_);
        l->addWidget(value_, 1);
        changed(Reset, 0);
    }
private:
    void display() override { value_->setText(field.data.isOpen() ? field.shown() : QString()); }
    void take() override {}
    QLabel *value_;
};

FieldWidget &Edit(Field &f, const QString &label) { return *new LineField(f, label); }
FieldWidget &Spin(Field &f, const QString &label) { return *new SpinField(f, label); }
FieldWidget &Password(Field &f, const QString &label) { return *new LineField(f, label, QLineEdit::Password); }
FieldWidget &Memo(Field &f, const QString &label) { return *new MemoField(f, label); }
FieldWidget &Check(Field &f, const QString &caption) { return *new CheckField(f, caption); }
FieldWidget &Choice(
    Field &f, const QString &title, std::initializer_list<std::pair<Value, QString>> options, bool across)
{
    return *new ChoiceField(f, title, options, across);
}
FieldWidget &Picture(Field &f, const QString &label, PictureSize size) { return *new PictureField(f, label, size); }
FieldWidget &Pdf(Field &f) { return *new PdfField(f); }
FieldWidget &Total(Field &f, const QString &label) { return *new TotalField(f, label); }

// ---- look-ups

LookupEdit &Lookup(Field &f, const QString &label, Field &code, std::initializer_list<Field *> shown)
{
    return *new LookupEdit(f, label, code, shown);
}
LookupEdit &Lookup(Field &f, const QString &label, DataSet &from, const char *code, const char *name)
{
    return Lookup(f, label, from[code], {&from[name], &from[code]});
}

LookupEdit::LookupEdit(Field &f, const QString &label, Field &code, std::initializer_list<Field *> shown)
    : FieldWidget(f, label), code_(code), shown_(shown), line_(new TextLine), completer_(new Choices(this))
{
    place(line_);
    code.data.watch(&follower_);
    for (const auto &[above, theirs] : f.hangsOn())
        if (&above->data != &f.data) above->data.watch(&above_.emplace_back(*this));
    auto arrow = line_->addAction(iconNamed("down"), QLineEdit::TrailingPosition);
    arrow->setToolTip("↓: Lista");
    connect(arrow, &QAction::triggered, this, [this] {
        line_->setFocus();
        open();
    });
    connect(line_, &QLineEdit::textEdited, this, [this](const QString &t) {
        typed();
        offer();
        completer_->setCompletionPrefix(t);
        completer_->complete(QRect(0, 0, completer_->popup()->minimumWidth(), line_->height()));
    });
    connect(completer_, qOverload<const QModelIndex &>(&QCompleter::activated), this, [this](const QModelIndex &i) {
        const Value v = i.siblingAtColumn(0).data(Qt::UserRole).value<Value>();
        typed(false);
        const bool taken = guarded([&] { field.choose(v); });
        display();
        if (taken) QTimer::singleShot(0, this, [this] { if (line_->hasFocus()) focusNextPrevChild(true); });
    });
    changed(Reset, 0);
}

// The list is made when it is wanted: a form may have dozens that nobody opens.
static void prepare(Choices &c, QLineEdit *line)
{
    if (c.widget()) return;
    struct List : QTableView {                            // its height is measured by this
        int sizeHintForRow(int) const override { return verticalHeader()->defaultSectionSize(); }
    };
    auto list = new List;
    list->setSelectionBehavior(QTableView::SelectRows);
    list->horizontalHeader()->hide();
    list->verticalHeader()->hide();
    list->verticalHeader()->setDefaultSectionSize(line->fontMetrics().height() + 6);
    list->setShowGrid(false);
    list->setHorizontalScrollBarPolicy(Qt::ScrollBarAlwaysOff);
    c.setPopup(list);
    c.setMaxVisibleItems(12);
    c.setWidget(line);
}

std::pair<QList<QStringList>, Values> LookupEdit::offered() const
{
    std::pair<QList<QStringList>, Values> all;
    if (code_.data.isOpen())
        code_.data.eachRow([&] {
            if (!field.offers()) return;
            QStringList &row = all.first.emplace_back();
            for (const Field *f : shown_) row << f->shown();
            all.second.push_back(code_.value());
        });
    return all;
}

void LookupEdit::offer()
{
    prepare(*completer_, line_);
    const auto [names, codes] = offered();
    completer_->offer(names, codes);
    auto list = static_cast<QTableView *>(completer_->popup());
    list->resizeColumnsToContents();
    int wide = 30;
    for (size_t i = 0; i < shown_.size(); ++i) wide += list->columnWidth(int(i));
    list->setMinimumWidth(std::max(wide, line_->width()));
    list->installEventFilter(this);                       // again: the completer's own filter must come after
    list->horizontalHeader()->setStretchLastSection(true);
}

// The whole list, with what the field holds marked.
void LookupEdit::open()
{
    offer();
    completer_->complete(QRect(0, 0, completer_->popup()->minimumWidth(), line_->height()));
    const QAbstractItemModel &rows = *completer_->popup()->model();
    int at = 0;
    for (int i = 0; i < rows.rowCount() && field.data.isOpen(); ++i)
        if (compare(rows.index(i, 0).data(Qt::UserRole).value<Value>(), field.value()) == 0) at = i;
    completer_->popup()->setCurrentIndex(rows.index(at, 0));
}

bool LookupEdit::enter() { return completer_->widget() && completer_->popup()->isVisible(); }

bool LookupEdit::eventFilter(QObject *o, QEvent *e)
{
    if (completer_->widget() && o == completer_->popup()) {                       // Return without a choice takes what was typed
        if (e->type() != QEvent::KeyPress || completer_->popup()->currentIndex().isValid()) return false;
        const int key = static_cast<QKeyEvent *>(e)->key();
        if (key != Qt::Key_Return && key != Qt::Key_Enter) return false;
        completer_->popup()->hide();
        QTimer::singleShot(0, this, [this] {
            if (guarded([this] { flush(); }) && line_->hasFocus()) focusNextPrevChild(true);
        });
        return true;
    }
    if (o == line_ && e->type() == QEvent::KeyPress && !field.readOnly) {
        auto k = static_cast<QKeyEvent *>(e);
        if (k->key() == Qt::Key_Down || k->key() == Qt::Key_Up) {
            // with Alt to the form that keeps the list, if there is one
            if (!(k->modifiers() & Qt::AltModifier) || !FieldWidget::eventFilter(o, e)) open();
            return true;
        }
    }
    if (arrives(o, e)) selectSoon();
    return FieldWidget::eventFilter(o, e);
}

void LookupEdit::display()
{
    QString t;
    if (field.data.isOpen() && !field.isNull()) {
        const Value v = field.value();
        bool found = false;
        if (code_.data.isOpen())
            code_.data.eachRow([&] {
                if (!found && compare(code_.value(), v) == 0 && field.offers()) {
                    found = true;
                    t = shown_[0]->shown();
                }
            });
        const bool none = v.isEmpty() || (field.kind == Kind::Integer && v.integer() == 0);       // as keys are left out
        if (!found && (free_ || !none)) t = field.shown();
    }
    line_->setText(t);
    line_->setCursorPosition(0);
}

void LookupEdit::take()
{
    const QString t = line_->text().trimmed();
    if (t.isEmpty()) return field.clear();
    const auto [names, values] = offered();
    QStringList codes;
    for (const Value &v : values) codes << v.text();
    if (const qsizetype row = meant(names, t, free_ ? Whole : AnyPart, codes); row >= 0) return field.choose(values[size_t(row)]);
    if (free_) return field.type(t);                      // ana@… isn't mariana@…
    field.refuseUnlisted(t);
}

void LookupEdit::follow()
{
    FieldWidget::follow();
    line_->setReadOnly(field.readOnly);
    line_->setFocusPolicy(field.readOnly ? Qt::ClickFocus : Qt::StrongFocus);
    for (QAction *a : line_->actions()) if (a != lens_ || field.readOnly) a->setVisible(!field.readOnly);
    if (!width_) setFixedWidth(std::max(180, label_ ? label_->sizeHint().width() : 0));
}

QWidget *nextStop(QWidget *from, QWidget *in, bool next)
{
    const auto stops = [in](QWidget *w) {
        return in->isAncestorOf(w) && w->isEnabled() && w->isVisibleTo(in) && (w->focusPolicy() & Qt::TabFocus) &&
               !w->focusProxy();
    };
    QWidget *w = from;
    do w = next ? w->nextInFocusChain() : w->previousInFocusChain();
    while (w != from && !stops(w));
    return w;
}
void focusFirst(QWidget *in)                              // where something can be typed, not on the tabs above it
{
    QWidget *const first = nextStop(in, in), *to = first;
    while (qobject_cast<QTabBar *>(to))
        if ((to = nextStop(to, in)) == first) break;
    to->setFocus(Qt::TabFocusReason);
}
