// Which file comes in or goes out, as people choose it. A name without a folder means the one where the last file went.
#pragma once
#include "toolkit/dataset.h"
#include "toolkit/form.h"
#include "toolkit/textfile.h"

extern const QStringList textFiles, delimitedFiles;       // what their dialogs offer

QWidget &incomingFile(Field &name, const QString &label, const QString &button, const QStringList &filters);
QWidget &outgoingFile(Field &name, const QString &label, const QString &proposed, const QStringList &filters = textFiles);

class FormatChoice {                                      // what parts the fields of a record
public:
    explicit FormatChoice(DataSet &data);
    QWidget &box();
    void start();                                         // once the data is open
    TextFile::Format chosen() const;
private:
    DataSet CSepara{"CSepara"}, CDelimita{"CDelimita"};
    Field &SEPARA, &DELIMITA;
};
