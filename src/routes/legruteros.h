// The settlement of a route sheet: what each customer gave back and paid, what was sold and collected on the way, what the driver hands
// over, and the commissions. Closing it makes the documents of all that.
//
// Each of the four panels works on a list of the sheet. F2 accepts what is there; whoever leaves it in another way finds everything as it
// was when the panel opened. After every change followTotals() calculates all totals anew; settlement.h tells how.
#pragma once
#include "closing.h"
#include "resales.h"
#include "settlement.h"
#include "sheet.h"

class Tflegruteros : public RouteSheet {
public:
    Tflegruteros();

private:
    FIELDS(CRutero, RUTE_PREFRDC, RUTE_CAJA, RUTE_PREFDEV, RUTE_BODEGA, RUTE_BASEG, RUTE_BASEGR, RUTE_COMIVND, RUTE_COMIVGR, RUTE_COMIENT,
        RUTE_COMIEGR, RUTE_NOMVEND, RUTE_NOMENT, RUTE_HORALEG)
    FIELDS(CRuterodet, RUTD_PREFDEV, RUTF_PREFRDC, RUTD_VRRECIBO, RUTD_VRDEV, RUTD_DSCTO, RUTD_EXEDENTE)
    DataSet CRuterodev{"CRuterodev"}, CRuteroRdc{"CRuteroRdc"}, CRuteroOtroRdc{"CRuteroOtroRdc"};
    FIELDS(CRuterodev, RTDV_ITEDV, RTDV_ARTIC, RTDV_CODBAR, RTDV_CANT, RTDV_UNIDAD, RTDV_FACTOR, RTDV_BODEGA, RTDV_LOTE, RTDV_PRUNIT, RTDV_DTOPORC,
        RTDV_IVAMONTO, RTDV_CONSUMO, RTDV_TOTAL, RTDV_MOTIVO, RTDV_DESC, RTDV_ANULADO, RTDV_TRANSMIT)
    FIELDS(CRuteroRdc, RTRC_ITERC, RTRC_FORMAP, RTRC_BANCO, RTRC_CUENTA, RTRC_NUMERO, RTRC_FECHA, RTRC_MONTO, RTRC_IVAMONTO, RTRC_ANULADO,
        RTRC_TRANSMIT)
    FIELDS(CRuteroOtroRdc, RTOR_ITERC, RTOR_NUMFAC, RTOR_FACTID, RTOR_FORMAP, RTOR_BANCO, RTOR_CUENTA, RTOR_NUMERO, RTOR_FECHA, RTOR_MONTO,
        RTOR_IVAMONTO, RTOR_ANULADO, RTOR_TRANSMIT)
    DataSet CPrefrdc{"CPrefrdc"}, CPrefdev{"CPrefdev"}, CCaja{"CCaja"}, CBodega{"CBodega"}, CMotivodev{"CMotivodev"}, CFormapago{"CFormapago"};
    Field &Motivo = CRuterodev.lookup("Motivo", RTDV_MOTIVO, CMotivodev["MODV_ID"], CMotivodev["MODV_NOM"]),
          &Formapago = CRuteroRdc.lookup("Formapago", RTRC_FORMAP, CFormapago["FOPA_ID"], CFormapago["FOPA_NOM"]),
          &FormaOtro = CRuteroOtroRdc.lookup("FormaOtro", RTOR_FORMAP, CFormapago["FOPA_ID"], CFormapago["FOPA_NOM"]);
    Resales resales{CRutero, RUTE_BODEGA};

    // ---- what is shown and not stored
    DataSet Totales{"Totales"};
    Field &money(const char *name) { return Totales.memory(name, Kind::Amount, 2); }
    Field &Venta = money("Venta"), &Dev = money("Dev"), &DevP = money("DevP"), &Cartera = money("Cartera"), &Recibido = money("Recibido"),
          &Reventa = money("Reventa"), &DevGr = money("DevGr"), &DevPG = money("DevPG"), &Neto = money("Neto"), &Recaudos = money("Recaudos"),
          &Recibir = money("Recibir"), &DevTotal = money("DevTotal"), &ComiVenB = money("ComiVenB"), &ComiEntB = money("ComiEntB"),
          &ComiVenG = money("ComiVenG"), &ComiEntG = money("ComiEntG"), &SumVend = money("SumVend"), &SumEntr = money("SumEntr");
    Field &HoraMax = Totales.memory("HoraMax", Kind::Text, 60), &FACTURA = Totales.memory("FACTURA", Kind::Text, 12),
          &CLIENTE = Totales.memory("CLIENTE", Kind::Text, 125), &RECAUDO = Totales.memory("RECAUDO", Kind::Text, 60);

    // ---- the form
    void openLists();
    QWidget &header();
    QWidget &invoices();
    QWidget &figures();
    void begin();                                         // one that isn't settled yet
    void takeRates();
    void lock();
    bool settled() const { return RUTE_CERRADO.stored().text() == "S" || RUTE_ANULADO.text() == "S"; }
    void save();
    void alsoStore() override { if (closing_) closing_->make(int(RUTE_ID.integer())); }
    QStringList contents();                               // of the sheet, to tell whether somebody changed it

    // ---- totals and commissions
    DeliveredSale sale();                                 // the current line
    DeliveryRun run();
    void changed();                                       // the bases are to be calculated anew
    void followTotals();
    void followRates();
    void calculate();
    Goods earned(const QString &article, Amount value, bool all = false);          // all: also of the family that earns nothing
    const QString &family(const QString &article);
    const Row &collected(const Value &invoice);

    // ---- the panels
    Panel &sheetPanel(const QString &title, QWidget &content, std::function<void()> accept);
    void open(Panel &panel, std::initializer_list<DataSet *> rows, const Field &start, const std::function<void()> &begin);
    QWidget &returned(), &paid(), &collections();
    void nameInvoice();
    void openReturns();
    void takeReturn();                                    // that was made apart, and saved meanwhile; none: it counts no longer
    bool dropAnnulled();                                  // such returns, when somebody annulled them since
    void charge();                                        // what came back, as the invoice did
    void acceptReturns();
    void openReceipt();
    void followReceipt();
    void acceptReceipt();
    void payRest(Amount before);
    void letOffNothing();
    void collect();                                       // for an invoice that isn't on the sheet
    QWidget &navigator(DataSet &rows, bool adds);

    const bool asksRates = fdm.enabled("FACTURACION", "RUTERO", "PREGUNTAR PORCENTAJE DE COMISION EN RUTERO"),
               reasons = fdm.enabled("FACTURACION", "DEVOLUCIONES", "MOTIVO DE DEVOLUCION POR ITEM OBLIGATORIO");
    const QString special = setting("GRUPO DE MERCANCIA CON PORCENTAJE DE COMISION ESPECIAL EN RUTERO"),
                  excluded = setting("GRUPO DE MERCANCIA A EXCLUIR DE LAS COMISIONES EN RUTERO");
    static QString setting(const char *property) { return fdm.configuracion("FACTURACION", "RUTERO", property); }
    Panel *returns_ = nullptr, *receipt_ = nullptr, *resale_ = nullptr, *others_ = nullptr;
    GridView *lines_ = nullptr;
    std::vector<std::function<void()>> undo_;             // of the open panel
    Row district_;                                        // its percentages
    std::map<Field *, Value> usual_;                      // …while others take their place
    std::map<qint64, Amount> held_;                       // the most that may come back of each line of the invoice
    struct Invoice {
        Amount withheld;                                  // when it was sold
        Amount credit;                                    // of a return that was made apart, and hasn't lowered its debt
    };
    std::map<qint64, Invoice> invoices_;
    std::map<QString, QString> families_;
    std::map<qint64, Row> collected_;
    std::optional<SheetClosing> closing_;
    QStringList opened_;                                  // contents() then
    bool calculated_ = false;
};
