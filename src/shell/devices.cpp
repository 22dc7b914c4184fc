#include "devices.h"
#include "dm.h"
#include "handoff.h"
#include "posdevice.h"
#include "toolkit/fields.h"
#include "toolkit/form.h"
#include <QLineEdit>
#include <QScopedValueRollback>

static bool start(PosDevice &device, const QString &profile, const QString &opening, const QString &claiming)
{
    if (profile.isEmpty()) return false;
    if (device.Open(profile) != PosDevice::Success) warn(opening.arg(profile));
    else if (device.ClaimDevice(1000) != PosDevice::Success) warn(claiming);
    else device.DeviceEnabled = true;
    return device.DeviceEnabled;
}

Devices::Devices() : scanner_(serialDevice()), scale_(serialDevice())
{
    next_.setSingleShot(true);
    next_.callOnTimeout([this] { deliver(); });
    scanner_->onData = [this] {
        waiting_ << scanner_->ScanDataLabel;
        refused_ = nullptr;
        next_.start(0);
    };
    scanner_->onLost = [this] {
        QTimer::singleShot(0, this, [] { warn("Se perdió la conexión con el scanner. Continuando sin lector de código de barras."); });
    };
    start(*scanner_, fdm.configuracion("FACTURACION", "POS", "NOMBRE DEL PERFIL DEL DRIVER OPOS PARA EL SCANNER DE CODIGO DE BARRAS SERIAL O USB"),
        "Error abriendo el scanner. Revise las conexiones y el nombre del perfil OPOS. Actualmente usando el perfil:%1. Continuando sin lector de código de barras.",
        "Error accediendo al scanner. Puede haber otra aplicación activa usándolo. Continuando sin lector de código de barras.");
    start(*scale_, fdm.configuracion("FACTURACION", "POS", "NOMBRE DEL PERFIL DEL DRIVER OPOS PARA LA BALANZA SERIAL/USB"),
        "Error abriendo la balanza. Revise las conexiones y el nombre del perfil OPOS de la balanza. Actualmente usando el perfil:%1. Continuando sin balanza.",
        "Error accediendo a la balanza. Puede haber otra aplicación activa usándola. Continuando sin balanza.");
}

Devices::~Devices()
{
    for (const auto &d : {scanner_.get(), scale_.get()}) {
        d->DeviceEnabled = false;
        d->ReleaseDevice();
        d->Close();
    }
}

static bool busy()
{
    if (Devices::delivering || QApplication::activeModalWidget() || QApplication::activePopupWidget()) return true;
    const Form *f = Desk::the ? Desk::the->current() : nullptr;
    return f && std::ranges::any_of(f->findChildren<Panel *>(), [](const Panel *p) { return p->isOpen(); });
}

void Devices::deliver()
{
    if (waiting_.isEmpty()) return;
    const auto focus = [] { return Desk::the->window()->focusWidget(); };
    if (busy() || (refused_ && refused_ == focus())) return next_.start(100);
    const QString code = waiting_.takeFirst();
    const bool taken = hand(code);
    if (!taken) {                                         // until what is typed there was mended
        waiting_.prepend(code);
        refused_ = focus();
    }
    next_.start(taken ? 0 : 100);
}

bool Devices::hand(const QString &code)
{
    Form *f = Desk::the->current();
    if (!f) {                                             // for the next form that takes one
        handoff.articulo_elegido = code;
        return true;
    }
    if (f->objectName() == "TFBuscarti") {
        auto box = static_cast<QLineEdit *>(f->findChild<FieldWidget *>("TEXTO")->input());
        box->selectAll();
        box->insert(code);
        return true;
    }
    const QScopedValueRollback now(delivering, true);
    if (!f->flush(QApplication::focusWidget())) return false;
    handoff.articulo_elegido = code;
    f->activate();
    handoff.articulo_elegido.clear();                     // or it would turn up in another form later
    return true;
}
