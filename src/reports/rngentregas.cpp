// How long the company's deliverers took.
#include "salesreport.h"
#include "services/dmfact.h"

struct Tfrngentregas : SalesReport {
    DataSet CEntregadores{"CEntregadores"};
    Range &deliverers = addRange("ENTG_ID", "Entregadores:", Kind::Integer).among(CEntregadores["ENTG_ID"], CEntregadores["ENTG_NOMBRE"]).named(),
          &days = addDates();

    Tfrngentregas() : SalesReport("Efectividad en entregas", "comprobantes.rav", "Entregas", 640)
    {
        paper.report = "Entregas";
        CEntregadores.from(fdmfact.TEntregador).onlyRead().open();
        addAgency();
        addDocuments("Documentos a incluir", {{1, "Facturas"}, {2, "Remisiones"}, {4, "Pedidos"}});
        build("F2:Imprimir");
    }
    void choose() override { from("REP_ENTREGA_FACTURAS") << documents() << days << deliverers << AGENCIA; }
    QString heading() const override
    {
        const auto name = [this](const Value &v, const char *none) {
            DataSet &d = const_cast<DataSet &>(CEntregadores);
            return v.isNull() ? none : d.locate(d["ENTG_ID"], v) ? d["ENTG_NOMBRE"].text() : v.text();
        };
        return " Vendedores:" + name(deliverers.bounds().from, "0") + "..." + name(deliverers.bounds().to, "999999") + " Fechas:" + span(days);
    }
};
FORM(Tfrngentregas)
