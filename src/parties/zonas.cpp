// Districts and their zones: who sells, collects and delivers there, on which days, and how it is posted.
#include "accounting/account.h"
#include "contactdays.h"
#include "services/dmter.h"
#include "shell/dm.h"
#include "shell/tableeditor.h"

class Tfzonas : public TableEditor {
public:
    Tfzonas();
private:
    QWidget &districts();
    QWidget &zones();
    void openSchedule();
    DataSet CZonas{"CZonas"}, CSubzonas{"CSubzonas"}, CLegaliza{"CLegaliza"}, CSucursales{"CSucursales"},
        CVendedor{"CVendedor"}, CCobrador{"CCobrador"}, CConductor{"CConductor"}, CDias{"CDias"};
    FIELDS(CZonas, ZONA_ID, SUCU_ID, ZONA_MAPA)
    FIELDS(CSubzonas, VEND_COD, COBR_COD, COND_COD, SUBZ_DTO, SUBZ_LLAMADA, SUBZ_VISITA, SUBZ_ENTREGA)
    FIELDS(CSubzonas, SUBZ_MAPA, SUBZ_OBS)
    FIELDS(CLegaliza, ZOLE_DIA, ZOLE_HORA)
    Field &DIA = CDias.memory("DIA", Kind::Integer), &NOMBRE = CDias.memory("NOMBRE", Kind::Text, 10);
    Field &AGENCIA = CZonas.lookup("AGENCIA", SUCU_ID, CSucursales["SUCU_ID"], CSucursales["SUCU_NOMBRE"]),
          &VENDEDOR = CSubzonas.lookup("VENDEDOR", VEND_COD, CVendedor["VEND_COD"], CVendedor["VEND_NOMBRE"]),
          &COBRADOR = CSubzonas.lookup("COBRADOR", COBR_COD, CCobrador["COBR_COD"], CCobrador["COBR_NOM"]),
          &CONDUCTOR = CSubzonas.lookup("CONDUCTOR", COND_COD, CConductor["NIT"], CConductor["TERC_NOM"]),
          &NOMDIA = CLegaliza.lookup("NOMDIA", ZOLE_DIA, DIA, NOMBRE);
    ContactDays dias{*this, SUBZ_LLAMADA, SUBZ_VISITA, SUBZ_ENTREGA};
    Panel *mapa, *mapaZona, *ruta, *horario;
};
FORM(Tfzonas)

static QWidget &closing(Panel *&panel, const QString &caption, QWidget &shown)
{
    shown.setMinimumSize(640, 300);
    return Column(shown, Line(Gap(), Button(caption, [&panel] { panel->close(); })));
}

Tfzonas::Tfzonas() : TableEditor("Distritos/Zonas", {1080, 600}, CZonas)
{
    fdm.require("CARTERA", 60);
    CSucursales.select("select * from SUCURSALES order by SUCU_ID").open();
    CVendedor.from(fdmter.TVendedor).open();
    CCobrador.from(fdmter.TCobrador).open();
    CConductor
        .select("select cast(TERC_NIT as bigint) NIT, TERC_NOM from TERCEROS "
                "where TERC_CONDUCTOR = 'S' and TERC_NIT similar to '[0-9]{1,15}' order by TERC_NOM")
        .open();
    CZonas.from(fdmter.TZona).cascades();
    CSubzonas.from(fdmter.TSubzona).detailOf(CZonas, {"ZONA_ID"}).afterInsert([this] {
        for (Field *f : {&SUBZ_DTO, &SUBZ_LLAMADA, &SUBZ_VISITA, &SUBZ_ENTREGA}) *f = 0;
    });
    CLegaliza.select("select * from ZONA_LEGALIZA where ZONA_ID = :ZONA_ID order by ZOLE_DIA").afterInsert([this] {
        CLegaliza["ZONA_ID"] = CLegaliza.parameters["ZONA_ID"];
    });
    if (fdm.enabled("CARTERA", "GENERAL", "FILTRAR ZONAS DE CARTERA POR AGENCIAS")) CZonas.filter(fdmter.ofAgency());

    content(Column(districts(),
        zones(),
        Line(Button("F8: Visitas", [this] { if (CSubzonas.current() >= 0) dias.open(); }),
            Button("F9: Entregas", [this] { openSchedule(); }),
            Gap(),
            saves(),
            forgets("ESC:Cancelar"))));
    mapa = &panel("Mapa del distrito", closing(mapa, "Cerrar", Picture(ZONA_MAPA, {}, OwnSize)));
    mapaZona = &panel("Mapa de la Subzona", closing(mapaZona, "Cerrar", Picture(SUBZ_MAPA, {}, OwnSize)));
    ruta = &panel("Descripción de la ruta", closing(ruta, "F2:Continuar", Memo(SUBZ_OBS)));

    CDias.open();
    for (int day = 0; day < 7; ++day) {
        CDias.append();
        DIA = day + 1;
        NOMBRE = weekdays[day];
    }
    CDias.post();
    CLegaliza["ZONA_ID"].readOnly = true;
    GridView &days = Grid(CLegaliza,
        {GridColumn(NOMDIA, "Dia").letters(10), {ZOLE_HORA, "Hora"}, {CLegaliza["ZONA_ID"], "Distrito"}});
    horario = &panel("Horario de legalización",
        Column(table(days.height(8)),
            Line(Gap(), Button("F2:Continuar", [this] { if (CLegaliza.applyUpdates()) horario->close(); }),
                Button("Esc:Cancelar", [this] { horario->close(); }))));
    horario->stays().onClose([this] { CLegaliza.cancelUpdates(); });
    CZonas.open();
}

// ---- how it looks

static GridColumn named(Field &name, const QString &title) { return GridColumn(name, title).letters(16); }
// What has no room in the grid: Enter there opens its panel.
static GridColumn apart(Field &f, const QString &title, Panel *&panel)
{
    return GridColumn(f, title)
        .letters(5)
        .format([](const Value &v) { return v.isEmpty() ? QString() : "Ver"; })
        .opens([&] { if (f.data.current() >= 0) panel->open(); });
}

QWidget &Tfzonas::districts()
{
    const auto account = [this](const char *name, const char *title) {
        return Account(CZonas[name], title, Chart::Local, Typed::AsItIs).letters(10);
    };
    GridView &grid = Grid(CZonas,
        {{ZONA_ID, "Cód."},
            GridColumn(CZonas["ZONA_NOM"], "Nombre").letters(24),
            named(AGENCIA, "Agencia"),
            account("ZONA_CTAVENTAS", "Cta.Ventas"),
            account("ZONA_CTACLIENTE", "Cta.Cliente"),
            account("ZONA_CTARTFTE", "Cta.Retefte"),
            account("ZONA_CTARIVA", "Cta.ReteIva"),
            account("ZONA_CTARICA", "Cta.ReteIca"),
            account("ZONA_CTAANTI", "Cta.anticipo"),
            GridColumn(CZonas["ZONA_SUPERVISOR"], "CC Supervisor").letters(11),
            named(CZonas["ZONA_NOMSUPER"], "Supervisor"),
            {CZonas["ZONA_CENTRO"], "Centro C."},
            {CZonas["ZONA_BODEGA"], "Bod."},
            {CZonas["ZONA_COMV"], "V%"},
            {CZonas["ZONA_COMVG"], "V%Gr"},
            {CZonas["ZONA_COMVR"], "V%Dv"},
            {CZonas["ZONA_COMVRG"], "V%DvG"},
            {CZonas["ZONA_COME"], "E%"},
            {CZonas["ZONA_COMEG"], "E%Gr"},
            {CZonas["ZONA_COMER"], "E%Dv"},
            {CZonas["ZONA_COMERG"], "E%DvG"},
            apart(ZONA_MAPA, "Mapa", mapa)});
    return table(grid.locked([this](const Field &f) { return &f == &ZONA_MAPA; }));
}

QWidget &Tfzonas::zones()
{
    GridView &grid = Grid(CSubzonas,
        {{CSubzonas["SUBZ_COD"], "Cód."},
            GridColumn(CSubzonas["SUBZ_NOM"], "Nombre").letters(24),
            named(VENDEDOR, "Vendedor"),
            named(COBRADOR, "Cobrador"),
            named(CONDUCTOR, "Conductor"),
            GridColumn(CSubzonas["SUBZ_FRANJA"], "Franja").letters(9),
            GridColumn(CSubzonas["SUBZ_SECCION"], "Seccion").letters(9),
            GridColumn(SUBZ_DTO, "Dscto").letters(5),
            {CSubzonas["SUBZ_SUBC"], "Subcentro"},
            apart(SUBZ_MAPA, "Mapa", mapaZona),
            apart(SUBZ_OBS, "Obs.", ruta)});
    return table(grid.locked([this](const Field &f) { return &f == &SUBZ_MAPA || &f == &SUBZ_OBS; }), "Zonas");
}

// ---- the hours until which the routes of each day are settled; stored apart from their district, which comes first

void Tfzonas::openSchedule()
{
    if (CZonas.current() < 0 || (ZONA_ID.stored().isNull() && !store())) return;
    CLegaliza.parameters["ZONA_ID"] = ZONA_ID.stored();
    CLegaliza.reopen();
    horario->open();
}
