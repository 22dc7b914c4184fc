// A new customer, with all his terms. A document that waits for him gets him back; else the form stays for the next one.
#include "copies.h"
#include "customerform.h"
#include "services/dmter.h"
#include "shell/dm.h"
#include "toolkit/button.h"
#include <QTabWidget>

struct Tfnvocliente : CustomerForm {
    Tfnvocliente();
    void start();
    void save();
};
FORM(Tfnvocliente)

Tfnvocliente::Tfnvocliente() : CustomerForm("Nuevo cliente", {1230, 600})
{
    onNit([this](const QString &) { customerNit(); });
    warnsOfNamesakes();
    ZONA_ID.onChange([this] { takeAccounts(); });
    SUBZ_COD.onChange([this] { takeDays(); });
    usualTerms([this]() -> Value {
        const DataSet::Sought usual{CListas["LIPR_PREDET"], "S"}, own{CListas["SUCU_ID"], fdm.sucursal};
        if (!CListas.locate({usual, own}) && !CListas.locate({usual}) && CListas.isEmpty()) return 0;
        return CListas["LIPR_COD"];
    });
    CSucursal.afterInsert([this] {
        CSucursal["CLSU_CIUDAD"] = TERC_CIU;
        CSucursal["VEND_COD"] = VEND_COD;
        CSucursal["COBR_COD"] = COBR_COD;
        CSucursal["CLSU_ACTIVO"] = "S";
    });

    TabPages &pages = Tabs({{"Direcciones", &place(Everything)},
        {"Cartera", &credit(Everything)},
        {"Sucursales", &branches(false)},
        {"Clasificación", &classification()},
        {"Contactos", &contacts()},
        {"Impuestos", &taxes()},
        {"Contabilización", &accounts()},
        {"Adicionales", &extras()}});
    if (!fdm.enabled("CARTERA", "CLIENTES", "PERMITIR ACCESO A PESTAÑA DE CARTERA AL CREAR CLIENTES NUEVOS")) allow(pages);
    content(Column(identity("Razon social:"), pages,
        Line(Gap(), Button("F2: Grabar", [this] { save(); }), Button("ESC:Cancelar", [this] { forget(); }))));
    start();
}

void Tfnvocliente::start()
{
    begin();
    CClientes.insert();
    findChild<QTabWidget *>()->setCurrentIndex(0);        // his address follows his name, wherever the last one ended
}

void Tfnvocliente::save()
{
    composeName();
    require({{TERC_NIT, "Falta ingresar el NIT o identificación del tercero."},
        {TERC_TIPOID, "Falta ingresar el tipo de documento."},
        {TERC_NOM, "Falta ingresar el nombre del tercero."},
        {CIUD_COD, "Falta ingresar la Ciudad"},
        {COBR_COD, "Falta ingresar el Cobrador"},
        {VEND_COD, "Falta ingresar el vendedor"},
        {ZONA_ID, "Falta ingresar la Zona"}});
    if (!storeCustomer()) return;
    replicateCustomer(TERC_NIT.text());
    if (!handedOver.isEmpty()) {
        fdmter.nit_elegido = TERC_NIT.text();
        return close();
    }
    start();
    go(TERC_NIT);
}
