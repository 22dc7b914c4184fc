// The exchange rate of one currency on one day; the program may ask for today's when somebody comes in.
#include "shell/dm.h"
#include "toolkit/button.h"
#include "toolkit/fields.h"
#include "toolkit/form.h"

struct Tftasacambiodia : Form {
    DataSet datos{"datos"}, CMoneda{"CMoneda"}, CTasacambio{"CTasacambio"};
    Field &MONEDA = datos.memory("MONEDA", Kind::Integer), &FECHA = datos.memory("FECHA", Kind::Date);
    FIELDS(CMoneda, TIMO_COD, TIMO_NOMBRE)
    FIELDS(CTasacambio, TACA_VALOR)

    Tftasacambiodia() : Form("Tasa de cambio diaria", {330, 190})
    {
        CMoneda.select("select * from TIPOS_MONEDA order by TIMO_COD").onlyRead().open();
        CTasacambio.select("select * from TASA_CAMBIO_MONEDA where TIMO_COD = :MONEDA and TACA_FECHA = :FECHA")
            .afterInsert([this] {
                CTasacambio["TIMO_COD"] = MONEDA;
                CTasacambio["TACA_FECHA"] = FECHA;
                CTasacambio["TACA_ID"] = 0;               // the database gives it
            });
        datos.open();
        MONEDA = fdm.number("GENERAL", "GENERAL", "MONEDA PREDETERMINADA EN OPERACIONES CON EL EXTERIOR");
        FECHA = QDate::currentDate();
        read();
        onChange({&MONEDA, &FECHA}, [this] { read(); });

        content(Column(Line(Lookup(MONEDA, "Moneda:", TIMO_COD, {&TIMO_NOMBRE}).opens("Monedas", "Tfmonedas").grows()),
            Line(Edit(FECHA, "Fecha:"), Edit(TACA_VALOR, "Tasa de cambio:")),
            Line(Gap(), Button("F2: Grabar", [this] { if (CTasacambio.applyUpdates()) close(); }),
                Button("Esc: Cancelar", [this] { forget(); }))));
        onActivate([this] { CMoneda.refresh(); });
    }
    void read()
    {
        CTasacambio.parameters = {{"MONEDA", MONEDA}, {"FECHA", FECHA}};
        CTasacambio.reopen();
        CTasacambio.edit();                               // the one there is, or a new one
    }
};
FORM(Tftasacambiodia)
