// Finds a voucher template.
#pragma once
#include "toolkit/dataset.h"
#include "toolkit/form.h"

class Tfbuscplantilla : public Form {
public:
    Tfbuscplantilla();
private:
    void search();
    DataSet filters{"filters"}, CTipocomp{"CTipocomp"}, CPlantilla{"CPlantilla"};
    FIELDS(filters, TIPO, PREFIJO, CONCEPTO, REFERENCIA)
    FIELDS(CTipocomp, TICO_COD, TICO_NOM)
    FIELDS(CPlantilla, PLAN_ID, PRCO_PREF, PLAN_CONCEPTO, PLAN_REFER)
    Field &tipo = CPlantilla["TICO_COD"];
};
