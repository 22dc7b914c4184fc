// Gives a stored invoice another due date or seller; its receivable follows.
#include "services/dmfact.h"
#include "services/dmter.h"
#include "shell/dm.h"
#include "toolkit/button.h"
#include "toolkit/fields.h"
#include "toolkit/form.h"

struct Tfcambiavence : Form {
    DataSet busqueda{"busqueda"}, CFactura{"CFactura"}, CVendedor{"CVendedor"};
    Field &PREFIJO = busqueda.memory("PREFIJO", Kind::Text, 4), &NUMERO = busqueda.memory("NUMERO", Kind::Text, 8);
    FIELDS(CFactura, TERC_NIT, FACT_NOMCLIENTE, FACT_VENCE, VEND_COD)
    FIELDS(CVendedor, VEND_NOMBRE)
    KeyButton *grabar;

    Tfcambiavence() : Form("Cambio de vencimiento/vendedor factura", {620, 260})
    {
        busqueda.open();
        CVendedor.from(fdmter.TVendedor).open();
        CFactura.select("select * from FACTURAS where PREF_PRE = :PREFIJO and FACT_NUMERO = :NUMERO and FACT_ID > 0");
        TERC_NIT.readOnly = FACT_NOMCLIENTE.readOnly = true;
        FACT_VENCE.required = true;
        PREFIJO.onChange([this] { load(); });
        NUMERO.onChange([this] {
            const QString whole = fdm.complete_numero_n(NUMERO.text(), NUMERO.length);
            if (!NUMERO.isEmpty() && NUMERO.text() != whole) NUMERO = whole;         // and comes here again
            else load();
        });
        content(Column(
            Text("Esta opción permite modificar el vencimiento o vendedor de una factura de venta previamente grabada."),
            Line(Edit(PREFIJO, "Prefijo:").width(70), Edit(NUMERO, "Número:").width(110), Gap()),
            Line(Edit(TERC_NIT, "Cliente:").width(130), Edit(FACT_NOMCLIENTE, " ").grows()),
            Line(Edit(FACT_VENCE, "Vence:").width(120),
                Lookup(VEND_COD, "Vendedor:", CVendedor["VEND_COD"], {&VEND_NOMBRE, &CVendedor["VEND_COD"]}).grows()),
            Line(Gap(),
                named(grabar, Button("F2: Grabar", [this] { save(); })),
                Button("Esc: Cancelar", [this] { close(); }))));
        load();
    }
    // What is on the screen is what F2 stores: a number that nobody has leaves nothing there.
    void load()
    {
        CFactura.close();
        CFactura.parameters = {{"PREFIJO", PREFIJO}, {"NUMERO", NUMERO}};
        CFactura.open();
        grabar->setEnabled(!CFactura.isEmpty());
    }
    void save()
    {
        if (CFactura.isEmpty()) return;
        const Busy busy("Actualizando factura. Espere un momento...");
        CFactura.leave();
        if (CFactura.applyUpdates()) close();
    }
};
FORM(Tfcambiavence)
