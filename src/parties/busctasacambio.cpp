// All exchange rates of a currency.
#include "shell/dm.h"
#include "shell/tableeditor.h"
#include "toolkit/fields.h"

struct Tfbusctasacambio : TableEditor {
    DataSet datos{"datos"}, CMoneda{"CMoneda"}, CTasacambio{"CTasacambio"};
    Field &MONEDA = datos.memory("MONEDA", Kind::Integer);
    FIELDS(CMoneda, TIMO_COD, TIMO_NOMBRE)
    FIELDS(CTasacambio, TACA_ID, TACA_FECHA, TACA_VALOR)

    Tfbusctasacambio() : TableEditor("Tasa de cambio diaria", {420, 440}, CMoneda)
    {
        CMoneda.select("select * from TIPOS_MONEDA order by TIMO_COD");
        CTasacambio.select("select * from TASA_CAMBIO_MONEDA where TIMO_COD = :TIMO_COD order by TACA_FECHA")
            .detailOf(CMoneda, {"TIMO_COD"})
            .afterInsert([this] { TACA_ID = 0; });        // the database gives it
        GridView &rates = Grid(CTasacambio, {{TACA_FECHA, "Fecha"}, {TACA_VALOR, "Tasa cambio"}}).pastes();
        MONEDA.onChange([this, &rates] {
            CMoneda.locate(TIMO_COD, MONEDA);
            rates.file("Tasa de cambio", "Tasas de cambio " + TIMO_NOMBRE.text());
        });
        KeyButton &leaves = Button("Salir", [this] { close(); });
        leaves.key = Qt::Key_Escape;
        content(Column(Lookup(MONEDA, "Moneda:", TIMO_COD, {&TIMO_NOMBRE}).grows(),
            table(rates),
            Line(saves(), Button("F3: Borrar", [this] { remove(); }), Gap(), leaves)));
        onKey("Shift+F12", [this] { go(MONEDA); });
        CMoneda.open();
        datos.open();
        MONEDA = fdm.number("GENERAL", "GENERAL", "MONEDA PREDETERMINADA EN OPERACIONES CON EL EXTERIOR");
    }
    void remove()
    {
        const QString day = TACA_FECHA.text();
        if (day.isEmpty() || !confirm("Esta seguro de borrar la tasa de cambio para el día " + day + "?")) return;
        CTasacambio.remove();
        store();
    }
};
FORM(Tfbusctasacambio)
