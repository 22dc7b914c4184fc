#include "factventa.h"
#include "services/dmfact.h"
#include "services/dmter.h"
#include "shell/dm.h"
#include "toolkit/button.h"
#include "toolkit/fields.h"
#include <QScopedValueRollback>

FORM(Tffactventa)

Tffactventa::Tffactventa()
    : SalesEditor(Factura,
          {.title = "Factura de venta", .caption = "FV ", .here = "la factura", .option = 20,
              .header = fdmfact.TFacturas, .lines = fdmfact.TFacturadetalle, .newKey = fdmfact.SCambieidfact,
              .search = {"Buscar facturas", "Tfbuscfactura"}, .consult = "Tfconsfactventa", .print = "Tfimprfactura",
              .wanted = fdmfact.factura_consultar, .printed = fdmfact.factura_imprimir, .file = "factura",
              .prices = "PERMITIR MODIFICAR PRECIOS EN LA FACTURA",
              .address = "VERIFICAR DIRECCION DEL CLIENTE AL FACTURAR", .posted = true},
          {Cotizacion, Pedido, Remision}),
      makesOrder(on("FACTURAS", "GENERAR PEDIDO AUTOMATICAMENTE CON LA FACTURA")),
      weeklyDue(on("FACTURAS", "AJUSTAR VENCIMIENTO DE LA FACTURA A UN DIA FIJO DE LA SEMANA")),
      listsByDays(on("FACTURAS", "SUGERIR LISTA DE PRECIOS SEGUN DIAS DE VENCIMIENTO")),
      basePoint(setting("PUNTO DE VENTA QUE PREGUNTA BASE Y PORCENTAJE PARA EL CALCULO DEL TOTAL POR ITEM"))
{
    credit = &DIAS;
    DIAS.onChange([this] { if (!DIAS.isNull() && !FECHA.isNull()) owesUntil(dueDate(DIAS.integer())); });
    FACT_VENCE.onChange([this] { dueDateChanged(); });
    NOMTERC.onChange([this] { if (cliente.anybody && !NOMTERC.isEmpty()) nombre = NOMTERC; });
    onChange({&FADE_BASE, &FADE_PORCBASE}, [this] { calcule_item(); priceOfBase(); });
    DIAS.readOnly = FACT_VENCE.readOnly = !on("DOCUMENTOS", "PERMITIR CAMBIAR LOS DIAS DE CREDITO ASIGNADOS AL CLIENTE");
    FACT_ANTICIPO.minimum = Amount(0);
    FACT_ANTICIPO.visible = on("FACTURAS", "CRUZAR ANTICIPOS DE CLIENTES EN LA LIQUIDACION DE LA FACTURA");

    arrange({.document = {&Edit(DIAS, "Días:").width(42), &Edit(FACT_VENCE, "Vence:").width(118)},
        .buyer = {&Edit(FACT_ENTREGA, "Entrega:").width(118), &Edit(FACT_CANT, "Huespedes:").width(70),
            &Edit(FACT_FECINI, "F.Llegada:").width(118), &Edit(FACT_FECFIN, "F.Salida:").width(118)},
        .columns = {{"CODBAR"}, {"DESC"}, {"BODE_COD"}, {"CANT"}, {"UNIDAD"}, {"CAJAS"}, {"FACTOR"}, {"LOTE"},
            {"NomLista"}, {"PRUNIT", "Precio Unit."}, {"DTOPORC", "%Dto"}, {"PrNeto"}, {"BASE"}, {"PORCBASE"},
            {"IVAMONTO"}, {"CONSUMO"}, {"TOTAL"}, {"DTO1"}, {"DTO2"}, {"DTO3"}},
        .conditions = {&Edit(FACT_DTOFFECHA, "Si paga antes de:").width(118), &Edit(FACT_DTOFPOR, "%").width(54),
            &Edit(FACT_DTOFMONTO, "descuente:").width(100)},
        .buttons = {&Button("F4: Recibo", [this] { askReceipt(); })
                         .when(on("FACTURAS",
                             "PERMITIR HACER RECIBO DE CAJA DESDE LA FACTURA PARA VENTAS DE CONTADO"))}});

    comision = &box("Comisión venta", Edit(FACT_COMIPORC, "%"), [this] { go(VEND_COD); });
    lineTotal = &box("Total item:", Edit(TOTALITEM), [this] { priceFromTotal(); lineas->setFocus(); });
    onKey("Shift+F9", [this] { comision->open(); });
    onKey("F12", [this] {                                 // the price follows, where the clerk may change it
        if (ARTI_COD.isEmpty() || PRUNIT.readOnly || lockedForClerk(PRUNIT)) return;
        if (splitsKits && article().kit) CDetalle.leave();            // its value stands in its parts then
        TOTALITEM = kits.total();
        lineTotal->open();
    });

    start();
}

// ---- prefix and number

void Tffactventa::openPrefixes()
{
    fdmfact.prefijos_factura(CPrefijo).open();
}
void Tffactventa::checkPrefixes()
{
    if (CPrefijo.isEmpty()) refuse("Debe crear antes al un prefijo y una autorización valida para las facturas");
}

Value Tffactventa::firstPrefix()
{
    const QString wanted = std::exchange(fdmfact.prefijo_factura, {});
    return wanted.isEmpty() ? SalesEditor::firstPrefix() : Value(wanted);
}

// The next one may be for sales on credit.
void Tffactventa::prefixEnded(const Value &prefix)
{
    if (!fdmfact.prefijo_factura.isEmpty()
        || fdm.Quorvan.value("select first 1 AUTO_NUMERO from AUTORIZACIONES where TIDO_COD = 31 and PREF_PRE = ? "
                             "and AUTHORISATION_OF(PREF_PRE, ?) is null", {prefix, QDate::currentDate()}).isNull())
        return;                                           // or it is not for this user
    tell("El prefijo " + prefix.text() + " ya no tiene una autorización vigente. Se factura con el prefijo " + CPrefijo["PREF_PRE"].text() + ".");
}

void Tffactventa::begun()
{
    receipt.restart();
    unlocked = {};
    FACT_DTOFFECHA = QDate::currentDate();
}

void Tffactventa::prefixTaken()
{
    const std::pair<const char *, std::vector<Field *>> asked[] = {{"AUTO_COTIZA", {&FACT_COTIZACI}},
        {"AUTO_PEDIDO", {&FACT_PEDIDO}}, {"AUTO_REMISION", {&FACT_REMISION}}, {"AUTO_CANTIDAD", {&FACT_CANT}},
        {"AUTO_FECHAS", {&FACT_FECINI, &FACT_FECFIN}}, {"AUTO_ENTREGA", {&FACT_ENTREGA}}};
    for (auto &[setting, fields] : asked)
        for (Field *f : fields) {
            f->visible = CPrefijo[setting] == "S";
            if (!f->visible && pending.CONSOLIDA.integer() == 0) f->clear();          // what nobody sees was typed for another
        }
    if (!FECHA.isNull() && (FECHA.date() < AUTO_FECHA.date() || FECHA.date() > AUTO_VENCE.date())) FECHA.renew(FECHA);
    mayPayLater();                                        // whether he or the prefix was chosen first
}

void Tffactventa::numberTaken()
{
    const QString number = NUMERO.text();
    bool whole;
    const qint64 left = AUTO_FINAL.text().toLongLong() - number.toLongLong(&whole);
    if (whole && number >= AUTO_INICIAL.text() && number <= AUTO_FINAL.text()) {
        if (left < 20)
            fdm.mostrar_alerta("Su autorización de numeración termina en el número " + AUTO_FINAL.text());
        return;
    }
    tell("El número actual no es válido para la autorización de numeración.");
    if (CPrefijo["PREF_AUTO"] == "S") {
        if (hasLines()) return NUMERO.clear();            // they stay for another prefix
        leaveNow();
        throw Cancelled();
    }
    NUMERO = CPrefijo["PREF_ACTUAL"];
}

void Tffactventa::pointOfSaleTaken()
{
    if (on("FACTURAS", "RESTRINGIR VENDEDORES POR PUNTO DE VENTA")) customer.offerSellersOf(PTVT_ID);
    const bool ofBase = PTVT_ID.text() == basePoint;
    PRUNIT.visible = PrNeto.visible = !ofBase;
    DTOPORC.visible = !ofBase && on("DOCUMENTOS", "PERMITIR DESCUENTOS POR ITEM");
    FADE_BASE.visible = FADE_PORCBASE.visible = ofBase;
}

// ---- the customer

void Tffactventa::takeCustomer(const QString &nit)
{
    const QString order = std::exchange(fdmfact.pedido_facturar, {});
    SalesEditor::takeCustomer(nit);
    if (TERC_NIT.isEmpty() || order.isEmpty()) return;
    forOrder = true;
    FACT_PEDIDO = order;
    if (customer.ubicacion.isOpen()) customer.ubicacion.open();           // its lines have taken the cursor
    else askReference();
}

Tfdmter::Party Tffactventa::buyer(const QString &nit)
{
    return billing_ ? fdmter.valide_retenCartera(nit) : SalesEditor::buyer(nit);
}

// Who may not buy any more still pays for what was delivered to him, on his own terms.
bool Tffactventa::billsDelivered()
{
    if (nombre != Tfdmter::Party::blocked) return true;
    const QScopedValueRollback billing(billing_, true);
    TERC_NIT.renew(TERC_NIT);
    if (NOMTERC.isEmpty()) NOMTERC = nombre;              // no longer a third party either
    return !TERC_NIT.isEmpty();
}

bool Tffactventa::acceptsCustomer()
{
    if (!deliversToday(nombre)) return false;
    if (on("FACTURAS", "MOSTRAR OBSERVACIONES DEL CLIENTE AL LLAMARLO EN LA FACTURA"))
        if (const Value notes = fdm.Quorvan.value("select TERC_OBS from TERCEROS where TERC_NIT = ?", {TERC_NIT});
            !notes.isEmpty())
            tell(notes.text());
    DIAS.renew(cliente.days);
    return mayPayLater();
}

void Tffactventa::customerTaken()
{
    cliente.anybody |= TERC_NIT.text() == AUTO_NITCONTADO.text();
    NOMTERC.readOnly = !cliente.anybody;
    if (const Row other = otherToday(); other && ask("El cliente ya tiene la factura " + other[1].text() +
                                                     " registrada hoy. Desea consultar la factura?")) {
        give(fdmfact.factura_consultar, other[0].text());
        exec("Tfconsfactventa");
    }
}

// The customer's other invoice of the day, where one minds it: its key, prefix and number.
Row Tffactventa::otherToday() const
{
    if (cliente.anybody || !on("FACTURAS", "AVISAR SI EL CLIENTE TIENE FACTURA DEL MISMO DIA")) return {};
    return fdm.Quorvan.row(
        "select FACT_ID, PREF_PRE || FACT_NUMERO from FACTURAS where FACT_ANULADO = 'N' and TERC_NIT = ? and FACT_FECHA = ? and FACT_ID <> 0",
        {TERC_NIT, FECHA});
}

bool Tffactventa::deliversToday(const Field &name)
{
    if (!on("FACTURAS", "VALIDAR DIA DE ENTREGA DEL CLIENTE AL FACTURAR") || customer.delivers(FECHA.date()))
        return true;
    tell("Este no es un día valido para hacer entregas al cliente " + name.text());
    refuseCustomer();
    return false;
}

// ---- date, and when it is due

void Tffactventa::dateChanged()
{
    if (FECHA.isNull()) return;
    if (FECHA.date() < AUTO_FECHA.date() || FECHA.date() > AUTO_VENCE.date()) {
        tell("La fecha no es válida para la autorización.");
        FECHA.put(AUTO_VENCE);
    }
    if (!mayBeDated()) {
        if (!hasLines()) {
            leaveNow();
            throw Cancelled();
        }
        FECHA.put(QDate::currentDate());                  // the lines stay
        dateAllowed();
    }
    owesUntil(dueDate(DIAS.integer()));
    if (FECHA.date().daysTo(AUTO_VENCE.date()) < 10)
        fdm.mostrar_alerta("Su autorización de numeración se vence el " + AUTO_VENCE.text());
    openAgain();
    if (!TERC_NIT.isEmpty()) deliversToday(NOMTERC);
}

bool Tffactventa::mayBeDated()
{
    if (unlocked == FECHA.date() || dateAllowed()) return true;
    if (exec("Tfclaveblq") != Ok) return false;
    unlocked = FECHA.date();
    return true;
}

// On a fixed weekday the customer's days count from the Monday of the invoice's week. SQL: DUE_DATE.
QDate Tffactventa::dueDate(qint64 days) const
{
    const QDate date = FECHA.date();
    if (weeklyDue && cliente.days > 2) return date.addDays(cliente.days - (date.dayOfWeek() - 1));
    return date.addDays(std::max<qint64>(days, 0));
}

void Tffactventa::dueDateChanged()
{
    if (FACT_VENCE.isNull()) return;
    if (FACT_VENCE.date() < FECHA.date()) {
        tell("El vencimiento debe ser igual o posterior a la fecha de la factura.");
        return owesUntil(FECHA.date().addDays(std::max<qint64>(DIAS.integer(), 0)));
    }
    owesUntil(FACT_VENCE.date());
}

// Days and date say the same.
void Tffactventa::owesUntil(QDate due)
{
    const bool tooLate = FECHA.date().daysTo(due) > cliente.days && on("FACTURAS", "VALIDAR DIAS DE VENCIMIENTO MAXIMO POR CLIENTE");
    if (tooLate) due = dueDate(cliente.days);
    FACT_VENCE.put(due);
    DIAS.put(FECHA.date().daysTo(due));
}

std::vector<std::pair<Field *, const char *>> Tffactventa::needed()
{
    auto all = SalesEditor::needed();
    if (FACT_PEDIDO.visible && on("FACTURAS", "NUMERO DE PEDIDO OBLIGATORIO"))
        all.emplace_back(&FACT_PEDIDO, "Debe indicar el Número de pedido.");
    if (FACT_REMISION.visible && on("FACTURAS", "NUMERO DE REMISION OBLIGATORIO"))
        all.emplace_back(&FACT_REMISION, "Debe indicar el Número de remisión.");
    return all;
}

// ---- lines

void Tffactventa::full()
{
    warn("No se pueden agregar más items, consulte el número máximo de items en la autorización de numeración.");
}

void Tffactventa::followLines()
{
    SalesEditor::followLines();
    DIAS.enabled = FACT_VENCE.enabled = MONEDA.enabled || !listsByDays;
}

void Tffactventa::priceFromTotal()
{
    auto [header, line] = current();
    if (line.CANT != 0 && TOTALITEM.amount() == kits.total()) return;
    line.IVAPORC = vatOfLine(TOTALITEM);
    if (const auto price = priceForTotal(TOTALITEM, line, header, rules)) PRUNIT = *price;
    else tell("No puede dejar la cantidad en cero.");
}

std::optional<int> Tffactventa::lowestList(int list) const
{
    const QString floor = setting("PERMITIR PRECIO MENOR AL PRECIO DE LA LISTA");
    if (floor == "NO") return list;
    const int other = floor.toInt();
    return other ? std::optional(other) : std::nullopt;
}
