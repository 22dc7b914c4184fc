// What every seller is to sell and to collect in a month, and budgets by zone for a period.
#include "printing/report.h"
#include "services/dmart.h"
#include "services/dmfact.h"
#include "services/dmter.h"
#include "shell/dm.h"
#include "shell/menu.h"
#include "shell/tableeditor.h"
#include "toolkit/fields.h"

struct Tfnvopresup : TableEditor {
    DataSet CPeriodos{"CPresupuesto"};                    // all months: what was typed in any waits for F2
    DataSet CPresup{"CPresup"}, CVendedor{"CVendedor"}, periodo{"periodo"};
    FIELDS(CPresup, VEND_COD, PRVE_VENTA, PRVE_RECAUDO, PRVE_PENDIENTE, PRVE_PENDRECA)
    FIELDS(CVendedor, VEND_NOMBRE)
    Field &NOMBRE = CPresup.lookup("NOMBRE", VEND_COD, CVendedor["VEND_COD"], VEND_NOMBRE);
    Field &ANO = periodo.memory("ANO", Kind::Integer), &MES = periodo.memory("MES", Kind::Integer), &NOMMES = periodo.memory("NOMMES", Kind::Text, 10),
          &DEANO = periodo.memory("DEANO", Kind::Integer), &DEMES = periodo.memory("DEMES", Kind::Integer);
    DataSet CMeses{"CMeses"};
    Field &NUMERO = CMeses.memory("NUMERO", Kind::Integer), &NOMBREMES = CMeses.memory("NOMBREMES", Kind::Text, 10);
    FieldWidget &fromMonth = Lookup(DEMES, "Mes:", NUMERO, {&NOMBREMES});
    Panel *copying;

    Tfnvopresup() : TableEditor("Nuevo presupuesto", {700, 520}, CPeriodos)
    {
        CVendedor.select("select VEND_COD, VEND_NOMBRE from VENDEDORES where VEND_ESTADO = 'A' order by VEND_COD").open();
        CPeriodos.select("with recursive N as (select 0 I from RDB$DATABASE union all select I + 1 from N where I < 99) "
                         "select 2000 + Y.I PRVE_ANO, M.I + 1 PRVE_MES from N Y cross join N M where M.I < 12").whole().onlyRead();
        CPresup.select("select * from PRESUPUESTO_VENTAS where PRVE_ANO = :PRVE_ANO and PRVE_MES = :PRVE_MES order by VEND_COD")
            .detailOf(CPeriodos, {"PRVE_ANO", "PRVE_MES"}).afterInsert([this] { PRVE_PENDIENTE = 0; });
        VEND_COD.onChange([this] {
            if (VEND_COD.isNull() || CVendedor.locate(CVendedor["VEND_COD"], VEND_COD)) return;
            tell("El vendedor " + VEND_COD.text() + " está inactivo o no existe.");
            VEND_COD.clear();
        });
        CMeses.open();
        for (int m = 1; m <= 12; ++m) {
            CMeses.append();
            NUMERO = m;
            NOMBREMES = fdm.meses[m];
            CMeses.post();
        }
        periodo.open();
        ANO.minimum = DEANO.minimum = 2000;
        ANO.maximum = DEANO.maximum = 2099;
        content(Column(Line(Text("Período :"), IconButton("prior", "Mes anterior", [this] { turn(-1); }), Lookup(MES, {}, NUMERO, {&NOMBREMES}).width(130),
                           Edit(ANO).width(60), IconButton("next", "Mes siguiente", [this] { turn(1); })),
            table(Grid(CPresup,
                {GridColumn(VEND_COD, "Vendedor").letters(8).first(), GridColumn(NOMBRE, "Nombre").letters(24).pick([this] { return NOMBRE.names(); }).listed().passed(),
                    GridColumn(PRVE_VENTA, "Meta Ventas").letters(14).sum(), GridColumn(PRVE_RECAUDO, "Meta Recaudo").letters(14).sum(),
                    GridColumn(PRVE_PENDIENTE, "Pendiente").passed(), GridColumn(PRVE_PENDRECA, "Pend.Recaudo").passed()})
                      .grows().file("PresptoVtas")),
            Line(saves("F2: &Grabar"), Button("F5: &Copiar", [this] { askCopy(); }), Button("F8: &Histórico", Launch{"Tfhistoventas"}), Gap(),
                forgets("ESC:Cancela"))));
        copying = &panel("Copiar de:", Column(Line(fromMonth, Edit(DEANO, "Año:").width(70)),
            Line(Gap(), Button("F2:Copiar", [this] { copy(); }), Button("Esc:Cancelar", [this] { copying->close(); }))));
        onKey("Alt+Left", [this] { turn(-1); });
        onKey("Alt+Right", [this] { turn(1); });
        ANO = QDate::currentDate().year();
        MES = QDate::currentDate().month();
        CPeriodos.open();
        CPresup.open();
        show();
        ::onChange({&ANO, &MES}, [this] { show(); });
    }
    void show()
    {
        CPresup.leave();
        CPeriodos.locate({{CPeriodos["PRVE_ANO"], ANO}, {CPeriodos["PRVE_MES"], MES}});
    }
    void turn(int months)
    {
        const QDate to = QDate(int(ANO.integer()), int(MES.integer()), 1).addMonths(months);
        periodo.change([&] {
            ANO = to.year();
            MES = to.month();
        });
    }
    void askCopy()
    {
        DEANO = ANO;
        DEMES = 1;
        copying->open(&fromMonth);
    }
    void copy()
    {
        if (CPresup.count() && !confirm("Se borrará el presupuesto previamente digitado para este mes. Continuar?")) return;
        CPresup.removeAll();
        for (const Row &r : fdm.Quorvan.select("select VEND_COD, PRVE_VENTA, PRVE_RECAUDO from PRESUPUESTO_VENTAS where PRVE_ANO = ? and PRVE_MES = ? "
                                               "order by VEND_COD", {DEANO, DEMES})) {
            CPresup.append();
            VEND_COD.put(r[0]);                           // also of a seller who has left
            PRVE_VENTA = r[1];
            PRVE_RECAUDO = r[2];
            CPresup.post();
        }
        copying->close();
    }
    bool store() override
    {
        if (TableEditor::store()) return true;
        periodo.change([this] {                           // to the month of what was refused
            ANO = CPeriodos["PRVE_ANO"];
            MES = CPeriodos["PRVE_MES"];
        });
        return false;
    }
};
FORM(Tfnvopresup)

// ---- by zone, and by article within a zone

struct Tfnvopresupvtazona : Form {
    const QString id = std::exchange(fdmfact.presupuesto_elegido, {});
    DataSet CPresup{"CPresup"}, CZonas{"CZonas"}, CArticulos{"CArticulos"}, CAgencias{"CAgencias"}, CCanal{"CCanal"}, CDistritos{"CDistritos"},
        CSubzonas{"CSubzonas"};
    FIELDS(CPresup, PRVE_ID, PRVE_FECINI, PRVE_FECFIN, PRVE_CANAL, PRVE_AGENCIA, PRVE_TIPO, PRVE_CRECE)
    FIELDS(CZonas, PRVZ_ITEM, PRVZ_AGENCIA, PRVZ_DISTRITO, PRVZ_ZONA, PRVZ_META, PRVZ_CANAL)
    FIELDS(CArticulos, PRVA_ARTICULO, PRVA_META)
    Field &DISTRITO = CZonas.calculated("DISTRITO", Kind::Text, [this] { return name(CDistritos, {{CDistritos["ZONA_ID"], PRVZ_DISTRITO}}, "ZONA_NOM"); }),
          &ZONA = CZonas.calculated("ZONA", Kind::Text, [this] {
              return name(CSubzonas, {{CSubzonas["ZONA_ID"], PRVZ_DISTRITO}, {CSubzonas["SUBZ_COD"], PRVZ_ZONA}}, "SUBZ_NOM");
          }),
          &DESCRIPCION = CArticulos.calculated("DESCRIPCION", Kind::Text, [this] { return ofArticle("ARTI_DES"); });
    GridView *goods = nullptr;
    Panel *detail = nullptr;
    std::map<qint64, Value> sums;                         // goals of stored zones that were made of their articles

    Tfnvopresupvtazona();
    QMap<QString, Row> articles_;                         // asked for once, however often they are painted
    Value ofArticle(const char *column)
    {
        const QString code = PRVA_ARTICULO.text();
        if (code.isEmpty()) return {};
        if (!articles_.contains(code))
            articles_[code] = fdm.Quorvan.row("select ARTI_DES, FAIN_COD, GRIN_COD, SGIN_COD from ARTICULO where ARTI_COD = ?", {code});
        return articles_[code][column];
    }
    Field &classOf(const char *column) { return CArticulos.calculated(column, Kind::Text, [this, column] { return ofArticle(column); }); }
    static Value name(DataSet &of, const std::vector<DataSet::Sought> &what, const char *field) { return of.locate(what) ? of[field].value() : Value(); }
    QStringList codes(DataSet &of, const char *code, const std::function<bool()> &fits)
    {
        QStringList all;
        of.eachRow([&] { if (fits()) all << of[code].text(); });
        return all;
    }
    void suggest();
    void openDetail();
    void accept();
    void showSums(bool yes);
    void save();
};
FORM(Tfnvopresupvtazona)

Tfnvopresupvtazona::Tfnvopresupvtazona() : Form("Nuevo presupuesto", {820, 560})
{
    CAgencias.select("select SUCU_ID, SUCU_NOMBRE from SUCURSALES order by SUCU_ID");
    CCanal.select("select 0 CANA_COD, 'Todos...' CANA_NOM from RDB$DATABASE union all select CANA_COD, CANA_NOM from CANAL where CANA_COD <> 0");
    CDistritos.select("select ZONA_ID, ZONA_NOM from ZONAS order by ZONA_ID");
    CSubzonas.select("select ZONA_ID, SUBZ_COD, SUBZ_NOM from SUBZONA order by ZONA_ID, SUBZ_COD");
    DataSet::refreshAll({&CAgencias, &CCanal, &CDistritos, &CSubzonas});
    CPresup.from(fdmfact.TPresupvta).cascades().parameters["ID"] = id.isEmpty() ? QString("0") : id;
    CZonas.from(fdmfact.TPresupzona).cascades().detailOf(CPresup, {"PRVE_ID"}).numbers(PRVZ_ITEM);
    CArticulos.from(fdmfact.TPresupart).detailOf(CZonas, {"PRVE_ID", "PRVZ_ITEM"});
    PRVE_AGENCIA.readOnly = fdm.sucursal != 0;
    CPresup.afterInsert([this] {
        PRVE_ID = 0;
        fillMonth(PRVE_FECINI, PRVE_FECFIN);
        PRVE_AGENCIA = fdm.sucursal ? Value(fdm.sucursal) : CAgencias["SUCU_ID"].value();
        PRVE_CANAL = 0;
        PRVE_TIPO = "M";
        PRVE_CRECE = 0;
    });
    CZonas.afterInsert([this] {
        PRVZ_AGENCIA = PRVE_AGENCIA;
        PRVZ_CANAL = PRVE_CANAL;
    });
    ::onChange({&PRVE_AGENCIA, &PRVE_CANAL}, [this] {     // its lines follow
        CZonas.changeEach([this] {
            PRVZ_AGENCIA = PRVE_AGENCIA;
            PRVZ_CANAL = PRVE_CANAL;
        });
    });
    PRVZ_DISTRITO.onChange([this] { PRVZ_ZONA.clear(); });
    PRVZ_META.onChange([this] { sums.erase(PRVZ_ITEM.integer()); });
    CZonas.beforePost([this] { if (PRVZ_ZONA.isEmpty()) CZonas.cancel(); });
    CArticulos.beforePost([this] { if (PRVA_ARTICULO.isEmpty()) CArticulos.cancel(); });
    PRVA_ARTICULO.onChange([this] { if (PRVA_META.isNull()) PRVA_META = std::max(Amount(), PRVZ_META.amount() - CArticulos.sum(PRVA_META).amount()); });

    content(Column(
        Line(Edit(PRVE_FECINI, "Desde:"), Edit(PRVE_FECFIN, "Hasta:"), Lookup(PRVE_AGENCIA, "Agencia:", CAgencias["SUCU_ID"], {&CAgencias["SUCU_NOMBRE"]}),
            Lookup(PRVE_CANAL, "Canal:", CCanal["CANA_COD"], {&CCanal["CANA_NOM"]})),
        Line(Choice(PRVE_TIPO, "Base:", {{"M", "Mes anterior"}, {"3", "Promedio trimestre anterior"}, {"A", "Año anterior"}}, true),
            Edit(PRVE_CRECE, "Crecimiento:").width(100), Button("F5: &Sugerir", [this] { suggest(); })),
        Grid(CZonas,
            {GridColumn(PRVZ_DISTRITO, "Distrito").letters(7).pick([this] { return codes(CDistritos, "ZONA_ID", [] { return true; }); }).listed(),
                GridColumn(DISTRITO, "Nombre").letters(20),
                GridColumn(PRVZ_ZONA, "Zona").letters(6).pick([this] {
                    return codes(CSubzonas, "SUBZ_COD", [this] { return CSubzonas["ZONA_ID"] == PRVZ_DISTRITO.text(); });
                }).listed(),
                GridColumn(ZONA, "Nombre").letters(20), GridColumn(PRVZ_META, "Meta").sum().letters(16)})
            .grows().onDoubleClick(ZONA, [this] { openDetail(); }).file("PresptoVtas"),
        Line(Button("F2: &Grabar", [this] { save(); }), Button("F8: Detalle", [this] { openDetail(); }), Gap(), Button("ESC:Cancela", [this] { forget(); }))));
    const auto pick = [this] {
        if (const QString chosen = fdmArt.pickArticle(PRVA_ARTICULO.text()); !chosen.isEmpty()) PRVA_ARTICULO = chosen;
    };
    detail = &panel("Detalle por artículo zona", Column(Line(Edit(DISTRITO, "Distrito:").grows(), Edit(ZONA, "Zona:").grows()),
        named(goods, Grid(CArticulos, {GridColumn(PRVA_ARTICULO, "Articulo").letters(14).opens(pick), GridColumn(DESCRIPCION, "Descripción").letters(30),
                                          {classOf("FAIN_COD"), "Fami"}, {classOf("GRIN_COD"), "Grup"}, {classOf("SGIN_COD"), "Subg"},
                                          GridColumn(PRVA_META, "Meta").sum().letters(16)}).grows().height(10)),
        Line(Gap(), Button("F2:Aceptar", [this] { accept(); }), Button("Esc:Cancelar", [this] { detail->close(); }))));
    detail->stays().onClose([this] { if (CArticulos.editing()) CArticulos.cancel(); });

    CPresup.open();
    if (id.isEmpty()) CPresup.insert();
    else if (CPresup.isEmpty()) {
        tell("El presupuesto " + id + " ya no existe.");
        throw Cancelled();
    }
}

void Tfnvopresupvtazona::openDetail()
{
    CZonas.leave();
    if (CZonas.isEmpty()) return;
    detail->open(goods);
}

void Tfnvopresupvtazona::accept()
{
    CArticulos.leave();
    if (CArticulos.count()) {
        PRVZ_META = CArticulos.sum(PRVA_META);
        if (!PRVZ_ITEM.stored().isNull()) sums[PRVZ_ITEM.integer()] = PRVZ_META;
    }
    detail->close();
}

void Tfnvopresupvtazona::showSums(bool yes)
{
    CZonas.changeEach([&] {
        const auto sum = sums.find(PRVZ_ITEM.integer());
        if (sum != sums.end()) PRVZ_META.put(yes ? sum->second : PRVZ_META.stored());
    });
}

// What comes takes the place of the lines on the screen, and is stored with them.
void Tfnvopresupvtazona::suggest()
{
    CZonas.leave();
    for (Field *f : {&PRVE_FECINI, &PRVE_FECFIN, &PRVE_TIPO}) if (f->isEmpty()) return go(*f);
    if (CZonas.count() && !confirm("Se borrará el presupuesto previamente digitado. Continuar?")) return;
    const Rows lines = fdm.Quorvan.select("select DISTRITO, ZONA, ARTICULO, META from PRESUPUESTO_VENTAS_SUGERIDO(?, ?, ?, ?, ?, ?, ?)",
        {PRVE_FECINI, PRVE_FECFIN, PRVE_TIPO, PRVE_AGENCIA.integer(), PRVE_CANAL.integer(), PRVE_CRECE.amount(), PRVE_ID});
    if (lines.empty()) return;
    CZonas.removeAll();
    for (const Row &r : lines)
        if (r[2].isNull()) {                              // a zone, before its articles
            CZonas.append();
            CZonas.change([&] {
                PRVZ_DISTRITO = r[0];
                PRVZ_META = r[3];
            });
            PRVZ_ZONA = r[1];
            CZonas.post();
        } else {
            CArticulos.append();
            CArticulos.change([&] {
                PRVA_ARTICULO = r[2];
                PRVA_META = r[3];
            });
            CArticulos.post();
        }
}

void Tfnvopresupvtazona::save()
{
    CArticulos.leave();
    CZonas.leave();
    const bool isNew = PRVE_ID.integer() == 0;
    if (isNew) PRVE_ID = fdmfact.SIdpresup();
    showSums(false);                                      // somebody else may have stored goals of other articles
    const bool done = guarded([&] {
        Transaction save(fdm.Quorvan);
        const auto each = [&](const QString &sql) { for (const auto &[item, sum] : sums) fdm.Quorvan.execute(sql, {PRVE_ID, item}); };
        each("select PRVZ_ITEM from PRESUPUESTO_VENTA_ZONA where PRVE_ID = ? and PRVZ_ITEM = ? with lock");
        CPresup.applyUpdates();
        each("update PRESUPUESTO_VENTA_ZONA Z set PRVZ_META = (select sum(PRVA_META) from PRESUPUESTO_VENTA_ARTICULO A "
             "where A.PRVE_ID = Z.PRVE_ID and A.PRVZ_ITEM = Z.PRVZ_ITEM) where PRVE_ID = ? and PRVZ_ITEM = ?");
        save.commit();
    });
    if (done) return close();
    showSums(true);
    if (isNew) PRVE_ID = 0;
}

struct Tfbuscpresup : Form {
    DataSet CPresup{"CPresup"};
    FIELDS(CPresup, PRVE_ID, PRVE_FECINI, PRVE_FECFIN, SUCU_NOMBRE, CANA_NOM)

    Tfbuscpresup() : Form("Presupuestos de ventas", {760, 420})
    {
        CPresup.select("select PRVE_ID, PRVE_FECINI, PRVE_FECFIN, SUCU_NOMBRE, coalesce(CANA_NOM, 'Todos...') CANA_NOM from PRESUPUESTO_VENTA "
                       "left join SUCURSALES on SUCU_ID = PRVE_AGENCIA left join CANAL on CANA_COD = PRVE_CANAL where PRVE_ID > 0 "
                       "order by PRVE_FECINI desc, PRVE_AGENCIA, PRVE_CANAL").onlyRead().key({"PRVE_ID"});
        const Launch modify{.form = "Tfnvopresupvtazona", .handOver = [this] {
            if (CPresup.isEmpty()) throw Cancelled();
            give(fdmfact.presupuesto_elegido, PRVE_ID.text());
        }};
        content(Column(Grid(CPresup, {{PRVE_ID, "Cód."}, {PRVE_FECINI, "Desde"}, {PRVE_FECFIN, "Hasta"}, GridColumn(SUCU_NOMBRE, "Agencia").letters(24),
                                         GridColumn(CANA_NOM, "Canal").letters(24)}).sorts().chosen(modify).file("Presupuestos"),
            Line(Gap(), Button("F3:&Eliminar", [this] { remove(); }), Button("F4:&Modificar", modify), Button("Esc: Salir", [this] { close(); }))));
        CPresup.open();
        onActivate([this] { CPresup.refresh(); });
    }
    void remove()
    {
        if (CPresup.isEmpty() || !confirm("Desea borrar definitivamente el presupuesto " + PRVE_ID.text() + "?")) return;
        fdm.Quorvan.execute("delete from PRESUPUESTO_VENTA where PRVE_ID = ?", {PRVE_ID});
        CPresup.refresh();
    }
};
FORM(Tfbuscpresup)

// ---- what was sold of it

struct Tfpresupuesto : Form {
    DataSet CPresup{"CPresup"}, CArticulos{"CArticulos"}, CAgencias{"CAgencias"}, CCanal{"CCanal"}, CDistritos{"CDistritos"}, Filtro{"Filtro"};
    FIELDS(CPresup, AGENCIA, NOMAGENCIA, CODCANAL, NOMCANAL, CODZONA, NOMZONA, CODSUBZONA, NOMSUBZONA, NOMVEND, VENTAS, PRESUPUESTO, FALTANTE, PORC,
        PROYECTADO, DIARIO)
    Field &DESDE = Filtro.memory("DESDE", Kind::Date), &HASTA = Filtro.memory("HASTA", Kind::Date), &CORTE = Filtro.memory("CORTE", Kind::Date),
          &SUCURSAL = Filtro.memory("SUCURSAL", Kind::Integer), &CANAL = Filtro.memory("CANAL", Kind::Integer),
          &DISTRITO = Filtro.memory("DISTRITO", Kind::Text, 3), &FILTROS = Filtro.memory("FILTROS", Kind::Text, 1),
          &FILTROSART = Filtro.memory("FILTROSART", Kind::Text, 1);
    QMap<QString, Value> asked;                           // what the rows on screen answer
    GridView *grid = nullptr, *goods = nullptr;
    Panel *detail = nullptr;

    Tfpresupuesto();
    void calculate();
    void refresh() { if (CPresup.isOpen()) CPresup.refresh(); }
    void openDetail();
    void print();
};
FORM(Tfpresupuesto)

Tfpresupuesto::Tfpresupuesto() : Form("Presupuesto de ventas", Cascade)
{
    keepsNothing();
    fdm.require("FACTURACION", 137);
    CAgencias.select("select 0 SUCU_ID, 'Todas...' SUCU_NOMBRE from RDB$DATABASE union all select SUCU_ID, SUCU_NOMBRE from SUCURSALES where SUCU_ID <> 0").open();
    CCanal.select("select 0 CANA_COD, 'Todos...' CANA_NOM from RDB$DATABASE union all select CANA_COD, CANA_NOM from CANAL where CANA_COD <> 0").open();
    CDistritos.select("select '0' ZONA_ID, 'Todos...' ZONA_NOM from RDB$DATABASE union all select ZONA_ID, ZONA_NOM from ZONAS").open();
    CPresup.select("select * from PRESUPUESTOV_MES(:DESDE, :HASTA, :CORTE, :CANAL, :SUCURSAL) where :DISTRITO in ('0', CODZONA) "
                   "order by AGENCIA, CODCANAL, CODZONA, CODSUBZONA").onlyRead().key({"AGENCIA", "CODCANAL", "CODZONA", "CODSUBZONA"});
    CArticulos.select("select * from PRESUPUESTO_ARTICULO_MES(:DESDE, :HASTA, :CORTE, :CANAL, :SUCURSAL, :ZONA, :SUBZONA)").onlyRead();
    Filtro.open();
    fillMonth(DESDE, HASTA);
    CORTE = QDate::currentDate();
    SUCURSAL = fdm.sucursal;
    SUCURSAL.readOnly = fdm.sucursal != 0;
    CANAL = 0;
    DISTRITO = "0";
    FILTROS.onChange([this] { grid->showFilters(FILTROS == "S"); });
    FILTROSART.onChange([this] { goods->showFilters(FILTROSART == "S"); });

    const auto money = [](Field &f, const char *title) { return GridColumn(f, title).letters(14).sum(); };
    grid = &Grid(CPresup,
        {{NOMAGENCIA, "Agencia"}, {NOMCANAL, "Canal"}, {NOMZONA, "Distrito"}, {NOMSUBZONA, "Zona"}, {NOMVEND, "Vendedor"}, money(VENTAS, "Ventas"),
            money(PRESUPUESTO, "Meta"), money(FALTANTE, "Faltante"), GridColumn(PORC, "Cump%").letters(7), money(PROYECTADO, "Proyectado"),
            GridColumn(DIARIO, "Diario").letters(12)})
                .sorts().chosen([this] { openDetail(); }).file("presupuesto");
    content(Column(
        Line(Edit(DESDE, "Desde:"), Edit(HASTA, "Hasta:"), Edit(CORTE, "Corte:"),
            Lookup(SUCURSAL, "Agencia:", CAgencias["SUCU_ID"], {&CAgencias["SUCU_NOMBRE"]}), Lookup(CANAL, "Canal:", CCanal["CANA_COD"], {&CCanal["CANA_NOM"]}),
            Lookup(DISTRITO, "Distrito:", CDistritos["ZONA_ID"], {&CDistritos["ZONA_NOM"]}), Check(FILTROS, "Habilitar filtros")),
        *grid,
        Buttons(Button("F2:Calcula", [this] { calculate(); }), Button("F4:Modificar", Launch{"Tfbuscpresup"}), Button("F5:Nuevo", Launch{"Tfnvopresupvtazona"}),
            Button("Imprimir", [this] { print(); }), Button("F8: Actualizar", [this] { refresh(); }), Button("F9:Detalle x artículo", [this] { openDetail(); }),
            Button("Esc: Salir", [this] { close(); }))));
    Field &sold = CArticulos["VENTAS"];
    goods = &Grid(CArticulos,
        {GridColumn(CArticulos["CODART"], "Artículo").letters(12), GridColumn(CArticulos["NOMART"], "Descripción").letters(30), {CArticulos["FAMI"], "Fami"},
            {CArticulos["GRUPO"], "Grup"}, {CArticulos["SUBGRUPO"], "Subg"}, money(sold, "Ventas"), money(CArticulos["PRESUPUESTO"], "Meta"),
            money(CArticulos["FALTANTE"], "Faltante"), GridColumn(CArticulos["PORC"], "Cump%").letters(7), GridColumn(CArticulos["DIARIO"], "Diario").letters(12)})
                 .sorts().height(14).file("presupuesto");
    detail = &panel("Detalle por artículo zona", Column(
        Line(Edit(NOMAGENCIA, "Agencia:"), Edit(NOMCANAL, "Canal:"), Edit(NOMZONA, "Distrito:"), Edit(NOMSUBZONA, "Zona:")), *goods,
        Line(Check(FILTROSART, "Habilitar filtros"), Gap(), Button("F2:Volver", [this] { detail->close(); }))));
    onReturn([this] { refresh(); });
}

void Tfpresupuesto::calculate()
{
    for (Field *f : {&DESDE, &HASTA, &CORTE}) if (f->isNull()) return go(*f);
    const Busy busy("Generando informe. espere un momento...");
    asked = {{"DESDE", DESDE}, {"HASTA", HASTA}, {"CORTE", CORTE}, {"SUCURSAL", SUCURSAL.integer()}, {"CANAL", CANAL.integer()},
        {"DISTRITO", DISTRITO.isEmpty() ? Value("0") : DISTRITO}};
    CPresup.parameters = asked;
    CPresup.reopen();
    grid->setFocus();
}

// The figures of the row, as it was calculated.
void Tfpresupuesto::openDetail()
{
    if (!CPresup.isOpen() || CPresup.isEmpty()) return;
    CArticulos.parameters = {{"DESDE", asked["DESDE"]}, {"HASTA", asked["HASTA"]}, {"CORTE", asked["CORTE"]}, {"CANAL", CODCANAL}, {"SUCURSAL", AGENCIA},
        {"ZONA", CODZONA}, {"SUBZONA", CODSUBZONA}};
    CArticulos.reopen();
    detail->open(goods);
}

void Tfpresupuesto::print()
{
    if (!CPresup.isOpen() || CPresup.isEmpty()) return tell("No hay datos para el reporte.");
    const auto named = [](DataSet &list, const char *code, const char *name, const Value &v) {
        return list.locate(list[code], v) ? list[name].text() : QString();
    };
    Report("facturacion/Reportes/presupuestomes.fr3", "Presupmes", CPresup)
        .give("Titulo", "Presupuesto " + Value(asked["DESDE"]).text().replace('-', '/') + "..." + Value(asked["HASTA"]).text().replace('-', '/') + " Agencia:"
                            + named(CAgencias, "SUCU_ID", "SUCU_NOMBRE", asked["SUCURSAL"]) + " canal:" + named(CCanal, "CANA_COD", "CANA_NOM", asked["CANAL"]))
        .print("Presupuesto de ventas");
}
