#include "importrun.h"
#include "shell/dm.h"
#include "toolkit/fields.h"
#include "toolkit/form.h"
#include "toolkit/grid.h"
#include <QProgressBar>

// ---- which column holds what

FileLayout::FileLayout(int content)
{
    CNomcampos
        .select("select NOMBRE, DESCRIPCION from NOMBRES_CAMPOS "
                "where NOMBRE in (select IMIN_DATO from IMPORTACION_INVENTARIO where IMIN_TIPO = :TIPO)")
        .parameters["TIPO"] = content;
    CImportacion.lookup("NomDato", DATO, CNomcampos["NOMBRE"], CNomcampos["DESCRIPCION"]);
    CNomcampos.open();
    CImportacion.open();
    for (const Row &r : fdm.Quorvan.select("select IMIN_DATO, IMIN_COLUMNA, IMIN_ANCHO from IMPORTACION_INVENTARIO "
                                           "where IMIN_TIPO = ? order by IMIN_COLUMNA, IMIN_DATO", {content})) {
        CImportacion.append();
        DATO = r[0];
        COLUMNA = r[1];
        ANCHO = r[2];
        IMPORTAR = "SI";
        CImportacion.post();
    }
    CImportacion.first();
}

QWidget &FileLayout::grid(const QString &title, bool all)
{
    Field &name = CImportacion["NomDato"];
    name.readOnly = ANCHO.readOnly = !all;
    return Column(Text(title), Grid(CImportacion, {GridColumn(name, "Dato").letters(22), {COLUMNA, "Columna"}, {ANCHO, "Ancho"},
        GridColumn(IMPORTAR, "Importar").check("SI", "NO")}));
}

std::shared_ptr<const FileLayout::Columns> FileLayout::columns() const
{
    auto all = std::make_shared<Columns>();
    CImportacion.leave();
    CImportacion.eachRow([&] {
        if (!(IMPORTAR == "SI")) return;
        const qint64 column = COLUMNA.integer();
        if (column < 1 || column > TextFile::mostFields)
            throw EndOfRun(("La columna de " + fdm.nombre_campo(DATO.text()) + " debe estar entre 1 y " +
                            QString::number(TextFile::mostFields) + '.').toStdString());
        all->emplace_back(DATO.text(), int(column) - 1);
    });
    std::ranges::stable_sort(*all, {}, &Columns::value_type::second);
    return all;
}

// ---- a record

QString Record::operator[](const char *datum) const
{
    QString found;
    for (const auto &[name, column] : *columns)
        if (name == QLatin1String(datum) && column < fields.size() && !fields[column].isEmpty()) found = fields[column];
    return found;
}

void Record::refuse(const char *datum, const char *what) const
{
    throw EndOfRun(((*this)[datum] + " no es " + what + ": " + fdm.nombre_campo(datum)).toStdString());
}

Value Record::text(const char *datum) const
{
    const QString t = (*this)[datum];
    return t.isEmpty() ? Value() : Value(t);
}

Value Record::amount(const char *datum) const
{
    const QString t = (*this)[datum];
    if (t.isEmpty()) return {};
    bool ok;
    const Amount a = Amount::parse(t, &ok);
    if (!ok || t.contains(',')) refuse(datum, "un número válido");
    return a;
}

Value Record::charge(const char *datum) const
{
    const Value v = amount(datum);
    if (v.isNull() || v.amount() >= 0) return v;
    tell("El valor " + (*this)[datum] + " no está permitido para " + fdm.nombre_campo(datum) + '.');
    throw Cancelled();
}

Value Record::yesOrNo(const char *datum) const
{
    const Value v = text(datum);
    if (!v.isNull() && v.text() != "S" && v.text() != "N") refuse(datum, "S o N");
    return v;
}

Value Record::integer(const char *datum) const
{
    const QString t = (*this)[datum];
    if (t.isEmpty()) return {};
    bool ok;
    const int n = t.toInt(&ok);
    if (!ok) refuse(datum, "un número entero");
    return n;
}

Value Record::date(const char *datum, const QString &text) const
{
    if (text.isEmpty()) return {};
    const QDate d = QDate::fromString(text, "yyyy/M/d");
    if (!d.isValid()) refuse(datum, "una fecha válida");
    return d;
}
Value Record::date(const char *datum) const { return date(datum, (*this)[datum]); }
Value Record::day(const char *datum) const { return date(datum, (*this)[datum].left(10).replace('-', '/')); }

// ---- while it runs

QWidget &ImportProgress::box(const QString &title)
{
    paso.open();
    ACTUAL.readOnly = true;
    bar_ = new QProgressBar;
    bar_->setValue(0);
    return Column(Line(Text(title), *bar_), Edit(ACTUAL, "Actual:").grows());
}

void ImportProgress::show(int percent, const QString &now)
{
    ACTUAL = now;
    bar_->setValue(percent);
    bar_->window()->repaint();                            // at once: the program won't come to it
}

void ImportRun::end(const QString &why)
{
    tell(why);
    ended_ = true;
}

// False: the run ends here.
bool ImportRun::take(const std::function<void()> &store)
{
    const auto ends = [](const Failure &e) { return e.isAway() || e.fault == Fault::Busy; };
    try { store(); }
    catch (const Cancelled &) {}                          // and it was said why
    catch (const EndOfRun &e) { end(QString::fromUtf8(e.what())); }
    catch (const DatabaseError &e) {
        if (e.fault == Fault::TooLong) tell("El registro tiene un texto demasiado largo.");
        else report(e);
        ended_ = ends(e);
    }
    catch (const DataError &e) { report(e); ended_ = ends(e); }
    catch (const std::exception &e) { report(e); }
    return !ended_;
}

void ImportRun::each(const File &file, const std::function<void(const Record &)> &store)
{
    percent_ = -1;
    at(0);
    try {
        const auto columns = file.layout.columns();
        TextFile text(file.path, file.format);
        for (Record r{0, {}, columns}; text.next();) {
            at(r.line = text.line());
            r.fields = text.fields();
            if (!take([&] { store(r); })) return;
            if (const int percent = text.percent(); progress_ && percent != std::exchange(percent_, percent))
                progress_->show(percent, now);
        }
    } catch (const std::exception &e) {
        at(0);                                            // it tells its line itself
        end(QString::fromUtf8(e.what()));
    }
}

void ImportRun::together(const File &file, const std::function<QString(const Record &, const QString &before)> &whose,
    const std::function<void(const Records &)> &store)
{
    std::map<QString, int> left;                          // records that are still to come
    QString last;
    at(0);
    try {
        const auto columns = file.layout.columns();
        TextFile text(file.path, file.format);
        for (bool more = true; more;)
            try {
                more = text.next();
                if (more) ++left[last = whose({text.line(), text.fields(), columns}, last)];
            } catch (const std::exception &) { ++left[last]; }            // it may have been of the same document
    } catch (const std::exception &e) { return end(QString::fromUtf8(e.what())); }

    std::map<QString, Records> begun;
    last.clear();
    each(file, [&](const Record &r) {
        last = whose(r, last);
        begun[last].push_back(r);
        if (--left[last]) return;
        const Records all = std::move(begun.extract(last).mapped());
        at(all.front());
        try { store(all); }
        catch (const EndOfRun &) { throw; }               // which says whose it was
        catch (const std::exception &) {
            tell(last + ": no se importó.");
            throw;
        }
    });
    std::map<int, QString> cut;
    for (const auto &[document, records] : begun) cut[records.front().line] = document;
    for (const auto &[line, document] : cut) {
        at(line);
        tell(document + ": no se importó, porque el archivo no se leyó completo.");
    }
}

void ImportRun::last(const std::function<void()> &store) { take(store); }

// By the lines of their file, and all files together in their order.
void ImportRun::arrange()
{
    const auto begin = told_.said.begin() + std::exchange(arranged_, told_.said.size());
    std::stable_sort(begin, told_.said.end(), [](const Gathered::Said &a, const Gathered::Said &b) { return a.line < b.line; });
    if (!about_.isEmpty()) std::for_each(begin, told_.said.end(), [this](Gathered::Said &s) { s.text.prepend(about_ + ": "); });
}

void ImportRun::about(const QString &file)
{
    arrange();
    about_ = file;
}

const QList<Gathered::Said> &ImportRun::said()
{
    arrange();
    return told_.said;
}

bool ImportRun::finish()
{
    arrange();
    told_.show(title_);
    if (!ended_) tell("Importación finalizada.");
    return !ended_;
}
