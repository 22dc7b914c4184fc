#include "server.h"
#include "support/support.h"
#include <QFile>
#include <QProcess>

void MailServerAtHome::offerEncryption(const QString &name, bool trusted)
{
    const QString key = scratch("key.pem"), certificate = scratch("certificate.pem");
    QProcess maker;
    maker.start("openssl", {"req", "-x509", "-newkey", "rsa:2048", "-nodes", "-days", "2", "-subj", "/CN=home",
                            "-addext", "subjectAltName=" + name, "-keyout", key, "-out", certificate});
    ASSERT_TRUE(maker.waitForFinished(-1) && maker.exitCode() == 0) << maker.readAllStandardError().toStdString();
    QFile file(key);
    ASSERT_TRUE(file.open(QFile::ReadOnly));
    key_ = QSslKey(&file, QSsl::Rsa);
    certificate_ = QSslCertificate::fromPath(certificate).value(0);
    QSslConfiguration c = usual_;
    if (trusted) c.addCaCertificate(certificate_);
    QSslConfiguration::setDefaultConfiguration(c);
}

void MailServerAtHome::incomingConnection(qintptr handle)
{
    auto *client = new QSslSocket(this);
    client->setSocketDescriptor(handle);
    client->setLocalCertificate(certificate_);
    client->setPrivateKey(key_);
    connect(client, &QSslSocket::readyRead, this, [=, this] {
        while (client->canReadLine()) hear(client, client->readLine());
    });
    hear(client, "connected\r\n");
}

void MailServerAtHome::hear(QSslSocket *client, const QByteArray &line)
{
    (client->isEncrypted() ? encrypted : inClear) += line;
    if (inMessage_ && line != ".\r\n") { message += line.startsWith('.') ? line.mid(1) : line; return; }
    const QByteArray answer = answerTo(line, client->isEncrypted());
    inMessage_ = answer.startsWith("354");
    if (answer == "drop") { client->disconnectFromHost(); return; }
    if (!answer.isEmpty()) client->write(answer + "\r\n");
    client->flush();
    if (line == "STARTTLS\r\n") client->startServerEncryption();
}

QByteArray MailServerAtHome::answerTo(const QByteArray &line, bool isEncrypted) const
{
    for (const auto &[start, answer] : answers) if (line.startsWith(start)) return answer;
    if (line.startsWith("connected") || line.startsWith("STARTTLS")) return "220 ready";
    if (line.startsWith("EHLO"))
        return "250-home" + QByteArray(certificate_.isNull() || isEncrypted ? "" : "\r\n250-STARTTLS")
             + (auth.isEmpty() ? "" : "\r\n250-AUTH " + auth) + "\r\n250 8BITMIME";
    if (line.startsWith("AUTH LOGIN") || line == QByteArray("ana").toBase64() + "\r\n") return "334 more";
    if (line.startsWith("AUTH PLAIN") || line == QByteArray("clavé").toBase64() + "\r\n") return "235 welcome";
    if (line.startsWith("DATA"))
        return inClear.contains("RCPT") || encrypted.contains("RCPT") ? "354 go on" : "503 need RCPT";
    if (line.startsWith("QUIT")) return "221 bye";
    return "250 fine";
}
