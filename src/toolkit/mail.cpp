#include "mail.h"
#include <QApplication>
#include <QDateTime>
#include <QEventLoop>
#include <QFileInfo>
#include <QHostAddress>
#include <QRegularExpression>
#include <QSslSocket>
#include <QTimer>
#include <QUuid>

// ---- the message

struct Address { QString name; QByteArray address; };

static std::vector<Address> addressesIn(const QString &text)
{
    static const QRegularExpression item(R"re((?:"[^"]*"|[^",;\r\n])+)re"), named(R"re(^(.*)<([^<>]*)>$)re");
    static const QRegularExpression valid(QRegularExpression::anchoredPattern(
        R"re([A-Za-z0-9.!#$%&'*+/=?^_`{|}~-]+@[A-Za-z0-9-]+(\.[A-Za-z0-9-]+)*)re"));
    std::vector<Address> found;
    for (auto i = item.globalMatch(text); i.hasNext();) {
        const QString typed = i.next().captured().trimmed();
        if (typed.isEmpty()) continue;
        const auto parts = named.match(typed);
        const QString address = parts.hasMatch() ? parts.captured(2).trimmed() : typed;
        if (!valid.match(address).hasMatch()) throw MailError("La dirección de correo \"" + typed + "\" no es válida.");
        found.push_back({parts.captured(1).remove('"').trimmed(), address.toLatin1()});
    }
    return found;
}

static QByteArray headerText(QString text)
{
    static const QRegularExpression control("[\\x00-\\x1f\\x7f]+"),
        plain(QRegularExpression::anchoredPattern("[ -~]{0,60}"));
    text.replace(control, " ");
    if (plain.match(text).hasMatch() && !text.contains("=?")) return text.toLatin1();
    QByteArrayList words(1);
    for (const char c : text.toUtf8()) {
        const bool startsCharacter = (c & 0xC0) != 0x80;
        if (words.last().size() > 32 && startsCharacter) words << QByteArray();
        words.last() += c;
    }
    for (QByteArray &w : words) w = "=?UTF-8?B?" + w.toBase64() + "?=";
    return words.join("\r\n ");
}

static QByteArray headerAddresses(const std::vector<Address> &addresses)
{
    QByteArrayList all;
    for (const Address &a : addresses) {
        const QByteArray name = headerText(a.name);
        if (name.isEmpty()) all << a.address;
        else
            all << (name.startsWith("=?") ? name : '"' + QByteArray(name).replace('\\', "\\\\") + '"') + " <" +
                       a.address + '>';
    }
    return all.join(",\r\n ");
}

static QByteArray quotedPrintable(QString text)
{
    text.replace("\r\n", "\n").replace('\r', '\n');
    QByteArray out;
    for (const QByteArray &line : text.toUtf8().split('\n')) {
        int width = 0;
        for (qsizetype i = 0; i < line.size(); ++i) {
            const char c = line[i];
            const bool asIs = (c > ' ' && c <= '~' && c != '=') || (c == ' ' && i + 1 < line.size());
            const QByteArray shown = asIs ? QByteArray(1, c) : '=' + QByteArray(1, c).toHex().toUpper();
            if (width + shown.size() > 75) { out += "=\r\n"; width = 0; }
            out += shown;
            width += shown.size();
        }
        out += "\r\n";
    }
    return out;
}

static QByteArray attachment(const QString &path)
{
    QFile file(path);
    if (!file.open(QFile::ReadOnly)) throw MailError("No se pudo leer el archivo adjunto \"" + path + "\".");
    const QString name = QFileInfo(path).fileName();
    const QByteArray type = name.endsWith(".pdf", Qt::CaseInsensitive) ? "application/pdf" : "application/octet-stream";
    const QByteArray content = file.readAll().toBase64();
    QByteArray out = "Content-Type: " + type +
                     "\r\nContent-Transfer-Encoding: base64\r\n"
                     "Content-Disposition: attachment;\r\n filename*=UTF-8''" +
                     name.toUtf8().toPercentEncoding() + "\r\n\r\n";
    out.reserve(out.size() + content.size() / 76 * 78 + 78);
    for (qsizetype i = 0; i < content.size(); i += 76)
        out.append(content.constData() + i, qMin(qsizetype(76), content.size() - i)).append("\r\n");
    return out;
}

static QByteArray messageOf(
    const Mail &mail, const Address &from, const std::vector<Address> &to, const std::vector<Address> &copies)
{
    const QByteArray id = QUuid::createUuid().toByteArray(QUuid::WithoutBraces), border = "--" + id;
    QByteArray m = "Date: " + QDateTime::currentDateTime().toString(Qt::RFC2822Date).toLatin1()
                 + "\r\nFrom: " + headerAddresses({from});
    if (!to.empty()) m += "\r\nTo: " + headerAddresses(to);
    if (!copies.empty()) m += "\r\nCc: " + headerAddresses(copies);
    m += "\r\nSubject: " + headerText(mail.subject)
       + "\r\nMessage-ID: <" + id + from.address.mid(from.address.indexOf('@')) + '>'
       + "\r\nMIME-Version: 1.0\r\nContent-Type: multipart/mixed; boundary=\"" + id + "\"\r\n\r\n"
       + border + "\r\nContent-Type: text/plain; charset=UTF-8\r\nContent-Transfer-Encoding: quoted-printable\r\n\r\n"
       + quotedPrintable(mail.body);
    for (const QString &path : mail.files) m += border + "\r\n" + attachment(path);
    return m + border + "--\r\n";
}

// ---- the server

namespace {
class Session : public QObject {
public:
    Session(const MailServer &server, const std::function<void(const QString &)> &status);
    ~Session() override;
    void open();
    void send(const QByteArray &from, const QByteArrayList &to, QByteArray message);
    void close();
private:
    bool eventFilter(QObject *, QEvent *event) override;
    void greet();
    void encrypt();
    void logIn();
    QString offered(const QString &extension) const;
    QString say(const QByteArray &line, const char *expected, const QString &refusal);
    QString answer(const char *expected, const QString &refusal);
    template <class Done> void wait(Done done);
    QString failure() const;
    void tell(const QString &text) const { if (status_) status_(text); }

    const MailServer &server_;
    const std::function<void(const QString &)> &status_;
    const QString name_ = "El servidor de correo \"" + server_.host + "\"";
    const QByteArray user_ = server_.user.toUtf8(), password_ = server_.password.toUtf8();
    const QByteArray both_ = '\0' + user_ + '\0' + password_;
    const QWidget *const modal_ = QApplication::activeModalWidget();
    int patience_ = server_.patience;
    QString extensions_;
    QSslSocket socket_;
};
}

Session::Session(const MailServer &server, const std::function<void(const QString &)> &status)
    : server_(server), status_(status)
{
    socket_.setReadBufferSize(64 * 1024);
    qApp->installEventFilter(this);
    QApplication::setOverrideCursor(Qt::BusyCursor);
}

Session::~Session()
{
    QApplication::restoreOverrideCursor();
    socket_.abort();
}

bool Session::eventFilter(QObject *, QEvent *event)
{
    switch (event->type()) {
    case QEvent::KeyPress: case QEvent::Shortcut: case QEvent::MouseButtonPress: case QEvent::MouseButtonDblClick:
    case QEvent::ContextMenu: case QEvent::Close:
        // A question that came up meanwhile must be answered, or the wait would never end.
        if (QApplication::activeModalWidget() != modal_) return false;
        event->ignore();
        return true;
    default: return false;
    }
}

template <class Done> void Session::wait(Done done)
{
    QEventLoop loop;
    QTimer silence;
    silence.setSingleShot(true);
    silence.setInterval(patience_ * 1000);
    silence.start();
    const auto stillMoving = [&] { silence.start(); };
    connect(&silence, &QTimer::timeout, &loop, &QEventLoop::quit);
    connect(&socket_, &QSslSocket::connected, &loop, &QEventLoop::quit);
    connect(&socket_, &QSslSocket::encrypted, &loop, &QEventLoop::quit);
    connect(&socket_, &QSslSocket::readyRead, &loop, &QEventLoop::quit);
    connect(&socket_, &QSslSocket::stateChanged, &loop, &QEventLoop::quit);
    connect(&socket_, &QSslSocket::bytesWritten, &loop, stillMoving);
    connect(&socket_, &QSslSocket::encryptedBytesWritten, &loop, stillMoving);
    while (!done()) {
        if (!silence.isActive()) throw MailError(name_ + " no responde.");
        if (socket_.state() == QSslSocket::UnconnectedState) throw MailError(failure());
        loop.exec();
    }
}

QString Session::failure() const
{
    if (const auto errors = socket_.sslHandshakeErrors(); !errors.isEmpty()) {
        switch (errors.first().error()) {
        case QSslError::HostNameMismatch: return name_ + " mostró un certificado que es de otro servidor.";
        case QSslError::CertificateExpired: return name_ + " mostró un certificado vencido.";
        default: return name_ + " mostró un certificado que no es de confianza.";
        }
    }
    switch (socket_.error()) {
    case QSslSocket::HostNotFoundError: return "No se encontró el servidor de correo \"" + server_.host + "\".";
    case QSslSocket::NetworkError: return "No hay red para llegar al servidor de correo \"" + server_.host + "\".";
    case QSslSocket::SocketTimeoutError: return name_ + " no responde.";
    case QSslSocket::RemoteHostClosedError: return name_ + " cortó la conexión.";
    case QSslSocket::ConnectionRefusedError:
        return name_ + " no recibe conexiones por el puerto " + QString::number(server_.port) + ".";
    default: return "Falló la conexión con el servidor de correo \"" + server_.host + "\": " + socket_.errorString();
    }
}

QString Session::answer(const char *expected, const QString &refusal)
{
    QStringList lines;
    do {
        wait([this] { return socket_.canReadLine(); });
        lines << QString::fromUtf8(socket_.readLine()).trimmed();
    } while (lines.last().mid(3, 1) == "-");
    const QString text = lines.join('\n');
    if (text.startsWith(expected)) return text;
    QString shown = lines.join(' ');
    for (const QByteArray &secret : {both_.toBase64(), password_.toBase64(), password_})
        if (!secret.isEmpty()) shown.replace(QString::fromUtf8(secret), "***");
    throw MailError(refusal + ": " + shown);
}

QString Session::say(const QByteArray &line, const char *expected, const QString &refusal)
{
    socket_.write(line + "\r\n");
    return answer(expected, refusal);
}

void Session::open()
{
    tell("Conectando con " + server_.host);
    socket_.connectToHost(server_.host, quint16(server_.port));
    answer("220", name_ + " no atiende");
    tell("Conectado");
    greet();
    if (!offered("STARTTLS").isNull()) encrypt();
    logIn();
}

void Session::greet()
{
    const QHostAddress own = socket_.localAddress();
    const QByteArray self = (own.protocol() == QHostAddress::IPv6Protocol ? "[IPv6:" : "[") +
                            own.toString().toLatin1() + ']';
    extensions_ = say("EHLO " + self, "", {});
    if (!extensions_.startsWith("250")) extensions_ = say("HELO " + self, "250", name_ + " no aceptó el saludo");
}

QString Session::offered(const QString &extension) const
{
    const QRegularExpression line("^250[ -]" + extension + "(?:[ =](.*))?$",
                                  QRegularExpression::MultilineOption | QRegularExpression::CaseInsensitiveOption);
    const auto found = line.match(extensions_);
    return found.hasMatch() ? found.captured(1).toUpper() + ' ' : QString();
}

void Session::encrypt()
{
    say("STARTTLS", "220", name_ + " no pudo cifrar la conexión");
    socket_.readAll();                                    // what came before the encryption may be anybody's
    // where even an open line would do, a certificate of the house does, too
    if (server_.passwordInClear) socket_.setPeerVerifyMode(QSslSocket::QueryPeer);
    socket_.startClientEncryption();
    wait([this] { return socket_.isEncrypted(); });
    tell("Conexión cifrada");
    greet();
}

void Session::logIn()
{
    const QStringList ways = offered("AUTH").split(' ');
    const bool plain = ways.contains("PLAIN");
    if (user_.isEmpty() || !(plain || ways.contains("LOGIN"))) return;      // a server of the house may ask for none
    if (!socket_.isEncrypted() && !server_.passwordInClear)
        throw MailError(
            name_ +
            " no ofrece una conexión cifrada, y la configuración no permite enviarle la contraseña sin cifrar.");
    const QString refusal = name_ + " no aceptó el usuario o la contraseña";
    if (plain) {
        say("AUTH PLAIN " + both_.toBase64(), "235", refusal);
    } else {
        say("AUTH LOGIN", "334", refusal);
        say(user_.toBase64(), "334", refusal);
        say(password_.toBase64(), "235", refusal);
    }
    tell("Usuario aceptado");
}

void Session::send(const QByteArray &from, const QByteArrayList &to, QByteArray message)
{
    const QString refusal = name_ + " no aceptó el mensaje";
    say("MAIL FROM:<" + from + '>', "250", name_ + " no aceptó el remitente " + from);
    for (const QByteArray &address : to)
        say("RCPT TO:<" + address + '>', "25", name_ + " no aceptó el destinatario " + address);
    say("DATA", "354", refusal);
    if (to.isEmpty()) throw MailError("El mensaje no tiene destinatario.");
    tell("Enviando el mensaje");
    patience_ *= 4;                                       // attachments are searched for viruses before the answer
    say(message.replace("\r\n.", "\r\n..") + '.', "250", refusal);
    tell("Mensaje enviado");
}

void Session::close()
{
    patience_ = 3;
    // the message has gone, however the server takes leave
    try { say("QUIT", "221", {}); } catch (const MailError &) {}
    tell("Desconectado");
}

void sendMail(const Mail &mail, const MailServer &server, const std::function<void(const QString &)> &status)
{
    const auto from = addressesIn(mail.from), to = addressesIn(mail.to), copies = addressesIn(mail.copies);
    if (from.size() != 1) throw MailError("El mensaje debe tener un remitente.");
    const QByteArray message = messageOf(mail, from[0], to, copies);
    QByteArrayList recipients;
    for (const auto *list : {&to, &copies})
        for (const Address &a : *list) if (!recipients.contains(a.address)) recipients << a.address;
    Session session(server, status);
    session.open();
    session.send(from[0].address, recipients, message);
    session.close();
}
