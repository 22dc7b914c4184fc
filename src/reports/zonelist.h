// Customers of one district, zone and channel. The form stays for the next question.
#pragma once
#include "parties/dmter.h"
#include "printing/report.h"
#include "salesreport.h"
#include "shell/dm.h"

struct ZoneList : SalesReport {
    DataSet CDistritos{"CDistritos"}, CSubzonas{"CSubzonas"}, CAgencias{"CAgencias"};
    Field *agency, *district, *zone;

    ZoneList(const QString &title, const QString &file, const QString &report, const QString &list)
        : SalesReport(title, file, list, 460)
    {
        paper.report = report;
        paper.nothing = "No se encontraron clientes nuevos en los rangos indicados.";
        paper.stays = true;
        CAgencias.select("select SUCU_ID, SUCU_NOMBRE from SUCURSALES order by SUCU_ID").open();
        CDistritos.select("select '0' ZONA_ID, 'Todos...' ZONA_NOM from RDB$DATABASE union all select ZONA_ID, ZONA_NOM from ZONAS")
            .open();
        CSubzonas.select("select ZONA_ID, '0' SUBZ_COD, 'Todas...' SUBZ_NOM from ZONAS union all "
                         "select '0', '0', 'Todas...' from RDB$DATABASE union all select ZONA_ID, SUBZ_COD, SUBZ_NOM from SUBZONA")
            .open();
        agency = &chosen("AGENCIAZ", "Agencia:", CAgencias, "SUCU_ID", "SUCU_NOMBRE",
            fdm.sucursal ? Value(fdm.sucursal) : CAgencias["SUCU_ID"].value());
        agency->visible = !fdm.sucursal;
        addChannel();
        district = &chosen("DIST", "Distrito:", CDistritos, "ZONA_ID", "ZONA_NOM", "0");
        zone = &chosen("ZONA", "Zona:", CSubzonas, "SUBZ_COD", "SUBZ_NOM", "0");
        zone->within(*district, CSubzonas["ZONA_ID"]);
    }
    QString heading() const override
    {
        const auto name = [](DataSet &d, const Field &f, const char *code, const char *text) {
            return f.isEmpty() || !d.locate(d[code], f) ? QString() : d[text].text();
        };
        auto &self = const_cast<ZoneList &>(*this);
        const QString place = name(self.CDistritos, *district, "ZONA_ID", "ZONA_NOM");
        const bool found = self.CSubzonas.locate({{self.CSubzonas["ZONA_ID"], *district}, {self.CSubzonas["SUBZ_COD"], *zone}});
        return "Zona: " + place + "-" + (found ? self.CSubzonas["SUBZ_NOM"].text() : QString());
    }
};
