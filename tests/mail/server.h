// A mail server on the loopback address, in the test's own thread: it notes what it hears and answers as it is told.
#pragma once
#include <QSslKey>
#include <QSslSocket>
#include <QTcpServer>

class MailServerAtHome : public QTcpServer {
public:
    MailServerAtHome() { listen(QHostAddress::LocalHost); }
    QByteArray auth = "PLAIN LOGIN";
    QSslCertificate certificate;                          // offers encryption when there is one
    QSslKey key;
    std::map<QByteArray, QByteArray> answers;             // to the command that starts so; "drop" closes, "" keeps silent
    QByteArray inClear, encrypted, message;               // heard
private:
    void incomingConnection(qintptr handle) override;
    void hear(QSslSocket *client, const QByteArray &line);
    QByteArray answerTo(const QByteArray &line, bool isEncrypted) const;
    bool inMessage_ = false;
};
