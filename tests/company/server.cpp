// The same company on a server: every program user is a database user with a password of his own.
#include "support/server.h"

TEST(CompanyOnAServer, LetsItsUsersInByPasswordAndRole)
{
    Server server;
    const QString root = scratch("remote"), file = scratch("passwords");
    QDir().mkpath(root + "/datos/001");
    QFile passwords(file);
    ASSERT_TRUE(passwords.open(QFile::WriteOnly));
    passwords.write("clave\ncajero su 'clave'");          // as an editor may leave it
    passwords.close();
    QProcess create;
    create.setProcessChannelMode(QProcess::ForwardedChannels);
    create.start(
        source("/company/create"), {root, "--server", server.address, "--user", "SYSDBA", "--password-file", file});
    ASSERT_TRUE(create.waitForFinished(-1) && create.exitCode() == 0);

    const Login right{.path = server.address + ":" + root + "/datos/001/quorvan.fdb",
        .user = "CAJERO",
        .password = "su 'clave'",
        .role = "PROGRAMA"};
    EXPECT_EQ(Connection(right).value("select USER_COD from USUARIO where USER_COD = current_user").text(), "CAJERO");
    Login wrong = right;
    wrong.password = "otra";
    try {
        Connection refused(wrong);
        FAIL();
    } catch (const DatabaseError &e) {
        EXPECT_EQ(e.fault, Fault::Login);
    }
    const std::pair<const char *, Fault> files[] = {{"/datos/009/quorvan.fdb", Fault::NoFile}, {"/datos", Fault::Other}};
    for (auto &[path, fault] : files)                     // a full disk, too, is no missing file
        try {
            Connection none(Login{.path = server.address + ":" + root + path, .user = "SYSDBA", .password = "clave"});
            ADD_FAILURE() << path;
        } catch (const DatabaseError &e) {
            EXPECT_EQ(e.fault, fault) << e.what();
        }
}
