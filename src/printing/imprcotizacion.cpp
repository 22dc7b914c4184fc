// Prints a quotation, also in its own currency.
#include "printform.h"
#include "sales.h"
#include "services/dmfact.h"

struct Tfimprcotizacion : PrintForm {
    Tfimprcotizacion()
        : PrintForm({.title = "Imprimir cotización",
              .what = "la factura",
              .document = quotationPrint(),
              .key = &fdmfact.cotizacion_imprimir,
              .rate = "select coalesce(COTI_TRM, 1) from COTIZACIONES where COTI_ID = ?",
              .general = true,
              .copies = "FACTURACION",
              .subject = "-COTIZACION No ",
              .body = "Adjunto cotización expedida a su nombre."})
    {
    }
};
FORM(Tfimprcotizacion)
