// 12.50_m is an amount.
#pragma once
#include "database/amount.h"

inline Amount operator""_m(const char *text) { return Amount(text); }
