// A new sales project.
#include "negocio.h"
#include "shell/dm.h"
#include "toolkit/button.h"

struct Tfnvonegocio : ProjectForm {
    Tfnvonegocio() : ProjectForm("Nuevo proyecto/negocio", {700, 420})
    {
        CNegocio.parameters["NUM"] = "";
        CNegocio.afterInsert([this] { defaults(); });
        arrange(Line(Gap(), saves(), Button("Esc: Cancelar", [this] {
            CNegocio.cancel();
            CNegocio.insert();
        })));
        CNegocio.open();
        CNegocio.insert();
    }
    void defaults()
    {
        const Row prefix = fdm.Quorvan.row(
            "select PREF_ACTUAL, PREF_AUTO from PREFIJOS where TIDO_COD = 162 and PREF_PRE = '0000' and PREF_ACTIVO = 'S'");
        if (!prefix) tell("Debe crear antes un prefijo válido para el documento.");
        PRVT_NUMERO = prefix[0];
        PRVT_NUMERO.readOnly = prefix[1].text() == "S";
        PRVT_FECINI = QDate::currentDate();
        PRVT_USUARIO = fdm.usuario;
        PRVT_ANULADO = PRVT_TRANSMIT = "N";
        nameCustomer();
    }
};
FORM(Tfnvonegocio)
