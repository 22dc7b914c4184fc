// Loading a truck: its sheet lists the invoices that it takes along. A sheet that is confirmed is only printed, and settled later.
#include "sales/documentview.h"
#include "sheet.h"
#include "shell/handoff.h"
#include "shell/menu.h"

struct Tfruteros : RouteSheet {
    Tfruteros();
    void takeLeftOver();
    void beginAnew();
    void bring();
    void pickInvoices();
    bool mayDrop(const char *question);
    void save();
    void print(bool valued);

    DataSet CCanal{"CCanal"}, CAsegura{"CAsegura"};
    QString prefix;                                       // of the last sheet, and the next one
    bool mayAdd = true;
};
FORM(Tfruteros)

Tfruteros::Tfruteros() : RouteSheet("Rutero", 140)
{
    CCanal.from(fdmter.TCanal);
    CAsegura.select("select * from ASEGURADORA order by ASEG_NOMBRE");
    DataSet::refreshAll({&CCanal, &CAsegura});
    CRutero.afterInsert([this] {
        RUTE_ID = 0;
        RUTE_FECHA = QDate::currentDate();
        RUTE_ANULADO = RUTE_TRANSMIT = RUTE_CONFIMADO = RUTE_CERRADO = "N";
        RUTE_USUARIO = fdm.usuario;
        RUTE_GASTOS = 0;
        PREF_PRE = prefix.isEmpty() && !CPrefijo.isEmpty() ? CPrefijo["PREF_PRE"].at(0).text() : prefix;
    });
    PREF_PRE.onChange([this] {
        if (!CPrefijo.locate(CPrefijo["PREF_PRE"], PREF_PRE)) return;
        RUTE_NUMERO = CPrefijo["PREF_ACTUAL"];
        RUTE_NUMERO.readOnly = CPrefijo["PREF_AUTO"] == "S";
    });
    RUTE_NUMERO.onChange([this] { if (!RUTE_NUMERO.isEmpty()) RUTE_NUMERO.put(fdm.complete_numero(RUTE_NUMERO.text())); });
    CRuterodet.beforeInsert([this] {
        if (mayAdd) return;
        tell("No puede agregar nuevas facturas al rutero.");
        throw Cancelled();
    });

    const bool found = read(), fresh = id.toInt() == 0;
    if (!found && !fresh) {
        tell("No se encontró el rutero a consultar");
        throw Cancelled();
    }
    const bool annulled = !fresh && RUTE_ANULADO == "S", open = fresh || !(annulled || RUTE_CONFIMADO == "S" || RUTE_CERRADO == "S");
    if (!fresh) mayAdd = open && fdm.enabled("FACTURACION", "RUTERO", "PERMITIR AGREGAR FACTURAS DESPUES DE GRABAR POR PRIMERA VEZ EL RUTERO");
    PREF_PRE.readOnly = !fresh || CPrefijo.count() < 2;
    for (Field *f : {&RUTE_NUMERO, &RUTE_FECHA, &RUTE_VEHICULO}) f->readOnly = !fresh;
    RUTE_CERRADO.readOnly = true;                         // settling it does that
    if (!open)
        for (Field *f : {&RUTE_CONDUCTOR, &RUTE_AUXILIAR1, &RUTE_AUXILIAR2, &RUTE_RUTA, &RUTE_ZONA, &RUTE_CANAL, &RUTE_ASEGURA, &RUTE_HORA,
                 &RUTE_CONFIMADO})
            f->readOnly = true;
    if (!mayAdd) RUTD_PREF.readOnly = RUTD_NUMERO.readOnly = true;
    RUTE_CONFIMADO.visible = RUTE_CERRADO.visible = !fresh;

    GridView &lines = Grid(CRuterodet,
        {GridColumn(RUTD_PREF, "Pref.").first(), GridColumn(RUTD_NUMERO, "Factura").letters(9).count(), GridColumn(RUTD_NIT, "Cliente").letters(12),
            GridColumn(RUTD_NOMCLI, "Nombre").letters(28), GridColumn(RUTD_CONTACTO, "Contacto/Razón social").letters(18), {RUTD_VEND, "Vend"},
            {RUTD_ZONA, "Distrito"}, {Subzona, "Zona"}, GridColumn(RUTD_VALOR, "Valor").letters(12).sum(), GridColumn(RUTD_CAJAS, "Cajas").sum(),
            GridColumn(Peso, "Peso").sum()});
    if (mayAdd) {
        lines.grows().pastes();
        for (const GridColumn &c : lines.columns()) lines.onDoubleClick(*c.field, [this] { pickInvoices(); });
    }
    lines.onLeave([this] { CRuterodet.leave(); });

    QWidget &header = Column(
        Line(Lookup(PREF_PRE, "Prefijo:", CPrefijo["PREF_PRE"], {&CPrefijo["PREF_PRE"]}).width(70), Edit(RUTE_NUMERO, "Número:").width(90),
            Edit(RUTE_FECHA, "Fecha:").width(120), vehicle(), Edit(VEHI_CAPACIDAD, "Capacidad:").width(70), driver(),
            Edit(RUTE_NOMCOND, "Nombre:").grows(), Edit(RUTE_HORA, "Hora salida:").width(90)),
        Line(destination(), Lookup(RUTE_CANAL, "Canal:", CCanal["CANA_COD"], {&CCanal["CANA_NOM"], &CCanal["CANA_COD"]}).width(170),
            Lookup(RUTE_ASEGURA, "Aseguradora:", CAsegura["ASEG_NIT"], {&CAsegura["ASEG_NOMBRE"], &CAsegura["ASEG_NIT"]}).width(240), Gap(),
            Check(RUTE_CONFIMADO, "&Confirmado"), Check(RUTE_CERRADO, "Cerrado")),
        Line(assistant(0), Edit(NomAux1, "Nombre:").width(300), assistant(1), Edit(NomAux2, "Nombre:").width(300), Gap(),
            Text(fresh ? QString() : registered())));
    QWidget &buttons = Line(
        Navigator(CRuterodet, QString("first prior next last") + (mayAdd ? " insert delete cancel" : open ? " insert delete" : "")),
        Button("&Traer facturas", [this] { bring(); }).when(mayAdd), Button("&Buscar ruteros", Launch{"Tfbuscrutero"}).when(fresh), Gap(),
        open ? Button("F2: Grabar", [this] { save(); }) : Button("F2: Imprimir", [this] { print(false); close(); }),
        Button("F4: Aseguradora", [this] { print(true); close(); }).when(!open), Button("ESC:Cancelar", [this] { close(); }));
    if (annulled) content(Column(Stamp(37, id), header, lines, buttons));
    else content(Column(header, lines, buttons));
    onKey("F5", [this] { pickAssistant(); });
    onKey("F6", [this] { pickDriver(); });
    onKey("F7", [this] { pickVehicle(); });
    onKey("F8", [this] { pickInvoices(); });
    if (open && !mayAdd) {                                // the list takes no rows, but says why
        onKey("Insert", [this] { CRuterodet.append(); });
        onKey("Ctrl+Del", [this] { CRuterodet.remove(); });
    }
    if (open) onReturn([this] { comeBack(); });
    onUse([this] {                                        // what stood ready overnight
        const bool begun = CRutero.state() != DataSet::Insert || CRutero.isTyped() || !CRuterodet.isEmpty();
        if (!begun && RUTE_FECHA.date() < QDate::currentDate()) beginAnew();
    });
    if (fresh) found ? takeLeftOver() : CRutero.insert();
    lines.file("Rutero" + PREF_PRE.text() + RUTE_NUMERO.text());
}

// An interrupted save of another program may have left it under key 0.
void Tfruteros::takeLeftOver()
{
    const Answer answer = choose("Se encontró un rutero previo que no está correctamente registrado. Desea Eliminar o Recuperar?",
        {Answer::Abort, Answer::Retry});
    if (answer != Answer::Abort) return;
    Transaction save(fdm.Quorvan);
    CRuterodet.changeEach([this] { RUTD_ANULADO = "S"; });
    takeKey();
    RUTE_ANULADO = "S";
    CRutero.applyUpdates();
    save.commit();
    beginAnew();
}

void Tfruteros::beginAnew()
{
    CPrefijo.refresh();
    CRutero.reopen();
    CRutero.insert();
}

// ---- invoices

bool Tfruteros::mayDrop(const char *question)
{
    if (CRuterodet.count() == 0) return true;
    if (!ask(question)) return false;
    CRuterodet.removeAll();
    return true;
}

void Tfruteros::bring()
{
    if (!mayAdd) return;
    if (CRuterodet.editing()) CRuterodet.cancel();
    if (!byDistrict) return pickInvoices();
    if (RUTE_ZONA.isEmpty() || RUTE_CANAL.isEmpty()) return tell("Debe indicar la ruta/zona y canal a traer.");
    if (mayDrop("Perderá los items previamente digitados, Continuar?"))
        take("select ID from FACTURAS_DISTRITO(?, ?, ?, ?, ?)", {RUTE_ZONA, RUTE_CANAL, RUTE_FECHA, RUTE_ID, fdm.sucursal});
}

void Tfruteros::pickInvoices()
{
    if (!mayAdd) return;
    give(fdmter.ruta_elegida, RUTE_RUTA.text());
    give(handoff.fecha_documento, RUTE_FECHA.date().toString("yyyy/MM/dd"));
    const Result answer = exec("Tffactrutero");
    if (answer == Ok) {
        const int list = std::exchange(handoff.id_consolidacion, 0);
        mayDrop("Perderá las facturas previamente digitadas, Continuar?");
        take("select CEFA_IDORI ID from CONSOLIDE_FALTANTES where CEFA_ID = ? order by CEFA_ITEM", {list});
    } else if (answer == Cancel) {
        const qint64 chosen = std::exchange(handoff.id_documento, {}).toLongLong();
        if (CRuterodet.locate(RUTD_FACTID, chosen)) return tell("La factura ya existe en este rutero.");
        take("select cast(? as integer) ID from RDB$DATABASE", {chosen});
    }
}

// ---- storing it

void Tfruteros::save()
{
    const bool next = isNew();
    if (!store()) return;
    prefix = PREF_PRE.text();
    guarded([this] { print(false); });
    if (!next) return close();
    beginAnew();
    go(RUTE_NUMERO);
}

void Tfruteros::print(bool valued)
{
    give(fdmfact.rutero_imprimir, RUTE_ID.text());
    give(fdmfact.rutero_valorizado, valued);
    exec("Tfimprutero");
}
