#include "kits.h"
#include "toolkit/messages.h"
#include <QScopedValueRollback>
#include <numeric>

KitRates::KitRates(Sale &sale) : s(sale)
{
    if (!s.splitsKits && s.type != Devolucion) return;    // one that was sold so comes back so
    s.ARTI_COD.onChange([this] { if (s.REFERENCIA == ".t") s.REFERENCIA.clear(); });
    s.CDetalle.beforePost([this] { mark(); }).afterPost([this] { if (!busy_) split(); });
    s.CDetalle.beforeDelete([this] {
        if (busy_ || s.clearing) return;
        deleted_ = s.ITEM.integer();
        if (!isOfKit(s.REFERENCIA.text())) return;
        tell("Debe borrar el ensamble completo.");
        throw Cancelled();
    });
    s.CDetalle.afterDelete([this] {
        if (busy_ || s.clearing) return;
        removeParts(deleted_);
    });
}

Amount KitRates::total() const
{
    const Field &total = s.line("TOTAL");
    if (!(s.REFERENCIA == ".t")) return total;
    const QString parts = referenceTo(s.ITEM.integer());
    Amount all;
    s.CDetalle.eachRow([&] { if (s.REFERENCIA == parts) all += total; });
    return all;
}

void KitRates::removeParts(qint64 item)
{
    QScopedValueRollback guard(busy_, true);
    while (s.CDetalle.locate(s.REFERENCIA, referenceTo(item))) s.CDetalle.remove();
}

void KitRates::mark()
{
    if (!s.splitsKits || s.givesBack() || !s.CDetalle.editing() || !s.article().kit || s.CANT.amount() == 0 || s.PRUNIT.amount() == 0 ||
        s.REFERENCIA == ".t")
        return;
    s.REFERENCIA = ".t";
    s.calcule_item();
}

// Who pays no VAT has a price without it already: the same rates share it.
static std::array<Amount, 5> share(Amount price, std::array<Amount, 5> parts)
{
    const Amount whole = std::accumulate(parts.begin(), parts.end(), Amount());
    Amount sum, given;
    for (Amount &part : parts) {
        sum += part;
        const Amount all = whole == 0 ? Amount() : (price * sum / whole).rounded(2);
        part = all - std::exchange(given, all);
    }
    return parts;
}

// Once the kit is stored: its parts follow its quantity, price and discounts, and are added the first time.
void KitRates::split()
{
    const qint64 item = s.ITEM.integer();
    if (!(s.REFERENCIA == ".t")) {                        // another article may have taken its place
        removeParts(item);
        s.CDetalle.locate(s.ITEM, item);
        return;
    }
    const auto rates = s.ratesOfKit(s.PRUNIT);
    if (!rates) return;
    QScopedValueRollback guard(busy_, true), own(s.adding, true);
    const Value quantity = s.CANT;
    const bool without = s.cliente.exempt && !s.givesBack() && !(s.IVAINC == "N");
    const auto parts = without ? share(s.PRUNIT, rates->without) : rates->with;
    std::vector<std::pair<Field *, Value>> discounts;
    for (const char *name : {"DTOPORC", "DTO1", "DTO2", "DTO3"})
        if (Field *f = s.linea.find(name)) discounts.emplace_back(f, f->value());
    for (size_t rate = 0; rate < parts.size(); ++rate) {
        const QString code = ".t" + QString::number(rate);
        const bool there = s.CDetalle.locate({{s.REFERENCIA, referenceTo(item)}, {s.ARTI_COD, code}});
        if (parts[rate] == 0 && !there) continue;
        if (!there && !can([&] { s.CDetalle.append(); s.CODBAR = code; })) {
            // no more lines are allowed: a kit without its parts would cost nothing
            s.CDetalle.locate(s.ITEM, item);
            busy_ = false;
            return s.CDetalle.remove();
        }
        s.REFERENCIA = referenceTo(item);
        s.CANT = quantity;
        s.PRUNIT = parts[rate];
        for (auto &[field, discount] : discounts) *field = discount;
        s.CDetalle.post();
    }
    s.CDetalle.locate(s.ITEM, item);                      // what is typed next is for the kit
}
