#include "kits.h"
#include "shell/dm.h"
#include "toolkit/messages.h"
#include <QScopedValueRollback>

KitRates::KitRates(Sale &sale) : s(sale)
{
    if (!Sale::on("DOCUMENTOS", "FACTURAR ENSAMBLES DISCRIMINANDO TARIFAS DE IVA DE LOS COMPONENTES")) return;
    s.CDetalle.beforePost([this] { mark(); }).afterPost([this] { if (!busy_) split(); });
    s.CDetalle.beforeDelete([this] {
        if (busy_ || s.clearing) return;
        const QString reference = s.REFERENCIA.text();
        deleted_ = s.ITEM.integer();
        if (!reference.startsWith(".t") || reference == ".t") return;
        tell("Debe borrar el ensamble completo.");
        throw Cancelled();
    });
    s.CDetalle.afterDelete([this] {
        if (busy_ || s.clearing) return;
        QScopedValueRollback guard(busy_, true);
        while (s.CDetalle.locate(s.REFERENCIA, reference(deleted_))) s.CDetalle.remove();
    });
}

void KitRates::mark()
{
    if (!s.CDetalle.editing() || !s.article().kit || s.CANT.amount() == 0 || s.PRUNIT.amount() == 0 ||
        s.REFERENCIA == ".t")
        return;
    s.REFERENCIA = ".t";
    s.calcule_item();
}

// Once the kit is stored: its parts follow its quantity and price, and are added the first time.
void KitRates::split()
{
    if (!(s.REFERENCIA == ".t") || !s.article().kit) return;
    QScopedValueRollback guard(busy_, true);
    const qint64 item = s.ITEM.integer();
    const Value quantity = s.CANT, kit = s.ARTI_COD;
    const Row parts = fdm.Quorvan.row(
        "select T0, T1, T2, T3, T4 from TARIFAS_ENSAMBLE(?, ?, ?)", {kit, s.PRUNIT, s.FECHA});
    for (int rate = 0; rate < 5; ++rate) {
        const QString code = ".t" + QString::number(rate);
        const bool there = s.CDetalle.locate({{s.REFERENCIA, reference(item)}, {s.ARTI_COD, code}});
        if (parts[rate].amount() == 0 && !there) continue;
        if (!there && !can([&] { s.CDetalle.append(); s.CODBAR = code; })) {
            // no more lines are allowed: a kit without its parts would cost nothing
            s.CDetalle.locate(s.ITEM, item);
            busy_ = false;
            return s.CDetalle.remove();
        }
        s.REFERENCIA = reference(item);
        s.CANT = quantity;
        s.PRUNIT = parts[rate];
        s.CDetalle.post();
    }
}
