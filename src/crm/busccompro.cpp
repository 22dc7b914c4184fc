// The contacts that were promised: all of them, or those of one prospect or customer. Who fulfils one says how it went, and may
// promise the next.
#include "followed.h"
#include "services/dmcrm.h"
#include "shell/dm.h"
#include "shell/menu.h"
#include "toolkit/button.h"
#include "toolkit/fields.h"
#include "toolkit/form.h"
#include "toolkit/grid.h"
#include "toolkit/style.h"

class Commitments : public Form {
protected:
    Commitments(const QString &title, const QString &nit);
    void build(std::vector<GridColumn> columns, const QString &modify, QWidget &above);
    QString whose() { return nit_.isEmpty() ? CCompromisos["NIT"].text() : nit_; }
    DataSet CCompromisos{"CCompromisos"};
    Field &OK = CCompromisos["OK"], &PRIORIDAD = CCompromisos["PRIORIDAD"];
private:
    static constexpr int Fulfilled = 907;                 // the kind of communication that such an event has
    QWidget &how();
    QWidget &next();
    void fulfil();
    void proposeNext();
    void save();
    void annul();
    const QString nit_;                                   // empty: everybody's
    QString commitment_;                                  // that is being fulfilled
    DataSet CEvento_{"CEvento"}, CMotivos_{"CMotivos"}, COfertas_{"COfertas"}, CRespuestas_{"CRespuestas"}, CAsesores_{"CAsesores"},
        CContactos_{"CContactos"}, Nuevo_{"Nuevo"};
    FIELDS(CEvento_, CREV_ID, CREV_TIPO, CREV_FECHA, CREV_HORA, CREV_MOTIVO, CREV_ASESOR, CREV_PRODUCTO, CREV_RESPUESTA, CREV_EXPLICA,
        CREV_ACTIVIDAD, CRCL_NIT, CRCL_CONTACTO, CREV_ANULADO, CREV_SOLUCION)
    Field &REAGENDAR = Nuevo_.memory("REAGENDAR", Kind::Text, 1), &FECHA = Nuevo_.memory("FECHA", Kind::Date),
          &HORA = Nuevo_.memory("HORA", Kind::Time), &ASESOR = Nuevo_.memory("ASESOR", Kind::Integer),
          &EMPRESA = Nuevo_.memory("EMPRESA", Kind::Text, 90), &CONTACTO = Nuevo_.memory("CONTACTO", Kind::Integer),
          &OBSERVACION = Nuevo_.memory("OBSERVACION", Kind::Text, 255), &PRIORIDADN = Nuevo_.memory("PRIORIDADN", Kind::Text, 1),
          &FILTROS = Nuevo_.memory("FILTROS", Kind::Text, 1);
    GridView *grid_ = nullptr;
    Panel *panel_ = nullptr;
    FieldWidget *reason_ = nullptr;
};

Commitments::Commitments(const QString &title, const QString &nit) : Form(title, Cascade), nit_(nit)
{
    keepsNothing();
    CCompromisos.select(nit.isEmpty() ? "select * from BUSCAR_COMPROMISOS" : "select * from BUSQUEDA_COMPROMISOS_CLI(:NIT, 'N')")
        .onlyRead().key({"ID"}).parameters["NIT"] = nit;
    CMotivos_.select("select CREM_ID, CREM_NOMBRE from CRM_EVENTO_MOTIVO where CREM_ACTIVO = 'S' order by CREM_ID");
    COfertas_.select("select CRPR_ID, CRPR_NOMBRE from CRM_PRODUCTOS where CRPR_ACTIVO = 'S' order by CRPR_NOMBRE");
    CRespuestas_.select(QString("select CRER_ID, CRER_NOMBRE from CRM_EVENTO_RESPUESTA where CRER_ACTIVO = 'S'")    // one customer's list offers all
                        + (nit.isEmpty() ? " and CREM_ID = :MOTIVO" : "") + " order by CRER_ID")
        .parameters["MOTIVO"] = 0;
    CAsesores_.select("select CRAS_ID, CRAS_NOMBRE from CRM_ASESOR where CRAS_ACTIVO = 'S' order by CRAS_NOMBRE");
    CContactos_.select("select ID, NOMBRE from CONTACTOS_CLIENTE(:NIT)").parameters["NIT"] = "";
    CEvento_.from(fdmcrm.TEvento).parameters["ID"] = 0;
    DataSet::refreshAll({&CMotivos_, &COfertas_, &CRespuestas_, &CAsesores_, &CContactos_, &CEvento_});
    Nuevo_.open();
    EMPRESA.readOnly = true;
    CREV_MOTIVO.onChange([this] {
        CRespuestas_.parameters["MOTIVO"] = CREV_MOTIVO;
        CRespuestas_.reopen();
        keepListed(CREV_RESPUESTA, CRespuestas_["CRER_ID"]);
    });
    REAGENDAR.onChange([this] { proposeNext(); });
    FILTROS.onChange([this] { grid_->showFilters(FILTROS == "S"); });
    onReturn([this] { panel_->isOpen() ? CContactos_.refresh() : CCompromisos.refresh(); });
}

void Commitments::build(std::vector<GridColumn> columns, const QString &modify, QWidget &above)
{
    const Launch show{.form = "Tfcompromiso", .handOver = [this] {
        if (CCompromisos.isEmpty()) throw Cancelled();
        give(fdmcrm.compromiso_abrir, CCompromisos["ID"].text());
    }};
    grid_ = &Grid(CCompromisos, std::move(columns)).sorts().chosen(show).file("Compromisos");
    grid_->colors([this](const Field &) -> GridLook {
        if (!(OK == "N")) return {};
        return {.back = colorOf(PRIORIDAD == "A" ? fdm.color_prioridad_alta
                                : PRIORIDAD == "M" ? fdm.color_prioridad_media : fdm.color_prioridad_normal)};
    });
    KeyButton &fulfils = Button("F7:&Cumplido", [this] { fulfil(); });
    CCompromisos.afterScroll([this, &fulfils] { fulfils.setEnabled(!CCompromisos.isEmpty() && OK == "N"); });
    content(Column(above, *grid_,
        Line(Check(FILTROS, "Habilitar filtros"), Gap(),
            Button("F5:&Nuevo", Launch{.form = "Tfcompromiso", .handOver = [this] { give(fdmcrm.nit_contacto, whose()); }}),
            Button(modify, show),
            Button("F3:&Eliminar", [this] { annul(); }),
            fulfils,
            Button("Esc: Salir", [this] { close(); }))));
    panel_ = &panel("Cumplido", Column(how(), next(),
        Line(Gap(), Button("F2: Grabar", [this] { save(); }), Button("Esc:Cancelar", [this] { panel_->close(); }))));
    panel_->stays().onClose([this] { CEvento_.cancelUpdates(); });
    CCompromisos.open();
    fulfils.setEnabled(!CCompromisos.isEmpty() && OK == "N");
}

QWidget &Commitments::how()
{
    reason_ = &Lookup(CREV_MOTIVO, "Motivo contacto:", CMotivos_["CREM_ID"], {&CMotivos_["CREM_NOMBRE"]});
    return Group("Evento Cumplido del compromiso", Column(
        Line(*reason_, Lookup(CREV_PRODUCTO, "Oferta:", COfertas_["CRPR_ID"], {&COfertas_["CRPR_NOMBRE"]}), Edit(CREV_EXPLICA, "Tema:").grows()),
        Line(Lookup(CREV_RESPUESTA, "Respuesta:", CRespuestas_["CRER_ID"], {&CRespuestas_["CRER_NOMBRE"]}), Edit(CREV_SOLUCION).grows())));
}

QWidget &Commitments::next()
{
    return Group("Nuevo compromiso ", Column(
        Line(Check(REAGENDAR, "Reagendar "), Edit(FECHA, "Fecha:"), Edit(HORA, "Hora:").width(80),
            Lookup(ASESOR, "Asesor:", CAsesores_["CRAS_ID"], {&CAsesores_["CRAS_NOMBRE"]}),
            Choice(PRIORIDADN, "Prioridad:", {{"N", "Normal"}, {"M", "Media"}, {"A", "Alta"}}, true)),
        Line(Edit(EMPRESA, "Empresa:").grows(),
            IconButton("person", "Editar cliente", [this] {
                if (!exists("Tfnvoprospecto")) return;
                give(fdmcrm.prospecto_abrir, CRCL_NIT.text());
                open("Tfnvoprospecto");
            }),
            Lookup(CONTACTO, "Contacto:", CContactos_["ID"], {&CContactos_["NOMBRE"]})),
        Edit(OBSERVACION, "Observación:").grows()));
}

void Commitments::fulfil()
{
    if (CCompromisos.isEmpty() || !(OK == "N")) return;
    commitment_ = CCompromisos["ID"].text();
    const QString nit = whose();
    const Row promised = fdm.Quorvan.row(
        "select CRCO_ASESOR, CRCO_OBS, CRCO_CONTACTO from CRM_COMPROMISOS where CRCO_ID = ?", {commitment_});
    CContactos_.parameters["NIT"] = nit;
    CContactos_.reopen();
    CEvento_.insert();
    CREV_ID = 0;                                          // the database gives it one
    CREV_TIPO = Fulfilled;
    CREV_ACTIVIDAD = 1;
    CREV_FECHA = QDate::currentDate();
    CREV_HORA = QTime::currentTime();
    CREV_ANULADO = "N";
    CMotivos_.first();
    CREV_MOTIVO = CMotivos_["CREM_ID"];
    CRCL_NIT = nit;
    CREV_ASESOR = promised[0];
    CREV_EXPLICA = promised[1];
    CRCL_CONTACTO = promised[2];
    EMPRESA = nit + "  " + fdmcrm.nombre(nit);
    REAGENDAR.renew("N");
    panel_->open(reason_);
}

void Commitments::proposeNext()
{
    const bool again = REAGENDAR == "S";
    for (Field *f : {&FECHA, &HORA, &ASESOR, &CONTACTO, &OBSERVACION, &PRIORIDADN}) {
        f->enabled = again;
        f->clear();
    }
    if (!again) return;
    FECHA = QDate::currentDate();
    HORA = QTime::currentTime();
    OBSERVACION = CCompromisos["OBS"];
    PRIORIDADN = "N";
    ASESOR = fdm.vendedor;
    CONTACTO = CRCL_CONTACTO;
}

void Commitments::save()
{
    if (REAGENDAR == "S" && !FECHA.isNull() && FECHA.date() < QDate::currentDate()) {
        tell("No se pueden grabar compromisos de fecha anterior a hoy.");
        FECHA = QDate::currentDate();
        return;
    }
    CEvento_.post();
    Transaction save(fdm.Quorvan);
    const Row now = fdm.Quorvan.row("select CRCO_CUMPLIDO, CRCO_ANULADO, CRCO_ASESOR from CRM_COMPROMISOS where CRCO_ID = ? with lock", {commitment_});
    if (now[0].text() == "S" || now[1].text() == "S") {
        save.rollback();
        tell(now[1].text() == "S" ? "El compromiso fue anulado." : "El compromiso ya fue cumplido.");
        panel_->close();
        return CCompromisos.refresh();
    }
    CEvento_.applyUpdates();
    fdm.Quorvan.execute("update CRM_COMPROMISOS set CRCO_CUMPLIDO = 'S' where CRCO_ID = ?", {commitment_});
    if (REAGENDAR == "S")
        fdm.Quorvan.execute(
            "insert into CRM_COMPROMISOS (CRCO_NIT, CRCO_FECHA, CRCO_HORA, CRCO_TIPO, CRCO_OBS, CRCO_ASESOR, CRCO_CONTACTO, CRCO_PRIORIDAD, "
            "CRCO_CUMPLIDO, CRCO_ANULADO) select CRCO_NIT, ?, ?, CRCO_TIPO, ?, ?, ?, ?, 'N', 'N' from CRM_COMPROMISOS where CRCO_ID = ?",
            {FECHA.isNull() ? Value(QDate::currentDate()) : FECHA, HORA.isNull() ? Value(QTime::currentTime()) : HORA, OBSERVACION,
                ASESOR.isNull() ? now[2] : ASESOR, CONTACTO.integer(), PRIORIDADN.isEmpty() ? Value("N") : PRIORIDADN, commitment_});
    save.commit();
    panel_->close();
    CCompromisos.refresh();
}

void Commitments::annul()
{
    fdm.require("CRM", 22);
    if (CCompromisos.isEmpty() || !confirm("Esta seguro de eliminar el compromiso " + CCompromisos["OBS"].text() + "?")) return;
    fdm.Quorvan.execute("update CRM_COMPROMISOS set CRCO_ANULADO = 'S' where CRCO_ID = ?", {CCompromisos["ID"]});
    CCompromisos.refresh();
}

static QString priority(const Value &v) { return v.text() == "A" ? "Alta" : v.text() == "M" ? "Media" : v.isEmpty() ? "" : "Normal"; }

struct Tfbusccompro : Commitments {
    Tfbusccompro() : Commitments("Búsqueda de compromisos", {})
    {
        build({{CCompromisos["FECHA"], "Fecha"}, {CCompromisos["HORA"], "Hora"}, {CCompromisos["NIT"], "NIT"}, {CCompromisos["NOMBRE"], "Cliente"},
                  {CCompromisos["CONTACTO"], "Contacto"}, {CCompromisos["ASESOR"], "Asesor"}, {CCompromisos["TIPO"], "Comunicación"},
                  {CCompromisos["OBS"], "Tema"}, GridColumn(OK, "OK").check(), GridColumn(PRIORIDAD, "Prioridad").format(priority).letters(9)},
            "F4:&Modificar", Line());
    }
};
FORM(Tfbusccompro)

struct Tfbusccomprocli : Commitments {
    Tfbusccomprocli() : Commitments("Busqueda de compromisos cliente", std::exchange(fdmcrm.prospecto_abrir, {}))
    {
        build({{CCompromisos["FECHA"], "Fecha"}, {CCompromisos["HORA"], "Hora"}, {CCompromisos["TIPO"], "Tipo"}, {CCompromisos["NOMBRE"], "Asesor"},
                  {CCompromisos["CONTACTO"], "Contacto"}, {CCompromisos["OBS"], "Observaciones"}, GridColumn(OK, "OK").check(),
                  GridColumn(PRIORIDAD, "Prioridad").format(priority).letters(9)},
            "F4:&Consultar", Heading(whose() + "  " + fdmcrm.nombre(whose())));
    }
};
FORM(Tfbusccomprocli)
