#include "bloqueo.h"
#include "dm.h"
#include "toolkit/button.h"
#include "toolkit/fields.h"

FORM(Tfbloqueo)

Tfbloqueo::Tfbloqueo() : Form("Bloqueo facturación", {436, 165})
{
    CSucursales.select("select * from SUCURSALES").open();
    Cierre.memory("AGENCIA", Kind::Integer).required = true;
    Cierre.memory("FECHA", Kind::Date).required = true;
    AGENCIA.onChange([this] {
        // never today's: F2 by habit would close the day
        FECHA = fdm.Quorvan.value("select SUCU_CIERREADM from SUCURSALES where SUCU_ID = ?", {AGENCIA});
    });
    Cierre.open();
    content(Column(
        Line(Lookup(AGENCIA, "Agencia:", SUCU_ID, {&SUCU_NOMBRE, &SUCU_ID}).grows(), Edit(FECHA, "Fecha:")),
        Text("Presione F2 para no permitir ningún documento de ventas anterior a la fecha indicada"),
        Line(Gap(), Button("F2: Bloquear", [this] { lock(); }), Button("ESC: Salir", [this] { close(); }))));
    AGENCIA = SUCU_ID;
}

void Tfbloqueo::lock()
{
    Cierre.post();                                        // both are needed
    fdm.Quorvan.execute("update SUCURSALES set SUCU_CIERREADM = ? where SUCU_ID = ?", {FECHA, AGENCIA});
    close();
}
