// The route sheets: opened, annulled, put together, and what all of a day's trucks take to a district. Whoever comes to settle one finds
// those that are confirmed.
#include "sales/documentsearch.h"
#include "services/dmfact.h"
#include "services/dmter.h"
#include "toolkit/gridmenu.h"

struct Tfbuscrutero : DocumentSearch {
    const bool settles = std::exchange(handoff.modo_apertura, false);
    FIELDS(CBusccomp, PREF_PRE, RUTE_NUMERO, RUTE_FECHA, RUTE_NOMCOND, RUTA_NOM, RUTE_VEHICULO, RUTE_TOTAL, RUTE_CONFIMADO, RUTE_CERRADO, RUTE_ANULADO)
    DataSet CZona{"CZona"}, zona{"zona"};
    Field &FECHA = zona.memory("FECHA", Kind::Date), &DISTRITO = zona.memory("DISTRITO", Kind::Text, 3);
    GridView *list = nullptr;
    Panel *goods = nullptr;

    Tfbuscrutero();
    void consolidate();
    void askGoods();
    void exportGoods();
};
FORM(Tfbuscrutero)

Tfbuscrutero::Tfbuscrutero() : DocumentSearch("Búsqueda de ruteros", 37)
{
    fdm.require("FACTURACION", 141);
    const bool all = fdm.enabled("FACTURACION", "RUTERO", "MOSTRAR RUTEROS CONFIRMADOS EN BUSQUEDA DE RUTEROS");
    const Launch consult = consulting(settles ? "Tflegruteros" : "Tfruteros", fdmfact.rutero_elegido);
    DocumentSearch::list({
        .columns = "D.RUTE_ID, D.PREF_PRE, D.RUTE_NUMERO, D.RUTE_FECHA, D.RUTE_NOMCOND, coalesce(RUTA_NOM, ZONA_NOM) RUTA_NOM, D.RUTE_VEHICULO, "
                   "(select sum(RUTD_VALOR) from RUTERO_DETALLE L where L.RUTE_ID = D.RUTE_ID) RUTE_TOTAL, D.RUTE_CONFIMADO, D.RUTE_CERRADO, "
                   "D.RUTE_ANULADO",
        .joins = "left join RUTAS_ENTREGA on RUTA_ID = D.RUTE_RUTA left join ZONAS on ZONA_ID = D.RUTE_ZONA",
        .name = "RUTE_NOMCOND",
        .fourth = {"&Vehículo", "RUTE_VEHICULO"},
        .named = "&Conductor",
        .always = settles ? "D.RUTE_CONFIMADO = 'S'" : all ? "" : "coalesce(D.RUTE_CONFIMADO, 'N') = 'N'",
        .point = "null",
        .grid = named(list,
            Grid(CBusccomp, {{PREF_PRE, "Pref."}, GridColumn(RUTE_NUMERO, "Número").count(), {RUTE_FECHA, "Fecha"},
                                GridColumn(RUTE_NOMCOND, "Conductor").letters(28), GridColumn(RUTA_NOM, "Ruta").letters(24), {RUTE_VEHICULO, "Vehículo"},
                                GridColumn(RUTE_TOTAL, "Total").sum(), GridColumn(RUTE_CONFIMADO, "Confirm.").check(),
                                GridColumn(RUTE_CERRADO, "Cerrado").check(), GridColumn(RUTE_ANULADO, "Anul").check()})
                .marks().sorts().file("Ruteros", "RUTEROS")),
        .buttons = {&Button("F4: Consultar", consult), &Button("F3: Anular", [this] { annul(); }),
            &Button("F7: Valorizado", Launch{"Tfimprutero", -1, Launch::Modal, [this] {
                if (id().isEmpty()) throw Cancelled();
                give(fdmfact.rutero_imprimir, id());
                give(fdmfact.rutero_valorizado, true);
            }}),
            &Button("F8: x Artículo", consulting("Tfruteroart", fdmfact.rutero_elegido)), &Button("F9: Consolidar", [this] { consolidate(); }),
            &Button("F11: Informe", Launch{"Tfrngruteros"}), &Button("F12: Inf.Zona", [this] { askGoods(); }),
            &choosing("Enter: Selecciona"), &Button("Esc: Salir", [this] { close(); })},
        .consult = consult,
        .pick = consult.handOver,
        .annulment = {.option = 142, .ask = "el rutero", .erase = "el rutero", .used = "el rutero ya que fue utilizado", .reasons = false},
    });

    CZona.from(fdmter.TZona).filter(fdmter.ofAgency());
    zona.open();
    goods = &panel("Reporte consolidado por artículo",
        Column(Line(Edit(FECHA, "Fecha:").width(130), Lookup(DISTRITO, "Distrito:", CZona["ZONA_ID"], {&CZona["ZONA_NOM"], &CZona["ZONA_ID"]}).width(260)),
            Line(Gap(), Button("F5:Exportar", [this] { exportGoods(); }))));
    onReturn([this] { refresh(); });                      // one may be settled by now
}

void Tfbuscrutero::consolidate()
{
    const QList<int> rows = CBusccomp.marked();
    if (rows.size() > 5) return tell("Puede consolidar máximo 5 ruteros simultáneamente. Desmarque algunos y vuelva a intentar.");
    if (rows.size() < 2 || !ask(QString("Consolidar los %1 ruteros?").arg(rows.size()))) return;
    Values sheets(5, 0);
    for (int i = 0; i < rows.size(); ++i) sheets[size_t(i)] = ID.at(rows[i]);
    try { fdm.Quorvan.execute("execute procedure CONSOLIDE_RUTEROS(?, ?, ?, ?, ?)", sheets); }
    catch (const DatabaseError &e) {
        if (e.fault != Fault::Raised) throw;
        tell(e.message);
    }
    refresh();
}

void Tfbuscrutero::askGoods()
{
    CZona.open();
    FECHA = QDate::currentDate();
    goods->open();
}

void Tfbuscrutero::exportGoods()
{
    DataSet CArticulos("CArticulos");
    std::vector<GridColumn> columns;
    for (const char *name : {"CODIGO", "DESCRIPCION", "CODFAM", "CODGRP", "CODSUBG", "CODMARC", "CODSUBM", "NOMFAM", "NOMGRP", "NOMSUBG", "NOMMARC",
             "NOMSUBM", "LOTE", "CANT", "UNIDAD"})
        columns.emplace_back(CArticulos[name], name);
    CArticulos.select("select * from RUTERO_ARTICULO_FECHA(:FECHA, :DISTRITO)").onlyRead().parameters = {{"FECHA", FECHA}, {"DISTRITO", DISTRITO}};
    CArticulos.open();
    const std::unique_ptr<GridView> hidden(&Grid(CArticulos, columns));
    hidden->markAll();
    if (saveRows(*hidden, "Artxruta")) goods->close();
}
