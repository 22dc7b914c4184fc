// The company's vehicles: their list, one of them, and the short tables that they refer to.
#include "services/dmfact.h"
#include "services/dmter.h"
#include "shell/dm.h"
#include "shell/search.h"
#include "shell/tableeditor.h"

static const Source kinds{"TTipovehi", "select * from TIPO_VEHICULO order by TIVH_COD"}, lines{"TVehilinea", "select * from VEHICULO_LINEA order by VHLI_COD"},
    makes{"TVehimarca", "select * from VEHICULO_MARCA order by VHMA_COD"}, bodies{"TVehicarroc", "select * from VEHICULO_CARROCERIA order by VHCA_ID"},
    insurers{"TAsegura", "select * from ASEGURADORA order by ASEG_NOMBRE"};

struct Tftipovehi : ShortTable {
    Tftipovehi() : ShortTable("Tipos vehículo", {420, 350}, kinds, {{"TIVH_COD", "Tipo"}, {"TICH_NOM", "Nombre"}}, "Tipos") {}
};
FORM(Tftipovehi)
struct Tfvehilinea : ShortTable {
    Tfvehilinea() : ShortTable("Linea vehículos", {420, 350}, lines, {{"VHLI_COD", "Código"}, {"VHLI_NOM", "Nombre"}}, "Lineas") {}
};
FORM(Tfvehilinea)
struct Tfvehimarca : ShortTable {
    Tfvehimarca() : ShortTable("Vehículo marcas", {420, 350}, makes, {{"VHMA_COD", "Código"}, {"VHMA_NOM", "Nombre"}}, "Marcas") {}
};
FORM(Tfvehimarca)
struct Tfvehicarroc : ShortTable {
    Tfvehicarroc() : ShortTable("Carrocería vehículos", {420, 350}, bodies, {{"VHCA_ID", "Código"}, {"VHCA_NOM", "Nombre"}}, "Carrocerias") {}
};
FORM(Tfvehicarroc)
struct Tfasegura : ShortTable {
    Tfasegura() : ShortTable("Aseguradoras ", {480, 350}, insurers, {{"ASEG_NIT", "NIT"}, {"ASEG_NOMBRE", "Nombre"}}, "Aseguradoras") {}
};
FORM(Tfasegura)

// ---- the list, in which others pick one

struct Tfvehiculos : Search {
    const QString owner = std::exchange(fdmter.nit_abrir, {}), plate = std::exchange(fdmter.nombre_elegido, {});
    DataSet CVehiculos{"CVehiculos"};
    FIELDS(CVehiculos, VEHI_COD, VEHI_NUMERO, TERC_NIT, CONDUCTOR, TERC_NOM, TICH_NOM)

    Tfvehiculos() : Search("Vehículos")
    {
        CVehiculos.onlyRead();
        const Launch modify = opens("Tfmodvehiculo", fdmter.vehiculo_elegido);
        build({
            .by = "Buscar en:",
            .ways = {{"VEHI_COD", "Placa"}, {"V.TERC_NIT", "Nit/CC"}, {"T.TERC_NOM", "Nombre"}, {"VEHI_NUMERO", "Nro. Interno"}},
            .way = plate.isEmpty() ? "V.TERC_NIT" : "VEHI_COD",
            .options = {&Check(TODAS, "Buscar en cualquier posición")},
            .grid = Grid(CVehiculos,
                {GridColumn(VEHI_COD, "Placa").count(), GridColumn(VEHI_NUMERO, "Número interno").letters(10), GridColumn(TERC_NIT, "Cliente").letters(13),
                    GridColumn(CONDUCTOR, "Conductor").letters(28), GridColumn(TERC_NOM, "Propietario").letters(28), {TICH_NOM, "Tipo"}})
                        .sorts().file("Vehiculos"),
            .key = VEHI_COD,
            .start = VEHI_COD,
            .text = plate,
            .at = std::exchange(fdmter.vehiculo_elegido, {}),
            .buttons = {&Button("F3:&Eliminar", [this] { remove(); }),
                &Button("F4:&Modificar", modify),
                &Button("F5:&Nuevo", Launch{"Tfnvovehiculo"}),
                &choosing("F10:Seleccionar"),
                &Button("Esc: Salir", [this] { close(); })},
            .ask =
                [this] {
                    lookFor(CVehiculos, "select V.VEHI_COD, VEHI_NUMERO, V.TERC_NIT, D.TERC_NOM CONDUCTOR, T.TERC_NOM, TICH_NOM from VEHICULOS V "
                                        "left join TERCEROS T on T.TERC_NIT = V.TERC_NIT left join TERCEROS D on D.TERC_NIT = VEHI_CONDUCTOR "
                                        "left join TIPO_VEHICULO on TIVH_COD = VEHI_TIPO where " + QString(works ? "" : "VEHI_ACTIVO = 'S' and ")
                                        + "(:DUENO = '' or V.TERC_NIT = :DUENO) and ");
                    CVehiculos.parameters["DUENO"] = owner;
                },
            .modify = modify,
            .pick = [this] { fdmter.vehiculo_elegido = VEHI_COD.text(); },
        });
        onReturn([this] { refresh(); });
    }
    void remove()
    {
        if (CVehiculos.isEmpty() || !confirm("Desea borrar definitivamente el vehículo con placa " + VEHI_COD.text() + " ?")) return;
        erase("VEHICULOS", "VEHI_COD");
    }
};
FORM(Tfvehiculos)

// ---- one vehicle

class Vehicle : public Form {
protected:
    Vehicle(const QString &title, const QString &plate);
private:
    FieldWidget &listed(Field &f, const QString &label, DataSet &list, const Source &source, const char *code, const char *name, const char *form);
    FieldWidget &party(Field &f, const QString &label, Field &name, const char *unknown);
    void save();
    const QString plate_;                                 // empty: a new one
    DataSet CVehiculo{"CVehiculo"}, CTipos{"CTipos"}, CLineas{"CLineas"}, CMarcas{"CMarcas"}, CCarroc{"CCarroc"}, CAsegura{"CAsegura"},
        CConductor{"CConductor"}, Nombres{"Nombres"};
    FIELDS(CVehiculo, VEHI_COD, TERC_NIT, VEHI_NUMERO, VEHI_TIPO, VEHI_MARCA, VEHI_MODELO, VEHI_LINEA, VEHI_CAPACIDAD, VEHI_PESOV, VEHI_REGISTRONC,
        VEHI_CARROC, VEHI_REPOTENCIADO, VEHI_COLOR, VEHI_SERIE, VEHI_FECSOAT, VEHI_SOATASEG, VEHI_SOAT, VEHI_SEGCONTR, VEHI_SEGEXTRA,
        VEHI_CONDUCTOR, VEHI_TENEDOR, VEHI_ACTIVO)
    Field &DUENO = Nombres.memory("DUENO", Kind::Text, 60), &TENEDOR = Nombres.memory("TENEDOR", Kind::Text, 60);
    std::vector<DataSet *> lists_;
};

Vehicle::Vehicle(const QString &title, const QString &plate) : Form(title, {900, 330}), plate_(plate)
{
    asksToLeave("Si cancela ahora perderá los datos no grabados, continuar?");
    Nombres.open();
    for (Field *f : {&DUENO, &TENEDOR}) f->readOnly = true;
    CVehiculo.select("select * from VEHICULOS where VEHI_COD = :ID").parameters["ID"] = plate_;
    CVehiculo.afterInsert([this] { VEHI_ACTIVO = "S"; });
    CConductor.select("select TERC_NIT, TERC_NOM from TERCEROS where TERC_CONDUCTOR = 'S' and TERC_ESTADO = 'S' order by TERC_NOM").open();
    lists_.push_back(&CConductor);
    VEHI_COD.onChange([this] {
        if (VEHI_COD.isEmpty() || VEHI_COD == plate_ || !fdm.Quorvan.row("select VEHI_COD from VEHICULOS where VEHI_COD = ?", {VEHI_COD})) return;
        tell("Ya existe el vehículo con placa " + VEHI_COD.text());
        VEHI_COD.clear();
    });

    content(Column(
        Line(Edit(VEHI_COD, "Placa:").width(110), Edit(VEHI_NUMERO, "Nro. Interno:").width(110), party(TERC_NIT, "Propietario:", DUENO, "No se encontró el tercero."),
            Edit(DUENO, "Nombre:").grows()),
        Line(listed(VEHI_TIPO, "Tipo:", CTipos, kinds, "TIVH_COD", "TICH_NOM", "Tftipovehi"),
            listed(VEHI_MARCA, "Marca:", CMarcas, makes, "VHMA_COD", "VHMA_NOM", "Tfvehimarca"), Edit(VEHI_MODELO, "Modelo:").width(90),
            listed(VEHI_LINEA, "Línea:", CLineas, lines, "VHLI_COD", "VHLI_NOM", "Tfvehilinea"),
            listed(VEHI_CARROC, "Carroceria:", CCarroc, bodies, "VHCA_ID", "VHCA_NOM", "Tfvehicarroc")),
        Line(Edit(VEHI_CAPACIDAD, "Capacidad:").width(100), Edit(VEHI_PESOV, "Peso vacio:").width(100), Edit(VEHI_REGISTRONC, "Reg. Nal. de carga:").width(150),
            Edit(VEHI_REPOTENCIADO, "Repotenciado a:").width(100), Edit(VEHI_COLOR, "Color:").width(150), Edit(VEHI_SERIE, "Serie:").width(150)),
        Group("SOAT", Line(Edit(VEHI_FECSOAT, "Fecha:"), listed(VEHI_SOATASEG, "Aseguradora:", CAsegura, insurers, "ASEG_NIT", "ASEG_NOMBRE", "Tfasegura").width(220),
            Edit(VEHI_SOAT, "Póliza:").width(150), Edit(VEHI_SEGCONTR, "Vence Seg. contractual:"), Edit(VEHI_SEGEXTRA, "Vence Seg. extracontrac.:"))),
        Line(Lookup(VEHI_CONDUCTOR, "Conductor:", CConductor["TERC_NIT"], {&CConductor["TERC_NOM"], &CConductor["TERC_NIT"]})
                 .opens("Conductores", [this] {
                     const QString chosen = fdmter.pickDriver({});
                     CConductor.refresh();
                     if (!chosen.isEmpty()) VEHI_CONDUCTOR = chosen;
                 }).width(260),
            party(VEHI_TENEDOR, "Tenedor", TENEDOR, "Tercero no encontrado."), Edit(TENEDOR, "Nombre:").grows()),
        Line(Gap(), Button("F2: Grabar", [this] { save(); }), Button("ESC:Cancelar", [this] { close(); }))));
    onReturn([this] { DataSet::refreshAll(lists_); });

    CVehiculo.open();
    if (plate_.isEmpty()) {
        CVehiculo.insert();
        return;
    }
    if (CVehiculo.isEmpty()) {
        tell("Error. No se encontró el Vehículo.");
        throw Cancelled();
    }
    DUENO = fdmter.nom_tercero(TERC_NIT.text());
    TENEDOR = fdmter.nom_tercero(VEHI_TENEDOR.text());
}

FieldWidget &Vehicle::listed(Field &f, const QString &label, DataSet &list, const Source &source, const char *code, const char *name, const char *form)
{
    list.from(source).open();
    lists_.push_back(&list);
    return Lookup(f, label, list, code, name).opens(QString(label).remove(':'), form);
}

FieldWidget &Vehicle::party(Field &f, const QString &label, Field &name, const char *unknown)
{
    f.searches([](const QString &words) { return fdmter.pickParty(words); }).onChange([&f, &name, unknown] {
        name = fdmter.nom_tercero(f.text());
        if (f.isEmpty() || !name.isEmpty()) return;
        tell(unknown);
        f.clear();
    });
    return Edit(f, label).width(150).opens("Buscar terceros");
}

void Vehicle::save()
{
    for (const auto &[field, what] : {std::pair{&VEHI_COD, "Falta ingresar la placa del vehículo."}, std::pair{&TERC_NIT, "Falta ingresar el NIT o CC del cliente."}})
        if (field->isEmpty()) {
            tell(what);
            return go(*field);
        }
    CVehiculo.post();
    if (!CVehiculo.applyUpdates()) return;
    if (!plate_.isEmpty()) return close();
    CVehiculo.insert();
    DUENO.clear();
    TENEDOR.clear();
    go(VEHI_COD);
}

struct Tfnvovehiculo : Vehicle { Tfnvovehiculo() : Vehicle("Nuevo vehículo", {}) {} };
FORM(Tfnvovehiculo)
struct Tfmodvehiculo : Vehicle { Tfmodvehiculo() : Vehicle("Modificar vehículo", std::exchange(fdmter.vehiculo_elegido, {})) {} };
FORM(Tfmodvehiculo)

// ---- the routes on which they deliver

struct Tfrutas : TableEditor {
    DataSet CRutas{"CRutas"};
    FIELDS(CRutas, RUTA_ID, RUTA_NOM, VEHI_COD)

    Tfrutas() : TableEditor("Definición de rutas", {520, 420}, CRutas)
    {
        CRutas.select("select * from RUTAS_ENTREGA order by RUTA_ID");
        VEHI_COD.searches([](const QString &words) { return fdmter.pickVehicle(words); }).onChange([this] {
            if (VEHI_COD.isEmpty() || fdm.Quorvan.row("select VEHI_COD from VEHICULOS where VEHI_COD = ?", {VEHI_COD})) return;
            tell("No se encontró el vehículo indicado.");
            VEHI_COD.clear();
        });
        content(Column(table(Grid(CRutas,
                           {{RUTA_ID, "Cód."}, GridColumn(RUTA_NOM, "Nombre").letters(32), GridColumn(VEHI_COD, "Vehículo").letters(10)}).file("Rutas")),
            Line(saves(), Button("&Selecciona", [this] {
                fdmter.ruta_elegida = RUTA_ID.text();
                if (!CRutas.hasChanges() || store()) finish(Ok);
            }), Gap(), forgets())));
        CRutas.open();
    }
};
FORM(Tfrutas)
