#include "report.h"
#include "print.h"
#include "shell/dm.h"
#include "shell/impresion.h"
#include "shell/installation.h"
#include "toolkit/expression.h"
#include <QPrinter>
#include <span>

Report::Report(const QString &file, const QString &name, DataSet &rows)
    : Report(readReport(installedFile(file), name), rows)
{
}

Report::Report(ReportLayout layout, DataSet &rows) : layout_(std::move(layout)), rows_(rows)
{
    const QString company = fdm.configuracion("GENERAL", "GENERAL", "NOMBRE COMPAÑIA");
    given_ = {{"Compania", company}, {"NomCia", company}, {"Usuario", fdm.nombre_usuario}, {"Version", fdm.version}};
}

Report &Report::give(const QString &name, const QString &value)
{
    given_[name] = value;
    return *this;
}

Report &Report::keepGroups(const QStringList &names)
{
    std::erase_if(layout_.groups, [&](auto &g) { return !names.contains(g.name, Qt::CaseInsensitive); });
    return *this;
}

Report &Report::dropGroups(const QStringList &names)
{
    std::erase_if(layout_.groups, [&](auto &g) { return names.contains(g.name, Qt::CaseInsensitive); });
    return *this;
}

Report &Report::hide(const QString &field)
{
    std::erase_if(layout_.columns, [&](auto &c) { return c.figure.of == field; });
    return *this;
}

Report &Report::dropCharts()
{
    for (auto &g : layout_.groups) g.charts.clear();
    return *this;
}

Report &Report::brief()
{
    layout_.brief = true;
    return *this;
}

bool Report::print(const QString &job, const QString &caption)
{
    return printAsking({job, [this](QPagedPaintDevice &to) { draw(to); }, {9999, 9999}}, caption);      // it may be wide
}

// ---- what the names in the file stand for

using Sums = std::vector<Amount>;                         // of one group, or of the whole
using Told = std::function<QString(const Sums &)>;

static bool isNumber(const Field &f)
{
    return f.kind == Kind::Amount || f.kind == Kind::Integer || f.kind == Kind::Real;
}

class Meaning {
public:
    Meaning(const ReportLayout &layout, const QHash<QString, QString> &given, DataSet &rows)
        : layout_(layout), given_(given), rows_(rows)
    {
    }
    Field &field(const QString &name, int line);
    Told text(const ReportText &t, bool ofGroup = false);
    Told figure(const ReportFigure &f, int line, bool ofSums, int decimals = -1);
    Told count(const QString &condition, int line);
    bool isNumber(const ReportFigure &f, int line) { return !f.by.isEmpty() || ::isNumber(field(f.of, line)); }
    std::vector<std::function<Amount()>> summed;          // what each row adds to the sums

private:
    size_t sum(const Field &f)
    {
        summed.push_back([&f] { return f.amount(); });
        return summed.size() - 1;
    }
    const ReportLayout &layout_;
    const QHash<QString, QString> &given_;
    DataSet &rows_;
};

Field &Meaning::field(const QString &name, int line)
{
    try {
        return rows_.field(name);
    } catch (const DataError &) {
        throw ReportFault(layout_.file, line, "las filas no tienen " + name);
    }
}

Told Meaning::figure(const ReportFigure &f, int line, bool ofSums, int decimals)
{
    const Field &of = field(f.of, line), *by = f.by.isEmpty() ? nullptr : &field(f.by, line);
    for (const Field *n : {&of, by})
        if (n && (by || ofSums || decimals >= 0) && !::isNumber(*n))
            throw ReportFault(layout_.file, line, n->name + " no es un número");
    if (!by) {
        const auto shown = [&of, decimals](const Value &v) {
            return decimals >= 0 && !v.isNull() ? v.amount().text(decimals, true) : of.shown(v);
        };
        if (!ofSums) return [&of, shown](const Sums &) { return shown(of.value()); };
        return [shown, at = sum(of)](const Sums &s) { return shown(s[at]); };
    }
    const auto divided = [percent = f.percent, decimals](Amount a, Amount b) {
        if (b == 0) return QString();
        const Exact part = percent ? a * 100 / b : a / b;
        const int places = decimals >= 0 ? decimals : percent ? 1 : 2;
        return part.rounded(places).text(places, true) + (percent ? " %" : "");
    };
    if (!ofSums) return [&of, by, divided](const Sums &) { return divided(of.amount(), by->amount()); };
    return [divided, a = sum(of), b = sum(*by)](const Sums &s) { return divided(s[a], s[b]); };
}

Told Meaning::count(const QString &condition, int line)
{
    std::function<bool()> counts = [] { return true; };
    if (!condition.isEmpty())
        try {
            counts = parseCondition(condition, [&](const QString &name) {
                const Field &f = field(name, line);
                return [&f] { return f.value(); };
            });
        } catch (const std::invalid_argument &) {
            throw ReportFault(layout_.file, line, "no se entiende la condición " + condition);
        }
    summed.push_back([counts] { return counts() ? 1 : 0; });
    return [at = summed.size() - 1](const Sums &s) { return s[at].text(0, true); };
}

Told Meaning::text(const ReportText &t, bool ofGroup)
{
    if (!t.line) return {};                               // the file doesn't say this
    std::vector<Told> parts;
    std::vector<size_t> names, counts;                    // of the group; of rows
    for (const ReportText::Piece &p : t.pieces) {
        if (p.kind == p.Plain) parts.push_back([text = p.text](const Sums &) { return text; });
        else if (p.kind == p.Count) {
            counts.push_back(parts.size());
            parts.push_back(count(p.text, t.line));
        }
        else if (const auto g = given_.find(p.figure.of); p.kind == p.Value && g != given_.end())
            parts.push_back([text = *g](const Sums &) { return text; });
        else {
            if (ofGroup && p.kind == p.Value) names.push_back(parts.size());
            parts.push_back(figure(p.figure, t.line, p.kind == p.Sum));
        }
    }
    return [parts, names, counts](const Sums &s) {
        QStringList all;
        for (const Told &p : parts) all << p(s);
        if (!counts.empty() && std::ranges::all_of(counts, [&](size_t n) { return all[n] == "0"; })) return QString();
        if (names.empty()) return all.join(QString());
        const bool unnamed = std::ranges::all_of(names, [&](size_t n) { return all[n].trimmed().isEmpty(); });
        if (unnamed) all[names.back()] = "sin clasificar";
        QString title = all.join(QString()).trimmed();
        if (unnamed) title[0] = title[0].toUpper();
        return title;
    };
}

// ---- pages

struct Face {                                             // a letter, as this device writes it
    Face(double points, QFont::Weight weight, int grey, QPaintDevice *device)
        : font(made(points, weight)), metrics(font, device), height(metrics.height() * 1.1), color(grey, grey, grey)
    {
    }
    static QFont made(double points, QFont::Weight weight)
    {
        QFont f(QStringList{"Roboto", "Arial"});
        f.setStyleHint(QFont::SansSerif);
        f.setPointSizeF(points);
        f.setWeight(weight);
        return f;
    }
    const QFont font;
    const QFontMetricsF metrics;
    const double height;
    const QColor color;
};

struct Cell { double x, width; QStringList lines; bool right = false; };

static qsizetype linesOf(const std::vector<Cell> &cells)
{
    qsizetype lines = 0;
    for (const Cell &c : cells) lines = std::max(lines, c.lines.size());
    return lines;
}

class Pages {
public:
    Pages(const ReportLayout &layout, Meaning &meaning, const QHash<QString, QString> &given, DataSet &rows,
        QPagedPaintDevice &device);
    int draw(QPainter *painter, int pages);               // how many there are; without a painter it only counts them

private:
    struct Column { double x, width; Told title; bool number; Told value, total; };
    struct Line { Told left, right; };
    struct Picture { const Field *of; double height; };
    struct Notes { std::vector<Line> lines; std::vector<Picture> pictures; };
    struct Chart { Told title; const Field *by, *of; std::vector<std::pair<QString, Amount>> bars = {}; };
    struct Group {
        std::vector<const Field *> by;
        Told head, total;
        bool apart;
        Notes notes;
        std::vector<Chart> charts = {};
        QStringList at = {};
    };
    static std::vector<Line> meant(Meaning &meaning, const std::vector<ReportLine> &lines);
    Notes meant(Meaning &meaning, const ReportNotes &notes) const;

    size_t changed(bool first);
    void closeFrom(size_t group);
    double heightOfSums(size_t group, bool all) const;    // that of this group and those in it, and of the whole
    double heightOf(const Notes &n) const;                // of those that say something
    void openFrom(size_t group, double row);
    void head(size_t group, const QString &more = {});
    void row(size_t opened);                              // the groups that begin with it
    void draw(Chart &c);
    bool under(const Notes &n);                           // false: there is nothing to say
    double beside(const Line &l) const { return l.right ? width_ / 7 : 0; }           // a note: what it is called
    bool isLine(size_t group) const { return brief_ && group + 1 == groups_.size(); }     // its sums take the rows' place
    void total(const Told &title, const Sums &sums, size_t group = 0);
    void turn();
    void turnUnless(double height);                       // is left
    void write(const std::vector<Line> &lines, const Sums &sums);
    void write(const Face &f, const QString &left, const QString &right = {}, double indent = 0);
    void write(const Face &f, const std::vector<Cell> &cells);
    void write(const Face &f, const Cell &c, const QString &text);
    void rule(double points, int grey, double x = 0, double width = 0);
    QStringList wrapped(const Face &f, const QString &text, double width) const;

    const QHash<QString, QString> &given_;
    DataSet &rows_;
    QPagedPaintDevice &device_;
    const double point_, gap_, width_, bottom_;
    const Face small_, plain_, bold_, large_;
    const QDateTime now_ = QDateTime::currentDateTime();
    const Told title_, total_;
    const bool brief_;
    std::vector<Column> columns_;
    std::vector<Group> groups_;
    const std::vector<Line> heading_, end_;
    const Notes notes_;
    const std::vector<std::function<Amount()>> &summed_;

    QPainter *painter_ = nullptr;
    int page_ = 0, pages_ = 0;
    double y_ = 0, top_ = 0;                              // of the next line, and of the first one under the titles
    double below_ = 0;                                    // what the notes and the sums under the row at hand take: they stay with it
    size_t open_ = 0;                                     // groups whose heads are above
    std::vector<Sums> sums_;                              // of each group, and of the whole
};

Pages::Pages(const ReportLayout &layout, Meaning &meaning, const QHash<QString, QString> &given, DataSet &rows,
    QPagedPaintDevice &device)
    : given_(given), rows_(rows), device_(device), point_(device.logicalDpiY() / 72.0), gap_(6 * point_),
      width_(device.width()), bottom_(device.height() - 18 * point_),
      small_(layout.letter - 0.5, QFont::Normal, 90, &device), plain_(layout.letter, QFont::Normal, 0, &device),
      bold_(layout.letter, QFont::DemiBold, 0, &device), large_(layout.letter + 6, QFont::DemiBold, 0, &device),
      title_(meaning.text(layout.title)), total_(meaning.text(layout.total)), brief_(layout.brief),
      heading_(meant(meaning, layout.heading)), end_(meant(meaning, layout.end)), notes_(meant(meaning, layout.notes)),
      summed_(meaning.summed)
{
    double x = 0, parts = 0;
    for (const auto &c : layout.columns) parts += c.width;
    for (const auto &c : layout.columns) {
        const double width = (width_ + gap_) * c.width / parts;
        if (width < 2 * gap_) throw ReportFault(layout.file, c.line, "la columna es muy angosta");
        columns_.push_back({x, width - gap_, meaning.text(c.title), meaning.isNumber(c.figure, c.line),
            meaning.figure(c.figure, c.line, false, c.decimals),
            c.total == c.Sum     ? meaning.figure(c.figure, c.line, true, c.decimals)
            : c.total == c.Count ? meaning.count({}, c.line)
                                 : Told()});
        x += width;
    }
    for (const auto &g : layout.groups) {
        Group &to = groups_.emplace_back(
            Group{{}, meaning.text(g.head, true), meaning.text(g.total, true), g.apart, meant(meaning, g.notes)});
        for (const QString &name : g.by) to.by.push_back(&meaning.field(name, g.line));
        for (const ReportChart &c : g.charts)
            to.charts.push_back({meaning.text(c.title), &meaning.field(c.by, c.line), &meaning.field(c.of, c.line)});
    }
}

std::vector<Pages::Line> Pages::meant(Meaning &meaning, const std::vector<ReportLine> &lines)
{
    std::vector<Line> all;
    for (const ReportLine &l : lines) all.push_back({meaning.text(l.left), meaning.text(l.right)});
    return all;
}

Pages::Notes Pages::meant(Meaning &meaning, const ReportNotes &notes) const
{
    Notes n{meant(meaning, notes.lines), {}};
    for (const ReportPicture &p : notes.pictures)
        n.pictures.push_back({&meaning.field(p.of, p.line), p.height * 72 / 25.4 * point_});
    return n;
}

int Pages::draw(QPainter *painter, int pages)
{
    painter_ = painter;
    pages_ = pages;
    page_ = 0;
    open_ = 0;
    sums_.assign(groups_.size() + 1, Sums(summed_.size()));
    const int count = rows_.fetchAll();
    if (!count) turn();
    if (count) rows_.atRow(0, [&] { changed(true); });
    for (int i = 0, from = 0; i < count; ++i) {
        int next = 0;                                     // where the following row begins anew
        if (i + 1 < count) rows_.atRow(i + 1, [&] { next = int(changed(false)); });
        rows_.atRow(i, [&] {
            if (!i) turn();
            below_ = heightOfSums(size_t(next), i + 1 == count) + heightOf(notes_);
            row(size_t(from));
            closeFrom(size_t(next));                      // with what its last row says
        });
        from = next;
    }
    rows_.atRow(count - 1, [&] {
        if (total_) total(total_, sums_.back());
        y_ += gap_;
        write(end_, sums_.back());
    });
    return page_;
}

// The first group that begins anew with this row; those in it do, too.
size_t Pages::changed(bool first)
{
    size_t from = groups_.size();
    for (size_t g = 0; g < groups_.size(); ++g) {
        QStringList now;
        for (const Field *f : groups_[g].by) now << f->text();
        if (first || now != groups_[g].at) from = std::min(from, g);
        groups_[g].at = now;
    }
    return from;
}

double Pages::heightOfSums(size_t group, bool all) const
{
    if (brief_) return 0;
    const auto closed = std::span(groups_).subspan(group);
    const auto sums = std::ranges::count_if(closed, [](const Group &g) { return bool(g.total); }) + (all && total_);
    return sums ? double(sums) * (bold_.height + point_ + gap_ / 3) + gap_ : 0;
}

// Up to half a page: what is longer goes on overleaf.
double Pages::heightOf(const Notes &n) const
{
    if (brief_) return 0;
    const double most = (bottom_ - top_) / 2;
    double all = 0;
    for (const Line &l : n.lines) {
        const QString text = (l.right ? l.right : l.left)({});
        if (text.isEmpty()) continue;
        const double height = double(wrapped(plain_, text, width_ - 2 * gap_ - beside(l)).size()) * plain_.height;
        if (all + height >= most) return all + plain_.height;
        all += height;
    }
    for (const Picture &p : n.pictures) {
        const double height = p.of->isNull() ? 0 : std::min(p.height, bottom_ - top_ - 2 * gap_) + gap_;
        if (all && all + height >= most) return all;
        all += height;
    }
    return all;
}

void Pages::closeFrom(size_t group)
{
    for (size_t g = groups_.size(); g-- > group;) {
        if (groups_[g].total) total(groups_[g].total, sums_[g], g);
        for (Chart &c : groups_[g].charts) draw(c);
        std::ranges::fill(sums_[g], Amount());
        open_ = g;
    }
}

void Pages::draw(Chart &c)
{
    const std::vector<std::pair<QString, Amount>> bars = std::exchange(c.bars, {});
    Amount most = 0;
    for (const auto &[name, sum] : bars) most = std::max(most, sum);
    if (most == 0) return;
    const double left = width_ / 4, room = width_ / 2;
    if (y_ + 4 * plain_.height + gap_ > bottom_) turn();
    y_ += gap_;
    write(bold_, c.title({}), {}, gap_ / 2);
    for (const auto &[name, sum] : bars) {
        if (y_ + 1.4 * plain_.height > bottom_) turn();
        const double bar = std::max(0.0, room * Value(sum).real() / Value(most).real()), x = left + bar + gap_ / 2;
        if (painter_) painter_->fillRect(QRectF(left, y_ + plain_.height * 0.1, bar, plain_.height), QColor(120, 150, 190));
        write(plain_, {{gap_ / 2, left - gap_, {plain_.metrics.elidedText(name, Qt::ElideRight, left - gap_)}, true},
                          {x, width_ - x, {c.of->shown(sum)}}});
        y_ += 0.4 * plain_.height;
    }
    y_ += gap_;
}

// A head stands above a row, never alone at the end of a page.
void Pages::openFrom(size_t group, double row)
{
    if (group == groups_.size()) return;
    const auto opened = std::span(groups_).subspan(group);
    const bool apart = std::ranges::any_of(opened, &Group::apart);
    double room = double(opened.size()) * (bold_.height + gap_) + std::max(2 * plain_.height, row);
    for (const Group &g : opened) room += heightOf(g.notes);
    if (y_ > top_ && (apart || y_ + room > bottom_)) turn();
    for (; open_ < groups_.size(); ++open_) head(open_);
}

void Pages::head(size_t group, const QString &more)
{
    if (isLine(group)) return;
    y_ += gap_ / 2;
    if (painter_ && !group) painter_->fillRect(QRectF(0, y_, width_, bold_.height), QColor(238, 238, 238));
    write(bold_, groups_[group].head({}) + more, {}, gap_ * (0.5 + double(group)));
    if (more.isEmpty()) under(groups_[group].notes);
    y_ += gap_ / 4;
}

void Pages::row(size_t opened)
{
    std::vector<Cell> cells;
    for (const Column &c : columns_) {
        if (brief_) break;
        const QString text = c.value({});
        cells.push_back({c.x, c.width, c.number ? QStringList(text) : wrapped(plain_, text, c.width), c.number});
    }
    const double height = double(brief_ ? 1 : linesOf(cells)) * plain_.height + below_;
    openFrom(opened, height);
    if (!brief_) {
        turnUnless(height);
        write(plain_, cells);
        if (under(notes_)) y_ += gap_ / 2;
        rule(0.25, 215);
    }
    for (size_t i = 0; i < summed_.size(); ++i) {
        const Amount a = summed_[i]();
        for (Sums &s : sums_) s[i] += a;
    }
    for (Group &g : groups_)
        for (Chart &c : g.charts) {
            const QString name = c.by->shown();
            auto bar = std::ranges::find(c.bars, name, &std::pair<QString, Amount>::first);
            if (bar == c.bars.end()) bar = c.bars.insert(bar, {name, 0});
            bar->second += c.of->amount();
        }
}

bool Pages::under(const Notes &n)
{
    bool more = false;
    for (const Line &l : n.lines) {
        const QString left = l.left({}), right = l.right ? l.right({}) : left;
        if (right.isEmpty()) continue;
        more = true;
        const double name = beside(l), x = 2 * gap_ + name;
        write(plain_, {{x, width_ - x, wrapped(plain_, right, width_ - x)},
                          {2 * gap_, name - gap_, name ? wrapped(plain_, left, name - gap_) : QStringList()}});
    }
    for (const Picture &p : n.pictures) {
        const QImage image = QImage::fromData(p.of->value().bytes());
        if (image.isNull()) continue;
        more = true;
        const QSizeF room(width_ - 4 * gap_, std::min(p.height, bottom_ - top_ - 2 * gap_));
        const QSizeF size = QSizeF(image.size()).scaled(room, Qt::KeepAspectRatio);
        if (y_ + size.height() + gap_ > bottom_ && y_ > top_) turn();
        if (painter_) painter_->drawImage(QRectF({2 * gap_, y_ + gap_ / 2}, size), image);
        y_ += size.height() + gap_;
    }
    return more;
}

// The title stands beside the sums, left of the first one that leaves it room; else above them.
void Pages::total(const Told &title, const Sums &sums, size_t group)
{
    const QString text = title(sums);
    const bool line = &sums != &sums_.back() && isLine(group);
    const Face &face = line ? plain_ : bold_;
    const double wide = face.metrics.horizontalAdvance(text) + point_, indent = gap_ * (0.5 + double(group));
    double from = indent, to = width_;
    std::vector<Cell> cells;
    for (const Column &c : columns_) {
        if (!c.total) continue;
        if (to == width_ && c.x - gap_ - from >= wide) to = c.x - gap_;
        if (to == width_) from = c.x + c.width + gap_;
        cells.push_back({c.x, c.width, {c.total(sums)}, c.number});
    }
    const bool above = to - from < wide;
    if (y_ + bold_.height * (above ? 2 : 1) + gap_ > bottom_) turn();
    if (above) write(face, text, {}, indent);
    if (!line) y_ += point_;
    for (const Cell &c : cells) if (!line) rule(0.5, 60, c.x, c.width);
    if (!above) cells.push_back({from, to - from, {text}});
    write(face, cells);
    if (line) rule(0.25, 215);
    else y_ += gap_ / 3;
}

void Pages::turn()
{
    if (page_++ && painter_) device_.newPage();
    top_ = 1e9;                                           // nothing of what follows turns the page again
    y_ = bottom_ + 5 * point_;
    rule(0.25, 160);
    write(small_, "Impreso por " + given_["Usuario"] + "   " + now_.toString("yyyy/MM/dd HH:mm"),
        QString("Página %1 de %2").arg(page_).arg(pages_));
    y_ = 0;
    write(small_, given_["Compania"]);
    if (title_) write(large_, title_({}));
    write(heading_, {});
    y_ += gap_;
    qsizetype lines = 0;
    std::vector<Cell> titles;
    for (const Column &c : columns_) {
        const QString title = brief_ && !c.total ? QString() : c.title({});
        titles.push_back({c.x, c.width, wrapped(bold_, title, c.width), c.number});
        lines = std::max(lines, titles.back().lines.size());
    }
    for (Cell &c : titles) c.lines = QStringList(lines - c.lines.size(), QString()) + c.lines;    // they stand on the line
    write(bold_, titles);
    rule(0.75, 0);
    y_ += 2.5 * point_;
    for (size_t g = 0; g < open_; ++g) head(g, " (continúa)");
    top_ = y_;
}

// ---- lines on them

void Pages::write(const std::vector<Line> &lines, const Sums &sums)
{
    for (const Line &l : lines) {
        const QString left = l.left(sums), right = l.right ? l.right(sums) : QString();
        if (!left.isEmpty() || !right.isEmpty()) write(plain_, left, right);
    }
}

void Pages::write(const Face &f, const QString &left, const QString &right, double indent)
{
    const double beside = right.isEmpty() ? 0 : std::min(f.metrics.horizontalAdvance(right) + point_, width_ / 2);
    const double room = width_ - indent - beside - (beside ? gap_ : 0);
    write(f, {{indent, room, wrapped(f, left, room)}, {width_ - beside, beside, wrapped(f, right, beside), true}});
}

void Pages::turnUnless(double height)
{
    if (y_ + height > bottom_ && height <= bottom_ - top_) turn();
}

// They stay together where a page can hold them, else they go on overleaf.
void Pages::write(const Face &f, const std::vector<Cell> &cells)
{
    const qsizetype lines = linesOf(cells);
    turnUnless(double(lines) * f.height);
    for (qsizetype n = 0; n < lines; ++n) {
        if (y_ + f.height > bottom_ && y_ > top_) turn();
        for (const Cell &c : cells) if (painter_ && n < c.lines.size()) write(f, c, c.lines[n]);
        y_ += f.height;
    }
}

void Pages::write(const Face &f, const Cell &c, const QString &text)
{
    const double wide = f.metrics.horizontalAdvance(text), narrower = std::min(1.0, c.width / std::max(wide, 1.0));
    painter_->setFont(f.font);
    painter_->setPen(f.color);
    const QPointF at(c.right ? c.x + c.width - wide * narrower : c.x, y_ + f.metrics.ascent());
    drawNarrower(*painter_, at, text, narrower);          // a number never loses a digit
}

void Pages::rule(double points, int grey, double x, double width)
{
    if (painter_) painter_->fillRect(QRectF(x, y_, width ? width : width_, points * point_), QColor(grey, grey, grey));
}

QStringList Pages::wrapped(const Face &f, const QString &text, double width) const
{
    // dates and codes are narrowed, not broken
    const double room = text.contains(' ') || text.contains('-') ? width : 1.7 * width;
    const bool short_ = !text.contains('\n') && f.metrics.horizontalAdvance(text) <= room;
    return short_ ? QStringList(text) : ::wrapped(text, f.font, width, &device_);
}

void Report::draw(QPagedPaintDevice &to)
{
    if (auto printer = dynamic_cast<QPrinter *>(&to)) printer->setFullPage(false);
    to.setPageSize(QPageSize(layout_.paper, QPageSize::Millimeter));
    to.setPageOrientation(layout_.lying ? QPageLayout::Landscape : QPageLayout::Portrait);
    to.setPageMargins({14, 12, 14, 10}, QPageLayout::Millimeter);
    Meaning meaning(layout_, given_, rows_);
    const QStringList order = rows_.order();
    const auto back = qScopeGuard([&] { if (rows_.order() != order) rows_.orderBy(order); });
    for (const QString &name : layout_.order) meaning.field(name, layout_.orderLine);
    if (!layout_.order.isEmpty()) rows_.orderBy(layout_.order);

    ReportLayout said = layout_;                          // a column in which no row says anything leaves its room to the others
    std::erase_if(said.columns, [&, count = rows_.fetchAll()](auto &c) {
        const Told value = meaning.figure(c.figure, c.line, false, c.decimals);
        bool empty = count > 0;
        for (int i = 0; empty && i < count; ++i) rows_.atRow(i, [&] { empty = value({}).isEmpty(); });
        return empty;
    });
    Pages pages(said.columns.empty() ? layout_ : said, meaning, given_, rows_, to);
    const int count = pages.draw(nullptr, 0);             // only then "de 7" is known
    QPainter painter(&to);
    if (!painter.isActive()) throw std::runtime_error("No se pudo imprimir " + layout_.file.toStdString());
    pages.draw(&painter, count);
}
