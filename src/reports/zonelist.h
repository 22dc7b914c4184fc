// Customers of one district, zone and channel. The form stays for the next question.
#pragma once
#include "parties/places.h"
#include "printing/report.h"
#include "salesreport.h"
#include "services/dmter.h"
#include "shell/dm.h"

struct ZoneList : SalesReport {
    Places places;
    DataSet CAgencias{"CAgencias"};
    Field *agency, *district, *zone;

    ZoneList(const QString &title, const QString &file, const QString &report, const QString &list)
        : SalesReport(title, file, list, 460)
    {
        paper.report = report;
        paper.nothing = "No se encontraron clientes nuevos en los rangos indicados.";
        paper.stays = true;
        CAgencias.select("select SUCU_ID, SUCU_NOMBRE from SUCURSALES order by SUCU_ID").open();
        agency = &chosen("AGENCIAZ", "Agencia:", CAgencias, "SUCU_ID", "SUCU_NOMBRE",
            fdm.sucursal ? Value(fdm.sucursal) : CAgencias["SUCU_ID"].value());
        agency->visible = !fdm.sucursal;
        addChannel();
        district = &chosen("DIST", "Distrito:", places.CDistritos, "ZONA_ID", "ZONA_NOM", "0");
        zone = &chosen("ZONA", "Zona:", places.CSubzonas, "SUBZ_COD", "SUBZ_NOM", "0");
        places.joins(*district, *zone);
    }
    QString heading() const override
    {
        Places &p = const_cast<Places &>(places);
        const bool placed = !district->isEmpty() && p.CDistritos.locate(p.district, *district),
                   zoned = p.CSubzonas.locate({{p.districtOfZone, *district}, {p.zone, *zone}});
        return "Zona: " + (placed ? p.districtName.text() : QString()) + "-" + (zoned ? p.zoneName.text() : QString());
    }
};
