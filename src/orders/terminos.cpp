// What quotations and orders are agreed on, and how people got in touch: short lists, opened beside their fields.
#include "crm/dmcrm.h"
#include "dmimport.h"
#include "shell/tableeditor.h"

static const Source ofPayment{"TTermpago", "select * from TERMINOS_PAGO order by TEPA_ID"},
    ofDelivery{"TTermentrega", "select * from TERMINOS_ENTREGA order by TEEN_ID"};

struct Terms : TableEditor {
    DataSet CTerminos{"CTerminos"};
    Terms(const QString &title, QSize size, const Source &source, std::vector<std::pair<const char *, const char *>> columns,
        const char *file)
        : TableEditor(title, size, CTerminos)
    {
        CTerminos.from(source);
        std::vector<GridColumn> shown;
        for (auto [name, text] : columns) shown.emplace_back(CTerminos[name], text);
        content(Column(table(Grid(CTerminos, shown).file(file)), Line(Gap(), saves(), forgets())));
        CTerminos.open();
    }
};

struct Tftermpago : Terms {
    Tftermpago() : Terms("Términos de pago", {469, 350}, ofPayment,
        {{"TEPA_ID", "Cód."}, {"TEPA_NOM", "Nombre"}, {"TEPA_OBS", "Observación"}}, "Termpago") {}
};
FORM(Tftermpago)

struct Tftermentrega : Terms {
    Tftermentrega() : Terms("Términos de entrega", {469, 350}, ofDelivery,
        {{"TEEN_ID", "Cód."}, {"TEEN_NOM", "Nombre"}, {"TEEN_OBS", "Observación"}}, "Termentrega") {}
};
FORM(Tftermentrega)

struct Tftipocontacto : Terms {
    Tftipocontacto() : Terms("Tipos de contacto", {292, 350}, fdmcrm.TTipocontacto,
        {{"CRTC_ID", "Cód."}, {"CRTC_NOMBRE", "Nombre"}}, "Tipocontacto") {}
};
FORM(Tftipocontacto)

struct TFtermcomint : Terms {
    TFtermcomint() : Terms("Terminos comerciales internacionales", Cascade, fdmimport.TTermcomint,
        {{"TERM_COD", "Código"}, {"TERM_NOM", "Nombre"}, {"TERM_DESC", "Descripción"}}, "Termcomint")
    {
        refusals = DataSet::None;
    }
};
FORM(TFtermcomint)
