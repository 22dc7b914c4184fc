// Mail from the account of whoever works here.
//   const MailAccount account = mailAccount();            // tells, and ends the step, when there is none
//   account.send({.to = address, .subject = "ACME-FACTURA DE VENTA No ", .body = "Adjunto factura.", .files = {pdf}});
#pragma once
#include "toolkit/mail.h"

struct MailAccount {
    QString address;
    MailServer server;
    // the program signs below the text
    void send(Mail mail, const std::function<void(const QString &)> &status = {}) const;
};
MailAccount mailAccount();
