// What a fixed asset would bring, in use or sold, and the impairment that follows from it.
//   Form::give(fdmcnt.activo_elegido, ACFJ_COD.text()); Form::open("Tfvalactivo");
#include "services/dmcnt.h"
#include "toolkit/button.h"
#include "toolkit/fields.h"
#include "toolkit/form.h"
#include "toolkit/grid.h"
#include "voucherhead.h"

struct Tfvalactivo : Form {
    const QString asset = std::exchange(fdmcnt.activo_elegido, {});
    DataSet CValor{"CValor"}, CAnteriores{"CAnteriores"};
    FIELDS(CValor, ACFJ_COD, ACFV_FECHA, ACFV_VALOR, ACFV_VRUSO, ACFJ_CSUSO, ACFV_PRVENTA, ACFV_CSVENTA, ACFV_VRRECUP,
        ACFV_DIFER, ACFV_CONC)
    Field &VrUso = CValor.calculated(
              "VrUso", Kind::Amount, [this] { return Value(ACFV_VRUSO - ACFJ_CSUSO); }, 2),
          &VrRazon = CValor.calculated(
              "VrRazon", Kind::Amount, [this] { return Value(ACFV_PRVENTA - ACFV_CSVENTA); }, 2);
    VoucherHead head{CValor, "ACFV_FECHA"};

    Tfvalactivo() : Form("Nuevo valor activo", {960, 560})
    {
        CAnteriores.from(fdmcnt.TValactivo).onlyRead().parameters["COD"] = asset;
        CAnteriores.open();
        CValor.select("select * from ACTIVOS_FIJOS_VALOR where ACFJ_COD = ''").afterInsert([this] {
            ACFJ_COD = asset;
        });
        for (Field *f : {&ACFV_VALOR, &ACFV_VRRECUP, &ACFV_DIFER}) f->readOnly = true;
        onChange({&ACFV_VRUSO, &ACFJ_CSUSO, &ACFV_PRVENTA, &ACFV_CSVENTA}, [this] { recover(); });
        ACFV_FECHA.onChange([this] { value(); });
        CValor.open();
        CValor.insert();

        const auto past = [this](const char *name, const char *title) { return GridColumn(CAnteriores[name], title); };
        content(Column(Heading(asset + "   " + fdmcnt.desc_activo(asset)),
            head.box(),
            Edit(ACFV_CONC, "Concepto:").grows(),
            Edit(ACFV_VALOR, "Valor en libros:"),
            Line(Edit(ACFV_VRUSO, "Valor en Uso  =  Valor uso producción:").width(240),
                Edit(ACFJ_CSUSO, "- Costo uso:"),
                Edit(VrUso, "=")),
            Line(Edit(ACFV_PRVENTA, "Valor Razonable  =  Precio de venta:").width(240),
                Edit(ACFV_CSVENTA, "- Costo venta:"),
                Edit(VrRazon, "=")),
            Line(Edit(ACFV_VRRECUP, "Valor recuperable:"), Edit(ACFV_DIFER, "Deterioro/Superavit:")),
            Grid(CAnteriores,
                {past("ACFV_FECHA", "Fecha"),
                    past("ACFV_VALOR", "Valor"),
                    past("ACFV_VRUSO", "Vr. Uso"),
                    past("ACFJ_CSUSO", "Costo Uso"),
                    past("ACFV_PRVENTA", "Vr. Venta"),
                    past("ACFV_CSVENTA", "Costo Venta"),
                    past("ACFV_VRRECUP", "Vr. Recuperable"),
                    past("ACFV_DIFER", "Diferencia")}),
            Line(Gap(), Button("F2: Grabar", [this] { save(); }), Button("Esc:Salir", [this] { forget(); }))));
    }
    void value()
    {
        ACFV_VALOR = fdm.Quorvan.value("select VALOR from ACTIVO_VALOR_NIIF(?, ?, 'S')", {asset, ACFV_FECHA});
        recover();
    }
    bool valued() const { return !ACFV_VRUSO.isEmpty() || !ACFV_PRVENTA.isEmpty(); }
    void recover()
    {
        if (!valued()) return;
        ACFV_VRRECUP = std::max(VrUso.amount(), VrRazon.amount());
        ACFV_DIFER = ACFV_VRRECUP - ACFV_VALOR;
    }
    void save()
    {
        if (!valued()) refuseAt(ACFV_VRUSO, "Indique el valor en uso o el precio de venta.");
        if (ACFV_VRRECUP.amount() < 0) refuseAt(ACFV_VRUSO, "El valor recuperable no puede ser menor que cero.");
        head.store("execute procedure POST_VALUATION(?, ?)", {&ACFJ_COD, &ACFV_FECHA});
        close();
    }
};
FORM(Tfvalactivo)
