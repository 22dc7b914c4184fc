#include "centrefields.h"
#include "services/dmcnt.h"
#include "toolkit/fields.h"
#include "toolkit/form.h"

static QWidget &row(Field &code, Field &name, const QString &label)
{
    name.readOnly = true;
    return Line(Edit(code, label).width(80), Edit(name, " ").width(260));
}

static void searches(Field &project, Field &centre, Field *subcentre, std::function<void(const Tfdmcnt::Centro &)> take)
{
    for (Field *f : {&project, &centre, subcentre})
        if (f) f->searches([f, take](const QString &) {
            const auto chosen = fdmcnt.pickCentre();
            if (chosen) take(chosen);
            return chosen ? f->value() : Value();
        });
}
void picksCentre(Field &project, Field &centre, Field *subcentre)
{
    searches(project, centre, subcentre, [&project, &centre, subcentre](const auto &chosen) {
        project.data.change([&] {
            project = chosen.proyecto;
            centre = chosen.centro;
            if (subcentre) *subcentre = chosen.subcentro;
        });
    });
}

CentreFields::CentreFields(Field &project, Field &centre, Field &subcentre, DataSet &names)
    : PROY(project), CENTRO(centre), SUBC(subcentre), NOMPROY(names.memory("NOMPROY", Kind::Text)),
      NOMCENTRO(names.memory("NOMCENTRO", Kind::Text)), NOMSUBC(names.memory("NOMSUBC", Kind::Text))
{
    searches(PROY, CENTRO, &SUBC, [this](const auto &c) { take(c.proyecto, c.centro, c.subcentro); });
    PROY.onChange([this] { this->project(); });
    CENTRO.onChange([this] { this->centre(); });
    SUBC.onChange([this] { this->subcentre(); });
}

QWidget &CentreFields::edits()
{
    return Column(
        row(PROY, NOMPROY, "Centro costos:"), row(CENTRO, NOMCENTRO, "Centro:"), row(SUBC, NOMSUBC, "Subcentro:"));
}

bool CentreFields::complete()
{
    subcentre();                                          // its project may have changed since
    return !PROY.isEmpty() && !CENTRO.isEmpty() && !SUBC.isEmpty();
}

void CentreFields::take(const Value &project, const Value &centre, const Value &subcentre)
{
    PROY.put(project);
    CENTRO.put(centre);
    SUBC.put(subcentre);
    this->subcentre();
}

void CentreFields::project()
{
    if (PROY.isEmpty()) return;
    if (!fdm.Quorvan.row("select PROY_NOM from PROYECTOS where PROY_COD = ?", {PROY}))
        tell("No se encontró el centro de costos especificado.");
    const Value first = fdm.Quorvan.value("select min(CENT_COD) from CENTROS where PROY_COD = ?", {PROY});
    if (!first.isNull()) CENTRO = first;
}

void CentreFields::centre()
{
    if (CENTRO.isEmpty()) return;
    if (!fdm.Quorvan.row("select CENT_NOM from CENTROS where CENT_COD = ? and PROY_COD = ?", {CENTRO, PROY}))
        tell("No se encontró el subcentro de costos especificado.");
}

void CentreFields::subcentre()
{
    if (PROY.isEmpty() || CENTRO.isEmpty() || SUBC.isEmpty()) {
        for (Field *name : {&NOMPROY, &NOMCENTRO, &NOMSUBC}) name->clear();
        return;
    }
    if (fdmcnt.valide_centro(PROY.text(), CENTRO.text(), SUBC.text())) return nameThem();
    CENTRO.clear();
    SUBC.clear();
}

void CentreFields::nameThem()
{
    NOMPROY = fdmcnt.nom_proyecto(PROY.text());
    NOMCENTRO = fdmcnt.nom_centro(PROY.text(), CENTRO.text());
    NOMSUBC = fdmcnt.nom_subcentro(PROY.text(), CENTRO.text(), SUBC.text());
}
