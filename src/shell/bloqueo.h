// Until which date a branch accepts no more sales documents.
#pragma once
#include "toolkit/dataset.h"
#include "toolkit/form.h"

class Tfbloqueo : public Form {
public:
    Tfbloqueo();
private:
    DataSet CSucursales{"CSucursales"}, Cierre{"Cierre"};
    FIELDS(CSucursales, SUCU_ID, SUCU_NOMBRE)
    FIELDS(Cierre, AGENCIA, FECHA)
    void lock();
};
