#include "pricecopies.h"
#include "services/newarticle.h"
#include "shell/dm.h"

// The only articles whose recalculated prices the other companies take over.
static const char *const familySent = "66";

static void asUser(const QString &current, const ReplicaCopy &change)
{
    std::vector<ReplicaTarget> all = replicaCompanies();
    for (ReplicaTarget &t : all) t.asUser = true;
    replicate(all, {'L'}, current, [change](const ReplicaTarget &, Connection &here, Connection &other) { change(here, other); }, Covers::None);
}

void repeatListChange(const QString &current, const std::function<void(Connection &other)> &change)
{
    if (replicatesArticles()) asUser(current, [change](Connection &, Connection &other) { change(other); });
}

void replicateLists(const QString &current)
{
    if (!fdm.enabled("INVENTARIO", "ARTICULOS", "REPLICAR CAMBIOS EN ARTICULOS")) return;
    const Rows lists = fdm.Quorvan.select(
        "select LIPR_COD, LIPR_NOM, LIPR_COMI, coalesce(LIPR_DIASMAX, 0) LIPR_DIASMAX, LIPR_FECINI, LIPR_FECFIN, LIPR_MARGEN, "
        "LIPR_UTIL, LIPR_COMIMONTO, LIPR_MODIF, SUCU_ID, LIPR_AUTO from LISTA_PRECIOS order by LIPR_COD");
    asUser(current, [lists](Connection &, Connection &other) { sendRows(other, "LISTA_PRECIOS", lists); });
}

void replicateRecalculation(const QString &current)
{
    if (!replicatesArticles()) return;
    const Rows prices = fdm.Quorvan.select(
        "select PRAR_FIJO, PRAR_MARGEN, PRAR_UTIL, PRAR_AUTO, PRAR_CONSUMO, PRAR_COMI, PRAR_COMIMONTO, PRAR_CANTMIN, LIPR_COD, "
        "ARTI_COD from PRECIOS_ARTICULO where ARTI_COD in (select ARTI_COD from ARTICULO where FAIN_COD = ?)",
        {familySent});
    asUser(current, [prices](Connection &here, Connection &other) {
        for (const Row &r : prices) {
            if (isNewThere(here, other, r["ARTI_COD"].text())) continue;
            other.execute(
                "update PRECIOS_ARTICULO set PRAR_FIJO = ?, PRAR_MARGEN = ?, PRAR_UTIL = ?, PRAR_AUTO = ?, PRAR_CONSUMO = ?, "
                "PRAR_COMI = ?, PRAR_COMIMONTO = ?, PRAR_CANTMIN = ? where LIPR_COD = ? and ARTI_COD = ?",
                r.values);
        }
    });
}

void replicatePrices(const std::vector<NewPrice> &prices, std::optional<int> list, bool wanted)
{
    if (!replicatesArticles() || prices.empty()) return;
    const int branch = list ? int(fdm.Quorvan.value("select SUCU_ID from LISTA_PRECIOS where LIPR_COD = ?", {*list}).integer()) : 0;
    std::vector<ReplicaTarget> to = replicaCompanies();
    std::erase_if(to, [&](const ReplicaTarget &t) { return list && t.branch != 0 && t.branch != branch; });
    for (ReplicaTarget &t : to) t.wanted = wanted;
    replicate(to, {'P'}, prices.back().article, [prices](const ReplicaTarget &, Connection &here, Connection &other) {
        for (const NewPrice &p : prices)                  // a new article's go with it
            if (!isNewThere(here, other, p.article))
                other.execute("update PRECIOS_ARTICULO set PRAR_FIJO = ? where ARTI_COD = ? and LIPR_COD = ?", {p.price, p.article, p.list});
    }, Covers::None);
}
