// A picker's key in the middle of a code takes what was typed for its search, as "?" before it does, and has no half code checked.
//
//   onKey("F9", [this] { entry.buscar(); });
//   searches(*this, "F9", {&CODBAR});
#pragma once
#include <initializer_list>

class Field;
class Form;

void searches(Form &form, const char *key, std::initializer_list<const Field *> codes);
