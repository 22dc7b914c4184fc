// The directory of customers, and when each of them bought last.
#include "customerlist.h"

struct Tfcataterceros : CustomerList {
    Range &days = addDates();
    Option unsold = option("SINVENTAS", "Incluir solo clientes sin ventas"), idle = option("INACTIVOS", "Incluir inactivos"),
           fresh = option("NUEVOS", "Incluir solo clientes &Nuevos");

    Tfcataterceros() : CustomerList("Directorio de clientes", "dirclien.fr3", "Dirclien")
    {
        paper.report = "dirclien";
        paper.nothing = "No se encontraron datos que cumplan con los rangos.";
        addAgency();
        addChannel();
        build("F2: Imprimir", Everybody);
    }
    void choose() override
    {
        from("REP_CLIENTES_ULTVENTA") << customers << AGENCIA << CANAL << (byTown() ? towns : districts) << zones << sellers
                                      << grouping() << by << days << (unsold ? "S" : fresh ? "V" : "N");
        inPlaces();
        if (!idle) only("coalesce(ESTADO, '') <> 'I'");
        orderBy("NOM", "ORDENV");
    }
    QString heading() const override { return QString("Orden:") + (by == "C" ? "NIT:" : "Nombre:") + span(customers); }
};
FORM(Tfcataterceros)
