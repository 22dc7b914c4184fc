// Files as other programs write them, and what a run says of them: "3: Código no encontrado: X".
#pragma once
#include "exchange/importrun.h"
#include "support/company.h"
#include "support/keyboard.h"
#include <QFile>

struct Files : Company {
    QString file(const QString &name, const QByteArray &content) const
    {
        QFile f(root + '/' + name);
        f.open(QFile::WriteOnly);
        f.write(content);
        return f.fileName();
    }
    QStringList import(int layout, const QByteArray &content, const std::function<void(ImportRun &, const ImportRun::File &)> &store,
        TextFile::Format format = {})
    {
        ImportRun run("");
        store(run, {file("entra.txt", content), format, FileLayout(layout)});
        QStringList all;
        for (const auto &[line, text] : run.said()) all << QString("%1: %2").arg(line).arg(text);
        if (run.ended()) all << "...";
        return all;
    }
};
