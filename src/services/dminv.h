// The stock data module: which of its documents the next form prints. The reader clears them.
#pragma once
#include <QString>

struct TfdmInv {
    QString entrada_imprimir, salida_imprimir, traslado_imprimir, ajuste_imprimir, ensamble_imprimir, desensamble_imprimir,
        reserva_imprimir, orden_imprimir;
};
inline TfdmInv fdmInv;
