// The search of customers: as a list from the menu, or to pick one for the form that opened it.
#pragma once
#include "shell/search.h"

// Picks one for the form in front, who comes back in fdmter.nit_elegido. It begins at this NIT, or with these words.
//   TERC_NIT.searches(buscar_cliente);
Value buscar_cliente(const QString &nitOrWords);
QString pickCustomer(const QString &nitOrWords);          // over the form that asks
bool isHalfNit(const QString &words);                     // no name has so many digits and nothing else

class Tfbuscclie : public Search {
public:
    Tfbuscclie();
private:
    void remove();

    DataSet CTerceros{"CTerceros"};
    FIELDS(CTerceros,
        NIT,
        CODIGO,
        NOMBRE,
        CONTACTO,
        DIR,
        BARRIO,
        CIUD,
        TEL,
        CEL,
        AGENCIA,
        ZONA,
        SUBZONA,
        CANAL,
        SUBCANAL,
        VEND,
        COBR,
        GRUPO,
        ULTVTA,
        ESTADO)
};
