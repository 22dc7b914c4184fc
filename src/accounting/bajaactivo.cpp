// Takes a fixed asset out of the books.
//   Form::give(fdmcnt.activo_elegido, ACFJ_COD.text()); Form::open("Tfbajaactivo");
#include "services/dmcnt.h"
#include "toolkit/button.h"
#include "toolkit/fields.h"
#include "toolkit/form.h"
#include "voucherhead.h"

struct Tfbajaactivo : Form {
    const QString asset = std::exchange(fdmcnt.activo_elegido, {});
    DataSet CDeprecia{"CDeprecia"};
    FIELDS(CDeprecia, DEPR_ID, DEPR_CONC, DEPR_REFER, ACFJ_COD)
    VoucherHead head{CDeprecia, "DEPR_FECHA"};

    Tfbajaactivo() : Form("Baja de activo", {560, 210})
    {
        CDeprecia.from(fdmcnt.TDeprecia).afterInsert([this] {
            DEPR_ID = 0;
            ACFJ_COD = asset;
        });
        CDeprecia.parameters["ID"] = 0;
        CDeprecia.open();
        CDeprecia.insert();
        content(Column(Heading(asset + "   " + fdmcnt.desc_activo(asset)),
            head.box(),
            Line(Edit(DEPR_CONC, "Concepto:").grows(), Edit(DEPR_REFER, "Referencia:")),
            Line(Gap(), Button("F2: Grabar", [this] { save(); }), Button("Esc: Cancelar", [this] { forget(); }))));
    }
    void save()
    {
        if (DEPR_ID.integer() == 0) DEPR_ID = fdmcnt.SIddeprecia();
        head.store("execute procedure POST_DEPRECIATION(?)", {&DEPR_ID});
        close();
    }
};
FORM(Tfbajaactivo)
