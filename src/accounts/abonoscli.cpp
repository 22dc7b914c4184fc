// What has been paid of a document.
#include "printing/consult.h"
#include "shell/dm.h"
#include "shell/handoff.h"
#include "toolkit/button.h"
#include "toolkit/form.h"
#include "toolkit/grid.h"

struct Tfabonoscli : Form {
    DataSet CAbonos{"CAbonos"};
    FIELDS(CAbonos, TIPODOC, PREFIJO, NUMERO, FECHA, MONTO, TIDO_COD, ID)

    Tfabonoscli() : Form("Abonos al documento", {640, 360})
    {
        const QString type = std::exchange(handoff.tipo_documento, {}), id = std::exchange(handoff.id_documento, {});
        CAbonos.select("select * from ABONOS_DOCUMENTO_CARTERA(:TIPO, :ID) order by FECHA").onlyRead().parameters = {
            {"TIPO", type}, {"ID", id}};
        CAbonos.open();
        content(Column(Text(fdm.nombre_tipo(type.toInt()).trimmed() + " " + fdm.num_documento(type.toInt(), id)),
            Grid(CAbonos,
                {GridColumn(TIPODOC, "Documento").letters(24).count(),
                    {PREFIJO, "Prefijo"},
                    {NUMERO, "Número"},
                    {FECHA, "Fecha"},
                    GridColumn(MONTO, "Valor").sum()})
                .sorts()
                .chosen([this] { consult(TIDO_COD, ID); })
                .file("Abonos"),
            Line(Gap(), Button("Esc: Salir", [this] { close(); }))));
    }
};
FORM(Tfabonoscli)
