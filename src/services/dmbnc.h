// The banks data module: which of its documents the next form prints. The reader clears them.
#pragma once
#include <QString>

struct Tfdmbnc {
    QString cheque_imprimir;                              // one that came back
};
inline Tfdmbnc fdmbnc;
