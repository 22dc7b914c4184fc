#include "agreed.h"
#include <algorithm>

std::vector<AgreedFeet::Part> AgreedFeet::parts(const std::vector<Line> &sold, int totals) const
{
    std::vector<Part> parts(feet.size());
    std::vector<bool> there(feet.size());
    Amount all;
    for (const Line &l : sold) {
        std::vector<const Taken *> of;
        for (const Taken &t : lines) if (l.item ? t.item == l.item : t.article == l.article) of.push_back(&t);
        Amount value;
        for (const Taken *t : of) value += t->value;
        for (const Taken *t : of) {
            there[t->foot] = true;
            parts[t->foot].goods += value == 0 ? Amount(l.goods / int(of.size())) : Amount(l.goods * t->value / value);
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
