// Prints a customer's order, also in its own currency.
#include "printform.h"
#include "sales.h"
#include "services/dmfact.h"

struct Tfimprpedido : PrintForm {
    Tfimprpedido()
        : PrintForm({.title = "Imprimir pedido",
              .what = "la pedido",
              .document = orderPrint(),
              .key = &fdmfact.pedido_imprimir,
              .settings = "PEDIDOS",
              .rate = "select coalesce(PEDI_TRM, 1) from PEDIDOS where PEDI_ID = ?",
              .general = true,
              .copies = "FACTURACION",
              .subject = "-PEDIDO No ",
              .body = "Adjunto pedido de venta expedido a su nombre."})
    {
    }
};
FORM(Tfimprpedido)
