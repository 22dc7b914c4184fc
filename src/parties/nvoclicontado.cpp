// A new customer with the least that an invoice needs while it waits for him. It gets his NIT back.
#include "customerform.h"
#include "services/dmter.h"
#include "toolkit/button.h"

struct Tfnvoclicontado : CustomerForm {
    Tfnvoclicontado() : CustomerForm("Nuevo cliente contado", {820, 400})
    {
        onNit([this](const QString &) { customerNit(); });
        CTerceros.afterInsert([this] { TERC_TIPOID = "N"; });
        content(Column(Heading("Identificación "),
            identity(),
            Heading("Ubicación "),
            Line(Edit(TERC_DIR, "Dirección:").grows(), city(), country()),
            reached(),
            Line(Edit(CTerceros["TERC_CONTACTO"], "Contacto:").grows(),
                Edit(CTerceros["TERC_ANIV"], "Aniversario:"),
                district().width(150),
                zone().width(150),
                neighbourhood().width(150)),
            Line(Gap(), Button("F2:Grabar", [this] { save(); }), Button("Esc:Cancelar", [this] { forget(); }))));
        begin();
        CClientes.insert();
    }
    void save()
    {
        composeName();
        require({{TERC_NIT, "Falta ingresar el NIT o identificación del tercero."},
            {TERC_TIPOID, "Falta ingresar el tipo de documento."},
            {TERC_NOM, "Falta ingresar el nombre del tercero."}});
        if (!storeCustomer()) return;
        fdmter.nit_elegido = TERC_NIT.text();
        close();
    }
};
FORM(Tfnvoclicontado)
