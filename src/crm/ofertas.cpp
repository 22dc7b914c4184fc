// What advisers talk about with prospects: the list of offers, and the card of one with its sub-offers.
#include "parties/photo.h"
#include "services/dmcrm.h"
#include "shell/search.h"
#include <QFileInfo>

struct Tfofertas : Search {
    DataSet COfertas{"COfertas"};
    FIELDS(COfertas, CRPR_ID, CRPR_NOMBRE, CRPR_ACTIVO)

    Tfofertas() : Search("Busqueda de Ofertas")
    {
        COfertas.onlyRead();
        const Launch modify = opens("Tfnvaoferta", fdmcrm.oferta_abrir);
        build({
            .by = "Buscar en:",
            .ways = {{"CRPR_ID", "&Código"}, {"CRPR_NOMBRE", "&Nombre"}, {"CRPR_DESC", "&Descripción"}},
            .way = "CRPR_NOMBRE",
            .options = {&Check(TODAS, "Buscar e&n cualquier posición")},
            .grid = Grid(COfertas, {{CRPR_ID, "Código"}, GridColumn(CRPR_NOMBRE, "Nombre").letters(50), GridColumn(CRPR_ACTIVO, "Activo").check()})
                        .sorts().file("Ofertas"),
            .key = CRPR_ID,
            .start = CRPR_NOMBRE,
            .buttons = {&Button("F5:&Nuevo", Launch{.form = "Tfnvaoferta", .handOver = [] {
                    fdm.require("CRM", 50);
                    give(fdmcrm.oferta_abrir, QString());                   // one may have been chosen before
                }}),
                &Button("F4:&Modificar", modify),
                &Button("F3:&Eliminar", [this] { remove(); }),
                &choosing("Enter:Seleccionar"),
                &Button("Esc: Salir", [this] { close(); })},
            .ask = [this] { lookFor(COfertas, "select CRPR_ID, CRPR_NOMBRE, CRPR_ACTIVO from CRM_PRODUCTOS where "); },
            .modify = modify,
            .pick = [this] { fdmcrm.oferta_abrir = CRPR_ID.text(); },
            .textKey = "Shift+F12",
        });
        onReturn([this] { refresh(); });
    }
    void remove()
    {
        requireOrClose("CRM", 52);
        if (COfertas.isEmpty() || !confirm("Desea borrar definitivamente el prospecto " + CRPR_NOMBRE.text() + " ?")) return;
        erase("CRM_PRODUCTOS", "CRPR_ID");
    }
};
FORM(Tfofertas)

struct Tfnvaoferta : Form {
    const QString id = std::exchange(fdmcrm.oferta_abrir, {});
    DataSet COferta{"COferta"}, CSuboferta{"CSuboferta"};
    FIELDS(COferta, CRPR_ID, CRPR_NOMBRE, CRPR_ACTIVO, CRPR_DESC, CRPR_FOTO, CRPR_ARCHIVO, CRPR_TEXTO)
    FIELDS(CSuboferta, CRSP_ID, CRSP_ITEM, CRSP_NOMBRE, CRSP_CODIGO, CRSP_ACTIVO, CRSP_TEXTO, CRSP_FOTO)
    Panel *suboferta = nullptr;
    FieldWidget &item = Edit(CRSP_ITEM, "Código:");

    Tfnvaoferta() : Form("Nueva Oferta", {760, 560})
    {
        COferta.from(fdmcrm.TOferta).cascades().parameters["ID"] = id.isEmpty() ? QString("0") : id;
        CSuboferta.from(fdmcrm.TSuboferta).parameters["CRPR_ID"] = id.isEmpty() ? QString("0") : id;
        COferta.afterInsert([this] { CRPR_ACTIVO = "S"; });
        CSuboferta.afterInsert([this] { CRSP_ACTIVO = "S"; });
        CRPR_ARCHIVO.readOnly = true;

        KeyButton &saves = Button("F2: Grabar", [this] { save(); }), &savesSub = Button("F2: Grabar", [this] { saveSub(); }),
                  &adds = Button("F5:&Nuevo", [this] { CSuboferta.insert(); suboferta->open(&item); }),
                  &removes = Button("F3:&Eliminar", [this] { removeSub(); });
        content(Column(
            Line(Edit(CRPR_ID, "Código:").width(90), Edit(CRPR_NOMBRE, "Nombre:").grows(), Check(CRPR_ACTIVO, "Activo")),
            Line(Column(Memo(CRPR_DESC, "Descripción"),
                     Group("Archivo", Line(Edit(CRPR_ARCHIVO, "Nombre:").grows(), IconButton("folder", "Adjuntar archivo", [this] { attach(); })))),
                Picture(CRPR_FOTO, "Foto")),
            Grid(CSuboferta, {{CRSP_ITEM, "ID"}, GridColumn(CRSP_NOMBRE, "Nombre").letters(40), {CRSP_CODIGO, "Código"},
                                 GridColumn(CRSP_ACTIVO, "Activo").check()})
                .locked([](const Field &) { return true; }).chosen([this] { change(); }).file("Subofertas"),
            Line(adds, Button("F4:&Modificar", [this] { change(); }), removes, Gap(), saves, Button("ESC:Cancelar", [this] { close(); }))));
        suboferta = &panel("Suboferta", Column(Line(item, Edit(CRSP_NOMBRE, "Nombre").width(320), Edit(CRSP_CODIGO, "Referencia:"), Check(CRSP_ACTIVO, "Activo")),
            Line(Memo(CRSP_TEXTO, "Descripción"), Picture(CRSP_FOTO, "Foto")),
            Line(Gap(), savesSub, Button("ESC:Cancelar", [this] { suboferta->close(); }))));
        suboferta->stays().onClose([this] { CSuboferta.cancelUpdates(); });      // what was refused, too

        COferta.open();
        CSuboferta.open();
        if (id.isEmpty()) COferta.insert();
        else if (COferta.isEmpty()) {
            tell("No se encontró la oferta seleccionada.");
            throw Cancelled();
        } else {
            CRPR_ID.readOnly = true;
            const bool changes = fdm.valide_acceso("CRM", 60);
            for (KeyButton *b : {&saves, &savesSub, &adds, &removes}) b->setEnabled(changes);
        }
    }
    bool isWhole()
    {
        for (const auto &[field, what] : {std::pair{&CRPR_ID, "Falta ingresar el Código de la oferta."},
                 std::pair{&CRPR_NOMBRE, "Falta ingresar el nombre de la oferta."}})
            if (field->isEmpty()) {
                tell(what);
                go(*field);
                return false;
            }
        return true;
    }
    bool store()
    {
        return guarded([this] {
            Transaction save(fdm.Quorvan);
            COferta.applyUpdates();
            CSuboferta.applyUpdates();
            save.commit();
        });
    }
    void save()
    {
        if (!isWhole() || !store()) return;
        if (!id.isEmpty()) return close();
        CSuboferta.reopen();
        CRPR_ID.readOnly = false;
        COferta.insert();
        go(CRPR_ID);
    }
    void change() { if (!CSuboferta.isEmpty()) suboferta->open(&item); }
    void saveSub()
    {
        if (!isWhole()) return;
        CRSP_ID = CRPR_ID;
        CSuboferta.post();
        if (!store()) return;
        CRPR_ID.readOnly = true;                          // a new offer is stored with it
        suboferta->close();
    }
    void removeSub()
    {
        if (CSuboferta.isEmpty() || !confirm("Desea borrar definitivamente la suboferta " + CRSP_NOMBRE.text() + " ?")) return;
        CSuboferta.remove();
        if (!store()) CSuboferta.cancelUpdates();
    }
    void attach()
    {
        const ChosenFile file = openFile({"Archivos Microsoft Word (*.doc)", "Archivos PDF (*.pdf)", "Archivos MicrosoftExcel (*.xls)",
            "Todos los archivos (*.*)"});
        if (!file) return;
        QFile f(file.path);
        if (!f.open(QFile::ReadOnly)) return warn(f.errorString());
        CRPR_TEXTO = f.readAll();
        CRPR_ARCHIVO = QFileInfo(file.path).fileName();
    }
};
FORM(Tfnvaoferta)
