// The documents by their numbers, with those that are missing.
#include "salesreport.h"

struct Tfrngconsecutivo : SalesReport {
    Range &prefixes = addRange("PREF", "Prefijos:", Kind::Text, 4), &numbers = addRange("NUMERO", "Números:", Kind::Text, 8),
          &points = addRange("PTVT_ID", "Puntos de venta:", Kind::Integer);
    Option detail = option("DETALLE", "Detalle de comprobantes"), annulled = option("ANULADOS", "Incluir Anulados");

    Tfrngconsecutivo() : SalesReport("Consecutivo de Comprobantes", "comprobantes.rav", "Consecutvta")
    {
        paper.nothing = "No hay datos para el reporte.";
        addAgency();
        addDocuments();
        build("F2:Imprimir");
    }
    FIELDS(CRepArticulos, TOTAL, EXTRA, ADICIONAL, IVAMONTO, CONSUMO, DTOMONTO)
    // what is left of the total is before the discount
    Field &subtotal = computed("SUBTOTAL", "ANULADO",
        [this] { return Amount(TOTAL) - EXTRA - ADICIONAL - IVAMONTO - CONSUMO + DTOMONTO; });

    void choose() override
    {
        paper.report = detail ? "ConsecutivoDet" : "ConsecutivoTot";
        from("REP_CONSECUTIVOS_FAC") << documents() << detail << prefixes << numbers << points << annulled << AGENCIA;
    }
    QString heading() const override
    {
        return (detail ? "Comprobantes detallados:" : "Comprobantes:") + documentWords() + " Pref:" + span(prefixes) +
               " Números:" + span(numbers);
    }
};
FORM(Tfrngconsecutivo)
