// A Firebird server of this test program's own, on the loopback address, with its own users. SYSDBA's password is "clave".
//   static Server server;
//   db.open({.path = server.address + ":" + companyRoot() + "/datos/001/quorvan.fdb", .user = "CAJERO", …});
#pragma once
#include "support.h"
#include <QDir>
#include <QElapsedTimer>
#include <QProcess>
#include <QTcpServer>
#include <QTcpSocket>
#include <QThread>
#include <csignal>

class Server {
public:
    Server()
    {
        QTcpServer free;
        free.listen(QHostAddress::LocalHost);
        const QString port = QString::number(free.serverPort()), engine = qEnvironmentVariable("FIREBIRD");
        free.close();
        address = "127.0.0.1/" + port;
        for (const char *folder : {"/lock", "/intl"}) QDir().mkpath(home + folder);
        for (const char *part : {"/plugins.conf", "/firebird.msg", "/plugins"}) QFile::link(engine + part, home + part);
        // a link here isn't followed
        for (const QString &file : QDir(engine + "/intl").entryList(QDir::Files))
            QFile::copy(engine + "/intl/" + file, home + "/intl/" + file);
        QFile conf(home + "/firebird.conf");
        conf.open(QFile::WriteOnly);
        conf.write(("RemoteBindAddress = 127.0.0.1\nRemoteServicePort = " + port + "\nSecurityDatabase = " + home +
                    "/users.fdb\n")
                       .toUtf8());
        conf.close();

        auto environment = QProcessEnvironment::systemEnvironment();
        environment.insert("FIREBIRD", home);
        environment.insert("FIREBIRD_LOCK", home + "/lock");
        QProcess users;
        users.setProcessEnvironment(environment);
        users.start("isql-fb", {"-q", "-b", "-user", "SYSDBA"});
        users.write(("create database '" + home + "/users.fdb'; create user SYSDBA password 'clave'; commit;").toUtf8());
        users.closeWriteChannel();
        users.waitForFinished(-1);
        process.setProcessEnvironment(environment);
        start();
    }
    void restart() { stop(); start(); }                   // as after a power cut
    void stop()
    {
        process.kill();
        process.waitForFinished(-1);
    }
    void sleep(bool yes) { kill(pid_t(process.processId()), yes ? SIGSTOP : SIGCONT); }   // it answers nobody any more
    ~Server()
    {
        stop();
        QDir(home).removeRecursively();                   // the next one begins without its users
    }
    QString address;                                      // HOST/PORT
    void start()
    {
        process.start("/usr/sbin/firebird", QStringList());
        QElapsedTimer time;
        for (time.start(); time.elapsed() < 20000; QThread::msleep(20)) {
            QTcpSocket socket;
            socket.connectToHost("127.0.0.1", address.section('/', 1).toUShort());
            if (socket.waitForConnected(100)) return;
        }
        throw std::runtime_error("the Firebird server doesn't start: " + process.errorString().toStdString());
    }
private:
    const QString home = scratch("server");
    QProcess process;
};
