// A customer on a form: the third party with its customer row, branches and contacts, what they choose from, and the pages that
// show them.
//
//   Tfmodcliente::Tfmodcliente() : CustomerForm("Modificar cliente", {960, 640})
//   {
//       usualTerms(list);                                 // of whoever has no customer row yet
//       ZONA_ID.onChange([this] { if (ask(…)) takeAccounts(); });
//       content(Column(identity(), place(), Tabs({{"Cartera", &credit(LessInstructions)}, …})));
//       read(std::exchange(fdmter.nit_abrir, {}));
//   }
#pragma once
#include "contactdays.h"
#include "partyform.h"
#include "photo.h"
#include "shell/dm.h"

class CustomerForm : public PartyForm {
protected:
    enum People { OfThirdParty, Apart };                  // contacts of somebody who needn't be one are stored apart
    CustomerForm(const QString &title, QSize size, People people = OfThirdParty);

    DataSet CClientes{"CClientes"}, CSucursal{"CSucursal"}, CContactos{"CContactos"};
    FIELDS(CClientes,
        CLIE_COD,
        CLIE_ESTADO,
        CLIE_RTEFTE,
        VEND_COD,
        COBR_COD,
        LIPR_COD,
        ZONA_ID,
        SUBZ_COD,
        CLIE_CANAL,
        CLIE_SUBCANAL,
        CLIE_LLAMADA,
        CLIE_VISITA,
        CLIE_ENTREGA)
    DataSet CZonas{"CZonas"}, CSubzona{"CSubzona"}, CAgencias{"CAgencias"}, CCanal{"CCanal"}, CSubcanal{"CSubcanal"},
        CVendedor{"CVendedor"}, CCobrador{"CCobrador"}, CListas{"CListas"}, CGrupos{"CGrupos"},
        CDescuentos{"CDescuentos"}, CRutas{"CRutas"}, CBarrios{"CBarrios"}, CRelacion{"CRelacion"};

    // ---- pages; what only a new customer is asked stands in some of them
    enum Asked { Everything, LessInstructions };
    QWidget &place(Asked asked);                          // addresses, telephones and mail
    QWidget &credit(Asked asked);
    QWidget &branches(bool withState);
    QWidget &classification();
    QWidget &contacts();
    QWidget &taxes();
    QWidget &accounts();
    QWidget &extras();
    FieldWidget &district();
    FieldWidget &zone();
    FieldWidget &neighbourhood();
    // the seven after the first, in the order above: each takes a right of its own
    void allow(TabPages &pages, const QString &module = fdm.modulo);

    // ---- rules
    void usualTerms(std::function<Value()> priceList);    // of a new customer row
    void takeAccounts();                                  // those of the district
    void takeDays();                                      // those of the zone
    bool storeCustomer(const std::function<void()> &more = {});           // also a row in which nothing was typed
private:
    FieldWidget &seller();
    FieldWidget &neighbourhood(const char *code, Field &text);
    void writeMail(bool receivables);
    void completeBranch();
    void completeBranches();
    void listed(Field &f, Field &code, const char *otherwise);
    const bool unified_;                                  // the collector is the seller
    ContactDays dias_{*this, CLIE_LLAMADA, CLIE_VISITA, CLIE_ENTREGA};
    PhotoPanel foto_{*this, CClientes["CLIE_FOTO"]};
};
