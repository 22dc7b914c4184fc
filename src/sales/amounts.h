// For the two files that calculate by company/procedures/amounts.sql: what its text needs to be C++.
//   #include "LINE_AMOUNTS"                                // between variables of the names that it uses
#pragma once
#include "services/rounding.h"
#include <algorithm>

// AMOUNT × PART / WHOLE, exact and rounded once to a power of ten
inline Amount PROPORTION(Amount amount, Amount part, Amount whole, int code)
{
    return (amount * part / whole).rounded(-code);
}
inline Amount ROUND_TO(Amount amount, int code) { return redondeo(amount, code); }
inline Amount abs(Amount a) { return a < 0 ? -a : a; }
inline Amount minvalue(Amount a, Amount b) { return std::min(a, b); }
#define iif(condition, yes, no) ((condition) ? (yes) : (no))
#define coalesce(amount, other) (amount)                  // none is null here
