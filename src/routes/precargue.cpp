// Tomorrow's truck: the orders that are due, their invoices, and what the warehouse has to bring.
#include "loadinglist.h"
#include "parties/places.h"
#include "services/dmter.h"

struct Tfprecargue : Form {
    Tfprecargue();
    void suggest();
    void invoice();
    Tfdmfact::Preload chosen() const
    {
        return {FECHA.date(), int(AGENCIA.integer()), int(CANAL.integer()), DIST.text(), ZONA.text(), int(VEND.integer())};
    }
    Places lugares;
    DataSet CSucursales{"CSucursales"}, CCanal{"CCanal"}, CVendedor{"CVendedor"}, Seleccion{"Seleccion"}, CPedidos{"CPedidos"};
    Field &FECHA = Seleccion.memory("FECHA", Kind::Date), &CANAL = Seleccion.memory("CANAL", Kind::Integer),
          &AGENCIA = Seleccion.memory("AGENCIA", Kind::Integer), &DIST = Seleccion.memory("DIST", Kind::Text, 3),
          &ZONA = Seleccion.memory("ZONA", Kind::Text, 3), &VEND = Seleccion.memory("VEND", Kind::Integer);
    FIELDS(CPedidos, PREF_PRE, PEDI_NUMERO, PEDI_FECHA, TERC_NIT, PEDI_NOMTERC, ZONA_ID, SUBZ_COD, PEDI_TOTAL)
};
FORM(Tfprecargue)

Tfprecargue::Tfprecargue() : Form("Precargue", Cascade)
{
    keepsNothing();
    CSucursales.select("select SUCU_ID, SUCU_NOMBRE from SUCURSALES where SUCU_ID <> 0 order by SUCU_ID");
    CCanal.from(fdmter.TCanal);
    CVendedor.select("select 0 VEND_COD, 'Todos...' VEND_NOMBRE from RDB$DATABASE union all select VEND_COD, VEND_NOMBRE from VENDEDORES");
    DataSet::refreshAll({&CSucursales, &CCanal, &CVendedor});
    CPedidos.select("select O.PREF_PRE, PEDI_NUMERO, PEDI_FECHA, O.TERC_NIT, PEDI_NOMTERC, CODDIST ZONA_ID, CODZONA SUBZ_COD, PEDI_TOTAL "
                    "from ORDERS_DUE(:FECHA, :SUCURSAL, :CANAL, :DIST, :ZONA, :VEND) join PEDIDOS O on PEDI_ID = ID "
                    "left join PLACE_OF(O.TERC_NIT, PEDI_SUCURSAL) on true")
        .key({"PREF_PRE", "PEDI_NUMERO"}).onlyRead();
    Seleccion.open();
    FECHA = QDate::currentDate();
    AGENCIA = fdm.sucursal ? Value(fdm.sucursal) : CSucursales["SUCU_ID"].value();
    CANAL = CCanal["CANA_COD"];
    DIST = ZONA = "0";
    VEND = 0;
    lugares.joins(DIST, ZONA);
    content(Column(
        Line(Edit(FECHA, "Fecha:"), Lookup(CANAL, "Canal:", CCanal["CANA_COD"], {&CCanal["CANA_NOM"]}).grows(),
            Lookup(AGENCIA, "Agencia:", CSucursales["SUCU_ID"], {&CSucursales["SUCU_NOMBRE"]}).grows(),
            Lookup(DIST, "Distrito:", lugares.district, {&lugares.districtName, &lugares.district}).grows(),
            Lookup(ZONA, "Zona:", lugares.zone, {&lugares.zoneName, &lugares.zone}).grows(),
            Lookup(VEND, "Vend:", CVendedor["VEND_COD"], {&CVendedor["VEND_NOMBRE"]}).grows()),
        Grid(CPedidos,
            {{PREF_PRE, "Pref"}, GridColumn(PEDI_NUMERO, "Número").count(), {PEDI_FECHA, "Fecha"}, {TERC_NIT, "NIT"},
                GridColumn(PEDI_NOMTERC, "Cliente").letters(40), {ZONA_ID, "Distr"}, {SUBZ_COD, "Zona"}, GridColumn(PEDI_TOTAL, "Valor").sum()})
            .sorts().file("Precargue"),
        Line(Button("F7:&Sugerir", [this] { suggest(); }), Button("F2:&Facturar", [this] { invoice(); }),
            Button("F8: x Artículo", [this] {
                give(fdmfact.precargue, chosen());
                open("Tfprecargueart");
            }), Gap(), Button("Esc: Salir", [this] { close(); }))));
    onActivate([this] { if (CPedidos.isOpen()) CPedidos.refresh(); });       // without those that were invoiced meanwhile
}

void Tfprecargue::suggest()
{
    if (AGENCIA.isNull() || CANAL.isNull() || FECHA.isNull()) return;
    CPedidos.parameters = chosen().parameters();
    CPedidos.reopen();
}

// Each editor takes its order as it opens. Who hasn't seen yet which they are sees them first.
void Tfprecargue::invoice()
{
    if (!CPedidos.isOpen()) return suggest();
    std::vector<std::pair<QString, QString>> orders;
    CPedidos.eachRow([&] { orders.emplace_back(TERC_NIT.text(), PREF_PRE.text() + PEDI_NUMERO.text()); });
    DataSet prefixes{"CPrefijo"};                         // who works in no agency invoices with those of the agency that has the goods
    fdmfact.prefijos_factura(prefixes).open();
    const bool theirs = !fdm.sucursal && prefixes.locate(prefixes["SUCU_ID"], CPedidos.parameters["SUCURSAL"]);
    for (const auto &[customer, order] : orders) {
        give(fdmter.nit_elegido, customer);
        give(fdmfact.pedido_facturar, order);
        if (theirs) give(fdmfact.prefijo_factura, prefixes["PREF_PRE"].text());
        if (!open("Tffactventa")) return;
    }
}

// ---- by article

static const char ordered[] = "select * from PRECARGUE_CONSOLIDADO_ARTICULO(:FECHA, :SUCURSAL, :CANAL, :DIST, :ZONA, :VEND)";

struct Tfprecargueart : LoadingList {
    Tfdmfact::Preload chosen = std::exchange(fdmfact.precargue, {});
    Field &FECHA = vista.memory("FECHA", Kind::Date);
    FIELDS(CRutero, NOMAGE, NOMCANAL, NOMZONA, NOMSUBZ, NOMVEND)

    Tfprecargueart() : LoadingList("Precargue por artículo", "Tfimprprecarart")
    {
        CRutero.select(ordered);
        const auto column = [this](const char *name, const char *title) { return GridColumn(CRutero[name], title); };
        content(Column(
            Line(Edit(FECHA, "Fecha:"), Edit(NOMAGE, "Agencia:").grows(), Edit(NOMCANAL, "Canal:").grows(),
                Edit(NOMZONA, "Distrito:").grows(), Edit(NOMSUBZ, "Zona:").grows(), Edit(NOMVEND, "Vendedor:").grows()),
            list({column("CODIGO", "Código").letters(8).count(), column("DESCRIPCION", "Descripción").letters(38),
                     column("REFERENCIA", "Referencia").letters(14), column("CODFAM", "Fam"), column("CODGRP", "Grp"),
                     column("CODSUBG", "Subg"), column("CODMARC", "Fabr"), column("CODSUBM", "Marca"), column("BODEGA", "Bod"),
                     column("STAND", "Stand").letters(10), column("EXISTE", "Existencia"), column("CANT", "Cantidad").sum(),
                     column("UNIDAD", "Unidad"), column("VALOR", "Valor").sum()}, "Precargue")));
        FECHA = chosen.fecha;
        FECHA.onChange([this] { read(); });
        read();
    }
    void read()
    {
        chosen.fecha = FECHA.date();
        CRutero.parameters = chosen.parameters();
        CRutero.reopen();
    }
    void handOver() override { fdmfact.precargue = chosen; }
};
FORM(Tfprecargueart)

struct Tfimprprecarart : LoadingPrint {
    const Tfdmfact::Preload chosen = std::exchange(fdmfact.precargue, {});
    Tfimprprecarart() : LoadingPrint("Imprimir precargue artículo", byGroup() ? "precarguea" : "precargueasinf") {}
    QString heading() const override { return "Fecha: " + Value(chosen.fecha).text(); }
    void ask() override { RRutero.select(ordered).onlyRead().parameters = chosen.parameters(); }
};
FORM(Tfimprprecarart)
