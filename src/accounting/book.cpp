#include "book.h"
#include "dmcnt.h"
#include "parties/dmter.h"
#include "toolkit/form.h"
#include "toolkit/grid.h"

Book::Book(Chart chart, const char *name, const Columns &c, Field &usualNote, Field &usualReference)
    : lines(name), item(lines[c.item]), account(lines[c.account]), party(lines[c.party]), project(lines[c.project]),
      centre(lines[c.centre]), subcentre(lines[c.subcentre]), note(lines[c.note]), reference(lines[c.reference]),
      category(lines[c.category]), base(lines[c.base]), percent(lines[c.percent]), debit(lines[c.debit]),
      credit(lines[c.credit]),
      accountName(lines.calculated("NOMCUENTA", Kind::Text, [this] { return rulesOf("CUEN_NOM")[0]; })),
      partyName(lines.calculated("NOMTERCERO",
          Kind::Text,
          [this] {
              return party.isEmpty() ? Value()
                                     : fdm.Quorvan.value("select TERC_NOM from TERCEROS where TERC_NIT = ?", {party});
          })),
      chart_(chart), usualNote_(usualNote), usualReference_(usualReference)
{
    // A line that was visited is checked like one that was changed.
    const auto checkVisited = [this] { if (!account.isEmpty()) check(); };
    lines.beforePost([this] { check(); }).beforeScroll(checkVisited).beforeInsert(checkVisited);

    holdsAccount(account, chart);
    party.onChange([this] { partyChanged(); });
    for (Field *f : {&project, &centre, &subcentre}) f->onChange([this] { centreChanged(); });
    note.onChange([this] { if (note == "\"") note = lastNote_; });
    reference.onChange([this] { if (reference == "\"") reference = lastReference_; });
    debit.onChange([this] { if (debit.amount() != 0 && credit.amount() != 0) credit = 0; });
    credit.onChange([this] { if (credit.amount() != 0 && debit.amount() != 0) debit = 0; });
    percent.onChange([this] { withhold(); });
    base.onChange([this] {
        const Row usual = fdm.Quorvan.row("select CUEN_BASEMIN, CUEN_PORC from CUENTAS where CUEN_COD = ?", {account});
        if (usual && percent.amount() == 0 && base.amount() >= usual[0].amount()) percent = usual[1];
        else withhold();
    });
}

GridView &Book::grid()
{
    const auto atEnd = [this](Field &f, const std::function<void()> &fill) {
        return [this, &f, fill] { if (lines.editing() && !account.isEmpty() && f.isEmpty()) fill(); };
    };
    const auto blankZero = [](const Value &v) { return v.amount() == 0 ? QString() : v.amount().text(2, true); };
    GridView &g = Grid(lines,
        {GridColumn(account, "Cuenta").letters(10),
            GridColumn(party, "Tercero").letters(12),
            GridColumn(project, "Proyecto").letters(6),
            GridColumn(centre, "Centro").letters(5),
            GridColumn(subcentre, "Subc").letters(5),
            {note, "Concepto"},
            GridColumn(reference, "Ref.").letters(9),
            GridColumn(category, "Categoría").letters(7),
            {base, "Base"},
            GridColumn(percent, "Porc.").letters(7),
            GridColumn(debit, "Débito").sum().format(blankZero),
            GridColumn(credit, "Crédito").sum().format(blankZero)});
    g.grows()
        .onLeave(party, atEnd(party, [this] { if (rulesOf("CUEN_TERCERO")[0].text() == "S") party = lastParty_; }))
        .onLeave(note, atEnd(note, [this] { note = usualNote_; }))
        .onLeave(reference, atEnd(reference, [this] { reference = usualReference_; }));
    for (Field *f : {&account, &party, &project, &centre, &subcentre}) g.onDoubleClick(*f, [this, f] { choose(*f); });
    return g;
}

Row Book::rulesOf(const QString &columns) const
{
    if (account.isEmpty()) return {};
    return fdm.Quorvan.row(
        "select " + columns + (chart_ == Chart::Niif ? " from CUENTAS_NIIF" : " from CUENTAS") + " where CUEN_COD = ?",
        {account});
}

// ---- what is typed

static bool asks(const Field &f) { return f.text().startsWith('?'); }

void Book::partyChanged()
{
    if (asks(party)) party = fdmter.pickParty(party.text().mid(1));
    else if (party == "\"") party = lastParty_;
    else if (!party.isEmpty() && !fdmter.existe_nit(party.text())) {
        if (!ask("Tercero no encontrado. Desea crearlo?")) return party.clear();
        fdmter.nit_elegido = party.text();
        if (const auto creates = Form::make("Tfnvotercero")) creates->exec();
        fdmter.nit_elegido.clear();
        if (!fdmter.existe_nit(party.text())) party.clear();
    }
}

void Book::setCentre(const Value &p, const Value &c, const Value &s)
{
    centre.clear();                                       // the three are looked up once they are together
    project = p;
    subcentre = s;
    centre = c;
}

void Book::centreChanged()
{
    if (asks(project) || asks(centre) || asks(subcentre)) {
        const auto chosen = fdmcnt.pickCentre();
        return setCentre(chosen.proyecto, chosen.centro, chosen.subcentro);
    }
    if (project.isEmpty() || centre.isEmpty() || subcentre.isEmpty()) return;
    const bool ownOnly = fdm.sucursal &&
                         fdm.enabled("CONTABILIDAD", "COMPROBANTES", "FILTRAR CENTROS DE COSTO POR AGENCIA");
    if (fdm.Quorvan.row(
            "select 1 from SUBCENTROS where PROY_COD = ? and CENT_COD = ? and SUBC_COD = ? and (SUCU_ID in (0, ?) or ? = 0)",
            {project, centre, subcentre, fdm.sucursal, int(ownOnly)}))
        return;
    tell("Centro-subcentro no encontrado.");
    setCentre({}, {}, {});
}

void Book::withhold()
{
    if (base.amount() == 0 || percent.amount() <= 0) return;
    const Amount amount = base * percent / 100;
    debit = amount > 0 ? amount : Amount(0);
    credit = amount < 0 ? -amount : Amount(0);
}

// A double click asks too, and a picker left without a choice changes nothing.
void Book::choose(Field &f)
{
    if (&f == &account) return pickAccount(account, chart_);
    if (&f == &party) {
        const QString chosen = fdmter.pickParty(f.text());
        if (!chosen.isEmpty()) party = chosen;
    } else if (const auto c = fdmcnt.pickCentre()) {
        lines.edit();
        setCentre(c.proyecto, c.centro, c.subcentro);
    }
}

// ---- lines

[[noreturn]] static void refuse(const QString &text)
{
    tell(text);
    throw Cancelled();
}

void Book::check()
{
    const bool empty = debit.amount() == 0 && credit.amount() == 0;
    if (account.isEmpty()) {
        if (!empty) refuse("Debe indicar una cuenta para el movimiento.");
        return lines.cancel();
    }
    lastNote_ = note;
    lastReference_ = reference;
    lastParty_ = party;
    const Row rules = rulesOf("CUEN_RETENCION, CUEN_TERCERO, CUEN_CENTRO");
    if (!rules) return;
    const bool withholds = rules[0].text() == "S";
    if ((withholds || rules[1].text() == "S") && party.isEmpty()) refuse("Debe indicar un NIT para el movimiento.");
    if (withholds && base.amount() == 0) refuse("Debe indicar una base para el movimiento.");
    if (withholds && percent.amount() == 0) refuse("Debe indicar un porcentaje para el movimiento.");
    if (rules[2].text() == "S" && (project.isEmpty() || centre.isEmpty() || subcentre.isEmpty()))
        refuse("Debe indicar un Proyecto-Centro-Subcentro para el movimiento.");
    if (empty)
        refuse("Debe indicar un valor débito o crédito para la cuenta " + account.text() +
               " o eliminar el registro completo.");
}

void Book::leave()
{
    lines.leave();
    if (!account.isEmpty()) check();
}

bool Book::complete()
{
    for (int row = 0; row < lines.count(); ++row) {
        if (!account.at(row).isEmpty() || (debit.at(row).amount() == 0 && credit.at(row).amount() == 0)) continue;
        lines.moveTo(row);
        tell("Debe indicar una cuenta para el movimiento.");
        return false;
    }
    return true;
}

void Book::fillBalance()
{
    if (debit.amount() != 0 || credit.amount() != 0) return;
    lines.edit();
    const Amount difference = lines.sum(debit).amount() - lines.sum(credit).amount();
    debit = difference > 0 ? Amount(0) : -difference;
    credit = difference > 0 ? difference : Amount(0);
}
