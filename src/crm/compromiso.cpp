// A contact that was promised: whom, when, by which adviser. Once stored it can only be looked at; the lists fulfil and annul it.
//   fdmcrm.proponer_compromiso(NIT.text(), VEND_COD.text(), "CONFIRMAR RECEPCION COTIZACION");
#include "followed.h"
#include "services/dmcrm.h"
#include "shell/dm.h"
#include "shell/menu.h"

struct Tfcompromiso : Form {
    const QString id = std::exchange(fdmcrm.compromiso_abrir, {});
    const bool stored = !id.isEmpty();
    DataSet CCompromiso{"CCompromiso"}, CTipos{"CTipos"}, CAsesores{"CAsesores"}, CAnteriores{"CAnteriores"}, Anterior{"Anterior"};
    FIELDS(CCompromiso, CRCO_ID, CRCO_NIT, CRCO_ASESOR, CRCO_OBS, CRCO_FECHA, CRCO_HORA, CRCO_TIPO, CRCO_CUMPLIDO, CRCO_CONTACTO,
        CRCO_ANULADO, CRCO_PRIORIDAD, CRCO_FECREG, CRCO_USUARIO)
    FIELDS(CAnteriores, ID, TEXTO)
    Field &ANTERIOR = Anterior.memory("ANTERIOR", Kind::Integer);
    Followed party{*this, CRCO_NIT};

    Tfcompromiso();
    void start();
    void take();
    void save();
};
FORM(Tfcompromiso)

Tfcompromiso::Tfcompromiso() : Form("Nuevo Compromiso", {860, 330})
{
    CTipos.from(fdmcrm.TTipoeven).open();
    CAsesores.from(fdmcrm.TAsesores).open();
    CAnteriores.select("select ID, iif(OK = 'S', 'Cumplido ', 'Pendiente ') || replace(FECHA, '-', '/') || ':' || left(coalesce(OBS, ''), 200) "
                       "|| '-' || left(coalesce(NOMBRE, ''), 20) TEXTO from BUSQUEDA_COMPROMISOS_CLI(:NIT, 'N') order by FECHA desc, ID desc")
        .onlyRead().parameters["NIT"] = "";
    CAnteriores.open();
    Anterior.open();
    CCompromiso.from(fdmcrm.TCompromiso).parameters["ID"] = stored ? id : QString("0");
    if (stored) CCompromiso.onlyRead();
    for (Field *f : {&CRCO_FECREG, &CRCO_USUARIO}) f->readOnly = true;

    party.onChange([this] {
        CAnteriores.parameters["NIT"] = CRCO_NIT.text();
        CAnteriores.reopen();
        ANTERIOR = CAnteriores.isEmpty() ? Value() : ID.value();
    });
    CRCO_FECHA.onChange([this] {
        if (stored || CRCO_FECHA.isNull() || CRCO_FECHA.date() >= QDate::currentDate()) return;
        tell("No se pueden grabar compromisos de fecha anterior a hoy.");
        CRCO_FECHA = QDate::currentDate();
    });

    KeyButton &saves = Button("F2: Grabar", [this] { save(); });
    saves.setEnabled(!stored);
    content(Column(Line(Lookup(CRCO_TIPO, "Comunicación:", CTipos["CRTE_ID"], {&CTipos["CRTE_NOMBRE"]}),
                       Edit(CRCO_FECHA, "Fecha:"),
                       Edit(CRCO_HORA, "Hora:").width(80),
                       Lookup(CRCO_ASESOR, "Asesor:", CAsesores["CRAS_ID"], {&CAsesores["CRAS_NOMBRE"]}).grows()),
        Group("Prospecto", Column(Line(party.edit("Empresa:"), party.named(), party.card(), party.people(CRCO_CONTACTO)),
            Lookup(ANTERIOR, "Anterior compromiso:", ID, {&TEXTO}).grows(),
            Edit(CRCO_OBS, "Observación:").grows(),
            Line(Choice(CRCO_PRIORIDAD, "Prioridad:", {{"N", "Normal"}, {"M", "Media"}, {"A", "Alta"}}, true),
                Edit(CRCO_USUARIO, "Registrador por:"), Edit(CRCO_FECREG)))),
        Line(Gap(), saves,
            Button("Buscar eventos", Launch{.form = "Tfbusccompro", .handOver = [] { fdm.require("CRM", 21); }}),
            Button("ESC:Cancelar", [this] { forget(); }))));

    CCompromiso.open();
    if (!stored) {
        start();
        return;
    }
    if (CCompromiso.isEmpty()) {
        tell("No se encontró el compromiso seleccionado.");
        throw Cancelled();
    }
    party.read();
}

void Tfcompromiso::start()
{
    CCompromiso.afterInsert([this] {
        CRCO_ID = 0;                                      // the database gives it one
        CRCO_TIPO = 1;
        CRCO_FECHA = QDate::currentDate();
        CRCO_HORA = QTime::currentTime();
        CRCO_ANULADO = CRCO_CUMPLIDO = "N";
        CRCO_PRIORIDAD = "N";
    });
    CCompromiso.insert();
    onActivate([this] { take(); });
    onReturn([this] {
        party.refresh();
        take();
    });
}

void Tfcompromiso::take()
{
    const QString nit = std::exchange(fdmcrm.nit_contacto, {}), adviser = std::exchange(fdmcrm.asesor_compromiso, {}),
                  subject = std::exchange(fdmcrm.asunto_compromiso, {});
    if (!nit.isEmpty()) CRCO_NIT = nit;
    if (!adviser.isEmpty()) CRCO_ASESOR = adviser;
    if (!subject.isEmpty()) CRCO_OBS = subject;
    if ((nit + adviser + subject).isEmpty()) return;
    go(CRCO_ASESOR.isEmpty() ? CRCO_ASESOR : CRCO_OBS);
}

void Tfcompromiso::save()
{
    if (CRCO_FECHA.isNull()) CRCO_FECHA = QDate::currentDate();
    CCompromiso.post();
    if (CCompromiso.applyUpdates()) close();
}
