#include "sale.h"
#include "shell/dm.h"
#include "toolkit/form.h"
#include <QScopedValueRollback>
#include <numeric>

Sale::Sale(SalesDocument document)
    : type(document), pie(CFactura, rulesOf(document).header), linea(CDetalle, rulesOf(document).line),
      kitsByRates(on("DOCUMENTOS", "FACTURAR ENSAMBLES DISCRIMINANDO TARIFAS DE IVA DE LOS COMPONENTES")),
      splitsKits(kitsByRates && (document == Factura || document == Devolucion)),
      stated(salesRules(document)),
      lowPrices_(
          fdm.configuracion("FACTURACION", "ARTICULOS", "PERMITIR PRECIOS DE VENTA MENORES QUE EL COSTO") != "NO")
{
    CDetalle.memory("PrNeto", Kind::Amount);
    TRM.onChange([this] { followCurrency(); });
    convert();
}

QString Sale::setting(const char *category, const char *property)
{
    return fdm.configuracion("FACTURACION", category, property);
}
bool Sale::on(const char *category, const char *property) { return fdm.enabled("FACTURACION", category, property); }
QString Sale::setting(const char *property) const { return setting(rulesOf(type).settings, property); }

ArticleLine Sale::articleLine() const
{
    return {.article = ARTI_COD.text(),
        .unit = UNIDAD.text(),
        .warehouse = BODE_COD.missing ? warehouse() : BODE_COD.text(),
        .quantity = CANT,
        .factor = FACTOR,
        .list = int(LIPR_COD.integer()),
        .date = FECHA.date(),
        .type = type,
        .prefix = PREF_PRE.text(),
        .pointOfSale = int(PTVT_ID.integer()),
        .rate = hasRate() ? TRM.amount() : Amount(1),
        .withVat = IVAINC != "N"};
}

std::pair<SalesHeader, SalesLine> Sale::current() const
{
    std::pair<SalesHeader, SalesLine> both;
    pie.read(both.first);
    both.first.exempt = cliente.exempt && !givesBack();
    linea.read(both.second);
    return both;
}

Amount Sale::minimumPrice()
{
    if (lowPrices_ || ARTI_COD.isEmpty() || ARTI_COD.text() == rules.daysArticle) return {};
    return articleData.precio_minimov(articleLine(), cliente.exempt ? Amount() : vatOfKit());
}

void Sale::priceOfBase()
{
    if (rules.basePoint.isEmpty() || PTVT_ID.text() != rules.basePoint || CANT.amount() == 0) return;
    const Amount total = line("TOTAL"), vat = IVAINC == "N" ? line("IVAMONTO").amount() : Amount();
    if (const Amount price = Amount((total - vat) / CANT).rounded(2); PRUNIT.amount() != price) PRUNIT = price;
}

std::optional<Sale::RateParts> Sale::ratesOfKit(Amount price)
{
    if (!kitsByRates || !article().kit) return {};
    if (articleData.imptos_articulov(articleLine()).relieved) return RateParts{{price}, {price}};             // all of it is free
    std::optional<RateParts> &parts = parts_[{ARTI_COD.text(), price, FECHA.date()}];
    if (!parts) parts = partsOfKit(ARTI_COD, price, FECHA);
    return parts;
}

Sale::RateParts Sale::partsOfKit(const Value &kit, Amount price, const Value &date)
{
    const Row r = fdm.Quorvan.row("select T0, T1, T2, T3, T4 from TARIFAS_ENSAMBLE(?, ?, ?)", {kit, price, date});
    RateParts parts;
    for (size_t i = 0; i < 5; ++i) parts.with[i] = parts.without[i] = r[int(i)].amount();
    for (const Row &rate :
        fdm.Quorvan.select("select ARTI_COD, TAIV_PORC from ARTICULO join TARIFA_IVA using (TAIV_COD) "
                           "where ARTI_COD in ('.t0', '.t1', '.t2', '.t3', '.t4')")) {
        const size_t i = size_t(rate[0].text().right(1).toInt());
        parts.without[i] = parts.with[i] / (1 + rate[1].amount() / 100);
    }
    return parts;
}

Amount Sale::RateParts::withoutVat() const { return std::accumulate(without.begin(), without.end(), Amount()); }

Amount Sale::withoutVat(Amount price, Amount vat)
{
    const auto parts = ratesOfKit(price);
    return parts ? parts->withoutVat() : Amount(price / (1 + vat / 100));
}

Amount Sale::withVat(Amount price, Amount vat)
{
    const auto parts = ratesOfKit(price);
    const Exact whole = parts && parts->withoutVat() != 0 ? price * price / parts->withoutVat() : price * (1 + vat / 100);
    for (int decimals : {-1, 0, 1})                       // a cent less or more comes to the same without VAT
        if (const Amount round = whole.rounded(decimals); withoutVat(round, vat).rounded(2) == price.rounded(2)) return round;
    return whole;
}

// On top of a kit's price, which its parts share: the percentage that theirs come to.
static Amount addedVat(const Sale::RateParts &parts, Amount price)
{
    Exact vat = Amount();
    for (size_t i = 0; i < parts.with.size(); ++i)
        if (parts.without[i] != 0) vat = vat + parts.with[i] * (parts.with[i] / parts.without[i] - 1);
    return vat * 100 / price;
}

Amount Sale::vatOfLine(Amount price)
{
    const auto parts = ratesOfKit(price);
    return parts && price != 0 ? addedVat(*parts, price) : IVAPORC.amount();
}

std::optional<Amount> Sale::vatOfKit()
{
    constexpr int price = 1000000;                        // its rates share each price alike
    const auto parts = ratesOfKit(price);
    if (!parts || parts->withoutVat() == 0) return {};
    return IVAINC == "N" ? addedVat(*parts, price) : Amount((price / parts->withoutVat() - 1) * 100);
}

Amount Sale::vatInOneLine(Amount own) { return splitsKits || cliente.exempt ? own : vatOfKit().value_or(own); }

const Sale::Article &Sale::article(const QString &code)
{
    if (code.isEmpty()) return articles_[code];
    auto found = articles_.find(code);
    if (found == articles_.end()) {
        const Row r = fdm.Quorvan.row(
            "select ARTI_EXIST, ARTI_DESVAR, ARTI_DEC2799, FAIN_COD, MARC_COD, ARTI_UNIDAD, ARTI_INALC, COAR_RTFTE, "
            "COAR_RTBASE, COAR_RTCREE, (select count(*) from ARTICULOS_PRODUCTO P where P.ARTI_COD = A.ARTI_COD), "
            "(select first 1 COBA_COD from BARRAS_ARTICULO B where B.ARTI_COD = A.ARTI_COD), ARTI_DESCORTA from ARTICULO A left join CONTABIL_ARTICULO C on C.ARTI_COD = A.ARTI_COD "
            "where A.ARTI_COD = ?",
            {code});
        found = articles_.try_emplace(code).first;
        found->second = {r[0].text() == "L", r[1].text() == "S", r[10].integer() > 0, r[2].text() == "S", r[3].text(),
            r[4].text(), r[5].text(), r[11].text(), r[12].text(), r[6].amount(), r[7].amount(), r[8].amount(), r[9].amount()};
    }
    return found->second;
}

// ---- another currency

void Sale::followCurrency()
{
    rules.prices = hasRate() ? -2 : stated.line.prices;
    rules.totals = hasRate() ? -2 : stated.line.totals;
}

bool Sale::followRules()
{
    const SalesRules before = std::exchange(stated, salesRules(type));
    if (before == stated) return false;
    rules = stated.line;
    followCurrency();
    return true;
}

void Sale::takeRate()
{
    const Amount now = TRM;
    if (MONEDA.integer() != 0 && now != 0 && now != 1 && now != dayRate_) return;
    if (MONEDA.integer() == 0) dayRate_ = 1;
    else
        dayRate_ = fdm.Quorvan
                       .value("select TACA_VALOR from TASA_CAMBIO_MONEDA where TIMO_COD = ? and TACA_FECHA = ?",
                           {MONEDA, FECHA})
                       .amount();
    if (dayRate_ == 0) dayRate_ = 1;
    if (dayRate_ != now) TRM = dayRate_;
    dayRate_ = TRM;                                       // as the field keeps it
}

void Sale::takeRate(const Value &theirs)
{
    TRM = theirs;
    dayRate_ = TRM;                                       // nobody typed it: another currency has its own
}

// Amounts that add up go on doing so: each takes what rounding has left of those before it.
struct Sale::Adding {
    const Sale &sale;
    Amount sum, given;
    Amount operator()(Amount a)
    {
        sum += a;
        const Amount all = sale.local(sum);
        return all - std::exchange(given, all);
    }
};

void Sale::convert()
{
    static const char *const sums[] = {"IVAMONTO", "CONSUMO", "INALCM", "TOTAL", "BASE", "DTOM1", "DTOM2", "DTOM3"};
    static const char *const others[] = {"TOTAL", "DTOIT1", "DTOIT2", "DTOIT3", "RTFTEMONTO", "RTIVAMONTO", "RTICAMONTO",
                                         "RTCREEM", "DTOFMONTO"};
    auto lines = std::make_shared<std::map<std::string, Adding>>();
    const auto each = [](const SalesFields &fields, const DataSet::Sent &sent, auto names, auto convert) {
        for (const char *name : names)
            if (const Field *f = fields.find(name); f && !sent(*f).isNull()) sent(*f) = convert(name, sent(*f).amount());
    };
    CFactura.sends([this, lines, each](const DataSet::Sent &sent) {
        lines->clear();
        if (!foreign()) return;
        Adding total{*this, {}, {}};
        each(pie, sent, std::array{"IVAMONTO", "SUBTOTAL", "ADICIONAL", "EXTRA"},
            [&](auto, Amount a) { return total(a); });
        each(pie, sent, std::array{"DTOMONTO", "DEC2799"}, [&](auto, Amount a) { return -total(-a); });
        each(pie, sent, std::span(others), [this](auto, Amount a) { return local(a); });
        each(pie, sent, std::array{"ANTICIPO"}, [this](auto, Amount) { return localAdvance(); });
    });
    CDetalle.sends([this, lines, each](const DataSet::Sent &sent) {
        if (!foreign()) return;
        each(linea, sent, std::array{"PRUNIT", "DTOMONTO"}, [this](auto, Amount a) { return local(a); });
        each(linea, sent, std::span(sums), [&](const char *name, Amount a) {
            return lines->try_emplace(name, Adding{*this, {}, {}}).first->second(a);
        });
    });
}

void Sale::incomplete(const Field &f, const QString &why) { refuseAt(f, why); }

void Sale::calcule_item()
{
    auto [header, line] = current();
    header.copying = charged(line);
    ::calcule_item(line, header, rules);
    if (type == Factura && line.PrNeto > 0) {             // an invoice minds the discounts, too
        const Amount minimum = minimumPrice();
        if (belowMinimum(line, minimum)) {
            tell("Precio menor que el mínimo.");
            for (const char *discount : {"DTO3", "DTO2", "DTO1", "DTOPORC"})
                if (Field *f = linea.find(discount); f && f->amount() != 0) f->put(0);
            PRUNIT = minimum;
            linea.read(line);
            ::calcule_item(line, header, rules);
        }
    }
    linea.write(line);
}

void Sale::deleteLines()
{
    QScopedValueRollback guard(clearing, true);
    CDetalle.cancel();
    CDetalle.removeAll();
}

void Sale::takePointOfSale(const Value &theirs)
{
    const Value ours = PTVT_ID;
    if (CPtoventa.locate(CPtoventa["PTVT_ID"], theirs)) PTVT_ID = theirs;
    if (PTVT_ID.isNull()) PTVT_ID = ours;                 // as the user was told
}

void Sale::takeSeller(const Value &theirs)
{
    if (CVendedor.locate(CVendedor["VEND_COD"], theirs)) VEND_COD = theirs;
}
