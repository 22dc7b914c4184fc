// What happened on the road, list by list.
#include "legruteros.h"
#include "printing/consult.h"
#include "sales/pending.h"
#include "services/dmcar.h"
#include "shell/handoff.h"

[[noreturn]] static void refuseEntry(const QString &why)
{
    tell(why);
    throw Cancelled();
}

Panel &Tflegruteros::sheetPanel(const QString &title, QWidget &content, std::function<void()> accept)
{
    const auto leave = [this] { for (Panel *p : {returns_, receipt_, resale_, others_}) p->close(); };
    return panel(title, Column(content, Line(Gap(), Button("F2:Aceptar", [=, this] {
        for (DataSet *d : {&CRuterodet, &resales.CRuteroRfac, &CRuteroOtroRdc}) d->leave();
        if (!settled()) accept();
        undo_.clear();
        leave();
        changed();
    }), Button("Esc:Cancelar", leave)))).stays().onClose([this] {
        if (undo_.empty()) return;
        for (const auto &back : std::exchange(undo_, {})) back();
        followTotals();
    });
}

void Tflegruteros::open(Panel &panel, std::initializer_list<DataSet *> rows, const Field &start, const std::function<void()> &begin)
{
    for (DataSet *d : rows) undo_.push_back(d->remember());
    if (!settled() && !guarded(begin)) {
        for (const auto &back : std::exchange(undo_, {})) back();
        return;
    }
    panel.open(panel.findChild<GridView *>());
    go(start);
}

QWidget &Tflegruteros::navigator(DataSet &rows, bool adds)
{
    return Navigator(rows, QString("first prior next last") + (settled() ? "" : adds ? " insert delete cancel" : " delete cancel"));
}

void Tflegruteros::nameInvoice()
{
    FACTURA = RUTD_PREF.text() + RUTD_NUMERO.text();
    CLIENTE = RUTD_NOMCLI.text() + (RUTD_CONTACTO.text().trimmed().isEmpty() ? QString() : "/" + RUTD_CONTACTO.text());
}

static QWidget &labelled(Field &number, Field &customer)
{
    return Line(Edit(number, "Factura:").width(120), Edit(customer, "Cliente:").grows());
}

// ---- what came back

QWidget &Tflegruteros::returned()
{
    CRuterodev.afterInsert([this] { RTDV_ANULADO = RTDV_TRANSMIT = "N"; });
    RTDV_DESC.readOnly = true;
    RTDV_CANT.minimum = 0;
    RTDV_CANT.onChange([this] {
        if (RTDV_CANT.amount() > held_[RTDV_ITEDV.integer()]) {
            tell("La cantidad devuelta es mayor que la facturada.");
            RTDV_CANT = held_[RTDV_ITEDV.integer()];      // and comes here again
        } else charge();
    });
    GridView &grid = Grid(CRuterodev,
        {GridColumn(RTDV_CODBAR, "Artículo").letters(11), GridColumn(RTDV_CANT, "Cant.").letters(8), {RTDV_UNIDAD, "Unidad"}, {RTDV_BODEGA, "Bodega"},
            GridColumn(RTDV_LOTE, "Lote").letters(9), GridColumn(RTDV_PRUNIT, "Pr.Unit.").letters(10), GridColumn(RTDV_DTOPORC, "%Dto.").letters(6),
            GridColumn(RTDV_IVAMONTO, "IVA").letters(10).sum(), GridColumn(RTDV_CONSUMO, "Consumo").letters(9).sum(),
            GridColumn(RTDV_TOTAL, "Total").letters(12).sum(),
            GridColumn(Motivo, "Motivo").letters(18).pick(Motivo.names).listed()});
    grid.locked([this](const Field &f) { return &f != &RTDV_CANT && &f != &Motivo; }).file("Devolucion").setMinimumSize(1060, 180);
    return Column(Line(labelled(FACTURA, CLIENTE), Edit(RTDV_DESC, "Artículo:").grows()), grid,
        Line(navigator(CRuterodev, false), Gap(), Button("Ctrl+Del: No devuelto", [this] { CRuterodev.remove(); }).when(!settled())));
}

void Tflegruteros::openReturns()
{
    if (RUTD_DEVID.integer()) return ::consult(33, RUTD_DEVID.text());
    nameInvoice();
    open(*returns_, {&CRuterodet, &CRuterodev}, RTDV_CANT, [this] {
        if (RUTE_PREFDEV.isEmpty()) tell("Debe indicar el prefijo de las devoluciones.");
        if (RUTD_PREFDEV.isEmpty()) RUTD_PREFDEV = RUTE_PREFDEV;
        const bool proposes = CRuterodev.isEmpty();
        held_.clear();
        for (const Row &r : fdm.Quorvan.select("select * from SHEET_RETURN(?, null)", {RUTD_FACTID})) {
            held_[r["ITEDV"].integer()] = r["HELD"].amount();
            if (!proposes) continue;
            CRuterodev.append();
            for (Field *f : CRuterodev.columns())
                if (const auto column = r.names->indexOf(f->name.mid(5)); f->name.startsWith("RTDV_") && column >= 0) f->put(r[int(column)]);
            RTDV_DESC = r["DESCR"];
            RTDV_BODEGA = RUTE_BODEGA;
            CRuterodev.post();
        }
        if (held_.empty()) refuseEntry("La factura ya fue devuelta.");
        CRuterodev.first();
    });
}

void Tflegruteros::takeReturn()
{
    const Row r = fdm.Quorvan.row("select CREDITED_BY(?), -C.SALDO, F.SALDO from SALDO_DOC_CARTERA(31, ?, date '9999-12-31', 0) F "
        "left join SALDO_DOC_CARTERA(33, ?, date '9999-12-31', 0) C on true", {RUTD_DEVID, RUTD_FACTID, RUTD_DEVID});
    CRuterodev.removeAll();
    RUTD_VRDEV = r[0].amount();
    invoices_[RUTD_FACTID.integer()].credit = r[1].amount();
    Saldo = r[2];
}

bool Tflegruteros::dropAnnulled()
{
    QStringList annulled;
    for (const Row &r : fdm.Quorvan.select("select DEVT_ID, V.PREF_PRE || DEVT_NUMERO from RUTERO_DETALLE join DEVOLUCIONES_VENTAS V "
             "on DEVT_FACTID = RUTD_FACTID and DEVT_ANULADO = 'S' where RUTE_ID = ?", {RUTE_ID})) {
        if (!CRuterodet.locate(RUTD_DEVID, r[0])) continue;
        RUTD_DEVID.clear();
        CRuterodet.post();
        annulled << r[1].text();
    }
    if (!annulled.isEmpty()) tell("Devolución anulada, que ya no cuenta en el rutero: " + annulled.join(", ") + ".");
    return !annulled.isEmpty();
}

// The part of each line's amounts that comes back with its goods, and what the customer is credited for all of it.
void Tflegruteros::charge()
{
    QStringList goods;
    for (int i = 0; i < CRuterodev.loaded(); ++i)
        if (const Amount units = RTDV_CANT.at(i).amount(); units != 0) goods << RTDV_ITEDV.at(i).text() + "=" + units.text();
    std::map<qint64, Row> of;
    for (Row &r : fdm.Quorvan.select("select * from SHEET_RETURN(?, ?)", {RUTD_FACTID, goods.join(';')})) of[r["ITEDV"].integer()] = r;
    CRuterodev.changeEach([&] {
        const Row &r = of[RTDV_ITEDV.integer()];
        for (const auto &[field, column] : {std::pair(&RTDV_IVAMONTO, "IVAMONTO"), {&RTDV_CONSUMO, "CONSUMO"}, {&RTDV_TOTAL, "TOTAL"}})
            field->put(r[column].amount());
    });
    RUTD_VRDEV = of.empty() ? Amount() : of.begin()->second["CREDIT"].amount();
}

void Tflegruteros::acceptReturns()
{
    for (int i = CRuterodev.loaded(); i-- > 0;) {
        if (RTDV_CANT.at(i).amount() != 0) continue;
        CRuterodev.moveTo(i);
        CRuterodev.remove();
    }
    for (int i = 0; reasons && i < CRuterodev.loaded(); ++i)
        if (RTDV_MOTIVO.at(i).isNull()) {
            CRuterodev.moveTo(i);
            refuseAt(Motivo, "Debe indicar el motivo de la devolución.");
        }
    CRuterodev.changeEach([this] { RTDV_BODEGA = RUTE_BODEGA; });
    const Amount before = sale().toPay();
    charge();
    payRest(before);
    CRuterodet.post();
}

void Tflegruteros::letOffNothing()
{
    for (Field *f : {&RUTD_EXEDENTE, &RUTD_DSCTO, &RUTD_RTICA, &RUTD_RTIVA, &RUTD_RTFTE}) f->put(0);
}

// Who paid all that he owed before pays all that he owes now.
void Tflegruteros::payRest(Amount before)
{
    if (CRuteroRdc.count() > 1 || RUTD_VRRECIBO.amount() != before) return;
    if (sale().toPay() < 0) letOffNothing();              // it was more than is left now
    if (CRuteroRdc.isEmpty()) return;
    RUTD_VRRECIBO = std::max(sale().toPay(), Amount());
    if (RUTD_VRRECIBO.amount() == 0) return CRuteroRdc.removeAll();
    RTRC_MONTO = RUTD_VRRECIBO;
    CRuteroRdc.post();
}

// ---- what was paid

static void needsForm(const Field &form, Field &shown)
{
    if (form.isNull()) refuseAt(shown, "Debe indicar la forma de pago del recibo.");
}

QWidget &Tflegruteros::paid()
{
    CRuteroRdc.afterInsert([this] {
        if (RUTE_PREFRDC.isEmpty()) tell("Debe indicar el prefijo de los recibos.");
        if (RUTE_CAJA.isEmpty()) tell("Debe indicar la caja para los recibos.");
        RTRC_ANULADO = RTRC_TRANSMIT = "N";
        RTRC_FORMAP = 1;
        RTRC_FECHA = RUTE_FECHA;
        RTRC_MONTO = std::max(RUTD_VRRECIBO - CRuteroRdc.sum(RTRC_MONTO).amount(), Amount());
    });
    CRuteroRdc.beforePost([this] { RTRC_MONTO.amount() == 0 ? CRuteroRdc.cancel() : needsForm(RTRC_FORMAP, Formapago); });
    const auto settles = {&RUTD_EXEDENTE, &RUTD_DSCTO, &RUTD_RTICA, &RUTD_RTIVA, &RUTD_RTFTE};
    for (Field *f : settles) f->minimum = 0;
    RTRC_MONTO.minimum = 0;
    onChange(settles, [this] { if (receipt_->isOpen()) followReceipt(); });
    GridView &grid = Grid(CRuteroRdc,
        {GridColumn(Formapago, "Forma pago").letters(22).pick(Formapago.names).listed(), {RTRC_BANCO, "Bco"}, {RTRC_CUENTA, "Cuenta"},
            {RTRC_NUMERO, "Número"}, {RTRC_FECHA, "Fecha"}, {RTRC_IVAMONTO, "IVA"}, GridColumn(RTRC_MONTO, "Monto").sum()});
    grid.grows().file("Recibo").setMinimumSize(820, 130);
    const auto money = [](Field &f, const QString &label) -> FieldWidget & { return Edit(f, label).width(110); };
    return Column(labelled(FACTURA, CLIENTE),
        Line(money(RUTD_VRRECIBO, "Abono factura:"), money(RUTD_EXEDENTE, "Exedente:"), money(RUTD_DSCTO, "Descuento:"), money(RUTD_RTICA, "Rte. ICA:"),
            money(RUTD_RTIVA, "Rte. IVA:"), money(RUTD_RTFTE, "Rte.Fuente:")),
        grid, navigator(CRuteroRdc, true));
}

void Tflegruteros::openReceipt()
{
    nameInvoice();
    open(*receipt_, {&CRuterodet, &CRuteroRdc}, Formapago, [this] {
        const Row now = fdm.Quorvan.row("select SALDO, FACT_IVAMONTO from FACTURAS left join SALDO_DOC_CARTERA(31, FACT_ID, date '9999-12-31', 0) on true "
                                        "where FACT_ID = ?", {RUTD_FACTID});
        const Amount before = sale().toPay();
        Saldo = now[0];
        const DeliveredSale s = sale();
        const bool isNew = CRuteroRdc.isEmpty();          // else there is money to be taken off again
        if (isNew && (s.owed == 0 || (!s.credited && s.owed <= s.returned))) refuseEntry("Documento previamente cancelado.");
        RUTF_PREFRDC = RUTE_PREFRDC;
        if (isNew) for (Field *f : {&RUTD_DSCTO, &RUTD_EXEDENTE}) *f = 0;
        else payRest(before);
        RUTD_VRRECIBO = std::max(sale().toPay(), Amount());
        if (!isNew) return;
        CRuteroRdc.append();
        RTRC_IVAMONTO = now[1];
        RTRC_MONTO = RUTD_VRRECIBO;
    });
}

// All that changes what he pays is counted once, whatever was typed before.
void Tflegruteros::followReceipt()
{
    if (sale().toPay() < 0 && Field::taking) {
        tell("Descuento mayor que el total.");
        *Field::taking = 0;                               // and comes here again
        return;
    }
    RUTD_VRRECIBO = sale().toPay();
    if (!CRuteroRdc.loaded()) CRuteroRdc.append();
    if (CRuteroRdc.loaded() == 1) RTRC_MONTO = RUTD_VRRECIBO;
}

void Tflegruteros::acceptReceipt()
{
    const Amount paid = CRuteroRdc.sum(RTRC_MONTO).amount();
    if (RUTD_VRRECIBO.amount() < paid) refuseEntry("La suma de las formas de pago debe ser menor o igual al monto recibido.");
    const bool isLeft = paid == 0 && sale().toPay() != 0;                // else discount and withholdings are all that was
    if (!isLeft && RUTD_EXEDENTE.amount() > paid) refuseEntry("El excedente no puede ser mayor que lo recibido.");
    RUTD_VRRECIBO.put(paid);
    if (isLeft) letOffNothing();
    CRuterodet.post();
}

// ---- other invoices

static QString pickInvoice()
{
    handoff.modo_apertura = true;
    const bool chosen = Form::exec("Tfbuscfactura") == Form::Ok;
    handoff.modo_apertura = false;
    const QString id = std::exchange(fdmfact.factura_consultar, {});
    return chosen ? fdm.num_documento(Factura, id) : QString();
}

QWidget &Tflegruteros::collections()
{
    CRuteroOtroRdc.afterInsert([this] {
        RTOR_ANULADO = RTOR_TRANSMIT = "N";
        RTOR_FORMAP = 1;
        RTOR_MONTO = 0;
        RTOR_FECHA = RUTE_FECHA;
    });
    CRuteroOtroRdc.beforePost([this] { RTOR_NUMFAC.isEmpty() ? CRuteroOtroRdc.cancel() : needsForm(RTOR_FORMAP, FormaOtro); });
    CRuteroOtroRdc.afterScroll([this] { RECAUDO = RTOR_FACTID.integer() ? collected(RTOR_FACTID)["NAME"].text() : QString(); });
    RTOR_NUMFAC.searches([](const QString &) { return pickInvoice(); }).onChange([this] { if (!RTOR_NUMFAC.isEmpty()) collect(); });
    RTOR_MONTO.minimum = 0;
    GridView &grid = Grid(CRuteroOtroRdc,
        {GridColumn(RTOR_NUMFAC, "Factura").letters(13).first(), GridColumn(FormaOtro, "Forma pago").letters(22).pick(FormaOtro.names).listed(),
            {RTOR_BANCO, "Bco"}, {RTOR_CUENTA, "Cuenta"}, {RTOR_NUMERO, "Numero"}, {RTOR_FECHA, "Fecha"}, GridColumn(RTOR_MONTO, "Monto").sum(),
            {RTOR_IVAMONTO, "I.V.A."}});
    grid.grows().file("Recaudos").setMinimumSize(900, 200);
    return Column(Edit(RECAUDO, "Nombre Cliente:"), grid, navigator(CRuteroOtroRdc, true));
}

void Tflegruteros::collect()
{
    const QString typed = RTOR_NUMFAC.text();
    const auto refuse = [this](const QString &why) {
        tell(why);
        RTOR_FACTID.clear();
        RECAUDO.clear();
        RTOR_NUMFAC.clear();
    };
    const Row found = findDocument(Factura, typed);
    if (!found || found["FACT_ANULADO"].text() != "N") return refuse("No se encontró la factura " + typed);
    for (int i = 0; i < CRuteroOtroRdc.loaded(); ++i)
        if (i != CRuteroOtroRdc.current() && RTOR_FACTID.at(i) == found["FACT_ID"]) return refuse("El documento a pagar ya existe en este rutero.");
    const Row there = fdm.Quorvan.row("select iif(IS_FOR_AGENCY(?, 31, ?, ?), 'S', 'N'), SALDO from SALDO_DOC_CARTERA(31, ?, date '9999-12-31', 0)",
        {fdm.sucursal, found["PREF_PRE"], found["PTVT_ID"], found["FACT_ID"]});
    if (there[0] != "S") return refuse("La factura corresponde a otra agencia.");
    bool here = false;
    CRuterodet.eachRow([&] { here |= RUTD_FACTID.value() == found["FACT_ID"]; });
    if (here)
        return refuse("Cancele la factura desde la columna recibo del rutero. Esta opción es para otros recuados diferentes a facturas del rutero.");
    if (there[1].amount() == 0) return refuse("La factura indicada ya esta totalmente cancelada.");
    RTOR_FACTID = found["FACT_ID"];
    RTOR_NUMFAC.put(found["DOCUMENTO"]);
    RTOR_MONTO = there[1];
    RECAUDO = collected(RTOR_FACTID)["NAME"].text();
}
