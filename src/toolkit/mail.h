// Mail through the company's own SMTP server:
//   sendMail({.from = "ventas@acme.co", .to = "ana@cliente.co; bodega@cliente.co", .subject = "Factura 123", .files = {pdf}}, server);
// It returns when the server has taken the message, and throws a MailError when nothing was sent. Until then windows are
// drawn but take no keys and clicks, so that nobody sends twice or closes the form that waits.
#pragma once
#include <QStringList>
#include <functional>
#include <stdexcept>

struct Mail {
    QString from, to, copies;                             // as people type them: "a@x.co; Ana Ruiz <b@x.co>, c@x.co"
    QString subject, body;
    QStringList files;                                    // attached under their own names
    bool ends = false;                                    // the text as it is: nobody signs below it
};

struct MailServer {
    QString host, user, password;
    int port = 25;
    bool passwordInClear = false;                         // may the password go to a server that offers no encryption?
    int patience = 30;                                    // seconds without a sign of the server
};

struct MailError : std::runtime_error {
    explicit MailError(const QString &text) : std::runtime_error(text.toStdString()) {}
};

void sendMail(const Mail &mail, const MailServer &server, const std::function<void(const QString &)> &status = {});
