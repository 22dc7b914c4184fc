// The documents that one was made from, or that were made from it; each can be consulted.
//   handoff.tipo_documento = "31"; handoff.id_documento = FACT_ID.text(); Form::open("Tfcrucesdoc");
#include "sales/dmfact.h"
#include "shell/dm.h"
#include "shell/handoff.h"
#include "toolkit/button.h"
#include "toolkit/form.h"
#include "toolkit/grid.h"

struct Consultation { int type; QString Tfdmfact::*key; const char *form; };
static const Consultation consultations[] = {
    {21, &Tfdmfact::factura_consultar, "Tfconsfactcomp"},
    {22, &Tfdmfact::remision_consultar, "Tfconsremiprov"},
    {23, &Tfdmfact::pedido_consultar, "Tfconsordencomp"},
    {24, &Tfdmfact::devolucion_consultar, "Tfconsdevolcomp"},
    {31, &Tfdmfact::factura_consultar, "Tfconsfactventa"},
    {32, &Tfdmfact::remision_consultar, "Tfconsremision"},
    {33, &Tfdmfact::devolucion_consultar, "Tfconsdevolucion"},
    {34, &Tfdmfact::pedido_consultar, "Tfconspedido"},
    {37, &Tfdmfact::rutero_elegido, "Tfruteros"},
};

struct Tfcrucesdoc : Form {
    DataSet CCruces{"CCruces"};
    FIELDS(CCruces, USOORI, TIPODES, NOMTIPO, PREFIJO, NUMERO, FECHA, ID)

    Tfcrucesdoc() : Form("Cruces de documentos", {460, 280})
    {
        CCruces.select("select * from CRUCES_DOCUMENTOS(:TIPO, :DOC) order by FECHA desc").onlyRead();
        CCruces.parameters = {{"TIPO", handoff.tipo_documento}, {"DOC", handoff.id_documento}};
        KeyButton &go = Button("F4:consultar", [this] { consult(); });
        CCruces.afterScroll([this, &go] { go.setEnabled(current()); });
        content(Column(Grid(CCruces,
                           {{USOORI, "Uso/Origen"},
                               {NOMTIPO, "Tipo doc."},
                               {PREFIJO, "Prefijo"},
                               {NUMERO, "Número"},
                               {FECHA, "Fecha"}})
                           .marks()
                           .sorts()
                           .chosen([this] { consult(); }),
            Line(Gap(), go, Button("Esc: Salir", [this] { close(); }))));
        CCruces.open();
        go.setEnabled(current());
    }
    const Consultation *current() const
    {
        for (const Consultation &c : consultations)
            if (!CCruces.isEmpty() && c.type == TIPODES.integer() && exists(c.form)) return &c;
        return nullptr;
    }
    void consult()
    {
        const Consultation *c = current();
        if (!c) return;
        fdmfact.*c->key = ID.text();
        open(c->form);
    }
};
FORM(Tfcrucesdoc)
