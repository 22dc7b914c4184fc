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
    // a click must not leave the box first, which checks it
    for (KeyButton *b : {&yes, &no}) b->setFocusPolicy(Qt::TabFocus);
    content(Column(Group("Validación de acceso", Line(Text("Clave:"), *TClave)), Line(Gap(), yes, no)));
    connect(TClave, &QLineEdit::editingFinished, this, [this] {
        if (!TClave->text().isEmpty()) guarded([this] { authorise(); });
    });
    onClose([this] { TClave->clear(); });
}

void PasswordQuestion::authorise()
{
    const QString typed = TClave->text();
    // first: a message takes the focus from the box, which checks what is in it
    TClave->clear();
    if (isPassword(typed, expected_())) return finish(Ok);
    tell("La clave de cierre proporcionada es incorrecta. Consulte son su administrador.");
    TClave->setFocus();
}
