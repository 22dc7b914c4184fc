// What one document still holds for documents of another type.
#include "shell/dm.h"
#include "shell/handoff.h"
#include "toolkit/button.h"
#include "toolkit/fields.h"
#include "toolkit/form.h"
#include "toolkit/grid.h"

struct Tffaltadoc : Form {
    DataSet documento{"documento"}, CFaltante{"CFaltante"};
    FIELDS(documento, DOCUMENTO)
    FIELDS(CFaltante, ARTI, DES, CANT, UNIDAD)

    Tffaltadoc() : Form("Pendientes por documento", {530, 250})
    {
        const int from = std::exchange(handoff.tipo_documento, {}).toInt();
        const int to = std::exchange(handoff.tipo_destino, {}).toInt();
        const QString id = std::exchange(handoff.id_documento, {});
        documento.memory("DOCUMENTO", Kind::Text, 30).readOnly = true;
        documento.open();
        DOCUMENTO = fdm.nombre_tipo(from) + " " + fdm.num_documento(from, id);
        CFaltante.select("select * from FALTANTE_DOCUMENTO(:ORIGEN, :DESTINO, :ID)").onlyRead().parameters = {
            {"ORIGEN", from}, {"DESTINO", to}, {"ID", id}};
        CFaltante.open();
        content(Column(Edit(DOCUMENTO, "Documento:"),
            Grid(CFaltante, {{ARTI, "Artículo"}, {DES, "Descripción"}, {CANT, "Pendiente"}, {UNIDAD, "Unidad"}}),
            Line(Gap(), Button("ESC: Salir", [this] { close(); }))));
    }
};
FORM(Tffaltadoc)
