#include "ranges.h"
#include "toolkit/fields.h"
#include <QGridLayout>

Bounds bounds(const Value &from, const Value &to)
{
    const auto bound = [](const Value &v) { return v.isEmpty() ? Value() : v; };
    return {bound(from), bound(to.isEmpty() ? from : to)};
}

Range::Range(DataSet &data, const QString &c, const QString &t, Kind kind, int size)
    : from(data.memory(qPrintable(c + "_DESDE"), kind, size)), to(data.memory(qPrintable(c + "_HASTA"), kind, size)),
      column(c), title(t)
{
    const QString name = QString(t).remove('&').remove(':');
    from.title = name + " desde";
    to.title = name + " hasta";
    for (Field *f : {&from, &to}) f->onChange([this, f] { chosen(*f); });
}

Range &Range::among(Field &code, Field &name)
{
    code_ = &code;
    name_ = &name;
    return *this;
}
Range &Range::within(Range &other)
{
    outer_ = &other;
    other.inner_.push_back(this);
    return *this;
}

Range &Range::show(bool yes)
{
    from.visible = to.visible = yes;
    if (label_) label_->setVisible(yes);
    return *this;
}
Range &Range::enable(bool yes)
{
    from.enabled = to.enabled = yes;
    return *this;
}
Range &Range::searches(std::function<Value(const QString &words)> h)
{
    from.searches(h);
    to.searches(h);
    return *this;
}

void Range::chosen(const Field &f)
{
    if (!f.isEmpty()) {
        if (!inner_.empty()) code_->data.locate(*code_, f);
        if (outer_) outer_->follow();
    }
    const auto [first, last] = bounds();
    if (first.isNull() || first != last) for (Range *r : inner_) r->empty();
}
void Range::follow()
{
    for (Field *f : {&from, &to}) f->put(code_->value());
    if (outer_) outer_->follow();
}
void Range::empty()
{
    from.clear();
    to.clear();
    for (Range *r : inner_) r->empty();
}

FieldWidget &Range::widget(Field &f)
{
    FieldWidget &w = !code_ ? Edit(f) : named_ ? Lookup(f, {}, *code_, {name_, code_}) : Lookup(f, {}, *code_, {code_, name_});
    if (f.isSearched()) w.opens("Buscar");
    if (&f == &to) w.onLeave([this] { if (to.isEmpty() && !from.isEmpty()) to = from; });
    return w.grows();
}

// ---- all of a form

Range &Ranges::add(const QString &column, const QString &title, Kind kind, int size)
{
    return all_.emplace_back(rangos_, column, title, kind, size);
}

QWidget &Ranges::box()
{
    rangos_.open();
    auto box = new QWidget;
    box->setSizePolicy(QSizePolicy::Expanding, QSizePolicy::Maximum);
    auto l = new QGridLayout(box);
    l->setContentsMargins(0, 0, 0, 0);
    l->setHorizontalSpacing(10);
    const auto label = [&](const QString &text, int row, int column) {
        auto t = new QLabel(text);
        t->setProperty("soft", true);
        l->addWidget(t, row, column);
        return t;
    };
    label("Desde:", 0, 1);
    label("Hasta:", 0, 2);
    for (Range &r : all_) {
        const int row = l->rowCount();
        r.label_ = label(r.title, row, 0);
        r.label_->setVisible(r.from.visible);
        l->addWidget(&r.widget(r.from), row, 1);
        l->addWidget(&r.widget(r.to), row, 2);
    }
    return *box;
}

Ranges::Condition Ranges::condition() const
{
    QStringList parts;
    Values values;
    for (const Range &r : all_) {
        const auto [from, to] = r.bounds();
        for (auto &[sign, bound] : {std::pair(" >= ?", from), {" <= ?", to}}) {
            if (bound.isNull()) continue;
            parts << r.column + sign;
            values.push_back(bound);
        }
    }
    return {parts.isEmpty() ? "1 = 1" : parts.join(" and "), values};
}

Values Ranges::values() const
{
    Values all;
    for (const Range &r : all_) {
        const auto [from, to] = r.bounds();
        all.insert(all.end(), {from, to});
    }
    return all;
}
