// The support events of one day, on paper or in a file.
#include "printing/report.h"
#include "shell/dm.h"
#include "toolkit/button.h"
#include "toolkit/fields.h"
#include "toolkit/form.h"
#include "toolkit/grid.h"
#include "toolkit/gridmenu.h"

struct Tfinfovisita : Form {
    DataSet CVisita{"CVisita"}, Pide{"Pide"};
    Field &FECHA = Pide.memory("FECHA", Kind::Date);
    GridView *rows = nullptr;

    Tfinfovisita() : Form("Informe de visita", {460, 180})
    {
        // each event once, whatever it lacks; its module is one of the first program's
        CVisita
            .select("select ASES_NOMBRE, SOPO_ID, SOPO_FECHA, SOPO_HORA, MODU_NOMBRE, OPCI_NOMBRE, SOPO_TEMA, SOPO_EXPLICACION, "
                    "SOPO_RESPUESTA, SOPO_ESTADO, SOPO_PENDIENTE, decode(SOPO_ESTADO, 'R', 'Resuelto', 'P', 'Pendiente') ESTADO "
                    "from SOPORTE S left join ASESORES A on A.ASES_ID = S.ASES_ID "
                    "left join MODULOS M on M.MODU_ID = SOPO_MODULO and M.PROG_ID = (select min(PROG_ID) from PROGRAMAS) "
                    "left join OPCIONES O on O.OPCI_ID = SOPO_OPCION and O.MODU_ID = M.MODU_ID and O.PROG_ID = M.PROG_ID "
                    "where SOPO_FECHA = :FECHA order by SOPO_HORA, SOPO_ID")
            .whole()
            .onlyRead();
        std::vector<GridColumn> columns;
        for (const char *name : {"ASES_NOMBRE", "SOPO_ID", "SOPO_FECHA", "SOPO_HORA", "MODU_NOMBRE", "OPCI_NOMBRE", "SOPO_TEMA",
                 "SOPO_EXPLICACION", "SOPO_RESPUESTA", "SOPO_ESTADO", "SOPO_PENDIENTE"})
            columns.emplace_back(CVisita[name], name);
        Pide.open();
        FECHA = QDate::currentDate();
        content(Column(Edit(FECHA, "Fecha de visita:"),
            Text("Prepare la impresora y presione Imprimir para generar el reporte"),
            Line(Gap(), Button("F2: Imprimir", [this] { print(); }), Button("F4: Exportar", [this] { save(); }),
                Button("Esc: Salir", [this] { close(); }))));
        rows = &Grid(CVisita, columns);                   // only for the file
        rows->setParent(this);
        rows->hide();
    }
    bool find()
    {
        CVisita.parameters["FECHA"] = FECHA;
        CVisita.reopen();
        if (CVisita.isEmpty()) tell("No hay datos para el reporte.");
        return !CVisita.isEmpty();
    }
    void print()
    {
        if (find())
            Report("soporte.rav", "infovisita", CVisita)
                .give("Compania", fdm.configuracion("GENERAL", "GENERAL", "NOMBRE COMPAÑIA"))
                .give("Fecha", FECHA.text())
                .print("Informe de visita " + FECHA.text());
        close();
    }
    void save()
    {
        if (find()) {
            rows->markAll();
            saveRows(*rows, QString("Visita%1-%2").arg(FECHA.date().month()).arg(FECHA.date().day()));
        }
        close();
    }
};
FORM(Tfinfovisita)
