// What the lists of customers share: whom they show, and how these are put together.
#pragma once
#include "printing/report.h"
#include "salesreport.h"

struct CustomerList : SalesReport {
    using SalesReport::SalesReport;
    Range &customers = addCustomers(), &towns = addRange("CIUDAD", "Ciudades:", Kind::Text, 40), &sellers = addSellers(),
          &districts = addDistricts(), &zones = addZones(districts);
    Field &by = choice("ORDENCLIE", "Ordenamiento", {{"C", "NIT"}, {"N", "Nombre"}}),
          &groups = choice("AGRUPA", "Agrupar por", {{0, "Ninguno"}, {1, "Ciudad"}, {2, "Distrito/Zona"}, {3, "Vendedor"}});

    bool byTown() const { return groups == Value(1); }
    Value grouping() const { return byTown() ? "C" : groups == Value(3) ? "V" : "Z"; }
    // the procedure asks for places of the grouping alone
    void inPlaces() { only("CIU collate ES_ES_CI_AI", towns).only("ZONA", districts).only("SUBZONA", zones); }
    void orderBy(const char *name, const char *inZone)
    {
        const QString order = by == "C" ? "NIT" : name;
        const QStringList all[] = {{order}, {"CIU", order}, {"ZONA", "SUBZONA", inZone ? inZone : order}, {"VEND", order}};
        SalesReport::orderBy(all[groups.integer()]);
    }
    void arrange(Report &r) override
    {
        const QStringList others[] = {{"Dist", "Zona", "Ciudad", "Vendedor"}, {"Dist", "Zona", "Vendedor"}, {"Ciudad", "Vendedor"},
            {"Dist", "Zona", "Ciudad"}};
        r.dropGroups(others[groups.integer()]);
    }
};
