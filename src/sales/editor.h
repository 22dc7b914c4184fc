// The frame of the sales editors: invoice, order, quotation, delivery note and return. A clerk picks a customer, types or scans
// articles, and F2 stores, posts and prints; the next document stands ready. All that they share is here, also how it looks; a
// member says what it is called, and adds its own header, rules and save. What its tables lack is neither shown nor stored.
//
//   Tfpedido::Tfpedido()
//       : SalesEditor(Pedido, {.title = "Pedidos de clientes", .caption = "PD ", .here = "el pedido", .option = 60, …})
//   {
//       arrange({.document = {&Edit(PEDI_VALIDEZ, "Validez:").width(50)}, .columns = {{"CODBAR"}, {"CANT"}, …}});
//       start();                                           // last of all
//   }
//   void Tfpedido::begun() { PEDI_VALIDEZ = 8; }           // the virtual functions are the steps that it may add to
#pragma once
#include "centre.h"
#include "columns.h"
#include "customer.h"
#include "entry.h"
#include "figures.h"
#include "foot.h"
#include "kits.h"
#include "pending.h"
#include "receipt.h"
#include "shell/replication.h"
#include "stock.h"
#include "toolkit/form.h"

struct StoredDocument {                                   // what it has of its own when one is consulted
    QString title;
    const char *missing;                                  // said when there is none
    int see, change, print = 0;                           // rights; print: what can't be changed
    const char *changes = nullptr;                        // the setting that lets people change it
    // besides what says whose it is, where it stands and which currency it has
    std::vector<const char *> locked = {}, lockedInLines = {};
    bool closes = true;                                   // also when it was only printed
    const char *leave = "ESC:Cancelar";
};

struct EditedDocument {
    QString title, caption;                               // "PD " stands before the customer's name
    QString here;                                         // "el pedido": in messages
    int option;                                           // the right that it takes, whoever opens it
    const Source &header, &lines;
    const NewKey &newKey;
    std::pair<const char *, const char *> search;         // "Buscar pedidos", and the form that does
    const char *consult, *print;                          // forms…
    QString &wanted, &printed;                            // …and where they find its key
    const char *file;                                     // proposed for the lines
    // settings: who may change prices, who checks the address, how the form is coloured
    const char *prices = nullptr, *address = nullptr, *color = nullptr;
    bool posted = false;                                  // and moves goods
    const StoredDocument *stored = nullptr;               // the one that wanted names is shown, and may be changed
};

class SalesEditor : public Form, public Sale {
protected:
    // origins: the documents that it may be made from
    SalesEditor(SalesDocument type, const EditedDocument &document, const std::vector<SalesDocument> &origins = {});
    void start();

    const EditedDocument document;
    const bool changesCustomer;                           // also when there are lines
    const QString changesPrices, variablePrices;

    Field &ID = header("ID"), &INTENTO = header("INTENTO"), &NOMTERC = header("NOMTERC"), &bodega = header("BODE_COD"), &LOTE = line("LOTE");
    Field &nombre;                                        // of the customer or his branch, as it is printed
    Field &FLETE = header("FLETE"), &RECIBIDO = header("RECIBIDO"), &DETCLI = header("DETCLI");
    Field &IVAMONTO = header("IVAMONTO"), &TOTAL = header("TOTAL");
    DataSet CPrefijo{"CPrefijo"}, CMoneda{"CMoneda"}, CTrasporta{"CTrasporta"}, CTerminoent{"CTerminoent"},
        CTermpago{"CTermpago"}, CTermentr{"CTermentr"}, CLotes{"CLotes"};

    ArticleEntry entry{*this};
    LineStock stock{*this};
    KitRates kits{*this};
    SaleFoot foot{*this};
    LineFigures figures;
    SaleCustomer customer;
    CostCentre centre;
    PendingDocuments pending;

    // ---- header
    virtual void openPrefixes();
    virtual void checkPrefixes();                         // says that there is none; Cancelled: nothing can be made then
    virtual Value firstPrefix() { return CPrefijo["PREF_PRE"]; }          // of a new document
    virtual void prefixEnded(const Value &) {}            // that was used so far: the first of the others follows
    virtual void begun() {}                               // it has its defaults
    virtual void prefixTaken() {}
    virtual void numberTaken() {}
    virtual void pointOfSaleTaken() {}
    virtual void takeAnswers();                           // of the forms that were opened from here
    virtual void takeCustomer(const QString &nit);        // from the search
    virtual bool changesTo(const QString &) { return true; }              // another customer's NIT
    virtual Tfdmter::Party buyer(const QString &nit);     // tells the user when he may not buy
    virtual bool acceptsCustomer() { return true; }       // false: he was refused
    virtual void customerTaken() {}
    virtual void dateChanged();
    virtual std::vector<std::pair<Field *, const char *>> needed();       // and what is said when one lacks
    bool dateAllowed();
    virtual bool mayBeDated() { return dateAllowed(); }   // though it is closed, where somebody may say so
    bool openOnDate();                                    // a point of sale is chosen, and isn't closed yet
    void openAgain();                                     // after another date
    Value closedPoint;                                    // the one that was taken out because it was
    bool mayOwe();                                        // he has no overdue debt; else he was refused
    void refuseCustomer();
    void askReference();
    virtual bool locksSeller() const { return on("DOCUMENTOS", "INHABILITAR VENDEDOR EN DOCUMENTOS DE VENTAS"); }
    // but where there is none, because his has left or sells elsewhere, somebody must be able to choose another
    void lockSeller() { VEND_COD.readOnly = locksSeller() && !VEND_COD.isEmpty(); }

    // ---- lines
    virtual int mostLines() { return INT_MAX; }
    virtual void full();                                  // somebody wants more
    virtual void lineBegun() {}
    virtual void followLines();                           // while there are any
    virtual bool lockedForClerk(const Field &f);          // in this line
    virtual QStringList lots() { return stock.lotes(); }  // to pick from for it
    virtual bool asksDebt() const { return false; }       // what he owes decides whether he may buy
    virtual QString creditAction() { return "IGNORAR"; }  // when a line goes beyond the customer's credit
    void vatInclusionChanged();

    // ---- the save: what speaks against it, how it is paid, what is stored with it, and what follows
    virtual bool limitsCredit() { return creditAction() == "PROHIBIR"; }
    virtual Amount received() { return RECIBIDO.amount(); }
    virtual Amount crossed() { return 0; }                // paid with what stands in the customer's favour, as far as there is any
    virtual void checkCustomer();
    virtual void checkLines();
    virtual void check();
    virtual void pay() {}
    PaidDocument paid();                                  // what its receipt is about
    virtual bool isShown(Amount stored);                  // the total that it was stored with
    Amount refused_;                                      // the last one that wasn't
    QString lacking_;                                     // the article of which there wasn't enough when it was stored
    virtual void overtaken();                             // somebody was quicker: nothing was stored, and why
    virtual void alsoStore(int interfaz);
    virtual void print();
    virtual void next();
    virtual void beginAnew();                             // with the prefixes, the number and the date that there are now
    void storeChanges(const std::function<void()> &first = {});           // of a stored one, unless others have changed it
    [[noreturn]] static void refuse(const QString &why);
    bool isStored() const { return stored_; }
    bool isTouched() const;                               // leaving it would lose something
    QString given;                                        // its number, for alsoStore()
    void begin();                                         // at the first thing to type
    void leaveNow();                                      // without a question
    bool hasLines() const;

    // ---- how it looks: what a document has beside the fields of all of them
    struct Own {
        std::vector<QWidget *> document = {}, buyer = {};
        std::vector<LineColumn> columns;
        std::vector<QWidget *> conditions = {}, buttons = {};
    };
    void arrange(const Own &own);
    Panel &box(const QString &title, QWidget &fields, std::function<void()> then = {});   // F5 closes it

    // ---- what the pieces ask
    void calcule_totales() override { foot.calcule_totales(); }
    Amount localAdvance() override { return foot.advance(); }
    QString warehouse() const override { return (bodega.missing ? ofPoint_ : bodega).text(); }
    bool keepsPrices() const override { return pending.keepsPrice(); }
    bool isAgreed() const override { return pending.isAgreed(); }
    void articleFound() override { if (typed()) pending.checkArticle(); }
    bool stockAllows() override { return !stock.asks() || stock.allows(); }
    void chooseLot() override { stock.chooseLot(); }
    void incomplete(const Field &f, const QString &why) override;
    Questions questions(const ArticleLine &line) override { return entry.questions(line); }

private:
    QString called(QString text) const;                   // "un@ % nuev@" is "una factura nueva" or "un pedido nuevo"
    QString storedAs(const QString &how, const QString &number) const;    // "La factura quedó grabada como FB00012"

    void openLists();
    void openPointOfSale();
    void takeLeftOver();
    void newDocument();
    void followDay();
    void followPrefixes();
    bool isBegun() const;                                 // somebody has typed something
    void cancelDocument();
    void leave();

    void prefixChanged();
    void numberChanged();
    void pointOfSaleChanged();
    void customerChanged();
    bool isNamed() const;
    void leaveCustomer();
    void forgetCustomer();
    void forgetLast();
    void limitDiscounts();
    void checkHeader();
    void newLine();
    void warnOfCredit();
    bool knowsRate();                                     // of its currency, or the user wants 1

    // ---- in editor_save.cpp
    void save();
    void checkStock();
    void checkDate();
    bool exceedsCredit();
    void checkCredit();
    void addFreight();
    void takeKey();
    bool wasStored();
    void store(int interfaz);
    bool storeAll(int interfaz);

    // ---- in editor_stored.cpp
    void examineStored();
    void openStored();
    void lockStored();
    void saveStored();
    void printStored();
    Row lastChange() const;

    // ---- in editor_look.cpp
    void followSettings();
    struct Shared { std::vector<QWidget *> first, second, terms; };       // what all of them have, by its line
    Shared shared();
    QWidget &originBox(const Origin &o);
    bool takesOrders() const;
    GridView &grid(const std::vector<LineColumn> &columns);
    QWidget &totals();
    QWidget &conditions(const std::vector<QWidget *> &own);
    QWidget &buttons(const Own &own);
    QWidget &description(const std::vector<LineColumn> &columns);
    void beginLine(void (DataSet::*how)());
    void addPanels();
    void openLine();                                      // what it has beside its columns
    void showArticle(const char *form);
    void showSales();

    const QString shown_;                                 // the key of the stored document
    Field &ofPoint_ = CPtoventa["BODE_COD"];              // the warehouse of an order, which has none of its own
    Value seen_;                                          // the last change that it had when it was opened
    bool changes_ = true, annulled_ = false;              // it may still be changed
    int items_ = 0;
    bool begun_ = false, closing_ = false, stored_ = false, printed_ = false, withoutRate_ = false;
    std::optional<Amount> freight_;                       // as the program has added it
    std::vector<OwedCopy> owed_;                          // to other companies
    const Undisturbed typing_;
    bool withVat_ = true, exempt_ = false;                // as the lines were last calculated
    bool asksReference_ = false;                          // once his address was looked at
    Panel *lineData_ = nullptr, *reference_ = nullptr;
};
