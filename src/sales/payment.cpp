#include "payment.h"
#include "receipt.h"
#include "services/dmcar.h"
#include "services/dmcja.h"
#include "toolkit/messages.h"

bool takePayment(const Value &invoice, QDate date, const char *title)
{
    static const char *const refusals[] = {nullptr, "No se encontró el documento indicado.",
        "El documento indicado pertenece a otro Cliente.", "La fecha del abono es anterior al documento.",
        "Documento totalmente cancelado."};
    const Row f = fdm.Quorvan.row(
        "select F.*, iif(WITHHOLDS_OWN_CREE(FACT_FECHA), 0, FACT_RTCREEM) CREE, AUTO_CONTADO, AUTO_PREFRDC, AUTO_NITCONTADO, SALDO "
        "from FACTURAS F left join SALE_AUTHORISATIONS A on A.FACT_ID = F.FACT_ID "
        "left join SALDO_DOC_CARTERA(31, F.FACT_ID, date '9999-12-31', 0) on true where F.FACT_ID = ?",
        {invoice});
    date = SaleReceipt::openDay(date, f["PTVT_ID"]);
    const QString prefix = f["PREF_PRE"].text(), number = f["FACT_NUMERO"].text(), nit = f["TERC_NIT"].text();
    if (const char *why = refusals[fdmcar.valide_documento(31, prefix, number, nit, date)]) {
        tell(why);
        return false;
    }
    const bool sellersCollect = fdm.enabled("CARTERA", "COMISIONES", "UNIFICAR CODIGOS DE VENDEDORES Y COBRADORES");
    SaleReceipt receipt;
    receipt.title = title;
    Value tried;                                          // the key of a save whose answer may have got lost
    const auto wasStored = [&] {
        const Row there = tried.isNull() ? Row() : fdm.Quorvan.row(
            "select PREF_PRE || RECA_NUMERO, RECA_MONTO from RECIBOS_CAJA R where RECA_ID = ? and RECA_USUARIO = ? and exists("
            "select * from RECIBOS_CAJA_DETALLE D where D.RECA_ID = R.RECA_ID and RCDE_TIPODOC = 31 and RCDE_IDDOC = ?)",
            {tried, fdm.usuario, invoice});
        if (there && there[1].amount() != receipt.RECA_MONTO.amount())
            tell("El recibo ya había quedado grabado como " + there[0].text() + ", por " + there[1].amount().text(2, true) +
                 ". Lo que cambió después no se grabó.");
        return bool(there);
    };
    receipt.accept = [&] {
        if (wasStored()) return;
        Transaction save(fdm.Quorvan);
        receipt.takeKey();                                // another may have that of an earlier try
        tried = receipt.RECA_ID;
        const int paid = receipt.store(int(invoice.integer()), number);
        alongside([&] { fdmcja.contabilizar_recibo(paid, receipt.PREF_PRE.text(), receipt.RECA_FECHA.date()); });
        alongside([&] { fdmcja.contabilizar_consignaciones(paid); });
        save.commit();
    };
    receipt.ask();
    return receipt.prepare({.prefix = prefix,
        .number = number,
        .nit = nit,
        .name = f["FACT_NOMCLIENTE"].text(),
        .branch = f["FACT_SUCURSAL"].text(),
        .date = date,
        .sold = f["FACT_FECHA"].date(),
        .seller = sellersCollect || f["COBR_COD"].isNull() ? f["VEND_COD"] : f["COBR_COD"],
        .collector = f["COBR_COD"],
        .pointOfSale = f["PTVT_ID"],
        .total = f["FACT_TOTAL"].amount(),
        .net = f["SALDO"].amount(),
        .vat = f["FACT_IVAMONTO"].amount(),
        .rtfte = f["FACT_RTFTEMONTO"].amount(),
        .rtiva = f["FACT_RTIVAMONTO"].amount(),
        .rtica = f["FACT_RTICAMONTO"].amount(),
        .rtcree = f["CREE"].amount(),
        .cash = f["AUTO_CONTADO"].text() == "S",
        .anybody = nit == f["AUTO_NITCONTADO"].text(),
        .receiptPrefix = f["AUTO_PREFRDC"].text()});
}
