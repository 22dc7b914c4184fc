#include "account.h"
#include "services/charts.h"
#include "services/dmcnt.h"
#include "toolkit/form.h"

static QString pick(Chart chart, const QString &beginning)
{
    return chart == Chart::Niif ? fdmcnt.pickAccountNiif(beginning) : fdmcnt.pickAccount(beginning);
}
static bool valid(Chart chart, const QString &account)
{
    return chart == Chart::Niif ? fdmcnt.valide_cuenta_niif(account) : fdmcnt.valide_cuenta(account);
}

void holdsAccount(Field &f, Chart chart, Typed typed)
{
    f.searches([chart](const QString &words) { return pick(chart, words); });
    if (typed == Typed::AsItIs) return;
    f.onChange([&f, chart] {
        if (f.isEmpty() || valid(chart, f.text())) return;
        f.clear();
        throw Cancelled();                                // it is typed again before anything is stored
    });
}

GridColumn Account(Field &f, const QString &title, Chart chart, Typed typed)
{
    holdsAccount(f, chart, typed);
    return GridColumn(f, title).letters(10);
}

FieldWidget &AccountEdit(Field &f, const QString &label, Chart chart, Typed typed)
{
    holdsAccount(f, chart, typed);
    FieldWidget &e = Edit(f, label);
    return Form::exists(chartOf(chart).list) ? e.opens("Cuentas") : e;
}
