// Prints a delivery note.
#include "printform.h"
#include "sales.h"
#include "services/dmfact.h"

struct Tfimprremision : PrintForm {
    Tfimprremision()
        : PrintForm({.title = "Imprimir remisión",
              .what = "la remisión",
              .document = deliveryPrint(),
              .key = &fdmfact.remision_imprimir,
              .settings = "REMISIONES",
              .general = true,
              .copies = "FACTURACION",
              .subject = "-REMISION VENTA No ",
              .body = "Adjunto remisión venta expedida a su nombre."})
    {
    }
};
FORM(Tfimprremision)
