// The census: who is a customer at a date.
#include "zonelist.h"

struct Tfrnginvclientes : ZoneList {
    Field &day = field("FECHA", "Fecha:", Kind::Date, QDate::currentDate());
    Tfrnginvclientes() : ZoneList("Inventario de clientes", "invclientes.fr3", "invclientes", {})
    {
        build("F2:&Imprimir", Administrators);
    }
    void choose() override
    {
        from("REP_INVENTARIO_CLIENTES") << *agency << *district << *zone << CANAL << day;
        orderBy({"SUBEMPRESA", "CODCANAL", "CODZONA", "CODSUBZ", "GRUPO", "NOMBRE"});
    }
};
FORM(Tfrnginvclientes)
