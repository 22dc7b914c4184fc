#include "receipt.h"
#include "amounts.h"
#include "services/dmcja.h"
#include "shell/dm.h"
#include "toolkit/form.h"
#include "toolkit/messages.h"

static QString sales(const char *category, const char *property)
{
    return fdm.configuracion("FACTURACION", category, property);
}

SaleReceipt::SaleReceipt()
    : sameNumber_(sales("FACTURAS", "NUMERO DE RECIBO DE CAJA IGUAL AL DE FACTURA PARA VENTAS DE CONTADO") == "SI"),
      givesBack_(
          fdm.configuracion(
              "CAJA", "RECIBOS", "PERMITIR FORMAS DE PAGO NEGATIVAS PARA REGISTRAR DEVOLUCIONES A CLIENTES") != "NO"),
      voucherForm_(int(fdm.Quorvan.value("select iif(USES_VOUCHERS(), VOUCHER_FORM(), null) from RDB$DATABASE").integer()))
{
    CRecicja.from(fdmcja.TRecicja).cascades().parameters["ID"] = 0;
    CPagoclie.from(fdmcja.TPagoclie).detailOf(CRecicja, {"RECA_ID"});
    CRecipago.from(fdmcja.TRecipago).detailOf(CRecicja, {"RECA_ID"});
    CFormapago.from(fdmcja.TFormapago);
    CPrefreca.select(
        "select PREF_PRE, PREF_ACTUAL, PREF_AUTO, SUCU_ID from PREFIJOS where TIDO_COD = 61 and PREF_ACTIVO = 'S' "
        "and (cast(:SUCU as integer) = 0 or SUCU_ID in (0, :SUCU)) order by PREF_PRE");
    CCaja.select("select C.* from CASH_BOXES(:USUARIO) B join CAJAS C on C.CAJA_ID = B.CAJA_ID order by C.CAJA_ID");
    CCobrador.select(
        "select * from COBRADORES where COBR_ESTADO = 'S' and (cast(:SUCU as integer) = 0 or SUCU_ID in (0, :SUCU)) order by COBR_NOM");
    for (DataSet *list : {&CPrefreca, &CCobrador}) list->parameters["SUCU"] = fdm.sucursal;
    CCaja.parameters["USUARIO"] = fdm.usuario;
    CRecipago.lookup("FORMA", FOPA_ID, CFormapago["FOPA_ID"], CFormapago["FOPA_NOM"]);

    CRecicja.afterInsert([this] { fill(); });
    PREF_PRE.onChange([this] {
        const bool known = CPrefreca.locate(CPrefreca["PREF_PRE"], PREF_PRE);
        RECA_NUMERO = sameNumber_ && !advance() ? Value(document_.number.right(6))
                      : known                   ? CPrefreca["PREF_ACTUAL"].value()
                                                : Value();
    });
    RCDE_COMIP.onChange([this] {
        if (RCDE_COMIP.isEmpty() || RCDE_COMIP == "Q" || fdm.Quorvan.row("select COPU_COD from COMISIONES_PUNTOS where COPU_COD = ?", {RCDE_COMIP})) return;
        tell("El tipo de comisión " + RCDE_COMIP.text() + " no existe.");
        RCDE_COMIP = "Q";
    });
    CRecipago.afterInsert([this] { newPayment(); }).beforePost([this] { storePayment(); });
    for (auto event : {&DataSet::afterPost, &DataSet::afterDelete, &DataSet::afterScroll}) (CRecipago.*event)([this] { addUp(); });
    FOPA_ID.onChange([this] { paymentForm(); });
    RCPA_NUMERO.onChange([this] { paymentNumber(); });
    RCPA_MONTO.onChange([this] {
        if (RCPA_MONTO.amount() >= 0 || givesBack_) return addUp();
        tell("El monto de la forma de pago no puede ser negativo.");
        RCPA_MONTO = 0;
    });
}

void SaleReceipt::restart()
{
    CRecicja.close();
    waits_ = asked_ = typed_ = false;
    lastItem_ = 0;
    change_ = 0;
}

// ---- preparing it

bool SaleReceipt::prepare(const PaidDocument &document)
{
    const PaidDocument before = std::exchange(document_, document);
    if (document.net == 0) {                              // nothing is to be paid
        restart();
        cancelled_ = false;
        return false;
    }
    const bool keeps = waits_ && typed_ && !asked_;       // the payments, as the user left them
    if (keeps) follow(before);
    const bool dialog = asked_ || typed_, whole = keeps && paid() == before.net;
    if (keeps && !dropSpentVouchers() && document.net == before.net) {
        CRecicja.leave();
        return true;
    }
    waits_ = cancelled_ = false;
    change_ = 0;
    if (document.net < 0 && !givesBack_) {
        tell("El monto de la forma de pago no puede ser negativo.");
        cancelled_ = true;
    }
    if (cancelled_ || !possible()) return false;
    if (!CRecicja.isOpen()) {
        CRecicja.open();
        if (CRecicja.loaded()) {                          // that of a save which was interrupted
            fdm.Quorvan.execute("delete from RECIBOS_CAJA where RECA_ID = 0");
            CRecicja.reopen();
        }
    }
    if (CRecicja.loaded() == 0) CRecicja.insert();
    else if (!keeps) follow(before);
    if (!keeps) {
        CRecipago.removeAll();
        lastNumbers_.clear();
    }
    receive(keeps ? paid() : document.net);
    if (!keeps || (whole && paid() < document.net)) {
        CRecipago.append();
        CRecipago.post();
    }
    if (dialog) {
        asked_ = true;                                    // a cancelled dialog comes again with the save
        if (fdm.enabled("CARTERA", "COMISIONES", "UNIFICAR CODIGOS DE VENDEDORES Y COBRADORES"))
            COBR_COD = document.seller;
        open = this;
        const auto form = Form::make("Tfrecicajafac");
        const bool kept = form && form->exec() == Form::Ok;
        open = nullptr;
        if (!kept) {
            cancelled_ = hasInterface();
            CRecicja.close();
            return false;
        }
    }
    CRecicja.leave();
    return waits_ = true;
}

Amount SaleReceipt::crossed()
{
    Amount all;
    for (int row = 0; waits_ && row < CRecipago.loaded(); ++row)
        if (CFormapago.locate(CFormapago["FOPA_ID"], FOPA_ID.at(row)) && CFormapago["FOPA_CARTERA"] == "S") all += RCPA_MONTO.at(row).amount();
    return all;
}

bool SaleReceipt::possible()
{
    openLists();
    if (CPrefreca.isEmpty()) tell("Debe crear antes el prefijo de recibos.");
    return !CPrefreca.isEmpty();
}

void SaleReceipt::openLists()
{
    for (DataSet *list : {&CPrefreca, &CCaja, &CCobrador, &CFormapago}) list->close();
    DataSet::refreshAll({&CPrefreca, &CCaja, &CCobrador, &CFormapago});
    if (advance()) return;                                // the first prefix
    const QString usual = sales("FACTURAS", "PREFIJO DEL RECIBO PARA VENTAS DE CONTADO");
    CPrefreca.locate(CPrefreca["PREF_PRE"], usual.isEmpty() ? document_.prefix : usual);
    CPrefreca.locate(CPrefreca["PREF_PRE"], document_.receiptPrefix);
}

void SaleReceipt::fill()
{
    RECA_ID = 0;
    CRecicja["TIDO_COD"] = 61;
    RECA_FECHA = document_.date;
    RECA_CONC = about();
    CRecicja["TERC_NIT"] = document_.nit;
    CRecicja["RECA_NOMTERC"] = document_.name;
    CRecicja["RECA_ANULADO"] = CRecicja["RECA_TRANSMIT"] = "N";
    CRecicja["RECA_USUARIO"] = fdm.usuario;
    cashBox();
    PREF_PRE = CPrefreca["PREF_PRE"];
    CCobrador.locate(CCobrador["COBR_COD"], document_.seller);             // who sells may also collect
    COBR_COD = CCobrador["COBR_COD"];

    CPagoclie.append();
    const std::pair<const char *, Value> applied[] = {{"RCDE_ITEM", 1}, {"RCDE_TIPODOC", document_.type},
        {"RCDE_PREFIJO", document_.prefix}, {"RCDE_NUMERO", document_.number}, {"RCDE_SUCURSAL", document_.branch},
        {"RCDE_COBR", document_.collector}, {"RCDE_DTOF", 0}, {"RCDE_DIFCAMBIO", 0}, {"RCDE_ANULADO", "N"},
        {"RCDE_TRANSMIT", "N"}, {"RCDE_COMIP", "Q"}};
    for (auto &[name, value] : applied) CPagoclie[name] = value;
    CPagoclie.post();
}

QString SaleReceipt::about() const
{
    return advance() ? "Anticipo Pedido " + document_.order : "Ab. Factura " + document_.prefix + document_.number;
}

// What the user chose in the dialog stays, unless the document has changed just there.
void SaleReceipt::follow(const PaidDocument &before)
{
    const PaidDocument &now = document_;
    RECA_CONC = about();
    CRecicja["TERC_NIT"] = now.nit;
    CRecicja["RECA_NOMTERC"] = now.name;
    for (auto &[name, value] :
        {std::pair{"RCDE_PREFIJO", now.prefix}, {"RCDE_NUMERO", now.number}, {"RCDE_SUCURSAL", now.branch}})
        CPagoclie[name] = value;
    CPagoclie["RCDE_COBR"] = now.collector;
    if (now.date != before.date) RECA_FECHA = now.date;
    CRecipago.changeEach([&, first = true]() mutable {
        if (RCPA_FECHA.date() == before.date) RCPA_FECHA = now.date;
        if (std::exchange(first, false) && RCPA_IVAMONTO.amount() == before.vat) RCPA_IVAMONTO = now.vat;       // all of it stands there
    });
    if (now.pointOfSale != before.pointOfSale) cashBox();
    if (now.prefix != before.prefix || now.receiptPrefix != before.receiptPrefix) {
        openLists();
        PREF_PRE.renew(CPrefreca["PREF_PRE"]);            // its number may be the document's
    }
    if (now.seller != before.seller && CCobrador.locate(CCobrador["COBR_COD"], now.seller)) COBR_COD = now.seller;
}

void SaleReceipt::cashBox()
{
    const Value box = fdm.Quorvan.value("select USUAL_BOX(?, ?) from RDB$DATABASE", {fdm.usuario, document_.pointOfSale});
    if (!CCaja.isEmpty()) CAJA_ID = box;
}

// Who pays a part of an order in advance withholds as much of it.
void SaleReceipt::receive(Amount money)
{
    const auto held = [&](Amount all) { return advance() && document_.net != 0 ? PROPORTION(all, money, document_.net, -2) : all; };
    RECA_RTFTEMONTO = CPagoclie["RCDE_RTFTE"] = held(document_.rtfte);
    RECA_RTIVAMONTO = CPagoclie["RCDE_RTIVA"] = held(document_.rtiva);
    RECA_RTICAMONTO = CPagoclie["RCDE_RTICA"] = held(document_.rtica);
    RECA_RTCREEM = CPagoclie["RCDE_RCREE"] = held(document_.rtcree);
    RECA_MONTO = RCDE_ABONO = money;
}

// What will be stored, also while a payment is being typed.
void SaleReceipt::addUp()
{
    Amount all;
    for (int i = 0; i < CRecipago.loaded(); ++i)
        if (i != CRecipago.current() || !onlyProposed()) all += RCPA_MONTO.at(i).amount();
    if (all != RECA_MONTO.amount()) receive(all);
}

// The line that follows a typed one proposes what is left; only a cash sale takes it from whoever didn't touch it.
bool SaleReceipt::onlyProposed() const
{
    return CRecipago.isBlank() && CRecipago.count() > 0 && !document_.cash && !document_.anybody;
}

// ---- payments

void SaleReceipt::newPayment()
{
    const bool first = CRecipago.isEmpty();
    RCPA_ITEM = ++lastItem_;
    FOPA_ID = 1;
    RCPA_FECHA = document_.date;
    const Amount open = document_.net - paid();
    RCPA_MONTO = givesBack_ ? open : std::max(open, Amount());
    if (first) RCPA_IVAMONTO = document_.vat;
    CRecipago["RCPA_ANULADO"] = CRecipago["RCPA_TRANSMIT"] = "N";
}

// Where payments other than cash are only counted, each gets the next number.
void SaleReceipt::paymentForm()
{
    RCPA_BANCO.clear();
    RCPA_CUENTA.clear();
    RCPA_NUMERO.clear();
    if (FOPA_ID.integer() <= 1 ||
        !fdm.enabled("CAJA", "RECIBOS", "USAR NUMERACION CONSECUTIVA PARA LAS FORMAS DE PAGO"))
        return;
    CCaja.locate(CCaja["CAJA_ID"], CAJA_ID);
    RCPA_BANCO = CCaja["CAJA_FPBCO"];
    RCPA_CUENTA = "9999";
    const auto [last, first] = lastNumbers_.try_emplace(FOPA_ID.integer());
    if (first)
        last->second =
            fdm.Quorvan
                .value(
                    "select max(RCPA_NUMERO) from RECIBOS_CAJA_PAGO where RCPA_BANCO = ? and RCPA_CUENTA = '9999' and FOPA_ID = ?",
                    {RCPA_BANCO, FOPA_ID})
                .integer();
    RCPA_NUMERO = fdm.complete_numero(QString::number(++last->second));
}

void SaleReceipt::paymentNumber()
{
    if (FOPA_ID.integer() <= 1 || RCPA_BANCO.isEmpty() || RCPA_CUENTA.isEmpty() || RCPA_NUMERO.isEmpty()) return;
    if (isVoucher(FOPA_ID)) return;
    if (fdmcja.monto_doc_en_caja(int(CAJA_ID.integer()), int(FOPA_ID.integer()), RCPA_BANCO.text(), RCPA_CUENTA.text(),
            RCPA_NUMERO.text()) == 0)
        return;
    tell("El documento de pago ya esta en caja.");
    RCPA_BANCO.clear();
    RCPA_CUENTA.clear();
    RCPA_NUMERO.clear();
}

void SaleReceipt::storePayment()
{
    if (RCPA_MONTO.amount() == 0) return CRecipago.cancel();
    if (!isVoucher(FOPA_ID) || payWithVoucher()) return;
    tell("No se encontró un bono disponible por valor de " + RCPA_MONTO.shown());
    RCPA_MONTO = 0;
    throw Cancelled();                                    // the line waits for another amount
}

// A voucher pays once: one that stands on another line is taken. The one that the line names comes first.
bool SaleReceipt::payWithVoucher()
{
    const auto name = [](const Value &account, const Value &number) { return account.text() + '/' + number.text(); };
    QStringList taken;
    const int here = CRecipago.current();
    for (int i = 0; i < CRecipago.loaded(); ++i)
        if (i != here && isVoucher(FOPA_ID.at(i))) taken << name(RCPA_CUENTA.at(i), RCPA_NUMERO.at(i));
    Row found;
    for (const Row &r : fdm.Quorvan.select(
             "select NUMERO, ITEM, FECHA from BONOS_DISPONIBLES(?) where MONTO = ?", {RECA_FECHA, RCPA_MONTO})) {
        const bool named = name(r[0], r[1]) == name(RCPA_CUENTA, RCPA_NUMERO);
        if ((!found || named) && !taken.contains(name(r[0], r[1]))) found = r;
    }
    if (!found) return false;
    RCPA_BANCO = "0";
    RCPA_CUENTA = found[0];
    RCPA_NUMERO = found[1];
    RCPA_FECHA = found[2];
    return true;
}

bool SaleReceipt::isVoucher(const Value &form) const { return usesVouchers() && form.integer() == voucherForm_; }

// Another till may have taken them since; true: some are gone, as the user was told.
bool SaleReceipt::dropSpentVouchers()
{
    bool some = false;
    for (int row = CRecipago.loaded(); row-- > 0;) {
        if (!isVoucher(FOPA_ID.at(row)) || fdm.Quorvan.row("select * from BONOS_DISPONIBLES(?) where NUMERO = ? and ITEM = ? and MONTO = ?",
                                   {RECA_FECHA, RCPA_CUENTA.at(row), RCPA_NUMERO.at(row), RCPA_MONTO.at(row)}))
            continue;
        tell("No se encontró un bono disponible por valor de " + RCPA_MONTO.shown(RCPA_MONTO.at(row)));
        CRecipago.moveTo(row);
        CRecipago.remove();
        some = true;
    }
    return some;
}

void SaleReceipt::claimVouchers()
{
    for (int row = 0; row < CRecipago.loaded(); ++row) {
        if (!isVoucher(FOPA_ID.at(row)) || !fdm.Quorvan.execute("select BOPA_ID from BONOS_PAGO where BOPA_ID = (select first 1 BOPA_ID from VOUCHERS "
                                            "where NUMERO = ? and ITEM = ?) and coalesce(BOPA_IDRDC, 0) = 0 with lock",
                                    {RCPA_CUENTA.at(row), RCPA_NUMERO.at(row)}).empty())
            continue;
        // Told once the save is undone, for all who sell with its prefix wait. With the next one the dialog comes back.
        QTimer::singleShot(0, qApp, [worth = RCPA_MONTO.shown(RCPA_MONTO.at(row))] { tell("No se encontró un bono disponible por valor de " + worth); });
        throw Cancelled();
    }
}

void SaleReceipt::addVoucher(const QString &form, const QString &bank, const QString &account, const QString &number)
{
    if (CRecipago.editing() && FOPA_ID.integer() == 1) CRecipago.post();
    if (!CRecipago.editing()) CRecipago.append();
    FOPA_ID = form;
    RCPA_BANCO = bank;
    RCPA_CUENTA = account;
    RCPA_NUMERO = number;
    const Value worth = fdm.Quorvan.value(
        "select MONTO from BONOS_DISPONIBLES(?) where NUMERO = ? and ITEM = ?", {RECA_FECHA, account, number});
    RCPA_MONTO = worth.isNull()
                     ? Value(Amount::parse(sales("ARTICULOS", "VALOR PREDETERMINADO DEL BONO DE PAGO FACTURADO")))
                     : worth;
    CRecipago.post();
    giveBack();                                           // cash pays what the voucher leaves
}

// Nothing beyond what is owed stays in the receipt, as far as there is cash to give back. Answers how much that was.
Amount SaleReceipt::giveBack()
{
    Amount all;
    for (int row = CRecipago.loaded(); row-- > 0 && paid() > document_.net;) {
        CRecipago.moveTo(row);
        if (FOPA_ID.integer() != 1 || RCPA_MONTO.amount() <= 0) continue;
        const Amount back = std::min(paid() - document_.net, RCPA_MONTO.amount());
        all += back;
        if (back == RCPA_MONTO.amount()) { CRecipago.remove(); continue; }
        CRecipago.edit();
        RCPA_MONTO = RCPA_MONTO - back;
        CRecipago.post();
    }
    return all;
}

// ---- when the dialog is to be confirmed

bool SaleReceipt::hasInterface()
{
    return fdm.Quorvan.value("select min(INCJ_ID) from INTERFAZ_CAJA where TIDO_COD = 61 and PREF_PRE = ?", {PREF_PRE}).integer() != 0;
}

QDate SaleReceipt::openDay(QDate date, const Value &pointOfSale)
{
    const QDate closed = fdm.Quorvan.value("select PTVT_FECCIE from PUNTO_VENTA where PTVT_ID = ?", {pointOfSale}).date();
    if (const QDate today = QDate::currentDate(); date < today && date <= closed) {
        tell("El punto de venta " + pointOfSale.text() + " esta cerrado a la fecha " + Value(closed).text());
        date = today;
    }
    return fdm.valide_fecha(date);
}

bool SaleReceipt::dated()
{
    const QDate typed = RECA_FECHA.date(), sold = document_.sold.isValid() ? document_.sold : document_.date;
    const char *const wrong = !typed.isValid() ? "Debe indicar la fecha del recibo."
                              : typed < sold   ? "La fecha del abono es anterior al documento."
                                               : nullptr;
    if (wrong) tell(wrong);
    const QDate allowed = wrong ? document_.date : openDay(typed, document_.pointOfSale);
    if (allowed != typed) RECA_FECHA = allowed;           // he looks at it, and goes on
    return allowed == typed;
}

bool SaleReceipt::complete()
{
    if (!dated()) return false;
    if (onlyProposed()) CRecipago.cancel();
    if (CRecipago.editing()) CRecipago.post();
    const auto refuse = [](const char *why) { tell(why); return false; };
    if (CAJA_ID.integer() == 0) return refuse("Debe indicar la caja para el recibo.");
    if (!hasInterface())
        return refuse("No se ha definido interfaz para el recibo. No se puede grabar el recibo.");
    if (CRecipago.isEmpty()) return refuse("Debe indicar la forma de pago del recibo.");
    asked_ = false;
    const bool cashSale = document_.cash || document_.anybody;
    if (!cashSale && paid() != RECA_MONTO.amount())
        return refuse("La suma de las formas de pago debe ser igual al monto recibido.");
    Amount cash;                                          // at the sale, where the change is shown, it may be too much
    if (!accept)
        CRecipago.eachRow([&] { if (FOPA_ID.integer() == 1) cash += std::max(RCPA_MONTO.amount(), Amount()); });
    if (paid() - cash > document_.net)
        return refuse(cashSale ? "La suma de las formas de pago debe ser igual al monto total de la factura de contado."
                               : "La suma de las formas de pago debe ser igual al monto recibido.");
    change_ = giveBack();
    RECA_MONTO = RCDE_ABONO = paid();                     // whatever was typed there
    return typed_ = true;
}

// ---- storing it

void SaleReceipt::takeKey() { RECA_ID = fdmcja.Sidrecicaja(); }

int SaleReceipt::store(int document, const QString &number, const QString &order)
{
    if (advance()) RECA_NUMERO = freeNumber(order.right(6));
    else if (sameNumber_) RECA_NUMERO = number.right(6);
    RECA_CONC = advance() ? "Anticipo pedido " + order : "Ab. factura " + document_.prefix + number;
    if (RECA_ID.integer() == 0) takeKey();
    RCDE_IDDOC = document;
    RCDE_NUMERO = number;
    if (advance()) CPagoclie["RCDE_COBR"] = COBR_COD;
    CRecicja.applyUpdates();
    return int(RECA_ID.integer());
}

std::vector<std::function<void()>> SaleReceipt::posting(const int &receipt)
{
    const auto voucher = [this, &receipt] {
        if (receipt) fdmcja.contabilizar_recibo(receipt, PREF_PRE.text(), RECA_FECHA.date());
    };
    const auto deposits = [&receipt] { if (receipt) fdmcja.contabilizar_consignaciones(receipt); };
    const auto ahead = std::make_shared<std::optional<Together>>();
    return {[=] {
        ahead->emplace(fdm.Quorvan, std::vector<std::function<void()>>{voucher, deposits});
        voucher();
    }, deposits};
}

// Or the next one that no receipt has, also where people number by hand.
QString SaleReceipt::freeNumber(const QString &wanted) const
{
    return fdm.Quorvan.execute("select FREE_RECEIPT(?, ?) from RDB$DATABASE", {PREF_PRE, wanted}).at(0)[0].text();
}
