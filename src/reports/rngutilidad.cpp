// What each document brought.
#include "salesreport.h"

struct Tfrngutilidad : SalesReport {
    Range &days = addDates();
    Option detail = option("DETALLE", "Detalle de comprobantes"), last = option("ULTIMO", "Calcular a último costo");
    Field &type = choice("TIPO", "Comprobantes",
              {{31, "Facturas"}, {32, "Remisiones"}, {33, "Devoluciones"}, {34, "Pedidos"}, {35, "Cotizaciones"}}),
          &prefix = field("PREFIJO", "Prefijo:", Kind::Text, {}, 4);
    const bool onCost = profitOnCost();

    Tfrngutilidad() : SalesReport("Utilidad por documento", "comprobantes.rav", "Utilidad")
    {
        paper.nothing = "No hay datos para el reporte.";
        addAgency();
        build("F2:Imprimir");
    }
    FIELDS(CRepArticulos, PRECIO, COSTO)
    Field &measure = computed("NVOCOSTO", "", [this] { return onCost ? COSTO.value() : PRECIO.value(); });

    void choose() override
    {
        paper.report = detail ? "UtilidadDet" : "UtilidadCons";
        from("UTILIDAD_VENTAS") << type << detail << days << prefix << last << AGENCIA;
    }
    QString heading() const override
    {
        const char *names[] = {"Facturas", "Remisiones", "Devoluciones", "Pedidos", "Cotizaciones"};
        return names[type.integer() - 31] + (" Fechas:" + span(days));
    }
};
FORM(Tfrngutilidad)
