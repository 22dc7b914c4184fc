// One customer, to look at and to change. The form stays with him until it is closed.
//   Form::give(fdmter.nit_abrir, NIT.text()); Form::open("Tfmodcliente");
#include "copies.h"
#include "customerform.h"
#include "services/dmcnt.h"
#include "services/dmter.h"
#include "shell/dm.h"
#include "shell/menu.h"
#include "toolkit/button.h"
#include "toolkit/grid.h"

struct Tfmodcliente : CustomerForm {
    Tfmodcliente();
    QWidget &assets();
    Launch about(const char *form, std::function<void()> more = {});
    Launch loan(const char *form);
    void showAudit();
    void save();

    const QString nit = std::exchange(fdmter.nit_abrir, {});
    const bool lends = fdm.enabled("CARTERA", "CLIENTES", "CONTROLAR ACTIVOS EN PODER DEL CLIENTE");
    DataSet CActivos{"CActivos"}, Registro{"Registro"};
    Field &REGISTRO = Registro.memory("REGISTRO", Kind::Text, 60);
};
FORM(Tfmodcliente)

Tfmodcliente::Tfmodcliente() : CustomerForm("Modificar cliente", {1230, 600})
{
    TERC_NIT.readOnly = true;
    warnsOfNamesakes();
    ZONA_ID.onChange([this] {
        if (ask("Desea cambiar las ctas. contables del cliente por las de la nueva zona?")) takeAccounts();
    });
    SUBZ_COD.onChange([this] {
        if (ask("Desea cambiar los dias de entrega, llamada y visita del cliente por las de la nueva zona?")) takeDays();
    });
    usualTerms([this]() -> Value {
        CListas.locate(CListas["LIPR_COD"],
            fdm.configuracion("FACTURACION", "FACTURAS", "CODIGO DE LA LISTA DE PRECIOS A MOSTRAR EN ARTICULOS"));
        return CListas["LIPR_COD"];
    });
    const bool family =
        fdm.configuracion("CARTERA", "CLIENTES", "NOMBRE DE LA PESTAÑA DE CONTACTOS/FAMILIARES") != "CONTACTOS";

    TabPages &pages = Tabs({{"Direcciones", &place(LessInstructions)},
        {"Cartera", &credit(LessInstructions)},
        {"Sucursales", &branches(true)},
        {"Clasifica", &classification()},
        {family ? "Familiares/Contactos" : "Contactos", &contacts()},
        {"Impuestos", &taxes()},
        {"Contabilización", &accounts()},
        {"Adicionales", &extras()},
        {"Activos", &assets()}});
    allow(pages);
    pages.allow("Activos", fdm.modulo == "CARTERA" ? fdm.valide_acceso("CARTERA", 8) : lends);
    KeyButton &saves = Button("F2:Guardar", [this] { save(); });
    saves.setEnabled(fdm.valide_acceso(fdm.modulo, fdm.modulo == "CARTERA" ? 0 : 10));
    content(Column(identity("Razon social:"), pages,
        Line(Text("Estado "),
            Choice(CLIE_ESTADO, {}, {{"A", "&Activo"}, {"N", "No &vender"}, {"I", "I&nactivo"}}, true),
            Edit(REGISTRO).grows(),
            saves,
            Button("F5:Ubicación", about("Tfubicacli")),
            Button("F8:Notas", about("Tfbuscnotas", [] { fdmter.filtro_notas = false; })),
            Button("Documento", about("Tfdocsterc")),
            Button("Esc:Cancelar", [this] { forget(); }))));

    Registro.open();
    REGISTRO.readOnly = true;
    CRelacion.parameters["NIT"] = nit;
    if (!read(nit)) {
        tell("No se encontró el cliente solicitado.");
        throw Cancelled();
    }
    if (CClientes.isEmpty()) CClientes.insert();
    showAudit();
}

Launch Tfmodcliente::about(const char *form, std::function<void()> more)
{
    return {.form = form, .handOver = [this, more] {
                give(fdmter.nit_abrir, nit);
                if (more) more();
            }};
}

Launch Tfmodcliente::loan(const char *form)
{
    return about(form, [this] {
        if (CActivos.isEmpty()) throw Cancelled();
        give(fdmcnt.activo_elegido, CActivos["ACFJ_COD"].text());
        give(fdmter.entrega_activo, CActivos["CLAC_FECENT"].date());
    });
}

QWidget &Tfmodcliente::assets()
{
    CActivos.select("select TERC_NIT, ACFJ_COD, CLAC_FECENT, CLAC_OBS, CLAC_VALOR, CLAC_FECRET from CLIENTE_ACTIVOS "
                    "where TERC_NIT = :NIT order by CLAC_FECENT").onlyRead().parameters["NIT"] = nit;
    if (lends) reads(CActivos);
    return Column(Line(Navigator(CActivos, "first prior next last refresh"), Gap(), Button("Entrega", about("Tfcliactivoe")),
                      Button("Retirar", loan("Tfcliactivor")), Button("Imagen", loan("Tfcliactivoimg"))),
        Grid(CActivos,
            {{CActivos["ACFJ_COD"], "Código"},
                {CActivos["CLAC_FECENT"], "Entrega"},
                GridColumn(CActivos["CLAC_OBS"], "Observación").letters(40),
                {CActivos["CLAC_VALOR"], "Valor"},
                {CActivos["CLAC_FECRET"], "Retiro"}})
            .file("Activos"));
}

void Tfmodcliente::showAudit() { REGISTRO = "Registro: " + fdm.auditoria(102, nit, "IU", " "); }

void Tfmodcliente::save()
{
    composeName();
    require({{TERC_TIPOID, "Falta ingresar el tipo de documento."},
        {TERC_NOM, "Falta ingresar el nombre del tercero."},
        {CIUD_COD, "Falta ingresar la Ciudad"},
        {COBR_COD, "Falta ingresar el Cobrador"},
        {ZONA_ID, "Falta ingresar la Zona"}});
    if (!storeCustomer()) return;
    replicateCustomer(TERC_NIT.text());
    const Value contact = CContactos["TECC_ITEM"], branch = CSucursal["CLCU_COD"];
    readAgain();
    CContactos.locate(CContactos["TECC_ITEM"], contact);  // who goes on does so where he was
    CSucursal.locate(CSucursal["CLCU_COD"], branch);
    showAudit();
}
