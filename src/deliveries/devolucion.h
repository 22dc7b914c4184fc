// Goods that a customer brings back, against the invoice or delivery note by which he got them: he gets what he paid, off his debt,
// in cash or as a voucher. Without such a document only where a setting allows it; they are priced then as in a sale.
#pragma once
#include "sales/editor.h"
#include "soldgoods.h"

class Tfdevolucion : public SalesEditor {
public:
    Tfdevolucion();

private:
    FIELDS(CFactura, DEVT_FACTURA, DEVT_FACTID, DEVT_REMISION, DEVT_REMID, DEVT_MOTIVO, DEVT_NEGOCIO)
    FIELDS(CFactura, DEVT_APLICA, DEVT_EGRESO, DEVT_BONOPAGO)
    FIELDS(CDetalle, DVDE_MOTIVO, DVDE_INALCP, LOTE_VENCE, DVDE_ITEMORI)
    Field &VENDIDO = CDetalle.memory("VENDIDO", Kind::Integer);          // its place among the goods sold, which it gives back
    Field &ABONOS = CPantalla.memory("ABONOS", Kind::Text, 255);
    DataSet CMotivodev{"CMotivodev"};

    // ---- header
    void takeAnswers() override;
    void begun() override;
    void prefixTaken() override;
    void pointOfSaleTaken() override;
    bool locksSeller() const override { return SalesEditor::locksSeller() || keepsSeller_; }
    bool changesTo(const QString &nit) override;
    void customerTaken() override;
    void followLines() override;
    std::vector<std::pair<Field *, const char *>> needed() override;
    void reasonChosen();
    void followMoney();                                   // in cash or by voucher, not both

    // ---- the document whose goods come back
    void typed(SalesDocument type);
    Value pickOrigin(SalesDocument type);
    bool take(SalesDocument type, const QString &number); // false: it was refused
    void readOrigin();                                    // what was charged, and what is left of it
    void readBesides();
    QString refusal(SalesDocument type, const Row &document) const;
    void copyHeader(SalesDocument type, const Row &document);
    void showPayments();
    bool hasOrigin() const { return DEVT_FACTID.integer() || DEVT_REMID.integer(); }
    void forgetOrigin();
    struct Typed {                                        // what a line says besides what the document knows
        QString article;
        Amount units;
        Value warehouse;                                  // null: where they were. Damaged goods go elsewhere
        Value reason, notes;
    };
    void keepLines(std::vector<Typed> kept);
    void bring();

    // ---- lines
    void lineBegun() override { DVDE_MOTIVO = DEVT_MOTIVO; }
    bool offersArticles() override;
    bool takesBack(const QString &article) override;
    enum Lines { AllLines, OtherLines };                  // than the current one, which is being typed
    Amount left(const SoldLine &sold, Lines ours = OtherLines) const;     // less what they bring of it
    Typed typedLine();
    void store(const SoldLine &sold, Amount units, const Typed &typed);
    Amount giveBack(const Typed &typed);
    void spread();
    void fill(const SoldLine &sold, Amount units);
    void comesFrom(const SoldLine *sold);
    const SoldLine *soldAt(const Value &place) const;
    const SoldLine *sold() const;                         // what the current line gives back
    bool givesBack() const override { return sold(); }
    bool bringsRest() override;
    bool bringsAll(bool &asSold);                         // asSold: at the price at which it was
    void followGoods();
    bool charged(SalesLine &line) const override;
    std::optional<RateParts> ratesOfKit(Amount price) override;
    Amount minimumPrice() override { return {}; }
    QString more() const;                                 // comes back than was sold
    bool stockAllows() override;
    void chooseLot() override {}
    QStringList lots() override;
    void lotChanged();
    bool lockedForClerk(const Field &f) override;
    bool hadLeft() const;
    QString missing();                                    // what the current line still needs
    const Field &missingField();
    void checkLine();
    void calcule_totales() override;

    // ---- the save
    void checkCustomer() override;
    void checkLines() override;
    bool isShown(Amount stored) override;
    bool isOvertaken();                                   // another part of its invoice came back meanwhile
    void overtaken() override;
    void print() override;
    void next() override;

    const bool required, sellerOfSale, reasons;           // the document; its seller; why each line comes back
    const QString applies, gives;                         // whether people choose: at once off the invoice; a voucher
    SoldGoods goods_;
    QString customer_, origin_;                           // as they were taken
    std::vector<std::pair<const char *, Amount>> besides_;                // what other returns have left of additional and extra value
    bool chargedBack_ = false;
    bool forInvoice_ = false, asked_ = false, keepsSeller_ = false;
};
