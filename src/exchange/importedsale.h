// A sales document that comes in from a file: it is calculated as a typed one is, without a window.
#pragma once
#include "importrun.h"
#include "sales/foot.h"
#include "services/dmfact.h"

struct ImportedSale : Sale {
    ImportedSale(SalesDocument type, const Source &header, const Source &lines, const NewKey &newKey);

    void wasIssued();                                     // elsewhere: all of them keep what their lines come to
    void begin();                                         // a new one
    bool reopen(const Value &id);                         // one that is there; false: it isn't
    // These refuse what is missing or unknown, and say so.
    void setPrefix(const Value &prefix);
    void setPointOfSale(const Value &point);              // its lines come from there
    void setSeller(const Value &seller);
    // Inside the save, from where nobody else can take its number: the document that has it already.
    Row withItsNumber();
    void store();                                         // a new one, under its own key
    QString name() const { return PREF_PRE.text() + NUMERO.text(); }

    SaleFoot foot{*this};
    Field &ID = header("ID"), &TRANSMIT = header("TRANSMIT"), &NOMTERC = header("NOMTERC");
    QString warehouse() const override { return warehouse_; }
protected:
    void calcule_totales() override { foot.calcule_totales(); }
    Amount minimumPrice() override { return {}; }   // the prices of the file stand
private:
    const NewKey &newKey_;
    QString warehouse_;
    int items_ = 0;
};

[[noreturn]] void refuse(const QString &why);
QString documentNumber(const Record &r, const char *datum, int digits);  // filled up; refuses what is none
