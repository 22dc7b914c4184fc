#include "status.h"
#include "dm.h"
#include "toolkit/messages.h"
#include "toolkit/textfile.h"

static StatusLine *line = nullptr;

StatusLine::StatusLine()
{
    line = this;
    reset_.setSingleShot(true);
    reset_.callOnTimeout([this] { put(Idle); });
}
StatusLine::~StatusLine() { line = nullptr; }

void StatusLine::put(Kind kind, const QString &text, int milliseconds)
{
    kind_ = kind;
    if (milliseconds) reset_.start(milliseconds); else reset_.stop();
    draw(kind, text);
}

// A warning comes before the message of an error, so it must not fail over its own setting.
static int duration()
{
    const int tenths = fdm.configuracion("GENERAL", "GENERAL", "DURACION DE LAS ADVERTENCIAS").toInt();
    return (tenths > 0 ? tenths : 30) * 100;
}

void Tfdm::mostrar_advertencia(const QString &text)
{
    if (Gathered *g = Gathered::the) return g->add(text);
    QApplication::beep();
    if (line) line->put(StatusLine::Warning, "Advertencia: " + text, duration());
}

void Tfdm::mostrar_alerta(const QString &text)
{
    if (Gathered::the) return;                            // nobody looks at each article
    QApplication::beep();
    if (line && line->kind() < StatusLine::Reminder) line->put(StatusLine::Reminder, "RECORDAR: " + text, duration());
}

void StatusLine::say(const QString &text) { if (line) line->put(Idle, text); }

void Tfdm::mostrar_mensaje()
{
    if (line && !sin_espera && line->kind() == StatusLine::Idle)
        line->put(StatusLine::Waiting, "Solicitando información. Espere un momento...");
}
void Tfdm::quitar_mensaje() { if (line && line->kind() == StatusLine::Waiting) line->put(StatusLine::Idle); }
