// Plain text files for other programs: a query, and what one of its rows looks like as a line. A member is a description:
//
//   struct Tfexportarpre : Export {
//       Tfexportarpre() : Export("Exportación precios", {{"Nombre del archivo a generar:", "PRECIOS.txt", "PRECIOS"}}) { ask(); }
//       void write() override { rows("select …", {}, [this](const Statement &r) { put(commas(r)); }); }
//   };
//
// Rows go out as they come in. All files are written aside, and take their places when each of them is whole.
#pragma once
#include "files.h"
#include "shell/dm.h"
#include <QSaveFile>

class Export : public Form {
protected:
    struct Output { const char *label, *usual, *proposed; };
    Export(const QString &title, const std::vector<Output> &outputs, const QStringList &filters = textFiles);
    DataSet datos{"datos"};                               // what the rows are chosen by; declare its fields before ask()
    void ask(std::initializer_list<QWidget *> first = {}, std::initializer_list<QWidget *> last = {});
    virtual void write() = 0;
    static void rows(const QString &sql, const Values &values, const std::function<void(const Statement &)> &each);
    void put(QByteArray line, size_t file = 0);
    static QByteArray text(const Value &v);               // as the files have it
    static QByteArray commas(const Statement &row, size_t from = 0);
private:
    void run();
    void check(size_t file, bool written) const;
    const std::vector<Output> outputs_;
    const QStringList filters_;
    std::vector<Field *> names_;
    std::vector<std::unique_ptr<QSaveFile>> files_;
};
