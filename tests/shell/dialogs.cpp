// The small dialogs of the shell, worked by key strokes.
#include "shell/acercade.h"
#include "shell/handoff.h"
#include "support/company.h"
#include "support/keyboard.h"
#include "toolkit/button.h"
#include <QBuffer>
#include <QDialog>
#include <QFile>
#include <QPainter>
#include <QPdfWriter>
#include <QPushButton>
#include <QTest>

struct Dialogs : Company {
    Dialogs() { showDesk(); }
    ~Dialogs() override { closeForms(); }
    static void click(const QString &caption)
    {
        for (auto b : QApplication::activeModalWidget()->findChildren<QPushButton *>())
            if (b->text() == caption) QTest::mouseClick(b, Qt::LeftButton);
        settle();
    }
};

TEST_F(Dialogs, OnlyTheRightPasswordAuthorises)
{
    const QString wrong = "La clave de cierre proporcionada es incorrecta. Consulte son su administrador.";
    const QStringList lock{"FACTURACION", "DOCUMENTOS", "CLAVE PARA OMITIR BLOQUEO DE FECHA ADMINISTRATIVO"};
    fdm.clave_usuario = "Ábrete1";
    set(lock[0], lock[1], lock[2], "Sésamo");
    for (auto [form, right, other] :
        {std::tuple("Tfclave", "Ábrete1", "ábrete1"), std::tuple("Tfclaveblq", "Sésamo", "sésamo")}) {
        SCOPED_TRACE(form);
        for (const char *key : {"F2", "Return"})
            EXPECT_EQ(exec(form, {[&] {
                type(right);
                press(key);
            }}),
                Form::Ok)
                << key;
        for (const char *key : {"F2", "Return"}) {
            expect(wrong);
            EXPECT_EQ(exec(form, {[&] {
                type(other);
                press(key);
                EXPECT_EQ(focus(), "TClave");
                type(right);
                press("F2");
            }}),
                Form::Ok)
                << key;
        }
        EXPECT_EQ(exec(form, {[&] { type(right); press("Esc"); }}), Form::Cancel);
        EXPECT_EQ(exec(form, {[&] { type(right); press("Shift+Tab"); press("Return"); }}), Form::Cancel)
            << "on the way to \"Cancela\"";
        EXPECT_EQ(exec(form, {[&] { type(other); click("Cancela"); }}), Form::Cancel);
        expect(wrong);
        EXPECT_EQ(exec(form, {[&] { type(other); click("Autoriza"); type(right); click("Autoriza"); }}), Form::Ok);
    }
    set(lock[0], lock[1], lock[2], "");
    expect(wrong);
    EXPECT_EQ(exec("Tfclaveblq", {[] { press("F2"); press("Esc"); }}), Form::Cancel) << "no password is no permission";
}

TEST_F(Dialogs, ClosesABranchUpToADate)
{
    execute("update SUCURSALES set SUCU_NOMBRE = 'Centro'");
    execute("update SUCURSALES set SUCU_CIERREADM = date '2016-11-30' where SUCU_ID = 1");
    const auto dates = [this] { return value("select list(coalesce(SUCU_CIERREADM, '-')) from SUCURSALES").text(); };
    exec("Tfbloqueo", {[] { press("Tab"); type("2016/12/31"); press("F2"); }});
    EXPECT_EQ(dates(), "2016-12-31,-");
    exec("Tfbloqueo", {[] { press("F2"); }});
    EXPECT_EQ(dates(), "2016-12-31,-") << "F2 by habit closes nothing";
    exec("Tfbloqueo", {[] { type("2"); press("Return"); type("2016/10/31"); press("F2"); }});
    EXPECT_EQ(dates(), "2016-12-31,2016-10-31") << "of two with one name, the chosen one";
    exec("Tfbloqueo", {[] { press("Tab"); type("2017/01/31"); press("Esc"); }});
    EXPECT_TRUE(dates().startsWith("2016-12-31"));
}

struct Notes : Dialogs {
    Notes()
    {
        handoff.tipo_documento = "34";
        handoff.id_documento = "1";
        list = &open("Tfnotasdoc");
    }
    bool showsPdf() const { return list->findChild<QWidget *>("NODO_ARCHIVO")->isVisible(); }
    static QByteArray pdf()
    {
        QBuffer content;
        content.open(QBuffer::WriteOnly);
        QPdfWriter page(&content);
        QPainter(&page).drawText(100, 100, "Recibo");
        return content.data();
    }
    QString file(const QByteArray &content)
    {
        QFile f(root + "/soporte.pdf");
        if (f.open(QFile::WriteOnly)) f.write(content);
        return f.fileName();
    }
    Form *list;
};

TEST_F(Notes, AreWrittenAndReadWithTheirFiles)
{
    press("F5");
    type("Reclamo"); press("Return"); type("Dos cajas averiadas"); press("Return", 2);
    expectFile(file(pdf()));
    press("Alt+A");
    press("F2");
    press("F5");
    type("Obs"); press("Return"); type("Se cambian"); press("F2");
    EXPECT_EQ(Desk::the->current(), list);
    EXPECT_EQ(
        cell(*list, "CNotas", 0, "TIPONOTA") + cell(*list, "CNotas", 1, "RESUMEN"), "Reclamo del clienteSe cambian");
    EXPECT_TRUE(showsPdf());
    press("Down");
    EXPECT_FALSE(showsPdf()) << "that of the note before";
    EXPECT_EQ(
        value(
            "select list(TIDO_COD || ' ' || NODO_IDDOC || ' ' || trim(NODO_USER) || ' ' || NODO_FECHA) from NOTAS_DOCUMENTO where NODO_RESUMEN = 'Se cambian'")
            .text(),
        "34 1 SUPERVISOR " + QDate::currentDate().toString(Qt::ISODate));
}

TEST_F(Notes, ARefusedOneIsNotLost)
{
    press("F5");
    Form &note = *Desk::the->current();
    expectFile(file(pdf().left(120)));
    expect("Se presento el siguiente error: El archivo no es un documento PDF.");
    press("Alt+A");
    expect("Los campos Tipo de nota,  son obligatorios.");
    press("F2");
    type("Obs"); press("Return");
    execute("delete from NOTAS_CLIENTES");
    execute("delete from TIPO_NOTADOC where TIND_ID = 1");
    expect("Está borrando o insertando un registro en la tabla Notas_documento que tiene una relación con otra tabla.");
    press("F2");
    EXPECT_EQ(Desk::the->current(), &note);
    execute("insert into TIPO_NOTADOC (TIND_ID) values (1)");
    press("F2");
    EXPECT_EQ(value("select count(*) from NOTAS_DOCUMENTO where NODO_TIPO = 1").integer(), 1);
}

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

TEST_F(Dialogs, TabAfterTheRightPasswordAuthorises)
{
    fdm.clave_usuario = "clave";
    EXPECT_EQ(exec("Tfclave", {[] { type("clave"); press("Tab"); if (QApplication::activeModalWidget()) press("Esc"); }}), Form::Ok);
}
