// Files of other programs on their way into the company. Which column holds what is the company's own, one layout for each kind of
// file, and a run doesn't stop to talk: what is refused stands with its line in one list at the end.
//
//   FileLayout columns{FileLayout::Prices};
//   ImportRun run("Importación de precios");
//   run.each({path, format, columns}, [&](const Record &r) { store(r["ARTI_COD"], r.amount("PRAR_FIJO")); });
//   if (run.finish()) close();
#pragma once
#include "toolkit/dataset.h"
#include "toolkit/textfile.h"

class QProgressBar;

// Thrown where nothing after it can be trusted; what was stored before stays.
struct EndOfRun : std::runtime_error { using std::runtime_error::runtime_error; };

class FileLayout {
public:
    enum Content { Prices = 17, Sellers, Invoices, OrderHeaders = 23, OrderLines, Beneficiaries = 31 };
    explicit FileLayout(int content);
    QWidget &grid(const QString &title, bool all = false);                // people may move its columns for one run
    using Columns = std::vector<std::pair<QString, int>>;                 // by their place in the record, counted from 0
    std::shared_ptr<const Columns> columns() const;
private:
    mutable DataSet CImportacion{"CImportacion"};         // what stands there counts, also while it is typed
    DataSet CNomcampos{"CNomcampos"};
    Field &DATO = CImportacion.memory("DATO", Kind::Text, 60), &COLUMNA = CImportacion.memory("COLUMNA", Kind::Integer),
          &ANCHO = CImportacion.memory("ANCHO", Kind::Integer), &IMPORTAR = CImportacion.memory("IMPORTAR", Kind::Text, 2);
};

class Record {                                            // by the names of its data; empty where it brings none
public:
    QString operator[](const char *datum) const;
    // null: none; in another format they end the run
    Value amount(const char *datum) const;
    Value charge(const char *datum) const;                // an amount that can't be below zero: such a record is refused
    Value integer(const char *datum) const;
    Value date(const char *datum) const;
    Value text(const char *datum) const;
    Value yesOrNo(const char *datum) const;               // "S" or "N"
    Value day(const char *datum) const;                   // also with "-", and with a time after it
    int line = 0;
    QStringList fields;
    std::shared_ptr<const FileLayout::Columns> columns;
private:
    [[noreturn]] void refuse(const char *datum, const char *what) const;
    Value date(const char *datum, const QString &text) const;
};

class ImportProgress {                                    // what a person sees meanwhile
public:
    QWidget &box(const QString &title);
    void show(int percent, const QString &now);
private:
    DataSet paso{"paso"};
    Field &ACTUAL = paso.memory("ACTUAL", Kind::Text, 250);
    QProgressBar *bar_ = nullptr;
};

class ImportRun {
public:
    struct File { QString path; TextFile::Format format; const FileLayout &layout; };
    explicit ImportRun(const QString &title, ImportProgress *progress = nullptr) : title_(title), progress_(progress) {}

    void each(const File &file, const std::function<void(const Record &)> &store);
    // All records of one document at a time, wherever they stand. Whose a record is, it may say or leave to the one before it.
    using Records = std::vector<Record>;
    void together(const File &file, const std::function<QString(const Record &, const QString &before)> &whose,
        const std::function<void(const Records &)> &store);
    void last(const std::function<void()> &store);        // what still waits, also when something ended the run
    void at(const Record &r) { told_.line = r.line; }     // what is said from now on is about it
    void at(int line) { told_.line = line; }
    QString now;                                          // what is being imported
    void about(const QString &file);                      // the next of several: stands before what is said of it
    bool ended() const { return ended_; }                 // before the end of the file
    const QList<Gathered::Said> &said();
    bool finish();                                        // shows what was refused; false: something ended it
private:
    bool take(const std::function<void()> &store);
    void end(const QString &why);
    void arrange();
    const QString title_;
    QString about_;
    ImportProgress *progress_;
    Gathered told_;
    bool ended_ = false;
    int percent_ = -1;
    qsizetype arranged_ = 0;
};
