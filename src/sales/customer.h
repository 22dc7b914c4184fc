// Whom a sales document is for: found by NIT or by search, with the conditions under which he buys, his branches, and who
// sells to him.
#pragma once
#include "sale.h"
#include "services/dmter.h"

class Form;
class Panel;

Row takeConditions(Sale &sale);                           // of the customer that it names, into Sale::cliente; and his row
void takeWithholdings(Sale &sale, const Tfdmter::Party &of);              // their percentages
// false: he owes what is overdue, and gets no more of this kind of document until he pays
bool paysInTime(const QString &nit, QDate date, SalesDocument type);

class SaleCustomer {
public:
    // A branch that the user chooses gives its name; a setting may want its address looked at; null: none does.
    SaleCustomer(Sale &sale, Form &form, Field &name, const char *verifyAddress);

    DataSet CSucursal{"CSucursal"};
    Field &GRUPO, &INSTRUCCIONES;                         // shown beside him

    void offerNew();                                      // nobody has this NIT: whoever may creates him now
    void refuse();
    void readConditions();                                // into Sale::cliente
    void openBranches();                                  // and takes the first
    void resume();                                        // for a document that has its branch
    void offerSellersOf(const Value &pointOfSale);        // and no others
    bool delivers(QDate date) const { return deliveryDays_ >> (date.dayOfWeek() - 1) & 1; }
    bool detalle = false;                                 // wants to see whose purchase it was
    Panel &ubicacion;

private:
    bool branch();                                        // false: there is none
    void takeList();
    void seller();
    void storeBranch();
    Sale &s;
    Form &form;
    Field &nombre;
    int deliveryDays_ = 0, list_ = 0;                     // list_: of prices, where a branch has none
    bool ofPoint_ = false;                                // the sellers
    const bool verifiesAddress;
};
