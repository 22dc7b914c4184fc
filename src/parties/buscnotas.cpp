// The notes on a customer: what was agreed when he was asked to pay, and whatever else people should know of him.
//   Form::give(fdmter.nit_abrir, NIT.text()); fdmter.filtro_notas = false; Form::open("Tfbuscnotas");
#include "services/dmter.h"
#include "shell/dm.h"
#include "toolkit/button.h"
#include "toolkit/fields.h"
#include "toolkit/form.h"
#include "toolkit/grid.h"

struct Tfbuscnotas : Form {
    static constexpr int Collection = 3;
    const QString nit = std::exchange(fdmter.nit_abrir, {});
    DataSet CNotas{"CNotas"}, CTipos{"CTipos"};
    FIELDS(CNotas, NOCL_FECHA, TINO_COD, NOCL_TEXTO, NOCL_USUARIO)
    FIELDS(CTipos, TIND_ID, TIND_NOMBRE)
    Field &TIPO = CNotas.lookup("TIPO", TINO_COD, TIND_ID, TIND_NOMBRE);
    FieldWidget &texto = Memo(NOCL_TEXTO, "Nota:");
    Panel *nota;

    Tfbuscnotas() : Form("Notas de clientes", {860, 460})
    {
        CTipos.select("select TIND_ID, TIND_NOMBRE from TIPO_NOTADOC where TIND_INTERNO = 'N' order by TIND_ID").open();
        CNotas.select("select * from NOTAS_CLIENTES where TERC_NIT = :NIT order by NOCL_FECHA desc, NOCL_ID desc").parameters["NIT"] = nit;
        if (fdmter.filtro_notas) CNotas.filter("TINO_COD = 3");
        CNotas.afterInsert([this] {
            CNotas["NOCL_ID"] = 0;                        // the database gives it one
            CNotas["TERC_NIT"] = nit;
            NOCL_FECHA = QDate::currentDate();
            TINO_COD = Collection;
            NOCL_USUARIO = fdm.usuario;
        });
        NOCL_USUARIO.readOnly = true;

        const auto change = [this] { if (!CNotas.isEmpty()) nota->open(&texto); };
        content(Column(Heading(nit + "  " + fdmter.nombre_cliente(nit)),
            Grid(CNotas,
                {{NOCL_FECHA, "Fecha"},
                    GridColumn(TIPO, "Tipo").letters(20),
                    GridColumn(NOCL_TEXTO, "Nota").letters(60),
                    GridColumn(NOCL_USUARIO, "Usuario").letters(12)})
                .locked([](const Field &) { return true; })
                .sorts()
                .chosen(change)
                .file("Notas"),
            Line(Gap(),
                Button("F5:&Nueva", [this] { CNotas.insert(); nota->open(&texto); }),
                Button("F4:&Modificar", change),
                Button("F3:&Eliminar", [this] { remove(); }),
                Button("Esc: Salir", [this] { close(); }))));
        nota = &panel("Nota", Column(
            Line(Edit(NOCL_FECHA, "Fecha:"), Lookup(TINO_COD, "Tipo:", TIND_ID, {&TIND_NOMBRE}), Edit(NOCL_USUARIO, "Usuario:")),
            texto,
            Line(Gap(), Button("F2: Grabar", [this] { save(); }), Button("Esc:Cancelar", [this] { nota->close(); }))));
        nota->stays().onClose([this] { CNotas.cancelUpdates(); });
        CNotas.open();
    }
    void save()
    {
        CNotas.post();
        if (CNotas.applyUpdates()) nota->close();
    }
    void remove()
    {
        if (CNotas.isEmpty() || !confirm("Desea borrar definitivamente la nota?")) return;
        CNotas.remove();
        if (!CNotas.applyUpdates()) CNotas.cancelUpdates();
    }
};
FORM(Tfbuscnotas)
