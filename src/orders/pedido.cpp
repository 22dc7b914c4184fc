#include "pedido.h"
#include "services/dmfact.h"
#include "services/dmter.h"
#include "toolkit/button.h"
#include "toolkit/fields.h"
#include <QApplication>
#include <QScopedValueRollback>

FORM(Tfpedido)

Tfpedido::Tfpedido(const StoredDocument *stored)
    : SalesEditor(Pedido,
          {.title = "Pedidos de clientes", .caption = "PD ", .here = "el pedido", .option = 60,
              .header = fdmfact.TPedido, .lines = fdmfact.TPeddetalle, .newKey = fdmfact.SCambieidpedido,
              .search = {"Buscar pedidos", "Tfbuscpedido"}, .consult = "Tfconspedido", .print = "Tfimprpedido",
              .wanted = fdmfact.pedido_consultar, .printed = fdmfact.pedido_imprimir, .file = "pedido",
              .prices = "PERMITIR MODIFICAR PRECIOS EN EL PEDIDO",
              .address = "VERIFICAR DIRECCION DEL CLIENTE AL HACER PEDIDOS",
              .color = "COLOR DE FONDO PARA LOS PEDIDOS", .stored = stored},
          {Cotizacion}),
      sellsParts(on("DOCUMENTOS",
          "FACTURAR ITEMS INDIVIDUALES DEL ENSAMBLE CON PRECIO COMO PORCENTAJE DEL PRECIO DEL ENSAMBLE"))
{
    credit = &PEDI_DIASCR;
    PEDI_DIASCR.readOnly = !on("DOCUMENTOS", "PERMITIR CAMBIAR LOS DIAS DE CREDITO ASIGNADOS AL CLIENTE");
    PEDI_DIASCR.onChange([this] {
        if (creditDays() > cliente.days && on("FACTURAS", "VALIDAR DIAS DE VENCIMIENTO MAXIMO POR CLIENTE"))
            PEDI_DIASCR = cliente.days;
    });
    PEDI_PENDIENTE.readOnly = true;
    ORIGEN.visible = stored && fdm.enabled("GENERAL", "GENERAL", "PREGUNTAR TASA DE CAMBIO EN DOCUMENTOS DE CARTERA");
    followKits();
    std::vector<QWidget *> buttons;
    if (stored) buttons = consulting();
    else buttons = {&Button("F4: Anticipo", [this] { askAdvance(); })};
    arrange({.document = {&Edit(PEDI_DIASCR, "Días:").width(42), &Edit(PEDI_ENTREGA, "Entrega:").width(118),
                 &Edit(PEDI_VALIDEZ, "Validez:").width(50)},
        .buyer = {&Check(PEDI_PENDIENTE, "Entrar mercancía pendiente"), &Check(ORIGEN, "Ver en moneda original")},
        .columns = {{"CODBAR"}, {"BODE_COD"}, {"CANT"}, {"UNIDAD"}, {"FACTOR"}, {"NomLista"}, {"PRUNIT"}, {"DTOPORC"},
            {"PrNeto"}, {"IVAPORC"}, {"IVAMONTO"}, {"CONSUMO"}, {"TOTAL"}, {"DTO1", "Dto.1"}, {"DTO2", "Dto.2"},
            {"DTO3", "Dto.3"}, {"DEVQ"}, {"DEVV"}, {"MUESTRA"}},
        .conditions = {&Edit(PEDI_ORDENC, "Orden compra:").width(130), &Edit(PEDI_ENTR, "Entrega:").grows()},
        .buttons = buttons});
    start();
    if (stored) PEDI_PENDIENTE.visible = PEDI_PENDIENTE == "S";
}

// ---- header

void Tfpedido::begun()
{
    PEDI_VALIDEZ = fdm.number("FACTURACION", "PEDIDOS", "DIAS DE VALIDEZ");
    receipt.restart();
}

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

// ---- lines

void Tfpedido::full() { QApplication::beep(); }

void Tfpedido::followKits()
{
    CDetalle.beforePost([this] { replaceKit(); });
    CDetalle.beforeEdit([this] { refusePart("No puede modificar un componente de un ensamble."); });
    CDetalle.beforeDelete([this] { refusePart("No puede borrar un item de un ensamble."); });
}

void Tfpedido::refusePart(const char *why) const
{
    if (placing_ || clearing || !(PEDE_KIT == "S")) return;
    tell(why);
    throw Cancelled();
}

// A kit whose parts make up all of its price is sold as those parts, each an article of its own: all of them or none.
void Tfpedido::replaceKit()
{
    if (!sellsParts || placing_ || !CDetalle.editing() || !article().kit) return;
    if (taking || !line("ITEMORI").isEmpty()) return;     // a quoted one stays, for the price that was agreed
    const Rows parts = fdm.Quorvan.select(
        "select ARPR_COMP, ARPR_CANT, ARPR_UNIDAD, FACTOR, coalesce(UNAR_UNIDAD, C.ARTI_UNIDAD), coalesce(UNAR_FACCAN, 1), C.ARTI_UNIDAD "
        "from ARTICULO K join ARTICULOS_PRODUCTO P on P.ARTI_COD = K.ARTI_COD join ARTICULO C on C.ARTI_COD = ARPR_COMP "
        "left join FACTOR_UNIDAD_CANT(ARPR_COMP, ARPR_UNIDAD) on true "
        "left join UNIDAD_ARTICULO U on U.ARTI_COD = ARPR_COMP and UNAR_UNIDAD = (select first 1 V.UNAR_UNIDAD "
        "from UNIDAD_ARTICULO V where V.ARTI_COD = ARPR_COMP and V.UNAR_VENTA = 'S' order by 1) "
        "where K.ARTI_COD = ? and K.ARTI_ENSAMBLE = 'S' "
        "and (select sum(ARPR_PORC) from ARTICULOS_PRODUCTO S where S.ARTI_COD = K.ARTI_COD) = 100 order by ARPR_ITEM",
        {ARTI_COD});
    if (parts.empty()) return;
    const bool added = CDetalle.state() == DataSet::Insert, asMade = PREF_PRE == "PIO";
    if (CDetalle.count() - !added + int(parts.size()) > mostLines())
        incomplete(CANT, "No hay espacio en el pedido para los " + QString::number(parts.size()) +
                   " componentes del ensamble " + ARTI_COD.text() + ".");
    const Amount kits = CANT * FACTOR;
    QScopedValueRollback own(placing_, true), repeats(adding, true);
    CDetalle.cancel();
    if (!added) CDetalle.remove();
    std::vector<Value> placed;
    const auto place = [&](const Row &part) {
        CDetalle.append();
        placed.push_back(ITEM);
        const Amount pieces = part[1].amount() * kits * part[3].amount(), packs = pieces / part[5].amount();
        const bool fits = packs == packs.truncated();     // else it is sold by the piece
        CODBAR = part[0];
        DTOPORC = fdmfact.descuento_cliente(TERC_NIT.text(), SUCURSAL.text(), ARTI_COD.text());        // as if it was typed
        UNIDAD = part[asMade ? 2 : fits ? 4 : 6];
        CANT = asMade ? Amount(part[1].amount() * kits) : fits ? packs : pieces;
        if (ARTI_COD.isEmpty() || CANT.amount() == 0) throw Cancelled();  // as the user was told
        CDetalle.post();
    };
    for (const Row &part : parts) {
        if (can([&] { place(part); })) continue;
        CDetalle.cancel();
        for (const Value &item : placed) if (CDetalle.locate(ITEM, item)) CDetalle.remove();
        throw Cancelled();
    }
}
