#include "contactdays.h"
#include "toolkit/button.h"
#include "toolkit/fields.h"

ContactDays::ContactDays(Form &form, Field &calls, Field &visits, Field &deliveries)
    : panel_(form.panel("Programación de contactos con clientes",
          Column(Line(days("Llamada", calls), days("Visita", visits), days("Entrega", deliveries)),
              Line(Gap(), Button("F2:Continuar", [this] { store(); }), Button("Esc:Cancelar", [this] { panel_.close(); }))))
                 .stays())
{
    CDias.open();
}

QWidget &ContactDays::days(const QString &title, Field &set)
{
    std::vector<QWidget *> boxes{&Heading(title)};
    int bit = 1;
    for (const char *day : weekdays) {
        Field &ticked = CDias.memory((title + day).toUtf8(), Kind::Text, 1);
        boxes.push_back(&Check(ticked, day));
        days_.push_back({set, bit, ticked});
        bit *= 2;
    }
    return boxed(true, boxes);
}

void ContactDays::open()
{
    for (const Day &d : days_) d.ticked = d.set.integer() & d.bit ? "S" : "N";
    panel_.open();
}

void ContactDays::store()
{
    std::map<Field *, int> sets;
    for (const Day &d : days_) sets[&d.set] += d.ticked == "S" ? d.bit : 0;
    panel_.close();
    for (const auto &[field, days] : sets) *field = days;
}
