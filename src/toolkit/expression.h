// Conditions in the form of SQL, as filters are written: FIELD = 'text', <>, <, <=, >, >=, IS NULL, AND, OR, NOT, brackets.
#pragma once
#include "database/value.h"
#include <functional>

using Operand = std::function<Value()>;
std::function<bool()> parseCondition(const QString &text, const std::function<Operand(const QString &name)> &field);
