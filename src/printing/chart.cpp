#include "chart.h"
#include "shell/impresion.h"
#include <QClipboard>
#include <QContextMenuEvent>
#include <QGuiApplication>
#include <QMenu>
#include <QPainter>
#include <QPrinter>
#include <cmath>

ChartView &Chart(const QString &title, DataSet &rows, Field &across, std::vector<ChartLine> lines)
{
    return *new ChartView(title, rows, across, std::move(lines));
}

ChartView::ChartView(const QString &title, DataSet &rows, Field &across, std::vector<ChartLine> lines)
    : title_(title), rows_(rows), across_(across), lines_(std::move(lines))
{
    setSizePolicy(QSizePolicy::Expanding, QSizePolicy::Expanding);
    setMinimumSize(320, 160);
    setFocusPolicy(Qt::StrongFocus);                      // the menu key opens its menu
    rows.watch(this);
}

void ChartView::changed(Change c, int)
{
    if (c != Current && c != Looks) update();
}

// ---- axes

struct Tick { double at; QString text; };                 // at: in the chart's own measure

// Round steps: 1, 2 or 5 with zeros.
static std::vector<Tick> amountTicks(double &low, double &high, int wanted)
{
    if (low == high) {
        const double around = std::abs(low) / 10 + 1;
        high += around;
        if (low < 0 || low >= around) low -= around;
    }
    const double rough = (high - low) / wanted, ten = std::pow(10, std::floor(std::log10(rough)));
    const double step = ten * (rough <= ten ? 1 : rough <= 2 * ten ? 2 : rough <= 5 * ten ? 5 : 10);
    low = std::floor(low / step) * step;
    high = std::ceil(high / step) * step;
    const int decimals = std::max(0, int(-std::floor(std::log10(step))));
    std::vector<Tick> all;
    for (int i = 0; low + i * step <= high + step / 2; ++i)
        all.push_back({low + i * step, QLocale(QLocale::English).toString(low + i * step, 'f', decimals)});
    return all;
}

// Whole days, months or years, as many as have room for their names.
static std::vector<Tick> dateTicks(QDate first, QDate last, int wanted)
{
    static const struct { int days, months; const char *text; } steps[] = {{1, 0, "MM/dd"}, {2, 0, "MM/dd"},
        {7, 0, "MM/dd"}, {14, 0, "MM/dd"}, {0, 1, "yyyy/MM"}, {0, 2, "yyyy/MM"}, {0, 3, "yyyy/MM"},
        {0, 6, "yyyy/MM"}, {0, 12, "yyyy"}, {0, 24, "yyyy"}, {0, 60, "yyyy"}, {0, 120, "yyyy"}, {0, 600, "yyyy"}};
    const auto fits = [&](auto &s) { return first.daysTo(last) <= wanted * (s.days + s.months * 30.5); };
    const auto step = std::find_if(std::begin(steps), std::end(steps) - 1, fits);
    std::vector<Tick> all;
    QDate at = step->days ? first : QDate(first.year(), 1, 1);
    while (at < first) at = at.addMonths(step->months);
    for (; at <= last; at = step->days ? at.addDays(step->days) : at.addMonths(step->months))
        all.push_back({double(at.toJulianDay()), at.toString(step->text)});
    return all;
}

// ---- the picture

static QColor colorAt(size_t n) { return QColor::fromHsv(int(212 + n * 137) % 360, 140, 175); }

struct Plot {                                             // values in the measure of the rows, drawn where they belong
    QPointF operator()(double x, double y) const
    {
        return {at.left() + at.width() * (x - left) / (right - left),
            at.bottom() - at.height() * (y - low) / (high - low)};
    }
    QRectF at = {};
    double left = INFINITY, right = -INFINITY, low = INFINITY, high = -INFINITY;
};

void ChartView::draw(QPainter &p, const QRectF &at) const
{
    if (pie_) return drawPie(p, at);
    struct Point { double x, y; QString text; };
    std::vector<std::vector<Point>> lines(lines_.size());
    std::vector<Tick> across;
    const bool dated = across_.kind == Kind::Date;
    Plot plot;
    if (rows_.isOpen())
        rows_.eachRow([&] {
            if (dated && across_.isNull()) return;        // still being typed
            const double x = dated ? double(across_.date().toJulianDay()) : double(across.size());
            if (!dated) across.push_back({x, across_.shown()});
            plot.left = std::min(plot.left, x);
            plot.right = std::max(plot.right, x);
            for (size_t i = 0; i < lines_.size(); ++i) {
                const double y = lines_[i].value.value().real();
                const Amount a = lines_[i].value.amount();
                lines[i].push_back({x, y, a.text(a == a.truncated() ? 0 : 2, true)});
                plot.low = std::min(plot.low, y);
                plot.high = std::max(plot.high, y);
            }
        });

    const QFont usual = p.font();
    const QFontMetricsF letters(usual, p.device());
    const double em = letters.height();
    const QColor ink(60, 60, 60);
    const auto write = [&](QPointF to, double part, const QString &text) {       // part: of it, left of there
        p.drawText(to - QPointF(letters.horizontalAdvance(text) * part, 0), text);
    };
    p.setRenderHint(QPainter::Antialiasing);
    p.setPen(ink);
    QFont bold = usual;
    bold.setBold(true);
    p.setFont(bold);
    p.drawText(at.topLeft() + QPointF(em / 2, em * 1.2), title_);
    p.setFont(usual);
    if (plot.low > plot.high) return;                     // no rows yet
    // room for the values below the line, but sales don't go below nothing
    if (marks_) plot.low = std::max(plot.low - (plot.high - plot.low) / 10, std::min(plot.low, 0.0));

    const std::vector<Tick> up = amountTicks(plot.low, plot.high, std::clamp(int(at.height() / em / 3), 2, 8));
    double margin = 0;
    for (const Tick &t : up) margin = std::max(margin, letters.horizontalAdvance(t.text));
    const QPointF depth = deep_ ? QPointF(em, -em) : QPointF();
    plot.at = at.adjusted(margin + em, em * 2 - depth.y(), -em * 2 - depth.x(), -em * 1.8);
    if (!dated || plot.left == plot.right) { plot.left -= 0.5; plot.right += 0.5; }
    const double room = letters.horizontalAdvance("2000/00") * 1.4;
    if (dated)
        across = dateTicks(QDate::fromJulianDay(qint64(plot.left)), QDate::fromJulianDay(qint64(plot.right)),
            std::clamp(int(plot.at.width() / room), 1, 8));

    const QPen thin(QColor(205, 210, 216), em / 16);
    for (const Tick &t : up) {
        const QPointF from = plot(plot.left, t.at), to = plot(plot.right, t.at);
        p.setPen(thin);
        if (deep_) p.drawLine(from, from + depth);
        p.drawLine(from + depth, to + depth);
        p.setPen(ink);
        write(from + QPointF(-em / 2, letters.ascent() / 2 - letters.descent() / 2), 1, t.text);
    }
    double free = -INFINITY;                              // names that would touch are left out
    for (const Tick &t : across) {
        const QPointF from = plot(t.at, plot.low);
        p.setPen(thin);
        p.drawLine(from, from + QPointF(0, em / 4));
        const double half = letters.horizontalAdvance(t.text) / 2;
        if (from.x() - half < free) continue;
        p.setPen(ink);
        write(from + QPointF(0, em * 1.2), 0.5, t.text);
        free = from.x() + half + em / 2;
    }

    std::vector<std::pair<QPointF, QString>> marks;       // on top of all lines
    double legend = at.right() - em;
    for (size_t i = lines.size(); i-- > 0;) {
        const auto &line = lines[i];
        for (size_t n = 0; n < line.size(); ++n) {
            const QColor color = colorAt(colorful_ ? n : i);
            const QPointF here = plot(line[n].x, line[n].y);
            p.setPen(QPen(color, em / 7, Qt::SolidLine, Qt::RoundCap));
            if (n && deep_) {
                const QPointF before = plot(line[n - 1].x, line[n - 1].y);
                p.setBrush(color.lighter(120));
                p.setPen(QPen(color, em / 16));
                p.drawPolygon(QPolygonF{before, here, here + depth, before + depth});
            } else if (n) p.drawLine(plot(line[n - 1].x, line[n - 1].y), here);
            if (!deep_) {
                p.setBrush(color);
                p.drawEllipse(here, em / 6, em / 6);
            }
            p.setPen(ink);
            if (!marks_) continue;
            const bool low = (!n || line[n - 1].y > line[n].y) && (n + 1 == line.size() || line[n + 1].y > line[n].y) && here.y() + em * 1.4 < plot.at.bottom();
            marks.emplace_back(here + QPointF(0, low ? em * 1.1 : -em / 2), line[n].text);               // where the line isn't
        }
        if (lines.size() < 2) break;
        write({legend, at.top() + em * 1.2}, 1, lines_[i].name);
        legend -= letters.horizontalAdvance(lines_[i].name) + em * 1.2;
        p.fillRect(QRectF(legend + em * 0.4, at.top() + em * 0.75, em / 2, em / 2), colorAt(i));
        legend -= em / 2;
    }
    for (const auto &[to, text] : marks) {
        const double wide = letters.horizontalAdvance(text);
        p.fillRect(QRectF(to.x() - wide / 2, to.y() - letters.ascent(), wide, letters.ascent() + letters.descent() / 2), QColor(255, 255, 255, 200));
        write(to, 0.5, text);
    }
}

void ChartView::paintEvent(QPaintEvent *)
{
    QPainter p(this);
    QLinearGradient backdrop(0, 0, 0, height());
    backdrop.setColorAt(0, palette().color(QPalette::Base));
    backdrop.setColorAt(1, palette().color(QPalette::Window));
    p.fillRect(rect(), backdrop);
    draw(p, rect());
}

void ChartView::contextMenuEvent(QContextMenuEvent *e)
{
    QMenu m;
    m.addAction("3D/2D", [this] { deep_ = !deep_; update(); });
    m.addAction("Configurar impresora", [] { choosePrinter(usualPrinter()); });
    m.addAction("Imprimir", [this] { guarded([this] { print(); }); });
    if (pie_) m.addAction("&Copiar", [this] {
        QImage picture(size() * devicePixelRatio(), QImage::Format_RGB32);
        picture.setDevicePixelRatio(devicePixelRatio());
        picture.fill(Qt::white);
        QPainter p(&picture);
        p.setFont(font());
        draw(p, rect());
        p.end();
        QGuiApplication::clipboard()->setImage(picture);
    });
    if (pie_) m.addAction("Guardar", [this] { guarded([this] { save(); }); });
    m.exec(e->globalPos());
}

// In the lower two thirds of a page.
void ChartView::print()
{
    if (installedPrinters().isEmpty()) return tell("No hay impresoras instaladas.");
    ::print({title_, [this](QPagedPaintDevice &device) {
        device.setPageLayout(usualPrinter().pageLayout());
        QPainter p(&device);
        p.setFont(QFont(QStringList{"Arial", "Roboto"}, 10));
        const int across = device.width() / 10, down = device.height();
        draw(p, QRectF(QPointF(across, down / 3), QPointF(device.width() - across, down - down / 10)));
    }});
}

// ---- parts of a whole

ChartView &ChartView::pie()
{
    pie_ = true;
    return *this;
}

// Who sold less than came back has no slice. Names stand beside those that have room for them.
void ChartView::drawPie(QPainter &p, const QRectF &at) const
{
    struct Slice { QString name; double value; };
    std::vector<Slice> slices;
    double total = 0;
    if (rows_.isOpen())
        rows_.eachRow([&] {
            const double v = double(lines_[0].value.amount().units());
            if (v <= 0) return;
            slices.push_back({across_.text(), v});
            total += v;
        });
    std::ranges::stable_sort(slices, std::greater(), &Slice::value);

    const QFontMetricsF letters(p.font(), p.device());
    const double em = letters.height(), side = std::min(at.width() * 0.5, at.height() - em * 6);
    const QRectF circle(at.center().x() - side / 2, at.center().y() - side / 2 + em, side, side);
    const QColor ink(60, 60, 60);
    p.setRenderHint(QPainter::Antialiasing);
    p.setPen(ink);
    const QFont usual = p.font();
    QFont bold = usual;
    bold.setBold(true);
    p.setFont(bold);
    p.drawText(at.topLeft() + QPointF(em / 2, em * 1.2), title_);
    p.setFont(usual);
    double angle = 90, lowest[2] = {-INFINITY, INFINITY};          // where the last name stands, on the right and on the left
    for (size_t i = 0; i < slices.size(); ++i) {
        const double part = slices[i].value / total, middle = (angle - part * 180) * M_PI / 180;
        p.setPen(part < 0.01 ? QPen(colorAt(i), 0) : QPen(Qt::white, em / 12));             // lines would cover what is thin
        p.setBrush(colorAt(i));
        if (slices.size() == 1) p.drawEllipse(circle);
        else p.drawPie(circle, int(std::round(angle * 16)), int(std::round(-part * 360 * 16)));
        angle -= part * 360;
        const bool left = std::cos(middle) < 0;
        const QPointF to = circle.center() + QPointF(std::cos(middle), -std::sin(middle)) * side * 0.54;
        if (part < 0.01 || (left ? to.y() > lowest[1] - em : to.y() < lowest[0] + em)) continue;
        lowest[left] = to.y();
        const QString text = letters.elidedText(slices[i].name, Qt::ElideRight, at.width() / 4 - em * 4) + QString(" %1 %").arg(part * 100, 0, 'f', 1);
        p.setPen(ink);
        p.drawText(to + QPointF(left ? -letters.horizontalAdvance(text) : 0, letters.ascent() / 2), text);
    }
}

void ChartView::save()
{
    const ChosenFile chosen = saveFile(title_ + ".png", {"PNG (*.png)"});
    if (chosen && !grab().save(chosen.path, "PNG")) tell("No se pudo guardar el archivo " + chosen.path);
}
