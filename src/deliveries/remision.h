// A delivery note: goods that leave for a customer, with what he ordered, or on their own. The invoice follows, or was there before.
#pragma once
#include "sales/editor.h"
#include "shell/dm.h"

class Tfremision : public SalesEditor {
public:
    Tfremision();

private:
    FIELDS(CFactura, REVT_PEDIDO, REVT_FACTURA, REVT_NOMCLI)

    bool acceptsCustomer() override { return !on("REMISIONES", "VALIDAR CARTERA AL REMISIONAR") || mayOwe(); }
    std::vector<std::pair<Field *, const char *>> needed() override;
    int mostLines() override { return fdm.number("FACTURACION", "REMISIONES", "NUMERO DE ITEMS EN REMISION"); }
    bool movesGoods() const override { return true; }
};
