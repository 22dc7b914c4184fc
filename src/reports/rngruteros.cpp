// What the company's trucks carried, by vehicle, owner and route.
#include "salesreport.h"
#include "services/dmfact.h"
#include "services/dmter.h"

struct Tfrngruteros : SalesReport {
    DataSet CRutas{"CRutas"};
    Range &days = addDates(),
          &owners = addRange("TERC_NIT", "Propietarios:").searches([](const QString &words) { return fdmter.pickParty(words); }),
          &vehicles = addRange("VEHI_COD", "Vehículos:", Kind::Text, 10).searches([](const QString &words) { return fdmter.pickVehicle(words); }),
          &routes = addRange("RUTA_ID", "Rutas:", Kind::Integer).among(CRutas["RUTA_ID"], CRutas["RUTA_NOM"]);
    Option detail = option("DETALLE", "Detalle de comprobantes");

    Tfrngruteros() : SalesReport("Reporte de ruteros", "comprobantes.rav", "Ruteros", 560)
    {
        paper.nothing = "No hay datos para el reporte.";
        CRutas.from(fdmfact.TRutas).onlyRead().open();
        addAgency();
        build("F2:Imprimir");
    }
    void choose() override
    {
        paper.report = detail ? "RuterosDet" : "RuterosTot";
        from("REP_RUTEROS") << days << vehicles << owners << detail << routes << AGENCIA;
    }
    QString heading() const override { return " Fechas:" + span(days); }
};
FORM(Tfrngruteros)
