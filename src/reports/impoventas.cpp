// Taxes on sales, by their rates.
#include "printing/report.h"
#include "salesreport.h"
#include "shell/dm.h"

struct Tfimpoventas : SalesReport {
    Range &days = addDates(), &points = addRange("PTVT_ID", "Puntos de venta:", Kind::Integer);
    Option annulled = option("ANULADOS", "Incluir anulados"), detail = option("DETALLE", "Incluir detalle de movimientos"),
           rates = option("IVADET", "Detalle del IVA por tarifa", true);
    Field &prefix = field("PREFIJO", "Prefijo:", Kind::Text, {}, 4);

    Tfimpoventas() : SalesReport("Impuestos en ventas", "comprobantes.rav", "Impuestos Ventas")
    {
        paper.nothing = "No hay datos para el reporte.";
        addAgency();
        build("F2:Imprimir");
    }
    FIELDS(CRepArticulos, RTFTEMONTO, RTIVAMONTO, RTICAMONTO, RTCREEM)
    Field &withheld = computed("RETENIDO", "", [this] { return Amount(RTFTEMONTO) + RTIVAMONTO + RTICAMONTO + RTCREEM; });

    void choose() override
    {
        const bool decree = fdm.enabled("FACTURACION", "FACTURAS", "DESCONTAR IVA DE PRODUCTOS DECRETO 2799");
        paper.report = QString("Impuestos") + (rates ? "d" : "") + (decree ? "dec2799" : "");
        from("IMPUESTOS_VENTAS") << days << prefix << points << annulled << AGENCIA;
    }
    void arrange(Report &r) override
    {
        const char *names[] = {"Exentos", "Gravados 1", "Gravados 2", "Gravados 3"};
        for (int code = 0; code < 4; ++code) {
            const Row rate = fdm.Quorvan.row("select TAIV_NOMBRE, TAIV_PORC from TARIFA_IVA where TAIV_COD = ?", {code});
            const QString n = QString::number(code), name = rate ? rate["TAIV_NOMBRE"].text() : QString();
            r.give("Tarifa" + n, name.isEmpty() ? names[code] : name);
            r.give("Iva" + n, "I.V.A. " + (rate ? rate["TAIV_PORC"].text() : n));
        }
        if (!detail) r.brief();
    }
    QString heading() const override { return "Impuesto a las ventas: Fechas:" + span(days); }
};
FORM(Tfimpoventas)
