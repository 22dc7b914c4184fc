#include "server.h"
#include "support/support.h"
#include "toolkit/mail.h"
#include "toolkit/secret.h"
#include <QFile>
#include <QTest>

static void write(const QString &path, const QByteArray &content)
{
    QFile file(path);
    ASSERT_TRUE(file.open(QFile::WriteOnly));
    file.write(content);
}

struct Sending : testing::Test {
    MailServerAtHome home;
    MailServer server{.host = "127.0.0.1",
        .user = "ana",
        .password = "clavé",
        .port = home.serverPort(),
        .passwordInClear = true};
    Mail mail{.from = "ventas@acme.co", .to = "ana@cliente.co", .subject = "Factura", .body = "Adjunto factura."};
    QStringList steps;

    QString send()                                        // what a person reads when it fails
    {
        try { sendMail(mail, server, [this](const QString &s) { steps << s; }); return {}; }
        catch (const MailError &e) { return QString::fromUtf8(e.what()); }
    }
};

TEST_F(Sending, EncryptsWheneverTheServerCan)
{
    home.offerEncryption("IP:127.0.0.1", true);
    server.passwordInClear = false;
    ASSERT_EQ(send(), "");
    EXPECT_FALSE(home.inClear.contains("AUTH") || home.inClear.contains("MAIL")) << home.inClear.toStdString();
    EXPECT_TRUE(home.encrypted.contains("AUTH PLAIN " + QByteArray("\0ana\0clavé", 11).toBase64() + "\r\n"));
    EXPECT_TRUE(home.message.contains("Adjunto factura."));
    EXPECT_EQ(steps, QStringList({"Conectando con 127.0.0.1", "Conectado", "Conexión cifrada", "Usuario aceptado",
                                  "Enviando el mensaje", "Mensaje enviado", "Desconectado"}));
}

TEST_F(Sending, TellsNothingToAServerThatCannotProveItsName)
{
    server.passwordInClear = false;
    home.offerEncryption("IP:127.0.0.1", false);
    EXPECT_EQ(send(), "El servidor de correo \"127.0.0.1\" mostró un certificado que no es de confianza.");
    home.offerEncryption("DNS:otro.co", true);
    EXPECT_EQ(send(), "El servidor de correo \"127.0.0.1\" mostró un certificado que es de otro servidor.");
    EXPECT_FALSE((home.inClear + home.encrypted).contains("AUTH"));
    server.passwordInClear = true;                        // where that would do, too, it is at least encrypted
    EXPECT_EQ(send(), "");
    EXPECT_TRUE(home.encrypted.contains("AUTH") && !home.inClear.contains("AUTH"));
}

TEST_F(Sending, GivesThePasswordInClearOnlyWhenAllowed)
{
    home.auth = "LOGIN";
    EXPECT_EQ(send(), "");
    EXPECT_TRUE(home.inClear.contains(QByteArray("clavé").toBase64()));
    home.inClear.clear();
    server.passwordInClear = false;
    EXPECT_EQ(send(), "El servidor de correo \"127.0.0.1\" no ofrece una conexión cifrada, "
                      "y la configuración no permite enviarle la contraseña sin cifrar.");
    EXPECT_FALSE(home.inClear.contains("AUTH"));
    home.auth = "";                                       // asks for no password: none is sent
    EXPECT_EQ(send(), "");
}

TEST_F(Sending, TellsWhyTheServerRefused)
{
    const QString home_ = "El servidor de correo \"127.0.0.1\" ";
    const struct { QByteArray command, answer; QString error;
    } cases[] = {
        {"AUTH", "535-wrong clavé\r\n535 try again",
            home_ + "no aceptó el usuario o la contraseña: 535-wrong *** 535 try again"},
        {"RCPT TO:<b", "550 nobody here", home_ + "no aceptó el destinatario b@x.co: 550 nobody here"},
        {"MAIL", "553 not yours", home_ + "no aceptó el remitente ventas@acme.co: 553 not yours"},
        {".", "552 too large", home_ + "no aceptó el mensaje: 552 too large"},
        {"connected", "421 busy", home_ + "no atiende: 421 busy"},
        {"connected", "", home_ + "no responde."},
        {"DATA", "drop", home_ + "cortó la conexión."},
        {"QUIT", "drop", ""},    // the message has gone
        {"EHLO", "502 what?", ""},
    };
    mail.copies = "b@x.co";
    for (const auto &c : cases) {
        home.answers = {{c.command, c.answer}};
        server.patience = c.answer.isEmpty() ? 1 : 30;
        EXPECT_EQ(send(), c.error);
    }
    home.close();
    EXPECT_EQ(send(), home_ + "no recibe conexiones por el puerto " + QString::number(server.port) + ".");
}

TEST_F(Sending, ReadsAddressesAsPeopleTypeThem)
{
    mail.to = "a@x.co; \"Ruiz, Ana\" <b@x.co>,\n José Peña <c@x.co>;";
    mail.copies = "a@x.co";
    ASSERT_EQ(send(), "");
    EXPECT_EQ(home.inClear.count("RCPT"), 3);
    EXPECT_TRUE(home.message.contains("\r\nTo: a@x.co,\r\n \"Ruiz, Ana\" <b@x.co>,\r\n =?UTF-8?B?"
                                      + QByteArray("José Peña").toBase64() + "?= <c@x.co>\r\nCc: a@x.co\r\n"));
    for (const QString wrong : {"ana", "ana@", "a b@x.co", "a@x.co> SIZE=1", "peña@x.co"}) {
        mail.to = wrong;
        EXPECT_EQ(send(), "La dirección de correo \"" + wrong + "\" no es válida.");
    }
    home.inClear.clear();
    mail.to = mail.copies = "";
    EXPECT_EQ(send(), "El servidor de correo \"127.0.0.1\" no aceptó el mensaje: 503 need RCPT");
}

TEST_F(Sending, KeepsEveryCharacterOfTheMessage)
{
    const QString pdf = scratch("Factura de venta Nº 12.PDF");
    QByteArray content(1000, 0);
    for (int i = 0; i < content.size(); ++i) content[i] = char(i);
    write(pdf, content);
    mail.files = {pdf};
    mail.subject = "Ñandú\r\nBcc: all@x.co " + QString(40, u'é');
    mail.body = "uno \r.\r..dos=ó\r\n" + QString(100, 'x') + "\nfin";
    ASSERT_EQ(send(), "");

    EXPECT_FALSE(home.message.contains("\nBcc:"));
    const qsizetype subject = home.message.indexOf("Subject: ") + 9;
    QByteArray words;
    for (const QByteArray &w : home.message.mid(subject, home.message.indexOf("\r\nMessage-ID") - subject).split('\n')) {
        EXPECT_LE(w.size(), 70);
        const QByteArray word = QByteArray::fromBase64(w.trimmed().mid(10).chopped(2));
        EXPECT_FALSE(QString::fromUtf8(word).contains(QChar::ReplacementCharacter)) << "a character was cut in two";
        words += word;
    }
    EXPECT_EQ(QString::fromUtf8(words), QString(mail.subject).replace("\r\n", " "));

    EXPECT_TRUE(home.message.contains("\r\n\r\nuno=20\r\n.\r\n..dos=3D=C3=B3\r\n" + QByteArray(75, 'x') + "=\r\n" +
                                      QByteArray(25, 'x') + "\r\nfin\r\n--"));
    EXPECT_TRUE(home.message.contains("filename*=UTF-8''Factura%20de%20venta%20N%C2%BA%2012.PDF\r\n"));
    const qsizetype file = home.message.indexOf("\r\n\r\n", home.message.indexOf("filename")) + 4;
    const QByteArray lines = home.message.mid(file, home.message.indexOf("--", file) - file);
    EXPECT_EQ(lines.indexOf("\r\n"), 76);
    EXPECT_EQ(QByteArray::fromBase64(lines), content);

    mail.files = {scratch("none.pdf")};
    EXPECT_EQ(send(), "No se pudo leer el archivo adjunto \"" + mail.files[0] + "\".");
}

TEST_F(Sending, DrawsWindowsButTakesNoKeysMeanwhile)
{
    QLineEdit edit;
    edit.show();
    int beats = 0;
    QTimer heart;
    QObject::connect(&heart, &QTimer::timeout, [&] { ++beats; QTest::keyClicks(&edit, "x"); edit.close(); });
    heart.start(20);
    home.answers = {{"connected", ""}};
    server.patience = 1;
    send();
    heart.stop();
    EXPECT_GT(beats, 1);
    EXPECT_EQ(edit.text(), "");
    EXPECT_TRUE(edit.isVisible());
    QTest::keyClicks(&edit, "y");
    EXPECT_EQ(edit.text(), "y");
}

TEST(Secrets, OpenOnlyForTheirOwnerAndWithTheKey)
{
    const QString key = scratch("key"), other = scratch("other");
    write(key, QByteArray(44, 'k') + "\n");
    write(other, QByteArray(44, 'o'));
    const QString stored = locked("clavé", "ana@smtp.acme.co", key);
    EXPECT_TRUE(stored.startsWith("cifrada:") && stored.size() <= 100);
    EXPECT_NE(stored, locked("clavé", "ana@smtp.acme.co", key));
    EXPECT_EQ(unlocked(stored, "ana@smtp.acme.co", key), "clavé");
    EXPECT_EQ(unlocked("clavé", "ana@smtp.acme.co", scratch("none")), "clavé");
    EXPECT_THROW(unlocked(stored, "ana@smtp.evil.co", key), std::runtime_error);
    EXPECT_THROW(unlocked(stored, "ana@smtp.acme.co", other), std::runtime_error);
    EXPECT_THROW(unlocked(stored, "ana@smtp.acme.co", scratch("none")), std::runtime_error);
    EXPECT_THROW(unlocked("cifrada:abc", "ana@smtp.acme.co", key), std::runtime_error);
}

TEST(Secrets, ComparedOnesAreKeptPlainOrAsAHash)
{
    // made by openssl
    const QString hash = "pbkdf2:00112233445566ff:326B29F213A03FE4C81EE5D7A12345ECF2F59C0D8E7BAED9901C79842A58C6FB";
    EXPECT_TRUE(isPassword("Clavé1", "Clavé1"));
    EXPECT_TRUE(isPassword("Clavé1", hash));
    EXPECT_FALSE(isPassword("clavé1", "Clavé1"));
    EXPECT_FALSE(isPassword("clavé1", hash));
    EXPECT_FALSE(isPassword(hash, hash));
    EXPECT_FALSE(isPassword("", ""));
    EXPECT_FALSE(isPassword("", "pbkdf2:"));
}
