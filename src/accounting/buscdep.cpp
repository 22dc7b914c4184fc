// The depreciations of each month, and the disposals.
#include "database/names.h"
#include "services/dmcnt.h"
#include "toolkit/button.h"
#include "toolkit/fields.h"
#include "toolkit/form.h"
#include "toolkit/grid.h"

struct Tfbuscdep : Form {
    DataSet busqueda{"busqueda"}, CDeprecia{"CDeprecia"};
    Field &CONCEPTO = busqueda.memory("CONCEPTO", Kind::Text, 60), &FECHA = busqueda.memory("FECHA", Kind::Text, 8);
    FIELDS(CDeprecia, TICO_COD, PRCO_PREF, ENCO_NUMERO, ENCO_CONSEC, DEPR_FECHA, DEPR_CONC)

    Tfbuscdep() : Form("Depreciaciones", {715, 400})
    {
        busqueda.open();
        CDeprecia
            .select("select DEPR_ID, TICO_COD, PRCO_PREF, ENCO_NUMERO, ENCO_CONSEC, DEPR_FECHA, DEPR_CONC "
                    "from DEPRECIACION where " + plainSql("coalesce(DEPR_CONC, '')") + " like '%' || cast(:CONCEPTO as varchar(60)) || '%' "
                    "and DEPR_FECHA >= cast(:FECHA as varchar(8)) "
                    "order by TICO_COD desc, PRCO_PREF desc, ENCO_NUMERO desc")
            .onlyRead();
        content(Column(
            Line(Edit(CONCEPTO, "Concepto:").grows(), Edit(FECHA, "Fecha:"), Button("Buscar", [this] { search(); })),
            Grid(CDeprecia,
                {{TICO_COD, "Comp."},
                    {PRCO_PREF, "Pref."},
                    {ENCO_NUMERO, "Número"},
                    GridColumn(DEPR_FECHA, "Fecha").letters(9),
                    {DEPR_CONC, "Concepto"}})
                .sorts()
                .file("Depreciaciones"),
            Line(Navigator(CDeprecia, "first prior next last"),
                Gap(),
                Button("F3: Borrar", [this] { remove(); }),
                Button("F4:Comprobante",
                    [this] {
                        if (!CDeprecia.isEmpty()) fdmcnt.openVoucher(ENCO_CONSEC.text());
                    }),
                Button("F6: Nuevo", [] { open("Tfcalculadep"); }),
                Button("Esc: Salir", [this] { close(); }))));
        onKey("F5", [] { open("Tfcalculadep"); });
        onKey("Shift+F12", [this] { go(CONCEPTO); });
        onActivate([this] { CDeprecia.refresh(); });
        search();
    }
    void search()
    {
        CDeprecia.parameters = {{"CONCEPTO", CONCEPTO.text()}, {"FECHA", FECHA.text()}};
        CDeprecia.reopen();
    }
    void remove()
    {
        if (CDeprecia.isEmpty()) return;
        fdm.require("CONTABILIDAD", 32);
        const QString voucher = QStringList{TICO_COD.text(), PRCO_PREF.text(), ENCO_NUMERO.text()}.join(' ');
        if (!confirm("Desea borrar definitivamente la depreciación " + voucher + "?")) return;
        CDeprecia.remove();
        CDeprecia.applyUpdates();
    }
};
FORM(Tfbuscdep)
