#include "support/clerk.h"
#include "shell/acercade.h"
#include "toolkit/button.h"
#include <QDialog>

// A dialog that belonged to it would be gone with it, while somebody is still in there.
TEST(WindowInFront, IsNoneThatClosesByItself)
{
    showDesk();
    QWidget *const desk = windowInFront();
    Tfacercade::open();
    settle();
    EXPECT_EQ(windowInFront(), desk);
    for (QWidget *w : QApplication::topLevelWidgets()) if (dynamic_cast<Tfacercade *>(w)) w->close();
    settle();
}

// People press Esc twice. The dialog is kept for a moment, and its form has gone by then.
TEST(Dialog, AnEscTooManyIsNotForTheFormThatWasClosed)
{
    showDesk();
    struct Asked : Form {
        Asked() : Form("Rango", {300, 200}) { content(Column(Text("Desde"), Button("Esc: Salir", [this] { close(); }))); }
    } form;
    int closed = 0;
    form.onClose([&] { ++closed; });
    QPointer<QDialog> dialog;
    inDialogs({[&] { dialog = qobject_cast<QDialog *>(form.window()); press("Esc"); }}, [&] { form.exec(); });
    ASSERT_TRUE(dialog);
    dialog->reject();                                     // as the second one does
    EXPECT_EQ(closed, 1);
}
