#include "followed.h"
#include "services/dmcrm.h"
#include "shell/dm.h"

Followed::Followed(Form &form, Field &nit) : form_(form), nit_(nit)
{
    for (Field *f : {&NOMBRE, &DISTRITO, &ZONA}) f->readOnly = true;
    Parte_.open();
    CContactos_.select("select 0 ID, '' NOMBRE, '' CARGO from RDB$DATABASE union all select ID, NOMBRE, CARGO from CONTACTOS_CLIENTE(:NIT)")
        .onlyRead().parameters["NIT"] = "";
    CContactos_.open();
    nit_.searches([](const QString &words) { return fdmcrm.pickProspect(words); });
    nit_.onChange([this] {
        if (contact_) *contact_ = 0;                      // another's people have the same numbers
        read();
    });
}

void keepListed(Field &chosen, const Field &code)
{
    bool there = chosen.isNull();
    code.data.eachRow([&] { there |= code.value() == chosen.value(); });
    if (!there) chosen.clear();
}

void Followed::read()
{
    refresh();
    if (changed_) changed_();
}

void Followed::refresh()
{
    const Row r = fdm.Quorvan.row("select FOLLOWED_NAME(cast(? as varchar(20))), ZONA_NOM, SUBZ_NOM from RDB$DATABASE "
                                  "left join CLIENTES C on C.TERC_NIT = ? left join ZONAS Z on Z.ZONA_ID = C.ZONA_ID "
                                  "left join SUBZONA S on S.ZONA_ID = C.ZONA_ID and S.SUBZ_COD = C.SUBZ_COD", {nit_, nit_});
    NOMBRE = r[0];
    DISTRITO = r[1];
    ZONA = r[2];
    CContactos_.parameters["NIT"] = nit_.text();
    CContactos_.reopen();
}

FieldWidget &Followed::edit(const QString &label)
{
    form_.onKey("F6", [this] { if (!nit_.readOnly) nit_.find({}); });
    return Edit(nit_, label).width(150).opens("Buscar clientes");
}
FieldWidget &Followed::named() { return Edit(NOMBRE, "Nombre:").grows(); }
FieldWidget &Followed::people(Field &contact)
{
    contact_ = &contact;
    return Lookup(contact, "Contacto:", CContactos_["ID"], {&CContactos_["NOMBRE"], &CContactos_["CARGO"]});
}
QWidget &Followed::card()
{
    return IconButton("person", "Editar cliente", [this] {
        if (nit_.isEmpty() || !Form::exists("Tfnvoprospecto")) return;
        Form::give(fdmcrm.prospecto_abrir, nit_.text());
        Form::open("Tfnvoprospecto");
    });
}
