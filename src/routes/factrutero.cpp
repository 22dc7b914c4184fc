// The invoices that may go on a route sheet. The user picks one (the answer is Cancel, and handoff.id_documento its key), or marks several
// (Ok, and handoff.id_consolidacion lists them).
#include "services/dmfact.h"
#include "services/dmter.h"
#include "shell/dm.h"
#include "shell/handoff.h"
#include "toolkit/button.h"
#include "toolkit/fields.h"
#include "toolkit/form.h"
#include "toolkit/grid.h"

struct Tffactrutero : Form {
    DataSet CFactrutero{"CFactrutero"}, dias{"dias"};
    FIELDS(CFactrutero, ID, PREF, NUMERO, FECHA, NOMBRE, SUCURSAL, DIR, NOMVEND, NOMZONA, NOMSUBZONA, MONTO, CAJAS)
    Field &Fecini = dias.memory("Fecini", Kind::Date), &Fecfin = dias.memory("Fecfin", Kind::Date),
          &FILTROS = dias.memory("FILTROS", Kind::Text, 1);
    GridView *lista = nullptr;

    Tffactrutero() : Form("Facturas por rutero", {1200, 520})
    {
        const QDate from = QDate::fromString(std::exchange(handoff.fecha_documento, {}), "yyyy/MM/dd");
        dias.open();
        Fecini = from;
        Fecfin = from.addDays(fdm.number("FACTURACION", "RUTERO", "NUMERO DE DIAS PARA LLAMAR FACTURAS AL RUTERO"));
        CFactrutero.select("select * from FACTURAS_RUTERO(:DESDE, :HASTA, :RUTA, :AGENCIA) order by ID").key({"ID"}).onlyRead();
        CFactrutero.parameters = {{"RUTA", std::exchange(fdmter.ruta_elegida, {}).toInt()}, {"AGENCIA", fdm.sucursal}};
        list();
        onChange({&Fecini, &Fecfin}, [this] { list(); });
        FILTROS.onChange([this] { lista->showFilters(FILTROS == "S"); });
        content(Column(
            Line(Edit(Fecini, "Desde:").width(130), Edit(Fecfin, "Hasta:").width(130), Gap(), Check(FILTROS, "Habilitar filtros")),
            named(lista,
                Grid(CFactrutero,
                    {{PREF, "Pref."}, GridColumn(NUMERO, "Número").count(), {FECHA, "Fecha"}, GridColumn(NOMBRE, "Nombre").letters(24), {SUCURSAL, "Suc."},
                        GridColumn(DIR, "Dirección").letters(18), GridColumn(NOMVEND, "Vendedor").letters(12), GridColumn(NOMZONA, "Distrito").letters(12),
                        GridColumn(NOMSUBZONA, "Zona").letters(10), GridColumn(MONTO, "Monto").sum(), GridColumn(CAJAS, "Cajas").sum()})
                    .marks().sorts().chosen([this] { pick(); })),
            Line(Button("Enter: Selecciona", [this] { pick(); }), Button("F4: Consolidar", [this] { takeMarked(); }), Gap(),
                Button("Esc: Salir", [this] { finish(Abort); }))));
        onActivate([this] { lista->setFocus(); });
    }
    void list()
    {
        CFactrutero.parameters["DESDE"] = Fecini;
        CFactrutero.parameters["HASTA"] = Fecfin;
        CFactrutero.reopen();
    }
    void pick()
    {
        if (lista->marked().size() > 1) return takeMarked();
        if (CFactrutero.isEmpty()) return;
        handoff.id_documento = ID.text();
        finish(Cancel);
    }
    void takeMarked()
    {
        if (!lista->hasMarks()) return;
        Values invoices;
        for (int row : lista->marked()) invoices.push_back(ID.at(row));
        handoff.id_consolidacion = fdmfact.liste_documentos(31, invoices, 37);
        finish(Ok);
    }
};
FORM(Tffactrutero)
