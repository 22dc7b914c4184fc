// What quotations and orders are agreed on, and how people got in touch: short lists, opened beside their fields.
#include "services/dmcrm.h"
#include "services/dmimport.h"
#include "shell/tableeditor.h"

static const Source ofPayment{"TTermpago", "select * from TERMINOS_PAGO order by TEPA_ID"},
    ofDelivery{"TTermentrega", "select * from TERMINOS_ENTREGA order by TEEN_ID"};

struct Tftermpago : ShortTable {
    Tftermpago() : ShortTable("Términos de pago", {760, 350}, ofPayment,
        {{"TEPA_ID", "Cód."}, {"TEPA_NOM", "Nombre"}, {"TEPA_OBS", "Observación"}}, "Termpago") {}
};
FORM(Tftermpago)

struct Tftermentrega : ShortTable {
    Tftermentrega() : ShortTable("Términos de entrega", {760, 350}, ofDelivery,
        {{"TEEN_ID", "Cód."}, {"TEEN_NOM", "Nombre"}, {"TEEN_OBS", "Observación"}}, "Termentrega") {}
};
FORM(Tftermentrega)

struct Tftipocontacto : ShortTable {
    Tftipocontacto() : ShortTable("Tipos de contacto", {292, 350}, fdmcrm.TTipocontacto,
        {{"CRTC_ID", "Cód."}, {"CRTC_NOMBRE", "Nombre"}}, "Tipocontacto") {}
};
FORM(Tftipocontacto)

struct TFtermcomint : ShortTable {
    TFtermcomint() : ShortTable("Terminos comerciales internacionales", Cascade, fdmimport.TTermcomint,
        {{"TERM_COD", "Código"}, {"TERM_NOM", "Nombre"}, {"TERM_DESC", "Descripción"}}, "Termcomint")
    {
        refusals = DataSet::None;
        Field &code = rows["TERM_COD"];
        code.onChange([&code] {                           // documents keep it as a number
            if (code.isEmpty() || code.text() == QString::number(code.text().toInt())) return;
            tell("El código debe ser un número, sin ceros a la izquierda.");
            code.clear();
        });
    }
};
FORM(TFtermcomint)
