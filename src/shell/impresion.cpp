#include "impresion.h"
#include "preview.h"
#include "printqueue.h"
#include "toolkit/button.h"
#include "toolkit/fields.h"
#include <QDir>
#include <QPainter>
#include <QPdfPageNavigator>
#include <QPdfView>
#include <QPdfWriter>
#include <QPrinter>
#include <QPrinterInfo>
#include <QRadioButton>
#include <QSaveFile>
#include <QScreen>
#include <QScrollBar>
#include <QTemporaryDir>

// ---- printers

QString printersFolder;

QStringList installedPrinters()
{
    return printersFolder.isEmpty() ? QPrinterInfo::availablePrinterNames()
                                    : QDir(printersFolder).entryList(QDir::Dirs | QDir::NoDotAndDotDot, QDir::Name);
}

static void use(QPrinter &printer, const QString &name, const QString &title)
{
    const QStringList all = installedPrinters();
    printer.setDocName(title);
    if (printersFolder.isEmpty())
        return printer.setPrinterName(all.contains(name) ? name : usualPrinter().printerName());
    const QString file = QString("%1/%2/%3").arg(printersFolder, all.contains(name) ? name : all.value(0), QString(title).replace('/', '-'));
    int copy = 1;
    while (QFile::exists(QString("%1 (%2).pdf").arg(file).arg(copy))) ++copy;
    printer.setOutputFileName(QString("%1 (%2).pdf").arg(file).arg(copy));
}

void print(const Printable &what, const QString &name)
{
    QPrinter printer(QPrinter::HighResolution);
    use(printer, name, what.title);
    what.draw(printer);
    checkPrinted(printer);
}

// A report that was drawn into a file, on paper.
static void print(QPdfDocument &report, const QString &file, QPrinter &printer)
{
    const QPageRanges wanted = printer.pageRanges();
    const QString target = printer.outputFileName();
    if (target.isEmpty() ? printPdf(file, printer) : wanted.isEmpty() && QFile::copy(file, target)) return;
    const double dots = printer.resolution() / 72.0, sharpness = std::min(dots, 400 / 72.0);
    QPainter painter;
    printer.setFullPage(true);
    for (int page = 0; page < report.pageCount(); ++page) {
        if (!wanted.isEmpty() && !wanted.contains(page + 1)) continue;
        const QSizeF size = report.pagePointSize(page);
        printer.setPageSize(QPageSize(size, QPageSize::Point));
        if (painter.isActive()) printer.newPage();
        else if (!painter.begin(&printer))
            throw std::runtime_error("No se pudo imprimir " + printer.docName().toStdString());
        painter.drawImage(QRectF({}, size * dots), report.render(page, (size * sharpness).toSize()));
    }
}

// ---- the options

class TdtSetupForm : public Form {
public:
    TdtSetupForm(const QString &caption, QPrinter &printer, int pages = 0);        // pages: of what a preview shows
    DataSet Opciones{"Opciones"}, Formatos{"Formatos"};
    FIELDS(Opciones, DESTINO, ARCHIVO, FORMATO, COPIAS, INTERCALAR, DUPLEX, RANGO, DESDE, HASTA, SELECCION)
    FIELDS(Formatos, EXTENSION, NOMBRE)
    QString file() const;

private:
    QWidget &destinations();
    void follow();
    void showPrinter();
    void takeChoice();
    void chooseFile();
    void accept();
    QPrinter &printer_;
    const int pages_;
    const bool printers_ = !installedPrinters().isEmpty();
    QLabel *name_;
    KeyButton *setUp_, *browse_ = nullptr, *ok_;
    FieldWidget *file_ = nullptr;
    QString replaced_;                                    // the file dialog asked already
};

TdtSetupForm::TdtSetupForm(const QString &caption, QPrinter &printer, int pages)
    : Form(caption, {}), printer_(printer), pages_(pages), name_(new QLabel)
{
    for (const char *name : {"DESTINO", "INTERCALAR", "DUPLEX", "RANGO"}) Opciones.memory(name, Kind::Text, 1);
    for (const char *name : {"COPIAS", "DESDE", "HASTA"}) Opciones.memory(name, Kind::Integer);
    Opciones.memory("FORMATO", Kind::Text, 3);
    Opciones.memory("ARCHIVO", Kind::Text, 250);
    Opciones.memory("SELECCION", Kind::Text, 60);
    Opciones.open();
    Formatos.memory("EXTENSION", Kind::Text, 3);
    Formatos.memory("NOMBRE", Kind::Text, 40);
    Formatos.open();
    for (auto [extension, name] : {std::pair("ndr", "Rave Snapshot File (NDR)"), {"prn", "Native Printer Output (PRN)"},
             {"pdf", "Portable Document Format (PDF)"}}) {
        Formatos.append();
        EXTENSION = extension;
        NOMBRE = name;
        Formatos.post();
    }
    DESTINO = pages || printers_ ? "I" : "V";
    FORMATO = "ndr";
    RANGO = "T";
    DESDE = 1;
    HASTA = pages;
    takeChoice();
    SELECCION = "1-" + QString::number(pages);

    QWidget &range = pages ? Line(Choice(RANGO, "Print Range", {{"T", "All"}, {"P", "Pages"}, {"S", "Selection"}}),
                                 Column(Line(Edit(DESDE, "From").only("[0-9]*").width(70), Edit(HASTA, "to").only("[0-9]*").width(70)),
                                     Edit(SELECCION, "Selection").only("[0-9,-]*").width(160),
                                     Gap()))
                           : destinations();
    content(Column(Group("Impresora seleccionada",
                       Line(*name_,
                           Gap(),
                           named(setUp_,
                               Button("Con&figurar",
                                   [this] {
                                       if (choosePrinter(printer_)) takeChoice();
                                       showPrinter();
                                   })))),
        Group("Opciones ",
            Line(Edit(COPIAS, "&Copias").only("[0-9]*").width(70),
                Check(INTERCALAR, "in&tercalar"),
                Check(DUPLEX, "&Duplex"),
                Gap())),
        range,
        Line(Gap(), named(ok_, Button("OK", [this] { accept(); })), Button("Cancelar", [this] { finish(Cancel); }))));
    onChange({&DESTINO, &RANGO}, [this] { follow(); });
    DESTINO.onChange([this] { if (file_ && DESTINO == "A") file_->setFocus(); });         // "OK" waits for a name
    onActivate([this] { ok_->setFocus(); });
    showPrinter();
    follow();
}

QWidget &TdtSetupForm::destinations()
{
    auto &where = Choice(
        DESTINO, "Destino del reporte ", {{"I", "&Impresora"}, {"V", "&Vista preliminar"}, {"A", "&Archivo"}});
    for (QRadioButton *b : where.findChildren<QRadioButton *>())
        b->setEnabled(printers_ || b->text() == "&Vista preliminar");
    auto &w = Column(where,
        Line(named(file_, Edit(ARCHIVO)).width(300), named(browse_, Button("...", [this] { chooseFile(); }))),
        Lookup(FORMATO, "Formato:", EXTENSION, {&NOMBRE}).width(300));
    browse_->setFixedWidth(36);
    connect(static_cast<QLineEdit *>(file_->input()), &QLineEdit::textChanged, this, [this] { follow(); });
    return w;
}

void TdtSetupForm::showPrinter()
{
    const QPrinterInfo printer(printer_);
    const QString port = printer.location();
    name_->setText(!printers_       ? "No hay impresoras instaladas!"
                   : port.isEmpty() ? printer_.printerName()
                                    : printer_.printerName() + " en " + port);
}

// What the system's dialog holds by now.
void TdtSetupForm::takeChoice()
{
    COPIAS = printer_.copyCount();
    INTERCALAR = printer_.collateCopies() ? "S" : "N";
    DUPLEX = printer_.duplex() == QPrinter::DuplexNone ? "N" : "S";
    const QPageRanges pages = printer_.pageRanges();
    if (!pages_ || pages.isEmpty()) return;
    RANGO = "S";
    SELECCION = pages.toString();
}

void TdtSetupForm::follow()
{
    const bool onPaper = DESTINO == "I", intoFile = DESTINO == "A";
    for (Field *f : {&ARCHIVO, &FORMATO}) f->enabled = intoFile;
    for (Field *f : {&COPIAS, &INTERCALAR, &DUPLEX}) f->enabled = printers_ && onPaper;
    for (Field *f : {&DESDE, &HASTA}) f->visible = RANGO != "S";
    for (Field *f : {&DESDE, &HASTA}) f->enabled = RANGO == "P";
    SELECCION.visible = RANGO == "S";
    if (browse_) browse_->setEnabled(intoFile);
    setUp_->setEnabled(printers_ && !intoFile);
    ok_->setEnabled(!intoFile || !static_cast<QLineEdit *>(file_->input())->text().trimmed().isEmpty());
}

void TdtSetupForm::chooseFile()
{
    std::vector<std::pair<QString, QString>> formats;     // the chosen one first: a dialog begins with it
    Formatos.eachRow([&] {
        const std::pair f(EXTENSION.text(), NOMBRE.text() + " (*." + EXTENSION.text().toUpper() + ')');
        formats.insert(FORMATO == f.first ? formats.begin() : formats.end(), f);
    });
    QStringList filters;
    for (auto &[extension, filter] : formats) filters << filter;
    const ChosenFile chosen = saveFile(ARCHIVO.text(), filters);
    if (!chosen) return;
    ARCHIVO = replaced_ = chosen.path;
    FORMATO = formats[size_t(std::max(1, chosen.filter) - 1)].first;
}

void TdtSetupForm::accept()
{
    if (DESTINO == "A" && file() != replaced_ && QFile::exists(file()) &&
        !confirm("El archivo " + file() + " ya existe. Desea reemplazarlo?"))
        return;
    if (RANGO != "T") {                                   // an empty range would print everything
        const QPageRanges wanted = QPageRanges::fromString(
            RANGO == "P" ? DESDE.text() + '-' + HASTA.text() : SELECCION.text());
        if (wanted.isEmpty() || wanted.firstPage() > pages_) return tell("No hay páginas en el rango indicado.");
        printer_.setPageRanges(wanted);
    } else printer_.setPageRanges({});
    if (COPIAS.integer() > 0) printer_.setCopyCount(int(COPIAS.integer()));
    printer_.setCollateCopies(INTERCALAR == "S");
    printer_.setDuplex(DUPLEX == "S" ? QPrinter::DuplexLongSide : QPrinter::DuplexNone);
    finish(Ok);
}

QString TdtSetupForm::file() const
{
    const QString name = inFilesFolder(ARCHIVO.text().trimmed());
    return QFileInfo(name).fileName().contains('.') ? name : name + '.' + FORMATO.text();
}

bool printAsking(const Printable &what, const QString &caption)
{
    const auto draw = [&](QPagedPaintDevice &device) {
        const Busy busy("Generando informe. espere un momento...");
        what.draw(device);
    };
    const auto drawInto = [&](const QString &path) {
        QSaveFile file(path);                             // whole or not at all
        if (file.open(QFile::WriteOnly)) {
            QPdfWriter writer(&file);
            writer.setTitle(what.title);
            draw(writer);
        }
        if (!file.flush() || !file.commit())
            throw std::runtime_error("No se pudo escribir el archivo " + path.toStdString());
    };
    QPrinter printer(QPrinter::HighResolution);
    use(printer, {}, what.title);
    TdtSetupForm options(caption, printer);
    if (options.exec() != Form::Ok) return false;
    if (options.DESTINO == "V") {
        const QTemporaryDir folder;                       // nobody else can read it
        const QString file = folder.filePath("report.ndr");
        drawInto(file);
        showReport(file, what.preview);
    } else if (options.DESTINO == "A" && options.FORMATO != "prn") drawInto(options.file());
    else {
        if (options.DESTINO == "A") printer.setOutputFileName(options.file());
        draw(printer);
        checkPrinted(printer);
    }
    return true;
}

// ---- the preview

TFormMyPreview::TFormMyPreview(const QString &caption, QWidget &buttons, QSize size)
    : Form(caption, size.boundedTo(qApp->primaryScreen()->availableSize() - QSize(40, 60))),
      view_(new QPdfView(nullptr)), count_(new QLabel)
{
    Vista.memory("PAGINA", Kind::Integer);
    Vista.memory("ZOOM", Kind::Integer);
    Vista.open();
    view_->setDocument(&report_);
    QWidget &tools = Line(IconButton("first", "Primera página", [this] { go(0); }),
        IconButton("prior", "Página anterior", [this] { go(page_ - 1); }),
        Text("Pág."),
        Edit(PAGINA).only("[0-9]*").width(50),
        *count_,
        IconButton("next", "Página siguiente", [this] { go(page_ + 1); }),
        IconButton("last", "Ultima página", [this] { go(report_.pageCount() - 1); }),
        Gap(),
        IconButton("remove",
            "Disminuir zoom",
            [this] {
                if (ZOOM.integer() > 10) zoom(int(ZOOM.integer()) - 10);
            }),
        Text("Zoom:"),
        Edit(ZOOM).only("[0-9]*").width(50),
        IconButton("add", "Aumentar zoom", [this] { zoom(int(ZOOM.integer()) + 10); }),
        Gap(),
        buttons);
    content(Column(tools, *view_));
    PAGINA.onChange([this] { go(int(PAGINA.integer()) - 1); });
    ZOOM.onChange([this] { zoom(int(ZOOM.integer())); });

    QScrollBar &down = *view_->verticalScrollBar(), &across = *view_->horizontalScrollBar();
    const std::pair<const char *, std::function<void()>> keys[] = {
        {"X", [this] { close(); }},
        {"E", [this] { go(report_.pageCount() - 1); }},
        {"N", [this] { go(page_ + 1); }},
        {"P", [this] { go(page_ - 1); }},
        {"PgDown", [&, this] { scroll(down, down.pageStep(), true); }},
        {"PgUp", [&, this] { scroll(down, -down.pageStep(), true); }},
        {"Down", [&, this] { scroll(down, 40, true); }},
        {"Up", [&, this] { scroll(down, -40, true); }},
        {"Home", [&] { down.setValue(0); }},
        {"End", [&] { down.setValue(down.maximum()); }},
    };
    for (auto &[key, h] : keys) {
        onKey(key, h);
        if (key[1] == 0) onKey(QString("Shift+") + key, h);
        else if (key[0] == 'P') onKey(QString("Ctrl+") + key, h);
    }
    for (auto [key, sign] : {std::pair("Left", -1), {"Right", 1}}) {
        onKey(QString("Ctrl+") + key, [&across, sign = sign] { across.setValue(across.value() + sign * 40); });
        onKey(QString("Ctrl+Shift+") + key,
            [&across, sign = sign] { across.setValue(across.value() + sign * across.pageStep()); });
    }
    onActivate([this] { view_->setFocus(); });
    ZOOM = 100;
}

TFormMyPreview::TFormMyPreview(const QString &caption, const QString &file, QSize size)
    : TFormMyPreview(caption,
          Line(IconButton("print", "Imprimir", [this] { printReport(); }),
              IconButton("folder",
                  "Abrir",
                  [this] {
                      const ChosenFile f = openFile({"Vista previa de reportes (*.ndr)"});
                      if (!f) return;
                      load(f.path);
                      window()->setWindowTitle(QApplication::applicationDisplayName() + " - [ " + f.path + " ]");
                  }),
              Button("Cerrar", [this] { close(); })),
          size)
{
    onKey("Ctrl+P", [this] { printReport(); });
    load(file);
}

TFormMyPreview::~TFormMyPreview() { delete view_; }       // before the report that it shows

void TFormMyPreview::load(const QString &file)
{
    if (QPdfDocument().load(file) != QPdfDocument::Error::None)           // the one that is shown stays
        throw std::runtime_error("No se pudo leer el reporte " + file.toStdString());
    file_ = file;
    report_.load(file);
    count_->setText("de " + QString::number(report_.pageCount()));
    go(0);
}

void TFormMyPreview::go(int page, bool toItsEnd)
{
    page_ = std::clamp(page, 0, std::max(0, report_.pageCount() - 1));
    if (PAGINA != QString::number(page_ + 1)) PAGINA = page_ + 1;
    view_->pageNavigator()->jump(page_, {}, ZOOM.integer() / 100.0);
    QScrollBar &down = *view_->verticalScrollBar();
    down.setValue(toItsEnd ? down.maximum() : 0);
}

void TFormMyPreview::scroll(QScrollBar &bar, int by, bool turns)
{
    const int before = bar.value();
    bar.setValue(before + by);
    if (!turns || bar.value() != before) return;
    if (by > 0 && page_ + 1 < report_.pageCount()) go(page_ + 1);
    if (by < 0 && page_ > 0) go(page_ - 1, true);
}

void TFormMyPreview::zoom(int percent)
{
    percent = std::clamp(percent, 10, 400);
    if (ZOOM.integer() != percent) ZOOM = percent;
    else view_->setZoomFactor(percent / 100.0);
}

void TFormMyPreview::printReport()
{
    if (installedPrinters().isEmpty()) return tell("No hay impresoras instaladas.");
    QPrinter printer(QPrinter::HighResolution);
    const QString title = report_.metaData(QPdfDocument::MetaDataField::Title).toString();
    use(printer, {}, title.isEmpty() ? windowTitle() : title);
    if (TdtSetupForm("Opciones de impresión", printer, report_.pageCount()).exec() == Ok) print(report_, file_, printer);
}

void showReport(const QString &file, QSize size) { TFormMyPreview("Vista preliminar", file, size).exec(); }
