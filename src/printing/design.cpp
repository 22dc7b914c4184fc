// "F12: Diseñar": the text of a report, which the company may change.
#include "report.h"
#include "shell/installation.h"
#include "toolkit/button.h"
#include "toolkit/fields.h"
#include "toolkit/form.h"
#include <QBuffer>
#include <QDir>
#include <QFileInfo>
#include <QFontDatabase>
#include <QPdfWriter>
#include <QPlainTextEdit>
#include <QSaveFile>
#include <QTextBlock>

static void tellLocked(const QString &path)
{
    tell("No tiene permiso para cambiar los informes en " + QFileInfo(path).path() + ".");
}

struct ReportDesign : Form {
    DataSet informe{"informe"};
    Field &TEXTO = informe.memory("TEXTO", Kind::Text, 200000);
    const QString file, name, path;
    const std::function<void(const QString &)> check;
    QPlainTextEdit *lines;
    QString before;

    ReportDesign(const QString &file, const QString &name, std::function<void(const QString &)> check)
        : Form("Diseñar informe", {900, 600}), file(file), name(name), path(ownReport(file, name)), check(std::move(check))
    {
        informe.open();
        TEXTO = before = reportText(file, name);
        FieldWidget &text = Memo(TEXTO);
        lines = qobject_cast<QPlainTextEdit *>(text.input());
        lines->setFont(QFontDatabase::systemFont(QFontDatabase::FixedFont));
        lines->setLineWrapMode(QPlainTextEdit::NoWrap);
        content(Column(text,
            Text("LEAME.txt, en la carpeta de los informes, cuenta qué se puede decir aquí. Sin texto, el informe vuelve a ser "
                 "el del programa."),
            Line(Button("F2: Grabar", [this] { store(); }), Gap(), Button("Esc: Salir", [this] { close(); }))));
        onClose([this] {
            if (TEXTO.text() != before && !confirm("Si sale ahora perderá los datos no grabados, continuar?")) throw Cancelled();
        });
    }
    void store()
    {
        if (TEXTO.text() == before) return close();
        if (const QString now = reportText(file, name); now != before) {
            before = now;                                 // who stores once more means it
            return tell("Otro usuario cambió este informe. Con F2 otra vez lo reemplaza.");
        }
        if (TEXTO.text().trimmed().isEmpty()) return stored(!QFile::exists(path) || QFile::remove(path));
        try {
            check(TEXTO.text());
        } catch (const ReportFault &f) {
            tell(f.what());
            lines->setTextCursor(QTextCursor(lines->document()->findBlockByNumber(f.line - 1)));
            lines->setFocus();
            return;
        }
        QDir().mkpath(QFileInfo(path).path());
        QSaveFile own(path);
        const QByteArray text = TEXTO.text().toUtf8() + '\n';
        stored(own.open(QFile::WriteOnly) && own.write(text) == text.size() && own.commit());
    }
    void stored(bool done)
    {
        if (!done) return tellLocked(path);
        before = TEXTO.text();
        close();
    }
};

static bool mayWrite(QString folder)
{
    while (!QFileInfo::exists(folder)) folder = QFileInfo(folder).path();
    return QFileInfo(folder).isWritable();
}

void designReport(const QString &file, const QString &name, DataSet &rows, const std::function<void(Report &)> &arrange)
{
    const QString path = installedFile(file), own = ownReport(path, name);
    if (!mayWrite(QFileInfo(own).path())) return tellLocked(own);
    ReportDesign(path, name, [&](const QString &text) {
        Report changed(parseReport(own, text, name), rows);
        QStringList known;
        for (const auto &g : originalReport(path, name).groups) known << g.name;
        for (const auto &g : changed.layout_.groups)      // the form would leave out any other
            if (!known.contains(g.name, Qt::CaseInsensitive))
                throw ReportFault(own, g.line, "el programa no conoce el grupo " + g.name);
        if (arrange) arrange(changed);
        QBuffer nowhere;
        nowhere.open(QBuffer::WriteOnly);
        QPdfWriter paper(&nowhere);
        changed.draw(paper);
    }).exec();
}
