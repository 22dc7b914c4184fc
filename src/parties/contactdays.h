// On which days of the week a zone, customer or prospect is called, visited and delivered to: three sets, in which Monday is 1,
// Tuesday 2, Wednesday 4.
//
//   ContactDays dias{*this, SUBZ_LLAMADA, SUBZ_VISITA, SUBZ_ENTREGA};        // after the fields, in the form
//   Button("F8: Visitas", [this] { dias.open(); })                       // F2 takes what is ticked, Esc forgets it
#pragma once
#include "toolkit/dataset.h"
#include "toolkit/form.h"

inline constexpr const char *weekdays[] = {"Lunes", "Martes", "Miércoles", "Jueves", "Viernes", "Sábado", "Domingo"};

class ContactDays {
public:
    ContactDays(Form &form, Field &calls, Field &visits, Field &deliveries);
    void open();
private:
    QWidget &days(const QString &title, Field &set);
    void store();
    struct Day { Field &set; int bit; Field &ticked; };
    DataSet CDias{"CDias"};
    std::vector<Day> days_;
    Panel &panel_;
};
