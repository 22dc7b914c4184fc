// How every price is rounded: code d to a multiple of 10 to the power d (-2: cents), code 5 to the nearest fifty, exact
// halves to the even neighbour. The database does the same with ROUND_TO.
#pragma once
#include "database/amount.h"

inline Amount redondeo_a_cincuenta(const Exact &price) { return (price * Amount(2)).rounded(-2) / Amount(2); }
inline Amount redondeo(const Exact &price, int code)
{
    return code == 5 ? redondeo_a_cincuenta(price) : price.rounded(-code);
}
inline Amount redondeo(Amount price, int code) { return redondeo(Exact(price), code); }
