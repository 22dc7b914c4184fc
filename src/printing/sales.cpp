#include "sales.h"
#include "print.h"
#include "shell/dm.h"

static Amount perUnit(Print &p, const char *column)
{
    const Amount quantity = p["CANT"].amount(), value = p[column].amount();
    return quantity == 0 ? value : Amount(value / quantity);
}

static Value netWithTax(Print &p)
{
    return p["CANT"].amount() == 0 ? p["PRNETO"] : Value(p["PRNETO"].amount() + perUnit(p, "IVAITMONTO"));
}

// The line's own discount, then three more, each on what the one before has left.
static Value lineDiscounts(Print &p)
{
    const int round = fdm.number("FACTURACION", "DOCUMENTOS", "REDONDEO AL MULTIPLO DE DIEZ EN TOTALES");
    const Amount quantity = p["CANT"].amount();
    const Amount gross = quantity * p["PRUNIT"].amount() * (1 - p["DTOITPORC"].amount() / 100);
    Amount more;
    for (const char *percent : {"DTOIT1", "DTOIT2", "DTOIT3"})
        more += Amount((gross - more) * p[percent].amount() / 100).rounded(-round);
    return quantity * p["DTOITMONTO"].amount() + more;
}

static const Term sumOfDiscounts = sum([](Print &p) -> Value {
    return p["DTOITMONTO"].isNull() || p["CANT"].isNull() ? Value()
                                                          : Value(p["DTOITMONTO"].amount() * p["CANT"].amount());
});
static Amount moreDiscounts(Print &p)
{
    return p.has("DTOIT1M") ? p["DTOIT1M"].amount() + p["DTOIT2M"].amount() + p["DTOIT3M"].amount() : Amount();
}

// What the subtotal loses by discounts: those of the lines only where it still has them. The foot's may be one of them.
static Value discounts(Print &p)
{
    const Amount foot = p["DTOMONTO"].amount();
    if (moreDiscounts(p) == 0) return foot;
    const Amount lines = sumOfDiscounts(p).amount() + moreDiscounts(p);
    return (p["TOTAHORRO"].amount() - lines) * 2 < foot ? lines : lines + foot;
}

static Value netSubtotal(Print &p) { return p["SUBTOTAL"].amount() - discounts(p).amount() + p["ADICIONAL"].amount(); }

static Value subtotalBeforeDiscounts(Print &p)
{
    const Value discounts = sumOfDiscounts(p);
    if (discounts.isNull()) return {};
    const bool apart = fdm.enabled(
                           "FACTURACION", "FACTURAS", "DESCUENTO PIE FACTURA IGUAL A SUMA DE DESCUENTOS POR ITEM") ||
                       moreDiscounts(p) != 0;
    return p["SUBTOTAL"].amount() + (apart ? Amount() : discounts.amount());
}

static Term difference(const char *a, const char *b)
{
    return [a, b](Print &p) { return Value(p[a].amount() - p[b].amount()); };
}

static Value withCheckDigit(Print &p)
{
    const QString digit = p["DV"].text();
    return digit.isEmpty() ? p["NIT"] : Value(p["NIT"].text() + '-' + digit);
}

// The documents that this one was made of, each with its name.
static Value references(Print &p)
{
    QStringList all;
    const std::pair<const char *, const char *> names[] = {
        {"COTIZACION", "Cotización "}, {"PEDIDO", "Pedido "}, {"REMISION", "Remisión "}};
    for (auto [column, name] : names)
        if (p.has(column) && !p[column].isEmpty()) all << name + p[column].text();
    return all.join('\n');
}

static PrintItems numberAndCustomer()
{
    return {
        {"PREFIJO", text("PREF")},
        {"NUMERO", text("NUMERO")},
        {"FECHA", text("FECHA")},
        {"FECHA LETRAS", text(longDate("FECHA"))},
        {"NIT", text("NIT")},
        {"DV", text("DV")},
        {"NIT Y DV", text(withCheckDigit)},
        {"TERCERO NOMBRE", text("NOMTERCERO")},
        {"TERCERO DIRECCION", text("DIRECCION")},
        {"TERCERO CIUDAD", text("CIUDAD")},
        {"TERCERO TELEFONO", text("TELEFONO")},
        {"TERCERO CONTACTO", text("CONTACTO")},
        {"TERCERO FAX", text("FAX")},
        {"TERCERO CELULAR", text("CEL")},
    };
}

// Names that mean the same in every sales document. A print goes without those that its procedure has no columns for.
const PrintItems &salesItems()
{
    static const PrintItems items = numberAndCustomer().with({
        {"NUMERO BARRAS", text(barred("NUMERO"))},
        {"PROYECTO", text("NEGOCIO")},
        {"NUMERO REFERENCIA", text("REFERENCIA")},
        {"MONEDA", text("MONEDA")},
        {"TRM", money("TRM")},
        {"OBSERVACIONES", paragraph("OBS")},

        {"CLIENTE SUCURSAL", text("SUCUR")},
        {"CLIENTE CODIGO", text("CODIGOCL")},
        {"ZONA CODIGO", text("ZONACOD")},
        {"ZONA NOMBRE", text("ZONANOM")},
        {"CLIENTE NOMBRE", text(found("select TERC_NOM from TERCEROS where TERC_NIT = :NIT"))},
        {"TERCERO BARRIO", text(found("select TERC_BARRIO from TERCEROS where TERC_NIT = :NIT"))},
        {"TERCERO EMAIL", text(found("select TERC_EMAIL from TERCEROS where TERC_NIT = :NIT"))},
        {"TERCERO DIRECCION PRINCIPAL", text(found("select TERC_DIR from TERCEROS where TERC_NIT = :NIT"))},
        {"TERCERO DIRECCION ENTREGA", text(found("select CLIE_DIRE from CLIENTES where TERC_NIT = :NIT"))},
        {"TERCERO BARRIO ENTREGA", text(found("select CLIE_BARRIOE from CLIENTES where TERC_NIT = :NIT"))},
        {"TERCERO PAIS",
            text(
                found("select PAIS_NOM from PAISES P join TERCEROS T on T.PAIS_ID = P.PAIS_ID where TERC_NIT = :NIT"))},
        {"CLIENTE CANAL",
            text(found("select CANA_NOM from CLIENTES join CANAL on CANA_COD = CLIE_CANAL where TERC_NIT = :NIT"))},
        {"CLIENTE LISTA",
            text(found("select LIPR_NOM from CLIENTE_SUCURSALES C join LISTA_PRECIOS L on L.LIPR_COD = C.LIPR_COD "
                       "where TERC_NIT = :NIT and CLCU_COD = :SUCUR"))},

        {"VENDEDOR", text("VENDEDOR")},
        {"NOMBRE VENDEDOR", text("NOMVENDEDOR")},
        {"VENDEDOR TELEFONOS", text(found("select VEND_TELEFONOS from VENDEDORES where VEND_COD = :VENDEDOR"))},
        {"VENDEDOR EMAIL", text(found("select VEND_EMAIL from VENDEDORES where VEND_COD = :VENDEDOR"))},
        {"PUNTO DE VENTA", text("PUNTOVTA")},
        {"NOMBRE PUNTO VENTA", text("NOMPUNTOVTA")},
        {"BODEGA", text("CODBODEGA")},
        {"NOMBRE BODEGA", text("NOMBODEGA")},
        {"PROYECTO COSTO", text("CODPROY")},
        {"CENTRO COSTO", text("CODCENTRO")},
        {"SUBCENTRO COSTO", text("CODSUBC")},
        {"PROYECTO NOMBRE", text("NOMPROY")},
        {"CENTRO NOMBRE", text("NOMCENTRO")},
        {"SUBCENTRO NOMBRE", text("NOMSUBC")},
        {"DESPACHAR A", text("DESPACHO")},
        {"TRANSPORTADOR", text("TRANSPORTADOR")},
        {"COTIZACION", text("COTIZACION")},
        {"PEDIDO", text("PEDIDO")},
        {"REMISION", text("REMISION")},
        {"FACTURA", text("FACTURA")},
        {"REFERENCIAS", paragraph(references)},

        {"SUBTOTAL", money("SUBTOTAL")},
        {"SUBTOTAL SIN IMPTOS", money(difference("SUBTOTAL", "TOTCONSUMO"))},
        {"DESCUENTO PIE PORCENTAJE", number("DTOPORC")},
        {"DESCUENTO PIE MONTO", money("DTOMONTO")},
        {"VALOR ADICIONAL", money("ADICIONAL")},
        {"VALOR EXTRA", money("EXTRA")},
        {"IVA TOTAL", money("IVAMONTO")},
        {"DECRETO 2799", money("DEC2799")},
        {"TOTAL CONSUMO", money("TOTCONSUMO")},
        {"TOTAL INALC", money("TOTINALC")},
        {"RETEFUENTE PORCENTAJE", number("RTEFTEPORC")},
        {"RETEFUENTE MONTO", money("RTEFTEMONTO")},
        {"RETENCION IVA PORCENTAJE", number("RTEIVAPORC")},
        {"RETENCION IVA MONTO", money("RTEIVAMONTO")},
        {"RETENCION ICA PORCENTAJE", number("RTEICAPORC")},
        {"RETENCION ICA MONTO", money("RTEICAMONTO")},
        {"RETENCION CREE PORCENTAJE", number("RTECREE")},
        {"RETENCION CREE MONTO", money("RTECREEM")},
        {"TOTAL FACTURA", money("TOTALFAC")},
        {"TOTAL FACTURA LETRAS", text(inWords("TOTALFAC"))},
        {"TOTAL A PAGAR", money("TOTALPAGAR")},
        {"TOTAL A PAGAR LETRAS", text(inWords("TOTALPAGAR"))},
        {"SUMA EXENTOS", money("SUMAEX")},
        {"SUMA GRAVADOS", money("SUMAGR")},
        {"SUMA TARIFA 1", money("SUMA1")},
        {"SUMA TARIFA 2", money("SUMA2")},
        {"SUMA TARIFA 3", money("SUMA3")},
        {"SUMA TARIFA 4", money("SUMA4")},
        {"SUMA TARIFA 5", money("SUMA5")},
        {"IVA TARIFA 1", money("IVA1")},
        {"IVA TARIFA 2", money("IVA2")},
        {"IVA TARIFA 3", money("IVA3")},
        {"IVA TARIFA 4", money("IVA4")},
        {"IVA TARIFA 5", money("IVA5")},
        {"SUMA CAJAS", number("TOTCAJAS")},
    });
    return items;
}

static Term barcode()
{
    return found(
        "select first 1 COBA_COD from BARRAS_ARTICULO where COBA_ACTIVO = 'S' and ARTI_COD = :ARTICULO and COBA_UNIDAD = :UNIDAD");
}

PrintItems salesLines(PrintSource amount(Term))
{
    return {
        {"NUMERO ITEM", text("ITEM")},
        {"ARTICULO CODIGO", text("ARTICULO")},
        {"ARTICULO DESCRIPCION", text("ARTIDES")},
        {"ARTICULO DESCRIPCION ESTANDAR", text(found("select ARTI_DES from ARTICULO where ARTI_COD = :ARTICULO"))},
        {"ARTICULO DESCRIPCION CORTA", text(found("select ARTI_DESCORTA from ARTICULO where ARTI_COD = :ARTICULO"))},
        {"ARTICULO DESC. ADICIONAL", linesBelow(found("select ARTI_DESCORTA from ARTICULO where ARTI_COD = :ARTICULO"),
                                         found("select ARTI_OBS from ARTICULO where ARTI_COD = :ARTICULO"))},
        {"ARTICULO CODIGO PROVEEDOR", text(found("select CODPROV from CODIGO_ARTICULO_PROVEEDOR(:ARTICULO)"))},
        {"ARTICULO CODIGO BARRAS", text("CODBAR")},
        {"ARTICULO BARRAS", text(barcode())},
        {"REFERENCIA ITEM", text("REFITEM")},
        {"OBSERVACIONES ITEM", lines("OBSITEM")},
        {"BODEGA ITEM", text("BODITEM")},
        {"LOTE", text("LOTE")},
        {"LOTE VENCE", text("VLOTE")},
        {"LISTA PRECIOS", text("LISTAPR")},
        {"ARTICULO FAMILIA", text("FAMILIA")},
        {"FAMILIA NOMBRE", text("NOMFAMI")},
        {"ARTICULO GRUPO", text("GRUPO")},
        {"GRUPO NOMBRE", text("NOMGRUPO")},
        {"ARTICULO SUBGRUPO", text("SUBGRUPO")},
        {"SUBGRUPO NOMBRE", text("NOMSUBG")},
        {"ARTICULO MARCA", text("MARCA")},
        {"MARCA NOMBRE", text("NOMMARCA")},
        {"ARTICULO SUBMARCA", text("SUBMARCA")},
        {"SUBMARCA NOMBRE", text("NOMSUBM")},
        {"ARTICULO PESO", text("PESO")},
        {"ARTICULO ANCHO", text("ANCHO")},
        {"ARTICULO ALTO", text("ALTO")},
        {"ARTICULO LARGO", text("LARGO")},

        {"CANTIDAD", number("CANT")},
        {"CANTIDAD CAJAS", number("ALTERNATIVAS")},
        {"CANTIDAD UNIDADES", number("PRINCIPALES")},
        {"UNIDAD", text("UNIDAD")},
        {"FACTOR CANTIDAD", text([](Print &p) { return Value(" x " + p["FACTOR"].text()); })},
        {"CAJAS", amount("CAJAS")},
        {"PRECIO UNITARIO", amount("PRUNIT")},
        {"PRECIO NETO", amount("PRNETO")},
        {"PRECIO NETO SIN IVA", amount("PRNETOSINIVA")},
        {"PRECIO NETO MAS IVA", amount(netWithTax)},
        {"DESCUENTO ITEM PORCENTAJE", number("DTOITPORC")},
        {"DESCUENTO ITEM MONTO", amount("DTOITMONTO")},
        {"IVA ITEM PORCENTAJE", number("IVAPORC")},
        {"IVA ITEM MONTO", amount("IVAITMONTO")},
        {"IMPOCONSUMO ITEM", amount("CONSUMO")},
        {"SUBTOTAL ITEM", number("SUBTOTIT")},
        {"TOTAL ITEM", amount("TOTAL")},
    };
}

const PrintedDocument &invoicePrint()
{
    static const PrintedDocument invoice = [] {
        PrintedDocument d{
            .type = 31,
            .title = "Factura de venta No. ",
            .file = "Factura de venta No ",
            .rows = "IMPR_FACTURA(:ID, :FOREIGN)",
            .annulled = "select FACT_ANULADO from FACTURAS where FACT_ID = ?",
            .carryMarks = {"TOTAL FACTURA", "TOTAL A PAGAR"},
            .blocks = {accounts()},
            .countsCopies = true,
        };
        d.blocks[0].numbersPages = false;
        d.items =
            salesItems()
                .without({"FACTURA"})
                .with({
                    {"NUMERO AUTORIZACION",
                        text(found(
                            "select AUTO_NUMERO || ' de ' || AUTO_FECHA || ' del ' || PREF_PRE || AUTO_INICIAL || ' al ' || PREF_PRE || AUTO_FINAL "
                            "from AUTORIZACIONES where PREF_PRE = :PREF and AUTO_NUMERO = :AUTORIZACION"))},
                    {"NOMBRE COPIA", text(found("select NOMBRE from NRO_COPIA(:TYPE, :ID)"))},
                    {"NUMERO DE ITEMS",
                        number(found("select count(FADE_ITEM) from FACTURAS_DETALLE where FACT_ID = :ID"))},
                    {"HORA REGISTRO", text("HORA")},
                    {"MES LETRAS", text(monthOf("FECHA"))},
                    {"VENCE", text("VENCE")},
                    {"VENCE LETRAS", text(longDate("VENCE"))},
                    {"DIAS VENCE", text("DIASVENCE")},
                    {"CONTADO CREDITO", text("CONTCRED")},
                    {"CONTADO/CREDITO", text([](Print &p) {
                         return Value(p["SALDOF"].amount() < p["TOTALFAC"].amount() ? "CONTADO" : "CREDITO");
                     })},
                    {"FECHA ENTREGA", text("ENTREGA")},
                    {"FECHA ENTREGA LETRAS", text(longDate("ENTREGA"))},
                    {"FECHA LLEGADA", text("FECINI")},
                    {"FECHA LLEGADA LETRAS", text(longDate("FECINI"))},
                    {"FECHA SALIDA", text("FECFIN")},
                    {"FECHA SALIDA LETRAS", text(longDate("FECFIN"))},
                    {"HUESPEDES", text("HUESPEDES")},
                    {"TIPO ENTREGA", text("TIPOENTREGA")},
                    {"TERMINOS PAGO", text("TERMINOSPAGO")},
                    {"ORDEN CLIENTE",
                        text(found(
                            "select PEDI_ORDENC from PEDIDOS where PEDI_NUMERO = right(cast(:PEDIDO as varchar(60)), 6) and TERC_NIT = :NIT"))},

                    {"CLIENTE NOMBRE", text("NOMCLIENTE")},
                    {"REFERENCIA CLIENTE", text("PACIENTE")},
                    {"REFERENCIA NOMBRE", text("NOMPACIENTE")},
                    {"TERCERO BARRIO", text("BARRIO")},
                    {"TERCERO DIRECCION ENTREGA", text("DIRECENT")},
                    {"TERCERO BARRIO ENTREGA", text("BARRIOENT")},
                    {"TERCERO CONDICIONES",
                        text(found("select CLIE_INSTRUCCIONES from CLIENTES where TERC_NIT = :NIT"))},
                    {"CLIENTE OBSERVACIONES", text(found("select TERC_OBS from TERCEROS where TERC_NIT = :NIT"))},
                    {"SUBZONA CODIGO", text("SZONACOD")},
                    {"SUBZONA NOMBRE", text("SZONANOM")},
                    {"VENDEDOR DIRECCION",
                        text(found("select VEND_DIRECCION from VENDEDORES where VEND_COD = :VENDEDOR"))},
                    {"COMISION_PORCENTAJE", text("COMIPORC")},
                    {"COMISION_MONTO", text("COMIMONTO")},

                    {"INGRESOS DE TERCEROS", money("INGTERCEROS")},
                    {"INGRESOS PROPIOS", money("INGPROPIOS")},
                    {"SUBTOTAL NETO", money(netSubtotal)},
                    {"SUBTOTAL SIN DESCUENTOS ITEM", money(subtotalBeforeDiscounts)},
                    {"SUMA DESCUENTOS ITEM", money(sumOfDiscounts)},
                    {"SUMA DESCUENTO 1", money("DTOIT1M")},
                    {"SUMA DESCUENTO 2", money("DTOIT2M")},
                    {"SUMA DESCUENTO 3", money("DTOIT3M")},
                    {"DESCUENTO TOTAL", money(discounts)},
                    {"TOTAL DESCUENTOS ITEM",
                        money([](Print &p) { return Value(sumOfDiscounts(p).amount() + moreDiscounts(p)); })},
                    {"DESCUENTO FINANCIERO FECHA", text("FECHADTO")},
                    {"DESCUENTO FINANCIERO PORC.", money("DTOFPORC")},
                    {"DESCUENTO FINANCIERO MONTO", money("DTOFMONTO")},
                    {"ANTICIPO", money("ANTICIPO")},
                    {"SALDO", money(difference("TOTALFAC", "ANTICIPO"))},
                    {"TOTAL NETO", money("TOTALNETO")},
                    {"TOTAL NETO LETRAS", text(inWords("TOTALNETO"))},
                    {"BASE INALC", money("BASEINALC")},
                    {"TOTAL AHORRO", money("TOTAHORRO")},
                    {"AHORRO DECRETO1818", money("IVADEC1818")},
                    {"TOTAL BASE", money("TOTBASE")},
                    {"RECIBIDO", money("RECIBIDO")},
                    {"CAMBIO", money("CAMBIO")},
                    {"SALDO FACTURA", money("SALDOF")},
                    {"ABONOS FACTURA", money("ABONOS")},
                    {"PESO FACTURA", number("PESOTOT")},
                    {"SUMA CANTIDADES", number(sum("CANT"))},
                    {"SUMA PRINCIPALES", number(sum("PRINCIPALES"))},
                    {"SUMA ALTERNATIVAS", number(sum("ALTERNATIVAS"))},
                    {"PUNTOS CLIENTE", number("PUNTOS")},
                    {"PUNTOS ACUMULADOS", number("PUNTOSACUM")},
                    {"PUNTOS POR VENCER", number("PUNTOSVENC")},
                    {"FORMA PAGO 1", text("FORMAPAGO1")},
                    {"FORMA PAGO 2", text("FORMAPAGO2")},
                    {"FORMA PAGO 3", text("FORMAPAGO3")},
                    {"FORMA PAGO 4", text("FORMAPAGO4")},
                    {"FORMA PAGO 5", text("FORMAPAGO5")},
                    {"FORMA PAGO 6", text("FORMAPAGO6")},
                    {"MONTO PAGO 1", money("MONTOPAGO1")},
                    {"MONTO PAGO 2", money("MONTOPAGO2")},
                    {"MONTO PAGO 3", money("MONTOPAGO3")},
                    {"MONTO PAGO 4", money("MONTOPAGO4")},
                    {"MONTO PAGO 5", money("MONTOPAGO5")},
                    {"MONTO PAGO 6", money("MONTOPAGO6")},
                });
        d.lines = salesLines(number).with({
            {"ARTICULO DESCRIPCION CORTA", text("DESCORTA")},
            {"ARTICULO CODIGO BARRAS", text(barred("CODBAR"))}, {"ARTICULO BARRAS", text(barred(barcode()))},
            {"DESCUENTO ITEM TOTAL", number(lineDiscounts)}, {"DESCUENTO 1 PORCENTAJE", number("DTOIT1")},
            {"DESCUENTO 2 PORCENTAJE", number("DTOIT2")}, {"DESCUENTO 3 PORCENTAJE", number("DTOIT3")},
            {"BASE ITEM", number("BASE")}, {"PORCENTAJE ITEM", number("PORCBASE")},
            {"IMPOCONSUMO UNITARIO", number([](Print &p) { return Value(perUnit(p, "CONSUMO")); })},
            {"IMPUESTO NACIONAL CONSUMO", number("INALC")}, {"AHORRO ITEM", number("AHORRO")},
        });
        return d;
    }();
    return invoice;
}

const PrintedDocument &invoicesPrint()
{
    static const PrintedDocument invoices = [] {
        PrintedDocument d = invoicePrint();
        d.items = d.items.with({
            {"OBSERVACIONES", text("OBS")},
            {"PESO FACTURA", number(sum("PESO"))},
            {"PUNTOS CLIENTE", money("PUNTOS")},
            {"PUNTOS ACUMULADOS", money("PUNTOSACUM")},
            {"PUNTOS POR VENCER", money("PUNTOSVENC")},
            {"USUARIO REGISTRO", text(registered("AUDI_USUARIO"))},
        });
        d.lines = d.lines.with({
            {"ARTICULO CODIGO BARRAS", text("CODBAR")},
            {"ARTICULO BARRAS", text(barcode())},
            {"ARTICULO DESC. ADICIONAL", text(found("select ARTI_OBS from ARTICULO where ARTI_COD = :ARTICULO"))},
            {"OBSERVACIONES ITEM", text("OBSITEM")},
        });
        d.carryMarks = {"TOTAL FACTURA"};
        d.stamp = PrintedDocument::NaturalSize;
        d.plainTexts = d.onePage = true;
        d.totalsRepeat = false;
        return d;
    }();
    return invoices;
}

// Orders and quotations know nothing of goods that have left, nor of what is owed for them.
static PrintItems promisedItems()
{
    return salesItems().without({"BODEGA", "NOMBRE BODEGA", "TRANSPORTADOR", "PEDIDO", "REMISION", "FACTURA",
        "SUBTOTAL SIN IMPTOS", "DECRETO 2799", "TOTAL CONSUMO", "TOTAL INALC", "TOTAL A PAGAR", "TOTAL A PAGAR LETRAS",
        "SUMA TARIFA 4", "SUMA TARIFA 5", "IVA TARIFA 4", "IVA TARIFA 5", "SUMA CAJAS"});
}
static PrintItems promisedLines(PrintSource amount(Term))
{
    return salesLines(amount).without({"LOTE", "LOTE VENCE", "CAJAS", "ARTICULO FAMILIA", "FAMILIA NOMBRE",
        "ARTICULO SUBMARCA", "SUBMARCA NOMBRE"});
}

const PrintedDocument &orderPrint()
{
    static const PrintedDocument order{
        .type = 34,
        .title = "Pedido No. ",
        .file = "Pedido No ",
        .rows = "IMPR_PEDIDO(:ID, :FOREIGN)",
        .annulled = "select PEDI_ANULADO from PEDIDOS where PEDI_ID = ?",
        .carryMarks = {"TOTAL FACTURA"},
        .items =
            promisedItems()
                .with({
                    {"CONSECUTIVO PROYECTO", text("NUMNEG")},
                    {"ORDEN CLIENTE", text("ORDENCLI")},
                    {"VALIDEZ", text("VALIDEZ")},
                    {"ENTREGA", text("ENTR")},
                    {"FECHA ENTREGA", text("ENTREGA")},
                    {"FECHA ENTREGA LETRAS", text(longDate("ENTREGA"))},
                    {"TIPO ENTREGA", text("TIPOENTREGA")},
                    {"TERMINOS ENTREGA", text("TENTREGA")},
                    {"TERMINOS PAGO", text("TERMINOSPAGO")},
                    {"RETENCION CREE PORCENTAJE", number("RTECREEP")},
                    {"PESO PEDIDO", number("PESOTOT")},
                    {"NUMERO DE ITEMS",
                        number(found("select count(PEDE_ITEM) from PEDIDOS_DETALLE where PEDI_ID = :ID"))},
                    {"PEDIDO APROBADO",
                        text(found("select SETTING('FACTURACION', 'PEDIDOS', "
                                   "'NOTA A MOSTRAR EN EL PEDIDO CUANDO ESTA CONFIRMADO') "
                                   "from PEDIDOS where PEDI_ID = :ID and PEDI_APROBADO = 'S'"))},
                }),
        .lines = promisedLines(money).with({{"BODEGA ITEM", text("BODEGA")}}),
    };
    return order;
}

const PrintedDocument &quotationPrint()
{
    static const PrintedDocument quotation{
        .type = 35,
        .title = "Cotización No. ",
        .file = "Cotizacion No ",
        .rows = "IMPR_COTIZACION(:ID, :FOREIGN)",
        .annulled = "select COTI_ANULADO from COTIZACIONES where COTI_ID = ?",
        .carryMarks = {"TOTAL FACTURA"},
        .items =
            promisedItems()
                .without({"COTIZACION", "REFERENCIAS", "DESPACHAR A", "RETEFUENTE PORCENTAJE", "RETEFUENTE MONTO",
                    "RETENCION IVA PORCENTAJE", "RETENCION IVA MONTO", "RETENCION ICA PORCENTAJE", "RETENCION ICA MONTO",
                    "RETENCION CREE PORCENTAJE", "RETENCION CREE MONTO"})
                .with({
                    {"CONSECUTIVO PROYECTO", text("NUMNEG")},
                    {"FECHA SOLICITUD", text("FECSOL")},
                    {"DIAS VENCE", text("VALIDEZ")},
                    {"TIPO CONTACTO", text("TIPOCONTACTO")},
                    {"ENTREGA", text("ENTR")},
                    {"TIPO ENTREGA", text("TIPOENTREGA")},
                    {"TERMINOS ENTREGA", text("ENTREGA")},
                    {"TERMINOS PAGO", text("TERMINOSPAGO")},
                    {"NUMERO DE ITEMS",
                        number(found("select count(CTDE_ITEM) from COTIZACIONES_DETALLE where COTI_ID = :ID"))},
                }),
        .lines = promisedLines(number).without({"ARTICULO CODIGO PROVEEDOR", "BODEGA ITEM"}),
    };
    return quotation;
}

const PrintedDocument &deliveryPrint()
{
    static const PrintedDocument note{
        .type = 32,
        .title = "Remisión No. ",
        .file = "Remision venta No ",
        .rows = "IMPR_REMISION(:ID)",
        .annulled = "select REVT_ANULADO from REMISIONES_VENTA where REVT_ID = ?",
        .carryMarks = {"TOTAL FACTURA"},
        .items =
            salesItems()
                .without({"TRM", "REMISION", "SUBTOTAL SIN IMPTOS", "DESCUENTO PIE PORCENTAJE", "DESCUENTO PIE MONTO",
                    "VALOR ADICIONAL", "VALOR EXTRA", "DECRETO 2799", "TOTAL CONSUMO", "TOTAL INALC",
                    "RETEFUENTE PORCENTAJE", "RETEFUENTE MONTO", "RETENCION IVA PORCENTAJE", "RETENCION IVA MONTO",
                    "RETENCION ICA PORCENTAJE", "RETENCION ICA MONTO", "RETENCION CREE PORCENTAJE",
                    "RETENCION CREE MONTO", "TOTAL A PAGAR", "TOTAL A PAGAR LETRAS", "SUMA TARIFA 4", "SUMA TARIFA 5",
                    "IVA TARIFA 4", "IVA TARIFA 5"})
                .with({{"NUMERO DE ITEMS",
                    number(found("select count(RVDE_ITEM) from REMISIONES_VENTA_DETALLE where REVT_ID = :ID"))}}),
        .lines = salesLines(money).with({{"DEVUELTO", number("DEVUELTO")}, {"CONSUMIDO", number("CONSUMIDO")}}),
    };
    return note;
}

const PrintedDocument &returnPrint()
{
    static const PrintedDocument back{
        .type = 33,
        .title = "Devolución en venta No. ",
        .file = "Devolucion venta No ",
        .rows = "IMPR_DEVOLUCION(:ID)",
        .annulled = "select DEVT_ANULADO from DEVOLUCIONES_VENTAS where DEVT_ID = ?",
        .carryMarks = {"TOTAL FACTURA"},
        .items =
            salesItems()
                .without({"TRM", "NUMERO REFERENCIA", "COTIZACION", "PEDIDO", "PROYECTO COSTO", "CENTRO COSTO", "SUBCENTRO COSTO",
                    "PROYECTO NOMBRE", "CENTRO NOMBRE", "SUBCENTRO NOMBRE", "DESPACHAR A", "TRANSPORTADOR", "SUMA CAJAS"})
                .with({{"MOTIVO DEVOLUCION", text("MOTIVO")},
                    {"COMISION_PORCENTAJE", text("COMIPORC")},
                    {"COMISION_MONTO", text("COMIMONTO")},
                    {"PESO TOTAL", number("PESOTOT")},
                    {"SUBTOTAL SIN DESCUENTOS ITEM", money(subtotalBeforeDiscounts)},
                    {"NUMERO DE ITEMS",
                        number(found("select count(DVDE_ITEM) from DEVOLUCIONES_VENTAS_DETALLE where DEVT_ID = :ID"))}}),
        .lines = salesLines(money)
                     .without({"LISTA PRECIOS", "LOTE VENCE", "CAJAS"})
                     .with({{"DESCUENTO ITEM TOTAL",
                                number([](Print &p) { return Value(p["DTOITMONTO"].amount() * p["CANT"].amount()); })},
                         {"IMPUESTO NACIONAL CONSUMO", number("INALC")}}),
        .blocks = {accounts()},
        .plainTexts = true,
        .onePage = true,
    };
    return back;
}

// They belong to the invoice, on layouts of their own types: 82 and 84.
const PrintedDocument &certificatePrint()
{
    static const PrintedDocument certificate{
        .type = 31,
        .title = "Certificado factura de venta No. ",
        .file = "Certificado factura de venta No ",
        .rows = "IMPR_CERTRETE(:ID)",
        .items = numberAndCustomer().with({
            {"SUBTOTAL", money("SUBTOTAL")},
            {"RETEFUENTE PORCENTAJE", number("RTEFTEPORC")},
            {"RETEFUENTE MONTO", money("RTEFTEMONTO")},
            {"TOTAL LETRAS", text(inWords("RTEFTEMONTO"))},
        }),
        .passes = PrintedDocument::HeaderAlone,
    };
    return certificate;
}

const PrintedDocument &ballotPrint()
{
    static const PrintedDocument ballot{
        .type = 31,
        .title = "Sorteo factura de venta No. ",
        .rows = "IMPR_SORTEO(:ID)",
        .prefix = "",
        .number = "NUMFAC",
        .items =
            {
                {"PREFIJO", text("PREF")},
                {"NUMERO", text("NUMERO")},
                {"FECHA", text("FECHA")},
                {"FECHA LETRAS", text(longDate("FECHA"))},
                {"NIT", text("NIT")},
                {"TERCERO NOMBRE", text("NOMTERCERO")},
                {"TERCERO DIRECCION", text("DIRECCION")},
                {"TERCERO CIUDAD", text("CIUDAD")},
                {"TERCERO TELEFONO", text("TELEFONO")},
                {"PREMIO", text("PREMIO")},
                {"TEXTO", paragraph("TEXTO")},
                {"TOTAL", money("MONTO")},
                {"FECHA FACTURA", text("FECFAC")},
                {"HORA FACTURA", text("HORAFAC")},
                {"NUMERO FACTURA", text("NUMFAC")},
            },
        .passes = PrintedDocument::HeaderAlone,
    };
    return ballot;
}

const PrintedDocument &voucherPrint()
{
    static const PrintedDocument voucher{
        .type = 68,
        .title = "Bono de pago No. ",
        .rows = "BONOS_PAGO where BOPA_ID = :ID",
        .prefix = "BOPA_PREF",
        .number = "BOPA_NUMERO",
        .items =
            {
                {"PREFIJO", text("BOPA_PREF")},
                {"NUMERO", text("BOPA_NUMERO")},
                {"NUMERO BARRAS", text(barred("BOPA_NUMERO"))},
                {"FECHA", text("BOPA_FECHA")},
                {"FECHA LETRAS", text(longDate("BOPA_FECHA"))},
                {"MONTO", money("BOPA_MONTO")},
                {"MONTO LETRAS", text(inWords("BOPA_MONTO"))},
                {"USUARIO REGISTRO", text(registered("AUDI_USUARIO"))},
            },
        .passes = PrintedDocument::AllAtOnce,
        .plainTexts = true,
        .onePage = true,
        .zeros = true,
    };
    return voucher;
}
