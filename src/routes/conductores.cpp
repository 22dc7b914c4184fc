// Drivers: third parties with a mark of their own.
#include "parties/buscclie.h"
#include "parties/partyform.h"
#include "services/dmter.h"
#include "shell/dm.h"
#include "shell/search.h"

struct Tfbusconductor : Search {
    DataSet CConductores{"CConductores"};
    FIELDS(CConductores, TERC_NIT, TERC_NOM, TERC_CIU, TERC_TEL, TERC_DIR, TERC_CONTACTO, TERC_ESTADO)

    Tfbusconductor() : Search("Búsqueda de Conductores")
    {
        CConductores.onlyRead();
        const Launch modify = opens("Tfmodconductor", fdmter.nit_abrir);
        build({
            .by = "Buscar en:",
            .ways = {{"TERC_NIT", "&NIT"}, {"TERC_NOM", "No&mbre"}, {"TERC_TEL", "&Teléfono"}},
            .way = isHalfNit(fdmter.nombre_elegido) ? "TERC_NIT" : "TERC_NOM",
            .options = {&Check(TODAS, "Buscar e&n cualquier posición")},
            .grid = Grid(CConductores,
                {GridColumn(TERC_NIT, "NIT").letters(13).count(), GridColumn(TERC_NOM, "Nombre").letters(32), GridColumn(TERC_CIU, "Ciudad").letters(14),
                    GridColumn(TERC_TEL, "Teléfono").letters(14), GridColumn(TERC_DIR, "Dirección").letters(24), GridColumn(TERC_CONTACTO, "Contacto").letters(24), GridColumn(TERC_ESTADO, "Activo").check()})
                        .sorts().file("Conductores"),
            .key = TERC_NIT,
            .start = TERC_NOM,
            .text = std::exchange(fdmter.nombre_elegido, {}),
            .at = std::exchange(fdmter.nit_elegido, {}),
            .buttons = {&Button("F3:&Eliminar", [this] { remove(); }),
                &Button("F4:&Modificar", modify),
                &Button("F5:&Nuevo", Launch{.form = "Tfnvoconductor", .handOver = [] { fdm.require("FACTURACION", 147); }}),
                &choosing("Enter:Seleccionar"),
                &Button("Esc: Salir", [this] { close(); })},
            .ask =
                [this] {
                    lookFor(CConductores, "select TERC_NIT, TERC_NOM, TERC_CIU, TERC_TEL, TERC_DIR, TERC_CONTACTO, TERC_ESTADO from TERCEROS where "
                                          "TERC_CONDUCTOR = 'S' and " + QString(works ? "" : "TERC_ESTADO = 'S' and "));
                },
            .modify = modify,
            .pick = [this] { fdmter.nit_elegido = TERC_NIT.text(); },
            .textKey = "Shift+F12",
        });
        onReturn([this] { refresh(); });
    }
    // Who is something else as well stays that.
    void remove()
    {
        requireOrClose("FACTURACION", 147);
        if (CConductores.isEmpty() || !confirm("Desea borrar definitivamente el conductor con NIT " + TERC_NIT.text() + " ?")) return;
        if (!fdm.Quorvan.row("select TERC_NIT from TERCEROS where TERC_NIT = ? "
                             "and 'S' in (TERC_CLIE, TERC_PROV, TERC_EMPL, TERC_TRANS, TERC_DEPOS, TERC_ADMINI)", {TERC_NIT}))
            return erase("TERCEROS", "TERC_NIT");
        fdm.Quorvan.execute("update TERCEROS set TERC_CONDUCTOR = 'N' where TERC_NIT = ?", {TERC_NIT});
        refresh();
    }
};
FORM(Tfbusconductor)

class Driver : public PartyForm {
protected:
    explicit Driver(const QString &title) : PartyForm(title, {1000, 470}) {}
    QWidget &fields()
    {
        return Column(identity("Razon social:"),
            Line(Edit(CTerceros["TERC_LICVEN"], "Vence licencia:"), Edit(CTerceros["TERC_CATEGORIA"], "Categoría Lic.:").width(110),
                Edit(CTerceros["TERC_ANIV"], "Fecha afiliación:"), Edit(CTerceros["TERC_CONTACTO"], "Contacto:").grows()),
            Line(Edit(TERC_DIR, "Dirección:").grows(), city().width(200)), reached(), Memo(CTerceros["TERC_OBS"], "Observaciones "));
    }
    bool save()
    {
        composeName();
        require({{TERC_NIT, "Falta ingresar el NIT o identificación del tercero."}, {TERC_TIPOID, "Falta ingresar el tipo de documento."},
            {TERC_NOM, "Falta ingresar el nombre del tercero."}});
        return store();
    }
};

struct Tfnvoconductor : Driver {
    Tfnvoconductor() : Driver("Nuevo Conductor")
    {
        fdm.require("TRANSPORTE", 0);
        CTerceros.afterInsert([this] { CTerceros["TERC_CONDUCTOR"] = "S"; });
        onNit([this](const QString &nit) { check(nit); });
        content(Column(fields(), Line(Gap(), Button("F2: Grabar", [this] {
            if (!save()) return;
            begin();
            go(TERC_NIT);
        }), Button("ESC:Cancelar", [this] { forget(); }))));
        begin();
    }
    void check(const QString &nit)
    {
        if (!fdmter.nombre_conductor(nit).isEmpty())
            return tell("Conductor previamente registrado, use la opción modificar para consultar o modificar los datos.");
        if (!fdmter.existe_nit(nit)) return newNit();
        if (!ask("NIT ya registrado, marcar como conductor?")) throw Cancelled();
        fdm.Quorvan.execute("update TERCEROS set TERC_CONDUCTOR = 'S' where TERC_NIT = ?", {nit});
        forget();
    }
};
FORM(Tfnvoconductor)

struct Tfmodconductor : Driver {
    Tfmodconductor() : Driver("Modificar conductor")
    {
        KeyButton &saves = Button("F2:Guardar", [this] { if (save()) close(); });
        saves.setEnabled(fdm.valide_acceso("TRANSPORTE", 0));
        content(Column(fields(), Line(Choice(TERC_ESTADO, "Estado ", {{"S", "&Activo"}, {"N", "I&nactivo"}}, true), Gap(), saves,
            Button("Esc:Cancelar", [this] { forget(); }))));
        TERC_NIT.readOnly = true;
        composed = true;
        if (read(std::exchange(fdmter.nit_abrir, {}))) return;
        tell("Error. No se encontró el tercero.");
        throw Cancelled();
    }
};
FORM(Tfmodconductor)
