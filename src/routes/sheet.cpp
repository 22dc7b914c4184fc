#include "sheet.h"
#include <QSet>

// Who has one already sees all of them, and begins there.
static Field &picks(Field &f, QString &beginning, QString (Tfdmter::*pick)(const QString &))
{
    return f.searches([&f, &beginning, pick](const QString &words) {
        const bool sought = words != f.text();
        if (!sought) beginning = words;
        return (fdmter.*pick)(sought ? words : QString());
    });
}

RouteSheet::RouteSheet(const QString &title, int option) : Form(title, Cascade)
{
    fdm.require("FACTURACION", option);
    asksToLeave("Perderá los items previamente digitados, Continuar?");
    CPrefijo.select("select * from PREFIJOS where TIDO_COD = 37 and PREF_ACTIVO = 'S' order by PREF_PRE").filter(fdmter.ofAgency());
    CRutas.from(fdmfact.TRutas);
    CZona.from(fdmter.TZona).filter(fdmter.ofAgency());
    DataSet::refreshAll({&CPrefijo, &CRutas, &CZona});
    if (CPrefijo.isEmpty()) tell("Debe crear antes un prefijo válido para el documento.");

    CRutero.from(fdmfact.TRutero).stores("RUTERO").cascades();
    CRuterodet.from(fdmfact.TRuterodet).stores("RUTERO_DETALLE").detailOf(CRutero, {"RUTE_ID"}).cascades().numbers(RUTD_ITEM);
    for (Field *f : {&RUTE_NOMCOND, &NomAux1, &NomAux2, &VEHI_CAPACIDAD, &RUTD_NIT, &RUTD_NOMCLI, &RUTD_CONTACTO, &RUTD_VEND, &RUTD_ZONA,
             &RUTD_VALOR, &RUTD_CAJAS, &Subzona, &Peso, &Saldo})
        f->readOnly = true;

    CRuterodet.afterInsert([this] {
        RUTD_ANULADO = RUTD_TRANSMIT = RUTD_ENTREGADO = "N";
        RUTD_DEVCAJAS = RUTD_RTFTE = RUTD_RTIVA = RUTD_RTICA = 0;
        RUTD_PREF = prefix_;
    });
    CRuterodet.beforePost([this] { if (RUTD_FACTID.isNull()) CRuterodet.cancel(); });
    onChange({&RUTD_PREF, &RUTD_NUMERO}, [this] { invoiceTyped(); });

    picks(RUTE_VEHICULO, fdmter.vehiculo_elegido, &Tfdmter::pickVehicle).onChange([this] {
        if (RUTE_VEHICULO.isEmpty()) return;
        const Row found = fdm.Quorvan.row("select VEHI_CONDUCTOR, VEHI_CAPACIDAD from VEHICULOS where VEHI_COD = ?", {RUTE_VEHICULO});
        if (!found) {
            tell("No se encontró el vehículo indicado.");
            return RUTE_VEHICULO.clear();
        }
        if (found[0].isEmpty()) return;
        RUTE_CONDUCTOR = found[0];
        VEHI_CAPACIDAD = found[1];
    });
    picks(RUTE_CONDUCTOR, fdmter.nit_elegido, &Tfdmter::pickDriver).onChange([this] {
        RUTE_NOMCOND = fdmter.nombre_conductor(RUTE_CONDUCTOR.text());
        if (!RUTE_CONDUCTOR.isEmpty() && RUTE_NOMCOND.isEmpty()) tell("No se encontró el conductor.");
    });
    for (const auto &[nit, name] : {std::pair(&RUTE_AUXILIAR1, &NomAux1), std::pair(&RUTE_AUXILIAR2, &NomAux2)})
        picks(*nit, fdmter.nit_elegido, &Tfdmter::pickParty).onChange([nit, name] {
            *name = fdmter.nom_tercero(nit->text());
            if (nit->isEmpty() || !name->isEmpty()) return;
            tell("No se encontró el tercero.");
            nit->clear();
        });
}

void RouteSheet::comeBack()
{
    DataSet::refreshAll({&CPrefijo, &CRutas, &CZona});
    const QString saved = std::exchange(fdmfact.devolucion_consultar, {});
    if (saved.isEmpty() || CRuterodet.isEmpty()) return;
    const Value invoice = fdm.Quorvan.value("select DEVT_FACTID from DEVOLUCIONES_VENTAS where DEVT_ID = ? and DEVT_ANULADO = 'N'", {saved});
    if (!invoice.isNull() && CRuterodet.locate(RUTD_FACTID, invoice)) RUTD_DEVID = saved.toLongLong();
}

bool RouteSheet::read()
{
    CRutero.parameters["ID"] = id.toInt();
    state_ = state();                                     // before its rows: what changes while they are read is noticed
    CRutero.open();
    return !CRutero.isEmpty();
}

// ---- the header

FieldWidget &RouteSheet::vehicle() { return Edit(RUTE_VEHICULO, "Vehículo:").width(110).opens("F7: Vehículos").onDoubleClick([this] { pickVehicle(); }); }
FieldWidget &RouteSheet::driver() { return Edit(RUTE_CONDUCTOR, "Conductor:").width(130).opens("F6: Conductores").onDoubleClick([this] { pickDriver(); }); }

FieldWidget &RouteSheet::assistant(int which)
{
    Field &nit = which ? RUTE_AUXILIAR2 : RUTE_AUXILIAR1;
    return Edit(nit, which ? "Auxiliar 2:" : "Auxiliar 1:").width(130).opens("Terceros").onDoubleClick([&nit] { nit.find(nit.text()); });
}

FieldWidget &RouteSheet::destination()
{
    if (byDistrict) return Lookup(RUTE_ZONA, "Distrito:", CZona["ZONA_ID"], {&CZona["ZONA_NOM"], &CZona["ZONA_ID"]}).width(200);
    return Lookup(RUTE_RUTA, "Ruta:", CRutas["RUTA_ID"], {&CRutas["RUTA_NOM"], &CRutas["RUTA_ID"]}).width(200).opens("Rutas", [this] {
        const QString route = fdmter.pickRoute();
        CRutas.refresh();
        if (!route.isEmpty() && !RUTE_RUTA.readOnly) RUTE_RUTA = route;
    });
}

void RouteSheet::pickVehicle() { if (!RUTE_VEHICULO.readOnly) RUTE_VEHICULO.find(RUTE_VEHICULO.text()); }
void RouteSheet::pickDriver() { if (!RUTE_CONDUCTOR.readOnly) RUTE_CONDUCTOR.find(RUTE_CONDUCTOR.text()); }

void RouteSheet::pickAssistant()
{
    const auto at = dynamic_cast<FieldWidget *>(focusWidget() ? focusWidget()->parentWidget() : nullptr);
    Field &f = at && &at->field == &RUTE_AUXILIAR1 ? RUTE_AUXILIAR1 : RUTE_AUXILIAR2;
    if (!f.readOnly) f.find(f.text());
}

// ---- invoices

void RouteSheet::invoiceTyped()
{
    if (RUTD_NUMERO.isEmpty() || RUTD_PREF.isEmpty()) return RUTD_FACTID.clear();
    RUTD_NUMERO.put(fdm.complete_numero_n(RUTD_NUMERO.text(), 8));
    const QString prefix = RUTD_PREF.text(), number = RUTD_NUMERO.text();
    bool there = false;
    for (int i = 0; i < CRuterodet.loaded(); ++i)
        there |= i != CRuterodet.current() && RUTD_PREF.at(i).text() == prefix && RUTD_NUMERO.at(i).text() == number;
    if (there) {
        tell("La Factura ya existe en este rutero.");
        CRuterodet.cancel();
        CRuterodet.locate({{RUTD_PREF, prefix}, {RUTD_NUMERO, number}});
        throw Cancelled();
    }
    if (const Row found = fdm.Quorvan.row("select * from RUTERO_FACTURA(?, ?, ?)", {prefix, number, RUTE_ID})) {
        prefix_ = prefix;
        return fillIn(found);
    }
    const Row why = fdm.Quorvan.row("select UNLOADABLE(FACT_ID, ?) from FACTURAS where PREF_PRE = ? and FACT_NUMERO = ?", {RUTE_ID, prefix, number});
    tell(why ? "No se encontró la factura: " + why[0].text() + "." : "No se encontró la factura.");
    for (Field *f : {&RUTD_NUMERO, &RUTD_FACTID}) f->put({});             // who mistyped a number types that alone again
}

void RouteSheet::fillIn(const Row &r)
{
    for (const auto &[field, column] : std::initializer_list<std::pair<Field *, const char *>>{{&RUTD_FACTID, "ID"}, {&RUTD_NIT, "CLIENTE"},
             {&RUTD_NOMCLI, "NOMBRE"}, {&RUTD_CONTACTO, "CONTACTO"}, {&RUTD_VEND, "VENDEDOR"}, {&RUTD_ZONA, "ZONA"}, {&RUTD_VALOR, "MONTO"},
             {&RUTD_CAJAS, "CAJAS"}, {&Subzona, "SUBZONA"}, {&Peso, "PESO"}, {&Saldo, "SALDO"}, {&BaseGen, "BASEGEN"}, {&BaseGr, "BASEGR"}})
        field->put(r[column]);
}

void RouteSheet::take(const QString &ids, Values values)
{
    values.push_back(RUTE_ID);
    QSet<qint64> there;
    CRuterodet.eachRow([&] { there << RUTD_FACTID.integer(); });
    QStringList gone;
    for (const Row &r : fdm.Quorvan.select("select FACT_ID, PREF_PRE, FACT_NUMERO, R.* from (" + ids + ") I left join FACTURAS on FACT_ID = I.ID "
                                               "left join RUTERO_FACTURA(PREF_PRE, FACT_NUMERO, ?) R on true", values)) {
        if (there.contains(r["FACT_ID"].integer())) continue;
        if (r["ID"].isNull()) {
            gone << r["PREF_PRE"].text() + r["FACT_NUMERO"].text();
            continue;
        }
        CRuterodet.append();
        RUTD_PREF.put(r["PREF_PRE"]);
        RUTD_NUMERO.put(r["FACT_NUMERO"]);
        fillIn(r);
        CRuterodet.post();
    }
    if (!gone.isEmpty()) tell("Entre tanto ya no se pueden cargar: " + gone.join(", ") + ".");
}

// ---- storing

Value RouteSheet::state() const { return fdm.Quorvan.value("select SHEET_STATE(?) from RDB$DATABASE", {CRutero.parameters["ID"]}); }

// One that an interrupted save left behind under key 0 comes with its lines, and the database then looks whether they may be loaded. Those
// that were taken off are to be gone by then.
void RouteSheet::takeKey()
{
    if (!RUTE_ID.stored().isNull()) {
        RUTE_ID = 0;
        CRutero.applyUpdates();
    }
    RUTE_ID = fdmfact.SCambieidrut();
}

bool RouteSheet::store()
{
    CRuterodet.leave();
    if (CRuterodet.isEmpty()) {
        tell("Debe incluir al menos una factura en el rutero.");
        return false;
    }
    for (const auto &[field, why] : std::initializer_list<std::pair<const Field *, const char *>>{
             {&PREF_PRE, "Debe indicar el prefijo del documento."}, {&RUTE_NUMERO, "Debe indicar el número del documento."},
             {&RUTE_VEHICULO, "Debe indicar el Vehículo."}, {&RUTE_CONDUCTOR, "Debe indicar el conductor."},
             {&RUTE_FECHA, "Debe indicar la fecha del documento."}})
        if (field->isEmpty()) refuseAt(*field, why);
    if (RUTE_ZONA.isEmpty() && RUTE_RUTA.isEmpty())       // either: the company may have gone over to the other since it was loaded
        refuseAt(byDistrict ? RUTE_ZONA : RUTE_RUTA, byDistrict ? "Debe indicar el distrito del rutero." : "Debe indicar la ruta del documento.");
    const bool first = isNew();
    Transaction save(fdm.Quorvan);
    if (first) takeKey();
    try { if (!first) fdm.Quorvan.execute("execute procedure TAKE_SHEET(?, ?)", {RUTE_ID, state_}); }
    catch (const DatabaseError &e) {
        if (e.fault != Fault::Raised) throw;
        save.rollback();                                  // nobody waits for him to read this
        tell(e.message);
        return false;
    }
    CRutero.applyUpdates();
    alsoStore();
    save.commit();
    state_ = state();
    return true;
}
