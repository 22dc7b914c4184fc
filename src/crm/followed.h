// Whom a contact is with, as events and commitments show him: his NIT, his name, and his people to choose from. "?" and a part of
// his name seeks him.
//   Followed party{*this, CRCO_NIT};
//   content(Column(Line(party.edit("Empresa:"), party.people(CRCO_CONTACTO)), …));
//   party.onChange([this] { … });                         // with his name and people there
#pragma once
#include "toolkit/button.h"
#include "toolkit/fields.h"
#include "toolkit/form.h"

// Empties what was chosen from a list that doesn't offer it any more.
void keepListed(Field &chosen, const Field &code);

class Followed {
public:
    Followed(Form &form, Field &nit);
    FieldWidget &edit(const QString &label);
    FieldWidget &named();
    FieldWidget &people(Field &contact);
    QWidget &card();                                      // opens it
    void onChange(std::function<void()> h) { changed_ = std::move(h); }
    void read();
    void refresh();                                       // his card may have changed
private:
    Form &form_;
    Field &nit_;
    Field *contact_ = nullptr;
    DataSet Parte_{"Parte"}, CContactos_{"CContactos"};
    std::function<void()> changed_;
public:
    Field &NOMBRE = Parte_.memory("NOMBRE", Kind::Text, 60), &DISTRITO = Parte_.memory("DISTRITO", Kind::Text, 60),
          &ZONA = Parte_.memory("ZONA", Kind::Text, 60);
};
