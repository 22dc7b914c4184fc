// The search for sales invoices. What can be done with one: see it, annul it with the receipt that paid it, take its payment.
#pragma once
#include "sales/documentsearch.h"

class Tfbuscfactura : public DocumentSearch {
public:
    Tfbuscfactura();
private:
    FIELDS(CBusccomp,
        PREF_PRE,
        FACT_NUMERO,
        FACT_NEGOCIO,
        FACT_FECHA,
        FACT_NOMCLIENTE,
        TERC_CONTACTO,
        VEND_COD,
        ZONA_ID,
        SUBZ_COD,
        FACT_DETCLINOM,
        FACT_IVAMONTO,
        FACT_TOTAL,
        FACT_ANULADO)
};
