// The main window: who may start what, and its keys beside those of the forms.
#include "shell/principal.h"
#include "shell/status.h"
#include "support/company.h"
#include "support/keyboard.h"
#include "toolkit/button.h"
#include "toolkit/fields.h"
#include "toolkit/grid.h"
#include <QMenuBar>

static const char *const refused = "Acceso no permitido. comuníquese con el administrador del sistema.";

struct Editor : Form {
    DataSet d{"d"};
    FIELDS(d, NOMBRE)
    int pressed = 0;
    Editor() : Form("Editor", {300, 200})
    {
        d.memory("NOMBRE", Kind::Text, 20);
        d.open();
        content(Column(Edit(NOMBRE, "Nombre"), Button("&Documentos", [this] { ++pressed; })));
    }
};
FORM(Editor)
struct People : Form {
    DataSet d{"people"};
    FIELDS(d, NOMBRE)
    People() : Form("People", {300, 200})
    {
        d.memory("NOMBRE", Kind::Text, 20);
        d.open();
        for (const char *name : {"Ana", "Luis"}) { d.append(); NOMBRE = name; d.post(); }
        content(Grid(d, {{NOMBRE, "Nombre"}}).marks());
    }
};
FORM(People)
struct Searcher : Form { Searcher() : Form("Searcher", {300, 200}) {} };
FORM(Searcher)

struct MainWindow : Company {
    MainWindow()
    {
        window.resize(1366, 740);
        window.show();
        window.activateWindow();
        settle();
    }
    ~MainWindow() override { closeForms(); }
    static QStringList forms()
    {
        settle();
        QStringList names;
        for (Form *f : Desk::the->forms()) names << f->objectName();
        return names;
    }
    Tfprincipal window;
};

TEST_F(MainWindow, WhoMayNotRegisterIsSentToTheSearch)
{
    const Launch search{"Searcher", 31}, edit{"Editor", 30, {}, {}, &search};
    const auto may = [&](int option, const char *yes) {
        execute(
            "update or insert into ACCESO_USUARIO (USER_COD, ACUS_MODULO, ACUS_OPCION, ACUS_SI) values ('CAJERO', 'FACTURACION', ?, ?)",
            {option, yes});
    };
    enter("CAJERO");
    may(30, "S");
    EXPECT_TRUE(guarded(edit));
    may(30, "N");
    may(31, "S");
    EXPECT_TRUE(guarded(edit));
    EXPECT_EQ(forms(), (QStringList{"Searcher", "Editor"}));
    may(31, "N");
    expect(refused);
    EXPECT_FALSE(guarded(edit));
    EXPECT_EQ(forms().size(), 2);
    EXPECT_FALSE(Launch{"Tfinexistente"}.possible());
}

TEST_F(MainWindow, AnAnalysisOpensOnceAndComesToTheFront)
{
    const Launch analysis{"Searcher", -1, Launch::Single};
    analysis();
    Launch{"Editor"}();
    EXPECT_EQ(forms(), (QStringList{"Editor", "Searcher"}));
    analysis();
    EXPECT_EQ(forms(), (QStringList{"Searcher", "Editor"}));
}

TEST_F(MainWindow, EachKeyAndEachPlaceInAMenuIsGivenOnce)
{
    QStringList keys, places;
    for (const MenuPart &m : menus())
        for (const MenuItem &i : m.entries) {
            if (!i.keys.isEmpty()) keys << i.keys;
            if (!i.caption.isEmpty()) places << m.path + ">" + i.caption;
        }
    for (const MenuItem &i : tasks()) keys << QKeySequence::mnemonic(i.caption).toString();
    EXPECT_EQ(keys.removeDuplicates(), 0);
    EXPECT_EQ(places.removeDuplicates(), 0);
}

TEST_F(MainWindow, AFormsOwnLettersComeBeforeTheMenus)
{
    auto &f = static_cast<Editor &>(open("Editor"));
    go(f, "NOMBRE");
    press("Alt+D");
    EXPECT_EQ(f.pressed, 1);
    EXPECT_FALSE(QApplication::activePopupWidget());
}

TEST_F(MainWindow, WhatIsTypedRightAfterATasksLetterIsTheNewForms)
{
    press("Alt+F");
    EXPECT_EQ(focus(), "TERC_NIT");
}

TEST_F(MainWindow, AListMarksAllItsRowsByKey)
{
    Form &f = open("People");
    press("Ctrl+A");
    EXPECT_EQ(grid(f, "people").marked().size(), 2);
    EXPECT_EQ(Desk::the->current(), &f) << "the menu has the same key";
}

TEST_F(MainWindow, ChangedSettingsAreReadAgainByKeyEvenWhileTyping)
{
    auto &f = static_cast<Editor &>(open("Editor"));
    go(f, "NOMBRE");
    const QString was = fdm.configuracion("GENERAL", "GENERAL", "NOMBRE COMPAÑIA");
    execute("update CONFIGURACION set CONF_VALOR = 'Otra' where CONF_PROPIEDAD = 'NOMBRE COMPAÑIA'");
    EXPECT_EQ(fdm.configuracion("GENERAL", "GENERAL", "NOMBRE COMPAÑIA"), was);
    press("Ctrl+F1");
    EXPECT_EQ(fdm.configuracion("GENERAL", "GENERAL", "NOMBRE COMPAÑIA"), "Otra");
}

TEST_F(MainWindow, EndsByKeyUnlessAFormRefuses)
{
    auto &f = static_cast<Editor &>(open("Editor"));
    f.onClose([&] { if (!ask("¿Salir sin " + f.NOMBRE.text() + "?")) throw Cancelled(); });
    go(f, "NOMBRE");
    type("nada");
    expect("¿Salir sin nada?", Answer::No);
    press("Ctrl+S");
    EXPECT_TRUE(window.isVisible());
    expect("¿Salir sin nada?", Answer::Yes);
    press("Ctrl+S");
    EXPECT_FALSE(window.isVisible());
}
