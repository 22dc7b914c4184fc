#include "negocio.h"
#include "copies.h"
#include "parties/buscclie.h"
#include "services/dmfact.h"
#include "services/dmter.h"
#include "toolkit/button.h"
#include "toolkit/fields.h"

ProjectForm::ProjectForm(const QString &title, QSize size) : Form(title, size)
{
    CNegocio.from(fdmfact.TNegocio);
    CGrupos.from(fdmfact.TGrupvtas);
    CLineas.select("select * from LINEAS_VENTAS order by GRVT_ID, LNVT_ID");
    CMoneda.select("select * from TIPOS_MONEDA order by TIMO_COD");
    LNVT_ID.within(GRVT_ID, CLineas["GRVT_ID"]);
    PRVT_NIT.searches(buscar_cliente);
    PRVT_NIT.onChange([this] { nameCustomer(); });
    NOMTERC.readOnly = true;
    DataSet::refreshAll({&CGrupos, &CLineas, &CMoneda});
    CPantalla.open();
    onActivate([this] {
        DataSet::refreshAll({&CGrupos, &CLineas});
        if (const QString nit = std::exchange(fdmter.nit_elegido, {}); !nit.isEmpty()) PRVT_NIT.renew(nit);
    });
}

void ProjectForm::arrange(QWidget &buttons)
{
    content(Column(Line(Edit(PRVT_NUMERO, "Número:").width(100), Edit(PRVT_NOMBRE, "Descripción:").grows(),
                       Edit(PRVT_FECINI, "Fecha inicio:").width(118)),
        Line(Edit(PRVT_NIT, "Cliente:").width(140).opens("Buscar clientes"),
            Edit(NOMTERC, " ").grows()),
        Line(Lookup(GRVT_ID, "Grupo venta:", CGrupos, "GRVT_ID", "GRVT_NOM").opens("Grupos y líneas", "Tfgrupvtas").grows(),
            Lookup(LNVT_ID, "Linea venta:", CLineas, "LNVT_ID", "LNVT_NOM").grows(),
            Lookup(PRVT_MONEDA, "Moneda:", CMoneda, "TIMO_COD", "TIMO_NOMBRE").width(130)),
        Memo(PRVT_OBS, "Observación:"), centro.edits(), buttons));
}

void ProjectForm::nameCustomer() { NOMTERC = fdmter.nom_tercero(PRVT_NIT.text()); }

KeyButton &ProjectForm::saves() { return Button("F2: Grabar", [this] { save(); }); }

void ProjectForm::save()
{
    CNegocio.post();
    if (!CNegocio.applyUpdates()) return;
    replicateSalesProjects(GRVT_ID.text());
    close();
}
