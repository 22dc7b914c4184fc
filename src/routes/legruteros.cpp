#include "legruteros.h"
#include "sales/documentview.h"
#include "services/dmart.h"
#include "services/dmcja.h"

FORM(Tflegruteros)

Tflegruteros::Tflegruteros() : RouteSheet("Legalización Rutero", 143)
{
    keepsNothing();                                       // asks itself: what it proposes is nobody's work
    CRuterodev.from(fdmfact.TRuetrodev).detailOf(CRuterodet, {"RUTE_ID", "RUTD_ITEM"}).whole();
    CRuteroRdc.from(fdmfact.TRuterordc).detailOf(CRuterodet, {"RUTE_ID", "RUTD_ITEM"}).whole().numbers(RTRC_ITERC);
    CRuteroOtroRdc.from(fdmfact.TRuteroOtrordc).detailOf(CRutero, {"RUTE_ID"}).numbers(RTOR_ITERC);
    openLists();
    Totales.open();
    for (Field *f : Totales.columns()) f->readOnly = true;
    if (!read()) {
        tell("No se encontró el rutero a legalizar");
        throw Cancelled();
    }

    QWidget &all = Column(header(), invoices(), figures(),
        Line(Button("F7: Reventa", [this] { open(*resale_, {&resales.CRuteroRfac}, resales.RUTF_NIT, [this] { resales.begin(); }); }),
            Button("F8: Recaudos", [this] { open(*others_, {&CRuteroOtroRdc}, RTOR_NUMFAC, [this] { CRuteroOtroRdc.append(); }); }),
            Button("F5:Calcular", [this] { calculate(); }).when(asksRates && !settled()), Gap(), Text(registered()), Gap(),
            Button(settled() ? "F2: Imprimir" : "F2: Grabar", [this] { save(); }), Button("ESC:Cancelar", [this] { close(); })));
    if (RUTE_ANULADO == "S") content(Column(Stamp(37, id), all));
    else content(all);
    returns_ = &sheetPanel("Devolución", returned(), [this] { acceptReturns(); });
    receipt_ = &sheetPanel("Recibo de caja", paid(), [this] { acceptReceipt(); });
    resale_ = &sheetPanel("Reventa", Column(resales.content(), navigator(resales.CRuteroRfac, false)), [this] { resales.followPayments(); });
    others_ = &sheetPanel("Otros recaudos", collections(), [] {});
    onKey("F6", [this] { pickDriver(); });
    resales.returned = [this](const QString &article) {
        ArticleData::Lots lots;
        CRuterodet.eachRow([&] {
            CRuterodev.eachRow([&] { if (RTDV_ARTIC == article && !RTDV_LOTE.isEmpty()) lots[RTDV_LOTE.text()] += RTDV_CANT * RTDV_FACTOR; });
        });
        return lots;
    };

    for (const Row &r : fdm.Quorvan.select("select RUTD_FACTID, RUTD_VALOR - MVCL_VALOR, -SALDO from RUTERO_DETALLE left join MOVIMIENTO_CLIENTES "
             "on MVCL_TIPOREF = 31 and MVCL_IDREF = RUTD_FACTID and MVCL_TIPODOC = 31 and MVCL_IDDOC = RUTD_FACTID "
             "left join SALDO_DOC_CARTERA(33, RUTD_DEVID, date '9999-12-31', 0) on RUTD_DEVID <> 0 where RUTE_ID = ?", {RUTE_ID}))
        invoices_[r[0].integer()] = {r[1].amount(), r[2].amount()};
    if (settled()) lock();
    else begin();
    followTotals();
    followRates();
    opened_ = contents();
    onClose([this] { if (contents() != opened_ && !confirm("Perderá los items previamente digitados, Continuar?")) throw Cancelled(); });
    lines_->go(RUTD_VRRECIBO);
    onActivate([this] { lines_->setFocus(); });
    onReturn([this] {
        comeBack();
        if (!settled()) dropAnnulled();
    });
}

void Tflegruteros::openLists()
{
    const auto prefixes = [](DataSet &list, int type) {
        list.select("select PREF_PRE, PREF_ACTUAL, PREF_AUTO, SUCU_ID from PREFIJOS where TIDO_COD = :TIPO and PREF_ACTIVO = 'S' order by PREF_PRE")
            .parameters["TIPO"] = type;
        list.filter(fdmter.ofAgency());
    };
    prefixes(CPrefrdc, 61);
    prefixes(CPrefdev, 33);
    CCaja.from(fdmcja.TCaja).filter(fdmter.ofAgency());
    CBodega.from(fdmArt.TBodega);
    CMotivodev.from(fdmfact.TMotivodev);
    CFormapago.from(fdmcja.TFormapago);
    std::vector<DataSet *> lists = resales.lists();
    lists.insert(lists.end(), {&CPrefrdc, &CPrefdev, &CCaja, &CBodega, &CMotivodev, &CFormapago});
    DataSet::refreshAll(lists);
    if (CPrefrdc.isEmpty()) tell("Debe crear antes un prefijo válido para el recibo.");
    if (CPrefdev.isEmpty()) tell("Debe crear antes un prefijo válido para la devolución.");
}

// ---- how it looks

QWidget &Tflegruteros::header()
{
    for (Field *f : {&PREF_PRE, &RUTE_NUMERO, &RUTE_FECHA, &RUTE_VEHICULO, &RUTE_HORA, &RUTE_ZONA}) f->readOnly = true;
    HoraMax.visible = false;
    return Column(Line(Edit(PREF_PRE, "Prefijo:").width(50), Edit(RUTE_NUMERO, "Número:").width(60), Edit(RUTE_FECHA, "Fecha:").width(80),
                      vehicle().width(76), driver().width(112), Edit(RUTE_NOMCOND, " ").width(166), assistant(0).width(112),
                      Edit(NomAux1, " ").width(166), assistant(1).width(112), Edit(NomAux2, " ").width(166)),
        Line(destination().width(150), Lookup(RUTE_PREFDEV, "Prefijo dev.:", CPrefdev, "PREF_PRE", "PREF_PRE").width(76),
            Lookup(RUTE_PREFRDC, "Prefijo recibo:", CPrefrdc, "PREF_PRE", "PREF_PRE").width(84),
            Lookup(RUTE_CAJA, "Caja:", CCaja, "CAJA_ID", "CAJA_NOMBRE").width(170), Lookup(RUTE_BODEGA, "Bodega:", CBodega, "BODE_COD", "BODE_NOM").width(170),
            Edit(RUTE_HORA, "Hora salida:").width(74), Edit(RUTE_HORALEG, "Hora legaliza:").width(80), Edit(HoraMax, "Hora Máx:").width(130), Gap(),
            Check(RUTE_CERRADO, "&Cerrado")));
}

QWidget &Tflegruteros::invoices()
{
    lines_ = &Grid(CRuterodet,
        {{RUTD_PREF, "Pref."}, GridColumn(RUTD_NUMERO, "Factura").count(), {RUTD_NIT, "Cliente"}, GridColumn(RUTD_NOMCLI, "Nombre").letters(24),
            GridColumn(RUTD_CONTACTO, "Contacto").letters(18), {RUTD_VEND, "Vend"}, {RUTD_ZONA, "Zona"}, GridColumn(RUTD_VALOR, "Valor").sum(),
            GridColumn(RUTD_CAJAS, "Cajas").sum(), GridColumn(RUTD_ENTREGADO, "Cred.").check(),
            GridColumn(RUTD_VRDEV, "Vr.Devolución").sum().visited(), GridColumn(RUTD_VRRECIBO, "Vr.Recibido").sum().visited()});
    for (const GridColumn &c : lines_->columns()) c.field->readOnly = c.field != &RUTD_ENTREGADO;
    return lines_->onDoubleClick(RUTD_VRDEV, [this] { openReturns(); }).onDoubleClick(RUTD_VRRECIBO, [this] { openReceipt(); }).file("Rutero");
}

QWidget &Tflegruteros::figures()
{
    for (Field *f : {&RUTE_BASEG, &RUTE_BASEGR, &RUTE_COMIENT, &RUTE_COMIEGR, &RUTE_NOMVEND, &RUTE_NOMENT}) f->readOnly = true;
    const auto sum = [](Field &f, const QString &label) -> FieldWidget & { return Edit(f, label).width(93); };
    const auto rate = [](Field &f, const QString &label) -> FieldWidget & { return Edit(f, label).width(label == "%" ? 44 : 130); };
    const auto name = [](Field &f, const QString &label) -> FieldWidget & { return Edit(f, label).width(250); };
    QWidget &run = Column(
        Line(sum(Venta, "Venta:"), sum(Dev, "Devoluciones:"), rate(DevP, "%"), sum(Cartera, "Cartera:"), sum(Recibido, "Recibido:"),
            sum(RUTE_GASTOS, "Gastos:")),
        Line(sum(Reventa, "Reventa:"), sum(DevGr, "Dev. grupo:"), rate(DevPG, "%"), sum(Neto, "Venta neta:"), sum(Recaudos, "Otros Recaudos:"),
            sum(Recibir, "Neto a recibir:")),
        Line(sum(DevTotal, "Dev.Total:"), name(RUTE_NOMVEND, "Vendedor:"), name(RUTE_NOMENT, "Entregador:")));
    if (!asksRates) return run;
    return Line(run,
        Column(Line(sum(RUTE_BASEG, "Base General:"), rate(RUTE_COMIVND, "Comisión general vnd:"), sum(ComiVenB, " "),
                   rate(RUTE_COMIENT, "Comisión general Ent:"), sum(ComiEntB, " ")),
            Line(sum(RUTE_BASEGR, "Base Grupo:"), rate(RUTE_COMIVGR, "Comisión grupo vnd:"), sum(ComiVenG, " "),
                rate(RUTE_COMIEGR, "Comisión grupo Ent:"), sum(ComiEntG, " ")),
            Line(Gap(), Edit(SumVend, "Comisión total vendedor:").width(160), Edit(SumEntr, "Comisión entregador:").width(160))));
}

// ---- opening it

void Tflegruteros::begin()
{
    CRutero.edit();
    const auto propose = [](Field &f, const Value &v) { if (f.isEmpty() && !v.isEmpty()) f = v; };
    propose(RUTE_HORALEG, QTime::currentTime());
    propose(RUTE_PREFDEV, CPrefdev["PREF_PRE"]);
    propose(RUTE_PREFRDC, CPrefrdc["PREF_PRE"]);
    propose(RUTE_CAJA, CCaja["CAJA_ID"]);
    takeRates();
    if (CBodega.locate(CBodega["BODE_COD"], district_["ZONA_BODEGA"])) propose(RUTE_BODEGA, CBodega["BODE_COD"]);        // it was typed there
    for (Field *f : {&RUTE_BASEG, &RUTE_BASEGR, &RUTE_GASTOS}) propose(*f, 0);
    RUTE_GASTOS.onChange([this] { followTotals(); });
    onChange({&RUTE_COMIVND, &RUTE_COMIENT, &RUTE_COMIVGR, &RUTE_COMIEGR, &RUTE_BASEG, &RUTE_BASEGR}, [this] { followRates(); });
    for (const auto &[all, line] : {std::pair(&RUTE_PREFDEV, &RUTD_PREFDEV), {&RUTE_PREFRDC, &RUTF_PREFRDC}})        // chosen late, it is that of all
        all->onChange([this, all, line] { CRuterodet.changeEach([=] { if (!line->isEmpty()) *line = *all; }); });
    RUTE_BODEGA.onChange([this] {                         // all that came back goes there
        const int here = CRuterodet.current();
        for (int i = 0; i < CRuterodet.loaded(); ++i) {
            CRuterodet.moveTo(i);
            CRuterodev.changeEach([this] { RTDV_BODEGA = RUTE_BODEGA; });
        }
        CRuterodet.moveTo(here);
    });
    CRuterodet.afterPost([this] { changed(); });
    RUTD_DEVID.onChange([this] { takeReturn(); });
}

// Those of the district. Who comes back too late earns a point less.
void Tflegruteros::takeRates()
{
    const int today = QDate::currentDate().dayOfWeek();
    district_ = fdm.Quorvan.row("select Z.*, (select min(ZOLE_HORA) from ZONA_LEGALIZA L where L.ZONA_ID = Z.ZONA_ID and ZOLE_DIA = ?) ZOLE_HORA "
                                "from ZONAS Z where ZONA_ID = ?", {today, RUTE_ZONA});
    for (const auto &[rate, column] : {std::pair(&RUTE_COMIVND, "ZONA_COMV"), {&RUTE_COMIVGR, "ZONA_COMVG"}, {&RUTE_COMIENT, "ZONA_COME"},
             {&RUTE_COMIEGR, "ZONA_COMEG"}})
        *rate = district_[column].amount();
    if (setting("VALIDAR HORA DE LEGALIZACION DE LA ZONA") != "SI") return;
    const int tolerance = fdm.number("FACTURACION", "RUTERO", "MAXIMO NUMERO DE MINUTOS DE ESPERA PARA LEGALIZAR RUTERO SEGUN HORARIO ASIGNADO");
    const Value until = district_["ZOLE_HORA"];
    const QTime settled = RUTE_HORALEG.value().time();
    HoraMax.visible = !until.isNull();
    if (!until.isNull()) HoraMax = until.text() + " Dif:" + QString::number(minutesApart(settled, until.time()));
    if (!until.isNull() && !isLate(settled, until.time(), tolerance)) return;
    tell(until.isNull() ? "No se encontró hora de legalización para este día, se disminuirá la comisión al entregador."
                        : "Se ha excedido el máximo tiempo para legalizar, se disminuirá la comisión al entregador.");
    RUTE_COMIENT = std::max(RUTE_COMIENT - 1, Amount());
}

void Tflegruteros::lock()
{
    for (const FieldWidget *w : findChildren<FieldWidget *>()) w->field.readOnly = true;
    for (GridView *g : findChildren<GridView *>()) for (const GridColumn &c : g->grows(false).columns()) c.field->readOnly = true;
}

QStringList Tflegruteros::contents()
{
    QStringList all;
    const auto add = [&all](const DataSet &d) { for (const Field *f : d.columns()) all << f->value().text(); };
    add(CRutero);
    CRuterodet.eachRow([&] {
        add(CRuterodet);
        for (const DataSet *d : {&CRuterodev, &CRuteroRdc}) d->eachRow([&] { add(*d); });
    });
    for (const DataSet *d : {&resales.CRuteroRfac, &CRuteroOtroRdc}) d->eachRow([&] { add(*d); });
    return all;
}

// ---- totals

DeliveredSale Tflegruteros::sale()
{
    const Invoice &i = invoices_[RUTD_FACTID.integer()];
    return {.value = RUTD_VALOR, .withheld = i.withheld, .owed = Saldo, .returned = RUTD_VRDEV, .credited = RUTD_DEVID.integer() && i.credit <= 0,
        .discount = RUTD_DSCTO, .excess = RUTD_EXEDENTE, .withholdings = RUTD_RTFTE + RUTD_RTIVA + RUTD_RTICA,
        .received = RUTD_VRRECIBO, .goods = {BaseGen, BaseGr}};
}

const QString &Tflegruteros::family(const QString &article)
{
    const auto found = families_.find(article);
    if (found != families_.end()) return found->second;
    return families_[article] = fdm.Quorvan.value("select FAIN_COD from ARTICULO where ARTI_COD = ?", {article}).text();
}

const Row &Tflegruteros::collected(const Value &invoice)
{
    const auto found = collected_.find(invoice.integer());
    if (found != collected_.end()) return found->second;
    return collected_[invoice.integer()] = fdm.Quorvan.row("select NAME, TOTAL, GENERAL_BASE, SPECIAL_BASE from CARRIED_INVOICE(?)", {invoice});
}

Goods Tflegruteros::earned(const QString &article, Amount value, bool all)
{
    const QString &f = family(article);
    if (f == special) return {0, value};
    return {all || f != excluded ? value : Amount(), 0};
}

DeliveryRun Tflegruteros::run()
{
    std::vector<std::function<void()>> questions;         // all of them at once
    const auto about = [&](const Field &article) { questions.push_back([this, code = article.text()] { family(code); }); };
    CRuterodet.eachRow([&] { CRuterodev.eachRow([&] { about(RTDV_ARTIC); }); });
    resales.CRuteroRfac.eachRow([&] { about(resales.RUTF_ARTIC); });
    CRuteroOtroRdc.eachRow([&] { questions.push_back([this, id = RTOR_FACTID.value()] { collected(id); }); });
    const Together ahead(fdm.Quorvan, questions);

    DeliveryRun r{.expenses = RUTE_GASTOS};
    CRuterodet.eachRow([&] {
        r.sales.push_back(sale());
        CRuterodev.eachRow([&] { r.returned += earned(RTDV_ARTIC.text(), RTDV_TOTAL - RTDV_IVAMONTO, true); });
    });
    resales.CRuteroRfac.eachRow([&] {
        const Resales &s = resales;
        r.resold.push_back({s.RUTF_TOTAL, s.RUTF_ABONO, earned(s.RUTF_ARTIC.text(), s.RUTF_TOTAL - s.RUTF_IVAMONTO)});
    });
    CRuteroOtroRdc.eachRow([&] {
        const Row &i = collected(RTOR_FACTID);
        r.collected.push_back({RTOR_MONTO, i["TOTAL"].amount(), {i["GENERAL_BASE"].amount(), i["SPECIAL_BASE"].amount()}});
    });
    return r;
}

void Tflegruteros::changed()
{
    calculated_ = false;
    followTotals();
}

void Tflegruteros::followTotals()
{
    const DeliveryRun r = run();
    const RunTotals t = totals(r);
    for (const auto &[field, amount] : {std::pair(&Venta, t.Venta), {&Reventa, t.Reventa}, {&DevTotal, t.DevTotal}, {&Neto, t.Neto},
             {&Cartera, t.Cartera}, {&Recibido, t.Recibido}, {&Recaudos, t.Recaudos}, {&Recibir, t.Recibir}, {&Dev, r.returned.general}, {&DevGr, r.returned.special},
             {&DevP, percentage(r.returned.general, RUTE_BASEG)}, {&DevPG, percentage(r.returned.special, RUTE_BASEGR)}})
        *field = amount;
}

void Tflegruteros::followRates()
{
    const auto part = [](Field &base, Field &rate) { return Amount(base * rate / 100); };
    ComiVenB = part(RUTE_BASEG, RUTE_COMIVND);
    ComiVenG = part(RUTE_BASEGR, RUTE_COMIVGR);
    ComiEntB = part(RUTE_BASEG, RUTE_COMIENT);
    ComiEntG = part(RUTE_BASEGR, RUTE_COMIEGR);
    SumVend = ComiVenB + ComiVenG;
    SumEntr = ComiEntB + ComiEntG;
}

// Nothing is written before all of it is known.
void Tflegruteros::calculate()
{
    CRuterodet.leave();
    const DeliveryRun r = run();
    const Goods base = commissioned(r);
    const auto less = [&](bool tooMuch, Field &rate, const char *column) {
        if (tooMuch && district_) {                       // without one nobody said how much less
            usual_.try_emplace(&rate, rate.value());
            rate = district_[column].amount();
        } else if (const auto usual = usual_.extract(&rate)) rate = usual.mapped();
    };
    const bool many = returnsTooMuch(r.returned.general, base.general), manySpecial = returnsTooMuch(r.returned.special, base.special);
    CRutero.change([&] {
        RUTE_BASEG = base.general;
        RUTE_BASEGR = base.special;
        less(many, RUTE_COMIVND, "ZONA_COMVR");
        less(many, RUTE_COMIENT, "ZONA_COMER");
        less(manySpecial, RUTE_COMIVGR, "ZONA_COMVRG");
        less(manySpecial, RUTE_COMIEGR, "ZONA_COMERG");
    });
    followTotals();
    calculated_ = true;
}

// ---- storing

void Tflegruteros::save()
{
    if (!settled()) {
        CRuterodet.leave();
        if (dropAnnulled()) return;                       // he has to look at it again
        if (!calculated_) calculate();
        closing_.reset();
        if (RUTE_CERRADO == "S") {
            QStringList returns;
            CRuterodet.eachRow([&] {
                if (RUTD_DEVID.integer() || !CRuterodev.count()) return;
                returns << (RUTD_PREFDEV.isEmpty() ? RUTE_PREFDEV : RUTD_PREFDEV).text();
            });
            closing_.emplace(returns, resales.prefixes());
        }
        if (!store()) return;
    }
    fdmfact.rutero_imprimir = RUTE_ID.text();
    fdmfact.rutero_valorizado = true;
    opened_ = contents();
    exec("Tfimprutero");
    close();
}
