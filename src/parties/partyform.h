// What all forms for third parties share: their lists, and the rules for NIT, identification, name, city and accounts.
//
//   struct Tfnvotercero : PartyForm {
//       Tfnvotercero() : PartyForm("Nuevo tercero", {640, 480})
//       {
//           onNit([this](const QString &nit) { … newNit(); });
//           content(Column(identity(), Line(city(), country()), …));
//           begin();                                      // or read(NIT); both read the lists that are shown
//       }
//   };
#pragma once
#include "toolkit/fields.h"
#include "toolkit/form.h"

class PartyForm : public Form {
protected:
    PartyForm(const QString &title, QSize size);

    DataSet CTerceros{"CTerceros"}, CTipoid{"CTipoid"}, CCiudades{"CCiudades"}, CPaises{"CPaises"};
    FIELDS(CTerceros,
        TERC_NIT,
        TERC_DV,
        TERC_TIPOID,
        TERC_NOM,
        TERC_APELLIDO1,
        TERC_APELLIDO2,
        TERC_NOMBRE1,
        TERC_NOMBRE2,
        TERC_DIR,
        CIUD_COD,
        TERC_CIU,
        PAIS_ID,
        TERC_TEL,
        TERC_CLIE,
        TERC_PROV,
        TERC_ESTADO,
        TERC_USUARIO)

    // The columns that say who somebody is: the third party's own, unless a form shows those of another table.
    struct Identity { Field &nit, &dv, &kind, &name, &surname1, &surname2, &name1, &name2, &city, &cityName, &country; };
    void identifies(const Identity &who);
    static void usualPlace(Field &country, Field &city, const Field &cityName);       // of somebody new

    // ---- what it shows
    QWidget &identity(const QString &name = "Razón social:");
    FieldWidget &city();
    FieldWidget &country();
    QWidget &reached();                                   // by telephone and mail
    FieldWidget &taxConcept();
    // One of a list that is read with the form. The sign in it, and Alt+↓, open the form where that list is kept.
    FieldWidget &choice(Field &f, const QString &label, Field &code, Field &name, const char *form = nullptr);

    // ---- whom
    void begin();                                         // somebody new
    bool read(const QString &nit);                        // false: there is none
    void readAgain();                                     // as it is stored now
    QString handedOver;                                   // the NIT for which a document wants somebody new
    void onNit(std::function<void(const QString &nit)> h) { nit_ = std::move(h); }
    void newNit();                                        // nobody has it: its check digit
    void customerNit();                                   // whoever is known already can become a customer; the form closes then
    void warnsOfNamesakes();

    // ---- storing
    bool composed = false;                                // a person's whole name is never typed itself
    void composeName();                                   // of a person, if his names were typed
    struct Needed { Field &field; const char *message; };
    void require(std::initializer_list<Needed> fields);   // tells the first one that lacks, and ends the step
    bool store(const std::function<void()> &more = {});   // all or nothing; false: it was refused, and stays as typed
    void addRoles();                                      // the rows that customers and suppliers have besides

    void reads(DataSet &list);                            // with the form, and again when it comes back to the front
    std::vector<DataSet *> record{&CTerceros};            // its details come after it
private:
    void follow();
    std::vector<DataSet *> lists_;
    std::function<void(const QString &)> nit_;
    std::unique_ptr<Identity> who_;
    const bool digits_;                                   // a NIT has no other characters
};
