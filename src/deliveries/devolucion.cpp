#include "devolucion.h"
#include "services/dmcja.h"
#include "services/dmfact.h"
#include "services/dmter.h"
#include "shell/dm.h"
#include "shell/handoff.h"
#include "toolkit/fields.h"
#include <QScopedValueRollback>
#include <QTimer>

FORM(Tfdevolucion)

Tfdevolucion::Tfdevolucion()
    : SalesEditor(Devolucion,
          {.title = "Devolución en venta", .caption = "DV ", .here = "la devolución", .option = 40,
              .header = fdmfact.TDevolucion, .lines = fdmfact.TDevdetalle, .newKey = fdmfact.SCambieiddev,
              .search = {"Buscar devoluciones", "Tfbuscdevolucionv"}, .consult = "Tfconsdevolucion",
              .print = "Tfimprdevolucion", .wanted = fdmfact.devolucion_consultar,
              .printed = fdmfact.devolucion_imprimir, .file = "devolucion", .posted = true}),
      required(setting("PERMITIR DEVOLVER ITEMS NO FACTURADOS") == "NO"),
      sellerOfSale(setting("TRAER VENDEDOR DE LA FACTURA EN LUGAR DEL VENDEDOR ASIGNADO AL CLIENTE") == "SI"),
      reasons(setting("MOTIVO DE DEVOLUCION POR ITEM OBLIGATORIO") == "SI"),
      applies(setting("PERMITIR APLICAR DIRECTAMENTE LA DEVOLUCION A LA FACTURA DE VENTA")),
      gives(setting("SUGERIR HACER BONO DE PAGO PARA DEVOLUCIONES CANCELADAS"))
{
    const QString invoice = std::exchange(fdmfact.factura_consultar, {});
    CMotivodev.from(fdmfact.TMotivodev).open();
    CDetalle.lookup("Motivo", DVDE_MOTIVO, CMotivodev["MODV_ID"], CMotivodev["MODV_NOM"]);
    CDetalle.beforePost([this] { checkLine(); }).afterPost([this] { spread(); }).afterScroll([this] {
        LOTE_VENCE.readOnly = sold() && !LOTE.isEmpty();
    });
    DEVT_FACTURA.searches([this](const QString &) { return pickOrigin(Factura); });
    DEVT_REMISION.searches([this](const QString &) { return pickOrigin(Remision); });
    DEVT_FACTURA.onChange([this] { typed(Factura); });
    DEVT_REMISION.onChange([this] { typed(Remision); });
    DEVT_MOTIVO.onChange([this] { reasonChosen(); });
    LOTE.onChange([this] { lotChanged(); });
    onChange({&DEVT_EGRESO, &DEVT_BONOPAGO}, [this] { followMoney(); });
    DEVT_REMISION.visible = setting("HACER DEVOLUCIONES SOBRE REMISIONES") == "SI";
    ABONOS.readOnly = true;

    if (!document.stored) onKey("F11", [this] { figures.showProfit(); });

    // What may come back without an invoice is typed at once.
    const auto free = [this] { return !required; };
    arrange({.document = {&Check(DEVT_APLICA, "Aplicar inmediatamente"), &Check(DEVT_EGRESO, "Hacer egreso"),
                 &Check(DEVT_BONOPAGO, "Expedir bono pago")},
        .buyer = {&Edit(DEVT_FACTURA, "Factura:").width(128).opens("Facturas del cliente").passed(free),
            &Edit(DEVT_REMISION, "Remisión:").width(108).opens("Remisiones del cliente").passed(free),
            &Lookup(DEVT_MOTIVO, "Motivo:", CMotivodev, "MODV_ID", "MODV_NOM")
                 .width(170)
                 .opens("Motivos de devolución", "Tfmotivosdev")
                 .passed([this] { return !required && !reasons; })},
        .columns = {{"CODBAR"}, {"BODE_COD"}, {"CANT"}, {"UNIDAD"}, {"FACTOR"}, {"LOTE"}, {"PRUNIT"}, {"DTOPORC"},
            {"PrNeto", "Pr.Neto"}, {"DTO1"}, {"DTO2"}, {"DTO3"}, {"IVAMONTO"}, {"CONSUMO"}, {"TOTAL"}, {"Motivo"}},
        .buttons = {&Edit(ABONOS, "Abonos:").width(200)}});
    start();
    forInvoice_ = !invoice.isEmpty();
    if (forInvoice_) DEVT_FACTURA = fdm.num_documento(Factura, invoice);
}

// ---- header

void Tfdevolucion::takeAnswers()
{
    const bool asks = !std::exchange(asked_, true) &&
                      setting("PREGUNTAR CLAVE DE USUARIO AL ENTRAR A REGISTRAR DEVOLUCIONES") == "SI";
    if (asks && exec("Tfclave") != Ok) return leaveNow();
    CMotivodev.refresh();
    SalesEditor::takeAnswers();
}

void Tfdevolucion::begun()
{
    customer_.clear();
    forgetOrigin();
    DEVT_APLICA = applies == "NUNCA" ? "N" : "S";
    DEVT_APLICA.enabled = applies == "PREGUNTAR";
    DEVT_EGRESO = "N";
    DEVT_BONOPAGO = gives == "SIEMPRE" ? "S" : "N";
}

// The goods come back as they were charged, whatever the return's prefix says.
void Tfdevolucion::prefixTaken()
{
    if (hasOrigin())
        IVAINC = fdm.Quorvan.value("select IVAINC from SALES_DOCUMENTS where TIDO_COD = ? and ID = ?",
            {int(DEVT_FACTID.integer() ? Factura : Remision), DEVT_FACTID.integer() ? DEVT_FACTID : DEVT_REMID});
}

void Tfdevolucion::pointOfSaleTaken()
{
    for (Field *f : {&PRUNIT, &DTOPORC, &line("DTO1"), &line("DTO2"), &line("DTO3")}) f->readOnly = required;
}

// The lines belong to the customer who got the goods.
bool Tfdevolucion::changesTo(const QString &nit)
{
    if (nit == customer_) return true;
    if (hasLines() && !confirm("Perderá los items previamente digitados, Continuar?")) {
        TERC_NIT.put(customer_);
        return false;
    }
    deleteLines();
    forgetOrigin();
    customer_ = nit;
    return true;
}

// Who is typed again is still the one who got the goods, on the terms of that document.
void Tfdevolucion::customerTaken()
{
    const SalesDocument type = DEVT_FACTID.integer() ? Factura : Remision;
    if (hasOrigin()) copyHeader(type, findDocument(type, origin_));
}

void Tfdevolucion::followLines()
{
    SalesEditor::followLines();
    TERC_NIT.readOnly = false;
    if (hasOrigin()) MONEDA.enabled = TRM.enabled = false;        // those of its document
}

std::vector<std::pair<Field *, const char *>> Tfdevolucion::needed()
{
    auto all = SalesEditor::needed();
    if (required && DEVT_REMID.integer() == 0)
        all.emplace_back(&DEVT_FACTURA, "Debe indicar el número completo de la factura/remisión de venta.");
    return all;
}

// Typed after the invoice, it is also why those lines come back that have no reason of their own.
void Tfdevolucion::reasonChosen()
{
    CDetalle.changeEach([this] { if (DVDE_MOTIVO.isNull()) DVDE_MOTIVO = DEVT_MOTIVO; });
}

void Tfdevolucion::followMoney()
{
    DEVT_BONOPAGO.enabled = gives == "PREGUNTAR" && !(DEVT_EGRESO == "S");
    DEVT_EGRESO.enabled = !(DEVT_BONOPAGO == "S");
}

// ---- the document whose goods come back

static QString nameOf(SalesDocument type) { return type == Factura ? "factura" : "remisión"; }

// Lines may stay; what the invoice charged besides them goes with it.
void Tfdevolucion::forgetOrigin()
{
    const bool charged = DEVT_FACTID.integer() != 0;
    DEVT_FACTID = DEVT_REMID = 0;
    for (Field *f : {&DEVT_FACTURA, &DEVT_REMISION, &ABONOS}) f->put({});
    ABONOS.visible = DEVT_EGRESO.visible = false;
    DEVT_EGRESO = "N";
    CDetalle.changeEach([this] { comesFrom(nullptr); });
    goods_ = {};
    besides_.clear();
    keepsSeller_ = false;
    foot.givesBack(0);
    followLines();
    if (!charged) return;
    for (const char *besides : {"ADICIONAL", "EXTRA", "DTOPOR"}) header(besides) = 0;
    DEVT_NEGOCIO.clear();
}

void Tfdevolucion::typed(SalesDocument type)
{
    const QString number = (type == Factura ? DEVT_FACTURA : DEVT_REMISION).text();
    const bool theirs = (type == Factura ? DEVT_FACTID : DEVT_REMID).integer() != 0;
    if (theirs ? number == origin_ : number.isEmpty()) return;
    if (!number.isEmpty() && take(type, number)) return;
    forgetOrigin();
    if (!number.isEmpty() && required) tell("Debe indicar el número completo de la " + nameOf(type) + " de venta.");
    calcule_totales();
}

Value Tfdevolucion::pickOrigin(SalesDocument type)
{
    return pickDocument(*this, type) == Cancel ? std::exchange(handoff.documentos_elegidos, {}) : QString();
}

bool Tfdevolucion::take(SalesDocument type, const QString &typed)
{
    const DocumentRules &t = rulesOf(type);
    Row document = findDocument(type, typed);
    if (document && document[t.header + QByteArray("ANULADO")].text() != "N") document = {};
    if (document && TERC_NIT.isEmpty()) TERC_NIT = document["TERC_NIT"];
    const QString why = document ? refusal(type, document)
                                 : "No se encontró la " + nameOf(type) + " " + typed +
                                       (type == Remision ? " o ya fue facturada." : "");
    if (!why.isEmpty()) { tell(why); return false; }

    CDetalle.leave();
    std::vector<Typed> kept;
    CDetalle.eachRow([&] { if (!ARTI_COD.text().startsWith(".t")) kept.push_back(typedLine()); });
    forgetOrigin();
    (type == Factura ? DEVT_FACTURA : DEVT_REMISION).put(origin_ = document["DOCUMENTO"].text());
    (type == Factura ? DEVT_FACTID : DEVT_REMID) = document[t.header + QByteArray("ID")];
    const QString name = nameOf(type);
    if (!CDetalle.isEmpty() && confirm("Desea reemplazar los items actuales por los items de la " + name + "?")) {
        deleteLines();
        kept.clear();
    }
    copyHeader(type, document);
    readOrigin();
    keepLines(std::move(kept));
    if (type == Factura) showPayments();
    if (confirm("Desea traer todos los items de la " + name + "?")) bring();
    calcule_totales();
    lineas->setFocus();
    return true;
}

void Tfdevolucion::readOrigin()
{
    const bool charged = DEVT_FACTID.integer() != 0;
    const SoldGoods before = std::exchange(goods_, {});   // to which our lines belong
    goods_.read(charged ? Factura : Remision, (charged ? DEVT_FACTID : DEVT_REMID).integer(), [this](Amount a) { return inCurrency(a); });
    CDetalle.changeEach([&] { if (!VENDIDO.isNull()) comesFrom(goods_.same(before.lines[size_t(VENDIDO.integer())])); });
    foot.givesBack(int(DEVT_FACTID.integer()));
    followLines();
}

QString Tfdevolucion::refusal(SalesDocument type, const Row &document) const
{
    const QString name = "La " + nameOf(type);
    if (document["TERC_NIT"].text() != TERC_NIT.text()) return name + " no corresponde al cliente indicado.";
    if (type == Remision &&
        fdm.Quorvan.value("select iif(IS_INVOICED(?), 'S', 'N') from RDB$DATABASE", {document["REVT_ID"]}).text() == "S")
        return name + " ya fue facturada.";
    const Value ours = fdm.Quorvan.value("select iif(IS_FOR_AGENCY(?, ?, ?, ?), 'S', 'N') from RDB$DATABASE",
        {fdm.sucursal, int(type), document["PREF_PRE"], document["PTVT_ID"]});
    return ours == "S" ? QString() : name + " corresponde a otra agencia.";
}

// Of the additional and extra value, what other returns have left.
void Tfdevolucion::readBesides()
{
    const Row r = fdm.Quorvan.row(
        "select FACT_ADICIONAL, FACT_EXTRA, L.ADICIONAL, L.EXTRA from FACTURAS join LEFT_OF_SALE(FACT_ID, 0) L on true where FACT_ID = ?", {DEVT_FACTID});
    const auto left = [&](int column) {
        const Amount all = r[column].amount();
        return inCurrency(std::clamp(r[column + 2].amount(), std::min(all, Amount()), std::max(all, Amount())));
    };
    besides_ = {{"ADICIONAL", left(0)}, {"EXTRA", left(1)}};
}

void Tfdevolucion::copyHeader(SalesDocument type, const Row &document)
{
    const char *own = rulesOf(type).header;
    const auto theirs = [&](const QString &name) {
        for (const QString &column : {own + name, name})
            if (const auto i = document.names->indexOf(column); i >= 0) return document[int(i)];
        return Value();
    };
    takePointOfSale(theirs("PTVT_ID"));
    SUCURSAL = theirs("SUCURSAL");
    NOMTERC = theirs(type == Factura ? "NOMCLIENTE" : "NOMTERC");
    const bool sells = CVendedor.locate(CVendedor["VEND_COD"], theirs("VEND_COD"));            // still
    if (sells && (sellerOfSale || VEND_COD.isEmpty())) VEND_COD = theirs("VEND_COD");
    keepsSeller_ = sells && sellerOfSale;
    lockSeller();
    MONEDA = theirs("MONEDA");
    TRM = theirs("TRM").amount() == 0 ? Value(1) : theirs("TRM");
    IVAINC = theirs("IVAINC");
    if (type != Factura) return;
    readBesides();
    chargedBack_ = true;
    for (const auto &[name, amount] : besides_) header(name) = amount;
    for (const char *percentage : {"DTOPOR", "RTFTEPOR", "RTIVAPOR", "RTICAPOR", "RTCREE"})
        header(percentage) = theirs(percentage);
    QScopedValueRollback copying(taking, true);
    DEVT_NEGOCIO = theirs("NEGOCIO");
}

void Tfdevolucion::showPayments()
{
    QStringList payments;
    for (const Row &r : fdm.Quorvan.select("select TIPODOC, PREFIJO || NUMERO from ABONOS_DOCUMENTO_CARTERA(31, ?)", {DEVT_FACTID}))
        payments << r[0].text().trimmed() + " " + r[1].text();
    ABONOS = payments.join(", ").left(255);
    ABONOS.visible = !payments.isEmpty();
    DEVT_EGRESO.visible =
        fdm.Quorvan.value("select AUTO_CONTADO from SALE_AUTHORISATIONS where FACT_ID = ?", {DEVT_FACTID}).text() == "S";
    if (!DEVT_EGRESO.visible ||
        setting("SUGERIR HACER EGRESO AUTOMATICO PARA DEVOLUCION SOBRE VENTAS CANCELADAS") != "SI")
        return;
    DEVT_BONOPAGO = "N";
    DEVT_EGRESO = "S";
}

// Lines that stay are its goods now, at what they cost there; where nothing else may come back, the others go.
void Tfdevolucion::keepLines(std::vector<Typed> kept)
{
    if (!required) std::erase_if(kept, [this](const Typed &t) { return goods_.of(t.article).empty(); });
    if (kept.empty()) return;
    QScopedValueRollback all(taking, true);
    for (const Typed &t : kept) if (CDetalle.locate(ARTI_COD, t.article)) CDetalle.remove();
    QStringList tooMuch;
    for (const Typed &t : kept) if (giveBack(t) > Amount("0.001")) tooMuch << t.article;
    tooMuch.removeDuplicates();
    if (!tooMuch.isEmpty()) tell(more() + ": " + tooMuch.join(", "));
}

void Tfdevolucion::bring()
{
    std::vector<std::function<void()>> articles;
    for (const SoldLine &l : goods_.lines) articles.push_back([&] { article(l.was.ARTI_COD); });
    const Together ahead(fdm.Quorvan, articles);
    QScopedValueRollback all(taking, true);
    for (const SoldLine &l : goods_.lines) {
        const Amount rest = l.isPart() || l.waits ? Amount() : left(l, AllLines);           // some may have stayed
        if (rest <= 0) continue;
        CDetalle.append();
        fill(l, rest);
        if (!can([this] { CDetalle.post(); })) return;
    }
    if (CDetalle.isEmpty() && std::ranges::any_of(goods_.lines, &SoldLine::waits))
        tell("Haga primero la remisión de lo que falta por entregar de la factura.");
    CDetalle.first();
}

// ---- lines

const SoldLine *Tfdevolucion::soldAt(const Value &place) const
{
    return place.isNull() || goods_.lines.empty() ? nullptr : &goods_.lines[size_t(place.integer())];
}

const SoldLine *Tfdevolucion::sold() const
{
    const QString kit = REFERENCIA.text();
    if (!isOfKit(kit)) return soldAt(VENDIDO);
    for (int i = 0; i < CDetalle.loaded(); ++i)
        if (referenceTo(ITEM.at(i).integer()) == kit)
            if (const SoldLine *whole = soldAt(VENDIDO.at(i))) return goods_.part(whole->item, ARTI_COD.text());
    return nullptr;
}

bool Tfdevolucion::bringsRest()
{
    bool asSold = true;
    return bringsAll(asSold) && asSold;
}

bool Tfdevolucion::bringsAll(bool &asSold)
{
    std::map<qint64, Amount> left;
    for (const SoldLine &l : goods_.lines) if (!l.isPart()) left[l.item] += l.left;
    SalesLine back;
    CDetalle.eachRow([&] {
        linea.read(back);
        const SoldLine *of = sold();
        if (of && of->isPart()) return;
        asSold = asSold && of && of->isCharged(back);     // else it is other goods, or another price
        if (of) left[of->item] -= back.CANT * back.FACTOR;
    });
    return std::ranges::all_of(left, [](const auto &l) { return l.second <= Amount("0.001"); });
}

// What was charged besides the goods comes back with the last of them, as from a truck, unless somebody types otherwise.
void Tfdevolucion::followGoods()
{
    bool asSold = true;
    if (besides_.empty() || CDetalle.isEmpty() || bringsAll(asSold) == chargedBack_) return;
    chargedBack_ = !chargedBack_;
    for (const auto &[name, amount] : besides_)
        if (Field &f = header(name); f.amount() == (chargedBack_ ? Amount() : amount)) f.put(chargedBack_ ? amount : Amount());
}

bool Tfdevolucion::charged(SalesLine &line) const
{
    const SoldLine *of = sold();
    return of && of->charge(line);
}

bool Tfdevolucion::offersArticles()
{
    if (!required) return false;
    if (goods_.lines.empty()) tell("Debe indicar el número completo de la factura de venta.");
    else {
        handoff.tipo_documento = QString::number(DEVT_FACTID.integer() ? Factura : Remision);
        handoff.id_documento = (DEVT_FACTID.integer() ? DEVT_FACTID : DEVT_REMID).text();
        QTimer::singleShot(0, [] { Form::open("Tfartifact"); });
    }
    return true;
}

Amount Tfdevolucion::left(const SoldLine &sold, Lines ours) const
{
    const int typed = ours == OtherLines ? CDetalle.current() : -1;
    Amount left = sold.left;
    for (int i = 0; i < CDetalle.loaded(); ++i)
        if (i != typed && soldAt(VENDIDO.at(i)) == &sold) left -= CANT.at(i).amount() * FACTOR.at(i).amount();
    return std::max(left, Amount());
}

// The line of the document of which most is left; among those that were sold by this very code, where there are any. What the customer
// has got comes before what he still waits for.
bool Tfdevolucion::takesBack(const QString &article)
{
    const QString code = CODBAR.text();
    comesFrom(nullptr);
    if (code.startsWith(".t") || (goods_.lines.empty() && !required)) return false;
    const auto all = goods_.of(article);
    const auto value = [&](const SoldLine *l) {
        const Amount left = this->left(*l);
        return std::tuple(left > 0, l->code == code, l->delivered, left);
    };
    const auto best = std::ranges::max_element(all, {}, value);
    if (best != all.end()) {
        QScopedValueRollback copying(taking, true);
        fill(**best, left(**best));
    } else if (required) {
        tell(goods_.lines.empty() ? "Debe indicar el número completo de la factura de venta."
             : DEVT_FACTID.integer() ? "El artículo indicado no fue facturado."
                                     : "El artículo indicado no fue remisionado.");
        ARTI_COD.clear();
        CODBAR.clear();
        lineas->go(CODBAR);
    }
    return best != all.end() || required;
}

Tfdevolucion::Typed Tfdevolucion::typedLine()
{
    const SoldLine *of = sold();
    const bool elsewhere = BODE_COD.text() != (of ? of->warehouse : warehouse());
    return {ARTI_COD.text(), CANT * FACTOR, elsewhere ? BODE_COD.value() : Value(), DVDE_MOTIVO, OBS};
}

void Tfdevolucion::store(const SoldLine &l, Amount units, const Typed &typed)
{
    fill(l, units);
    if (!typed.warehouse.isNull()) BODE_COD = typed.warehouse;
    DVDE_MOTIVO = typed.reason;
    OBS = typed.notes;
    CDetalle.post();
}

// As many lines as the document has sold, each at its price and into its lot. What remains it hasn't sold.
Amount Tfdevolucion::giveBack(const Typed &typed)
{
    Amount rest = typed.units;
    for (const SoldLine *l : goods_.of(typed.article)) {
        const Amount part = std::min(rest, left(*l, AllLines));
        if (part <= 0) continue;
        CDetalle.append();
        store(*l, part, typed);
        rest -= part;
    }
    return rest;
}

// What was typed into one line may be more than one line has sold.
void Tfdevolucion::spread()
{
    const SoldLine *of = sold();
    if (taking || !of || of->isPart()) return;
    Typed typed = typedLine();
    const Amount most = left(*of);
    if (typed.units - most <= Amount("0.001")) return;
    taking = true;
    const bool all = can([&] {
        CDetalle.edit();
        store(*of, most, typed);
        typed.units -= most;
        giveBack(typed);
    });
    taking = false;
    calcule_totales();
    if (!all) throw Cancelled();
}

void Tfdevolucion::comesFrom(const SoldLine *l)
{
    DVDE_ITEMORI = l ? Value(l->item) : Value();
    VENDIDO = l ? Value(qint64(l - goods_.lines.data())) : Value();
}

void Tfdevolucion::fill(const SoldLine &l, Amount units)
{
    comesFrom(&l);
    // of a box that was opened the rest is pieces
    const Amount boxes = units / l.was.FACTOR, factor = boxes == boxes.rounded(0) ? l.was.FACTOR : Amount(1);
    ARTI_COD = l.was.ARTI_COD;
    if (!(CODBAR == l.code)) CODBAR = l.code;
    DESC = l.description;
    UNIDAD = factor == l.was.FACTOR ? l.unit : article().unit;
    FACTOR = factor;
    BODE_COD = l.warehouse;
    LOTE = l.lot.isEmpty() ? Value() : Value(l.lot);
    LOTE_VENCE = l.expires;
    DVDE_INALCP = l.was.INALCP;
    PRUNIT = Amount(l.was.PRUNIT * factor / l.was.FACTOR);
    DTOPORC = l.was.DTOPORC;
    for (auto &[name, percentage] : {std::pair{"DTO1", l.was.DTO1}, {"DTO2", l.was.DTO2}, {"DTO3", l.was.DTO3}})
        line(name) = percentage;
    REFERENCIA = l.was.REFERENCIA;
    CANT = Amount(units / factor);
    calcule_item();
}

// A kit comes back by the rates of its own invoice.
std::optional<Sale::RateParts> Tfdevolucion::ratesOfKit(Amount price)
{
    const SoldLine *kit = sold();
    if (!kit) return SalesEditor::ratesOfKit(price);
    if (kit->was.REFERENCIA != ".t" || kit->was.PRUNIT == 0) return {};
    RateParts parts;
    for (size_t rate = 0; rate < parts.with.size(); ++rate)
        if (const SoldLine *part = goods_.part(kit->item, ".t" + QString::number(rate)))
            parts.with[rate] = part->was.PRUNIT * price / kit->was.PRUNIT;
    return parts;
}

QString Tfdevolucion::more() const
{
    return QString("La cantidad devuelta es mayor que la ") + (DEVT_FACTID.integer() ? "facturada" : "remisionada");
}

bool Tfdevolucion::stockAllows()
{
    const SoldLine *of = sold();
    if (!of || of->isPart()) return true;
    Amount back = CANT * FACTOR;
    for (int i = 0; i < CDetalle.loaded(); ++i)
        if (i != CDetalle.current() && ARTI_COD.at(i).text() == of->was.ARTI_COD)
            back += CANT.at(i).amount() * FACTOR.at(i).amount();
    if (back <= goods_.left(of->was.ARTI_COD) + Amount("0.001")) return true;
    tell(more() + '.');
    CANT = 0;
    lineas->go(CANT);
    return false;
}

QStringList Tfdevolucion::lots()
{
    QStringList names;
    if (sold()) { for (const SoldLine *l : goods_.of(ARTI_COD.text())) names << l->lot; }
    else for (const Row &r : fdm.Quorvan.select("select LOTE_NRO from LOTES where ARTI_COD = ? order by LOTE_VENCE desc", {ARTI_COD}))
        names << r[0].text();
    names.removeDuplicates();
    return names;
}

// Another lot is another line of the document, with its own price. One that is new here waits for its date, where lots are kept; a known
// one keeps its own.
void Tfdevolucion::lotChanged()
{
    if (taking || LOTE.isEmpty() || !article().lots) return;
    if (const SoldLine *of = sold(); of && of->lot != LOTE.text()) {
        const auto theirs = goods_.of(ARTI_COD.text());
        const auto other = std::ranges::find(theirs, LOTE.text(), &SoldLine::lot);
        QScopedValueRollback copying(taking, true);
        if (other != theirs.end()) fill(**other, CANT * FACTOR);
        else if (!of->lot.isEmpty() && articleData.bodega_lote(BODE_COD.text())) {
            tell("El lote " + LOTE.text() + " no fue " + (DEVT_FACTID.integer() ? "facturado." : "remisionado."));
            LOTE = of->lot;
        }
    }
    const Value expires =
        fdm.Quorvan.value("select LOTE_VENCE from LOTES where ARTI_COD = ? and LOTE_NRO = ?", {ARTI_COD, LOTE});
    LOTE_VENCE.readOnly = !expires.isNull();
    if (!expires.isNull()) LOTE_VENCE = expires;
    else if (!articleData.bodega_lote(BODE_COD.text())) LOTE_VENCE = QDate(9999, 12, 31);
    calcule_item();
}

bool Tfdevolucion::lockedForClerk(const Field &f)
{
    if (&f != &LOTE) return SalesEditor::lockedForClerk(f);
    return !article().lots || (sold() && !sold()->lot.isEmpty() && lots().size() < 2);
}

// Where notes deliver, an invoice may come back before its goods have a lot.
bool Tfdevolucion::hadLeft() const
{
    if (sold() && sold()->waits) return false;
    return fdm.Quorvan.value("select iif(HAD_LEFT(?), 'S', 'N') from RDB$DATABASE", {DEVT_FACTID}).text() == "S";
}

QString Tfdevolucion::missing()
{
    if (ARTI_COD.isEmpty() || REFERENCIA.text().startsWith(".t")) return {};
    if (reasons && DVDE_MOTIVO.isNull()) return "Debe indicar el motivo de la devolución.";
    if (!article().lots) return {};
    if (LOTE.isEmpty()) return hadLeft() ? "Debe indicar un número de lote para el artículo." : QString();
    return LOTE_VENCE.isNull() && !required && !sold() ? "Debe indicar la fecha de vencimiento del lote." : QString();
}

const Field &Tfdevolucion::missingField()
{
    return reasons && DVDE_MOTIVO.isNull() ? CDetalle["Motivo"] : LOTE.isEmpty() ? LOTE : LOTE_VENCE;
}

// Lines that were brought are all there, also those that still need something.
void Tfdevolucion::checkLine()
{
    if (article().lots && LOTE.isEmpty() && !articleData.bodega_lote(BODE_COD.text())) LOTE = "1";
    if (const QString why = taking ? QString() : missing(); !why.isEmpty()) incomplete(missingField(), why);
}

bool Tfdevolucion::isOvertaken()
{
    if (!DEVT_FACTID.integer()) return false;
    SoldGoods now;
    now.read(Factura, DEVT_FACTID.integer(), [this](Amount a) { return inCurrency(a); });
    return !std::ranges::equal(now.lines, goods_.lines, {}, &SoldLine::left, &SoldLine::left);
}

void Tfdevolucion::checkLines()
{
    SalesEditor::checkLines();
    if (isOvertaken()) overtaken();                       // who brings the last of its goods gets what was charged besides them
    int row = 0, wrong = -1;
    CDetalle.eachRow([&] {
        if (wrong < 0 && !missing().isEmpty()) wrong = row;
        ++row;
    });
    if (wrong < 0) return;
    CDetalle.moveTo(wrong);
    refuseAt(missingField(), missing());
}

// Once for all lines that come or go together.
void Tfdevolucion::calcule_totales()
{
    if (taking || clearing) return;
    followGoods();
    SalesEditor::calcule_totales();
}

// ---- the save

// Who may not buy any more brings back what he bought: the return then has his name from there.
void Tfdevolucion::checkCustomer()
{
    if (keepsSeller_ && DEVT_FACTID.integer())            // the invoice's may have been corrected since
        takeSeller(fdm.Quorvan.value("select VEND_COD from FACTURAS where FACT_ID = ?", {DEVT_FACTID}));
    if (NOMTERC.isEmpty() || NOMTERC == Tfdmter::Party::blocked) SalesEditor::checkCustomer();
}

// Another part of the invoice may have come back meanwhile: what is paid out is what the cashier has seen, and what was charged besides the goods
// comes with the last of them.
bool Tfdevolucion::isShown(Amount stored)
{
    const Amount more = stored - local(TOTAL), most = foreign() ? Amount(TRM / 100) : Amount();
    const bool charges = std::ranges::any_of(besides_, [](const auto &b) { return b.second != 0; }),
               lacks = charges && !chargedBack_ && !fdm.Quorvan.row("select first 1 1 from FALTANTE_DOCUMENTO(31, 33, ?)", {DEVT_FACTID});
    return (!lacks && more <= most && -more <= most) || std::exchange(refused_, stored) == stored;
}

void Tfdevolucion::overtaken()
{
    const bool meanwhile = isOvertaken();
    const auto before = besides_;
    if (!before.empty()) readBesides();
    for (size_t i = 0; i < before.size(); ++i)            // unless somebody has typed otherwise
        if (Field &f = header(before[i].first); meanwhile && chargedBack_ && f.amount() == before[i].second) f.put(besides_[i].second);
    for (const auto &[name, most] : besides_)
        if (Field &f = header(name); f.amount() > std::max(most, Amount())) {
            refused_ = {};                                // nor the next time
            refuseAt(f, "De la factura quedan por devolver " + std::max(most, Amount()).text(2, true) + " en este valor.");
        }
    if (!meanwhile)
        refuse("Según lo que cobró la factura, la devolución queda en " + inCurrency(refused_).text(2, true) + ". Para aceptarlo, grabe de nuevo.");
    readOrigin();
    calcule_totales();
    refuse("Mientras tanto se devolvió otra parte de la factura. Revise el total.");
}

void Tfdevolucion::print()
{
    const Value id = ID;
    guarded([this] { SalesEditor::print(); });
    const Value voucher =
        fdm.Quorvan.value("select BOPA_ID from BONOS_PAGO where BONO_TIPOREF = 33 and BOPA_FACTURA = ?", {id});
    if (!voucher.isNull()) {
        fdmfact.bono_imprimir = voucher.text();
        if (const auto form = Form::make("Tfimprbonopago")) form->exec();
    }
    const Value paid = fdm.Quorvan.value("select DEVT_IDEGRE from DEVOLUCIONES_VENTAS where DEVT_ID = ?", {id});
    if (paid.integer() == 0) return;
    fdmcja.egreso_imprimir = paid.text();
    if (const auto form = Form::make("Tfimpregreso")) form->exec();
}

void Tfdevolucion::next()
{
    if (!forInvoice_) return SalesEditor::next();
    fdmfact.devolucion_consultar = ID.text();
    leaveNow();
}
