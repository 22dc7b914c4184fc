// Prints a return.
#include "printform.h"
#include "sales.h"
#include "services/dmfact.h"

struct Tfimprdevolucion : PrintForm {
    Tfimprdevolucion()
        : PrintForm({.title = "Imprimir devolución",
              .what = "la devolución",
              .document = returnPrint(),
              .key = &fdmfact.devolucion_imprimir,
              .general = true,
              .copies = "FACTURACION",
              .subject = "-DEVOLUCION VENTA No ",
              .body = "Adjunto devolución venta expedida a su nombre."})
    {
    }
};
FORM(Tfimprdevolucion)
