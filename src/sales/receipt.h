// The cash receipt that is taken with a sale: what was paid and how, applied to the one document. It waits in memory until that is
// stored, and follows it: whose it is, from which till and of what day. An order is paid in advance, by a document of its own.
//
//   if (cashSale || receipt.waits()) receipt.prepare(sold());             // opens the dialog when the user asked for it
//   …
//   if (receipt.waits()) receipt.store(id, number);                       // in the transaction that stores the invoice
//
// The dialog Tfrecicajafac works on the receipt that SaleReceipt::open points to, over the data sets that it finds here.
#pragma once
#include "toolkit/dataset.h"

struct PaidDocument {
    int type = 31;                                        // an invoice; 45: an advance on an order
    QString order;                                        // prefix and number of that
    QString prefix, number, nit, name, branch;
    QDate date, sold;                                     // of the receipt, and of the document, if that is older
    Value seller, collector, pointOfSale;
    // rtcree: 0 when the company withholds it itself
    Amount total, net, vat, rtfte, rtiva, rtica, rtcree;
    bool cash = false;                                    // its authorisation is one for cash sales
    bool anybody = false;                                 // sold to the customer who stands for all that have no name
    QString receiptPrefix;
};

class SaleReceipt {
public:
    SaleReceipt();
    static inline SaleReceipt *open = nullptr;            // while the dialog is

    // today where the day's close of that point, or of the company, has been handed in, as the user is told
    static QDate openDay(QDate date, const Value &pointOfSale);
    bool possible();                                      // false: it has no prefix, and the user was told
    bool prepare(const PaidDocument &document);            // false: there will be no receipt, and the user was told
    // the dialog comes with the next prepare(), until it was completed
    void ask() { asked_ = true; }
    bool waits() const { return waits_; }
    bool cancelled() const { return cancelled_; }         // by its user, who could have completed it
    Amount received() const { return waits_ ? RECA_MONTO + change_ : Amount(); }         // with what was given back
    Amount crossed();                                     // of it, with what stands in the customer's favour
    void takeKey();                                       // before others wait for the save
    void claimVouchers();                                 // in that transaction: refuses what another till has just paid with
    // its key. order: whose advance this is, by prefix and number; the receipt takes that number
    int store(int document, const QString &number, const QString &order = {});
    // steps for alongside(): the voucher of the stored receipt, once it has a key, and those of the deposits that it made
    std::vector<std::function<void()>> posting(const int &receipt);
    void restart();                                       // for the next document

    // ---- for the dialog
    const char *title = "Recibo de caja";
    // of a document that is stored already: what it does once it is complete; a refusal leaves it open
    std::function<void()> accept;
    bool complete();                                      // false: something is missing, as the user was told
    // the one he chose
    void addVoucher(const QString &form, const QString &bank, const QString &account, const QString &number);
    const PaidDocument &document() const { return document_; }
    bool usesVouchers() const { return voucherForm_ != 0; }

    // receipt, the document it pays, payments
    DataSet CRecicja{"CRecicja"}, CPagoclie{"CPagoclie"}, CRecipago{"CRecipago"};
    DataSet CPrefreca{"CPrefreca"}, CCaja{"CCaja"}, CCobrador{"CCobrador"}, CFormapago{"CFormapago"};
    FIELDS(CRecicja,
        RECA_ID,
        CAJA_ID,
        PREF_PRE,
        RECA_NUMERO,
        RECA_FECHA,
        RECA_CONC,
        RECA_MONTO,
        RECA_RTFTEMONTO,
        RECA_RTIVAMONTO,
        RECA_RTICAMONTO,
        RECA_RTCREEM,
        COBR_COD)
    FIELDS(CPagoclie, RCDE_IDDOC, RCDE_NUMERO, RCDE_ABONO, RCDE_COMIP)
    FIELDS(CRecipago, RCPA_ITEM, FOPA_ID, RCPA_BANCO, RCPA_CUENTA, RCPA_NUMERO, RCPA_FECHA, RCPA_MONTO, RCPA_IVAMONTO)

private:
    bool dated();
    bool hasInterface();
    void openLists();
    void fill();
    void follow(const PaidDocument &before);
    QString about() const;
    void cashBox();
    void receive(Amount money);
    void addUp();
    bool onlyProposed() const;
    void newPayment();
    void paymentForm();
    void paymentNumber();
    void storePayment();
    bool payWithVoucher();
    bool isVoucher(const Value &form) const;
    bool dropSpentVouchers();
    Amount giveBack();
    bool advance() const { return document_.type == 45; }
    QString freeNumber(const QString &wanted) const;
    Amount paid() const { return CRecipago.sum(RCPA_MONTO).amount(); }

    PaidDocument document_;
    bool waits_ = false, cancelled_ = false, asked_ = false, typed_ = false;  // typed_: the user has seen to its payments
    int lastItem_ = 0;
    Amount change_;
    std::map<qint64, qint64> lastNumbers_;                // of each counted payment form
    const bool sameNumber_, givesBack_;
    const int voucherForm_;
};
