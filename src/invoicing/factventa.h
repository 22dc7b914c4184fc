// The sales invoice. A clerk picks a customer, types or scans articles, and F2 stores, posts and prints; the next invoice
// stands ready. Here are the rules of its header and the steps of its save; what all sales documents share is in sales/.
#pragma once
#include "sales/centre.h"
#include "sales/customer.h"
#include "sales/entry.h"
#include "sales/figures.h"
#include "sales/foot.h"
#include "sales/kits.h"
#include "sales/pending.h"
#include "sales/receipt.h"
#include "sales/stock.h"
#include "toolkit/form.h"

class Tffactventa : public Form, public Sale {
public:
    Tffactventa();

private:
    // ---- the document
    FIELDS(CFactura,
        FACT_ID,
        FACT_VENCE,
        FACT_NOMTERC,
        FACT_NOMCLIENTE,
        FACT_DETCLI,
        FACT_DETCLINOM,
        FACT_FLETE,
        FACT_COTIZACI,
        FACT_PEDIDO,
        FACT_REMISION,
        FACT_ANULADO,
        FACT_TRANSMIT,
        NUMOK,
        FACT_USUARIO,
        FACT_RECIBIDO,
        FACT_COMIPORC,
        FACT_DESPACHO,
        FACT_TRANSP,
        FACT_OBS,
        FACT_ENTREGA,
        FACT_CANT,
        FACT_FECINI,
        FACT_FECFIN,
        FACT_TIPOENTREGA,
        TEPA_COD,
        TEEN_COD,
        COBR_COD)
    FIELDS(CFactura,
        FACT_SUBTOTAL,
        FACT_DTOPOR,
        FACT_DTOMONTO,
        FACT_DTOIT1,
        FACT_DTOIT2,
        FACT_DTOIT3,
        FACT_ADICIONAL,
        FACT_IVAMONTO,
        FACT_EXTRA,
        FACT_DEC2799,
        FACT_TOTAL,
        FACT_RTFTEPOR,
        FACT_RTFTEMONTO,
        FACT_RTIVAPOR,
        FACT_RTIVAMONTO,
        FACT_RTICAPOR,
        FACT_RTICAMONTO,
        FACT_RTCREE,
        FACT_RTCREEM,
        FACT_ANTICIPO,
        FACT_DTOFPOR,
        FACT_DTOFMONTO,
        FACT_DTOFFECHA)
    Field &bodega = CFactura["BODE_COD"];
    Field &DIAS = CPantalla.memory("DIAS", Kind::Integer);
    Field &TOTALITEM = CPantalla.memory("TOTALITEM", Kind::Amount, 2);
    FIELDS(CDetalle,
        FADE_CAJAS,
        FADE_LOTE,
        FADE_IVAMONTO,
        FADE_TOTAL,
        FADE_BASE,
        FADE_PORCBASE,
        FADE_DTO1,
        FADE_DTO2,
        FADE_DTO3)

    DataSet CPrefijo{"CPrefijo"}, CTrasporta{"CTrasporta"}, CMoneda{"CMoneda"}, CTerminoent{"CTerminoent"},
        CTermpago{"CTermpago"}, CTermentr{"CTermentr"};
    FIELDS(CPrefijo,
        PREF_ACTUAL,
        AUTO_FECHA,
        AUTO_VENCE,
        AUTO_INICIAL,
        AUTO_FINAL,
        AUTO_ITEMS,
        AUTO_CONTADO,
        AUTO_PREFRDC,
        AUTO_NITCONTADO)

    ArticleEntry entry{*this};
    LineStock stock{*this};
    KitRates kits{*this};
    SaleFoot foot{*this};
    LineFigures figures{*this, CDetalle, "FADE_", [this] { return articleLine(); }};
    SaleCustomer customer{*this, *this, FACT_NOMCLIENTE, "VERIFICAR DIRECCION DEL CLIENTE AL FACTURAR"};
    CostCentre centre{*this, *this, "Debe indicar un centro de costo válido en la factura."};
    PendingDocuments pending{*this, *this, stock, FACT_NOMCLIENTE,
        {{Remision, FACT_REMISION, "VALIDAR NUMERO DE LA REMISION", "El número de remisión indicado no existe.",
             "la remisión", false, true},
            {Pedido, FACT_PEDIDO, "VALIDAR NUMERO DEL PEDIDO",
                "El número de pedido indicado no existe o no ha sido aprobado.", "el pedido", true},
            {Cotizacion, FACT_COTIZACI, nullptr, nullptr, "la cotización"}}};
    SaleReceipt receipt;

    // ---- opening and closing
    void openLists();
    void takeLeftOver();
    void newInvoice();
    void begin();
    void takeAnswers();
    bool hasLines() const;
    void cancelInvoice();
    void leave();

    // ---- header
    void prefixChanged();
    void numberChanged();
    void pointOfSaleChanged();
    void customerChanged();
    void dateChanged();
    void daysChanged();
    void dueDateChanged();
    bool openOnDate();
    bool deliversToday(const Field &name);
    bool mayOwe();
    Row otherToday() const;
    QDate dueDate(qint64 days) const;
    void checkHeader();
    bool onCredit() const { return AUTO_CONTADO == "N" && TERC_NIT.text() != AUTO_NITCONTADO.text(); }

    // ---- lines
    void newLine();
    void followLines();
    void vatInclusionChanged();
    void baseChanged();
    void priceFromTotal();
    bool lockedForClerk(const Field &f);
    void warnOfCredit();
    void calcule_totales() override { foot.calcule_totales(); }
    int creditDays() const override { return int(DIAS.integer()); }
    void setCreditDays(const Value &days) override { DIAS = days; }
    bool movesGoods() const override { return on("FACTURAS", "AFECTAR INVENTARIO CON LA FACTURA"); }
    QString warehouse() const override { return bodega.text(); }
    bool keepsPrices() const override { return pending.keepsPrices(); }
    std::optional<int> lowestList() const override;
    void articleFound() override { if (!taking) pending.checkArticle(); }
    bool stockAllows() override { return !(movesStock || makesOrder) || stock.allows(); }
    void chooseLot() override { stock.chooseLot(); }
    void incomplete(const QString &why) override { tell(why); }            // the save refuses it

    // ---- saving, in factventa_save.cpp
    void save();
    void checkCustomer();
    void checkLines();
    void checkStock();
    bool limitsCredit();
    bool exceedsCredit();
    void checkCredit();
    void addFreight();
    PaidDocument sold();
    void askReceipt();
    void takeReceipt();
    void takeKey();
    bool wasStored();
    void store(int interfaz);
    bool storeAll(int interfaz);
    void copy();
    void print();
    void countPages();
    void startNext(const Value &prefix, const Value &seller, const Value &pointOfSale);

    // ---- how it looks, in factventa_look.cpp
    void followSettings();
    void arrange();
    void addPanels();
    QWidget &description();
    void showArticle(const char *form);
    void showStock();
    void showSales();

    const bool changesCustomer, makesOrder, crossesAdvances, weeklyDue, listsByDays;
    const QString changesPrices, variablePrices, basePoint;
    int items = 0;
    bool begun = false, typedDue = false, stored = false, closing = false, forOrder = false, freightAdded = false;
    bool withVat = true;                                  // as the lines were last calculated
    Panel *lineData = nullptr, *lineTotal = nullptr, *comision = nullptr, *referencia = nullptr;
};
