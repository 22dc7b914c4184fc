#include "centre.h"
#include "dmfact.h"
#include "accounting/dmcnt.h"
#include "shell/dm.h"
#include "shell/handoff.h"
#include "toolkit/button.h"
#include "toolkit/fields.h"
#include "toolkit/form.h"

static QWidget &row(Field &code, Field &name, const QString &label)
{
    name.readOnly = true;
    return Line(Edit(code, label).width(80).onDoubleClick([&code] { code = "?"; }), Edit(name, " ").width(260));
}

CostCentre::CostCentre(Sale &sale, Form &f, const QString &text)
    : PROY(sale.header("PROY")), CENTRO(sale.header("CENTRO")), SUBC(sale.header("SUBC")),
      REFERENCIA(sale.header("REFERENCIA")), NEGOCIO(sale.header("NEGOCIO")),
      NUMNEG(sale.header("NUMNEG")),
      panel(f.panel("Centro de costos",
          Column(row(PROY, sale.CPantalla.memory("NOMPROY", Kind::Text), "Centro costos:"),
              row(CENTRO, sale.CPantalla.memory("NOMCENTRO", Kind::Text), "Centro:"),
              row(SUBC, sale.CPantalla.memory("NOMSUBC", Kind::Text), "Subcentro:"),
              Line(Gap(), Button("F5:Continuar", [this] { done(); }))))),
      asks(Sale::on("DOCUMENTOS", "PREGUNTAR CENTRO DE COSTOS EN DOCUMENTOS DE VENTAS")), s(sale), form(f),
      NOMPROY(sale.CPantalla["NOMPROY"]), NOMCENTRO(sale.CPantalla["NOMCENTRO"]), NOMSUBC(sale.CPantalla["NOMSUBC"]),
      missing(text)
{
    panel.ends().onClose([this] {
        if (!PROY.isEmpty() && !CENTRO.isEmpty() && !SUBC.isEmpty()) nameIt();
        form.go(s.PTVT_ID);
    });
    PROY.onChange([this] { project(); });
    CENTRO.onChange([this] { centre(); });
    SUBC.onChange([this] { subcentre(); });
    NEGOCIO.onChange([this] { salesProject(); });
}

void CostCentre::asked() { if (asks) panel.open(); }

void CostCentre::require()
{
    const bool project = NUMNEG.missing || !NEGOCIO.visible || !NEGOCIO.isEmpty();
    const bool centre = !asks || SUBC.missing || complete();
    if (!project) tell("Debe indicar un proyecto válido en la cotización.");              // an order says so, too
    if (!centre) tell(missing);
    if (!project || !centre) throw Cancelled();
}

bool CostCentre::complete()
{
    subcentre();                                          // its project may have changed since
    return !PROY.isEmpty() && !CENTRO.isEmpty() && !SUBC.isEmpty();
}

void CostCentre::done()
{
    if (!complete()) return tell(missing);
    panel.close();
}
void CostCentre::nameIt() { REFERENCIA = PROY.text() + "-" + CENTRO.text() + "-" + SUBC.text(); }

void CostCentre::pick()
{
    Form::give(handoff.seleccion_cuenta, true);
    if (Form::exec("Tfcentros") != Form::Ok) {
        for (Field *f : {&PROY, &CENTRO, &SUBC}) if (f->text().startsWith('?')) f->clear();
        return;
    }
    PROY = std::exchange(fdmcnt.proyecto_elegido, {});
    CENTRO = std::exchange(fdmcnt.centro_elegido, {});
    SUBC = std::exchange(fdmcnt.subcentro_elegido, {});
}

void CostCentre::project()
{
    if (PROY.text().startsWith('?')) return pick();
    if (PROY.isEmpty()) return;
    if (!fdm.Quorvan.row("select PROY_NOM from PROYECTOS where PROY_COD = ?", {PROY}))
        tell("No se encontró el centro de costos especificado.");
    const Value first = fdm.Quorvan.value("select min(CENT_COD) from CENTROS where PROY_COD = ?", {PROY});
    if (!first.isNull()) CENTRO = first;
}

void CostCentre::centre()
{
    if (CENTRO.text().startsWith('?')) return pick();
    if (CENTRO.isEmpty()) return;
    if (!fdm.Quorvan.row("select CENT_NOM from CENTROS where CENT_COD = ? and PROY_COD = ?", {CENTRO, PROY}))
        tell("No se encontró el subcentro de costos especificado.");
}

void CostCentre::subcentre()
{
    const QString project = PROY.text(), centre = CENTRO.text(), subcentre = SUBC.text();
    if (subcentre.startsWith('?')) return pick();
    if (project.isEmpty() || centre.isEmpty() || subcentre.isEmpty()) return;
    if (!fdmcnt.valide_centro(project, centre, subcentre)) {
        CENTRO.clear();
        SUBC.clear();
        return;
    }
    NOMPROY = fdmcnt.nom_proyecto(project);
    NOMCENTRO = fdmcnt.nom_centro(project, centre);
    NOMSUBC = fdmcnt.nom_subcentro(project, centre, subcentre);
}

// ---- sales projects

void CostCentre::tomar_negocio()
{
    const QString chosen = std::exchange(fdmfact.negocio_elegido, {});
    if (!chosen.isEmpty()) NEGOCIO = chosen;
}

// Shown now, and taken when it is stored: others may be quicker.
bool CostCentre::takeReference()
{
    if (NUMNEG.missing) return true;
    NUMNEG = fdm.Quorvan.value("select PROJECT_REFERENCE(?, ?) from RDB$DATABASE", {int(s.type), NEGOCIO});
    if (!NUMNEG.isNull()) return true;
    tell("El proyecto " + NEGOCIO.text() + " ya tiene nueve " + (s.type == Cotizacion ? "cotizaciones" : "pedidos") +
         " y no admite más.");
    NEGOCIO.clear();
    return false;
}

void CostCentre::salesProject()
{
    if (NEGOCIO.isEmpty() || !takeReference()) return;
    const Row r = fdm.Quorvan.row(
        "select PRVT_NIT, PRVT_MONEDA, PRVT_PROY, PRVT_CENTRO, PRVT_SUBC from PROYECTOS_VENTAS where PRVT_NUMERO = ?",
        {NEGOCIO});
    if (!r) return;
    s.TERC_NIT = r[0];
    // lines keep that of their prices
    if ((s.type == Cotizacion || Sale::originCurrency()) && s.MONEDA.enabled) s.MONEDA = r[1];
    PROY = r[2];
    CENTRO = r[3];
    SUBC = r[4];
    nameIt();
}
