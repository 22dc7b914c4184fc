#include "services/dmfact.h"
#include "pending.h"
#include "services/dmter.h"
#include "shell/dm.h"
#include "shell/handoff.h"
#include "toolkit/form.h"
#include "toolkit/grid.h"
#include "toolkit/messages.h"
#include <QScopedValueRollback>

PendingDocuments::PendingDocuments(Sale &sale, ArticleEntry &entry, LineStock &stock, SaleFoot &foot, Field &name,
    std::vector<Origin> origins)
    : CONSOLIDA(sale.header("CONSOLIDA")), s(sale), rules(rulesOf(sale.type)), entry_(entry), stock_(stock), foot_(foot), nombre(name),
      ITEMORI(sale.line("ITEMORI", Kind::Integer)),
      origins_(std::move(origins)),
      updatesPrices_(*rules.takes && sale.setting("ACTUALIZAR PRECIOS AL TRAER DOCUMENTOS") == "SI"),
      checksCodes_(rules.checksCodes && sale.setting("VERIFICAR CODIGOS DEL PEDIDO") == "SI"),
      moreDiscounts_(Sale::on("FACTURAS", "COLUMNAS DE DESCUENTO POR ITEM ADICIONALES"))
{
    CONSOLIDA.onChange([this] { changed(); });
    if (*rules.takes) s.ARTI_COD.onChange([this] {
        if (s.taking) return;
        ITEMORI.clear();
        fixed_.remove(s.ITEM.integer());
    });
    s.CANT.onChange([this] { if (!s.taking) followQuantity(); });
    s.CDetalle.afterDelete([this] { if (!taken_ && s.CDetalle.isEmpty()) giveBackHeader(); });
    for (const Origin &o : origins_) {
        o.number.searches([this, &o](const QString &) { pick(o.type); return Value(); });
        o.number.onChange([this, &o] { typed(o); });
    }
}

const Origin *PendingDocuments::origin(SalesDocument type) const
{
    for (const Origin &o : origins_) if (o.type == type) return &o;
    return nullptr;
}

// ---- the list in the database

static void remove(int list, int type)
{
    if (!list) return;
    Transaction t(fdm.Quorvan);
    fdm.Quorvan.execute("delete from CONSOLIDE_FALTANTES where CEFA_ID = ? and CEFA_TIPODES = ?", {list, type});
    fdm.Quorvan.execute(
        "delete from CONSOLIDADO_FALTANTES where COFA_ID = ? and COFA_TIPODES = ? and COFA_CANTCR = 0", {list, type});
    t.commit();
}

// Each as its document has it, with what is left of a box in pieces, too.
Rows heldLines(const Value &list)
{
    return fdm.Quorvan.select(
        "select C.*, BASE_UNITS(COFA_CANT, COFA_FACTOR) UNITS, ARTI_UNIDAD, IVAINC, MONEDA, TRM, ENMONORI, "
        "IVAPORC, DTO1, DTO2, DTO3, CONSUMO / nullif(CANT * FACTOR, 0) CONSUMOU, "
        "iif(CONSUMO > 0, HOLDS_CONSUMPTION(COFA_TIPOORI, COFA_IDORI, COFA_ITEMORI), null) HELD_CONSUMPTION from CONSOLIDADO_FALTANTES C "
        "join ARTICULO A on A.ARTI_COD = C.ARTI_COD left join SALES_DOCUMENTS D on D.TIDO_COD = COFA_TIPOORI and D.ID = COFA_IDORI "
        "left join SALES_LINES L on L.TIDO_COD = COFA_TIPOORI and L.ID = COFA_IDORI and L.ITEM = COFA_ITEMORI "
        "where COFA_ID = ? and (COFA_CANT = 0 or BASE_UNITS(COFA_CANT, COFA_FACTOR) <> 0) order by COFA_ITEM",
        {list});
}

// Where it takes goods that its own orders have reserved.
static Rows reservedLines(const Value &list)
{
    return fdm.Quorvan.select("select ARTICLE, WAREHOUSE from RESERVED_FOR(?)", {list});
}

// The discount that its price may hold.
static Amount hidden(const Row &line)
{
    return fdm.Quorvan.value("select 100 * GIVEN_DISCOUNT(?, ?, ?) from RDB$DATABASE",
        {line["COFA_TIPOORI"], line["COFA_IDORI"], line["COFA_ITEMORI"]}).amount().rounded(2);
}

void PendingDocuments::changed()
{
    const int now = int(CONSOLIDA.integer());
    if (now != mine_) remove(std::exchange(mine_, now), s.type);
}

void PendingDocuments::forget() { remove(std::exchange(mine_, 0), s.type); }

void PendingDocuments::restart()
{
    mine_ = 0;
    last_.clear();
    header_.forget();
    follow(nullptr);
}

void PendingDocuments::resume()
{
    mine_ = int(CONSOLIDA.integer());
    const Rows lines = heldLines(CONSOLIDA);
    follow(lines.empty() ? nullptr : origin(SalesDocument(lines.front()["COFA_TIPOORI"].integer())), lines);
    for (const Origin &o : origins_) last_[o.type] = o.number.text();
    fromMoved_ = moved_;
    if (mine_ && s.header("ID").integer() == 0 && takes("ADICIONAL")) foot_.resume(feet(mine_));
}

// What the lines do to the stock depends on where they come from.
void PendingDocuments::follow(const Origin *o, const Rows &lines)
{
    taken_ = o;
    agreed_.clear();
    summed_.clear();
    for (const Row &l : lines) agreed_ << l["ARTI_COD"].text();
    moved_ = o && o->movedStock &&
             fdm.Quorvan.value("select iif(MOVES_GOODS(?), 'S', 'N') from RDB$DATABASE", {CONSOLIDA}).text() == "N";
    s.movesStock = !moved_ && s.movesGoods();
    s.reserved.clear();
    if (o && !moved_) for (const Row &r : reservedLines(CONSOLIDA)) s.reserved.emplace(r[0].text(), r[1].text());
    s.BODE_COD.readOnly = moved_ || (o && o->type == Factura) ||
                          (rules.sells && !Sale::on("DOCUMENTOS", "PERMITIR CAMBIAR BODEGA POR ITEM"));
    fixed_.clear();
    picked_ = fromMoved_ = false;                         // until its own lines are here
    onlyOrdered_ = checksCodes_ && o && o->type == Pedido;
}

// Lines whose goods have left go with their note: they would leave a second time.
void PendingDocuments::letGo(Foot foot)
{
    if (!taken_) return;
    if (fromMoved_) s.deleteLines();
    if (taken_->number.text() == last_[taken_->type]) taken_->number.put({});
    last_.erase(taken_->type);
    if (foot == Emptied && takes("ADICIONAL")) foot_.agree({}, Amount());
    if (foot == Emptied && (s.CDetalle.isEmpty() || !isHis())) giveBackHeader();
    follow(nullptr);
    CONSOLIDA = 0;
}

void PendingDocuments::release(bool ask)
{
    if (CONSOLIDA.integer() == 0) return giveBackHeader();                // he gave it up, and its lines stayed
    if (ask && !fromMoved_ && !s.CDetalle.isEmpty() &&    // before the header is given back: lines keep its currency
        ::ask(
            "Hay un documento relacionado previamente digitado se perderá la relacion con este documento, adicionalmente se recomienda borrar "
            "los items. Desea borrar los items previamente digitados?"))
        s.deleteLines();
    letGo();
    for (const Origin &o : origins_) o.number.put({});
    last_.clear();
}

bool PendingDocuments::replaceLines(const QString &question)
{
    s.CDetalle.leave();
    if (!s.CDetalle.isEmpty() && !ask(question)) return false;
    s.deleteLines();
    return true;
}

// ---- several documents, picked

Row findDocument(SalesDocument type, const QString &typed)
{
    const DocumentRules &t = rulesOf(type);
    return fdm.Quorvan.row(
        QString("select D.*, PREF_PRE || %1NUMERO DOCUMENTO from %2 D where PREF_PRE = ? and %1NUMERO = ? and %1ID <> 0")
            .arg(t.header, t.table),
        {typed.chopped(std::min<qsizetype>(t.digits, typed.size())).toUpper(), typed.right(t.digits)});
}

Form::Result pickDocument(const Sale &s, SalesDocument type)
{
    handoff.tipo_documento = QString::number(type);
    handoff.tipo_destino = QString::number(s.type);
    handoff.fecha_documento = s.FECHA.text();
    fdmter.nit_documentos = s.TERC_NIT.text();
    fdmter.sucursal_documentos = s.SUCURSAL.text();
    const auto picker = Form::make("Tfdocxcliente");
    return picker ? picker->exec() : Form::Abort;
}

// A note takes all its goods from the stock, or none.
static bool movedInPart(int invoices)
{
    return fdm.Quorvan
               .value("select count(distinct iif(exists(select * from MOVIMIENTO_ARTICULO where MVAR_TIPODOC = COFA_TIPOORI "
                      "and MVAR_IDREF = COFA_IDORI), 'S', 'N')) from CONSOLIDADO_FALTANTES "
                      "where COFA_ID = ? and IS_GOODS(ARTI_COD)",
                   {invoices})
               .integer() > 1;
}

void PendingDocuments::pick(SalesDocument type)
{
    const Origin &o = *origin(type);
    const Form::Result answer = pickDocument(s, type);
    if (answer == Form::Cancel) {                         // one of them
        o.number.put(std::exchange(handoff.documentos_elegidos, {}));
        return typed(o);
    }
    const int list = std::exchange(handoff.id_consolidacion, 0);
    const bool apart = answer == Form::Ok && type == Factura && movedInPart(list);
    if (apart) tell("Unas facturas ya descargaron el inventario y otras no. Haga una remisión para cada grupo.");
    if (answer != Form::Ok || !list || apart || !replaceLines("Perderá los items previamente digitados, Continuar?")
        || (o.movedStock && !s.billsDelivered()))
        return remove(list, s.type);
    const DocumentRules &t = rulesOf(type);
    const Rows documents = fdm.Quorvan.select(
        QString("select D.* from CONSOLIDE_FALTANTES join %2 D on %1ID = CEFA_IDORI where CEFA_ID = ? order by CEFA_ITEM").arg(t.header, t.table),
        {list});
    letGo();
    header_.take(takenHere(), [&] { copyHeader(o, documents, list); });
    CONSOLIDA = list;
    const Rows lines = heldLines(list);
    follow(&o, lines);
    picked_ = true;
    QString numbers;
    for (const Row &d : documents) numbers += d["PREF_PRE"].text() + d[qPrintable(QString(t.header) + "NUMERO")].text() + rules.between;
    o.number.put(numbers.left(30));
    last_[type] = o.number.text();
    const bool sum = Sale::on("DOCUMENTOS", "SUMAR CANTIDADES PENDIENTES AL CONSOLIDAR DOCUMENTOS");
    bring(lines, sum ? Sum : Several);
    if (s.lineas) s.lineas->setFocus();
}

// ---- one document, typed

void PendingDocuments::typed(const Origin &o)
{
    const QString number = o.number.text();
    if (number == last_[o.type]) return;
    if (picked_ && rules.keepsPicked && !number.isEmpty() && o.type != Cotizacion) return;
    // Beside the lines that were taken, the customer's own number comes, changes and goes.
    const bool beside = taken_ && &o != taken_;
    if (beside && number.isEmpty()) { last_.erase(o.type); return; }
    const bool own = beside && o.validates && s.setting(o.validates) != "SI" && !findDocument(o.type, number);
    const auto keep = [&] { if (!own) o.number.put(last_[o.type]); };
    if (rules.asksFirst && CONSOLIDA.integer() != 0 &&
        choose(
            QString(
                "Va a perder la relación con el documento previamente traído lo cual afectará el control de faltantes. Para conservar la "
                "relación seleccione NO, para reemplazarla por %1 actual seleccion ACEPTAR")
                .arg(o.here),
            {Answer::Ok, Answer::No}) != Answer::Ok) {
        keep();
        last_[o.type] = o.number.text();
        return;
    }
    if (number.isEmpty()) letGo();
    else if (!take(o) && CONSOLIDA.integer() != 0) {      // the lines stay, and so does where they come from
        if (rules.asksFirst && !o.number.isEmpty()) letGo();           // unless the customer's own number takes its place
        else keep();
    }
    last_[o.type] = o.number.text();
    if (!s.CDetalle.isEmpty() && s.lineas) s.lineas->setFocus();
}

// A number stays in its box when its document was taken, or when it is none of ours: the customer may have his own.
bool PendingDocuments::take(const Origin &o)
{
    const DocumentRules &t = rulesOf(o.type);
    const auto refuse = [&] { o.number.put({}); return false; };
    const Row document = findDocument(o.type, o.number.text());
    const auto column = [&](const char *name) { return document[qPrintable(QString(t.header) + name)]; };
    if (!document || column("ANULADO").text() != "N" || (o.approved && column("APROBADO").text() != "S")) {
        const bool refuses = o.validates && s.setting(o.validates) == "SI";
        if (refuses) tell(o.unknown);
        return refuses || document ? refuse() : false;
    }
    if (!mayTake(s, document)) {
        tell("El documento indicado pertenece a otro cliente.");
        return refuse();
    }
    const int list = fdmfact.consolide_pendientes(o.type, {column("ID")}, s.type);
    const Together ahead(fdm.Quorvan, {[&] { heldLines(list); }, [&] { reservedLines(list); }});
    const Rows lines = heldLines(list);
    const QString items = QString(o.here).startsWith("el ") ? "l " + QString(o.here).mid(3) : " " + QString(o.here);
    if (lines.empty()) tell(rules.exhausted);
    if (lines.empty() || !replaceLines(QString(rules.replaces).arg(items)) || (o.movedStock && !s.billsDelivered())) {
        remove(list, s.type);
        return refuse();
    }
    letGo();
    o.number.put(document["DOCUMENTO"]);
    header_.take(takenHere(), [&] { copyHeader(o, {document}, list); });
    CONSOLIDA = list;
    follow(&o, lines);
    if (!onlyOrdered_) bring(lines, One);
    return true;
}

// A cash sale's document may be taken by whoever turns out to have bought.
bool mayTake(const Sale &s, const Row &document)
{
    const QString nit = document["TERC_NIT"].text();
    return nit == s.TERC_NIT.text()
        || (Sale::on("DOCUMENTOS", "TRAER DOCUMENTOS PENDIENTES DEL CLIENTE DE CONTADO EN DOCUMENTOS DE OTROS CLIENTES")
            && fdm.Quorvan.value("select count(*) from PUNTO_VENTA where TERC_NIT = ?", {nit}).integer() > 0);
}

// What a quotation calls its delivery is a text; an order has that, too, beside the date.
static QString columnIn(SalesDocument type, const QString &name)
{
    static const QMap<QString, QString> quotation{{"ENTREGA", ""}, {"ENTR", "ENTREGA"}, {"DTOPOR", "DTOPORC"}};
    return type == Cotizacion ? quotation.value(name, name) : name;
}

bool PendingDocuments::takes(const char *name) const { return QString(rules.takes).split(' ').contains(name); }

Field *PendingDocuments::here(const QString &name)
{
    if (name == "DIASCR") return s.credit;
    if (name == "NOMTERC" && !s.cliente.anybody) return &nombre;
    return s.pie.find(qPrintable(name));
}

std::vector<Field *> PendingDocuments::takenHere()
{
    std::vector<Field *> all;
    for (const QString &name : QString(rules.takes).split(' ')) all.push_back(here(name));
    return all;
}

bool PendingDocuments::isHis() const { return s.cliente.nit == s.TERC_NIT.text(); }

// Of several documents, all in which they agree.
void PendingDocuments::copyHeader(const Origin &o, const std::vector<Row> &documents, int list)
{
    const auto theirs = [&](const char *name) {           // null where their table has no such column
        const QString own = columnIn(o.type, name);
        Value common;
        for (const Row &d : documents) {
            Value value;
            for (const QString &column : {own, rulesOf(o.type).header + own})
                if (const auto i = d.names->indexOf(column); i >= 0) value = d[int(i)];
            if (&d != &documents.front() && value != common) return Value();
            common = value;
        }
        return common;
    };
    const auto value = [&](const char *name) { return takes(name) ? theirs(name) : Value(); };
    const auto copy = [&](std::initializer_list<const char *> names) {
        for (const char *name : names) if (Field *f = here(name); f && !value(name).isNull()) *f = value(name);
    };
    const bool his = theirs("TERC_NIT").text() == s.TERC_NIT.text();
    if (!value("NEGOCIO").isEmpty()) {
        QScopedValueRollback taking(s.taking, true);
        copy({"NEGOCIO"});
    }
    if (his) copy({"SUCURSAL"});
    if (Sale::originCurrency()) copy({"MONEDA"});
    else s.MONEDA = 0;
    if (s.MONEDA.integer() == 0) s.takeRate();            // 1, whatever was typed
    else if (!s.hasRate()) s.takeRate(documents.back()[qPrintable(QString(rulesOf(o.type).header) + "TRM")]);
    copy({"PROY", "CENTRO", "SUBC", "DESPACHO", "ENTREGA", "ENTR", "TIPOENTREGA", "TEPA_COD", "TEEN_COD", "REFERENCIA"});
    if (takes("ADICIONAL")) {
        std::optional<Amount> percentage;
        const AgreedFeet agreed = feet(list, &percentage);
        foot_.agree(agreed, percentage);
    }
    copy({"DIASCR"});
    if (his) copy({"NOMTERC"});
    copy({"OBS"});
    const Value seller = s.VEND_COD;
    s.VEND_COD.clear();                                   // the point of sale may have sellers of its own
    s.takePointOfSale(value("PTVT_ID"));
    s.takeSeller(seller);
    s.takeSeller(value("VEND_COD"));
}

// What another customer brings stays, and lines keep the currency of their prices.
void PendingDocuments::giveBackHeader()
{
    if (header_.isEmpty()) return;
    const bool his = isHis(), priced = !s.CDetalle.isEmpty();
    const std::set<const Field *> brought{&s.SUCURSAL, &s.VEND_COD, here("NOMTERC"), s.credit};
    QScopedValueRollback taking(s.taking, true);          // a project brings nothing else
    header_.giveBack([&](const Field &f) { return !his && brought.contains(&f); }, priced ? &s.MONEDA : nullptr);
    if (!priced) s.takeRate();
}

// What they had agreed on at their foot. percentage: the discount in which all of them agree; none: each has its own.
AgreedFeet PendingDocuments::feet(int list, std::optional<Amount> *percentage)
{
    AgreedFeet all;
    bool same = true;
    std::optional<Amount> common;
    const auto agreed = [list] { return fdm.Quorvan.select("select * from AGREED_FEET(?)", {list}); };
    const auto lines = [list] { return fdm.Quorvan.select("select * from AGREED_FOR(?)", {list}); };
    const Together ahead(fdm.Quorvan, {agreed, lines});
    for (const Row &r : agreed()) {
        const auto money = [&](Amount local) { return Amount(ours(local, {r["CURRENCY"], r["RATE"], "N"})); };
        const auto left = [&](const char *name) {
            const Amount all = r[name].amount(), rest = all - r[qPrintable(QString("OTHERS_") + name)].amount();
            return money((rest < 0) == (all < 0) ? rest : Amount());
        };
        AgreedFoot &f = all.feet.emplace_back(AgreedFoot{.type = int(r["TYPE"].integer()), .id = int(r["ID"].integer()),
            .goods = money(r["GOODS"].amount()), .charged = money(r["OTHERS_GOODS"].amount()), .ADICIONAL = left("ADICIONAL"), .EXTRA = left("EXTRA")});
        const FootRules theirs = salesRules(SalesDocument(f.type)).foot;
        if (theirs.discountOfLines) continue;             // it took none of its own
        const Amount rate = r["DTOPOR"].amount(), discount = r["DTOMONTO"].amount(), computed = r["GOODS"].amount() * rate / 100,
                     rounding = std::max(Amount::scaled(1, -std::clamp(theirs.totals, -4, 5)), Amount(r["RATE"].amount() / 50));
        if (discount == 0 || (rate != 0 && discount - computed <= rounding && computed - discount <= rounding)) f.percentage = rate;
        else { f.DTOMONTO = money(discount); f.left = left("DTOMONTO"); }
        same &= f.percentage && common.value_or(rate) == rate;
        common = rate;
    }
    for (const Row &r : lines()) {
        const auto of = std::ranges::find_if(all.feet, [&](const AgreedFoot &f) { return f.type == r["TYPE"].integer() && f.id == r["ID"].integer(); });
        all.lines.push_back({int(r["ITEM"].integer()), r["ARTICLE"].text(), r["UNITS"].amount(), r["VALUED"].amount(), size_t(of - all.feet.begin())});
    }
    if (percentage && same) *percentage = common.value_or(0);
    return all;
}

void PendingDocuments::store() { if (CONSOLIDA.integer() != 0) foot_.storeAgreed(); }

// ---- their lines

// What is left of a box is sold by the piece, and so are lines that are summed.
bool PendingDocuments::inPieces(const Row &line, Manner manner)
{
    const Amount left = line["COFA_CANT"].amount();
    return manner == Sum || (line["COFA_FACTOR"].amount() > 1 && left != left.truncated());
}

Amount PendingDocuments::quantity(const Row &line, Manner manner)
{
    return line[inPieces(line, manner) ? "UNITS" : "COFA_CANT"].amount();
}

Amount PendingDocuments::quantity(const Rows &lines, Manner manner)
{
    Amount all;
    for (const Row &line : lines) all += quantity(line, manner);
    return all;
}

// As it was typed there.
QString PendingDocuments::code(const Row &line, Manner manner)
{
    return line[manner == Sum || line["COFA_CODBAR"].isEmpty() ? "ARTI_COD" : "COFA_CODBAR"].text();
}

Exact PendingDocuments::share(const Row &line, const Rows &lines, Manner manner)
{
    const Amount all = quantity(lines, manner);
    return all == 0 ? 1 / Amount(int(lines.size())) : quantity(line, manner) / all;
}

// What all lines ask about their articles, in one answer.
Together PendingDocuments::foresee(const std::vector<Rows> &lines, Manner manner)
{
    Sale::Questions questions{[this] { fdmter.cupo_credito(s.TERC_NIT.text()); }};
    for (const Rows &taken : lines) {
        const Row &from = taken.front();
        const bool piece = inPieces(from, manner);
        ArticleLine line = s.articleLine();
        line.article = from["ARTI_COD"].text();
        line.unit = from[piece ? "ARTI_UNIDAD" : "COFA_UNIDAD"].text();
        line.factor = piece ? 1 : from["COFA_FACTOR"].amount();
        line.warehouse = takesWarehouse(manner) && !from["COFA_BODEGA"].isEmpty() ? from["COFA_BODEGA"].text() : s.warehouse();
        line.list = int((from["COFA_LISTA"].isEmpty() ? Value(s.cliente.list) : from["COFA_LISTA"]).integer());
        line.quantity = quantity(taken, manner);
        questions.push_back([code = line.article] { articleData.valide_articulov(code); });
        for (const Row &l : taken)
            if (updatesPrices_) questions.push_back([&l] { hidden(l); });
            else questions.push_back([this, &l, list = line.list] { risen(l, list); });
        std::ranges::copy(s.questions(line), std::back_inserter(questions));
        if (stock_.asks()) questions.push_back([this, line] { stock_.enough(line); });
    }
    return Together(fdm.Quorvan, questions);
}

// Each becomes a line, or all of one article together. A line of one document whose goods lack is left out, as the user is told.
void PendingDocuments::bring(const Rows &pending, Manner manner)
{
    std::vector<Rows> lines;
    for (const Row &line : pending) {
        const auto same = std::ranges::find_if(lines, [&](const Rows &l) {
            return manner == Sum && l.front()["ARTI_COD"].text() == line["ARTI_COD"].text() && line["ARTI_COD"].text() != ".t";
        });
        if (same == lines.end()) lines.emplace_back().push_back(line);
        else same->push_back(line);
    }
    QStringList inactive, impossible, others;
    const bool zero = Sale::on("DOCUMENTOS", "PERMITIR CANTIDADES EN CERO"), negative = Sale::on("DOCUMENTOS", "PERMITIR CANTIDADES NEGATIVAS EN DOCUMENTOS");
    {
        QScopedValueRollback taking(s.taking, true), remembers(stock_.remembers, manner != Several);
        const Together ahead = foresee(lines, manner);
        for (const Rows &taken : lines) {
            const QString article = taken.front()["ARTI_COD"].text(), name = taken.front()["COFA_DESCITE"].text();
            if (manner == Sum && s.movesStock && s.article(article).lots) {
                s.CDetalle.last();
                return tell(
                    "Al manejar existencias por lo lotes, no prodra sumar las cantidades pendientes al consolidar.\n"
                    "Asegurece de que el valor de la prodiedad este en NO.");
            }
            const Amount sold = quantity(taken, manner);
            if ((sold == 0 && !zero) || (sold < 0 && !negative)) { impossible << name; continue; }
            stock_.lacking.clear();
            if (!others.isEmpty() || !can([&] { s.CDetalle.append(); })) { others << name; continue; }
            if (!entry_.take(article, code(taken.front(), manner), moved_)) {
                s.CDetalle.cancel();
                inactive << name;
                continue;
            }
            fill(taken, manner);
            if (manner == Sum && rules.locksSums) fixed_ << s.ITEM.integer();
            if (stock_.lacking.isEmpty()) { s.CDetalle.post(); continue; }
            s.CDetalle.cancel();
            if (manner != Sum) continue;
            tell("La existencia del articulo " + article +
                 " es insuficiente. Se cancelará la consolidación. Intente de nuevo con menos documentos o "
                 "incremente la existencia.");
            return s.deleteLines();
        }
    }
    fromMoved_ = moved_;
    const auto named = [](const QStringList &all) {       // a long list would be higher than the screen
        const qsizetype more = all.size() - 10;
        return all.mid(0, 10).join(", ") + (more > 0 ? QString(" y %1 más").arg(more) : QString());
    };
    if (!inactive.isEmpty()) tell("No se trajeron artículos que están inactivos: " + named(inactive));
    if (!impossible.isEmpty()) tell("No se trajeron items cuya cantidad no se permite aquí: " + named(impossible));
    if (!others.isEmpty()) tell("No caben más items en el documento. Faltaron: " + named(others));
}

static Exact less(Amount percent) { return 1 - percent / 100; }
static Amount rateOf(const Value &rate) { return rate.amount() == 0 ? 1 : rate.amount(); }

// What was agreed in dollars stays as many dollars, at whatever rate it is charged.
Exact PendingDocuments::ours(Amount stored, const Agreed &in) const
{
    const Exact local = stored * (in.own.text() == "S" ? rateOf(in.rate) : 1);
    return local / rateOf(in.currency.integer() == s.MONEDA.integer() ? in.rate : s.TRM.value());
}

// Gives a line here the discounts for which it has columns. The others are part of its price: what they leave of that.
Exact PendingDocuments::discounts(SalesLine &here, const Row &line, Manner manner) const
{
    const Amount all[] = {line["COFA_DTOITE"].amount(), line["DTO1"].amount(), line["DTO2"].amount(), line["DTO3"].amount()};
    Amount *const columns[] = {&here.DTOPORC, &here.DTO1, &here.DTO2, &here.DTO3};
    const int kept = manner == Sum ? 0 : s.rules.cascade && moreDiscounts_ ? 4 : 1;
    Exact left = Amount(1);
    for (int i = 0; i < 4; ++i) {
        *columns[i] = i < kept ? all[i] : Amount();
        if (i >= kept) left = left * less(all[i]);
    }
    return left;
}

// What one unit or piece costs here, as it was agreed on.
Amount PendingDocuments::price(const Row &line, Manner manner) const
{
    auto [header, sold] = s.current();
    const bool withVat = line["IVAINC"].text() != "N";
    const Amount vat = line["IVAPORC"].amount();
    sold.PRUNIT = ours(line["COFA_PRUNIT"].amount(), {line["MONEDA"], line["TRM"], line["ENMONORI"]});
    if (header.exempt && withVat && vat != 0) sold.PRUNIT = s.withoutVat(sold.PRUNIT, vat);
    sold.IVAPORC = s.vatOfLine(sold.PRUNIT);
    const Exact left = discounts(sold, line, manner);
    sold.PRUNIT = sold.PRUNIT / (inPieces(line, manner) ? line["COFA_FACTOR"].amount() : 1) * left;
    const Value &held = line["HELD_CONSUMPTION"];
    return agreedPrice(sold, header, {withVat, held.isNull() ? s.rules.consumptionInPrice : held.integer() != 0}, s.rules);
}

// Where nobody sells below a list: how many times as much that asks today, if it is more. None: the line has no list.
std::optional<Exact> PendingDocuments::risen(const Row &line, int list) const
{
    const auto floor = s.lowestList(list);
    if (floor == 0) return {};
    const Row prices = !floor ? Row() : fdm.Quorvan.row("select AGREED, LISTED from AGREED_AND_LISTED(?, ?, ?, ?, ?, ?)",
        {line["COFA_TIPOORI"], line["COFA_IDORI"], line["COFA_ITEMORI"], *floor, s.PTVT_ID, fdm.sucursal});
    const Amount agreed = prices ? prices[0].amount() : 0;
    return agreed != 0 && agreed < prices[1].amount() ? prices[1].amount() / agreed : Exact(Amount(1));
}

// Several lines cost what they have together; of less than that, the first ones are sold.
void PendingDocuments::takePrice(const Rows &lines, Manner manner)
{
    const Amount sold = s.CANT;
    const bool some = sold > 0 && sold < quantity(lines, manner);
    Amount agreed, least, left = sold;
    for (const Row &line : lines) {
        const Amount units = some ? std::clamp(quantity(line, manner), Amount(), left) : Amount();
        left -= units;
        const Amount part = price(line, manner) * (some ? units / sold : share(line, lines, manner));
        const auto more = risen(line, int(s.LIPR_COD.integer()));
        if (!more) return entry_.charge(part, {});
        agreed += part;
        least += part * *more;
    }
    entry_.charge(agreed, least);
}

// Unless somebody typed another price.
void PendingDocuments::followQuantity()
{
    const auto sum = summed_.find(s.ARTI_COD.text());
    if (sum == summed_.end() || updatesPrices_ || s.CANT.amount() <= 0 || s.PRUNIT.amount() != sum->second.price) return;
    takePrice(sum->second.lines, Sum);
    sum->second.price = s.PRUNIT;
}

// After its discounts.
static Exact paid(const SalesLine &l) { return less(l.DTOPORC) * less(l.DTO1) * less(l.DTO2) * less(l.DTO3); }

// At today's price the discounts that several lines would have one by one become one.
void PendingDocuments::takeDiscounts(const Rows &lines, Manner manner, bool listed)
{
    const bool merged = listed && manner == Sum;
    SalesLine here;
    Amount percent;
    for (const Row &line : lines) {
        discounts(here, line, merged ? One : manner);
        if (listed && Amount(paid(here)) == 1) here.DTOPORC = hidden(line);           // a list's price has none
        percent += (100 - 100 * paid(here)) * share(line, lines, manner);
    }
    if (merged) here = {.DTOPORC = percent};
    s.DTOPORC = here.DTOPORC;
    for (auto [name, discount] : {std::pair("DTO1", here.DTO1), {"DTO2", here.DTO2}, {"DTO3", here.DTO3}})
        if (Field *f = s.linea.find(name); f && moreDiscounts_) *f = discount;
    if (listed && lines.front()["COFA_TIPOORI"].integer() != Pedido) entry_.takeFurtherDiscounts();       // it has none of its own
}

// A note delivers from where its order or invoice says. Goods that have left did so from there, whoever bills them.
bool PendingDocuments::takesWarehouse(Manner manner) const { return manner == Several || s.type == Remision || moved_; }

// The article stands there already. Several lines of one article are sold by the piece, at the value that they have together.
void PendingDocuments::fill(const Rows &lines, Manner manner)
{
    const Row &line = lines.front();
    const auto take = [&](Field &f, const char *name) { if (!line[name].isEmpty()) f = line[name]; };
    const bool piece = inPieces(line, manner);

    ITEMORI = lines.size() == 1 ? line["COFA_ITEM"] : Value();
    if (takesWarehouse(manner)) take(s.BODE_COD, "COFA_BODEGA");
    s.UNIDAD = line[piece ? "ARTI_UNIDAD" : "COFA_UNIDAD"];
    s.FACTOR = piece || line["COFA_FACTOR"].amount() == 0 ? Value(1) : line["COFA_FACTOR"];
    take(s.LIPR_COD, "COFA_LISTA");
    if (!updatesPrices_ && !line["CONSUMOU"].isNull())
        entry_.CONSUMOU = Amount(ours(line["CONSUMOU"].amount(), {line["MONEDA"], line["TRM"], line["ENMONORI"]}));
    s.CANT = quantity(lines, manner);
    const bool listed = updatesPrices_ && s.PRUNIT.amount() != 0;         // else no list has it
    if (!listed) takePrice(lines, manner);
    if (lines.size() > 1) summed_[line["ARTI_COD"].text()] = {lines, s.PRUNIT};
    takeDiscounts(lines, manner, listed);
    s.DESC = line["COFA_DESCITE"];
    s.OBS = line["CODE_OBSIT"];
    if (line["CODE_REF"].text() != ".t") s.REFERENCIA = line["CODE_REF"];      // a kit is split anew
    if (s.article().lots) take(stock_.LOTE, "COFA_LOTE");
}

// ---- what the documents hold

void PendingDocuments::checkArticle()
{
    if (CONSOLIDA.integer() == 0 || !(checksCodes_ || fromMoved_)) return;
    Rows lines = heldLines(CONSOLIDA);
    std::erase_if(lines, [this](const Row &l) { return l["ARTI_COD"].text() != s.ARTI_COD.text(); });
    if (lines.size() == 1) {
        QScopedValueRollback taking(s.taking, true);
        return fill(lines, One);
    }
    if (!lines.empty()) return;
    if (fromMoved_) {                                     // the line stays as it was
        tell("No se encontró el artículo en el documento relacionado.");
        s.CDetalle.cancel();
        throw Cancelled();
    }
    tell("El artículo indicado no fue pedido.");
    s.ARTI_COD.clear();
    s.CODBAR.clear();
}

bool PendingDocuments::agreedOn(const QString &article) const
{
    return CONSOLIDA.integer() != 0 &&
           fdm.Quorvan
                   .value("select count(*) from (select CEFA_TIPOORI TYPE, CEFA_IDORI ID from CONSOLIDE_FALTANTES where CEFA_ID = ? "
                          "union select TYPE, ID from AGREED_FEET(?)) D left join SALES_LINES L on L.TIDO_COD = TYPE and L.ID = D.ID "
                          "where ARTI_COD = ?",
                       {CONSOLIDA, CONSOLIDA, article})
                   .integer() > 0;
}

bool allowsMore() { return Sale::setting("DOCUMENTOS", "PERMITIR CANTIDADES MAYORES AL DOCUMENTO ORIGINAL") != "NO"; }

// What the program adds itself was never ordered: the rates of a kit, the freight.
Excess excess(Sale &s, const Rows &lines)
{
    std::map<QString, Amount> held, sold;
    for (const Row &l : lines) held[l["ARTI_COD"].text()] += l["UNITS"].amount();
    s.CDetalle.eachRow([&] { sold[s.ARTI_COD.text()] += s.CANT * s.FACTOR; });
    sold.erase(Sale::setting("FACTURAS", "CODIGO ARTICULO PARA FACTURA DE VENTA AUTOMATICA POR FLETE"));
    for (const auto &[article, quantity] : sold) {
        if (article.startsWith(".t")) continue;
        if (!held.contains(article)) return {article, "No se encontró el artículo en el documento relacionado."};
        if (held[article] < 0 ? quantity < held[article] : quantity > held[article])
            return {article, "la Cantidad del articulo " + article + " es mayor que la digitada en el documento original.", true};
    }
    return {};
}

// Who orders may want more than was quoted.
void PendingDocuments::checkQuantities()
{
    if (s.type == Pedido || CONSOLIDA.integer() == 0 || allowsMore()) return;
    const Excess more = excess(s, heldLines(CONSOLIDA));
    if (more.article.isNull()) return;
    s.CDetalle.locate(s.ARTI_COD, more.article);
    if (more.listed) s.CANT = 0;
    refuseAt(more.listed ? s.CANT : s.CODBAR, more.why);
}

void PendingDocuments::checkNumbers()
{
    if (taken_ && !fromMoved_) {                          // documents of which nothing is sold are not named
        bool some = false;
        s.CDetalle.eachRow([&] { some |= agreed_.contains(s.ARTI_COD.text()); });
        if (!some) letGo(Kept);                           // what is seen is stored
    }
    for (const Origin &o : origins_) {
        if (!o.validates || o.number.isEmpty() || s.setting(o.validates) != "SI" || &o == taken_) continue;
        const QString what = QString(o.here).section(' ', 1);
        refuseAt(o.number, "El número de " + what + " indicado no corresponde al documento traído.");
    }
}
