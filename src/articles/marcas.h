// Brands and their sub-brands.
#pragma once
#include "toolkit/dataset.h"
#include "toolkit/form.h"

class TFMarcas : public Form {
public:
    TFMarcas();
private:
    void save();

    DataSet CMarcas{"CMarcas"}, CSubmarca{"CSubmarca"};
    FIELDS(CMarcas, MARC_COD, MARC_NOM, MARC_DSCTO, MARC_COMIPOR, MARC_PROVEEDOR, MARC_TIENDA)
    FIELDS(CSubmarca, SUBM_COD, SUBM_NOM, SUBM_DSCTO)
};
