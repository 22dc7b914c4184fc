#include "export.h"
#include "toolkit/button.h"
#include "toolkit/fields.h"
#include <QScopeGuard>

Export::Export(const QString &title, const std::vector<Output> &outputs, const QStringList &filters)
    : Form(title, {423, outputs.size() > 1 ? 330 : 200}), outputs_(outputs), filters_(filters)
{
    keepsNothing();
    for (size_t i = 0; i < outputs.size(); ++i) names_.push_back(&datos.memory(("ARCHIVO" + std::to_string(i + 1)).c_str(), Kind::Text, 250));
}

void Export::ask(std::initializer_list<QWidget *> first, std::initializer_list<QWidget *> last)
{
    datos.open();
    std::vector<QWidget *> all = first;
    for (size_t i = 0; i < outputs_.size(); ++i) all.push_back(&outgoingFile(*names_[i], outputs_[i].label, outputs_[i].proposed, filters_));
    all.insert(all.end(), last);
    all.push_back(&Gap());
    all.push_back(&Line(Gap(), Button("F2: Exportar", [this] { run(); }), Button("Esc: Cancelar", [this] { close(); })));
    content(boxed(true, all));
    for (size_t i = 0; i < outputs_.size(); ++i) *names_[i] = outputs_[i].usual;
}

void Export::check(size_t file, bool written) const
{
    if (written) return;
    const QSaveFile &f = *files_[file];
    throw std::runtime_error(("No se pudo escribir el archivo " + f.fileName() + ": " +
                              (f.isOpen() ? "verifique el espacio en el disco." : f.errorString())).toStdString());
}

void Export::run()
{
    QStringList paths;
    for (const Field *f : names_) {
        if (f->isEmpty()) refuseAt(*f, "Debe indicar el nombre del archivo a generar.");
        paths << inFilesFolder(f->text());
    }
    if (paths.removeDuplicates()) return tell("Cada archivo debe tener un nombre distinto.");
    {
        const auto gone = qScopeGuard([this] { files_.clear(); });        // what isn't in its place by then never was
        const Busy busy("Generando archivo. espere un momento...");
        for (const QString &path : paths) {
            files_.push_back(std::make_unique<QSaveFile>(path));
            check(files_.size() - 1, files_.back()->open(QFile::WriteOnly));
        }
        write();
        for (size_t i = 0; i < files_.size(); ++i) check(i, files_[i]->flush());
        for (size_t i = 0; i < files_.size(); ++i) check(i, files_[i]->commit());
    }
    close();
}

void Export::rows(const QString &sql, const Values &values, const std::function<void(const Statement &)> &each)
{
    Statement s(fdm.Quorvan, sql);
    for (s.run(values); s.next();) each(s);
}

void Export::put(QByteArray line, size_t file)
{
    for (const char end : {'\r', '\n'}) if (line.contains(end)) line.replace(end, ' ');        // of a text: a record has one line
    line += "\r\n";
    check(file, files_[file]->write(line) == line.size());
}

QByteArray Export::text(const Value &v) { return v.text().toLatin1(); }

QByteArray Export::commas(const Statement &row, size_t from)
{
    QByteArray line;
    for (size_t i = from; i < row.columns().size(); ++i) {
        if (i > from) line += ',';
        line += text(row.value(int(i)));
    }
    return line;
}
