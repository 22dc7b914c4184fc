// A stored sales project.
#include "negocio.h"
#include "services/dmfact.h"
#include "toolkit/button.h"

struct Tfconsnegocio : ProjectForm {
    Tfconsnegocio() : ProjectForm("Consultar proyecto/negocio", {700, 420})
    {
        CNegocio.parameters["NUM"] = std::exchange(fdmfact.negocio_elegido, {});
        PRVT_NUMERO.readOnly = true;
        KeyButton &leaves = Button("Salir", [this] { close(); });
        leaves.key = Qt::Key_Escape;
        arrange(Line(saves(), Button("F8:Documentos", [this] {
            give(fdmfact.negocio_elegido, PRVT_NUMERO.text());
            open("Tfdocxnegocio");
        }), leaves));
        CNegocio.open();
        nameCustomer();
        centro.nameThem();
    }
};
FORM(Tfconsnegocio)
