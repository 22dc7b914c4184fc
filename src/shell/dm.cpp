#include "dm.h"
#include "errors.h"
#include "toolkit/dataset.h"

void Tfdm::start()
{
    onError = ManejarError;
    DataSet::company = &Quorvan;
    DataSet::captions = [this](const QString &column) { return nombre_campo(column); };
    DataSet::onFetch = [this](bool begins) { begins ? mostrar_mensaje() : quitar_mensaje(); };
}
