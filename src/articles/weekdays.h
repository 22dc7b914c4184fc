// The days on which a price list or a discount applies, shown by their names.
//
//   Weekdays dias;
//   Field &DIA = CListas.lookup("DIA", LIPR_DIASEM, dias.CODIGO, dias.NOMBRE);
#pragma once
#include "toolkit/dataset.h"

struct Weekdays : DataSet {
    FIELDS((*this), CODIGO, NOMBRE)

    Weekdays() : DataSet("CDias")
    {
        memory("CODIGO", Kind::Integer);
        memory("NOMBRE", Kind::Text, 10);
        open();
        int code = 0;
        for (const char *name : {"Todos", "Domingo", "Lunes", "Martes", "Miércoles", "Jueves", "Viernes", "Sábado"}) {
            append();
            CODIGO = code++;
            NOMBRE = name;
            post();
        }
    }
};
