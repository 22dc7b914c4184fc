// What one session asked is prepared in the next one, and never at the cost of who works.
#include "shell/ahead.h"
#include "support/company.h"
#include "support/keyboard.h"
#include <QTest>

struct PreparedQuestions : Company {
    const QByteArray before = qgetenv("XDG_CACHE_HOME");
    const QString question = "select count(*) from ARTICULO where ARTI_DES = ?";
    PreparedQuestions()
    {
        qputenv("XDG_CACHE_HOME", root.toUtf8());
        fdm.Quorvan.value(question, {"x"});
        const Ahead today;
    }
    ~PreparedQuestions() override { before.isNull() ? qunsetenv("XDG_CACHE_HOME") : qputenv("XDG_CACHE_HOME", before); }
    bool waitsFor(int milliseconds) const
    {
        return QTest::qWaitFor([this] { return fdm.Quorvan.prepared().contains(question); }, milliseconds);
    }
};

TEST_F(PreparedQuestions, AreReadyInTheNextSession)
{
    const Login login = fdm.Quorvan.login();
    fdm.Quorvan.close();
    fdm.Quorvan.open(login);
    const Ahead tomorrow;
    EXPECT_TRUE(waitsFor(20000));
}

TEST_F(PreparedQuestions, WaitWhileSomethingIsStoredAndKnockAtNoServer)
{
    const Login login = fdm.Quorvan.login();
    fdm.Quorvan.close();
    const Ahead tomorrow;
    QTest::qWait(200);
    EXPECT_FALSE(fdm.Quorvan.isOpen());
    fdm.Quorvan.open(login);
    Transaction save(fdm.Quorvan);
    EXPECT_FALSE(waitsFor(200));
    save.rollback();
    EXPECT_TRUE(waitsFor(20000));
}
