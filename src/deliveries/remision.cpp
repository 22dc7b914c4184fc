#include "remision.h"
#include "services/dmfact.h"
#include "toolkit/fields.h"

FORM(Tfremision)

Tfremision::Tfremision()
    : SalesEditor(Remision,
          {.title = "Remisiones a clientes", .caption = "RM ", .here = "la remisión", .option = 30,
              .header = fdmfact.TRemision, .lines = fdmfact.TRemidetalle, .newKey = fdmfact.SCambieidremi,
              .search = {"Buscar remisiones", "Tfbuscremision"}, .consult = "Tfconsremision",
              .print = "Tfimprremision", .wanted = fdmfact.remision_consultar, .printed = fdmfact.remision_imprimir,
              .file = "remision", .prices = "PERMITIR MODIFICAR PRECIOS EN LA REMISION",
              .address = "VERIFICAR DIRECCION DEL CLIENTE AL REMISIONAR", .posted = true},
          {Cotizacion, Pedido, Factura})
{
    arrange({.columns = {{"CODBAR"}, {"BODE_COD"}, {"CANT"}, {"UNIDAD"}, {"CAJAS"}, {"FACTOR"}, {"LOTE"}, {"NomLista"},
                 {"PRUNIT"}, {"DTOPORC"}, {"PrNeto"}, {"IVAMONTO"}, {"CONSUMO"}, {"TOTAL"}},
        .conditions = {&Edit(REVT_NOMCLI, "Recibe:").width(190)}});
    start();
}

std::vector<std::pair<Field *, const char *>> Tfremision::needed()
{
    auto all = SalesEditor::needed();
    if (on("REMISIONES", "NUMERO DE PEDIDO OBLIGATORIO"))
        all.emplace_back(&REVT_PEDIDO, "Debe indicar el Número de pedido.");
    if (on("REMISIONES", "NUMERO DE FACTURA OBLIGATORIO"))
        all.emplace_back(&REVT_FACTURA, "Debe indicar el Número de factura.");
    return all;
}
