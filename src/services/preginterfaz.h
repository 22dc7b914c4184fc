// Which of a document's accounting interfaces applies.
#pragma once
#include "toolkit/form.h"
#include "toolkit/dataset.h"

class Tfpreginterfaz : public Form {
public:
    Tfpreginterfaz(const QString &sql, const QMap<QString, Value> &parameters);
    DataSet CInterfaz{"CInterfaz"};
    FIELDS(CInterfaz, ID, NOMBRE)
};
