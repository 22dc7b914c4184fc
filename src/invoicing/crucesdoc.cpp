// The documents that one was made from, or that were made from it; each can be consulted.
//   handoff.tipo_documento = "31"; handoff.id_documento = FACT_ID.text(); Form::open("Tfcrucesdoc");
#include "printing/consult.h"
#include "shell/dm.h"
#include "shell/handoff.h"
#include "toolkit/button.h"
#include "toolkit/form.h"
#include "toolkit/grid.h"

static bool isLink(int type) { return type == 11 || type == 13 || (type >= 21 && type <= 24) || (type >= 31 && type <= 34) || type == 37; }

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
    bool current() const { return !CCruces.isEmpty() && isLink(int(TIPODES.integer())) && canConsult(int(TIPODES.integer())); }
    void consult()
    {
        if (current()) ::consult(int(TIPODES.integer()), ID.text());
    }
};
FORM(Tfcrucesdoc)
