// Who bought for the first time, and what.
#include "zonelist.h"

struct Tfrngclinuevos : ZoneList {
    Range &days = addDates();
    Tfrngclinuevos() : ZoneList("Clientes nuevos por zona", "clinuevos.fr3", "clinuevos", "Clientesnvos")
    {
        build("F2:&Imprimir", Administrators);
    }
    void choose() override { from("REP_CLIENTES_NUEVOS") << *agency << *district << *zone << CANAL << days; }
};
FORM(Tfrngclinuevos)
