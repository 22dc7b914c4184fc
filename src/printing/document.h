// A print described: the document, the procedure that gives its rows, and which value stands behind each data item that
// a layout may place. What prints differ in are the switches below; Print draws them all.
//
//   const PrintedDocument remision{
//       .type = 32, .title = "Remisión No. ", .rows = "IMPR_REMISION(:ID)", .carryMarks = {"TOTAL FACTURA"},
//       .items = {{"TERCERO NOMBRE", text("NOMTERCERO")}, {"TOTAL FACTURA", money("TOTALFAC")}},
//       .lines = {{"CANTIDAD", number("CANT")}},
//   };
#pragma once
#include "database/value.h"
#include <QMap>
#include <QStringList>
#include <functional>
#include <vector>

class Print;

class Term {                                              // a column of the row at hand, or what a function makes of it
public:
    Term(const char *column);
    template <class F> requires std::is_invocable_r_v<Value, F, Print &> Term(F f) : value_(std::move(f)) {}
    Value operator()(Print &p) const { return value_(p); }
private:
    std::function<Value(Print &)> value_;
};

struct PrintSource {
    enum Kind {
        Text, Number, Money,
        Reference,                                        // where a number would stand, as it is
        // wrapped in its column; the lines around it stay where they are
        Paragraph,
        // wrapped too, and each of its lines is one of the page's lines
        Lines,
        LinesBelow,                                       // the same under a heading that stands on the line itself
        Picture
    };
    Kind kind;
    Term value, heading = "";
    bool sinks = false;                                   // moves down with the lines, and twice when the layout says so, too
};
inline PrintSource text(Term t) { return {PrintSource::Text, std::move(t)}; }
inline PrintSource number(Term t) { return {PrintSource::Number, std::move(t)}; }
inline PrintSource money(Term t) { return {PrintSource::Money, std::move(t)}; }
inline PrintSource reference(Term t) { return {PrintSource::Reference, std::move(t)}; }
inline PrintSource paragraph(Term t) { return {PrintSource::Paragraph, std::move(t)}; }
inline PrintSource lines(Term t) { return {PrintSource::Lines, std::move(t)}; }
inline PrintSource linesBelow(Term heading, Term t)
{
    return {PrintSource::LinesBelow, std::move(t), std::move(heading)};
}

inline PrintSource sinking(PrintSource s)
{
    s.sinks = true;
    return s;
}

// :NAME is a column of the row or what the user chose, :ID and :TYPE are the document's, :BRANCH the user's
Term found(const QString &sql);
Term given(const char *name);                             // what the user chose in the print's own field
Term longDate(Term date);                                 // lunes, junio 3, 2024
Term monthOf(Term date);                                  // junio
Term inWords(Term amount);
// between the asterisks that a barcode font starts and stops with
Term barred(Term code);
Term sum(Term value);                                     // over all rows of the document; null when none has a value
Term ofBlock(int block, const char *column);              // in its first row
// of the audit row that tells who stored the document, and when
Term registered(const char *column);

class PrintItems : public QMap<QString, PrintSource> {
public:
    PrintItems() = default;
    PrintItems(std::initializer_list<std::pair<QString, PrintSource>> items)
    {
        for (auto &[name, source] : items) insert(name, source);
    }
    PrintItems with(const PrintItems &more) const { PrintItems r = *this; r.insert(more); return r; }      // more wins
    PrintItems without(const QStringList &names) const
    {
        PrintItems r = *this;
        for (auto &n : names) r.remove(n);
        return r;
    }
};

struct PrintedBlock {                                     // rows of their own below the document's lines
    QString rows;
    PrintItems items;
    int first = 1;                                        // where its first row stands, counted in lines
    bool numbersPages = true;
    bool repeats = true;                                  // only data items that repeat on every line are its own
    bool moves = false;                                   // what follows moves down with its rows, not with the document's lines
};

struct PrintedDocument {
    enum Passes {
        HeaderAndTotals, HeaderAlone, AllAtOnce,
        // the whole layout once for each row, beside and below one another
        Labels
    };
    enum Stamp { Stretched, NaturalSize };

    int type = 0;
    QString title, file;    // names of the job and of a PDF file; prefix and number follow
    // a procedure: one row a line, the document's own columns on each. Its parameters are those of found().
    QString rows;
    QString annulled;                                     // a statement that gives S when it is
    const char *prefix = "PREF", *number = "NUMERO";      // columns of the rows
    QStringList carryMarks;                               // data items beside which a full page says PASAN
    PrintItems items, lines;
    std::vector<PrintedBlock> blocks;
    int first = 0;                                        // where its lines begin, counted in lines
    bool sideBySide = false;                              // its blocks go down the page with its lines
    const char *item = nullptr;                           // a column that is empty where the document has no lines
    bool wholePages = false;                              // lines and entries begin further pages at the top

    Passes passes = HeaderAndTotals;
    Stamp stamp = Stretched;
    bool plainTexts = false;                              // cut at their length, whatever the layout says about words
    bool onePage = false;                                 // the layout's page numbers don't count
    bool totalsRepeat = true;    // data items of the totals that repeat stand on every line too
    // they are always printed, else only when the company wants them
    bool zeros = false;
    bool emptyIsZero = false;
    bool logoOnce = false;                                // on the first page
    bool countsCopies = false;                            // when the company keeps count
    Term skipped = [](Print &) { return Value(0); };      // rows of labels that the first sheet lacks already
};

const PrintItems &commonItems();                          // every print knows them: company, user, page number
PrintedBlock accounts();                                  // the lines of the voucher posted for the document
