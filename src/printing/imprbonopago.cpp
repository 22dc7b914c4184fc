// Prints a payment voucher, which an invoice or a return gives for a later purchase.
#include "printform.h"
#include "sales.h"
#include "services/dmfact.h"

struct Tfimprbonopago : PrintForm {
    Tfimprbonopago()
        : PrintForm({.title = "Imprimir Bono pago",
              .what = "la nota",
              .document = voucherPrint(),
              .key = &fdmfact.bono_imprimir,
              .brief = true})
    {
    }
};
FORM(Tfimprbonopago)
