#include "factventa.h"
#include "parties/dmter.h"
#include "sales/dmfact.h"
#include "shell/dm.h"
#include "toolkit/button.h"
#include "toolkit/fields.h"
#include "toolkit/grid.h"
#include <QTabWidget>

FORM(Tffactventa)

Tffactventa::Tffactventa()
    : Form("Factura de venta", Cascade), Sale(Factura),
      changesCustomer(on("FACTURAS", "PERMITIR CAMBIAR EL CLIENTE CUANDO HAY ITEMS DIGITADOS")),
      makesOrder(on("FACTURAS", "GENERAR PEDIDO AUTOMATICAMENTE CON LA FACTURA")),
      crossesAdvances(on("FACTURAS", "CRUZAR ANTICIPOS DE CLIENTES EN LA LIQUIDACION DE LA FACTURA")),
      weeklyDue(on("FACTURAS", "AJUSTAR VENCIMIENTO DE LA FACTURA A UN DIA FIJO DE LA SEMANA")),
      listsByDays(on("FACTURAS", "SUGERIR LISTA DE PRECIOS SEGUN DIAS DE VENCIMIENTO")),
      changesPrices(setting("PERMITIR MODIFICAR PRECIOS EN LA FACTURA")),
      variablePrices(setting("ARTICULOS", "GRUPO DE MERCANCIA CON PRECIOS VARIABLES")),
      basePoint(setting("PUNTO DE VENTA QUE PREGUNTA BASE Y PORCENTAJE PARA EL CALCULO DEL TOTAL POR ITEM"))
{
    fdm.require("FACTURACION", 20);                       // whoever opens it
    CFactura.from(fdmfact.TFacturas).cascades().parameters["ID"] = 0;
    CDetalle.from(fdmfact.TFacturadetalle).detailOf(CFactura, {"FACT_ID"}).cascades();

    CFactura.afterInsert([this] { newInvoice(); }).beforePost([this] { checkHeader(); });
    PREF_PRE.onChange([this] { prefixChanged(); });
    NUMERO.onChange([this] { numberChanged(); });
    PTVT_ID.onChange([this] { pointOfSaleChanged(); });
    TERC_NIT.onChange([this] { customerChanged(); });
    FECHA.onChange(noReentry([this] { dateChanged(); }));             // what it corrects is not tested again
    DIAS.onChange([this] { daysChanged(); });
    FACT_VENCE.onChange([this] { dueDateChanged(); });
    MONEDA.onChange([this] { takeRate(); });
    IVAINC.onChange([this] { vatInclusionChanged(); });
    bodega.onChange([this] { stock.moveLines(); });

    CDetalle.afterInsert([this] { newLine(); }).afterPost([this] { warnOfCredit(); });
    CDetalle.afterDelete([this] { followLines(); }).afterCancel([this] { followLines(); });
    DTOPORC.minimum = 0;
    for (Field *f : {&FADE_DTO1, &FADE_DTO2, &FADE_DTO3}) {
        f->onChange([this] { calcule_item(); });
        f->minimum = 0;
        f->maximum = 100;
    }
    for (Field *f : {&FADE_BASE, &FADE_PORCBASE}) f->onChange([this] { baseChanged(); });

    openLists();
    CPantalla.open();
    arrange();
    CFactura.open();
    takeLeftOver();

    onActivate([this] { takeAnswers(); });
    onClose([this] { leave(); });
}

// ---- opening

void Tffactventa::openLists()
{
    CPrefijo.select(
        "select P.TIDO_COD, P.PREF_PRE, PREF_ACTUAL, SUCU_ID, PREF_IVAINC, PREF_AUTO, PREF_FLETE, AUTO_FECHA, AUTO_VENCE, AUTO_INICIAL, AUTO_FINAL, "
        "AUTO_ITEMS, AUTO_CONTADO, AUTO_PREFRDC, AUTO_NITCONTADO, AUTO_COTIZA, AUTO_PEDIDO, AUTO_REMISION, AUTO_CANTIDAD, AUTO_FECHAS, AUTO_ENTREGA "
        "from PREFIJOS P join AUTORIZACIONES A on A.TIDO_COD = P.TIDO_COD and A.PREF_PRE = P.PREF_PRE "
        "where P.TIDO_COD = 31 and PREF_ACTIVO = 'S' and PREF_ACTUAL between AUTO_INICIAL and AUTO_FINAL and :HOY between AUTO_FECHA and AUTO_VENCE "
        "and (cast(:SUCU as integer) = 0 or SUCU_ID in (0, :SUCU)) and (cast(:USUARIO as varchar(10)) = '' "
        "or exists(select * from PREFIJOS_USUARIO U where U.TIDO_COD = P.TIDO_COD and U.PREF_PRE = P.PREF_PRE and USER_COD = :USUARIO)) "
        "order by P.PREF_PRE");
    CPrefijo.parameters = {{"HOY", QDate::currentDate()}, {"SUCU", fdm.sucursal},
                           {"USUARIO", on("DOCUMENTOS", "FILTRAR PREFIJOS POR USUARIO") ? fdm.usuario : ""}};
    CPrefijo.open();
    if (CPrefijo.isEmpty()) {
        tell("Debe crear antes al un prefijo y una autorización valida para las facturas");
        throw Cancelled();
    }
    CPtoventa.select(
        "select * from PUNTO_VENTA where PTVT_ACTIVO = 'S' and (cast(:SUCU as integer) = 0 or SUCU_ID in (0, :SUCU)) order by PTVT_ID");
    CPtoventa.parameters["SUCU"] = fdm.sucursal;
    CMoneda.select("select * from TIPOS_MONEDA order by TIMO_COD");
    CTerminoent.select("select * from TERMINOS_COMERCIO_INT order by TERM_COD");
    CTermpago.select("select * from TERMINOS_PAGO order by TEPA_ID");
    CTermentr.select("select * from TERMINOS_ENTREGA order by TEEN_ID");
    CTrasporta.from(fdmfact.TTransporta);
    for (DataSet *list : {&CPtoventa, &CMoneda, &CTerminoent, &CTermpago, &CTermentr, &CTrasporta}) list->open();
    // that of the user's own
    if (CPtoventa.locate(CPtoventa["PTVT_ID"], fdm.punto_venta))
        CPrefijo.locate(CPrefijo["PREF_PRE"], CPtoventa["PREF_PRE"]);
}

// An invoice whose save was interrupted is kept as an annulled one, or taken up again.
void Tffactventa::takeLeftOver()
{
    if (fdm.Quorvan.row("select RECA_ID from RECIBOS_CAJA where RECA_ID = 0"))
        fdm.Quorvan.execute("delete from RECIBOS_CAJA where RECA_ID = 0");
    if (CFactura.isEmpty()) return CFactura.insert();
    const Answer answer = choose(
        "Se encontró una factura previa que no está correctamente registrada. Desea Eliminarla o Recuperarla?",
        {Answer::Abort, Answer::Retry});
    if (answer == Answer::Retry) {
        CPrefijo.locate(CPrefijo["PREF_PRE"], PREF_PRE);
        CPtoventa.locate(CPtoventa["PTVT_ID"], PTVT_ID);
        customer.readConditions();
        pending.resume();
        CDetalle.eachRow([this] { items = std::max(items, int(ITEM.integer())); });
        CFactura.edit();
        calcule_totales();
    }
    if (answer != Answer::Abort) return;
    FACT_ID = fdmfact.SCambieidfact();
    FACT_ANULADO = "S";
    CFactura.applyUpdates();
    CFactura.reopen();
    CFactura.insert();
}

void Tffactventa::newInvoice()
{
    CPantalla.cancel();
    CPantalla.insert();
    items = 0;
    typedDue = stored = freightAdded = false;
    cliente = {};
    foot.restart();
    pending.restart();
    receipt.restart();
    setWindowTitle("Factura de venta");
    followLines();

    FACT_ID = 0;
    NUMERO.readOnly = CPrefijo["PREF_AUTO"] == "S";
    PREF_PRE.readOnly = CPrefijo.count() < 2;
    const QString wanted = std::exchange(fdmfact.prefijo_factura, {});
    PREF_PRE = wanted.isEmpty() ? CPrefijo["PREF_PRE"].value() : Value(wanted);
    const QDate today = QDate::currentDate();
    FECHA = today;
    FACT_DTOFFECHA = today;
    if (fdm.punto_venta != "0") {                         // his own, whatever the prefix
        if (!CPtoventa.locate(CPtoventa["PTVT_ID"], fdm.punto_venta)) CPtoventa.filter("");
        PTVT_ID = fdm.punto_venta;
    }
    PTVT_ID.readOnly = fdm.punto_venta != "0";
    for (Field *f : {&FACT_ANULADO, &FACT_TRANSMIT, &NUMOK}) *f = "N";
    for (Field *f :
        {&FACT_DTOPOR, &FACT_DTOIT1, &FACT_DTOIT2, &FACT_DTOIT3, &FACT_ADICIONAL, &FACT_EXTRA, &FACT_RTFTEPOR,
            &FACT_RTIVAPOR, &FACT_RTICAPOR, &FACT_RTCREE, &FACT_DTOFPOR, &FACT_RECIBIDO, &FACT_ANTICIPO})
        *f = 0;
    FACT_USUARIO = fdm.usuario;
    TRM = 1;
    MONEDA = MONEDA.visible
                 ? fdm.configuracion("GENERAL", "GENERAL", "MONEDA PREDETERMINADA EN OPERACIONES CON EL EXTERIOR")
                       .toInt()
                 : 0;
}

// ---- the answers of the forms that were opened from here

// The first thing to type: the number where it isn't given, or else the customer.
void Tffactventa::begin()
{
    findChild<QTabWidget *>()->setCurrentIndex(0);        // the totals, whatever was filled in last
    go(NUMERO.readOnly ? TERC_NIT : NUMERO);
}

void Tffactventa::takeAnswers()
{
    if (!std::exchange(begun, true)) begin();
    forgetArticles();
    for (DataSet *list : {&CPrefijo, &CPtoventa, &CVendedor, &CTrasporta, &stock.CBodega}) list->refresh();
    if (lineas->isAncestorOf(focusWidget()) && entry.tomar_articulo()) lineas->go(CANT);
    centre.tomar_negocio();
    const QString nit = std::exchange(fdmter.nit_elegido, {});
    if (nit.isEmpty()) return;
    if (!changesCustomer && !CDetalle.isEmpty())
        return tell("Debe borrar antes el detalle de la factura para poder cambiar el cliente.");
    const QString order = std::exchange(fdmfact.pedido_facturar, {});
    TERC_NIT = nit;
    if (TERC_NIT.isEmpty()) return;                       // he was refused
    if (customer.detalle) referencia->open();
    else if (!customer.ubicacion.isOpen()) go(FACT_NOMTERC);
    if (order.isEmpty()) return;
    forOrder = true;
    FACT_PEDIDO = order;
}

// ---- leaving

// Also while the first one is being typed.
bool Tffactventa::hasLines() const { return !CDetalle.isEmpty() || !ARTI_COD.isEmpty(); }

void Tffactventa::cancelInvoice()
{
    if (hasLines() && !confirm("Si cancela ahora perderá los datos no grabados, continuar?")) return;
    closing = true;
    close();
}

void Tffactventa::leave()
{
    if (!closing && hasLines() && !confirm("Perderá los items previamente digitados, Continuar?")) throw Cancelled();
    pending.forget();
}

// ---- header

void Tffactventa::prefixChanged()
{
    if (!CPrefijo.locate(CPrefijo["PREF_PRE"], PREF_PRE)) return;
    const auto shows = [this](const char *asked, std::initializer_list<Field *> fields) {
        for (Field *f : fields) f->visible = CPrefijo[asked] == "S";
    };
    shows("AUTO_COTIZA", {&FACT_COTIZACI});
    shows("AUTO_PEDIDO", {&FACT_PEDIDO});
    shows("AUTO_REMISION", {&FACT_REMISION});
    shows("AUTO_CANTIDAD", {&FACT_CANT});
    shows("AUTO_FECHAS", {&FACT_FECINI, &FACT_FECFIN});
    shows("AUTO_ENTREGA", {&FACT_ENTREGA});

    if (!FECHA.isNull() && (FECHA.date() < AUTO_FECHA.date() || FECHA.date() > AUTO_VENCE.date())) FECHA = FECHA;
    NUMERO.readOnly = CPrefijo["PREF_AUTO"] == "S";
    NUMERO = PREF_ACTUAL;
    FACT_FLETE = CPrefijo["PREF_FLETE"];
    IVAINC = CPrefijo["PREF_IVAINC"];

    CPtoventa.filter([this] { return CPtoventa["PREF_PRE"].text() == PREF_PRE.text(); });
    if (CPtoventa.isEmpty()) CPtoventa.filter("");
    CPtoventa.first();
    CPtoventa.locate(CPtoventa["PTVT_ID"], fdm.punto_venta);              // the user's own, when it is among them
    PTVT_ID = CPtoventa["PTVT_ID"];
    mayOwe();
    abre_interfaz(31, PREF_PRE.text(), false);
}

void Tffactventa::numberChanged()
{
    const QString typed = NUMERO.text(), number = fdm.complete_numero_n(typed, 8);
    if (typed.isEmpty()) return;
    if (number != typed) { NUMERO = number; return; }     // and comes here again
    const auto checked = fdm.valide_numero(31, PREF_PRE.text(), PREF_ACTUAL.text(), number);
    if (!checked.ok) return NUMERO.clear();
    if (!checked.id.isEmpty()) {
        give(fdmfact.factura_consultar, checked.id);
        Form::open("Tfconsfactventa");
        NUMERO = PREF_ACTUAL;
        return;
    }
    if (checked.number != number) { NUMERO = checked.number; return; }
    lineas->fileName = "factura" + PREF_PRE.text() + number;
    bool whole;
    const qint64 left = AUTO_FINAL.text().toLongLong() - number.toLongLong(&whole);
    if (whole && number >= AUTO_INICIAL.text() && number <= AUTO_FINAL.text()) {
        if (left < 20)
            fdm.mostrar_alerta("Su autorización de numeración termina en el número " + AUTO_FINAL.text());
        return;
    }
    tell("El número actual no es válido para la autorización de numeración.");
    if (CPrefijo["PREF_AUTO"] == "S") {
        closing = true;
        close();
        throw Cancelled();
    }
    NUMERO = PREF_ACTUAL;
}

void Tffactventa::pointOfSaleChanged()
{
    if (PTVT_ID.isNull() || !CPtoventa.locate(CPtoventa["PTVT_ID"], PTVT_ID) || !openOnDate()) return;
    bodega = CPtoventa["BODE_COD"];
    PRUNIT.readOnly = changesPrices == "PUNTO" ? CPtoventa["PTVT_MODPREC"] == "N"
                                               : changesPrices == "NO" && variablePrices.isEmpty();
    if (on("FACTURAS", "RESTRINGIR VENDEDORES POR PUNTO DE VENTA"))
        CVendedor.filter(QString("VEND_ESTADO = 'A' AND PTVT_ID = %1").arg(PTVT_ID.integer()));
    const bool ofBase = PTVT_ID.text() == basePoint;
    PRUNIT.visible = PrNeto.visible = !ofBase;
    DTOPORC.visible = !ofBase && on("DOCUMENTOS", "PERMITIR DESCUENTOS POR ITEM");
    FADE_BASE.visible = FADE_PORCBASE.visible = ofBase;
}

bool Tffactventa::openOnDate()
{
    const QDate closed = CPtoventa["PTVT_FECCIE"].date();
    if (FECHA.isNull() || !closed.isValid() || FECHA.date() > closed) return true;
    tell("El punto de venta " + PTVT_ID.text() + " esta cerrado a la fecha " + Value(closed).text());
    PTVT_ID.clear();
    return false;
}

void Tffactventa::customerChanged()
{
    const QString nit = TERC_NIT.text();
    if (nit.isEmpty()) return;
    if (nit.startsWith('?')) return customer.buscar();
    FACT_NOMTERC = fdmter.nom_tercero(nit);
    const auto found = fdmter.valide_cliente(nit);
    FACT_NOMCLIENTE = found.name;
    FACT_NOMTERC.readOnly = true;
    pending.release(true);
    if (!found) customer.openBranches();                  // those of the last one go with him
    if (found.name.isEmpty()) return customer.offerNew();
    if (!found) return;                                   // blocked: the save refuses him

    customer.readConditions();                            // what follows is calculated by them
    const bool byArticle = on("DOCUMENTOS", "CALCULAR RETENCIONES POR ARTICULO");
    FACT_RTFTEPOR = byArticle ? Value(0) : found.rtefte;
    FACT_RTIVAPOR = found.rteiva;
    FACT_RTICAPOR = found.rteica;
    FACT_RTCREE = byArticle ? Value(0) : found.rtcree;
    VEND_COD = found.vendedor;
    if (!deliversToday(FACT_NOMCLIENTE)) return;
    setWindowTitle("FV " + FACT_NOMTERC.text());
    if (on("FACTURAS", "MOSTRAR OBSERVACIONES DEL CLIENTE AL LLAMARLO EN LA FACTURA"))
        if (const Value notes = fdm.Quorvan.value("select TERC_OBS from TERCEROS where TERC_NIT = ?", {nit});
            !notes.isEmpty())
            tell(notes.text());
    DIAS = cliente.days;
    customer.openBranches();
    if (!mayOwe()) return;
    const bool anybody = nit == AUTO_NITCONTADO.text()
        || fdm.Quorvan.value("select count(*) from PUNTO_VENTA where TERC_NIT = ?", {nit}).integer() > 0;
    FACT_NOMTERC.readOnly = !anybody;
    if (const Row other = otherToday(); other && ask("El cliente ya tiene la factura " + other[1].text() +
                                                     " registrada hoy. Desea consultar la factura?")) {
        give(fdmfact.factura_consultar, other[0].text());
        exec("Tfconsfactventa");
    }
    vatInclusionChanged();
    if (customer.detalle) referencia->open();
}

// On credit nobody buys who owes too long already, whether he or the prefix was chosen first.
bool Tffactventa::mayOwe()
{
    if (TERC_NIT.isEmpty() || !(AUTO_CONTADO == "N")) return true;
    cliente.owed = fdmter.saldo_cliente(TERC_NIT.text(), FECHA.date());
    if (customer.pays(FECHA.date())) return true;
    FACT_NOMTERC.clear();
    FACT_NOMCLIENTE.clear();
    customer.refuse();
    return false;
}

// The customer's other invoice of the day, where one minds it: its key, prefix and number.
Row Tffactventa::otherToday() const
{
    if (!on("FACTURAS", "AVISAR SI EL CLIENTE TIENE FACTURA DEL MISMO DIA")) return {};
    return fdm.Quorvan.row(
        "select FACT_ID, PREF_PRE || FACT_NUMERO from FACTURAS where FACT_ANULADO = 'N' and TERC_NIT = ? and FACT_FECHA = ? and FACT_ID <> 0",
        {TERC_NIT, FECHA});
}

bool Tffactventa::deliversToday(const Field &name)
{
    if (!on("FACTURAS", "VALIDAR DIA DE ENTREGA DEL CLIENTE AL FACTURAR") || customer.delivers(FECHA.date()))
        return true;
    tell("Este no es un día valido para hacer entregas al cliente " + name.text());
    FACT_NOMCLIENTE.clear();
    FACT_NOMTERC.clear();
    customer.refuse();
    return false;
}

void Tffactventa::dateChanged()
{
    if (FECHA.isNull()) return;
    if (FECHA.date() < AUTO_FECHA.date() || FECHA.date() > AUTO_VENCE.date()) {
        tell("La fecha no es válida para la autorización.");
        FECHA = AUTO_VENCE;
    }
    if (const QDate allowed = fdm.valide_fecha(FECHA.date()); allowed != FECHA.date()) FECHA = allowed;
    if (!fdmfact.valide_fecha_fac(FECHA, 31, PREF_PRE.text()) && exec("Tfclaveblq") != Ok) {
        if (!hasLines()) {
            closing = true;
            close();
            throw Cancelled();
        }
        FECHA = QDate::currentDate();                     // the lines stay
        fdmfact.valide_fecha_fac(FECHA, 31, PREF_PRE.text());
    }
    FACT_VENCE = dueDate(DIAS.integer());
    if (FECHA.date().daysTo(AUTO_VENCE.date()) < 10)
        fdm.mostrar_alerta("Su autorización de numeración se vence el " + AUTO_VENCE.text());
    if (!PTVT_ID.isNull() && CPtoventa.locate(CPtoventa["PTVT_ID"], PTVT_ID)) openOnDate();
    if (!TERC_NIT.isEmpty()) deliversToday(FACT_NOMTERC);
}

// On a fixed weekday the customer's days count from the Monday of the invoice's week.
QDate Tffactventa::dueDate(qint64 days) const
{
    const QDate date = FECHA.date();
    if (weeklyDue && cliente.days > 2) return date.addDays(cliente.days - (date.dayOfWeek() - 1));
    return date.addDays(std::max<qint64>(days, 0));
}

void Tffactventa::daysChanged()
{
    if (DIAS.isNull() || FECHA.isNull()) return;
    if (DIAS.integer() > cliente.days && on("FACTURAS", "VALIDAR DIAS DE VENCIMIENTO MAXIMO POR CLIENTE")) {
        typedDue = false;
        DIAS = cliente.days;                              // and comes here again
        return;
    }
    if (!std::exchange(typedDue, false)) FACT_VENCE = dueDate(DIAS.integer());
}

void Tffactventa::dueDateChanged()
{
    if (FACT_VENCE.isNull()) return;
    if (FACT_VENCE.date() < FECHA.date()) {
        tell("El vencimiento debe ser igual o posterior a la fecha de la factura.");
        FACT_VENCE = FECHA.date().addDays(std::max<qint64>(DIAS.integer(), 0));
        return;
    }
    typedDue = true;
    DIAS = FECHA.date().daysTo(FACT_VENCE.date());
}

void Tffactventa::checkHeader()
{
    const struct { Field &field; const char *missing; bool needed = true;
    } all[] = {
        {PREF_PRE, "Debe indicar el prefijo del documento."},
        {NUMERO, "Debe indicar el número del documento."},
        {TERC_NIT, "Debe indicar el Cliente."},
        {VEND_COD, "Debe indicar el vendedor."},
        {FECHA, "Debe indicar la fecha del documento."},
        {PTVT_ID, "Debe indicar el punto de venta."},
        {FACT_PEDIDO, "Debe indicar el Número de pedido.", on("FACTURAS", "NUMERO DE PEDIDO OBLIGATORIO")},
        {FACT_REMISION, "Debe indicar el Número de remisión.", on("FACTURAS", "NUMERO DE REMISION OBLIGATORIO")},
    };
    bool complete = true;
    for (auto &[field, missing, needed] : all) {
        if (!needed || !field.isEmpty()) continue;
        tell(missing);
        go(field);
        complete = false;
    }
    if (!complete) throw Cancelled();
}

// ---- lines

// What the prices of the lines were made of stays as it is while there are any.
void Tffactventa::followLines()
{
    const bool free = CDetalle.isEmpty() && CDetalle.state() != DataSet::Insert;
    TERC_NIT.readOnly = !changesCustomer && !free;
    MONEDA.enabled = TRM.enabled = free;
    DIAS.enabled = FACT_VENCE.enabled = free || !listsByDays;
}

void Tffactventa::newLine()
{
    if (pending.addsNothing()) {
        tell(
            "Los items que agregue no afectarán el inventario, debería registrar una nueva remisión por los items adicionales.");
        return CDetalle.cancel();
    }
    followLines();
    if (CDetalle.count() >= AUTO_ITEMS.integer()) {
        warn("No se pueden agregar más items, consulte el número máximo de items en la autorización de numeración.");
        return CDetalle.cancel();
    }
    ITEM = ++items;
    FACTOR = 1;
    CDetalle["FADE_ANULADO"] = "N";
    CDetalle["FADE_TRANSMIT"] = "N";
    for (const char *zero : {"FADE_CANT", "FADE_PRUNIT", "FADE_IVAPORC", "FADE_CONSUMO", "FADE_DTOPORC",
             "FADE_REMISIONADO", "FADE_DEVUELTO"})
        CDetalle[zero] = 0;
    LIPR_COD = cliente.list;
    BODE_COD = bodega;
    if (DESC.visible && lineas->column() == &DESC) CODBAR = ".t";
}

// The same prices, taxed anew; but what was agreed with the customer costs him the same.
void Tffactventa::vatInclusionChanged()
{
    const bool included = IVAINC != "N", before = std::exchange(withVat, included);
    if (!CDetalle.isOpen() || CDetalle.isEmpty()) return;
    CDetalle.cancel();
    CDetalle.changeEach([&] {
        const auto taxes = fdmArt.imptos_articulov(articleLine());
        IVAPORC = taxes.vat;
        CONSUMO = taxes.consumption * CANT * FACTOR;
        if (included != before && pending.keepsPrices()) {
            const auto [header, line] = current();
            PRUNIT = agreedPrice(line, header, before, rules);
        }
        calcule_item();
    });
    calcule_totales();
}

void Tffactventa::baseChanged()
{
    calcule_item();
    priceOfBase();
}

void Tffactventa::priceFromTotal()
{
    const auto [header, line] = current();
    if (const auto price = priceForTotal(TOTALITEM, line, header, rules)) PRUNIT = *price;
    else tell("No puede dejar la cantidad en cero.");
}

// Prices that are locked may still be free for one family.
bool Tffactventa::lockedForClerk(const Field &f)
{
    if (&f == &FADE_LOTE) return !movesStock || !article().lots;
    return &f == &PRUNIT && changesPrices == "NO" && article().family != variablePrices;
}

std::optional<int> Tffactventa::lowestList() const
{
    const QString floor = setting("PERMITIR PRECIO MENOR AL PRECIO DE LA LISTA");
    if (floor == "NO") return int(LIPR_COD.integer());
    const int list = floor.toInt();
    return list ? std::optional(list) : std::nullopt;
}

void Tffactventa::warnOfCredit()
{
    const QString action = fdm.configuracion(
        "CARTERA", "SALDOS", "ACCION A TOMAR SI EL CUPO DE CREDITO ES INSUFICIENTE");
    if (action == "IGNORAR" || TERC_NIT.isEmpty() || !onCredit() ||
        !on("FACTURAS", "VERIFICAR CUPO DE CREDITO AL AGREGAR ITEMS"))
        return;
    const Amount available = fdmter.cupo_credito(TERC_NIT.text()) - cliente.owed;
    if (local(FACT_TOTAL) <= available) return;
    const QString text = "Cupo de crédito insuficiente. Cupo disponible: " + available.text(2, true);
    action == "PROHIBIR" ? tell(text) : fdm.mostrar_advertencia(text);
}
