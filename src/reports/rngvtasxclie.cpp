// The sales documents of each customer.
#include "printing/report.h"
#include "salesreport.h"

struct Tfrngvtasxclie : SalesReport {
    Range &days = addDates(), &customers = addCustomers(), &districts = addDistricts(), &zones = addZones(districts),
          &prefixes = addRange("PREFIJO", "Prefijos:", Kind::Text, 4);
    Option detail = option("DETALLE", "Detalle de comprobantes", true), zeros = option("CEROS", "Incluir clientes en cero"),
           net = option("NETO", "Neto ventas-devoluciones");
    Field &by = choice("ORDENCLIE", "Ordenamiento", {{"C", "NIT"}, {"N", "Nombre"}}),
          &places = choice("AGRUPA", "Agrupación", {{"N", "Ninguna"}, {"Z", "Distrito-Zona"}});

    Tfrngvtasxclie() : SalesReport("Comprobantes de venta por cliente", "clientes.rav", "Vtasxclie")
    {
        addAgency();
        addChannel();
        addDocuments();
        detail.field.onChange([this] { prefixes.enable(detail); });
        first = {"NIT", "DV", "CODCIU", "SUCURSAL", "NOMBRE", "TELEFONO", "CIUDAD", "NOMZONA", "NOMTIPO", "PREFIJO", "NUMERO", "ID", "FECDOC", "CANTIDAD",
            "SUBTOTAL", "DTO", "ADICIONAL", "IVA", "EXTRA", "RTFTE", "RTIVA", "RTICA", "TOTAL", "NETO", "CODZONA"};
        build();
    }
    FIELDS(CRepArticulos, RTFTE, RTIVA, RTICA, SUBTOTAL, DTO, ADICIONAL, IVA, EXTRA, TOTAL)
    Field &withheld = computed("RETENIDO", "", [this] { return Amount(RTFTE) + RTIVA + RTICA; }),
          &consumption = computed("CONSUMO", "", [this] { return Amount(TOTAL) - EXTRA - IVA - ADICIONAL + DTO - SUBTOTAL; });

    void choose() override
    {
        paper.report = detail ? "Vtasxcliedet" : "Vtasxcliecons";
        from("REP_VENTAS_CLIENTE") << documents() << customers << CANAL << districts << zones << days << detail << by << zeros << net
                                   << AGENCIA;
        only("PREFIJO", prefixes);
        const QStringList place = places == "Z" ? QStringList{"CODCANA", "CODDIST", "CODZONA"} : QStringList();
        orderBy(place + QStringList{by == "C" ? "NIT" : "NOMBRE", "NIT", "SUCURSAL", "FECDOC"});
    }
    void arrange(Report &r) override { if (places == "N") r.dropGroups({"Canal", "Dist", "Zona"}); }
    QString heading() const override
    {
        const QString all = documentWords() + (by == "C" ? "NIT:" : "Nombre:") + span(customers) + " Fechas:" + span(days) +
                            " Agrup:" + (places == "N" ? "Ninguna" : "Distrito-Zona");
        return prefixes.bounds().from.isNull() ? all : all + "Pref:" + span(prefixes);
    }
};
FORM(Tfrngvtasxclie)
