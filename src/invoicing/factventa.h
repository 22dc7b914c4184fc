// The sales invoice. Its number lies inside an authorisation; who buys on credit may not owe too long or too much; a cash sale
// brings its receipt. Here is what it does besides the other sales documents, see sales/editor.h.
#pragma once
#include "sales/editor.h"

class Tffactventa : public SalesEditor {
public:
    Tffactventa();

private:
    FIELDS(CFactura, FACT_VENCE, FACT_DTOFFECHA, FACT_ENTREGA, FACT_CANT, FACT_FECINI, FACT_FECFIN, FACT_COMIPORC, COBR_COD)
    FIELDS(CFactura, FACT_COTIZACI, FACT_PEDIDO, FACT_REMISION, FACT_ANTICIPO, FACT_DTOFPOR, FACT_DTOFMONTO)
    FIELDS(CDetalle, FADE_TOTAL, FADE_BASE, FADE_PORCBASE)
    FIELDS(CPrefijo, AUTO_FECHA, AUTO_VENCE, AUTO_INICIAL, AUTO_FINAL, AUTO_ITEMS)
    FIELDS(CPrefijo, AUTO_CONTADO, AUTO_PREFRDC, AUTO_NITCONTADO)
    Field &DIAS = CPantalla.memory("DIAS", Kind::Integer), &TOTALITEM = CPantalla.memory("TOTALITEM", Kind::Amount, 2);
    SaleReceipt receipt;

    // ---- header
    void openPrefixes() override;
    void checkPrefixes() override;
    Value firstPrefix() override;
    void prefixEnded(const Value &prefix) override;
    void begun() override;
    void prefixTaken() override;
    void numberTaken() override;
    void pointOfSaleTaken() override;
    void takeCustomer(const QString &nit) override;
    Tfdmter::Party buyer(const QString &nit) override;
    bool billsDelivered() override;
    bool acceptsCustomer() override;
    void customerTaken() override;
    void dateChanged() override;
    bool mayBeDated() override;
    void dueDateChanged();
    void owesUntil(QDate due);
    std::vector<std::pair<Field *, const char *>> needed() override;
    bool deliversToday(const Field &name);
    bool asksDebt() const override { return onCredit(); }
    bool mayPayLater() { return TERC_NIT.isEmpty() || !asksDebt() || mayOwe(); }
    Row otherToday() const;
    QDate dueDate(qint64 days) const;
    bool onCredit() const { return AUTO_CONTADO == "N" && TERC_NIT.text() != AUTO_NITCONTADO.text(); }

    // ---- lines
    int mostLines() override { return int(AUTO_ITEMS.integer()); }
    void full() override;
    void followLines() override;
    void priceFromTotal();
    QString creditAction() override;
    Amount crossed() override { return receipt.crossed(); }
    bool movesGoods() const override { return on("FACTURAS", "AFECTAR INVENTARIO CON LA FACTURA"); }
    std::optional<int> lowestList(int list) const override;
    bool stockAllows() override { return !(movesStock || (makesOrder && !pending.hadLeft())) || stock.allows(); }
    void incomplete(const Field &, const QString &why) override { tell(why); }         // the save refuses it

    // ---- the save
    void checkCustomer() override;
    void checkLines() override;
    void check() override;
    void pay() override;
    void alsoStore(int interfaz) override;
    void print() override;
    void next() override;
    void beginAnew() override;
    void askReceipt();
    void takeReceipt();
    void countPages();

    const bool makesOrder, weeklyDue, listsByDays;
    const QString basePoint;
    bool forOrder = false, billing_ = false;              // billing_: what he has got already
    QDate unlocked;                                       // a closed day for which somebody gave the password
    std::pair<Value, Value> before;                       // point of sale and seller of the last document
    Panel *lineTotal = nullptr, *comision = nullptr;
};
