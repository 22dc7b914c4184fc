// The dispatcher's lists: sales that wait for a deliverer of the company, those that left, and the deliverers. Both follow what others do.
#include "printing/consult.h"
#include "services/dmfact.h"
#include "services/dmter.h"
#include "shell/dm.h"
#include "shell/menu.h"
#include "shell/tableeditor.h"
#include "toolkit/fields.h"
#include <QScopedValueRollback>
#include <QTimer>

class DeliveryList : public Form {
protected:
    DeliveryList(const QString &title, const QString &sql);
    void list();
    void refresh();
    virtual bool isBusy() const { return false; }         // somebody is filling in a panel
    QWidget &point();
    std::vector<GridColumn> columns(const GridColumn &own, const std::vector<GridColumn> &rest);
    int type() const { return TIPODOC == "FACTVENT" ? 31 : TIPODOC == "PEDIDO" ? 34 : 32; }
    DataSet CFacturas{"CFacturas"}, CPuntos{"CPuntos"}, Filtro{"Filtro"};
    FIELDS(CFacturas, TIPODOC, IDDOC, FECDOC, PREF, NUMERO, NOMBRE, CONTACTO, DIRECCION, DISTRITO, ZONA, HORAREG, HORAASI, ITEMS, ENCARGADO, OBSERVA)
    Field &PUNTO = Filtro.memory("PUNTO", Kind::Integer), &DESDE = Filtro.memory("DESDE", Kind::Date), &HASTA = Filtro.memory("HASTA", Kind::Date),
          &FILTROS = Filtro.memory("FILTROS", Kind::Text, 1);
    GridView *grid = nullptr;
};

DeliveryList::DeliveryList(const QString &title, const QString &sql) : Form(title, Cascade)
{
    keepsNothing();
    CFacturas.select("select * from " + sql + " where :PUNTO in (0, PTVT)").onlyRead().key({"TIPODOC", "IDDOC"});
    CPuntos.select("select 0 PTVT_ID, 'Todos...' PTVT_NOM, 0 SUCU_ID from RDB$DATABASE union all select PTVT_ID, PTVT_NOM, SUCU_ID from PUNTO_VENTA "
                   "where PTVT_ACTIVO = 'S' and PTVT_ID <> 0").filter(fdmter.ofAgency());
    CPuntos.open();
    Filtro.open();
    PUNTO = 0;
    FILTROS.onChange([this] { grid->showFilters(FILTROS == "S"); });
    auto clock = new QTimer(this);
    connect(clock, &QTimer::timeout, this, [this] {
        const QScopedValueRollback quiet(fdm.sin_espera, true);
        if (!isBusy()) guarded([this] { refresh(); });
    });
    clock->start(30000);
    onActivate([this] { grid->setFocus(); });
    onReturn([this] { if (!isBusy()) refresh(); });
}

void DeliveryList::list()
{
    if (DESDE.isNull() || HASTA.isNull()) return;
    CFacturas.parameters = {{"DESDE", DESDE}, {"HASTA", HASTA}, {"PUNTO", PUNTO.integer()}};
    CFacturas.reopen();
}

// The day may have changed since this morning.
void DeliveryList::refresh() { if (CFacturas.isOpen()) CFacturas.refresh(); }

QWidget &DeliveryList::point() { return Lookup(PUNTO, "Punto de venta:", CPuntos["PTVT_ID"], {&CPuntos["PTVT_NOM"]}); }

// What a dispatcher decides by is seen at once, also on a small screen: of names and places he needs the beginning.
std::vector<GridColumn> DeliveryList::columns(const GridColumn &own, const std::vector<GridColumn> &rest)
{
    std::vector<GridColumn> all{GridColumn(FECDOC, "Fecha").count(), {PREF, "Pref"}, {NUMERO, "Número"},
        GridColumn(NOMBRE, "Cliente").letters(24).enough(18), GridColumn(CONTACTO, "Contacto").letters(21).enough(9),
        GridColumn(DIRECCION, "Dirección").letters(18).enough(15), own, GridColumn(DISTRITO, "Dist").letters(21).enough(8),
        GridColumn(ZONA, "Zona").letters(21).enough(8), {HORAREG, "Hora R"}};
    all.insert(all.end(), rest.begin(), rest.end());
    return all;
}

// ---- what waits

struct Tfentregafact : DeliveryList {
    Tfentregafact();
    bool isBusy() const override
    {
        return std::ranges::any_of(std::array{assigning, leaving, back, moving}, [](const Panel *p) { return p && p->isOpen(); });
    }
    QString deliverers(const char *when) const;
    Panel &asks(const QString &title, std::initializer_list<QWidget *> fields, std::initializer_list<QWidget *> buttons);
    void assign();
    void storeAssignment();
    void leave();
    void storeLeaving();
    void storeBack();
    void storePoint();
    QString named(int row) const { return PREF.at(row).text() + NUMERO.at(row).text() + " " + NOMBRE.at(row).text(); }
    Value chosen();
    void take(Transaction &save, const Value &who, const char *when, const char *otherwise) const;

    static constexpr char here[] = "ENTG_HORAE is null",
                          loaded[] = "ENTG_HORAE is null and exists(select * from ENTREGA_DOCUMENTOS where ENDO_ENCARGADO = E.ENTG_ID and "
                                     "ENDO_HORAA is not null and ENDO_HORAE is null and ENDO_FECHAA >= WORKDAY_BEFORE(current_date))";
    const bool orders = fdm.configuracion("FACTURACION", "RUTERO", "BANDEJA DE ENTREGAS CON PEDIDOS O FACTURAS") == "PEDIDOS";
    DataSet CEntregadores{"CEntregadores"}, Entrega{"Entrega"};
    FIELDS(CEntregadores, ENTG_ID, ENTG_NOMBRE)
    Field &MONTO = CFacturas["MONTO"], &GRUPO = CFacturas["GRUPO"];
    Field &QUIEN = Entrega.memory("QUIEN", Kind::Integer), &HORA = Entrega.memory("HORA", Kind::Time), &OBS = Entrega.memory("OBS", Kind::Memo),
          &NUEVO = Entrega.memory("NUEVO", Kind::Integer), &CUAL = Entrega.memory("CUAL", Kind::Text, 80);
    Panel *assigning = nullptr, *leaving = nullptr, *back = nullptr, *moving = nullptr;
};
FORM(Tfentregafact)

Tfentregafact::Tfentregafact() : DeliveryList("Documentos de venta sin entregar", "VENTAS_POR_ENTREGAR(current_date)")
{
    Entrega.open();
    CEntregadores.onlyRead();
    PUNTO.onChange([this] { list(); });
    grid = &Grid(CFacturas,
        columns(GridColumn(GRUPO, "Grupo").letters(9).enough(6),
            {{HORAASI, "Hora A"}, GridColumn(ITEMS, "Items").letters(4), {MONTO, "Monto"}, GridColumn(OBSERVA, "Observaciones").letters(21).enough(13),
                GridColumn(ENCARGADO, "Encargado").letters(14).enough(12)}))
                .sorts().marks().chosen([this] { if (!CFacturas.isEmpty()) ::consult(type(), IDDOC.text()); }).file("Facturas");
    const auto who = [this] { return &Lookup(QUIEN, "Encargado:", ENTG_ID, {&ENTG_NOMBRE}); };
    content(Column(Line(point(), Check(FILTROS, "Habilitar filtros"), Gap()), *grid,
        Buttons(Button("F2:Asigna", [this] { assign(); }), Button("F4:Consultar", [this] { if (!CFacturas.isEmpty()) ::consult(type(), IDDOC.text()); }),
            Button("F6:Cambia Pto", [this] {
                if (CFacturas.isEmpty()) return;
                NUEVO.clear();
                CUAL = named(CFacturas.current());
                moving->open();
            }),
            Button("F7:Disponible", [this] {
                CEntregadores.select(deliverers("ENTG_HORAE is not null")).reopen();
                QUIEN.clear();
                back->open();
            }),
            Button("F8:Despacho", [this] { leave(); }),
            Button("F9:Entregador", Launch{.form = "Tfentregadores", .handOver = [] { fdm.require("FACTURACION", 147); }}),
            Button("F11:Actualizar", [this] { refresh(); }),
            Button("F12:Reporte", Launch{.form = "Tfrngentregas", .handOver = [] { fdm.require("FACTURACION", 148); }}),
            Button("Esc:Salir", [this] { close(); }))));
    CUAL.readOnly = true;
    const auto which = [this] { return &Edit(CUAL, "Documento:").width(300); };
    assigning = orders ? &asks("Asignar", {which(), who(), &Edit(HORA, "Hora asignación:")},
                             {&Button("F2:asignar y Facturar", [this] { storeAssignment(); }),
                                 &Button("asignar y Remisionar", [this] { storeAssignment(); })})
                       : &asks("Asignar", {which(), who(), &Edit(HORA, "Hora asignación:")}, {&Button("F2:asignar", [this] { storeAssignment(); })});
    leaving = &asks("Despacho", {who(), &Edit(HORA, "Hora despacho:"), &Memo(OBS, "Observación:")}, {&Button("F8:Entregado", [this] { storeLeaving(); })});
    back = &asks("Disponible", {&Lookup(QUIEN, "Entregador:", ENTG_ID, {&ENTG_NOMBRE})}, {&Button("F2:asigna", [this] { storeBack(); })});
    moving = &asks("Cambiar punto de venta", {which(), &Lookup(NUEVO, "Nvo. Punto venta:", CPuntos["PTVT_ID"], {&CPuntos["PTVT_NOM"]})},
        {&Button("F2:Guardar", [this] { storePoint(); })});
    DESDE = HASTA = QDate::currentDate();
    list();
}

Panel &Tfentregafact::asks(const QString &title, std::initializer_list<QWidget *> fields, std::initializer_list<QWidget *> buttons)
{
    std::vector<QWidget *> all(buttons);
    all.insert(all.begin(), &Gap());
    return panel(title, Column(boxed(true, fields), boxed(false, all)));
}

// Those of the user's agency and of the point that was chosen, and those of all.
QString Tfentregafact::deliverers(const char *when) const
{
    return QString("select ENTG_ID, ENTG_NOMBRE from ENTREGADORES E where ENTG_ACTIVO = 'S' and %1 and (%2 = 0 or coalesce(SUCU_ID, 0) in (0, %2)) "
                   "and (%3 = 0 or coalesce(PTVT_ID, 0) in (0, %3)) order by ENTG_NOMBRE").arg(when).arg(fdm.sucursal).arg(PUNTO.integer());
}

Value Tfentregafact::chosen()
{
    if (!QUIEN.isNull()) return QUIEN;
    tell("Debe indicar el encargado.");
    go(QUIEN);
    throw Cancelled();
}

// Another dispatcher may have been faster.
void Tfentregafact::take(Transaction &save, const Value &who, const char *when, const char *otherwise) const
{
    if (fdm.Quorvan.row(QString("select ENTG_ID from ENTREGADORES E where ENTG_ID = ? and %1 with lock").arg(when), {who})) return;
    save.rollback();                                      // nobody waits for him to read this
    tell(otherwise);
    throw Cancelled();
}

void Tfentregafact::assign()
{
    if (CFacturas.isEmpty()) return;
    CEntregadores.select(deliverers(here)).reopen();
    QUIEN.clear();
    HORA = QTime::currentTime();
    const QList<int> rows = grid->marked();
    CUAL = rows.size() == 1 ? named(rows[0]) : QString("%1 documentos").arg(rows.size());
    assigning->open();
}

void Tfentregafact::storeAssignment()
{
    const Value who = chosen();
    const bool several = grid->hasMarks();
    QList<int> rows = grid->marked();                     // locked in one order, whatever it was marked in
    std::ranges::sort(rows, {}, [this](int row) { return IDDOC.at(row).integer(); });
    Transaction save(fdm.Quorvan);
    take(save, who, here, "El encargado ya salió.");
    for (int row : rows) {
        const QString kind = TIPODOC.at(row).text();
        fdm.Quorvan.execute("update or insert into ENTREGA_DOCUMENTOS (TIDO_COD, ENDO_IDDOC, ENDO_ENCARGADO, ENDO_FECHAA, ENDO_HORAA) "
                            "values (?, ?, ?, current_date, ?) matching (TIDO_COD, ENDO_IDDOC)",
            {kind == "FACTVENT" ? 31 : kind == "PEDIDO" ? 34 : 32, IDDOC.at(row), who, several || HORA.isNull() ? Value(QTime::currentTime()) : HORA});
    }
    save.commit();
    CFacturas.markAll(false);                             // the next ones are for somebody else
    assigning->close();
    refresh();
}

void Tfentregafact::leave()
{
    if (CFacturas.isEmpty()) return;
    if (HORAASI.isNull()) return tell("No se encontró el documento a entregar.");
    CEntregadores.select(deliverers(loaded)).reopen();
    QUIEN = CEntregadores.locate(ENTG_NOMBRE, ENCARGADO) ? ENTG_ID.value() : Value();
    HORA = QTime::currentTime();
    OBS.clear();
    leaving->open();
}

void Tfentregafact::storeLeaving()
{
    const Value who = chosen(), at = HORA.isNull() ? Value(QTime::currentTime()) : HORA;
    Transaction save(fdm.Quorvan);
    take(save, who, loaded, "No se encontró el documento a entregar.");
    fdm.Quorvan.execute("update ENTREGA_DOCUMENTOS set ENDO_FECHAE = current_date, ENDO_HORAE = ?, ENDO_OBS = coalesce(cast(? as varchar(2000)), ENDO_OBS) "
                        "where ENDO_ENCARGADO = ? and ENDO_HORAE is null", {at, OBS.isEmpty() ? Value() : OBS, who});
    fdm.Quorvan.execute("update ENTREGADORES set ENTG_HORAE = ? where ENTG_ID = ?", {at, who});
    save.commit();
    leaving->close();
    refresh();
}

void Tfentregafact::storeBack()
{
    fdm.Quorvan.execute("update ENTREGADORES set ENTG_HORAE = null where ENTG_ID = ?", {chosen()});
    back->close();
}

void Tfentregafact::storePoint()
{
    if (NUEVO.integer() == 0) {
        tell("Debe indicar el punto de venta.");
        return go(NUEVO);
    }
    static const std::map<int, const char *> tables{{31, "FACTURAS set PTVT_ID = ? where FACT_ID"}, {32, "REMISIONES_VENTA set PTVT_ID = ? where REVT_ID"},
        {34, "PEDIDOS set PTVT_ID = ? where PEDI_ID"}};
    fdm.Quorvan.execute(QString("update %1 = ?").arg(tables.at(type())), {NUEVO, IDDOC});
    moving->close();
    refresh();
}

// ---- what left, and what didn't

struct Tfentregadoc : DeliveryList {
    FIELDS(CFacturas, CIUDAD, FECHAA, FECHAE, HORAENT)

    Tfentregadoc() : DeliveryList("Entrega de documentos", "ENTREGAS_VENTAS(:DESDE, :HASTA)")
    {
        grid = &Grid(CFacturas,
            columns(GridColumn(CIUDAD, "Ciudad").letters(12).enough(6),
                {{FECHAA, "F.Asigna"}, {HORAASI, "H.Asigna"}, {FECHAE, "F.Entrega"}, {HORAENT, "H.Entrega"}, GridColumn(ITEMS, "Items").letters(4),
                    GridColumn(ENCARGADO, "Encargado").letters(14).enough(12), GridColumn(OBSERVA, "Observaciones").letters(21).enough(13)}))
                    .sorts().file("Facturas");
        content(Column(Line(point(), Edit(DESDE, "Desde:"), Edit(HASTA, "Hasta:"), Check(FILTROS, "Habilitar filtros"), Gap()), *grid,
            Line(Gap(), Button("F3:Anular entrega", [this] { reverse(); }), Button("F11:Actualizar", [this] { refresh(); }),
                Button("Esc:Salir", [this] { close(); }))));
        DESDE = QDate::currentDate().addDays(-1);
        HASTA = QDate::currentDate();
        ::onChange({&PUNTO, &DESDE, &HASTA}, [this] { list(); });
        list();
    }
    void reverse()
    {
        fdm.require("FACTURACION", 22);
        const Values which{type(), IDDOC};                // while somebody thinks about it the list may change
        if (CFacturas.isEmpty() || HORAASI.isNull()
            || !confirm("Esta seguro de reversar la entrega de la " + TIPODOC.text() + " número " + PREF.text() + NUMERO.text() + "?")) return;
        fdm.Quorvan.execute("delete from ENTREGA_DOCUMENTOS where TIDO_COD = ? and ENDO_IDDOC = ?", which);
        refresh();
    }
};
FORM(Tfentregadoc)

// ---- who delivers

struct Tfentregadores : TableEditor {
    DataSet CEntregadores{"CEntregadores"}, CAgencias{"CAgencias"}, CPuntos{"CPuntos"};
    FIELDS(CEntregadores, ENTG_ID, ENTG_NOMBRE, ENTG_ACTIVO, SUCU_ID, PTVT_ID)
    Field &AGENCIA = CEntregadores.lookup("AGENCIA", SUCU_ID, CAgencias["SUCU_ID"], CAgencias["SUCU_NOMBRE"]),
          &PUNTO = CEntregadores.lookup("PUNTO", PTVT_ID, CPuntos["PTVT_ID"], CPuntos["PTVT_NOM"]);

    Tfentregadores() : TableEditor("Entregadores", {760, 400}, CEntregadores)
    {
        CAgencias.select("select 0 SUCU_ID, 'Todas' SUCU_NOMBRE from RDB$DATABASE union all select SUCU_ID, SUCU_NOMBRE from SUCURSALES where SUCU_ID <> 0").open();
        CPuntos.select("select 0 PTVT_ID, 'Todos' PTVT_NOM from RDB$DATABASE union all select PTVT_ID, PTVT_NOM from PUNTO_VENTA where PTVT_ID <> 0").open();
        CEntregadores.from(fdmfact.TEntregador).afterInsert([this] {
            ENTG_ACTIVO = "S";
            SUCU_ID = PTVT_ID = 0;
        });
        CEntregadores.beforePost([this] { if (ENTG_NOMBRE.isEmpty()) CEntregadores.cancel(); });
        const auto named = [](Field &f, const char *title) {
            return GridColumn(f, title).letters(18).pick([&f] { return f.names(); }).listed();
        };
        content(Column(table(Grid(CEntregadores, {{ENTG_ID, "Cód."}, GridColumn(ENTG_NOMBRE, "Nombre").letters(28), GridColumn(ENTG_ACTIVO, "Activo").check(),
                                                     named(AGENCIA, "Agencia"), named(PUNTO, "P.Venta")}).file("Entregadores")),
            Line(saves("F2:Grabar"), Button("Actualizar", [this] { CEntregadores.refresh(); }), Gap(), forgets("Esc:Salir"))));
        CEntregadores.open();
    }
};
FORM(Tfentregadores)
