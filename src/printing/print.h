// Draws documents on paper: the same routine for a printer, a preview and a PDF file.
//   Print print(invoicePrint(), *Layout::read(fdm.Quorvan, 31, prefix));
//   print.load(id);
//   print.draw(printer);
// Several come out in one job, each loaded in its turn:
//   Sheets sheets(printer);
//   for (int id : invoices) { print.load(id); sheets.draw(print); }
//   sheets.done();
// Where the document says which layout it wants, load() comes first and arrange() after it.
#pragma once
#include "document.h"
#include "layout.h"
#include <QFontMetricsF>
#include <QPainter>

class QPagedPaintDevice;

struct Paper {                                            // a page to draw on, and how to get the next one
    QPainter &painter;
    QSizeF inches;
    std::function<void()> turn;
};

class Print {
public:
    Print(const PrintedDocument &document, Layout layout = {});
    Print(const Print &) = delete;
    void arrange(Layout layout);
    void load(int id, bool foreign = false);              // foreign: amounts in the document's own currency
    void load(int id, Rows rows, std::vector<Rows> blocks = {});  // rows that were read already
    QMap<QString, Value> given;                           // what the user chose, for given() and the parameters of rows
    void draw(QPagedPaintDevice &device);                 // a printer or a file
    void draw(const Paper &paper);
    // under the document's name, which it returns with its path; more of them in one file, when somebody else draws
    QString writePdf(const QString &folder, const std::function<void(QPagedPaintDevice &)> &drawing = {});
    QString title() const { return document_.title + prefix() + number(); }        // of the print job
    QString prefix() const { return *document_.prefix ? (*this)[document_.prefix].text() : QString(); }
    QString number() const { return (*this)[document_.number].text(); }
    const QString &printer() const { return layout_.printer; }                     // a logical name
    const Layout &layout() const { return layout_; }

    const Value &operator[](const char *column) const;    // of the row at hand, which must have it
    bool has(const char *column) const;
    Value find(const QString &sql) const;                 // see found()
    void eachRow(const std::function<void()> &f);
    const Rows &block(int n) const { return blocks_[n].rows; }
    Values parameters(const QStringList &names) const;
    int id() const { return id_; }
    int type() const { return document_.type; }
    int page() const { return page_; }
    int line() const { return line_; }                    // of the page
    bool empty() const { return rows_.empty(); }
    bool foreign() const { return foreign_; }

private:
    friend class Sheets;
    struct Item { const DataItem *at; const PrintSource *source; };
    struct Block { const PrintedBlock &about; std::vector<Item> items = {}; Rows rows = {}; };
    struct Font { QFont font; QFontMetricsF metrics; };

    std::vector<Item> placed(const PrintItems &known, std::optional<DataItem::Repeat> repeat) const;
    void check();
    void pass(bool totals, int page = 1);
    void printLines();
    void printSideBySide();
    void printBlock(Block &b);
    void printLabels();
    void turn(bool numbered);
    void put(const Item &i, double y);
    void putText(const DataItem &i, const QString &value, double x, double y);
    void putNumber(const DataItem &i, Amount value, bool money, double y);
    void putBefore(const QString &text, double x, double y);              // it ends there
    enum class Grows { Never, Right, Left };              // a text that is longer
    void write(const QString &text, QPointF at, Grows grows);
    void writePage();
    void nextPage();
    int room() const;                                     // lines on a page
    void putRest();
    double endOf(const DataItem &i, double y);
    void putParagraph(const DataItem &i, const QString &value, double y);
    void putLines(const DataItem &i, const QString &value);
    void putPicture(const DataItem &i, const QByteArray &file, double y);
    const QImage &stamp();
    void putStamp();
    void carryMark(const QString &name);
    QStringList wrapped(const DataItem &i, const QString &value) const;
    void use(const Place &p);
    void show(const Row &r) { row_ = lineRow_ = &r; }
    QPointF span(double x, double y) const { return {x * across_, y * down_}; }
    QPointF at(double x, double y) const { return label_ + span(x, y); }

    const PrintedDocument &document_;
    Layout layout_;
    PrintItems known_;
    bool paged_;
    std::vector<Item> items_, lines_;
    std::vector<Block> blocks_;

    int id_ = 0;
    bool foreign_ = false, annulled_ = false, checking_ = false;
    Rows rows_;
    // the row at hand, and the document's line where the page stands
    const Row none_, *row_ = &none_, *lineRow_ = &none_;

    const Paper *paper_ = nullptr;
    double dots_ = 0, across_ = 0, down_ = 0;             // of the device: in an inch, in one step of the grid
    std::map<std::tuple<QString, int, int>, std::unique_ptr<Font>> fonts_;
    const Font *font_ = nullptr;
    QPointF label_;                                       // where the label at hand begins
    double edge_ = 0;                                     // and where what it says must end
    QImage picture_, stamp_;                              // the company's logo, and that of annulled documents
    int page_ = 1, line_ = 0;
    struct Rest { const DataItem *at; QStringList lines; };
    std::vector<Rest> rest_;                              // of long notes
    struct Text {
        QString text;
        QPointF at;
        const Font *font;
        Grows grows;
        double own, width;                                // its own width, and the one that it gets
        double edge;                                      // of the paper, or of the label
        double begin() const { return grows == Grows::Left ? at.x() - width : at.x(); }
        bool beside(const Text &t) const
        {
            return std::abs(at.y() - t.at.y()) < 0.7 * std::min(font->metrics.ascent(), t.font->metrics.ascent());
        }
    };
    double roomFor(const Text &t) const;
    std::vector<Text> texts_;                             // of the page at hand
};

class Sheets {                                            // of one job; its paper is that of the first document
public:
    explicit Sheets(QPagedPaintDevice &device);
    void draw(Print &p);                                  // begins a new sheet
    void done();                                          // all of them are out: throws when the printer refused them
    bool bothSides;                                       // of each sheet are printed
private:
    void turn();
    QPagedPaintDevice &device_;
    QPainter painter_;
    int pages_ = 0;
    std::vector<std::pair<int, int>> copies_;             // to be counted: type and key
};

QStringList wrapped(const QString &text, const QFont &font, double width, QPaintDevice *device);          // its lines
void drawNarrower(QPainter &painter, QPointF at, const QString &text, double narrower);         // 1 is its own width
QStringList layoutFonts();                                        // barcodes among them
QString pieceOf(const QString &text, const DataItem &item);       // what a layout asks of a text
