// What each customer bought in the months of a year.
#include "customerlist.h"

struct Tfrngventascliano : CustomerList {
    Field &day = field("FECHA", "Fecha:", Kind::Date, QDate::currentDate());

    Tfrngventascliano() : CustomerList("Ventas por cliente anual", "clientes.rav", "Vtasxclie")
    {
        paper.report = "Vtasxclieano";
        addAgency();
        build();
    }
    Field &year = computed("TOTAL", "TOTAL12", [this] {
        Amount all;
        for (int month = 1; month <= 12; ++month) all += CRepArticulos["TOTAL" + QByteArray::number(month)];
        return Value(all);
    });

    void arrange(Report &r) override
    {
        CustomerList::arrange(r);
        r.give("Ano", QString::number(day.date().year()));
    }
    void choose() override
    {
        from("REP_VENTAS_CLIENTE_ANO") << customers << (byTown() ? towns : districts) << (byTown() ? districts : zones) << sellers
                                       << grouping() << day << by << "N" << AGENCIA;
        inPlaces();
        orderBy("NOMBRE", nullptr);
    }
};
FORM(Tfrngventascliano)
