#include "resales.h"
#include "parties/buscclie.h"
#include "sales/customer.h"
#include "services/dmart.h"
#include "services/dmfact.h"
#include "services/dmter.h"
#include "toolkit/fields.h"

Resales::Resales(DataSet &sheet, Field &warehouse) : warehouse_(warehouse)
{
    fdmfact.prefijos_factura(CPreffac);
    fdmfact.puntos_venta(CPtoventa);
    fdmfact.vendedores(CVendedor);
    CBodega.from(fdmArt.TBodega);
    choosePoints();
    warehouse.onChange([this] {
        choosePoints();
        CRuteroRfac.changeEach([this] { if (RUTF_BODEGA.value() == from_ && !known(RUTF_ARTIC.text()).lots) RUTF_BODEGA = warehouse_; });
        from_ = warehouse_;
    });
    Vista.open();
    NomCliente.readOnly = true;

    CRuteroRfac.from(fdmfact.TRuterorefact).detailOf(sheet, {"RUTE_ID"}).numbers(RUTF_ITEM);
    for (Field *f : {&RUTF_DESC, &RUTF_IVAMONTO, &RUTF_CONSUMO, &RUTF_TOTAL}) f->readOnly = true;
    RUTF_CANT.minimum = RUTF_PRUNIT.minimum = RUTF_DTOPORC.minimum = 0;
    RUTF_DTOPORC.maximum = 100;
    CRuteroRfac.afterInsert([this] {
        RUTE_ITEM = RUTF_ITEM;
        RUTF_PREF = CPreffac["PREF_PRE"];
        RUTF_PTVT = CPtoventa["PTVT_ID"];
        RUTF_VEND = CVendedor["VEND_COD"];
        for (Field *no : {&RUTF_CANCELA, &RUTF_ANULADO, &RUTF_TRANSMIT}) *no = "N";
        for (Field *zero : {&RUTF_DTOPORC, &RUTF_DTO1, &RUTF_DTO2, &RUTF_DTO3, &RUTF_ABONO}) *zero = 0;
    });
    CRuteroRfac.beforePost([this] {
        if (RUTF_ARTIC.isEmpty()) CRuteroRfac.cancel();
        else if (RUTF_NIT.isEmpty()) refuseAt(RUTF_NIT, "Debe indicar el Cliente.");
        else if (RUTF_CANT.amount() == 0) refuseAt(RUTF_CANT, "No puede dejar la cantidad en cero.");
    });
    CRuteroRfac.afterScroll([this] { if (Vista.isOpen()) NomCliente = RUTF_NIT.isEmpty() ? QString() : buyer(RUTF_NIT.text()).name; });
    RUTF_NIT.searches([](const QString &words) { return pickCustomer(words); }).onChange([this] { customer(); });
    RUTF_CODBAR.searches([](const QString &words) { return fdmArt.pickArticle(words); }).onChange([this] { article(); });
    RUTF_UNIDAD.onChange([this] { unit(); });
    RUTF_CANT.onChange([this] { quantity(); });
    RUTF_BODEGA.onChange([this] { if (!RUTF_UNIDAD.isEmpty()) chooseLot(); });       // each has lots of its own
    onChange({&RUTF_PREF, &RUTF_PTVT}, [this] { if (!RUTF_ARTIC.isEmpty()) price(); });
    onChange({&RUTF_PRUNIT, &RUTF_DTOPORC}, [this] { calculate(); });
}

// Those that sell from the truck's warehouse, where there are any.
void Resales::choosePoints()
{
    CPtoventa.filter(QString());
    bool any = false;
    const auto sellsFromIt = [this] { return CPtoventa["BODE_COD"].value() == warehouse_.value(); };
    if (warehouse_.data.isOpen()) CPtoventa.eachRow([&] { any |= sellsFromIt(); });
    if (any) CPtoventa.filter(sellsFromIt);
}

QWidget &Resales::content()
{
    const auto codes = [](DataSet &of, const char *column) {
        return [&of, column] {
            QStringList all;
            of.eachRow([&] { all << of[column].text(); });
            return all;
        };
    };
    // what a line has by itself is only looked at
    const auto given = [](Field &f, const char *title) { return GridColumn(f, title).passed(); };
    const auto narrow = [](Field &f, const char *title, int letters) { return GridColumn(f, title).letters(letters); };
    grid_ = &Grid(CRuteroRfac,
        {given(RUTF_PREF, "Pref.").pick(codes(CPreffac, "PREF_PRE")).listed(),
            given(RUTF_VEND, "Vend.").letters(5).pick(codes(CVendedor, "VEND_COD")).listed(),
            given(RUTF_PTVT, "PtoVta").letters(6).pick(codes(CPtoventa, "PTVT_ID")).listed(), narrow(RUTF_NIT, "NIT Cliente", 11),
            given(RUTF_SUCURSAL, "Suc.").letters(4).pick([this] { return buyer(RUTF_NIT.text()).branches; }).listed(),
            narrow(RUTF_CODBAR, "Artículo", 10), narrow(RUTF_CANT, "Cant.", 6),
            narrow(RUTF_UNIDAD, "Unidad", 8).pick([this] { return articleData.lista_unidades(RUTF_ARTIC.text()); }).listed(),
            given(RUTF_BODEGA, "Bod.").pick(codes(CBodega, "BODE_COD")).listed(), given(RUTF_LOTE, "Lote").letters(8),
            narrow(RUTF_PRUNIT, "Pr.Unit.", 9), given(RUTF_DTOPORC, "Dto.").letters(5),
            narrow(RUTF_IVAMONTO, "I.V.A.", 9).sum(), narrow(RUTF_CONSUMO, "Consumo", 8).sum(), narrow(RUTF_TOTAL, "Total", 10).sum(),
            GridColumn(RUTF_CANCELA, "Recibo").check()});
    grid_->grows().file("Reventa").setMinimumSize(1170, 200);
    grid_->locked([this](const Field &f) { return &f == &RUTF_SUCURSAL && buyer(RUTF_NIT.text()).branches.size() < 2; });
    return Column(Line(Edit(NomCliente, "Nombre Cliente:").grows(), Edit(RUTF_DESC, "Artículo:").grows()), *grid_);
}

void Resales::begin()
{
    from_ = warehouse_;
    CRuteroRfac.last();
    CRuteroRfac.append();
}

QStringList Resales::prefixes()
{
    QStringList all;
    CRuteroRfac.eachRow([&] { if (RUTF_ANULADO != "S") all << RUTF_PREF.text(); });
    all.removeDuplicates();
    return all;
}

// ---- who buys

const Resales::Buyer &Resales::buyer(const QString &nit)
{
    const auto [found, isNew] = buyers_.try_emplace(nit);
    Buyer &b = found->second;
    if (!isNew || nit.isEmpty()) return b;
    for (const Row &r : fdm.Quorvan.select("select TERC_NOM, coalesce(nullif(S.LIPR_COD, 0), C.LIPR_COD), CLIE_EXENTO, CLCU_COD from CLIENTES C "
             "join TERCEROS T on T.TERC_NIT = C.TERC_NIT left join CLIENTE_SUCURSALES S on S.TERC_NIT = C.TERC_NIT and CLSU_ACTIVO = 'S' "
             "where C.TERC_NIT = ? order by CLCU_COD", {nit})) {
        if (b.name.isEmpty()) b = {r[0].text(), int(r[1].integer()), r[2].text() == "S", {}};
        if (!r[3].isEmpty()) b.branches << r[3].text();
    }
    return b;
}

void Resales::customer()
{
    if (RUTF_NIT.isEmpty()) return NomCliente.clear();
    const Buyer &b = buyer(RUTF_NIT.text());
    if (b.name.isEmpty()) tell("Cliente no encontrado.");
    if (b.name.isEmpty() || (ofPrefix("AUTO_CONTADO") == "N" && !paysInTime(RUTF_NIT.text(), QDate::currentDate(), Factura))) {
        buyers_.erase(RUTF_NIT.text());
        RUTF_NIT.clear();
        return;
    }
    NomCliente = b.name;
    RUTF_SUCURSAL = b.branches.value(0);
    RUTF_LIPR = b.list ? Value(b.list) : Value();
    if (!RUTF_ARTIC.isEmpty()) price();
}

Value Resales::ofPrefix(const char *column)
{
    Value found;
    CPreffac.eachRow([&] { if (CPreffac["PREF_PRE"].text() == RUTF_PREF.text()) found = CPreffac[column]; });
    return found;
}
bool Resales::withVat() { return ofPrefix("PREF_IVAINC").text() != "N"; }

// ---- what

const Resales::Article &Resales::known(const QString &code)
{
    const auto found = articles_.find(code);
    if (found != articles_.end()) return found->second;
    const Row r = fdm.Quorvan.row("select ARTI_EXIST, (select count(*) from ARTICULOS_PRODUCTO P where P.ARTI_COD = A.ARTI_COD) from ARTICULO A "
                                  "where ARTI_COD = ?", {code});
    return articles_[code] = {r[0] == "L", splitsKits && r[1].integer() > 0};
}

ArticleLine Resales::articleLine()
{
    return {.article = RUTF_ARTIC.text(), .unit = RUTF_UNIDAD.text(), .warehouse = RUTF_BODEGA.text(), .quantity = RUTF_CANT, .factor = RUTF_FACTOR,
        .list = int(RUTF_LIPR.integer()), .date = QDate::currentDate(), .type = Factura, .prefix = RUTF_PREF.text(),
        .pointOfSale = int(RUTF_PTVT.integer()), .withVat = withVat()};
}

// Who buys several articles is named once.
void Resales::article()
{
    for (Field *f : {&RUTF_ARTIC, &RUTF_UNIDAD, &RUTF_DESC, &RUTF_LOTE}) f->put({});
    if (RUTF_CODBAR.isEmpty()) return;
    if (const int above = CRuteroRfac.current() - 1; RUTF_NIT.isEmpty() && above >= 0) RUTF_NIT = RUTF_NIT.at(above);
    const auto found = articleData.valide_articulo(RUTF_CODBAR.text());
    if (!found) return RUTF_CODBAR.clear();
    if (found.state != "A") {
        fdm.mostrar_advertencia("El artículo está inactivo.");
        return RUTF_CODBAR.clear();
    }
    RUTF_ARTIC = found.code;
    RUTF_DESC = found.description;
    Value from = warehouse_;                              // else that of the point of sale
    if (from.isEmpty()) CPtoventa.eachRow([&] { if (CPtoventa["PTVT_ID"].value() == RUTF_PTVT.value()) from = CPtoventa["BODE_COD"]; });
    RUTF_BODEGA = from;
    RUTF_UNIDAD = found.unit;
}

void Resales::unit()
{
    if (RUTF_ARTIC.isEmpty() || RUTF_UNIDAD.isEmpty()) return;
    RUTF_FACTOR = articleData.factor_unidad(RUTF_ARTIC.text(), RUTF_UNIDAD.text());
    quantity();
}

void Resales::quantity()
{
    if (RUTF_ARTIC.isEmpty()) return;
    chooseLot();
    price();
}

// One that came back, where it is enough; else as any sale does.
void Resales::chooseLot()
{
    const QString article = RUTF_ARTIC.text();
    if (!known(article).lots || RUTF_CANT.amount() == 0 || (!RUTF_LOTE.isEmpty() && RUTF_LOTE != proposed_)) return;
    ArticleData::Lots taken;
    for (int i = 0; i < CRuteroRfac.loaded(); ++i)
        if (i != CRuteroRfac.current() && RUTF_ARTIC.at(i).text() == article)
            taken[RUTF_LOTE.at(i).text()] += RUTF_CANT.at(i).amount() * RUTF_FACTOR.at(i).amount();
    ArticleData::Lot chosen{{}, RUTF_CANT};
    for (const auto &[lot, back] : returned(article))
        if (chosen.name.isEmpty() && articleData.saldo_lote(article, RUTF_BODEGA.text(), lot) + back - taken[lot] >= Amount(RUTF_CANT * RUTF_FACTOR))
            chosen.name = lot;
    if (chosen.name.isEmpty()) chosen = articleData.seleccione_lote(articleLine(), taken);
    RUTF_LOTE.put(proposed_ = chosen.name);
    if (chosen.quantity != RUTF_CANT.amount()) RUTF_CANT.put(chosen.quantity);
}

void Resales::price()
{
    const ArticleLine line = articleLine();
    const Together ahead(fdm.Quorvan, {[&] { articleData.imptos_articulov(line); }, [&] { articleData.precio_articulo(line); }});
    const auto taxes = articleData.imptos_articulov(line);
    const auto found = articleData.precio_articulo(line);
    const bool exempt = buyer(RUTF_NIT.text()).exempt, byRates = known(line.article).kit && !taxes.relieved;
    const auto withoutVat = [&] {
        return byRates ? Sale::partsOfKit(line.article, found.value, line.date).withoutVat() : Amount(found.value / (1 + taxes.vat / 100));
    };
    RUTF_IVAPORC = exempt ? Amount() : taxes.vat;
    RUTF_CONSUMO = taxes.relieved ? Amount() : Amount(found.consumption.value_or(taxes.consumption) * RUTF_CANT * RUTF_FACTOR);
    RUTF_PRUNIT.put(exempt && line.withVat ? withoutVat() : found.value);
    calculate();
}

void Resales::calculate()
{
    if (RUTF_ARTIC.isEmpty()) return;
    SalesLine line{.ARTI_COD = RUTF_ARTIC.text(), .CANT = RUTF_CANT, .FACTOR = RUTF_FACTOR, .PRUNIT = RUTF_PRUNIT, .DTOPORC = RUTF_DTOPORC,
        .DTO1 = RUTF_DTO1, .DTO2 = RUTF_DTO2, .DTO3 = RUTF_DTO3, .IVAPORC = RUTF_IVAPORC, .CONSUMO = RUTF_CONSUMO.amount()};
    calcule_item(line, {.IVAINC = withVat(), .PTVT_ID = RUTF_PTVT.text(), .exempt = buyer(RUTF_NIT.text()).exempt}, rules);
    if (known(line.ARTI_COD).kit || rules.nationalTax) {
        const Row r = fdm.Quorvan.row("select IVAMONTO, CONSUMO, TOTAL from PRICED_LINE(?, ?, ?, ?, ?, ?, ?, ?, ?)",
            {RUTF_ARTIC, RUTF_CANT, RUTF_FACTOR, RUTF_PRUNIT, RUTF_DTOPORC, RUTF_LIPR, RUTF_PREF, RUTF_PTVT, RUTF_NIT});
        line.IVAMONTO = r[0].amount();
        line.CONSUMO = r[1].amount();
        line.TOTAL = r[2].amount();
    }
    for (const auto &[field, amount] : {std::pair(&RUTF_DTOMONTO, line.DTOMONTO), {&RUTF_IVAMONTO, line.IVAMONTO}, {&RUTF_CONSUMO, line.CONSUMO},
             {&RUTF_TOTAL, line.TOTAL}})
        field->put(Amount(amount));
}

// ---- what was paid at once (MAKE_ROAD_SALE stores the same)

void Resales::followPayments()
{
    std::map<QStringList, std::vector<int>> invoices;
    for (int i = 0; i < CRuteroRfac.loaded(); ++i) {
        QStringList same;
        for (const Field *f : {&RUTF_PREF, &RUTF_NIT, &RUTF_SUCURSAL, &RUTF_PTVT, &RUTF_VEND}) same << f->at(i).text();
        invoices[same].push_back(i);
    }
    std::map<int, Amount> paid;
    for (const auto &[same, rows] : invoices) {
        Amount total, part, given;
        const auto isPaid = [this](int row) { return RUTF_CANCELA.at(row).text() == "S"; };
        for (int row : rows) {
            total += RUTF_TOTAL.at(row).amount();
            if (isPaid(row)) part += RUTF_TOTAL.at(row).amount();
        }
        if (part == 0 || total == 0) continue;
        const Amount all = asked(rows);
        Amount soFar;
        for (int row : rows) {                            // they add up to what the receipt will bring, without cents where invoices have none
            if (!isPaid(row)) continue;
            soFar += RUTF_TOTAL.at(row).amount();
            const Amount upTo = soFar == total ? all : (all * soFar / total).rounded(std::max(0, -rules.totals));
            paid[row] = upTo - std::exchange(given, upTo);
        }
    }
    int row = 0;
    CRuteroRfac.changeEach([&] { RUTF_ABONO = paid[row++]; });
}

Amount Resales::asked(const std::vector<int> &rows)
{
    if (!invoice_) invoice_.emplace(Factura, fdmfact.TFacturas, fdmfact.TFacturadetalle, fdmfact.SCambieidfact);
    ImportedSale &s = *invoice_;
    const int first = rows.front();
    s.begin();
    s.PREF_PRE = RUTF_PREF.at(first);
    s.PTVT_ID = RUTF_PTVT.at(first);
    s.FECHA = QDate::currentDate();
    s.TERC_NIT = RUTF_NIT.at(first);
    takeConditions(s);
    takeWithholdings(s, fdmter.valide_retenCartera(s.TERC_NIT.text()));
    const auto add = [&s](const Value &item, const QString &reference, const Value &article, const Value &units, const Row &r = {}) {
        const auto sum = [&r](int column) { return r ? r[column] : Value(0); };
        s.CDetalle.append();
        for (const auto &[field, v] : {std::pair(&s.ITEM, item), {&s.REFERENCIA, Value(reference)}, {&s.ARTI_COD, article}, {&s.CANT, units},
                 {&s.line("DTOMONTO"), Value(0)}, {&s.IVAPORC, sum(1)}, {&s.line("IVAMONTO"), sum(2)}, {&s.CONSUMO, sum(3)}, {&s.line("INALCM"), sum(4)},
                 {&s.line("TOTAL"), sum(5)}})
            field->put(v);
        s.CDetalle.post();
    };
    int item = 0;
    for (int row : rows) {
        const auto of = [row](const Field &f) { return f.at(row); };
        QString kit;                                      // its lines say so, as on the invoice: taxes may go by it
        for (const Row &r : fdm.Quorvan.select(           // its parts withhold, each as its rate does
                 "select coalesce(K.ARTICLE, ?), L.VAT_RATE, L.VAT, L.CONSUMPTION, L.INALC, L.TOTAL, K.ARTICLE from PREFIJOS P "
                 "join CLIENTES C on C.TERC_NIT = ? left join KIT_BY_RATES(?, ?, current_date, PREF_IVAINC <> 'N', CLIE_EXENTO, P.PREF_PRE) K on true "
                 "left join LINE_AT_PRICE(coalesce(K.ARTICLE, ?), ?, coalesce(PART, ?), ?, P.PREF_PRE, ?, PREF_IVAINC <> 'N', CLIE_EXENTO, ?, ?) L on true "
                 "where TIDO_COD = 31 and P.PREF_PRE = ?",
                 {of(RUTF_ARTIC), of(RUTF_NIT), of(RUTF_ARTIC), of(RUTF_PRUNIT), of(RUTF_ARTIC), of(RUTF_CANT), of(RUTF_PRUNIT), of(RUTF_LIPR),
                     of(RUTF_PTVT), of(RUTF_DTOPORC), of(RUTF_FACTOR), of(RUTF_PREF)})) {
            if (!r[6].isNull() && kit.isEmpty()) {
                add(++item, ".t", of(RUTF_ARTIC), of(RUTF_CANT));
                kit = referenceTo(item);
            }
            add(++item, kit, r[0], of(RUTF_CANT), r);
        }
    }
    return s.foot.toPay();
}
