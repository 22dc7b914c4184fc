// The purchases data module: which of its documents the next form prints. The reader clears them.
#pragma once
#include <QString>

struct Tfdmcmp {
    QString factura_imprimir, remision_imprimir, orden_imprimir, devolucion_imprimir;
};
inline Tfdmcmp fdmcmp;
