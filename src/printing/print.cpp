#include "print.h"
#include "shell/dm.h"
#include "shell/installation.h"
#include "shell/printqueue.h"
#include "toolkit/messages.h"
#include <QFile>
#include <QFontDatabase>
#include <QPdfWriter>
#include <QPrinter>
#include <QRegularExpression>
#include <QSaveFile>
#include <QTextLayout>

// Positions count from 1. With whole words a piece may end at a blank of its last fifth, and begin at one that stands up to
// a fifth of the length before its start.
QString pieceOf(const QString &text, const DataItem &item)
{
    const qsizetype length = item.length;
    qsizetype start = item.start, count = length;
    if (!length) return {};
    auto blank = [&](qsizetype after, qsizetype upTo) {
        const qsizetype p = text.lastIndexOf(' ', std::min(upTo, text.size()) - 1) + 1;
        return p > after ? p : 0;
    };
    if (item.wholeWords) {
        const qsizetype back = (5 * start - length) / 5;
        if (start > 1 && back >= 1)
            if (const qsizetype p = blank(back, start)) start = p;
        if (text.size() > length)
            if (const qsizetype p = blank((5 * start + 4 * length) / 5, length)) count = p - start;
    }
    QString piece = text.mid(start - 1, count);
    const qsizetype gap = piece.indexOf(' ');
    if (item.justify == 'A' && gap >= 0 && 5 * piece.size() > 4 * length && piece.size() < length)
        piece.insert(gap, QString(length - piece.size(), ' '));
    return piece;
}

// ---- the document

static void addBarcodes()
{
    static const int font = QFontDatabase::addApplicationFont(":/printing/LibreBarcode39.ttf");
    if (font < 0) throw std::runtime_error("the barcode font is missing");
}

QStringList layoutFonts()
{
    addBarcodes();
    return QFontDatabase::families();
}

Print::Print(const PrintedDocument &document, Layout layout)
    : document_(document), known_(commonItems().with(document.items)),
      paged_(!document.onePage && document.passes == PrintedDocument::HeaderAndTotals)
{
    addBarcodes();
    for (const PrintedBlock &b : document.blocks) blocks_.push_back({b});
    arrange(std::move(layout));
}

void Print::arrange(Layout layout)
{
    layout_ = std::move(layout);
    items_ = placed(known_, DataItem::Repeat::Once);
    lines_ = placed(document_.lines, DataItem::Repeat::EveryLine);
    for (Block &b : blocks_)
        b.items = placed(b.about.items, b.about.repeats ? std::optional(DataItem::Repeat::EveryLine) : std::nullopt);
    // A long text moves on to its last line, or to the next page: the rest of its row stands beside its beginning.
    std::stable_partition(lines_.begin(), lines_.end(), [](const Item &i) {
        return i.source->kind != PrintSource::Lines && i.source->kind != PrintSource::LinesBelow;
    });
}

std::vector<Print::Item> Print::placed(const PrintItems &known, std::optional<DataItem::Repeat> repeat) const
{
    std::vector<Item> r;
    for (const DataItem &i : layout_.items) {
        if (!i.printed || (repeat && i.repeat != *repeat)) continue;
        if (repeat != DataItem::Repeat::Once && paged_ && i.page != 1) continue;
        if (repeat == DataItem::Repeat::EveryLine && !document_.totalsRepeat && i.totals) continue;
        if (const auto source = known.find(i.name); source != known.end()) r.push_back({&i, &*source});
    }
    return r;
}

static Rows rowsOf(const Print &p, const QString &procedure)
{
    const QString sql = "select * from " + procedure;
    return fdm.Quorvan.select(sql, p.parameters(Statement(fdm.Quorvan, sql).parameters()));
}

void Print::load(int id, bool foreign)
{
    id_ = id;
    foreign_ = foreign;
    load(id, rowsOf(*this, document_.rows));
    for (Block &b : blocks_) b.rows = rowsOf(*this, b.about.rows);
    annulled_ = !document_.annulled.isEmpty() && fdm.Quorvan.value(document_.annulled, {id}).text() == "S";
}

void Print::load(int id, Rows rows, std::vector<Rows> blocks)
{
    id_ = id;
    rows_ = std::move(rows);
    for (size_t i = 0; i < blocks.size(); ++i) blocks_[i].rows = std::move(blocks[i]);
    show(rows_.empty() ? none_ : rows_.front());
}

const Value &Print::operator[](const char *column) const
{
    if (row_->names && !has(column))
        throw std::runtime_error(document_.title.toStdString() + "has no column " + column);
    return (*row_)[row_->names ? int(row_->names->indexOf(QLatin1String(column))) : -1];
}

bool Print::has(const char *column) const { return row_->names && row_->names->contains(QLatin1String(column)); }

Value Print::find(const QString &sql) const
{
    Statement s(fdm.Quorvan, sql);
    const Values given = parameters(s.parameters());
    if (checking_) return {};
    s.run(given);
    return s.next() ? s.value(0) : Value();
}

// Before anything is drawn: a missing stamp, or a value that needs a column which the rows lack, must not spoil paper.
void Print::check()
{
    if (annulled_) stamp();
    checking_ = true;
    for (const std::vector<Item> *items : {&items_, &lines_})
        for (const Item &i : *items) i.source->value(*this);
    for (const Block &b : blocks_) {
        if (b.rows.empty()) continue;
        row_ = &b.rows.front();
        for (const Item &i : b.items) i.source->value(*this);
    }
    row_ = lineRow_;
    checking_ = false;
}

void Print::eachRow(const std::function<void()> &f)
{
    const Row *at = row_;
    for (const Row &r : rows_) { row_ = &r; f(); }
    row_ = at;
}

Values Print::parameters(const QStringList &names) const
{
    Values r;
    for (const QString &n : names)
        r.push_back(n == "ID" ? Value(id_) : n == "TYPE" ? Value(type()) : n == "FOREIGN" ? Value(foreign_ ? "S" : "N")
                    : n == "BRANCH" ? Value(fdm.sucursal) : given.contains(n) ? given[n] : (*this)[n.toLatin1()]);
    return r;
}

// ---- the pages

Sheets::Sheets(QPagedPaintDevice &device) : device_(device)
{
    const auto *printer = dynamic_cast<QPrinter *>(&device);
    bothSides = printer && printer->duplex() != QPrinter::DuplexNone;
}

void Sheets::turn()
{
    device_.newPage();
    ++pages_;
}

void Sheets::draw(Print &p)
{
    p.check();
    if (painter_.isActive()) {
        if (bothSides && pages_ % 2) turn();
        turn();
    } else {
        if (auto *printer = dynamic_cast<QPrinter *>(&device_)) printer->setFullPage(true);
        if (const QSizeF paper = p.layout_.paper; !paper.isEmpty())
            device_.setPageSize(QPageSize(paper, QPageSize::Inch, {}, QPageSize::ExactMatch));
        else if (!dynamic_cast<QPrinter *>(&device_))     // a file is like the paper of the printer
            device_.setPageSize(usualPrinter().isValid() ? usualPrinter().pageLayout().pageSize() : QPageSize(QPageSize::Letter));
        device_.setPageMargins({});
        if (!painter_.begin(&device_)) throw std::runtime_error("No se pudo imprimir " + p.title().toStdString());
        pages_ = 1;
    }
    p.draw({painter_, device_.pageLayout().fullRect(QPageLayout::Inch).size(), [this] { turn(); }});
    if (p.document_.countsCopies &&
        fdm.enabled("FACTURACION", "DOCUMENTOS", "LLEVAR CONTROL DEL NUMERO DE VECES QUE SE IMPRIME UN DOCUMENTO."))
        copies_.emplace_back(p.type(), p.id());
}

void Sheets::done()
{
    painter_.end();
    checkPrinted(device_);
    for (auto [type, id] : std::exchange(copies_, {})) fdm.Quorvan.execute("execute procedure INCREMENTE_NROCOPIA(?, ?)", {type, id});
}

void Print::draw(QPagedPaintDevice &device)
{
    Sheets sheets(device);
    sheets.draw(*this);
    sheets.done();
}

QString Print::writePdf(const QString &folder, const std::function<void(QPagedPaintDevice &)> &drawing)
{
    static const QRegularExpression forbidden(R"([\\/:*?"<>|[:cntrl:]])");
    QString name = document_.file + prefix() + number();
    name.remove(forbidden);
    const QString path = folder + '/' + name + ".PDF";
    QSaveFile file(path);
    if (file.open(QFile::WriteOnly)) {
        QPdfWriter writer(&file);
        writer.setTitle(title());
        if (drawing) drawing(writer); else draw(writer);
    }
    if (!file.flush() || !file.commit()) throw std::runtime_error(("No se puede escribir " + path).toStdString());
    return path;
}

void Print::draw(const Paper &paper)
{
    auto step = [](double inches, int steps) { return std::round(inches / steps * 10000) / 10000; };
    paper_ = &paper;
    dots_ = paper.painter.device()->logicalDpiX();
    across_ = step(paper.inches.width(), 1500) * dots_;
    down_ = step(paper.inches.height(), 2000) * dots_;
    page_ = 1;
    line_ = 0;
    label_ = {};
    edge_ = 1425 * across_;
    rest_.clear();
    texts_.clear();
    show(rows_.empty() ? none_ : rows_.front());
    if (document_.passes == PrintedDocument::Labels) return printLabels();

    pass(false);
    if (document_.sideBySide) printSideBySide();
    else {
        if (document_.passes != PrintedDocument::HeaderAlone) printLines();
        for (Block &b : blocks_)
            if (!b.items.empty()) printBlock(b);          // what the layout doesn't show turns no page
    }
    if (document_.passes == PrintedDocument::HeaderAndTotals) pass(true);
    for (int page = 2; paged_ && page <= layout_.pages(); ++page) {
        nextPage();
        line_ = 0;
        pass(false, page);
        pass(true, page);
    }
    putRest();
    writePage();
}

void Print::turn(bool numbered)
{
    nextPage();
    if (numbered) ++page_;
    line_ = 0;
    const Row *at = std::exchange(row_, lineRow_);
    pass(false);
    row_ = at;
}

void Print::pass(bool totals, int page)
{
    const bool all = document_.passes == PrintedDocument::AllAtOnce;
    const bool labels = document_.passes == PrintedDocument::Labels;
    const int moved = all ? 0 : layout_.pitch * line_;
    auto belongs = [&](const Place &p) { return (all || p.totals == totals) && (!paged_ || p.page == page); };
    QPainter &painter = paper_->painter;
    if (!totals && annulled_) putStamp();
    painter.setPen(QPen(Qt::black, dots_ / 150));
    for (const Element &e : layout_.elements) {
        const QPointF from = at(e.x, e.y + moved), to = from + span(e.width, e.height);
        if (!belongs(e)) continue;
        if (e.kind == 'L') painter.drawLine(from, to);
        if (e.kind == 'C') painter.drawRect(QRectF(from, to));
        if (e.kind == 'G') painter.drawImage(QRectF(from, to), e.picture);
    }
    for (const Element &e : layout_.elements)
        if (e.kind == 'T' && belongs(e)) {
            use(e);
            write(e.text, at(e.x, e.y + moved), Grows::Right);
        }
    for (const Item &i : items_)
        if (belongs(*i.at) && !(i.source->kind == PrintSource::Picture && (labels || (document_.logoOnce && page_ > 1))))
            put(i, i.at->y + (i.at->moves ? moved : 0) + (i.source->sinks ? moved : 0));
}

// Where a layout doesn't say it, as many as stand above what follows them.
int Print::room() const
{
    if (layout_.lines > 0) return layout_.lines;
    int first = 0, end = 1950, moved = 0;                 // moved: how far down goes what follows the last line
    for (const Item &i : lines_) first = std::max(first, i.at->y);
    for (const Item &i : items_)
        if (i.at->y > first && i.at->totals) {
            if (i.at->moves) moved = std::max(moved, i.at->y - first);
            else end = std::min(end, i.at->y);
        }
    return std::max(1, (end - moved - first) / std::max(1, layout_.pitch));
}

void Print::printLines()
{
    const int room = std::max(document_.first + 1, this->room());
    line_ = document_.first;
    for (size_t n = 0; n < rows_.size();) {
        show(rows_[n]);
        if (line_ < room) {
            for (const Item &i : lines_) put(i, i.at->y + layout_.pitch * std::max(0, line_));
            ++line_;
            ++n;
        } else if (layout_.turns) {
            for (const QString &name : document_.carryMarks) carryMark(name);
            turn(true);
        } else break;
    }
}

void Print::printSideBySide()
{
    std::vector<std::pair<const std::vector<Item> *, const Rows *>> lists{{&lines_, &rows_}};
    for (const Block &b : blocks_) lists.emplace_back(&b.items, &b.rows);
    std::erase_if(lists, [](auto &l) { return l.first->empty(); });      // what the layout doesn't show turns no page
    if (document_.item && (rows_.empty() || rows_.front()[document_.item].isEmpty()))
        std::erase_if(lists, [this](auto &l) { return l.second == &rows_; });
    size_t longest = 0;
    for (auto &[items, rows] : lists) longest = std::max(longest, rows->size());

    const int room = std::max(document_.first + 1, this->room());
    line_ = document_.first;
    for (size_t n = 0; n < longest;) {
        if (line_ < room) {
            for (auto &[items, rows] : lists) {
                if (n >= rows->size()) continue;
                row_ = &(*rows)[n];
                for (const Item &i : *items) put(i, i.at->y + layout_.pitch * line_);
            }
            row_ = lineRow_;
            ++line_;
            ++n;
        } else if (layout_.turns) turn(true);
        else break;
    }
}

void Print::printBlock(Block &b)
{
    const int room = std::max(b.about.first + 1, this->room());
    int line = b.about.first;
    for (size_t n = 0; n < b.rows.size();) {
        if (line < room) {
            row_ = &b.rows[n++];
            for (const Item &i : b.items) put(i, i.at->y + layout_.pitch * line);
            ++line;
        } else if (layout_.turns) {
            turn(b.about.numbersPages);
            line = document_.wholePages ? 0 : b.about.first;
        } else break;
    }
    if (b.about.moves) line_ = line;
    row_ = lineRow_;
}

// A layout of labels keeps their number in a row where others keep the lines of a page, the step to the right in the pitch,
// and the step down in the size. A label that doesn't fit any more begins the next page. The logo stands there once.
// Half of what is white on a label's left is so on its right, too.
void Print::printLabels()
{
    int lowest = layout_.lowest(), column = 0, white = layout_.pitch;
    double down = document_.skipped(*this).text().toDouble() * layout_.size;
    for (const Item &i : items_)
        if (i.source->kind == PrintSource::Picture) put(i, i.at->y);
    for (const Element &e : layout_.elements) {
        lowest = std::max(lowest, e.y);
        white = std::min(white, e.x);
    }
    for (const Item &i : items_) white = std::min(white, i.at->x);
    for (const Row &r : rows_) {
        if (column == std::max(1, layout_.lines)) {
            column = 0;
            down += layout_.size;
        }
        if (down > 0 && (down + lowest) * down_ > paper_->inches.height() * dots_) {
            nextPage();
            down = 0;
        }
        show(r);
        label_ = span(layout_.pitch * column++, down);
        edge_ = label_.x() + (layout_.pitch - white / 2) * across_;
        pass(false);
    }
    writePage();
}

// ---- what stands on them

void Print::put(const Item &i, double y)
{
    use(*i.at);
    if (i.source->kind == PrintSource::LinesBelow) putText(*i.at, i.source->heading(*this).text(), i.at->x, y);
    Value v = i.source->value(*this);
    if (document_.emptyIsZero && v.isEmpty() && (i.source->kind == PrintSource::Number || i.source->kind == PrintSource::Money)) v = 0;
    if (i.source->kind == PrintSource::Picture) return putPicture(*i.at, v.bytes(), y);
    const bool wraps = i.source->kind >= PrintSource::Paragraph && i.source->kind <= PrintSource::LinesBelow;
    if (v.isEmpty() || (wraps && !i.at->length)) return;  // a column without width takes nothing
    switch (i.source->kind) {
    case PrintSource::Number:
    case PrintSource::Money: return putNumber(*i.at, v.amount(), i.source->kind == PrintSource::Money, y);
    case PrintSource::Reference: return putBefore(v.text(), i.at->x, y);
    case PrintSource::Paragraph: return putParagraph(*i.at, v.text(), y);
    case PrintSource::LinesBelow: ++line_; [[fallthrough]];
    case PrintSource::Lines: return putLines(*i.at, v.text());
    default: return putText(*i.at, v.text(), i.at->x, y);
    }
}

void Print::putText(const DataItem &i, const QString &value, double x, double y)
{
    const QString line = QString(value).replace("\r\n", " ").replace('\n', ' '),
                  piece = document_.plainTexts ? line.mid(i.start - 1, i.length) : pieceOf(line, i);
    write(piece, at(x, y), i.justify == 'D' && !document_.plainTexts ? Grows::Left : Grows::Right);
}

void Print::putNumber(const DataItem &i, Amount value, bool money, double y)
{
    if (value == 0 && !document_.zeros &&
        !fdm.enabled("FACTURACION", "DOCUMENTOS", "IMPRIMIR CANTIDADES Y PRECIOS EN CERO"))
        return;
    QString s = value.text(i.decimals >= 0 ? i.decimals : value == value.truncated() ? 0 : -i.decimals, true);
    if (money) s.insert(s.startsWith('-'), '$');
    putBefore(s, i.x, y);
}

void Print::putBefore(const QString &text, double x, double y) { write(text, at(x, y), Grows::Left); }

void Print::write(const QString &text, QPointF at, Grows grows)
{
    if (const double width = font_->metrics.horizontalAdvance(text); width > 0) texts_.push_back({text, at, font_, grows, width, width, edge_});
}

// Up to what stands beside it. A name before an amount can become narrower itself.
double Print::roomFor(const Text &t) const
{
    const double x = t.at.x(), gap = t.font->metrics.averageCharWidth();
    double room = t.grows == Grows::Right && x + t.own > t.edge && x < t.edge - t.own / 2 ? t.edge - x : t.own;
    for (const Text &o : texts_) {
        if (!o.beside(t)) continue;
        if (t.grows == Grows::Right && o.begin() > x) room = std::min(room, o.begin() - x - gap);
        if (t.grows == Grows::Left && o.at.x() < x) {
            const double taken = o.grows == Grows::Left ? 0 : o.grows == Grows::Right ? 0.6 * o.width : o.width;
            room = std::min(room, x - o.at.x() - taken - gap);
        }
    }
    return room;
}

// What would cover the text beside it is written narrower, amounts only where names can't be.
void Print::writePage()
{
    for (const Grows side : {Grows::Left, Grows::Right})
        for (Text &t : texts_)
            if (t.grows == side) t.width = std::clamp(roomFor(t), t.own / 2, t.own);
    for (const Text &t : texts_) {
        paper_->painter.setFont(t.font->font);
        drawNarrower(paper_->painter, {t.begin(), t.at.y()}, t.text, t.width / t.own);
    }
    texts_.clear();
}

void drawNarrower(QPainter &painter, QPointF at, const QString &text, double narrower)
{
    if (narrower == 1) return painter.drawText(at, text);
    painter.save();
    painter.translate(at);
    painter.scale(narrower, std::sqrt(narrower));
    painter.drawText(QPointF(), text);
    painter.restore();
}

void Print::nextPage()
{
    writePage();
    paper_->turn();
}

void Print::putPicture(const DataItem &i, const QByteArray &file, double y)
{
    if (picture_.isNull()) picture_ = QImage::fromData(file);
    if (!picture_.isNull()) paper_->painter.drawImage(QRectF(at(i.x, y), at(i.x + i.length, y + i.length)), picture_);
}

QStringList wrapped(const QString &value, const QFont &font, double width, QPaintDevice *device)
{
    QTextLayout text(
        QString(value).replace("\r\n", "\n").replace('\r', '\n').replace('\n', QChar::LineSeparator), font, device);
    QTextOption wrap;
    wrap.setWrapMode(QTextOption::WrapAtWordBoundaryOrAnywhere);
    text.setTextOption(wrap);
    QStringList r;
    text.beginLayout();
    for (QTextLine l = text.createLine(); l.isValid(); l = text.createLine()) {
        l.setLineWidth(std::max(1., width));
        r << text.text().mid(l.textStart(), l.textLength()).trimmed();
    }
    text.endLayout();
    return r;
}

QStringList Print::wrapped(const DataItem &i, const QString &value) const
{
    return ::wrapped(value.trimmed(), font_->font, 10 * i.length * across_, paper_->painter.device());
}

// How far down a text may go: to the end of the paper, or to what stands below, such as a line to sign on.
double Print::endOf(const DataItem &i, double y)
{
    double end = paper_->inches.height() * dots_ - dots_ / 2;
    const auto below = [&](const Place &p, int width = 0) {
        return p.y > i.y && p.x < i.x + 10 * i.length && p.x + width >= i.x && (!paged_ || p.page == i.page);
    };
    const auto keep = [&](const Place &p, double height) {
        end = std::min(end, at(0, p.y + y - i.y).y() - height - font_->metrics.descent());
    };
    for (const Element &e : layout_.elements)
        if (below(e, std::max(0, e.width))) keep(e, e.kind == 'T' ? font_->metrics.ascent() : 0);
    for (const Item &other : items_)
        if (below(*other.at) && !other.source->value(*this).isEmpty()) keep(*other.at, font_->metrics.ascent());
    return end;
}

void Print::putParagraph(const DataItem &i, const QString &value, double y)
{
    const double end = endOf(i, y);
    QPointF from = at(i.x, y);
    const QStringList lines = wrapped(i, value);
    for (qsizetype n = 0; n < lines.size(); ++n) {
        if (n > 0 && from.y() > end) return rest_.push_back({&i, lines.mid(n)});
        write(lines[n], from, Grows::Never);
        from.ry() += font_->metrics.lineSpacing();
    }
}

// What didn't fit below goes on at the top of new pages, once all else has its place.
void Print::putRest()
{
    const double margin = dots_ / 2, bottom = paper_->inches.height() * dots_ - margin;
    double y = bottom + 1;
    for (const Rest &r : rest_) {
        use(*r.at);
        for (const QString &line : r.lines) {
            if (y > bottom) {
                nextPage();
                y = margin + font_->metrics.ascent();
            }
            write(line, QPointF(at(r.at->x, 0).x(), y), Grows::Never);
            y += font_->metrics.lineSpacing();
        }
    }
}

void Print::putLines(const DataItem &i, const QString &value)
{
    const int room = this->room();
    for (QStringList text = wrapped(i, value);;) {
        const int fit = room - line_;
        for (int n = 0; n < std::min<int>(fit, text.size()); ++n)
            write(text[n], at(i.x, i.y + layout_.pitch * (line_ + n)), Grows::Never);
        if (text.size() < fit) { line_ += int(text.size()) - 1; return; }
        text = text.mid(fit);
        carryMark("TOTAL FACTURA");
        turn(true);
        use(i);
    }
}

void Print::carryMark(const QString &name)
{
    const DataItem *beside = layout_.item(name);
    if (beside && (!paged_ || beside->page == 1)) putText(*beside, "PASAN", beside->x - 100, beside->y);
}

const QImage &Print::stamp()
{
    const QString file = installationFolder() + "/anulado.bmp";
    if (stamp_.isNull() && !stamp_.load(file)) throw std::runtime_error(("No se puede leer " + file).toStdString());
    return stamp_;
}

void Print::putStamp()
{
    const QImage &picture = stamp();
    const QPointF corner(dots_, dots_), natural(picture.width() / (picture.dotsPerMeterX() * .0254),
                                            picture.height() / (picture.dotsPerMeterY() * .0254));
    QRectF place = QRectF(corner,
        document_.stamp == PrintedDocument::NaturalSize ? corner + natural * dots_ : at(1500, layout_.lowest())).normalized();
    // a cheque's last item is so high up that nobody could read it
    if (place.height() < place.width() / 4) place = QRectF(at(0, 0), at(1500, 2000));
    paper_->painter.drawImage(place, picture);
}

void Print::use(const Place &p)
{
    const int size = p.size > 0 ? p.size : font_ ? font_->font.pointSize() : 10;
    auto &f = fonts_[{p.font, size, int(dots_)}];
    if (!f)
        f = std::make_unique<Font>(
            Font{QFont(p.font, size), QFontMetricsF(QFont(p.font, size), paper_->painter.device())});
    font_ = f.get();
    paper_->painter.setFont(font_->font);
}
