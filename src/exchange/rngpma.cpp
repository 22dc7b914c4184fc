// What the beneficiaries of the benefits programme bought under it, as files: their invoices, and the goods on them.
#include "printing/rangereport.h"
#include "shell/dm.h"
#include "toolkit/button.h"
#include "toolkit/fields.h"

struct ProgrammeReport : RangeReport {
    DataSet CAgencias{"CAgencias"}, datos{"datos"}, CRepComproba{"CRepComproba"};
    Field &FECINI = datos.memory("FECINI", Kind::Date), &FECFIN = datos.memory("FECFIN", Kind::Date),
          &AGENCIA = datos.memory("AGENCIA", Kind::Integer);
    const QString procedure, order;

    ProgrammeReport(const QString &title, const char *list, const char *procedure, const char *order)
        : RangeReport(title, {400, 260}, CRepComproba), procedure(procedure), order(order)
    {
        keepsNothing();
        paper.list = list;
        paper.nothing = "No hay datos para el reporte.";
        paper.stays = true;                               // it closes in any case
        CAgencias.select("select 0 SUCU_ID, 'Todas' SUCU_NOMBRE from RDB$DATABASE union all "
                         "select SUCU_ID, SUCU_NOMBRE from SUCURSALES where SUCU_ID <> 0").open();
        datos.open();
        fillMonth(FECINI, FECFIN);
        AGENCIA = fdm.sucursal;
        refill({&FECINI, &FECFIN, &AGENCIA});
        AGENCIA.readOnly = fdm.sucursal != 0;
        content(Column(Heading("Rango de fechas "), Line(Edit(FECINI, "Desde:").width(130), Edit(FECFIN, "Hasta:").width(130)),
            Lookup(AGENCIA, "Agencia:", CAgencias["SUCU_ID"], {&CAgencias["SUCU_NOMBRE"]}), RangeReport::title(), Gap(),
            Line(Gap(), Button("F2: Exportar", [this] { save(); close(); }), Button("Esc: Salir", [this] { close(); }))));
    }
    void ask() override
    {
        CRepComproba.select("select " + order + " from " + procedure + "(:F1, :F2, :AGENCIA)").onlyRead().parameters = {
            {"F1", FECINI}, {"F2", FECFIN}, {"AGENCIA", AGENCIA.integer()}};
    }
};

struct Tfrngclientespma : ProgrammeReport {
    Tfrngclientespma() : ProgrammeReport("Reporte de clientes PMA", "CLIENTESPMA", "REP_CLIENTES_PMA", "*") {}
};
FORM(Tfrngclientespma)

struct Tfrngarticulospma : ProgrammeReport {
    Tfrngarticulospma()
        : ProgrammeReport("Reporte de artículos PMA", "ARTICULOSPMA", "REP_ARTICULOS_PMA",
              "CONSECUTIVO, CC, DOCUMENTO, BARRAS, NOMBRES, APELLIDOS, FACTURA, FECHA, CODPRODUCTO, PRODUCTO, PRECIO, CANTIDAD, TOTAL, "
              "SUCURSAL, SUBTOTAL, IVA")
    {
    }
};
FORM(Tfrngarticulospma)
