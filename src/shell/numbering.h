// What forms share that keep document numbers.
//
//   CPrefijo.beforePost([this] { takeNumber(PREF_ACTUAL, 8); });
#pragma once
#include "dm.h"
#include "toolkit/dataset.h"

// Numbers are compared as text: a new one is filled up with zeros, or loses its first digits.
inline void takeNumber(Field &number, int width)
{
    if (number.isEmpty() || number.value() == number.stored()) return;
    const QString digits = number.text().trimmed();
    if (!std::ranges::all_of(digits, [](QChar c) { return c >= '0' && c <= '9'; })) {
        tell("\"" + digits + "\" no es un número.");
        throw Cancelled();
    }
    number = fdm.complete_numero_n(digits.right(width), width);
}

inline void openCompanyUsers(DataSet &users)              // USUA_COD, USUA_NOMBRE
{
    users.on(fdm.ConGeneral).select("select C.USUA_COD, USUA_NOMBRE from USUARIO U join COMPANIA_USUARIO C "
                                    "on C.USUA_COD = U.USUA_COD where C.COMP_COD = :COMP order by USUA_NOMBRE");
    users.parameters["COMP"] = fdm.cod_compania;
    users.open();
}
