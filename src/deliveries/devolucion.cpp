#include "devolucion.h"
#include "sales/dmfact.h"
#include "shell/dm.h"
#include "toolkit/fields.h"

Tfdevolucion::Tfdevolucion()
    : SalesEditor(Devolucion,
          {.title = "Devolución en venta", .caption = "DV ", .here = "la devolución", .option = 40,
              .header = fdmfact.TDevolucion, .lines = fdmfact.TDevdetalle, .newKey = fdmfact.SCambieiddev,
              .search = {"Buscar devoluciones", "Tfbuscdevolucionv"}, .consult = "Tfconsdevolucion",
              .print = "Tfimprdevolucion", .wanted = fdmfact.devolucion_consultar,
              .printed = fdmfact.devolucion_imprimir, .file = "devolucion"})
{
    CMotivodev.from(fdmfact.TMotivodev).open();
    CDetalle.lookup("Motivo", DVDE_MOTIVO, CMotivodev["MODV_ID"], CMotivodev["MODV_NOM"]);
    DEVT_FACTURA.onChange(noReentry([this] { invoiceTyped(); }));
    arrange({.document = {&Edit(DEVT_FACTURA, "Factura:").width(108)},
        .buyer = {&pick(DEVT_MOTIVO, "Motivo:", CMotivodev, "MODV_ID", "MODV_NOM").width(190)},
        .columns = {{"CODBAR"}, {"BODE_COD"}, {"CANT"}, {"UNIDAD"}, {"FACTOR"}, {"LOTE"}, {"PRUNIT"}, {"DTOPORC"},
            {"PrNeto", "Pr.Neto"}, {"DTO1"}, {"DTO2"}, {"DTO3"}, {"IVAMONTO"}, {"CONSUMO"}, {"TOTAL"}, {"Motivo"}}});
    start();
}

void Tfdevolucion::begun()
{
    for (Field *f : {&DEVT_FACTID, &DEVT_REMID}) *f = 0;
    for (Field *f : {&DEVT_APLICA, &DEVT_EGRESO, &DEVT_BONOPAGO}) *f = "N";
    foot.givesBack(0);
}

// What was withheld on the sale is withheld again.
void Tfdevolucion::invoiceTyped()
{
    const QString typed = DEVT_FACTURA.text();
    DEVT_FACTID = 0;
    if (!typed.isEmpty()) {
        const Row invoice = fdm.Quorvan.row(
            "select FACT_ID, TERC_NIT from FACTURAS where FACT_ANULADO = 'N' and FACT_ID <> 0 and PREF_PRE || FACT_NUMERO = ?",
            {typed});
        if (!invoice) tell("No se encontró la factura " + typed);
        else if (invoice[1].text() != TERC_NIT.text()) tell("La factura no corresponde al cliente indicado.");
        else DEVT_FACTID = invoice[0];
        if (DEVT_FACTID.integer() == 0) DEVT_FACTURA.clear();
    }
    foot.givesBack(int(DEVT_FACTID.integer()));
    calcule_totales();
}

std::vector<std::pair<Field *, const char *>> Tfdevolucion::needed()
{
    auto all = SalesEditor::needed();
    if (setting("PERMITIR DEVOLVER ITEMS NO FACTURADOS") == "NO")
        all.emplace_back(&DEVT_FACTURA, "Debe indicar el número completo de la factura/remisión de venta.");
    return all;
}
