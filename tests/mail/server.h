// A mail server on the loopback address, in the test's own thread: it notes what it hears and answers as it is told.
#pragma once
#include <QSslConfiguration>
#include <QSslKey>
#include <QSslSocket>
#include <QTcpServer>

class MailServerAtHome : public QTcpServer {
public:
    MailServerAtHome() { listen(QHostAddress::LocalHost); }
    ~MailServerAtHome() override { QSslConfiguration::setDefaultConfiguration(usual_); }
    void offerEncryption(const QString &name, bool trusted);      // "DNS:home", "IP:127.0.0.1"
    QByteArray auth = "PLAIN LOGIN";
    // to the command that starts so; "drop" closes, "" keeps silent
    std::map<QByteArray, QByteArray> answers;
    QByteArray inClear, encrypted, message;               // heard
private:
    void incomingConnection(qintptr handle) override;
    void hear(QSslSocket *client, const QByteArray &line);
    QByteArray answerTo(const QByteArray &line, bool isEncrypted) const;
    bool inMessage_ = false;
    QSslCertificate certificate_;
    QSslKey key_;
    const QSslConfiguration usual_ = QSslConfiguration::defaultConfiguration();
};
