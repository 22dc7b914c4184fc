// How wide the columns of a grid are. Numbers, their sums and short texts are always whole; long texts as far as there is room.
#include "gridtable.h"
#include "style.h"
#include <numeric>

// held: nothing of what stands there is cut; least: that of which a part is enough
struct Wish { int held = 0, usual = 0; bool isLong = false; int least = held; };

static int lettersOf(const GridColumn &c)
{
    if (c.width) return c.width;
    switch (c.field->kind) {
    case Kind::Text: return std::clamp(c.field->length, 4, 44);
    case Kind::Memo: return 40;
    case Kind::Date: return 11;
    case Kind::Stamp: return 19;
    case Kind::Integer: return 8;
    default: return c.field->scale == 2 ? 14 : 10;
    }
}

static int sum(const std::vector<Wish> &all, auto of)
{
    return std::accumulate(all.begin(), all.end(), 0, [&](int n, const Wish &w) { return n + std::invoke(of, w); });
}

// At which width long texts are cut, so that the longest are cut first.
static int cutAt(const std::vector<Wish> &all, int room)
{
    std::vector<int> texts;
    for (const Wish &w : all) if (w.isLong) texts.push_back(w.held); else room -= w.held;
    std::ranges::sort(texts);
    int left = int(texts.size());
    for (int text : texts) {
        if (text * left > room) return room / left;
        room -= text;
        --left;
    }
    return INT_MAX;
}

static std::vector<int> shared(const std::vector<Wish> &all, int room, int letter)
{
    std::vector<int> widths;
    const int least = sum(all, &Wish::least), cut = sum(all, &Wish::held) - least;
    if (cut > 0 && cut > room - least) {
        for (const Wish &w : all) widths.push_back(w.least + std::max(0, room - least) * (w.held - w.least) / cut);
        return widths;
    }
    for (const Wish &w : all) widths.push_back(w.held);
    const int spare = room - sum(all, &Wish::held);
    if (spare < 0) {
        const int cut = cutAt(all, room), readable = 17 * letter;      // fourteen of them beside margins and dots
        for (size_t i = 0; i < all.size(); ++i)           // rather than read nothing people scroll
            if (all[i].isLong) widths[i] = std::min(widths[i], cut < readable ? 40 * letter : cut);
        return widths;
    }
    const auto give = [&](int pixels, auto part) {
        const int whole = sum(all, part);
        for (size_t i = 0; i < all.size() && whole; ++i) widths[i] += pixels * part(all[i]) / whole;
    };
    const auto loose = [](const Wish &w) { return w.usual - w.held; };
    const int usual = std::min(spare, sum(all, loose));
    const bool texts = std::ranges::any_of(all, &Wish::isLong);
    give(usual, loose);
    give(spare - usual, [texts](const Wish &w) { return w.isLong || !texts ? w.usual : 0; });
    return widths;
}

static bool isLong(const GridColumn &c, int pixels, int letter) { return !c.field->isNumber() && pixels > 20 * letter; }

static Wish wishOf(const GridColumn &c, int held, const QFontMetrics &font)
{
    const int letter = font.averageCharWidth(), letters = lettersOf(c), margins = 2 * cellMargin + 2;
    // all digits of a code must fit
    const int usual = std::max(held, c.width && letters <= 20 ? font.horizontalAdvance(QString(letters, '0')) : letters * letter);
    return {held + margins, usual + margins, isLong(c, usual, letter), (c.least ? std::min(held, c.least * letter) : held) + margins};
}

// The texts of the first rows; later ones ask for room as they are painted.
void GridView::measure()
{
    const QFontMetrics letters = table_->fontMetrics(), bold(titleFont(*this));
    held_.assign(columns().size(), 0);
    const auto each = [this](const QFontMetrics &font, auto text) {
        for (size_t i = 0; i < held_.size(); ++i)
            if (!table_->isColumnHidden(int(i))) held_[i] = std::max(held_[i], font.horizontalAdvance(text(int(i))));
    };
    if (rows().empty()) return;
    try {
        each(bold, [this](int c) { return total(c); });
        for (int row : std::span(rows()).first(std::min<size_t>(rows().size(), 100)))
            data().atRow(row, [&] { each(letters, [this](int c) { return columns()[size_t(c)].inCell(columns()[size_t(c)].field->value()); }); });
    } catch (const std::exception &) {}                   // what can't be asked for takes no room
}

void GridView::needs(int column, int pixels)
{
    int &held = held_[size_t(column)];
    if (pixels <= held || (!grows_ && isLong(columns()[size_t(column)], pixels, fontMetrics().averageCharWidth()))) return;
    held = pixels;
    QTimer::singleShot(0, this, [this] { fit(); });
}

void GridView::fit()
{
    bool came = false;
    for (size_t i = 0; i < columns().size(); ++i) {
        const bool hidden = !columns()[i].wanted || !columns()[i].field->visible;
        came |= table_->isColumnHidden(int(i)) && !hidden;
        table_->setColumnHidden(int(i), hidden);
    }
    if (came || held_.empty()) measure();
    const QFontMetrics letters = table_->fontMetrics(), bold(titleFont(*this));
    std::vector<Wish> wishes;
    for (size_t i = 0; i < columns().size(); ++i) {
        const QString title = model_->headerData(int(i), Qt::Horizontal, Qt::DisplayRole).toString();
        wishes.push_back(table_->isColumnHidden(int(i)) ? Wish() : wishOf(columns()[i], std::max(bold.horizontalAdvance(title), held_[i]), letters));
    }
    const int letter = letters.averageCharWidth();
    const int room = table_->viewport()->width();
    const std::vector<int> widths = shared(wishes, room, letter);
    for (size_t i = 0; i < widths.size(); ++i) if (widths[i]) table_->setColumnWidth(int(i), widths[i]);
    // what comes into an empty one isn't known yet
    lacks_ = sum(wishes, [&](auto &w) { return rows().empty() ? w.usual : w.isLong ? std::min(w.held, 44 * letter) : w.held; }) - room;
}
