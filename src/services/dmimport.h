// The foreign-trade data module: the international commercial terms, and who carries and stores goods on their way.
#pragma once
#include "toolkit/dataset.h"

struct Tfdmimport {
    const Source TTermcomint{"TTermcomint", "select * from TERMINOS_COMERCIO_INT order by TERM_COD"};

    // names; empty when there is none
    int deposito = 0;                                     // the bonded warehouse found last

    // ---- no area asks for these yet
    QString nombre_transportador(const QString &nit);
    QString nombre_deposito(const Value &code);
};
inline Tfdmimport fdmimport;
