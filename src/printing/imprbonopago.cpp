// Prints a payment voucher, which an invoice or a return gives for a later purchase.
#include "invoicing/dmfact.h"
#include "printform.h"
#include "sales.h"

struct Tfimprbonopago : PrintForm {
    Tfimprbonopago()
        : PrintForm({.title = "Imprimir Bono pago",
              .what = "la nota",
              .document = voucherPrint(),
              .key = fdmfact.bono_imprimir,
              .brief = true})
    {
    }
};
FORM(Tfimprbonopago)
