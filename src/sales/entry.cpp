#include "entry.h"
#include "stock.h"
#include "services/dmfact.h"
#include "shell/devices.h"
#include "shell/dm.h"
#include "shell/handoff.h"
#include "toolkit/form.h"
#include "toolkit/grid.h"
#include "toolkit/textfile.h"
#include <QScopedValueRollback>

static bool documents(const char *property) { return Sale::on("DOCUMENTOS", property); }

// The parts of a kit are no articles of their own: they follow its price and discounts.
static bool isPart(const Sale &s) { return s.ARTI_COD.text().startsWith(".t"); }

ArticleEntry::ArticleEntry(Sale &sale)
    : NomLista(sale.CDetalle["NomLista"]), BARRAS(sale.CPantalla.memory("BARRAS", Kind::Text)),
      DESCORTA(sale.CPantalla.memory("DESCORTA", Kind::Text)),
      CONSUMOU(sale.CDetalle.memory("CONSUMOU", Kind::Amount)), s(sale), sells(rulesOf(sale.type).sells),
      zeroQuantity(documents("PERMITIR CANTIDADES EN CERO")), zeroPrice(documents("PERMITIR PRECIOS EN CERO")),
      negative(documents("PERMITIR CANTIDADES NEGATIVAS EN DOCUMENTOS")),
      otherLists(documents("SUGERIR OTRAS LISTAS CUANDO LA LISTA DEL CLIENTE NO TIENE PRECIO ASIGNADO")),
      extraDiscounts(Sale::on("FACTURAS", "COLUMNAS DE DESCUENTO POR ITEM ADICIONALES")),
      ownWarehouse((s.type == Factura || s.type == Remision) &&
                   documents("ASIGNAR BODEGA CON EXISTENCIA AUTOMATICAMENTE AL FACTURAR CADA ARTICULO")),
      nationalTax(Sale::on("ARTICULOS", "RESPONSABLE DEL IMPUESTO NACIONAL AL CONSUMO")),
      shortNames(Sale::on("ARTICULOS", "MOSTRAR DESCRIPCION CORTA EN LUGAR DE CODIGO DE BARRAS EN BUSQUEDA DE ARTICULOS")),
      repeated(Sale::setting("DOCUMENTOS", "PERMITIR VARIAS OCURRENCIAS DEL MISMO ARTICULO EN UN DOCUMENTO")),
      maximumDiscount(Sale::setting("DOCUMENTOS", "VALIDAR DESCUENTO MAXIMO POR CLIENTE"))
{
    CListas.from(articleData.TListprecios).open();
    CListapre.from(articleData.QListapre);
    s.CDetalle.lookup("NomLista", s.LIPR_COD, CListas["LIPR_COD"], CListas["LIPR_NOM"]);

    s.CODBAR.searches([this](const QString &words) { buscar(words); return Value(); });
    s.CODBAR.onChange([this] { article(); });
    s.ARTI_COD.onChange([this] { chosen(); });
    s.DESC.onChange([this] { describe(); });
    s.UNIDAD.onChange([this] { unit(); });
    s.CANT.onChange([this] { quantity(); });
    s.line("CAJAS").onChange([this] { isPossible(s.line("CAJAS")); });
    s.LIPR_COD.onChange([this] { list(); });
    s.PRUNIT.onChange([this] { unitPrice(); });
    s.DTOPORC.onChange([this] { discount(); });
    s.REFERENCIA.onChange([this] {                        // nobody else makes a line one without value
        if (Field::taking == &s.REFERENCIA && s.REFERENCIA.text().startsWith(".t")) s.REFERENCIA.clear();
    });
    s.CDetalle.beforePost([this] { store(); }).afterScroll([this] { nameIt(); });
    s.CFactura.afterInsert([this] { complained_.clear(); });
}

// ---- the article

void ArticleEntry::article()
{
    if (isTaken()) return;
    const QString typed = s.CODBAR.text();
    if (typed.isEmpty()) { s.CANT = 0; s.PRUNIT = 0; return; }
    if (takesLabel()) return;                             // and comes here again
    s.DESC.clear();
    s.UNIDAD.put({});
    const auto found = articleData.valide_articulov(s.CODBAR.text());
    if (!found) return refuse();
    if (s.takesBack(found.code)) return;
    if (found.state != "A") {
        fdm.mostrar_advertencia("El artículo " + (s.type == Pedido ? found.code + " " : QString()) + "está inactivo.");
        return refuse();
    }
    const Together ahead = foresee(found);
    found.fill(s.ARTI_COD, s.DESC, s.UNIDAD);             // the unit brings factor, taxes, price and stock
    offerLists();
    s.articleFound();
    refuseRepeated();
}

bool ArticleEntry::take(const QString &article, const QString &code, bool delivered)
{
    const auto found = articleData.valide_articulov(article);
    if (!found || (found.state != "A" && !delivered)) return false;
    s.ARTI_COD = found.code;
    s.CODBAR = code;
    offerLists();
    return true;
}

bool ArticleEntry::replace(const QString &article)
{
    const auto found = articleData.valide_articulov(article);
    const auto unit = articleData.valide_unidad(found.code, s.UNIDAD.text());
    if (!found || unit.name != s.UNIDAD.text()) return false;
    QScopedValueRollback taking(s.taking, true);
    s.ARTI_COD = s.CODBAR = found.code;
    s.DESC = found.description;
    s.FACTOR = unit.factor;
    price(true);
    s.calcule_item();
    return true;
}

static DataSet &listsFor(DataSet &lists, const ArticleLine &line, int days)
{
    const bool inForce = documents("SUGERIR SOLAMENTE LAS LISTAS DE PRECIOS VIGENTES");
    lists.parameters = {{"CODIGO", line.article}, {"FECHA", line.date}, {"DIAS", days}, {"TODAS", inForce ? "N" : "S"},
                        {"HORA", QTime::currentTime()}, {"SUCU", fdm.sucursal}};
    return lists;
}

Sale::Questions ArticleEntry::questions(const ArticleLine &line)
{
    return {[=, this] { s.article(line.article); }, [=] { articleData.valide_unidad(line.article, line.unit); },
        [=] { articleData.imptos_articulov(line); }, [=] { articleData.precio_articulo(line); },
        [=, this] { if (otherLists) listsFor(CListapre, line, s.creditDays()).ask(); },
        [=, this] { fdmfact.descuento_cliente(s.TERC_NIT.text(), s.SUCURSAL.text(), line.article); },
        [=] { articleData.descuento_articulo(line.article); }};
}

Together ArticleEntry::foresee(const ArticleData::Article &found)
{
    ArticleLine line = s.articleLine();
    line.article = found.code;
    line.unit = found.unit;
    return Together(fdm.Quorvan, questions(line));
}

void ArticleEntry::refuse()
{
    s.ARTI_COD.clear();
    s.CODBAR.clear();
    if (s.lineas) s.lineas->go(s.CODBAR);
}

bool ArticleEntry::takesLabel()
{
    const QString code = s.CODBAR.text(),
                  prefix = Sale::setting("ARTICULOS", "PREFIJO PARA CODIGOS DE BARRAS QUE INCLUYEN CODIGO Y CANTIDAD");
    const int size = Sale::setting("ARTICULOS", "TAMAÑO DEL CODIGO DE ARTICULO INCLUIDO EN EL CODIGO DE BARRAS").toInt();
    if (size == 0 || !code.startsWith(prefix) || articleData.existe_articulo(code)) return false;
    const int gap = Sale::setting(
        "ARTICULOS", "POSICIONES DE SEPARACION ENTRE EL CODIGO Y LA CANTIDAD INCLUIDOS EN EL CODIGO DE BARRAS")
                        .toInt();
    const auto label = ::scaleLabel(code, size, gap);
    if (!label) return false;
    const Value factor = fdm.Quorvan.value("select PTVT_BALFACTOR from PUNTO_VENTA where PTVT_ID = ?", {s.PTVT_ID});
    s.CANT.put(label->digits * (factor.isNull() ? 1 : factor.amount()));           // looked at once its article stands there
    s.CODBAR = label->article;
    return true;
}

std::optional<ScaleLabel> scaleLabel(const QString &code, int articleSize, int gap)
{
    constexpr int quantity = 5, check = 1;
    const auto from = code.size() - check - quantity - gap - articleSize;
    if (from < 0) return {};
    bool numbers = true, also = true;
    const qlonglong article = code.mid(from, articleSize).toLongLong(&numbers),
                    digits = code.mid(code.size() - check - quantity, quantity).toLongLong(&also);
    if (!numbers || !also || article < 0 || digits < 0) return {};
    return ScaleLabel{QString::number(article), int(digits)};
}

// The customer's, or the first one that has the article; and the terms that it has for it.
void ArticleEntry::offerLists()
{
    Value list = s.LIPR_COD;
    if (otherLists) {
        listsFor(CListapre, s.articleLine(), s.creditDays()).reopen();
        CListapre.locate(CListapre["CODLISTA"], s.cliente.list);
        if (!CListapre.isEmpty()) list = CListapre["CODLISTA"];
    }
    s.LIPR_COD.renew(list);
}

QStringList ArticleEntry::listas()
{
    listsFor(CListapre, s.articleLine(), s.creditDays()).reopen();
    QStringList names;
    CListapre.eachRow([&] { names << CListapre["NOMLISTA"].text(); });
    return names;
}

// Description lines and the parts of kits may always stand there again.
void ArticleEntry::refuseRepeated()
{
    const QString article = s.ARTI_COD.text();
    if (!sells || repeated == "SI" || Gathered::the || !s.typed() || article.isEmpty() || article.startsWith(".t")) return;
    for (int i = 0; i < s.CDetalle.loaded(); ++i) {
        if (i == s.CDetalle.current() || s.ARTI_COD.at(i).text() != article) continue;
        if (repeated != "NO") { if (ask("Articulo previamente facturado. Repetir?")) return; }
        else tell("Articulo previamente facturado.");
        const bool after = i > s.CDetalle.current() && s.CDetalle.state() == DataSet::Insert;
        s.CDetalle.cancel();
        s.CDetalle.moveTo(i - after);
        return;
    }
}

void ArticleEntry::nameIt()
{
    const QString article = s.ARTI_COD.text();
    const Sale::Article &a = s.article(article);
    BARRAS = shortNames ? a.shortName : a.barcode;
    DESCORTA = a.shortName;
    s.DESC.readOnly = !a.freeDescription && !(article.isEmpty() && takesText());
    s.REFERENCIA.enabled = !s.REFERENCIA.text().startsWith(".t");         // it tells which kit's the value is
}

bool ArticleEntry::takesText() const { return s.lineas && s.lineas->has(s.DESC); }

// Who describes something where no article stands begins a line of text.
void ArticleEntry::describe()
{
    if (Field::taking != &s.DESC || s.DESC.isEmpty() || !s.ARTI_COD.isEmpty() || !s.CODBAR.isEmpty() || !takesText()) return;
    const Value text = s.DESC;
    s.CODBAR = ".t";
    if (!s.ARTI_COD.isEmpty()) s.DESC = text;             // else it was refused, as the user was told
}

void ArticleEntry::chosen()
{
    nameIt();
    const QString article = s.ARTI_COD.text();
    if (!s.taking) CONSUMOU.clear();
    if (article.isEmpty()) return;
    if (ownWarehouse) {
        const Value from = fdm.Quorvan.value("select * from BODEGA_FACTURACION(?, ?, ?, ?, ?)",
            {article, s.FECHA, fdm.sucursal, s.BODE_COD, s.CANT.amount() == 0 ? Amount(1) : s.CANT.amount()});
        if (!from.isEmpty()) s.BODE_COD = from;
    }
    if (Field *duty = s.linea.find("INALCP"); duty && nationalTax) *duty = s.article(article).duty;
}

void ArticleEntry::buscar(const QString &words)
{
    if (s.offersArticles()) return;
    Form::give(handoff.busqueda_desde_documento, true);
    Form::give(handoff.bodega_existencia, s.articleLine().warehouse);
    articleData.proponer_busqueda(words, s.ARTI_COD.text(), s.cliente.list);
    QTimer::singleShot(0, [] { Form::open("TFBuscarti"); });      // once the cell's editor has closed
}

bool ArticleEntry::tomar_articulo()
{
    const QString chosen = std::exchange(handoff.articulo_elegido, {});
    if (chosen.isEmpty() || s.CODBAR.readOnly) return false;
    const bool scanned = Devices::delivering;             // each a line of its own, and one piece unless more are typed
    if (!s.CDetalle.editing() || (scanned && !s.ARTI_COD.isEmpty())) s.CDetalle.append();
    if (!s.CDetalle.editing()) return false;              // the document is full
    s.CODBAR = chosen;
    const bool found = !s.ARTI_COD.isEmpty();
    if (scanned && found && s.CANT.amount() == 0) s.CANT = 1;
    if (scanned && !found && s.CDetalle.state() == DataSet::Insert) s.CDetalle.cancel();
    return found;
}

// ---- what follows from its other fields

// Lines that come from elsewhere: with the article and the unit that they had there, or as they are.
bool ArticleEntry::isTaken() const { return s.taking && !s.adding; }
bool ArticleEntry::isCopied() const { return s.taking && s.givesBack(); }

void ArticleEntry::unit()
{
    if (isTaken()) return;
    if (s.UNIDAD.isEmpty() && !s.ARTI_COD.isEmpty()) {
        const QString own = unidades().value(0);
        // one piece may also be sold as something else, at another price
        const bool another = s.FACTOR.amount() != 1
            || fdm.Quorvan.value("select count(*) from UNIDADES(?) where FACCAN = 1 and FACPRE <> 1", {s.ARTI_COD}).integer() > 0;
        if (another) { s.UNIDAD = own; return; }          // and comes here again
        s.UNIDAD.put(own);                                // it was that one, and a typed price stays
    }
    else if (!s.UNIDAD.isEmpty() && !s.ARTI_COD.isEmpty()) {
        const auto unit = articleData.valide_unidad(s.ARTI_COD.text(), s.UNIDAD.text());
        if (s.UNIDAD.text() != unit.name) { s.UNIDAD = unit.name; return; }        // and comes here again
        const Amount before = s.FACTOR;
        s.FACTOR = unit.factor;
        const bool agreed = s.givesBack() || (s.isAgreed() && s.PRUNIT.amount() != 0);
        if (agreed && before != 0) s.PRUNIT = Amount(s.PRUNIT * s.FACTOR / before);
        price(agreed);
        if (s.CANT.amount() != 0 && s.stockAllows()) s.chooseLot();
    }
    s.calcule_item();
}

bool ArticleEntry::isPossible(Field &quantity) const
{
    const Amount typed = quantity;
    if (typed <= 999999 && (typed >= 0 || negative || isTaken())) return true;
    tell(typed < 0 ? "La cantidad no puede ser negativa." : "La Cantidad excede el máximo programado.");
    quantity = 0;                                         // and comes here again
    return false;
}

void ArticleEntry::quantity()
{
    if (isCopied() || !isPossible(s.CANT)) return;
    const Amount typed = s.CANT;
    std::optional<Together> ahead;
    if (typed != 0 && !s.ARTI_COD.isEmpty()) {
        ahead.emplace(fdm.Quorvan, std::vector<std::function<void()>>{[this] { s.chooseLot(); }, [this] { s.stockAllows(); },
            [this] { articleData.imptos_articulov(s.articleLine()); },
            [this] { if (!s.keepsPrices()) articleData.precio_articulo(s.articleLine()); }});
        s.chooseLot();
        if (s.CANT.amount() == typed) s.stockAllows();
        if (s.CANT.amount() != typed) return;             // there is less, which came here again
        price(s.keepsPrices());
    }
    s.calcule_item();
}

// What the line's list asks of this customer for its quantity, with the taxes.
ArticleEntry::Asked ArticleEntry::asked(const ArticleLine &line, bool priced)
{
    const auto taxes = articleData.imptos_articulov(line);
    const auto found = priced ? articleData.precio_articulo(line) : ArticleData::Price();
    const Amount consumption = taxes.relieved        ? Amount()
                               : CONSUMOU.isNull() ? found.consumption.value_or(taxes.consumption)
                                                   : CONSUMOU.amount();
    if (!s.cliente.exempt) return {found.value, taxes.vat, consumption};
    return {line.withVat ? s.withoutVat(found.value, taxes.vat) : found.value, 0, consumption};
}

void ArticleEntry::tax(const Asked &now)
{
    s.CONSUMO = now.consumption * s.CANT * s.FACTOR;
    s.IVAPORC = s.vatInOneLine(now.vat);
}
void ArticleEntry::tax() { tax(asked(s.articleLine())); }

void ArticleEntry::price(bool keeps)
{
    if (s.givesBack()) return;
    const ArticleLine line = s.articleLine();
    const Asked now = asked(line, !keeps);
    tax(now);
    if (keeps || (s.taking && s.keepsPrices())) return;   // the other document's follows
    QScopedValueRollback own(proposes_, true);
    charge(now.price, leastListed(line));
}

void ArticleEntry::unitPrice()
{
    if (!s.PRUNIT.isNull() && !isCopied()) charge(s.PRUNIT, leastListed(s.articleLine()));
}

void ArticleEntry::charge(Amount price, const std::optional<Amount> &least)
{
    const auto raise = [&](Amount to, const char *why) {
        if (price.rounded(2) >= to.rounded(2)) return;
        complain(why);
        price = to;
    };
    if (sells && price != 0) {
        raise(s.minimumPrice(), "Precio menor que el mínimo.");
        if (!least) complain("Seleccione una lista de precios para verificar precio.");
        if (!least) return s.PRUNIT.clear();
        raise(*least, "Precio menor al de lista de precios.");
    }
    s.PRUNIT.put(price);
    s.calcule_item();
}

// Rounding makes a list's own price no higher for who pays no VAT.
std::optional<Amount> ArticleEntry::leastListed(ArticleLine line)
{
    const std::optional<int> floor = s.lowestList(line.list);
    if (!floor || s.ARTI_COD.isEmpty() || isPart(s)) return 0;
    if (*floor == 0) return {};
    line.list = *floor;
    const Amount listed = asked(line).price;
    return s.cliente.exempt && line.withVat ? std::min(listed, redondeo(listed, s.rules.prices)) : listed;
}

// Once in its line of a price that nobody typed, however often it is proposed.
void ArticleEntry::complain(const char *why)
{
    const QString about = s.ITEM.text() + s.ARTI_COD.text();
    const bool typed = s.typed() && !proposes_;
    if (typed || std::exchange(complained_, about) != about) tell(why);
}

void ArticleEntry::list()
{
    if (isTaken() || s.ARTI_COD.isEmpty()) return;
    takeList();
    spread(NomLista, [this, list = s.LIPR_COD.value()] { s.LIPR_COD.put(list); takeList(); });
}

void ArticleEntry::takeList()
{
    price();
    if (s.typed() && !isPart(s)) s.DTOPORC = fdmfact.descuento_cliente(s.TERC_NIT.text(), s.SUCURSAL.text(), s.ARTI_COD.text());
    takeFurtherDiscounts();
    s.calcule_item();
}

void ArticleEntry::takeFurtherDiscounts()
{
    if (!extraDiscounts) return;
    const Row r = fdm.Quorvan.row(
        "select PRAR_DTO1, PRAR_DTO2 from PRECIOS_ARTICULO where ARTI_COD = ? and LIPR_COD = ?", {s.ARTI_COD, s.LIPR_COD});
    const char *const fields[] = {"DTO1", "DTO2"};
    for (int i = 0; i < 2; ++i) if (Field *f = s.linea.find(fields[i]); f && !r[i].isNull()) *f = r[i];
}

void ArticleEntry::discount()
{
    if (isCopied()) return;
    const auto allowed = [this](Amount typed) {
        if (!sells || isPart(s) || (s.taking && s.keepsPrices())) return typed;       // it was agreed on
        typed = std::min(typed, articleData.descuento_articulo(s.ARTI_COD.text()));
        return maximumDiscount == "ITEM" ? std::min(typed, s.cliente.discount) : typed;
    };
    if (s.DTOPORC.isNull()) return s.calcule_item();
    const auto take = [&, typed = s.DTOPORC.amount()] { s.DTOPORC.put(allowed(typed)); s.calcule_item(); };
    take();
    spread(s.DTOPORC, take);
}

void ArticleEntry::limitDiscounts()
{
    if (!sells || maximumDiscount != "ITEM") return;
    bool some = false;
    s.CDetalle.changeEach([&] {
        if (isPart(s) || s.DTOPORC.amount() <= s.cliente.discount) return;
        s.DTOPORC = s.cliente.discount;
        some = true;
    });
    if (!some) return;
    followKits();
    s.calcule_totales();
}

void ArticleEntry::followKits()
{
    const Value mine = s.ITEM;
    std::vector<Value> kits;
    s.CDetalle.eachRow([&] { if (s.REFERENCIA == ".t") kits.push_back(s.ITEM); });
    for (const Value &kit : kits) {
        s.CDetalle.locate(s.ITEM, kit);
        s.CDetalle.edit();
        s.CDetalle.post();
    }
    if (!kits.empty()) s.CDetalle.locate(s.ITEM, mine);
}

// A change in a column that is selected whole is one of every line.
void ArticleEntry::spread(const Field &column, const std::function<void()> &change)
{
    if (!s.lineas || s.lineas->selectedColumns().value(0) != &column) return;
    s.CDetalle.changeEach([&] { if (!s.ARTI_COD.isEmpty() && !isPart(s)) change(); });
    followKits();
    s.calcule_totales();
}

void ArticleEntry::precios_por_grupo()
{
    s.CDetalle.leave();
    s.linea.priceByGroup([this](const QString &code) { return s.article(code).family + '\n' + s.article(code).brand; },
        [this](Amount quantity) {
            if (isPart(s)) return;
            ArticleLine line = s.articleLine();
            line.quantity = quantity / std::max(s.FACTOR.amount(), Amount("0.0001"));
            const Asked now = asked(line);
            if (now.price == 0 || now.price == s.PRUNIT) return;          // no list has it: it was typed
            s.CONSUMO = now.consumption * s.CANT * s.FACTOR;
            charge(now.price, leastListed(line));
        });
    followKits();
    s.calcule_totales();
}

// ---- storing it among the others

void ArticleEntry::store()
{
    const QString typed = s.CODBAR.text();
    if (s.ARTI_COD.isEmpty() && !typed.isEmpty() && typed[0] != '?') article();           // nobody could look it up before
    if (s.ARTI_COD.isEmpty()) return s.CDetalle.cancel();
    std::optional<Together> ahead;
    if (sells)
        ahead.emplace(fdm.Quorvan,
            std::vector<std::function<void()>>{
                [this] { s.minimumPrice(); }, [this] { articleData.descuento_articulo(s.ARTI_COD.text()); }});
    s.calcule_item();
    s.priceOfBase();
    if (s.DTOPORC.isNull()) s.DTOPORC = 0;
    if (s.CANT.amount() == 0 && !zeroQuantity) s.incomplete(s.CANT, "No puede dejar la cantidad en cero.");
    else if (sells && s.PRUNIT.amount() == 0 && !zeroPrice) s.incomplete(s.PRUNIT, "No puede dejar el precio vacio.");
    else if (Field *lot = s.linea.find("LOTE"); lot && lot->isEmpty() && s.movesStock && s.article(s.ARTI_COD.text()).lots
             && !(sells && isTaken()))                    // where people choose it, they do so later
        s.incomplete(*lot, lacksLot(s.ARTI_COD.text()));
}
