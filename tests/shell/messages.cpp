// Colleagues write to each other while they sell.
#include "shell/alerts.h"
#include "shell/errors.h"
#include "shell/handoff.h"
#include "shell/principal.h"
#include "support/company.h"
#include "support/keyboard.h"
#include "support/server.h"
#include <QFile>
#include <QLabel>
#include <QTest>

struct Messages : Company {
    Messages()
    {
        execute("delete from MENSAJERIA");
        execute("delete from ARTICULO_ALERTAS");
        window.resize(1366, 740);
        window.show();
        window.activateWindow();
        settle();
    }
    ~Messages() override { closeForms(); }
    int send(const char *text, int level = 3)             // CAJERO to SUPERVISOR
    {
        execute("insert into MENSAJERIA (MENS_DESTINO, MENS_MENSAJE, MENS_NIVEL) values ('SUPERVISOR', ?, ?)", {text, level});
        execute("update MENSAJERIA set MENS_AUTOR = 'CAJERO' where MENS_AUTOR = 'SYSDBA'");
        return int(value("select max(MENS_ID) from MENSAJERIA").integer());
    }
    QStringList shown() const                             // by the pop-up in sight
    {
        QStringList all;
        for (QObject *o : window.children())
            if (auto p = dynamic_cast<Popup *>(o); p && p->isVisible()) all << p->current().text << p->current().color.name();
        return all;
    }
    int bottom() const                                    // of the pop-up in sight
    {
        for (QObject *o : window.children()) if (auto p = dynamic_cast<Popup *>(o); p && p->isVisible()) return p->geometry().bottom();
        return 0;
    }
    void waitForNews() const { EXPECT_TRUE(QTest::qWaitFor([this] { return !shown().isEmpty(); })); }
    Tfprincipal window;
};

// One that is stopped still takes connections, and never answers.
TEST_F(Messages, NobodyWaitsForThemWithAServerThatDoesNotAnswer)
{
    Server server;
    owner.close();
    fdm.Quorvan.open({.path = server.address + ":" + root + "/datos/001/quorvan.fdb", .user = "SYSDBA", .password = "clave"});
    server.sleep(true);
    {
        const Alerts alerts(window);
        settle();
    }
    server.sleep(false);                                  // who waited for its answer would never come here
    fdm.Quorvan.close();
}

TEST_F(Messages, ComeUpBesideTheTypingAndAreAnsweredByKeyboard)
{
    const int first = send("¿Hay <b>azúcar</b>?", 1), second = send("Gracias");
    Form &f = open("Tfcentros");
    press("Down");
    type("Bo");
    const Alerts alerts(window);
    waitForNews();
    EXPECT_EQ(shown(), (QStringList{"¿Hay <b>azúcar</b>?", "#ff80ff"}));
    press("Ctrl+F12"); press("Right");
    type("dega"); press("Return");
    EXPECT_EQ(cell(f, "CProyectos", 1, "PROY_COD"), "Bode") << "every letter went where it was meant";
    EXPECT_EQ(value("select count(*) from MENSAJERIA where MENS_LEIDO = 'S'"), 0);

    press("Ctrl+F12");
    EXPECT_EQ(shown(), (QStringList{"Gracias", "#80ffff"}));
    press("Left"); press("F2");
    EXPECT_TRUE(shown().isEmpty());
    type("Sí, dos bultos");
    press("F2");
    const Row answer = fdm.Quorvan.row("select first 1 * from MENSAJERIA order by MENS_ID desc");
    EXPECT_EQ(answer["MENS_DESTINO"].text() + ": " + answer["MENS_MENSAJE"].text(), "CAJERO: Sí, dos bultos");
    EXPECT_EQ(answer["MENS_RESPUESTA"], first);
    EXPECT_EQ(value("select list(MENS_ID) from MENSAJERIA where MENS_LEIDO = 'S'").text(), QString::number(first));
    EXPECT_EQ(value("select MENS_LEIDO from MENSAJERIA where MENS_ID = ?", {second}).text(), "N");
    f.forget();
}

TEST_F(Messages, ANewOneGoesToTheChosenColleague)
{
    send("Hola");
    press("Ctrl+M");
    Form &f = *Form::find("Tfmensaje");
    EXPECT_TRUE(grid(f, "CHistoria").data().isEmpty()) << "nobody else's messages";
    grid(f, "CUsuarios").data().refresh();                // as every few seconds
    type("Jul");
    EXPECT_EQ(cell(f, "CHistoria", 0, "MENSAJE"), "Hola");
    press("Return");
    type("Buenos días");
    press("F2");
    EXPECT_FALSE(Form::find("Tfmensaje"));
    EXPECT_EQ(value("select MENS_DESTINO || MENS_RESPUESTA || MENS_NIVEL || MENS_LEIDO from MENSAJERIA order by MENS_ID desc rows 1").text(),
        "CAJERO03N");
}

TEST_F(Messages, ArticlesCallForAttentionOnTheirDays)
{
    const auto alert = [&](const char *text, int from, int to) {
        execute("insert into ARTICULO_ALERTAS (ARTI_COD, ARTI_ITEM, ARAL_MENSAJE, ARAL_FECHAINI, ARAL_FECHAFIN) values ('000001', "
                "(select coalesce(max(ARTI_ITEM), 0) + 1 from ARTICULO_ALERTAS), ?, ?, ?)",
            {text, QDate::currentDate().addDays(from), QDate::currentDate().addDays(to)});
    };
    alert("Mañana", 1, 2);
    alert("Último día", -3, 0);
    const Alerts alerts(window);
    waitForNews();
    EXPECT_EQ(shown().value(0), "Último día 000001");
    const int free = bottom();
    Form &f = open("Tfcentros");
    EXPECT_LT(bottom(), free) << "the keys stay in sight";
    f.close(); settle();
    EXPECT_EQ(bottom(), free);
    press("Ctrl+F8"); press("Esc");
    EXPECT_TRUE(shown().isEmpty());
}

TEST_F(Messages, AreNoTroubleWhenTheDatabaseIsAway)
{
    fdm.Quorvan.close();
    const Alerts alerts(window);
    QFile log(root + "/ERRORES.TXT");
    ASSERT_TRUE(QTest::qWaitFor([&] { return log.exists(); }));
    QTest::qWait(100);
    EXPECT_TRUE(shown().isEmpty());
    ASSERT_TRUE(log.open(QFile::ReadOnly));
    EXPECT_EQ(log.readAll().count(",SUPERVISOR,"), 1);
    enter("SUPERVISOR");
}
