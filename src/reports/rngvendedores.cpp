// The sellers, with their loyalty points.
#include "salesreport.h"

struct Tfrngvendedores : SalesReport {
    Range &sellers = addSellers(false);
    Field &day = field("CORTEPUNTOS", "Corte puntos:", Kind::Date, QDate::currentDate());

    Tfrngvendedores() : SalesReport("Vendedores", "vendedores.rav", "Vendedor", 460)
    {
        paper.report = "vendedores";
        paper.nothing = "No hay datos para el reporte.";
        build();
    }
    void choose() override { from("REP_VENDEDORES") << sellers << day; }
    QString heading() const override { return "Vendedores:" + span(sellers, ""); }
};
FORM(Tfrngvendedores)
