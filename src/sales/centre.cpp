#include "centre.h"
#include "services/dmfact.h"
#include "shell/dm.h"
#include "toolkit/button.h"
#include "toolkit/fields.h"
#include "toolkit/form.h"

CostCentre::CostCentre(Sale &sale, Form &f, const QString &text)
    : centro(sale.header("PROY"), sale.header("CENTRO"), sale.header("SUBC"), sale.CPantalla), REFERENCIA(sale.header("REFERENCIA")),
      NEGOCIO(sale.header("NEGOCIO")), NUMNEG(sale.header("NUMNEG")),
      panel(f.panel("Centro de costos",
          Column(centro.edits(), Line(Gap(), Button("F5:Continuar", [this] { done(); }))))),
      asks(Sale::on("DOCUMENTOS", "PREGUNTAR CENTRO DE COSTOS EN DOCUMENTOS DE VENTAS")), s(sale), form(f), missing(text)
{
    panel.ends().onClose([this] {
        if (!centro.SUBC.readOnly) nameIt();
        form.go(s.PTVT_ID);
    });
    NEGOCIO.onChange([this] { salesProject(); });
    s.CFactura.afterInsert([this] { header_.forget(); });
}

void CostCentre::asked() { if (asks) panel.open(); }

void CostCentre::require()
{
    const bool project = NUMNEG.missing || !NEGOCIO.visible || !NEGOCIO.isEmpty();
    const bool centre = !asks || centro.SUBC.missing || centro.complete();
    if (!project) {
        form.go(NEGOCIO);
        tell("Debe indicar un proyecto válido en la cotización.");        // an order says so, too
    }
    if (!centre) {
        if (project) panel.open();                        // a project brings its own
        tell(missing);
    }
    if (!project || !centre) throw Cancelled();
}

// What was stored without one may stay so.
void CostCentre::done()
{
    if (!s.isChange() && !centro.complete()) return tell(missing);
    panel.close();
}

void CostCentre::nameIt()
{
    const bool whole = !centro.PROY.isEmpty() && !centro.CENTRO.isEmpty() && !centro.SUBC.isEmpty();
    if (whole && REFERENCIA.text() != centro.text()) REFERENCIA = centro.text();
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

void CostCentre::followCustomer()
{
    if (NEGOCIO.isEmpty()) return;
    const Value nit = fdm.Quorvan.value("select PRVT_NIT from PROYECTOS_VENTAS where PRVT_NUMERO = ?", {NEGOCIO});
    if (!nit.isEmpty() && nit.text() != s.TERC_NIT.text()) NEGOCIO.clear();
}

void CostCentre::salesProject()
{
    const bool priced = !s.CDetalle.isEmpty();            // in that currency
    if (!s.taking) header_.giveBack([&](const Field &f) { return &f == &s.MONEDA && priced; });
    if (NEGOCIO.isEmpty()) return NUMNEG.clear();
    const Row r = fdm.Quorvan.row(
        "select PRVT_NIT, PRVT_MONEDA, PRVT_PROY, PRVT_CENTRO, PRVT_SUBC, PRVT_ANULADO from PROYECTOS_VENTAS where PRVT_NUMERO = ?",
        {NEGOCIO});
    if (!s.taking && (!r || r[5].text() == "S")) {
        tell("El proyecto " + NEGOCIO.text() + (r ? " fue anulado." : " no existe."));
        return NEGOCIO.clear();
    }
    if (!s.taking && s.TERC_NIT.readOnly && !s.CDetalle.isEmpty() && r[0].text() != s.TERC_NIT.text()) {
        tell("Debe borrar antes el detalle de la factura para poder cambiar el cliente.");
        return NEGOCIO.clear();
    }
    if (!takeReference() || s.taking) return;             // the document from which it comes brings the rest
    s.TERC_NIT = r[0];
    if (NEGOCIO.isEmpty()) return;                        // he was refused, and it went with him
    header_.take({&s.MONEDA, &centro.PROY, &centro.CENTRO, &centro.SUBC, &REFERENCIA}, [&] {
        if ((s.type == Cotizacion || Sale::originCurrency()) && s.MONEDA.enabled) s.MONEDA = r[1];
        centro.take(r[2], r[3], r[4]);
        nameIt();
    });
}
