// Records out of a text file, as other programs write it: one a line, its fields between separators.
//
//   TextFile file(path, {.separator = ';', .quote = '"'});
//   Gathered told;
//   while (file.next()) {
//       told.line = file.line();
//       guarded([&] { store(file[0], file[1]); });
//   }
//   told.show("Importación");
#pragma once
#include <QFile>
#include <QStringList>

class TextFile {
public:
    struct Format {
        char separator = ',';
        char quote = 0;                                   // it may stand anywhere; none: quotes are text like any other
        bool wideSeparator = false;                       // whatever follows the separator belongs to it
    };
    static constexpr int mostFields = 51, longestField = 255;

    TextFile(const QString &path, Format format);         // throws when it can't be read
    // Lines without anything are passed over. One beyond the limits is refused by throwing, and may be followed by the next.
    bool next();
    int line() const { return line_; }                    // where the record stands, from 1
    const QString &operator[](int field) const;           // empty where the record ends before it
    const QStringList &fields() const { return fields_; }
    int percent() const;                                  // of the file
private:
    bool get(char &c) { return file_.getChar(&c); }
    bool ends(QByteArray &text);
    void endField(QByteArray &text);
    QFile file_;
    const Format format_;
    QStringList fields_;
    QString refused_;
    int line_ = 0;
    qint64 size_ = 0;
};

// While this lives nobody is talked to: what would be told is kept, with the line that the work has come to, and a question is
// answered as Enter would.
class Gathered {
public:
    Gathered() : before_(std::exchange(the, this)) {}
    ~Gathered() { the = before_; }
    Gathered(const Gathered &) = delete;
    int line = 0;
    struct Said { int line; QString text; bool operator==(const Said &) const = default; };
    void add(const QString &text) { if (const Said now{line, text}; said.isEmpty() || said.last() != now) said << now; }
    QList<Said> said;
    void show(const QString &title);                      // in one list, where there is something; ends the gathering
    static inline Gathered *the = nullptr;
private:
    Gathered *before_;
};
