#include "dmart.h"

void TfdmArt::Article::fill(Field &toCode, Field &toDescription, Field &toUnit) const
{
    if (!*this) return;
    toCode = code;
    if (toDescription.isEmpty()) toDescription = description;
    if (toUnit.isEmpty()) toUnit = unit;
}
