// Which of a document's accounting interfaces applies.
#pragma once
#include "toolkit/form.h"
#include "toolkit/dataset.h"

class Tfpreginterfaz : public Form {
public:
    Tfpreginterfaz(const QString &sql, int type, const QString &prefix);
    DataSet CInterfaz{"CInterfaz"};
    FIELDS(CInterfaz, ID, NOMBRE)
};
