#include "files.h"
#include "toolkit/button.h"
#include "toolkit/fields.h"

const QStringList textFiles{"Archivo texto (*.txt *.TXT)", "Valores separados por comas (*.csv *.CSV)"},
    delimitedFiles{"Archivos de texto (*.txt *.TXT)", "Archivos de valores separados por comas (*.csv *.CSV)"};

QWidget &incomingFile(Field &name, const QString &label, const QString &button, const QStringList &filters)
{
    return Line(Edit(name, label).grows(), Button(button, [&name, filters] {
        if (const ChosenFile f = openFile(filters)) name = f.path;
    }));
}

QWidget &outgoingFile(Field &name, const QString &label, const QString &proposed, const QStringList &filters)
{
    return Line(Edit(name, label).grows(), Button("Examinar", [&name, proposed, filters] {
        if (const ChosenFile f = saveFile(proposed, filters)) name = f.path;
    }));
}

static void offer(DataSet &set, std::initializer_list<const char *> names)
{
    Field &code = set.memory("CODIGO", Kind::Integer), &name = set.memory("NOMBRE", Kind::Text, 20);
    set.open();
    for (const char *n : names) {
        set.append();
        code = set.count();
        name = n;
        set.post();
    }
}

FormatChoice::FormatChoice(DataSet &data)
    : SEPARA(data.memory("SEPARA", Kind::Integer)), DELIMITA(data.memory("DELIMITA", Kind::Integer))
{
    offer(CSepara, {"Coma (,)", "Punto y coma (;)", "Tabulador"});
    offer(CDelimita, {"Ninguno", "Comillas (\")", "Comilla simple (')"});
}

QWidget &FormatChoice::box()
{
    return Line(Lookup(SEPARA, "Separador:", CSepara["CODIGO"], {&CSepara["NOMBRE"]}).width(160),
        Lookup(DELIMITA, "Delimitador de texto:", CDelimita["CODIGO"], {&CDelimita["NOMBRE"]}).width(160));
}

void FormatChoice::start() { SEPARA = DELIMITA = 0; }

TextFile::Format FormatChoice::chosen() const { return {",;\t"[SEPARA.integer()], "\0\"'"[DELIMITA.integer()]}; }
