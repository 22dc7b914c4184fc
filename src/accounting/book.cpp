#include "book.h"
#include "services/charts.h"
#include "services/dmcnt.h"
#include "services/dmter.h"
#include "services/rounding.h"

Book::Book(Chart chart, const char *name, const Columns &c, const Rules &rules, Field &usualNote, Field &usualReference)
    : chart(chart),
      lines(name),
      item(lines[c.item]),
      account(lines[c.account]),
      party(lines[c.party]),
      project(lines[c.project]),
      centre(lines[c.centre]),
      subcentre(lines[c.subcentre]),
      note(lines[c.note]),
      reference(lines[c.reference]),
      category(lines[c.category]),
      base(lines[c.base]),
      percent(lines[c.percent]),
      debit(lines[c.debit]),
      credit(lines[c.credit]),
      article(lines[c.article]),
      accountName(lines.calculated("NOMCUENTA", Kind::Text, [this] { return rule(Name); })),
      partyName(lines.calculated("NOMTERCERO",
          Kind::Text,
          [this] {
              if (party.isEmpty()) return Value();
              if (!parties_.contains(party.text()))
                  parties_[party.text()] =
                      fdm.Quorvan.value("select TERC_NOM from TERCEROS where TERC_NIT = ?", {party});
              return parties_[party.text()];
          })),
      centreName(lines.calculated("NOMCENTRO",
          Kind::Text,
          [this] {
              if (project.isEmpty() || centre.isEmpty()) return Value();
              const QString which = QStringList{project.text(), centre.text(), subcentre.text()}.join('-');
              if (!centres_.contains(which))
                  centres_[which] = fdm.Quorvan.value(
                      "select PROY_NOM || ' / ' || CENT_NOM || coalesce(' / ' || SUBC_NOM, '') from PROYECTOS P "
                      "join CENTROS C on C.PROY_COD = P.PROY_COD and C.CENT_COD = ? left join SUBCENTROS S "
                      "on S.PROY_COD = P.PROY_COD and S.CENT_COD = C.CENT_COD and SUBC_COD = ? where P.PROY_COD = ?",
                      {centre, subcentre, project});
              return centres_[which];
          })),
      rules_(rules),
      usualNote_(usualNote),
      usualReference_(usualReference)
{
    // A line that was visited is checked like one that was changed.
    const auto checkVisited = [this] { if (!account.isEmpty()) check(); };
    lines
        .beforePost([this] {
            check();
            for (Field *f : {&debit, &credit}) if (f->isEmpty()) *f = 0;  // balances subtract one from the other
        })
        .beforeScroll(checkVisited)
        .beforeInsert(checkVisited);

    account.onChange([this] { known_.remove(account.text()); });    // it may have been created or changed on the way
    holdsAccount(account, chart);
    party.onChange([this] { if (party == "\"") party = lastParty; });
    holdsParty(party);
    for (Field *f : {&project, &centre, &subcentre})
        f->searches([this, f](const QString &) {
            const auto c = fdmcnt.pickCentre();
            if (c) setCentre(c.proyecto, c.centro, c.subcentro);
            return c ? f->value() : Value();
        });
    onChange({&project, &centre, &subcentre}, [this] { centreChanged(); });
    note.onChange([this] { if (note == "\"") note = lastNote_; });
    reference.onChange([this] { if (reference == "\"") reference = lastReference_; });
    debit.onChange([this] { if (debit.amount() != 0 && credit.amount() != 0) credit = 0; });
    credit.onChange([this] { if (credit.amount() != 0 && debit.amount() != 0) debit = 0; });
    percent.onChange([this] { withhold(); });
    base.onChange([this] {
        const bool own = rules_.ownChart;
        const Row usual = own ? Row{{rule(LeastBase), rule(Percent)}}
                              : fdm.Quorvan.row(
                                  "select CUEN_BASEMIN, CUEN_PORC from CUENTAS where CUEN_COD = ?", {account});
        const Amount counts = own && base.amount() < 0 ? -base.amount() : base.amount();
        if (usual && !usual[1].isNull() && percent.amount() == 0 && counts >= usual[0].amount()) percent = usual[1];
        else withhold();
    });
}

GridView &Book::grid(const std::vector<GridColumn> &more)
{
    const auto atEnd = [this](Field &f, const std::function<void()> &fill) {
        return [this, &f, fill] { if (lines.editing() && !account.isEmpty() && f.isEmpty()) fill(); };
    };
    const auto blankZero = [](const Value &v) { return v.amount() == 0 ? QString() : v.amount().text(2, true); };
    std::vector<GridColumn> columns{GridColumn(account, "Cuenta").letters(10),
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
            GridColumn(credit, "Crédito").sum().format(blankZero)};
    if (rules_.voucher) {
        for (auto [column, last] : {std::pair{1, 7}, {2, 3}, {3, 3}, {5, 10}}) columns[size_t(column)].remembers(last);
        columns[7].pick([this] { return categories(); });
        std::swap(columns[6], columns[7]);                // the category before the reference
        columns[8].sum();
        columns[2].title = "Proy.";
        if (chart == Chart::Local) columns[0].title = "Código";
    }
    columns.insert(columns.end(), more.begin(), more.end());
    GridView &g = Grid(lines, columns);
    if (!locked_) g.grows();
    g.onLeave(party, atEnd(party, [this] { if (rule(NeedsParty).text() == "S") party = lastParty; }))
        .onLeave(note, atEnd(note, [this] { note = usualNote_; }))
        .onLeave(reference, atEnd(reference, [this] { reference = usualReference_; }));
    return g;
}

static const QString rules = "select CUEN_NOM, CUEN_RETENCION, CUEN_TERCERO, CUEN_CENTRO, CUEN_TIPO, CUEN_BASEMIN, "
                             "CUEN_PORC, CUEN_COD from %1 where CUEN_COD in (%2)";

Value Book::rule(Rule r) const
{
    if (account.isEmpty()) return {};
    auto known = known_.constFind(account.text());
    if (known == known_.constEnd())
        known = known_.insert(account.text(), fdm.Quorvan.row(rules.arg(chartOf(chart).table, "?"), {account}));
    return (*known)[r];
}

void Book::learn()
{
    known_.clear();
    Values accounts;
    lines.eachRow([&] {
        if (std::find(accounts.begin(), accounts.end(), account.value()) == accounts.end()) accounts.push_back(account);
    });
    if (accounts.empty()) return;
    const QString marks = QString("?, ").repeated(int(accounts.size())).chopped(2);
    for (const Row &r : fdm.Quorvan.select(rules.arg(chartOf(chart).table, marks), accounts)) known_[r[7].text()] = r;
}

void Book::lock()
{
    locked_ = true;
    lines.onlyRead();
}

// ---- what is typed

void holdsParty(Field &f)
{
    f.searches([](const QString &words) { return fdmter.pickParty(words); });
    f.onChange([&f] {
        if (f.isEmpty() || fdmter.existe_nit(f.text())) return;
        if (!ask("Tercero no encontrado. Desea crearlo?")) return f.clear();
        fdmter.nit_elegido = f.text();
        if (const auto creates = Form::make("Tfnvotercero")) creates->exec();
        fdmter.nit_elegido.clear();
        if (!fdmter.existe_nit(f.text())) f.clear();
    });
}

void Book::setCentre(const Value &p, const Value &c, const Value &s)
{
    lines.change([&] {
        project = p;
        centre = c;
        subcentre = s;
    });
}

void Book::centreChanged()
{
    if (project.isEmpty() || centre.isEmpty() || subcentre.isEmpty()) return;
    if (!rules_.subcentre) {
        if (!fdmcnt.valide_centro(project.text(), centre.text(), subcentre.text())) {
            subcentre.clear();
            if (chart == Chart::Local) centre.clear();
        }
        return;
    }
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
    const Exact exact = base * percent / 100;
    const Amount amount = rules_.rounding ? redondeo(exact, *rules_.rounding) : Amount(exact);
    lines.change([&] {
        debit = amount > 0 ? amount : Amount(0);
        credit = amount < 0 ? -amount : Amount(0);
    });
}

void Book::choose(Field &f) { if (!locked_) f.find(f.text()); }

// ---- lines

void Book::check()
{
    if (locked_) return;
    const bool empty = debit.amount() == 0 && credit.amount() == 0;
    if (account.isEmpty()) {
        if (!empty) refuseAt(account, "Debe indicar una cuenta para el movimiento.");
        return lines.cancel();
    }
    lastNote_ = note;
    lastReference_ = reference;
    if (!party.isEmpty()) lastParty = party;              // inventory and sales have none
    if (rule(Withholds).isNull()) return;                 // an account that isn't there yet
    const auto needs = [this](Rule r) { return rule(r).text() == "S"; };
    if ((needs(Withholds) || needs(NeedsParty)) && party.isEmpty()) refuseAt(party, "Debe indicar un NIT para el movimiento.");
    if (needs(Withholds) && base.amount() == 0) refuseAt(base, "Debe indicar una base para el movimiento.");
    if (needs(Withholds) && percent.amount() == 0) refuseAt(percent, "Debe indicar un porcentaje para el movimiento.");
    if (needs(NeedsCentre) && (project.isEmpty() || centre.isEmpty() || (rules_.subcentre && subcentre.isEmpty())))
        refuseAt(project.isEmpty() ? project : centre.isEmpty() ? centre : subcentre,
            QString("Debe indicar un Proyecto-Centro%1 para el movimiento.").arg(rules_.subcentre ? "-Subcentro" : ""));
    if (rules_.article && article.isEmpty() && QStringList{"I", "A"}.contains(rule(Type).text()))
        refuseAt(article, "Debe indicar un Artículo para el movimiento.");
    if (empty && rules_.amount)
        refuseAt(debit, "Debe indicar un valor débito o crédito para la cuenta " + account.text() +
               " o eliminar el registro completo.");
}

void Book::leave()
{
    lines.leave();
    if (!account.isEmpty()) check();
}

QString Book::incomplete()
{
    learn();
    for (int row = 0; row < lines.count(); ++row) {
        const QString typed = account.at(row).text();
        const bool missing = typed.isEmpty() && (debit.at(row).amount() != 0 || credit.at(row).amount() != 0);
        if (!missing && (typed.isEmpty() || known_.value(typed))) continue;
        lines.moveTo(row);
        return missing ? "Debe indicar una cuenta para el movimiento." : QString("La cuenta %1%2 no existe.").arg(chartOf(chart).sign, typed);
    }
    return {};
}

void Book::fillBalance()
{
    if (locked_ || debit.amount() != 0 || credit.amount() != 0) return;
    lines.edit();
    // of the other lines: this one may have had an amount
    const Amount difference = lines
                                  .sum([this, mine = item.value()] {
                                      return item.value() == mine ? Amount(0) : Amount(debit - credit);
                                  })
                                  .amount();
    lines.change([&] {
        debit = difference > 0 ? Amount(0) : -difference;
        credit = difference > 0 ? difference : Amount(0);
    });
}

// ---- both

Books::Books(const QString &title, QSize size, const char *name, const char *note, const char *reference,
    const Book::Columns &columns, const Book::Rules &rules)
    : Form(title, size), header(name), local(Chart::Local, "CLocal", columns, rules, header[note], header[reference]),
      niif(Chart::Niif, "CNiif", columns, rules, header[note], header[reference])
{
    keeps(header);
    asksToLeave("Desea salir del comprobante y perder los movimientos que no ha grabado?");
}

QWidget &Books::pages(const std::function<QWidget &(Book &)> &page)
{
    tabs_ = &Tabs({{"Dec.2649", &page(local)}, {"NIIF", &page(niif)}});
    return *tabs_;
}

bool Books::right(std::initializer_list<Book *> books, const char *niifSign)
{
    const auto wrong = [&](Book &b) {
        b.leave();
        if (const QString why = b.incomplete(); !why.isEmpty()) {
            tabs_->setCurrentIndex(&b == &niif);
            go(b.account);
            tell(why);
            return true;
        }
        if (b.balanced() || fdm.enabled("CONTABILIDAD", "GENERAL", "PERMITIR COMPROBANTES DESCUADRADOS")) return false;
        tell(QString("No puede grabar un comprobante %1descuadrado").arg(b.chart == Chart::Niif ? niifSign : ""));
        return true;
    };
    for (Book *b : books) {
        if (!allowed(*b)) continue;
        bool bad = true;
        can([&] { bad = wrong(*b); });
        if (!bad) continue;
        tabs_->setCurrentIndex(b == &niif);
        return false;
    }
    return true;
}
