#include "customer.h"
#include "parties/buscclie.h"
#include "services/dmfact.h"
#include "services/dmter.h"
#include "shell/dm.h"
#include "toolkit/button.h"
#include "toolkit/fields.h"
#include "toolkit/form.h"

static QWidget &address(DataSet &branch, std::function<void()> go, std::function<void()> leave)
{
    return Column(Edit(branch["CLSU_DIR"], "Dirección:"),
        Line(Edit(branch["CLSU_TEL"], "Teléfonos:"), Edit(branch["CLSU_CIUDAD"], "Ciudad:")),
        Line(Gap(), Button("F5:Continuar", std::move(go)), Button("Esc:Cancelar", std::move(leave))));
}

SaleCustomer::SaleCustomer(Sale &sale, Form &f, Field &name, const char *verifyAddress)
    : GRUPO(sale.CPantalla.memory("GRUPO", Kind::Text)),
      INSTRUCCIONES(sale.CPantalla.memory("INSTRUCCIONES", Kind::Text)),
      ubicacion(f.panel("Ubicación del cliente", address(CSucursal, [this] { storeBranch(); }, [this] { ubicacion.close(); })).stays()), s(sale), form(f),
      nombre(name), verifiesAddress(verifyAddress && sale.setting(verifyAddress) == "SI")
{
    fdmfact.vendedores(s.CVendedor);
    s.CVendedor.open();
    CSucursal.from(fdmter.Qsucursales).parameters["TERC_NIT"] = "";
    CSucursal.open();
    ubicacion.ends().onClose([this] { CSucursal.cancelUpdates(); });
    s.TERC_NIT.searches(buscar_cliente);
    s.VEND_COD.onChange([this] { seller(); });
    s.SUCURSAL.onChange([this] { if (branch()) nombre = CSucursal["CLSU_NOMBRE"]; });
}

void SaleCustomer::refuse()
{
    s.TERC_NIT.clear();
    form.go(s.TERC_NIT);
}

void SaleCustomer::offerNew()
{
    const QString nit = s.TERC_NIT.text();
    const bool may = fdm.valide_acceso("FACTURACION", 10);
    if (!may) tell("Cliente no encontrado.");
    if (!may || !ask("Cliente no encontrado. Crear?")) return refuse();
    const bool whole = s.type != Factura ||
                       Sale::on("DOCUMENTOS",
                           "CREAR CLIENTES NUEVOS DESDE EL DOCUMENTO CON TODOS LOS DATOS DE CARTERA Y CLASIFICACION");
    Form::give(fdmter.nit_elegido, nit);
    const auto isThere = [nit] { return !fdmter.nombre_cliente(nit).isEmpty(); };
    if (!Form::creates(whole ? "Tfnvocliente" : "Tfnvoclicontado", isThere)) refuse();
}

Row takeConditions(Sale &s)
{
    Row r = fdm.Quorvan.row(
        "select LIPR_COD, CLIE_DIAS, CLIE_DTOMAX, CLIE_EXENTO, CLIE_RTEFTE, CLIE_RTCREE, CLIE_RTFTEBASE, CLIE_RTICABASE, CLIE_DETALLE, CLIE_ENTREGA, "
        "CLIE_INSTRUCCIONES, GRCA_NOMBRE, (select count(*) from PUNTO_VENTA P where P.TERC_NIT = C.TERC_NIT) from CLIENTES C left join GRUPO_CARTERA G on G.GRCA_COD = C.GRCA_COD where TERC_NIT = ?",
        {s.TERC_NIT});
    s.cliente = {.nit = s.TERC_NIT.text(),
        .list = int(r[0].integer()),
        .days = int(r[1].integer()),
        .discount = r[2].amount(),
        .exempt = r[3].text() == "S",
        .rtefte = r[4].amount(),
        .rtcree = r[5].amount(),
        .sourceBase = r[6].amount(),
        .icaBase = r[7].amount(),
        .anybody = r[12].integer() > 0};
    return r;
}

void takeWithholdings(Sale &s, const Tfdmter::Party &of)
{
    const bool byArticle = Sale::on("DOCUMENTOS", "CALCULAR RETENCIONES POR ARTICULO");
    const std::pair<const char *, Value> withheld[] = {{"RTFTEPOR", byArticle ? Value(0) : of.rtefte}, {"RTIVAPOR", of.rteiva},
        {"RTICAPOR", of.rteica}, {"RTCREE", byArticle ? Value(0) : of.rtcree}};
    for (auto &[name, percentage] : withheld) if (Field *f = s.pie.find(name)) f->renew(percentage);
}

void SaleCustomer::readConditions()
{
    const Row r = takeConditions(s);
    list_ = s.cliente.list;
    detalle = r[8].text() == "S";
    deliveryDays_ = int(r[9].integer());
    INSTRUCCIONES = r[10];
    GRUPO = r[11];
}

// ---- branches

void SaleCustomer::openBranches()
{
    CSucursal.parameters["TERC_NIT"] = s.TERC_NIT;
    CSucursal.reopen();
    s.SUCURSAL.readOnly = CSucursal.count() < 2;
    s.SUCURSAL.put(CSucursal["CLCU_COD"]);
    branch();
}

void SaleCustomer::resume()
{
    readConditions();
    CSucursal.parameters["TERC_NIT"] = s.TERC_NIT;
    CSucursal.reopen();
    if (CSucursal.locate(CSucursal["CLCU_COD"], s.SUCURSAL)) takeList();
}

void SaleCustomer::takeList()
{
    const int own = int(CSucursal["LIPR_COD"].integer());
    s.cliente.list = own || rulesOf(s.type).promises ? own : list_;
}

bool SaleCustomer::branch()
{
    if (s.SUCURSAL.isEmpty() || !CSucursal.locate(CSucursal["CLCU_COD"], s.SUCURSAL)) return false;
    s.takeSeller(CSucursal["VEND_COD"]);
    takeList();
    if (verifiesAddress) ubicacion.open();
    return true;
}

// The address of the only branch is also that of the third party.
void SaleCustomer::storeBranch()
{
    CSucursal.leave();
    if (CSucursal.hasChanges()) {
        Transaction save(fdm.Quorvan);
        CSucursal.applyUpdates();
        if (CSucursal.count() == 1)
            fdm.Quorvan.execute("update TERCEROS set TERC_DIR = ?, TERC_TEL = ? where TERC_NIT = ?",
                {CSucursal["CLSU_DIR"], CSucursal["CLSU_TEL"], s.TERC_NIT});
        save.commit();
    }
    ubicacion.close();
}

void SaleCustomer::offerSellersOf(const Value &pointOfSale)
{
    ofPoint_ = true;
    s.CVendedor.filter(QString("VEND_ESTADO = 'A' AND PTVT_ID = %1").arg(pointOfSale.integer()));
    if (s.taking && !s.CVendedor.locate(s.CVendedor["VEND_COD"], s.VEND_COD)) s.VEND_COD.clear();          // the next one comes with it
    seller();
}

void SaleCustomer::seller()
{
    if (s.VEND_COD.isNull() || s.CVendedor.locate(s.CVendedor["VEND_COD"], s.VEND_COD)) return;
    const bool elsewhere =
        ofPoint_ && fdm.Quorvan.value("select VEND_ESTADO from VENDEDORES where VEND_COD = ?", {s.VEND_COD}) == "A";
    tell("El vendedor " + s.VEND_COD.text() + (elsewhere ? " no vende en este punto de venta. Elija otro." : " está inactivo o no existe."));
    s.VEND_COD.clear();
}

bool paysInTime(const QString &nit, QDate date, SalesDocument type)
{
    if (fdmter.cartera_vencida_cliente(nit, date) <= 0) return true;
    const QString action = Sale::setting(rulesOf(type).settings, "ACCION A TOMAR SI EL CLIENTE TIENE CARTERA VENCIDA");
    if (action == "AVISAR") fdm.mostrar_advertencia("El cliente tiene documentos pendientes de pago");
    if (action == "AVISARG") tell("El cliente tiene documentos pendientes de pago");
    if (action == "PROHIBIR") tell("El cliente tiene documentos pendientes de pago.");
    return action != "PROHIBIR";
}
