// The documents of a sales project.
#include "services/dmfact.h"
#include "shell/dm.h"
#include "toolkit/button.h"
#include "toolkit/form.h"
#include "toolkit/grid.h"

struct Tfdocxnegocio : Form {
    DataSet CDocumentos{"CDocumentos"};
    FIELDS(CDocumentos, NOMTIPO, PREFIJO, NUMERO, FECHA)

    Tfdocxnegocio() : Form("Documentos por proyecto", {445, 250})
    {
        const QString project = std::exchange(fdmfact.negocio_elegido, {});
        CDocumentos.select("select * from DOCUMENTOS_PROYECTO(:NUMERO) order by ID desc").onlyRead();
        CDocumentos.parameters["NUMERO"] = project;
        const Value name = fdm.Quorvan.value("select PRVT_NOMBRE from PROYECTOS_VENTAS where PRVT_NUMERO = ?", {project});
        content(Column(Text("Proyecto: " + project + " " + name.text()),
            Grid(CDocumentos, {{NOMTIPO, "Tipo documento"}, {PREFIJO, "Prefijo"}, {NUMERO, "Número"}, {FECHA, "Fecha"}}),
            Line(Gap(), Button("Esc: Salir", [this] { close(); }))));
        CDocumentos.open();
    }
};
FORM(Tfdocxnegocio)
