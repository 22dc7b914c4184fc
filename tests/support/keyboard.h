// A person at the keyboard: real key strokes on the main window's forms.
//   Form &f = open("Tfmarcas");
//   press("Down"); type("004"); press("Return"); press("F2");
#pragma once
#include "support.h"
#include "toolkit/form.h"
#include "toolkit/grid.h"

void showDesk();                                          // a main window with nothing but the desk
Form &open(const char *name);
Form &show(Form *f);
void press(const char *keys, int times = 1);              // "F2", "Shift+F8", "Esc", "Down"
void type(const QString &text);
void typeAhead(std::initializer_list<const char *> keys); // the program comes to them later, and they are for the window in front now
void fill(std::initializer_list<const char *> cells);     // type, Return, type, Return…
void line(const char *code, const char *quantity);        // of a sales document, and the cursor on to the next one
void settle();                                            // until nothing is left to do
extern std::function<void()> afterwards;                  // what still goes on beside each key
void go(QWidget &form, const char *field);                // the focus into this field
void enter(QWidget &form, const char *field, const QString &text);       // go, type, Return
GridView &grid(QWidget &form, const char *set);
QString cell(QWidget &form, const char *set, int row, const char *field);
QString focus();                                          // the name of what has it
// The dialogs that something opens, and what the person does there step by step: a step may open another dialog, in which the
// next one works.
void inDialogs(std::vector<std::function<void()>> steps, const std::function<void()> &something);
Form::Result exec(const char *form, std::vector<std::function<void()>> steps);
// The same for a dialog that something else will open: the steps begin as soon as it waits for its user.
//   InDialog choice("Tfbuscplantilla", [](Form &) { press("Return"); });
//   press("F9");
class InDialog : QObject {
public:
    InDialog(const char *form, std::function<void(Form &)> steps);
    ~InDialog() override { EXPECT_TRUE(done_) << "the dialog never came: " << name_; }
private:
    const char *name_;
    bool done_ = false;
};
void saveUnprinted(const char *print);                    // F2, and Esc in the print form that comes then
void closeForms();
void picture(QWidget &of, const char *file);              // for looking at
