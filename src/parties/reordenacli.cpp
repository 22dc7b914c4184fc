// Numbers the customers of a zone in the order in which they are visited.
#include "services/dmter.h"
#include "shell/dm.h"
#include "toolkit/button.h"
#include "toolkit/fields.h"
#include "toolkit/form.h"
#include "toolkit/grid.h"

struct Tfreordenacli : Form {
    DataSet datos{"datos"}, CZonas{"CZonas"}, CSubzonas{"CSubzonas"}, CClientes{"CClientes"};
    Field &ZONA = datos.memory("ZONA", Kind::Text, 3), &SUBZ = datos.memory("SUBZ", Kind::Text, 3);
    KeyButton &numbers = Button("F2:&Reordenar", [this] { renumber(); });

    Tfreordenacli() : Form("Renumerar clientes", {980, 560})
    {
        CZonas.from(fdmter.TZona).onlyRead();
        CZonas.open();
        CSubzonas.select("select * from SUBZONA order by ZONA_ID, SUBZ_COD").onlyRead().open();
        SUBZ.within(ZONA, CSubzonas["ZONA_ID"]);
        CClientes.select("select * from RENUMERAR_CLIENTES(:ZONA, :SUBZ)").onlyRead();
        datos.open();
        SUBZ.onChange([this] { numbers.setEnabled(true); });
        onKey("F2", [this] { renumber(); });

        content(Column(
            Line(Lookup(ZONA, "Distrito:", CZonas["ZONA_ID"], {&CZonas["ZONA_NOM"], &CZonas["ZONA_ID"]}).width(260),
                Lookup(SUBZ, "Zona:", CSubzonas["SUBZ_COD"], {&CSubzonas["SUBZ_NOM"], &CSubzonas["SUBZ_COD"]})
                    .width(260)),
            Grid(CClientes,
                {GridColumn(CClientes["NIT"], "NIT").letters(12),
                    GridColumn(CClientes["SUCURSAL"], "Sucursal").letters(6),
                    {CClientes["NOMBRE"], "Nombre"},
                    {CClientes["CONTACTO"], "Contacto/Razon social"},
                    {CClientes["DIR"], "Dirección"},
                    GridColumn(CClientes["BARRIO"], "Barrio").letters(16),
                    GridColumn(CClientes["VISITA"], "Orden").letters(5),
                    GridColumn(CClientes["I"], "Nuevo").letters(5)}),
            Line(numbers, Navigator(CClientes, "first prior next last"), Gap(), Button("Esc: Salir", [this] { close(); }))));
    }
    void renumber()
    {
        if (SUBZ.isEmpty()) return go(ZONA.isEmpty() ? ZONA : SUBZ);
        CClientes.parameters = {{"ZONA", ZONA}, {"SUBZ", SUBZ}};
        Transaction all(fdm.Quorvan);                     // reading the rows stores their numbers
        CClientes.reopen();
        all.commit();
        numbers.setEnabled(false);                        // until another zone is chosen; F2 does it again
    }
};
FORM(Tfreordenacli)
