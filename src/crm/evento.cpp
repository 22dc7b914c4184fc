// One contact with a prospect or customer, as it took place. Once stored it can only be looked at.
//   Form::give(fdmcrm.nit_contacto, NIT.text()); Form::open("Tfevento");           // a new one; evento_abrir names one to show
#include "followed.h"
#include "services/dmcrm.h"
#include "services/dmter.h"
#include "shell/dm.h"
#include "shell/handoff.h"
#include "shell/menu.h"
#include "toolkit/grid.h"

struct Tfevento : Form {
    static constexpr int ByHand = 1;                      // both as its kind of communication and as its activity
    const QString id = std::exchange(fdmcrm.evento_abrir, {});
    const bool stored = !id.isEmpty();
    DataSet CEvento{"CEvento"}, CTipos{"CTipos"}, CAsesores{"CAsesores"}, CCampana{"CCampana"}, CMotivos{"CMotivos"},
        CRespuestas{"CRespuestas"}, COfertas{"COfertas"}, CUltimas{"CUltimas"}, Tema{"Tema"};
    FIELDS(CEvento, CREV_ID, CREV_TIPO, CREV_FECHA, CREV_HORA, CREV_MOTIVO, CREV_ASESOR, CREV_PRODUCTO, CREV_RESPUESTA, CREV_EXPLICA,
        CREV_OBS, CREV_ACTIVIDAD, CRCL_NIT, CRCL_CONTACTO, CREV_ANULADO, CREV_SOLUCION, CRCM_ID, CREV_SUCURSAL)
    FIELDS(CUltimas, FECHA, HORA, TIPO, MOTIVO, ASESOR, RESPUESTA)
    Field &SUBOFERTAS = Tema.memory("SUBOFERTAS", Kind::Text, 2000);
    Followed party{*this, CRCL_NIT};

    Tfevento();
    void lists();
    void start();
    void save();
    void mail();
    QWidget &about();
    Launch with(const char *form) { return {.form = form, .handOver = [this] { give(fdmter.nit_elegido, CRCL_NIT.text()); }}; }
};
FORM(Tfevento)

Tfevento::Tfevento() : Form("Evento", {1000, 620})
{
    asksToLeave("Esta seguro de salir y descartar los cambios?");
    lists();
    CEvento.from(fdmcrm.TEvento).parameters["ID"] = stored ? id : QString("0");
    CREV_HORA.readOnly = true;
    CREV_FECHA.readOnly = fdm.enabled("CRM", "EVENTOS", "INHABILITAR FECHA EN EVENTOS");
    if (stored) CEvento.onlyRead();
    Tema.open();
    SUBOFERTAS.readOnly = true;

    party.onChange([this] {
        if (!stored && !CREV_SUCURSAL.isEmpty()) CREV_SUCURSAL.clear();
        CUltimas.parameters["NIT"] = CRCL_NIT.text();
        CUltimas.reopen();
    });
    CREV_FECHA.onChange([this] {
        if (stored || CREV_FECHA.isNull() || CREV_FECHA.date() >= QDate::currentDate()) return;
        tell("No se pueden grabar eventos de fecha anterior a hoy.");
        CREV_FECHA = QDate::currentDate();
    });
    CREV_MOTIVO.onChange([this] {
        CRespuestas.parameters["MOTIVO"] = CREV_MOTIVO.integer();
        CRespuestas.reopen();
        keepListed(CREV_RESPUESTA, CRespuestas["CRER_ID"]);
    });
    CRCM_ID.onChange([this] {                             // one without reasons of its own leaves them as they are
        if (!fdm.Quorvan.row("select first 1 CREM_ID from CRM_CAMPANA_MOTIVOS where CRCM_ID = ?", {CRCM_ID})) return;
        CMotivos.parameters["CAMPANA"] = CRCM_ID;
        CMotivos.reopen();
        keepListed(CREV_MOTIVO, CMotivos["CREM_ID"]);
    });
    CREV_PRODUCTO.onChange([this] {
        SUBOFERTAS = fdm.Quorvan.value("select list(trim(CRSP_NOMBRE), ', ') from CRM_SUBPRODUCTOS where CRSP_ID = ? and CRSP_ACTIVO = 'S'",
            {CREV_PRODUCTO});
    });

    KeyButton &saves = Button("F2: Grabar", [this] { save(); });
    saves.setEnabled(!stored);
    content(Column(about(),
        Buttons(saves,
            Button("F7:Compromiso", Launch{.form = "Tfcompromiso", .handOver = [this] {
                give(fdmcrm.nit_contacto, CRCL_NIT.text());
                give(fdmcrm.asesor_compromiso, CREV_ASESOR.text());
            }}),
            Button("F8:Cotizar", with("Tfcotizacion")),
            Button("F9:Pedido", with("Tfpedido")),
            Button("S+F7:Correo", [this] { mail(); }),
            Button("F11:Eventos anteriores", Launch{.form = "Tfbusceventoscli", .handOver = [this] {
                if (CRCL_NIT.isEmpty()) throw Cancelled();
                give(fdmcrm.prospecto_abrir, CRCL_NIT.text());
            }}),
            Button("Buscar eventos", Launch{.form = "Tfbusceventos", .handOver = [] { fdm.require("CRM", 11); }}),
            Button("ESC:Cancelar", [this] { close(); }))));

    CEvento.open();
    if (!stored) {
        start();
        return;
    }
    if (CEvento.isEmpty()) {
        tell("No se encontró el evento seleccionado.");
        throw Cancelled();
    }
    party.read();
}

// What was chosen once stays in sight, also when it isn't offered any more.
void Tfevento::lists()
{
    CTipos.select(QString("select * from CRM_TIPOEVENTO") + (stored ? "" : " where CRTE_INTERNO = 'N'") + " order by CRTE_ID").open();
    CAsesores.select(QString("select * from CRM_ASESOR") + (stored ? "" : " where CRAS_ACTIVO = 'S'") + " order by CRAS_NOMBRE").open();
    COfertas.select(QString("select CRPR_ID, CRPR_NOMBRE from CRM_PRODUCTOS") + (stored ? "" : " where CRPR_ACTIVO = 'S'")
                    + " order by CRPR_NOMBRE").open();
    CCampana.select(QString("select 0 CRCM_ID, 'Ninguna.' CRCM_NOMBRE from RDB$DATABASE union all select CRCM_ID, CRCM_NOMBRE from CRM_CAMPANA "
                            "where CRCM_ID <> 0") + (stored ? "" : " and CRCM_ABIERTA = 'S'")).open();
    CMotivos.select(stored ? "select CREM_ID, CREM_NOMBRE from CRM_EVENTO_MOTIVO order by CREM_ID"
                           : "select CREM_ID, CREM_NOMBRE from CRM_EVENTO_MOTIVO M where CREM_ACTIVO = 'S' and iif(:CAMPANA = 0, CREM_GENERAL, "
                             "(select 'S' from CRM_CAMPANA_MOTIVOS C where C.CRCM_ID = :CAMPANA and C.CREM_ID = M.CREM_ID)) = 'S' order by CREM_ID")
        .parameters["CAMPANA"] = 0;
    CRespuestas.select(stored ? "select CRER_ID, CRER_NOMBRE from CRM_EVENTO_RESPUESTA order by CRER_ID"
                              : "select CRER_ID, CRER_NOMBRE from CRM_EVENTO_RESPUESTA where CRER_ACTIVO = 'S' and "
                                "(CREM_ID = :MOTIVO or :MOTIVO = 0 and CRER_GENERAL = 'S') order by CRER_ID")
        .parameters["MOTIVO"] = 0;
    CUltimas.select("select * from BUSQUEDA_EVENTOS_CLI(:NIT)").onlyRead().parameters["NIT"] = "";
    for (DataSet *d : {&CMotivos, &CRespuestas, &CUltimas}) d->open();
}

QWidget &Tfevento::about()
{
    return Column(
        Line(Lookup(CREV_TIPO, "Comunicación:", CTipos["CRTE_ID"], {&CTipos["CRTE_NOMBRE"]}),
            Edit(CREV_FECHA, "Fecha:"),
            Edit(CREV_HORA, "Hora:").width(80),
            Lookup(CRCM_ID, "Campaña:", CCampana["CRCM_ID"], {&CCampana["CRCM_NOMBRE"]}),
            Lookup(CREV_ASESOR, "Asesor:", CAsesores["CRAS_ID"], {&CAsesores["CRAS_NOMBRE"]})),
        Group("Prospecto", Line(party.edit("Cliente:"), party.named(), party.card(), Edit(CREV_SUCURSAL, "Sucursal:").width(90),
            party.people(CRCL_CONTACTO), Edit(party.DISTRITO, "Distrito:").width(110), Edit(party.ZONA, "Zona:").width(110))),
        Group("Motivo contacto", Column(
            Line(Lookup(CREV_MOTIVO, "Motivo contacto:", CMotivos["CREM_ID"], {&CMotivos["CREM_NOMBRE"]}).opens("Tabla de motivos", "Tfmotivos"),
                Lookup(CREV_PRODUCTO, "Tema:", COfertas["CRPR_ID"], {&COfertas["CRPR_NOMBRE"]}).opens("Tabla de ofertas", "Tfofertas"),
                Edit(SUBOFERTAS, "Subofertas:").grows()),
            Edit(CREV_EXPLICA, "Resumen:").grows(),
            Line(Memo(CREV_OBS, "Observaciones:"),
                Column(Heading("Ultimas comunicaciones"),
                    Grid(CUltimas, {{FECHA, "Fecha"}, GridColumn(HORA, "Hora").letters(8), GridColumn(TIPO, "Tipo").letters(10),
                                       GridColumn(MOTIVO, "Motivo").letters(14), GridColumn(ASESOR, "Asesor").letters(14),
                                       GridColumn(RESPUESTA, "Respuesta").letters(14)}).height(5))),
            Line(Lookup(CREV_RESPUESTA, "Estado respuesta:", CRespuestas["CRER_ID"], {&CRespuestas["CRER_NOMBRE"]}),
                Edit(CREV_SOLUCION, "Respuesta:").grows()))));
}

void Tfevento::start()
{
    CEvento.afterInsert([this] {
        CREV_ID = 0;                                      // the database gives it one
        CREV_ASESOR = fdm.vendedor;
        CREV_TIPO = ByHand;
        CREV_ACTIVIDAD = ByHand;
        CREV_FECHA = QDate::currentDate();
        CREV_HORA = QTime::currentTime();
        CREV_ANULADO = "N";
        CRCM_ID = 0;
    });
    CEvento.insert();
    onReturn([this] {                                     // others may have added to them
        DataSet::refreshAll({&CMotivos, &COfertas});
        party.refresh();
    });
    onActivate([this] {
        if (const QString nit = std::exchange(fdmcrm.nit_contacto, {}); !nit.isEmpty()) CRCL_NIT = nit;
        go(CRCL_NIT.isEmpty() ? CRCL_NIT : CREV_MOTIVO);
    });
}

void Tfevento::save()
{
    if (CREV_FECHA.isNull()) CREV_FECHA = QDate::currentDate();
    if (CRCL_NIT.isEmpty()) CRCL_NIT = fdm.configuracion("CRM", "EVENTOS", "NIT PARA EVENTOS SIN PROSPECTO");
    CEvento.post();
    if (CEvento.applyUpdates()) close();
}

void Tfevento::mail()
{
    if (CRCL_NIT.isEmpty()) refuseAt(CRCL_NIT, "Debe indicar el Cliente/Prospecto para envair un correo.");
    handoff.nit_correo = CRCL_NIT.text();
    handoff.mensaje_correo = fdm.vendedor.toInt();
    exec("Tfenviocorreo");
}
