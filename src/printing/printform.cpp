#include "printform.h"
#include "sales/dmfact.h"
#include "shell/correo.h"
#include "shell/dm.h"
#include "shell/impresion.h"
#include "toolkit/button.h"
#include <QCheckBox>
#include <QDir>

PrintForm::PrintForm(const PrintTask &task)
    : Form(task.title, {}),
      id(std::exchange(task.key, {}).toInt()),
      task_(task),
      offers_(&Column())
{
    QWidget &buttons = Line(named(print_, Button(task.brief ? "F2:Imprimir" : "F2: Imprimir", [this] { print(); })),
        Gap(),
        Button(task.brief ? "Esc:Salir" : "ESC: Salir", [this] { close(); }));
    if (!task.subject.isEmpty())
        static_cast<QBoxLayout *>(buttons.layout())->insertWidget(1, &named(mail_, Button("F12:Email", [this] {
            mail();
        })));
    content(Column(Text("Prepare la impresora y presione Imprimir para generar " + task.what), *offers_, buttons));
    if (task.brief) onKey("F4", [this] { close(); });
    else {
        onKey("Return", [this] { print_->click(); });
        onKey("F10", [this] { general_ = true; print_->click(); });
    }
    if (task.rate && fdm.Quorvan.value(task.rate, {id}).amount() != 1)
        foreign_ = offer("Imprimir factura en moneda extranjera", false);
}

QCheckBox *PrintForm::offer(const QString &caption, bool checked)
{
    auto box = new QCheckBox(caption);
    box->setChecked(checked);
    offers_->layout()->addWidget(box);
    return box;
}

void PrintForm::refuse(const QString &why)
{
    tell(why);
    for (KeyButton *b : {print_, mail_}) if (b) b->setEnabled(false);
}

// ---- on paper

bool PrintForm::arrange(Print &p, std::optional<Layout> layout, const QString &orSay)
{
    if (layout) p.arrange(std::move(*layout)); else tell(orSay);
    return layout.has_value();
}

void PrintForm::give(Print &p)
{
    if (files_) files_->paths << p.writePdf(files_->folder.path()); else put(p, p.printer());
}

void PrintForm::put(Print &p, const QString &printer)
{
    const Printable paper{p.title(), [&p](QPagedPaintDevice &device) { p.draw(device); }};
    if (fdm.enabled(fdm.modulo, "GENERAL", "PREVISUALIZAR IMPRESION DE DOCUMENTOS")) {
        if (!printAsking(paper)) throw Cancelled();
    } else if (installedPrinters().isEmpty()) {
        tell("No hay impresoras instaladas.");
        close();
        throw Cancelled();
    } else ::print(paper, printer.isEmpty() ? QString() : fdm.nombre_impresora(printer));
}

void PrintForm::run()
{
    const bool foreign = foreign_ && foreign_->isChecked();
    Print p(task_.document);
    p.load(id, foreign);
    if (!arrange(p, Layout::read(fdm.Quorvan, p.type(), general_ ? "0000" : foreign ? "EXTR" : p.prefix()))) return;
    give(p);
    const QString second = task_.settings.isEmpty() || files_
                               ? "Predeterminada"
                               : fdm.configuracion("FACTURACION", task_.settings, "CODIGO DE LA SEGUNDA IMPRESORA");
    if (second != "Predeterminada") put(p, second);
    printMore();
}

void PrintForm::leave()
{
    const bool waits = !task_.brief && !fdmfact.impresion_automatica
                    && fdm.enabled("FACTURACION", "DOCUMENTOS", "ESPERAR PARA IMPRIMIR VARIAS COPIAS DE LOS DOCUMENTOS");
    if (!waits) close();
}

void PrintForm::print()
{
    can([this] { run(); });
    leave();
}

// ---- by mail

void PrintForm::mail()
{
    const MailAccount account = mailAccount();
    Print p(task_.document);
    p.load(id);
    const QString address = fdm.Quorvan.value("select TERC_EMAIL from TERCEROS where TERC_NIT = ?", {p["NIT"]}).text();
    if (address.isEmpty()) return tell("Debe configurar una cuenta de correo para el cliente.");

    struct Writing {
        explicit Writing(std::optional<Files> &f) : files(f) { files.emplace(); }
        ~Writing() { files.reset(); }
        std::optional<Files> &files;
    } writing(files_);
    if (!files_->folder.isValid())
        throw std::runtime_error("No se puede escribir en " + QDir::tempPath().toStdString());
    can([this] { run(); });
    const QString copies = fdm.configuracion(
        "FACTURACION", "GENERAL", "DIRECCION DE CORREO ELECTRONICO PARA COPIAS DE ENVIO DE DOCUMENTOS");
    if (!files_->paths.isEmpty())
        try {
            account.send({.to = address, .copies = copies.contains('@') ? copies : QString(),
                          .subject = fdm.configuracion("GENERAL", "GENERAL", "NOMBRE COMPAÑIA") + task_.subject
                                     + p.prefix() + p.number(),
                          .body = task_.body + '\n', .files = files_->paths});
        } catch (const MailError &e) {
            tell("ERROR: " + QString::fromUtf8(e.what()));
        }
    leave();
}
