// A quotation: prices for a customer, valid for some days. It promises no goods; orders, delivery notes and invoices take its lines.
#pragma once
#include "sales/editor.h"
#include "shell/dm.h"

class Tfcotizacion : public SalesEditor {
public:
    explicit Tfcotizacion(const StoredDocument *stored = nullptr);

private:
    FIELDS(CFactura, COTI_FECSOL, COTI_VALIDEZ, COTI_ENMONORI, COTI_CONTACTO, COTI_ENTREGA)
    FIELDS(CDetalle, CTDE_RECARGO, CTDE_ENMONORI)
    DataSet CContacto{"CContacto"};

    void begun() override;
    void takeAnswers() override;
    void lineBegun() override { CTDE_ENMONORI = COTI_ENMONORI; }
    int mostLines() override { return fdm.number("FACTURACION", "COTIZACIONES", "NUMERO DE ITEMS EN COTIZACION"); }
    // its own currency or, when somebody said so in the consultation, local money: as it is shown it is stored
    bool inOwnCurrency() const override { return COTI_ENMONORI != "N"; }
    bool inLocalMoney() const override { return false; }
    void changeCurrency();
    void print() override;
};
