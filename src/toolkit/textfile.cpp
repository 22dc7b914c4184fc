#include "textfile.h"
#include "button.h"
#include "dataset.h"
#include "form.h"
#include "grid.h"
#include <QStringDecoder>

TextFile::TextFile(const QString &path, Format format) : file_(path), format_(format)
{
    if (!file_.open(QIODevice::ReadOnly))
        throw std::runtime_error("Error al abrir el archivo, asegúrece que el nombre sea correcto y que no esté abierto en otra "
                                 "aplicación en este momento.");
    size_ = file_.size();
}

// Such files are in Windows-1252, or in UTF-8, which nothing else looks like. The database has Latin-1: what only they know becomes a
// plain sign.
static QString decoded(const QByteArray &text)
{
    static const QString signs = QString::fromUtf8("€\u0081‚ƒ„…†‡ˆ‰Š‹Œ\u008dŽ\u008f\u0090‘’“”•–—˜™š›œ\u009džŸ");
    static const char *const plain[] = {"EUR", "", ",", "f", "\"", "...", "+", "+", "^", "%", "S", "<", "OE", "", "Z", "", "", "'",
        "'", "\"", "\"", "*", "-", "-", "~", "TM", "s", ">", "oe", "", "z", "Y"};
    const QByteArrayView until(text.constData());         // a NUL
    QStringDecoder utf8(QStringDecoder::Utf8, QStringDecoder::Flag::Stateless);
    QString all = utf8(until);
    const bool unicode = !utf8.hasError();
    if (!unicode) all = QString::fromLatin1(until);
    for (qsizetype i = all.size(); i-- > 0;) {
        const qsizetype sign = unicode ? signs.indexOf(all[i]) : all[i].unicode() - 0x80;
        if (all[i].unicode() >= 0x80 && sign >= 0 && sign < 0x20) all.replace(i, 1, QLatin1String(plain[sign]));
    }
    return all;
}

void TextFile::endField(QByteArray &text)
{
    if (text.size() > longestField) refused_ = QString("un campo tiene más de %1 caracteres.").arg(longestField);
    else if (fields_.size() == mostFields) refused_ = QString("hay más de %1 campos.").arg(mostFields);
    else fields_ << decoded(text);
    text.clear();
}

bool TextFile::ends(QByteArray &text)
{
    endField(text);
    if (refused_.isEmpty()) return true;
    throw std::runtime_error(QString("Línea %1: %2").arg(line_).arg(std::exchange(refused_, {})).toStdString());
}

bool TextFile::next()
{
    QByteArray text;
    bool quoted = false, empty = true;
    char c;
    fields_.clear();
    ++line_;
    while (get(c)) {
        if (c == '\r' || c == '\n') {                     // also between quotes
            if (c == '\r' && file_.peek(1) == "\n") get(c);
            if (!empty) return ends(text);
            ++line_;
            continue;
        }
        empty = false;
        if (format_.quote && c == format_.quote) quoted = !quoted;
        else if (!quoted && c == format_.separator) {
            endField(text);
            if (const QByteArray after = file_.peek(1); format_.wideSeparator && after != "\r" && after != "\n") get(c);
        } else if (text.size() <= longestField) text += c;
    }
    return !empty && ends(text);
}

const QString &TextFile::operator[](int field) const
{
    static const QString none;
    return field >= 0 && field < fields_.size() ? fields_[field] : none;
}

int TextFile::percent() const { return size_ ? int(100 * file_.pos() / size_) : 100; }

struct GatheredList : Form {
    DataSet CAvisos{"CAvisos"};
    Field &LINEA = CAvisos.memory("LINEA", Kind::Integer), &MENSAJE = CAvisos.memory("MENSAJE", Kind::Text, 250);

    GatheredList(const QString &title, const QList<Gathered::Said> &said) : Form(title, {720, 420})
    {
        CAvisos.open();
        for (const Gathered::Said &s : said) {
            CAvisos.append();
            if (s.line) LINEA = s.line;
            MENSAJE = s.text;
            CAvisos.post();
        }
        CAvisos.first();
        CAvisos.onlyRead();
        content(Column(Grid(CAvisos, {{LINEA, "Línea"}, GridColumn(MENSAJE, "Mensaje").letters(80)}).file(title),
            Line(Gap(), Button("Esc: Salir", [this] { close(); }))));
    }
};

void Gathered::show(const QString &title)
{
    the = before_;
    if (!said.isEmpty()) GatheredList(title, said).exec();
}
