#include "dm.h"
#include "errors.h"
#include "toolkit/dataset.h"

void Tfdm::start()
{
    onError = ManejarError;
    DataSet::company = &Quorvan;
    DataSet::onFetch = [this](bool begins) { begins ? mostrar_mensaje() : quitar_mensaje(); };
}
