#include "reportfile.h"
#include <QFile>
#include <QFileInfo>
#include <QRegularExpression>
#include <QStringDecoder>

ReportFault::ReportFault(const QString &file, int line, const QString &what)
    : std::runtime_error(
          QString("%1, línea %2: %3.").arg(QFileInfo(file).fileName()).arg(line).arg(what).toStdString()),
      line(line)
{
}

// ---- a line, word by word

struct Misprint { QString what; };                           // in the line at hand

class Words {
public:
    Words(const QString &text, int line) : line(line), text_(text) { read(); }
    bool atEnd() const { return word_.isEmpty(); }
    void end() const { if (!atEnd()) throw Misprint{"no se entiende " + word_}; }
    QString rest() const { return word_ + text_.mid(at_); }
    // a word that means something here, with or without its accents and capitals
    bool take(const char *word);
    QString name(const char *what);
    QString quoted(const char *what);
    double number(const char *what);
    ReportFigure figure();
    ReportText text(bool sums = false);                   // sums: there are any where it stands
    ReportLine pair(bool sums = false);
    const int line;

private:
    void read();
    [[noreturn]] static void lacks(const char *what) { throw Misprint{QString("falta ") + what}; }
    const QString text_;
    QString word_;
    qsizetype at_ = 0;
};

void Words::read()
{
    static const QRegularExpression next(R"re(\G\s*("(?:[^"]|"")*"|#.*|\d+,\d+|[^\s"#,]+|[",]))re");
    const auto m = next.match(text_, at_);
    word_ = m.captured(1).startsWith('#') ? QString() : m.captured(1);
    at_ = word_.isEmpty() ? text_.size() : m.capturedEnd();
    if (word_ == "\"") throw Misprint{"faltan las comillas del final"};
}

bool Words::take(const char *word)
{
    static const QRegularExpression accents("\\p{Mn}");
    if (word_.normalized(QString::NormalizationForm_D).remove(accents).toLower() != QLatin1String(word)) return false;
    read();
    return true;
}

QString Words::name(const char *what)
{
    static const QRegularExpression names("^\\w+$", QRegularExpression::UseUnicodePropertiesOption);
    if (!names.match(word_).hasMatch()) lacks(what);
    const QString name = word_;
    read();
    return name;
}

QString Words::quoted(const char *what)
{
    if (!word_.startsWith('"')) lacks(what);
    const QString text = word_.mid(1, word_.size() - 2).replace("\"\"", "\"");
    read();
    return text;
}

double Words::number(const char *what)
{
    bool ok;
    const double n = QString(word_).replace(',', '.').toDouble(&ok);
    if (!ok || !(n >= 0 && n < 10000)) lacks(what);       // nan and inf are numbers to Qt
    read();
    return n;
}

ReportFigure Words::figure()
{
    ReportFigure f{name("el campo")};
    f.percent = take("%");
    if (f.percent || take("/")) f.by = name("el campo que divide");
    return f;
}

ReportText Words::text(bool sums)
{
    using Piece = ReportText::Piece;
    ReportText r{{}, line};
    const QString text = quoted("un texto entre comillas");
    for (qsizetype at = 0; at < text.size();) {
        const qsizetype open = text.indexOf('{', at), close = text.indexOf('}', at);
        if (open != at) r.pieces.push_back({Piece::Plain, text.mid(at, open < 0 ? -1 : open - at)});
        if (open < 0) break;
        if (close < open) throw Misprint{"falta la llave } del final"};
        Words w(text.mid(open + 1, close - open - 1), line);
        const bool sum = w.take("suma"), count = !sum && w.take("cuenta");
        if ((sum || count) && !sums) throw Misprint{"sumas y cuentas van en los totales y al final"};
        if (count) r.pieces.push_back({Piece::Count, w.rest()});
        else {
            r.pieces.push_back({sum ? Piece::Sum : Piece::Value, {}, w.figure()});
            w.end();
        }
        at = close + 1;
    }
    return r;
}

ReportLine Words::pair(bool sums)
{
    ReportLine l{text(sums)};
    if (word_.startsWith('"')) l.right = text(sums);
    return l;
}

// ---- what a line can say

static void paper(ReportLayout &r, Words &w)
{
    static const std::pair<const char *, QSizeF> known[] = {
        {"carta", {215.9, 279.4}}, {"media", {215.9, 139.7}}, {"oficio", {215.9, 330.2}}, {"a4", {210, 297}}};
    const auto named = std::ranges::find_if(known, [&](auto &k) { return w.take(k.first); });
    if (named != std::end(known)) r.paper = named->second;
    else {
        const double width = w.number("carta, media, oficio, a4 o el ancho en centímetros");
        if (!w.take("x")) throw Misprint{"falta una x entre el ancho y el alto"};
        r.paper = QSizeF(width, w.number("el alto en centímetros")) * 10;
    }
    r.lying = w.take("horizontal");
    if (std::min(r.paper.width(), r.paper.height()) < 50) throw Misprint{"el papel es muy pequeño"};
}

static void group(ReportLayout &r, Words &w)
{
    ReportLayout::Group g{.name = w.name("el nombre del grupo"), .line = w.line};
    do g.by << w.name("el campo que agrupa"); while (w.take(","));
    g.head = w.text();
    if (w.take("total")) g.total = w.text(true);
    g.apart = w.take("aparte");
    r.groups.push_back(g);
}

static void column(ReportLayout &r, Words &w)
{
    ReportLayout::Column c{.title = w.text(), .line = w.line};
    c.width = w.number("el ancho de la columna");
    c.figure = w.figure();
    if (w.take("suma")) c.total = c.Sum;
    else if (w.take("cuenta")) c.total = c.Count;
    if (w.take("decimales")) c.decimals = std::min(4, int(w.number("cuántos decimales")));
    if (c.width <= 0) throw Misprint{"la columna no tiene ancho"};
    r.columns.push_back(c);
}

static void order(ReportLayout &r, Words &w)
{
    r.orderLine = w.line;
    do r.order << w.name("el campo que ordena"); while (w.take(","));
}

static ReportLayout::Group &groupOf(ReportLayout &r, Words &w)
{
    const QString name = w.name("el nombre del grupo");
    const auto g = std::ranges::find_if(r.groups, [&](auto &g) { return !g.name.compare(name, Qt::CaseInsensitive); });
    if (g == r.groups.end()) throw Misprint{"más arriba no hay un grupo " + name};
    return *g;
}

static ReportNotes &notesOf(ReportLayout &r, Words &w)    // of the rows, unless it names a group
{
    return w.take("grupo") ? groupOf(r, w).notes : r.notes;
}

static void below(ReportLayout &r, Words &w)
{
    const ReportLine l = w.pair();
    notesOf(r, w).lines.push_back(l);
}

static void picture(ReportLayout &r, Words &w)
{
    const QString of = w.name("el campo de la imagen");
    const double height = w.number("el alto de la imagen en centímetros");
    notesOf(r, w).pictures.push_back({of, height * 10, w.line});
}

static void chart(ReportLayout &r, Words &w)
{
    const ReportChart c{w.text(), w.name("el campo de las barras"), w.name("el campo que suman"), w.line};
    if (!w.take("grupo")) throw Misprint{"falta el grupo a cuyo final va el gráfico"};
    groupOf(r, w).charts.push_back(c);
}

static void letter(ReportLayout &r, Words &w)
{
    r.letter = w.number("el tamaño de la letra");
    if (r.letter < 4 || r.letter > 24) throw Misprint{"la letra va de 4 a 24 puntos"};
}

static const std::pair<const char *, void (*)(ReportLayout &, Words &)> statements[] = {
    {"papel", paper},
    {"letra", letter},
    {"titulo", [](ReportLayout &r, Words &w) { r.title = w.text(); }},
    {"encabezado", [](ReportLayout &r, Words &w) { r.heading.push_back(w.pair()); }},
    {"orden", order},
    {"grupo", group},
    {"columna", column},
    {"debajo", below},
    {"imagen", picture},
    {"grafico", chart},
    {"resumen", [](ReportLayout &r, Words &) { r.brief = true; }},
    {"total", [](ReportLayout &r, Words &w) { r.total = w.text(true); }},
    {"final", [](ReportLayout &r, Words &w) { r.end.push_back(w.pair(true)); }},
};

// ---- the file

static QString decoded(const QByteArray &bytes)           // old editors still write Latin-1
{
    QStringDecoder utf8(QStringDecoder::Utf8);
    const QString text = utf8(bytes);
    return utf8.hasError() ? QString::fromLatin1(bytes) : text;
}

struct NumberedLine { int number; QString text; };

// The lines of one report, with those of another one where it begins like that.
static std::vector<NumberedLine> linesOf(
    const QString &path, const QString &text, const QString &report, const QStringList &inside = {})
{
    std::vector<NumberedLine> all;
    bool here = false, found = false;
    int number = 0;
    for (const QString &line : QString(text).remove('\r').split('\n'))
        try {
            Words w(line, ++number);
            if (w.take("informe")) {
                here = w.name("el nombre del informe").compare(report, Qt::CaseInsensitive) == 0;
                if (here && found) throw Misprint{"el informe " + report + " ya está más arriba"};
                found |= here;
                if (here) w.end();
            } else if (here && w.take("como")) {
                const QString other = w.name("el nombre de otro informe");
                w.end();
                if (inside.contains(other, Qt::CaseInsensitive)) throw Misprint{other + " se toma a sí mismo"};
                for (NumberedLine &l : linesOf(path, text, other, inside + QStringList{report, other})) all.push_back(l);
            } else if (here) all.push_back({number, line});
        } catch (const Misprint &f) {
            if (here) throw ReportFault(path, number, f.what);
        }
    if (!found) throw std::runtime_error((path + " no tiene el informe " + report).toStdString());
    return all;
}

ReportLayout parseReport(const QString &path, const QString &text, const QString &report)
{
    ReportLayout r{.file = path};
    for (const NumberedLine &l : linesOf(path, text, report))
        try {
            Words w(l.text, l.number);
            if (w.atEnd()) continue;
            const auto s = std::ranges::find_if(statements, [&](auto &s) { return w.take(s.first); });
            if (s != std::end(statements)) s->second(r, w);
            w.end();
        } catch (const Misprint &f) {
            throw ReportFault(path, l.number, f.what);
        }
    return r;
}

static QString textOf(const QString &path)
{
    QFile file(path);
    if (!file.open(QFile::ReadOnly)) throw std::runtime_error("No se puede leer " + path.toStdString());
    return decoded(file.readAll());
}

QString ownReport(const QString &file, const QString &report)
{
    return QFileInfo(file).path() + "/propios/" + report + ".rav";
}

ReportLayout originalReport(const QString &file, const QString &report)
{
    return parseReport(file, textOf(file), report);
}

ReportLayout readReport(const QString &file, const QString &report)
{
    const QString own = ownReport(file, report);
    return QFile::exists(own) ? parseReport(own, textOf(own), report) : originalReport(file, report);
}

QString reportText(const QString &file, const QString &report)
{
    const QString own = ownReport(file, report);
    if (QFile::exists(own)) return textOf(own).trimmed();
    QStringList lines{"informe " + report};
    for (const NumberedLine &l : linesOf(file, textOf(file), report)) lines << l.text;
    return lines.join('\n').trimmed();
}
