// How an article comes into a line, and what follows when something of the line changes: taxes, price, discount, totals.
// A typed code, a barcode, a scale label and the search all end in the field CODBAR; each field of the line has its rule,
// whoever assigns it sets the rule off, and the last calculation is the one that counts.
#pragma once
#include "sale.h"

class ArticleEntry {
public:
    explicit ArticleEntry(Sale &sale);

    // the article search; its choice comes back through handoff.articulo_elegido
    void buscar(const QString &words = {});
    void nameIt();                                        // the line's article, beside the lines
    bool tomar_articulo();                                // takes that choice into a line, where there is one
    // from another document, as it stands there; false: it may not be sold any more, as the user was told
    bool take(const QString &article, const QString &code, bool delivered = false);       // delivered: it has to be paid, sold or not
    // in the line's place, at its quantity, unit and price; false: it has no such unit
    bool replace(const QString &article);
    void takeFurtherDiscounts();                          // those of its price list
    // what a line like this costs at least, where nobody may sell below a list; none: it has no list to go by
    std::optional<Amount> leastListed(ArticleLine line);
    void charge(Amount price, const std::optional<Amount> &least = 0);    // the unit price: this, or what is allowed at least
    void tax();                                           // the current line, as its article, list or other document has it
    void followKits();                                    // the parts of all kits
    void limitDiscounts();                                // of all lines, to the customer's most
    // quantity scales count all lines of a family and brand together
    void precios_por_grupo();

    Sale::Questions questions(const ArticleLine &line);   // about its article, once that stands there
    QStringList unidades() const { return articleData.lista_unidades(s.ARTI_COD.text()); }         // to pick from in the grid
    QStringList listas();

    DataSet CListapre{"CListapre"}, CListas{"CListas"};   // the article's price lists; all of them, for their names
    Field &NomLista;
    Field &BARRAS, &DESCORTA;                             // of the line's article
    Field &CONSUMOU;                                      // consumption tax of a base unit, as another document agreed on it

private:
    void article();
    bool takesLabel();
    Together foresee(const ArticleData::Article &found);
    void refuse();
    bool isTaken() const, isCopied() const;
    void offerLists();
    void refuseRepeated();
    void unit();
    bool isPossible(Field &quantity) const;
    void quantity();
    struct Asked { Amount price, vat, consumption; };     // of one unit; the last of a base unit
    Asked asked(const ArticleLine &line, bool priced = true);
    void tax(const Asked &now);
    void price(bool keeps = false);
    void unitPrice();
    void complain(const char *why);
    void list();
    void takeList();
    void discount();
    void chosen();
    bool takesText() const;                               // without an article
    void describe();
    void store();
    void spread(const Field &column, const std::function<void()> &change);

    Sale &s;
    const bool sells, zeroQuantity, zeroPrice, negative, otherLists, extraDiscounts, ownWarehouse, nationalTax,
        shortNames;
    const QString repeated, maximumDiscount;
    bool proposes_ = false;                               // the price that is being set
    QString complained_;
};

// A scale prints article and quantity into one barcode: …AAAAA·QQQQQ and a check digit.
struct ScaleLabel { QString article; Amount digits; };
std::optional<ScaleLabel> scaleLabel(const QString &code, int articleSize, int gap);
