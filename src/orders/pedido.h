// A customer's order. It promises goods for some days; invoices and delivery notes take its lines.
#pragma once
#include "sales/editor.h"
#include "shell/dm.h"

class Tfpedido : public SalesEditor {
public:
    Tfpedido();

private:
    FIELDS(CFactura, PEDI_NOMCLI, PEDI_DIASCR, PEDI_VALIDEZ, PEDI_ENTREGA, PEDI_PENDIENTE, PEDI_ORDENC, PEDI_ENTR)

    void begun() override;
    void prefixTaken() override;
    bool acceptsCustomer() override;
    QDate deliveryDay() const;
    int mostLines() override { return fdm.number("FACTURACION", "PEDIDOS", "NUMERO DE ITEMS EN PEDIDO"); }
    QString creditAction() override { return setting("VALIDAR CUPO DE CREDITO EN EL PEDIDO"); }
    bool limitsCredit() override;
    int creditDays() const override { return int(PEDI_DIASCR.integer()); }
    void setCreditDays(const Value &days) override { PEDI_DIASCR = days; }
};
