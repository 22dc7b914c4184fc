// The search of customers: as a list from the menu, or to pick one for the form that opened it.
#pragma once
#include "shell/search.h"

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
