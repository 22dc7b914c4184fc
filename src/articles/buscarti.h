// The search of articles: as a list from the menu, or to pick one for the form that opened it.
#pragma once
#include "shell/search.h"

class TFBuscarti : public Search {
public:
    TFBuscarti();
private:
    void remove();

    DataSet CArticulos{"CArticulos"};
    FIELDS(CArticulos,
        CODIGO,
        DES,
        REF,
        FAMILIA,
        GRUPO,
        SUBG,
        MARCA,
        SUBMARCA,
        INVIMA,
        UNIDAD,
        IVA,
        EXISTEN,
        PRECIO,
        CLASE,
        ESTADO)
};
