#include "editor.h"
#include "services/dmfact.h"
#include "services/dmter.h"
#include "shell/devices.h"
#include "shell/dm.h"
#include "toolkit/grid.h"
#include <QApplication>
#include <QScopedValueRollback>
#include <QTabWidget>

static std::vector<Origin> originsOf(Sale &sale, const std::vector<SalesDocument> &types)
{
    std::vector<Origin> all;
    for (SalesDocument type : types) {
        switch (type) {
        case Cotizacion:
            all.push_back({type, sale.header("COTIZACI"), nullptr, nullptr, "la cotización"});
            break;
        case Pedido:
            all.push_back({type, sale.header("PEDIDO"), "VALIDAR NUMERO DEL PEDIDO",
                sale.type == Factura ? "El número de pedido indicado no existe o no ha sido aprobado."
                                     : "El número de pedido indicado no existe.",
                "el pedido", sale.type == Factura});
            break;
        case Remision:
            all.push_back({type, sale.header("REMISION"), "VALIDAR NUMERO DE LA REMISION",
                "El número de remisión indicado no existe.", "la remisión", false, true});
            break;
        case Factura:
            all.push_back({type, sale.header("FACTURA"), "VALIDAR NUMERO DE LA FACTURA",
                "El número de factura indicado no existe.", "la factura", false, true});
            break;
        case Devolucion: break;
        }
    }
    return all;
}

SalesEditor::SalesEditor(SalesDocument type, const EditedDocument &d, const std::vector<SalesDocument> &origins)
    : Form(d.stored ? d.stored->title : d.title, Cascade), Sale(type), document(d),
      changesCustomer(type == Cotizacion ||
                      (type == Factura && on("FACTURAS", "PERMITIR CAMBIAR EL CLIENTE CUANDO HAY ITEMS DIGITADOS"))),
      changesPrices(d.prices ? setting(d.prices) : QString()),
      variablePrices(setting("ARTICULOS", "GRUPO DE MERCANCIA CON PRECIOS VARIABLES")),
      nombre(type == Factura ? header("NOMCLIENTE") : NOMTERC),
      figures(*this, CDetalle, ITEM.name.chopped(4), [this] { return articleLine(); }),
      customer(*this, *this, nombre, d.address),
      centre(*this, *this, "Debe indicar un centro de costo válido en " + d.here + "."),
      pending(*this, entry, stock, foot, nombre, originsOf(*this, origins)),
      shown_(d.stored ? std::exchange(d.wanted, {}) : QString())
{
    fdm.require("FACTURACION", d.stored ? d.stored->see : d.option);
    CFactura.from(d.header).cascades().parameters["ID"] = 0;
    CDetalle.from(d.lines).detailOf(CFactura, {ID.name}).cascades();

    CFactura.afterInsert([this] { newDocument(); }).beforePost([this] { checkHeader(); });
    PREF_PRE.onChange([this] { prefixChanged(); });
    NUMERO.onChange([this] { numberChanged(); });
    PTVT_ID.onChange([this] { pointOfSaleChanged(); });
    TERC_NIT.onChange([this] { customerChanged(); });
    FECHA.onChange([this] {
        dateChanged();
        if (rulesOf(this->type).sells && MONEDA.integer() != 0 && !hasLines()) takeRate();
    });
    MONEDA.onChange([this] { withoutRate_ = false; takeRate(); });
    IVAINC.onChange([this] { vatInclusionChanged(); });
    bodega.onChange([this] { stock.moveLines(); });

    CDetalle.afterInsert([this] { newLine(); }).afterPost([this] { warnOfCredit(); });
    CDetalle.afterDelete([this] { followLines(); }).afterCancel([this] { followLines(); });
    ARTI_COD.onChange([this] { followLines(); });
    for (const char *discount : {"DTO1", "DTO2", "DTO3"}) line(discount).onChange([this] { calcule_item(); });
    openLists();
}

QString SalesEditor::called(QString text) const
{
    const bool he = document.here.startsWith("el ");
    return text.replace("un@", he ? "un" : "una")
        .replace('@', he ? 'o' : 'a')
        .replace("%", document.here.section(' ', 1));
}
QString SalesEditor::storedAs(const QString &how, const QString &number) const
{
    return document.here.left(1).toUpper() + document.here.mid(1) + ' ' + how + called(" grabad@ como ") + number;
}

// ---- opening

void SalesEditor::openLists()
{
    if (document.stored) CPtoventa.select("select * from PUNTO_VENTA order by PTVT_ID");
    else fdmfact.puntos_venta(CPtoventa);
    CMoneda.select("select * from TIPOS_MONEDA order by TIMO_COD");
    CTerminoent.select("select * from TERMINOS_COMERCIO_INT order by TERM_COD");
    CTermpago.select("select * from TERMINOS_PAGO order by TEPA_ID");
    CTermentr.select("select * from TERMINOS_ENTREGA order by TEEN_ID");
    CTrasporta.from(fdmfact.TTransporta);
    DataSet::refreshAll({&CPtoventa, &CMoneda, &CTerminoent, &CTermpago, &CTermentr, &CTrasporta});
}

void SalesEditor::openPrefixes()
{
    CPrefijo.select("select * from PREFIJOS where TIDO_COD = :TIPO and PREF_ACTIVO = 'S' "
                    "and (cast(:SUCU as integer) = 0 or SUCU_ID in (0, :SUCU)) order by PREF_PRE");
    CPrefijo.parameters = {{"TIPO", int(type)}, {"SUCU", fdm.sucursal}};
    CPrefijo.open();
}
void SalesEditor::checkPrefixes()
{
    if (CPrefijo.isEmpty()) tell("Debe crear antes un prefijo válido para el documento.");
}

void SalesEditor::start()
{
    onActivate([this] { takeAnswers(); });
    keepsNothing();                                       // it asks itself, once there are lines
    onClose([this] { leave(); });
    if (document.stored) return openStored();
    openPrefixes();
    checkPrefixes();
    onUse([this] { followDay(); });
    // that of the user's own
    if (CPtoventa.locate(CPtoventa["PTVT_ID"], fdm.punto_venta) && !CPrefijo.locate(CPrefijo["PREF_PRE"], CPtoventa["PREF_PRE"]))
        prefixEnded(CPtoventa["PREF_PRE"]);
    CPantalla.open();
    CFactura.open();
    takeLeftOver();
}

// A document whose save was interrupted is kept as an annulled one, or taken up again.
void SalesEditor::takeLeftOver()
{
    if (CFactura.isEmpty()) return CFactura.insert();
    const Answer answer = choose(
        called("Se encontró un@ % previ@ que no está correctamente registrad@. Desea Eliminarl@ o Recuperarl@?"),
        {Answer::Abort, Answer::Retry});
    if (answer == Answer::Retry) {
        CPrefijo.locate(CPrefijo["PREF_PRE"], PREF_PRE);
        CPtoventa.locate(CPtoventa["PTVT_ID"], PTVT_ID);
        customer.resume();
        exempt_ = cliente.exempt;
        pending.resume();
        CDetalle.eachRow([this] { items_ = std::max(items_, int(ITEM.integer())); });
        CFactura.edit();
        calcule_totales();
    }
    if (answer != Answer::Abort) return;
    ID = document.newKey();
    *pie.find("ANULADO") = "S";
    CFactura.applyUpdates();
    CFactura.reopen();
    CFactura.insert();
}

// What stood ready overnight bears the day on which somebody begins to type it.
void SalesEditor::followDay()
{
    if (!isBegun() && FECHA.date() < QDate::currentDate()) beginAnew();
}

bool SalesEditor::isBegun() const { return stored_ || CFactura.isTyped() || !TERC_NIT.isEmpty() || hasLines(); }

// When its prefix is no longer offered, another one is chosen: what that says about payment is not for this one.
void SalesEditor::followPrefixes()
{
    if (stored_ || PREF_PRE.isEmpty() || CPrefijo.locate(CPrefijo["PREF_PRE"], PREF_PRE)) return;
    if (!isBegun()) return beginAnew();
    PREF_PRE.clear();
    PREF_PRE.readOnly = false;
}

void SalesEditor::newDocument()
{
    CPantalla.cancel();
    CPantalla.insert();
    items_ = 0;
    stored_ = printed_ = withoutRate_ = exempt_ = false;
    refused_ = {};
    freight_.reset();
    closedPoint = {};
    cliente = {};
    foot.restart();
    pending.restart();
    setWindowTitle(document.title);
    followLines();

    ID = 0;
    if (Field *f = pie.find("TIDO_COD")) *f = int(type);
    NUMERO.readOnly = CPrefijo["PREF_AUTO"] == "S";
    PREF_PRE.readOnly = CPrefijo.count() < 2;
    NOMTERC.readOnly = false;                             // until he is known
    const QString prefix = firstPrefix().text();
    const QDate today = QDate::currentDate();
    const Together ahead(fdm.Quorvan, {[&] { fdm.existe_numero(type, prefix, CPrefijo["PREF_ACTUAL"].text()); },
        [&] { if (document.posted) unica_interfaz(type, prefix); }, [&] { fdmfact.valide_fecha_fac(FECHA, type, prefix); },
        [&] { fdmfact.withholdsOwnCree(today); }});
    PREF_PRE = prefix;
    if (fdm.punto_venta != "0") {                         // his own, whatever the prefix
        if (!CPtoventa.locate(CPtoventa["PTVT_ID"], fdm.punto_venta)) CPtoventa.filter("");
        PTVT_ID = fdm.punto_venta;
    }
    PTVT_ID.readOnly = fdm.punto_venta != "0";
    FECHA = today;
    for (const char *no : {"ANULADO", "TRANSMIT"}) *pie.find(no) = "N";
    CFactura["NUMOK"] = "N";
    for (const char *zero : {"DTOPOR", "DTOIT1", "DTOIT2", "DTOIT3", "ADICIONAL", "EXTRA", "RTFTEPOR", "RTIVAPOR",
             "RTICAPOR", "RTCREE", "DTOFPOR", "RECIBIDO", "ANTICIPO"})
        if (Field *f = pie.find(zero)) *f = 0;
    *pie.find("USUARIO") = fdm.usuario;
    TRM = 1;
    MONEDA = MONEDA.visible
                 ? fdm.configuracion("GENERAL", "GENERAL", "MONEDA PREDETERMINADA EN OPERACIONES CON EL EXTERIOR")
                       .toInt()
                 : 0;
    begun();
    lockSeller();
}

// ---- the answers of the forms that were opened from here

void SalesEditor::begin()
{
    if (document.stored) return lineas->setFocus();
    findChild<QTabWidget *>()->setCurrentIndex(0);        // the totals, whatever was filled in last
    go(NUMERO.readOnly ? TERC_NIT : NUMERO);
}

void SalesEditor::takeAnswers()
{
    if (!std::exchange(begun_, true)) begin();
    if (Devices::delivering) {
        followDay();
        if (entry.tomar_articulo() && lineas->isAncestorOf(focusWidget())) lineas->go(CANT);
        return;
    }
    forgetArticles();
    DataSet::refreshAll(
        {&CPrefijo, &CPtoventa, &CVendedor, &CTerminoent, &CTermpago, &CTermentr, &CTrasporta, &stock.CBodega});
    if (lineas->isAncestorOf(focusWidget()) && entry.tomar_articulo()) lineas->go(CANT);
    if (document.stored) return;
    followPrefixes();
    centre.tomar_negocio();
    const QString nit = std::exchange(fdmter.nit_elegido, {});
    if (nit.isEmpty() || TERC_NIT == nit) return;         // who was just made stands there already
    if (TERC_NIT.readOnly && !CDetalle.isEmpty())
        return tell("Debe borrar antes el detalle de la factura para poder cambiar el cliente.");
    takeCustomer(nit);
}

void SalesEditor::takeCustomer(const QString &nit)
{
    TERC_NIT.renew(nit);                                  // he may have been made or changed there
    if (TERC_NIT.isEmpty()) return;                       // he was refused
    if (!reference_->isOpen() && !customer.ubicacion.isOpen()) leaveCustomer();
}

// Enter leads on to the lines, and to his name only where it has to be typed.
bool SalesEditor::isNamed() const { return !NOMTERC.isEmpty() && !cliente.anybody; }
void SalesEditor::leaveCustomer() { go(isNamed() ? SUCURSAL : NOMTERC); }

// ---- leaving

// Also while the first one is being typed.
bool SalesEditor::hasLines() const { return !CDetalle.isEmpty() || !ARTI_COD.isEmpty(); }

void SalesEditor::leaveNow()
{
    closing_ = true;
    close();
}

void SalesEditor::cancelDocument()
{
    if (stored_) close();
    else if (!isTouched() || confirm("Si cancela ahora perderá los datos no grabados, continuar?")) leaveNow();
}

void SalesEditor::leave()
{
    if (stored_ && !closing_) tell(storedAs("quedó", PREF_PRE.text() + given) + '.');        // only its print is missing
    else if (!closing_ && isTouched() && !confirm(document.stored ? "Si sale ahora perderá los datos no grabados, continuar?"
                                                                  : "Perderá los items previamente digitados, Continuar?"))
        throw Cancelled();
    pending.forget();
}

// ---- header

void SalesEditor::prefixChanged()
{
    if (!CPrefijo.locate(CPrefijo["PREF_PRE"], PREF_PRE)) return;
    NUMERO.readOnly = CPrefijo["PREF_AUTO"] == "S";
    NUMERO.renew(CPrefijo["PREF_ACTUAL"]);                // another, also where it reads the same
    FLETE = CPrefijo["PREF_FLETE"];

    if (type == Factura || on("DOCUMENTOS", "FILTRAR PUNTOS DE VENTA SEGUN EL PREFIJO")) {
        CPtoventa.filter([this] { return CPtoventa["PREF_PRE"].text() == PREF_PRE.text(); });
        if (CPtoventa.isEmpty()) CPtoventa.filter("");
        CPtoventa.first();
    }
    CPtoventa.locate(CPtoventa["PTVT_ID"], fdm.punto_venta);              // the user's own, when it is among them
    PTVT_ID = CPtoventa["PTVT_ID"];
    IVAINC.renew(CPrefijo["PREF_IVAINC"]);                // also decree 1818 goes by the prefix
    prefixTaken();
    if (document.posted) abre_interfaz(type, PREF_PRE.text(), false);
}

void SalesEditor::numberChanged()
{
    const QString typed = NUMERO.text(), number = fdm.complete_numero_n(typed, NUMERO.length);
    if (typed.isEmpty()) return;
    if (number != typed) { NUMERO = number; return; }     // and comes here again
    const QString proposed = NUMERO.readOnly ? number : CPrefijo["PREF_ACTUAL"].text();    // nobody typed just this one
    const auto checked = fdm.valide_numero(type, PREF_PRE.text(), proposed, number);
    if (!checked.ok) return NUMERO.clear();
    if (!checked.id.isEmpty()) {
        give(document.wanted, checked.id);
        Form::open(document.consult);
        NUMERO = CPrefijo["PREF_ACTUAL"];
        return;
    }
    if (checked.number != number) { NUMERO = checked.number; return; }
    lineas->fileName = document.file + PREF_PRE.text() + number;
    numberTaken();
}

void SalesEditor::pointOfSaleChanged()
{
    if (!openOnDate()) return;
    bodega = CPtoventa["BODE_COD"];
    openPointOfSale();
    pointOfSaleTaken();
    if (CDetalle.isOpen() && !CDetalle.isEmpty() && !CDetalle.editing()) calcule_totales();        // decree 2799 goes by it
}

void SalesEditor::openPointOfSale()
{
    PRUNIT.readOnly = changesPrices == "PUNTO" ? CPtoventa["PTVT_MODPREC"] == "N"
                                               : changesPrices == "NO" && variablePrices.isEmpty();
}

// Where it is closed, orders and quotations may still be taken, and goods delivered.
bool SalesEditor::openOnDate()
{
    if (PTVT_ID.isNull() || !CPtoventa.locate(CPtoventa["PTVT_ID"], PTVT_ID)) return false;
    const QDate closed = CPtoventa["PTVT_FECCIE"].date();
    if ((type != Factura && type != Devolucion) || FECHA.isNull() || !closed.isValid() || FECHA.date() > closed)
        return true;
    tell("El punto de venta " + PTVT_ID.text() + " esta cerrado a la fecha " + Value(closed).text());
    closedPoint = PTVT_ID;
    PTVT_ID.clear();
    return false;
}

// One that was closed on the date before may be open on this one.
void SalesEditor::openAgain()
{
    if (PTVT_ID.isNull() && !closedPoint.isNull()) PTVT_ID = std::exchange(closedPoint, {});      // and looks at the date itself
    else openOnDate();
}

Tfdmter::Party SalesEditor::buyer(const QString &nit)
{
    return type == Cotizacion || type == Remision ? fdmter.valide_cliente(nit, "Cliente inactivo. Verifique el estado del cliente.")
                                                  : fdmter.valide_cliente(nit);
}

void SalesEditor::customerChanged()
{
    const QString nit = TERC_NIT.text();
    if (nit.isEmpty()) return forgetCustomer();
    if (!changesTo(nit)) return;
    customer.CSucursal.parameters["TERC_NIT"] = nit;
    std::vector<std::function<void()>> questions{[&] { fdmter.valide_cliente(nit); }, [&] { fdmter.nom_tercero(nit); },
        [this] { customer.readConditions(); }, [this] { customer.CSucursal.ask(); }};
    if (asksDebt()) {
        if (creditAction() != "IGNORAR") questions.push_back([&] { fdmter.saldo_cliente(nit, FECHA.date()); });
        questions.push_back([&] { fdmter.cartera_vencida_cliente(nit, FECHA.date()); });
    }
    const Together ahead(fdm.Quorvan, questions);
    const auto found = buyer(nit);
    if (&NOMTERC != &nombre) NOMTERC = fdmter.nom_tercero(nit);
    nombre = found.name;
    NOMTERC.readOnly = type == Factura || type == Devolucion;
    if (nit != cliente.nit) forgetLast();
    if (!found) customer.openBranches();                  // those of the last one go with him
    if (found.name.isEmpty()) return customer.offerNew();
    if (!found) {                                         // else the save refuses him
        cliente.nit = nit;                                // what only he had goes with him, too
        if (type == Factura) go(TERC_NIT);
        return rulesOf(type).promises || type == Remision ? refuseCustomer() : void();
    }

    customer.readConditions();                            // what follows is calculated by them
    takeWithholdings(*this, found);
    if (cliente.anybody) takeSeller(found.vendedor);      // the same one stands for them at every point of sale
    else VEND_COD = found.vendedor;
    if (!acceptsCustomer()) return;
    setWindowTitle(document.caption + NOMTERC.text());
    customer.openBranches();
    lockSeller();
    customerTaken();
    followLines();
    vatInclusionChanged();
    limitDiscounts();
    askReference();
}

// Whom the invoice is about, where the customer wants to read it there; once his address was looked at.
void SalesEditor::askReference()
{
    const bool asks = customer.detalle && !DETCLI.missing;
    asksReference_ = asks && customer.ubicacion.isOpen();
    if (asks && !asksReference_) reference_->open();
}

// What only he had goes with him; what was typed before anybody was named is for who comes now.
void SalesEditor::forgetLast()
{
    pending.release(true);
    centre.followCustomer();
    if (cliente.nit.isEmpty()) return;
    for (const char *his : {"DETCLI", "DETCLINOM", "ANTICIPO"}) if (Field *f = pie.find(his)) f->clear();
}

void SalesEditor::forgetCustomer()
{
    for (Field *f : {&NOMTERC, &nombre}) f->clear();
    for (const char *withheld : {"RTFTEPOR", "RTIVAPOR", "RTICAPOR", "RTCREE"})
        if (Field *f = pie.find(withheld)) f->renew(0);
    forgetLast();
    customer.readConditions();
    customer.openBranches();
    if (credit) *credit = 0;
    setWindowTitle(document.title);
    followLines();
}

// What the last one could have may be more than this one can.
void SalesEditor::limitDiscounts()
{
    foot.limitDiscount();
    if (hasLines()) entry.limitDiscounts();
}

bool SalesEditor::mayOwe()
{
    // What all who have no name owe is a long sum, and limits none of them.
    if (creditAction() != "IGNORAR") cliente.owed = fdmter.saldo_cliente(TERC_NIT.text(), FECHA.date());
    if (paysInTime(TERC_NIT.text(), FECHA.date(), type)) return true;
    refuseCustomer();
    return false;
}

void SalesEditor::refuseCustomer()
{
    NOMTERC.clear();
    nombre.clear();
    customer.refuse();
}

bool SalesEditor::dateAllowed()
{
    if (const QDate allowed = fdm.valide_fecha(FECHA.date()); allowed != FECHA.date()) FECHA.put(allowed);
    return fdmfact.valide_fecha_fac(FECHA, type, PREF_PRE.text());
}

void SalesEditor::dateChanged()
{
    if (FECHA.isNull()) return;
    dateAllowed();
    openAgain();
}

std::vector<std::pair<Field *, const char *>> SalesEditor::needed()
{
    return {{&PREF_PRE, "Debe indicar el prefijo del documento."}, {&NUMERO, "Debe indicar el número del documento."},
        {&TERC_NIT, "Debe indicar el Cliente."}, {&VEND_COD, "Debe indicar el vendedor."},
        {&FECHA, "Debe indicar la fecha del documento."}, {&PTVT_ID, "Debe indicar el punto de venta."}};
}

void SalesEditor::checkHeader()
{
    const Field *first = nullptr;
    for (auto &[field, missing] : needed()) {
        if (!field->isEmpty()) continue;
        if (field == &VEND_COD) lockSeller();
        if (!first) go(*(first = field));
        tell(missing);
    }
    if (first) throw Cancelled();
}

// ---- lines

// What the prices of the lines were made of stays as it is while there are any.
void SalesEditor::followLines()
{
    if (document.stored) return;
    const bool free = !hasLines();
    TERC_NIT.readOnly = !changesCustomer && !free && !nombre.isEmpty() && nombre != Tfdmter::Party::blocked;   // who was forgotten can still be named
    MONEDA.enabled = TRM.enabled = free;
}

void SalesEditor::full() { QApplication::beep(); }

void SalesEditor::newLine()
{
    if (pending.addsNothing()) {
        tell(
            "Los items que agregue no afectarán el inventario, debería registrar una nueva remisión por los items adicionales.");
        return CDetalle.cancel();
    }
    if (typed() && !document.stored && !knowsRate()) return CDetalle.cancel();
    followLines();
    if (CDetalle.count() >= mostLines()) {
        full();
        return CDetalle.cancel();
    }
    ITEM = ++items_;
    FACTOR = 1;
    for (const char *no : {"ANULADO", "TRANSMIT"}) *linea.find(no) = "N";
    for (const char *zero : {"CANT", "PRUNIT", "IVAPORC", "CONSUMO", "DTOPORC", "RECARGO", "PEDIDO", "REMISIONADO",
             "REMISIONAD", "FACTURADO", "FACTURAD", "DEVUELTO"})
        if (Field *f = linea.find(zero)) *f = 0;
    LIPR_COD = cliente.list ? Value(cliente.list) : Value();
    if (!BODE_COD.missing) BODE_COD = warehouse();
    lineBegun();
    if (!DESC.visible || lineas->column() != &DESC) return;
    CODBAR = ".t";                                        // begun at its description, which is being typed
    lineas->go(DESC);
}

// Asked before there are lines: afterwards their prices stand in that currency.
bool SalesEditor::knowsRate()
{
    if (MONEDA.integer() == 0 || hasRate() || withoutRate_ || !rulesOf(type).sells) return true;
    takeRate();
    if (hasRate()) return true;
    CMoneda.locate(CMoneda["TIMO_COD"], MONEDA);
    withoutRate_ = confirm("No hay tasa de cambio para " + CMoneda["TIMO_NOMBRE"].text() + ". Desea continuar con la tasa 1?");
    if (!withoutRate_) go(TRM);
    return withoutRate_;
}

// The same prices, taxed anew; but what was agreed with the customer costs him the same, and who is exempt pays no VAT in them.
void SalesEditor::vatInclusionChanged()
{
    const bool included = IVAINC != "N", before = std::exchange(withVat_, included),
               exempt = cliente.exempt, wasExempt = std::exchange(exempt_, exempt);
    if (!CDetalle.isOpen() || CDetalle.isEmpty()) return;
    CDetalle.cancel();
    CDetalle.changeEach([&] {
        if (givesBack()) return calcule_item();
        entry.tax();
        if (included != before && pending.keepsPrices()) {
            auto [header, line] = current();
            line.IVAPORC = vatOfLine(PRUNIT);
            entry.charge(agreedPrice(line, header, {before, rules.consumptionInPrice}, rules));
        }
        if (included && exempt != wasExempt) {
            const Amount vat = articleData.imptos_articulov(articleLine()).vat;
            entry.charge(exempt ? withoutVat(PRUNIT, vat) : withVat(PRUNIT, vat));
        }
        calcule_item();
    });
    entry.followKits();
    calcule_totales();
}

// Prices that are locked may still be free for one family.
bool SalesEditor::lockedForClerk(const Field &f)
{
    if (isOfKit(REFERENCIA.text())) return true;          // which it follows
    if (&f == &DESC) return ARTI_COD.isEmpty() && !CODBAR.isEmpty();      // nobody could look it up yet
    if (&f == &CANT || &f == &UNIDAD) return pending.keepsQuantity();
    if (&f == &LOTE) return !movesStock || !article().lots;
    return &f == &PRUNIT && changesPrices == "NO" && article().family != variablePrices;
}

// What has no column is typed beside the lines.
void SalesEditor::incomplete(const Field &f, const QString &why)
{
    static bool opens = false;
    if (opens) throw Cancelled();                         // the focus leaves the line for it
    if (&f == &LOTE && !lineas->has(f)) {
        const QScopedValueRollback now(opens, true);
        openLine();
    }
    Sale::incomplete(f, why);
}

void SalesEditor::warnOfCredit()
{
    const QString action = TERC_NIT.isEmpty() ? "IGNORAR" : creditAction();
    if (action == "IGNORAR" || setting("VERIFICAR CUPO DE CREDITO AL AGREGAR ITEMS") != "SI") return;
    const Amount available = fdmter.cupo_credito(TERC_NIT.text()) - cliente.owed;
    if (local(TOTAL) <= available) return;
    const QString text = "Cupo de crédito insuficiente. Cupo disponible: " + available.text(2, true);
    action == "PROHIBIR" ? tell(text) : fdm.mostrar_advertencia(text);
}
