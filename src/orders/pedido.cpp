#include "pedido.h"
#include "parties/dmter.h"
#include "sales/dmfact.h"
#include "toolkit/fields.h"

Tfpedido::Tfpedido()
    : SalesEditor(Pedido,
          {.title = "Pedidos de clientes", .caption = "PD ", .here = "el pedido", .option = 60,
              .header = fdmfact.TPedido, .lines = fdmfact.TPeddetalle, .newKey = fdmfact.SCambieidpedido,
              .search = {"Buscar pedidos", "Tfbuscpedido"}, .consult = "Tfconspedido", .print = "Tfimprpedido",
              .wanted = fdmfact.pedido_consultar, .printed = fdmfact.pedido_imprimir, .file = "pedido",
              .prices = "PERMITIR MODIFICAR PRECIOS EN EL PEDIDO",
              .address = "VERIFICAR DIRECCION DEL CLIENTE AL HACER PEDIDOS"},
          {Cotizacion})
{
    PEDI_DIASCR.readOnly = !on("DOCUMENTOS", "PERMITIR CAMBIAR LOS DIAS DE CREDITO ASIGNADOS AL CLIENTE");
    PEDI_DIASCR.onChange([this] {
        if (creditDays() > cliente.days && on("FACTURAS", "VALIDAR DIAS DE VENCIMIENTO MAXIMO POR CLIENTE"))
            PEDI_DIASCR = cliente.days;
    });
    PEDI_PENDIENTE.readOnly = true;
    arrange({.document = {&Edit(PEDI_DIASCR, "Días:").width(42), &Edit(PEDI_ENTREGA, "Entrega:").width(118),
                 &Edit(PEDI_VALIDEZ, "Validez:").width(50)},
        .buyer = {&Check(PEDI_PENDIENTE, "Entrar mercancía pendiente")},
        .columns = {{"CODBAR"}, {"BODE_COD"}, {"CANT"}, {"UNIDAD"}, {"FACTOR"}, {"NomLista"}, {"PRUNIT"}, {"DTOPORC"},
            {"PrNeto"}, {"IVAPORC"}, {"IVAMONTO"}, {"CONSUMO"}, {"TOTAL"}, {"DTO1", "Dto.1"}, {"DTO2", "Dto.2"},
            {"DTO3", "Dto.3"}, {"DEVQ"}, {"DEVV"}, {"MUESTRA"}},
        .conditions = {&Edit(PEDI_ORDENC, "Orden compra:").width(130), &Edit(PEDI_ENTR, "Entrega:").grows()}});
    start();
}

void Tfpedido::begun() { PEDI_VALIDEZ = fdm.number("FACTURACION", "PEDIDOS", "DIAS DE VALIDEZ"); }

void Tfpedido::prefixTaken()
{
    const bool pending = PREF_PRE.text() == setting("PREFIJO PARA INGRESAR AL INVENTARIO PENDIENTES POR ENTREGAR");
    PEDI_PENDIENTE.visible = pending;
    PEDI_PENDIENTE = pending ? "S" : "N";
}

bool Tfpedido::acceptsCustomer()
{
    PEDI_NOMCLI = fdmter.nom_tercero(TERC_NIT.text());
    PEDI_DIASCR = cliente.days;
    PEDI_ENTREGA = deliveryDay();
    return mayOwe();
}

// The first one on which he receives goods; who names no weekday does so at once.
QDate Tfpedido::deliveryDay() const
{
    for (int i = 0; i < 7; ++i) if (customer.delivers(FECHA.date().addDays(i))) return FECHA.date().addDays(i);
    return FECHA.date();
}

bool Tfpedido::limitsCredit()
{
    return creditAction() == "SI" &&
           fdm.configuracion("CARTERA", "SALDOS", "ACCION A TOMAR SI EL CUPO DE CREDITO ES INSUFICIENTE") == "PROHIBIR";
}
