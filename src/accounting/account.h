// A field that holds an account of one chart. "?" and what follows it opens the picker there; anything else must be an account that
// takes entries, or is not kept. A double click opens the picker at what the field holds.
//
//   Grid(CTarifas, {{TAIV_COD, "Cod."}, Account(TAIV_CTAVTA, "Cta.Ventas"), Account(TAIV_CTAVTANIIF, "Cta.Vtas NIIF", Chart::Niif)})
//   Line(AccountEdit(ACFJ_CTACONTA, "Cuenta asociada al activo:"), …)
#pragma once
#include "services/charts.h"
#include "toolkit/fields.h"
#include "toolkit/grid.h"

enum class Typed { Checked, AsItIs };                     // AsItIs: whatever is typed is kept

void holdsAccount(Field &f, Chart chart = Chart::Local, Typed typed = Typed::Checked);
GridColumn Account(Field &f, const QString &title, Chart chart = Chart::Local, Typed typed = Typed::Checked);
FieldWidget &AccountEdit(Field &f, const QString &label, Chart chart = Chart::Local, Typed typed = Typed::Checked);
