// Where the receipt of a sale, or of what is paid in advance, is completed: into which cash box, who collected, and how it was
// paid. It works on the receipt that is open at the moment, and stays until that is complete.
#include "sales/receipt.h"
#include "parties/buscclie.h"
#include "services/dmcja.h"
#include "shell/dm.h"
#include "shell/handoff.h"
#include "toolkit/button.h"
#include "toolkit/fields.h"
#include "toolkit/form.h"
#include "toolkit/grid.h"

static SaleReceipt &shownReceipt()
{
    if (!SaleReceipt::open) throw Cancelled();            // it belongs to a sale
    return *SaleReceipt::open;
}

struct Tfrecicajafac : Form {
    SaleReceipt &r = shownReceipt();
    const bool advance = r.document().type == 45;
    DataSet factura{"factura"};
    FIELDS(factura, FACTURA, NOMBRE, TOTAL)
    GridView *pagos;

    Tfrecicajafac() : Form(shownReceipt().document().type == 45 ? "Anticipo sobre el pedido" : shownReceipt().title, {800, 470})
    {
        keepsNothing();                                   // the sale does, until it is stored
        factura.memory("FACTURA", Kind::Text, 12).readOnly = true;
        factura.memory("TOTAL", Kind::Amount, 2);
        factura.memory("NOMBRE", Kind::Text, 80).readOnly = true;
        NOMBRE.visible = advance;
        factura.open();
        FACTURA = advance ? r.document().order : r.document().prefix + r.document().number;
        NOMBRE = r.document().nit + "  " + r.document().name;
        TOTAL = r.document().total;
        for (Field *f : {&r.RECA_RTFTEMONTO, &r.RECA_RTIVAMONTO, &r.RECA_RTICAMONTO}) f->readOnly = true;
        r.RECA_MONTO.readOnly = advance;
        r.COBR_COD.readOnly = fdm.enabled("CARTERA", "COMISIONES", "UNIFICAR CODIGOS DE VENDEDORES Y COBRADORES");
        r.RCDE_COMIP.visible = fdm.enabled("FACTURACION", "FACTURAS", "ACUMULAR PUNTOS DE VENTAS POR VENDEDOR");

        const QString withheld = advance ? "Ret. " : "Rte. ";
        content(Column(
            Line(Edit(FACTURA, advance ? "Pedido:" : "Factura:"),
                Lookup(r.PREF_PRE, "Prefijo:", r.CPrefreca["PREF_PRE"], {&r.CPrefreca["PREF_PRE"]}).width(80),
                Edit(r.RECA_NUMERO, "Número:"),
                Edit(r.RECA_FECHA, "Fecha:"),
                Edit(r.RECA_CONC, "Concepto:").grows()),
            Edit(NOMBRE, "Cliente:").onDoubleClick([this] { lookUp(); }),
            Line(Lookup(r.CAJA_ID, "Caja:", r.CCaja, "CAJA_ID", "CAJA_NOMBRE"),
                Lookup(r.COBR_COD, "Cobrador:", r.CCobrador, "COBR_COD", "COBR_NOM"),
                Edit(r.RCDE_COMIP, "T.Com:"),
                Gap(),
                Edit(r.RECA_RTFTEMONTO, withheld + "fuente:").width(100),
                Edit(r.RECA_RTIVAMONTO, withheld + "IVA:").width(100),
                Edit(r.RECA_RTICAMONTO, withheld + "ICA:").width(100)),
            named(pagos,
                Grid(r.CRecipago,
                    {GridColumn(r.CRecipago["FORMA"], "Forma de pago").letters(22).pick([this] { return forms(); }),
                        {r.RCPA_BANCO, "Bco"},
                        {r.RCPA_CUENTA, "Cuenta"},
                        {r.RCPA_NUMERO, "Número"},
                        {r.RCPA_FECHA, "Fecha doc."},
                        {r.RCPA_IVAMONTO, "I.V.A."},
                        GridColumn(r.RCPA_MONTO, "Monto").sum()})
                    .grows()),
            Line(Navigator(r.CRecipago), Gap(), Total(TOTAL, "Total factura:"), Edit(r.RECA_MONTO, advance ? "Anticipo:" : "Abono factura:")),
            Line(Button(advance ? "F2:Continuar" : "F2:Grabar",
                     [this] {
                         if (!r.complete()) return;
                         if (r.accept) r.accept();
                         finish(Ok);
                     }),
                Button("Esc:Cancelar", [this] { finish(Cancel); }),
                Button("F8: Bonos", [this] { addVoucher(); }).when(r.usesVouchers()),
                Gap())));
        if (r.usesVouchers())
            for (const GridColumn &c : pagos->columns()) pagos->onDoubleClick(*c.field, [this] { addVoucher(); });
        onActivate([this] { pagos->setFocus(); });
    }
    // What is paid in advance is his whose order it is.
    void lookUp()
    {
        const QString nit = r.document().nit, found = pickCustomer(nit);
        if (!found.isEmpty() && found != nit) tell("Debe borrar antes el detalle de la factura para poder cambiar el cliente.");
    }
    QStringList forms() const
    {
        QStringList names;
        r.CFormapago.eachRow([&] { names << r.CFormapago["FOPA_NOM"].text(); });
        return names;
    }
    void addVoucher()
    {
        fdmcja.fecha_bono = QDate::currentDate();
        if (const auto form = make("Tfbonospend")) form->exec();
        const QString form = std::exchange(handoff.forma_bono, {}), number = std::exchange(handoff.numero_bono, {});
        if (!form.isEmpty() && !number.isEmpty()) r.addVoucher(form, handoff.banco_bono, handoff.cuenta_bono, number);
    }
};
FORM(Tfrecicajafac)
