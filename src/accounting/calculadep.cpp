// Depreciates all assets by a month. Those that wear by what they produce wait for their units.
#include "services/dmcnt.h"
#include "toolkit/button.h"
#include "toolkit/fields.h"
#include "toolkit/form.h"
#include "toolkit/grid.h"
#include "voucherhead.h"

struct Tfcalculadep : Form {
    DataSet CDeprecia{"CDeprecia"}, CUnidades{"CUnidades"};
    FIELDS(CDeprecia, DEPR_ID, DEPR_CONC, DEPR_REFER)
    FIELDS(CUnidades, DEPU_ITEM, ACFJ_COD, DEPU_UNIDADES)
    Field &DESCRIPCION = CUnidades.memory("DESCRIPCION", Kind::Text, 60),
          &FECULT = CUnidades.memory("FECULT", Kind::Text, 8), &UNIREST = CUnidades.memory("UNIREST", Kind::Integer);
    VoucherHead head{CDeprecia, "DEPR_FECHA"};
    GridView &unidades = Grid(CUnidades,
        {GridColumn(DEPU_ITEM, "#").letters(4),
            {ACFJ_COD, "Activo"},
            {DESCRIPCION, "Descripción"},
            {FECULT, "Ult.Dep."},
            {UNIREST, "Uni.Rest."},
            {DEPU_UNIDADES, "Unidades"}});
    Panel *producidas = nullptr;

    Tfcalculadep() : Form("Cálculo depreciación", {620, 330})
    {
        CDeprecia.from(fdmcnt.TDeprecia).afterInsert([this] { DEPR_ID = 0; });
        CDeprecia.parameters["ID"] = 0;
        CUnidades.from(fdmcnt.TDepunidad).detailOf(CDeprecia, {"DEPR_ID"});
        CDeprecia.open();
        CDeprecia.insert();
        for (Field *f : {&DEPU_ITEM, &ACFJ_COD, &DESCRIPCION, &FECULT, &UNIREST}) f->readOnly = true;

        content(Column(head.box(),
            Line(Edit(DEPR_CONC, "Concepto:").grows(), Edit(DEPR_REFER, "Referencia:")),
            Gap(),
            Line(Gap(), Button("F2: Grabar", [this] { start(); }), Button("Esc: Cancelar", [this] { forget(); }))));
        KeyButton &continuar = Button("Continuar", [this] { check(); save(); });
        continuar.key = Qt::Key_F2;
        unidades.height(6).setMinimumWidth(560);
        producidas = &panel("Activos a depreciar en unidades/horas producción",
            Column(unidades, Line(Navigator(CUnidades, "first prior next last delete"), Gap(), continuar)));
    }
    void start()
    {
        const Rows worn = fdm.Quorvan.select(
            "select ACTIVO, FECULT, UNIREST, ACFJ_DESC from ULTIMA_DEPRECIACION_UNIDADES(?) "
            "join ACTIVOS_FIJOS on ACFJ_COD = ACTIVO order by ACTIVO", {head.FECHA});
        CUnidades.removeAll();
        if (worn.empty()) return save();
        int item = 0;
        for (const Row &r : worn) {
            CUnidades.append();
            DEPU_ITEM = ++item;
            ACFJ_COD = r[0];
            DESCRIPCION = r[3];
            FECULT = r[1];
            UNIREST = r[2];
            DEPU_UNIDADES = 0;
            CUnidades.post();
        }
        CUnidades.first();
        producidas->open(&unidades);
        unidades.go(DEPU_UNIDADES);
    }
    void check()
    {
        CUnidades.leave();
        for (int i = 0; i < CUnidades.loaded(); ++i) {
            if (DEPU_UNIDADES.at(i).integer() > 0) continue;
            CUnidades.moveTo(i);
            refuseAt(DEPU_UNIDADES, "Debe indicar el número de unidades/horas producidas.");
        }
    }
    void save()
    {
        if (DEPR_ID.integer() == 0) DEPR_ID = fdmcnt.SIddeprecia();
        head.store("execute procedure POST_DEPRECIATION(?)", {&DEPR_ID});
        close();
    }
};
FORM(Tfcalculadep)
