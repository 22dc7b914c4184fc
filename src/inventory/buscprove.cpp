// The search of suppliers, which picks one for the form that opened it.
#include "services/dmter.h"
#include "shell/search.h"

struct Tfbuscprove : Search {
    DataSet CProveedores{"CProveedores"};
    FIELDS(CProveedores, NIT, NOMBRE, CIUD, TEL, CODIGO, SIMPLIFICADO, CONTACTO, GRUPO)

    Tfbuscprove() : Search("Búsqueda de Acreedores")
    {
        CProveedores.select("select * from BUSQUEDA_PROVEEDORES(:INACTIVOS, :P1, :ALGUNA, :CAMPO, :P2, :P3, :P4, :P5)").onlyRead();
        INACTIVOS.onChange([this] { search(); });
        build({
            .by = "Buscar en:",
            .ways = {{0, "&NIT"}, {1, "No&mbre"}, {2, "Con&tacto"}},
            .way = 1,
            .options = {&Check(TODAS, "Traer sólo los acreedores con TODAS las palabras"), &Check(INACTIVOS, "Mostrar inactivos")},
            .grid = Grid(CProveedores,
                {GridColumn(NIT, "NIT").letters(12),
                    {NOMBRE, "Nombre"},
                    {CIUD, "Ciudad"},
                    {TEL, "Teléfonos"},
                    {CODIGO, "Código"},
                    GridColumn(SIMPLIFICADO, "Simplificado").check(),
                    {CONTACTO, "Contacto"},
                    {GRUPO, "Grupo"}})
                        .sorts()
                        .file("Acreedores"),
            .key = NIT,
            .start = NOMBRE,
            .text = std::exchange(fdmter.nombre_elegido, {}),
            .at = std::exchange(fdmter.nit_elegido, {}),
            .buttons = {&choosing("Enter:Seleccionar"), &Button("Esc: Salir", [this] { close(); })},
            .ask =
                [this] {
                    const QStringList w = words();
                    CProveedores.parameters = {{"CAMPO", CAMPO},
                        {"ALGUNA", TODAS == "S" ? "N" : "S"},
                        {"INACTIVOS", INACTIVOS == "S" ? "S" : "N"}};
                    for (int i = 0; i < 5; ++i) CProveedores.parameters["P" + QString::number(i + 1)] = w[i];
                },
            .modify = [] {},                              // its suppliers are changed in the purchasing module
            .pick = [this] { fdmter.nit_elegido = NIT.text(); },
        });
    }
};
FORM(Tfbuscprove)
