// A customer's order. It promises goods for some days, and may be paid in advance; invoices and delivery notes take its lines.
#pragma once
#include "sales/editor.h"
#include "shell/dm.h"

class Tfpedido : public SalesEditor {
public:
    explicit Tfpedido(const StoredDocument *stored = nullptr);

private:
    FIELDS(CFactura, PEDI_NOMCLI, PEDI_DIASCR, PEDI_VALIDEZ, PEDI_ENTREGA, PEDI_PENDIENTE, PEDI_ORDENC, PEDI_ENTR)
    FIELDS(CDetalle, PEDE_KIT)
    const bool sellsParts;                                // of kits, each at its own price
    const bool scaled = on("DOCUMENTOS", "TRAER PRECIO MINIMO SEGUN CANTIDAD");      // who orders many pays the price for many
    SaleReceipt receipt;

    // ---- header
    void begun() override;
    void prefixTaken() override;
    bool acceptsCustomer() override;
    QDate deliveryDay() const;
    bool asksDebt() const override { return true; }
    QString creditAction() override { return setting("VALIDAR CUPO DE CREDITO EN EL PEDIDO"); }
    bool limitsCredit() override;
    Amount received() override { return receipt.received(); }

    // ---- lines
    int mostLines() override { return fdm.number("FACTURACION", "PEDIDOS", "NUMERO DE ITEMS EN PEDIDO"); }
    void full() override;
    void lineBegun() override { PEDE_KIT = placing_ ? "S" : "N"; }
    // else another quantity changes none
    bool keepsPrices() const override { return scaled ? SalesEditor::keepsPrices() : PRUNIT.amount() != 0; }
    void followKits();
    void replaceKit();
    void refusePart(const char *why) const;
    bool placing_ = false;                                // the program changes them itself

    // ---- of a stored one, in conspedido.cpp
    Field &ORIGEN = CPantalla.memory("ORIGEN", Kind::Text, 1), &NUEVO = CPantalla.memory("NUEVO", Kind::Text, 15),
          &NOMNUEVO = CPantalla.memory("NOMNUEVO", Kind::Text, 255), &ACTUAL = CPantalla.memory("ACTUAL", Kind::Text, 280);
    Panel *origin_ = nullptr, *swap_ = nullptr;
    bool inOwnCurrency() const override { return !document.stored; }
    void takeAnswers() override;
    std::vector<QWidget *> consulting();                  // its buttons
    void addOrigin();
    void askArticle();
    void swapArticle();
    void replaceArticle(const Value &item, const QString &article);

    // ---- the save, in pedido_save.cpp
    void checkLines() override;
    void refuseRepeated() const;
    void addRepeated();
    void dropEmpty();
    void roundUp();
    void askAdvance();
    PaidDocument advance();
    void pay() override;
    void alsoStore(int interfaz) override;
    void print() override;
};
