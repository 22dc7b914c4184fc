// A price revision on paper.
#include "services/dmfact.h"
#include "printing/report.h"
#include "toolkit/button.h"
#include "toolkit/form.h"

struct Tfimprrevision : Form {
    DataSet CRevision{"CRevision"};
    FIELDS(CRevision, PREF, NUMERO)

    Tfimprrevision() : Form("Imprimir revisión", {})
    {
        CRevision.select("select * from IMPR_REVPRECIOS(:ID)").onlyRead().parameters = {
            {"ID", std::exchange(fdmfact.revision_imprimir, {}).toInt()}};
        CRevision.open();
        content(Column(Text("Prepare la impresora y presione Imprimir para generar la factura"),
            Line(Button("F2: Imprimir", [this] { print(); }), Gap(), Button("ESC: Salir", [this] { close(); }))));
        for (const char *key : {"F10", "Return"}) onKey(key, [this] { print(); });
    }
    void print()
    {
        const QString number = PREF.text() + NUMERO.text();
        Report("facturacion/Reportes/articulos.rav", "Revision", CRevision)
            .give("Titulo", "REVISION No. " + number)
            .print("Revisión No. " + number, "Opciones de impresión");
        close();
    }
};
FORM(Tfimprrevision)
