// The card of a prospect. Once he is a third party it holds his terms as a customer, too, and leads to what he bought and owes.
//   Form::give(fdmcrm.prospecto_abrir, NIT.text()); Form::open("Tfnvoprospecto");         // without a NIT: a new one
#include "parties/customerform.h"
#include "services/dmcrm.h"
#include "services/dmfact.h"
#include "services/dmter.h"
#include "shell/handoff.h"
#include "shell/menu.h"
#include "toolkit/button.h"
#include "toolkit/grid.h"

class Tfnvoprospecto : public CustomerForm {
public:
    Tfnvoprospecto();
private:
    QWidget &address();
    QWidget &additional();
    QWidget &buttons();
    Launch about(const char *form, QString &handOver);
    void allow();
    void typed(const QString &nit);
    void startParty();
    void takeParty();
    void leaveParty();
    bool becameParty();
    void start();
    void save();
    void mail(bool receivables);
    void last(const char *table, const char *columns, const char *form, QString &handOver, const char *none);

    const QString nit = std::exchange(fdmcrm.prospecto_abrir, {});
    DataSet CProspecto{"CProspecto"}, CClases{"CClases"}, CTiporela{"CTiporela"}, CAgrupacion{"CAgrupacion"};
    FIELDS(CProspecto, CRCL_NIT, CRCL_DV, CRCL_TIPOID, CRCL_NOM, CRCL_APELLIDO1, CRCL_APELLIDO2, CRCL_NOMBRE1, CRCL_NOMBRE2, CIUD_COD,
        CRCL_CIU, CRCL_PAIS, CRCL_ESTERCERO, CRCL_ESTADO, CRCL_USUARIO, CRCL_REPLICA)
    PhotoPanel photo{*this, CProspecto["CRCL_FOTO"]};
    std::vector<KeyButton *> ofCustomers;                 // what they do needs a third party
    TabPages *pages = nullptr;
};
FORM(Tfnvoprospecto)

// The same in both tables: what a third party gets from his card, and a new card from its third party.
static const std::pair<const char *, const char *> alike[] = {{"CRCL_NIT", "TERC_NIT"}, {"CRCL_DV", "TERC_DV"}, {"CRCL_TIPOID", "TERC_TIPOID"},
    {"CRCL_NOM", "TERC_NOM"}, {"CRCL_APELLIDO1", "TERC_APELLIDO1"}, {"CRCL_APELLIDO2", "TERC_APELLIDO2"}, {"CRCL_NOMBRE1", "TERC_NOMBRE1"},
    {"CRCL_NOMBRE2", "TERC_NOMBRE2"}, {"CRCL_CONTACTO", "TERC_CONTACTO"}, {"CRCL_DIR", "TERC_DIR"}, {"CRCL_BARRIO", "TERC_BARRIO"},
    {"CIUD_COD", "CIUD_COD"}, {"CRCL_CIU", "TERC_CIU"}, {"CRCL_PAIS", "PAIS_ID"}, {"CRCL_TEL", "TERC_TEL"}, {"CRCL_CEL", "TERC_CEL"},
    {"CRCL_FAX", "TERC_FAX"}, {"CRCL_EMAIL", "TERC_EMAIL"}};
// Where his goods and his statements go.
static const std::pair<const char *, const char *> sentTo[] = {{"CRCL_DIRE", "CLIE_DIRE"}, {"CRCL_BARRIOE", "CLIE_BARRIOE"},
    {"CRCL_MAILCART", "CLIE_MAILCART"}};
static void copy(const Field &from, Field &to) { to.put(from.kind == Kind::Text && to.length ? Value(from.text().left(to.length)) : from.value()); }

static QString prospectLabel(const char *what) { return fdm.configuracion("CRM", "PROSPECTOS", QString("NOMBRE CAMPO ") + what); }

Tfnvoprospecto::Tfnvoprospecto() : CustomerForm("Nuevo Prospecto", {1230, 660}, Apart)
{
    identifies({CRCL_NIT, CRCL_DV, CRCL_TIPOID, CRCL_NOM, CRCL_APELLIDO1, CRCL_APELLIDO2, CRCL_NOMBRE1, CRCL_NOMBRE2, CIUD_COD, CRCL_CIU, CRCL_PAIS});
    CProspecto.from(fdmcrm.TProspectos).parameters["NIT"] = nit;
    CProspecto.afterInsert([this] {
        CRCL_ESTERCERO = "N";
        CRCL_TIPOID = "J";
        CRCL_ESTADO = 1;
        usualPlace(CRCL_PAIS, CIUD_COD, CRCL_CIU);
        for (const char *no : {"CRCL_CHECK1", "CRCL_CHECK2", "CRCL_CHECK3", "CRCL_CHECK4", "CRCL_CHECK5", "CRCL_CHECK6"}) CProspecto[no] = "N";
    });
    usualTerms([this]() -> Value {
        CListas.locate(CListas["LIPR_COD"], fdm.configuracion("FACTURACION", "FACTURAS", "CODIGO DE LA LISTA DE PRECIOS A MOSTRAR EN ARTICULOS"));
        return CListas["LIPR_COD"];
    });
    CContactos.beforePost([this] {
        if (const Field &name = CContactos["TECC_NOMBRE"]; name.isEmpty()) refuseAt(name, "Debe indicar el nombre del contacto.");
        CContactos["TERC_NIT"] = CRCL_NIT;
    });
    CClases.from(fdmcrm.TClasescontacto);
    CTiporela.from(fdmcrm.PTiporelacion);
    CAgrupacion.from(fdmcrm.TAgrupacion);

    pages = &Tabs({{"Ubicación", &address()}, {"Cartera", &credit(Everything)}, {"Sucursales", &branches(true)},
        {"Clasificación", &classification()}, {"Contactos", &contacts()}, {"Impuestos", &taxes()}, {"Contabilización", &accounts()},
        {"Adicionales", &additional()}});
    content(Column(identity(),
        Line(Edit(CProspecto["CRCL_CONTACTO"], prospectLabel("CONTACTO/RAZON SOCIAL") + ':').grows(),
            choice(CProspecto["CRCL_CLASE"], "Clase:", CClases["CRCL_ID"], CClases["CRCL_NOMBRE"], "Tfclasescontacto"),
            choice(CProspecto["CRCL_TIPORELA"], "Tipo:", CTiporela["CRTR_ID"], CTiporela["CRTR_NOMBRE"], "Tftiporelacion"),
            choice(CProspecto["CRCL_AGRUPA"], prospectLabel("GRUPO") + ':', CAgrupacion["CRAG_ID"], CAgrupacion["CRAG_NOMBRE"], "Tfagrupacion"),
            Check(CRCL_ESTERCERO, "Es tercero")),
        *pages,
        buttons()));

    CProspecto.open();                                    // says how whoever is read is identified
    read(nit);
    CContactos.open();
    if (nit.isEmpty()) {
        onNit([this](const QString &typedNit) { typed(typedNit); });
        handedOver = std::exchange(fdmcrm.nit_contacto, {});
        start();
    } else if (CProspecto.isEmpty()) {
        if (CTerceros.isEmpty()) {
            tell("No se encontró el NIT seleccionado.");
            throw Cancelled();
        }
        CProspecto.insert();                              // a customer who never had a card
        takeParty();
    }
    CRCL_NIT.readOnly = !nit.isEmpty();
    CRCL_ESTERCERO.readOnly = !nit.isEmpty() && bool(fdm.Quorvan.row("select first 1 MVCL_ID from MOVIMIENTO_CLIENTES where TERC_NIT = ?", {nit}));
    if (!nit.isEmpty()) {
        startParty();
        for (DataSet *d : {&CProspecto, &CTerceros, &CClientes}) d->prepared();
    }
    CRCL_ESTERCERO.onChange([this] { allow(); });
    allow();
}

// ---- pages

QWidget &Tfnvoprospecto::address()
{
    const auto field = [this](const char *name) -> Field & { return CProspecto[name]; };
    QWidget &notes = Memo(field("CRCL_OBS"), "Observaciones ");
    notes.setMaximumHeight(130);                          // the buttons below need their room
    notes.setSizePolicy(QSizePolicy::Expanding, QSizePolicy::Maximum);
    return Column(
        Line(Edit(field("CRCL_DIR"), "Dirección notifica:").grows(), Edit(field("CRCL_BARRIO"), "Barrio:").width(170), city().width(170), country(),
            Edit(field("CRCL_TEL"), "Teléfonos:").width(190)),
        Line(Edit(field("CRCL_DIRE"), "Dirección entrega:").grows(), Edit(field("CRCL_BARRIOE"), "Barrio:").width(170),
            Edit(field("CRCL_CEL"), "Celular:").width(130), Edit(field("CRCL_FAX"), "Fax:").width(130)),
        Line(Edit(field("CRCL_EMAIL"), "e-mail:").grows(),
            Edit(field("CRCL_MAILCART"), "e-mail cartera:").grows().opens("Enviar un correo", [this] { mail(true); })),
        Line(Edit(CClientes["CLIE_PEDIDOS"], "Condiciones pedidos:").grows(), Edit(CClientes["CLIE_INSTRUCCIONES"], "Condiciones facturas:").grows()),
        notes);
}

QWidget &Tfnvoprospecto::additional()
{
    const auto text = [this](const char *name, const char *what) -> FieldWidget & { return Edit(CProspecto[name], prospectLabel(what)).width(220); };
    const auto flag = [this](const QByteArray &n) -> QWidget & {
        return Check(CProspecto["CRCL_CHECK" + n], prospectLabel("CHECK" + n));
    };
    Field &picture = CProspecto["CRCL_FOTO"];
    picture.readOnly = true;                              // here; its panel loads it
    return Line(Column(Line(text("CRCL_CAMPO1", "DE TEXTO1"), text("CRCL_CAMPO3", "DE TEXTO2"), text("CRCL_CAMPO2", "DE TEXTO3")),
                    Line(Edit(CProspecto["CRCL_FECHA1"], prospectLabel("DE FECHA1")), Edit(CProspecto["CRCL_FECHA2"], prospectLabel("DE FECHA2"))),
                    Line(Edit(CProspecto["CRCL_MONTO1"], prospectLabel("NUMERICO1")), Edit(CProspecto["CRCL_MONTO2"], prospectLabel("NUMERICO2")),
                        Edit(CProspecto["CRCL_MONTO3"], prospectLabel("NUMERICO3")))),
        Column(flag("1"), flag("2"), flag("3"), flag("4"), flag("5"), flag("6")),
        Column(Picture(picture).onClick([this] { photo.open(); }), Button("Imagen", [this] { photo.open(); })));
}

Launch Tfnvoprospecto::about(const char *form, QString &handOver)
{
    return {.form = form, .handOver = [this, &handOver] {
        if (CRCL_NIT.isEmpty()) throw Cancelled();
        give(handOver, CRCL_NIT.text());
    }};
}

QWidget &Tfnvoprospecto::buttons()
{
    const Launch account{.form = "Tfcartcliente", .handOver = [this] {
        give(handoff.modo_consulta, true);
        give(fdmter.nit_elegido, CRCL_NIT.text());
    }};
    const Launch notes{.form = "Tfbuscnotas", .handOver = [this] {
        fdmter.filtro_notas = false;
        give(fdmter.nit_abrir, CRCL_NIT.text());
    }};
    KeyButton &saves = Button("F2: Grabar", [this] { save(); });
    if (!nit.isEmpty()) saves.setEnabled(fdm.valide_acceso("CRM", 0));
    ofCustomers = {&Button("Ubicación", about("Tfubicacli", fdmter.nit_abrir)),
        &Button("F6:V x Articulo", about("Tfvtasxarticli", fdmter.nit_elegido)),
        &Button("F7:Ventas año", about("Tfvtasanualesc", fdmter.nit_abrir)),
        &Button("F8:Cartera", account),
        &Button("F9:Movimiento", about("Tfmovcliente", fdmter.nit_elegido)),
        &Button("SF4:Ult.Pedido", [this] {
            last("PEDIDOS", "PEDI", "Tfconspedido", fdmfact.pedido_consultar, "No se han registrado pedidos con el cliente.");
        }),
        &Button("SF5:Ult Cotización", [this] {
            last("COTIZACIONES", "COTI", "Tfconscotizacion", fdmfact.concepto_elegido, "No se han registrado cotizaciones con el cliente.");
        }),
        &Button("SF7:Notas", notes),
        &Button("SF8:Puntos", about("Tfptoscliente", fdmter.nit_abrir))};
    std::vector<QWidget *> all{&saves};
    all.insert(all.end(), ofCustomers.begin(), ofCustomers.end());
    for (QWidget *w : {&Button("F11:Eventos", about("Tfbusceventoscli", fdmcrm.prospecto_abrir)),
             &Button("F12:Compromisos", about("Tfbusccomprocli", fdmcrm.prospecto_abrir)),
             &Button("Documentos", about("Tfdocsterc", fdmter.nit_abrir)),
             &Button("SF2:Correo", [this] { mail(false); }), &Button("Esc: Salir", [this] { close(); })})
        all.push_back(w);
    return wrapped(all);
}

// Five pages are a customer's; contacts and additional fields belong to the prospect, once he is stored.
void Tfnvoprospecto::allow()
{
    const bool customer = CRCL_ESTERCERO == "S";
    CustomerForm::allow(*pages, "CRM");
    for (const char *page : {"Cartera", "Sucursales", "Clasificación", "Impuestos", "Contabilización"}) if (!customer) pages->allow(page, false);
    if (nit.isEmpty()) pages->allow("Contactos", false);
    for (const char *own : {"CLIE_PEDIDOS", "CLIE_INSTRUCCIONES"}) CClientes[own].visible = customer;
    const bool known = customer && !CTerceros.isEmpty() && !TERC_NIT.stored().isNull();
    for (KeyButton *b : ofCustomers) if (!known) b->setEnabled(false);
}

// ---- whom

void Tfnvoprospecto::start()
{
    CProspecto.insert();
    CTerceros.isEmpty() ? CTerceros.insert() : void();
}

void Tfnvoprospecto::typed(const QString &typedNit)
{
    if (fdmcrm.existe_nit(typedNit)) {
        tell("El prospecto ya está Registrado.");
        return CRCL_NIT.clear();
    }
    if (TERC_NIT.stored().isNull() && !fdmter.existe_nit(typedNit)) {     // a slip was corrected
        TERC_NIT = typedNit;
        return newNit();
    }
    if (!TERC_NIT.stored().isNull()) leaveParty();
    CTerceros.cancelUpdates();
    CTerceros.close();
    if (!read(typedNit)) {
        newNit();
        CRCL_ESTERCERO = "N";
    } else takeParty();
    startParty();
}

void Tfnvoprospecto::takeParty()
{
    for (const auto &[card, party] : alike) copy(CTerceros[party], CProspecto[card]);
    if (!CClientes.isEmpty()) for (const auto &[card, own] : sentTo) copy(CClientes[own], CProspecto[card]);
    CRCL_ESTERCERO = "S";
}

// Another NIT was meant: what came from this one goes with him.
void Tfnvoprospecto::leaveParty()
{
    const auto forget = [this](const auto &same, DataSet &theirs) {
        for (const auto &[card, party] : same) {
            Field &f = CProspecto[card];
            if (&f != &CRCL_NIT && &f != &CRCL_TIPOID && f.text() == theirs[party].text().left(f.length ? f.length : INT_MAX)) f.put({});
        }
    };
    forget(alike, CTerceros);
    if (!CClientes.isEmpty()) forget(sentTo, CClientes);
    if (CIUD_COD.isEmpty()) usualPlace(CRCL_PAIS, CIUD_COD, CRCL_CIU);
}

void Tfnvoprospecto::startParty()
{
    if (CTerceros.isEmpty()) {
        CTerceros.insert();
        TERC_NIT.put(CRCL_NIT);
    }
    if (CClientes.isEmpty()) CClientes.insert();
}

// By somebody else, since he was opened: the card is stored with what was typed on it, and what he is as a customer stays.
bool Tfnvoprospecto::becameParty()
{
    if (!(CRCL_ESTERCERO == "S") || !TERC_NIT.stored().isNull() || !fdmter.existe_nit(CRCL_NIT.text())) return false;
    CTerceros.cancelUpdates();
    CTerceros.close();
    read(CRCL_NIT.text());
    startParty();
    return true;
}

// ---- storing

void Tfnvoprospecto::save()
{
    composeName();
    require({{CRCL_NIT, "Falta ingresar el NIT o identificación del prospecto."},
        {CRCL_TIPOID, "Falta ingresar el tipo de documento."},
        {CRCL_NOM, "Falta ingresar el nombre del prospecto."}});
    CContactos.leave();                                   // while its message is read nothing is locked
    const auto card = [this] {
        if (CProspecto.hasChanges() || CProspecto.isBlank()) {
            CRCL_USUARIO = fdm.usuario;
            CRCL_REPLICA = "S";
        }
        CProspecto.applyUpdates();
        CContactos.applyUpdates();
    };
    if (becameParty()) return tell("Entre tanto otro usuario lo registró como tercero. Revise sus datos y grabe de nuevo.");
    bool done;
    if (CRCL_ESTERCERO == "S") {
        if (TERC_NIT.stored().isNull()) {                 // a third party from here on
            for (const auto &[from, to] : alike) copy(CProspecto[from], CTerceros[to]);
            for (const auto &[from, to] : sentTo) copy(CProspecto[from], CClientes[to]);
        }
        CTerceros["TERC_CLIE"] = "S";
        done = storeCustomer(card);
    } else done = guarded([&] {
        Transaction save(fdm.Quorvan);
        card();
        save.commit();
    });
    if (!done) return;
    if (!nit.isEmpty()) return forget();
    CTerceros.cancelUpdates();
    CTerceros.close();
    read("");
    start();
    go(CRCL_NIT);
}

// ---- what else he is asked for

void Tfnvoprospecto::mail(bool receivables)
{
    handoff.nit_correo = CRCL_NIT.text();
    handoff.mensaje_correo = fdm.vendedor.toInt();
    handoff.opcion_correos = receivables;
    exec("Tfenviocorreo");
}

void Tfnvoprospecto::last(const char *table, const char *columns, const char *form, QString &handOver, const char *none)
{
    const Value id = fdm.Quorvan.value(QString("select max(%1_ID) from %2 where %1_ANULADO = 'N' and TERC_NIT = ?").arg(columns, table), {CRCL_NIT});
    if (id.isNull()) return tell(none);
    give(handOver, id.text());
    open(form);
}
