// The search of prospects and customers: it picks one for an event or a commitment, or works on its rows.
//   const QString nit = fdmcrm.pickProspect(words);
#include "services/dmcrm.h"
#include "services/dmter.h"
#include "shell/search.h"
#include "toolkit/style.h"

struct Tfprospectos : Search {
    DataSet CProspectos{"CProspectos"};
    FIELDS(CProspectos, NIT, CODIGO, NOMBRE, ENCARGADO, DIR, BARRIO, CIUD, TEL, CEL, CLASE, AGENCIA, ZONA, SUBZONA, CANAL, SUBCANAL, CODVEN,
        AGRUPA, ULTFEC, ESTADO, RELACION)
    QMap<QString, QColor> colours;                        // of states, or of the answers to the last contact

    Tfprospectos() : Search("Busqueda de Prospectos")
    {
        const bool byEvent = fdm.configuracion("CRM", "PROSPECTOS", "DETERMINAR COLOR DEL PROSPECTO POR ESTADO O POR RESPUESTA A EVENTO") == "EVENTO";
        for (const Row &r : fdm.Quorvan.select(byEvent ? "select CRER_NOMBRE, CRER_COLOR from CRM_EVENTO_RESPUESTA"
                                                        : "select CRES_NOMBRE, CRES_COLOR from CRM_ESTADO"))
            if (!r[1].isEmpty()) colours[r[0].text()] = colorOf(r[1].text());
        CProspectos.select("select * from BUSQUEDA_PROSPECTOS('N', :P1, 'N', :CAMPO, :P2, :P3, :P4, :P5)").onlyRead();

        const Launch modify = opens("Tfnvoprospecto", fdmcrm.prospecto_abrir);
        const Launch create{.form = "Tfnvoprospecto", .handOver = [] {
            fdm.require("CRM", 0);
            give(fdmcrm.prospecto_abrir, QString());
        }};
        const Launch account{.form = "Tfcartcliente", .handOver = [this] {
            give(handoff.modo_consulta, true);
            give(fdmter.nit_elegido, NIT.text());
        }};
        build({
            .by = "Buscar en:",
            .ways = {{0, "&NIT"}, {1, "No&mbre"}, {2, "Con&tacto"}},
            .way = 1,
            .grid = Grid(CProspectos,
                {GridColumn(NIT, "NIT").letters(11).count(), GridColumn(CODIGO, "Código").letters(11), {NOMBRE, "Nombre"},
                    {ENCARGADO, "Contacto/Razón social"}, {DIR, "Dirección"}, {BARRIO, "Barrio"}, {CIUD, "Ciudad"}, {TEL, "Teléfonos"},
                    {CEL, "Celular"}, {CLASE, "Clase"}, {AGENCIA, "Agencia"}, {ZONA, "Distrito"}, {SUBZONA, "Zona"}, {CANAL, "Canal"},
                    {SUBCANAL, "Subcanal"}, {CODVEN, "Vend."}, {AGRUPA, "Tipo"}, {ULTFEC, "Ult.Contacto"}, {ESTADO, "Estado"},
                    {RELACION, "Origen"}})
                        .sorts()
                        .marks()
                        .colors([this](const Field &) { return GridLook{.text = colours.value(ESTADO.text())}; })
                        .file("Prospectos"),
            .key = NIT,
            .start = NOMBRE,
            .text = std::exchange(fdmter.nombre_elegido, {}),
            .buttons = {&Button("F2:&Correo", [this] { mail(); }),
                &Button("F3:&Eliminar", [this] { remove(); }),
                &Button("F4:&Modificar", modify),
                &Button("F5:&Nuevo", create),
                &Button("F6:V x Articulo", opens("Tfvtasxarticli", fdmter.nit_elegido)),
                &Button("F7:Ventas año", opens("Tfvtasanualesc", fdmter.nit_abrir)),
                &Button("F8:Cartera", account),
                &Button("F9:Movimiento", opens("Tfmovcliente", fdmter.nit_elegido)),
                &Button("F11:Eventos", opens("Tfbusceventoscli", fdmcrm.prospecto_abrir)),
                &Button("F12:Compromisos", opens("Tfbusccomprocli", fdmcrm.prospecto_abrir)),
                &Button("S+F8:Puntos", opens("Tfptoscliente", fdmter.nit_abrir)),
                &choosing("Enter:Selecciona"),
                &Button("Esc: Salir", [this] { close(); })},
            .ask =
                [this] {
                    const QStringList w = words();
                    CProspectos.parameters = {{"CAMPO", CAMPO}, {"P1", w[0]}, {"P2", w[1]}, {"P3", w[2]}, {"P4", w[3]}, {"P5", w[4]}};
                },
            .modify = modify,
            .pick = [this] { fdmter.nit_elegido = NIT.text(); },
            .textKey = "Shift+F12",
        });
        onReturn([this] { refresh(); });
    }
    void mail()
    {
        if (CProspectos.isEmpty()) return;
        handoff.nit_correo = NIT.text();
        handoff.mensaje_correo = fdm.vendedor.toInt();
        exec("Tfenviocorreo");
    }
    void remove()
    {
        requireOrClose("CRM", 2);
        if (CProspectos.isEmpty()) return;
        if (!fdmcrm.existe_nit(NIT.text())) return tell("Es un cliente sin ficha de prospecto.");
        if (confirm("Desea borrar definitivamente el prospecto con NIT " + NIT.text() + " ?")) erase("CRM_CLIENTES", "CRCL_NIT");
    }
};
FORM(Tfprospectos)
