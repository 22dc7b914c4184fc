// The prices of one list worked out from those of another, or from its own.
#include "pricecopies.h"
#include "ranges.h"
#include "services/dmart.h"
#include "shell/dm.h"
#include "toolkit/button.h"
#include "toolkit/fields.h"
#include "toolkit/form.h"

struct Tfcalcprecios : Form {
    DataSet CListas{"CListas"}, formula{"formula"};
    FIELDS(CListas, LIPR_COD, LIPR_NOM)
    Field &DESTINO = formula.memory("DESTINO", Kind::Integer), &ORIGEN = formula.memory("ORIGEN", Kind::Integer),
          &OPER = formula.memory("OPER", Kind::Text, 1), &VALOR = formula.memory("VALOR", Kind::Amount, 4),
          &IVA = formula.memory("IVA", Kind::Text, 2), &DECIMALES = formula.memory("DECIMALES", Kind::Integer);
    ArticleRanges rangos{"Fabricantes:", "Marcas:"};
    Value before;                                         // the last change of a price, when a try began that didn't end

    Tfcalcprecios() : Form("Cálculo de precios", {660, 430})
    {
        fdm.require("FACTURACION", 126);
        CListas.from(fdmArt.TListprecios).open();
        formula.open();
        for (auto [field, title] : {std::pair(&DESTINO, "Lista a calcular"), {&ORIGEN, "Lista base"}, {&OPER, "Operación"}, {&VALOR, "Valor"},
                 {&DECIMALES, "Redondeo"}}) {
            field->title = title;
            field->required = true;
        }
        DECIMALES.minimum = -3;
        DECIMALES.maximum = 2;
        OPER = "*";
        DECIMALES = 0;
        content(Column(Line(Lookup(DESTINO, "Lista a calcular:", LIPR_COD, {&LIPR_NOM, &LIPR_COD}),
                           Lookup(ORIGEN, "Lista base:", LIPR_COD, {&LIPR_NOM, &LIPR_COD})),
            Line(Choice(OPER, "Operación:", {{"+", "+"}, {"-", "-"}, {"*", "*"}, {"/", "/"}}, true),
                Spin(VALOR, "Valor:"),
                Choice(IVA, "Sumar IVA:", {{"SI", "SI"}, {"NO", "NO"}}, true),
                Spin(DECIMALES, "Redondeo:")),
            Heading(" Rango de artículos"),
            rangos.box(),
            Line(Gap(), Button("F2: Grabar", [this] { compute(); }), Button("ESC:Cancelar", [this] { close(); }))));
    }

    // The database's own copies to other companies rest meanwhile: these get the formula itself.
    void compute()
    {
        formula.post();
        const char *const changed = "select max(CAPR_ID) from CAMBIA_PRECIOS where LIPR_COD = ? and CAPR_USUARIO = ?";
        const Value last = fdm.Quorvan.value(changed, {DESTINO, fdm.usuario});
        if (!before.isNull() && last.integer() > before.integer() &&
            !confirm("Los precios ya cambiaron en el intento anterior, cuya respuesta se perdió. Calcularlos otra vez?"))
            return;
        before = last.integer();
        Values inputs{ORIGEN, DESTINO, OPER, VALOR, DECIMALES, IVA};
        const Values bounds = rangos.values();
        inputs.insert(inputs.end(), bounds.begin(), bounds.end());
        const auto run = [inputs](Connection &db) {
            db.execute("execute procedure FORMULA_PRECIOS(?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?)", inputs);
        };
        {
            const Busy busy("Calculando los precios ...");
            Transaction all(fdm.Quorvan);
            const Rows copies =
                fdm.Quorvan.select("select REPC_REPLICA, REPC_COMPANIA from REPLICACION_CONFIGURA where REPC_TIPO = 126");
            fdm.Quorvan.execute("update REPLICACION_CONFIGURA set REPC_REPLICA = 'N' where REPC_TIPO = 126");
            run(fdm.Quorvan);
            for (const Row &r : copies)
                fdm.Quorvan.execute(
                    "update REPLICACION_CONFIGURA set REPC_REPLICA = ? where REPC_TIPO = 126 and REPC_COMPANIA = ?", r.values);
            all.commit();
        }
        CListas.locate(LIPR_COD, ORIGEN);
        repeatListChange(LIPR_NOM.text(), run);
        close();
    }
};
FORM(Tfcalcprecios)
