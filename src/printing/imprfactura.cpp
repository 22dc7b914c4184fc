// Prints a sales invoice, and with it the certificate of its withholding, its raffle ballots and the vouchers it gives.
#include "ballots.h"
#include "services/dmfact.h"
#include <QCheckBox>

class Tfimprfactura : public BallotForm {
public:
    Tfimprfactura();
private:
    void printMore() override;
    void giveBallots();
    QCheckBox *certificate_ = nullptr, *ballots_ = nullptr;
};
FORM(Tfimprfactura)

static bool wanted(QCheckBox *offered) { return offered && offered->isChecked(); }

Tfimprfactura::Tfimprfactura()
    : BallotForm({.title = "Imprimir factura",
          .what = "la factura",
          .document = invoicePrint(),
          .key = &fdmfact.factura_imprimir,
          .settings = "FACTURAS",
          .rate = "select coalesce(FACT_TRM, 1) from FACTURAS where FACT_ID = ?",
          .general = true,
          .copies = "FACTURACION",
          .subject = "-FACTURA DE VENTA No ",
          .body = "Adjunto factura de venta expedida a su nombre."})
{
    // without it no total can be printed
    fdm.number("FACTURACION", "DOCUMENTOS", "REDONDEO AL MULTIPLO DE DIEZ EN TOTALES");
    const Row invoice = fdm.Quorvan.row(
        "select PREF_PRE || FACT_NUMERO, FACT_TRANSMIT, FACT_RTFTEMONTO from FACTURAS where FACT_ID = ?", {id});
    if (invoice["FACT_TRANSMIT"].text() == "S")
        refuse("La factura " + invoice[0].text() +
               " no se ha terminado de cerrar en el POS. No podrá imprimirla hasta que se cierre correctamente.");
    const bool withheld = invoice["FACT_RTFTEMONTO"].amount() != 0;
    if (withheld &&
        fdm.enabled("FACTURACION", "FACTURAS",
            "IMPRIMIR ADICIONALMENTE CERTIFICADO DE RETENCION AL IMPRIMIR FACTURAS CON RETENCION EN LA FUENTE"))
        certificate_ = offer("Imprimir adicionalmente certificado de retención en la fuente", true);
    if (fdm.enabled("FACTURACION", "FACTURAS", "GENERAR BOLETAS DE SORTEO POR COMPRAS"))
        ballots_ = offer("Imprimir boletas de sorteo si hay derecho", true);
}

void Tfimprfactura::printMore()
{
    if (wanted(certificate_)) {
        Print p(certificatePrint());
        p.load(id);
        if (arrange(p, Layout::first(fdm.Quorvan, 82), "No se encontró el formato de impresión del certificado."))
            give(p);
    }
    if (wanted(ballots_)) giveBallots();
    for (const Row &r :
        fdm.Quorvan.select(
            "select BOPA_ID from BONOS_PAGO where BOPA_FACTURA = ? and coalesce(BONO_TIPOREF, 31) = 31 order by BOPA_ID",
            {id})) {
        fdmfact.bono_imprimir = r[0].text();
        if (const auto form = Form::make("Tfimprbonopago")) form->exec();
    }
}

// Each is worth a prize, so a further copy of the invoice brings none.
void Tfimprfactura::giveBallots()
{
    ballots_->setChecked(false);
    ballots_->setEnabled(false);
    printBallots(id);
}
