// The documents day by day, with their taxes and what was withheld.
#include "printing/report.h"
#include "salesreport.h"

struct Tfrngcronologico : SalesReport {
    Range &days = addDates(), &prefixes = addRange("PREF", "Prefijos:", Kind::Text, 4),
          &points = addRange("PTVT_ID", "Puntos venta:", Kind::Integer);
    Option detail = option("DETALLE", "Detalle de comprobantes"), annulled = option("ANULADOS", "Incluir Anulados"),
           cash = option("CONTADOS", "Separar contado/crédito"), ofInvoices = option("DEVF", "Solo devoluciones sobre facturas"),
           reasons = option("MOTIVO", "Agrupar por motivo");

    Tfrngcronologico() : SalesReport("Comprobantes cronológicos", "comprobantes.rav", "Cronologvta")
    {
        paper.nothing = "No hay datos para el reporte.";
        addAgency();
        addDocuments(true);
        ofInvoices.field.visible = reasons.field.visible = false;
        detail.field.onChange([this] { cash.field.enabled = !detail; });
        document(4).onChange([this] { ofInvoices.field.visible = reasons.field.visible = document(4) == "S"; });
        build("F2:Imprimir");
    }
    FIELDS(CRepArticulos, TOTAL, EXTRA, ADICIONAL, IVAMONTO, CONSUMO, DTOMONTO, RTFTEMONTO, RTIVAMONTO, RTICAMONTO, SUBTOTALIT,
        IVAMONTOIT, CONSUMOIT)
    Field &bare = computed("NETOSINIVA", "CONSUMOIT", [this] { return Amount(SUBTOTALIT) - IVAMONTOIT - CONSUMOIT; }),
          &subtotal = computed("SUBTOTAL", "SUBTOTALIT",
              [this] { return Amount(TOTAL) - EXTRA - ADICIONAL - IVAMONTO - CONSUMO + DTOMONTO; }),
          &net = computed("NETO", "RTCREEM", [this] { return Amount(TOTAL) - RTFTEMONTO - RTIVAMONTO - RTICAMONTO; });

    void choose() override
    {
        paper.report = detail    ? reasons ? "ComprobantesDetM" : "ComprobantesDet"
                       : cash    ? "ComprobantesCoCr"
                       : reasons ? "ComprobantesTotM"
                                 : "ComprobantesTot";
        from("REP_COMPROBANTES_FAC") << documents() << detail << days << prefixes << points << ofInvoices << annulled << AGENCIA;
        if (reasons) orderBy({"MOTIVODEV", "FECHA", "ID", "NOMTIPO", "ITEM"});
    }
    void arrange(Report &r) override
    {
        SalesReport::arrange(r);
        if (!annulled) r.hide("ANULADO");
    }
    QString heading() const override { return "Comprobantes:" + documentWords() + " Fechas:" + span(days); }
};
FORM(Tfrngcronologico)
