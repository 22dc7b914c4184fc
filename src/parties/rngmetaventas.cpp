// What sellers were to sell, and what they sold.
#include "printing/rangereport.h"
#include "services/dmter.h"
#include "shell/dm.h"
#include "shell/ranges.h"
#include "toolkit/fields.h"

struct Tfrngmetaventas : RangeReport {
    DataSet CVendedor{"CVendedor"}, CAgencias{"CAgencias"}, datos{"datos"}, CRepmetas{"CRepmetas"};
    FIELDS(CVendedor, VEND_COD, VEND_NOMBRE)
    Field &AGENCIA = datos.memory("AGENCIA", Kind::Integer);
    Ranges rangos;
    Range &sellers = rangos.add("VEND_COD", "Vendedores:", Kind::Integer).among(VEND_COD, VEND_NOMBRE),
          &dates = rangos.add("VEME_FECHA", "Fechas:", Kind::Date);

    Tfrngmetaventas() : RangeReport("Cumplimiento metas de ventas", {460, 260}, CRepmetas)
    {
        paper = {"facturacion/Reportes/vendedores.rav", "Metaventas", "Metaventas"};
        CVendedor.from(fdmter.TVendedor).onlyRead().orderBy({"VEND_NOMBRE"});
        CVendedor.filter(fdmter.ofAgency());
        CVendedor.open();
        CAgencias.select("select 0 SUCU_ID, 'Todas' SUCU_NOMBRE from RDB$DATABASE union all "
                         "select SUCU_ID, SUCU_NOMBRE from SUCURSALES where SUCU_ID <> 0").open();
        datos.open();
        AGENCIA = fdm.sucursal;
        AGENCIA.visible = fdm.sucursal == 0;
        QWidget &box = rangos.box();
        fillMonth(dates.from, dates.to);
        content(Column(box,
            Lookup(AGENCIA, "Agencia:", CAgencias["SUCU_ID"], {&CAgencias["SUCU_NOMBRE"]}),
            title(),
            buttons()));
    }
    QString heading() const override
    {
        return QString(" Vendedores:%1...%2 Fechas:%3...%4")
            .arg(first().text(), last().text(), dates.from.text(), dates.to.text());
    }
    Value first() const { return sellers.bounds().from.isNull() ? Value(0) : sellers.bounds().from; }
    Value last() const { return sellers.bounds().to.isNull() ? Value(999999) : sellers.bounds().to; }
    void ask() override
    {
        CRepmetas.select("select * from REP_METAS_VENTAS(:V1, :V2, :F1, :F2, :AGENCIA)").onlyRead().parameters = {
            {"V1", first()}, {"V2", last()}, {"F1", dates.from}, {"F2", dates.to}, {"AGENCIA", AGENCIA.integer()}};
    }
    std::vector<GridColumn> columns() override
    {
        return {{CRepmetas["CODVEND"], "Cód."}, {CRepmetas["NOMVEND"], "Vendedor"}, {CRepmetas["FECHA"], "Fecha"},
            {CRepmetas["META"], "Meta"}, {CRepmetas["VENTAS"], "Ventas"}, {CRepmetas["COMIPORC"], "Porc."},
            {CRepmetas["COMIMONTO"], "Monto"}};
    }
};
FORM(Tfrngmetaventas)
