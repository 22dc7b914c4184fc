#include "stock.h"
#include "shell/dm.h"
#include "toolkit/grid.h"
#include "toolkit/messages.h"
#include <map>

static QString stock(const char *property) { return fdm.configuracion("INVENTARIO", "EXISTENCIAS", property); }
static QString available(Amount a) { return "Disponible: " + a.text(2, true); }

QString lacksLot(const QString &article) { return "Debe indicar un número de lote para el artículo " + article; }

LineStock::LineStock(Sale &sale)
    : LOTE(sale.line("LOTE")), s(sale), rules(rulesOf(sale.type)),
      looks(rules.promises && sale.setting(rules.promises) == "SI"),
      ownLots(rules.ownLots && stock("SUGERIR EL LOTE MAS NUEVO O MAS VIEJO SIN IMPORTAR LA CANTIDAD A SALIR") == "SI")
{
    CBodega.from(rules.everyWarehouse ? articleData.QBodegas : articleData.QBodega).parameters["SUCU"] = fdm.sucursal;
    CBodega.open();
    s.BODE_COD.onChange([this] { warehouse(); });
    s.ARTI_COD.onChange([this] { if (!LOTE.isEmpty()) LOTE.clear(); });
    LOTE.onChange([this] { lot(); });
}

bool LineStock::enough(ArticleLine line) const
{
    if (!rules.sells || (rules.promises && !looks)) return true;
    line.date = line.date.addDays(rules.stockDays);
    return rules.promises ? promises(line) : articleData.existencia_insuficiente(line, !isReserved(line));
}

// SQL: RESERVED_FOR.
bool LineStock::isReserved(const ArticleLine &line) const { return s.reserved.contains({line.article, line.warehouse}); }

bool LineStock::allows()
{
    if (enough(s.articleLine())) return true;
    if (remembers) { lacking = s.ARTI_COD.text(); return false; }
    s.CANT = 0;
    if (s.lineas) s.lineas->go(s.lineas->has(s.BODE_COD) && !s.BODE_COD.readOnly ? s.BODE_COD : s.CANT);
    return false;
}

bool LineStock::promises(ArticleLine line) const
{
    auto there = articleData.existencia(line);
    if (!there.kept) return true;
    const Ordered here = ordered(line);
    there.free += here.reserved / there.factor;
    line.quantity = std::max(Amount(), Amount(line.quantity - here.taken / there.factor));
    const auto warns = [](const QString &text) { fdm.mostrar_advertencia(text); return true; };
    const auto refuses = [](const QString &text) { tell(text); return false; };
    const auto left = [&](Amount a) { return rules.onlyWarns ? QString() : " " + available(a); };
    const auto action = [&](const char *when) { return rules.onlyWarns ? "AVISAR" : stock(when); };

    if (there.never) return warns("El artículo nunca ha tenido existencia en este punto de venta.");
    if (line.quantity > there.all) {
        const QString todo = action("ACCION A TOMAR SI LA EXISTENCIA ES INSUFICIENTE");
        if (todo == "AVISAR") return warns("Existencia insuficiente en el punto de venta." + left(there.all));
        if (todo == "PROHIBIR")
            return refuses(
                "Existencia insuficiente en la bodega bodega " + line.warehouse + "\n" + available(there.all));
    }
    if (line.quantity > there.free) {
        const QString todo = action("ACCION A TOMAR SI LA EXISTENCIA ESTA RESERVADA");
        if (todo == "PROHIBIR")
            return refuses("La existencia en la bodega especificada esta reservada.\n" + available(there.free));
        if (todo == "AVISAR") warns("La existencia se encuentra actualmente reservada." + left(there.free));
        if (rules.onlyWarns) return true;
    }
    if (there.below(line.quantity) && stock("AVISAR SI EXISTENCIA BAJO MINIMO") == "SI")
        warns("La existencia se encuentra quedará bajo el mínimo.");
    return true;
}

// Of a stored order, in base units: what it holds already counts among what is reserved, and what has left is no longer to be delivered.
LineStock::Ordered LineStock::ordered(const ArticleLine &line) const
{
    const Value order = s.header("ID");
    if (s.type != Pedido || order.integer() == 0) return {};
    const Row r = fdm.Quorvan.row("select RESERVED_GOODS(D.ARTI_COD, D.BODE_COD, ?, ?), sum(PEDE_CANT * PEDE_FACTOR - UNITS) "
                                  "from PEDIDOS_DETALLE D join PROMISED_LINES P on P.PEDI_ID = D.PEDI_ID and ITEM = PEDE_ITEM "
                                  "where D.PEDI_ID = ? and D.ARTI_COD = ? and D.BODE_COD = ? group by D.ARTI_COD, D.BODE_COD",
        {line.date, order, order, line.article, line.warehouse});
    return {r[0].amount(), r[1].amount()};
}

void LineStock::chooseLot() { if (!ownLots) proposeLot(); }

void LineStock::proposeLot()
{
    if (!s.movesStock || !inLots(s.ARTI_COD.text())) return;
    const auto lot = articleData.seleccione_lote(s.articleLine(), lotsOfOthers(s, LOTE));
    if (lot.name.isEmpty() && remembers) lacking = s.ARTI_COD.text();
    if (lot.quantity != s.CANT.amount()) s.CANT = lot.quantity;
    LOTE = lot.name;
}

std::map<QString, Amount> lotsOfOthers(const Sale &s, const Field &lot)
{
    std::map<QString, Amount> lots;
    for (int i = 0; i < s.CDetalle.loaded(); ++i)
        if (i != s.CDetalle.current() && s.ARTI_COD.at(i).text() == s.ARTI_COD.text() &&
            s.BODE_COD.at(i).text() == s.BODE_COD.text())
            lots[lot.at(i).text()] += s.CANT.at(i).amount() * s.FACTOR.at(i).amount();
    return lots;
}

QStringList LineStock::lotes() const
{
    const Amount wanted = s.CANT * s.FACTOR;
    QStringList names;
    if (s.movesStock)
        for (const auto &lot : articleData.lista_lotes(s.articleLine(), lotsOfOthers(s, LOTE)))
            if (ownLots || lot.quantity >= wanted) names << lot.name;
    return names;
}

void LineStock::lot()
{
    const Amount wanted = s.CANT * s.FACTOR;
    if (LOTE.isEmpty() || wanted <= 0 || !s.movesStock || !inLots(s.ARTI_COD.text())) return;
    const auto lots = articleData.lista_lotes(s.articleLine(), lotsOfOthers(s, LOTE));
    const auto found = std::ranges::find(lots, LOTE.text(), &ArticleData::Lot::name);
    if (found == lots.end()) return proposeLot();          // there is none of it, or it has expired
    const Amount there = found->quantity;
    if (there >= wanted) return;
    const QString which = rules.namesLots
                              ? QString("%1-%2 en la bodega %3 ").arg(s.ARTI_COD.text(), LOTE.text(), s.BODE_COD.text())
                              : QString();
    tell("El saldo del lote " + which + "es insuficiente. Disponible:" + there.text(2, true));
    if (ownLots) s.CANT = Amount(there / s.FACTOR);
    else LOTE.clear();
}

void LineStock::warehouse()
{
    if (s.BODE_COD.isEmpty() || (s.taking && !s.movesStock)) return;      // the goods left from there
    bool offered = false;
    CBodega.eachRow([&] { offered |= CBodega["BODE_COD"].text() == s.BODE_COD.text(); });
    if (!offered) {
        tell("La bodega indicada no existe o no esta disponible para el usuario.");
        if (s.BODE_COD.text() != s.warehouse()) s.BODE_COD = s.warehouse();
        return;
    }
    if (s.CANT.amount() != 0 && s.stockAllows()) chooseLot();             // each has lots of its own
}

void LineStock::moveLines()
{
    if (s.BODE_COD.missing) return;                       // its lines have none of their own
    bool elsewhere = false;
    s.CDetalle.eachRow([&] { elsewhere |= s.BODE_COD.text() != s.warehouse(); });
    if (!elsewhere
        || !ask("Hay artículos registrados en la bodega anterior, actualizar el detalle a la nueva bodega?")) return;
    s.CDetalle.changeEach([this] { s.BODE_COD = s.warehouse(); });
    s.calcule_totales();
}

std::vector<LineStock::Sum> LineStock::sums() const
{
    std::map<QStringList, Amount> quantities;
    s.CDetalle.eachRow([&] {
        const QString article = s.ARTI_COD.text();
        quantities[{article, s.BODE_COD.text(), inLots(article) ? LOTE.text() : QString()}] += s.CANT * s.FACTOR;
    });
    std::vector<Sum> all;
    for (const auto &[key, quantity] : quantities)
        all.push_back({key[0], key[1], key[2], s.article(key[0]).unit, quantity});
    return all;
}

void LineStock::check()
{
    if (!asks() || rules.onlyWarns) return;
    std::vector<std::function<void()>> articles, questions;
    for (int i = 0; i < s.CDetalle.loaded(); ++i)
        articles.push_back([this, code = s.ARTI_COD.at(i).text()] { s.article(code); });
    const Together known(fdm.Quorvan, articles);
    const auto all = sums();
    for (const Sum &sum : all) questions.push_back([&] { check(sum); });
    const Together ahead(fdm.Quorvan, questions);
    for (const Sum &sum : all) check(sum);
}

void LineStock::check(const Sum &sum)
{
    ArticleLine line = s.articleLine();
    line.article = sum.article;
    line.warehouse = sum.warehouse;
    const auto refuse = [&] {
        if (sum.lot.isEmpty()) s.CDetalle.locate({{s.ARTI_COD, sum.article}, {s.BODE_COD, sum.warehouse}});
        else s.CDetalle.locate({{s.ARTI_COD, sum.article}, {s.BODE_COD, sum.warehouse}, {LOTE, sum.lot}});
        if (s.lineas) s.lineas->go(s.CANT);
        throw Cancelled();
    };
    if (!inLots(sum.article)) {
        line.unit = sum.unit;
        line.factor = 1;
        line.quantity = sum.quantity;
        const bool again = s.type == Pedido && s.header("ID").integer() != 0;
        if (!(again ? promises(line) : articleData.existencia_insuficiente(line, !isReserved(line)))) refuse();
        return;
    }
    Amount there;
    for (const auto &lot : articleData.lista_lotes(line)) if (lot.name == sum.lot) there = lot.quantity;
    if (there >= sum.quantity) return;
    if (sum.lot.isEmpty()) {
        for (int i = 0; i < s.CDetalle.count(); ++i)
            if (s.ARTI_COD.at(i).text() == sum.article && LOTE.at(i).isEmpty()) { s.CDetalle.moveTo(i); break; }
        s.incomplete(LOTE, lacksLot(sum.article));
    } else
        tell("El saldo del artículo " + sum.article + " en el lote " + sum.lot + " es insuficiente. Disponible:" + there.text(2, true));
    refuse();
}
