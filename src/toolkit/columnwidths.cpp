// How wide the columns of a grid are. Numbers, their sums and short texts are always whole; long texts as far as there is room.
#include "gridtable.h"
#include "style.h"
#include <numeric>

struct Wish { int held = 0, usual = 0; bool isLong = false; };            // held: nothing of what stands there is cut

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
    return std::accumulate(all.begin(), all.end(), 0, [&](int n, const Wish &w) { return n + of(w); });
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

// Room that is left goes to where more may come, and then to long texts, or to all where there are none.
static std::vector<int> shared(const std::vector<Wish> &all, int room, int letter)
{
    std::vector<int> widths;
    const int spare = room - sum(all, [](auto &w) { return w.held; });
    if (spare < 0) {
        const int cut = cutAt(all, room), readable = 14 * letter;
        for (const Wish &w : all) widths.push_back(w.isLong ? std::min(w.held, cut < readable ? 40 * letter : cut) : w.held);
        return widths;
    }
    const int loose = sum(all, [](auto &w) { return w.usual - w.held; }), taken = std::min(spare, loose);
    const int texts = sum(all, [](auto &w) { return w.isLong ? w.usual : 0; }), whole = sum(all, [](auto &w) { return w.usual; });
    for (const Wish &w : all) {
        const int growing = texts ? w.isLong * w.usual : w.usual;
        widths.push_back(w.held + (w.usual - w.held) * taken / std::max(1, loose) + (spare - taken) * growing / std::max(1, texts ? texts : whole));
    }
    return widths;
}

static bool isLong(const GridColumn &c, int pixels, int letter) { return !c.field->isNumber() && pixels > 20 * letter; }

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
    if (pixels <= held || isLong(columns()[size_t(column)], pixels, fontMetrics().averageCharWidth())) return;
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
    const QFontMetrics font = table_->fontMetrics(), bold(titleFont(*this));
    const int letter = font.averageCharWidth(), margins = 2 * cellMargin + 2;
    std::vector<Wish> wishes(columns().size());
    for (size_t i = 0; i < wishes.size(); ++i) {
        if (table_->isColumnHidden(int(i))) continue;
        const GridColumn &c = columns()[i];
        const int letters = lettersOf(c), title = bold.horizontalAdvance(model_->headerData(int(i), Qt::Horizontal, Qt::DisplayRole).toString());
        // all digits of a code must fit
        const int usual = c.width && letters <= 20 ? font.horizontalAdvance(QString(letters, '0')) : letters * letter;
        Wish &w = wishes[i];
        w.held = std::max(title, held_[i]) + margins;
        w.usual = std::max(w.held, usual + margins);
        w.isLong = isLong(c, w.usual - margins, letter);
    }
    const int room = table_->viewport()->width();
    const std::vector<int> widths = shared(wishes, room, letter);
    for (size_t i = 0; i < widths.size(); ++i) if (widths[i]) table_->setColumnWidth(int(i), widths[i]);
    // what comes into an empty one isn't known yet
    lacks_ = sum(wishes, [&](auto &w) { return rows().empty() ? w.usual : w.isLong ? std::min(w.held, 44 * letter) : w.held; }) - room;
}
