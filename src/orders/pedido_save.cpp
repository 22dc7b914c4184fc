#include "pedido.h"
#include "services/dmcrm.h"
#include <QScopedValueRollback>

// ---- the lines, as they are stored

// What a stored order had before stays as it is: it has been through this, maybe by other settings.
void Tfpedido::checkLines()
{
    SalesEditor::checkLines();
    QScopedValueRollback own(placing_, true);
    if (on("FACTURAS", "VERIFICAR CODIGOS DEL PEDIDO")) refuseRepeated();
    if (setting("SUMAR CANTIDADES DE ARTICULOS REPETIDOS") == "SI") addRepeated();
    dropEmpty();
    if (setting("REDONDEAR A UNIDADES ENTERAS LOS ITEMS DEL PEDIDO") == "SI") roundUp();
}

void Tfpedido::refuseRepeated() const
{
    QMap<QString, bool> there;                            // whether one of its lines was added just now
    CDetalle.eachRow([&] {
        const QString article = ARTI_COD.text();
        const bool added = !(ARTI_COD.stored().text() == article), repeated = there.contains(article);
        if (repeated && (added || there[article])) refuse("El articulo " + article + " ya existe en el pedido.");
        there[article] |= added;
    });
}

// Lines of one article become the first of them where they differ in nothing but quantity and unit. A stored one stays: others may
// have taken from it.
void Tfpedido::addRepeated()
{
    const auto same = [this](int a, int b) {
        for (const Field *f : {&ARTI_COD, &BODE_COD, &DTOPORC, &line("DTO1"), &line("DTO2"), &line("DTO3"), &PEDE_KIT,
                 &DESC, &REFERENCIA, &OBS})
            if (f->at(a).text() != f->at(b).text()) return false;
        return Amount(PRUNIT.at(a).amount() / FACTOR.at(a).amount()) ==
               Amount(PRUNIT.at(b).amount() / FACTOR.at(b).amount());
    };
    const auto isStored = [this](int row) {
        bool yes = false;
        CDetalle.atRow(row, [&] { yes = !ITEM.stored().isNull(); });
        return yes;
    };
    for (int last = CDetalle.loaded() - 1; last >= 0; --last) {
        if (isStored(last)) continue;
        for (int first = 0; first < CDetalle.loaded(); ++first) {
            if (first == last || (first > last && !isStored(first)) || !same(first, last)) continue;
            const Amount factor = FACTOR.at(first).amount(),
                         all = CANT.at(first).amount() * factor + CANT.at(last).amount() * FACTOR.at(last).amount(),
                         sum = all / factor;
            if (Amount(sum * factor) != all) continue;    // some pieces are no part of a box
            std::vector<std::pair<Field *, Amount>> more;
            for (const char *name : {"DEVQ", "DEVV", "MUESTRA"})
                if (const Amount n = line(name).at(last).amount(); n != 0) more.emplace_back(&line(name), n);
            CDetalle.moveTo(first);
            CDetalle.edit();
            CANT = sum;
            if (CANT.amount() != sum) {                   // there isn't as much, as the user was told
                CDetalle.cancel();
                throw Cancelled();
            }
            for (auto &[field, n] : more) *field = *field + n;
            CDetalle.post();
            CDetalle.moveTo(last);
            CDetalle.remove();
            break;
        }
    }
}

void Tfpedido::dropEmpty()
{
    bool some = false;
    CDetalle.eachRow([&] { some |= CANT.amount() != 0; });
    if (!some) refuse("Debe incluir al menos un item en el pedido.");
    for (int i = CDetalle.loaded(); i-- > 0;)
        if (CANT.at(i).amount() == 0) {
            CDetalle.moveTo(i);
            CDetalle.remove();
        }
}

void Tfpedido::roundUp()
{
    bool some = false;
    CDetalle.changeEach([&] {
        const Amount typed = CANT, whole = typed.truncated();
        if (typed == whole || typed == CANT.stored().amount()) return;
        CANT = whole + (typed > whole ? 1 : 0);
        some = true;
    });
    if (some) calcule_totales();
}

// ---- what is paid in advance

PaidDocument Tfpedido::advance()
{
    const Row prefix = fdm.Quorvan.row(
        "select first 1 PREF_PRE, PREF_ACTUAL from PREFIJOS where TIDO_COD = 45 and PREF_ACTIVO = 'S' "
        "and (cast(? as integer) = 0 or SUCU_ID in (0, ?)) order by PREF_PRE",
        {fdm.sucursal, fdm.sucursal});
    if (!prefix) refuse("Debe crear antes el prefijo para los anticipos de clientes.");
    PaidDocument order = paid();
    order.type = 45;
    order.order = order.prefix + order.number;
    order.prefix = prefix[0].text();
    order.number = prefix[1].text();
    order.rtcree = 0;
    return order;
}

void Tfpedido::askAdvance()
{
    CDetalle.leave();
    if (CDetalle.isEmpty() || isStored()) return;
    receipt.ask();
    if (!receipt.prepare(advance())) receipt.restart();
}

// Its dialog comes back when the order has changed since, and what was typed there no longer adds up.
void Tfpedido::pay()
{
    if (!receipt.waits()) return;
    if (!receipt.prepare(advance())) {
        receipt.restart();
        throw Cancelled();
    }
    receipt.takeKey();
}

void Tfpedido::alsoStore(int)
{
    if (!receipt.waits()) return;
    receipt.claimVouchers();
    int paid = 0;
    std::vector<std::function<void()>> steps{[&] {
        paid = 0;                                         // an earlier try may have been undone
        const Row advance = fdm.Quorvan
                                .execute("select ID, NUMBER from PAY_IN_ADVANCE(?, ?, ?, ?, ?, ?, ?, ?)",
                                    {ID, receipt.RECA_ID, receipt.RECA_MONTO, receipt.document().prefix, receipt.COBR_COD,
                                        receipt.RECA_RTFTEMONTO, receipt.RECA_RTIVAMONTO, receipt.RECA_RTICAMONTO})
                                .at(0);
        paid = receipt.store(int(advance[0].integer()), advance[1].text(), PREF_PRE.text() + given);
    }};
    for (auto &step : receipt.posting(paid)) steps.push_back(std::move(step));
    alongside(steps);
    if (!paid) fdm.Quorvan.afterCommit([] { tell("El pedido quedó grabado sin su anticipo."); });
}

// ---- what follows

void Tfpedido::print()
{
    SalesEditor::print();
    if (!document.stored && fdm.enabled("CRM", "COMPROMISOS", "GENERAR COMPROMISO PARA TOMA DEL PROXIMO PEDIDO"))
        fdmcrm.proponer_compromiso(TERC_NIT.text(), VEND_COD.text(), "MANTENIMIENTO POR NUEVO PEDIDO");
}
