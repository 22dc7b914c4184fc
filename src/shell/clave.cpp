#include "clave.h"
#include "dm.h"
#include "toolkit/button.h"
#include "toolkit/secret.h"
#include <QLineEdit>

FORM(Tfclave)
FORM(Tfclaveblq)

Tfclave::Tfclave() : PasswordQuestion("Cerrar", [] { return fdm.clave_usuario; }) {}

// Read each time: a supervisor may have changed it a moment ago.
Tfclaveblq::Tfclaveblq()
    : PasswordQuestion("Clave bloqueo", [] {
          return fdm.Quorvan
              .value(
                  "select CONF_VALOR from CONFIGURACION where CONF_MODULO = 'FACTURACION' and CONF_CATEGORIA = 'DOCUMENTOS' "
                  "and CONF_PROPIEDAD = 'CLAVE PARA OMITIR BLOQUEO DE FECHA ADMINISTRATIVO'")
              .text();
      })
{
}

PasswordQuestion::PasswordQuestion(const QString &title, QString (*expected)())
    : Form(title, {300, 150}), expected_(expected), TClave(new QLineEdit)
{
    TClave->setObjectName("TClave");
    TClave->setEchoMode(QLineEdit::Password);
    KeyButton &yes = Button("Autoriza", [this] { authorise(); }), &no = Button("Cancela", [this] { finish(Cancel); });
    yes.key = Qt::Key_F2;
    no.key = Qt::Key_Escape;
    for (KeyButton *b : {&yes, &no}) b->setFocusPolicy(Qt::TabFocus);
    content(Column(Group("Validación de acceso", Line(Text("Clave:"), *TClave)), Line(Gap(), yes, no)));
    onKey("Return", [this, &no] { no.hasFocus() ? finish(Cancel) : authorise(); });
    onKey("Tab", [this] { TClave->hasFocus() && !TClave->text().isEmpty() ? authorise() : void(focusNextPrevChild(true)); });
    onClose([this] { TClave->clear(); });
}

void PasswordQuestion::authorise()
{
    if (isPassword(TClave->text(), expected_())) return finish(Ok);
    TClave->clear();
    tell("La clave de cierre proporcionada es incorrecta. Consulte son su administrador.");
    TClave->setFocus();
}
