// A sales document while it is edited: its header with the lines in it, and what the editor knows of its customer.
// The five documents name their columns alike but for a prefix, so the pieces that their editors are made of leave it out:
// CANT is FADE_CANT in an invoice and PEDE_CANT in an order. What a document does in its own way, its editor overrides.
#pragma once
#include "fields.h"
#include "rules.h"
#include "services/article.h"

class GridView;

struct Sale {
    explicit Sale(SalesDocument document);
    virtual ~Sale() = default;

    const SalesDocument type;
    DataSet CFactura{"CFactura"}, CDetalle{"CDetalle"};
    DataSet CPantalla{"CPantalla"};                       // one row of what is shown and not stored
    DataSet CVendedor{"CVendedor"}, CPtoventa{"CPtoventa"};               // who may sell, and where
    GridView *lineas = nullptr;                           // where the lines are typed
    Field *credit = nullptr;                              // in how many days he pays; null: that is no matter here
    const SalesFields pie, linea;

    // ---- header
    Field &PREF_PRE = CFactura["PREF_PRE"], &NUMERO = header("NUMERO"), &FECHA = header("FECHA"),
          &IVAINC = header("IVAINC");
    Field &PTVT_ID = CFactura["PTVT_ID"], &TERC_NIT = CFactura["TERC_NIT"], &SUCURSAL = header("SUCURSAL");
    Field &VEND_COD = CFactura["VEND_COD"], &MONEDA = header("MONEDA"), &TRM = header("TRM");

    // ---- line
    Field &ITEM = line("ITEM"), &CODBAR = line("CODBAR"), &ARTI_COD = CDetalle["ARTI_COD"], &DESC = line("DESC");
    Field &BODE_COD = line("BODE_COD"), &CANT = line("CANT"), &UNIDAD = line("UNIDAD"), &FACTOR = line("FACTOR");
    Field &LIPR_COD = line("LIPR_COD", Kind::Integer), &PRUNIT = line("PRUNIT"), &DTOPORC = line("DTOPORC"),
          &PrNeto = CDetalle["PrNeto"];
    Field &IVAPORC = line("IVAPORC"), &CONSUMO = line("CONSUMO"), &REFERENCIA = line("REFERENCIA"), &OBS = line("OBS");

    struct Customer {                                     // as chosen; see customer.h
        QString nit;
        int list = 0, days = 0;                           // of prices; of credit
        Amount discount;                                  // the highest
        bool exempt = false;                              // pays no VAT
        Amount rtefte, rtcree, sourceBase, icaBase;       // withheld, and the least values for it
        bool anybody = false;                             // stands for all who have no name here
        Amount owed;
    } cliente;

    const bool kitsByRates;                               // are sold by the VAT of what they are made of
    const bool splitsKits;                                // and here into lines of its rates
    bool movesStock = false;                              // its lines are taken from the stock when it is saved
    std::set<std::pair<QString, QString>> reserved;       // article and warehouse: what others can't have of it is there for its lines
    bool taking = false, clearing = false;                // while lines come from another document; while all of them go
    bool adding = false;                                  // while the program adds a line of its own
    bool typed() const { return !taking && !adding; }
    bool isChange() const { return pie.find("ID")->stored().integer() != 0; }          // of a document that is stored already

    struct Article {                                      // what the rules ask about an article again and again
        // relieved: its VAT under decree 2799
        bool lots = false, freeDescription = false, kit = false, relieved = false;
        QString family, brand, unit, barcode, shortName;
        Amount duty, rtfte, rtbase, rtcree;               // percentages, and the least value for the withholdings
    };
    const Article &article(const QString &code);          // read once, until forgetArticles()
    void forgetArticles() { articles_.clear(); parts_.clear(); }
    const Article &article() { return article(ARTI_COD.text()); }

    // ---- another currency: amounts are typed, calculated and seen in it, and stored in local money
    bool hasRate() const { return inOwnCurrency() && TRM.amount() != 0 && TRM.amount() != 1; }
    virtual bool inOwnCurrency() const { return true; }   // else people work on what was stored in local money
    void followCurrency();                                // that has changed
    bool followRules();                                   // read anew; true: somebody has changed how sales are calculated
    bool foreign() const { return hasRate() && inLocalMoney(); }
    Amount local(Amount a) const { return foreign() ? (a * TRM).rounded(2) : a; }
    virtual Amount localAdvance() { return local(*pie.find("ANTICIPO")); }              // what was paid before
    Amount inCurrency(Amount local) const { return foreign() ? Amount(local / TRM) : local; }
    void takeRate();                                      // of the day, unless the user typed one
    void takeRate(const Value &theirs);                   // of another document, while that is taken
    virtual bool inLocalMoney() const { return true; }    // is how it is stored
    static bool originCurrency()
    {
        return setting("DOCUMENTOS", "TRAER DOCUMENTOS RELACIONADOS EN LA MONEDA DE ORIGEN O EN LA MONEDA LOCAL") ==
               "ORIGEN";
    }
    static QString setting(const char *category, const char *property);
    static bool on(const char *category, const char *property);           // "SI"
    QString setting(const char *property) const;          // of this kind of document
    ArticleLine articleLine() const;                      // the current line as the article services ask for it
    std::pair<SalesHeader, SalesLine> current() const;    // …and as it is calculated
    void calcule_item();
    virtual void calcule_totales() = 0;
    int creditDays() const { return credit ? int(credit->integer()) : 0; }            // for the price lists that it may use
    void deleteLines();
    void takePointOfSale(const Value &theirs);            // of another document, unless it is closed
    void takeSeller(const Value &theirs);                 // unless he sells no more, or not there

    // ---- what a document may do in its own way
    virtual bool movesGoods() const { return false; }     // itself, when they have not left already
    virtual QString warehouse() const { return {}; }      // of new lines
    virtual bool billsDelivered() { return true; }        // to this customer; false: he was refused
    virtual bool keepsPrices() const { return false; }    // those of the document from which its lines were taken
    virtual bool isAgreed() const { return false; }       // the current line's, there
    virtual Amount minimumPrice();
    Amount withoutVat(Amount price, Amount vat);          // the line's price for who pays none
    Amount withVat(Amount price, Amount vat);             // and the one that it was made of
    Amount vatOfLine(Amount price);                       // its percentage; of a kit by rates that of all its parts
    std::optional<Amount> vatOfKit();                     // the same at any price, in it or on top; none: the article has its own
    Amount vatInOneLine(Amount own);                      // own: the article's; where kits aren't split they have that of their parts
    void priceOfBase();                                   // where a percentage of a base is sold
    // A kit's price by the VAT rates of what it is made of, those of the articles .t0 to .t4; none: it has one of its own.
    struct RateParts {
        std::array<Amount, 5> with, without;
        Amount withoutVat() const;
    };
    static RateParts partsOfKit(const Value &kit, Amount price, const Value &date);
    virtual std::optional<RateParts> ratesOfKit(Amount price);
    // whose prices are the least for a line of this list; 0: it has none
    virtual std::optional<int> lowestList(int) const { return {}; }
    virtual void articleFound() {}                        // may refuse it
    virtual bool offersArticles() { return false; }       // in a list of its own, instead of the search

    // ---- goods that come back: what a document charged for them counts, and nothing is priced or taxed anew
    virtual bool givesBack() const { return false; }      // the current line does
    virtual bool bringsRest() { return false; }           // the lines: all that the customer still has of an invoice
    // the typed code's article: the line was filled from that document, or refused
    virtual bool takesBack(const QString &) { return false; }
    virtual bool charged(SalesLine &) const { return false; }             // its taxes; true: also its totals

    virtual bool stockAllows() { return true; }           // the line's quantity; tells the user
    virtual void chooseLot() {}
    using Questions = std::vector<std::function<void()>>;
    virtual Questions questions(const ArticleLine &) { return {}; }       // that such a line asks; see Together
    virtual void incomplete(const Field &f, const QString &why);       // when a line is stored; refuses it

    // by its name without prefix; what this document lacks is kept in memory
    Field &header(const char *name, Kind kind = Kind::Text) { return pie.field(name, kind); }
    Field &line(const char *name, Kind kind = Kind::Text) { return linea.field(name, kind); }
    SalesRules stated;                                    // by the settings
    LineRules rules = stated.line;                        // in another currency everything has cents
private:
    struct Adding;
    void convert();

    const bool lowPrices_;                                // below cost are allowed
    Amount dayRate_;
    std::map<QString, Article> articles_;
    std::map<std::tuple<QString, Amount, QDate>, std::optional<RateParts>> parts_;          // of kits, at this price and on this day
};
