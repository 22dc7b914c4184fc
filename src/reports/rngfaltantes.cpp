// What customers still wait for, by document.
#include "printing/report.h"
#include "salesreport.h"

struct Tfrngfaltantes : SalesReport {
    Range &days = addDates(), &prefixes = addRange("PREFIJO", "Prefijos:", Kind::Text, 4);
    Option supplied = option("CEROS", "Incluir doc. sin faltantes"), detail = option("DETALLE", "Detalle por artículo");

    Tfrngfaltantes() : SalesReport("Faltantes por documento", "comprobantes.rav", "Faltantes")
    {
        addAgency();
        addOwed();
        onChange({&days.from, &days.to, &ORIGEN, &USOS}, [this] { TITULO.clear(); });
        build("F2:Imprimir");
    }
    FIELDS(CRepArticulos, PRECIO, FALTANTE)
    Field &missing = computed("VRFALTA", "ORDENC", [this] { return Value((Amount(PRECIO) * Amount(FALTANTE)).rounded(2)); });

    void choose() override
    {
        paper.report = "faltantes";
        from("REP_FALTANTES_VENTA") << ORIGEN << days << CORTE << USOS << supplied << detail << AGENCIA;
        only("PREFIJO", prefixes);
    }
    void arrange(Report &r) override { if (!detail) r.hide("ARTICULO").hide("DESCRIPCION"); }
    QString heading() const override { return owedWords() + " Fechas:" + span(days); }
};
FORM(Tfrngfaltantes)
