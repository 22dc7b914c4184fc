// Documents and messages that go out from the forms, from the account of whoever works here.
#include "services/dmcmp.h"
#include "server.h"
#include "services/dmfact.h"
#include "shell/handoff.h"
#include "support/company.h"
#include "support/keyboard.h"
#include "toolkit/fields.h"
#include "toolkit/secret.h"
#include <QBuffer>
#include <QCheckBox>
#include <QDir>
#include <QFile>
#include <QPdfDocument>
#include <QPlainTextEdit>

struct MailForms : Company {
    MailServerAtHome home;
    const QString port = QString::number(home.serverPort());
    const Row invoice = fdm.Quorvan.row(
        "select first 1 FACT_ID, PREF_PRE || FACT_NUMERO, TERC_NIT from FACTURAS where FACT_ANULADO = 'N' and PREF_PRE = 'FB'");
    const QString customer = "compras@" + invoice[2].text() + ".example";

    MailForms()
    {
        showDesk();
        set("GENERAL", "GENERAL", "PUERTO TCP PARA ENVIO DE CORREO ELECTRONICO", port);
        set("GENERAL", "GENERAL", "PERMITIR ENVIAR LA CONTRASEÑA DEL CORREO SIN CIFRAR", "SI");
        execute("update TERCEROS set TERC_EMAIL = ? where TERC_NIT = ?", {customer, invoice[2]});
        account("clavé");
    }
    void account(const Value &password)
    {
        execute(
            "update USUARIO set USER_MAILSERVER = '127.0.0.1', USER_MAILUSER = 'ana', USER_MAILPASS = ? where USER_COD = 'SUPERVISOR'",
            {password});
    }
    bool mailInvoice()                                    // true: the form closed by itself
    {
        bool closed = true;
        fdmfact.factura_imprimir = invoice[0].text();
        exec("Tfimprfactura", {[] { press("F12"); }, [&] { closed = false; press("Esc"); }});
        return closed;
    }
    QString subject() const                               // too long for one line, it goes in encoded words
    {
        const qsizetype from = home.message.indexOf("Subject: ") + 9;
        QByteArray text;
        for (const QByteArray &word : home.message.mid(from, home.message.indexOf("\r\nMessage-ID") - from).split('\n'))
            text += QByteArray::fromBase64(word.trimmed().mid(10).chopped(2));
        return QString::fromUtf8(text);
    }
    QByteArray heard() const { return home.inClear + home.encrypted; }
};

TEST_F(MailForms, AnInvoiceGoesToItsCustomerWithAndWithoutEncryption)
{
    set("FACTURACION", "GENERAL", "DIRECCION DE CORREO ELECTRONICO PARA COPIAS DE ENVIO DE DOCUMENTOS",
        "archivo@acme.co");
    set("FACTURACION", "FACTURAS", "CODIGO DE LA SEGUNDA IMPRESORA", "MOSTRADOR");
    for (bool encrypted : {false, true}) {
        if (encrypted) {
            home.offerEncryption("IP:127.0.0.1", true);
            set("GENERAL", "GENERAL", "PERMITIR ENVIAR LA CONTRASEÑA DEL CORREO SIN CIFRAR", "NO");
        }
        home.inClear.clear();
        home.message.clear();
        EXPECT_TRUE(mailInvoice());
        EXPECT_NE(home.inClear.contains("AUTH"), encrypted);
        for (const QString &to : {customer, QString("archivo@acme.co")})
            EXPECT_TRUE(heard().contains("RCPT TO:<" + to.toUtf8() + '>')) << to.toStdString();
        EXPECT_EQ(subject(), "Comercializadora Tres Guayacanes S.A.S.-FACTURA DE VENTA No " + invoice[1].text());
        EXPECT_TRUE(home.message.contains(
            "Adjunto factura de venta expedida a su nombre.\r\n\r\n\r\n________________________\r\nMensaje enviado autom"));
        EXPECT_TRUE(home.message.contains("Factura%20de%20venta%20No%20" + invoice[1].text().toUtf8() + ".PDF"));
        EXPECT_GT(home.message.size(), 10000);
    }
    EXPECT_EQ(printed(), QStringList());
    EXPECT_EQ(QDir(root).entryList({"*.pdf"}), QStringList()) << "the folder of the installation may be read only";
}

TEST_F(MailForms, TheCertificateGoesAlong)
{
    set("FACTURACION", "FACTURAS",
        "IMPRIMIR ADICIONALMENTE CERTIFICADO DE RETENCION AL IMPRIMIR FACTURAS CON RETENCION EN LA FUENTE", "SI");
    execute("update FACTURAS set FACT_RTFTEPOR = 2.5, FACT_RTFTEMONTO = 2500 where FACT_ID = ?", {invoice[0]});
    mailInvoice();
    EXPECT_TRUE(home.message.contains("''Factura%20de") && home.message.contains("''Certificado%20factura%20de"));
}

TEST_F(MailForms, AnOrderGoesToItsSupplierInItsOwnWords)
{
    set("COMPRAS", "ORDENES", "CUENTA PARA ENVIAR COPIA DEL CORREO ELECTRONICO DE ORDENES DE COMPRA", "compras@acme.co");
    execute("update TERCEROS set TERC_EMAIL = 'pedidos@chubasco.example' where TERC_NIT = (select TERC_NIT from ORDENES_COMPRA where ORDC_ID = 1)");
    fdmcmp.orden_imprimir = "1";
    exec("Tfimprorden", {[] {
        QApplication::activeModalWidget()->findChild<QCheckBox *>()->setChecked(true);
        press("F12");
    }});
    for (const char *to : {"pedidos@chubasco.example", "compras@acme.co"})
        EXPECT_TRUE(heard().contains(QByteArray("RCPT TO:<") + to + '>')) << to;
    EXPECT_TRUE(home.message.contains("rden de compra No. 0000000001 de fecha "));
    EXPECT_TRUE(home.message.contains("Favor confirmar el recibo de esta orden.\r\n\r\n\r\nDepartamento de compras\r\n"));
    EXPECT_FALSE(home.message.contains("Mensaje enviado autom"));
    EXPECT_EQ(home.message.count("Orden%20de%20compra%20No%200000000001.PDF"), 1);
    const qsizetype from = home.message.indexOf("JVBERi");               // how a PDF file begins
    QBuffer file;
    file.setData(QByteArray::fromBase64(home.message.mid(from, home.message.indexOf("\r\n--", from) - from)));
    file.open(QBuffer::ReadOnly);
    QPdfDocument order;
    order.load(&file);
    EXPECT_EQ(order.pageCount(), 3) << "one for each warehouse";
}

TEST_F(MailForms, WhatKeepsAnInvoiceFromGoingIsSaid)
{
    home.answers = {{"RCPT", "550 nobody here"}};
    expect("ERROR: El servidor de correo \"127.0.0.1\" no aceptó el destinatario " + customer + ": 550 nobody here");
    EXPECT_TRUE(mailInvoice());
    home.answers.clear();

    const QByteArray temporary = qgetenv("TMPDIR");
    // no folder to write into: as on a full disk, there is nothing to send
    qputenv("TMPDIR", (root + "/impresoras.cfg").toUtf8());
    expect("Se presento el siguiente error: No se puede escribir en " + root + "/impresoras.cfg");
    EXPECT_FALSE(mailInvoice());
    if (temporary.isNull()) qunsetenv("TMPDIR"); else qputenv("TMPDIR", temporary);

    expect("No se encontró el formato de impresión.");
    execute("delete from FORMATOS where TIDO_COD = 31 and PREF_PRE = 'FB'");
    EXPECT_TRUE(mailInvoice());
    expect("Debe configurar una cuenta de correo para el cliente.");
    execute("update TERCEROS set TERC_EMAIL = null where TERC_NIT = ?", {invoice[2]});
    EXPECT_FALSE(mailInvoice());
    expect("Debe configurar una cuenta de correo para el usuario.");
    account({});
    EXPECT_FALSE(mailInvoice());
    EXPECT_EQ(home.message, "");
}

TEST_F(MailForms, AMessageToACustomerIsWrittenSentAndNoted)
{
    QFile key(root + "/correo.clave");
    ASSERT_TRUE(key.open(QFile::WriteOnly));
    key.write(QByteArray(44, 'k'));
    key.close();
    account(locked("clavé", "SUPERVISOR@127.0.0.1", key.fileName()));
    execute("delete from TERCEROS_CONTACTOS where TERC_NIT = ?", {invoice[2]});
    for (const char *name : {"ana", "luis"})
        execute("insert into TERCEROS_CONTACTOS (TERC_NIT, TECC_ITEM, TECC_EMAIL) values (?, ?, ?)",
            {invoice[2], name[0], name + QString("@x.co")});
    handoff.nit_correo = invoice[2].text();
    handoff.opcion_correos = true;
    handoff.asunto_correo = "Cartera d'hoy";
    handoff.mensaje_correo = 0;
    home.answers = {{"MAIL", "553 not you"}};
    exec("Tfenviocorreo", {[&] {
        EXPECT_EQ(focus(), "PARA");
        press("Return");
        press("Down"); press("Down"); press("Return");                    // the second of the copies on offer
        expect("No se pudo enviar el correo, verifique el status para identificar el problema.");
        press("F2");
        const auto status =
            QApplication::activeModalWidget()->findChild<QWidget *>("STATUS")->findChild<QPlainTextEdit *>();
        EXPECT_TRUE(status->toPlainText().startsWith("ERROR: El servidor de correo"));
        home.answers.clear();
        press("F2");
    }});
    EXPECT_TRUE(home.message.contains("To: " + customer.toUtf8() + "\r\nCc: luis@x.co\r\n"));
    const Row event = fdm.Quorvan.row(
        "select first 1 CREV_TIPO, CREV_EXPLICA, CREV_OBS, CRCL_NIT from CRM_EVENTOS order by CREV_ID desc");
    EXPECT_EQ(event[0], 906);
    EXPECT_EQ(event[1], "Cartera d'hoy");
    EXPECT_TRUE(event[2].text().startsWith("Apreciado cliente:") && !event[2].text().contains("____"));
    EXPECT_EQ(event[3], invoice[2]);
}

TEST_F(MailForms, TheContactsForReceivablesAreOfferedOnlyThere)
{
    execute("update or insert into TERCEROS_CONTACTOS (TERC_NIT, TECC_ITEM, TECC_NOMBRE, TECC_EMAIL) values ('900234567', 90, 'Ana', 'cartera@x.example')");
    execute("update TERCEROS set TERC_EMAIL = null where TERC_NIT = '900234567'");
    const auto addressee = [] {
        QString to;
        exec("Tfenviocorreo", {[&] { to = QApplication::activeModalWidget()->findChild<FieldWidget *>("PARA")->field.text(); press("Esc"); }});
        return to;
    };
    handoff.nit_correo = "900234567";
    handoff.opcion_correos = true;                        // the button for receivables
    EXPECT_NE(addressee(), "");
    EXPECT_EQ(addressee(), "") << "then that of an event, which doesn't ask for them";
}

TEST_F(MailForms, AMessageThatWentOutIsNotedWhateverReasonsTheCompanyKeeps)
{
    execute("delete from CRM_EVENTOS");                   // a company that begins
    open("Tfmotivos");
    press("Down", 5);
    press("Ctrl+Delete");
    press("F2");
    ASSERT_EQ(value("select count(*) from CRM_EVENTO_MOTIVO where CREM_ID = 6"), 0);
    handoff.nit_correo = invoice[2].text();
    handoff.asunto_correo = "Cotización";
    exec("Tfenviocorreo", {[] { press("F2"); }});
    EXPECT_EQ(value("select CREV_EXPLICA from CRM_EVENTOS").text(), "Cotización");
}

TEST_F(MailForms, ANewCustomerIsWrittenToBeforeHisCardIsStored)
{
    open("Tfnvocliente");
    type("830123456"); press("Return", 2);
    type("Almacenes Río Claro S.A.S.");
    auto address = Desk::the->current()->findChild<FieldWidget *>("TERC_EMAIL");
    inDialogs({[] { type("compras@rioclaro.example"); press("F2"); }}, [&] { static_cast<QLineEdit *>(address->input())->actions().last()->trigger(); });
    ASSERT_TRUE(home.message.contains("compras@rioclaro.example"));
    EXPECT_EQ(value("select CREV_ANULADO from CRM_EVENTOS where CRCL_NIT = '830123456'"), "N");
    closeForms();
}

TEST_F(MailForms, AMessageIsNotedThoughItHasSignsThatTheDatabaseLacks)
{
    execute("delete from CRM_EVENTOS");
    handoff.nit_correo = invoice[2].text();
    handoff.asunto_correo = "Cotización “urgente”";
    exec("Tfenviocorreo", {[] { press("F2"); }});
    EXPECT_EQ(subject(), "Cotización “urgente”");
    EXPECT_EQ(value("select CREV_EXPLICA from CRM_EVENTOS").text(), "Cotización ?urgente?");
}
