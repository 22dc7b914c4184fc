#include "agreed.h"
#include <algorithm>
#include <map>

static Amount size(Amount quantity) { return quantity < 0 ? -quantity : quantity; }

// A line of several that has less than they leaves the last ones open, as the database counts it.
std::vector<AgreedFeet::Part> AgreedFeet::parts(const std::vector<Line> &sold, int totals) const
{
    std::vector<Part> parts(feet.size());
    std::vector<bool> there(feet.size());
    std::map<int, Amount> whole;                          // each line of the list
    for (const Taken &t : lines) whole[t.item] += size(t.units);
    std::map<int, Amount> left = whole;
    Amount all;
    for (const Line &l : sold) {
        Amount more = size(l.units), value;
        std::map<int, Amount> taken;
        std::vector<std::pair<size_t, Amount>> of;        // the feet, and what they have of it
        for (const Taken &t : lines) {
            if (l.item ? t.item != l.item : t.article != l.article) continue;
            const auto [units, first] = taken.try_emplace(t.item, std::min(more, left[t.item]));
            if (first) {
                more -= units->second;
                left[t.item] -= units->second;
            }
            of.emplace_back(t.foot, whole[t.item] == 0 ? Amount() : Amount(t.value * units->second / whole[t.item]));
            value += of.back().second;
        }
        for (const auto &[foot, worth] : of) {
            if (value != 0 && worth == 0) continue;
            there[foot] = true;
            parts[foot].goods += value == 0 ? Amount(l.goods / int(of.size())) : Amount(l.goods * worth / value);
        }
        all += l.goods;
    }
    if (std::ranges::find(there, true) == there.end()) {
        Amount agreed;
        for (const AgreedFoot &f : feet) agreed += f.goods;
        for (size_t i = 0; i < feet.size() && agreed != 0; ++i) parts[i].goods = all * feet[i].goods / agreed;
        there.assign(feet.size(), true);
    }
    for (size_t i = 0; i < feet.size(); ++i) {
        const AgreedFoot &f = feet[i];
        Part &p = parts[i];
        if (!there[i]) continue;
        p.ADICIONAL = f.ADICIONAL;
        p.EXTRA = f.EXTRA;
        if (f.percentage) p.DTOMONTO = (p.goods * *f.percentage / 100).rounded(-totals);
        else if (p.goods + f.charged >= f.goods - 1) p.DTOMONTO = f.left;
        else p.DTOMONTO = std::clamp(Amount(f.DTOMONTO * p.goods / f.goods).rounded(-totals),
            std::min(f.left, Amount()), std::max(f.left, Amount()));
    }
    return parts;
}
