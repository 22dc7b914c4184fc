// Goods that a customer brings back. Against an invoice he gets what he paid for them; without one only where a setting allows it.
#pragma once
#include "sales/editor.h"

class Tfdevolucion : public SalesEditor {
public:
    Tfdevolucion();

private:
    FIELDS(CFactura, DEVT_FACTURA, DEVT_FACTID, DEVT_REMID, DEVT_MOTIVO, DEVT_APLICA, DEVT_EGRESO, DEVT_BONOPAGO)
    FIELDS(CDetalle, DVDE_MOTIVO)
    DataSet CMotivodev{"CMotivodev"};

    void begun() override;
    void lineBegun() override { DVDE_MOTIVO = DEVT_MOTIVO; }
    void invoiceTyped();
    std::vector<std::pair<Field *, const char *>> needed() override;
};
