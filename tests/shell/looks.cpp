// What people see when a window opens.
#include "support/clerk.h"
#include "services/dmcrm.h"
#include "toolkit/button.h"
#include <QLineEdit>

struct Looks : Clerk {
    static int bottom(const QWidget &form, const QWidget &part) { return part.mapTo(&form, QPoint(0, part.height())).y(); }
    static KeyButton &button(QWidget &form, const QString &caption)
    {
        for (auto b : form.findChildren<KeyButton *>()) if (b->text() == caption) return *b;
        throw std::runtime_error("no such button");
    }
};

TEST_F(Looks, OnlyTheTextWithTheCursorIsMarked)
{
    Form::give(fdmcrm.prospecto_abrir, QString("900234567"));
    Form &f = open("Tfnvoprospecto");
    for (auto line : f.findChildren<QLineEdit *>()) EXPECT_TRUE(line->hasFocus() || !line->hasSelectedText()) << line->text().toStdString();
}

TEST_F(Looks, AWindowIsNoHigherThanWhatStandsInIt)
{
    Form &f = open("Tfexportarart");
    EXPECT_LT(f.foot()->mapTo(&f, QPoint()).y() - bottom(f, button(f, "Examinar")), 20);
}

TEST_F(Looks, AButtonStandsBesideItsFields)
{
    Form &f = open("Tfvtasxarticulo");
    const QWidget &field = *f.findChildren<FieldWidget *>().first();
    EXPECT_NEAR(bottom(f, button(f, "F2:Calcula")), bottom(f, field), 2);
}

TEST_F(Looks, ButtonsStayInSightHoweverManyWindowsAreOpen)
{
    struct Small : Form { Small() : Form("Uno más", Cascade) { content(Text("")); } };
    for (int i = 0; i < 30; ++i) show(new Small);
    const Form &f = open("Tffactventa");
    EXPECT_LE(bottom(*Desk::the, *f.foot()), Desk::the->height());
}
