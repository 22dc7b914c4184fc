// The periodic concepts: what is billed to many customers every month. From here they are changed, and invoiced.
#include "database/names.h"
#include "services/dmfact.h"
#include "shell/search.h"

struct Tfbuscconcper : Search {
    DataSet CConceptos{"CConceptos"};
    FIELDS(CConceptos, FACC_ID, FACC_PREF, FACC_NOMBRE, FACC_VEND, FACC_DIAS, FACC_PTVT)
    Field &POSICION = busqueda.memory("POSICION", Kind::Text, 1);
    QString order = "FACC_ID";                            // until somebody searches

    Tfbuscconcper() : Search("Búsqueda de conceptos periódicos", true)
    {
        const auto handOver = [this] {
            if (CConceptos.isEmpty()) throw Cancelled();
            give(fdmfact.concepto_elegido, FACC_ID.text());
        };
        const Launch modify{"Tfconsconcperiodico", -1, {}, handOver};
        CConceptos.onlyRead();
        build({
            .by = "Buscar por ",
            .ways = {{"FACC_NOMBRE", "&Concepto"}, {"FACC_VEND", "&Vendedor"}, {"FACC_PTVT", "&Punto venta"}},
            .way = "FACC_PTVT",
            .options = {&Check(POSICION, "Buscar e&n cualquier posición")},
            .grid = Grid(CConceptos,
                {{FACC_PREF, "Pref."},
                    GridColumn(FACC_NOMBRE, "Concepto").letters(40),
                    {FACC_VEND, "Vend."},
                    {FACC_DIAS, "Dias"},
                    {FACC_PTVT, "Punto"}})
                        .sorts()
                        .file("Conceptos"),
            .key = FACC_ID,
            .start = FACC_NOMBRE,
            .buttons = {&Button("F4: Modificar", modify),
                &Button("F3: Anular", [this] { remove(); }),
                &Button("F5: Nuevo", Launch{"Tfconcperiodico"}),
                &Button("F8:Facturar", Launch{"Tffacturaconc", 20, {}, handOver}),
                &Button("Esc: Salir", [this] { close(); })},
            .ask = [this] { compose(); },
            .modify = modify,
            .textKey = "Shift+F12",
        });
        onActivate([this] {
            order = "FACC_ID";
            compose();
            refresh();
        });
    }
    void compose()
    {
        if (POSICION.isNull()) POSICION = "S";
        const QString column = CAMPO.text(), text = TEXTO.text();
        const bool anywhere = POSICION == "S";
        CConceptos.parameters = {};
        if (!text.isEmpty()) CConceptos.parameters["TEXTO"] = anywhere ? '%' + text + '%' : text;
        CConceptos.select("select FACC_ID, FACC_PREF, FACC_NOMBRE, FACC_VEND, FACC_DIAS, FACC_PTVT from FACTURA_CONCEPTO"
                          + (text.isEmpty() ? QString() : " where " + plainSql(column) + (anywhere ? " like :TEXTO" : " >= :TEXTO"))
                          + " order by " + (order.isEmpty() ? column : order) + " desc, FACC_ID desc");
        order.clear();
    }
    void remove()
    {
        if (!CConceptos.isEmpty() && confirm("Esta seguro de anular el concepto " + FACC_NOMBRE.text() + "?"))
            erase("FACTURA_CONCEPTO", "FACC_ID");
    }
};
FORM(Tfbuscconcper)
