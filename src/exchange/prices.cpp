// Prices and sellers from a file. A price is the one of its article in its list, whether there was one or not; a seller who is there
// stays as he is.
#include "importarinv.h"
#include "shell/dm.h"
#include "toolkit/messages.h"

static constexpr size_t mostPrices = 64;                  // that Firebird takes at once
static constexpr int mostTogether = 16;                   // so often, before others may change prices

struct PriceRun {
    ImportRun &run;
    struct Price { int line; Values values; };
    std::vector<Price> waiting = {};
    std::optional<Transaction> open = {};
    int sent = 0, from = 0;                               // from: the first line that isn't stored yet
    QSet<qint64> lists = {};

    void add(const Record &r);
    void send();
    void store(const std::vector<Price> &prices);
    void commit();
};

static const QString updatePrice =
    "update or insert into PRECIOS_ARTICULO (ARTI_COD, LIPR_COD, PRAR_AUTO, PRAR_FIJO, PRAR_MARGEN, PRAR_UTIL, PRAR_CONSUMO, PRAR_COMI, "
    "PRAR_COMIMONTO, PRAR_CANTMIN) values (?, ?, ?, ?, ?, ?, ?, ?, ?, ?) matching (LIPR_COD, ARTI_COD)";
static const QStringList priceColumns{"ARTI_COD", "LIPR_COD", "PRAR_AUTO", "PRAR_FIJO", "PRAR_MARGEN", "PRAR_UTIL", "PRAR_CONSUMO",
    "PRAR_COMI", "PRAR_COMIMONTO", "PRAR_CANTMIN"};

void PriceRun::add(const Record &r)
{
    Value article = r.text("ARTI_COD");
    const Value list = r.integer("LIPR_COD"), automatic = r.yesOrNo("PRAR_AUTO");
    if (article.isNull()) return tell("Debe indicar el artículo.");
    if (list.isNull()) throw EndOfRun("Debe indicar la lista de precios.");
    Price price{r.line, {article, list, automatic.isNull() ? "N" : automatic}};
    for (const QString &column : priceColumns.mid(3)) {
        const Value v = r.amount(column.toLatin1());
        price.values.push_back(v.isNull() ? 0 : v);
    }
    if (!lists.contains(list.integer())) return tell("No existe la lista de precios " + list.text() + '.');
    waiting.push_back(std::move(price));
    if (waiting.size() == mostPrices) send();
}

// A price that is refused takes the others with it: those of unknown articles don't go out.
void PriceRun::send()
{
    if (waiting.empty()) return;
    std::vector<Price> prices = std::exchange(waiting, {});
    if (!from) from = prices.front().line;
    Values codes(mostPrices);
    for (size_t i = 0; i < prices.size(); ++i) codes[i] = prices[i].values[0];
    static const QString known =
        "select ARTI_COD, ARTI_DES from ARTICULO where ARTI_COD in (" + QStringList(mostPrices, "?").join(',') + ')';
    std::map<QString, QString> names;
    for (const Row &a : fdm.Quorvan.select(known, codes)) names[a[0].text()] = a[1].text();
    std::erase_if(prices, [&](const Price &p) {
        if (names.contains(p.values[0].text())) return false;
        run.at(p.line);
        tell("Código no encontrado: " + p.values[0].text());
        return true;
    });
    if (prices.empty()) { if (!open) from = 0; return; }
    run.now = names[prices.back().values[0].text()];
    if (!open) {
        open.emplace(fdm.Quorvan);
        fdm.Quorvan.execute("execute procedure LOCK_PRICES(null)");
    }
    store(prices);
    if (++sent == mostTogether) commit();
}

void PriceRun::store(const std::vector<Price> &prices)
{
    std::vector<Connection::Change> changes;
    for (const Price &p : prices) changes.push_back({"PRECIOS_ARTICULO", updatePrice, priceColumns, {}, p.values});
    try { fdm.Quorvan.executeAll(changes); }
    catch (const DatabaseError &e) {
        if (e.isAway() || e.fault == Fault::Busy) throw;
        for (const Price &p : prices) {                   // one by one, which tells whose fault it is
            run.at(p.line);
            guarded([&] { fdm.Quorvan.execute(updatePrice, p.values); });
        }
    }
}

void PriceRun::commit()
{
    if (!open) return;
    open->commit();
    open.reset();
    sent = from = 0;
}

void importPrices(ImportRun &run, const ImportRun::File &file)
{
    PriceRun prices{run};
    for (const Row &r : fdm.Quorvan.select("select LIPR_COD from LISTA_PRECIOS")) prices.lists << r[0].integer();
    run.each(file, [&](const Record &r) { prices.add(r); });
    run.last([&] { prices.send(); });
    run.last([&] { prices.commit(); });
    if (!prices.from) return;
    run.at(prices.from);
    tell("Los precios desde esta línea no quedaron grabados.");
}

// ---- sellers

void importSellers(ImportRun &run, const ImportRun::File &file)
{
    run.each(file, [&](const Record &r) {
        const Value code = r.integer("VEND_COD"), state = r.text("VEND_ESTADO"), cash = r.yesOrNo("VEND_CONTADO");
        if (code.isNull()) return tell("Debe indicar el código del vendedor.");
        const Values values{code, r.text("VEND_NOMBRE"), state.isNull() ? "A" : state, r.text("VEND_DIRECCION"),
            r.text("VEND_TELEFONOS"), cash.isNull() ? "N" : cash, r.integer("PTVT_ID"), r.text("PROY_COD"), r.text("CENT_COD")};
        run.now = values[1].text();
        if (fdm.Quorvan.row("select VEND_COD from VENDEDORES where VEND_COD = ?", {code}))
            return tell("El vendedor " + code.text() + " ya existe.");
        if (values[1].isNull()) throw EndOfRun("Debe indicar el nombre del vendedor.");
        fdm.Quorvan.execute("insert into VENDEDORES (VEND_COD, VEND_NOMBRE, VEND_ESTADO, VEND_DIRECCION, VEND_TELEFONOS, VEND_CONTADO, "
                            "PTVT_ID, PROY_COD, CENT_COD) values (?, ?, ?, ?, ?, ?, ?, ?, ?)",
            values);
    });
}
