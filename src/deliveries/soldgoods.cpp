#include "soldgoods.h"
#include "shell/dm.h"

bool SoldLine::isCharged(const SalesLine &back) const
{
    const Amount more = back.PRUNIT / back.FACTOR - was.PRUNIT / was.FACTOR;
    return more <= Amount("0.01") && more >= Amount("-0.01") && back.DTOPORC == was.DTOPORC && back.DTO1 == was.DTO1 &&
           back.DTO2 == was.DTO2 && back.DTO3 == was.DTO3;
}

bool SoldLine::charge(SalesLine &back) const
{
    const Amount now = back.CANT * back.FACTOR;
    back.IVAPORC = was.IVAPORC;
    back.INALCP = was.INALCP;
    back.CONSUMO = units() == 0 ? Amount() : Amount(Amount(was.CONSUMO) * now / units());
    if (now != units() || !isCharged(back) || back.REFERENCIA == ".t") return false;
    back.IVAMONTO = was.IVAMONTO;
    back.INALCM = was.INALCM;
    back.TOTAL = was.TOTAL;
    return true;
}

void SoldGoods::read(SalesDocument type, qint64 id, const std::function<Amount(Amount)> &inCurrency)
{
    lines.clear();
    for (const Row &r : fdm.Quorvan.select(
             "select L.ITEM, L.ARTI_COD, L.CODBAR, L.DES, L.UNIDAD, L.LOTE, LOTE_VENCE, L.BODE_COD, L.REFERENCIA, L.CANT, L.FACTOR, "
             "L.PRUNIT, L.DTOPORC, L.DTO1, L.DTO2, L.DTO3, L.IVAPORC, L.CONSUMO, L.IVAMONTO, L.INALCM, L.TOTAL, L.DEVUELTO, FADE_INALCP, "
             "iif(L.TIDO_COD = 31 and IS_GOODS(L.ARTI_COD) and LEAVES_BY_NOTES(L.ID), 'S', 'N') WAITS "
             "from SALES_LINES L left join LOTES T on T.ARTI_COD = L.ARTI_COD and LOTE_NRO = L.LOTE "
             "left join FACTURAS_DETALLE D on L.TIDO_COD = 31 and D.FACT_ID = L.ID and FADE_ITEM = L.ITEM "
             "where L.TIDO_COD = ? and L.ID = ? and L.CANT > 0 order by L.ITEM",
             {int(type), id})) {
        const auto money = [&](const char *name) { return inCurrency(r[name].amount()); };
        SoldLine l{.item = r["ITEM"].integer(),
            .code = r["CODBAR"].text(),
            .description = r["DES"].text(),
            .unit = r["UNIDAD"].text(),
            .lot = r["LOTE"].text(),
            .warehouse = r["BODE_COD"].text(),
            .expires = r["LOTE_VENCE"].date()};
        l.was.ARTI_COD = r["ARTI_COD"].text();
        l.was.REFERENCIA = r["REFERENCIA"].text();
        l.was.CANT = r["CANT"].amount();
        l.was.FACTOR = r["FACTOR"].amount() == 0 ? Amount(1) : r["FACTOR"].amount();
        l.was.PRUNIT = Cents(money("PRUNIT"));
        l.was.DTOPORC = r["DTOPORC"].amount();
        l.was.DTO1 = r["DTO1"].amount();
        l.was.DTO2 = r["DTO2"].amount();
        l.was.DTO3 = r["DTO3"].amount();
        l.was.IVAPORC = r["IVAPORC"].amount();
        l.was.INALCP = r["FADE_INALCP"].amount();
        l.was.CONSUMO = money("CONSUMO");
        l.was.IVAMONTO = money("IVAMONTO");
        l.was.INALCM = money("INALCM");
        l.was.TOTAL = money("TOTAL");
        l.left = l.units() - r["DEVUELTO"].amount();
        l.waits = l.left > 0 && r["WAITS"] == "S";
        lines.push_back(std::move(l));
    }
    if (type == Factura) readDeliveries(id);
}

// What notes have delivered of an invoice's line comes back to where they took it from; damaged goods may have gone elsewhere.
void SoldGoods::readDeliveries(qint64 invoice)
{
    std::vector<SoldLine> parts;
    for (const Row &r : fdm.Quorvan.select(
             "select ITEM, LOT, LOTE_VENCE, WAREHOUSE, minvalue(UNITS, ALL_UNITS) UNITS "
             "from (select G.*, sum(UNITS) over (partition by ITEM, LOT) ALL_UNITS from DELIVERED_GOODS(?) G) "
             "left join LOTES on ARTI_COD = ARTICLE and LOTE_NRO = LOT where UNITS > 0 and ALL_UNITS > 0",
             {invoice})) {
        const auto whole = std::ranges::find(lines, r["ITEM"].integer(), &SoldLine::item);
        if (whole == lines.end() || whole->left <= 0) continue;
        SoldLine &part = parts.emplace_back(*whole);
        part.delivered = true;
        part.waits = false;
        part.left = std::min(whole->left, r["UNITS"].amount());
        part.lot = r["LOT"].text();
        part.expires = r["LOTE_VENCE"].date();
        part.warehouse = r["WAREHOUSE"].text();
        whole->left -= part.left;
    }
    std::erase_if(lines, [&](const SoldLine &l) { return l.left == 0 && std::ranges::count(parts, l.item, &SoldLine::item); });
    lines.insert(lines.end(), parts.begin(), parts.end());
    std::ranges::stable_sort(lines, {}, &SoldLine::item);
}

std::vector<const SoldLine *> SoldGoods::of(const QString &article) const
{
    std::vector<const SoldLine *> all;
    for (const SoldLine &l : lines) if (l.was.ARTI_COD == article && !l.isPart()) all.push_back(&l);
    std::ranges::stable_partition(all, [](const SoldLine *l) { return !l->waits; });
    return all;
}

const SoldLine *SoldGoods::same(const SoldLine &before) const
{
    const auto key = [](const SoldLine &l) { return std::tie(l.item, l.lot, l.warehouse); };
    for (const SoldLine &l : lines) if (key(l) == key(before)) return &l;
    return nullptr;
}

const SoldLine *SoldGoods::part(qint64 kit, const QString &article) const
{
    for (const SoldLine &l : lines) if (l.was.REFERENCIA == referenceTo(kit) && l.was.ARTI_COD == article) return &l;
    return nullptr;
}

Amount SoldGoods::left(const QString &article) const
{
    Amount all;
    for (const SoldLine &l : lines) if (l.was.ARTI_COD == article) all += l.left;
    return all;
}
