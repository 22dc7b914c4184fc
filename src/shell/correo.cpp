#include "correo.h"
#include "acercade.h"
#include "dm.h"
#include "handoff.h"
#include "installation.h"
#include "toolkit/button.h"
#include "toolkit/fields.h"
#include "toolkit/form.h"
#include "toolkit/secret.h"
#include <QFileInfo>

// ---- the account

static QString mailKey() { return installationFolder() + "/correo.clave"; }
static QString mailOwner(const QString &host) { return fdm.usuario + '@' + host; }

// One that was written in the clear, as other modules of the suite do, stays so until its owner comes in.
static void lockMailPassword()
{
    if (!QFileInfo::exists(mailKey())) return;
    const Row r = fdm.Quorvan.row("select USER_MAILSERVER, USER_MAILPASS from USUARIO where USER_COD = ?", {fdm.usuario});
    const QString safe = lockedOnce(r[1].text(), mailOwner(r[0].text()), mailKey());
    if (safe != r[1].text())
        fdm.Quorvan.execute("update USUARIO set USER_MAILPASS = ? where USER_COD = ?", {safe, fdm.usuario});
}
[[maybe_unused]] static const bool mailLocked = (fdm.onEntry.push_back(lockMailPassword), true);

MailAccount mailAccount()
{
    const Row user = fdm.Quorvan.row(
        "select USER_EMAIL, USER_MAILSERVER, USER_MAILUSER, USER_MAILPASS from USUARIO where USER_COD = ?",
        {fdm.usuario});
    for (int i = 0; i < 4; ++i)
        if (user[i].isEmpty()) {
            tell("Debe configurar una cuenta de correo para el usuario.");
            throw Cancelled();
        }
    const QString host = user[1].text();
    return {user[0].text(), {
        .host = host, .user = user[2].text(),
        .password = unlocked(user[3].text(), mailOwner(host), mailKey()),
        .port = fdm.number("GENERAL", "GENERAL", "PUERTO TCP PARA ENVIO DE CORREO ELECTRONICO"),
        .passwordInClear = fdm.enabled("GENERAL", "GENERAL", "PERMITIR ENVIAR LA CONTRASEÑA DEL CORREO SIN CIFRAR"),
    }};
}

void MailAccount::send(Mail mail, const std::function<void(const QString &)> &status) const
{
    mail.from = address;
    if (!mail.ends) mail.body +=
        QString(
            "\n\n________________________\nMensaje enviado automáticamente por la aplicación administrativa y contable Quorvan(R). ") +
        webPage;
    sendMail(mail, server, status);
}

// ---- a message to a third party

class Tfenviocorreo : public Form {
public:
    Tfenviocorreo();
private:
    void send();
    QWidget &attachment(Field &f);
    void tellStatus(const QString &text) { STATUS = text + '\n' + STATUS.text(); }
    const MailAccount account_ = mailAccount();
    DataSet Mensaje{"Mensaje"}, Cpara{"Cpara"}, Ccopia{"Ccopia"};
    FIELDS(Mensaje, PARA, CC, ASUNTO, ADJUNTO1, ADJUNTO2, ADJUNTO3, TEXTO, STATUS)
};
FORM(Tfenviocorreo)

Tfenviocorreo::Tfenviocorreo() : Form("Envio de correo", {640, 620})
{
    for (const char *name : {"PARA", "CC", "ASUNTO", "ADJUNTO1", "ADJUNTO2", "ADJUNTO3"})
        Mensaje.memory(name, Kind::Text, 250);
    for (const char *name : {"TEXTO", "STATUS"}) Mensaje.memory(name, Kind::Memo);
    Mensaje.open();
    Cpara.select("select first 100 CORREO from CORREOS_TERCERO(:NIT, :CONTACTOS)");
    Ccopia.select("select first 100 skip 1 CORREO from CORREOS_TERCERO(:NIT, :CONTACTOS)");
    const bool contacts = std::exchange(handoff.opcion_correos, false);       // not every opener says so
    for (DataSet *d : {&Cpara, &Ccopia}) {
        d->parameters = {{"NIT", handoff.nit_correo}, {"CONTACTOS", contacts ? "S" : "N"}};
        d->open();
    }
    PARA = Cpara["CORREO"];
    ASUNTO = handoff.asunto_correo;
    ADJUNTO1 = handoff.adjunto_correo;
    TEXTO = fdm.Quorvan.value("select REPM_MENSAJE from REPORTES_MENSAJE where REPM_ID = ?", {handoff.mensaje_correo});
    STATUS.readOnly = true;
    Mensaje.applyUpdates();
    keeps(Mensaje);                                       // whoever has written something is asked

    content(Column(
        Lookup(PARA, "Para:", Cpara["CORREO"], {&Cpara["CORREO"]}).freeText().grows(),
        Lookup(CC, "CC:", Ccopia["CORREO"], {&Ccopia["CORREO"]}).freeText().grows(),
        Edit(ASUNTO, "Asunto:").grows(),
        Text("Archivo adjunto:"), attachment(ADJUNTO1), attachment(ADJUNTO2), attachment(ADJUNTO3),
        Memo(TEXTO), Memo(STATUS, "Status"),
        Line(Gap(), Button("F2: Enviar", [this] { send(); }), Button("Esc: Salir", [this] { close(); }))));
}

QWidget &Tfenviocorreo::attachment(Field &f)
{
    return Line(Edit(f).grows(), Button("...", [&f] {
        if (const ChosenFile file = openFile({"Todos los archivos (*)"})) f = file.path;
    }));
}

void Tfenviocorreo::send()
{
    STATUS.clear();
    Mail mail{.to = PARA.text(), .copies = CC.text(), .subject = ASUNTO.text(), .body = TEXTO.text()};
    for (Field *f : {&ADJUNTO1, &ADJUNTO2, &ADJUNTO3}) if (QFileInfo(f->text()).isFile()) mail.files << f->text();
    try {
        account_.send(mail, [this](const QString &text) { tellStatus("Status: " + text); });
    } catch (const MailError &e) {
        tellStatus("ERROR: " + QString::fromUtf8(e.what()));
        return tell("No se pudo enviar el correo, verifique el status para identificar el problema.");
    }
    finish(Ok);
    const auto noted = [](const Field &f) { return QString::fromLatin1(f.text().toLatin1()); };        // "?" for what the database can't hold
    fdm.Quorvan.execute(
        "insert into CRM_EVENTOS (CREV_TIPO, CREV_ORIGEN, CREV_FECHA, CREV_HORA, CREV_MOTIVO, CREV_ASESOR, CREV_VALOR, "
        "CREV_EXPLICA, CREV_OBS, CREV_ACTIVIDAD, CRCL_NIT, CREV_ANULADO) "
        "values (906, 0, current_date, current_time, (select CREM_ID from CRM_EVENTO_MOTIVO where CREM_ID = 6), ?, 0, ?, ?, 0, ?, 'N')",
        {fdm.vendedor, noted(ASUNTO), noted(TEXTO), handoff.nit_correo});
}
