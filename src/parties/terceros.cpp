// The search in which other forms pick a third party; it never works on a list of its own.
//   const QString nit = fdmter.pickParty(words);          // over the form that asks
#include "buscclie.h"
#include "services/dmter.h"

struct Tfterceros : Search {
    DataSet CTerceros{"CTerceros"};
    FIELDS(CTerceros, TERC_NIT, TERC_NOM, TERC_CONTACTO, TERC_TEL, TERC_CIU, TERC_CLIE, TERC_PROV, TERC_EMPL)

    Tfterceros() : Search("Busqueda de Terceros", false)
    {
        handoff.seleccion_cuenta = false;
        CTerceros.onlyRead();
        build({
            .by = "Buscar en:",
            .ways = {{"TERC_NIT", "&NIT"}, {"TERC_NOM", "No&mbre"}, {"TERC_CONTACTO", "Con&tacto"}},
            .way = isHalfNit(fdmter.nombre_elegido) ? "TERC_NIT" : "TERC_NOM",
            .options = {&Check(TODAS, "Buscar e&n cualquier posición")},
            .grid = Grid(CTerceros,
                {GridColumn(TERC_NIT, "NIT").letters(12),
                    {TERC_NOM, "Nombre"},
                    {TERC_CONTACTO, "Contacto"},
                    GridColumn(TERC_CIU, "Ciudad").letters(16),
                    GridColumn(TERC_TEL, "Teléfonos").letters(16),
                    GridColumn(TERC_CLIE, "Cli").check(),
                    GridColumn(TERC_PROV, "Prv").check(),
                    GridColumn(TERC_EMPL, "Emp").check()})
                        .sorts()
                        .file("Terceros"),
            .key = TERC_NIT,
            .start = TERC_NOM,
            .text = std::exchange(fdmter.nombre_elegido, {}),
            .buttons = {&choosing("Enter:Seleccionar"),
                &Button("F3:&Eliminar", [this] { remove(); }),
                &Button("F4:&Modificar", opens("Tfmodtercero", fdmter.nit_abrir)),
                &Button("F5:&Nuevo", Launch{.form = "Tfnvotercero", .option = 10}),
                &Button("Esc: Salir", [this] { close(); })},
            .ask = [this] { ask(); },
            .pick =
                [this] {
                    fdmter.nombre_elegido = TERC_NOM.text();
                    fdmter.nit_elegido = TERC_NIT.text();
                },
            .textKey = "Shift+F12",
        });
        onReturn([this] { refresh(); });
    }

    // Without "in any position" the list begins where the text stands.
    void ask()
    {
        if (TODAS.isEmpty()) TODAS = "S";
        const bool anywhere = TODAS == "S";
        CTerceros.select("select TERC_NIT, TERC_NOM, TERC_CONTACTO, TERC_TEL, TERC_CIU, TERC_CLIE, TERC_PROV, TERC_EMPL from BUSCA_"
                         + CAMPO.text() + " left join TERCEROS on TERC_NIT = CLAVE where TERC_ESTADO = 'S' and "
                         + (anywhere ? "TEXTO collate ES_ES_CI_AI like :TEXTO" : "ORDEN >= :TEXTO") + " order by ORDEN");
        const QString text = TEXTO.text().left(60);
        CTerceros.parameters["TEXTO"] = anywhere ? '%' + text + '%' : text;
    }
    void remove()
    {
        requireOrClose(fdm.modulo, 12);
        if (CTerceros.isEmpty() || !confirm("Desea borrar definitivamente el tercero con NIT " + TERC_NIT.text() + " ?")) return;
        erase("Terceros", "TERC_NIT");
    }
};
FORM(Tfterceros)
