// The sales documents of each seller.
#include "salesreport.h"

struct Tfrngvtasxvnd : SalesReport {
    Range &days = addDates(), &sellers = addSellers(), &districts = addDistricts(),
          &prefixes = addRange("PREFIJO", "Prefijos:", Kind::Text, 4);
    Option detail = option("DETALLE", "Detalle de comprobantes", true), zeros = option("CEROS", "Incluir clientes en cero");

    Tfrngvtasxvnd() : SalesReport("Comprobantes de venta por vendedor", "vendedores.rav", "Vtasxvnd")
    {
        addAgency();
        addChannel();
        addDocuments();
        detail.field.onChange([this] { prefixes.enable(detail); });
        build();
    }
    FIELDS(CRepArticulos, RTFTE, RTIVA, RTICA)
    Field &withheld = computed("RETENIDO", "", [this] { return Amount(RTFTE) + RTIVA + RTICA; });

    void choose() override
    {
        paper.report = detail ? "Vtasxvnddet" : "Vtasxvndcons";
        from("REP_VENTAS_VENDEDOR") << documents() << sellers << days << detail << zeros << CANAL << districts << AGENCIA;
        only("PREFIJO", prefixes);
        if (detail) orderBy({"CODVEND", "NIT", "FECDOC"});
    }
    QString heading() const override
    {
        const QString all = documentWords() + " Vendedores:" + span(sellers) + " Fechas:" + span(days);
        return prefixes.bounds().from.isNull() ? all : all + " Pref:" + span(prefixes);
    }
};
FORM(Tfrngvtasxvnd)
