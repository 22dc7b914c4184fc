// What each seller sold and collected day by day, as a file.
#include "salesreport.h"

struct Tfestadventas : SalesReport {
    Range &sellers = addSellers();
    static constexpr const char *months[] = {"ENERO", "FEBRERO", "MARZO", "ABRIL", "MAYO", "JUNIO", "JULIO", "AGOSTO", "SEPTIEMBRE",
        "OCTUBRE", "NOVIEMBRE", "DICIEMBRE"};
    DataSet CMeses{"CMeses"};
    Field &number = CMeses.memory("MES", Kind::Integer), &name = CMeses.memory("NOMBRE", Kind::Text, 12), *month,
          &year = field("ANO", "Año:", Kind::Integer, QDate::currentDate().year());

    Tfestadventas() : SalesReport("Estadística de ventas", {}, "Estadventas", 460)
    {
        addAgency();
        CMeses.open();
        for (int m = 1; m <= 12; ++m) {
            CMeses.append();
            number = m;
            name = months[m - 1];
            CMeses.post();
        }
        month = &chosen("PERIODO", "Período:", CMeses, "MES", "NOMBRE", QDate::currentDate().month());
        build();
    }
    void choose() override
    {
        paper.list = "Estadventas" + year.text() + months[month->integer() - 1];
        from("ESTADISTICA_VENTAS_VENDEDOR_MES") << AGENCIA << sellers << year << *month;
    }
};
FORM(Tfestadventas)
