#include "printform.h"
#include "services/dmfact.h"
#include "shell/correo.h"
#include "shell/dm.h"
#include "shell/handoff.h"
#include "shell/impresion.h"
#include "toolkit/button.h"
#include <QCheckBox>
#include <QDir>

PrintForm::PrintForm(const PrintTask &task)
    : Form(task.title, {}),
      id(task.key ? std::exchange(*task.key, {}).toInt() : 0),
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
    else if (task.key) onKey("Return", [this] { print_->click(); });
    if (task.general) onKey("F10", [this] { general_ = true; print_->click(); });
    if (task.rate && fdm.Quorvan.value(task.rate, {id}).amount() != 1)
        foreign_ = offer("Imprimir factura en moneda extranjera", false);
}

void PrintForm::ask(QWidget &fields)
{
    if (!Opciones.isOpen()) Opciones.open();
    add(0, fields);
}

void PrintForm::add(int place, QWidget &w)
{
    static_cast<QBoxLayout *>(offers_->layout())->insertWidget(place, &w);
    // the window has been measured already
    for (QWidget *p = offers_; p; p = p->parentWidget()) p->updateGeometry();
}

QCheckBox *PrintForm::offer(const QString &caption, bool checked)
{
    auto box = new QCheckBox(caption);
    box->setChecked(checked);
    add(-1, *box);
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

// They come out in one job, each loaded in its turn; a second copy begins again.
void PrintForm::draw(Print &p, const std::vector<int> &selected, QPagedPaintDevice &device)
{
    Sheets sheets(device);
    if (selected.empty()) sheets.draw(p);
    for (int s : selected) {
        turnTo(p, s);
        sheets.draw(p);
    }
    sheets.done();
}

void PrintForm::turnTo(Print &p, int selected)
{
    if (std::exchange(loaded_, selected) != selected) load(p, selected, p.foreign());
}

void PrintForm::put(Print &p, const QString &printer, const std::vector<int> &selected)
{
    if (!selected.empty()) turnTo(p, selected.front());
    const Printable paper{p.title(), [&](QPagedPaintDevice &device) { draw(p, selected, device); }};
    if (task_.asks || fdm.enabled(task_.module.isEmpty() ? fdm.modulo : task_.module, "GENERAL",
                          "PREVISUALIZAR IMPRESION DE DOCUMENTOS")) {
        if (!printAsking(paper)) throw Cancelled();
    } else if (installedPrinters().isEmpty()) {
        tell("No hay impresoras instaladas.");
        close();
        throw Cancelled();
    } else ::print(paper, printer.isEmpty() ? QString() : fdm.nombre_impresora(printer));
}

void PrintForm::run()
{
    Opciones.post();                                      // what is required is there
    const bool foreign = foreign_ && foreign_->isChecked();
    const std::vector<int> selected = selection();
    Print p(document());
    for (const Field *f : Opciones.columns()) p.given.insert(f->name, f->value());
    if (!selected.empty()) load(p, loaded_ = selected.front(), foreign);
    const QString key = general_ ? "0000" : foreign ? "EXTR" : layout(p);
    if (!arrange(p, Layout::read(fdm.Quorvan, general_ ? p.type() : layoutType(p), key), missing(p))) return;
    if (selected.empty()) return;
    if (files_)
        files_->paths << p.writePdf(files_->folder.path(), [&](QPagedPaintDevice &device) { draw(p, selected, device); });
    else for (int n = copies(p); n > 0; --n) put(p, p.printer(), selected);
    const QString second = task_.settings.isEmpty() || files_
                               ? "Predeterminada"
                               : fdm.configuracion("FACTURACION", task_.settings, "CODIGO DE LA SEGUNDA IMPRESORA");
    if (second != "Predeterminada") put(p, second, selected);
    printMore();
}

void PrintForm::leave()
{
    const bool waits = !task_.copies.isEmpty() && !handoff.impresion_automatica
        && fdm.enabled(task_.copies, "DOCUMENTOS", task_.copies == "CAJA"
            ? "ESPERAR PARA IMPRIMIR VARIAS COPIAS DEL DOCUMENTO"
            : "ESPERAR PARA IMPRIMIR VARIAS COPIAS DE LOS DOCUMENTOS");
    if (!waits) close();
}

void PrintForm::print()
{
    if (can([this] { run(); })) leave();                  // who gave up the printer's options may want others
}

// ---- into files

QString PrintForm::written()
{
    files_.emplace();
    if (!files_->folder.isValid())
        throw std::runtime_error("No se puede escribir en " + QDir::tempPath().toStdString());
    run();
    return files_->paths.value(0);
}

void PrintForm::mail()
{
    const MailAccount account = mailAccount();
    Print p(document());
    p.load(id);
    const QString address = fdm.Quorvan.value("select TERC_EMAIL from TERCEROS where TERC_NIT = ?", {p["NIT"]}).text();
    if (address.isEmpty()) return tell("Debe configurar una cuenta de correo para el cliente.");

    const struct Gone {
        ~Gone() { files.reset(); }
        std::optional<Files> &files;
    } afterwards{files_};
    can([this] { written(); });
    const QString copies = fdm.configuracion(
        "FACTURACION", "GENERAL", "DIRECCION DE CORREO ELECTRONICO PARA COPIAS DE ENVIO DE DOCUMENTOS");
    Mail letter{.to = address, .copies = copies.contains('@') ? copies : QString(),
        .subject = fdm.configuracion("GENERAL", "GENERAL", "NOMBRE COMPAÑIA") + task_.subject + p.prefix() + p.number(),
        .body = task_.body + '\n', .files = files_->paths};
    write(letter, p);
    if (!files_->paths.isEmpty())
        try {
            account.send(letter);
        } catch (const MailError &e) {
            tell("ERROR: " + QString::fromUtf8(e.what()));
        }
    leave();
}
