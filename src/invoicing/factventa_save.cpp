#include "factventa.h"
#include "services/dmfact.h"
#include "shell/dm.h"

// ---- what may speak against it

// Who crosses more than stands in his favour owes it, also where all others pay at once.
QString Tffactventa::creditAction()
{
    const bool owes = onCredit() || (crossed() > 0 && TERC_NIT.text() != AUTO_NITCONTADO.text());
    return owes ? fdm.configuracion("CARTERA", "SALDOS", "ACCION A TOMAR SI EL CUPO DE CREDITO ES INSUFICIENTE") : "IGNORAR";
}

void Tffactventa::checkCustomer()
{
    if (!pending.hadLeft()) SalesEditor::checkCustomer();
    else if (!billsDelivered()) throw Cancelled();
}

void Tffactventa::checkLines()
{
    if (CDetalle.count() > mostLines()) {                 // another prefix may take fewer
        full();
        throw Cancelled();
    }
    SalesEditor::checkLines();
}

void Tffactventa::check()
{
    if (TOTAL.amount() == 0) refuse("La factura no puede sumar cero.");
    SalesEditor::check();
    if (!foot.holdsLines()) refuse("Verifique el total de la factura.");
    if (header("TRANSP").isEmpty() && on("DOCUMENTOS", "CONTROLAR TRANSPORTADORES CON CODIGO"))
        refuseAt(header("TRANSP"), "Debe indicar un transportador.");
    if (const Row other = otherToday();
        other && choose("El cliente ya tiene la factura " + other[1].text() + " registrada hoy. Continuar?",
                     {Answer::Ok, Answer::No}) != Answer::Ok)
        throw Cancelled();
}

// ---- the receipt

void Tffactventa::askReceipt()
{
    CDetalle.leave();
    if (CDetalle.isEmpty() || isStored()) return;
    receipt.ask();
    takeReceipt();
}

void Tffactventa::takeReceipt()
{
    PaidDocument sold = paid();
    sold.collector = COBR_COD;
    sold.cash = AUTO_CONTADO == "S";
    sold.anybody = TERC_NIT.text() == AUTO_NITCONTADO.text();
    sold.receiptPrefix = AUTO_PREFRDC.text();
    receipt.prepare(sold);
    RECIBIDO = receipt.received();
}

void Tffactventa::pay()
{
    if (AUTO_CONTADO == "S" || receipt.waits()) {
        takeReceipt();
        if (receipt.cancelled()) throw Cancelled();       // nothing is sold unpaid
    }
    if (receipt.waits()) receipt.takeKey();
}

// ---- what is stored with it, and what follows

void Tffactventa::alsoStore(int interfaz)
{
    const int id = int(ID.integer());
    int paid = 0;
    std::vector<std::function<void()>> steps;
    if (receipt.waits()) receipt.claimVouchers();
    if (receipt.waits())
        steps.push_back([&] {
            paid = 0;                                     // an earlier try may have been undone
            paid = receipt.store(id, given);
        });
    steps.push_back([&] { fdm.Quorvan.execute("execute procedure GIVE_GIFTS(?)", {id}); });
    steps.push_back([&] { contabilizar(type, id, interfaz, FECHA.date()); });
    if (receipt.waits()) for (auto &step : receipt.posting(paid)) steps.push_back(std::move(step));
    alongside(steps);
    if (receipt.waits() && !paid)
        fdm.Quorvan.afterCommit([] { tell("La factura quedó grabada sin su recibo de caja. Regístrelo en \"Contados sin recibo\"."); });
}

void Tffactventa::print()
{
    const bool printed = guarded([&] { SalesEditor::print(); });
    countPages();
    if (!printed) throw Cancelled();
}

// Printed on several numbered pages, an invoice uses up their numbers.
void Tffactventa::countPages()
{
    if (setting("INCREMENTAR NUMERACION AUTOMATICAMENTE EN FACTURAS DE VARIAS HOJAS") != "SI") return;
    const int items = CDetalle.count();
    const int page = int(
        fdm.Quorvan.value("select FORM_NROITEMS from FORMATOS where TIDO_COD = 31 and PREF_PRE = ?", {PREF_PRE})
            .integer());
    if (page <= 0 || page >= items) return;
    Transaction t(fdm.Quorvan);
    const QString next = fdm.Quorvan
                             .execute("select PREF_ACTUAL from PREFIJOS where TIDO_COD = 31 and PREF_PRE = ? with lock",
                                 {PREF_PRE})[0][0]
                             .text();
    if (CPrefijo["PREF_AUTO"] == "S" || next == NUMERO.text())
        fdm.Quorvan.execute("update PREFIJOS set PREF_ACTUAL = ? where TIDO_COD = 31 and PREF_PRE = ?",
                            {fdm.complete_numero_n(QString::number(next.toLongLong() + items / page), 8), PREF_PRE});
    t.commit();
}

void Tffactventa::next()
{
    forOrder ? leaveNow() : SalesEditor::next();
}

void Tffactventa::beginAnew()
{
    if (!PTVT_ID.isNull()) before = {PTVT_ID, VEND_COD};   // else it was closed, or the last attempt came to nothing
    CPrefijo.parameters["HOY"] = QDate::currentDate();
    SalesEditor::beginAnew();
    if (before.first.isNull()) return;
    const bool own = PTVT_ID.readOnly;                    // the last one may have been that of an order
    if (!own && before.first != closedPoint) PTVT_ID = before.first;       // it may have sellers of its own
    takeSeller(before.second);
}
