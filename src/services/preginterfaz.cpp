#include "preginterfaz.h"
#include "toolkit/button.h"
#include "toolkit/grid.h"

Tfpreginterfaz::Tfpreginterfaz(const QString &sql, const QMap<QString, Value> &parameters)
    : Form("Interfaz contable", {271, 172})
{
    CInterfaz.select(sql).parameters = parameters;
    NOMBRE.readOnly = true;
    const auto choose = [this] { finish(Ok); };
    content(Column(Grid(CInterfaz, {{NOMBRE, "Interfaz a aplicar"}}).chosen(choose),
                   Line(Button("F2:Grabar", choose), Button("Esc:Cancelar", [this] { finish(Cancel); }), Gap())));
    CInterfaz.open();
}
