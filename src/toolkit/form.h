// A form: one file pair, one task. Its constructor says what it holds and how it looks; the rest are its handlers.
//
//   FORM(Tfmarcas)                                        // in the .cpp: opens by this name, from anywhere
//   Tfmarcas::Tfmarcas() : Form("Definición de Fabricantes/marcas", {550, 530})
//   {
//       content(Column(Grid(CMarcas, {…}), Line(Gap(), Button("F2: Grabar", [this] { … }), Button("Esc: Cancelar", [this] { close(); }))));
//   }
//
// A caption that begins with a key ("F2: Grabar", "S+F4:Art cliente", "Esc: Salir") answers to it; plain keys act only
// without Shift, Ctrl and Alt. Enter goes to the next field. What is typed is handed over before any key acts, but for Esc.
#pragma once
#include "messages.h"
#include <QPointer>
#include <QTabWidget>
#include <map>

class DataSet;
class Field;
class Panel;
class QMdiSubWindow;
class QPushButton;

class Form : public QWidget {
    Q_OBJECT
public:
    enum Result { None, Ok, Cancel, Abort };
    static constexpr QSize Cascade{};                     // as size: nearly the whole area, each a little further in
    Form(const QString &title, QSize size);
    ~Form() override;

    void content(QWidget &root);
    const QWidget *foot() const { return foot_; }         // its buttons, if it has any
    void onActivate(std::function<void()> h) { activation_ = std::move(h); }      // each time it becomes the active one
    void onReturn(std::function<void()> h) { return_ = std::move(h); }            // that instead, each time but the first
    void onUse(std::function<void()> h) { use_ = std::move(h); }          // before each key and click in it
    void onClose(std::function<void()> h) { closing_ = std::move(h); }            // Cancelled keeps it open
    // Who leaves it while its fields and grids show changes that aren't stored is asked; forget() drops them and closes. Rows that
    // are in no table, or not to be seen, it keeps when it says so; and nothing where typing only chooses.
    void keeps(DataSet &rows) { kept_.push_back(&rows); }
    void keepsNothing() { forgets_ = true; }
    void asksToLeave(const QString &question) { question_ = question; }
    void forget();
    // for keys without a button: "Shift+F8", "Return"
    void onKey(const QString &keys, std::function<void()> h);
    Panel &panel(const QString &title, QWidget &root);    // opens over the form; see Panel

    // The focus into this field, or the next one when it is locked; its page comes to the front. A handler that says so keeps it
    // there on Enter.
    void go(const Field &f) { reach(f); }
    bool reach(const Field &f);                           // false: it can't be typed here
    bool isInFront() const;
    static Form *inFront();                               // who gets the keys, but for a message
    void activate();
    Result exec();                                        // modal; its fields can still be read afterwards
    static Result exec(const QString &name);              // Abort when it could not be made
    void finish(Result r);                                // closes a modal form with its answer
    void close() { finish(None); }

    // What the next form finds when it opens. When it can't be made it goes back, or somebody takes it for an answer.
    template <class T, class V> static void give(T &field, const V &value)
    {
        given().push_back([&field, before = std::exchange(field, T(value))] { field = before; });
    }
    // as a child of the main window; over a dialog as one itself, which has closed already. Null then, and when it could not be made
    static Form *open(const QString &name);
    static std::unique_ptr<Form> make(const QString &name);      // for exec()
    static Form *find(const QString &name);               // among the open ones
    // For a handler that doesn't find what was typed: opens the form that makes it. Meanwhile the field keeps it. Who comes back goes on
    // after it when it is there, and types something else when it isn't. false: it isn't, and nobody is making it.
    static bool creates(const QString &name, std::function<bool()> isThere);
    static bool exists(const QString &name);
    static QStringList names();                           // of all that can be opened
    template <class F> static bool add(const char *name)
    {
        registry()[name] = [] { return std::unique_ptr<Form>(new F); };
        return true;
    }

    bool flush(QWidget *typedIn);                         // hands over what is typed; false: it was refused
    void goOn();                                          // after what was asked for then
protected:
    void closeEvent(QCloseEvent *e) override;
    void focusInEvent(QFocusEvent *e) override;
    void resizeEvent(QResizeEvent *e) override;
    bool focusNextPrevChild(bool next) override;
private:
    friend class Desk;
    friend struct FormKeys;
    using Maker = std::function<std::unique_ptr<Form>()>;
    struct AnyCase {
        bool operator()(const QString &a, const QString &b) const { return a.compare(b, Qt::CaseInsensitive) < 0; }
    };
    static std::map<QString, Maker, AnyCase> &registry();
    static std::vector<std::function<void()>> &given();
    bool letter(int combination, bool press);
    bool key(QWidget *focus, int combination);
    bool enter(QWidget *focus);
    bool mayClose();
    std::vector<DataSet *> unsaved() const;
    bool keepsTyping() const;
    void fit(QWidget &window, int room) const;
    void takeUp();
    std::function<void()> activation_, return_, use_, closing_;
    std::vector<DataSet *> kept_;
    std::vector<std::pair<int, std::function<void()>>> keys_;
    std::vector<Panel *> panels_;
    Result result_ = None;
    QString question_ = "Si sale ahora perderá los datos no grabados, continuar?";
    bool forgets_ = false, seen_ = false, sent_ = false;                              // a handler has said where the focus goes
    struct Awaited { Field *field; QString typed; std::function<bool()> isThere; QPointer<Form> maker; };
    std::optional<Awaited> awaited_;
    QSize size_;
    QWidget *foot_ = nullptr;
    QPointer<QWidget> grid_;                              // that has the focus, or had it last
    const QWidgetList others_;                            // windows that were there before
};
// Why a value can't be stored. The cursor waits for another in its field, on whatever page of the form in front.
[[noreturn]] void refuseAt(const Field &f, const QString &why);
#define FORM(name) [[maybe_unused]] static const bool registered##name = Form::add<name>(#name);

Form *formOf(QWidget *part);

// F2, F5 and Esc close it unless a button of its own takes them; so does leaving it
class Panel : public QWidget {
    Q_OBJECT
public:
    void open(QWidget *focus = nullptr);
    void close();
    bool isOpen() const { return isVisibleTo(parentWidget()); }
    // Enter in the last field does what F5 does, and doesn't go round
    Panel &ends() { ends_ = true; return *this; }
    Panel &onClose(std::function<void()> h) { closed_ = std::move(h); return *this; }
    // A click beside it neither leaves it nor reaches the form: what was typed in it is accepted or cancelled, never lost by the way.
    Panel &stays();
    Panel &leads(std::function<void()> h) { next_ = std::move(h); return *this; } // on from there; else back to where one was
protected:
    void paintEvent(QPaintEvent *e) override;
    bool focusNextPrevChild(bool next) override;          // goes round in here
private:
    friend class Form;
    Panel(Form &form, const QString &title, QWidget &root);
    void place();
    bool endsAt(QWidget *focus) const;
    QPointer<QWidget> before_;
    QWidget *cover_ = nullptr;                            // of the form, while it stays open
    std::function<void()> closed_, next_;
    bool ends_ = false;
};

// ---- layout: the code has the shape of the form. These make widgets; whoever takes them owns them.

QWidget &boxed(bool down, const std::vector<QWidget *> &parts);
template <class... W> QWidget &Column(W &...w) { return boxed(true, {&w...}); }
// where nothing grows the parts stand together at the left
template <class... W> QWidget &Line(W &...w) { return boxed(false, {&w...}); }
QWidget &wrapped(const std::vector<QWidget *> &parts);
// a line that goes on below where it lacks room
template <class... W> QWidget &Buttons(W &...w) { return wrapped({&w...}); }
QWidget &Gap();                                           // takes the room that is left
QWidget &Text(const QString &text);
QWidget &Heading(const QString &text);
QWidget &Group(const QString &title, QWidget &root);
// Enter in a page's last field goes on to the next one.
//   Tabs({{"Cartera", &credit()}, {"Contactos", &contacts()}}).allow("Cartera", fdm.valide_acceso("CARTERA", 2))
class TabPages : public QTabWidget {
    Q_OBJECT
public:
    TabPages &allow(const QString &title, bool yes);         // at any time; nobody gets into a page that is locked
};
TabPages &Tabs(std::initializer_list<std::pair<QString, QWidget *>> pages);
class KeyButton;
KeyButton &Button(const QString &caption, std::function<void()> press);
QPushButton &IconButton(const QString &icon, const QString &tip, std::function<void()> press);
// keeps hold of a part: named(pedido, Edit(…))
template <class W> W &named(W *&member, W &widget) { return *(member = &widget); }

// ---- the area of child windows

class Desk : public QWidget {
    Q_OBJECT
public:
    Desk();
    ~Desk() override { if (the == this) the = nullptr; }
    static Desk *the;
    void backdrop(const QPixmap &picture);                // faintly, where no form is
    void show(Form *f);
    Form *current() const;
    QList<Form *> forms() const;
    void raise(Form *f);
    void tile();
    void cascade();
    void minimizeAll();
    bool closeAll();                                      // false: one of them refused
signals:
    void activated(Form *form);                           // null: the last one has closed
private:
    class Area *area_;
    QPointer<QMdiSubWindow> last_;
};
