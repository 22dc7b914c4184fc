// The payables data module: which of its documents the next form prints. The reader clears them.
#pragma once
#include <QString>

struct Tfdmcxp {
    QString nota_debito_imprimir, nota_credito_imprimir, aplicacion_imprimir, anticipo_imprimir;
};
inline Tfdmcxp fdmcxp;
