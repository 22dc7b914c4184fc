#include "accounts/dmcja.h"
#include "factventa.h"
#include "parties/dmter.h"
#include "sales/copies.h"
#include "sales/dmfact.h"
#include "shell/dm.h"
#include "toolkit/grid.h"
#include <QScopedValueRollback>

static void refuse(const QString &why)
{
    tell(why);
    throw Cancelled();
}

// Each step may refuse, having said why; the invoice then stays as it was typed. Once it is stored nothing undoes it: what fails
// afterwards is told, and the next step has its turn.
void Tffactventa::save()
{
    const Value prefix = PREF_PRE, seller = VEND_COD, pointOfSale = PTVT_ID;
    if (on("DOCUMENTOS", "TRAER PRECIOS MINIMO SUMANDO CANTIDADES POR GRUPO Y MARCA") &&
        ask("Desea recalcular los descuentos por escalas de grupo?"))
        entry.precios_por_grupo();
    if (!stored && wasStored()) guarded([&] { copy(); });
    if (!stored) {
        CDetalle.leave();
        centre.require();
        checkCustomer();
        checkLines();
        checkStock();
        calcule_totales();
        if (FACT_TOTAL.amount() == 0) refuse("La factura no puede sumar cero.");
        addFreight();
        if (!foot.holdsLines()) refuse("Verifique el total de la factura.");
        checkCredit();
        if (FACT_TRANSP.isEmpty() && on("DOCUMENTOS", "CONTROLAR TRANSPORTADORES CON CODIGO"))
            refuse("Debe indicar un transportador.");
        pending.checkNumbers();
        if (const Row other = otherToday();
            other && choose("El cliente ya tiene la factura " + other[1].text() + " registrada hoy. Continuar?",
                         {Answer::Ok, Answer::No}) != Answer::Ok)
            throw Cancelled();
        const int interfaz = fdmfact.abre_interfaz(31, prefix.text(), true);
        if (!interfaz) throw Cancelled();
        takeKey();
        if (AUTO_CONTADO == "S" || receipt.waits()) takeReceipt();
        store(interfaz);
        guarded([&] { copy(); });
    }
    guarded([&] { print(); });
    guarded([&] { countPages(); });
    startNext(prefix, seller, pointOfSale);
}

// ---- what may speak against it

void Tffactventa::checkCustomer()
{
    if (TERC_NIT.isEmpty()) return;                       // which the header's check tells
    const auto found = fdmter.valide_cliente(TERC_NIT.text());
    if (found.name.isEmpty()) refuse("Cliente no encontrado.");           // nobody has created him
    if (!found) throw Cancelled();
}

void Tffactventa::checkLines()
{
    if (CDetalle.isEmpty()) refuse("Debe incluir al menos un item en la factura.");
    const auto none = [this](Field &f, const char *allowed, const char *why) {
        if (on("DOCUMENTOS", allowed)) return;
        for (int i = 0; i < CDetalle.count(); ++i) {
            if (f.at(i).amount() != 0) continue;
            const Value item = ITEM.at(i);
            CDetalle.orderBy({CANT.name + " desc"});
            CDetalle.locate(ITEM, item);
            refuse(why);
        }
    };
    none(CANT, "PERMITIR CANTIDADES EN CERO", "No puede dejar la cantidad en cero.");
    none(PRUNIT, "PERMITIR PRECIOS EN CERO", "No puede dejar el precio vacio.");
    if (!CDetalle.order().isEmpty()) CDetalle.orderBy({});
}

void Tffactventa::checkStock()
{
    if (movesStock) for (const auto &sum : stock.sums()) stock.check(sum);
    pending.checkQuantities();
}

bool Tffactventa::limitsCredit()
{
    return onCredit() &&
           fdm.configuracion("CARTERA", "SALDOS", "ACCION A TOMAR SI EL CUPO DE CREDITO ES INSUFICIENTE") == "PROHIBIR";
}

bool Tffactventa::exceedsCredit()
{
    cliente.owed = fdmter.saldo_cliente(TERC_NIT.text(), FECHA.date());
    return fdmter.cupo_credito(TERC_NIT.text()) - cliente.owed < local(FACT_TOTAL) - FACT_RECIBIDO.amount();
}

void Tffactventa::checkCredit()
{
    if (limitsCredit() && exceedsCredit()) refuse("Cupo de crédito insuficiente.");
}

// ---- the freight to the customer's city, as a line of its own

void Tffactventa::addFreight()
{
    const QString article = setting("CODIGO ARTICULO PARA FACTURA DE VENTA AUTOMATICA POR FLETE");
    if (!(FACT_FLETE == "S") || freightAdded || CDetalle.locate(ARTI_COD, article)) return;
    const Amount value = FACT_TOTAL - FACT_IVAMONTO;
    QScopedValueRollback own(taking, true);               // also where nobody may add a line
    if (!can([this] { CDetalle.append(); })) return;      // no more lines are allowed, as the user was told
    CODBAR = article;
    CANT = 1;
    const Row city = fdm.Quorvan.row(
        "select CIUD_FLETE, CIUD_FLEMIN from TERCEROS join CIUDADES using (CIUD_COD) where TERC_NIT = ?", {TERC_NIT});
    const Amount part = (value * city[0].amount() / 100).rounded(foreign() ? 2 : 0);
    if (part != 0 || PRUNIT.amount() == 0) PRUNIT = std::max(part, inCurrency(city[1].amount()));
    if (PRUNIT.amount() == 0) return CDetalle.cancel();   // nothing is charged there
    CDetalle.post();
    freightAdded = true;
}

// ---- the receipt

PaidDocument Tffactventa::sold()
{
    const QDate own = Value(fdm.configuracion("CARTERA", "SALDOS", "FECHA AUTORETENEDOR DE RETENCION CREE")).date();
    return {.prefix = PREF_PRE.text(),
        .number = NUMERO.text(),
        .nit = TERC_NIT.text(),
        .name = FACT_NOMTERC.text(),
        .branch = SUCURSAL.text(),
        .date = FECHA.date(),
        .seller = VEND_COD,
        .collector = COBR_COD,
        .pointOfSale = PTVT_ID,
        .total = local(FACT_TOTAL),
        .net = foot.toPay(),
        .vat = local(FACT_IVAMONTO),
        .rtfte = local(FACT_RTFTEMONTO),
        .rtiva = local(FACT_RTIVAMONTO),
        .rtica = local(FACT_RTICAMONTO),
        .rtcree = own.isValid() && FECHA.date() >= own ? Amount() : local(FACT_RTCREEM),
        .cash = AUTO_CONTADO == "S",
        .anybody = TERC_NIT.text() == AUTO_NITCONTADO.text(),
        .receiptPrefix = AUTO_PREFRDC.text()};
}

void Tffactventa::askReceipt()
{
    CDetalle.leave();
    if (CDetalle.isEmpty() || stored) return;
    receipt.ask();
    takeReceipt();
}

void Tffactventa::takeReceipt()
{
    receipt.prepare(sold());
    FACT_RECIBIDO = receipt.received();
}

// ---- storing it

// A refused save keeps the key for the next one.
void Tffactventa::takeKey()
{
    if (FACT_ID.integer() == 0) FACT_ID = fdmfact.SCambieidfact();
    CFactura.post();
}

// When the server goes away in the middle of a save, only the key tells afterwards whether the invoice had been stored.
bool Tffactventa::wasStored()
{
    if (FACT_ID.integer() == 0) return false;
    const Row there = fdm.Quorvan.row(
        "select PREF_PRE || FACT_NUMERO, FACT_TOTAL from FACTURAS where FACT_ID = ?", {FACT_ID});
    if (!there) return false;
    if (there[1].amount() != local(FACT_TOTAL))
        tell("La factura ya había quedado grabada como " + there[0].text() + ", por " + there[1].amount().text(2, true) +
             ". Lo que cambió después no se grabó.");
    stored = true;
    pending.keep();
    return true;
}

void Tffactventa::store(int interfaz)
{
    if (storeAll(interfaz)) return;
    checkStock();
    checkCredit();
    refuse("Otro usuario vendió al mismo tiempo lo que esta factura necesita. Revise las cantidades.");
}

// All or nothing. Who sells with the same prefix at the same time waits at its row, and gets the number after this one. What had
// spoken against it is asked again, now that nobody else can change it: false when somebody was quicker.
bool Tffactventa::storeAll(int interfaz)
{
    const int id = int(FACT_ID.integer());
    Transaction save(fdm.Quorvan);
    save.afterCommit([this] {
        stored = true;
        pending.keep();
    });
    fdm.Quorvan.execute("select PREF_ACTUAL from PREFIJOS where TIDO_COD = 31 and PREF_PRE = ? with lock", {PREF_PRE});
    if (limitsCredit()) {
        fdm.Quorvan.execute("select TERC_NIT from CLIENTES where TERC_NIT = ? with lock", {TERC_NIT});
        if (exceedsCredit()) return false;
    }
    CFactura.applyUpdates();
    if (movesStock && fdm.Quorvan.row("select ARTICLE from LACKING_ARTICLE(31, ?, ?)", {id, checksReserved ? "S" : "N"}))
        return false;
    fdm.Quorvan.execute("execute procedure ACTUALICE_TOTAL_DOCVENTA(31, ?)", {id});
    int paid = 0;
    if (receipt.waits())
        alongside([&] {
            paid = receipt.store(
                id, fdm.Quorvan.value("select FACT_NUMERO from FACTURAS where FACT_ID = ?", {id}).text());
        });
    alongside([&] { fdm.Quorvan.execute("execute procedure ASIGNE_BOLETAS(?)", {id}); });
    if (on("FACTURAS", "GENERAR BONO DE DESCUENTO SEGUN CONFIGURACION DE DESCUENTOS ARTICULO"))
        alongside([&] { fdm.Quorvan.execute("execute procedure ASIGNE_BONO(?)", {id}); });
    alongside([&] { contabilizar(31, id, interfaz, FECHA.date()); });
    if (paid) {
        alongside([&] { fdmcja.contabilizar_recibo(paid, receipt.PREF_PRE.text(), FECHA.date()); });
        alongside([&] { fdmcja.contabilizar_consignaciones(paid); });
    }
    save.commit();
    return true;
}

// ---- after it

void Tffactventa::copy()
{
    copyInvoice(int(FACT_ID.integer()));
    if (copiesStock(31)) copyStock(31, int(FACT_ID.integer()));
}

void Tffactventa::print()
{
    fdmfact.factura_imprimir = FACT_ID.text();
    if (const auto form = Form::make("Tfimprfactura")) form->exec();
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

void Tffactventa::startNext(const Value &prefix, const Value &seller, const Value &pointOfSale)
{
    if (forOrder) {
        closing = true;
        return close();
    }
    CPrefijo.parameters["HOY"] = QDate::currentDate();
    CPrefijo.reopen();
    CPrefijo.locate(CPrefijo["PREF_PRE"], prefix);        // the first one when its authorisation has run out
    CFactura.reopen();
    CFactura.insert();
    PTVT_ID = pointOfSale;                                // it may have sellers of its own
    VEND_COD = seller;
    begin();
}
