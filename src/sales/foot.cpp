#include "foot.h"
#include "services/dmfact.h"
#include "shell/dm.h"
#include "toolkit/messages.h"
#include <QScopedValueRollback>

SaleFoot::SaleFoot(Sale &sale)
    : SUBTOTAL(sale.CPantalla.memory("SUBTOTAL", Kind::Amount, 2)),
      NETO(sale.CPantalla.memory("NETO", Kind::Amount, 2)),
      TERCEROS(sale.CPantalla.memory("TERCEROS", Kind::Amount, 2)),
      NACIONAL(sale.CPantalla.memory("NACIONAL", Kind::Amount, 2)),
      SERVICIO(sale.CPantalla.memory("SERVICIO", Kind::Text, 1)), rules(sale.stated.foot), s(sale),
      document(rulesOf(sale.type)), byArticle(Sale::on("DOCUMENTOS", "CALCULAR RETENCIONES POR ARTICULO")),
      creeFromBase(fdm.configuracion("CARTERA",
                       "SALDOS",
                       "CALCULAR RETENCION DEL CREE A PARTIR DE LA BASE DE RETENCION EN LA FUENTE") != "NO"),
      maximumDiscount(document.sells ? Sale::setting("DOCUMENTOS", "VALIDAR DESCUENTO MAXIMO POR CLIENTE") : QString())
{
    NETO.visible = document.withholds != DocumentRules::Nothing;
    TERCEROS.visible = !rules.thirdParties.isEmpty();
    SERVICIO.visible = !rules.services.isEmpty();
    NACIONAL.visible = rules.nationalTax;
    SERVICIO.onChange([this] {
        if (!(SERVICIO == "S") && !rules.services.isEmpty()) s.pie.find("EXTRA")->put(0);
        calcule_totales();
    });
    s.CFactura.afterOpen([this] { if (!std::exchange(hooked_, true)) hook(); });
    s.CDetalle.afterPost([this] { s.calcule_totales(); });
    s.CDetalle.afterDelete([this] { s.calcule_totales(); });
}

void SaleFoot::restart()
{
    foot_ = {};
    invoice_.reset();
    agreed_ = {};
    discounted_ = false;
    typed_.clear();
    changed_ = false;
    SERVICIO = rules.services.isEmpty() ? "N" : "S";
}

void SaleFoot::resume()
{
    resumed_ = true;
    const LineSums sums = this->sums();
    const Withholdings withheld = withholdings();
    s.pie.read(foot_);
    SalesFoot again = foot_;
    foot_.lines = again.lines = sums.TOTAL;
    ::calcule_totales(again, sums, withheld, rulesNow());
    for (auto [name, amount, calculated] : {std::tuple{"RTFTEMONTO", foot_.RTFTEMONTO, again.RTFTEMONTO},
             {"RTIVAMONTO", foot_.RTIVAMONTO, again.RTIVAMONTO}, {"RTICAMONTO", foot_.RTICAMONTO, again.RTICAMONTO},
             {"RTCREEM", foot_.RTCREEM, again.RTCREEM}})
        if (Amount(amount) != Amount(calculated)) typed_ << name;
    SUBTOTAL = Amount(again.SUBTOTAL);
    NETO = netToPay(foot_, withheld.ownCree);
}

// Who changes a percentage wants its amount computed; who changes an amount means it.
void SaleFoot::hook()
{
    const auto follows = [this](const char *name, std::function<void()> change) {
        Field *f = s.pie.find(name);
        if (!f) return;
        f->onChange([this, f, change] {
            if (f->isNull()) { *f = 0; return; }          // and comes here again
            if (change) change();
            calcule_totales();
        });
    };
    const auto recomputes = [this](const char *name) {
        return [this, name] {
            typed_.remove(name);
            s.pie.find(name)->put(0);
        };
    };
    for (auto &[percentage, amount] : {std::pair{"RTFTEPOR", "RTFTEMONTO"}, {"RTIVAPOR", "RTIVAMONTO"},
             {"RTICAPOR", "RTICAMONTO"}, {"RTCREE", "RTCREEM"}}) {
        follows(percentage, recomputes(amount));
        follows(amount, [this, amount = amount] {
            if (s.pie.find(amount)->amount() == 0) typed_.remove(amount);
            else typed_ << amount;
        });
    }
    for (const char *name : {"DTOMONTO", "DTOFMONTO"})
        if (Field *f = s.pie.find(name)) f->minimum = 0;  // less of it would be a charge
    if (Field *f = s.pie.find("DTOPOR")) f->maximum = INT_MAX;            // has a message of its own
    if (document.sells && (maximumDiscount == "PIE" || !Sale::on("DOCUMENTOS", "PERMITIR DESCUENTOS DE PIE DE DOCUMENTO")))
        for (const char *name : {"ADICIONAL", "EXTRA"})
            if (Field *f = s.pie.find(name)) f->minimum = 0;              // less would be a discount
    if (rules.discountOfLines) for (const char *own : {"DTOPOR", "DTOMONTO"}) s.pie.find(own)->readOnly = true;
    follows("DTOPOR", [this] {
        discounted_ = false;
        Field &discount = *s.pie.find("DTOPOR");
        if (maximumDiscount == "PIE" && Field::taking == &discount && discount.amount() > s.cliente.discount) {         // else it was agreed on
            discount = s.cliente.discount;
            return;
        }
        if (discount.amount() > 100) {                    // a slip of the finger would give everything away
            tell("Descuento mayor que el total.");
            discount = 0;
        }
        s.pie.find("DTOMONTO")->put(0);
    });
    follows("DTOMONTO", [this] {
        discounted_ = false;
        if (Field::taking == s.pie.find("DTOMONTO")) limitDiscount();
    });
    for (const char *name : {"ADICIONAL", "EXTRA", "ANTICIPO"}) follows(name, {});
    follows("DTOFPOR", [this] { s.pie.find("DTOFMONTO")->put(0); });
    follows("DTOFMONTO", [this] {
        Field &discount = *s.pie.find("DTOFMONTO");
        if (discount.amount() == 0 || discount.amount() <= s.pie.find("TOTAL")->amount() - s.pie.find("IVAMONTO")->amount()) return;
        tell("Descuento mayor que el total.");
        discount = 0;
    });
}

void SaleFoot::limitDiscount()
{
    Field *percentage = s.pie.find("DTOPOR");
    if (maximumDiscount != "PIE" || !percentage) return;
    const Amount apart = rulesNow().consumptionApart ? sums().CONSUMO : Amount(), taken = s.pie.find("DTOMONTO")->amount(),
                 most = (SUBTOTAL + TERCEROS - apart) * s.cliente.discount / 100;
    if (taken != 0 ? taken > most : percentage->amount() > s.cliente.discount) percentage->renew(s.cliente.discount);
    else if (percentage->amount() > s.cliente.discount) percentage->put(s.cliente.discount);              // by which other lines are charged
}

LineSums SaleFoot::sums()
{
    LineSums sums;
    SalesLine line;
    Amount service;
    const QString &others = rules.thirdParties, &services = rules.services;
    const bool relieves = rulesNow().relieves && (invoice_ || relievesHere());
    std::map<QString, QString> kits;                      // for the lines of their rates
    s.CDetalle.eachRow([&] {
        s.linea.read(line);
        sums.add(line);
        if (others.isEmpty() && services.isEmpty() && !relieves) return;
        const Sale::Article &article = s.article(line.ARTI_COD);
        if (!others.isEmpty() && article.family == others) sums.thirdParties += line.TOTAL;
        if (!services.isEmpty() && article.family == services) service += line.TOTAL - line.IVAMONTO;
        if (!relieves) return;
        if (line.REFERENCIA == ".t") kits[referenceTo(s.ITEM.integer())] = line.ARTI_COD;
        const auto kit = kits.find(line.REFERENCIA);
        const QString &sold = kit == kits.end() ? line.ARTI_COD : kit->second;
        if (invoice_ ? invoice_->relieved.contains(sold) : s.article(sold).relieved) sums.relieved += line.IVAMONTO;
    });
    if (!services.isEmpty() && SERVICIO == "S" && !s.CDetalle.isEmpty())
        sums.services = service;
    return sums;
}

bool SaleFoot::relievesHere()
{
    if (s.PTVT_ID.text() != point_) {
        point_ = s.PTVT_ID.text();
        relieves_ =
            fdm.Quorvan.value("select PTVT_DEC2799 from PUNTO_VENTA where PTVT_ID = ?", {s.PTVT_ID}).text() == "S";
    }
    return relieves_;
}

// ---- withholdings

std::vector<ArticleWithholding> SaleFoot::articles()
{
    std::vector<ArticleWithholding> lines;
    SalesLine line;
    s.CDetalle.eachRow([&] {
        s.linea.read(line);
        const Sale::Article &a = s.article(line.ARTI_COD);
        lines.push_back({line.TOTAL - line.IVAMONTO - line.CONSUMO, a.rtfte, s.inCurrency(a.rtbase), a.rtcree});
        if (!invoice_) return;
        if (const auto sold = invoice_->withheld.find(line.ARTI_COD); sold != invoice_->withheld.end()) {
            lines.back().RTFTE = sold->second.RTFTE;
            lines.back().RTCREE = sold->second.RTCREE;
        }
    });
    return lines;
}

Withholdings SaleFoot::withholdings()
{
    Withholdings w;
    if (document.withholds == DocumentRules::Nothing) return w;
    const bool sale = document.withholds == DocumentRules::OfSale;
    w.ownCree = document.withholds != DocumentRules::OfAdvance && ownCree();
    if (invoice_) withholdAsInvoice(w);
    else if (byArticle) withholdByArticle(w);
    else if (document.sells) {
        w.RTFTE.above = w.RTIVA.above = s.inCurrency(s.cliente.sourceBase);
        if (sale && creeFromBase) w.RTCREE.above = w.RTFTE.above;
    }
    if (sale) w.RTICA.above = s.inCurrency(s.cliente.icaBase);
    if (Sale::on("DOCUMENTOS", "PERMITIR MODIFICAR MANUALMENTE EL MONTO DE LAS RETENCIONES"))
        for (auto &[name, how] : {std::pair{"RTFTEMONTO", &w.RTFTE}, {"RTIVAMONTO", &w.RTIVA}, {"RTICAMONTO", &w.RTICA},
                 {"RTCREEM", &w.RTCREE}})
            how->kept |= typed_.contains(name);
    return w;
}

bool SaleFoot::ownCree()
{
    if (const QDate now = s.FECHA.date(); now.isValid() && now != asked_) own_ = fdmfact.withholdsOwnCree(asked_ = now);
    return own_;
}

void SaleFoot::withholdByArticle(Withholdings &w)
{
    const std::vector<ArticleWithholding> lines = articles();
    const bool advance = document.withholds == DocumentRules::OfAdvance;
    if (s.cliente.rtefte != 0) w.RTFTE.ofLines = sourceOfLines(lines, advance);
    else w.RTIVA.ofLines = 0;
    if (s.cliente.rtcree != 0 && !advance) w.RTCREE.ofLines = creeOfLines(lines, document.sells && creeFromBase);
}

// ---- what comes back (from a route: RETURNED_FOOT)

void SaleFoot::givesBack(int invoice)
{
    invoice_.reset();
    followOrigin();
    if (!invoice) return;
    const Row f = fdm.Quorvan.row(
        "select FACT_RTFTEMONTO, FACT_RTIVAMONTO, FACT_RTICAMONTO, FACT_RTCREEM, FACT_DTOMONTO, SOLD_VAT, FACT_DEC2799, BASE, SOLD, "
        "(select first 1 FADE_IVAPORC from FACTURAS_DETALLE D where D.FACT_ID = F.FACT_ID order by FADE_ITEM desc) LAST_RATE, "
        "(select count(*) from WITHHELD_BY_ARTICLE(FACT_ID)) WITHHELD, L.* "
        "from FACTURAS F join TAXED_BY_SALE(FACT_ID) on true join LEFT_OF_SALE(FACT_ID, ?) L on true where FACT_ID = ?",
        {s.header("ID"), invoice});
    if (!f) return;
    const auto money = [&](const char *name) { return s.inCurrency(f[name].amount()); };
    const SalesRules its = salesRules(s.type, invoice);
    SalesFoot left;
    const std::pair<Cents *, const char *> amounts[] = {{&left.ADICIONAL, "ADICIONAL"}, {&left.EXTRA, "EXTRA"},
        {&left.DTOMONTO, "DTOMONTO"}, {&left.IVAMONTO, "IVAMONTO"}, {&left.DEC2799, "DEC2799"}, {&left.TOTAL, "TOTAL"},
        {&left.RTFTEMONTO, "RTFTEMONTO"}, {&left.RTIVAMONTO, "RTIVAMONTO"}, {&left.RTICAMONTO, "RTICAMONTO"},
        {&left.RTCREEM, "RTCREEM"}};
    for (auto &[amount, name] : amounts) *amount = money(name);
    invoice_ = {.RTFTE = money("FACT_RTFTEMONTO"), .RTIVA = money("FACT_RTIVAMONTO"), .RTICA = money("FACT_RTICAMONTO"),
        .RTCREE = money("FACT_RTCREEM"), .DTOMONTO = money("FACT_DTOMONTO"), .IVAMONTO = money("SOLD_VAT"),
        .DEC2799 = money("FACT_DEC2799"), .base = money("BASE"), .sold = money("SOLD"),
        .lastRate = f["LAST_RATE"].amount(), .rules = its.foot, .lineRules = its.line, .left = left,
        .unit = money("UNIT"), .items = int(f["ITEMS"].integer())};
    followOrigin();
    if (its.foot.relieves)
        for (const Row &l : fdm.Quorvan.select("select ARTICLE from RELIEVED_ARTICLES(?)", {invoice})) invoice_->relieved << l[0].text();
    if (f["WITHHELD"].integer() != 0)
        for (const Row &a : fdm.Quorvan.select(
                 "select ARTICLE, sum(AMOUNT), max(RTFTE), max(RTCREE) from WITHHELD_BY_ARTICLE(?) group by 1", {invoice}))
            invoice_->withheld[a[0].text()] = {.value = s.inCurrency(a[1].amount()), .RTFTE = a[2].amount(), .RTCREE = a[3].amount()};
    for (const char *amount : {"RTFTEMONTO", "RTIVAMONTO", "RTICAMONTO", "RTCREEM"}) {
        typed_.remove(amount);
        *s.pie.find(amount) = 0;
    }
}

void SaleFoot::followOrigin()
{
    const LineRules &its = invoice_ ? invoice_->lineRules : s.stated.line;
    s.rules.nationalTax = its.nationalTax;
    s.rules.consumptionInPrice = its.consumptionInPrice;
}

void SaleFoot::withholdAsInvoice(Withholdings &w)
{
    const Invoice &f = *invoice_;
    w.RTFTE.kept = f.RTFTE == 0;
    w.RTIVA.kept = f.RTIVA == 0;
    w.RTICA.kept = f.RTICA == 0;
    w.RTCREE.kept = f.RTCREE == 0;
    if (f.withheld.empty()) return;
    const std::vector<ArticleWithholding> back = articles();
    std::vector<ArticleWithholding> sold;
    for (const auto &[article, all] : f.withheld) sold.push_back(all);
    w.RTFTE.ofLines = withheldOf(f.RTFTE, sold, back, &ArticleWithholding::RTFTE);
    w.RTCREE.ofLines = withheldOf(f.RTCREE, sold, back, &ArticleWithholding::RTCREE);
}

// What was taken off the whole comes off each part of it. VAT is that of the invoice, also where it was charged on the subtotal.
void SaleFoot::discountAsInvoice(LineSums &sums)
{
    const Invoice &f = *invoice_;
    sums.lastRate = f.lastRate;
    sums.sold = f.sold;
    sums.soldVat = f.IVAMONTO;
    sums.soldRelieved = f.DEC2799;
    if (sums.TOTAL == foot_.lines || f.base == 0 || f.rules.discountOfLines) return;
    foot_.lines = sums.TOTAL;
    const Amount back = sums.TOTAL - sums.IVAMONTO - sums.CONSUMO - (f.rules.nationalTax ? sums.INALCM : Amount());
    foot_.DTOMONTO = Amount(f.DTOMONTO * back / f.base).rounded(-rulesNow().totals);
}

// ---- what the documents had agreed on from which it is made

static AgreedFeet::Part sum(const std::vector<AgreedFeet::Part> &parts)
{
    AgreedFeet::Part all;
    for (const auto &p : parts) {
        all.goods += p.goods;
        all.DTOMONTO += p.DTOMONTO;
        all.ADICIONAL += p.ADICIONAL;
        all.EXTRA += p.EXTRA;
    }
    return all;
}

// What a kit's VAT rates are worth is sold by its line.
std::vector<AgreedFeet::Part> SaleFoot::agreedParts()
{
    std::vector<AgreedFeet::Line> lines;
    std::map<QString, size_t> kits;
    const Field &taken = s.line("ITEMORI");
    SalesLine line;
    s.CDetalle.eachRow([&] {
        s.linea.read(line);
        const Amount goods = line.TOTAL - line.IVAMONTO - line.CONSUMO - line.INALCM;
        if (const auto kit = kits.find(line.REFERENCIA); kit != kits.end()) {
            lines[kit->second].goods += goods;
            return;
        }
        if (line.REFERENCIA == ".t") kits[referenceTo(s.ITEM.integer())] = lines.size();
        lines.push_back({int(taken.integer()), line.ARTI_COD, line.CANT * line.FACTOR, goods});
    });
    return agreed_.parts(lines, rulesNow().totals);
}

void SaleFoot::agree(const AgreedFeet &feet, std::optional<Amount> percentage)
{
    agreed_ = feet;
    charged_ = sum(agreedParts());
    if (Field *f = s.pie.find("ADICIONAL")) *f = charged_.ADICIONAL;
    if (Field *f = s.pie.find("EXTRA")) *f = charged_.EXTRA;
    if (Field *f = s.pie.find("DTOPOR")) f->renew(rules.discountOfLines ? Amount() : percentage.value_or(0));
    discounted_ = !percentage;
}

void SaleFoot::resume(const AgreedFeet &feet)
{
    agreed_ = feet;
    charged_ = sum(agreedParts());
    discounted_ = s.header("DTOPOR").amount() == 0 && s.header("DTOMONTO").amount() == charged_.DTOMONTO;
}

void SaleFoot::chargeAsAgreed(const LineSums &sums)
{
    if (agreed_.feet.empty()) return;
    const AgreedFeet::Part before = std::exchange(charged_, sum(agreedParts()));
    for (auto [name, was, now] : {std::tuple{"ADICIONAL", before.ADICIONAL, charged_.ADICIONAL}, {"EXTRA", before.EXTRA, charged_.EXTRA}})
        if (Field *f = s.pie.find(name); f && was != now && f->amount() == was) f->put(now);          // else somebody typed it
    s.pie.read(foot_);
    if (!discounted_ || sums.TOTAL == foot_.lines) return;
    foot_.lines = sums.TOTAL;
    foot_.DTOMONTO = charged_.DTOMONTO;
}

// Somebody may have typed other amounts: each has the share of them that it has of its own.
void SaleFoot::storeAgreed()
{
    if (agreed_.feet.size() < 2) return;
    const std::vector<AgreedFeet::Part> parts = agreedParts();
    const AgreedFeet::Part all = sum(parts);
    std::vector<Connection::Change> rows;
    std::map<const char *, std::pair<Amount, Amount>> given;          // weights and amounts so far: they add up
    for (size_t i = 0; i < parts.size(); ++i) {
        const auto share = [&](const char *name, Amount AgreedFeet::Part::*amount) {
            const Field *f = s.pie.find(name);
            if (all.*amount == 0) amount = &AgreedFeet::Part::goods;
            auto &[weight, sum] = given[name];
            weight += parts[i].*amount;
            const Amount upTo = !f || all.*amount == 0 ? Amount() : Amount(s.local(*f) * weight / all.*amount).rounded(2);
            return Value(upTo - std::exchange(sum, upTo));
        };
        rows.push_back({"CHARGED_FEET",
            "insert into CHARGED_FEET (TIDO_COD, ID, TIPOORI, IDORI, GOODS, DTOMONTO, ADICIONAL, EXTRA) values (?, ?, ?, ?, ?, ?, ?, ?)",
            {"TIDO_COD", "ID", "TIPOORI", "IDORI", "GOODS", "DTOMONTO", "ADICIONAL", "EXTRA"}, {},
            {int(s.type), s.header("ID"), agreed_.feet[i].type, agreed_.feet[i].id, s.local(parts[i].goods),
                share("DTOMONTO", &AgreedFeet::Part::DTOMONTO), share("ADICIONAL", &AgreedFeet::Part::ADICIONAL),
                share("EXTRA", &AgreedFeet::Part::EXTRA)}});
        if (rows.size() == 32 || i + 1 == parts.size()) fdm.Quorvan.executeAll(std::exchange(rows, {}));
    }
}

void SaleFoot::takeRest(const Withholdings &withheld)
{
    const SalesFoot &left = invoice_->left;
    if (!::takeRest(foot_, left, invoice_->items + s.CDetalle.count(), invoice_->unit)) return;
    if (!withheld.RTFTE.kept) foot_.RTFTEMONTO = left.RTFTEMONTO;
    if (!withheld.RTIVA.kept) foot_.RTIVAMONTO = left.RTIVAMONTO;
    if (!withheld.RTICA.kept) foot_.RTICAMONTO = left.RTICAMONTO;
    if (!withheld.RTCREE.kept) foot_.RTCREEM = left.RTCREEM;
    foot_.net = netToPay(foot_, withheld.ownCree);
}

FootRules SaleFoot::rulesNow() const
{
    FootRules now = invoice_ ? invoice_->rules : rules;
    if (s.hasRate()) now.totals = now.cree = -2;
    return now;
}

// What the stored amounts come to, each of them rounded.
Amount SaleFoot::toPay()
{
    SalesFoot f = foot_;
    f.ANTICIPO = advance();
    for (Cents *c : {&f.TOTAL, &f.RTFTEMONTO, &f.RTIVAMONTO, &f.RTICAMONTO, &f.RTCREEM}) *c = s.local(*c);
    return netToPay(f, withholdings().ownCree);
}

// Who has paid all of it in the document's currency has paid all, whatever its cents are in local money.
Amount SaleFoot::advance()
{
    if (foot_.ANTICIPO == 0 || foot_.net != 0) return s.local(foot_.ANTICIPO);
    const QScopedValueRollback none(foot_.ANTICIPO, Cents());
    return toPay();
}

void SaleFoot::calcule_totales()
{
    changed_ = true;
    LineSums sums = this->sums();
    s.pie.read(foot_);
    if (invoice_) discountAsInvoice(sums);
    chargeAsAgreed(sums);
    if (resumed_ && document.keepsDiscount && foot_.DTOPOR == 0) foot_.lines = sums.TOTAL;
    const Withholdings withheld = withholdings();
    if (!::calcule_totales(foot_, sums, withheld, rulesNow())) tell("Descuento mayor que el total.");
    if (invoice_ && s.bringsRest()) takeRest(withheld);
    s.pie.write(foot_);
    SUBTOTAL = Amount(foot_.SUBTOTAL);
    NETO = Amount(foot_.net);
    TERCEROS = sums.thirdParties;
    NACIONAL = Amount(foot_.national);
}
