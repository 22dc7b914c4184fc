// Widgets that show one field of the current row and take what is typed into it. They follow the field: read-only,
// enabled, visible and title can change at any time. Values without a table live in a data set in memory.
#pragma once
#include "dataset.h"
#include <QWidget>

class QLabel;
class QLineEdit;

inline const QString searchHint = "?buscar";              // in an empty field where people may look for what they want

class FieldWidget : public QWidget, public DataSet::View {
    Q_OBJECT
public:
    Field &field;
    FieldWidget &width(int pixels);
    FieldWidget &grows();                                 // takes the room that is left
    // a name or number in the databases' notation; empty: the usual one
    FieldWidget &color(const QString &name);
    FieldWidget &onClick(std::function<void()> h) { click_ = std::move(h); return *this; }
    FieldWidget &onDoubleClick(std::function<void()> h) { doubleClick_ = std::move(h); return *this; }
    FieldWidget &onEnter(std::function<void()> h) { enter_ = std::move(h); return *this; }      // as the focus comes
    FieldWidget &onLeave(std::function<void()> h) { leave_ = std::move(h); return *this; }      // with what was typed handed over
    FieldWidget &passed(std::function<bool()> when) { passed_ = std::move(when); return *this; }      // Enter goes by it then
    bool isPassed() const { return passed_ && passed_(); }
    // a sign inside the field that opens a search or list, as Alt+↓ does
    FieldWidget &opens(const QString &tip, std::function<void()> h);
    FieldWidget &opens(const QString &tip, const char *form);
    FieldWidget &opens(const QString &tip);               // the field's own search
    FieldWidget &large();                                 // what is looked at from afar
    FieldWidget &only(const char *characters);            // can be typed, as a regular expression; a beep answers others

    void changed(Change c, int row) override;
    void flush() override;
    virtual bool enter() { return false; }                // true: it had its own use for the Enter key
    QWidget *input() const { return input_; }
    bool isTyped() const { return typed_; }               // and not yet handed over
protected:
    FieldWidget(Field &f, const QString &label);
    void place(QWidget *input);
    virtual void display() = 0;
    virtual void take() = 0;                              // assigns what was typed
    virtual void follow();                                // read-only, enabled, visible
    bool eventFilter(QObject *o, QEvent *e) override;
    void typed(bool yes = true) { typed_ = yes; }
    void selectSoon();                                    // its line
    QWidget *input_ = nullptr;
    QLabel *label_ = nullptr;
    int width_ = 0;
    QAction *lens_ = nullptr;                             // that opens()
private:
    void search();
    void comeBack();
    std::function<void()> click_, doubleClick_, enter_, leave_, open_;
    std::function<bool()> passed_;
    bool typed_ = false, hidden_ = false;
};

FieldWidget &Edit(Field &f, const QString &label = {});   // text, number, date or time, as the field is
FieldWidget &Spin(Field &f, const QString &label);        // a number that ↑ and ↓ change by one
FieldWidget &Password(Field &f, const QString &label = {});
FieldWidget &Memo(Field &f, const QString &label = {});
FieldWidget &Check(Field &f, const QString &caption);     // 'S' and 'N'
FieldWidget &Choice(
    Field &f, const QString &title, std::initializer_list<std::pair<Value, QString>> options, bool across = false);
// Enter or a click asks for the file. It is fitted into its place, or scrolls there in its own size
enum PictureSize { Fitted, OwnSize };
FieldWidget &Picture(Field &f, const QString &label = {}, PictureSize size = Fitted);
void attachPicture(Field &f);                             // asks for the file
FieldWidget &Pdf(Field &f);                               // the document in the field; not there while it holds none
void attachPdf(Field &f);                                 // asks for the file
FieldWidget &Total(Field &f, const QString &label);       // only to be read; larger, with its label beside it

// Chooses among the rows of another set by any of its columns; shows the first one, stores the code.
class LookupEdit;
LookupEdit &Lookup(Field &f, const QString &label, Field &code, std::initializer_list<Field *> shown);
LookupEdit &Lookup(Field &f, const QString &label, DataSet &from, const char *code, const char *name);       // shows both, the name first

class LookupEdit : public FieldWidget {
    Q_OBJECT
public:
    LookupEdit &freeText() { free_ = true; return *this; }        // a text that is in no row is taken as it is
    void shows(std::initializer_list<Field *> fields) { shown_ = fields; display(); }
    bool enter() override;
private:
    friend LookupEdit &Lookup(Field &, const QString &, Field &, std::initializer_list<Field *>);
    LookupEdit(Field &f, const QString &label, Field &code, std::initializer_list<Field *> shown);
    void display() override;
    void take() override;
    void follow() override;
    bool eventFilter(QObject *o, QEvent *e) override;
    std::pair<QList<QStringList>, Values> offered() const;        // what its rows show, and their codes
    void offer();
    void open();
    struct Follower : DataSet::View {
        explicit Follower(LookupEdit &e) : edit(e) {}
        void changed(Change c, int) override { if (c == Reset) edit.changed(Current, 0); }
        LookupEdit &edit;
    } follower_{*this};
    struct Above : DataSet::View {                        // what its list hangs on, in another set
        explicit Above(LookupEdit &e) : edit(e) {}
        void changed(Change c, int row) override { edit.changed(c, row); }
        LookupEdit &edit;
    };
    std::deque<Above> above_;
    Field &code_;
    std::vector<Field *> shown_;
    QLineEdit *line_;
    class Choices *completer_;
    bool free_ = false;
};

// the next place in here where something can be typed or pressed, round and round
QWidget *nextStop(QWidget *from, QWidget *in, bool next = true);
void focusFirst(QWidget *in);
