// A price revision: which articles of one list get a new price. One form makes it out of what the database proposes, another shows
// and confirms a stored one. Both have this head, and in the end send the prices to other companies and print.
#pragma once
#include "pricecopies.h"
#include "services/dmart.h"
#include "services/dmfact.h"
#include "toolkit/form.h"

class PriceRevision : public Form {
protected:
    explicit PriceRevision(const QString &title);
    void show(int list);                                  // its name, percents and taxes
    QWidget &head(QWidget &prefix, QWidget &last);
    std::vector<NewPrice> prices() const;                 // of its lines; an empty one changes nothing
    void finish();                                        // after it was stored
    void print();                                         // and closes

    DataSet CRevision{"CRevision"}, CDetalle{"CDetalle"}, CLista{"CLista"};
    FIELDS(CRevision, RVPR_ID, RVPR_PREF, RVPR_NUMERO, RVPR_FECHA, RVPR_LISTA, RVPR_ANULADO, RVPR_CONFIRMA, RVPR_NUMOK, RVPR_FECINI,
        RVPR_FECFIN, RVPR_USUARIO)
    FIELDS(CDetalle, RVPD_ITEM, ARTI_COD, RVPD_PRVIEJO, RVPR_PRNUEVO, RVPD_DESC, RVPD_UNIDAD, RVPD_COSTO, RVPD_PORC, RPVD_SUGERIDO)
};
