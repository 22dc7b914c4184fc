#include "charts.h"
#include "dmcnt.h"
#include "toolkit/form.h"

static QString pick(Chart chart, const QString &beginning)
{
    return chart == Chart::Niif ? fdmcnt.pickAccountNiif(beginning) : fdmcnt.pickAccount(beginning);
}
static bool valid(Chart chart, const QString &account)
{
    return chart == Chart::Niif ? fdmcnt.valide_cuenta_niif(account) : fdmcnt.valide_cuenta(account);
}

void pickAccount(Field &f, Chart chart)
{
    const QString chosen = pick(chart, f.text());
    if (!chosen.isEmpty()) f = chosen;
}

void holdsAccount(Field &f, Chart chart, Typed typed)
{
    f.onChange([&f, chart, typed] {
        const QString text = f.text();
        if (text.startsWith('?')) {
            const QString chosen = pick(chart, text.mid(1));
            f = chosen.isEmpty() ? f.stored() : Value(chosen);             // nothing chosen changes nothing
        } else if (typed == Typed::Checked && !text.isEmpty() && !valid(chart, text)) {
            f.clear();
            throw Cancelled();                            // it is typed again before anything is stored
        }
    });
}

GridColumn Account(Field &f, const QString &title, Chart chart, Typed typed)
{
    holdsAccount(f, chart, typed);
    return GridColumn(f, title).letters(10).opens([&f, chart] { pickAccount(f, chart); });
}

FieldWidget &AccountEdit(Field &f, const QString &label, Chart chart, Typed typed)
{
    holdsAccount(f, chart, typed);
    const auto choose = [&f, chart] { pickAccount(f, chart); };
    FieldWidget &e = Edit(f, label).onDoubleClick(choose);
    return Form::exists(chartOf(chart).list) ? e.opens("Cuentas", choose) : e;
}
