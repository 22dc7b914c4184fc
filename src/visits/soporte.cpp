// What an adviser was asked on a visit, and what he answered.
#include "toolkit/button.h"
#include "toolkit/fields.h"
#include "toolkit/form.h"

struct Tfsoporte : Form {
    DataSet CSoporte{"CSoporte"}, CAsesores{"CAsesores"}, CModulos{"CModulos"}, COpciones{"COpciones"};
    FIELDS(CSoporte, SOPO_ID, SOPO_FECHA, SOPO_HORA, ASES_ID, SOPO_MODULO, SOPO_OPCION, SOPO_TEMA, SOPO_EXPLICACION,
        SOPO_RESPUESTA, SOPO_PENDIENTE, SOPO_ESTADO)

    Tfsoporte() : Form("Nuevo evento de soporte", {760, 600})
    {
        CAsesores.select("select ASES_ID, ASES_NOMBRE from ASESORES order by ASES_NOMBRE");
        CModulos.select("select MODU_ID, MODU_NOMBRE from MODULOS where PROG_ID = (select min(PROG_ID) from PROGRAMAS) order by MODU_ID");
        COpciones.select("select MODU_ID, OPCI_ID, OPCI_NOMBRE from OPCIONES where PROG_ID = (select min(PROG_ID) from PROGRAMAS) "
                         "order by MODU_ID, OPCI_ID");
        SOPO_OPCION.within(SOPO_MODULO, COpciones["MODU_ID"]);
        CSoporte.select("select * from SOPORTE where SOPO_ID = 0").afterInsert([this] {
            SOPO_ID = 0;                                  // the database gives it
            SOPO_FECHA = QDate::currentDate();
            SOPO_HORA = QTime::currentTime();
            SOPO_MODULO = 11;
            SOPO_ESTADO = "P";
        });
        DataSet::refreshAll({&CAsesores, &CModulos, &COpciones, &CSoporte});
        CSoporte.append();

        content(Column(Line(Edit(SOPO_FECHA, "Fecha de visita:"),
                           Edit(SOPO_HORA, "Hora:"),
                           Lookup(ASES_ID, "Asesor:", CAsesores["ASES_ID"], {&CAsesores["ASES_NOMBRE"]}).grows()),
            Line(Lookup(SOPO_MODULO, "Módulo:", CModulos["MODU_ID"], {&CModulos["MODU_NOMBRE"]}).grows(),
                Lookup(SOPO_OPCION, "Opción:", COpciones["OPCI_ID"], {&COpciones["OPCI_NOMBRE"]}).grows()),
            Edit(SOPO_TEMA, "Tema:").grows(),
            Memo(SOPO_EXPLICACION, "Diagnóstico:"),
            Memo(SOPO_RESPUESTA, "Respuesta:"),
            Memo(SOPO_PENDIENTE, "Pendiente cliente:"),
            Choice(SOPO_ESTADO, "Estado ", {{"R", "Resuelto"}, {"P", "Pendiente"}}, true),
            Line(Gap(), Button("F2: Aceptar", [this] { store(); }), Button("Esc: Cancelar", [this] { forget(); }))));
    }
    void store()
    {
        if (SOPO_TEMA.isEmpty()) refuseAt(SOPO_TEMA, "Debe ingresar el módulo, opción y tema del evento.");
        if (CSoporte.applyUpdates()) close();
    }
};
FORM(Tfsoporte)
